import { capacity, Identity, Right } from '../../src/guild/alliance/rules';
import type { Written } from '../../src/social/chat/rules';
import { anybody, type Person, peopleOf } from '../bots/people';
import { answers, called, vague } from '../chat/talk';
import type { WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { JOINS } from './founded';
import {
  changed,
  contribute,
  enter,
  faceOf,
  type Guild,
  guildOf,
  guildsOf,
  isFull,
  leave,
  listeners,
  memberOf,
  officers,
  residentsOf,
  withdraw,
} from './guilds';
import { keep, sayIn } from './records';
import { talks, thanks, welcomes } from './talk';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const QUIET = 20 * MINUTE;
/** Maximum number of bot applications, to keep the list short. */
const MOST_WAITING = 4;
/** Number of places in a guild that bots leave to players. */
const FREE_PLACES = 3;

/** Time of the next bot actions in a guild. Not stored. */
interface Plans {
  talk: number;
  gift: number;
  newcomer: number;
}

/** A message that a bot will send soon. */
interface Thought {
  at: number;
  guild: number;
  speaker: string;
  written: Written;
}

interface Mood {
  plans: Map<number, Plans>;
  thoughts: Thought[];
}

const moods = new WeakMap<Server, Map<number, Mood>>();

function moodOf({ server, worldId }: WorldContext): Mood {
  const worlds = moods.get(server) ?? new Map<number, Mood>();
  const mood = worlds.get(worldId) ?? { plans: new Map(), thoughts: [] };
  moods.set(server, worlds.set(worldId, mood));
  return mood;
}

const after = ({ now, random }: WorldContext, least: number, most: number): number =>
  now + least + random() * (most - least);
const oneOf = <T>({ random }: WorldContext, list: readonly T[]): T | undefined =>
  list[Math.floor(random() * list.length)];

function plansOf(context: WorldContext, { id }: Guild): Plans {
  const { plans } = moodOf(context);
  const known = plans.get(id);
  if (known) return known;
  const fresh = {
    talk: after(context, 30 * SECOND, 2 * MINUTE),
    gift: after(context, 20 * SECOND, 3 * MINUTE),
    newcomer: after(context, 15 * SECOND, 40 * SECOND),
  };
  plans.set(id, fresh);
  return fresh;
}

function think(context: WorldContext, guild: Guild, speaker: string, content: string, from: number, to: number): void {
  moodOf(context).thoughts.push({ at: after(context, from, to), guild: guild.id, speaker, written: { content } });
}

const somebody = (context: WorldContext, guild: Guild, but = ''): Player | undefined =>
  oneOf(
    context,
    residentsOf(context, guild).filter(({ id }) => id !== but),
  );

/** Adds some earlier bot messages to a guild's empty chat. */
export function breakSilence(context: WorldContext, guild: Guild): void {
  const people = residentsOf(context, guild);
  if ((guild.records.findLast(({ chatinfo }) => chatinfo)?.time ?? 0) > context.now - QUIET || people.length < 3)
    return;
  let time = context.now - 9 * MINUTE;
  for (const lines of [oneOf(context, talks)!, oneOf(context, talks)!]) {
    const first = Math.floor(context.random() * people.length);
    for (const [i, content] of lines.entries()) {
      time += Math.floor((10 + context.random() * 25) * SECOND);
      keep(context, guild, people[(first + i) % people.length], { content }, time);
    }
    time += MINUTE;
  }
}

/** Adds a member and lets bots greet him. */
export function join(context: WorldContext, guild: Guild, newcomer: string): void {
  breakSilence(context, guild);
  enter(context, guild, newcomer);
  welcome(context, guild, newcomer);
}

function welcome(context: WorldContext, guild: Guild, newcomer: string): void {
  const host = somebody(context, guild, newcomer);
  const name = anybody(context.server, newcomer)?.name || '道友';
  const words = oneOf(context, welcomes)!.replace('{0}', () => name);
  if (host) think(context, guild, host.id, words, 4 * SECOND, 12 * SECOND);
}

/** Schedules a chat message of a certain bot, or of a random one. */
export function remark(context: WorldContext, guild: Guild, content: string, id?: string): void {
  const speaker = id ?? somebody(context, guild)?.id;
  if (speaker) think(context, guild, speaker, content, 4 * SECOND, 12 * SECOND);
}

/** Sometimes lets a bot thank a member for his donation. */
export function praise(context: WorldContext, guild: Guild, { id, name }: Player): void {
  const speaker = context.random() < 0.5 ? somebody(context, guild, id) : undefined;
  const words = oneOf(context, thanks)!.replace('{0}', () => name || '道友');
  if (speaker) think(context, guild, speaker.id, words, 4 * SECOND, 12 * SECOND);
}

/** Reacts to a player's message: a mentioned bot answers, others answer if they have a fitting text. */
export function hear(context: WorldContext, guild: Guild, written: Written): void {
  const people = residentsOf(context, guild);
  const meant = people.find(({ id }) => id === written.playerId);
  if (written.playerId && !meant) return;
  const known = answers.find(([heard]) => heard.test(written.content))?.[1];
  const isQuestion = /[?？吗呢]/.test(written.content);
  const words = known ?? (isQuestion ? vague : meant && called);
  const speaker = meant ?? oneOf(context, people);
  if (speaker && words) think(context, guild, speaker.id, oneOf(context, words)!, 4 * SECOND, 14 * SECOND);
}

/** Accepts applicants who meet the conditions, in guilds led by a bot. */
function admit(context: WorldContext, guild: Guild): void {
  const leader = guild.members.find(({ identity }) => identity === Identity.Leader);
  if (!leader || anybody(context.server, leader.playerid)?.account) return;
  for (const { playerid, at } of [...guild.applicants]) {
    // Vary the delay between bots.
    if (context.now < at + (8 + (at % 20)) * SECOND) continue;
    if (guildOf(context, playerid) || isFull(context, guild) || !faceOf(context, playerid))
      withdraw(context, guild, playerid);
    else join(context, guild, playerid);
  }
}

/** A random bot that could join the guild and has none. */
function stranger(context: WorldContext, { needLevel }: Guild): Person | undefined {
  const taken = new Set(
    guildsOf(context).flatMap(({ members, applicants }) => [...members, ...applicants].map(({ playerid }) => playerid)),
  );
  const people = peopleOf(context.server, context.server.worlds.get(context.worldId)!);
  return oneOf(
    context,
    people.filter(({ id, level }) => level >= Math.max(JOINS, needLevel) && !taken.has(id)),
  );
}

/** Sends applications of bots to guilds led by a player. */
export function applyTo(context: WorldContext, guild: Guild): void {
  const { members, applicants, level } = guild;
  const places = capacity(context.tables, level) - members.length - applicants.length;
  if (places <= FREE_PLACES || applicants.length >= MOST_WAITING) return;
  const person = stranger(context, guild);
  if (!person) return;
  if (guild.auto) {
    enter(context, guild, person.id);
    return;
  }
  changed(context, guild).applicants.push({ playerid: person.id, at: context.now });
  context.tell(officers(context, guild, Right.Applications), 'guildApplicant', faceOf(context, person.id)!);
}

/** Lets each bot donate once a day, at its own hour. */
function give(context: WorldContext, guild: Guild): void {
  const today = dayOf(context.now);
  const due = residentsOf(context, guild).filter(({ id }) => dayOf(memberOf(guild, id)!.givenAt) < today);
  const giver = oneOf(context, due);
  const row = context.tables.GuildDonateConfig?.[1];
  if (giver && row) contribute(context, guild, giver.id, row.exp);
}

function converse(context: WorldContext, guild: Guild): void {
  const lines = oneOf(context, talks)!;
  const people = residentsOf(context, guild);
  if (people.length < lines.length) return;
  const first = Math.floor(context.random() * people.length);
  for (const [i, content] of lines.entries())
    think(context, guild, people[(first + i) % people.length].id, content, i * 12 * SECOND, (i + 1) * 12 * SECOND);
}

/** Runs the actions of bots in all guilds. */
export function live(context: WorldContext): void {
  const { now, server } = context;
  const mood = moodOf(context);
  const due = mood.thoughts.filter(({ at }) => at <= now);
  mood.thoughts = mood.thoughts.filter(({ at }) => at > now);
  for (const { guild: id, speaker, written } of due) {
    const guild = guildsOf(context).find((one) => one.id === id);
    const player = anybody(server, speaker);
    if (guild && player && memberOf(guild, speaker)) sayIn(context, guild, player, written);
  }
  for (const guild of guildsOf(context)) {
    const plans = plansOf(context, guild);
    if (guild.applicants.length) admit(context, guild);
    if (now >= plans.gift) {
      plans.gift = after(context, 2 * MINUTE, 8 * MINUTE);
      // Remove members whose accounts were deleted.
      for (const { playerid } of [...guild.members]) if (!anybody(server, playerid)) leave(context, guild, playerid);
      give(context, guild);
    }
    // Without an online player, bots do not need to write messages.
    if (!listeners(context, guild).length) continue;
    if (now >= plans.talk) {
      plans.talk = after(context, 3 * MINUTE, 7 * MINUTE);
      converse(context, guild);
    }
    if (now >= plans.newcomer) {
      plans.newcomer = after(context, 2 * MINUTE, 10 * MINUTE);
      if (officers(context, guild, Right.Applications).length) applyTo(context, guild);
    }
  }
}
