import type { Rows } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { EntityType } from '../entity/BattleEntityData';
import { LOCAL_SPEED_CONFIG } from '../raid/speeds';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/BattleCtrl': { AttrConfig: Rows<{ atkIcon?: string }> };
  }
}

const BOSSES = new Set<EntityType>([EntityType.GuildBoss, EntityType.SwordParadiseBoss, EntityType.DungeonBoss]);

/** What all fights count on. */
export const BattleCtrl = {
  /** The width of a ray, as it is drawn. */
  RAY_WIDTH: 320,
  /** The plain blow of a player. */
  ActorSkillId: 1002,
  /** Everybody is there, and looks at the other. */
  START_TURN_WAIT_TIME: 1200,
  POS_OFFSET: { x: 110, y: 60 },
  /** These look the same on both sides. */
  BuffNotTurnConfig: ['sp_skill_buff_sleep'],

  getRealSpeed: (row: number): number => LOCAL_SPEED_CONFIG[row]?.speed ?? 1,

  /** How long so many frames of the tables take in a fight that may be hurried. */
  getBattleTimeByFrame: (frames: number): number =>
    (frames * 1000) / 30 / (GameModules.RaidMgr.mBattleRaid?.GetSpeed() ?? 1),

  isBossHeroType: (type: EntityType): boolean => BOSSES.has(type),
};

export const getAttrIcon = (id: number): string | undefined => GameModules.Config.AttrConfig?.[id]?.atkIcon;
