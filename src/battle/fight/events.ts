/*
 * Turns the entries of a fight's record into actions that change the fighters and pace what the
 * viewer sees. `ActionDic` picks the class for an entry's type; the base class takes over its
 * positions, arguments and changes, and an `OnEnter` applies them and may add steps around the
 * recorded groups. A cast chooses its effect row first, because the blow and the hits below it
 * read that row through `cast`. Without the row the blow shows no animation, while a hit still
 * lands with a default picture.
 */
import { actorOf, isModel } from '../record/positions';
import {
  Attr,
  BuffEffectKind,
  BuffStateKind,
  type Changes,
  type EventRecord,
  EventType,
  HitKind,
  UseSkillKind,
} from '../record/types';
import { BattleAction, call, frames, wait } from './BattleAction';
import { BecastPos, type Fighter } from './Fighter';
import { BUnitJumpBackAction, BUnitJumpToAtkAction } from './moves';
import type { RaidAIUnit } from './RaidAIUnit';
import { type EffectRow, effectOf, SkillAtkType, skillOf } from './skills';

/**
 * Both pauses go to `wait` as they are, in the unit that `frames()` returns for a count of frames.
 */
const EVADE = 300;
const FALL = 500;
const REACH = 120;

/** An entry of the record at work: it changes the fighters when it begins, and leads to what stands in its groups. */
export abstract class BattleEventAction extends BattleAction {
  readonly id: number;
  /** Positions. */
  readonly caster: number;
  readonly target: number;
  readonly args: readonly number[];
  readonly vars: Changes;

  /**
   * Defaults stand in only for fields that are missing. A null in the record stays null.
   */
  constructor({ i = 0, c = 0, t = 0, as = [], vs = {} }: EventRecord) {
    super();
    this.id = i;
    this.caster = c;
    this.target = t;
    this.args = as;
    this.vars = vs;
  }

  /** Who acts: what is only an icon acts through the main fighter of its side. */
  get casterEntity(): Fighter | undefined {
    return this.mContext.fighter(actorOf(this.caster));
  }

  /**
   * Looked up by the exact position, without `actorOf`, so a target is not replaced by a main
   * fighter as a caster can be.
   */
  get targetEntity(): Fighter | undefined {
    return this.mContext.fighter(this.target);
  }

  protected get unit(): RaidAIUnit | undefined {
    return this.targetEntity?.unit;
  }

  /** The nearest cast above this event. */
  protected get cast(): BUseSkillAction | undefined {
    // Starts at the parent, so a cast nested in another one finds the outer cast and not itself.
    let above = this.parent;
    while (above && !(above instanceof BUseSkillAction)) above = above.parent;
    return above;
  }

  /** Energy and shield; health is shown in different ways. */
  protected changeRest(hidesShield = false): void {
    const { [Attr.Energy]: energy, [Attr.Shield]: shield } = this.vars;
    if (energy) this.unit?.ChangeEnergy(energy);
    if (shield) this.unit?.ChangeShield(shield, !hidesShield);
  }
}

class BRoundAction extends BattleEventAction {
  override OnEnter(): void {
    this.mContext.NewTurn(this.id);
  }
}

/** A cast: the fighter goes where it can strike, its behaviours follow, and it returns. */
export class BUseSkillAction extends BattleEventAction {
  effect: EffectRow | undefined;

  get isCrit(): boolean {
    const critical = (action: BattleAction): boolean =>
      (action instanceof BChangeHpAction && action.args[0] === HitKind.Critical) ||
      action.actions.some((group) => group.some(critical));
    return critical(this);
  }

  /**
   * Searches depth first in the order of the record and takes the target of the first
   * `BChangeHpAction` it meets, even if that blow is dodged.
   */
  private findTarget(action: BattleAction = this): Fighter | undefined {
    for (const child of action.actions.flat()) {
      if (child instanceof BChangeHpAction) return this.mContext.fighter(child.target);
      const found = this.findTarget(child);
      if (found) return found;
    }
    return undefined;
  }

