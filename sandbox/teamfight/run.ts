/*
 * Plays a run of the team fight from entry to settlement. `begin` takes the price and stores the
 * run in `player.teamFight.run`; then each stage goes through `match`, `seed` and `end`, which
 * choose the opponent, fix the positions and the random seed, and count the result. `end` clears
 * these values for the next fight, and after a defeat the stage number stays the same. `settle`
 * turns the stage reached into points and removes the run together with its coins.
 */
import { System } from '../../src/core/ids';
import { FightResult, type PlacedHero } from '../../src/modes/teamfight/fight/records';
import {
  COIN,
  COLUMNS,
  EXTRA_TICKET,
  Extra,
  isOver,
  ROWS,
  type RunData,
  type RunRecord,
  Season,
  SHOP_EXP,
  shopRow,
  TeamFightEquipItemType,
  withExp,
} from '../../src/modes/teamfight/run/rules';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import { fieldsOf, list, text, whole } from '../core/fields';
import { honourDeeds, honourResult } from '../glory';
import { countOf, give, type Stack, take } from '../items/counts';
import { fightOf } from './fights';
import { opponentFor } from './opponents';
import { stageNow } from './season';
import { newOffers } from './shop';
import { danNow, isOpen, rankOf, runOf, scoreOf, scores } from './state';

const { hero, equip } = TeamFightEquipItemType;
const MOST_ID = 2 ** 31;
/** The system for runs that count several times. */
export const SEVERAL = 325;
const LOG = 50;
export const LESSONS = 2;
/** Coins and shop experience per fight. */
const [WAGE, LESSON] = [5, 2];
const ALL_ALIVE = 1;
/** Interest: one coin per `SAVED` unspent coins, at most `INTEREST`. */
const [SAVED, INTEREST] = [10, 5];
/**
 * Victories in a row give: 1 nothing, 2 or 3 one coin, 4 or 5 two, from 6 on three.
 */
const streakBonus = (wins: number): number => (wins < 2 ? 0 : Math.min(3, Math.floor(wins / 2)));

/** Coins are valid for one run only. */
function takeAllCoins(context: Context): void {
  const count = countOf(context, COIN);
  if (count) take(context, [{ id: COIN, count }]);
}

/** The first two fights are tutorials. */
const lesson = (taught: number, tutorialShop: number[] | undefined): Partial<RunData> =>
  taught < LESSONS ? { tutorialFight: taught, tutorialShop } : {};

/** Price of a run that counts several times. */
export function entryPrice({ tables }: WorldContext, multiple: number): Stack[] {
  const { id, count } = tables.TeamFightBaseConfig!.enterCost;
  // A multiple of 3 costs three times the entry price and two extra tickets; a single run needs no
  // extra ticket.
  return [{ id, count: count * multiple }, ...(multiple > 1 ? [{ id: EXTRA_TICKET, count: multiple - 1 }] : [])];
}

export function begin(context: Context, fields: { deck?: unknown; multiple?: unknown }): { roundData: RunData } {
  const { player } = context;
  const tables = context.tables;
  if (!isOpen(context) || stageNow(context) !== Season.Running) throw new Refusal('赛季尚未开始');
  if (player.teamFight.run) throw new Refusal('还有一场挑战没有结束');
  const deck = player.teamFight.decks[whole(fields.deck, 0, 9)];
  if (!deck?.length) throw new Refusal('这套阵容里还没有妖灵');
  const multiple = whole(fields.multiple, 1, tables.TeamFightScoreConfig?.[danNow(context)]?.multipleNum ?? 1);
  if (multiple > 1 && !player.unlock.unlocked.includes(SEVERAL)) throw new Refusal('尚未开启');
  take(context, entryPrice(context, multiple));
  // Coins that are left over go first, so the run begins with exactly `startCoins`.
  takeAllCoins(context);
  give(context, [{ id: COIN, count: tables.TeamFightBaseConfig!.startCoins }]);
  const run: RunData = {
    stage: 0,
    shopLevel: 1,
    shopExp: 0,
    shopItems: [],
    shopLock: false,
    pack: { [hero]: [], [equip]: [] },
    lifeCost: 0,
    win: 0,
    beaten: [],
    deck: [...deck],
    multiple,
    ...lesson(player.teamFight.taught, [0, 0]),
  };
  run.shopItems = newOffers(context, run);
  player.teamFight.run = run;
  player.teamFight.hasPlayed = true;
  return { roundData: run };
}

