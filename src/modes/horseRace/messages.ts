import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type {
  EffectType,
  GameEventType,
  HorseRaceCreateRoomType,
  HorseRaceRoomMode,
  HorseTierType,
  PlayerPreparedStatus,
  RoomStatus,
  StageType,
} from './consts';

export interface Card {
  /** Unique within a match. */
  uid: number;
  value: number;
  effect: EffectType;
}

export interface RoomPlayer {
  dbid: string;
  name: string;
  avatar: number;
  avatarFrame: number;
  avatarUrl: string;
  /** 1 for a bot. Its `name` is a text id. */
  isRobot: 0 | 1;
  status: PlayerPreparedStatus;
  isHost: 0 | 1;
  grade: number;
  score: number;
  /** Identifies the player in the host's group chat. */
  token: string;
}

/** Values by seat index. Free seats have no entry. */
export type BySeat<Value> = Record<number, Value>;

export interface RoomInfo {
  room: number;
  type: HorseRaceCreateRoomType;
  mode: HorseRaceRoomMode;
  status: RoomStatus;
  playerMap?: BySeat<RoomPlayer>;
  spectators?: RoomPlayer[];
  /** Id of the host's group chat. */
  imid?: string;
}

export interface RoundResult {
  score: number;
  /** Duration in ms. */
  time: number;
  rank: number;
  horseType: HorseTierType;
}

/** Record of a finished ranked match. */
export interface MatchRecord {
  uid: number;
  rank: number;
  grade: number;
  multi: number;
  /** Number of doubling cards played. */
  rate: number;
  /** Number of stakes protected by the VIP card. */
  keep: number;
  /** Number of protection cards used. */
  protect: number;
  score: number;
  addScore: number;
  time: number;
}

export interface SettleResult {
  grade: number;
  score: number;
  addScore: number;
  rank: number;
  record: MatchRecord;
  rewards: { id: number; count: number }[];
  extraRewards: { id: number; count: number }[];
}

export interface SelfInfo {
  handCards: Card[];
  /** Horses that can be chosen in this round. */
  horses: HorseTierType[];
}

/** State of the running match as sent by the server. */
export interface RoomStatusInfo {
  status: RoomStatus;
  /** End of the status in ms. For a race, its start. */
  time: number;
  round: number;
  selfInfo: SelfInfo | null;
  horses: BySeat<HorseTierType>;
  result: BySeat<RoundResult[]> | null;
  settleResult: SettleResult | null;
}

export interface HorseEffect {
  type: EffectType;
  /** End of the effect in ms. */
  time: number;
  /** Bonus of played cards in units per ms. */
  param: number;
}

export interface HorseStatus {
  /** Includes the tongue while it is out. */
  distance: number;
  /** Speed in units per ms, including all effects. */
  speed: number;
  /** Number of shields. */
  shield: number;
  effects: HorseEffect[];
}

export interface RaceEvent {
  type: GameEventType;
  index: number;
  /** Missing: `PLAY_CARD_SPEED_UP`. */
  effect?: EffectType;
  effectInfo?: { time: number };
  /** Values of the played or drawn cards. */
  cards?: number[];
  /** Effects of the played cards. */
  params?: number[];
  uids?: number[];
  /** Drawn cards. Sent only to their owner and his spectators. */
  cardInfos?: Card[];
}

export interface RoomEvent {
  time: number;
  status: BySeat<HorseStatus>;
  events?: RaceEvent[];
}

export interface MatchInfo {
  stage: StageType;
  /** Id of the season. */
  matchId: number;
  grade: number;
  score: number;
  maxGrade: number;
  rewardGrade: number;
  /** Highest stake that the player can choose. */
  multi: number;
  /** 1 if the player has the VIP card. */
  pass: 0 | 1;
  /** Time in ms at which its daily reward was last claimed. */
  passRecord: number;
  /** Number of stakes protected by the VIP card today. */
  keepScore: number;
  records: MatchRecord[];
  /** The player's room. Of a room that the client knows, missing members are unchanged. */
  roomInfo?: Partial<RoomInfo>;
}

export interface Racer {
  dbid: string;
  score: number;
  level: number;
  avatar: number;
  avatarUrl: string;
  avatarFrame: number;
  title: number;
  name: string;
  kungfuId: number;
  power: number;
  serverId: number;
}

export interface RankInfo {
  players: Racer[];
  topList: object[];
  rank: number;
  score: number;
}

/** `result` is a number if the server refuses the request. */
export type RoomStatusReply = Partial<Omit<RoomStatusInfo, 'result'>> & {
  result?: RoomStatusInfo['result'] | number;
  playerStatus?: BySeat<HorseStatus>;
};

interface Entered {
  result: 0;
  roomInfo: RoomInfo;
  status: RoomStatus;
}
type Done = { result: 0 };

