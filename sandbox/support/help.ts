import { type Assist, canHelp, Help, helpersOf, isOpen, placeOf } from '../../src/guild/support/rules';
import type { GuildRecord } from '../../src/social/chat/messages';
import { changed, type Guild, guildOf, listeners, residentsOf } from '../alliance/guilds';
import { remember } from '../alliance/records';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import type { Player } from '../core/records';

declare module '../core/Feature' {
  interface Feature {
    /** Effects of help from guild members, by kind. `place` identifies the supported work. */
    helped?: Partial<Record<Help, (context: Context, place: number) => void>>;
  }
}

type Asked = GuildRecord & { playerId: string; assistData: Assist };

const HEAD = 102;
const ASKS = 1;
const [SECOND, MINUTE, HOUR] = [1000, 60_000, 3_600_000];
/** Delay in ms before a bot helps a player, and before it helps another bot. */
const [SOON, LATER] = [8 * MINUTE, 6 * HOUR];
/** Minimum number of open requests, and time in ms until a bot adds another one. */
const [FEW, PAUSE] = [2, 2 * MINUTE];
/** The box level of a bot is its own level divided by this. */
const LEVELS_FOR_A_BOX = 8;

/** Open help requests in a guild. */
export function openRequests({ now }: WorldContext, { records }: Guild): Asked[] {
  const isToday = (ms: number) => dayOf(ms) === dayOf(now);
  return records.filter(
    (record): record is Asked => !!record.playerId && !!record.assistData && isOpen(record.assistData, isToday),
  );
}

const isSame = (a: Assist, b: Assist): boolean => a.type === b.type && placeOf(a) === placeOf(b);

/** Publishes a help request. Returns false if the same one is already open. */
export function askGuild(
  context: WorldContext,
  guild: Guild,
  { id, name, fashion, role }: Player,
  work: Omit<Assist, 'name' | 'avatar'>,
): boolean {
  const assistData: Assist = { ...work, name: name || '无名修士', avatar: fashion[HEAD] ?? 0 };
  if (openRequests(context, guild).some((one) => one.playerId === id && isSame(one.assistData, assistData)))
    return false;
  const { kungfuId } = role;
  const record = remember(context, guild, { type: ASKS, time: context.now, playerId: id, kungfuId, assistData });
  context.tell(listeners(context, guild), 'guildRecord', { record });
  return true;
}

/** Changes a request, and tells the guild. */
function update(context: WorldContext, guild: Guild, { uid }: Asked, assist: Assist): void {
  const open = changed(context, guild);
  const record = open.records.find((one) => one.uid === uid)!;
  record.assistData = assist;
  context.tell(listeners(context, guild), 'guildAssistChange', { playerId: record.playerId!, assist });
}

export const canHelpWith = (context: WorldContext, { playerId, assistData }: Asked, helper: string): boolean =>
  canHelp(playerId, assistData, helper, context.tables);

/** Applies a member's help. */
export function help(context: WorldContext, guild: Guild, asked: Asked, helper: string): void {
  const { assistData: before } = asked;
  const assist = structuredClone(before);
  const work = assist.boxinfo ?? assist.plantBuildInfo ?? assist.fightInfo;
  if (work) work.list = [...helpersOf(before), helper];
  update(context, guild, asked, assist);
  // The effect comes last, because it may complete the work and close the request.
  const asker = context.server.players.get(asked.playerId);
  const make = context.server.features.find(({ helped }) => helped?.[before.type])?.helped?.[before.type];
  if (asker) make?.(context.of(asker), placeOf(before));
}

/** Closes help requests whose work is finished. */
export function settle(context: WorldContext, guild: Guild, isDone: (asked: Asked) => boolean): void {
  for (const one of openRequests(context, guild))
    if (isDone(one)) update(context, guild, one, { ...one.assistData, finish: true });
}

/** Closes the player's request for this work, so that he can ask again at the same place. */
export function endHelp(context: Context, type: Help, place: number): void {
  const { id } = context.player;
  const guild = guildOf(context, id);
  if (!guild) return;
  settle(
    context,
    guild,
    ({ playerId, assistData: one }) => playerId === id && one.type === type && placeOf(one) === place,
  );
}

/** Time at which a bot helps. Spreads the bots over the period, always in the same order. */
function comesAt({ uid, time }: Asked, { id }: Player, within: number): number {
  const turn = (Number(id.slice(-6)) * 7919 + Number(uid) * 104_729) % 997;
  return time + 15 * SECOND + (turn / 997) * within;
}

/** Lets bots answer help requests. */
function lendHands(context: WorldContext, guild: Guild, people: readonly Player[]): void {
  const { now, server } = context;
  for (const one of openRequests(context, guild)) {
    const isPlayers = !!server.players.get(one.playerId);
    // A bot's own request is closed when all others have helped.
    if (!isPlayers && !people.some(({ id }) => canHelpWith(context, one, id))) {
      settle(context, guild, ({ uid }) => uid === one.uid);
      continue;
    }
    const helper = people.find(
      (person) => now >= comesAt(one, person, isPlayers ? SOON : LATER) && canHelpWith(context, one, person.id),
    );
    if (helper) help(context, guild, one, helper.id);
  }
}

/** Adds help requests of bots, so that online players can help. */
function wish(context: WorldContext, guild: Guild, people: readonly Player[]): void {
  const { now, random } = context;
  const players = listeners(context, guild);
  const open = openRequests(context, guild);
  const last = guild.records.findLast(({ assistData }) => assistData)?.time ?? 0;
  const waiting = open.filter((one) => players.some(({ id }) => canHelpWith(context, one, id)));
  if (!players.length || waiting.length >= FEW || now < last + PAUSE) return;
  const free = people.filter(({ id }) => !open.some(({ playerId }) => playerId === id));
  const person = free[Math.floor(random() * free.length)];
  const lv = 1 + Math.floor((person?.level ?? 0) / LEVELS_FOR_A_BOX);
  if (person) askGuild(context, guild, person, { type: Help.Box, boxinfo: { lv, time: now, list: [] } });
}

/** Runs the mutual help of bots and players in a guild. */
export function liveTogether(context: WorldContext, guild: Guild): void {
  const people = residentsOf(context, guild);
  lendHands(context, guild, people);
  wish(context, guild, people);
}
