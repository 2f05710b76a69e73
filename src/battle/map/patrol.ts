import { Const1, pf } from './ground';
import type { PatrolPath } from './mapFile';
import { MOVE_NORMAL_SPEED, MOVE_SPEED } from './teams/AIUnitMoveData';

/** Calculates the times of a patrol's points, so that all clients show the walker at the same position. */
export function timePatrol(path: PatrolPath): void {
  const places = path.points.map(({ x, y }) => ({
    x: Const1.PosToPixelx(path.x + x),
    y: Const1.PosToPixely(path.y + y),
  }));
  path.timeList = places.flatMap((point1, index) => {
    const to = places[(index + 1) % places.length];
    const [goal] = pf.getPath(point1.x, point1.y, to.x, to.y);
    if (!goal) return [];
    const point2 = { x: Const1.PosToPixelx(goal.X), y: Const1.PosToPixely(goal.Y) };
    const time = Math.hypot(point2.x - point1.x, point2.y - point1.y) / (MOVE_NORMAL_SPEED * MOVE_SPEED);
    return [{ time, point1, point2, index }];
  });
  path.maxTime = path.timeList.reduce((sum, { time }) => sum + time, 0);
}
