import { escapeMarkup } from '../../src/engine/text/markup';
import type {
  Applicant,
  GuildEntry,
  GuildInfo,
  GuildSettings,
  GuildSummary,
  Member,
} from '../../src/guild/alliance/messages';
import {
  capacity,
  hasRight,
  Identity,
  passLeadership,
  type Ranked,
  type Right,
  rightName,
} from '../../src/guild/alliance/rules';
import type { GuildRecord } from '../../src/social/chat/messages';
import type { Fighter } from '../../src/ui/people/SettlementPlayerIcon';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { DAY, dayOf } from '../core/days';
import { Refusal } from '../core/Feature';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import type { Stack } from '../items/counts';
import { sendLetter } from '../mail';
import { looksOf } from '../player';

export interface GuildMember extends Ranked {
  /** Week of the member's last donation, and the amount donated in it. */
  week: number;
  given: number;
  /** Time of the last donation in ms. */
  givenAt: number;
}

export interface Guild {
  id: number;
  name: string;
  icon: number;
  level: number;
  exp: number;
  notice: string;
  auto: 0 | 1;
  needLevel: number;
  members: GuildMember[];
  /** Players who have applied, with the time of their application. */
  applicants: { playerid: string; at: number }[];
  /** Chat messages and events, oldest first. */
  records: GuildRecord[];
  /** Numbers the records, and the offers of members. */
  said: number;
}

declare module '../core/records' {
  interface World {
    /** Id of the newest guild. */
    guilds: { newest: number };
  }
  interface Player {
    guild: {
      /** Time at which the player last left a guild, in ms. */
      leaveTime: number;
      /** Donations today. */
      donateCount: number;
      /** Time at which the player was last online, in ms. */
      seen: number;
    };
  }
}

declare module '../core/Feature' {
  interface Feature {
    /** Called when an online player has joined a guild, to send him its data. */
    joinedGuild?(context: Context, guild: Guild): void;
    /** Called before a player leaves his guild, even if he is offline. Returns his unclaimed rewards, which are then given to him. */
    leavesGuild?(context: Context, guild: Guild): readonly Stack[];
  }
}

const [HEAD, FRAME] = [102, 103];
/** Size of the id range for the guilds of each world. */
export const IDS = 10_000;
const HALF_HOUR = 1_800_000;
/** Percentage of half hours in which a bot is online. */
const PRESENT = 35;

/** Week number. Weeks start on Monday, but the first day of the count was a Thursday. */
export const weekOf = (ms: number): number => Math.floor((dayOf(ms) + 3) / 7);

// ---- reading

/** All guilds by id. The only place that stores who belongs to which guild. */
export const guildStore = ({ stores }: Server) => stores.of<Guild>('guilds');

export const guildsOf = ({ server, worldId }: WorldContext): Guild[] =>
  guildStore(server)
    .values()
    .filter(({ id }) => Math.floor(id / IDS) === worldId);

export const guildOf = (context: WorldContext, id: string): Guild | undefined =>
  guildsOf(context).find(({ members }) => members.some(({ playerid }) => playerid === id));

export const memberOf = ({ members }: Guild, id: string): GuildMember | undefined =>
  members.find(({ playerid }) => playerid === id);

/** The bots in a guild. */
export const residentsOf = ({ server }: WorldContext, { members }: Guild): Player[] =>
  members.flatMap(({ playerid }) => {
    const player = anybody(server, playerid);
    return player && !player.account ? [player] : [];
  });

export const isFull = (context: WorldContext, { members, level }: Guild): boolean =>
  members.length >= capacity(context.tables, level);

const powerOf = ({ server }: WorldContext, { members }: Guild): number =>
  members.reduce((sum, { playerid }) => sum + (anybody(server, playerid)?.power ?? 0), 0);

export function summaryOf(context: WorldContext, guild: Guild): GuildSummary {
  const { id, name, icon, level, members } = guild;
  const worldId = Math.floor(id / IDS);
  return {
    id,
    name,
    icon,
    level,
    playercount: members.length,
    totalPower: powerOf(context, guild),
    serverId: worldId,
    serverName: context.server.worlds.get(worldId)?.name ?? '',
  };
}