/** Returns the next stage, if the client has requested the same one. */
function nextStage(context: Context, stage: unknown): RunData {
  const run = runOf(context);
  if (isOver(context.tables, run)) throw new Refusal('本次挑战已经结束');
  // A request repeated after a victory names an old stage and is refused. After a defeat the stage
  // number is unchanged; there the cleared opponent stops the repetition.
  if (whole(stage, 1, 1000) !== run.stage + 1) throw new Refusal('关卡已有变化');
  return run;
}

export function match(context: Context, stage: unknown) {
  const run = nextStage(context, stage);
  // Kept until the fight has ended, so asking again doesn't bring another opponent.
  run.cachedEnemy ??= opponentFor(context, run.stage + 1);
  return { cachedEnemy: run.cachedEnemy };
}

/** Positions of the heroes, with their values from the player's record. */
function placed(context: Context, run: RunData, elves: unknown): PlacedHero[] {
  const { population } = shopRow(context.tables, run.shopLevel)!;
  const cells = new Set<string>();
  return list(elves, population).map((one) => {
    const { id, coord } = fieldsOf(one);
    const { row, col } = fieldsOf(coord);
    // The client supplies only id and position. The level comes from the pack and the stars from
    // the player's elves, so an id missing in either is refused.
    const entry = run.pack[hero].find((other) => other.id === whole(id, 1, MOST_ID));
    const elf = entry && context.player.elves.owned.find((other) => other.id === entry.id);
    const cell = { row: whole(row, 0, ROWS - 1), col: whole(col, 0, COLUMNS - 1) };
    // One set holds both kinds of key, such as "id 12" and "1 3", so neither a hero nor a cell can
    // be used twice.
    if (!entry || !elf || cells.has(`id ${elf.id}`) || cells.has(`${cell.row} ${cell.col}`))
      throw new Refusal('布阵有误');
    cells.add(`id ${elf.id}`).add(`${cell.row} ${cell.col}`);
    return { id: elf.id, level: entry.level, star: elf.star, coord: cell };
  });
}

/** Starts a fight. A repeated request returns the same one. */
export function seed(context: Context, fields: { stage?: unknown; elves?: unknown }) {
  const run = nextStage(context, fields.stage);
  if (!run.cachedEnemy) throw new Refusal('还没有对手');
  if (!run.fightSeed || !run.elves) {
    const elves = placed(context, run, fields.elves);
    if (!elves.length) throw new Refusal('至少要有一只妖灵上阵');
    // At least 1, because a seed of 0 would count as missing in the check above and be drawn
    // again.
    Object.assign(run, { elves, fightSeed: 1 + Math.floor(context.random() * (MOST_ID - 3)) });
  }
  return { seed: run.fightSeed!, elves: run.elves! };
}

/** Rewards in addition to that of the stage. */
function extras(result: FightResult, run: RunData, saved: number): Record<number, { items: Stack[] }> {
  // Expects that the fight is already counted, so `run.win` includes it. Interest on 37 saved
  // coins is 3; on 60 it is 5 because of the limit.
  const bonus: Record<number, number> = {
    [Extra.AllAlive]: result === FightResult.AllAlive ? ALL_ALIVE : 0,
    [Extra.Streak]: streakBonus(run.win),
    [Extra.Interest]: Math.min(INTEREST, Math.floor(saved / SAVED)),
  };
  const won = Object.entries(bonus).filter(([, count]) => count > 0);
  return Object.fromEntries(won.map(([kind, count]) => [kind, { items: [{ id: COIN, count }] }]));
}

