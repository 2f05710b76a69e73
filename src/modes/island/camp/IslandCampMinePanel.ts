/*
 * Lists the camp's mines with their waiting ore and collects it. The amounts come from campInfo,
 * but the current owner of a mine comes from the scene, so the panel redraws on messages about
 * either. The same camp info decides about the red point, which can be computed without an open
 * panel.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { GameServer } from '../../../net/clock/GameServer';
import { openWindow } from '../../../ui/windows';
import { IslandItem, Stage } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { Words } from '../words';
import { isEntranceShown, showBuilding, showProduce } from './looks';

/** Minimum interval in ms between two collections. */
const PAUSE = 5000;
/**
 * After this round has ended, collecting leads on to the shop.
 */
const LAST_ROUND = 3;

interface Mine {
  id: number;
  /** Amount of ore that the player can collect. */
  value: number;
  isMyTeam: boolean;
}

export interface IslandCampMineCell extends IslandCampMineCellSkin {}
export class IslandCampMineCell extends ItemRenderer<Mine> {
  protected override dataChanged(): void {
    const { id, value, isMyTeam } = this.data;
    showBuilding(id, this.mineImg, this.nameLab);
    showProduce(this.speedLab, id);
    // Marks a mine that no longer belongs to the camp but still has an entry in campInfo.
    this.imgState.visible = !isMyTeam;
    this.itemIcon.data = { id: IslandItem.Ore, count: value, countAlwaysShow: true, blockClick: true };
  }
}

export interface IslandCampMinePanel extends IslandCampMinePanelSkin {}
/** The mines of the camp, and the ore that can be collected. */
export class IslandCampMinePanel extends BaseView {
  static checkShowRedPoint(): boolean {
    const { campInfo } = GameModules.IslandModel;
    if (!campInfo || !isEntranceShown()) return false;
    // The ore of the mines is added up, and the sum must exceed the limit: 30 and 25 give 55,
    // which shows the point for a limit of 50 but not for 55.
    const waiting = Object.values(campInfo.mines).reduce((sum, ore) => sum + ore, 0);
    return waiting > (GameModules.Config.IslandBaseConfig?.rewardPointPara ?? 0);
  }

  protected override OnOpen(): void {
    this.draw();
    this.AddClick(this.collectBtn, this.collect);
    this.observe(IslandMessageDef.CAMP_INFO_UPDATE, this.draw);
    this.observe(IslandMessageDef.CAMP_COLLECT_MINE, this.draw);
    // The camp can lose a mine while the player looks at it.
    this.observe(IslandMessageDef.BUILDING_CAMP_CHANGE, this.draw);
  }

  private draw(): void {
    const { campInfo, camp } = GameModules.IslandModel;
    if (!campInfo) return;
    const mines = Object.entries(campInfo.mines).map(([key, value]): Mine => {
      const id = Number(key);
      return { id, value, isMyTeam: GameModules.IslandSceneModel.getBuildingCamp(id) === camp };
    });
    this.list.updateData(mines);
    this.nullGr.visible = !mines.length;
    UIUtils.ShowRedPoint(this.collectBtn, IslandCampMinePanel.checkShowRedPoint());
  }

  private collect(): void {
    const model = GameModules.IslandModel;
    // Compares server times, so the clock of the device doesn't matter. After 4999 ms the player
    // gets a tip, after 5000 ms the request is sent.
    if (GameServer.serverTimeMilli - model.lastCollectMineTime < PAUSE) tip(Words.JustCollected);
    else
      model.requestCollectMine(() => {
        // Stage and round are read when the callback runs, not at the tap.
        if (model.stage === Stage.Over && model.round === LAST_ROUND) openWindow('IslandShopView');
      });
  }
}
