/*
 * Runs the flying mini game piece by piece: `start` opens a run on an unlocked mount, and `check`
 * replays the arithmetic of each report before accepting it. A report is matched to the run's
 * counter, its pipes and props are compared with the piece's tables, and the resulting points must
 * lead exactly to the reported total. The run changes after these checks, and its new level and
 * counter decide which report is accepted next.
 */
import type { Tables } from '../../src/core/config/rows';
import type { PassRecord } from '../../src/modes/flappyMan/messages';
import { levelAfter, pieceOf, pointsOf } from '../../src/modes/flappyMan/rules';
import { MiniGame } from '../../src/modes/temple/messages';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, list, whole } from '../core/fields';
import { type OpenRun, spendTime } from '../temple/miniGames';

const IMPOSSIBLE = { result: 1 };
const FARTHEST = 5000;

/** Reads what the player has passed. Each pipe and prop of the piece can occur once. */
function passedIn(tables: Tables, level: number, told: unknown): PassRecord[] {
  // Type 0 means a pipe and other types mean a prop, so the type selects which of the two lists
  // `index` points into.
  const { piece, prop } = pieceOf(tables, level);
  const seen = new Set<string>();
  return list(told, piece.length + prop.length).map((entry) => {
    const fields = fieldsOf(entry);
    const type = whole(fields.type, 0, 100);
    const index = whole(fields.index, 0, (type ? prop : piece).length - 1);
    const key = `${type ? 1 : 0}/${index}`;
    if (seen.has(key) || (type && prop[index].type !== type)) throw new Refusal(IMPOSSIBLE);
    seen.add(key);
    // A missing or implausible height becomes 0 instead of refusing the whole report.
    return { type, index, y: typeof fields.y === 'number' && Math.abs(fields.y) < FARTHEST ? fields.y : 0 };
  });
}

function collectedIn(tables: Tables, level: number, told: unknown): Record<number, number> {
  const { prop } = pieceOf(tables, level);
  const counts = Object.entries(fieldsOf(told)).map(([type, count]): [number, number] => {
    // The piece's own props set the limit: with three props of a type, a count of four is out of
    // range, and a type that does not occur allows just 0.
    const most = prop.filter((one) => one.type === Number(type)).length;
    return [Number(type), whole(count, 0, most)];
  });
  return Object.fromEntries(counts);
}

/** Minimum time in ms of a flight to the farthest pipe. Props can double the speed. */
function flightTime(tables: Tables, { level, extra }: OpenRun, passed: readonly PassRecord[]): number {
  // Props are left out of the distance, and with no pipe passed the time is 0. For a farthest pipe
  // at 6000, base speed 200 and multiple 1.5, the result is 1000 * 6000 / (2 * 300) = 10000 ms.
  const { piece } = pieceOf(tables, level);
  const far = Math.max(0, ...passed.flatMap(({ type, index }) => (type ? [] : piece[index].x)));
  const speed =
    tables.FlappyManBaseConfig!.baseSpeed * tables.FlappyManMountConfig![Number(extra.mount)]!.speedMultiple;
  return (1000 * far) / (2 * speed);
}

/** The flyer: the server counts the points of each piece itself. */
export const flappyMan: Feature = {
  miniGames: {
    [MiniGame.FlappyMan]: {
      start({ player, tables }, _level, mount) {
        const row = tables.FlappyManMountConfig?.[mount];
        // `unlock` is compared with the player's best score in this game, which counts as 0 before
        // a first result.
        if (!row || row.unlock > (player.miniGames.best[MiniGame.FlappyMan] ?? 0)) throw new Refusal('还没有解锁');
        return { mount, level: 1, totalLevel: 1, piece: 0, score: 0 };
      },
      check(context, run, report) {
        const { tables } = context;
        const { extra } = run;
        const level = Number(run.level);
        // The answer to this report was lost, and the player has sent it again.
        if (report.totalLevel === Number(extra.totalLevel) - 1 && report.score === extra.score) return undefined;
        // Has to follow the test for a repeated report, whose counter is one behind and would be
        // refused here.
        if (report.totalLevel !== extra.totalLevel || report.level !== level) throw new Refusal(IMPOSSIBLE);
        const passed = passedIn(tables, level, report.progress);
        spendTime(context, run, flightTime(tables, run, passed));
        const gain = pointsOf(tables, level, passed, collectedIn(tables, level, report.item));
        // The client reports the running total, not the gain: after 120 points, a piece worth 15
        // must be reported as 135.
        if (report.score !== Number(extra.score) + gain) throw new Refusal(IMPOSSIBLE);
        run.level = levelAfter(tables, level);
        // Advancing the counter together with the score is what lets a repeat be recognised and
        // not counted twice.
        Object.assign(extra, { score: report.score, totalLevel: Number(extra.totalLevel) + 1 });
        return undefined;
      },
      score: ({ extra }) => Number(extra.score),
      scoreAt: (level) => 20 + 5 * level,
    },
  },
};
