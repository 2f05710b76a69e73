// Compares the drawing time of the engine with that of PixiJS alone: node --import @oxc-node/core/register
// bench/display.ts
import { openBrowser } from '../tools/browser';
import { browserModules } from '../tools/browserModule';
import type { SceneName } from './display/page';
import { race } from './race';

/** Differences below this time in ms are ignored, whatever the ratio. */
const NOTHING = 0.1;

/** Compares the script time, and then the time of the whole frame, which is long with software rendering. */
async function compare(title: string, own: SceneName, other: SceneName, most: number): Promise<void> {
  const browser = await openBrowser();
  const scenes = await browserModules(browser, 'bench/display/page.ts', 2);
  for (const [i, name] of [other, own].entries()) await scenes[i].evaluate(`prepare('${name}')`);
  const script = await race(scenes, 60, (round) => `run(${round * 20}, 20, false)`);
  const drawn = await race(scenes, 12, (round) => `run(${round * 6}, 6, true)`);
  await browser.close();
  console.log(`${title}, at most ${most} times`);
  for (const [what, [beside, { milliseconds, times }]] of Object.entries({ script, drawn })) {
    console.log(
      `  ${times.toFixed(2)}: ${what} ${milliseconds.toFixed(2)} ms a frame, beside ${beside.milliseconds.toFixed(2)}`,
    );
    if (times > most && milliseconds - beside.milliseconds > NOTHING) process.exitCode = 1;
  }
}

await compare('3,000 moving images, 10 of 300 labels changing', 'movingOwn', 'movingBare', 1.25);
await compare('A dragged map of 1,365 tiles', 'draggedOwn', 'draggedBare', 1.5);
await compare('One figure on that map, beside what is in view alone', 'stillWhole', 'stillInView', 1.1);
process.exit();
