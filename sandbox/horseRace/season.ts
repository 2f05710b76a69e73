import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { LAST_CALL, SEATS, StageType, TASKS } from '../../src/modes/horseRace/consts';
import type { MatchInfo, MatchRecord, SettleResult } from '../../src/modes/horseRace/messages';
import { baseChange, keptScore, levelOf } from '../../src/modes/horseRace/rules';
import { placesOf } from '../../src/modes/horseRace/season/places';
import { mergeStacks, type Stack } from '../../src/ui/rows';
import { sendRewardsOf } from '../activity/taskLetters';
import type { Context, WorldContext } from '../core/Context';
import { payBands } from '../core/seasons';
import { honourDeeds, honourResult } from '../glory';
import { give } from '../items/counts';
import { scoresOf } from '../ladders';
import { sendLetter } from '../mail';

declare module '../core/records' {
  interface Player {
    horseRace: Own;
  }
  interface World {
    /** Id of the season to which the current ranking belongs. */
    horseRaceSeason?: number;
    horseRaceStage?: StageType;
  }
}

/** A player's horse race record. */
export interface Own {
  /** The season to which the values below belong. Other seasons reset them. */
  season: number;
  maxGrade: number;
  rewardGrade: number;
  multi: number;
  pass: 0 | 1;
  passRecord: number;
  keepScore: number;
  /** Number of all records. */
  uid: number;
  records: MatchRecord[];
}

export const newOwn = (season = 0): Own => ({
  season,
  maxGrade: 1,
  rewardGrade: 0,
  multi: 1,
  pass: 0,
  passRecord: 0,
  keepScore: 0,
  uid: 0,
  records: [],
});

const RECORDS = 50;
const COIN = 415;
/** Coins for a ranked match, by place. */
const COINS = [6, 4, 2, 0];
/** Initial score of a bot. */
const firstScore = (level: number): number => 12 * level;

export const scores = (context: WorldContext) => scoresOf(context, 'horseRace', firstScore);
export const levelRow = ({ tables }: WorldContext, score: number) =>
  tables.HorseRaceRankConfig?.[levelOf(tables.HorseRaceRankConfig, score) || 1];
export const gradeOf = (context: WorldContext, id: string): number =>
  Math.max(1, levelOf(context.tables.HorseRaceRankConfig, scores(context).of(id)));

/** The ranks of all players and bots, as the ranking shows them: the highest level shares the first one. */
export function ranksOf(context: WorldContext): ReadonlyMap<string, number> {
  const levels = context.tables.HorseRaceRankConfig;
  const standings = scores(context).standings();
  const places = placesOf(
    standings.map(({ score }) => levelOf(levels, score)),
    records(levels).length,
  );
  return new Map(standings.map(({ id }, i) => [id, places[i]]));
}

/** Time in ms for which the results stay visible before the next season. */
const PAUSE = 2 * 3_600_000;

/** The ranked weekend of this week, or the next one if it is over. Undefined in worlds without races. */
export function seasonOf({ tables, now }: WorldContext) {
  const all = records(tables.HorseRaceOpenConfig);
  return all.find(({ endRankTime }) => endRankTime + PAUSE > now) ?? all.at(-1);
}

/** Time in ms at which a stage begins next. */
export function nextStart({ tables, now }: WorldContext, stage: StageType): number {
  const starts = records(tables.HorseRaceOpenConfig).map(({ startRankTime, endRankTime }) => {
    if (stage === StageType.STAGE_RACE_START) return startRankTime;
    return endRankTime + (stage === StageType.STAGE_RACE_END ? 0 : PAUSE);
  });
  return starts.find((start) => start > now) ?? now;
}

export function stageOf(context: WorldContext): StageType {
  const season = seasonOf(context);
  if (!season) return StageType.STAGE_OFF;
  const { startRankTime, endRankTime } = season;
  if (context.now < startRankTime) return StageType.STAGE_ON;
  return context.now < endRankTime ? StageType.STAGE_RACE_START : StageType.STAGE_RACE_END;
}

export const takesMatches = (context: WorldContext): boolean =>
  stageOf(context) === StageType.STAGE_RACE_START && context.now < seasonOf(context)!.endRankTime - LAST_CALL;

/** Rewards of the levels that the player has reached in his season and not claimed. */
export const levelRewards = ({ tables }: Context, { maxGrade, rewardGrade }: Own): Stack[] =>
  records(tables.HorseRaceRankConfig).flatMap(({ id, rewards }) => (id > rewardGrade && id <= maxGrade ? rewards : []));

