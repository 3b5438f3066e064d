import type { Plugin } from 'vite';
import { installFakeClock } from './fake_clock';
import { watchRealWork } from './real_work';

/** The app starts on the fake clock if `localStorage` holds a start time under this key. */
export const CLOCK_KEY = 'e2e.clock';

const SCRIPT = `
  if (localStorage.getItem('${CLOCK_KEY}')) {
    window.realWork = (${watchRealWork})();
    window.fakeClock = (${installFakeClock})(Number(localStorage.getItem('${CLOCK_KEY}')), realWork.pending);
  }
  window.trackImport = (url, module) => (window.realWork ? realWork.track(url, module) : module);`;

/** Builds the fake clock into the app's page: WebDriver can't run a script before a page's own. */
export function fakeClockPlugin(): Plugin {
  return {
    name: 'fake-clock',
    transformIndexHtml: (_, { path }) => (path === '/index.html' ? [{ tag: 'script', children: SCRIPT }] : []),
    // Unlike `fetch`, `import()` can't be wrapped at run time.
    transform: {
      filter: { id: /\/src\/.*\.tsx?$/, code: 'import(' },
      handler: (code) => code.replace(/\bimport\((["'][^"']+["'])\)/g, 'trackImport($1, $&)'),
    },
  };
}
