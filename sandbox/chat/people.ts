import { texts } from '../../content/core/texts';
import { oneLine, type Written } from '../../src/social/chat/rules';
import { type Person, peopleOf, stageAt } from '../bots/people';
import type { WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { announce, lineOf, logOf, remember, rememberNews, say } from './log';
import { answers, called, talks, vague, welcomes } from './talk';

/** A message that a bot will send soon. */
interface Thought {
  at: number;
  person: Person;
  written: Written;
}

/** State of the bots' chat. Not stored. */
interface Mood {
  thoughts: Thought[];
  /** Time at which the next conversation starts. */
  nextTalk: number;
  /** Conversations not used yet, so that none repeats too soon. */
  left: (readonly string[])[];
  /** Time of the last answer to a player without a mention. */
  answeredAt: number;
}

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const QUIET = 20 * MINUTE;
/** Number of bots that do most of the talking, so that players recognise them. */
const TALKERS = 24;
const WORLD = 0;
/** `MessageConfig` rows of announcements, and the minimum quality for announcing an item. */
export const [BREAKTHROUGH, RARE_PIECE, RARE] = [1, 2, 6];
/** Equipment has its own names of qualities, which follow this text. */
const BEFORE_QUALITIES = 30_070_100;
export const qualityName = (quality: number): string => texts[BEFORE_QUALITIES + quality];

const moods = new WeakMap<Server, Map<number, Mood>>();

function moodOf({ server, worldId, now }: WorldContext): Mood {
  const worlds = moods.get(server) ?? new Map<number, Mood>();
  const mood = worlds.get(worldId) ?? { thoughts: [], nextTalk: now + MINUTE, left: [], answeredAt: 0 };
  moods.set(server, worlds.set(worldId, mood));
  return mood;
}

const between = ({ random }: WorldContext, least: number, most: number): number => least + random() * (most - least);
const oneOf = <T>({ random }: WorldContext, list: readonly T[]): T => list[Math.floor(random() * list.length)];

/** Random bots for a conversation. */
function company(context: WorldContext, count: number): Person[] {
  const people = peopleOf(context.server, context.server.worlds.get(context.worldId)!);
  const first = Math.floor(context.random() * TALKERS);
  return Array.from({ length: count }, (_, i) => people[((first + i * 7) % TALKERS) * 5]);
}

function nextTalk(context: WorldContext): readonly string[] {
  const mood = moodOf(context);
  if (!mood.left.length) mood.left = [...talks];
  return mood.left.splice(Math.floor(context.random() * mood.left.length), 1)[0];
}

/** A random announcement about a bot: `MessageConfig` row and values. */
function nextNews(context: WorldContext): [noticeId: number, name: string, value: number | string] {
  const [{ name, level }] = company(context, 1);
  if (context.random() < 0.6) return [RARE_PIECE, name, qualityName(RARE + (context.random() < 0.2 ? 1 : 0))];
  return [BREAKTHROUGH, name, Math.max(2, stageAt(context.server.tables, level))];
}

/** Fills an empty chat with earlier messages and announcements. */
export function breakSilence(context: WorldContext): void {
  const lastNews = logOf(context, WORLD).sysList.at(-1)?.time ?? 0;
  if (lastNews < context.now - HOUR)
    for (const before of [52, 38, 21, 9])
      rememberNews(
        context,
        Math.floor(context.now - between(context, before - 4, before) * MINUTE),
        ...nextNews(context),
      );
  const last = logOf(context, WORLD).list.at(-1)?.time ?? 0;
  if (last > context.now - QUIET) return;
  let at = context.now - 9 * MINUTE;
  for (const talk of [nextTalk(context), nextTalk(context), nextTalk(context)]) {
    const people = company(context, talk.length);
    for (const [i, content] of talk.entries()) {
      at += between(context, 10, 35) * SECOND;
      remember(context, lineOf(context, people[i].record, JSON.stringify({ content }), { time: Math.floor(at) }));
    }
    at += MINUTE;
  }
}

/** Sends messages that are due, and starts a conversation from time to time. */
export function talk(context: WorldContext): void {
  const mood = moodOf(context);
  const { now, playing } = context;
  const due = mood.thoughts.filter(({ at }) => at <= now);
  mood.thoughts = mood.thoughts.filter(({ at }) => at > now);
  for (const { person, written } of due) say(context, WORLD, lineOf(context, person.record, JSON.stringify(written)));
  if (now < mood.nextTalk) return;
  mood.nextTalk = now + between(context, 2, 5) * MINUTE;
  if (playing.length && context.random() < 0.25) announce(context, ...nextNews(context));
  // Start no conversation while players are talking.
  const lately = logOf(context, WORLD).list.filter(({ time = 0 }) => time > now - MINUTE);
  if (!playing.length || lately.length > 2) return;
  const lines = nextTalk(context);
  const people = company(context, lines.length);
  let at = now;
  for (const [i, content] of lines.entries()) {
    mood.thoughts.push({ at, person: people[i], written: { content } });
    at += between(context, 6, 20) * SECOND;
  }
}

/** Reacts to a player's message: a mentioned bot answers, others answer if they have a fitting text. */
export function hear(context: WorldContext, player: Player, written: Written, isFirst: boolean, answered = ''): void {
  const mood = moodOf(context);
  const { now, random, server } = context;
  const words = oneLine(written.content);
  const people = peopleOf(server, server.worlds.get(context.worldId)!);
  const meant = people.find(({ id }) => id === written.playerId || id === answered);
  const known = answers.find(([heard]) => heard.test(words))?.[1];
  const isQuestion = /[?？吗呢]/.test(words);
  const answer = (list: readonly string[], person: Person, whom = false) => {
    const content = oneOf(context, list).replace('{0}', () => player.name || '道友');
    const call = whom && { playerId: player.id, name: player.name };
    mood.thoughts.push({ at: now + between(context, 5, 15) * SECOND, person, written: { content, ...call } });
  };
  // Do not answer if the message mentions another player.
  if (written.playerId && !meant) return;
  if (meant) answer(known ?? (isQuestion ? vague : called), meant, true);
  else if (isFirst) answer(welcomes, company(context, 1)[0]);
  else if (now - mood.answeredAt < 30 * SECOND || (!known && !isQuestion)) return;
  else if (known ? random() < 0.8 : random() < 0.4) answer(known ?? vague, company(context, 1)[0], isQuestion);
  else return;
  mood.answeredAt = now;
}
