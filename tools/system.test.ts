/*
 * Lets needBrowser search a temporary folder of shell scripts that pose as browsers, so the result
 * does not depend on the machine.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { needBrowser } from './system';

test('the tests use the first browser that starts', () => {
  const folder = mkdtempSync(join(tmpdir(), 'programs-'));
  onTestFinished(() => {
    vi.unstubAllEnvs();
    rmSync(folder, { recursive: true });
  });
  const program = (name: string, code: string) =>
    writeFileSync(join(folder, name), `#!/bin/sh\n${code}\n`, { mode: 0o755 });
  // This name is tried before google-chrome, but the exit status 1 rules it out.
  program('chromium-browser', 'echo "Please install it in another way."; exit 1');
  program('google-chrome', 'echo "Chrome 100"');
  // Without fc-list in the path, the font check is skipped too.
  vi.stubEnv('PATH', folder);
  vi.stubEnv('CHROMIUM', '');
  expect(needBrowser()).toBe(join(folder, 'google-chrome'));
});
