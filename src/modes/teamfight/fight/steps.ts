import type { TeamFightHeroSetData } from './hero';

/**
 * What the player sees of a fight. The whole fight is worked out at once; what he watches afterwards is this record, played group by
 * group: the steps of one group together, the next group when all of them have ended. Plain data throughout, so it can be kept,
 * compared and sent.
 */
export type Show = Step[][];

export interface Cell {
  readonly col: number;
  readonly row: number;
}

/** Somebody as he stood when the step was written down. */
export interface Snapshot {
  uid: number;
  id: number;
  lv: number;
  starLv: number;
  isSelf: boolean;
  pos: Cell;
}

/** Where somebody is on the bar that decides who acts next. */
export interface RunwayRecord {
  uid: number;
  id: number;
  lv: number;
  isSelf: boolean;
  /** From 0 to `speedBarLength`. */
  targetDis: number;
  /** He acts now. */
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
  /** Nothing lowers it. */
  Pure = 3,
}

/** Words that pop up over somebody. */
export enum WordKind {
  Immune = 3,
  Slain = 4,
}

/** What walks or dashes. */
export enum MoveKind {
  Walk = 1,
  Dash = 2,
}

/** By kind, what a step says. The class that plays kind `Move` is called `TeamFightMoveAction`, and so on. */
export interface StepFields {
  /** One after the other. */
  Sequence: { steps: Step[] };
  /** All at once. */
  Parallel: { steps: Step[] };
  PlaySound: { sound: string };
  /** Milliseconds. */
  Delay: { time: number };
  /** The counter of actions goes on by one; the frenzy rises, and the game goes at `speed` from now on; the board shakes. */
  Function: { call: 'turn' } | { call: 'mania'; speed: number } | { call: 'shake' };
  /** `params`: the direction of a dash. */
  Move: { uid: number; path: Cell[]; type: MoveKind; params: number[] };
  Repel: { hero: Snapshot; path: Cell[] };
  Flash: { uid: number; cell: Cell };
  /** `records`: everybody who lives for `Advance`, the one who acts for `Skill`, nobody else. */
  Runway: { type: RunwayKind; records: RunwayRecord[]; uid: number };
  Effect: { effect: number; caster: Snapshot; targets: Snapshot[]; cell: Cell | null };
  /** `shown` pops up as a number, `real` changes the bar. Both are below 0 for damage. */
  HeroChangeHp: { uid: number; shown: number; real: number; damage: DamageKind; isCritical: boolean };
  HeroChangeShield: { uid: number; change: number };
  HeroChangeEnergy: { uid: number; change: number };
  /** `mode` 2: a share in ten-thousandths; any other: a value. */
  HeroModifyAttr: { uid: number; attribute: number; value: number; mode: number };
  /** A bonus that holds in a state comes (`isAdded`) or goes; see `FighterValues.addStateAttrBuff`. */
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
  /** For each of `uids` in order; what a list does not have stays as it is. A taunt of 0 ends it. */
  FocusTarget: { uids: number[]; targets: number[]; taunts: number[] };
  HeroPopLab: { uid: number; word: WordKind };
  HeroBuff: { hero: Snapshot; buff: number };
  HeroAttack: { hero: Snapshot; target: Snapshot };
  HeroDie: { uid: number };
  /** He lets loose his skill. */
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
