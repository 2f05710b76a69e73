/*
 * Runs the climbing tower on the server: one fight per floor, with skills chosen along the way.
 * `today` supplies the climb and replaces it when the day has changed, so handlers fetch it there
 * before changing it. A fight request either pays skipped floors through `begin` or fights one
 * floor through `climbOn`. Both can add choices, which `offer` turns into skills to pick from.
 * With automatic selection, `offer`, `chooseFor` and `goOn` call each other until no choices are
 * left.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import type { TowerInfo, TowerRanking } from '../../src/modes/climbing/messages';
import {
  openSlots,
  PLACES,
  placeFor,
  stateOf,
  sureFloor,
  TowerState,
  topOf,
  unclimbed,
  withSkills,
} from '../../src/modes/climbing/rules';
import { peopleOf } from '../bots/people';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { list, whole } from '../core/fields';
import { pick } from '../core/pick';
import { wearingPlan } from '../equip/plans';
import { fightBetween } from '../fights';
import { monsterSide, playerSide } from '../fights/contenders';
import { give, type Stack } from '../items/counts';
import { entryOf } from '../ladders';

declare module '../core/records' {
  interface Player {
    climbing: TowerInfo;
  }
}

const SHOWN = 100;
/** Weight of a skill by quality. Rare skills are offered less often. */
const RARITY: Record<number, number> = { 3: 60, 4: 30, 5: 10 };
const AUTO = 319;
/** Today's climb. It starts below the floors that must be fought again. */
function today(context: Context): TowerInfo {
  const { player, now } = context;
  const day = dayOf(now);
  if (player.climbing.day === day) return player.climbing;
  // The highest floor and the automatic settings carry over; slots, offers and choices do not. The
  // record gets a new object, so a reference taken before the change of day is stale.
  const { maxLevel, autoSelect, autoPriority } = player.climbing;
  const level = sureFloor(context.tables, maxLevel) + 1;
  const climb = { day, level, maxLevel, hasBegun: false, hasLost: false, slots: [], offers: [], choices: 0 };
  player.climbing = { ...climb, autoSelect, autoPriority };
  return player.climbing;
}

// ---- skills

function offer(context: Context, climb: TowerInfo): void {
  const { TowerSkillConfig, TowerBaseConfig } = context.tables;
  if (climb.choices <= 0) return;
  let left = records(TowerSkillConfig);
  climb.offers = [];
  while (climb.offers.length < TowerBaseConfig!.offerCount && left.length) {
    const skill = pick(context.random, left, ({ quality }) => RARITY[quality] ?? 1);
    climb.offers.push(skill.id);
    // Keeps the first attributes of the offers distinct. The skill just drawn goes too, so the
    // loop ends even with a short table.
    left = left.filter(({ attrs }) => attrs[0].id !== skill.attrs[0].id);
  }
  if (climb.autoSelect === 1) chooseFor(context, climb);
}

function takeSkill(context: Context, climb: TowerInfo, index: number, slot: number): void {
  const id = climb.offers[index];
  const held = climb.slots[slot];
  // A slot has to be a filled one or the next free one, so the list has no gaps: with two skills
  // held, 0, 1 and 2 pass. Open slots depend on the highest floor, not on today's.
  if (id === undefined || slot > climb.slots.length || slot >= openSlots(context.tables, climb.maxLevel))
    throw new Refusal('不能放在这里');
  const isElsewhere = climb.slots.some((one, i) => one.id === id && i !== slot);
  if (isElsewhere) throw new Refusal('已经有这个技能了');
  // The same skill again gains a level. A different one starts at 1, and the level of the replaced
  // skill is lost.
  climb.slots[slot] = held?.id === id ? { id, level: held.level + 1 } : { id, level: 1 };
}

/** Prepares the next choice of skills, if there is one. */
function goOn(context: Context, climb: TowerInfo): void {
  climb.choices = Math.max(0, climb.choices - 1);
  climb.offers = [];
  offer(context, climb);
}

