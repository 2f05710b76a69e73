import type { XY } from '../../../core/random/MathUtils';
import { GameServer } from '../../../net/clock/GameServer';
import type { MapEntity } from '../../entity/MapEntity';
import { GameMap } from '../GameMap';
import { Const1 } from '../ground';
import type { PatrolPath } from '../mapFile';
import { MoveTeam } from './MoveTeam';

/** Who follows walks so many pixels to the left of the one before him. */
const APART = 50;
const NO_POINT = { x: 4, y: 4 };

/** People who walk the round of the map, at the same place on every screen. */
export class NormalMoveTeam extends MoveTeam {
  private pointIndex = 0;

  private get path(): PatrolPath | undefined {
    return GameMap.mPath.find((path) => path !== null) ?? undefined;
  }

  /** Somewhere on the round, for those whom nobody has to meet. */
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
    // Who has only one point has arrived for good.
    if (!path?.maxTime) return;
    this.pointIndex = (this.pointIndex + 1) % path.points.length;
    const point = path.points[this.pointIndex];
    const [x, y] = [Const1.PosToPixelx(path.x + point.x), Const1.PosToPixely(path.y + point.y)];
    for (const [i, member] of this.mMember.entries()) member.MoveTo(x - i * APART, y, 0, MoveTeam.MOVE_NORMAL_SPEED);
    const { leader } = this;
    if (leader) leader.next = () => this.walkOn();
  }
}

/** Where on its round somebody is at a time in seconds, and the number of the point that he comes from. */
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
