// Loading times for a new player in the release build:
// node --import @oxc-node/core/register bench/load.ts [--files]
// `--phone` simulates the processor and connection of an average phone. `--against FOLDER` compares an older release
// with the new one over a mobile connection, in turn.
import { resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { listen } from '../sandbox/listen';
import { openBrowser } from '../tools/browser';
import { gather } from '../tools/build/gather';
import { place, press, register } from '../tools/hand';
import { play } from '../tools/play';
import { staticFiles } from '../tools/staticFiles';

/** Maximum size in MB of the files loaded up to the first window. New features must not change it. */
const FIRST_WINDOW = 0.85;
/** Maximum size in MB of the files loaded up to the home map. */
const HOME = 6;
/**
 * Files that may grow with new features: code, skins, tables, lists, and the first sheet with their icons. All other
 * files belong only to the login and the home map, and must not grow. The characters on the home map vary and need up
 * to 0.5 MB.
 */
const GROWS = /\.js$|\.thm_\w+\.json$|resource\/(config|default|atlas|fnt)\w*\.(res_\w+\.)?bin$|\/first_\d/;
const HOME_REST = 3.2;
const MB = 2 ** 20;
/** Connection with 10 Mbit/s and this latency in ms. */
const LINE = { offline: false, downloadThroughput: 10e6 / 8, uploadThroughput: 10e6 / 8, latency: 60 };
const ROUNDS = 5;
/** Factor by which an average phone is slower than this machine. */
const PHONE = 4;
/** Minimum time in ms that a player needs to choose his role. */
const CHOOSING = 2000;
/** The main screen is open, and all characters on the home map are loaded. */
const AT_HOME = `GameModules.ViewManager.isShow(registry.find('MainPanel')) && GameModules.RaidMgr.mMapRaid?.getMainRole()
  && [...GameModules.RaidMgr.mMapRaid.mEntityList.values()].every(({ isLoaded }) => isLoaded)`;

const { values: wanted } = parseArgs({
  options: { files: { type: 'boolean' }, phone: { type: 'boolean' }, against: { type: 'string' } },
});
const game = await play({ packed: true, openToTools: true, delay: 0 });
const browser = await openBrowser();

interface File {
  url: string;
  bytes: number;
}

interface FirstWindow {
  seconds: number;
  files: File[];
}

/** Runs in the page. Stores the time at which the first window is drawn, and the files loaded until then. */
function watchFirstWindow(): void {
  const page = globalThis as unknown as {
    GameModules?: { ViewManager?: { getView(type: unknown): { isInit(): boolean } | undefined } };
    registry: { find(name: string): unknown };
    firstWindow?: FirstWindow;
  };
  const drawn = (): void => {
    const files = [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')];
    page.firstWindow = {
      seconds: performance.now() / 1000,
      files: files.map((file) => ({ url: file.name, bytes: (file as PerformanceResourceTiming).transferSize })),
    };
  };
  const look = (): void => {
    const isShown = page.GameModules?.ViewManager?.getView(page.registry.find('AgreementBox'))?.isInit();
    requestAnimationFrame(isShown ? drawn : look);
  };
  look();
}

const megabytes = (list: readonly File[]): number => list.reduce((sum, { bytes }) => sum + bytes, 0) / MB;

/** Starts as a new player. Reports the loading times in seconds until the first window and until the home map. */
async function start(url: string, line: object | false | undefined, reached: (files: File[], seconds: number) => void) {
  const context = await browser.newContext({ viewport: { width: 720, height: 1280 } });
  const page = await context.newPage();
  page.on('pageerror', (error) => console.error(error));
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  if (line) await network.send('Network.emulateNetworkConditions', LINE);
  if (wanted.phone) await network.send('Emulation.setCPUThrottlingRate', { rate: PHONE });
  const files = new Map<string, File>();
  network.on('Network.requestWillBeSent', ({ requestId, request }) =>
    files.set(requestId, { url: request.url, bytes: 0 }),
  );
  network.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const file = files.get(requestId);
    if (file) file.bytes = encodedDataLength;
  });
  await page.addInitScript(watchFirstWindow);
  const loaded = () => [...files.values()].filter(({ url }) => url.startsWith('http'));
  await page.goto(url, { waitUntil: 'commit' });
  const first = await page.waitForFunction<FirstWindow>('globalThis.firstWindow');
  const { files: early, seconds } = await first.jsonValue();
  reached(early, seconds);
  await register(page, press);
  await place(page, 'RoleCreateView', 'start');
  await page.waitForTimeout(CHOOSING);
  const chosen = Date.now();
  await press(page, 'RoleCreateView', 'start');
  await page.waitForFunction(AT_HOME);
  reached(loaded(), (Date.now() - chosen) / 1000);
  await context.close();
}

function report(what: string, files: File[], seconds: number, most: number, mostRest?: number): void {
  const [all, rest] = [megabytes(files), megabytes(files.filter(({ url }) => !GROWS.test(url)))];
  console.log(`${what}: ${all.toFixed(2)} MB (at most ${most}), ${files.length} requests, ${seconds.toFixed(1)} s`);
  if (mostRest) console.log(`  ${rest.toFixed(2)} MB without code, skins, tables and entries (at most ${mostRest})`);
  if (wanted.files)
    for (const { url, bytes } of files.sort((a, b) => b.bytes - a.bytes))
      console.log(`  ${(bytes / 1024).toFixed(0).padStart(6)} KB ${url.slice(game.url.length)}`);
  if (all > most || (mostRest && rest > mostRest)) process.exitCode = 1;
}

const median = (values: number[]): number => values.sort((a, b) => a - b)[values.length >> 1];

/** Runs the older and the new release in turn, so that other load on the machine affects both equally. */
async function compare(folder: string): Promise<void> {
  const { tables } = await gather();
  const older = await listen({ port: 0, tables, delay: 0, files: staticFiles(resolve(folder)) });
  const shares: number[][] = [[], []];
  for (let round = 1; round <= ROUNDS; round++) {
    const times: number[][] = [];
    for (const { url } of [older, game]) {
      const own: number[] = [];
      await start(url, LINE, (_files, seconds) => own.push(seconds));
      times.push(own);
    }
    const [before, now] = times;
    for (const [i, share] of shares.entries()) share.push(now[i] / before[i]);
    const told = ['first window', 'home ground'].map(
      (what, i) => `${what} ${before[i].toFixed(1)} → ${now[i].toFixed(1)} s`,
    );
    console.log(`${round}: ${told.join(', ')}`);
  }
  const [first, home] = shares.map((share) => median(share).toFixed(2));
  console.log(`Share of the older time, median: first window ${first}, home ground ${home}`);
  await older.close();
}

if (wanted.against) await compare(wanted.against);
else {
  const steps = [
    ['First window', FIRST_WINDOW, undefined],
    ['Home ground', HOME, HOME_REST],
  ] as const;
  let step = 0;
  await start(game.url, wanted.phone && LINE, (files, seconds) => {
    const [what, most, rest] = steps[step++];
    report(what, files, seconds, most, rest);
  });
}
await browser.close();
await game.close();
process.exit();
