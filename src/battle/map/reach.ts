import type { XY } from '../../core/random/MathUtils';
import { GameMap } from './GameMap';

/** Centre of the nearest cell to a character that is within `range` of a position. Does not check whether it is walkable. */
export function nearestPlace(from: XY, to: XY, range: number): XY {
  const start = GameMap.PosToCell(from.x, from.y);
  const queue = [start];
  const met = new Set([`${start.X},${start.Y}`]);
  for (const { X, Y } of queue) {
    const place = GameMap.CellToPos(X, Y);
    if (Math.hypot(place.x - to.x, place.y - to.y) <= range) return place;
    for (const dy of [-1, 0, 1])
      for (const dx of [-1, 0, 1]) {
        const next = { X: X + dx, Y: Y + dy };
        const key = `${next.X},${next.Y}`;
        if (met.has(key) || !GameMap.CheckBound(next.X, next.Y)) continue;
        met.add(key);
        queue.push(next);
      }
  }
  return { x: 0, y: 0 };
}
