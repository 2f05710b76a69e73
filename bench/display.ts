// What drawing costs beside PixiJS alone: node --import @oxc-node/core/register bench/display.ts
import type { Page } from 'playwright-core';
import { openBrowser } from '../tools/browser';
import { browserModule } from '../tools/browserModule';
import type { Cost, SceneName } from './display/page';

const ROUNDS = 12;
const FRAMES = 8;

const browser = await openBrowser();
const openPage = await browserModule(browser, 'bench/display/page.ts');

async function open(name: SceneName): Promise<Page> {
  const page = await openPage();
  await page.evaluate(`prepare('${name}')`);
  return page;
}

const median = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1];

/** Plays two scenes in turn, so that whatever else the machine does slows both. */
async function compare(title: string, names: [own: SceneName, other: SceneName], most: number): Promise<boolean> {
  const pages = [await open(names[0]), await open(names[1])];
  const costs: Cost[][] = [[], []];
  for (let round = 0; round < ROUNDS; round++)
    for (const [i, page] of pages.entries()) {
      const played = (await page.evaluate(`run(${round * FRAMES}, ${FRAMES})`)) as Cost[];
      if (round) costs[i].push(...played);
    }
  for (const page of pages) await page.close();
  const [[script, drawn], [otherScript, otherDrawn]] = costs.map((list) =>
    [0, 1].map((i) => median(list.map((c) => c[i]))),
  );
  const ratio = drawn / otherDrawn;
  console.log(`${title}: ${ratio.toFixed(2)} times, at most ${most}`);
  console.log(`  ${drawn.toFixed(1)} ms a frame, beside ${otherDrawn.toFixed(1)}`);
  console.log(`  script alone ${script.toFixed(2)} ms, beside ${otherScript.toFixed(2)}`);
  return ratio <= most;
}

const good = [
  await compare('3,000 moving images, 10 of 300 labels changing', ['movingOwn', 'movingBare'], 1.25),
  await compare('A dragged map of 1,365 tiles', ['draggedOwn', 'draggedBare'], 1.5),
  await compare('One figure on that map, beside what is in view alone', ['stillWhole', 'stillInView'], 1.1),
];
await browser.close();
process.exit(good.every(Boolean) ? 0 : 1);
