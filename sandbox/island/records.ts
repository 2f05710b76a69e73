import type { BattleInfo, MoveInfo, PlayerReport, WoodRecord } from '../../src/modes/island/messages';
import type { IslandLine } from '../../src/social/chat/messages';

/** A player or bot in the war. Times are in ms. */
export interface Fighter {
  id: string;
  name: string;
  level: number;
  avatar: number;
  isBot: boolean;
  camp: number;
  /** Troops of a full load, without the bonus of altars. */
  load: number;
  /** True after the loss of all troops, until there are enough for another march. */
  restores: boolean;
  troops: number;
  /** Troops in the barracks at the time `poolSince`. */
  pool: number;
  poolSince: number;
  /** Id of the current building; 0 after elimination. */
  building: number;
  arrivedAt: number;
  /** Previous building. */
  before: number;
  move: MoveInfo | null;
  fightEnd: number;
  credit: number;
  /** The player has been on the map in this war. */
  hasCome?: true;
  /** Id of the captain that this member follows. */
  captain?: string;
  /** Time in ms of a bot's next decision. */
  thinksAt: number;
  reports: PlayerReport[];
  /** Ids of players who have asked to follow this captain; 1 if the captain has seen the request. */
  applicants?: Record<string, 0 | 1>;
}

export interface Site {
  id: number;
  camp: number;
  atkTime: number;
  /** Monster index → strength. Defeated monsters are removed. */
  monsters: Record<number, number>;
  battles: BattleInfo[];
}

export interface Camp {
  id: number;
  score: number;
  isOut: boolean;
  ship: { lv: number; exp: number; wood: WoodRecord[] };
  /** Mine → ore produced for each player of the camp. */
  ore: Record<number, number>;
  targets: number[];
  reborn: number;
  /** Number of packs bought by the camp. */
  packs?: number;
  /** Building that needs help, and the time in ms at which the call ends. */
  call?: { building: number; until: number };
}

export interface Conquest {
  id: number;
  time: number;
  from: number;
  to: number;
}

/** A chat line in a war. */
export interface Said {
  /** Camp that can read the line; 0 for all. */
  camp: number;
  info: IslandLine;
}

/** Stored state of a war. */
export interface WarState {
  /** Match and number of the war. */
  key: string;
  /** Start and end of the fighting in ms. */
  begin: number;
  end: number;
  now: number;
  minute: number;
  /** By id. */
  fighters: Record<string, Fighter>;
  sites: Record<number, Site>;
  camps: Camp[];
  conquests: Conquest[];
  talk?: Said[];
  /** True when the rewards for the ranks were sent. */
  isPaid?: boolean;
}

/** Changes since the last messages to the clients. */
export interface News {
  buildings: Set<number>;
  /** Buildings with changed queues. */
  queues: Set<number>;
  marches: Set<string>;
  troops: Set<string>;
  defeats: { id: string; shipId: number; name: string }[];
  lostCamps: number[];
}
