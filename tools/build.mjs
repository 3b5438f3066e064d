// `npm run build`: the bundle that a native host loads, in dist/.
import { execFileSync } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { ensurePackages, say } from './set_up.mjs';

await ensurePackages();
say('Building dist/');
const { build } = await import('vite');
await build({ logLevel: 'warn' });

// Error reports include the commit that the app was built from.
try {
  writeFileSync('dist/commit_id.txt', execFileSync('git', ['rev-parse', 'HEAD'], { stdio: 'pipe' }));
} catch {
  say('No commit id for error reports: this is not a git checkout');
}
