import type { MapEntity } from '../../../battle/entity/MapEntity';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { QualityUtil } from '../../../ui/values/QualityUtil';

/** Says over a figure which soul is in it: the sign of its element, and its name in the colour of its quality. */
export function nameSoul(entity: MapEntity, soulId: number): void {
  const { races = 0, quality = 1 } = GameModules.Config.PetSoulConfig?.[soulId] ?? {};
  entity.m_Info.nameIcon = races ? ResDataPath.GetElementIcon(races) : '';
  entity.m_Info.nameColor = QualityUtil.getQualityColor(quality);
  entity.UpdateInfo();
  entity.getNamePart().strokeColor = QualityUtil.getQualityStrokeColor(quality);
}
