import type { WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import type { Player } from '../core/records';
import { bandOf } from '../core/seasons';
import type { Stack } from '../items/counts';
import { sendLetter } from '../mail';

declare module '../core/records' {
  interface World {
    /** Ranking → day of the last payment of its rewards. */
    placesPaid?: Record<string, number>;
  }
}

type PlaceRow = { rankMin: number; rankMax: number; rewards: Stack[] } | undefined;

export interface PaidPlaces {
  ladder: string;
  /** Name of the ladder in its mails. */
  called: string;
  day?: Record<number, PlaceRow>;
  week?: Record<number, PlaceRow>;
  rankOf(id: string): number | undefined;
}

/** Maximum number of missed days to pay after the server was off. */
const MOST_DAYS = 7;
/** Days of absence after which a player gets no more rewards for his rank. Nobody would attack him to take it away. */
const MOST_ABSENT = 30;
/** Whether a player gets no rank rewards. `today` is the last day on which the server ran, so that its pauses do not count as absence. */
export const isAbsent = ({ day }: Pick<Player, 'day'>, today: number): boolean => today - day > MOST_ABSENT;
/** Day 0 was a Thursday. */
export const weekOf = (day: number): number => Math.floor((day + 3) / 7);

/**
 * Sends rank rewards by mail for each finished day and week. Call it in the feature's `seasons`, so that later changes of ranks do not
 * count.
 */
export function payPlaces(context: WorldContext, { ladder, called, day = {}, week = {}, rankOf }: PaidPlaces): void {
  const { server, worldId, now } = context;
  const today = dayOf(now);
  const paid = server.worlds.get(worldId)!.placesPaid?.[ladder];
  if (paid === today) return;
  const { world } = context;
  world.placesPaid = { ...world.placesPaid, [ladder]: today };
  if (paid === undefined || paid > today) return;
  const days = Math.min(MOST_DAYS, today - paid);
  const isWeekOver = weekOf(today) > weekOf(paid);
  for (const player of server.playersOf(world)) {
    const rank = (player.account && !isAbsent(player, paid + 1) && rankOf(player.id)) || 0;
    const pay = (table: typeof day, period: string): void => {
      const row = bandOf(table, rank);
      const text = `${period}结算时，你在${called}排名第${rank}，特此奖励。`;
      if (row) sendLetter(context.of(player), { title: `${called}${period}奖励`, text, goods: row.rewards });
    };
    if (!rank) continue;
    for (let i = 0; i < days; i++) pay(day, '每日');
    if (isWeekOver) pay(week, '每周');
  }
}
