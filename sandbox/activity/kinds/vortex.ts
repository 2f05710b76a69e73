import { type Bottle, Catch } from '../../../src/activity/vortex/messages';
import {
  BOTTLE,
  VortexFishActivityType as Edition,
  NET,
  PEARL,
  SHELL,
  Step,
  VORTEX,
  type VortexRow,
} from '../../../src/activity/vortex/rows';
import { FishMiniGameType } from '../../../src/modes/fishing/model/FishConst';
import type { CatchResult } from '../../../src/modes/fishing/rules';
import type { Stack } from '../../../src/ui/rows';
import { anybody, peopleOf } from '../../bots/people';
import { Refusal } from '../../core/Feature';
import { whole } from '../../core/fields';
import { pick } from '../../core/pick';
import { HEAVIEST, LIGHTEST } from '../../fishing/catches';
import { give, take } from '../../items/counts';
import { entryOf, type Scores, scoresOf } from '../../ladders';
import { nameOf } from '../../player';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';
import { rewardPlace } from '../rankings';
import { type Afloat, bottleRules, comment, findBottle, seaOf, throwBottle, wordsIn } from '../sea';

declare module '../../core/records' {
  interface World {
    /** Winners of the great reward. `start` identifies the run of the event. */
    vortexWinners?: { start: number; at: number; names: string[] };
  }
}

const FULL = 10_000;
/** Average number of casts per mini game. */
const CASTS_A_GAME = 8;
/** Average number of games per great reward, and the interval in ms at which a bot wins one. */
const [GREAT, OTHERS_WIN] = [60, 5 * 3_600_000];
const MOST_NAMED = 10;
const [LISTED, PODIUM] = [50, 3];
/** Event currency per catch, by its quality. */
const SHELLS: Readonly<Record<number, number>> = { 2: 1, 3: 1, 4: 2, 6: 4, 7: 6, 9: 10 };
/** Weights of the salvage results. */
const CATCHES: readonly (readonly [Catch, number])[] = [
  [Catch.Message, 55],
  [Catch.Empty, 15],
  [Catch.Reward, 20],
  [Catch.Nothing, 10],
];

const rowOf = ({ context, row }: Run): VortexRow => {
  const found = context.row('Activity33Config', row.id);
  if (!found) throw new Refusal('暂未开放');
  return found;
};
const between = ({ context }: Run, [least, most]: readonly [number, number]): number =>
  least + Math.floor((most - least + 1) * context.random());

// ---- rankings

/** Level from which bots fish for kings, and the level at which one would have caught the heaviest possible. */
const [FISHES, PERFECT] = [16, 100];

/** Weight of the heaviest king that a bot has caught, in 1/10000 jin. Bots improve until the end of the event. */
function kingOf(run: Run, level: number, passed: number): number {
  const { minKg = 0 } = run.context.tables.FishConfig?.[rowOf(run).kingId ?? 0] ?? {};
  const skill = (level / PERFECT) * (0.6 + 0.4 * Math.sqrt(passed));
  return level < FISHES ? 0 : Math.floor(minKg * (LIGHTEST + (HEAVIEST - LIGHTEST) * skill));
}

/** Score: weight of the heaviest king in 1/10000 jin, or likes for the player's bottles. Players start with 0. */
function ladderOf(run: Run): Scores {
  const { context, row, turn } = run;
  const passed = Math.min(1, (context.now - turn.start) / (turn.end - turn.start));
  const first =
    rowOf(run).type === Edition.FishKing
      ? (level: number) => kingOf(run, level, passed)
      : (level: number) => Math.floor((level / 6) * passed);
  return scoresOf(context, `vortex${row.id}-${turn.start}`, first);
}

function tellRanking(run: Run): undefined {
  const { context } = run;
  const ladder = ladderOf(run);
  const { id: own } = context.player;
  const best = ladder.standings().filter(({ score }) => score > 0);
  const ranklist = best.slice(0, LISTED).flatMap(({ id, score }) => entryOf(context, id, { score }) ?? []);
  const score = ladder.of(own);
  const rank = score ? ladder.rankOf(own) : 0;
  const toplist = ranklist
    .slice(0, PODIUM)
    .map((entry) => ({ ...entry, robId: anybody(context.server, entry.dbid)?.fishing.rodId }));
  context.push('fishKingRank', { rank, score, ranklist, toplist });
}

// ---- the vortex