export const infoOf = (context: WorldContext, guild: Guild): GuildInfo => ({
  // The client adds up the current power of the members.
  summary: { ...summaryOf(context, guild), totalPower: 0 },
  notice: guild.notice,
  exp: guild.exp,
  blessRewards: [...(context.tables.GuildBaseConfig?.blessRewards ?? [])],
});

export const settingsOf = ({ auto, needLevel }: Guild): GuildSettings => ({ auto, needLevel });

export function entryOf(context: WorldContext, guild: Guild): GuildEntry {
  const { id, name, icon, level, playercount, totalPower } = summaryOf(context, guild);
  return { id, name, icon, level, playercount, totalPower, needLevel: guild.needLevel };
}

/** Members who played on the day that has just ended. For `seasons`, which runs before the players' new day begins. */
export const playedOn = (context: WorldContext, { members }: Guild, day: number): Context[] =>
  members.flatMap(({ playerid }) => {
    const player = context.server.players.get(playerid);
    return player?.day === day ? context.of(player) : [];
  });

/** Time at which a bot went offline; 0 if it is online. Each bot has fixed hours. */
function awaySince(player: Player, now: number): number {
  const seed = Number(player.id.slice(-6)) + 7;
  const isThere = (slot: number) => (slot * 7919 + seed * 104_729) % 100 < PRESENT;
  // Shift the half hours of each bot, so that not all change at the same time.
  const shift = (seed * 977_231) % HALF_HOUR;
  let slot = Math.floor((now + shift) / HALF_HOUR);
  if (isThere(slot)) return 0;
  for (let i = 0; i < DAY / HALF_HOUR && !isThere(slot - 1); i++) slot--;
  return slot * HALF_HOUR - shift;
}

/** Time at which a player or bot went offline; 0 if online. */
export function logoutTime({ playing, now }: WorldContext, player: Player): number {
  if (!player.account) return awaySince(player, now);
  return playing.includes(player) ? 0 : player.guild.seen || player.createTime;
}

export function faceOf(context: WorldContext, id: string): Applicant | undefined {
  const player = anybody(context.server, id);
  if (!player) return undefined;
  const { name, level, power, role, fashion } = player;
  return {
    playerid: id,
    playername: name || '无名修士',
    kungfuId: role.kungfuId,
    level,
    power,
    avatar: fashion[HEAD] ?? 0,
    avatarFrame: fashion[FRAME] ?? 0,
    logouttime: logoutTime(context, player),
  };
}

export const givenThisWeek = ({ now }: WorldContext, { week, given }: GuildMember): number =>
  week === weekOf(now) ? given : 0;

/** Number of members shown in front of the guild hall. */
const SEEN = 5;

export function membersOf(context: WorldContext, { members }: Guild): Member[] {
  const { server } = context;
  const known = members.flatMap((member): Member[] => {
    const face = faceOf(context, member.playerid);
    return face ? [{ ...face, identity: member.identity, weekdonate: givenThisWeek(context, member) }] : [];
  });
  for (const one of known.filter(({ logouttime }) => !logouttime).slice(0, SEEN))
    one.look = looksOf(server, anybody(server, one.playerid)!) as Fighter;
  return known;
}

/** Online players in a guild, who receive its messages. */
export const listeners = ({ playing }: WorldContext, guild: Guild): Player[] =>
  playing.filter(({ id }) => memberOf(guild, id));

/** Online members with a certain permission. */
export const officers = (context: WorldContext, guild: Guild, right: Right): Player[] =>
  listeners(context, guild).filter(({ id }) => hasRight(memberOf(guild, id)!.identity, right));

// ---- to change

/** Returns a guild for changes. */
export function changed({ server }: WorldContext, { id }: Guild): Guild {
  guildStore(server).lend(id);
  return guildStore(server).get(id)!;
}

