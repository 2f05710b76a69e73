// Functions of a scene with the highest CPU time and garbage. Scenes: the dungeon, and those of map.ts and widgets.ts:
// node --import @oxc-node/core/register bench/profile.ts [map|covered|dungeon|book|ranking|…]
import { resolve } from 'node:path';
import { openBrowser } from '../tools/browser';
import { play } from '../tools/play';
import { callTrees, printTree } from './callTrees';
import { Phone } from './map/measure';
import { openWidgets } from './widgets/open';
import type { SceneName } from './widgets/page';

const [wanted = 'map'] = process.argv.slice(2);
const isMap = ['map', 'covered', 'dungeon'].includes(wanted);
/**
 * Map scenes run ten times as many frames as widgets. The trees receive the same number, so it
 * must match the runs below.
 */
const frames = isMap ? 600 : 60;
const title = `, ${frames} frames`;

if (isMap) {
  const floor = { mapId: 20_002, players: 40, gm: ['level 40'] };
  const phone = await Phone.open(resolve('.'), wanted === 'dungeon' ? floor : { mapId: 1003, players: 30 });
  // The dungeon is the ordinary map scene on another floor; only `covered` is a scene of its own.
  const scene = wanted === 'covered' ? wanted : 'map';
  await phone.ask(`show('${scene}')`);
  // An unmeasured run of the same length comes first, so that loading and compiling weigh less on
  // the measured one.
  await phone.ask(`run('${scene}', ${frames})`);
  const [time, garbage] = await callTrees(phone.devtools, () => phone.ask(`run('${scene}', ${frames})`));
  printTree(`Time${title}`, 'µs', time, frames);
  printTree(`Garbage${title}`, 'bytes', garbage, frames);
} else {
  const game = await play({ live: false });
  const page = await openWidgets(await openBrowser(), game.url, wanted as SceneName);
  // `callTrees` needs a DevTools session; `Phone` brings one, a plain page does not.
  const devtools = await page.context().newCDPSession(page);
  await page.evaluate(`run('widgets', ${frames})`);
  const [time, garbage] = await callTrees(devtools, () => page.evaluate(`run('widgets', ${frames})`));
  printTree(`Time${title}`, 'µs', time, frames);
  printTree(`Garbage${title}`, 'bytes', garbage, frames);
}
// Neither branch closes its browser, so the process is ended explicitly.
process.exit();
