import { IsoCoordinateUtil, StaggeredCoordinate } from '../../../battle/map/tiles/IsoCoordinateUtil';
import type { XY } from '../../../core/random/MathUtils';
import { TimerManager } from '../../../core/timers/TimerManager';
import { HomelandConst, HomelandNpcType } from '../HomelandConst';
import { HomelandNpcMoveTeam, NpcState } from './HomelandNpcMoveTeam';

/** A character who walks around until a building is upgraded, and then works beside it. */
export class HomelandWorkerMoveTeam extends HomelandNpcMoveTeam {
  override type = HomelandNpcType.Worker;
  isWorking = false;
  private _workAnimPlayTimes = 0;
  private readonly _animPlayList = ['m_attack_1', 'm_attack_2_a'];

  startWork({ x, y }: XY): void {
    const entity = this.GetMapEntity();
    if (!entity) return;
    this.switchState(NpcState.ACTION);
    this.FlyTo(x, y);
    entity.LookPos(x + 10, y);
    this.isWorking = true;
    this._workAnimPlayTimes = 0;
    this.work();
    // The figure may not be loaded yet.
    entity.setLoadEndFun(() => TimerManager.ins().doNext(this.work, this));
  }

  private work(): void {
    if (!this.isWorking) return;
    const name = this._animPlayList[this._workAnimPlayTimes];
    this.perform(name, () => {
      this._workAnimPlayTimes = (this._workAnimPlayTimes + 1) % this._animPlayList.length;
      // Wait for the next frame: an animation without duration would otherwise cause an endless loop.
      if (this.isWorking) TimerManager.ins().doNext(this.work, this);
    });
  }

  updatePos({ x, y }: XY): void {
    this.leader?.SetPos(x, y);
  }

  returnPatrol({ col, row }: { col: number; row: number }): void {
    if (!this.GetMapEntity()) return;
    this.isWorking = false;
    const { x, y } = IsoCoordinateUtil.staToPoint(new StaggeredCoordinate(col, row), HomelandConst.SHORT_DIAGONAL);
    this.FlyTo(x, y);
    this.leader?.stand();
    this.revertToPreviousState();
  }

  override Dispose(): void {
    this.isWorking = false;
    TimerManager.ins().removeAll(this);
    super.Dispose();
  }
}
