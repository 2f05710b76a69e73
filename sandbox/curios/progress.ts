/*
 * Turns the type of a curio task into a number read from the player's present state. `progress`
 * picks the counter for the type from `COUNTS` and runs it on the context; `attributesOf` passes
 * it to `taskTimes` as a callback. Nothing is stored here, so a result can also fall, for example
 * when a worn artifact is exchanged for a lower one.
 */
import { System } from '../../src/core/ids';
import { recordOf } from '../../src/growth/base/records';
import { tierOf } from '../../src/growth/bloodlines/rules';
import type { Context } from '../core/Context';
import { choicesOf } from '../equip';

type Count = (context: Context, least: number) => number;

const isOpen = ({ player }: Context, system: number): boolean => player.unlock.unlocked.includes(system);
const sum = (counts: readonly number[]): number => counts.reduce((all, count) => all + count, 0);

/** Progress of curio tasks, by type. */
const COUNTS: Record<number, Count> = {
  1: ({ player }) => player.level,
  2: ({ player }) => player.box.level,
  // Only pets with a negative `slot` add their level; the others count as 0.
  3: ({ player }) => sum(player.pets.pets.map(({ slot, level }) => (slot < 0 ? level : 0))),
  4: ({ player }) => {
    const worn = Object.values(choicesOf(player).artifact ?? {});
    return sum(worn.map((uid) => recordOf(player.artifacts.artifacts, uid)?.attr.level ?? 0));
  },
  5: ({ player }) => player.land.lv,
  6: ({ player, tables }) => tables.AlchemyRoleConfig?.[player.alchemy.lv]?.stage ?? 0,
  7: (context) => (isOpen(context, System.Formation) ? context.player.formation.grade : 0),
  8: (context) => (isOpen(context, System.Spirits) ? context.player.spirit.rank : 0),
  10: ({ player, tables }) => {
    const worn = recordOf(player.bloodlines.bloodlines, choicesOf(player).bloodline ?? 0);
    return worn ? tierOf(tables, worn) : 0;
  },
  11: ({ player }) => recordOf(player.mounts.data, choicesOf(player).sword ?? 0)?.level ?? 0,
  // The one counter that uses `least`: elves with stars 2, 3 and 5 give 2 for a `least` of 3.
  25: ({ player }, least) => player.elves.owned.filter(({ star }) => star >= least).length,
};

/**
 * A type without a counter, such as 9, gives 0 instead of an error.
 */
export const progress = (context: Context, type: number, least: number): number => COUNTS[type]?.(context, least) ?? 0;
