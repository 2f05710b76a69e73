import type { ShowInfo } from '../../battle/map/roles';
import type { Speaker } from '../../social/chat/messages';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { HomelandCollectInfo, HomelandInfo, HomelandLayout } from './rules';

export interface LikeRecord {
  summary: Speaker;
  /** In ms. */
  time: number;
}

export interface BoardMessage {
  uid: number;
  msg: string;
  /** In ms. */
  time: number;
  summary: Speaker & { serverId?: number };
}

/** A message board. */
export interface HomelandMessageRecord {
  records: BoardMessage[];
  /** The owner's text above the messages. */
  leaveMsg?: string;
  /** True if the owner has blocked messages from the current player. */
  isBlock?: boolean;
}

/** A finished exchange of two pieces. */
export interface ExchangeRecord {
  /** In ms. */
  time: number;
  itemId: number;
  exchangeId: number;
  summary: Speaker;
}

/** A player in the same home. */
export interface HomePlayer extends ShowInfo {
  dbid: string;
  x: number;
  y: number;
}

/** An entry in the ranking of homes. */
export interface HomeRankEntry extends Speaker {
  power: number;
  score: number;
  homeLv?: number;
  serverName?: string;
}
interface HomeRanking {
  toplist?: (ShowInfo & { dbid: string })[];
  ranklist?: HomeRankEntry[];
}

/** Another player's home. `lv` is 0 if there is none. */
export interface HomeOf extends Pick<HomelandInfo, 'lv' | 'areaLv' | 'mapId' | 'layout' | 'buildingLv' | 'likeCount'> {
  summary: Speaker & { serverName?: string };
}

export interface DrawReply {
  /** The drawn rewards. `rewardInfo.items` contains what the player actually received for them. */
  rewards: Stack[];
  rewardInfo: RewardInfo;
  /** Additional rewards for a lucky draw. */
  extraRewards?: Stack[];
}

interface Prayed {
  prayBuff: number;
  prayAttrs: Attributes;
}
/** Used universal pieces, converted to pieces of the building. */
interface Exchanged {
  exchangeItems?: Stack[];
  rewardInfo?: RewardInfo;
}
interface Position {
  x: number;
  y: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    homeActivate(fields: { ids: number[] }): { ids: number[] };
    /** Upgrades a building: immediately for stars, over time for levels. */
    homeUpgrade(fields: { id: number }): ({ result: 0; upgradeTime?: number } & Exchanged) | { result: 1 | 2 | 3 };
    /** Buildings whose upgrade has finished. Each one is returned only once. */
    homeUpgrades(fields: object): { collects: HomelandCollectInfo[] };
    /** -1: all. */
    homeCollect(fields: { id: number }): { collects: HomelandCollectInfo[]; reward: Stack[] };
    homeLevelUp(fields: object): { result: 0; lv: number } | { result: 1 };
    homeSpeedUp(fields: {
      id: number;
      count: number;
      ad: number;
    }): { result: 0; updateInfo?: { collects: HomelandCollectInfo[] } } | { result: 1 };
    /** Asks the guild for help with a building. */
    homeAssist(fields: { id: number }): object;
    homeTribute(fields: { free: number }): { reward: Stack; rewardInfo: RewardInfo };
    homeDraw(fields: { count: number; free: number; luck: number }): DrawReply;
    homeBonds(fields: { ids: number[] }): { ids: number[]; rewardInfo: RewardInfo };
    /** `placed`: how many copies were added. */
    homeSaveLayout(fields: { layout: HomelandLayout }): { result: 0 | 1; placed?: number };
    homeLike(fields: { playerId: string }): { result: 0; rewardInfo: RewardInfo } | { result: 1 };
    homeLikes(fields: object): { likeCount?: number; records: LikeRecord[] };
    homeBoard(fields: object): HomelandMessageRecord;
    homeMessage(fields: { playerId: string; content: string }): { result: 0; record: BoardMessage } | { result: 1 | 2 };
    homeMessageRevoke(fields: { playerId: string; uid: number }): { result: 0 | 1 };
    homeMessageDelete(fields: { uid: number }): { result: 0 | 1 };
    homeNote(fields: { content: string }): { result: 0 | 1 };
    homePray(fields: { free: number }): Prayed;
    homePrayKeep(fields: { prayBuff: number }): ({ result: 0 } & Prayed) | { result: 1 };
    homeProsperityRank(fields: object): HomeRanking;
    homeLikeRank(fields: object): HomeRanking;
    homeShareLayout(fields: object): { code: string };
    homeArea(fields: { areaLv: number }): { result: 0; areaLv: number } | { result: 1 };
    /** Upgrades all buildings for which the player has enough of their own pieces. `stars` counts their new stars. */
    homeUpgradeAll(fields: object): { upgradeLv: Record<number, number>; stars: number } & Exchanged;
    homeOffer(fields: { itemId: number; exchanges: number[] }): object;
    homeGifts(fields: object): { rewardInfo: RewardInfo };
    homeWish(fields: { id: number }): { result: 0; id: number } | { result: 1 };
    homeClue(fields: { id: number; index: number }): {
      id: number;
      index: number;
      /** A surplus clue, and the piece that replaces it. */
      clue?: Stack;
      piece?: Stack;
      rewardInfo: RewardInfo;
    };
    homelandLayout(fields: { playerId: string }): HomeOf | { lv: 0 };
    homeBoardOf(fields: { playerId: string }): HomelandMessageRecord;
    homeSharedLayout(fields: { code: string }): { layoutData?: { mapId: number; layout: HomelandLayout } };
    /** Enters a home. `map` is the id of its owner. */
    homeEnter(fields: { map: string }): object;
    homeLeave(fields: object): object;
    homeMove(fields: Position): object;
  }
  interface Pushes {
    home: HomelandInfo;
    homeCollects: { collects: HomelandCollectInfo[] };
    homeLiked: { record: LikeRecord };
    homeMessageNew: { record: BoardMessage };
    homeMessageGone: { uid: number };
    homeExchanged: { record: ExchangeRecord };
    homeVisitors: { visitorMap: Record<number, Stack[]> };
    /** The player has entered a home. `mapId` is its owner, `players` are the others there. */
    homeMap: Position & { mapId: string; players: HomePlayer[] };
    homeMapCame: { mapId: string; mapPlayer: HomePlayer };
    homeMapLeft: { mapId: string; id: string };
    homeMapMove: Position & { mapId: string; id: string };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    HOMELAND_BUILDING_VIEW_PLAY_EFF: [id: number, levelBefore: number];
    HOMELAND_RES_BUILDING_STATE_UPDATE: [id: number];
    HOMELAND_LIKE_RECORD_UPDATE: [records?: LikeRecord[] | null];
    /** Without arguments, only the mark for new messages has changed. */
    HOMELAND_MESSAGE_BOARD_UPDATE: [owner?: string, added?: BoardMessage | null, removed?: number];
    HOMELAND_PROSPERITY_RANK_UPDATE: [ranking: HomeRanking];
    HOMELAND_LIKE_RANK_UPDATE: [ranking: HomeRanking];
    HOMELAND_DRAW_CALLBACK: [reply: DrawReply];
  }
}

export type { HomeRanking };
