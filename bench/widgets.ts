// Compares the frame time of the shared widgets with that of the same pictures and skeletons without widgets:
// node --import @oxc-node/core/register bench/widgets.ts
import { openBrowser } from '../tools/browser';
import { play } from '../tools/play';
import { openWidgets } from './widgets/open';
import type { SceneName } from './widgets/page';

const ROUNDS = 30;

/** Title, scene, number of frames per round, and maximum ratio to the time without widgets. */
const scenes: [title: string, name: SceneName, frames: number, most: number][] = [
  // The frames of the first two are short, and the compiler makes them faster until about the thousandth.
  ['12 avatars with pets', 'avatars', 600, 1.5],
  ['A bag of 2,000 items, scrolled', 'bag', 600, 2],
  // The comparison uses pictures and texts that are already prepared, without rows, titles or frames.
  ['A hand-book of 300 entries, opened', 'book', 10, 4.5],
  ['A hall of 500 heroes, opened, sorted and filtered', 'heroes', 10, 5],
  ['Cards of 500 heroes to take apart, opened and chosen', 'cards', 10, 4],
  ['A ranking of 200 people, opened', 'ranking', 10, 3],
  ['A reward pop-up of 25 icons, until all have come in', 'rewards', 270, 3],
];

const median = (numbers: number[]): number => numbers.sort((a, b) => a - b)[numbers.length >> 1];

const game = await play();
const browser = await openBrowser();
const wanted = process.argv.slice(2);
for (const [title, name, frames, most] of scenes.filter(([, name]) => !wanted.length || wanted.includes(name))) {
  const page = await openWidgets(browser, game.url, name);
  const run = (kind: string): Promise<number> => page.evaluate(`run('${kind}', ${frames})`);
  const costs: [widgets: number, bare: number][] = [];
  for (let round = -3; round < ROUNDS; round++) {
    const idle = await page.evaluate<number>(`idle(${frames})`);
    const cost: [number, number] = [(await run('widgets')) - idle, (await run('bare')) - idle];
    if (round >= 0) costs.push(cost);
  }
  await page.close();
  const [widgets, bare] = [0, 1].map((i) => median(costs.map((cost) => cost[i])));
  const ratio = median(costs.map(([own, other]) => own / other));
  console.log(`${title}: ${ratio.toFixed(2)} times, at most ${most}`);
  console.log(`  ${widgets.toFixed(3)} ms a frame, beside ${bare.toFixed(3)}`);
  if (ratio > most) process.exitCode = 1;
}
await browser.close();
await game.close();
process.exit();
