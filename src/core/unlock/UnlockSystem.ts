import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { MessageCenter } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { DateUtils } from '../dates/DateUtils';
import { BaseSystem } from '../modules/BaseSystem';
import { GameModules } from '../modules/GameModules';
import { type Instance, registry } from '../modules/registry';
import { Util } from '../util/Util';

/** What the player must have reached: the measure of `type` against `value`, as `cond` says (=, <, ≤, >, ≥). */
export interface Condition {
  type: number;
  value: number;
  cond: number;
}

export interface SystemRow {
  id: number;
  conditions: Condition[];
  name: number;
  subExplain?: number;
  rewards?: { type: number; id: number; count: number }[];
  order?: number;
  icon?: string;
}

export interface TaskRow {
  type: number;
  nextId?: number;
}

declare module '../config/GlobalConfig' {
  interface GameGlobalConfigDef {
    SystemConfig: Record<number, SystemRow>;
    TaskConfig: Record<number, TaskRow>;
  }
}

export interface UnlockInfo {
  unlockedSystem: number[];
  rewardedSystem: number[];
  settings: Record<number, string>;
}

const UNKNOWN = -1;
const STAGE = 9;
/** A task whose reward was taken. */
const CLAIMED = 30;
const MAIN_TASK = 1;

const COMPARE: Record<number, (now: number, value: number) => boolean> = {
  0: (now, value) => now === value,
  1: (now, value) => now < value,
  2: (now, value) => now <= value,
  3: (now, value) => now > value,
  4: (now, value) => now >= value,
};

/** The player's stage of ascent. */
interface Ascent {
  roleInfo?: { stage: number } | null;
  getNameByStage?(stage: number): string;
}
const role = (): Ascent | undefined => GameModules.RoleModel as Instance<'RoleModel'> & Ascent;

const tasks = (): Record<number, TaskRow> => GameModules.Config.TaskConfig ?? {};
const text = (id: number, ...values: unknown[]): string => Util.strformatByLangId(id, ...values);

/** The measures that are one number each. */
const MEASURES: Record<number, () => number> = {
  1: () => GameModules.RaidInfoModel?.getChapterInfo()?.id ?? UNKNOWN,
  3: () => GameModules.PlayerInfoModel?.playerInfo?.level ?? UNKNOWN,
  4: () => GameModules.BoxLayerModel?.getBoxLevel() ?? UNKNOWN,
  5: () => GameModules.GameServer?.serverOpenDay ?? UNKNOWN,
  6: () => {
    const info = GameModules.PlayerInfoModel?.playerInfo;
    const now = GameModules.GameServer?.serverTimeMilli;
    return info && now !== undefined ? Math.ceil((now - info.createTime) / DateUtils.MS_PER_DAY) : UNKNOWN;
  },
  8: () => GameModules.AllianceModel?.getAllianceLevel() ?? UNKNOWN,
  9: () => role()?.roleInfo?.stage ?? UNKNOWN,
  11: () => GameModules.RechargeModel?.getTotalRecharge() ?? UNKNOWN,
  12: () => GameModules.GemModel?.getGemMaxLevel() ?? UNKNOWN,
  13: () => (GameModules.FishingModel ? (GameModules.FishingModel.fishInfo?.level ?? 0) : UNKNOWN),
  14: () => GameModules.ArtifactModel?.getArtifactMaxLevel() ?? UNKNOWN,
  15: () => GameModules.HomelandModel?.getHomelandLv() ?? UNKNOWN,
  100: () => (({ Android: 0, iOS: 1 }) as Record<string, number>)[system.os] ?? UNKNOWN,
  101: () => (AppInfo.ckState ? 1 : 0),
};

/** Hints that only say the value: condition type → text. */
const HINTS: Record<number, number> = {
  1: 30032608,
  3: 30032610,
  4: 30032611,
  5: 30032612,
  6: 30032613,
  8: 30032615,
  12: 30032620,
  13: 30032621,
  14: 30032622,
};

/** Which parts of the game are open, what is still missing for the others, and the small records that features keep on the server. */
export class UnlockSystem extends BaseSystem {
  static readonly maxRecursionLockCount = 10;
  private info: UnlockInfo | null = null;
  private readonly unlocked = new Set<number>();
  /** Condition type → systems that were locked at login and wait for it. */
  private readonly waiting = new Map<number, Set<number>>();
  private readonly settings = new Map<number, string>();

  /** Takes what the server knows, at login. Another player may have played before. */
  initData(info: UnlockInfo): void {
    this.info = info;
    for (const known of [this.unlocked, this.waiting, this.settings]) known.clear();
    for (const id of info.unlockedSystem ?? []) this.unlocked.add(id);
    for (const { id, conditions } of Object.values(GameModules.Config.SystemConfig ?? {})) {
      this.isSystemUnlock(id);
      if (this.unlocked.has(id)) continue;
      for (const { type } of conditions ?? []) {
        if (!this.waiting.has(type)) this.waiting.set(type, new Set());
        this.waiting.get(type)!.add(id);
      }
    }
    for (const [slot, setting] of Object.entries(info.settings ?? {})) this.settings.set(Number(slot), setting);
  }

  // ---- questions

  /** Open only when the server has said so. A system whose conditions hold is asked for on the way. */
  isSystemUnlock(id: number, depth = 0, onUnlock?: () => void): boolean {
    if (this.isSysForceLock(id)) return false;
    if (this.unlocked.has(id)) return true;
    const row = GameModules.Config.SystemConfig?.[id];
    if (row && this.checkConditions(row.conditions, depth)) this.sendSystemUnlock(id, onUnlock);
    return false;
  }

