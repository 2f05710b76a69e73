import type { ChatData } from './ChatData';
import type { Channel } from './rules';

/** Sender of a message. Ids with a length other than 24 belong to game characters. */
export interface Speaker {
  dbid: string;
  name: string;
  level?: number;
  kungfuId?: number;
  serverId?: number;
  avatar?: number;
  avatarUrl?: string;
  avatarFrame?: number;
  title?: number;
  camp?: number;
}

export interface Notice {
  noticeId: number;
  params?: Record<number, string | number>;
}

/** A chat message. */
export interface Line {
  content?: string;
  /** In ms. */
  time?: number;
  summary?: Speaker;
  /** Display type, if it is no text. */
  msgType?: number;
  notice?: Notice;
  sys?: boolean;
  /** Chat bubble, as a fashion id. */
  chatFrame?: number;
  replyContent?: string;
  replyName?: string;
  /** Assigned by the client. */
  chatId?: number;
}

export interface GuildRecord {
  /** 2 text, 4 fight. */
  type: number;
  uid: string | number;
  time: number;
  playerId?: string;
  chatinfo?: Pick<Line, 'summary' | 'chatFrame' | 'replyContent' | 'replyName'> & { str: string };
}

export interface IslandLine extends Pick<Line, 'content' | 'time' | 'summary'> {
  islandBuildId?: number;
  reportId?: string;
}

export interface RivalLine extends Pick<Line, 'content' | 'time' | 'summary'> {
  camp?: number;
}

export type AnyLine = Line & Partial<GuildRecord> & IslandLine & RivalLine;

/** Reference to the quoted message. */
export interface Reply {
  uid?: string | number;
  time?: number;
  playerId: string;
}

/** A player in the block list. */
export interface PlayerSummary {
  dbid: string;
  name: string;
  power: number;
  avatar: number;
  avatarFrame: number;
  level: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    chat(fields: { channel: Channel; content: string; reply: Reply | null }): { result: 0 | 1 | 2 | 3 | 4 | 5 };
    guildChat(fields: { str: string; reply: Reply | null }): { result: 0 | 1 | 2 | 3 | 4 | 5 };
    /** Sends to the players in a building of the island, or to all camps. The sender does not receive it. */
    islandChat(fields: { content: string; islandBuildId: number; cross: boolean }): object;
    /** Sends to the player's camp in the cross-server fight. */
    rivalChat(fields: { content: string }): object;
    blockPlayer(fields: { playerId: string; isBlock: boolean }): object;
    playerSummaries(fields: { ids: readonly string[] }): { players: PlayerSummary[] };
  }
  interface Pushes {
    /** The history of a channel. Without any list, it only clears the announcements that wait to be shown. */
    chatHistory: { channel: Channel; list?: Line[]; sysList?: Line[] };
    chatLine: { channel: Channel; data: Line };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    CHAT_ADD: [tab: number, line: ChatData];
    CHAT_REPLY_UPDATE: [line: ChatData];
    CHAT_LONG_TOUCH: [player: { playerId: string; name: string }];
    CHAT_TEXT_ADD_AT_PLAYER: [playerId: string, name: string];
  }
}
