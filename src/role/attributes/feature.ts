/*
 * Connects the role model to the features: the player's record fills it, and attribute source 5
 * asks it for the stage attributes.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { RoleInfo } from './RoleModel';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    roleInfo: RoleInfo;
  }
}

export const roleAttributes = feature({
  record: { roleInfo: (info) => GameModules.RoleModel.initData(info) },
  attributes: { 5: () => GameModules.RoleModel.getStageAttr() },
});
