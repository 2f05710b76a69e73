/*
 * Generates a feature in a temporary copy of the project, so that the real sources stay unchanged,
 * and then runs the compiler, the linter and the new test on the result. The steps build on each
 * other: the checks need the generated files, and the list of files to lint comes from what the
 * generator printed.
 */
import { spawnSync } from 'node:child_process';
import { cpSync, existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { root } from './files';

const COPIED = [
  'src',
  'sandbox',
  'content',
  'tools',
  'package.json',
  'tsconfig.json',
  'vitest.config.ts',
  'biome.json',
  '.gitignore',
];

/** Player data, and other tests. Compiling those would take twice as long, although a new feature cannot break them. */
const LEFT_OUT = /sandbox\/data|\.test\.ts$/;

test('a generated feature compiles, passes lint and its test', () => {
  const copy = mkdtempSync(join(tmpdir(), 'feature-'));
  const run = (command: string, ...args: string[]): string => {
    const { stdout, stderr, status } = spawnSync(command, args, { cwd: copy, encoding: 'utf8' });
    // A failure returns its output instead of throwing, so refusals can be compared as text, and
    // an empty string means success without output.
    return status === 0 ? stdout : `${stdout}${stderr}`.trim() || `status ${status}`;
  };
  try {
    for (const path of COPIED)
      cpSync(join(root, path), join(copy, path), { recursive: true, filter: (from) => !LEFT_OUT.test(from) });
    symlinkSync(join(root, 'node_modules'), join(copy, 'node_modules'));
    const create = (...options: string[]) =>
      run(process.execPath, '--import', '@oxc-node/core/register', 'tools/feature.ts', ...options);
    // This refusal comes before the generator writes anything, so the same place is still free for
    // the next call.
    expect(create('social/keepsakes', '64102')).toBe('Message 64102 is taken by "playerDetail"');
    const told = create('social/keepsakes', '64987');
    expect(create('modes/homeland')).toBe('src/modes/homeland is there already');
    expect(readFileSync(join(copy, 'src/net/protocol/messages.ts'), 'utf8')).toContain('keepsakesClaim: 64987,');
    expect(readFileSync(join(copy, 'src/features.ts'), 'utf8')).toContain("export * from './social/keepsakes';");
    expect(run('node_modules/.bin/tsc', '--noEmit')).toBe('');
    // The generator also prints hints, so only lines that look like a path and exist in the copy
    // are kept.
    const written = told.split('\n').filter((line) => /^\w+\/.*\.\w+$/.test(line) && existsSync(join(copy, line)));
    expect(written.length).toBeGreaterThan(5);
    expect(run('node_modules/.bin/biome', 'check', ...written, 'src/core/ids.ts', 'src/features.ts')).toBe('');
    // The pictures have not changed.
    for (const file of readdirSync(join(root, 'resource')))
      if (!existsSync(join(copy, 'resource', file)))
        symlinkSync(join(root, 'resource', file), join(copy, 'resource', file));
    // The links above fill only the gaps in `resource`: tables that the generator wrote into the
    // copy stay in use here.
    expect(run('node_modules/.bin/vitest', 'run', '--project', 'unit', 'src/social/keepsakes')).toMatch(/1 passed/);
  } finally {
    // This removes the links themselves, not the folders and files that they point to.
    rmSync(copy, { recursive: true, force: true });
  }
});