/** Counts a victory or a defeat. Returns the rewards of the stage. */
function countFight(
  context: Context,
  run: RunData,
  enemy: NonNullable<RunData['cachedEnemy']>,
  isWon: boolean,
): Stack[] {
  if (!isWon) {
    run.lifeCost++;
    run.win = 0;
    return [];
  }
  // Raised before the lookup, so the rewards are those of the stage just won. A count of 2 becomes
  // 6 at a multiple of 3.
  run.stage++;
  run.win++;
  run.beaten.push({ dbid: enemy.dbid, name: enemy.name, avatar: enemy.avatar });
  const { rewards = [] } = context.tables.TeamFightStageConfig?.[run.stage] ?? {};
  return rewards.map(({ id, count }) => ({ id, count: count * run.multiple }));
}

/** Prepares the shop and the tutorial for the next fight. */
function prepareNext(context: Context, run: RunData): RunData {
  const own = context.player.teamFight;
  Object.assign(run, withExp(context.tables, run, LESSON), { cachedEnemy: null, fightSeed: null, elves: null });
  const { tutorialFight, tutorialShop, ...others } = run;
  // Moves the tutorial on: the first fight leads to `tutorialFight` 1, the second to a run without
  // the two fields. This creates a new object, which is why `own.run` is assigned again below.
  const next = tutorialFight === undefined ? run : { ...others, ...lesson(++own.taught, tutorialShop) };
  if (!next.shopLock) next.shopItems = newOffers(context, next);
  own.run = next;
  return next;
}

/** Ends a fight. If the player gives up he loses; otherwise the server calculates the result itself. */
export function end(context: Context, fields: { stage?: unknown; targetId?: unknown; fightResult?: unknown }) {
  const run = nextStage(context, fields.stage);
  const enemy = run.cachedEnemy;
  if (!enemy || enemy.dbid !== text(fields.targetId, 24)) throw new Refusal('对手已有变化');
  // The client's result matters only if it reports a loss. A fight that was not started by `seed`
  // is also lost.
  const hasGivenUp = whole(fields.fightResult, 0, 2) === FightResult.Lost;
  const fightResult = hasGivenUp || !run.elves ? FightResult.Lost : fightOf(context, run);
  // Stored before the stage is counted up, under the number of the stage just fought, also after a
  // defeat. `opponentFor` uses these line-ups for other players.
  if (run.elves) context.player.teamFight.lineups[run.stage + 1] = run.elves;
  const isWon = fightResult !== FightResult.Lost;
  honourDeeds(context, System.TeamFight, [1, Number(isWon)]);
  // Read before the wage is paid, so only coins that were really saved earn interest.
  const saved = countOf(context, COIN);
  const items: Stack[] = [{ id: COIN, count: WAGE }, ...countFight(context, run, enemy, isWon)];
  const extraReward = extras(fightResult, run, saved);
  give(context, [...items, ...Object.values(extraReward).flatMap((one) => one.items)]);
  // Added after `give`, for the reply only; `prepareNext` adds the experience itself.
  items.push({ id: SHOP_EXP, count: LESSON });
  return { roundData: prepareNext(context, run), rewardInfo: { items, extraReward } };
}

/** Ends the run at any stage. A run that the end of the season cuts off costs no points. */
export function settle(context: Context, isCutOff = false): { rank: number; record: RunRecord } {
  const { player, now } = context;
  const run = runOf(context);
  const own = player.teamFight;
  const before = scoreOf(context);
  const earned = context.tables.TeamFightStageConfig?.[run.stage]?.score ?? 0;
  // A stage worth -20 points costs nothing when cut off, while one worth 30 still counts in full.
  const change = isCutOff ? Math.max(0, earned) : earned;
  const score = scores(context).add(player.id, change * run.multiple);
  const { stage, lifeCost } = run;
  const record = { stage, lifeCost, score, scoreChange: score - before, logDate: now };
  own.maxScore = Math.max(own.maxScore, score);
  own.log = [...own.log, record].slice(-LOG);
  own.run = null;
  takeAllCoins(context);
  honourResult(context, System.TeamFight, danNow(context));
  return { rank: rankOf(context), record };
}
