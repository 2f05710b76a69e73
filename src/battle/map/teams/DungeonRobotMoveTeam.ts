/*
 * Places a robot on its planned route from the server clock. Each update derives the position
 * afresh from `serverTimeMilli` and the shared `pathData`, so frame length does not matter and no
 * error builds up. It replaces the inherited update, so no order completes there.
 * `robotMoveToNext` advances `pathIndex` in that same data and starts one timed leg.
 */
import type { XY } from '../../../core/random/MathUtils';
import { GameServer } from '../../../net/clock/GameServer';
import { MapEntityStatus } from '../../entity/MapEntityStatus';
import type { RobotPath } from '../mapFile';
import { getcurData } from '../rounds';
import { AIUnitMoveData, MOVE_SPEED } from './AIUnitMoveData';
import { shade } from './MoveMember';
import { MoveTeam } from './MoveTeam';

const distance = (a: XY, b: XY): number => Math.hypot(b.x - a.x, b.y - a.y);

/** Movement of a robot along a route planned by the server, so that all players see it at the same position. */
export class DungeonRobotMoveTeam extends MoveTeam {
  private get path(): RobotPath | undefined {
    return this.GetInfo()?.pathData;
  }

  override Update(_elapsed: number): number {
    const { leader, path } = this;
    const status = leader?.mTarget.GetInfo().status ?? MapEntityStatus.None;
    // A fighting robot stands, and every status other than `None` leaves its position alone.
    if (leader && status === MapEntityStatus.Battle) leader.stand();
    if (!leader || !path?.pathNodes.length || status !== MapEntityStatus.None) return AIUnitMoveData.STATE_FINISH;
    const { x, y, pathIndex } = getcurData(path, GameServer.serverTimeMilli);
    // The modulo closes the route: after the last node the robot faces the first.
    const next = path.pathNodes[(pathIndex + 1) % path.pathNodes.length];
    leader.mTarget.UpdateAction(leader.moveClip, true);
    leader.mTarget.LookPos(next.x, next.y);
    leader.mTarget.SetPos(x, y);
    shade(leader.mTarget);
    return AIUnitMoveData.STATE_FINISH;
  }

  /** Walks to the next point, faster if the robot is late. */
  robotMoveToNext(isLate = false): void {
    const { path, leader } = this;
    if (!path || !leader) return;
    path.pathIndex = (path.pathIndex + 1) % path.pathNodes.length;
    const { x, y } = path.pathNodes[path.pathIndex];
    const way = distance(leader.mTarget, { x, y });
    const planned = Math.floor((way / MOVE_SPEED) * 1000);
    const now = GameServer.serverTimeMilli;
    // A leg of 2000 ms that is 1000 ms late leaves 1000 ms, so the speed factor is 2.
    const left = isLate ? Math.max(1, planned - (now - path.time)) : planned;
    if (isLate) path.time = now + left;
    // A leg of zero length would otherwise give 0 / 0.
    this.MoveTo(MoveTeam.NONE_ORDER_2, x, y, 0, true, left ? planned / left : 1);
  }
}
