/*
 * Runs the checks of the project one after another and exits with 0 only if all of them succeed.
 * Without arguments these are the build, lint, types, import order, unit tests and browser
 * journeys; with folders, only the build and the unit tests there. A step that fails yields false
 * instead of throwing, so the later ones still run. The test steps also add their counts to the
 * shared totals for the last line.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fail } from './fail';
import { root } from './files';
import { checkImports } from './imports';
import { needBrowser } from './system';

/** Hides a deprecation warning about the settings of the test runner. */
const QUIET = { VITE_CONFIG_NATIVE_IGNORE_WARNING: 'true' };

const bin = (name: string) => join(root, 'node_modules', '.bin', name);

async function run(title: string, command: string, args: string[], env: NodeJS.ProcessEnv = {}): Promise<boolean> {
  const started = Date.now();
  console.log(`\n— ${title}`);
  // The status is null if a signal ended the program, which counts as failed. A command that
  // cannot be started rejects here and stops the whole run.
  const [status] = await once(
    spawn(command, args, { cwd: root, stdio: 'inherit', env: { ...process.env, ...QUIET, ...env } }),
    'close',
  );
  console.log(`  ${status === 0 ? 'ok' : 'FAILED'} (${((Date.now() - started) / 1000).toFixed(1)} s)`);
  return status === 0;
}

const UNIT = ['unit', 'shared', 'lean'].flatMap((name) => ['--project', name]);

const totals = { passed: 0, failed: 0, skipped: 0 };

/** Runs a test project and adds its results to the totals in the last line. */
async function tests(title: string, args: string[], env?: NodeJS.ProcessEnv): Promise<boolean> {
  // The process id keeps simultaneous runs apart. Later steps of one run can reuse the name,
  // because the report is removed after reading.
  const report = join(tmpdir(), `tests-${process.pid}.json`);
  const ok = await run(
    title,
    bin('vitest'),
    ['run', '--reporter=default', '--reporter=json', `--outputFile.json=${report}`, ...args],
    env,
  );
  try {
    const result = JSON.parse(readFileSync(report, 'utf8'));
    totals.passed += result.numPassedTests;
    totals.failed += result.numFailedTests;
    totals.skipped += result.numPendingTests + result.numTodoTests;
    rmSync(report);
  } catch {
    // Without a readable report, for example after a crash, one failure is counted, so that the
    // last line does not claim "0 failed".
    totals.failed++;
  }
  return ok;
}

function imports(): boolean {
  console.log('\n— Order of the folders');
  const faults = checkImports();
  console.log(faults.length ? `${faults.join('\n')}\n  FAILED` : '  ok');
  return !faults.length;
}

const build = () => run('Build', process.execPath, ['--import', '@oxc-node/core/register', 'tools/build.ts']);

async function everything(): Promise<boolean[]> {
  // This can end the program with instructions, so it comes before the slow steps.
  const browser = needBrowser();
  const results = [
    await build(),
    await run('Format and lint', bin('biome'), ['check', '.']),
    await run('Types', bin('tsc'), ['--noEmit']),
    imports(),
  ];
  // The unit tests leave enough time to build the release for the journeys. If it fails, the journeys build it again and report why.
  const { release } = await import('./release');
  // Not awaited yet, so it runs beside the unit tests. The catch must be attached here: a
  // rejection during those tests would otherwise be unhandled.
  const released = release({ openToTools: true, subpackages: true }).catch(() => '');
  results.push(await tests('Unit tests', UNIT));
  const env = { CHROMIUM: browser, OPEN_RELEASE: await released };
  results.push(await tests('Journeys in the browser', ['--project', 'journeys'], env));
  return results;
}

const folders = process.argv.slice(2);
const results = folders.length
  ? [await build(), await tests('Unit tests', [...UNIT, '--passWithNoTests', ...folders])]
  : await everything();
// A folder without tests is fine, a misspelt one is not.
const unknown = folders.filter((folder) => !existsSync(folder));
// Vitest also accepts parts of file names, which need not exist as paths. An unknown name is
// therefore an error only if no test was counted.
if (unknown.length && !totals.passed && !totals.failed) fail(`There is no ${unknown.join(' or ')}`);
const skipped = totals.skipped ? `, ${totals.skipped} skipped` : '';
console.log(`\n${totals.passed} passed, ${totals.failed} failed${skipped}`);
process.exit(results.every(Boolean) ? 0 : 1);
