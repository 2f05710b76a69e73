import { BaseSystem } from '../modules/BaseSystem';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { text } from '../text/words';
import { type Condition, MAIN_TASK, type TaskRow, tasks } from './measures';

export interface SystemRow {
  id: number;
  conditions?: Condition[];
  name: number;
  subExplain?: number;
  /** Text id: describes what the player can do in the system. */
  does?: number;
  rewards?: { type: number; id: number; count: number }[];
  /** Position in the preview of coming features, and the picture there. */
  order?: number;
  banner?: string;
  icon?: string;
}

declare module '../config/rows' {
  interface TableColumns {
    'core/unlock/UnlockHints': {
      SystemConfig: Record<number, SystemRow>;
    };
  }
}

const [TASK, SYSTEM, STAGE] = [2, 7, 9];
/** First text id of the comparisons ("exactly", "below"…). */
const COMPARISONS = 30032602; // 为

/** Condition type → text id of a hint that contains only the value. */
const HINTS: Record<number, number> = {
  1: 30032608, // 通关第{0}章
  3: 30032610, // 等级达到{0}级
  4: 30032611, // 宝箱达到{0}级
  5: 30032612, // 开服第{0}天
  6: 30032613, // 创建角色第{0}天（满24小时为一天）
  8: 30032615, // 仙盟达到{0}级
  12: 30032620, // 拥有{0}级宝石
  13: 30032621, // 垂钓达到{0}级
  14: 30032622, // 法宝达到{0}级
};

/** Builds the texts that tell the player what is missing to unlock a system. */
export abstract class UnlockHints extends BaseSystem {
  abstract checkConditions(conditions: readonly Condition[] | null | undefined): boolean;
  abstract isSysForceLock(id: number): boolean;

  getSystemUnlockTip(id: number): string {
    if (this.isSysForceLock(id)) return text(30032617); // 暂未开放，敬请期待
    const row = GameModules.Config.SystemConfig?.[id];
    return row ? this.getConditionsTip(row.conditions ?? [], true, row.subExplain) : '';
  }

  getConditionsTip(conditions: readonly Condition[], closing = true, subTaskHint?: number): string {
    const separator = text(30032600);
    const stages = conditions.filter(({ type }) => type === STAGE);
    let tip = stages.length ? text(30032616) + this.getStageConditionTip(stages) : ''; // 境界
    if (stages.length && stages.length < conditions.length) tip += separator;
    for (const [i, { type, value, cond }] of conditions.entries()) {
      if (type !== STAGE) tip += this.getSingleConditionTip(type, value, cond, subTaskHint);
      if (i < conditions.length - 1) tip += separator;
    }
    return closing ? tip + text(30032601) : tip; // 后开启
  }

  getSingleConditionTip(type: number, value: number, cond: number, subTaskHint?: number): string {
    if (HINTS[type]) return text(HINTS[type], value);
    if (type === SYSTEM) {
      const row = GameModules.Config.SystemConfig?.[value];
      return row ? text(30032614, text(row.name)) : ''; // 开启{0}
    }
    const task = type === TASK ? tasks()[value] : undefined;
    if (!task) return '';
    if (task.type !== MAIN_TASK) return this.getSubTaskConditionTip(value, cond, subTaskHint);
    const current = GameModules.TaskModel?.getMainTask();
    return text(30032619, current ? this.FindTaskDistance(current.id, value) : 0); // 再完成{0}个主线任务
  }

  getStageConditionTip(conditions: readonly Condition[]): string {
    const nameOf = (stage: number): string => GameModules.RoleModel?.getNameByStage(stage) ?? '';
    const [first, second] = conditions;
    if (conditions.length === 1)
      return (first.cond >= 0 && first.cond <= 4 ? text(COMPARISONS + first.cond) : '') + nameOf(first.value);
    return conditions.length === 2 ? text(30032607, nameOf(first.value), nameOf(second.value)) : ''; // 达到{0}至{1}
  }

  getSubTaskConditionTip(id: number, _cond: number, hint?: number): string {
    const row = registry.get('TaskModel')?.getFirstSpecialTaskConfigWithSubTask(id);
    if (!row) return '';
    if (!this.checkConditions(row.conditions)) return this.getConditionsTip(row.conditions ?? [], false);
    return hint ? text(hint) : '';
  }

  /** Number of tasks from `start` to `target` along the chain. If the chain ends or loops, returns the steps so far. */
  FindTaskDistance(start: number, target: number): number {
    const seen = new Set<number>();
    let steps = 0;
    for (let id: number | undefined = start; id !== undefined && !seen.has(id); ) {
      const row: TaskRow | undefined = tasks()[id];
      if (!row) break;
      seen.add(id);
      steps++;
      id = row.nextId === target ? undefined : row.nextId;
    }
    return steps;
  }
}
