import { records } from '../../src/core/config/rows';
import type { Context } from '../core/Context';

/** Runs a function with the preset that the player uses for a kind of fight. */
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
