/*
 * Registers equipment with the game: the player's record feeds EquipModel, attribute source 1
 * reads from it, and guide 1001 leads to EquipReplaceView.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { EquipInfo } from './EquipModel';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    equipInfo: EquipInfo;
  }
}

export const equipment = feature({
  record: { equipInfo: (info) => GameModules.EquipModel.initData(info) },
  attributes: { 1: () => GameModules.EquipModel.getAttrs() },
  guides: { 1001: ['EquipReplaceView'] },
});
