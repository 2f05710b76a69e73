import type { Share } from '../../src/core/ids';
import type { Line, Speaker } from '../../src/social/chat/messages';
import { Channel, MOST_LINES, MOST_NOTICES } from '../../src/social/chat/rules';
import type { WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { looksOf } from '../player';

export interface Log {
  list: Line[];
  sysList: Line[];
}

declare module '../core/records' {
  interface World {
    /** Chat history. The oldest world also stores the cross-server channel. */
    chat: Record<Channel, Log>;
  }
}

const [TITLE, HEAD, FRAME, BUBBLE] = [101, 102, 103, 104];

const keeperOf = (server: Server, world: number, channel: Channel): number =>
  channel === Channel.World ? world : server.oldestWorld.id;

/** A channel's history, read-only. */
export const logOf = ({ server, worldId }: WorldContext, channel: Channel): Log =>
  server.worlds.get(keeperOf(server, worldId, channel))!.chat[channel];

const listeners = ({ playing, everybody }: WorldContext, channel: Channel): readonly Player[] =>
  channel === Channel.World ? playing : everybody;

function add(context: WorldContext, channel: Channel, kind: keyof Log, line: Line): void {
  const { server, worldId } = context;
  server.worlds.lend(keeperOf(server, worldId, channel));
  const log = logOf(context, channel);
  log[kind] = [...log[kind], line].slice(kind === 'list' ? -MOST_LINES : -MOST_NOTICES);
}

/** Sends a message to all listeners of a channel. */
export function say(context: WorldContext, channel: Channel, line: Line): void {
  add(context, channel, 'list', line);
  context.tell(listeners(context, channel), 'chatLine', { channel, data: line });
}

/** Adds an earlier message to the history without sending it. */
export const remember = (context: WorldContext, line: Line): void => add(context, Channel.World, 'list', line);

function speaker(server: Server, player: Player): Speaker {
  const looks = looksOf(server, player) as Speaker & { fashionMap?: Record<number, number> };
  const { dbid, name, level, kungfuId, serverId, fashionMap = {} } = looks;
  const [title, avatar, avatarFrame] = [TITLE, HEAD, FRAME].map((type) => fashionMap[type]);
  return { dbid, name: name || '无名修士', level, kungfuId, serverId, title, avatar, avatarFrame };
}

/** Chat message of a player or bot. */
export const lineOf = ({ server, now }: WorldContext, player: Player, content: string, more: Line = {}): Line => ({
  content,
  time: now,
  summary: speaker(server, player),
  chatFrame: player.fashion[BUBBLE] ?? 0,
  ...more,
});

/** Shares something in a channel. `content` is the data for its card and details. */
export function showThing(
  context: WorldContext,
  player: Player,
  channel: Channel,
  share: Share,
  content: object | string,
): void {
  const text = typeof content === 'string' ? content : JSON.stringify(content);
  say(context, channel, lineOf(context, player, text, { msgType: share }));
}

type Values = readonly (string | number)[];

const newsLine = (noticeId: number, values: Values, time: number): Line => ({
  time,
  sys: true,
  notice: { noticeId, params: { ...values } },
});

/** Publishes news in the world chat, by its row in `MessageConfig`. */
export function announce(context: WorldContext, noticeId: number, ...values: Values): void {
  const row = context.row('MessageConfig', noticeId);
  if (!row) return;
  const line = newsLine(noticeId, values, context.now);
  if (row.worldShow) add(context, Channel.World, 'sysList', line);
  context.tell(context.playing, 'chatLine', { channel: Channel.World, data: line });
}

/** Adds an earlier announcement to the history without sending it. */
export const rememberNews = (context: WorldContext, time: number, noticeId: number, ...values: Values): void =>
  add(context, Channel.World, 'sysList', newsLine(noticeId, values, time));
