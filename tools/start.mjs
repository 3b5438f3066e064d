// `npm start`: the whole app in a browser, on a machine that has nothing but Node.
import { ensurePackages, ensurePort, host, say } from './set_up.mjs';

const port = await ensurePort(3024);
await ensurePackages();
say('Building the app');
const { serveApp } = await import('./serve_app.mjs');
const app = await serveApp(port, host);
console.log(`\n  Open ${app.url}device.html\n`);

async function end() {
  await app.close();
  process.exit(0);
}
process.once('SIGINT', end);
process.once('SIGTERM', end);

// npm runs this below a shell that passes no signal on: when that shell is gone, nobody else ends the server.
const parent = process.ppid;
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid !== parent && end(), 500).unref();
