import type { Blessing } from '../../src/guild/support/messages';
import { blessingsNeeded } from '../../src/guild/support/rules';
import { eveningOf, momentOf } from '../alliance/days';
import { changed, type Guild, guildsOf, listeners, playedOn, residentsOf } from '../alliance/guilds';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import { Refusal } from '../core/Feature';
import { give, type Reward, type Stack } from '../items/counts';
import { sendLetter } from '../mail';

declare module '../alliance/guilds' {
  interface Guild {
    /** Blessings of the guild on a day, and its size at the first one. `by` contains a player's id once per blessing. */
    blessing?: { day: number; level: number; members?: number; by: string[] };
  }
}

declare module '../core/records' {
  interface Player {
    blessing: { day: number; count: number; claimed: boolean };
  }
}

/** Id for `momentOf` of a bot's first blessing. */
const FIRST_DEED = 10;

const most = (context: WorldContext): number => context.tables.GuildBaseConfig?.blessCount ?? 0;

/** Members who join later do not make the blessing harder, and those who leave do not make it impossible. */
function blessingOn(day: number, { blessing, level, members }: Guild): NonNullable<Guild['blessing']> {
  const known = blessing?.day === day ? blessing : { day, level, by: [] };
  return { ...known, members: Math.min(known.members ?? members.length, members.length) };
}

const todays = ({ now }: WorldContext, guild: Guild) => blessingOn(dayOf(now), guild);

function isFull({ tables, now }: WorldContext, guild: Guild, day = dayOf(now)): boolean {
  const blessing = blessingOn(day, guild);
  return blessing.by.length >= blessingsNeeded(tables, blessing);
}

/** The player's blessings today, in any guild. */
function own({ player, now }: Context): Context['player']['blessing'] {
  const day = dayOf(now);
  return player.blessing?.day === day ? player.blessing : { day, count: 0, claimed: false };
}

export function stateOf(context: Context, guild: Guild): Blessing {
  const { level, members, by } = todays(context, guild);
  const { count, claimed } = own(context);
  return { level, members, value: by.length, count, list: [...new Set(by)], claimed };
}

/** Sends the current progress to all members. */
const tellAll = (context: WorldContext, guild: Guild): void => {
  for (const player of listeners(context, guild)) {
    const his = context.of(player);
    his.push('guildBlessing', stateOf(his, guild));
  }
};

export function bless(context: Context, guild: Guild): void {
  const today = own(context);
  // The blessing became complete unnoticed, because a member has left.
  if (isFull(context, guild)) {
    context.push('guildBlessing', stateOf(context, guild));
    return;
  }
  if (today.count >= most(context)) throw new Refusal('今日赐福次数已用完');
  context.player.blessing = { ...today, count: today.count + 1 };
  const all = todays(context, guild);
  changed(context, guild).blessing = { ...all, by: [...all.by, context.player.id] };
  tellAll(context, guild);
}

/** Claims the reward of the blessing, once a day. */
export function takeDue(context: Context, guild: Guild): readonly Stack[] {
  const today = own(context);
  if (!isFull(context, guild) || today.claimed) return [];
  context.player.blessing = { ...today, claimed: true };
  return context.tables.GuildBaseConfig?.blessRewards ?? [];
}

export function claim(context: Context, guild: Guild): Reward {
  const goods = takeDue(context, guild);
  if (!goods.length) throw new Refusal('还不能领取');
  context.push('guildBlessing', stateOf(context, guild));
  return give(context, goods);
}

/** Sends the unclaimed reward of a past day by mail, to members who played on that day. */
export function payForgotten(context: WorldContext): void {
  const today = dayOf(context.now);
  for (const guild of guildsOf(context)) {
    if (!guild.blessing || guild.blessing.day === today) continue;
    // Bots also bless while no member is online.
    blessByThemselves(context, guild, false, eveningOf(guild.blessing.day));
    const blessing = changed(context, guild).blessing!;
    const isDue = ({ player: { blessing: own } }: Context) => own.day !== blessing.day || !own.claimed;
    const goods = context.tables.GuildBaseConfig?.blessRewards ?? [];
    const text = '道友：\n\n    昨日全盟赐福圆满，你还有奖励未领，特此奉上。';
    if (goods.length && isFull(context, guild, blessing.day))
      for (const one of playedOn(context, guild, blessing.day).filter(isDue))
        sendLetter(one, { title: '赐福奖励', text, goods });
    delete changed(context, guild).blessing;
  }
}

/** Lets bots bless at their hours. `isTold` false sends no messages, for guilds without online players. */
export function blessByThemselves(context: WorldContext, guild: Guild, isTold = true, now = context.now): void {
  const day = dayOf(now);
  const blessing = blessingOn(day, guild);
  const due = residentsOf(context, guild).flatMap(({ id }) => {
    const done = blessing.by.filter((one) => one === id).length;
    const moments = Array.from({ length: most(context) }, (_, i) => momentOf(now, id, FIRST_DEED + i));
    return moments
      .filter((moment) => moment <= now)
      .slice(done)
      .map(() => id);
  });
  const missing = Math.max(0, blessingsNeeded(context.tables, blessing) - blessing.by.length);
  const by = [...blessing.by, ...due.slice(0, missing)];
  if (by.length > blessing.by.length) changed(context, guild).blessing = { ...blessing, by };
  // Creates the record of the day if there is none yet. It fixes the level of the guild. The first blessing fixes the number of members.
  else if (guild.blessing?.day !== day) changed(context, guild).blessing = { day, level: guild.level, by };
  else return;
  if (isTold) tellAll(context, guild);
}
