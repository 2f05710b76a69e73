// What a floor of the dungeon costs with forty figures who walk, beside the same figures alone, and whether the player can thin them out
// at once: node --import @oxc-node/core/register bench/dungeon.ts
import { type Cost, measure, tell } from './map/measure';

const [MOST, MOST_THINNED] = [2, 0.75];

const thin: { whole: number; cost?: Cost } = { whole: 0 };
const cost = await measure({ mapId: 20_002, players: 40, gm: ['level 40'] }, async (inPage, again) => {
  thin.whole = (await inPage('thinOut()')) as number;
  thin.cost = await again();
});
tell(cost);
const share = thin.cost!.map / cost.map;
console.log(
  `In the next frame after the choice ${thin.whole} others are drawn whole; a frame costs ${share.toFixed(2)} of before`,
);
process.exit(cost.times <= MOST && thin.whole <= 5 && share <= MOST_THINNED ? 0 : 1);
