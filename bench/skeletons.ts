// Frame time of a hundred skeletons of the same file: node --import @oxc-node/core/register bench/skeletons.ts
// [FIGURE]
import { openBrowser } from '../tools/browser';
import { browserModules } from '../tools/browserModule';
import { buildRig } from '../tools/rigs';
import { race } from './race';
import type { Files, SceneName } from './skeletons/page';

/** Allowed ratio between two runs of the same scene. */
const MOST = 1.05;

/**
 * The order of these keys ties everything together: scene number i gets the i-th key here, and
 * result number i is printed with the i-th text below.
 */
const names: Record<SceneName, string> = {
  other: "the runtime's own layer for PixiJS",
  batched: 'ours, in batches',
  bySlot: 'ours, slot by slot',
};

const rig = await buildRig(process.argv[2] ?? 'hero');
const files: Files = { skeleton: [...rig.skel], atlas: rig.atlas, picture: rig.pages[0].png.toString('base64') };
const browser = await openBrowser();
const scenes = await browserModules(browser, 'bench/skeletons/page.ts', 3);
// The files travel as a JSON literal inside the evaluated expression, because the page shares no
// memory with this process.
for (const [i, name] of Object.keys(names).entries())
  await scenes[i].evaluate(`prepare('${name}', ${JSON.stringify(files)})`);
const results = await race(scenes, 300, () => 'run(20)');
await browser.close();

console.log('100 figures, script of a frame');
for (const [i, name] of Object.values(names).entries()) {
  const { milliseconds, times } = results[i];
  console.log(`  ${milliseconds.toFixed(2)} ms, ${times.toFixed(2)} times: ${name}`);
  // Setting only the exit code lets the remaining scenes still be printed. The final exit has no
  // argument and therefore keeps this code.
  if (times > MOST) process.exitCode = 1;
}
process.exit();
