import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { SystemSetting } from '../../../core/util/SystemSetting';
import { GameServer } from '../../../net/clock/GameServer';
import { attributesOf, type FishAttr, weightText } from '../rules';

const CATTIES = 30035815; // 斤

/** Texts about fish and scenes, for windows. */
export const FishHelp = {
  /** Attributes of a fish by its weight in 1/10000 of the normal one. */
  calFishAttrByFishWeight: (id: number, multi: number): FishAttr[] => attributesOf(GameModules.Config, id, multi),
  getWeightByRate: (id: number, multi: number): string => weightText(GameModules.Config, id, multi),
  getFishWightDesc: (id: number, multi: number): string => FishHelp.getWeightByRate(id, multi) + text(CATTIES),

  /** Animations of the light behind a fish. */
  getQualitityAnimByQualitity: (quality: number): string => `a_${quality}`,
  getQualitityAnimByQualitity2: (quality: number): string => `a_${quality}_1`,

  /** Remembers that the player has been shown a scene. */
  setSceneRecord(scene: number): void {
    SystemSetting.settingData.fishSceneRecord[scene] = 1;
    SystemSetting.updateData();
  },
  isYetEnterSceneRecord: (scene: number): boolean => SystemSetting.settingData.fishSceneRecord[scene] > 0,

  isSceneUnlock(scene: number): boolean {
    const row = GameModules.Config.FishSceneConfig?.[scene];
    const level = GameModules.FishingModel.getFishLv();
    return !!row && level > 0 && row.cond <= level && row.openDay <= GameServer.serverOpenDay;
  },
};
