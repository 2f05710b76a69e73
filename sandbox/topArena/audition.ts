import { FightType } from '../../src/battle/fight/fightKinds';
import { offeredPlaces } from '../../src/modes/base/rules';
import {
  type AuditionFight,
  type AuditionLog,
  type ChallengeInfo,
  type Entrant,
  Stage,
} from '../../src/modes/topArena/messages';
import { anybody } from '../bots';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import type { Player } from '../core/records';
import { fightBetween } from '../fights';
import { give, type Reward, type Stack, take } from '../items';
import { ownOf } from './own';
import { entrantOf, freshSide, holderOf, ladderOf, onRight } from './people';
import { isIn, matchOf, momentNow, type Own, tablesOf } from './state';

const HOUR = 3_600_000;
const MINUTE = 60_000;
/** So many places are offered, and from so many he gets others. */
const [OFFERED, AROUND] = [5, 3];
const REFRESH_PAUSE = 30;
const MOST_SWEEPS = 5;
const MOST_LOGS = 30;
const LEADERS = [1, 2, 3];
/** Between two attempts on a player's place, in minutes, and how far below him the others stand. */
const [LEAST_PEACE, MOST_PEACE, REACH] = [20, 60, 8];

const baseOf = (context: Context) => tablesOf(context).TopArenaBaseConfig;

/** His place, or the one from which all begin. */
const standingOf = (context: Context): number =>
  ladderOf(context).rankOf(context.player.id) ?? baseOf(context).auditionInitialRank;

/** The season of a player who may fight in its audition now. */
function auditionOf(context: Context): Own {
  const match = matchOf(context);
  const isOpen = momentNow(context)?.stage === Stage.Audition && match && context.now < match.promotionStartTime - HOUR;
  if (!isIn(context) || !isOpen) throw new Refusal('海选已经结束');
  return ownOf(context);
}

export function challengesOf(context: Context): ChallengeInfo {
  const { player } = context;
  const own = ownOf(context);
  const ladder = ladderOf(context);
  if (!own.offered.length) own.offered = offeredPlaces(standingOf(context));
  const held = [...new Set([...LEADERS, ...own.offered])].flatMap((rank): [number, Entrant][] => {
    const id = ladder.holderOf(rank);
    return id ? [[rank, entrantOf(context, id)]] : [];
  });
  return {
    rank: ladder.rankOf(player.id) ?? -1,
    refreshtime: own.refreshTime,
    challengeList: own.offered,
    infoMap: Object.fromEntries(held),
  };
}

/** Others for money: one out of each part of what lies above him. */
export function refresh(context: Context): ChallengeInfo {
  const own = auditionOf(context);
  const second = Math.floor(context.now / 1000);
  if (own.refreshTime >= second) throw new Refusal('刚刚换过对手，请稍候');
  take(context, [baseOf(context).auditionRefreshCost]);
  const rank = standingOf(context);
  const part = Math.max(1, Math.min(Math.floor(rank / 50) * AROUND, Math.floor((rank - 1) / OFFERED)));
  const places = Array.from({ length: OFFERED }, (_, i) => rank - i * part - 1 - Math.floor(context.random() * part));
  own.offered = places.filter((place) => place > 0).sort((a, b) => a - b);
  own.refreshTime = second + REFRESH_PAUSE;
  return challengesOf(context);
}

const times = ({ id, count }: Stack, factor: number): Stack => ({ id, count: count * factor });

export function sweep(context: Context, wanted: unknown): Reward {
  auditionOf(context);
  const count = whole(wanted, 1, MOST_SWEEPS);
  const { auditionCost, auditionRewards } = baseOf(context);
  take(context, [times(auditionCost, count)]);
  return give(
    context,
    auditionRewards.map((one) => times(one, count)),
  );
}

type Outcome = Pick<AuditionLog, 'win' | 'atk' | 'rank' | 'enemyRank' | 'rankChange'>;

