import { GameModules } from '../../../core/modules/GameModules';
import { StringUtils } from '../../../core/text/StringUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import type { Image, Label } from '../../../engine';
import { IslandIconRule } from '../feature';
import { IslandConst } from '../IslandConst';
import { Words } from '../words';

/** Event that closes the camp's window. */
export const CLOSE_CAMP = 'ISLAND_CAMP_MAIN_PANEL_CLOSE';

const PRODUCE = 0x079500;
const NO_CAMP = 4756648;

/** Red dots of the war are hidden together with its entrance. */
export const isEntranceShown = (): boolean => !!IslandIconRule.checkShowIcon();

/** Shows a text in the colours of a camp. */
export function showInCampColor(label: Label, camp: number): void {
  const { color = NO_CAMP, strokeColor = 0 } =
    IslandConst.IslandCampColor[GameModules.IslandModel.getColorCamp(camp)] ?? {};
  Object.assign(label, { textColor: color, strokeColor, stroke: strokeColor ? 2 : 0 });
}

export function showBuilding(building: number, image: Image, name: Label): void {
  const scene = GameModules.IslandSceneModel;
  const { uiShowRes } = scene.getBuildingConfigDataByUid(building) ?? {};
  image.source = uiShowRes ?? '';
  name.text = scene.getBuildingUniqueNameByUid(building);
}

/** Shows the ore per hour of a mine; hidden for other buildings. */
export function showProduce(label: Label, building: number): void {
  const id = GameModules.IslandSceneModel.getBuildingConfigDataByUid(building)?.id ?? 0;
  const mine = GameModules.Config.IslandMineConfig?.[id];
  label.visible = !!mine;
  if (mine)
    label.textFlow = TextFlowUtils.generateTextFlow(
      text(Words.OrePerHour, StringUtils.addColor(String(mine.produce), PRODUCE)),
    );
}

/** Shortens a name to a maximum number of characters. */
export const shortName = (name: string, most: number): string => {
  const characters = [...name];
  return characters.length > most ? `${characters.slice(0, most).join('')}...` : name;
};
