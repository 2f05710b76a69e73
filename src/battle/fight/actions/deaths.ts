/*
 * Shows a defeat, with the fighter either falling or being thrown off the field, and a return to
 * life. The winner's cheer runs in the same group as the fall, so it does not lengthen the scene.
 * The context's isFirstDead flag links the deaths of a fight: it is set after the choice of
 * animation, so the first death can still be a flight.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { SeededRandom } from '../../../core/random/SeededRandom';
import { Attr, UseSkillKind } from '../../record/types';
import { BattleCtrl } from '../BattleCtrl';
import type { Fighter } from '../Fighter';
import { FightType } from '../fightKinds';
import { BattleEventAction } from './BattleEventAction';
import { BWaitAction, call, wait } from './steps';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'battle/fight/actions/deaths': {
      ConstConfig?: { hitFlyAnimRate?: number };
    };
  }
}

const FALL = 900;
/** Delay in ms before the winner cheers, so that his attack can finish. */
const CHEER_AFTER = 350;
/**
 * Longest time in ms to wait for the flight to report its end.
 */
const FLIGHT = 1200;
const CHEER = 'gain';
const BLOWS: readonly number[] = [UseSkillKind.Normal, UseSkillKind.Counter, UseSkillKind.Combo];

export class BDeadAction extends BattleEventAction {
  override OnEnter(): void {
    const target = this.getTarget();
    if (!target) return;
    const cheer = call(() => this.cheer(), CHEER_AFTER);
    if (this.isCanUseFlyAnim(target)) {
      const isLeft = target.m_Info.side === 1;
      const fly = new BWaitAction((done) => target.flyAnim(isLeft, done, this.mContext.normalSpeed), FLIGHT);
      this.before([fly, ...cheer]);
    } else {
      target.mAI.die();
      this.before([...wait(FALL), ...cheer]);
    }
    this.mContext.isFirstDead = true;
  }

  private cheer(): void {
    // Opposing positions differ only in sign. The winner is looked up when the delay is over, so
    // one who has died by then does not cheer.
    const winner = this.mContext.fighter(-this.target);
    if (winner && !winner.mAI.dead) winner.perform(CHEER, () => winner.mAI.playCurStatusAnim());
  }

  /** Whether the defeated fighter is thrown off the field. Identical for everyone who watches the fight. */
  private isCanUseFlyAnim(target: Fighter): boolean {
    const { raidType, isFirstDead, selfAllDamage } = this.mContext;
    if (raidType === FightType.Demo) return true;
    // Outside a demo only the first death qualifies, and the opponent, not the defeated fighter,
    // must have isHaveForeverCard.
    if (isFirstDead || !target.isPerson || !this.mContext.fighter(-this.target)?.m_Info.isHaveForeverCard) return false;
    const { cast } = this;
    if (!cast || !BLOWS.includes(cast.args[0]) || cast.id !== BattleCtrl.ActorSkillId) return false;
    const { hitFlyAnimRate = 0 } = GameModules.Config.ConstConfig ?? {};
    // Seeding right before the draw makes the result depend on selfAllDamage alone and not on
    // earlier draws.
    SeededRandom.instance.reset(selfAllDamage);
    // With a rate of 3000 the remainder must be at most 2, about 3 cases in 10. A missing rate
    // counts as 0 and gives a limit of -1, which is never met.
    return SeededRandom.instance.nextVal(0, 10_000) % 10 <= hitFlyAnimRate / 1000 - 1;
  }
}

export class BReliveAction extends BattleEventAction {
  override OnEnter(): void {
    // Without a recorded value the fighter returns with 1 health; a recorded 0 is passed on as 0.
    this.unit?.Relive(this.vars[Attr.Hp] ?? 1);
  }
}
