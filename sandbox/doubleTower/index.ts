/*
 * Connects the double tower mode to the server: it sets up a player's data, answers his requests,
 * reacts to logins, new days and ticks, and pays out when a season closes. Points live in the
 * ladder that `scores` returns, the player's own state in `player.doubleTower`. Where a hook fills
 * the line-ups, it does so before `tell`, so that the pushed state already holds the new heroes.
 * At the close of a season the points decide the rewards first and are halved last.
 */
import { Item, Share } from '../../src/core/ids';
import { rankAndStar } from '../../src/modes/doubleTower/ladder/rules';
import { Season, type TowerRank } from '../../src/modes/doubleTower/messages';
import { boardSkills } from '../../src/modes/valhalla/boards/strength';
import { anybody, peopleOf } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { pick } from '../core/pick';
import type { Player } from '../core/records';
import { payBands } from '../core/seasons';
import { give } from '../items/counts';
import { entryOf } from '../ladders';
import { sendLetter } from '../mail';
import { detailsOf } from '../player';
import { begin, claim, defend, end, endRanked, failRanked, match, payOldPrize, priceOf } from './battles';
import { copyLineup, fillLineups, lineupIndex, setLineup } from './lineups';
import { isRunning, seasons, stageOf } from './season';
import { defenceOf, isKing, isOpen, lineupOf, OPENS, orderOf, pointOf, rankNow, scores, tell } from './state';

const SHOWN = 100;
/** Players of the highest rank are attacked about once in this number of seconds. */
const ATTACKED = 1800;
/**
 * Title shared by the letters for positions and for ranks.
 */
const RANKED = '双塔争锋赛季奖励';

// ---- the ranking

/** Board skills of bots. Their boards never change, and calculating those of a whole ranking takes long. */
const skillsOfBots = new WeakMap<Player, Record<number, number>>();

function skillsOf({ tables }: WorldContext, player: Player): Record<number, number> {
  // Only players without an account are kept in the cache. The skills of real players are
  // calculated again on each call, because their boards can change.
  const skills = skillsOfBots.get(player) ?? boardSkills(tables, player.boards);
  if (!player.account) skillsOfBots.set(player, skills);
  return skills;
}

/**
 * Builds one row of the ranking, or undefined if the id has no player or no ladder entry. Free
 * places are filled before the defence line-up is read, which also changes the stored line-ups of
 * that other player.
 */
function rankEntry(context: WorldContext, id: string, point: number): TowerRank | undefined {
  const player = anybody(context.server, id);
  const entry = player && entryOf(context, id);
  if (!player || !entry) return undefined;
  const other = context.of(player);
  fillLineups(other);
  return { ...entry, point, outbound: defenceOf(other), formationSkill: skillsOf(context, player) };
}

function ranking(context: Context): { rank: number; ranklist: TowerRank[] } {
  const best = scores(context)
    .standings()
    .filter(({ score }) => score > 0)
    .slice(0, SHOWN);
  // Ids without an entry are dropped after the cut, so the list can be shorter than SHOWN. The
  // player's own rank is found separately and is also right when he is not in the list.
  return { rank: orderOf(context), ranklist: best.flatMap(({ id, score }) => rankEntry(context, id, score) ?? []) };
}

/** Gives the participants the rewards for ranks and positions, and halves all points. */
function payAll(context: WorldContext): void {
  const { server, worldId, tables } = context;
  const ladder = scores(context);
  const everybody = server.playersOf(server.worlds.get(worldId)!);
  const players = everybody.filter(({ doubleTower }) => doubleTower.hasPlayed);
  // Place 0 stands for a participant without points. He gets no reward for his position, but still
  // goes through the loop below for his rank.
  const places = players.map(({ id }) => [id, ladder.of(id) > 0 ? ladder.rankOf(id) : 0] as const);
  payBands(context, {
    rows: tables.DoubleTowerOrderRewardsConfig,
    places: places.filter(([, place]) => place > 0),
    title: RANKED,
    text: (place) => `本赛季已经结束，你最终排名第${place}。以下是你的奖励。`,
  });
  for (const player of players) {
    const one = context.of(player);
    const own = one.player.doubleTower;
    // The rank comes from the current points, so this has to happen before they are halved.
    const goods = tables.DoubleTowerSeasonRewardsConfig?.[rankNow(one)]?.rewards ?? [];
    if (goods.length) sendLetter(one, { title: RANKED, text: '本赛季已经结束，以下是你的段位奖励。', goods });
    // An open match would be lost with the reset below, so its price is sent back first, for the
    // same multiplier `count` with which it was started.
    if (own.match)
      sendLetter(one, {
        title: '双塔争锋',
        text: '赛季结束时，你的对战还没有结果。入场所需已为你退回。',
        goods: priceOf(own.match.count),
      });
    // Clearing `hasPlayed` keeps a player out of the next payout until he fights a ranked battle
    // again. Line-ups, `maxPoint` and `taken` stay as they are.
    Object.assign(own, { hasPlayed: false, match: null, log: [] });
  }
  // This covers everybody in the world, also those who did not take part. It comes last, since
  // places and ranks above are read from the full points.
  ladder.halve(everybody.map(({ id }) => id));
}

