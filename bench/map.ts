// What the home ground costs with thirty players who walk and ten creatures, beside the same figures alone:
// node --import @oxc-node/core/register bench/map.ts
import { openBrowser } from '../tools/browser';
import { enterGame } from '../tools/hand';
import { play } from '../tools/play';
import type { SceneName } from './map/page';

const ROUNDS = 20;
const FRAMES = 40;
/** The rest is the ground, names, ways, meetings and the small map, and figures that change their places. */
const MOST = 2;

const game = await play({ live: false });
const browser = await openBrowser();
const page = await browser.newPage({ viewport: { width: 720, height: 1280 } });
page.on('pageerror', (error) => console.error(error));
await page.goto(game.url);
await enterGame(page);
const inPage = (call: string) => page.evaluate(`import('/bench/map/page.ts').then((page) => page.${call})`);
console.log(await inPage('prepare()'));

/** What the page itself has worked so far, in milliseconds, however busy the machine is otherwise. */
const devtools = await page.context().newCDPSession(page);
await devtools.send('Performance.enable');
async function worked(): Promise<number> {
  const { metrics } = await devtools.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'ThreadTime')!.value * 1000;
}

const names: SceneName[] = ['map', 'figures', 'nothing'];
const times: Record<SceneName, number[]> = { map: [], figures: [], nothing: [] };
// In turn, so that whatever else the machine does slows all of them.
for (let round = 0; round < ROUNDS; round++)
  for (const name of names) {
    const before = await worked();
    await inPage(`run('${name}', ${FRAMES})`);
    if (round > 2) times[name].push(((await worked()) - before) / FRAMES);
  }
await browser.close();
await game.close();

const [map, figures, nothing] = names.map((name) => times[name].sort((a, b) => a - b)[times[name].length >> 1]);
const ratio = (map - nothing) / (figures - nothing);
console.log(`Script for a frame: ${map.toFixed(2)} ms the map, ${figures.toFixed(2)} ms the same figures alone`);
console.log(
  `  ${nothing.toFixed(2)} ms of both are spent elsewhere; the map costs ${ratio.toFixed(2)} times its figures`,
);
process.exit(ratio <= MOST ? 0 : 1);
