import type { XY } from '../../core/random/MathUtils';
import type { RobotPath } from './mapFile';

/** Walking speed in px per second. Strolling characters use a fraction of it. */
export const MOVE_SPEED = 210;

const distance = (a: XY, b: XY): number => Math.hypot(b.x - a.x, b.y - a.y);

/** Position of a walker at another time. */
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
    // Skip complete rounds after a long time.
    if (index === pathIndex) left %= round;
  }
}
