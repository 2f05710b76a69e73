import { type ActivityRow, taskListOf } from '../../src/activity/base/tables';
import { records } from '../../src/core/config/rows';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { give, type Stack } from '../items/counts';
import { endTasks } from '../tasks';
import { conditionsHold } from '../unlock';
import { kindOf, type Progress, type Run } from './Kind';
import { GRACE, type Turn, turnOf } from './schedule';

declare module '../core/records' {
  interface Player {
    /** By activity id. */
    activities: Record<number, Progress>;
  }
  interface World {
    /** Runs set by a GM command. They override the calendar until they are released. */
    turns?: Record<number, Turn>;
  }
}

const rowsOf = ({ tables }: Context) => records(tables.ActivityConfig);

function currentTurn(context: Context, row: ActivityRow): Turn | undefined {
  const { server, player, now } = context;
  const { id, when, activityType } = row;
  const world = server.worldOf(player);
  const byHand = world.turns?.[id];
  if (byHand) return now < byHand.end + GRACE ? byHand : undefined;
  const kind = kindOf(activityType);
  if (kind?.turn) return kind.turn(context, row);
  return turnOf(when, world.openedAt, now);
}

/** Handles the end of a run. Returns false if this was already done. */
export function endTime(run: Run): boolean {
  const { progress, turn } = run;
  if (progress.knownEnd === turn.end) return false;
  progress.knownEnd = turn.end;
  kindOf(run.row.activityType)?.over?.(run);
  return true;
}

/** Ends the player's participation in a run. */
export function endTurn(context: Context, id: number): void {
  const { activities } = context.player;
  const row = context.row('ActivityConfig', id);
  const progress = activities[id];
  if (row && progress) {
    const run = { context, row, turn: { start: progress.startTime, end: progress.endTime }, progress };
    endTime(run);
    kindOf(row.activityType)?.ended?.(run);
  }
  delete activities[id];
  endTasks(context, taskListOf(id));
}

/** The player's progress in an activity. Starts a new one for each run. */
function runOf(context: Context, row: ActivityRow): Run | undefined {
  const turn = currentTurn(context, row);
  const kind = kindOf(row.activityType);
  if (!turn || !kind) return undefined;
  const { activities } = context.player;
  const known = activities[row.id];
  if (known?.startTime === turn.start) return { context, row, turn, progress: known };
  const progress: Progress = {
    startTime: turn.start,
    endTime: turn.end,
    score: 0,
    record: 0,
    recordList: [],
    records: {},
    buyRecords: {},
    extra: undefined,
    boughtAt: {},
    firstDay: dayOf(context.now),
  };
  const run = { context, row, turn, progress };
  endTurn(context, row.id);
  activities[row.id] = Object.assign(progress, kind.start?.(run));
  return run;
}

/** All current runs, including finished ones in which points can still be spent. */
export const runs = (context: Context): Run[] =>
  rowsOf(context).flatMap((row) => {
    const run = runOf(context, row);
    return run ? [run] : [];
  });

/** Runs that the player has already joined. Read-only: starts and ends nothing. */
export const begunRuns = (context: Context): Run[] =>
  Object.entries(context.player.activities).flatMap(([id, progress]) => {
    const row = context.row('ActivityConfig', id);
    const turn = row && currentTurn(context, row);
    return turn?.start === progress.startTime ? [{ context, row: row!, turn, progress }] : [];
  });

export const runById = (context: Context, id: number): Run | undefined => {
  const row = context.row('ActivityConfig', id);
  return row && runOf(context, row);
};

/** Whether the player has reached the activity. Before that, he has a progress, too. */
export const takesPart = ({ context, row }: Run): boolean => conditionsHold(context, row.conditions);

/** Whether the activity is running and the player meets its conditions. */
export const isOpen = (run: Run): boolean => run.context.now < run.turn.end && takesPart(run);

/** Whether an activity of this kind is open to the player now. */
export const isRunning = (context: Context, type: number): boolean =>
  begunRuns(context).some((run) => run.row.activityType === type && isOpen(run));

/** Data of an activity for the client. */
export function recordOf(run: Run) {
  run.progress.toldEnd = run.progress.endTime = run.turn.end;
  const { boughtAt, firstDay, toldEnd, knownEnd, isPlaced, ...kept } = run.progress;
  return { ...kept, id: run.row.id, ...kindOf(run.row.activityType)!.record?.(run) };
}

/** Sends the player his progress and the rewards just received. */
export function tell(run: Run, won: readonly Stack[] = []): void {
  const rewardInfo = give(run.context, won);
  run.context.push('activity', { data: recordOf(run), ...(won.length && { rewardInfo }), ...run.more });
}
