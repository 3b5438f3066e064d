import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vite';
import { standIn } from './stand_in/vite_plugin.ts';
import { licenses } from './tools/licenses/plugin.ts';
import { OLDEST_WEB_VIEWS } from './tools/web_views.ts';

const keepNames = { class: true, function: false };

export default defineConfig({
  // A native host serves the bundle from a folder of its own.
  base: './',
  plugins: [standIn(), licenses()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  server: { watch: { ignored: ['**/.cache/**', '**/dist/**'] } },
  build: {
    outDir: 'dist',
    target: [`chrome${OLDEST_WEB_VIEWS.chromium}`, `ios${OLDEST_WEB_VIEWS.ios}`],
    // The bundle lies on the device, so its size costs no download.
    chunkSizeWarningLimit: 3000,
    rolldownOptions: {
      // Without this, importing an index file puts all that it exports into the start-up code. A file in these folders
      // is bundled only where one of its exports is used, so it can't be imported just for its side effects.
      treeshake: { moduleSideEffects: [{ test: /\/src\/(toolkit|packages|infra)\/.*\.tsx?$/, sideEffects: false }] },
      output: {
        // Error reports name the views around a failure: classes keep their names.
        minify: { mangle: { keepNames }, compress: { keepNames } },
        codeSplitting: {
          groups: [
            { name: 'react', test: /node_modules\/(react|react-dom|scheduler)\/|src\/react\.ts$/ },
            // One chunk for the start-up code, which would otherwise be cut up by the lazy pages that share each piece.
            // `main.tsx` stays in the entry chunk: it must run after the stand-in host is installed.
            { name: 'start', tags: ['$initial'], test: /\/src\/(?!main\.tsx)|@bufbuild/ },
          ],
        },
      },
    },
  },
});
