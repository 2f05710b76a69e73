import type { XY } from '../../core/random/MathUtils';
import type { RobotPath } from './mapFile';

/** Pixels a second on foot; who strolls takes a part of it. */
export const MOVE_SPEED = 210;

const distance = (a: XY, b: XY): number => Math.hypot(b.x - a.x, b.y - a.y);

/** Where a walker is at another moment. */
export function getcurData({ pathNodes, pathIndex, x, y, time }: RobotPath, now: number): XY & { pathIndex: number } {
  let left = Math.round((MOVE_SPEED * (now - time)) / 1000);
  let at: XY = { x, y };
  const round = pathNodes.reduce((sum, node, i) => sum + distance(node, pathNodes[(i + 1) % pathNodes.length]), 0);
  if (!round) return { ...at, pathIndex };
  for (let index = pathIndex; ; index = (index + 1) % pathNodes.length) {
    const next = pathNodes[(index + 1) % pathNodes.length];
    const length = distance(at, next);
    if (length > left) {
      const share = Math.max(0, left) / length;
      return {
        x: at.x + Math.round((next.x - at.x) * share),
        y: at.y + Math.round((next.y - at.y) * share),
        pathIndex: index,
      };
    }
    left -= length;
    at = next;
    // Who was not seen for hours has made many rounds.
    if (index === pathIndex) left %= round;
  }
}
