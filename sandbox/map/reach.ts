import type { Player } from '../core/records';
import type { Place } from './ground';

/** Distance in px between the checked points of a path. */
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

/** Positions where a player may be: the server knows his path, but not how far he has walked. */
export function wayOf({ map: { x = 0, y = 0, way = [] } }: Player): readonly Place[] {
  const end = way.at(-1);
  // If the path does not end at the player's position, the server has moved him since.
  return end?.x === x && end.y === y ? way : [{ x, y }];
}

/** Whether a player can be within `reach` px of a position or path. */
export function isInReach(player: Player, target: readonly Place[], reach: number): boolean {
  const legs = legsOf(target);
  return pointsOn(wayOf(player)).some((point) => legs.some(([from, to]) => distance(point, from, to) <= reach));
}
