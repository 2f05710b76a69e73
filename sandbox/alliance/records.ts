import type { GuildRecord } from '../../src/social/chat/messages';
import type { Written } from '../../src/social/chat/rules';
import { lineOf } from '../chat';
import type { WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import { changed, type Guild, listeners } from './guilds';

/** Maximum number of stored messages, and of stored events. */
const MOST = 50;
export const TALK = 2;
const FIGHT = 4;

interface Answered {
  replyContent?: string;
  replyName?: string;
}

/** Adds an entry to the history of a guild. */
export function remember(context: WorldContext, guild: Guild, record: Omit<GuildRecord, 'uid'>): GuildRecord {
  const open = changed(context, guild);
  const known = { ...record, uid: ++open.said };
  const isAlike = ({ chatinfo }: GuildRecord) => !chatinfo === !known.chatinfo;
  const alike = open.records.filter(isAlike);
  const over = alike.length < MOST ? undefined : alike[0];
  open.records = [...open.records.filter((one) => one !== over), known];
  return known;
}

/** Stores a message for members who come later. `time` can lie in the past. */
export function keep(
  context: WorldContext,
  guild: Guild,
  player: Player,
  written: Written,
  time = context.now,
  answered: Answered = {},
): GuildRecord {
  return keepLine(context, guild, player, TALK, written, time, answered);
}

function keepLine(
  context: WorldContext,
  guild: Guild,
  player: Player,
  type: number,
  content: object,
  time: number,
  answered?: Answered,
): GuildRecord {
  const { content: str = '', summary, chatFrame } = lineOf(context, player, JSON.stringify(content));
  const chatinfo = { str, summary, chatFrame, ...answered };
  return remember(context, guild, { type, time, playerId: player.id, chatinfo });
}

/** Sends a chat message of a member to his guild. */
export function sayIn(
  context: WorldContext,
  guild: Guild,
  player: Player,
  written: Written,
  answered?: Answered,
): void {
  const record = keep(context, guild, player, written, context.now, answered);
  context.tell(listeners(context, guild), 'guildRecord', { record });
}

/** Shares a fight in the guild chat. `content` is the data of its card. */
export function showFightIn(context: WorldContext, guild: Guild, player: Player, content: object): void {
  const record = keepLine(context, guild, player, FIGHT, content, context.now);
  context.tell(listeners(context, guild), 'guildRecord', { record });
}
