import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Result of an event. Kind 1 changes attribute `id` by `value`, kind 3 gives the advanced entry `id`. */
export type Gain = readonly [kind: GainKind, id: number, value: number];
export enum GainKind {
  Attribute = 1,
  Entry = 3,
}

/** Comparison 0: at least `value`; 1: at most. */
export type Condition = readonly [attribute: number, value: number, comparison: number];

export enum EventSort {
  Plain = 1,
  Choice = 2,
  /** Succeeds or fails. */
  Trial = 3,
  Breakthrough = 5,
  Story = 8,
}

/** A text, or the id of one of the operator's texts. */
type Words = number | string;

export interface EventRow {
  id: number;
  eventSort: EventSort;
  /** Id of the group of options. */
  relateButton: number;
  rewards: readonly Gain[];
  year: number;
  /** In the text, the first "race" and "gender" are replaced with those of the character. */
  eventText: Words;
  eventTextTw?: Words;
  completeDesc: Words;
  completeDescTw?: Words;
  uncompletedDesc: Words;
  uncompletedDescTw?: Words;

  // Only the server uses the following columns.

  /** Realm stages in which the event can happen randomly. Without them, it only follows a choice. */
  stages?: readonly [from: number, to: number];
  weight?: number;
  /** Only characters of these races meet the event. */
  races?: readonly number[];
  /** The event can only be the first one of a life. */
  isBirth?: boolean;
  /** First chapter in which the event happens. */
  chapter?: number;
  /** The only chapter in which it happens. */
  world?: number;
  /** The event requires that this option was chosen earlier in the same life. */
  after?: number;
  /** The event requires that this option was chosen in a past life. It happens once for each time. */
  memory?: number;
  /** Required attributes of the character. All must match. */
  needs?: readonly Condition[];
  /** Success rate of a trial in 1/10000 for a character with the value `test`. Each additional point increases it. */
  rate?: number;
  test?: readonly [attribute: number, value: number];
  /** Losses after a failure. */
  losses?: readonly Gain[];
  /** A failure ends the life. */
  fatal?: boolean;
  /** The event ends the life. Of all endings whose `needs` match, the first one is used. */
  ending?: boolean;
}

export interface ButtonRow {
  id: number;
  /** The question; only for groups of options. */
  text?: Words;
  textTw?: Words;
  typeValue?: readonly number[];
  /** Label of an option. Only options have one. */
  name?: Words;
  nameTw?: Words;
  consume?: readonly Stack[];
  requirePropAnd?: readonly Condition[];
  requirePropOr?: readonly Condition[];
  /** One of these events follows immediately. Only the server uses this. */
  next?: readonly number[];
  /** Whether the server stores this choice, because an event in a later life depends on it. */
  isRemembered?: boolean;
}

export interface EntryRow {
  id: number;
  name: number;
  quality: number;
  propertyChange: readonly Stack[];
  propertyDescribe: number;
}

export interface RealmRow {
  id: number;
  name: number;
  /** Potential required for the breakthrough. */
  reach: number;
  miniRate: number;
  baseRate: readonly number[];
  pellet: number;
  /** Number of events before the breakthrough, and id of the breakthrough event (`trial`). Only the server reads these. */
  events: number;
  trial: number;
}

export interface CrossRow {
  difference: number;
  correction: number;
  pelletRate: number;
}

export interface AttrLevelRow {
  level: number;
  duration: readonly [low: number, high: number];
  name: number;
  quality: number;
}

export interface AttrRow {
  id: number;
  name: number;
  desc: number;
  /** 1: main attribute, 3: secondary. Others are shown separately. */
  type: number;
  score: number;
  /** Initial value. Only the server uses it. */
  initial?: number;
}

export interface RebornTables {
  RebornSimBaseConfig: {
    openBag: readonly { id: number; value: number }[];
    dailyRewards: Stack[];
    dailyRewardCount: number;
    entryRethrow: readonly Stack[];
    freeTalentPoint: number;
    maxTalentPointPerType: number;
    /** Talent points of the first life. Each lost life adds `lostTalentPoint`, up to a maximum. Only the server reads these. */
    talentPoint: number;
    lostTalentPoint: number;
    mostTalentPoint: number;
  };
  RebornSimChapterConfig: Rows<{
    id: number;
    name: number;
    show: Record<number, number[]>;
    rebornCost: Stack[];
    rewards: Stack[];
    victoryScore: number;
    titleIcon: string;
    bannerIcon: string;
    initialEntryChooseTime: number;
    /** Last realm of the chapter, after which a life ends. Only the server reads it. */
    lastStage: number;
  }>;
  RebornSimEventConfig: Rows<EventRow>;
  RebornSimEventButtonConfig: Rows<ButtonRow>;
  RebornSimAttrConfig: Rows<AttrRow>;
  RebornSimAttrLevelConfig: Rows<Rows<AttrLevelRow>>;
  RebornSimBornEntryConfig: Rows<EntryRow>;
  RebornSimAdvEntryConfig: Rows<EntryRow>;
  RebornSimNameConfig: Rows<{ lastName: number }>;
  RebornSimFirstNameConfig: Rows<{ firstName: number }>;
  RebornSimRealmConfig: Rows<RealmRow>;
  RebornSimCrossConfig: Rows<CrossRow>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/rebornSim': RebornTables;
  }
}
