import { isModel, parseCaster } from '../../record/positions';
import type { Changes, EventRecord } from '../../record/types';
import type { Fighter } from '../Fighter';
import type { RaidAIUnit } from '../unit/RaidAIUnit';
import { BattleAction } from './BattleAction';
import type { BUseSkillAction } from './BUseSkillAction';

/** An entry of the fight record. Changes the fighters when it starts, then runs the entries in its groups. */
export abstract class BattleEventAction extends BattleAction {
  readonly id: number;
  /** Position numbers. */
  readonly caster: number;
  readonly target: number;
  readonly args: readonly number[];
  readonly vars: Changes;
  declare parent: BattleEventAction | undefined;

  constructor({ i = 0, c = 0, t = 0, as, vs }: EventRecord) {
    super();
    this.id = i;
    this.caster = c;
    this.target = t;
    this.args = as ?? [];
    this.vars = { ...vs };
  }

  /** The acting fighter. Helpers shown only as icons act through the main fighter of their side. */
  getCaster(): Fighter | undefined {
    const position = parseCaster(this.caster);
    return isModel(position) ? this.mContext.fighter(position) : undefined;
  }

  getTarget(): Fighter | undefined {
    return this.mContext.fighter(this.target);
  }

  protected get unit(): RaidAIUnit | undefined {
    return this.getTarget()?.mAI;
  }

  /** Events of a hit with the same key are shown as one number. */
  protected get sum(): string | undefined {
    return undefined;
  }

  /** Combines the values of the first events below this one that belong together. */
  protected addUp(): void {
    const firsts = new Map<string, BattleEventAction>();
    const [group = []] = this.actions;
    const left = group.filter((action) => {
      const sum = action instanceof BattleEventAction && action.sum;
      if (!sum) return true;
      const first = firsts.get(sum);
      if (!first) {
        firsts.set(sum, action);
        return true;
      }
      for (const [id, value] of Object.entries(action.vars)) first.vars[id] = (first.vars[id] ?? 0) + value;
      first.actions.push(...action.actions);
      return false;
    });
    if (left.length < group.length) this.actions[0] = left;
  }

  /** The skill use to which this event belongs. */
  protected get cast(): BUseSkillAction | undefined {
    return this.parent?.cast;
  }

  /** All descendants of one class, in the order of the record, without those of other casts. */
  protected below<T extends BattleEventAction>(Kind: abstract new (...args: never[]) => T): T[] {
    return this.actions.flat().flatMap((action) => {
      if (!(action instanceof BattleEventAction) || action.cast === action) return [];
      return [...(action instanceof Kind ? [action] : []), ...action.below(Kind)];
    });
  }
}
