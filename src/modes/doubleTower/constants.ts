/** Constants for the rules, windows and tables of the double tower. */

/** 1: the player's side at the bottom, 2: the opponent's at the top. */
export type Camp = 1 | 2;
export const otherCamp = (camp: number): Camp => (camp === 1 ? 2 : 1);

export const CHARIOT = 1;
export const HERO = 2;
/** Summoned units are soldiers too. */
export const SOLDIER = 3;

export const AIR = 1;
export const LAND = 2;

/** Lanes. The middle one is in the air. */
export const [LEFT_ROUTE, AIR_ROUTE, RIGHT_ROUTE] = [1, 2, 3];

/** States of an entity. */
export const [IDLE, MOVE, ATTACK, STAR_UP] = [0, 1, 2, 3];

/** Types of battles: against a script, or against the line-up of another player. */
export const [NORMAL_BATTLE, RANKED_BATTLE] = [1, 2];

/** Results, also for the server. */
export const [UNDECIDED, WON, LOST] = [-1, 0, 2];

export const PERCENT = 10_000;
/** Battle frames per second. Show rows count 30 frames per second. */
export const FRAMES = 60;

/** Attribute ids. Percentages and rates are in 1/10000. */
export enum Attr {
  MaxHp = 1,
  Attack = 2,
  Armor = 3,
  MagicDefence = 4,
  PureDefence = 5,
  HealPower = 6,
  HealReceived = 7,
  Crit = 8,
  CritDamage = 9,
  Dodge = 10,
  CritResistance = 11,
  CritDamageResistance = 12,
  Hit = 13,
  DamageIncrease = 14,
  DamageReduction = 15,
  /** Number of px per battle frame. */
  MoveSpeed = 17,
  /** Number of battle frames between two attacks. */
  AttackInterval = 18,
  ArmorPenetration = 20,
  MagicPenetration = 21,
  PurePenetration = 22,
  /** Share of the maximum HP of the unit's chariot that is added to its attack. */
  AttackByChariot = 25,
  /** Critical rate against slowed victims. */
  CritOnSlowed = 26,
  ControlResistance = 30,
  /** Share of the caused damage by which the unit's chariot is healed. */
  LifeSteal = 31,
  HpPercent = 1001,
  AttackPercent = 1002,
  /** If negative, the entity counts as slowed. */
  MoveSpeedPercent = 1003,
  AttackSpeedPercent = 1004,
  DamageType = 2001,
}

/** Values of `Attr.DamageType`. */
export const [PHYSICAL, MAGIC, PURE, HEAL] = [1, 2, 3, 4];

export const LabelType = { Hurt: 0, CritHurt: 1, Cure: 2, Miss: 3 } as const;

const upTo = (first: number, last: number): number[] =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index);

export const DoubleTowerConst = {
  /** Attributes that entities calculate. All others are 0. */
  AttrTypeList: [...upTo(0, 18), ...upTo(20, 27), 30, 31, ...upTo(1001, 1004), 2001],
  /** Text ids of the damage types. */
  AttackTypeDesc: { 1: 30036326, 2: 30036327, 3: 30036328, 4: 30036329 } as Record<number, number>, // 物理 / 法术 / 真实 / 治疗
  LabelType,
  /** Distance in px of the chariot's entrance. */
  ChariotBornDistance: 200,
  LeftRouteDistance: 186,
  RightRouteDistance: 209,
  AirDis: 20,
  /** Maximum distance in px by which soldiers can be pushed back behind their spawn line. */
  RepelThreshold: -80,
  /** `searchType` of a soldier → bit mask of the move types that he attacks. */
  SoldierSearchDic: { 1: 1, 2: 2, 3: 63 } as Record<number, number>,
  DefaultBulletRes: { name: 'sp_skill_fly_502', scale: 1, showType: 1 },
  HpBarOffset: 5,
  ShipModelId: 1,
  ChariotScale: 1,
  ChariotMaxLevel: 6,
  DTHeroStarIcon: {
    1: 'common_star_quality_2',
    2: 'common_star_quality_3',
    3: 'common_star_quality_4',
    4: 'common_star_quality_5',
  } as Record<number, string>,
  /** Effect types whose attributes depend on other data, the events that change this data, and the side whose events count. */
  BuffEffectTypeEventDic: {
    15: { events: ['DOUBLETOWER_ADD_HERO', 'DOUBLETOWER_HEROREMOVEFROMLIST'], isEnemy: true },
    17: {
      events: ['DOUBLETOWER_ADD_HERO', 'DOUBLETOWER_HEROREMOVEFROMLIST', 'DOUBLETOWER_HERO_STAR_UP'],
      isEnemy: false,
    },
    40: { events: ['DOUBLETOWER_ADD_HERO', 'DOUBLETOWER_HEROREMOVEFROMLIST'], isEnemy: false },
    30: { events: ['DOUBLETOWER_SOLDIER_CREATE', 'DOUBLETOWER_SOLDIER_DEAD'], isEnemy: true },
    21: { events: ['DOUBLETOWER_CHARIOT_HP_UPDATE'], isEnemy: false },
    50: { events: ['DOUBLETOWER_CHARIOT_HP_UPDATE'], isEnemy: false },
  } as Record<number, { events: BattleEvent[]; isEnemy: boolean }>,
};

