/** The screens' way into the developer tools, which lie in a higher layer and register themselves at start-up. */
import type { NavigatorState } from '@/toolkit';

type Navigator = NavigatorState | null | undefined;

export const projectModeHooks = {
  open(_navigator: Navigator): void {},
};

/** Pushes the project-mode page. */
export function openProjectMode(navigator: Navigator): void {
  projectModeHooks.open(navigator);
}
