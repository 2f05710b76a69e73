import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Lists "by star" begin with star 1, unless they say otherwise. Rates are ten-thousandths, times battle frames of 1/60 s. */

export interface LimitRow {
  /** Battle second from which the row applies. */
  time: number;
  /** Share of its maximum HP that each chariot loses every second. */
  hpDec: number;
  /** Coins for each side every second. */
  extraCoin: number;
  /** Cuts of the chariots' heals, and of what is added to their shields. */
  healDec: number;
  chiyouShieldDec: number;
}

export interface DoubleTowerBase {
  CombatTimeLimit: number;
  CarBasicHP: number;
  /** The most heroes on a chariot. */
  CarLevelLimit: number;
  /** Coins for leaving chariot level 1, 2… */
  LevelUpCost: number[];
  /** Seats at chariot level 1, 2…; without it as many as the level. */
  seats?: number[];
  /** Coins for the first refresh, their increase with each one, and their maximum. */
  refreshCost?: [first: number, increase: number, most: number];
  /** Offers of the guided first battle. */
  firstBattleRefresh: number[][];
  battleWinRewards: Stack[];
  dailyWinCountMax: number;
  longTimeBattleLimit: LimitRow[];
  SilverCoinInitialNum: number;
  SilverCoinBaseNum: number;
  SilverCoinIncreaseNum: number;
  SilverCoinMaximumNum: number;
  /** Weights of equipment and coins. */
  BoxBaseWeight: [equipment: number, coins: number];
  /** Weights of equipment types 1, 2… */
  BoxEquipWeight: number[];
  /** Seconds that the matching screen shows at least and at most. */
  matchingTime: [min: number, max: number];
  tipsLibrary: number[];
  preloadSound: string[];
}

export interface DoubleTowerHeroRow {
  id: number;
  quality: number;
  /** Two heroes of one group cannot stand in one line-up. */
  group: number;
  occupation: number;
  damageType: number;
  /** Cool-down of the active skill. */
  attackSpeed: number;
  /** Pixels that bullets fly in 20 ms. */
  trajectorySpeed: number;
  /** Attack by star. */
  starParam: number[];
  /** Chance to be offered by the current star; the first entry is for heroes who do not sit on the chariot. */
  weight: number[];
  occupationSuggest?: number[];
  skill: number;
  starPassiveSkill1: number;
  starPassiveSkill2: number;
  maxStar: number;
  /** Row in `DoubleTowerShowConfig`. */
  modelId: number;
  skillSound?: string;
  lifeStealEffect?: string;
  starSellPrice: number[];
  /** 1 if halos of this hero can be banned. */
  haloOwn?: number;
  skillDesc: number;
  passiveDesc: number;
  passiveDesc2: number;
  heroDesc: number;
}

export interface HeroBaseRow {
  /** By quality, then by attribute: the value at level 1. */
  AttributionBase: Record<number, Record<number, number>>;
  /** By attribute: growth per level as a share of the value at level 1. */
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
  /** 1 picture, 2 animation. */
  showType: number;
  /** The bullet spins and does not point along its path. */
  isRotate?: number | boolean;
}

export interface SkillRow {
  id: number;
  /** `SkillType`. */
  skillType: number;
  /** Way to the targets: 0 at once, 1 and 2 a bullet for each, 3 and 4 through a lane, 5 and 6 exploding, 7 and 8 full-screen. */
  targetSelection: number;
  /** Row in `DoubleTowerSkillTargetConfig`. */
  target: number;
  buffList: number[];
  flyingObjectEffect?: BulletRes;
  hitEffect?: EffectRes;
  skillIcon: string;
  /** 0 hides the icon. */
  skillIconAppear: number;
}

export interface SkillTargetRow {
  /** `TargetType`. */
  targetType: number[];
  /** `TargetActionType`. */
  enemy: number;
  /** 0 or absent: all. */
  occupation?: number;
  /** 1: only within `rangeSize`. */
  rangeType?: number;
  rangeSize?: number;
  /** Effect kinds that a target carries: 1 all of them, 2 one of them. */
  buffState?: number[];
  buffStateSelection?: number;
  numLimit?: number;
  includeTarget?: number;
}