  override OnEnter(): void {
    const fighter = this.casterEntity;
    // A caster without a model leaves `effect` undefined, which also makes the behaviours below it
    // return early.
    if (!fighter || !isModel(actorOf(this.caster))) return;
    this.effect = effectOf(this.id, this.isCrit);
    const { effect } = this;
    if (!effect) return;
    const steps: BattleAction[][] = [call(() => this.mContext.raise(fighter))];
    const word = skillOf(this.id)?.wordPic;
    if (word) steps.push(call(() => this.mContext.blood?.showSkill(fighter, word)));
    if (effect.shotAnim)
      steps.push(
        call(() => fighter.effect(effect.shotAnim!)),
        wait(frames(16)),
      );
    const target = this.findTarget();
    // A jump needs a hit somewhere below the cast, even for `center`, which leads to `POS_CENTER`
    // and not to the target.
    const runs = effect.atkType !== SkillAtkType.yuancheng && !!target;
    if (runs) {
      // Side 1 stops left of the target, the other side right of it: for a home at x = 500 that is
      // 380 or 620.
      const side = fighter.m_Info.side === 1 ? -1 : 1;
      const centre = effect.atkType === SkillAtkType.center;
      const to = centre ? this.mContext.POS_CENTER : { x: target.home.x + side * REACH, y: target.home.y };
      steps.push([new BUnitJumpToAtkAction(fighter, to, effect.dashAnim ?? 'dash_normal')]);
    }
    this.before(...steps);
    // A runner jumps back after everything recorded in the cast. In the last round it gets no jump
    // back, and `waitTime` applies to it as to casters that never ran.
    if (runs && !this.isLastRound) this.actions.push([new BUnitJumpBackAction(fighter, 'dash_normal')]);
    else if (effect.waitTime) this.actions.push(wait(frames(effect.waitTime)));
  }
}

const WORDS: Partial<Record<UseSkillKind, string>> = { [UseSkillKind.Counter]: '反击', [UseSkillKind.Combo]: '连击' };

/** The blow itself: the animation, and what flies from it. */
class BSkillBehaviorAction extends BattleEventAction {
  override OnEnter(): void {
    const { cast } = this;
    const fighter = cast?.casterEntity;
    const effect = cast?.effect;
    if (!fighter || !effect) return;
    const kind = cast.args[0] as UseSkillKind;
    // Looks only at the behaviour's own children, not deeper like `findTarget`. Without such a hit
    // nothing flies, even if the effect has a `flyImg`.
    const hit = this.actions.flat().find((child) => child instanceof BChangeHpAction);
    const target = hit && this.mContext.fighter(hit.target);
    // The animation is not awaited: the waits below set the pace, and the fighter returns to its
    // status animation when the promise resolves.
    const strike = () => {
      void fighter.playOnce(effect.atkAnim ?? 'm_attack_1_a').then(() => fighter.unit.playCurStatusAnim());
      if (WORDS[kind]) this.mContext.blood?.showWord(fighter, WORDS[kind]);
      for (const file of effect.magicEff?.files ?? []) fighter.effect(file, BecastPos.Bottom);
    };
    const { flyImg, becastEff } = effect;
    const steps = [call(strike)];
    if (becastEff?.delay) steps.push(wait(frames(becastEff.delay)));
    if (flyImg?.file && target) {
      const time = frames(flyImg.flyTime ?? 8);
      steps.push(
        call(() => this.mContext.effects.fly(flyImg.file!, fighter, target, time, flyImg.anim)),
        wait(time),
      );
    }
    this.before(...steps);
    // The delay before the hits already covers part of the animation, so only the rest follows
    // them: 900 with a delay of 400 leaves 500, and a longer delay leaves 0. The flight time is
    // not subtracted.
    this.actions.push(wait(Math.max(0, fighter.getAnimTime(effect.atkAnim) - frames(becastEff?.delay))));
  }
}

/** A blow that lands, or misses. */
export class BChangeHpAction extends BattleEventAction {
  /**
   * Energy and shield change at once, even on a dodge. Health changes only in `land`, which a
   * dodge never reaches, so its recorded loss is ignored.
   */
  override OnEnter(): void {
    const { targetEntity: target } = this;
    if (!target) return;
    this.changeRest();
    const kind = this.args[0] as HitKind;
    if (kind === HitKind.Dodge) {
      target.unit.Evade();
      this.before(wait(EVADE));
      return;
    }
    const value = this.vars[Attr.Hp] ?? 0;
    const hit = this.cast?.effect?.becastEff;
    const land = () => {
      this.mContext.damegeRecord(this.caster, value);
      target.unit.Hurt({ value, kind });
    };
    // These effects start at once, while `land` waits for the first `animDelay`. The default file
    // serves hits without an effect row; an empty list shows nothing.
    for (const file of hit?.files ?? ['sp_skill_hit_normal_1001'])
      target.effect(file, hit?.type ?? BecastPos.Center, hit?.anim);
    this.before(call(land, frames(hit?.animDelay?.[0])));
  }
}

