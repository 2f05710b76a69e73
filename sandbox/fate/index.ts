/*
 * Keeps a list of active talent ids for each preset and turns the current list into attributes and
 * skills. The requests add a talent, clear a list for a price or change the current preset, and
 * each first passes allowedPlan, which checks the number and what is unlocked. The talents live in
 * player.fate but the number of the current preset in choicesOf(player), so both must be read
 * together, as nowOf does.
 */
import { System } from '../../src/core/ids';
import {
  type FateInfo,
  type FatePlan,
  hindranceOf,
  PLAN_ITEM,
  PLANS,
  SECOND_PLAN,
  talentAttributes,
  talentSkills,
  talents,
} from '../../src/growth/fate/rules';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { choicesOf } from '../equip';
import { countOf, take } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /** Active talents by preset. */
    fate: number[][];
  }
}

const MOST_ID = 2 ** 31;

const isOpen = ({ player }: Context, system: number = System.Fate): boolean => player.unlock.unlocked.includes(system);

const planOf = ({ player }: Context, id: number): FatePlan => ({ id, skills: player.fate[id] });
const nowOf = ({ player }: Context): number[] => player.fate[choicesOf(player).fate] ?? [];

/** Returns a preset that the player may use, or refuses. */
function allowedPlan(context: Context, wanted: unknown): number {
  const id = whole(wanted, 0, PLANS - 1);
  if (!isOpen(context)) throw new Refusal('尚未开启');
  // Preset 0 needs only the feature itself. Preset 2 needs the SECOND_PLAN system open and at
  // least two of PLAN_ITEM, which are counted here but not taken.
  if (id && !(isOpen(context, SECOND_PLAN) && countOf(context, PLAN_ITEM) >= id)) throw new Refusal('方案尚未开启');
  return id;
}

const infoOf = (context: Context): FateInfo => ({
  plans: context.player.fate.map((_, id) => planOf(context, id)),
  planId: choicesOf(context.player).fate,
});

/** Gives a bot talents: the first available ones, in its own order. */
function settle(context: Context, chance: () => number): void {
  const { player } = context;
  if (!isOpen(context)) return;
  const tables = context.tables;
  const [skills] = player.fate;
  const next = () =>
    talents(tables).filter(
      (talent) => !skills.includes(talent.id) && !hindranceOf(tables, talent, skills, player.level),
    );
  // skills is the bot's own list for preset 0, so each push changes what next finds. Ids already
  // held are filtered out, which ends the loop.
  for (let open = next(); open.length; open = next()) skills.push(open[Math.floor(chance() * open.length)].id);
}

/** Talents: points from the player's level unlock the nodes of a tree. */
export const fate: Feature = {
  prepare(player) {
    player.fate ??= [];
    // Fills only missing lists, so existing talents stay and each allowed id has an array.
    for (let plan = 0; plan < PLANS; plan++) player.fate[plan] ??= [];
  },
  entered: (context) => context.push('fate', infoOf(context)),
  details: (context) => ({ fateSkillInfos: nowOf(context) }),
  attributes: (context) => talentAttributes(context.tables, nowOf(context), context.player.role.kungfuId),
  skills: (context) => talentSkills(context.tables, nowOf(context), context.player.role.kungfuId),
  settle,
  requests: {
    fateChoose(context, fields) {
      const id = allowedPlan(context, fields.id);
      const { fate, level } = context.player;
      const skills = fate[id];
      const talent = context.tables.FateSkillConfig?.[whole(fields.skill, 1, MOST_ID)];
      if (!talent || skills.includes(talent.id) || hindranceOf(context.tables, talent, skills, level))
        throw new Refusal('现在不能激活');
      skills.push(talent.id);
      return { plan: planOf(context, id) };
    },
    fateReset(context, fields) {
      const id = allowedPlan(context, fields.id);
      const cost = context.tables.FateBaseConfig?.resetCost;
      // A missing price refuses the reset instead of making it free.
      if (!context.player.fate[id].length || !cost) throw new Refusal('没有可以重置的天赋');
      // Paid before the list is emptied, so the talents remain if take throws.
      take(context, [cost]);
      context.player.fate[id] = [];
      return { plan: planOf(context, id) };
    },
    fateSwitch(context, fields) {
      const planId = allowedPlan(context, fields.id);
      choicesOf(context.player).fate = planId;
      return { planId };
    },
  },
};
