import { execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from 'playwright-core';
import { fail } from './fail';
import { root } from './files';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
/** On macOS, Chrome is not in the path. */
const CHROME_ON_MAC = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';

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

/** Some systems have a `chromium-browser` that only recommends another installer. */
const starts = (browser: string | undefined): boolean =>
  !!browser && spawnSync(browser, ['--version'], { stdio: 'ignore' }).status === 0;

const findBrowser = (): string | undefined =>
  NAMES.map(onPath).find(starts) ?? [CHROME_ON_MAC, chromium.executablePath()].find(starts);

/** Lets Playwright download its own Chromium. This needs no special rights. */
function download(): void {
  console.log('Downloading Chromium (about 200 MB) …');
  const program = join(root, 'node_modules/playwright-core/cli.js');
  // Playwright tries five times, so each try must be short if the server does not answer.
  const env = { PLAYWRIGHT_DOWNLOAD_CONNECTION_TIMEOUT: '10000', ...process.env };
  spawnSync(process.execPath, [program, 'install', '--no-shell', 'chromium'], { stdio: 'ignore', env });
}

function hasChineseFont(): boolean {
  const list = spawnSync('fc-list', [':lang=zh'], { encoding: 'utf8' });
  return !!list.stdout?.trim();
}

/** The pages of a browser need a font with Chinese characters. If there is none, installs it or ends the program with instructions. */
function needFont(): void {
  if (onPath('fc-list') && !hasChineseFont() && !install(['fonts-noto-cjk']))
    fail('Please install a font with Chinese characters, such as fonts-noto-cjk.');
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
    console.error('The system did not install this.');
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

function newBrowser(): string {
  const installed = install(['chromium']) && findBrowser();
  if (installed) return installed;
  download();
  const isIncomplete = existsSync(chromium.executablePath());
  const advice = isIncomplete ? 'run "npx playwright-core install-deps chromium"' : 'set CHROMIUM to the path of one';
  return findBrowser() ?? fail(`Please install Chromium or Chrome, or ${advice}.`);
}

/**
 * Returns the browser for tests and screenshots: the setting CHROMIUM, an installed one or a new one. If something is missing, it ends the
 * program with instructions.
 */
export function needBrowser(): string {
  const { CHROMIUM } = process.env;
  if (CHROMIUM && !starts(CHROMIUM)) fail(`CHROMIUM is set to ${CHROMIUM}, which does not start.`);
  const browser = CHROMIUM || findBrowser() || newBrowser();
  needFont();
  return browser;
}
