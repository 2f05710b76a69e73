import type { Battle } from './battle';
import { letsEffect } from './conditions';
import { KINDS, type Undo } from './effects';
import type { TeamFightHeroSetData } from './hero';
import type { Turn } from './script';
import type { BuffEffectRow } from './tables';

export interface EffectRecord {
  id: number;
  /** Uids of the owner and of the source. */
  ownerUid: number;
  fromUid: number;
  buffId: number;
  /** Trigger of the effect, and its position in the display. */
  trigger: number;
  turn: Turn;
  param: number[];
  duration: number;
  durType: number;
}

/** When the end of an effect is shown: together with the consequences of an action. */
const AT_END: Turn = { trigger: 4, index: 0 };

/** An active effect on a hero. */
export class TeamFightBaseBuffEffect implements EffectRecord {
  readonly id: number;
  readonly ownerUid: number;
  readonly fromUid: number;
  readonly buffId: number;
  readonly trigger: number;
  readonly turn: Turn;
  readonly param: number[];
  readonly duration: number;
  readonly durType: number;
  readonly kind: number;
  isActive = true;
  private passed = 0;
  /** Only effects that were applied can be undone. */
  private undo: Undo | undefined;
  private readonly row: BuffEffectRow;

  constructor(
    readonly battle: Battle,
    record: EffectRecord,
  ) {
    ({ id: this.id, ownerUid: this.ownerUid, fromUid: this.fromUid, buffId: this.buffId } = record);
    ({ trigger: this.trigger, turn: this.turn, param: this.param } = record);
    ({ duration: this.duration, durType: this.durType } = record);
    this.row = battle.tables.TeamFightBuffEffectConfig![record.id]!;
    this.kind = this.row.type;
  }

  get owner(): TeamFightHeroSetData {
    return this.battle.find(this.ownerUid)!;
  }

  /** Source of the effect, possibly dead. */
  get source(): TeamFightHeroSetData {
    return this.battle.find(this.fromUid)!;
  }

  active(): void {
    if (!letsEffect(this.row.triggerCond, this.owner)) return;
    const kind = KINDS[this.kind];
    if (kind) this.undo = kind(this);
    else console.error(`未知的BuffEffect类型-${this.kind}`);
  }

  disable(turn: Turn): void {
    if (!this.isActive) return;
    this.isActive = false;
    this.undo?.(turn);
  }

  /** The owner's death ends the effect without undoing it. */
  ownerDie(): void {
    this.isActive = false;
  }

  checkDuration(amount: number): void {
    if (!this.isActive) return;
    this.passed += amount;
    if (this.duration > 0 && this.passed >= this.duration) this.disable(AT_END);
  }
}
