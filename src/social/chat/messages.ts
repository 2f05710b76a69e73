import type { ChatData } from './ChatData';
import type { Channel } from './rules';

/** Who says something, as lists show him. An id of other than 24 characters is one of the game's own figures. */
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

/** Something that was said to a world. */
export interface Line {
  content?: string;
  /** In ms. */
  time?: number;
  summary?: Speaker;
  /** What is shown instead of words. */
  msgType?: number;
  notice?: Notice;
  sys?: boolean;
  /** The ground of the words, as a fashion. */
  chatFrame?: number;
  replyContent?: string;
  replyName?: string;
  /** Given by the client. */
  chatId?: number;
}

export interface GuildRecord {
  /** 2 are words, 4 is a fight. */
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

/** Which line is answered. */
export interface Reply {
  uid?: string | number;
  time?: number;
  playerId: string;
}

/** Somebody in the list of those who are not heard. */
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
    /** To the others in a house of the island, or to all camps. Who speaks hears himself without the server. */
    islandChat(fields: { content: string; islandBuildId: number; cross: boolean }): object;
    /** To the own camp in the fight of the worlds. */
    rivalChat(fields: { content: string }): object;
    blockPlayer(fields: { playerId: string; isBlock: boolean }): object;
    playerSummaries(fields: { ids: readonly string[] }): { players: PlayerSummary[] };
  }
  interface Pushes {
    chatHistory: { channel: Channel; list: Line[]; sysList: Line[] };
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
