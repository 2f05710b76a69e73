import type { XY } from '../../src/core/random/MathUtils';
import { dice } from '../art/scenes/land';
import type { SampleMap } from '../main/land';
import { camp } from './cave';

const STEP = 32;
const TRIES = 20_000;
/** The minimum distance of monsters from the camp. */
const PEACE = 480;

const apartFrom = (a: XY, b: XY): number => Math.hypot(a.x - b.x, a.y - b.y);

enum Ground {
  Free = 0,
  /** Covered by a high object in front. */
  Hidden = 2,
}

function groundAt({ data }: SampleMap, { x, y }: XY): number {
  const { datas, realWidth, blockw, blockh } = data as typeof data & Record<'realWidth' | 'blockw' | 'blockh', number>;
  return datas[Math.floor(y / blockh) * realWidth + Math.floor(x / blockw)];
}

/** Whether a straight path is free of obstacles and stays outside of camp and prison. */
export function isOpenWay(map: SampleMap, from: XY, to: XY): boolean {
  const steps = Math.max(1, Math.ceil(apartFrom(from, to) / STEP));
  return Array.from({ length: steps + 1 }, (_, i) => i / steps).every((share) => {
    const ground = groundAt(map, { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share });
    return ground === Ground.Free || ground === Ground.Hidden;
  });
}

/** Free positions on a map, with a minimum distance from each other and from existing ones. */
export function placesOn(map: SampleMap, seed: number, count: number, apart: number, others: readonly XY[] = []): XY[] {
  const random = dice(seed);
  const found: XY[] = [];
  const { width, height } = map.data;
  for (let i = 0; i < TRIES && found.length < count; i++) {
    const place = { x: Math.round(random() * width), y: Math.round(random() * height) };
    const isAlone = [...others, ...found].every((other) => apartFrom(place, other) >= apart);
    const around = [-40, 0, 40].flatMap((x) => [-40, 0, 40].map((y) => ({ x: place.x + x, y: place.y + y })));
    const isClear = around.every((one) => groundAt(map, one) === Ground.Free);
    if (isAlone && apartFrom(place, camp) > PEACE && isClear) found.push(place);
  }
  return found;
}
