import { spawnSync } from 'node:child_process';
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

function run(title: string, command: string, args: string[], env: NodeJS.ProcessEnv = {}): boolean {
  const started = Date.now();
  console.log(`\n— ${title}`);
  const { status } = spawnSync(command, args, {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, ...QUIET, ...env },
  });
  console.log(`  ${status === 0 ? 'ok' : 'FAILED'} (${((Date.now() - started) / 1000).toFixed(1)} s)`);
  return status === 0;
}

const UNIT = ['--project', 'unit', '--project', 'lean'];

const totals = { passed: 0, failed: 0, skipped: 0 };

/** Runs a test project and adds its results to the totals in the last line. */
function tests(title: string, args: string[], env?: NodeJS.ProcessEnv): boolean {
  const report = join(tmpdir(), `tests-${process.pid}.json`);
  const ok = run(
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

function everything(): boolean[] {
  const browser = needBrowser();
  const built = build();
  return [
    built,
    run('Format and lint', bin('biome'), ['check', '.']),
    run('Types', bin('tsc'), ['--noEmit']),
    imports(),
    tests('Unit tests', UNIT),
    tests('Journeys in the browser', ['--project', 'journeys'], { CHROMIUM: browser }),
  ];
}

const folders = process.argv.slice(2);
const results = folders.length
  ? [build(), tests('Unit tests', [...UNIT, '--passWithNoTests', ...folders])]
  : everything();
// A folder without tests is fine, a misspelt one is not.
const unknown = folders.filter((folder) => !existsSync(folder));
if (unknown.length && !totals.passed && !totals.failed) fail(`There is no ${unknown.join(' or ')}`);
const skipped = totals.skipped ? `, ${totals.skipped} skipped` : '';
console.log(`\n${totals.passed} passed, ${totals.failed} failed${skipped}`);
process.exit(results.every(Boolean) ? 0 : 1);
