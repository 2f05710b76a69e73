import { frame } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { RequestId } from '../../net/protocol/messages';
import { dispatch } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { records } from '../config/rows';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { tip } from '../text/words';
import { type Condition, reached } from './measures';
import { UnlockHints } from './UnlockHints';

export interface UnlockInfo {
  unlockedSystem: number[];
  rewardedSystem: number[];
  settings: Record<number, string>;
}

/** `core` may not import `net` at run time, so the numbers are repeated here; the type checks them. */
const Ask: Pick<typeof RequestId, 'unlockSystem' | 'unlockReward' | 'saveSetting'> = {
  unlockSystem: 10001,
  unlockReward: 10000,
  saveSetting: 10002,
};

/** Time in ms before a refused unlock is requested again. Icons check their systems every second. */
const RETRY_DELAY = 60_000;

/** Knows which systems are unlocked and what the others require. Also stores small settings of the features on the server. */
export class UnlockSystem extends UnlockHints {
  static readonly maxRecursionLockCount = 10;
  private info: UnlockInfo | null = null;
  private readonly unlocked = new Set<number>();
  /** Condition type → locked systems that wait for it. */
  private readonly waiting = new Map<number, Set<number>>();
  /** Systems with a pending unlock request → callbacks that wait for it. */
  private readonly asked = new Map<number, (() => void)[]>();
  /** Systems that the server did not unlock → time of the answer. Its conditions may differ, and its day may begin later. */
  private readonly refused = new Map<number, number>();
  private readonly settings = new Map<number, string>();

  /** Takes the data that the server sends at login. Replaces the data of a previous player. */
  initData(info: UnlockInfo): void {
    this.info = info;
    for (const known of [this.unlocked, this.waiting, this.asked, this.refused, this.settings]) known.clear();
    for (const id of info.unlockedSystem ?? []) this.unlocked.add(id);
    for (const { id, conditions } of records(GameModules.Config.SystemConfig)) {
      this.isSystemUnlock(id);
      if (this.unlocked.has(id)) continue;
      for (const { type } of conditions ?? []) {
        if (!this.waiting.has(type)) this.waiting.set(type, new Set());
        this.waiting.get(type)!.add(id);
      }
    }
    for (const [slot, setting] of Object.entries(info.settings ?? {})) this.settings.set(Number(slot), setting);
  }

  // ---- checks

  /** True only if the server has unlocked the system. If its conditions are met, this sends the unlock request. */
  isSystemUnlock(id: number, depth = 0, onUnlock?: () => void): boolean {
    if (this.isSysForceLock(id)) return false;
    if (this.unlocked.has(id)) return true;
    const row = GameModules.Config.SystemConfig?.[id];
    const isRefused = frame.now() - (this.refused.get(id) ?? Number.NEGATIVE_INFINITY) < RETRY_DELAY;
    if (row && !isRefused && this.checkConditions(row.conditions, depth)) this.sendSystemUnlock(id, onUnlock);
    return false;
  }

  /**
   * Like `isSystemUnlock`, and tells the player why it is locked unless `showTip` is false. Windows pass on their first argument, so a 0
   * also shows the message.
   */
  isSystemUnlockTip(id: number, showTip: unknown = true): boolean {
    const open = this.isSystemUnlock(id);
    if (!open && showTip !== false) tip(this.getSystemUnlockTip(id));
    return open;
  }

  isSysForceLock(id: number): boolean {
    return AppInfo.params.forceLockSystem.includes(id);
  }

  checkConditions(conditions: readonly Condition[] | null | undefined, depth = 0): boolean {
    return (
      !!conditions &&
      conditions.every(({ type, value, cond }) => this.calcSingleConditionType(type, value, cond, depth))
    );
  }

  calcSingleConditionType(type: number, value: number, cond: number, depth = 0): boolean {
    if (type === 999) return AppInfo.testMode;
    if ([type, value, cond].some((part) => part === undefined || part === null)) return false;
    if (type === 7) return this.dependsOn(value, depth);
    if (type === 10) return (GameModules.RechargeModel?.getBuyCount(value) ?? 0) > 0;
    return reached({ type, value, cond });
  }

  private dependsOn(id: number, depth: number): boolean {
    if (depth < UnlockSystem.maxRecursionLockCount) return this.isSystemUnlock(id, depth + 1);
    console.log('配置表出现递归！已中断判断');
    return false;
  }

  /** Checks the locked systems that depend on a measure after it changed. */
  sendConditionSystems(type: number): void {
    for (const id of this.waiting.get(type) ?? []) {
      this.refused.delete(id);
      this.isSystemUnlock(id);
    }
  }

  // ---- requests

  /** Sends the unlock request once, however many callers wait for the reply. */
  sendSystemUnlock(id: number, onUnlock?: () => void): void {
    const others = this.asked.get(id);
    if (others) {
      if (onUnlock) others.push(onUnlock);
      return;
    }
    this.asked.set(id, onUnlock ? [onUnlock] : []);
    const release = (): (() => void)[] => {
      const waiting = this.asked.get(id) ?? [];
      this.asked.delete(id);
      return waiting;
    };
    const answered = (reply: { result: number }): void => {
      const waiting = release();
      if (reply.result !== 0) this.refused.set(id, frame.now());
      else if (!this.unlocked.has(id)) this.open(id, waiting);
    };
    const failed = (): void => {
      release();
      this.refused.set(id, frame.now());
    };
    this.Rpc(Ask.unlockSystem, { id }, answered, failed, failed);
  }

  private open(id: number, waiting: readonly (() => void)[]): void {
    this.unlocked.add(id);
    registry.get('UnlockNewSystemView')?.Open(id);
    dispatch(`${MessageDef.SYSTEM_UNLOCK_UPDATE}${id}`);
    for (const onUnlock of waiting) onUnlock();
    this.sendConditionSystems(7);
    dispatch(MessageDef.ATTR_CHANGE);
  }

  sendUnlockReward(ids: number[]): void {
    this.askOnce(Ask.unlockReward, { ids }, null, ({ rewardedSystem, rewards }) => {
      this.info?.rewardedSystem.push(...rewardedSystem);
      registry.get('GetRewardView')?.Open(rewards);
      dispatch(MessageDef.SYSTEM_UNLOCK_REWARD);
    });
  }

  checkSystemRewarded(id: number): boolean {
    return !this.info || this.info.rewardedSystem.includes(id);
  }

  // ---- small settings on the server

  setSetting(slot: number, setting: string): void {
    this.settings.set(slot, setting);
    this.Rpc(Ask.saveSetting, { type: slot, setting }, () => console.log(`设置系统参数成功: ${slot}, ${setting}`));
  }

  getSetting(slot: number): string | undefined {
    return this.settings.get(slot);
  }
}
