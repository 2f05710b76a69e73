import { records } from '../../src/core/config/rows';
import type { Context } from '../core/Context';

/** Lets a player do something in the plan that he has chosen for a kind of fight, by the system of that. */
export function wearingPlan<Result>({ player: { equip }, tables }: Context, system: number, act: () => Result): Result {
  const modes = records(tables.RaidPresetConfig);
  const mode = modes.findLast((one) => one.system === system);
  const worn = equip.plan;
  if (mode) equip.plan = equip.battle[mode.id] ?? 0;
  try {
    return act();
  } finally {
    equip.plan = worn;
  }
}
