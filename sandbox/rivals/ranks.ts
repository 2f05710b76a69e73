/*
 * Ranks fighters and camps, and pays out the event. `ranked` gives one order for both the
 * displayed list and the rewards, so the two agree. `pay` hands out the score, defence and camp
 * rewards in turn and then the unclaimed tasks. It sets `isPaid` but doesn't test it, so calling
 * it only once is up to the caller.
 */
import type { RivalRankEntry } from '../../src/modes/rivals/messages';
import { sendForgotten } from '../activity/taskLetters';
import { anybody } from '../bots/people';
import type { WorldContext } from '../core/Context';
import { payBands } from '../core/seasons';
import { entryOf } from '../ladders';
import { takeTasks } from './record';
import type { War } from './war';

/**
 * Limits only the displayed list; `pay` passes on all places.
 */
const MOST_RANKED = 100;

/** Sorted by score, best first. With equal scores, players stand before bots. */
function ranked({ bots }: War, scores: Readonly<Record<string, number>>): [id: string, score: number][] {
  const ids = new Set(bots.map(({ id }) => id));
  // A difference of 0 falls through to the second comparison, where a player counts 0 and a bot 1.
  return Object.entries(scores).sort(([a, one], [b, other]) => other - one || Number(ids.has(a)) - Number(ids.has(b)));
}

export function rankList(context: WorldContext, war: War, scores: Readonly<Record<string, number>>): RivalRankEntry[] {
  return ranked(war, scores)
    .slice(0, MOST_RANKED)
    .flatMap(([id, score]) => {
      // Bots carry their camp in the war, players in their own record.
      const camp = war.bots.find((bot) => bot.id === id)?.camp ?? anybody(context.server, id)?.rivals.camp;
      const entry = entryOf(context, id, { score, camp, avatarUrl: '' });
      // Ids without an entry are dropped after the cut, so the list can be shorter than the limit.
      return entry ? [entry as unknown as RivalRankEntry] : [];
    });
}

export const campRanks = (war: War) =>
  Object.values(war.camps)
    .map(({ camp, score, flag }) => ({ camp, score, flag }))
    .sort((a, b) => b.score - a.score);

/** Sends the rewards for the final ranks, and those of finished tasks that were not claimed. */
export function pay(context: WorldContext, war: War): void {
  war.isPaid = true;
  const { tables, server } = context;
  const places = (scores: Record<string, number>) => ranked(war, scores).map(([id], i) => [id, i + 1] as const);
  const title = '仙域争锋';
  payBands(context, {
    rows: tables.CrossRivalScoreRankRewardConfig,
    places: places(war.scores),
    title,
    text: (place) => `你在本届争锋的积分榜上名列第${place}。`,
  });
  payBands(context, {
    rows: tables.CrossRivalDefenseRankRewardConfig,
    places: places(war.kills),
    title,
    text: (place) => `你在本届争锋的守土榜上名列第${place}。`,
  });
  // The index in this order plus 1 is the place: if camps 1, 2 and 3 have 50, 90 and 70 points,
  // the order is 2, 3, 1 and camp 3 comes second.
  const order = campRanks(war).map(({ camp }) => camp);
  // All members share the reward of their camp, also those who have only defended it.
  const members = server
    .playersOf(server.worlds.get(context.worldId)!)
    .filter(({ rivals }) => rivals?.matchId === war.matchId);
  payBands(context, {
    rows: tables.CrossRivalCampRankRewardConfig,
    places: members.map(({ id, rivals }) => [id, order.indexOf(rivals.camp) + 1]),
    title,
    text: (place) => `你的阵营在本届争锋中名列第${place}。`,
  });
  for (const player of members) {
    const own = context.of(player);
    // `takeTasks` also marks the tasks as taken, so they can't be claimed again later.
    const tasks = [1, 2].flatMap((type) => takeTasks(own, war, type));
    const rewards = tasks.flatMap(({ reward }) => reward);
    sendForgotten(own, title, rewards);
  }
}
