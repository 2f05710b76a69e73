import type { XY } from '../../src/core/random/MathUtils';
import { dice } from '../art/scenes/land';
import type { SampleMap } from '../main/land';
import { camp } from './cave';

const STEP = 32;
const TRIES = 20_000;
/** Nobody lives so near the camp. */
const PEACE = 480;

const apartFrom = (a: XY, b: XY): number => Math.hypot(a.x - b.x, a.y - b.y);

/** Whether nothing stands there. */
export function isFree({ data }: SampleMap, { x, y }: XY): boolean {
  const { datas, realWidth, blockw, blockh } = data as unknown as Record<'realWidth' | 'blockw' | 'blockh', number> & {
    datas: number[];
  };
  return datas[Math.floor(y / blockh) * realWidth + Math.floor(x / blockw)] === 0;
}

/** Whether somebody can walk there straight on. */
function isOpenWay(map: SampleMap, from: XY, to: XY): boolean {
  const steps = Math.ceil(apartFrom(from, to) / STEP);
  return Array.from({ length: steps + 1 }, (_, i) => i / steps).every((share) =>
    isFree(map, { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share }),
  );
}

/** Free places on a ground, apart from each other and from others. */
export function placesOn(map: SampleMap, seed: number, count: number, apart: number, others: readonly XY[] = []): XY[] {
  const random = dice(seed);
  const found: XY[] = [];
  const { width, height } = map.data;
  for (let i = 0; i < TRIES && found.length < count; i++) {
    const place = { x: Math.round(random() * width), y: Math.round(random() * height) };
    const isAlone = [...others, ...found].every((other) => apartFrom(place, other) >= apart);
    const around = [0, 1, 2, 3].map((side) => ({ x: place.x + (side - 1.5) * 40, y: place.y + (side % 2 ? 40 : -40) }));
    if (isAlone && apartFrom(place, camp) > PEACE && around.every((one) => isFree(map, one))) found.push(place);
  }
  return found;
}

/** A way that leads back to where it begins, with nothing in it. */
export function roundOn(map: SampleMap, seed: number, turns: number): XY[] {
  for (let i = 0; i < TRIES; i++) {
    const corners = placesOn(map, seed + i * 31, turns, 420);
    const [x, y] = (['x', 'y'] as const).map((side) => corners.reduce((sum, one) => sum + one[side], 0) / turns);
    const way = corners.sort((a, b) => Math.atan2(a.y - y, a.x - x) - Math.atan2(b.y - y, b.x - x));
    if (way.every((corner, at) => isOpenWay(map, corner, way[(at + 1) % turns]))) return way;
  }
  throw new Error(`no round on ${map.file}`);
}
