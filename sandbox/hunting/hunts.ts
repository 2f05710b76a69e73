import type { Hunt } from '../../src/guild/hunting/messages';
import { dueThresholds } from '../../src/guild/hunting/rules';
import { changed, type Guild, guildsOf, listeners } from '../alliance/guilds';
import type { Context, WorldContext } from '../core/Context';
import { DAY, dayOf, startOfDay } from '../core/days';
import { sendLetter } from '../mail';

declare module '../alliance/guilds' {
  interface Guild {
    /** The hunt of one day. Kept until all unclaimed rewards are sent. */
    hunt?: {
      day: number;
      damage: number;
      /** Number of fights by member. */
      fights: Record<string, number>;
      assists: string[];
      log: Hunt['log'];
    };
  }
}

declare module '../core/records' {
  interface Player {
    /** The player's part in a day's hunt: the guild for which he last fought, and the claimed thresholds. */
    hunting: { day: number; guild: number; count: number; assists: number; claimed: number[] };
  }
}

/** Number of fights in the list. */
const MOST_LINES = 30;

export function huntOf({ now }: WorldContext, { hunt }: Guild): NonNullable<Guild['hunt']> {
  const day = dayOf(now);
  return hunt?.day === day ? hunt : { day, damage: 0, fights: {}, assists: [], log: [] };
}

/** The player's part today, in any guild. */
export function ownPart({ player, now }: Context): Context['player']['hunting'] {
  const day = dayOf(now);
  return player.hunting.day === day ? player.hunting : { day, guild: 0, count: 0, assists: 0, claimed: [] };
}

/** The hunt as a member sees it. */
export function stateOf(context: Context, guild: Guild): Hunt {
  const { damage, assists, log } = huntOf(context, guild);
  const { count, claimed, guild: last } = ownPart(context);
  const hasMoved = !!last && last !== guild.id;
  return { damage, count, claimed, hasMoved, assists, log, end: startOfDay(context.now) + DAY };
}

/** Changes today's hunt. */
export function changeHunt(
  context: WorldContext,
  guild: Guild,
  change: (hunt: NonNullable<Guild['hunt']>) => void,
): void {
  const hunt = structuredClone(huntOf(context, guild));
  change(hunt);
  hunt.log = hunt.log.slice(-MOST_LINES);
  changed(context, guild).hunt = hunt;
}

/** Sends the state to the guild's online members, except the player `but`. */
export function tellOthers(context: WorldContext, guild: Guild, but = ''): void {
  const { damage, assists, log } = huntOf(context, guild);
  const others = listeners(context, guild).filter(({ id }) => id !== but);
  context.tell(others, 'guildBossChange', { damage, assists, log });
}

/** Sends unclaimed rewards of past days by mail. */
export function payForgotten(context: WorldContext): void {
  const today = dayOf(context.now);
  for (const guild of guildsOf(context)) {
    const { hunt, id, members } = guild;
    if (!hunt || hunt.day === today) continue;
    for (const { playerid } of members) {
      const player = context.server.players.get(playerid);
      if (player?.hunting.day !== hunt.day) continue;
      const { count, claimed, guild: last } = player.hunting;
      const due = dueThresholds({ damage: hunt.damage, count, claimed, hasMoved: last !== id }, context.tables);
      const goods = due.flatMap(({ rewards }) => rewards);
      const text = '道友：\n\n    昨日狩猎收获颇丰，你还有奖励未领，特此奉上。';
      if (goods.length) sendLetter(context.of(player), { title: '狩猎奖励', text, goods });
    }
    delete changed(context, guild).hunt;
  }
}
