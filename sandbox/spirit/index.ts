/*
 * Manages the spirit companions: which one is chosen, and the rank and attributes that all of them
 * share. `spiritUpgrade` raises attributes step by step until the rank is full, and the next
 * request then pays for the new rank. `player.spirit` holds rank and attributes, while the chosen
 * id is kept with the equipment choices and added by `infoOf`. Before the system is unlocked, the
 * player gets no attributes from it.
 */
import { System } from '../../src/core/ids';
import { GROWING, isFull, isSated, missingSteps, type SpiritInfo, spiritAttributes } from '../../src/role/spirit/rules';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import type { Player } from '../core/records';
import { choicesOf, FIRST } from '../equip';
import { countOf, take } from '../items/counts';

declare module '../core/records' {
  interface Player {
    spirit: Omit<SpiritInfo, 'id'>;
  }
}

const SYSTEM = System.Spirits;

const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(SYSTEM);
/** The player's companion; 0 for none. */
export const companionOf = (player: Player): number =>
  player.unlock.unlocked.includes(SYSTEM) ? choicesOf(player).spirit : 0;
const infoOf = ({ player }: Context): SpiritInfo => ({ ...player.spirit, id: choicesOf(player).spirit });

/** All upgrade steps that the player has made. */
export function stepsOf({ player: { spirit }, tables }: Context): number {
  const rows = Array.from({ length: spirit.rank }, (_, i) => tables.SpiritGradeConfig?.[i + 1]);
  const missing = (info: Pick<SpiritInfo, 'attrs'>, row = rows.at(-1)) => (row ? missingSteps(row, info) : 0);
  // Counts every rank up to the current one as complete, then subtracts what the current one still
  // lacks. At rank 2, with 10 steps per rank and 4 missing, this gives 20 - 4 = 16.
  return rows.reduce((sum, row) => sum + missing({ attrs: {} }, row), 0) - missing(spirit);
}

/** One upgrade step. Returns false if it cannot be paid or the maximum is reached. */
function step(context: Context): boolean {
  const { spirit } = context.player;
  const row = context.tables.SpiritGradeConfig?.[spirit.rank];
  if (!row || isFull(row, infoOf(context))) return false;
  const { id, count } = row.levelConsume;
  // Returns false where `take` would refuse, so that `upgradeAll` ends quietly when the material
  // runs out.
  if (countOf(context, id) < count) return false;
  take(context, [row.levelConsume]);
  // Increases the attribute that is furthest from its maximum.
  const missing = (attr: number) => 1 - (spirit.attrs[attr] ?? 0) / row.addAttrs[attr];
  // Compares shares, not amounts: 30 of 100 lacks 0.7 and goes before 20 of 40, which lacks 0.5.
  // Equal shares keep the order of `GROWING`.
  const attr = [...GROWING].sort((a, b) => missing(b) - missing(a))[0];
  // The last step may be cut short: 95 of 100 plus 10 gives 100.
  spirit.attrs[attr] = Math.min(row.addAttrs[attr], (spirit.attrs[attr] ?? 0) + row.addLevelAttrs[attr]);
  return true;
}

/** Companions of players. The first one is given when the system is unlocked. */
export const spirit: Feature = {
  prepare(player) {
    player.spirit ??= { rank: 1, attrs: {} };
  },
  record(context) {
    // Fills in a missing entry only; an existing count stays, even 0.
    context.player.items[FIRST.spirit] ??= 1;
    return isOpen(context) ? { spiritInfo: infoOf(context) } : {};
  },
  details: (context) => (isOpen(context) ? { spirit: infoOf(context) } : {}),
  attributes: (context) => (isOpen(context) ? spiritAttributes(context.tables, infoOf(context)) : {}),
  refuses(context, item) {
    if (context.row('SpiritConfig', item)) return countOf(context, item) ? '已经拥有' : undefined;
    return isSated(context.tables, context.player.spirit, item) ? '已臻圆满，用不上这些材料了' : undefined;
  },
  answered(context, name, { id }) {
    if (name === 'unlockSystem' && id === SYSTEM && isOpen(context)) context.push('spirit', infoOf(context));
  },
  requests: {
    spiritUpgrade(context, { upgradeAll }) {
      const { spirit } = context.player;
      const row = context.tables.SpiritGradeConfig?.[spirit.rank];
      if (isFull(row, infoOf(context))) {
        // Checked before payment, so nothing is taken at the highest rank.
        if (!context.tables.SpiritGradeConfig?.[spirit.rank + 1]) throw new Refusal('已至最高阶位');
        take(context, [row!.gradeConsume]);
        // Attributes start again from nothing at each rank. `upgradeAll` never gets here by
        // itself, because `step` returns false once the rank is full.
        Object.assign(spirit, { rank: spirit.rank + 1, attrs: {} });
      } else if (!step(context)) return { result: 1 };
      else if (upgradeAll === true) while (step(context));
      return { result: 0, ...spirit };
    },
    spiritSwitch(context, fields) {
      const id = whole(fields.id, 1, 1e9);
      if (!context.row('SpiritConfig', id) || countOf(context, id) < 1) throw new Refusal('还没有获得这个灵伴');
      // Changes just the choice. Rank and attributes carry over to the new companion.
      choicesOf(context.player).spirit = id;
      return { id };
    },
  },
};
