import type { GuildRecord } from '../../src/social/chat/messages';
import type { Written } from '../../src/social/chat/rules';
import { lineOf } from '../chat';
import type { WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import { changed, type Guild, listeners } from './guilds';

const MOST = 50;
const TALK = 2;

interface Answered {
  replyContent?: string;
  replyName?: string;
}

/** Keeps what somebody says, or has said before anybody was there, for those who come later. */
export function keep(
  context: WorldContext,
  guild: Guild,
  player: Player,
  written: Written,
  time = context.now,
  answered: Answered = {},
): GuildRecord {
  const open = changed(context, guild);
  const { content: str = '', summary, chatFrame } = lineOf(context, player, JSON.stringify(written));
  const chatinfo = { str, summary, chatFrame, ...answered };
  const record = { type: TALK, uid: ++open.said, time, playerId: player.id, chatinfo };
  open.records = [...open.records, record].slice(-MOST);
  return record;
}

/** Somebody says something in his guild. */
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