/** Sends what the player has not claimed in a past season. Without a ranked race, he has not earned the first level. */
function sendLeftovers(context: Context, own: Own): void {
  const start = context.tables.HorseRaceOpenConfig?.[own.season]?.startRankTime ?? Number.POSITIVE_INFINITY;
  const goods = own.records.some(({ time }) => time >= start) ? mergeStacks(levelRewards(context, own)) : [];
  if (goods.length)
    sendLetter(context, { title: '赛马段位奖励', text: '上赛季的段位奖励还没有领取，它们都在信中。', goods });
  sendRewardsOf(context, TASKS, '赛马任务');
}

/** The player's record for the current season. A new season resets all but the match records. */
export function ownOf(context: Context): Own {
  const { id = 0 } = seasonOf(context) ?? {};
  const { player } = context;
  const before = player.horseRace;
  if (before.season !== id) {
    player.horseRace = { ...newOwn(id), uid: before.uid, records: before.records };
    sendLeftovers(context, before);
    delete player.tasks[TASKS];
  }
  return player.horseRace;
}

/** Number of ranked races of this season in which the player reached at least this place. */
export const rankedRaces = (context: Context, place = SEATS): number =>
  ownOf(context).records.filter(({ rank, time }) => rank <= place && time >= (seasonOf(context)?.startRankTime ?? 0))
    .length;

export function infoOf(context: Context): MatchInfo {
  const { season: matchId, uid: _, ...own } = ownOf(context);
  const { id } = context.player;
  return { stage: stageOf(context), matchId, grade: gradeOf(context, id), score: scores(context).of(id), ...own };
}

/** Adds the result of a ranked match to the player's record and gives the reward. */
export function settle(context: Context, rank: number, multi: number, rate: number): SettleResult {
  const own = ownOf(context);
  const { id } = context.player;
  const { HorseRaceRankConfig: levels, HorseRaceBaseConfig: base } = context.tables;
  const before = scores(context).of(id);
  const row = levels?.[gradeOf(context, id)];
  const change = baseChange(row, rank);
  const keepsLeft = base!.privilegeDailyProtectTimes - own.keepScore;
  const keep = own.pass && change < 0 ? Math.max(0, Math.min(multi, keepsLeft)) : 0;
  const wanted = before + change * (multi + rate) + keptScore(change, keep, rate);
  const after = Math.max(wanted, own.pass ? Math.min(before, row?.score ?? 0) : 0, 0);
  const score = scores(context).add(id, after - before);
  const grade = gradeOf(context, id);
  own.keepScore += keep;
  own.maxGrade = Math.max(own.maxGrade, grade);
  honourDeeds(context, System.HorseRace, [1, Number(rank === 1)]);
  honourResult(context, System.HorseRace, grade);
  const addScore = score - before;
  const record = { uid: ++own.uid, rank, grade, multi, rate, keep, protect: 0, score, addScore, time: context.now };
  own.records = [...own.records, record].slice(-RECORDS);
  const coins = COINS[rank - 1] * multi;
  const rewards: Stack[] = coins ? [{ id: COIN, count: coins }] : [];
  const extraRewards: Stack[] = coins && own.pass ? [{ id: COIN, count: coins / 2 }] : [];
  give(context, [...rewards, ...extraRewards]);
  return { grade, score, addScore, rank, record, rewards, extraRewards };
}

/** Updates the season. Returns true if its stage has changed. */
export function follow(context: WorldContext): boolean {
  const { id = 0 } = seasonOf(context) ?? {};
  const { horseRaceSeason: last, horseRaceStage } = context.server.worlds.get(context.worldId)!;
  const stage = stageOf(context);
  if (horseRaceStage === stage && last === id) return false;
  Object.assign(context.world, { horseRaceSeason: id, horseRaceStage: stage });
  if (last !== undefined && last !== id) payRanking(context, last);
  return true;
}

/** Sends the rewards of a finished season and resets all scores. */
function payRanking(context: WorldContext, season: number): void {
  const riders = new Set(
    context.server
      .playersOf(context.world)
      .flatMap(({ id, horseRace }) => (horseRace?.records.length && horseRace.season === season ? [id] : [])),
  );
  payBands(context, {
    // Each row applies up to the next one.
    rows: records(context.tables.HorseRaceRankingRewardConfig)
      .map(({ id, reward }) => ({ rankMin: id, rewards: reward }))
      .reverse(),
    places: [...ranksOf(context)].filter(([id]) => riders.has(id)),
    title: '赛马排行奖励',
    text: (place) => `你在本赛季的赛马排行中名列第${place}名。`,
  });
  scores(context).end();
}

/** Ids of the season tasks. Empty outside the ranked stage. */
export function seasonTasks(context: Context): readonly number[] {
  const isOpen = context.player.unlock.unlocked.includes(System.HorseRace);
  if (!isOpen || stageOf(context) !== StageType.STAGE_RACE_START) return [];
  ownOf(context);
  return context.tables.HorseRaceBaseConfig!.taskIds;
}