/** Picks skills automatically: by preferred attributes, then by quality. Without a match, replaces the first one. */
function chooseFor(context: Context, climb: TowerInfo): void {
  const { TowerSkillConfig } = context.tables;
  // Preference outweighs quality, since places differ by 10. If `PLACES` is 5, quality 3 in the
  // first place gives 53, quality 5 in the second 45, and quality 5 without a preference 5.
  const worth = (id: number): number => {
    const { attrs, quality } = TowerSkillConfig![id]!;
    const place = climb.autoPriority.indexOf(attrs[0].id);
    return (place < 0 ? 0 : 10 * (PLACES - place)) + quality;
  };
  const best = climb.offers.reduce((one, id, i) => (worth(id) > worth(climb.offers[one]) ? i : one), 0);
  const place = placeFor(context.tables, climb, climb.offers[best]);
  const worst = climb.slots.reduce((one, { id }, i) => (worth(id) < worth(climb.slots[one].id) ? i : one), 0);
  // Without a usable place, the least valued held skill gives way, but not on a tie; `goOn` uses
  // up the choice in either case. `place >= 0` is tested first because `slots` can be empty then,
  // and `climb.slots[worst]` would have no id to read.
  if (place >= 0 || worth(climb.offers[best]) > worth(climb.slots[worst].id))
    takeSkill(context, climb, best, place >= 0 ? place : worst);
  goOn(context, climb);
}

// ---- the climb

/** Starts a climb. Floors far below the player's strength are skipped: he gets their rewards and skill choices without fights. */
function begin(context: Context, climb: TowerInfo): Stack[] {
  const { TowerRewardConfig, TowerBaseConfig } = context.tables;
  // With a choice every 5 floors, level 13 means 12 skipped floors, 2 choices and the rewards of
  // the rows up to 12. The rewards are returned, and the caller gives them.
  const sure = climb.level - 1;
  climb.hasBegun = true;
  climb.choices = Math.floor(sure / TowerBaseConfig!.offerEvery);
  offer(context, climb);
  return records(TowerRewardConfig).flatMap((row) => (row.id <= sure ? row.rewards : []));
}

function climbOn(context: Context, climb: TowerInfo) {
  const tables = context.tables;
  const row = tables.TowerConfig![climb.level];
  const monster = row && monsterSide(context, row.monsterId);
  if (!monster) throw new Refusal('已到塔顶');
  const fightResult = wearingPlan(context, System.ClimbingTower, () => {
    const { contender, entity } = playerSide(context);
    const attrs = withSkills(tables, climb.slots, contender.attrs);
    return fightBetween(context, FightType.Tower, { contender: { ...contender, attrs }, entity }, monster);
  });
  climb.hasLost = !fightResult.win;
  if (!fightResult.win) return { fightResult, rewards: [] };
  // Has to be read before `maxLevel` is raised: on floor 6 with a highest floor of 5 it is true,
  // but afterwards 6 > 6 would be false.
  const isFirst = climb.level > climb.maxLevel;
  const rewards = [...row.rewards, ...(isFirst ? row.firstRewards : [])];
  climb.maxLevel = Math.max(climb.maxLevel, climb.level);
  // Tests the floor just won, so it has to come before `level++`.
  if (climb.level % tables.TowerBaseConfig!.offerEvery === 0) climb.choices++;
  climb.level++;
  if (!climb.offers.length) offer(context, climb);
  give(context, rewards);
  return { fightResult, rewards };
}

/** Floor reached by a bot of this level. */
const botFloor = (level: number, top: number): number => Math.min(top, Math.max(1, Math.round(level * 0.9)));

