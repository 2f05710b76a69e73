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

/** Returns the browser for tests and screenshots: the setting CHROMIUM, or the first one found in the path. */
export function findChromium(): string | undefined {
  return process.env.CHROMIUM || NAMES.map(onPath).find(Boolean);
}

function hasChineseFont(): boolean {
  const list = spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' });
  return !!list.stdout?.trim();
}

/** Installs system packages if this is allowed. Returns whether it was successful. */
function install(packages: readonly string[]): boolean {
  if (process.getuid?.() !== 0 || !onPath('apt-get')) return false;
  console.log(`Installing ${packages.join(' and ')} …`);
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  try {
    execFileSync('apt-get', ['update', '-qq'], { stdio: 'ignore', env });
    execFileSync('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env,
    });
    return true;
  } catch {
    console.error('The system did not install them.');
    return false;
  }
}

/** The program that controls WebKit and the virtual screen, with their packages. */
const WEBKIT = { 'webkit2gtk-driver': 'WebKitWebDriver', xvfb: 'Xvfb' };

/** Whether tests can run in WebKit too, the engine of all browsers on iPhones. It is not available on all systems. */
export function hasWebKit(): boolean {
  const missing = Object.entries(WEBKIT).filter(([, program]) => !onPath(program));
  return !missing.length || install(missing.map(([name]) => name));
}

/**
 * Checks whether Chromium and a Chinese font are installed, and installs them if this is allowed. Otherwise prints instructions and ends
 * the program.
 */
export function needBrowser(): string {
  const missing: string[] = [];
  if (!findChromium()) missing.push('chromium');
  if (!hasChineseFont()) missing.push('fonts-noto-cjk');
  if (missing.length && install(missing)) missing.length = 0;
  const browser = findChromium();
  if (browser && !missing.length) return browser;
  console.error(
    `Please install: ${missing.join(', ') || 'chromium'} (or set CHROMIUM to a Chromium-based browser; any font with Chinese characters will do).`,
  );
  process.exit(1);
}
