// What a hundred figures of one file cost: node --import @oxc-node/core/register bench/skeletons.ts [FIGURE]
import type { Page } from 'playwright-core';
import { build, type Rolldown } from 'vite';
import { openBrowser } from '../tools/browser';
import { buildRig } from '../tools/rigs';
import type { Files, SceneName } from './skeletons/page';

const ROUNDS = 20;
const FRAMES = 20;
/** Times are measured in steps of a tenth of a millisecond. */
const MOST = 1.1;

const rig = await buildRig(process.argv[2] ?? 'hero');
const files: Files = { skeleton: [...rig.skel], atlas: rig.atlas, picture: rig.pages[0].png.toString('base64') };
const built = (await build({
  logLevel: 'warn',
  build: {
    write: false,
    lib: { entry: 'bench/skeletons/page.ts', formats: ['es'] },
    rolldownOptions: { output: { codeSplitting: false } },
  },
})) as Rolldown.RolldownOutput[];
const browser = await openBrowser();

async function open(name: SceneName): Promise<Page> {
  const page = await browser.newPage();
  page.on('pageerror', (error) => console.error(error));
  await page.setContent('<p>');
  await page.addScriptTag({ content: built[0].output[0].code, type: 'module' });
  await page.waitForFunction('globalThis.prepare');
  await page.evaluate(`prepare('${name}', ${JSON.stringify(files)})`);
  return page;
}

const median = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1];

const names: SceneName[] = ['batched', 'bySlot', 'other'];
const pages = await Promise.all(names.map(open));
const times: number[][] = names.map(() => []);
// In turn, so that whatever else the machine does slows all of them.
for (let round = 0; round < ROUNDS; round++)
  for (const [i, page] of pages.entries()) {
    const played = (await page.evaluate(`run(${FRAMES})`)) as number[];
    if (round > 2) times[i].push(...played);
  }
await browser.close();

const [batched, bySlot, other] = times.map(median);
console.log(`100 figures, script for a frame: ${batched.toFixed(2)} ms batched, ${bySlot.toFixed(2)} ms slot by slot`);
console.log(`  the runtime's own layer for PixiJS: ${other.toFixed(2)} ms`);
process.exit(batched <= other * MOST ? 0 : 1);
