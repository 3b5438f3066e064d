/**
 * Registers the developer tools with the lower layers. Every start runs this file, so it must reach the tools through
 * `import()` only.
 */
import { projectModeHooks } from '@/modules/project_mode';
import { developerNetwork } from '@/network_config';
import { debugPrint } from '@/platform';
import { lazyPage, PageRoute, preloadPage } from '@/toolkit';

const ProjectMode = lazyPage(async () => (await import('./project_mode/project_mode')).ProjectMode);

export function registerDebugTools(): void {
  projectModeHooks.open = async (navigator) => {
    const page = <ProjectMode />;
    await preloadPage(page);
    void navigator?.push(new PageRoute(() => page));
  };
  // Only the project-mode client calls this hook.
  developerNetwork.log = (url, reply) => {
    import('./http_log/http_log').then(({ HttpLog }) => HttpLog.log(url, reply)).catch(debugPrint);
  };
}
