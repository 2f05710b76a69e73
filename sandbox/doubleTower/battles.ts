import { Item, System } from '../../src/core/ids';
import { LOST, WON } from '../../src/modes/doubleTower/constants';
import { pointChange, unanswered } from '../../src/modes/doubleTower/ladder/rules';
import type { MatchedEnemy, RankedEnd, RankLog } from '../../src/modes/doubleTower/messages';
import { anybody } from '../bots/people';
import type { Context } from '../core/Context';
import { type Fields, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { honourDeeds, honourResult } from '../glory';
import { give, type Reward, type Stack, take } from '../items/counts';
import { entryOf } from '../ladders';
import { sendLetter } from '../mail';
import { conditionsHold } from '../unlock';
import { lineupIndex } from './lineups';
import { enemyOf, namesake, opponentFor } from './opponents';
import { isRunning } from './season';
import { checkOpen, isKing, orderOf, pointOf, rankNow, scores, tell } from './state';

/** Minimum duration of a victory in ms. */
const SHORTEST = 10_000;
/**
 * Time in ms after a match in which the ranked battle cannot have started yet. If the connection is lost in this time,
 * the player can fight it later.
 */
const PRELUDE = 20_000;
/** Time in ms after a victory in which its result window can still be open. Players may watch an advert there. */
const RESULT_OPEN = 600_000;
const LOG = 50;
/** Id of the advert that doubles a reward. */
export const DOUBLING = 9;
const LONGEST = 3600;

const prizeOf = ({ tables }: Context, times: number): Stack[] =>
  (tables.DoubleTowerBaseConfig?.battleWinRewards ?? []).map(({ id, count }) => ({ id, count: count * times }));

/** Sends the reward of a victory that the player did not claim. */
export function payOpenPrize(context: Context): void {
  const own = context.player.doubleTower;
  const goods = prizeOf(context, own.prize);
  own.prize = 0;
  if (goods.length && goods[0].count)
    sendLetter(context, { title: '双塔争锋的奖励', text: '上次获胜的奖励还没有领取，已为你送来。', goods });
}

/** Like `payOpenPrize`, unless the result window may still be open. It stays open during a reconnection, and the player can claim there. */
export function payOldPrize(context: Context): void {
  if (context.now - (context.player.doubleTower.wonAt ?? 0) > RESULT_OPEN) payOpenPrize(context);
}

/** Counts a victory. After the daily limit there is no reward. */
function reward(context: Context, times: number): void {
  const own = context.player.doubleTower;
  const left = (context.tables.DoubleTowerBaseConfig?.dailyWinCountMax ?? 0) - own.wins;
  own.prize = Math.max(0, Math.min(times, left));
  own.wins += own.prize;
  own.wonAt = context.now;
}

function checkLineup(context: Context, index: unknown): void {
  checkOpen(context);
  if (!context.player.doubleTower.lineups[lineupIndex(index)]?.length) throw new Refusal('这套阵容里还没有英灵');
}

const resultIn = ({ type, duration }: Fields): boolean => {
  whole(duration, 0, LONGEST);
  return whole(type, WON, LOST) === WON;
};

// ---- normal battles

export function begin(context: Context, { index }: Fields): MatchedEnemy & { name: string } {
  checkLineup(context, index);
  payOpenPrize(context);
  context.player.doubleTower.battleAt = context.now;
  return namesake(context);
}

/** Ends a normal battle. Each started battle can have only one result. */
export function end(context: Context, fields: Fields): { result: 0 | 1 } {
  const own = context.player.doubleTower;
  const hasWon = resultIn(fields);
  if (own.battleAt === null || (hasWon && context.now - own.battleAt < SHORTEST)) return { result: 1 };
  own.battleAt = null;
  honourDeeds(context, System.DoubleTower, [1, Number(hasWon)]);
  if (hasWon) reward(context, 1);
  return { result: 0 };
}

/**
 * Gives the reward of the last victory. It is doubled if the player has watched an advert since the last doubled
 * reward.
 */
export function claim(context: Context, { kind }: Fields): { rewardInfo: Reward; winAdsNum: number } {
  const { doubleTower: own, adverts } = context.player;
  const isDoubled = whole(kind, 0, 1) === 1 && own.prize > 0 && (adverts[DOUBLING] ?? 0) > own.winAds;
  const goods = own.prize ? prizeOf(context, own.prize * (isDoubled ? 2 : 1)) : [];
  if (isDoubled) own.winAds = adverts[DOUBLING];
  own.prize = 0;
  return { rewardInfo: give(context, goods), winAdsNum: own.winAds };
}

// ---- ranked battles

/** Returns the log entry of the lost battle for which the player takes revenge. */
function answered(context: Context, dbid: string): RankLog {
  const entry = unanswered(context.player.doubleTower.log, dbid);
  if (!entry) throw new Refusal('这场对战已经有了结果');
  return entry;
}

/** Price of a ranked battle that counts several times. */
export const priceOf = (times: number): Stack[] => [
  { id: Item.DoubleTowerTicket, count: times },
  ...(times > 1 ? [{ id: Item.Multiplier, count: times - 1 }] : []),
];

export function match(context: Context, { index, count, uid }: Fields): { info: MatchedEnemy; count: number } {
  checkLineup(context, index);
  checkOpen(context, System.DoubleTowerRanked);
  if (!isRunning(context)) throw new Refusal('赛季尚未开始');
  const { player, tables, now } = context;
  const own = player.doubleTower;
  if (own.match) {
    Object.assign(own.match, { startedAt: now, isKept: false });
    return { info: own.match.info, count: own.match.count };
  }
  payOpenPrize(context);
  const { multipleNum = 1, multipleConditions = [] } = tables.DoubleTowerBaseConfig ?? {};
  const times = whole(count, 1, multipleNum);
  if (times > 1 && !conditionsHold(context, multipleConditions)) throw new Refusal('尚未开启');
  const entry = uid ? answered(context, text(uid, 24)) : undefined;
  const info = entry ? enemyOf(context, entry.dbid) : opponentFor(context);
  if (!info) throw new Refusal('对手不存在');
  take(context, priceOf(times));
  own.match = { info, count: times, startedAt: now, answers: entry?.logtime };
  own.hasPlayed = true;
  return { info, count: times };
}

/** Adds an entry to a player's log. */
export function note(context: Context, dbid: string, score: number): RankLog {
  const own = context.player.doubleTower;
  const other = anybody(context.server, dbid);
  const { name = '', avatar, avatarUrl, level, kungfuId } = (other && entryOf(context, dbid)) ?? {};
  const logtime = Math.floor(context.now / 1000);
  const who = { dbid, name, avatar, avatarurl: avatarUrl, level, kungfuId };
  const entry: RankLog = { ...who, score, logtime, revenge: 0 };
  own.log = [...own.log, entry].slice(-LOG);
  return entry;
}

export function changePoint(context: Context, hasWon: boolean): number {
  const { player, tables } = context;
  const before = pointOf(context);
  const point = scores(context).add(player.id, pointChange(tables, before, hasWon));
  player.doubleTower.maxPoint = Math.max(player.doubleTower.maxPoint, point);
  return point - before;
}

/** Another player has attacked. Only players of the highest rank lose points and have a log. */
export function defend(context: Context, attacker: string, holds: boolean): void {
  if (!isKing(context)) return;
  const change = holds ? 0 : changePoint(context, false);
  context.push('doubleTowerLog', note(context, attacker, change));
  tell(context);
}

function settle(context: Context, hasWon: boolean): RankedEnd {
  const own = context.player.doubleTower;
  const { info, count, answers } = own.match!;
  own.match = null;
  const change = changePoint(context, hasWon);
  const defender = context.server.players.get(info.dbid);
  if (defender?.account) defend(context.of(defender), context.player.id, !hasWon);
  honourDeeds(context, System.DoubleTower, [1, Number(hasWon)]);
  honourResult(context, System.DoubleTower, rankNow(context));
  if (hasWon) reward(context, count);
  const reply = { result: 0 as const, point: pointOf(context), rank: orderOf(context) };
  const isAnswered = (one: RankLog): boolean => one.dbid === info.dbid && one.logtime === answers;
  own.log = own.log.map((one) => (isAnswered(one) ? { ...one, revenge: 1 } : one));
  // Robots have no names on the server, so their battles are not logged.
  // A defeat without a loss of points would look like a victory.
  const isLogged = info.outbound && (hasWon || change < 0);
  return isLogged ? { ...reply, log: note(context, info.dbid, change) } : reply;
}

const refused = (context: Context): RankedEnd => ({ result: 1, point: pointOf(context), rank: orderOf(context) });

export function endRanked(context: Context, fields: Fields): RankedEnd {
  const hasWon = resultIn(fields);
  const { match: open } = context.player.doubleTower;
  if (!open || (hasWon && context.now - open.startedAt < SHORTEST)) return refused(context);
  return settle(context, hasWon);
}

/** Ends an interrupted ranked battle as a defeat, unless it cannot have started yet. */
export function failRanked(context: Context): RankedEnd {
  const { match: open } = context.player.doubleTower;
  if (!open) return refused(context);
  open.isKept ||= context.now - open.startedAt < PRELUDE;
  return open.isKept ? refused(context) : settle(context, false);
}
