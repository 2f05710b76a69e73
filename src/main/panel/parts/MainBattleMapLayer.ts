import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, type Group } from '../../../engine';

const TICK = 25;
const HOME = 480;
/** Distance that each layer moves per tick. */
const SPEEDS = { frontGr: 12, middleGr: 5, behindGr: 0.1 } as const;

export interface MainBattleMapLayer extends MainBattleMapLayerSkin {}
/** Landscape with three parallax layers, for layouts in which the player walks on the spot. */
export class MainBattleMapLayer extends Component {
  private isMoving = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.init();
  }

  override onEnter(): void {
    super.onEnter();
    TimerManager.ins().doTimer(TICK, 0, this.pass, this);
  }

  override onExit(): void {
    super.onExit();
    TimerManager.ins().removeAll(this);
  }

  init(): void {
    this.reset();
  }

  reset(): void {
    for (const [group] of this.parts) group.horizontalCenter = HOME;
  }

  setUpdateState(isMoving: boolean): void {
    this.isMoving = isMoving;
  }

  private get parts(): [group: Group, speed: number][] {
    return Object.entries(SPEEDS).map(([name, speed]) => [this[name as keyof typeof SPEEDS], speed]);
  }

  /** Moves figures that have left the screen back to the other side. */
  private pass(): void {
    if (!this.isMoving) return;
    for (const [group, speed] of this.parts) {
      group.horizontalCenter -= speed;
      if (group.horizontalCenter <= -HOME) group.horizontalCenter = HOME;
    }
  }
}
