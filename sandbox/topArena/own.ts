/*
 * Keeps a player's tournament data tied to one season. Access goes through `ownOf`, which notices
 * a new season by its match id, collects what the old pass still owed and mails it. The other
 * functions build on this, so they work on current data.
 */
import { records } from '../../src/core/config/rows';
import { dayOfEvent } from '../../src/core/dates/days';
import type { SeasonPlayer } from '../../src/modes/topArena/messages';
import { mergeStacks } from '../../src/ui/rows';
import { sendRewardsOf } from '../activity/taskLetters';
import type { Context } from '../core/Context';
import type { Stack } from '../items/counts';
import { sendLetter } from '../mail';
import { detailsOf } from '../player';
import { endTasks } from '../tasks';
import { freshSide } from './people';
import { newOwn, type Own, roundOf, seasonOf } from './state';

/**
 * Bits in `passRecord`, stored per day. A value of 3 means that both parts are taken.
 */
const [FREE, PAID] = [1, 2];
/** The list of the season's tasks. */
export const TASKS = 12;

/** Claims all daily rewards of the pass that are due. */
export function takePass(context: Context, own: Own, now = context.now): Stack[] {
  const { TopArenaOpenConfig: matches, TopArenaPassConfig: passes } = context.tables;
  const match = matches?.[own.matchId];
  const today = match ? dayOfEvent(match.gamePassStartTime, now) : 0;
  const rows = records(passes?.[match?.matchMode ?? 0]);
  return rows.flatMap(({ day, rewards, eRewards }) => {
    const taken = own.passRecord[day] ?? 0;
    if (day > today) return [];
    // If the free part was taken before the pass was bought, the record is 1. Then only the paid
    // part is due, the record becomes 3 and only `eRewards` are returned.
    const parts = [!(taken & FREE) && FREE, own.pass && !(taken & PAID) && PAID];
    for (const part of parts) if (part) own.passRecord[day] = (own.passRecord[day] ?? 0) | part;
    return [...(parts[0] ? rewards : []), ...(parts[1] ? eRewards : [])];
  });
}

/** The player's data of this season. In a new season it is reset, and unclaimed rewards are sent by mail. */
export function ownOf(context: Context): Own {
  const { player } = context;
  const matchId = seasonOf(context)?.matchId ?? 0;
  if (player.topArena.matchId === matchId) return player.topArena;
  const before = player.topArena;
  const end = context.tables.TopArenaOpenConfig?.[before.matchId]?.endTime;
  // Claims as of the old season's end, and before the data is replaced.
  const goods = end ? mergeStacks(takePass(context, before, end)) : [];
  // Replaced before the calls below, so a nested `ownOf` finds the new season and does not start
  // over.
  player.topArena = newOwn(matchId);
  sendRewardsOf(context, TASKS, '巅峰竞技任务');
  endTasks(context, TASKS);
  if (goods.length) {
    const text = '道友：\n\n    上赛季的战令还有奖励未领，一并送到，请收下。';
    sendLetter(context, { title: '巅峰战令', text, goods });
  }
  return player.topArena;
}

/** Fixes the player's current strength for the rest of the season. */
export function lock(context: Context): number {
  const { player, now } = context;
  const own = ownOf(context);
  // Removed first, so that nothing called below can find the old lock while the new values are
  // computed.
  delete own.lock;
  own.lock = { time: now, side: freshSide(context, player.id)!, detail: detailsOf(context, { playerId: player.id }) };
  return now;
}

/**
 * Sends the season together with the player's part in it. A lock time of 0 means not locked.
 */
export function tellSeason(context: Context, info: Parameters<typeof context.push<'topArena'>>[1]['info']): void {
  const { pass, passRecord, lock } = ownOf(context);
  const playerInfo: SeasonPlayer = {
    round: roundOf(context, context.player.id),
    pass,
    passRecord,
    lockTime: lock?.time ?? 0,
  };
  context.push('topArena', { info, playerInfo });
}
