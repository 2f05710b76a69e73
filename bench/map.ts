// What the home ground costs with thirty players who walk and ten creatures, beside the same figures alone:
// node --import @oxc-node/core/register bench/map.ts
import { measure, tell } from './map/measure';

/** The rest is the ground, names, ways, meetings and the small map, and figures that change their places. */
const MOST = 2;

const cost = await measure({ mapId: 1003, players: 30 });
tell(cost);
process.exit(cost.times <= MOST ? 0 : 1);
