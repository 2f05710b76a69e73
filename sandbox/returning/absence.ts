import type { ActivityRow } from '../../src/activity/base/tables';
import { records } from '../../src/core/config/rows';
import type { Run } from '../activity/Kind';
import { endTurn } from '../activity/runs';
import { GRACE, type Turn } from '../activity/schedule';
import type { Context } from '../core/Context';
import { DAY, startOfDay } from '../core/days';

/** When a player came back, and how many days he was away. */
export interface Comeback {
  start: number;
  missed: number;
}

declare module '../core/records' {
  interface Player {
    returning: {
      /** The last day on which he was here. */
      lastDay: number;
      /** By activity: the return that has begun it. */
      since: Record<number, Comeback>;
      /** The world that he has chosen for a new beginning. */
      movedTo?: number;
      /** He has come from another world, and has his welcome gift. */
      isWelcomed?: boolean;
    };
  }
}

/** Begins all that waits for somebody who was away for so many days. */
export function comeBack(context: Context, missed: number): void {
  const { player, now, tables } = context;
  const rows = records(tables.ActivityConfig);
  for (const { id, onReturn } of rows) {
    if (!onReturn || missed < onReturn.missed) continue;
    endTurn(context, id);
    player.returning.since[id] = { start: startOfDay(now), missed };
  }
}

/** These events run for each player alone, from the day of his return. */
export function ownTurn({ player, now }: Context, { id, onReturn }: ActivityRow): Turn | undefined {
  const comeback = player.returning.since[id];
  if (!comeback || !onReturn) return undefined;
  const end = comeback.start + onReturn.days * DAY;
  return now < end + GRACE ? { start: comeback.start, end } : undefined;
}

/** Somebody may have let the event run for all; then it counts as the shortest absence. */
export const missedIn = ({ context, row, turn }: Run): number => {
  const comeback = context.player.returning.since[row.id];
  return comeback?.start === turn.start ? comeback.missed : (row.onReturn?.missed ?? 1);
};
