import type { TowerInfo } from './messages';
import type { ClimbingTables } from './tables';

/** What the player can do now. */
export enum TowerState {
  Begin = 1,
  GoOn,
  Again,
  Choose,
  Top,
}

type Tables = Partial<ClimbingTables>;

export const topOf = ({ TowerConfig = {} }: Tables): number => Math.max(0, ...Object.keys(TowerConfig).map(Number));

/** So many kinds of skills can be preferred. */
export const PLACES = 5;
/** How everybody begins. */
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

/** Floors so far below the best one are not fought again; below the top a few more are. */
const [SKIPPED, AT_TOP] = [20, 30];

/** The highest floor whose reward comes without a fight. */
export const sureFloor = (tables: Tables, best: number): number =>
  Math.max(0, best - (best === topOf(tables) ? AT_TOP : SKIPPED));

/** Places for skills that are open to somebody who has come so far. */
export const openSlots = ({ TowerBaseConfig }: Tables, best: number): number =>
  (TowerBaseConfig?.attrCond ?? []).filter((floor) => best >= floor).length;

/** Where an offered skill goes by itself: upon itself, or to the next free place; -1 when one has to give way. */
export function placeFor(
  tables: Tables,
  { slots, maxLevel }: Pick<TowerInfo, 'slots' | 'maxLevel'>,
  id: number,
): number {
  const held = slots.findIndex((slot) => slot.id === id);
  if (held >= 0) return held;
  return slots.length < openSlots(tables, maxLevel) ? slots.length : -1;
}

/** 11 to 14 raise the four attributes that everybody has, in ten-thousandths; the others are added. */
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
