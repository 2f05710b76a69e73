/** What a fighter has. Up to a thousand these are the attributes of the tables, beyond it what only fights know. */
export enum Attr {
  Hp = 1,
  Attack = 2,
  Defence = 3,
  Speed = 4,
  /** On all damage that it does, and off all that it takes. */
  MoreDamage = 5,
  LessDamage = 6,
  /** Chances in ten-thousandths. 50 further on stands what protects from each. */
  LifeSteal = 101,
  Counter = 102,
  Combo = 103,
  Evade = 104,
  Critical = 105,
  Stun = 106,
  /** What a critical blow does beyond the double, in ten-thousandths. */
  CriticalDamage = 205,

  MaxHp = 1001,
  Energy = 1002,
  Shield = 1003,
  /** What an element adds to a blow, and to a critical one. */
  wuxing1 = 1011,
  wuxing5 = 1015,
  wuxingCrit1 = 1021,
  wuxingCrit5 = 1025,
  /** Damage that splits off from a blow. */
  EnergyDamage = 1030,
  EnergyDamage5 = 1035,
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
  None = 0,
  Freeze = 1,
  FengYin = 2,
  Burn = 3,
  Poison = 4,
  Bleed = 5,
  Backlash = 6,
  XiShou = 7,
  XueZhu = 8,
  Stun = 9,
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

/** How others see a player. */
export interface ShowInfo {
  dbid?: string;
  serverName?: string;
  name?: string;
  level?: number;
  power?: number;
  kungfuId?: number;
  subJob?: number;
  fate?: number;
  foreverCard?: number;
  petId?: number;
  petSoulId?: number;
  fashionMap?: Record<string, number>;
  valhallaSkills?: { skillId: number; quality?: number }[];
  playerInfo?: { avatar?: number; avatarUrl?: string; level?: number; dbid?: string; name?: string };
  [more: string]: unknown;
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
  showInfo?: ShowInfo;
  handler?: string;
  dbid?: string;
}

/** A whole fight, as the server has decided it. */
export interface FightRecord {
  type: number;
  win: number;
  entitys: EntityRecord[];
  events: EventRecord[];
  /** Position → damage that it has done. */
  damage?: Changes;
  /** What the two fighters have left. */
  left?: Changes;
  atkAttr?: Changes;
  defAttr?: Changes;
  mustChangeTurn?: boolean;
  notChangeTurn?: boolean;
  /** The level of the blood's blessing in a dungeon; the sign is its side. */
  bloodlineOffset?: number;
  guildBossAllDamage?: number;
  recordId?: string | number;
  /** A fight that is only looked at. */
  isBackFight?: boolean;
}
