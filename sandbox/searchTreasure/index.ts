import { SeededRandom } from '../../src/core/random/SeededRandom';
import { allows, type Board, isCleared, layOut, play } from '../../src/modes/searchTreasure/board';
import { levelOf, mapOfDay } from '../../src/modes/searchTreasure/rules';
import { MiniGame } from '../../src/modes/temple/messages';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, list, whole } from '../core/fields';
import { type MiniGameRules, type OpenRun, spendTime } from '../temple/miniGames';

declare module '../core/records' {
  interface Player {
    /** The last day on which the player was rewarded for a treasure. */
    treasureDay?: number;
  }
}

/** A run as stored between reports: the moves lead to the state of the board. */
interface Search {
  mapId: number;
  seed: number;
  /** Number of the last accepted report. */
  sync: number;
  opers: number[];
  isCleared: boolean;
}

const [MOST_MOVES, MOST_ID] = [500, 1_000_000];
/** Minimum average time in ms for a move. */
const FASTEST = 150;
const impossible = (): never => {
  throw new Refusal({ result: 1 });
};
/** Refuses a report that arrived before its predecessor. The client sends both again. */
const early = (): never => {
  throw new Refusal({ result: 2 });
};

function check(context: Context, run: OpenRun, progress: Record<string, unknown>): void {
  const { tables } = context;
  const search = run.extra as unknown as Search;
  const sync = whole(progress.sync, 1, MOST_ID);
  // The reply to this report was lost.
  if (sync <= search.sync) return;
  if (sync > search.sync + 1) early();
  const level = levelOf(tables, search.mapId) ?? impossible();
  const random = new SeededRandom(search.seed);
  const board: Board = layOut(level, random, search.seed);
  for (const oper of search.opers) play(board, oper, level, random);
  const opers = [...search.opers];
  const moves = list(progress.move, MOST_MOVES);
  spendTime(context, run, FASTEST * moves.length);
  for (const entry of moves) {
    const { _id, type } = fieldsOf(entry);
    const code = whole(_id, -MOST_ID, MOST_ID);
    const face = (board.mainBlocks[code] ?? board.blankBlocks[code])?.type ?? -1;
    if (!allows(board, code, tables.CuriosGameBaseConfig!) || type !== face) impossible();
    play(board, code, level, random);
    opers.push(code);
  }
  Object.assign(search, { sync, opers, isCleared: isCleared(board, level) });
}

const rules: MiniGameRules = {
  start: ({ server, player, tables, now }) => ({
    mapId: mapOfDay(tables, server.today(server.worldOf(player)).serverRunDay),
    sync: 0,
    seed: now,
    opers: [],
    isCleared: false,
  }),
  check: (context, run, progress) => void check(context, run, progress),
  score: ({ extra }) => Number(extra.isCleared),
  rewards({ player, now, tables }, { extra }, score) {
    const today = dayOf(now);
    if (!score || player.treasureDay === today) return [];
    player.treasureDay = today;
    return tables.CuriosGameLevelConfig?.[Number(extra.mapId)]?.rewards ?? [];
  },
  rewardDay: ({ treasureDay }) => treasureDay,
  ranksSum: true,
  scoreAt: (level) => Math.floor(level / 4),
};

/** The treasure hunt. The server replays all moves. */
export const searchTreasure: Feature = { miniGames: { [MiniGame.SearchTreasure]: rules } };