/** Lets a random player attack this player of the highest rank. The stronger one wins more often. */
function attack(context: Context): void {
  const { server, player, random } = context;
  const people = peopleOf(server, server.worldOf(player)).filter(({ level }) => level > OPENS);
  if (!people.length) return;
  const attacker = pick(random, people);
  // The chance to hold is the player's share of the total power: with 300 against 100 he holds in
  // 300 of 400 cases, or 75%.
  const holds = random() * (player.power + attacker.power) < player.power;
  defend(context, attacker.id, holds);
}

/** Double tower: two tower ships fight with heroes and soldiers. The battle runs on the client. */
export const doubleTower: Feature = {
  prepare(player) {
    // Applies only to players without this data; existing data is left untouched. The line-ups
    // start empty and are filled once the mode is open.
    player.doubleTower ??= {
      ...{ lineups: {}, chosen: 1, defence: 1, wins: 0, winAds: 0, maxPoint: 0, taken: [], log: [] },
      ...{ battleAt: null, match: null, prize: 0, hasPlayed: false },
    };
  },
  entered(context) {
    fillLineups(context);
    payOldPrize(context);
    tell(context);
  },
  answered(context, name) {
    // Heroes from other sources are added at the next login or on the next day.
    if ((name === 'unlockSystem' || name === 'valhallaSummon') && fillLineups(context)) tell(context);
  },
  newDay(context) {
    Object.assign(context.player.doubleTower, { wins: 0, winAds: 0 });
    fillLineups(context);
    tell(context);
    return undefined;
  },
  tick(context) {
    // The draw passes with a probability of 1 in ATTACKED per call. It stands first, so nearly all
    // ticks end before the season or the points are looked up.
    if (context.random() * ATTACKED >= 1 || !isOpen(context) || !isRunning(context)) return;
    if (isKing(context)) attack(context);
  },
  seasons(context) {
    if (!context.tables.DoubleTowerBaseConfig) return;
    seasons.follow(context, (moment) => {
      // The payout runs before the loop, so the players are told their halved points and emptied
      // logs.
      if (stageOf(moment) === Season.Closed) payAll(context);
      for (const player of context.playing) tell(context.of(player));
    });
  },
  shares: {
    [Share.Lineup](context, [index]) {
      const heroes = lineupOf(context, Number(index));
      // An empty line-up cannot be shared.
      if (!heroes.length) return undefined;
      return {
        list: heroes.map(({ id }) => id),
        levelMap: Object.fromEntries(heroes.map(({ id, level }) => [id, level])),
      };
    },
  },
  requests: {
    doubleTowerInfo(context) {
      tell(context);
      return {};
    },
    doubleTowerStart: begin,
    doubleTowerEnd: end,
    doubleTowerReward: claim,
    doubleTowerMatch: match,
    doubleTowerRankEnd: endRanked,
    doubleTowerRankFail: failRanked,
    doubleTowerLineup: (context, { index, heroes }) => setLineup(context, index, heroes),
    doubleTowerCopy: (context, { index, heroes }) => copyLineup(context, index, heroes),
    doubleTowerChoose(context, { index }) {
      context.player.doubleTower.chosen = lineupIndex(index);
      return { index: context.player.doubleTower.chosen };
    },
    doubleTowerDefence(context, { index }) {
      context.player.doubleTower.defence = lineupIndex(index);
      return { defence: context.player.doubleTower.defence };
    },
    doubleTowerRankReward(context, fields) {
      const own = context.player.doubleTower;
      const rank = whole(fields.rank, 1, 1000);
      const row = context.tables.DoubleTowerRankRewardsConfig?.[rank];
      // The highest points ever reached count, not the current ones, so a reward can still be
      // claimed after points were lost or halved.
      const isReached = rankAndStar(context.tables, own.maxPoint).rank >= rank;
      if (!row?.rewards.length || !isReached || own.taken.includes(rank)) throw new Refusal('没有可以领取的奖励');
      // The rank is noted before the goods are given, and the answer returns this same list with
      // the new rank in it.
      own.taken.push(rank);
      return { rankRewardList: own.taken, rewardInfo: give(context, row.rewards) };
    },
    doubleTowerTop: ranking,
    doubleTowerPlayer(context, fields) {
      const id = text(fields.dbid, 24);
      const rank = rankEntry(context, id, scores(context).of(id));
      return rank ? { playerDetail: detailsOf(context, { playerId: id }), rank } : {};
    },
  },
  gm: {
    /** GM command: gives tickets, and sets the points in the ranking: "doubletower 12". */
    doubletower(context, point) {
      fillLineups(context);
      give(context, [{ id: Item.DoubleTowerTicket, count: 10 }]);
      if (point) {
        const most = context.tables.DoubleTowerRankBaseConfig?.kingsMinScore ?? 0;
        const wanted = whole(Number(point), 0, most + 100);
        // The ladder takes a difference, not a total: with 5 points and 12 wanted, 7 are added. A
        // lower wish gives a negative difference.
        scores(context).add(context.player.id, wanted - pointOf(context));
        // The maximum is only ever raised, so setting fewer points does not take back reached
        // ranks.
        context.player.doubleTower.maxPoint = Math.max(context.player.doubleTower.maxPoint, wanted);
      }
      tell(context);
    },
  },
};
