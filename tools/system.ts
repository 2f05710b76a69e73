import { execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

function onPath(name: string): string | undefined {
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    const file = join(folder, name);
    try {
      accessSync(file, constants.X_OK);
      return file;
    } catch {}
  }
  return undefined;
}

/** The browser that tests and screenshots use: the setting CHROMIUM, or the first one found on the path. */
export function findChromium(): string | undefined {
  return process.env.CHROMIUM || NAMES.map(onPath).find(Boolean);
}

function hasChineseFont(): boolean {
  const list = spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' });
  return !!list.stdout?.trim();
}

/**
 * Makes sure that Chromium and a Chinese font are there, through the system's packages where that is allowed.
 * Otherwise says what to install and ends the program.
 */
export function needBrowser(): string {
  const missing: string[] = [];
  if (!findChromium()) missing.push('chromium');
  if (!hasChineseFont()) missing.push('fonts-noto-cjk');
  if (missing.length && process.getuid?.() === 0 && onPath('apt-get')) {
    console.log(`Installing ${missing.join(' and ')} …`);
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    try {
      execFileSync('apt-get', ['update', '-qq'], { stdio: 'ignore', env });
      execFileSync('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...missing], {
        stdio: ['ignore', 'ignore', 'inherit'],
        env,
      });
      missing.length = 0;
    } catch {
      console.error('The system did not install them.');
    }
  }
  const browser = findChromium();
  if (browser && !missing.length) return browser;
  console.error(
    `Please install: ${missing.join(', ') || 'chromium'} (or set CHROMIUM to a Chromium-based browser; any font with Chinese characters will do).`,
  );
  process.exit(1);
}
