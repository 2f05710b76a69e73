import type { Rows, Tables } from '../../../core/config/rows';

/** One of conditions that are tried in their order; see `conditions.ts`. */
export interface Condition {
  id: number;
  param?: number[];
}

/** Every group must hold; a group holds when one of its conditions does. */
export type Conditions = Condition[][];

/** A fighter at one of his levels. His attributes stand in the columns that `TeamFightAttrMap` names. */
export interface HeroRow {
  id: number;
  level: number;
  name: number;
  /** What he costs in the shop of a run. */
  cost: number;
  race: number[];
  job: number[];
  skill: number[];
  /** His figure, his card, and his head on the bar that decides who acts next. */
  spRes: string;
  iconRes: string;
  iconRes2: string;
  atkSound?: string;
  hitSound?: string;
  /** Rows of `TeamFightEffectConfig`: what flies to his target, and what is seen there. */
  bullet?: number;
  hitEff?: number;
}

export interface EquipRow {
  id: number;
  level: number;
  quality: number;
  /** What it costs, how often it is offered; 0: never. */
  cost: number;
  weight: number;
  iconRes: string;
  skill: number[];
}

/** When a skill gives its buffs, and to whom. */
export interface SkillEntry {
  /** 1: when the fight begins; 101 (things only): before people are counted. */
  active: number;
  /** See `targets.ts`. */
  getTarget: number;
  /** How many, and of which people, calling or flag. */
  targetParam?: number[];
  id: number[];
}

export interface BuffRow {
  /** What it waits for; see `Trigger`. */
  trigger: number[];
  triggerCond?: Conditions;
  exTriggCond?: Conditions;
  /** How often it acts; 0: without end. */
  triggerTotalCnt: number;
  target: number;
  targetRange: number;
  targetCountType: number;
  targetCountParam: number[][];
  /** 1: the same one can be hit again. */
  targetSame: number;
  effect: number[];
  exEffect?: { id: number; target: number }[];
  /** 0: once and for good; above: so many steps of `durType`; below: until somebody ends it. */
  duration: number;
  durType: number;
  aniTime?: number;
  atkSound?: string;
  hitSound?: string;
  /** Rows of `TeamFightEffectConfig`. */
  eff?: number;
  hitEff?: number;
  shakeScreen?: number;
  shakeScreenDelay?: number;
}

export interface BuffEffectRow {
  /** See `effects.ts`. */
  type: number;
  triggerCond?: Conditions;
  /** Above 0: its first value comes from a formula with the values of `formulateParam`. */
  isFormulate?: number;
  formulateStr?: string;
  formulateParam?: number[][];
  /** Otherwise from these; see `amounts.ts`. */
  valType: number;
  valParam: number[][];
  /** Above 0: the stars of its owner multiply it. */
  isEffected?: number;
  /** What never changes; stands behind the computed values. */
  param: number[];
}

/** A picture or an animation that is placed on the board or crosses it. */
export interface EffectRow {
  id: number;
  /** 1: a picture, 2: an animation. */
  resType: number;
  res: string;
  isRotate?: number;
  scale?: number;
  /** A point of the hexagon: 1 its foot, 2 its middle, 3 its head; 0: not used. */
  pos: number;
  targetPos: number;
  /** 1: above the fighters, 2: below. */
  layer: number;
  /** 1: one, 2: one for each target. */
  count: number;
  time?: number;
  /** Pixels a second. */
  speed?: number;
  delayTime?: number;
  /** 0: stays, 1: flies straight, 2: in a curve. */
  move: number;
}

export interface EchoRow {
  level: number;
  needNum: number;
  skill: number[];
  /** What it does, for the tip during a fight and for the hand-book. */
  battleText: number;
  handleText: number;
}

interface BaseRow {
  speedBarLength: number;
  /** What a blow brings of energy. */
  attMana: number;
  /** Number of the action → what everybody gets then, and how fast the fight is shown from there on. */
  combatTimeExcited: Record<number, { buff: number[]; speed: number }>;
  combatTimeLimit: number;
  /** Who may skip a fight, and watch it faster. */
  skipConditions: { type: number; value: number; cond: number }[];
  quickConditions: { type: number; value: number; cond: number }[];
}

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/teamfight/fight': {
      TeamFightHeroConfig: Rows<Rows<HeroRow>>;
      TeamFightEquipConfig: Rows<Rows<EquipRow>>;
      TeamFightSkillConfig: Rows<{ buff: SkillEntry[]; priority?: number }>;
      TeamFightBuffConfig: Rows<BuffRow>;
      TeamFightBuffEffectConfig: Rows<BuffEffectRow>;
      TeamFightEffectConfig: Rows<EffectRow>;
      TeamFightRaceConfig: Rows<{ id: number; name: number; icon: string }>;
      TeamFightRaceEchoConfig: Rows<Rows<EchoRow>>;
      TeamFightBaseConfig: BaseRow;
    };
  }
}

/** What a fight is worked out from. */
export type FightTables = Pick<
  Tables,
  | 'TeamFightHeroConfig'
  | 'TeamFightEquipConfig'
  | 'TeamFightSkillConfig'
  | 'TeamFightBuffConfig'
  | 'TeamFightBuffEffectConfig'
  | 'TeamFightRaceEchoConfig'
  | 'TeamFightAttributionConfig'
  | 'TeamFightBaseConfig'
>;

/** Rows whose keys are numbers, in the order of these. */
export const inOrder = <Row>(rows: Rows<Row> | undefined): [id: number, row: Row][] =>
  Object.entries(rows ?? {})
    .map(([id, row]): [number, Row] => [Number(id), row as Row])
    .sort(([a], [b]) => a - b);
