import { GameModules } from '../../../core/modules/GameModules';
import { StringUtils } from '../../../core/text/StringUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import type { Image, Label } from '../../../engine';
import { IslandIconRule } from '../feature';
import { IslandConst } from '../IslandConst';
import { Words } from '../words';

/** Tells the camp's window to close. */
export const CLOSE_CAMP = 'ISLAND_CAMP_MAIN_PANEL_CLOSE';

const PRODUCE = 0x079500;
const NO_CAMP = 4756648;

/** Red dots of the war show only while its entrance does. */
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
  image.source = uiShowRes ? `${uiShowRes}_png` : '';
  name.text = scene.getBuildingUniqueNameByUid(building);
}

/** Ore per hour of a mine. Other buildings show nothing. */
export function showProduce(label: Label, building: number): void {
  const id = GameModules.IslandSceneModel.getBuildingConfigDataByUid(building)?.id ?? 0;
  const mine = GameModules.Config.IslandMineConfig?.[id];
  label.visible = !!mine;
  if (mine)
    label.textFlow = TextFlowUtils.generateTextFlow(
      text(Words.OrePerHour, StringUtils.addColor(String(mine.produce), PRODUCE)),
    );
}

/** A name with at most so many characters. */
export const shortName = (name: string, most: number): string => {
  const characters = [...name];
  return characters.length > most ? `${characters.slice(0, most).join('')}...` : name;
};