declare module '../../net/protocol/messages' {
  interface Requests {
    horseRaceCreate(fields: { type: number; multi: number; mode: number }): Entered | { result: 1 };
    horseRaceEnter(fields: { room: number }): Entered | { result: 1 | 2 | 3 | 4 };
    horseRaceLeave(fields: object): Done;
    horseRacePrepare(fields: { prepare: number }): Done;
    horseRaceSelect(fields: { type: number }): { result: 0; type: HorseTierType } | { result: 1 };
    horseRaceKick(fields: { index: number; playerId: string | null }): Done;
    horseRacePlay(fields: { uids: number[] }): { result: number };
    horseRaceDouble(fields: { count: number }): { result: 0; count: number } | { result: 1 };
    horseRaceProtect(fields: { count: number }): { result: 0; count: number; addScore: number } | { result: 1 };
    horseRaceVipReward(fields: object): { result: 0; passRecord: number; rewardInfo: RewardInfo } | { result: 1 };
    horseRaceGradeReward(fields: object): { rewardGrade: number; rewardInfo: RewardInfo };
    horseRaceRank(fields: object): RankInfo;
    horseRaceEmoji(fields: { emoji: number }): Done;
    /** In a running race `time` is the time of `playerStatus`. */
    horseRaceStatus(fields: object): RoomStatusReply;
    horseRaceGroupChat(fields: object): { result: 0; imid: string };
    horseRaceMode(fields: { mode: number }): { result: number };
    horseRaceSeat(fields: { seat: number }): Done | { result: 1 };
    horseRaceCheer(fields: { index: number; id: number }): Done;
    horseRaceWatch(fields: { index: number }): Done | { result: 1 };
  }
  interface Pushes {
    horseRaceInfo: MatchInfo;
    horseRaceEntered: { room: number; index: number; roomPlayer: RoomPlayer };
    horseRaceLeft: { room: number; index: number; isKick: 0 | 1 };
    horseRaceReady: { room: number; index: number; status: PlayerPreparedStatus; isHost: 0 | 1 };
    horseRaceStatus: Partial<RoomStatusInfo> & { status: RoomStatus };
    horseRaceEvent: RoomEvent;
    horseRaceEmoji: { index: number; emoji: number };
    horseRaceMode: { mode: HorseRaceRoomMode };
    horseRaceClosed: { room: number };
    horseRaceWatcher: { room: number; info: RoomPlayer };
    horseRaceMoved: { room: number; index: number; roomPlayer: RoomPlayer };
    horseRaceWatcherLeft: { room: number; playerId: string; isKick: 0 | 1 };
    horseRaceCheer: { index: number; id: number; info: RoomPlayer };
    horseRaceWatched: { index: number; handCards: Card[]; horses: HorseTierType[]; horseType: number };
    horseRaceChosen: { index: number; horseType: number };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    HORSE_RACE_ON_MATCH_INFO: [info: MatchInfo];
    HORSE_RACE_ON_ROOM_OTHER_ENTER: [];
    HORSE_RACE_ON_ROOM_LEAVE: [index: number];
    HORSE_RACE_ON_PLAYER_STATUS_UPDATE: [index: number];
    HORSE_RACE_ON_START_NEW_ROUND: [];
    HORSE_RACE_ON_ROOM_EVENT: [event: RoomEvent];
    HORSE_RACE_ON_ROOM_EMOJI: [index: number, emoji: number];
    HORSE_RACE_ON_ROOM_SWITCH_MODE: [];
    HORSE_RACE_ON_SPECTATOR_ADD: [];
    HORSE_RACE_ON_SPECTATOR_LEAVE: [];
    HORSE_RACE_ON_ROOM_SWITCH_SEAT: [];
    HORSE_RACE_ON_BULLET_CHAT: [cheer: { index: number; id: number; info: RoomPlayer }];
    HORSE_RACE_ON_WATCH_PLAYER_INFO: [];
    HORSE_RACE_ON_WATCH_PLAYER_SELECT: [horseType: number];
    HORSE_RACE_ON_SPECTATE_SWITCH: [index: number, before: number];
    HORSE_RACE_ON_VIP_ACTIVE: [];
    HORSE_RACE_ON_RECEIVE_VIP_REWARD: [];
    HORSE_RACE_ON_RECEIVE_GRADE_REWARD: [];
    HORSE_RACE_ON_RANK_INFO_UPDATE: [];
    HORSE_RACE_ON_RECEIVE_RANK_INFO: [];
    HORSE_RACE_ON_FINISH_GAME: [];
    HORSE_RACE_ON_MULTI_CHANGE: [];
    HORSE_RACE_ON_SETTLEMENT_UPDATE_DATA: [rank: number];
  }
}
