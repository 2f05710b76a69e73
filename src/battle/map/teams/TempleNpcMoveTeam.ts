/*
 * Moves temple characters along a line and interrupts them with random events. Walking is a chain:
 * each arrival starts the next leg through the leader's `next`. A separate one-shot timer, renewed
 * at each firing, triggers speech or an animation, and `isInAnimEvent` holds the walk meanwhile.
 * `Init` must run before `SetLineData`, which needs a leader to start walking.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils, type XY } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { MapEntity } from '../../entity/MapEntity';
import { MoveTeam } from './MoveTeam';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'battle/map/teams/TempleNpcMoveTeam': {
      TempleBaseConfig?: { manNormalTalk?: number[] };
    };
  }
}

export enum NpcType {
  Walker = 0,
  /** The character has a question, or a gift. */
  Quiz = 1,
  Reward = 2,
}

/** A point of the line on which a character walks back and forth. */
interface LinePoint {
  point: XY;
}

const { limitInteger, randomArray } = MathUtils;

/** Non-player characters of the temple. Each walks back and forth and sometimes plays an animation or speaks. */
export class TempleNpcMoveTeam extends MoveTeam {
  npcType = NpcType.Walker;
  qaGameId = 0;
  isInAnimEvent = false;
  /** Idle animations. */
  animations: readonly string[] = ['moxiaba', 'naotou'];
  private line: readonly LinePoint[] = [];
  private index = 0;
  private step = 1;

  override Init(entities: readonly MapEntity[]): void {
    super.Init(entities);
    this.waitForEvent();
  }

  override Dispose(): void {
    // Without this the event timer would keep renewing itself after disposal.
    TimerManager.ins().removeAll(this);
    super.Dispose();
  }

  SetLineData(line: readonly LinePoint[], startIndex: number, isForward: boolean): void {
    this.line = line;
    this.index = startIndex;
    this.step = isForward ? 1 : -1;
    this.walkOn();
  }

  /** Walks to the next point, or back at the end of the line. */
  private walkOn(): void {
    const { line, leader } = this;
    if (line.length < 2 || !leader) return;
    // With three points, index 2 and step 1, there is no point 3, so the step becomes -1 and the
    // next index is 1. The length check above guarantees a point on the other side.
    if (!line[this.index + this.step]) this.step = -this.step;
    this.index += this.step;
    const { x, y } = line[this.index].point;
    leader.MoveTo(x, y, 0, this.GetInfo()?.mSpeedBuff);
    // Set after `MoveTo`, because starting a movement clears `next`.
    leader.next = () => this.walkOn();
  }

  override Update(elapsed: number): number {
    // Zero elapsed time freezes the walk but keeps its leg, which resumes after the animation.
    return super.Update(this.isInAnimEvent ? 0 : elapsed);
  }

  private waitForEvent(): void {
    TimerManager.ins().doTimer(limitInteger(4000, 5000), 1, this.randomEvent, this);
  }

  randomEvent(): void {
    // Renewed before the early returns, so a skipped event does not end the series.
    this.waitForEvent();
    const entity = this.GetMapEntity();
    if (!entity || this.isInAnimEvent) return;
    const chance = limitInteger(0, 100);
    if (this.npcType === NpcType.Walker) {
      const { TempleBaseConfig } = GameModules.Config;
      const line = randomArray(TempleBaseConfig?.manNormalTalk ?? []);
      if (chance > 75 && line) entity.GetDialogBubble()?.ShowDialog(text(line));
    } else if (chance > 70) this.perform(entity);
  }

  private perform(entity: MapEntity): void {
    const animation = randomArray(this.animations);
    if (!animation) return;
    this.isInAnimEvent = true;
    entity.UpdateActionName(animation, false, () => {
      this.isInAnimEvent = false;
      // The team may have been disposed while the animation played.
      if (this.leader) entity.UpdateAction(this.leader.moveClip, true);
    });
  }
}