/** The player's guild. Refuses the request if he lacks the permission. */
export function withRight(context: Context, right: Right): Guild {
  const { id } = context.player;
  const guild = guildOf(context, id);
  if (!guild) throw new Refusal('你已不在仙盟中');
  if (!hasRight(memberOf(guild, id)!.identity, right)) throw new Refusal(`你没有「${rightName(right)}」的权限`);
  return changed(context, guild);
}

export const tellAll = (context: WorldContext, guild: Guild): void =>
  context.tell(listeners(context, guild), 'guild', infoOf(context, guild));

/** Adds the player to the guild and withdraws all his applications. */
export function enter(context: WorldContext, guild: Guild, playerid: string, identity = Identity.Member): void {
  for (const one of guildsOf(context)) withdraw(context, one, playerid);
  changed(context, guild).members.push({ playerid, identity, week: 0, given: 0, givenAt: 0 });
  tellAll(context, guild);
  const newcomer = context.playing.filter(({ id }) => id === playerid);
  context.tell(newcomer, 'guildSettings', settingsOf(guild));
  context.tell(newcomer, 'guildRecords', { records: guild.records });
  for (const player of newcomer)
    for (const { joinedGuild } of context.server.features) joinedGuild?.(context.of(player), guild);
}

/** Withdraws an application. */
export function withdraw(context: WorldContext, guild: Guild, playerid: string): void {
  if (!guild.applicants.some((one) => one.playerid === playerid)) return;
  const open = changed(context, guild);
  open.applicants = open.applicants.filter((one) => one.playerid !== playerid);
}

/** Next leader of the guild: by rank, then by contribution. */
function successor(context: WorldContext, { members }: Guild): GuildMember {
  const given = (one: GuildMember) => givenThisWeek(context, one);
  return [...members].sort((a, b) => a.identity - b.identity || given(b) - given(a))[0];
}

/** Gives a leaving member his unclaimed rewards. */
function payOut(context: Context, guild: Guild): void {
  const goods = context.server.features.flatMap(({ leavesGuild }) => leavesGuild?.(context, guild) ?? []);
  const text = `道友：\n\n    你在仙盟「${escapeMarkup(guild.name)}」还有奖励未领，特此奉上。`;
  if (goods.length) sendLetter(context, { title: '仙盟奖励', text, goods });
}

/** Removes a member, whether he left or was expelled. Deletes the guild after its last member. */
export function leave(context: WorldContext, guild: Guild, playerid: string): void {
  const { now, server, playing } = context;
  const open = changed(context, guild);
  const player = server.players.get(playerid);
  if (player) payOut(context.of(player), open);
  const heard = playing.filter(({ id }) => memberOf(open, id));
  const wasLeader = memberOf(open, playerid)?.identity === Identity.Leader;
  open.members = open.members.filter((one) => one.playerid !== playerid);
  if (player) context.of(player).player.guild.leaveTime = now;
  context.tell(heard, 'guildLeft', { playerid, leaveTime: now });
  if (!open.members.length) {
    guildStore(server).remove(open.id);
    return;
  }
  if (wasLeader) {
    const next = successor(context, open);
    passLeadership(open.members, next.playerid);
    context.tell(listeners(context, open), 'guildLeader', { playerid: next.playerid });
  }
  tellAll(context, open);
}

/** Adds a donation to the member's weekly contribution and to the guild's experience. */
export function contribute(context: WorldContext, guild: Guild, playerid: string, exp: number): void {
  const open = changed(context, guild);
  const member = memberOf(open, playerid)!;
  member.given = givenThisWeek(context, member) + exp;
  member.week = weekOf(context.now);
  member.givenAt = context.now;
  open.exp += exp;
  const { GuildConfig } = context.tables;
  const needed = () => (GuildConfig?.[open.level + 1] && GuildConfig[open.level]?.exp) || Number.POSITIVE_INFINITY;
  while (open.exp >= needed()) {
    open.exp -= needed();
    open.level++;
  }
  const there = listeners(context, open);
  context.tell(there, 'guildDonated', { playerid, weekdonate: member.given });
  context.tell(there, 'guildExp', { level: open.level, exp: open.exp });
}
