/*
 * Manages the player's wings: which are owned and equipped, their grade, level and experience, and
 * the enchantments of their slots. Progress is stored in `player.formation`, while ownership comes
 * from the items and the equipped id from the shared equipment choices; `infoOf` joins the three
 * for the client, the attributes and the checks. Feathers fill the levels of a grade, and a full
 * grade can be exchanged for the next one. Enchanting runs independently of that and depends on
 * materials and luck.
 */
import { System } from '../../src/core/ids';
import type { Answer } from '../../src/net/protocol/messages';
import { type FormationInfo, formationAttributes, gradeRow, isFull, isSated } from '../../src/role/formation/rules';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { amount, whole } from '../core/fields';
import type { Player } from '../core/records';
import { step } from '../core/step';
import { choicesOf, FIRST } from '../equip';
import { countOf, type Stack, take } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /**
     * The two omitted fields are derived on reading, so they cannot drift from the items and the
     * equipment choices.
     */
    formation: Omit<FormationInfo, 'equippedId' | 'owns'>;
  }
}

const SYSTEM = System.Formation;
const ALL = -1;
/**
 * Scale of the enchant probability: 2500 succeeds in a quarter of the tries, 10000 in all of them.
 */
const ALWAYS = 10_000;

const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(SYSTEM);
/** Id of a player's wings; 0 for none. */
export const wingsOf = (player: Player): number =>
  player.unlock.unlocked.includes(SYSTEM) ? choicesOf(player).formation : 0;
const isWings = ({ row }: Context, id: number): boolean => row('FormationConfig', id) !== undefined;

/** The player's wings. Purchased ones are stored as items. */
function infoOf(context: Context): FormationInfo {
  const { player } = context;
  // An item entry may stand at zero, so the count is tested as well as the id. The first wings
  // need no item; `infoOf` adds them itself, and the set removes a duplicate.
  const bought = Object.keys(player.items).filter((id) => isWings(context, Number(id)) && player.items[Number(id)] > 0);
  return {
    ...player.formation,
    owns: [...new Set([FIRST.formation, ...bought.map(Number)])],
    equippedId: choicesOf(player).formation,
  };
}

/** Uses up feathers one by one until the maximum level of the grade is reached. */
function levelUp(context: Context, wanted: number): Answer<'formationUpgrade'> {
  const { player, row } = context;
  const { formation } = player;
  const grade = gradeRow(context.tables, formation.grade)!;
  const { id } = grade.levelUpCost;
  const worth = row('AssetsConfig', id)?.param ?? 1;
  // Asking for more feathers than the player holds uses what is there; holding none is refused
  // below.
  const count = Math.min(wanted, countOf(context, id));
  if (!count || isFull(context.tables, infoOf(context))) throw new Refusal('现在不能升级');
  const before = formation.level;
  let used = 0;
  // With 100 experience per level and feathers worth 30, one feather at 80 makes 110, which
  // becomes the next level with 10 left over. At the highest level experience is no longer
  // converted but fills up to the limit, which ends the loop.
  while (used < count && !(formation.level >= grade.level && formation.exp >= grade.exp)) {
    used++;
    formation.exp += worth;
    if (formation.exp < grade.exp || formation.level >= grade.level) continue;
    formation.exp -= grade.exp;
    formation.level++;
  }
  // The last feather can overshoot at the highest level: 90 + 30 is cut to 100, and the feather
  // still counts as used.
  formation.exp = Math.min(formation.exp, grade.exp);
  // Takes the feathers the loop used, which can be fewer than requested.
  take(context, [{ id, count: used }]);
  const { level, exp } = formation;
  return { grade: formation.grade, level, exp, up: level > before, used };
}

function enchant(context: Context, slots: readonly number[]): Answer<'formationEnchant'> {
  const { player, random } = context;
  const { enchant } = player.formation;
  let won = false;
  for (const slot of slots) {
    const next = context.tables.FormationEnchantConfig?.[(enchant[slot] ?? 0) + 1];
    // Skips a slot that has no further level or whose cost is not covered. Stock is counted anew
    // for each slot, because earlier slots may have used up the same material.
    if (!next?.upgradeCost.every(({ id, count }) => countOf(context, id) >= count)) continue;
    // Paid before the roll, so a failed try costs the same as a successful one.
    take(context, next.upgradeCost);
    if (random() * ALWAYS >= next.probability) continue;
    enchant[slot] = (enchant[slot] ?? 0) + 1;
    won = true;
  }
  // One success among the slots is enough for 0. The result is 1 both when the rolls fail and when
  // no slot could be tried.
  return { result: won ? 0 : 1, enchant };
}

/** Wings. The player gets the first ones when the system is unlocked. */
export const formation: Feature = {
  prepare(player) {
    // Stored values override the defaults, so a record lacking a field gains it without losing
    // progress.
    player.formation = Object.assign({ grade: 1, level: 1, exp: 0, enchant: [] }, player.formation);
  },
  record: (context) => (isOpen(context) ? { formationInfo: infoOf(context) } : {}),
  details: (context) => (isOpen(context) ? { formation: infoOf(context) } : {}),
  attributes: (context) => (isOpen(context) ? formationAttributes(context.tables, infoOf(context)) : {}),
  refuses(context, item) {
    if (isWings(context, item)) return infoOf(context).owns.includes(item) ? '已经拥有' : undefined;
    return isSated(context.tables, infoOf(context), item) ? '已臻圆满，用不上这些材料了' : undefined;
  },
  answered(context, name, { id }, { rewardInfo }) {
    const brings: Stack[] = rewardInfo?.items ?? [];
    // Wings can also arrive in the rewards of an unrelated request, so the rewards are searched
    // and the client gets the new ownership. Before the system is unlocked nothing is sent.
    const isNews = (name === 'unlockSystem' && id === SYSTEM) || brings.some((one) => isWings(context, one.id));
    if (isNews && isOpen(context)) context.push('formation', infoOf(context));
  },
  requests: {
    formationEquip(context, fields) {
      const id = whole(fields.id, 1, 1e9);
      if (!infoOf(context).owns.includes(id)) throw new Refusal('还没有获得这对羽翼');
      choicesOf(context.player).formation = id;
      return { id };
    },
    formationUpgrade: (context, { count }) => levelUp(context, amount(count)),
    formationUpgradeGrade(context) {
      const { formation } = context.player;
      const cost = gradeRow(context.tables, formation.grade)?.gradeUpCost;
      // Level and experience restart with the grade. Enchantments are not listed here and
      // therefore survive the change.
      const next = { grade: formation.grade + 1, level: 1, exp: 0 };
      return step(context, {
        allowed: isFull(context.tables, infoOf(context)) && gradeRow(context.tables, next.grade),
        costs: cost && [cost],
        change() {
          Object.assign(formation, next);
          return next;
        },
      });
    },
    formationEnchant(context, fields) {
      const slots = context.tables.FormationBaseConfig!.formationEnchantType.length;
      // The range starts at -1, which stands for all slots: with four slots it becomes 0, 1, 2, 3,
      // tried in that order.
      const index = whole(fields.index, ALL, slots - 1);
      return enchant(context, index === ALL ? Array.from({ length: slots }, (_, i) => i) : [index]);
    },
  },
};