export interface BuffRow {
  id: number;
  effectType: number;
  /** `TriggerTimeType`; 0 or absent: at once. */
  triggerTime?: number;
  triggerParam?: number;
  condition?: number;
  conditionValue?: number;
  attrType?: number;
  attrValue?: number;
  param?: number;
  param2?: number[];
  buffList?: number[];
  /** Row in `DoubleTowerSkillTargetConfig`; without it the buff acts on its owner. */
  target?: number;
  /** Mode 1: all at once, 0: one after another. */
  summon?: [id: number, count: number, mode: number];
  /** Duration; 0 or absent: for good. */
  time?: number;
  /** Frames between repeated effects while the buff lasts. */
  interval?: number;
  cd?: number;
  /** Chance to act; always without it. */
  chance?: number;
  /** 1: slows, stuns or hampers in another way. */
  isControl?: number;
  maxLayer?: number;
  haloList?: number[];
  effectSpineList?: string[];
  /** Rows in `DoubleTowerVFXConfig`: while the buff lasts, at each effect, at its end. */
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
  /** Buffs of its targets while the halo is active. */
  buffList: number[];
  /** Row in `DoubleTowerSkillTargetConfig`; without it all heroes of the camp. */
  target?: number;
}

interface UnitRow {
  /** 1 air, 2 land. */
  posType: number;
  attackSpeed: number;
  /** Twice the pixels per frame. */
  moveSpeed: number;
  damageType: number;
  money: number;
  modelId: number;
  projectile?: BulletRes;
  projectileHitRes?: string;
  attackRange: number;
  /** 1 strikes, 2 shoots. */
  attackType: number;
  /** Percent. */
  resScale: number;
}

export interface NpcRow extends UnitRow {
  attack: number;
  hp: number;
  /** Attacks 1 air, 2 land, 3 both. */
  searchType: number;
}

export interface SummonRow extends UnitRow {
  /** Share of the master's attack, and of his HP by his star. */
  summonAttackParameter: number;
  summonHpParameter: number[];
  additionalAttribution?: [attribute: number, value: number][];
  buffList?: number[];
  /** Row in `DoubleTowerSkillTargetConfig`. */
  Target: number;
  lifeTime: number;
}

export interface WaveRow {
  /** A batch starts when all soldiers of the one before are dead. */
  batchIndex: number;
  /** Runs on over all batches, from 1. */
  index: number;
  /** One id of `DoubleTowerNPCConfig`. */
  npcList: [npc: number];
  routeList: number[];
  npcNum: number;
  /** Frames over which the soldiers come. */
  time: number;
}

/** Times are frames of 1/30 s. */
export interface ShowRow {
  id: number;
  /** 1 animation, 2 picture. */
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
  /** 0 in front, 1 in front and behind, 2 behind, 3 in front of everything. */
  part: number;
  scale: number;
  reverse?: number;
  isLoop?: number;
  exceptShip?: number;
}

export interface EquipRow {
  id: number;
  equipType: number;
  /** One row for each quality, from 1. */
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
  situation: { coinVlaue: number; cureValue: number; extendValue: number };
}

/** A step of the scripted opponent. */
export interface BehaviourRow {
  /** Frames until the next step. */
  time: number;
  carLevel: number;
  hero: { id: number; star: number }[];
}

export interface RankRow {
  id: number;
  name: number;
  /** Points of the first star. */
  point: number;
  stars: number;
  /** Percent of cards that an opponent of this rank takes at random. */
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
      /** By battlefield; only 1 is used. */
      DoubleTowerSummonConfig: Rows<Rows<WaveRow>>;
      DoubleTowerShowConfig: Rows<ShowRow>;
      DoubleTowerVFXConfig: Rows<VfxRow>;
      DoubleTowerEquipConfig: Rows<EquipRow>;
      DoubleTowerPlayerAIConfig: Rows<PlayerAiRow>;
      DoubleTowerPalyerAIBaseConfig: PlayerAiBase;
      /** The scripted opponent's steps 1, 2… */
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
