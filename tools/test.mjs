// `npm test`: types, style, unused code, the build and every test. The last line sums it up.
import { spawn } from 'node:child_process';
import { readFileSync, rmSync } from 'node:fs';
import { installEngines } from './engines.mjs';
import { ensureChromium, ensurePackages, ensurePort, run, say } from './set_up.mjs';

await ensurePort(0);
await ensureChromium();
await ensurePackages();
const skipMessages = await installEngines();

say('Checking types, style and unused code, building');
/**
 * `check` turns a failed command into `false` instead of throwing, so one failure doesn't keep the
 * others from being reported.
 */
const checks = await Promise.all([
  check('Types', 'node_modules/.bin/tsc', ['--noEmit']),
  check('Style', 'node_modules/.bin/biome', ['check', '.']),
  check('Unused code', 'node_modules/.bin/knip', ['--no-progress']),
  check('Build', process.execPath, ['tools/build.mjs']),
]);

say('Running the tests');
const tests = await runTests();
/**
 * Each failed check weighs as much as one failed test: 2 failed tests and a style failure give "3
 * failed" and exit code 1.
 */
const failed = tests.failed + checks.filter((ok) => !ok).length;
for (const message of skipMessages) say(message);
console.log(`${tests.passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);

/**
 * Prints a command's output only on failure and in one piece, since the checks run side by side.
 */
async function check(name, command, args) {
  const { ok, output } = await run(command, args);
  if (!ok) console.error(`\n${output}\n${name}: failed\n`);
  return ok;
}

async function runTests() {
  // The process id keeps simultaneous runs from overwriting each other's report.
  const report = `.cache/tests-${process.pid}.json`;
  const args = ['run', '--reporter=default', '--reporter=json', `--outputFile.json=${report}`];
  // Resolves to the exit code, or to null after a signal, which also counts as a failure.
  const code = await new Promise((resolve) => {
    spawn('node_modules/.bin/vitest', args, { stdio: 'inherit' }).on('close', resolve);
  });
  const { passed, failed } = readReport(report);
  // Errors outside any test (a file that does not load, a stray rejection) count as one failure.
  return { passed, failed: failed || (code === 0 ? 0 : 1) };
}

/**
 * A missing or unreadable report counts as one failure.
 */
function readReport(path) {
  try {
    const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(path, 'utf8'));
    return { passed: numPassedTests, failed: numFailedTests };
  } catch {
    return { passed: 0, failed: 1 };
  } finally {
    // `force` ignores a missing file, which would otherwise throw here and discard the result.
    rmSync(path, { force: true });
  }
}