function winnersOf(run: Run): string[] {
  const { context, turn } = run;
  const { world, server, now, random } = context;
  if (world.vortexWinners?.start !== turn.start) world.vortexWinners = { start: turn.start, at: turn.start, names: [] };
  const { vortexWinners: known } = world;
  for (; known.at + OTHERS_WIN <= Math.min(now, turn.end); known.at += OTHERS_WIN)
    known.names.unshift(pick(random, peopleOf(server, world)).name);
  known.names.length = Math.min(known.names.length, MOST_NAMED);
  return known.names;
}

/** Uses up a play and returns its rewards. */
function endGame(run: Run, game: number, share = 1): Stack[] {
  const { progress, context } = run;
  const { gameRewards = {}, showGreatReward } = rowOf(run);
  progress.records = { ...progress.records, [game]: progress.records[game] - 1 };
  // The sunken boxes hold between half and one and a half times the usual amount.
  const luck = game === FishMiniGameType.Chest ? 0.5 + context.random() : 1;
  const won = (gameRewards[game] ?? []).map(({ id, count }) => ({
    id,
    count: Math.max(1, Math.round(count * share * luck)),
  }));
  if (share < 1 || context.random() * GREAT >= 1) return won;
  winnersOf(run).unshift(nameOf(context.player));
  return [{ id: showGreatReward, count: 1 }, ...won];
}

function playGame(run: Run, game: number, param: number): readonly Stack[] {
  const { progress } = run;
  if (!(progress.records[game] > 0)) throw new Refusal('没有可玩的次数了');
  if (game !== FishMiniGameType.FishFight) return endGame(run, game, whole(param, 0, 1) ? 0.5 : 1);
  const { attackRate = [] } = rowOf(run);
  progress.score += attackRate[whole(param, 0, 2)] ?? 0;
  if (progress.score < FULL) return [];
  progress.score = 0;
  return endGame(run, game);
}

// ---- bottles

interface Hand {
  /** Id of the caught bottle, or of a story. */
  id?: number;
  story?: number;
  applaud?: boolean;
  comment?: boolean;
}
const handOf = (run: Run): Hand => {
  const hand: Hand | undefined = run.progress.extra;
  if (!hand) throw new Refusal('手中没有瓶子');
  return hand;
};

/** Throws the bottle in the player's hand back into the sea. Returns the reward, also if the event or the connection has ended. */
function throwBack(run: Run): Stack[] {
  if (!run.progress.extra) return [];
  run.progress.extra = undefined;
  return [{ id: PEARL, count: between(run, bottleRules(run).bottleRewards) }];
}

/** All bottles. Adds new likes of bots to the ranking. */
const seaNow = (run: Run): Afloat[] =>
  seaOf(run.context, (writer) => {
    if (writer) ladderOf(run).add(writer, 1);
  });

const storyOf = (textId: number): Bottle => ({ textId, title: '', content: '', score: 0, titles: [], contents: [] });

function salvage(run: Run): undefined {
  const { context, row, progress } = run;
  take(context, [{ id: NET, count: 1 }]);
  // The player may have closed the window of the last bottle instead of throwing it back.
  give(context, throwBack(run));
  const bottles = seaNow(run);
  const [kind] = pick(context.random, CATCHES, ([, weight]) => weight);
  if (kind === Catch.Message) {
    const found = findBottle(context, bottles);
    const hand: Hand = 'story' in found ? found : { id: found.id };
    progress.extra = hand;
    const { textId, title, content, score, titles, contents } = 'story' in found ? storyOf(found.story) : found;
    const bottle = { textId, title, content, score, titles: [...titles], contents: [...contents] };
    context.push('bottleContent', { id: row.id, bottle });
  }
  // The player keeps the bottle until he throws it.
  if (kind === Catch.Empty) give(context, [{ id: BOTTLE, count: 1 }]);
  const reward = pick(context.random, [
    { id: PEARL, count: 2 },
    { id: SHELL, count: 6 },
  ]);
  const rewardInfo = kind === Catch.Reward ? give(context, [reward]) : undefined;
  context.push('bottleSalvaged', { id: row.id, kind, ...(rewardInfo && { rewardInfo }) });
}

function applaud(run: Run): readonly Stack[] | undefined {
  const { context, progress } = run;
  const hand = handOf(run);
  if (hand.applaud) throw new Refusal('已经赞过了');
  const bottle = seaNow(run).find(({ id }) => id === hand.id);
  if (bottle?.writer === context.player.id) throw new Refusal('这是你自己的瓶子');
  if (bottle) {
    bottle.score++;
    if (bottle.writer) ladderOf(run).add(bottle.writer, 1);
  }
  hand.applaud = true;
  progress.record++;
  const { bottlePriseDailyMax, priseRewards } = bottleRules(run);
  return progress.record <= bottlePriseDailyMax ? priseRewards.slice(0, 1) : undefined;
}

