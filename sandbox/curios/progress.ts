import { System } from '../../src/core/ids';
import type { Context } from '../core/Context';

type Count = (context: Context, least: number) => number;

const isOpen = ({ player }: Context, system: number): boolean => player.unlock.unlocked.includes(system);

/** What the tasks of curios count, by their type. */
const COUNTS: Record<number, Count> = {
  1: ({ player }) => player.level,
  2: ({ player }) => player.box.level,
  3: ({ player }) => player.pets.pets.reduce((sum, { slot, level }) => sum + (slot < 0 ? level : 0), 0),
  7: (context) => (isOpen(context, System.Formation) ? context.player.formation.grade : 0),
  8: (context) => (isOpen(context, System.Spirits) ? context.player.spirit.rank : 0),
};

export const progress = (context: Context, type: number, least: number): number => COUNTS[type]?.(context, least) ?? 0;
