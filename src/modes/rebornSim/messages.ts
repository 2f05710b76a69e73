import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** Values by attribute. */
export type AttrMap = Record<number, number>;

/** A life being prepared. The player chooses talents first, then distributes points. */
export interface RebornSimInitData {
  chapter: number;
  /** Innate entries that the player can choose from. */
  entryPoolList: number[];
  selectedEntries: number[];
  attrMap: AttrMap;
  totalTalent: number;
  /** Whether the additional points for an advert are included. */
  adTalent: boolean;
  /** Whether the entries were already replaced for an advert. */
  adRefresh: boolean;
}

export enum RoundState {
  /** The player must handle the current event. */
  Living = 1,
  /** The character has died and can be revived once. */
  Dead = 2,
  Over = 3,
}

/** Results of a past event. */
export enum Outcome {
  Passed = 0,
  Failed = 1,
}

export interface PastEvent {
  eventId: number;
  success: Outcome;
}

/** A life as stored by the server. */
export interface LifeRecord {
  chapter: number;
  name: number;
  firstName: number;
  /** 0: male, 1: female. */
  gender: number;
  race: number;
  bag: number;
  branch: number;
  year: number;
  stage: number;
  attr: AttrMap;
  entryList: number[];
  eventList: PastEvent[];
  /** Event id → id of the chosen option. */
  eventButtonMap: Record<number, number>;
  adRevive: boolean;
  /** The event to handle next, or the one that ended the life. */
  currentEvent: number;
  roundState: RoundState;
}

export interface RebornSimInfo {
  open: number;
  bagMax: number;
  currentInit?: RebornSimInitData;
  currentData?: LifeRecord;
  oldData: LifeRecord[];
  clearChapter: number;
  rewardChapter: number;
  /** Chapter → rewards claimed today. */
  dailyChapterReward: Record<number, number>;
}

export interface LifeEnd {
  bagMax: number;
  dailyChapterReward: Record<number, number>;
  rewardChapter: number;
  roundData: LifeRecord;
  /** Whether the score is high enough to win the chapter. */
  success: boolean;
  rewardInfo: RewardInfo;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    rebornStart(fields: { chapter: number; bag: number }): { initData: RebornSimInitData };
    rebornDelete(fields: { bag: number }): object;
    rebornEntry(fields: { entry: number }): { entryPoolList: number[]; selectedEntries: number[]; attr: AttrMap };
    rebornRefresh(fields: { ad: boolean }): { adRefresh: boolean; entryPoolList: number[] };
    rebornAttr(fields: { attr: AttrMap }): { roundData: LifeRecord };
    rebornTalent(fields: { ad: boolean }): { adTalent: boolean; totalTalent: number };
    /** `eventId` must be the current event. `ad`: use a pill for the breakthrough. */
    rebornEvent(fields: { eventId: number; buttonId?: number; ad?: boolean }): { updateData: Partial<LifeRecord> };
    rebornEnd(fields: object): LifeEnd;
    rebornRevive(fields: { ad: boolean }): { updateData: Partial<LifeRecord> };
    /** Claims the reward of the lowest chapter that was won and not claimed yet. */
    rebornChapterReward(fields: object): { rewardChapter: number; rewardInfo: RewardInfo };
  }
  interface Pushes {
    rebornInfo: RebornSimInfo;
  }
}
