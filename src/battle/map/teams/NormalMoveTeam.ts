import type { XY } from '../../../core/random/MathUtils';
import { GameServer } from '../../../net/clock/GameServer';
import type { MapEntity } from '../../entity/MapEntity';
import { GameMap } from '../GameMap';
import { Const1 } from '../ground';
import type { PatrolPath } from '../mapFile';
import { MoveTeam } from './MoveTeam';

/** Distance in px between followers. */
const APART = 50;
const NO_POINT = { x: 4, y: 4 };

/** Characters on the map's patrol route, at the same position on every client. */
export class NormalMoveTeam extends MoveTeam {
  private pointIndex = 0;

  private get path(): PatrolPath | undefined {
    return GameMap.mPath.find((path) => path !== null) ?? undefined;
  }

  /** Starts at a random point of the route, for characters that need not be synchronised. */
  SetRanStartPos(members: readonly XY[]): void {
    const { path } = this;
    if (!path) return;
    const point = path.points[Math.floor(Math.random() * path.points.length)] ?? NO_POINT;
    for (const [i, member] of members.entries()) {
      member.x = Const1.PosToPixelx(path.x + point.x) - i * APART;
      member.y = Const1.PosToPixely(path.y + point.y);
    }
  }

  override Init(entities: readonly MapEntity[]): void {
    super.Init(entities);
    const { path } = this;
    if (!path?.timeList?.length) return;
    const leader = this.GetMapEntity();
    const place = placeAt(path, GameServer.serverTimeMilli / 1000);
    this.pointIndex = place.index;
    if (leader && !leader.x && !leader.y)
      for (const [i, member] of this.mMember.entries()) member.SetPos(place.x - i * APART, place.y);
    this.walkOn();
  }

  private walkOn(): void {
    const { path } = this;
    // A route with a single point has no movement.
    if (!path?.maxTime) return;
    this.pointIndex = (this.pointIndex + 1) % path.points.length;
    const point = path.points[this.pointIndex];
    const [x, y] = [Const1.PosToPixelx(path.x + point.x), Const1.PosToPixely(path.y + point.y)];
    for (const [i, member] of this.mMember.entries()) member.MoveTo(x - i * APART, y, 0, MoveTeam.MOVE_NORMAL_SPEED);
    const { leader } = this;
    if (leader) leader.next = () => this.walkOn();
  }
}

/** Position on a route at a time in seconds, and index of the last passed point. */
export function placeAt({ timeList = [], maxTime = 0 }: PatrolPath, seconds: number): XY & { index: number } {
  let left = maxTime ? seconds % maxTime : 0;
  for (const { time, point1, point2, index } of timeList) {
    if (left < time || !maxTime) {
      const share = time ? left / time : 0;
      return { x: point1.x + (point2.x - point1.x) * share, y: point1.y + (point2.y - point1.y) * share, index };
    }
    left -= time;
  }
  return { x: 0, y: 0, index: 0 };
}
