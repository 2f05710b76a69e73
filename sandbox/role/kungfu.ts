/*
 * Keeps the progress of a player in his kung-fu types and handles the requests that change it.
 * Switching selects a type and creates its progress; reordering, upgrading and resetting then work
 * only on the selected type. Progress in other types stays stored and is found again after
 * switching back. Skills are numbered by position, with 0 for the basic attack, and these numbers
 * index the levels and fill the sequence.
 */
import type { Answer } from '../../src/net/protocol/messages';
import type { Context } from '../core/Context';
import { type Fields, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { step } from '../core/step';
import { give, take } from '../items/counts';

/** The player's progress in one kung-fu type. */
export interface Kungfu {
  /** Level by skill. The basic attack is the first. */
  skillLevel: number[];
  /** Order of the skills. */
  sequence: number[];
}

const MOST_ID = 1000;

const rowOf = ({ row }: Context, id: number) => row('RoleKungFuConfig', id);
/**
 * Price of the step from this level to the next; undefined without a row.
 */
const priceOf = ({ row }: Context, level: number) => row('RoleKungFuLvConfig', level)?.cost;

/** Makes sure that the player has the basic skills of a kung-fu type. */
export function learn(context: Context, id: number): void {
  const { kungfus } = context.player.role;
  const count = 1 + (rowOf(context, id)?.skillId.length ?? 0);
  // Existing progress is kept, so repeated calls are harmless. A type with three listed skills
  // starts with levels [1, 1, 1, 1] and sequence [0, 1, 2, 3].
  kungfus[id] ??= { skillLevel: Array(count).fill(1), sequence: Array.from({ length: count }, (_, i) => i) };
}

/**
 * Finds the progress that a request may change. An id other than the current type is refused, even
 * if that type has stored progress.
 */
function ownOf({ player }: Context, wanted: unknown): { id: number; known: Kungfu } {
  const id = whole(wanted, 1, MOST_ID);
  const known = id === player.role.kungfuId ? player.role.kungfus[id] : undefined;
  if (!known) throw new Refusal('还没有学会');
  return { id, known };
}

/**
 * The table leaves out the basic attack, hence skill - 1. A skill without an entry counts as
 * unlocked.
 */
const isUnlocked = (context: Context, id: number, skill: number): boolean =>
  skill === 0 || (rowOf(context, id)?.skillUnlockLv[skill - 1] ?? 0) <= context.player.level;

/** Moves a skill to another position and shifts the others. */
export function reorder(context: Context, fields: Fields): object {
  const { id, known } = ownOf(context, fields.id);
  const place = whole(fields.place, 0, known.sequence.length - 1);
  const moved = whole(fields.skill, 0, known.sequence.length - 1);
  // The skill that now holds the target place must be unlocked too, since it gets shifted.
  if (!isUnlocked(context, id, moved) || !isUnlocked(context, id, known.sequence[place]))
    throw new Refusal('技能尚未解锁');
  // Removing before inserting makes place the final index: in [0, 1, 2, 3], moving skill 3 to
  // place 1 gives [0, 3, 1, 2].
  const sequence = known.sequence.filter((skill) => skill !== moved);
  sequence.splice(place, 0, moved);
  known.sequence = sequence;
  context.push('kungfuSequence', { id, sequence });
  return {};
}

export function upgradeSkill(context: Context, fields: Fields): Kungfu {
  const { id, known } = ownOf(context, fields.id);
  const skill = whole(fields.skill, 0, known.skillLevel.length - 1);
  const level = known.skillLevel[skill];
  const price = priceOf(context, level);
  // Without this constant the limit is 1, the starting level, so no upgrade is allowed.
  const most = context.row('ConstConfig', 'kungFuSkillMaxNum') ?? 1;
  return step(context, {
    allowed: level < most && isUnlocked(context, id, skill),
    costs: price && [price],
    change() {
      known.skillLevel[skill]++;
      return known;
    },
  });
}

/** The levels that the player has added to the skills of his kung-fu. */
export function raisedSkills({ player: { role } }: Context): number {
  const levels = role.kungfus[role.kungfuId]?.skillLevel ?? [];
  // Levels start at 1, which does not count: [3, 1, 2] gives 3.
  return levels.reduce((sum, level) => sum + level - 1, 0);
}

/** Resets the skill levels and refunds their costs. */
export function resetSkills(context: Context, fields: Fields): Kungfu {
  const { known } = ownOf(context, fields.id);
  // Has to be collected before the levels are reset. A skill at level 3 refunds the prices of
  // levels 1 and 2; levels without a price are skipped.
  const paid = known.skillLevel.flatMap((level) =>
    Array.from({ length: level - 1 }, (_, i) => priceOf(context, i + 1)).filter((price) => price !== undefined),
  );
  known.skillLevel = known.skillLevel.map(() => 1);
  if (paid.length) give(context, paid);
  return known;
}

/** Changes the kung-fu type. The first choice is free. */
export function switchKungfu(context: Context, fields: Fields): Answer<'kungfuSwitch'> {
  const { player, row } = context;
  const [kungfuId, gender] = [whole(fields.kungfuId, 1, MOST_ID), whole(fields.gender, 0, 1)];
  const found = row('RoleGenderConfig', kungfuId)?.[gender];
  if (!found) throw new Refusal('没有这个职业');
  const { role } = player;
  const isOther = role.kungfuId !== kungfuId;
  // The role stores no gender, so a change of it shows as a different subJob.
  if (role.kungfuId && (isOther || role.subJob !== found.subJob)) {
    const prices = isOther
      ? [
          row('FateBaseConfig', 'transferCost'),
          row('ConstConfig', 'kungfuResetCost'),
          row('ConstConfig', 'kungfuResetCostDiamond'),
        ]
      : [row('FateBaseConfig', 'transgenderCost')];
    const known = prices.filter((price) => price !== undefined);
    // Takes the price that the client names, else the first one he can afford, else the last, at
    // which the payment then fails. Without configured prices the change is free.
    const cost =
      known.find(({ id }) => id === fields.price) ??
      known.find(({ id, count }) => (player.items[id] ?? 0) >= count) ??
      known.at(-1);
    if (cost) take(context, [cost]);
  }
  // Follows the payment, so a refused payment leaves the role unchanged.
  Object.assign(role, { kungfuId, subJob: found.subJob });
  learn(context, kungfuId);
  return { kungfuId, subJob: found.subJob, kungfus: role.kungfus };
}
