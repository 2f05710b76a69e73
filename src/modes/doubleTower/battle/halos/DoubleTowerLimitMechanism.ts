/*
 * Puts pressure on battles that last long, according to rows that start at set times. Each Update
 * picks the row for the current second, announces the decisive battle once, and counts down to the
 * next Trigger, which hurts both chariots and gives both sides coins. The reductions of healing
 * and shields read the same row, so they apply all the time and not just at a trigger.
 */
import { FRAMES, PERCENT } from '../../constants';
import type { LimitRow } from '../../tables';
import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import { NORMAL } from '../rules';

/** Shortens long battles: both chariots lose HP every second, and healing is reduced. */
export class DoubleTowerLimitMechanism extends DoubleTowerBaseManager {
  static readonly MAX_CD = FRAMES;
  private _battleLimitData?: LimitRow;
  private _curCD = DoubleTowerLimitMechanism.MAX_CD;
  private _isDecisiveBattle = false;

  get battleLimitData(): LimitRow | undefined {
    return this._battleLimitData;
  }
  get isActivate(): boolean {
    return this._battleLimitData !== undefined;
  }

  override init(): void {
    this.ResetCD();
    this._isDecisiveBattle = false;
    this._battleLimitData = undefined;
  }

  Update(nowFrame: number, frames: number): void {
    this.UpdateBattleLimitData(nowFrame);
    this.DecisiveBattleCheck();
    if (!this.isActivate) return;
    this.CountCD(frames);
    if (this._curCD <= 0) this.Trigger();
  }

  UpdateBattleLimitData(nowFrame: number): void {
    const second = Math.floor(nowFrame / FRAMES);
    let current: LimitRow | undefined;
    // The rows need no order, as the latest one that has started wins: with starts at 60 and 120,
    // second 130 gives the row of 120. Before the first start there is none, and the mechanism is
    // inactive.
    for (const row of this.battle.tables.DoubleTowerBaseConfig?.longTimeBattleLimit ?? [])
      if (row.time <= second && (!current || row.time > current.time)) current = row;
    this._battleLimitData = current;
  }

  DecisiveBattleCheck(): void {
    // A row without HP loss does not count as decisive, so the event waits for the first row that
    // has one.
    if (this._isDecisiveBattle || !this._battleLimitData?.hpDec) return;
    this._isDecisiveBattle = true;
    this.battle.events.post('DOUBLETOWER_DECISIVE_BATTLE');
  }

  CountCD(frames: number): void {
    if (this._curCD > 0) this._curCD -= frames;
  }

  ResetCD(): void {
    this._curCD = DoubleTowerLimitMechanism.MAX_CD;
  }

  Trigger(): void {
    // Starts again from the full value, so frames beyond zero do not shorten the next interval.
    this.ResetCD();
    const row = this._battleLimitData;
    if (!row) return;
    for (const chariot of this.battle.entities.GetAllChariotEntity()) {
      // Rounded down, so a loss of less than 1 HP is skipped.
      const damage = Math.floor((row.hpDec * chariot.GetMaxHp()) / PERCENT);
      if (damage > 0) chariot.GetHurt({ resType: NORMAL, damage });
    }
    this.battle.rewards.addMyCoin(row.extraCoin);
    this.battle.rewards.addEnemyCoin(row.extraCoin);
  }

  ChangeHealReceiveByChariot(amount: number): number {
    return this.cut(amount, this._battleLimitData?.healDec);
  }

  ChangeChiyouShieldAdd(amount: number): number {
    return this.cut(amount, this._battleLimitData?.chiyouShieldDec);
  }

  private cut(amount: number, share = 0): number {
    // The reduction is rounded down: a share of half of PERCENT turns 5 into 5 - 2 = 3. Without a
    // row the share is 0 and the amount stays as it is.
    return Math.max(amount - Math.floor((share * amount) / PERCENT), 0);
  }
}
