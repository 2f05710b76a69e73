/*
 * Works out how far a curio task would stand if the player wore a given preset. The task's type
 * picks a counter from a table, the counter adds up what the preset selects, and the sum is
 * divided by the task's value. Types without a counter, and ids without a task row, fall back to
 * the number that CuriosModel reports.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { SetInfo } from '../equip/EquipModel';

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/presets/curiosProgress': {
      CuriosTaskConfig?: Record<number, TaskRow | undefined>;
      ValhallaConfig?: Record<number, { quality: number } | undefined>;
    };
  }
}

interface TaskRow {
  type: number;
  taskValue: number;
  taskValue2: number;
}

interface Member {
  id: number;
  star: number;
  level: number;
}

const config = () => GameModules.Config;

const FINE = 9;

/** The objects selected in a preset. */
function members(set: SetInfo): Member[] {
  const { ValhallaModel: hall } = GameModules;
  const placed: number[] = Object.values(hall?.GetPlanById(set.valhalla)?.equippedMap ?? {});
  return placed.map((uid) => hall.GetValhallaData(uid)).filter((member) => member !== null);
}

/**
 * Quality of 9 or more counts whatever the star or level; lower or unknown quality needs `value`
 * to reach `least`.
 */
const outstanding = (set: SetInfo, value: 'star' | 'level', least: number): number =>
  members(set).filter(
    (member) => (config().ValhallaConfig?.[member.id]?.quality ?? 0) >= FINE || member[value] >= least,
  ).length;

/** Progress of a curio task if the player used a preset. */
export function curiosProgress(id: number, set: SetInfo): number {
  const task = config().CuriosTaskConfig?.[id];
  // These are functions so that only the chosen one runs, which also keeps `task!` from being read
  // without a task.
  const counts: Record<number, () => number> = {
    4: () => {
      const worn = Object.values(set.artifact ?? {}).map((uid) => GameModules.ArtifactModel?.getArtifactDataByUId(uid));
      return worn.reduce((sum, artifact) => sum + (artifact?.attr.level ?? 0), 0);
    },
    9: () => members(set).length,
    10: () => GameModules.BloodlineModel?.getBloodlineDataByUid(set.bloodline ?? 0)?.tierLv ?? 0,
    11: () => GameModules.MountModel?.getMountDataByUid(set.sword)?.level ?? 0,
    23: () => outstanding(set, 'star', task!.taskValue2),
    24: () => outstanding(set, 'level', task!.taskValue2),
  };
  const count = task && counts[task.type];
  // Only whole steps count: 25 levels with a taskValue of 10 give 2.
  return count ? Math.floor(count() / task.taskValue) : GameModules.CuriosModel.getTaskEffectNum(id);
}
