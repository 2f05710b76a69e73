// What a new player waits for, in the release build: node --import @oxc-node/core/register bench/load.ts [--files]
import { openBrowser } from '../tools/browser';
import { enterGame, place, press } from '../tools/hand';
import { play } from '../tools/play';

/** In MB. */
const [FIRST_WINDOW, HOME] = [4, 7];
/**
 * What a new feature may add to: code, skins, tables and lists, and the first sheet, which holds its entry. All else is for
 * login and home ground alone, and does not grow with the game. Who walks about at home is a matter of luck: up to half a MB of figures.
 */
const GROWS = /\.js$|\.thm\.json$|resource\/(config|default|atlas|fnt)\w*\.(res_\w+\.)?bin$|\/first_\d/;
const [FIRST_REST, HOME_REST] = [1, 3.5];
const MB = 2 ** 20;

const game = await play({ packed: true, openToTools: true, delay: 0 });
const browser = await openBrowser();
const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
page.on('pageerror', (error) => console.error(error));
const line = await page.context().newCDPSession(page);
await line.send('Network.enable');
const files = new Map<string, { url: string; bytes: number }>();
line.on('Network.requestWillBeSent', ({ requestId, request }) => files.set(requestId, { url: request.url, bytes: 0 }));
line.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
  const file = files.get(requestId);
  if (file) file.bytes = encodedDataLength;
});

const started = Date.now();
await page.goto(game.url);

const megabytes = (list: { bytes: number }[]): number => list.reduce((sum, { bytes }) => sum + bytes, 0) / MB;

function report(what: string, most: number, mostRest: number): void {
  const loaded = [...files.values()].filter(({ url }) => url.startsWith('http')).sort((a, b) => b.bytes - a.bytes);
  const seconds = ((Date.now() - started) / 1000).toFixed(1);
  const [all, rest] = [megabytes(loaded), megabytes(loaded.filter(({ url }) => !GROWS.test(url)))];
  console.log(`${what}: ${all.toFixed(2)} MB (at most ${most}), ${loaded.length} requests, ${seconds} s`);
  console.log(`  ${rest.toFixed(2)} MB without code, skins, tables and entries (at most ${mostRest})`);
  if (process.argv.includes('--files'))
    for (const { url, bytes } of loaded)
      console.log(`  ${(bytes / 1024).toFixed(0).padStart(6)} KB ${url.slice(game.url.length)}`);
  if (all > most || rest > mostRest) process.exitCode = 1;
}

await place(page, 'AgreementBox', 'confirmBtn');
report('First window', FIRST_WINDOW, FIRST_REST);
await enterGame(page, press);
report('Home ground', HOME, HOME_REST);
await browser.close();
await game.close();
process.exit();
