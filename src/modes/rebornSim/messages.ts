import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

/** Values by attribute. */
export type AttrMap = Record<number, number>;

/** A life that is being prepared: talents first, then points. */
export interface RebornSimInitData {
  chapter: number;
  /** Born entries that are offered now. */
  entryPoolList: number[];
  selectedEntries: number[];
  attrMap: AttrMap;
  totalTalent: number;
  /** Whether the points of the advert are included. */
  adTalent: boolean;
  /** Whether the offered entries were exchanged for an advert. */
  adRefresh: boolean;
}

export enum RoundState {
  /** An event waits. */
  Living = 1,
  /** The character died and may be revived once. */
  Dead = 2,
  Over = 3,
}

/** How a past event ended. */
export enum Outcome {
  Passed = 0,
  Failed = 1,
}

export interface PastEvent {
  eventId: number;
  success: Outcome;
}

/** A life, as the server tells it. */
export interface LifeRecord {
  chapter: number;
  name: number;
  firstName: number;
  /** 0 man, 1 woman. */
  gender: number;
  race: number;
  bag: number;
  branch: number;
  year: number;
  stage: number;
  attr: AttrMap;
  entryList: number[];
  eventList: PastEvent[];
  /** The options that were chosen, by event. */
  eventButtonMap: Record<number, number>;
  adRevive: boolean;
  /** The event that waits, or the one with which the life ended. */
  currentEvent: number;
  roundState: RoundState;
}

export interface RebornSimInfo {
  open: number;
  bagMax: number;
  currentInit: RebornSimInitData | null;
  currentData: LifeRecord | null;
  oldData: LifeRecord[];
  clearChapter: number;
  rewardChapter: number;
  /** Rewards of today by chapter. */
  dailyChapterReward: Record<number, number>;
}

export interface LifeEnd {
  bagMax: number;
  dailyChapterReward: Record<number, number>;
  rewardChapter: number;
  roundData: LifeRecord;
  /** Whether the score wins the chapter. */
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
    /** `eventId` must be the event that waits. `ad`: a breakthrough with a pill. */
    rebornEvent(fields: { eventId: number; buttonId?: number; ad?: boolean }): { updateData: Partial<LifeRecord> };
    rebornEnd(fields: object): LifeEnd;
    rebornRevive(fields: { ad: boolean }): { updateData: Partial<LifeRecord> };
    /** Pays the lowest chapter that was won and not paid. */
    rebornChapterReward(fields: object): { rewardChapter: number; rewardInfo: RewardInfo };
  }
  interface Pushes {
    rebornInfo: RebornSimInfo;
  }
}
