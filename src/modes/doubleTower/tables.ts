import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Lists "by star" start with star 1, unless stated otherwise. Rates are in 1/10000, times in battle frames of 1/60 s. */

export interface LimitRow {
  /** Time in the battle in seconds from which the row applies. */
  time: number;
  /** Share of its maximum HP that each chariot loses per second. */
  hpDec: number;
  /** Coins for each side per second. */
  extraCoin: number;
  /** Reduction of the chariots' healing and of new shields. */
  healDec: number;
  chiyouShieldDec: number;
}

export interface DoubleTowerBase {
  CombatTimeLimit: number;
  CarBasicHP: number;
  /** Maximum number of heroes on a chariot. */
  CarLevelLimit: number;
  /** Price of each level of the chariot, starting with the upgrade to level 2. */
  LevelUpCost: number[];
  /** Cards in the first battle, which has a tutorial. */
  firstBattleRefresh: number[][];
  battleWinRewards: Stack[];
  dailyWinCountMax: number;
  longTimeBattleLimit: LimitRow[];
  SilverCoinInitialNum: number;
  SilverCoinBaseNum: number;
  SilverCoinIncreaseNum: number;
  SilverCoinMaximumNum: number;
  /** Weights for equipment and coins. */
  BoxBaseWeight: [equipment: number, coins: number];
  /** Weights of the equipment types, starting with type 1. */
  BoxEquipWeight: number[];
  /** Minimum and maximum duration of the matching screen in seconds. */
  matchingTime: [min: number, max: number];
  tipsLibrary: number[];
  preloadSound: string[];
}

export interface DoubleTowerHeroRow {
  id: number;
  quality: number;
  /** A line-up can contain only one hero of each group. */
  group: number;
  occupation: number;
  damageType: number;
  /** Cooldown of the active skill. */
  attackSpeed: number;
  /** Number of px that bullets move in 20 ms. */
  trajectorySpeed: number;
  /** Attack by star. */
  starParam: number[];
  /** Probability weight of the card by current star. The first entry is for heroes who are not on the chariot. */
  weight: number[];
  occupationSuggest?: number[];
  skill: number;
  starPassiveSkill1: number;
  starPassiveSkill2: number;
  maxStar: number;
  /** Id in `DoubleTowerShowConfig`. */
  modelId: number;
  skillSound?: string;
  lifeStealEffect?: string;
  starSellPrice: number[];
  /** 1: halos of this hero can be disabled. */
  haloOwn?: number;
  skillDesc: number;
  passiveDesc: number;
  passiveDesc2: number;
}

export interface HeroBaseRow {
  /** Quality → attribute → value at level 1. */
  AttributionBase: Record<number, Record<number, number>>;
  /** Attribute → increase per level, as a share of the value at level 1. */
  AttributionParameter: Record<number, number>;
  HeroHitBase: number;
  HeroCritBase: number;
  HeroCritDamageBase: number;
  HeroArmorBase: number;
  HeroArmorPenetrationBase: number;
  HeroPenetrationResisBase: number;
  HeroPenetrationBase: number;
  HeroTearingDecreaseBase: number;
  HeroTearingIncreaseBase: number;
}

export interface EffectRes {
  name: string;
  scale: number;
  sound?: string;
}

export interface BulletRes {
  name: string;
  scale: number;
  /** 1: picture, 2: animation. */
  showType: number;
  /** The bullet spins instead of pointing along its path. */
  isRotate?: number | boolean;
}

export interface SkillRow {
  id: number;
  /** `SkillType`. */
  skillType: number;
  /**
   * How the skill reaches its targets. 0: immediately, 1 and 2: a bullet for each, 3 and 4: through a lane, 5 and 6: exploding, 7 and 8:
   * full-screen.
   */
  targetSelection: number;
  /** Id in `DoubleTowerSkillTargetConfig`. */
  target: number;
  buffList: number[];
  flyingObjectEffect?: BulletRes;
  hitEffect?: EffectRes;
  skillIcon: string;
  /** 0: no icon. */
  skillIconAppear: number;
}

export interface SkillTargetRow {
  /** `TargetType`. */
  targetType: number[];
  /** `TargetActionType`. */
  enemy: number;
  /** 0 or absent: all. */
  occupation?: number;
  /** 1: only targets within `rangeSize`. */
  rangeType?: number;
  rangeSize?: number;
  /** Effect types of buffs that the target must have. `buffStateSelection` 1: all of them, 2: at least one. */
  buffState?: number[];
  buffStateSelection?: number;
  /** Maximum number of targets. By default, or if it is not above 0, all. */
  numLimit?: number;
  includeTarget?: number;
}

export interface BuffRow {
  id: number;
  effectType: number;
  /** `TriggerTimeType`; 0 or undefined: immediately. */
  triggerTime?: number;
  triggerParam?: number;
  condition?: number;
  conditionValue?: number;
  attrType?: number;
  attrValue?: number;
  param?: number;
  param2?: number[];
  buffList?: number[];
  /** Id in `DoubleTowerSkillTargetConfig`. By default, the buff affects its owner. */
  target?: number;
  /** Mode 1: all at once, 0: one after the other. */
  summon?: [id: number, count: number, mode: number];
  /** Duration; 0 or undefined: permanent. */
  time?: number;
  /** Number of frames between two activations. */
  interval?: number;
  cd?: number;
  /** Probability of an activation. By default it is certain. */
  chance?: number;
  /** 1: the buff slows, stuns or otherwise hinders its owner. */
  isControl?: number;
  maxLayer?: number;
  haloList?: number[];
  effectSpineList?: string[];
  /** Ids in `DoubleTowerVFXConfig`: while the buff lasts, at each activation, and at its end. */
  buffVFX?: number;
  buffTriggerVFX?: number;
  buffEndVFX?: number;
}

