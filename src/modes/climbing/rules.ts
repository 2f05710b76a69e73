import type { TowerInfo } from './messages';
import type { ClimbingTables } from './tables';

/** Next step of the climb. */
export enum TowerState {
  Begin = 1,
  GoOn,
  Again,
  Choose,
  Top,
}

type Tables = Partial<ClimbingTables>;

export const topOf = ({ TowerConfig = {} }: Tables): number => Math.max(0, ...Object.keys(TowerConfig).map(Number));

/** Number of attributes that can have a priority. */
export const PLACES = 5;
/** State at the start of a day. */
export const unclimbed = (): TowerInfo => ({
  day: 0,
  level: 1,
  maxLevel: 0,
  hasBegun: false,
  hasLost: false,
  slots: [],
  offers: [],
  choices: 0,
  autoSelect: 0,
  autoPriority: Array(PLACES).fill(0),
});

export function stateOf(tables: Tables, { level, hasBegun, hasLost, offers }: TowerInfo): TowerState {
  if (offers.length) return TowerState.Choose;
  if (level > topOf(tables)) return TowerState.Top;
  if (!hasBegun) return TowerState.Begin;
  return hasLost ? TowerState.Again : TowerState.GoOn;
}

/** Number of floors below the player's best one that are fought again. Near the top there are a few more. */
const [SKIPPED, AT_TOP] = [20, 30];

/** Highest floor whose reward is given without a fight. */
export const sureFloor = (tables: Tables, best: number): number =>
  Math.max(0, best - (best === topOf(tables) ? AT_TOP : SKIPPED));

/** Number of unlocked skill slots for a player's highest floor. */
export const openSlots = ({ TowerBaseConfig }: Tables, best: number): number =>
  (TowerBaseConfig?.attrCond ?? []).filter((floor) => best >= floor).length;

/** Slot for a new skill: the slot that already contains it, or the next free one; −1 if another skill must be replaced. */
export function placeFor(
  tables: Tables,
  { slots, maxLevel }: Pick<TowerInfo, 'slots' | 'maxLevel'>,
  id: number,
): number {
  const held = slots.findIndex((slot) => slot.id === id);
  if (held >= 0) return held;
  return slots.length < openSlots(tables, maxLevel) ? slots.length : -1;
}

/** Applies the chosen skills. Attributes 11 to 14 increase the four main attributes by a rate in 1/10000; others are added. */
export function withSkills(
  { TowerSkillConfig }: Tables,
  slots: TowerInfo['slots'],
  attrs: Record<number, number>,
): Record<number, number> {
  const all = { ...attrs };
  for (const { id, level } of slots)
    for (const { id: attr, value } of TowerSkillConfig?.[id]?.attrs ?? []) {
      const more = value * level;
      if (attr >= 11 && attr <= 14) all[attr - 10] = Math.round((all[attr - 10] ?? 0) * (1 + more / 10_000));
      else all[attr] = (all[attr] ?? 0) + more;
    }
  return all;
}
