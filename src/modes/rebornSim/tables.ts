import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** What an event brings: kind 1 changes attribute `id` by `value`, kind 3 gives the advanced entry `id`. */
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
  /** Ends well or badly. */
  Trial = 3,
  Breakthrough = 5,
  Story = 8,
}

/** A text of our own, or the number of an operator's text. */
type Words = number | string;

export interface EventRow {
  id: number;
  eventSort: EventSort;
  /** The group of options of a choice. */
  relateButton: number;
  rewards: readonly Gain[];
  year: number;
  /** The first "race" and "gender" become those of the character. */
  eventText: Words;
  completeDesc: Words;
  uncompletedDesc: Words;

  // The rest is for the server.

  /** Realm stages in which the event can happen by itself. Without them it only follows a choice. */
  stages?: readonly [from: number, to: number];
  weight?: number;
  race?: number;
  /** Chapter from which the event happens. */
  chapter?: number;
  /** The only chapter in which it happens. */
  world?: number;
  /** Happens only after this option was chosen earlier in this life. */
  after?: number;
  /** Happens only after this option was chosen in a past life, and once for each time. */
  memory?: number;
  /** Conditions of the character. All must hold. */
  needs?: readonly Condition[];
  /** Chance of a trial in 1/10000, with a value of `test` in its attribute; each point more adds to it. */
  rate?: number;
  test?: readonly [attribute: number, value: number];
  /** What a failure costs. */
  losses?: readonly Gain[];
  /** A failure is the end of the life. */
  fatal?: boolean;
  /** The event ends the life. Among those whose `needs` hold, the first is told. */
  ending?: boolean;
}

export interface ButtonRow {
  id: number;
  /** Of groups: the question and the options. */
  text?: Words;
  typeValue?: readonly number[];
  /** Of options. */
  name?: Words;
  consume?: readonly Stack[];
  requirePropAnd?: readonly Condition[];
  requirePropOr?: readonly Condition[];
  /** For the server: one of these events follows at once. */
  next?: readonly number[];
  /** For the server: an event of a later life answers this choice. */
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
  /** Potential that the breakthrough expects. */
  reach: number;
  miniRate: number;
  baseRate: readonly number[];
  pellet: number;
  /** For the server: events before the breakthrough, and the event of the breakthrough itself. */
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
  /** 1 main, 3 secondary; others are shown apart. */
  type: number;
  score: number;
  /** Value at birth. Only the server reads it. */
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
    /** For the server: points of the first life, and what each lost life adds up to a limit. */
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
