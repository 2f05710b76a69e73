import type { Rows, Tables } from '../../../core/config/rows';

/** Conditions that are tested in order; see `conditions.ts`. */
export interface Condition {
  id: number;
  param?: number[];
}

/** All groups must be true. A group is true if one of its conditions is. */
export type Conditions = Condition[][];

/** A hero at one of his levels. The attribute columns are named by `TeamFightAttrMap`. */
export interface HeroRow {
  id: number;
  level: number;
  name: number;
  /** Price in the shop of a run. */
  cost: number;
  race: number[];
  job: number[];
  skill: number[];
  /** Figure, card picture, and avatar on the action bar. */
  spRes: string;
  iconRes: string;
  iconRes2: string;
  atkSound?: string;
  hitSound?: string;
  /** Rows of `TeamFightEffectConfig`: projectile, and effect on the target. */
  bullet?: number;
  hitEff?: number;
}

export interface EquipRow {
  id: number;
  level: number;
  quality: number;
  /** Price, and weight in the shop (0: never offered). */
  cost: number;
  weight: number;
  iconRes: string;
  skill: number[];
}

/** Time at which a skill gives its buffs, and to whom. */
export interface SkillEntry {
  /** 1: at the start of the fight. 101 (equipment only): before races are counted. */
  active: number;
  /** See `targets.ts`. */
  getTarget: number;
  /** Number of targets, then a race, job or flag. */
  targetParam?: number[];
  id: number[];
}

export interface BuffRow {
  /** Triggers; see `Trigger`. */
  trigger: number[];
  triggerCond?: Conditions;
  exTriggCond?: Conditions;
  /** Maximum number of activations; 0 for no limit. */
  triggerTotalCnt: number;
  target: number;
  targetRange: number;
  targetCountType: number;
  targetCountParam: number[][];
  /** 1: the same target can be selected repeatedly. */
  targetSame: number;
  effect: number[];
  exEffect?: { id: number; target: number }[];
  /** 0: immediate and permanent. Positive: number of steps of `durType`. Negative: until it is ended. */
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
  /** Effect code; see `effects.ts`. */
  type: number;
  triggerCond?: Conditions;
  /** Above 0: the first value is calculated with a formula from the values of `formulateParam`. */
  isFormulate?: number;
  formulateStr?: string;
  formulateParam?: number[][];
  /** Formula for the values; see `amounts.ts`. */
  valType: number;
  valParam: number[][];
  /** Above 0: multiplied by the owner's stars. */
  isEffected?: number;
  /** Constants, appended to the calculated values. */
  param: number[];
}

/** Picture or animation that is placed on the board or flies across it. */
export interface EffectRow {
  id: number;
  /** 1: picture, 2: animation. */
  resType: number;
  res: string;
  isRotate?: number;
  scale?: number;
  /** Point of a field: 1 feet, 2 centre, 3 head; 0 unused. */
  pos: number;
  targetPos: number;
  /** 1: in front of the heroes, 2: behind. */
  layer: number;
  /** 1: a single effect, 2: one per target. */
  count: number;
  time?: number;
  /** In px per second. */
  speed?: number;
  delayTime?: number;
  /** 0: stays in place, 1: flies straight, 2: flies in a curve. */
  move: number;
}

export interface EchoRow {
  level: number;
  needNum: number;
  skill: number[];
  /** Description during a fight, and in the reference. */
  battleText: number;
  handleText: number;
}

interface BaseRow {
  speedBarLength: number;
  /** Energy per attack. */
  attMana: number;
  /** Action number → buffs for all heroes, and playback speed from then on. */
  combatTimeExcited: Record<number, { buff: number[]; speed: number }>;
  combatTimeLimit: number;
  /** Conditions for skipping a fight, and for watching it faster. */
  skipConditions?: { type: number; value: number; cond: number }[];
  quickConditions?: { type: number; value: number; cond: number }[];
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

/** Tables needed to calculate a fight. */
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

/** Rows sorted by their numeric keys. */
export const inOrder = <Row>(rows: Rows<Row> | undefined): [id: number, row: Row][] =>
  Object.entries(rows ?? {})
    .map(([id, row]): [number, Row] => [Number(id), row as Row])
    .sort(([a], [b]) => a - b);
