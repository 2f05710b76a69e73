import { GameMap } from '../../battle/map/GameMap';
import { GameModules } from '../../core/modules/GameModules';
import type { DisplayObject } from '../../engine';
import { MainPanel } from './MainPanel';

const PLAYER_ID_LENGTH = 24;
const [SHEET, PLAYER_NAMES, BOX_REWARDS] = [2, 5, 6];

/** Number → parts of the main screen that are shown and hidden together. */
const groups: Record<number, (panel: MainPanel) => (DisplayObject | undefined)[]> = {
  1: ({ chest }) => [chest],
  [SHEET]: (panel) => [
    panel.bottomBtnGroupBg,
    panel.roleStageLabel,
    panel.expProgressBar,
    panel.middleBottomBtnGroup,
    panel.equipPanel,
    panel.attrInfo,
    panel.chatGroup,
    ...['bagBtn', 'mailBtn', 'summonBossBtn', 'goThroughBtn'].map((name) => panel.entry(name)),
  ],
  3: ({ leftGroup, rightGroup, taskGroup }) => [leftGroup, rightGroup, taskGroup],
  4: ({ topGroup }) => [topGroup],
  7: ({ equipMatrixLayer }) => [equipMatrixLayer],
};

/** For screenshots and videos: hides and shows parts of the main screen. */
export class GMModel {
  static readonly UIHideFlag: Record<number, boolean> = {};
  /** Whether boxes are opened without showing their contents. */
  static isNotShowBoxReward = false;

  static onHideMainUI(group: number): void {
    const panel = GameModules.ViewManager.getView(MainPanel) as MainPanel | undefined;
    if (!panel) return;
    const isHidden = !GMModel.UIHideFlag[group];
    GMModel.UIHideFlag[group] = isHidden;
    for (const part of groups[group]?.(panel) ?? []) if (part) part.visible = !isHidden;
    if (group === SHEET && isHidden)
      Object.assign(GameMap, { viewPortWidth: panel.width, viewPortHeight: panel.height });
    if (group === PLAYER_NAMES) showNames(!isHidden);
    if (group === BOX_REWARDS) GMModel.isNotShowBoxReward = !GMModel.isNotShowBoxReward;
  }
}

/** Shows or hides the names of players on the map. */
function showNames(shown: boolean): void {
  for (const [id, team] of GameModules.CommonRaidModel.GetRaid()?.cTeam ?? [])
    if (id.length === PLAYER_ID_LENGTH) team.GetMapEntity()?.showName(shown);
}
