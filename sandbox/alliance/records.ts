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

/** Somebody says something in his guild. It is kept for those who come later. */
export function sayIn(
  context: WorldContext,
  guild: Guild,
  player: Player,
  written: Written,
  answered: Answered = {},
): void {
  const open = changed(context, guild);
  const { content: str = '', summary, chatFrame } = lineOf(context, player, JSON.stringify(written));
  const chatinfo = { str, summary, chatFrame, ...answered };
  const record = { type: TALK, uid: ++open.said, time: context.now, playerId: player.id, chatinfo };
  open.records = [...open.records, record].slice(-MOST);
  context.tell(listeners(context, open), 'guildRecord', { record });
}
