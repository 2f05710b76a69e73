import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { SurviveAttributeType } from './SurviveConst';

/** A wave of monsters. */
export interface WaveRow {
  /** The chapter that the wave belongs to. */
  sceneID: number;
  /** Counts from 1. */
  wave: number;
  isBoss: number;
  /** Time in ms until the next wave may come. */
  waveInterval: number;
  /** Maximum number of remaining enemies at which the next wave starts. Negative: it does not wait. */
  surplusNum: number;
  monsters: { id: number; count: number }[];
  /** Hit points of the monsters in percent. */
  hpRatio: number;
  /** Level of the skill that makes the monsters stronger. */
  attackRatio: number;
}

/** Change of an attribute. `id` 0 is for the unit with all its skills, up to 100 for a kind of skills, above that for one skill. */
export interface AttributeEntry {
  id: number;
  attrId: SurviveAttributeType;
  value: number;
}

export interface SurviveSkillRow {
  id: number;
  name: number;
  dec: number;
  icon: string;
  /** 1: attacks, 2: only changes attributes. */
  castType: number;
  skillKind: number;
  /** Probability of being offered. */
  weight: number;
  /** First chapter in which it is offered; 0 or less: never. */
  openScene: number;
  atk: number;
  cd: number;
  duration: number;
  durhitcd: number;
  bulletCount: number;
  hitRange: number;
  bulletSpeed: number;
  repelSpeed: number;
  repelTime: number;
  /** Changes and description of each upgrade. The last one repeats. */
  upLvAttribute: AttributeEntry[][];
  upLvDec: number[];
  useSoundName: string;
  /** Animation of the bullets and its scale in percent. */
  specialEffect: string;
  scale: number;
  /** Display layer of the bullets, 1 to 3. */
  layer: number;
}

export interface SurviveMonsterRow {
  id: number;
  hp: number;
  moveSp: number;
  dodge: number;
  colliderCd: number;
  followCd: number;
  atk: number;
  animaId: number;
  collisionRadius: number;
  skillId: { id: number; lv: number }[];
  sizeScale: number;
  resId: string;
  icon: string;
  isBoss: number;
  score: number;
}

export interface SurviveRoleRow {
  id: number;
  name: number;
  res: string;
  icon: string;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/survive': {
      SurviveChapterConfig: Rows<WaveRow>;
      SurviveRepeatRewardConfig: Rows<{
        sceneID: number;
        /** Skills offered at the beginning. */
        iniSkill: number[];
        map: string;
        passScore: number;
        rewards: Stack[];
        rebornCost: Stack[];
      }>;
      SurviveSkillConfig: Rows<SurviveSkillRow>;
      SurviveMonsterConfig: Rows<SurviveMonsterRow>;
      /** Experience that a level needs. */
      SurviveLevelConfig: Rows<{ exp: number }>;
      SurviveRoleConfig: Rows<SurviveRoleRow>;
      /** Drops: picture and experience. */
      SurviveAnimaConfig: Rows<{ res: string; magicValue: number }>;
      /** 1: changes of the attribute are absolute, 2: in percent. */
      SurviveAttributeConfig: Rows<{ type: number }>;
      SurviveBaseConfig: {
        /** Time in ms before the first wave. */
        iniDelay: number;
        iniAttr: { id: SurviveAttributeType; value: number }[];
        dailyRewards: Stack[];
      };
    };
  }
}