function rankingFor(context: Context): TowerRanking {
  const { server, world, player } = context;
  const top = topOf(context.tables);
  const players = server
    .playersOf(world)
    .filter(({ account, climbing }) => account && climbing.maxLevel > 0)
    .map((one) => [one, one.climbing.maxLevel] as const);
  // A bot of level 40 stands on floor 36; the result is kept between 1 and the top.
  const bots = peopleOf(server, world).map((one) => [one, botFloor(one.level, top)] as const);
  // The sort is stable, so players come before bots on the same floor.
  const all = [...players, ...bots].sort(([, a], [, b]) => b - a);
  const ranklist = all.slice(0, SHOWN).flatMap(([{ id }, layer]) => {
    const entry = entryOf(context, id);
    return entry ? [{ ...entry, layer }] : [];
  });
  // Searches the full list, so a player beyond the first 100 still gets his rank. One who has won
  // no floor is not found, and -1 becomes rank 0.
  const place = all.findIndex(([{ id }]) => id === player.id);
  return { rank: place + 1, layer: player.climbing.maxLevel, toplist: ranklist.slice(0, 3) as never, ranklist };
}

const tell = (context: Context, climb: TowerInfo): void => context.push('climbingTowerChange', climb);

/** Climbing tower, which restarts at the bottom every day. */
export const climbing: Feature = {
  prepare(player) {
    player.climbing ??= unclimbed();
  },
  entered: (context) => context.push('climbingTower', today(context)),
  newDay(context) {
    context.push('climbingTower', today(context));
    return undefined;
  },
  fights: {
    [FightType.Tower](context) {
      const climb = today(context);
      const state = stateOf(context.tables, climb);
      if (!context.player.unlock.unlocked.includes(System.ClimbingTower) || state >= TowerState.Choose)
        throw new Refusal('现在不能攀登');
      const skipped = climb.hasBegun ? [] : begin(context, climb);
      // Such a request ends without a fight, and its reply has no `fightResult`. `hasBegun` is set
      // by now, so these floors are not paid again today.
      if (skipped.length) {
        give(context, skipped);
        return { updateInfo: climb, rewards: skipped };
      }
      // If no floors were skipped, fight immediately.
      const { fightResult, rewards } = climbOn(context, climb);
      return { fightResult, rewards, updateInfo: climb };
    },
  },
  requests: {
    towerRank: rankingFor,
    towerPriority(context, fields) {
      const { selectAttr } = context.tables.TowerBaseConfig!;
      const places = list(fields.list, PLACES).map((id) => whole(id, 0, 1e9));
      // 0 marks an empty place and may repeat; other ids have to be distinct and listed in
      // `selectAttr`.
      const wanted = places.filter((id) => id !== 0);
      if (new Set(wanted).size !== wanted.length || wanted.some((id) => !selectAttr.includes(id)))
        throw new Refusal('参数错误');
      const climb = today(context);
      climb.autoPriority = Array.from({ length: PLACES }, (_, i) => places[i] ?? 0);
      context.push('climbingTowerChange', { autoPriority: climb.autoPriority });
      return {};
    },
    towerAuto(context, { auto }) {
      if (!context.player.unlock.unlocked.includes(AUTO)) throw new Refusal('暂未开放');
      const climb = today(context);
      climb.autoSelect = whole(auto, 0, 1);
      // Offers already open have to be settled here, since `offer` starts the automatic choice
      // just when it draws new ones.
      if (climb.autoSelect && climb.offers.length) chooseFor(context, climb);
      tell(context, climb);
      return {};
    },
    towerSkill(context, { index, slot }) {
      const climb = today(context);
      if (!climb.offers.length) throw new Refusal('没有可以选择的技能');
      // -1 declines the offers, which still uses up the choice in `goOn`. The range up to 10 is a
      // rough one; `takeSkill` checks the actual limits.
      if (index !== -1) takeSkill(context, climb, whole(index, 0, 10), whole(slot, 0, 10));
      goOn(context, climb);
      tell(context, climb);
      return {};
    },
  },
};
