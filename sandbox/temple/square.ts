/*
 * Keeps the state of the temple square, per player for a day and per world, and answers what its
 * events show. An event's opening comes from the schedule or from an operator's entry; its status
 * adds what is the same for the whole world, and its info adds what belongs to one player. Task
 * progress is counted in the player's record and pushed to him as it changes. State objects are
 * handed out live, so changing one changes the record itself.
 */
import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import {
  type ArenaInfo,
  type GuessInfo,
  type PartStatus,
  type TasksInfo,
  TemplePart,
  type TempleTask,
} from '../../src/modes/temple/messages';
import { type Opening, schedule } from '../../src/modes/temple/schedule';
import { TaskContent, type TaskRow } from '../../src/modes/temple/tables';
import { isPlayer } from '../../src/ui/people/isPlayer';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import { give } from '../items/counts';
import { looksOf } from '../player';
import { betOf, countsOf, pairOf, resultOf } from './guess';

declare module '../core/records' {
  interface Player {
    /**
     * The player's actions today. `fired`: fireworks of both kinds; `gifts`: red packets taken; `mastered`: has won
     * the arena.
     */
    temple: {
      /**
       * Counts by id of the task row. A missing id means 0.
       */
      counts: Partial<Record<number, number>>;
      /** Today's open questions. */
      questions?: number[];
      fired: [weekly: number, festival: number];
      gifts: number[];
      npcGifts: number;
      npcGiftAt: number;
      mastered: boolean;
    };
  }
  interface World {
    /**
     * `champion`: id of the arena's champion; `restsUntil`: end of his pause in ms; `opened`: events opened by an
     * operator.
     */
    temple: { champion: string; restsUntil: number; opened: Partial<Record<TemplePart, number>> };
  }
}

export const MAP = 30_001;
const QUESTIONS = 3;
const BLESSING = 1;
/** Id of the robot that is the first champion. */
const ROBOT = '4';

/**
 * Builds new arrays and objects on each call, so that players never share a `gifts` list or a
 * `counts` object.
 */
export const freshDay = (): Player['temple'] => ({
  counts: {},
  fired: [0, 0],
  gifts: [],
  npcGifts: 0,
  npcGiftAt: 0,
  mastered: false,
});

export const freshWorld = () => ({ champion: ROBOT, restsUntil: 0, opened: {} });

export const worldOf = ({ server, worldId }: WorldContext) => server.worlds.get(worldId)!.temple;

export const baseOf = ({ tables }: WorldContext) => tables.TempleBaseConfig!;

/** Players on the square. */
export const visitors = ({ playing }: WorldContext): Player[] => playing.filter(({ map }) => map.mapId === MAP);

export const mayEnter = ({ unlock }: Player): boolean => unlock.unlocked.includes(System.Temple);

// ---- events

export const PARTS = Object.keys(schedule).map(Number) as TemplePart[];

export function arenaOf(context: WorldContext): ArenaInfo {
  const { champion, restsUntil } = worldOf(context);
  // If the champion is no player, or no record is found for him, `showInfo` is left out of the
  // answer entirely.
  const holder = isPlayer(champion) ? anybody(context.server, champion) : undefined;
  return {
    buffId: BLESSING,
    playerId: champion,
    nextFightTime: restsUntil,
    ...(holder && { showInfo: looksOf(context.server, holder) as never }),
  };
}

/** Opening times of an event: those set by an operator, or else the planned ones. */
export function openingOf(context: WorldContext, part: TemplePart): Opening {
  const { now } = context;
  const planned = schedule[part]!(now);
  const until = worldOf(context).opened[part] ?? 0;
  // An operator's entry counts only while the planned state is 0 and its time is still ahead. With
  // `now` at 1000, an entry of 5000 gives state 1 until 5000, but an entry of 1000 leaves the
  // plan. Any other planned state wins over the entry.
  return !planned.state && until > now ? { state: 1, endTime: until } : planned;
}

export function statusOf(context: WorldContext, part: TemplePart): PartStatus {
  const opening = openingOf(context, part);
  const status = { id: part, ...opening };
  if (part === TemplePart.Arena) return { ...status, extra: arenaOf(context) };
  if (part !== TemplePart.Guess) return status;
  // The result is looked up only in state 2. Before that, -1 goes out in its place.
  const fightResult = opening.state === 2 ? resultOf(context).win : -1;
  return { ...status, extra: { robotId: pairOf(context), fightResult, count: countsOf(context) } };
}

/** Data of an event for this player. */
export function infoOf(context: Context, part: TemplePart): object {
  const { temple } = context.player;
  if (part === TemplePart.Tasks) return tasksOf(context);
  if (part === TemplePart.Firework) return { fireworkCount: temple.fired[0] };
  if (part === TemplePart.FestivalFirework) return { fireworkCount: temple.fired[1] };
  if (part === TemplePart.FestivalGift) return { gifts: temple.gifts };
  if (part !== TemplePart.Guess) return {};
  const bet = betOf(context, context.player.id);
  // Without a bet the side is -1, because 0 can be a real side, which `??` keeps.
  return { side: bet?.side ?? -1, guessId: bet?.option ?? 0, round: 0 } satisfies GuessInfo;
}

export const tellInfo = (context: Context, part: TemplePart): void =>
  context.push('templeInfo', { id: part, info: infoOf(context, part) });

// ---- tasks

const taskOf = ({ player }: Context, { id, content }: TaskRow): TempleTask => ({
  id,
  count: player.temple.counts[id] ?? 0,
  ...(content === TaskContent.Quiz && { records: player.temple.questions ?? [] }),
});

const tasksOf = (context: Context): TasksInfo => ({
  taskInfos: records(context.tables.TempleTaskConfig).map((row) => taskOf(context, row)),
  randomRewardCount: context.player.temple.npcGifts,
});

/** Adds an action to today's task counts and rewards the tasks that it completes. */
export function progress(context: Context, content: TaskContent): void {
  const { counts } = context.player.temple;
  // `index` is the row's position in the whole table, so it also counts the rows skipped below.
  for (const [index, row] of records(context.tables.TempleTaskConfig).entries()) {
    const before = counts[row.id] ?? 0;
    // A negative `times` sets no limit: such a task counts on and never reaches its reward. With
    // `times` 3, the third action raises 2 to 3 and pays; a fourth finds 3 and is skipped, so
    // nothing is paid twice.
    if (row.content !== content || (row.times >= 0 && before >= row.times)) continue;
    counts[row.id] = before + 1;
    const rewards = before + 1 === row.times ? give(context, row.rewards) : undefined;
    context.push('templeTask', { index, taskInfo: taskOf(context, row), ...(rewards && { rewards }) });
  }
}

export function newQuestions({ tables, random }: Context): number[] {
  const left = records(tables.TempleQuestionConfig).map(({ id }) => id);
  const count = Math.min(QUESTIONS, left.length);
  // Each draw removes its id, so no question comes twice. With 10 ids and `random()` at 0.5, the
  // first draw takes index 5 and the second, of 9 left, index 4.
  return Array.from({ length: count }, () => left.splice(Math.floor(random() * left.length), 1)[0]);
}
