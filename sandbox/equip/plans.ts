import { records } from '../../src/core/config/rows';
import type { Context } from '../core/Context';
import { playerSide, type Side } from '../fights/contenders';

/** Runs a function with the preset that the player uses for a kind of fight. */
export function wearingPlan<Result>({ player: { equip }, tables }: Context, system: number, act: () => Result): Result {
  const modes = records(tables.RaidPresetConfig);
  const mode = modes.findLast((one) => one.system === system);
  const { plan: worn, choices } = equip;
  if (mode) equip.plan = equip.battle[mode.id] ?? 0;
  // The preset takes over what the player has never chosen in it.
  equip.choices = { ...choices, [equip.plan]: { ...choices[worn], ...choices[equip.plan] } };
  try {
    return act();
  } finally {
    Object.assign(equip, { plan: worn, choices });
  }
}

/** The player with the preset that he uses for a kind of fight. */
export const sideIn = (context: Context, system: number, side = 1): Side =>
  wearingPlan(context, system, () => playerSide(context, side));
