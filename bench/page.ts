/** The page that runs the `*.browser.ts(x)` benchmarks; `npm run bench` calls them by file name. */
const files = import.meta.glob<{ run(): Promise<void> }>('./*.browser.{ts,tsx}');

Object.assign(globalThis, { bench: async (name: string) => (await files[`./${name}`]!()).run() });