export interface HaloRow {
  id: number;
  sameHalo?: number[];
  /** `HaloConditionType`. */
  conditionType: number;
  conditionValues?: number[];
  /** Buffs that the targets have while the halo is active. */
  buffList: number[];
  /** Id in `DoubleTowerSkillTargetConfig`. By default, all heroes of the side. */
  target?: number;
}

interface UnitRow {
  /** 1: air, 2: land. */
  posType: number;
  attackSpeed: number;
  /** Double the number of px per frame. */
  moveSpeed: number;
  damageType: number;
  money: number;
  modelId: number;
  projectile?: BulletRes;
  projectileHitRes?: string;
  attackRange: number;
  /** 1: melee attack, 2: ranged attack. */
  attackType: number;
  /** In percent. */
  resScale: number;
}

export interface NpcRow extends UnitRow {
  attack: number;
  hp: number;
  /** Attacks 1: air, 2: land, 3: both. */
  searchType: number;
}

export interface SummonRow extends UnitRow {
  /** Share of the master's attack, and share of his HP by his star. */
  summonAttackParameter: number;
  summonHpParameter: number[];
  additionalAttribution?: [attribute: number, value: number][];
  buffList?: number[];
  /** Id in `DoubleTowerSkillTargetConfig`. */
  Target: number;
  lifeTime: number;
}

export interface WaveRow {
  /** The next batch starts when all soldiers of the previous one are dead. */
  batchIndex: number;
  /** Continuous number over all batches, starting with 1. */
  index: number;
  /** Contains one id of `DoubleTowerNPCConfig`. */
  npcList: [npc: number];
  routeList: number[];
  npcNum: number;
  /** Number of frames in which all soldiers of the row appear. */
  time: number;
}

/** Times are in frames of 1/30 s. */
export interface ShowRow {
  id: number;
  /** 1: animation, 2: picture. */
  type: number;
  res: string;
  onAttack: number;
  attackEnd: number;
  moveEnd: number;
  dieEnd: number;
  moveStopEnd: number;
  scale: number;
  spScale: number;
}

export interface VfxRow {
  spineName: string;
  /** 0: in front, 1: in front and behind, 2: behind, 3: in front of all models. */
  part: number;
  scale: number;
  reverse?: number;
  isLoop?: number;
  exceptShip?: number;
}

export interface EquipRow {
  id: number;
  equipType: number;
  /** Quality, starting with 1. Each has its own row. */
  quality: number;
  haloList: number[];
  nameDesc: number;
  equipSkillDesc: number;
  icon?: string;
}

export interface PlayerAiRow {
  type: number[];
  value: number;
  additionId?: number[][];
  buildExtraValue?: number[];
  battleExtraValue?: number[];
  respondId?: number[][];
  buildRespondValue?: number[];
  battleRespondValue?: number[];
}

export interface PlayerAiBase {
  coinOutputValue: number[];
  haloGetValue: number[];
  upgradeValue: number[];
  haloUpgradeValue: number[];
  coreHaloGetValue: number[];
  coreHaloUpgradeValue: number[];
  coreHaloActivationValue: number[];
  extendDecisionValue: number;
}

/** An action of the scripted opponent. */
export interface BehaviourRow {
  /** Frames until the next step. */
  time: number;
  carLevel: number;
  hero: { id: number; star: number }[];
}

export interface RankRow {
  id: number;
  name: number;
  /** Number of stars, and thus of points, before the next rank. */
  stars: number;
  /** Percentage of cards that a computer opponent of this rank selects randomly. */
  aiRandom: number;
}

export interface RankBaseRow {
  robotMaxBaseHp: number;
  kingsMinScore: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/doubleTower': {
      DoubleTowerBaseConfig: DoubleTowerBase;
      DoubleTowerHeroConfig: Rows<DoubleTowerHeroRow>;
      DoubleTowerHeroBaseConfig: HeroBaseRow;
      DoubleTowerSkillConfig: Rows<SkillRow>;
      DoubleTowerSkillTargetConfig: Rows<SkillTargetRow>;
      DoubleTowerSkillBuffConfig: Rows<BuffRow>;
      DoubleTowerHaloConfig: Rows<HaloRow>;
      DoubleTowerNPCConfig: Rows<NpcRow>;
      DoubleTowerNPCSummonConfig: Rows<SummonRow>;
      /** Battlefield → rows. Only battlefield 1 is used. */
      DoubleTowerSummonConfig: Rows<Rows<WaveRow>>;
      DoubleTowerShowConfig: Rows<ShowRow>;
      DoubleTowerVFXConfig: Rows<VfxRow>;
      DoubleTowerEquipConfig: Rows<EquipRow>;
      DoubleTowerPlayerAIConfig: Rows<PlayerAiRow>;
      DoubleTowerPalyerAIBaseConfig: PlayerAiBase;
      /** Actions of the scripted opponent, in order. */
      DoubleTowerBehaviourConfig: Rows<BehaviourRow>;
      DoubleTowerRankConfig: Rows<RankRow>;
      DoubleTowerRankBaseConfig: RankBaseRow;
      DoubleTowerRankRobotConfig: Rows<{ hero: number[]; hp: [least: number, most: number] }>;
      DoubleTowerRankRewardsConfig: Rows<{ id: number; rewards: Stack[] }>;
      DoubleTowerSeasonRewardsConfig: Rows<{ id: number; rewards: Stack[] }>;
      ValhallaFormationDTBuffConfig: Rows<{ type: number; args: number[] }>;
    };
  }
}
