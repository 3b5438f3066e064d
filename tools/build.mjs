// `npm run build`: the bundle that a native host loads, in dist/.
import { ensurePackages, say } from './set_up.mjs';

await ensurePackages();
say('Building dist/');
const { build } = await import('vite');
await build({ logLevel: 'warn' });
