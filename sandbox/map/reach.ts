import type { Player } from '../core/records';
import type { Place } from './ground';

/** A way is looked at every so many pixels. */
const STEP = 80;

function distance(point: Place, from: Place, to: Place): number {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const along = ((point.x - from.x) * dx + (point.y - from.y) * dy) / (dx * dx + dy * dy || 1);
  const share = Math.max(0, Math.min(1, along));
  return Math.hypot(from.x + share * dx - point.x, from.y + share * dy - point.y);
}

const legsOf = (way: readonly Place[]) =>
  way.length > 1 ? way.slice(1).map((to, i) => [way[i], to]) : [[way[0], way[0]]];

const pointsOn = (way: readonly Place[]): Place[] =>
  legsOf(way).flatMap(([from, to]) => {
    const steps = Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / STEP) || 1;
    return Array.from({ length: steps + 1 }, (_, i) => ({
      x: from.x + ((to.x - from.x) * i) / steps,
      y: from.y + ((to.y - from.y) * i) / steps,
    }));
  });

/** The places where somebody may be: the server knows the way of a walk, but not how far it has come. */
export function wayOf({ map: { x = 0, y = 0, way = [] } }: Player): readonly Place[] {
  const end = way.at(-1);
  // The server itself has put them elsewhere since.
  return end?.x === x && end.y === y ? way : [{ x, y }];
}

/** Whether a player can be within `reach` pixels of a place, or of somebody who walks along a way. */
export function isInReach(player: Player, target: readonly Place[], reach: number): boolean {
  const legs = legsOf(target);
  return pointsOn(wayOf(player)).some((point) => legs.some(([from, to]) => distance(point, from, to) <= reach));
}
