import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { Right } from '../../src/guild/alliance/rules';
import { dueMilestones, GUILD_POINTS, GUILD_TASKS, milestonesOf } from '../../src/guild/daily/rules';
import { mergeStacks } from '../../src/ui/rows';
import { sendRewardsOf } from '../activity/taskLetters';
import { eveningOf, momentOf } from '../alliance/days';
import {
  changed,
  type Guild,
  guildOf,
  guildsOf,
  listeners,
  playedOn,
  residentsOf,
  withRight,
} from '../alliance/guilds';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { give, type Stack } from '../items/counts';
import { sendLetter } from '../mail';
import { endTasks } from '../tasks';

declare module '../alliance/guilds' {
  interface Guild {
    /** Points of the guild on a day. `deeds` counts the actions of its bots. */
    effort?: { day: number; points: number; deeds: Record<string, number> };
    /** Blessing of the temple. */
    buff?: { id: number; end: number };
  }
}

declare module '../core/records' {
  interface Player {
    /** Claimed milestones on a day. */
    guildDay: { day: number; taken: number[] };
  }
}

/** Bots: actions per day, points per action, and id of the first action for `momentOf`. */
const [DEEDS, WORTH, FIRST_DEED] = [6, 12, 30];
const HOUR = 3_600_000;

function effortOf({ now }: Pick<WorldContext, 'now'>, { effort }: Guild): NonNullable<Guild['effort']> {
  const day = dayOf(now);
  return effort?.day === day ? effort : { day, points: 0, deeds: {} };
}

const takenBy = ({ player, now }: Context): number[] =>
  player.guildDay.day === dayOf(now) ? player.guildDay.taken : [];

const tell = (context: Context, guild: Guild): void =>
  context.push('guildPoints', { points: effortOf(context, guild).points, taken: takenBy(context) });

function tellAll(context: WorldContext, guild: Guild): void {
  for (const player of listeners(context, guild)) tell(context.of(player), guild);
}

/** Adds the points of bots whose time has come. Returns whether there were any, or a day begins. */
function work(context: WorldContext, guild: Guild, now = context.now): boolean {
  const { day, points, deeds } = effortOf({ now }, guild);
  const done = residentsOf(context, guild).map(({ id }): [id: string, count: number] => {
    const moments = Array.from({ length: DEEDS }, (_, i) => momentOf(now, id, FIRST_DEED + i));
    return [id, moments.filter((moment) => moment <= now).length];
  });
  const news = done.reduce((sum, [id, count]) => sum + Math.max(0, count - (deeds[id] ?? 0)), 0);
  if (!news && guild.effort?.day === day) return false;
  changed(context, guild).effort = {
    day,
    points: points + news * WORTH,
    deeds: { ...deeds, ...Object.fromEntries(done) },
  };
  return true;
}

function welcome(context: Context, guild: Guild): void {
  work(context, guild);
  tell(context, guild);
  context.push('guildTempleBuff', guild.buff ?? { id: 0, end: 0 });
}

const rewardsOf = ({ tables }: WorldContext, due: readonly number[]): Stack[] =>
  milestonesOf(tables).flatMap(([points, rewards]) => (due.includes(points) ? rewards : []));

/** Claims the milestones that are reached. */
function take(context: Context, guild: Guild, wanted?: readonly number[]): Stack[] {
  const before = takenBy(context);
  const due = dueMilestones(context.tables, effortOf(context, guild).points, before).filter(
    (one) => wanted?.includes(one) ?? true,
  );
  context.player.guildDay = { day: dayOf(context.now), taken: [...before, ...due] };
  return rewardsOf(context, due);
}

/** Sends unclaimed milestones of a past day by mail, to members who played on that day. */
function payForgotten(context: WorldContext): void {
  const today = dayOf(context.now);
  for (const guild of guildsOf(context)) {
    if (!guild.effort || guild.effort.day === today) continue;
    // Bots also work while no member is online.
    work(context, guild, eveningOf(guild.effort.day));
    const effort = changed(context, guild).effort!;
    for (const one of playedOn(context, guild, effort.day)) {
      const { day, taken } = one.player.guildDay;
      const due = dueMilestones(context.tables, effort.points, day === effort.day ? taken : []);
      const text = '道友：\n\n    昨日全盟勤于盟务，你还有奖励未领，特此奉上。';
      if (due.length) sendLetter(one, { title: '盟务奖励', text, goods: mergeStacks(rewardsOf(context, due)) });
    }
    delete changed(context, guild).effort;
  }
}

/** The temple blesses a guild for a while. */
export function blessFromTemple(context: WorldContext, guild: Guild, buff: { id: number; end: number }): void {
  changed(context, guild).buff = buff;
  context.tell(listeners(context, guild), 'guildTempleBuff', buff);
}

/** Daily guild tasks, and milestones for the points of all members. */
export const daily: Feature = {
  prepare(player) {
    player.guildDay ??= { day: 0, taken: [] };
  },
  entered(context) {
    const guild = guildOf(context, context.player.id);
    if (guild) welcome(context, guild);
  },
  joinedGuild: welcome,
  leavesGuild: take,
  seasons: payForgotten,
  newDay(context) {
    sendRewardsOf(context, GUILD_TASKS, '仙盟任务奖励');
    endTasks(context, GUILD_TASKS);
    const guild = guildOf(context, context.player.id);
    if (guild) tell(context, guild);
    return undefined;
  },
  tickWorld(context) {
    for (const guild of guildsOf(context))
      if (listeners(context, guild).length && work(context, guild)) tellAll(context, guild);
  },
  /** Only guild members get these tasks. Those already started remain after leaving. */
  tasks(context): Record<number, number[]> {
    const { player, tables } = context;
    if (!player.unlock.unlocked.includes(System.Guild) || !guildOf(context, player.id)) return {};
    const rows = records(tables.TaskConfig);
    return { [GUILD_TASKS]: rows.filter(({ type }) => type === GUILD_TASKS).map(({ id }) => id) };
  },
  arrivals: {
    [GUILD_POINTS](context, id, count) {
      const guild = guildOf(context, context.player.id);
      if (guild) {
        const effort = effortOf(context, guild);
        changed(context, guild).effort = { ...effort, points: effort.points + count };
        tellAll(context, guild);
      }
      return { items: [{ id, count }] };
    },
  },
  requests: {
    guildMilestones(context, fields) {
      const guild = withRight(context, Right.Leave);
      const goods = take(context, guild, ids(fields.points));
      if (!goods.length) throw new Refusal('还不能领取');
      return { taken: takenBy(context), rewardInfo: give(context, goods) };
    },
  },
  gm: {
    /** GM command: gives the player's guild the temple blessing for some hours: "templeBuff 2". */
    templeBuff(context, hours = '1') {
      const guild = withRight(context, Right.Leave);
      blessFromTemple(context, guild, { id: 1, end: context.now + whole(Number(hours), 0, 1000) * HOUR });
    },
  },
};
