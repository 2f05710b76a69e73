import type { ActivityRow } from '../../src/activity/base/tables';
import { records } from '../../src/core/config/rows';
import type { Run } from '../activity/Kind';
import { endTurn } from '../activity/runs';
import { GRACE, type Turn } from '../activity/schedule';
import type { Context } from '../core/Context';
import { DAY, startOfDay } from '../core/days';

/** Time of a player's return, and number of days absent. */
export interface Comeback {
  start: number;
  missed: number;
}

declare module '../core/records' {
  interface Player {
    returning: {
      /** Day of the last visit. */
      lastDay: number;
      /** By activity id: the return that started it. */
      since: Record<number, Comeback>;
      /** World chosen for a new start. */
      movedTo?: number;
      /** The player has come from another world and has claimed his welcome gift. */
      isWelcomed?: boolean;
    };
  }
}

/** Starts all events for a player who returns after `missed` days. */
export function startReturnEvents(context: Context, missed: number): void {
  const { player, now, tables } = context;
  const rows = records(tables.ActivityConfig);
  for (const { id, onReturn } of rows) {
    if (!onReturn || missed < onReturn.missed) continue;
    endTurn(context, id);
    player.returning.since[id] = { start: startOfDay(now), missed };
  }
}

/** Time of an event that runs individually from the day of the player's return. */
export function ownTurn({ player, now }: Context, { id, onReturn }: ActivityRow): Turn | undefined {
  const comeback = player.returning.since[id];
  if (!comeback || !onReturn) return undefined;
  const end = comeback.start + onReturn.days * DAY;
  return now < end + GRACE ? { start: comeback.start, end } : undefined;
}

/** Days absent. If a GM command started the event for everyone, uses the shortest absence. */
export const missedIn = ({ context, row, turn }: Run): number => {
  const comeback = context.player.returning.since[row.id];
  return comeback?.start === turn.start ? comeback.missed : (row.onReturn?.missed ?? 1);
};
