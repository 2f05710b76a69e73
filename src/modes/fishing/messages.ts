import type { ShowInfo } from '../../battle/map/roles';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { CatchResult, Escape, Fish, FishAttr, FishInfo, FishOrder } from './rules';

/** An angler in a scene. `pos` is the seat, from 0 to 3. */
export interface Angler extends ShowInfo {
  dbid: string;
  pos: number;
  rodId: number;
  raftId: number;
  /** Item id of the bait. */
  food: number;
}

/** A cast as sent to the other players in the scene. */
export interface SeenCast {
  id: string;
  fishIds: number[];
  itemIds?: number[];
  escapes: Escape[];
  /** Time in ms of the server at which it ends. */
  time: number;
  /** 1 if the catch is large, which changes the animation. */
  bigger: number;
}

/** Lists of `uid` by what is done with the fish (`FishDealType`). */
export type DealMap = { [type: number]: number[] | undefined };

interface GearGrowth {
  rank: number;
  level: number;
  exp: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** `count` is 1 or 3 lines. */
    fishCast(fields: { count: number }): {
      food: number;
      level: number;
      exp: number;
      fishResult: CatchResult;
      bigger: number;
    };
    fishScene(fields: { id: number }): { id: number };
    /** Activates a completed set of the album. */
    fishSet(fields: { id: number }): { rewards?: Stack[] };
    shipLogUp(fields: { id: number; count: number }): { id?: number; exp?: number; time?: number };
    /** Claims all earned rewards. `record` contains all rewards claimed so far. */
    shipLogReward(fields: { id: number }): { id?: number; record?: number[]; rewardInfo?: RewardInfo };
    fishBaits(fields: { foodBag: number[] }): { result: 0; curFood: number } | { result: 1 };
    fishDeal(fields: { dealMap: DealMap; auto: number }): {
      /** 1 if the request was refused. */
      result: number;
      /** Ids of fish that still wait for a decision. */
      fails?: number[];
      /** Fish that were replaced. */
      fishInfos?: Fish[];
      /** Index of the order for each delivered fish. */
      orders?: number[];
      rewards?: Stack[];
      extraPrice?: Record<number, number>;
    };
    fishLock(fields: { type: number; lock: number }): object;
    /** `upgradeAll`: as far as the materials go. */
    rodUp(fields: { upgradeAll: boolean }): GearGrowth;
    rodSwitch(fields: { id: number }): { id: number };
    rodWash(fields: object): { rodTempAttrs: FishAttr[] };
    rodWashKeep(fields: object): { result: number };
    raftUp(fields: { upgradeAll: boolean }): GearGrowth;
    raftSwitch(fields: { id: number }): { id: number };
    fishOrderRefresh(fields: { index: number }): { id: number };
    fishOrderReward(fields: { index: number }): { rewardInfo: RewardInfo };
    fishPriceReward(fields: object): { rewards: Stack[] };
    /** Without `id`, enters the last scene. */
    fishMapEnter(fields: { id?: number }): object;
    fishMapLeave(fields: object): object;
    fishMapEmoji(fields: { mapId: number; id: string; index: number }): object;
  }
  interface Pushes {
    rod: GearGrowth & { rodId: number };
    raft: GearGrowth & { raftId: number };
    fishOrders: { orders: FishOrder[] };
    /** The player has entered a scene. `players` contains the others; `time` is the start of the tides in s. */
    fishMap: { mapId: number; pos: number; players: Angler[]; time: number };
    fishMapCame: { mapId: number; mapPlayer: Angler };
    fishMapLeft: { mapId: number; id: string };
    fishMapEmoji: { id: string; index: number };
    fishMapCast: SeenCast;
    fishMapRod: { id: string; rodId: number };
    fishMapBait: { id: string; food: number };
    fishMapRaft: { id: string; raftId: number };
  }
}

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    fishInfo: FishInfo;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** 1: a new result waits for a decision; 2: it was accepted. */
    FISH_ROB_REFINE_UPDATE: [step: 1 | 2];
    /** Whether an upgraded log is complete. Dispatched immediately instead of in the next frame. */
    FISH_SHIP_LOG_UPDATE: [isComplete?: boolean];
  }
}