class BAddBuffAction extends BattleEventAction {
  override OnEnter(): void {
    // The count matters only for kinds that stack. Others are added with 1, whatever the record
    // says.
    const [kind, count = 1] = this.args;
    const stacks = this.mContext.stacks(kind);
    this.unit?.AddBuff(this.id, stacks, stacks ? count : 1);
  }
}

class BRemoveBuffAction extends BattleEventAction {
  override OnEnter(): void {
    this.unit?.RemoveBuff(this.id, this.args[1] ?? 0);
  }
}

class BDeadAction extends BattleEventAction {
  override OnEnter(): void {
    this.unit?.die();
    this.before(wait(FALL));
  }
}

/** State → what stands before its number. */
const STATES: Partial<Record<BuffStateKind, string>> = {
  [BuffStateKind.Burn]: '灼烧',
  [BuffStateKind.Poison]: '中毒',
  [BuffStateKind.Bleed]: '流血',
  [BuffStateKind.Backlash]: '反噬',
  [BuffStateKind.XiShou]: '吸收',
};
const EFFECTS: Partial<Record<BuffEffectKind, string>> = {
  [BuffEffectKind.FanZhen]: '反震',
  [BuffEffectKind.FanShang]: '反伤',
  [BuffEffectKind.ZhanSha]: '斩杀',
  [BuffEffectKind.TrashIce]: '碎冰',
  [BuffEffectKind.ExplodeShield]: '爆盾',
};

class BBuffEffectAction extends BattleEventAction {
  override OnEnter(): void {
    const [kind, detail = 0] = this.args;
    // For these two kinds a `detail` above 0 becomes the count of the buff, and anything else
    // removes it. Changes in `vars` are not applied here.
    if (kind === BuffEffectKind.BaihuBuff || kind === BuffEffectKind.PetFengYin) {
      if (detail > 0) this.unit?.AddBuff(this.id, true, detail);
      else this.unit?.RemoveBuff(this.id, 0);
      return;
    }
    const hp = this.vars[Attr.Hp];
    // For `State` the word depends on `detail`, otherwise on the kind itself. It is undefined
    // where the table has no entry.
    const word = kind === BuffEffectKind.State ? STATES[detail as BuffStateKind] : EFFECTS[kind as BuffEffectKind];
    if (hp) {
      this.mContext.damegeRecord(this.caster, hp);
      this.unit?.BuffChangeHp(hp, word);
    }
    this.unit?.playBuffEffect(this.id);
    this.changeRest();
  }
}

class BReliveAction extends BattleEventAction {
  override OnEnter(): void {
    // Only missing health becomes 1; a recorded 0 is passed on.
    this.unit?.Relive(this.vars[Attr.Hp] ?? 1);
  }
}

class BChangeVarAction extends BattleEventAction {
  override OnEnter(): void {
    const hp = this.vars[Attr.Hp];
    if (hp) {
      this.mContext.damegeRecord(this.caster, hp);
      this.unit?.BuffChangeHp(hp);
    }
    this.changeRest(this.args[0] === 2);
  }
}

class BNoAction extends BattleEventAction {}

/** Event → what plays it. */
export const ActionDic: Record<EventType, new (event: EventRecord) => BattleEventAction> = {
  [EventType.Round]: BRoundAction,
  [EventType.UseSkill]: BUseSkillAction,
  [EventType.SkillBehavior]: BSkillBehaviorAction,
  [EventType.ChangeHp]: BChangeHpAction,
  [EventType.AddBuff]: BAddBuffAction,
  [EventType.RemoveBuff]: BRemoveBuffAction,
  [EventType.Dead]: BDeadAction,
  [EventType.BuffEffect]: BBuffEffectAction,
  [EventType.Relive]: BReliveAction,
  [EventType.ChangeVar]: BChangeVarAction,
  [EventType.Nothing]: BNoAction,
};
