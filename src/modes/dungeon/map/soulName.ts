import type { MapEntity } from '../../../battle/entity/MapEntity';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { QualityUtil } from '../../../ui/values/QualityUtil';

/** Shows the name of a soul above the figure, in the colour of its quality and with the symbol of its element. */
export function nameSoul(entity: MapEntity, soulId: number): void {
  const { races = 0, quality = 1 } = GameModules.Config.PetSoulConfig?.[soulId] ?? {};
  entity.m_Info.nameIcon = races ? ResDataPath.GetElementIcon(races) : '';
  entity.m_Info.nameColor = QualityUtil.getQualityColor(quality);
  entity.UpdateInfo();
  entity.getNamePart().strokeColor = QualityUtil.getQualityStrokeColor(quality);
}
