// Prepares a fresh machine for the commands: packages, browser, port. Uses nothing but Node, since it runs before
// anything is installed.
import { execFileSync, spawn } from 'node:child_process';
import { accessSync, constants, existsSync, readFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));
process.chdir(root);

export function say(line) {
  console.log(`\x1b[2m›\x1b[0m ${line}`);
}

/** Prints the message and exits with an error. */
export function stop(message) {
  console.error(`\n${message}\n`);
  process.exit(1);
}

/** Runs a program. Resolves with whether it succeeded and with its output. */
export function run(command, args, env = process.env) {
  return new Promise((resolve) => {
    const child = spawn(command, args, { env, stdio: ['ignore', 'pipe', 'pipe'] });
    let output = '';
    child.stdout.on('data', (data) => (output += data));
    child.stderr.on('data', (data) => (output += data));
    child.on('error', (error) => resolve({ ok: false, output: String(error) }));
    child.on('close', (code) => resolve({ ok: code === 0, output }));
  });
}

export async function ensurePackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) stop(`This needs Node 20.19 or newer; here is ${process.version}.`);
  if (packagesAreCurrent()) return;
  say('Installing the packages (npm ci)');
  const { ok, output } = await run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund']);
  if (!ok) stop(`${output}\nThe packages could not be installed.`);
}

function packagesAreCurrent() {
  const installedList = 'node_modules/.package-lock.json';
  if (!existsSync(installedList)) return false;
  const wanted = JSON.parse(readFileSync('package-lock.json', 'utf8')).packages;
  const installed = JSON.parse(readFileSync(installedList, 'utf8')).packages;
  return Object.entries(wanted).every(([path, { version, optional }]) => {
    if (path === '') return true;
    return installed[path] ? installed[path].version === version : optional;
  });
}

/** Resolves with the port from PORT, or `usual`; 0 means any free port. Exits if it can't be opened. */
export async function ensurePort(usual) {
  const port = Number(process.env.PORT || usual);
  if (!Number.isInteger(port) || port < 0 || port > 65535) stop(`PORT=${process.env.PORT} is not a port number.`);
  try {
    return await tryPort(port);
  } catch ({ code }) {
    if (code !== 'EADDRINUSE') stop(`Port ${port} of ${host} cannot be opened (${code}). PORT and HOST name another.`);
    const command = process.env.npm_lifecycle_event === 'test' ? 'npm test' : 'npm start';
    stop(`Port ${port} is taken by another program. Choose another one: PORT=${port + 1} ${command}`);
  }
}

/** Resolves with an unused port. */
export const freePort = () => tryPort(0);

function tryPort(wanted) {
  return new Promise((resolve, reject) => {
    const probe = createServer().once('error', reject);
    probe.listen(wanted, host, () => {
      const { port } = probe.address();
      probe.close(() => resolve(port));
    });
  });
}

/** Where the app's server listens: this machine only, unless HOST says otherwise. */
export const host = process.env.HOST || '127.0.0.1';

/** Finds or installs the tests' browser and a Chinese font, and sets CHROMIUM to the browser's path. */
export async function ensureChromium() {
  const missing = [];
  if (!findChromium()) missing.push('chromium');
  if (!hasChineseFont()) missing.push('fonts-wqy-zenhei');
  if (missing.length) await aptInstall(missing);
  const chromium = findChromium();
  if (!chromium) {
    stop(
      'This needs Chromium or Chrome. Install it (Debian: sudo apt-get install chromium fonts-wqy-zenhei) ' +
        'or name the program with CHROMIUM=/path/to/chrome.',
    );
  }
  const { ok, output } = await run(chromium, ['--version']);
  if (!ok) stop(`${output}\n${chromium} does not start. Name another browser with CHROMIUM=/path/to/chrome.`);
  if (!hasChineseFont()) {
    say('No font with Chinese characters is installed (Debian: fonts-wqy-zenhei); texts show as boxes');
  }
  process.env.CHROMIUM = chromium;
}

/** Installs Debian packages when running as root; does nothing otherwise. Callers check for what they need. */
export async function aptInstall(packages) {
  if (process.getuid?.() !== 0 || !onPath('apt-get')) return;
  say(`Installing ${packages.join(' and ')} (apt-get)`);
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  await run('apt-get', ['update'], env);
  const { ok, output } = await run('apt-get', ['install', '-y', '--no-install-recommends', ...packages], env);
  if (!ok) console.error(output);
}

function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
  const mac = [
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    '/Applications/Chromium.app/Contents/MacOS/Chromium',
  ];
  return names.map(onPath).find(Boolean) ?? mac.find((path) => existsSync(path));
}

const DISABLED_FEATURES = [
  // Even headless, every window preloads the address bar's pop-ups: over a second of CPU time per browser context.
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  // Chromium reads only the last `--disable-features`, so those of Playwright's defaults that matter here are repeated.
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsUpgrades',
  'MediaRouter',
  'OptimizationHints',
  'PaintHolding',
  'ThirdPartyStoragePartitioning',
];

/**
 * Returns Playwright's launch options for the machine's Chromium.
 * @param {string[]} args
 */
export function chromiumOptions(args = []) {
  return { executablePath: findChromium(), args: [`--disable-features=${DISABLED_FEATURES.join()}`, ...args] };
}

function hasChineseFont() {
  if (process.platform !== 'linux') return true;
  if (!onPath('fc-list')) return false;
  return execFileSync('fc-list', [':lang=zh']).length > 0;
}

export function onPath(name) {
  return (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, name))
    .find((path) => {
      try {
        accessSync(path, constants.X_OK);
        return true;
      } catch {
        return false;
      }
    });
}
