import type { XY } from '../../src/core/random/MathUtils';
import { dice } from '../art/scenes/land';

export const [WIDTH, HEIGHT] = [4096, 4608];
export const FLAG: XY = { x: 2048, y: 2304 };
export const CORES: XY[] = [
  { x: 900, y: 1180 },
  { x: 3180, y: 1000 },
  { x: 980, y: 3560 },
  { x: 3220, y: 3420 },
];
/** Radius in px of the obstacles around a core and around the flag. */
export const [CORE_RADIUS, FLAG_RADIUS] = [100, 120];
/** Default positions for entering the map. */
export const DOORS: XY[] = [
  { x: 2048, y: 420 },
  { x: 2048, y: 4040 },
  { x: 240, y: 2304 },
  { x: 3856, y: 2304 },
];

const random = dice(4711);

/** Random positions with a minimum distance to each other and to the circles. */
function scattered(count: number, apart: number, taken: readonly XY[]): XY[] {
  const found: XY[] = [];
  for (let tries = 0; found.length < count; tries++) {
    if (tries > 20_000) throw new Error('there is no room for more places');
    const place = {
      x: Math.round(260 + random() * (WIDTH - 520)),
      y: Math.round(260 + random() * (HEIGHT - 520)),
    };
    const isFree = [...found, ...taken].every(({ x, y }) => Math.hypot(x - place.x, y - place.y) >= apart);
    if (isFree) found.push(place);
  }
  return found;
}

const circles = [FLAG, ...CORES];
export const LARGE_PATCHES = scattered(8, 520, circles);
export const PATCHES = scattered(24, 330, [...circles, ...LARGE_PATCHES]);
export const HAUNTS = scattered(18, 300, [...circles, ...LARGE_PATCHES, ...PATCHES]);
