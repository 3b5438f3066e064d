// `npm start`: the whole app in a browser, on a machine that has nothing but Node.
import { ensurePackages, ensurePort, host, say } from './set_up.mjs';

const port = await ensurePort(3024);
await ensurePackages();
say('Building the app');
const { serveApp } = await import('./serve_app.mjs');
const { url, networkUrl } = await serveApp(port, host);
console.log(`\n  Open ${url}device.html\n`);
if (networkUrl) console.log(`  On a phone in this network: ${networkUrl}\n`);

process.once('SIGINT', () => process.exit(0));

// npm runs this under a shell that doesn't forward signals, so exit when that shell is gone.
const parent = process.ppid;
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid !== parent && process.exit(0), 500).unref();