  isSystemUnlockTip(id: number, showTip = true): boolean {
    const open = this.isSystemUnlock(id);
    if (!open && showTip) GameModules.UserTips?.showTips(this.getSystemUnlockTip(id));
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
    const now = type === 2 ? this.taskProgress(value) : (MEASURES[type]?.() ?? UNKNOWN);
    return now !== UNKNOWN && (COMPARE[cond]?.(now, value) ?? false);
  }

  private dependsOn(id: number, depth: number): boolean {
    if (depth < UnlockSystem.maxRecursionLockCount) return this.isSystemUnlock(id, depth + 1);
    console.log('配置表出现递归！已中断判断');
    return false;
  }

  private taskProgress(id: number): number {
    const { TaskModel } = GameModules;
    const row = tasks()[id];
    if (!row || !TaskModel) return UNKNOWN;
    if (row.type === MAIN_TASK) return TaskModel.getMainTask()?.id ?? UNKNOWN;
    const task = TaskModel.getTaskDataById(id);
    if (!task) return id - 1;
    return task.status === CLAIMED ? id + 1 : id;
  }

  /** Asks again about the systems that wait for a measure that has changed. */
  sendConditionSystems(type: number): void {
    for (const id of this.waiting.get(type) ?? []) this.isSystemUnlock(id);
  }

  // ---- requests

  sendSystemUnlock(id: number, onUnlock?: () => void): void {
    this.Rpc(10001, { id }, (reply) => {
      if (reply?.result !== 0) return;
      this.unlocked.add(id);
      registry.get('UnlockNewSystemView')?.Open(id);
      MessageCenter.ins().dispatch(MessageDef.SYSTEM_UNLOCK_UPDATE + id);
      onUnlock?.();
      this.sendConditionSystems(7);
      MessageCenter.ins().dispatch(MessageDef.ATTR_CHANGE);
    });
  }

  sendUnlockReward(ids: number[]): void {
    this.Rpc(10000, { ids }, ({ rewardedSystem, rewards }) => {
      this.info?.rewardedSystem.push(...rewardedSystem);
      registry.get('GetRewardView')?.Open(rewards);
      MessageCenter.ins().dispatch(MessageDef.SYSTEM_UNLOCK_REWARD);
    });
  }

  checkSystemRewarded(id: number): boolean {
    return !this.info || this.info.rewardedSystem.includes(id);
  }

  // ---- hints

  getSystemUnlockTip(id: number): string {
    if (this.isSysForceLock(id)) return text(30032617);
    const row = GameModules.Config.SystemConfig?.[id];
    return row ? this.getConditionsTip(row.conditions, true, row.subExplain) : '';
  }

  getConditionsTip(conditions: readonly Condition[], closing = true, subTaskHint?: number): string {
    const separator = text(30032600);
    const stages = conditions.filter(({ type }) => type === STAGE);
    let tip = stages.length ? text(30032616) + this.getStageConditionTip(stages) : '';
    if (stages.length && stages.length < conditions.length) tip += separator;
    for (const [i, { type, value, cond }] of conditions.entries()) {
      if (type !== STAGE) tip += this.getSingleConditionTip(type, value, cond, subTaskHint);
      if (i < conditions.length - 1) tip += separator;
    }
    return closing ? tip + text(30032601) : tip;
  }

  getSingleConditionTip(type: number, value: number, cond: number, subTaskHint?: number): string {
    if (HINTS[type]) return text(HINTS[type], value);
    if (type === 7) {
      const row = GameModules.Config.SystemConfig?.[value];
      return row ? text(30032614, text(row.name)) : '';
    }
    const task = type === 2 ? tasks()[value] : undefined;
    if (!task) return '';
    if (task.type !== MAIN_TASK) return this.getSubTaskConditionTip(value, cond, subTaskHint);
    const current = GameModules.TaskModel?.getMainTask();
    return text(30032619, current ? this.FindTaskDistance(current.id, value) : 0);
  }

  getStageConditionTip(conditions: readonly Condition[]): string {
    const nameOf = (stage: number): string => role()?.getNameByStage?.(stage) ?? '';
    const [first, second] = conditions;
    if (conditions.length === 1) return (COMPARE[first.cond] ? text(30032602 + first.cond) : '') + nameOf(first.value);
    return conditions.length === 2 ? text(30032607, nameOf(first.value), nameOf(second.value)) : '';
  }

  getSubTaskConditionTip(id: number, _cond: number, hint?: number): string {
    const row = GameModules.TaskModel?.getFirstSpecialTaskConfigWithSubTask(id);
    if (!row) return '';
    if (!this.checkConditions(row.conditions)) return this.getConditionsTip(row.conditions, false);
    return hint ? text(hint) : '';
  }

  /** Steps along the chain of tasks; a chain that ends or runs in a circle counts its steps so far. */
  FindTaskDistance(start: number, target: number): number {
    const seen = new Set<number>();
    let steps = 0;
    for (
      let id: number | undefined = start;
      id !== undefined && tasks()[id] && !seen.has(id);
      id = tasks()[id].nextId
    ) {
      seen.add(id);
      steps++;
      if (tasks()[id].nextId === target) break;
    }
    return steps;
  }

  // ---- small records on the server

  setSetting(slot: number, setting: string): void {
    this.settings.set(slot, setting);
    this.Rpc(10002, { type: slot, setting }, () => console.log(`设置系统参数成功: ${slot}, ${setting}`));
  }

  getSetting(slot: number): string | undefined {
    return this.settings.get(slot);
  }
}
