import type { FightType } from '../../src/battle/fight/fightKinds';
import type { FightRecord } from '../../src/battle/record/types';
import type { ChallengeInfo, LadderLog } from '../../src/modes/base/ladder';
import { offeredPlaces, type RobotBand, robotAt } from '../../src/modes/base/rules';
import type { Fighter } from '../../src/ui/people/SettlementPlayerIcon';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { type Fields, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import type { Player } from '../core/records';
import { sideIn } from '../equip/plans';
import { fightBetween } from '../fights';
import { robotSide } from '../fights/contenders';
import { keepFight } from '../fights/kept';
import { give, type Reward, type Stack, take } from '../items/counts';
import { wornBy } from '../looks';
import { looksOf } from '../player';
import { placesOf } from './places';

declare module '../core/records' {
  interface Player {
    /** Ladder → the ranks that the player can challenge. Drawn again when his own rank changes. */
    challenges?: Record<string, { rank: number; places: number[]; refreshTime: number }>;
  }
}

/** Settings of a ranking ladder. */
export interface LadderRules {
  /** Name of the ladder in the stored data. */
  name: string;
  fight: FightType;
  /** System whose preset is used in the fights. */
  system: number;
  /** Players without a rank count as being on this one. */
  last: number;
  /** Minimum level of bots on the ladder. */
  level?: number;
  /** Table of robots, the ranks that certain robots hold, and the robot for all others. */
  robots: 'TopCombatRobotConfig' | 'TopArenaRobotConfig';
  bands: readonly RobotBand[];
  robot: number;
  /** Cost and reward of a fight or sweep. */
  cost: Stack;
  won: readonly Stack[];
  lost: readonly Stack[];
  /** Price of new opponents, and minimum time in seconds between changes. */
  refreshCost: Stack;
  refreshPause: number;
  /** Adds a fight to a player's log and notifies him. */
  log(context: Context, entry: LadderLog): void;
  /** Called when a player's rank changed through another one's victory. */
  moved(context: Context, rank: number): void;
}

/** Fashion types. */
const [TITLE, HEAD, FRAME] = [101, 102, 103];
const PODIUM = [1, 2, 3];
const SWEEPS = 5;
const NAMELESS = '无名修士';

const rankOn = (context: WorldContext, { name, level, last }: LadderRules, id: string): number =>
  placesOf(context, name, level).rankOf(id) ?? last;

/** Holder of a rank. Players and bots have long ids, robots short ones. */
const holderOf = (context: WorldContext, { name, level, bands, robot }: LadderRules, rank: number): string =>
  placesOf(context, name, level).holderOf(rank) ?? String(robotAt(rank, bands, robot));

function offersFor(context: Context, ladder: LadderRules, isRefreshed = false) {
  const { player, random } = context;
  const rank = rankOn(context, ladder, player.id);
  player.challenges ??= {};
  const { refreshTime = 0, ...offers } = player.challenges[ladder.name] ?? {};
  if (offers.rank !== rank || isRefreshed) {
    const places = offeredPlaces(rank, random, isRefreshed ? offers.places : []);
    player.challenges[ladder.name] = { rank, places, refreshTime };
  }
  return player.challenges[ladder.name];
}

/** The ladder as a player sees it. */
export function challengesFor(context: Context, ladder: LadderRules): ChallengeInfo {
  const { server, player } = context;
  const places = placesOf(context, ladder.name, ladder.level);
  const { places: challengeList, refreshTime } = offersFor(context, ladder);
  const holders = [...PODIUM, ...challengeList].flatMap((rank): [number, Fighter][] => {
    const holder = places.holderOf(rank);
    const other = holder ? anybody(server, holder) : undefined;
    return other ? [[rank, { ...looksOf(server, other), dbid: other.id, name: other.name || NAMELESS }]] : [];
  });
  return {
    rank: places.rankOf(player.id) ?? -1,
    challengeList,
    infoMap: Object.fromEntries(holders),
    refreshtime: refreshTime,
  };
}

/** Draws new opponents for a price. Free if the player already sees everyone above him. */
export function refreshChallenges(context: Context, ladder: LadderRules): ChallengeInfo {
  const { places, rank, refreshTime } = offersFor(context, ladder);
  const now = Math.floor(context.now / 1000);
  if (refreshTime > now) throw new Refusal('请稍后再换对手');
  if (places.length >= rank - 1) throw new Refusal('前方已没有别的对手');
  take(context, [ladder.refreshCost]);
  offersFor(context, ladder, true).refreshTime = now + ladder.refreshPause;
  return challengesFor(context, ladder);
}

function logged(other: Player, now: number): Partial<LadderLog> {
  const { [HEAD]: avatar, [FRAME]: avatarFrame, [TITLE]: title } = wornBy(other, now);
  return { name: other.name || NAMELESS, level: other.level, avatar, avatarFrame, title };
}

/** Runs a fight for another player's rank and applies the new ranks of both. */
function fightFor(context: Context, ladder: LadderRules, rank: number, enemy: string, other?: Player) {
  const { player, now } = context;
  const opponent = other && context.of(other);
  const robot = context.row(ladder.robots, enemy);
  const enemySide = opponent ? sideIn(opponent, ladder.system, -1) : robot && robotSide(context, robot);
  if (!enemySide) throw new Refusal('对手不存在');
  const record = fightBetween(context, ladder.fight, sideIn(context, ladder.system), enemySide);
  const fightResult: FightRecord = other ? keepFight(context, record, player, other) : record;
  const ids = [player.id, enemy];
  const before = [rankOn(context, ladder, player.id), rank];
  if (record.win) placesOf(context, ladder.name, ladder.level).take(player.id, rank);
  // A defeated robot's new rank can only be estimated.
  const after = record.win ? [rank, opponent ? rankOn(context, ladder, enemy) : before[0]] : before;
  const entry = (of: 0 | 1): LadderLog => ({
    dbid: ids[1 - of],
    win: of ? 1 - record.win : record.win,
    atk: 1 - of,
    rank: after[of],
    enemyRank: after[1 - of],
    rankChange: after[of] - before[of],
    logtime: Math.floor(now / 1000),
  });
  if (player.account) ladder.log(context, { ...entry(0), ...(other && logged(other, context.now)) });
  if (opponent && other.account) {
    ladder.log(opponent, { ...entry(1), ...logged(player, context.now) });
    if (record.win) ladder.moved(opponent, after[1]);
  }
  return { fightResult, rank: after[0], rankChange: after[0] - before[0] };
}

/** Challenges the holder of a rank. If the holder has changed, charges nothing and returns the new list. */
export function challenge(context: Context, ladder: LadderRules, { enemyid, index }: Fields) {
  const rank = whole(index, 1, ladder.last);
  const enemy = text(enemyid, 24);
  const isThere = offersFor(context, ladder).places.includes(rank) && holderOf(context, ladder, rank) === enemy;
  if (!isThere) return { result: 1, challengeInfo: challengesFor(context, ladder), enemyid: enemy };
  take(context, [ladder.cost]);
  const other = anybody(context.server, enemy);
  const { fightResult, ...places } = fightFor(context, ladder, rank, enemy, other);
  const { items: rewards } = give(context, fightResult.win ? ladder.won : ladder.lost);
  return {
    result: 0,
    enemyid: enemy,
    fightResult,
    ...places,
    rewards,
    challengeInfo: challengesFor(context, ladder),
  };
}

/** Rewards for `times` fights against a much lower opponent, without fighting. */
export function sweep(context: Context, ladder: LadderRules, times: unknown): { rewardInfo: Reward } {
  const count = whole(times, 1, SWEEPS);
  const all = (stack: Stack): Stack => ({ ...stack, count: stack.count * count });
  take(context, [all(ladder.cost)]);
  return { rewardInfo: give(context, ladder.won.map(all)) };
}

/** Lets a bot of slightly lower rank challenge a player. */
export function visit(context: WorldContext, ladder: LadderRules, victim: Player): void {
  const places = placesOf(context, ladder.name, ladder.level);
  const rank = places.rankOf(victim.id);
  if (!rank) return;
  const reach = Math.max(10, Math.floor(rank / 5));
  const below = Array.from({ length: reach }, (_, i) => places.holderOf(rank + 1 + i)).flatMap((id) => {
    const other = id ? anybody(context.server, id) : undefined;
    return other && !other.account ? [other] : [];
  });
  const attacker = below[Math.floor(context.random() * below.length)];
  if (attacker) fightFor(context.of(attacker), ladder, rank, victim.id, victim);
}