function note(context: Context, other: string, outcome: Outcome): void {
  const own = ownOf(context);
  const loginfo = { ...entrantOf(context, other), ...outcome, logtime: Math.floor(context.now / 1000) };
  own.logs = [...own.logs, loginfo].slice(-MOST_LOGS);
  context.push('topArenaLog', { loginfo });
}

/** A player whose place was attacked learns of it. */
function tellDefender(context: Context, attacker: string, isHeld: boolean, before: number): void {
  const rank = standingOf(context);
  const enemyRank = ladderOf(context).rankOf(attacker) ?? baseOf(context).auditionInitialRank;
  note(context, attacker, { win: isHeld ? 1 : 0, atk: 0, rank, enemyRank, rankChange: rank - before });
  if (isHeld) return;
  ownOf(context).offered = [];
  context.push('topArenaRank', { rank: ladderOf(context).rankOf(context.player.id) ?? -1 });
  context.push('topArenaChallenges', { challengeInfo: challengesOf(context) });
}

/** The player fights for a place that he was offered. When it has another holder by now, there is no fight. */
export function fight(context: Context, enemyid: unknown, index: unknown): AuditionFight {
  const { player, server } = context;
  const own = auditionOf(context);
  const base = baseOf(context);
  const wanted = whole(index, 1, base.auditionInitialRank);
  const enemy = text(enemyid, 24);
  if (!own.offered.includes(wanted) || holderOf(context, wanted) !== enemy)
    return { result: 1, challengeInfo: challengesOf(context) };
  const [left, right] = [freshSide(context, player.id), onRight(freshSide(context, enemy))];
  if (!left || !right) throw new Refusal('对手不在');
  take(context, [base.auditionCost]);
  const fightResult = fightBetween(context, FightType.TopArena, left, right);
  const isWon = fightResult.win === 1;
  const before = standingOf(context);
  if (isWon) {
    ladderOf(context).take(player.id, wanted);
    own.offered = [];
    own.attackAt ||= nextAttack(context);
  }
  const rank = standingOf(context);
  const enemyRank = isWon ? before : wanted;
  const rankChange = rank - before;
  note(context, enemy, { win: fightResult.win, atk: 1, rank, enemyRank, rankChange });
  const defender = server.players.get(enemy);
  if (defender) tellDefender(context.of(defender), player.id, !isWon, wanted);
  const rewards = isWon ? base.auditionRewards : base.auditionLostRewards;
  give(context, rewards);
  return { result: 0, challengeInfo: challengesOf(context), enemyid: enemy, fightResult, rank, rankChange, rewards };
}

const nextAttack = ({ now, random }: Context): number =>
  now + MINUTE * (LEAST_PEACE + random() * (MOST_PEACE - LEAST_PEACE));

/** Now and then somebody whom nobody plays tries to take a player's place. */
export function comeUnderAttack(context: Context): void {
  const { player, now, server, random } = context;
  const { attackAt, matchId } = player.topArena;
  if (!attackAt || now < attackAt || matchOf(context)?.id !== matchId) return;
  const own = ownOf(context);
  own.attackAt = 0;
  if (momentNow(context)?.stage !== Stage.Audition || now >= matchOf(context)!.promotionStartTime - HOUR) return;
  own.attackAt = nextAttack(context);
  const ladder = ladderOf(context);
  const rank = ladder.rankOf(player.id);
  if (rank === undefined) return;
  const others = Array.from({ length: REACH }, (_, i) => ladder.holderOf(rank + i + 1));
  const near = others.flatMap((id): Player[] => (id && !server.players.get(id) ? [anybody(server, id)!] : []));
  const attacker = near[Math.floor(random() * near.length)];
  if (!attacker) return;
  const [left, right] = [freshSide(context, attacker.id), onRight(freshSide(context, player.id))];
  const isHeld = !left || !right || fightBetween(context, FightType.TopArena, left, right).win !== 1;
  if (!isHeld) ladder.take(attacker.id, rank);
  tellDefender(context, attacker.id, isHeld, rank);
}
