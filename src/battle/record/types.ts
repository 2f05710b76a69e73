/** Values of a fighter. Ids up to 1000 are attributes of the tables; higher ones exist only in fights. */
export enum Attr {
  Hp = 1,
  Attack = 2,
  Defence = 3,
  Speed = 4,
  /** Increase of all damage dealt, and reduction of all damage taken. */
  MoreDamage = 5,
  LessDamage = 6,
  /** Probabilities in 1/10000. The attribute that reduces each has an id 50 higher. */
  LifeSteal = 101,
  Counter = 102,
  Combo = 103,
  Evade = 104,
  Critical = 105,
  Stun = 106,
  /** Additional damage of critical hits above the factor 2, in 1/10000. */
  CriticalDamage = 205,

  MaxHp = 1001,
  Energy = 1002,
  Shield = 1003,
  /** Elemental damage of a normal and of a critical hit. */
  wuxing1 = 1011,
  wuxing5 = 1015,
  wuxingCrit1 = 1021,
  wuxingCrit5 = 1025,
  /** Additional damage of a hit, by element. */
  EnergyDamage = 1030,
  EnergyDamage5 = 1035,
}

/** Type of an entry in a fight record. */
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
  Fury = 10,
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

/** An entry of a fight record. Its groups run one after another, the entries of a group at the same time. */
export interface EventRecord {
  typ: EventType;
  /** Id of the round, skill, behaviour or buff. */
  i?: number;
  /** Positions of attacker and target: positive on the left side, negative on the right. */
  c?: number;
  t?: number;
  as?: number[];
  vs?: Changes;
  es?: EventRecord[][];
}

/** Public look of a player. */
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
  /** Position → id of a helper such as a pet. */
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
  /** Position → damage dealt. */
  damage?: Changes;
  /** Remaining values of both fighters. */
  left?: Changes;
  atkAttr?: Changes;
  defAttr?: Changes;
  mustChangeTurn?: boolean;
  notChangeTurn?: boolean;
  /** Level of the dungeon's bloodline blessing. The sign indicates the side. */
  bloodlineOffset?: number;
  guildBossAllDamage?: number;
  recordId?: string | number;
  /** True for replays. */
  isBackFight?: boolean;
}
