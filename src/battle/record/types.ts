/** Values of a fighter that a fight changes, beside the attributes of the tables. */
export enum Attr {
  MaxHp = 1,
  Attack = 2,
  Defence = 3,
  Speed = 4,
  Hp = 1001,
  Energy = 1002,
  Shield = 1003,
}

/** What an entry of a fight tells. */
export enum EventType {
  Round = 0,
  UseSkill = 1,
  SkillBehavior = 2,
  ChangeHp = 3,
  AddBuff = 4,
  RemoveBuff = 5,
  Dead = 6,
  BuffEffect = 7,
  Relive = 8,
  ChangeVar = 9,
  Nothing = 10,
}

export enum UseSkillKind {
  Normal = 0,
  Counter = 1,
  Combo = 2,
}

export enum HitKind {
  Normal = 0,
  Critical = 1,
  Dodge = 2,
}

export enum BuffStateKind {
  Freeze = 1,
  FengYin = 2,
  Burn = 3,
  Poison = 4,
  Bleed = 5,
  Backlash = 6,
  XiShou = 7,
  XueZhu = 8,
}

export enum BuffEffectKind {
  State = 1,
  FanZhen = 2,
  FanShang = 3,
  ZhanSha = 4,
  TrashIce = 5,
  ExplodeShield = 6,
  PetSoul = 7,
  BaihuBuff = 8,
  PetFengYin = 9,
  XueZhu = 10,
}

export type Changes = Record<string, number>;

/** One entry of a fight; its groups follow each other, and what stands in one group happens together. */
export interface EventRecord {
  typ: EventType;
  /** Round, skill, behaviour or buff. */
  i?: number;
  /** Positions: positive on the left side, negative on the right one. */
  c?: number;
  t?: number;
  as?: number[];
  vs?: Changes;
  es?: EventRecord[][];
}

export interface EntityRecord {
  pos: number;
  id: number;
  type?: number;
  maxHp?: number;
  vars?: Changes;
  /** Position → what else fights for this fighter, such as a pet. */
  parts?: Record<string, number>;
  partValues?: Record<string, number>;
  showInfo?: {
    dbid?: string;
    name?: string;
    level?: number;
    kungfuId?: number;
    subJob?: number;
    power?: number;
    [more: string]: unknown;
  };
  handler?: string;
  dbid?: string;
}

/** A whole fight, as the server has decided it. */
export interface FightRecord {
  type: number;
  win: number;
  entitys: EntityRecord[];
  events: EventRecord[];
  damage?: Record<string, number>;
  atkAttr?: Changes;
  defAttr?: Changes;
  mustChangeTurn?: boolean;
  notChangeTurn?: boolean;
  recordId?: string | number;
  isBackFight?: boolean;
}
