import type { TeamFightHeroSetData } from './hero';

/**
 * Display of a fight. The fight is calculated completely in advance; the player watches this record. Steps of a group run together, and the
 * next group starts when all have ended. Contains only plain data, so it can be stored and sent.
 */
export type Show = Step[][];

export interface Cell {
  readonly col: number;
  readonly row: number;
}

/** State of a hero at the time of a step. */
export interface Snapshot {
  uid: number;
  id: number;
  lv: number;
  starLv: number;
  isSelf: boolean;
  pos: Cell;
}

/** Position of a hero on the action bar. */
export interface RunwayRecord {
  uid: number;
  id: number;
  lv: number;
  isSelf: boolean;
  /** From 0 to `speedBarLength`. */
  targetDis: number;
  /** It is his turn. */
  isGoal: boolean;
}

export enum RunwayKind {
  Advance = 1,
  Skill = 2,
  Die = 3,
  Back = 101,
  SkillEnd = 102,
}

export enum DamageKind {
  None = 0,
  Blow = 1,
  Magic = 2,
  /** Ignores all reductions. */
  Pure = 3,
}

/** Words displayed above a hero. */
export enum WordKind {
  Immune = 3,
  Slain = 4,
}

/** Kinds of movement. */
export enum MoveKind {
  Walk = 1,
  Dash = 2,
}

/** Fields of each kind of step. The class that plays kind `Move` is called `TeamFightMoveAction`, and so on. */
export interface StepFields {
  /** Plays steps one after another. */
  Sequence: { steps: Step[] };
  /** Plays steps at the same time. */
  Parallel: { steps: Step[] };
  PlaySound: { sound: string };
  /** In ms. */
  Delay: { time: number };
  /** Increases the counter of actions; starts the frenzy with a new playback speed; or shakes the board. */
  Function: { call: 'turn' } | { call: 'mania'; speed: number } | { call: 'shake' };
  /** `params`: the direction of a dash. */
  Move: { uid: number; path: Cell[]; type: MoveKind; params: number[] };
  Repel: { hero: Snapshot; path: Cell[] };
  Flash: { uid: number; cell: Cell };
  /** `records` contains all living heroes for `Advance`, the acting one for `Skill`, and is empty otherwise. */
  Runway: { type: RunwayKind; records: RunwayRecord[]; uid: number };
  Effect: { effect: number; caster: Snapshot; targets: Snapshot[]; cell: Cell | null };
  /** `shown` is the displayed number, `real` the change of the health bar. Both are negative for damage. */
  HeroChangeHp: { uid: number; shown: number; real: number; damage: DamageKind; isCritical: boolean };
  HeroChangeShield: { uid: number; change: number };
  HeroChangeEnergy: { uid: number; change: number };
  /** `mode` 2: a rate in 1/10000; otherwise an absolute value. */
  HeroModifyAttr: { uid: number; attribute: number; value: number; mode: number };
  /** Adds or removes a bonus that applies only in a certain state; see `FighterValues.addStateAttrBuff`. */
  HeroStateAttrBuff: {
    uid: number;
    effect: number;
    state: number;
    stateParam: number[];
    attribute: number;
    value: number;
    percent: number;
    list: number[];
    isAdded: boolean;
  };
  Vertigo: { uid: number; change: number };
  SkillEnhPer: { uid: number; change: number };
  IceCold: { uid: number; change: number };
  Lurk: { uid: number; change: number };
  ForbidHealingCount: { uid: number; change: number };
  Burn: { uid: number; rate: number; change: number };
  ChangeFlag: { uid: number; flag: number; change: number };
  /** `targets` and `taunts` belong to `uids` by index; missing values stay unchanged. Taunt 0 ends a taunt. */
  FocusTarget: { uids: number[]; targets: number[]; taunts: number[] };
  HeroPopLab: { uid: number; word: WordKind };
  HeroBuff: { hero: Snapshot; buff: number };
  HeroAttack: { hero: Snapshot; target: Snapshot };
  HeroDie: { uid: number };
  /** The hero uses his skill. */
  MaxEnergy: { uid: number };
}

export type StepKind = keyof StepFields;
export type StepOf<Kind extends StepKind> = { [K in Kind]: { kind: K } & StepFields[K] }[Kind];
export type Step = StepOf<StepKind>;

export const snapshotOf = ({ uid, id, lv, starLv, isSelf, pos }: TeamFightHeroSetData): Snapshot => ({
  uid,
  id,
  lv,
  starLv,
  isSelf,
  pos: { col: pos.col, row: pos.row },
});
