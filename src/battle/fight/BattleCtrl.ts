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

/** Constants shared by all fights. */
export const BattleCtrl = {
  /** The width of a ray, as it is drawn. */
  RAY_WIDTH: 320,
  /** Basic attack of a player. */
  ActorSkillId: 1002,
  /** Pause in ms before the first round. */
  START_TURN_WAIT_TIME: 1200,
  POS_OFFSET: { x: 110, y: 60 },
  /** Buff effects that are not mirrored on the right side. */
  BuffNotTurnConfig: ['sp_skill_buff_sleep'],

  getRealSpeed: (row: number): number => LOCAL_SPEED_CONFIG[row]?.speed ?? 1,

  /** Converts frames of the tables to ms, at the current fight speed. */
  getBattleTimeByFrame: (frames: number): number =>
    (frames * 1000) / 30 / (GameModules.RaidMgr.mBattleRaid?.GetSpeed() ?? 1),

  isBossHeroType: (type: EntityType): boolean => BOSSES.has(type),
};

export const getAttrIcon = (id: number): string | undefined => GameModules.Config.AttrConfig?.[id]?.atkIcon;
