/*
 * Maps each event type of the fight record to the class that shows it, and adds the small action
 * for the start of a round. The classes share one constructor signature, so a caller can create
 * any of them from an EventRecord. Because the table is a full Record, a new EventType does not
 * compile until it has an entry.
 */
import { type EventRecord, EventType } from '../../record/types';
import { BattleEventAction } from './BattleEventAction';
import { BSkillBehaviorAction } from './BSkillBehaviorAction';
import { BUseSkillAction } from './BUseSkillAction';
import { BAddBuffAction, BBuffEffectAction, BRemoveBuffAction } from './buffs';
import { BDeadAction, BReliveAction } from './deaths';
import { BAddFuryAction, BChangeHpAction, BChangeVarAction } from './values';

export { BattleEventAction } from './BattleEventAction';

export class BRoundAction extends BattleEventAction {
  override OnEnter(): void {
    // For this event the id is the turn passed to the context, not a skill or a buff.
    this.mContext.NewTurn(this.id);
  }
}

/** Event type → the action that shows it. */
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
  [EventType.Fury]: BAddFuryAction,
};