/** Numbers in the tables of skills, buffs and halos. */
export const DoubleTowerSkillConst = {
  TargetType: { Self: 1, Hero: 2, Chariot: 3, AirSoldier: 4, LandSoldier: 5, summon: 6 },
  TargetActionType: { All: 0, Self: 1, We: 2, enemy: 3 },
  /** `maxStarPassive` is learned when the hero reaches its highest star. */
  SkillType: { active: 1, passive: 2, maxStarPassive: 3 },
  /** Activation times of buffs. 0: immediately when the entity receives the buff. */
  TriggerTimeType: {
    OnHit: 1,
    OnOwnerDie: 2,
    OnEntityBorn: 3,
    OnAddCoin: 4,
    OnCauseImmediateDamage: 5,
    HealOther: 6,
    OnEnemyDie: 7,
    OnPlayerHeroSell: 8,
    OnSelfChariotSufferedFatalDamage: 9,
    OnSelfChariotGetHeal: 10,
    OnAttack: 11,
  },
  TriggerConditionType: { OnHitDamageOverPercent: 1 },
  HaloConditionType: { None: 0, PlayerOccupationCount: 1, CantTriggerOccupationPassive: 2 },
  /** Effect type on the victim → attribute of the attacker that is added to his critical rate. */
  BuffCritAttrMap: { 101: 23, 102: 24, 104: 27 } as Record<number, number>,
};

/** Positions in the scene of a battle, in px. */
export const FIELD = {
  width: 720,
  /** Position of the chariots, and of the lines where their soldiers start. */
  chariots: { 1: { x: 360, y: 930 }, 2: { x: 360, y: 280 } },
  spawns: { 1: { x: 360, y: 860 }, 2: { x: 360, y: 330 } },
  /** Positions of the seats 1 to 6 relative to a chariot, for the bones `seat_1` to `seat_6`. */
  seats: [
    { x: -104, y: 26 },
    { x: 104, y: 26 },
    { x: -70, y: -38 },
    { x: 70, y: -38 },
    { x: -34, y: -102 },
    { x: 34, y: -102 },
  ],
} as const;

/** Events of a battle. Windows receive them on the message bus. */
export interface BattleEvents {
  DOUBLETOWER_GAMESTART: [];
  DOUBLETOWER_COIN_UPDATE: [];
  DOUBLETOWER_ENEMY_COIN_UPDATE: [];
  DOUBLETOWER_EQUIP_UPDATE: [];
  DOUBLETOWER_HALO_CHECK_TRIGGER: [];
  DOUBLETOWER_REMOVE_TEMP_HALO: [camp: Camp, halo: number];
  DOUBLETOWER_CHARIOT_HP_UPDATE: [camp: Camp];
  DOUBLETOWER_CHARIOT_GET_HURT: [camp: Camp, damage: number];
  DOUBLETOWER_CHARIOT_GET_HEAL: [camp: Camp, amount: number, healer: number];
  DOUBLETOWER_SUFFERED_FATAL_DAMAGE: [camp: Camp];
  DOUBLETOWER_ENTITY_DIE: [id: number];
  DOUBLETOWER_SELL_HERO: [camp: Camp];
  DOUBLETOWER_ADD_HERO: [camp: Camp];
  DOUBLETOWER_HEROREMOVEFROMLIST: [camp: Camp];
  DOUBLETOWER_HERO_STAR_UP: [camp: Camp];
  DOUBLETOWER_SOLDIER_CREATE: [camp: Camp];
  DOUBLETOWER_SOLDIER_DEAD: [camp: Camp];
  DOUBLETOWER_HEROHEADCELL_UPDATE: [];
  DOUBLETOWER_CHIYOU_SHIELD_UPDATE: [camp: Camp];
  DOUBLETOWER_DECISIVE_BATTLE: [];
  DOUBLETOWER_CHEAT: [];
  /** A ranked opponent has new cards. */
  DT_PVP_AI_TEST_LIST: [];
  DOUBLETOWER_CREATE_ENTITY: [id: number];
  DOUBLETOWER_UPDATETOWERLEVEL: [camp: Camp];
}
export type BattleEvent = keyof BattleEvents;

declare module '../../core/bus/MessageDef' {
  interface Events extends BattleEvents {
    DOUBLETOWER_SEVER_RESTART: [];
    DOUBLETOWER_GETGAMESTARTRSP: [];
    DOUBLETOWER_INFO_UPDATE: [];
    DOUBLETOWER_EXCHANGEBATTLEHEROID: [];
    DOUBLETOWER_SCORE_UPDATE: [];
    DOUBLETOWER_SEASON_REWARD_RECEIVE: [];
    DOUBLETOWER_NEW_HERO_RED_UPDATE: [];
    DOUBLETOWER_MAIN_HERO_UPDATE: [];
    DOUBLETOWER_UPDATE_TOP_RANK: [];
    DOUBLETOWER_UPDATE_LOG: [];
  }
}