/** Refuses an operation that belongs to another edition. */
const inEdition =
  (edition: Edition, act: NonNullable<Kind['operate']>[number]): typeof act =>
  (run, ...fields) => {
    if (rowOf(run).type !== edition) throw new Refusal('暂未开放');
    return act(run, ...fields);
  };
const withBottles = (act: NonNullable<Kind['operate']>[number]) => inEdition(Edition.DriftBottle, act);

/** Fishing event in three editions: mini games, fish-king contest, drift bottles. */
export const vortex: Kind = {
  type: VORTEX,
  record({ progress: { extra } }) {
    const { applaud, comment } = (extra as Hand | undefined) ?? {};
    return { extra: extra && { applaud: !!applaud, comment: !!comment } };
  },
  operate: {
    [Step.Winners](run) {
      // In the other editions, the frame that they have won is only sold.
      const names = rowOf(run).type === Edition.Vortex ? winnersOf(run) : [];
      run.context.push('vortexWinners', { id: run.row.id, names: [...names] });
      return null;
    },
    [Step.Game]: inEdition(Edition.Vortex, playGame),
    [Step.Ranking](run) {
      if (rowOf(run).type === Edition.DriftBottle) seaNow(run);
      tellRanking(run);
      return null;
    },
    [Step.Throw]: withBottles((run, _index, _param, content) => {
      const { bottleWordsNum, emptyBottleRewards } = bottleRules(run);
      const words = wordsIn(content, bottleWordsNum);
      take(run.context, [{ id: BOTTLE, count: 1 }]);
      seaNow(run);
      throwBottle(run.context, words);
      return [{ id: PEARL, count: between(run, emptyBottleRewards) }];
    }),
    [Step.Salvage]: withBottles(salvage),
    [Step.Applaud]: withBottles(applaud),
    [Step.Comment]: withBottles((run, _index, _param, content) => {
      const hand = handOf(run);
      if (hand.comment) throw new Refusal('已经留过言了');
      const words = wordsIn(content, bottleRules(run).bottleCommentNum);
      const bottle = seaNow(run).find(({ id }) => id === hand.id);
      if (bottle) comment(bottle, nameOf(run.context.player), words);
      hand.comment = true;
      return undefined;
    }),
    [Step.Return]: withBottles((run) => {
      handOf(run);
      return throwBack(run);
    }),
  },
  /** Casts in the event scene give event currency, and mini games or ranking points. */
  answered(run, name, reply) {
    const { context, progress } = run;
    const row = context.row('Activity33Config', run.row.id);
    if (name !== 'fishCast' || !row || context.player.fishing.scene !== row.sceneId) return false;
    const { fishInfos = [] } = (reply.fishResult ?? {}) as Partial<CatchResult>;
    const fish = fishInfos.map(({ id, multi }) => ({ id, multi, ...context.tables.FishConfig?.[id] }));
    const shells = fish.reduce((sum, { quality = 0 }) => sum + (SHELLS[quality] ?? 1), 0);
    if (shells) give(context, [{ id: SHELL, count: shells }]);
    if (row.type === Edition.FishKing) {
      const kings = fish.filter(({ id }) => id === row.kingId);
      const heaviest = Math.max(0, ...kings.map(({ minKg = 0, multi }) => Math.round(minKg * multi)));
      const ladder = ladderOf(run);
      const before = ladder.of(context.player.id);
      if (heaviest > before) ladder.add(context.player.id, heaviest - before);
      return false;
    }
    if (row.type !== Edition.Vortex || context.random() * CASTS_A_GAME >= 1) return false;
    const game = 1 + Math.floor(3 * context.random());
    progress.records = { ...progress.records, [game]: (progress.records[game] ?? 0) + 1 };
    return true;
  },
  /** The bottle's window has closed with the connection. */
  entered(run) {
    give(run.context, throwBack(run));
  },
  newDay({ progress }) {
    progress.record = 0;
  },
  /** Sends rewards for unused plays, the bottle in the player's hand and the rank by letter. */
  over(run) {
    const row = run.context.row('Activity33Config', run.row.id);
    if (!row) return;
    const left = Object.entries(run.progress.records).flatMap(([game, count]) =>
      (row.gameRewards?.[Number(game)] ?? []).map((one) => ({ id: one.id, count: one.count * count })),
    );
    run.progress.records = {};
    sendLeftovers(run, '渔场奇遇', [...left.filter(({ count }) => count > 0), ...throwBack(run)]);
    if (row.type !== Edition.Vortex && ladderOf(run).of(run.context.player.id))
      rewardPlace(run, ladderOf(run), 'Activity33RankConfig');
  },
};
