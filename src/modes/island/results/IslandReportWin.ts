/*
 * Shows the player's fights and the changes of owner of buildings as two tabs of one window. Each
 * tab is a report panel that requests its list from the model, keeps it in reversed order and
 * passes it to the cells. The subclasses supply only the renderer and the request, while the cells
 * look up names, images and building data.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { StringUtils } from '../../../core/text/StringUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { TabPopup } from '../../../ui/window';
import { IslandItem } from '../constants';
import { IslandConst } from '../IslandConst';
import type { BuildingReport, PlayerReport } from '../messages';
import { Words } from '../words';

/**
 * Text colour of the amount that a mine produces.
 */
const PRODUCE = 0x079500;

export interface IslandReportPlayerCell extends IslandReportPlayerCellSkin {}
/** A fight of the player. */
export class IslandReportPlayerCell extends ItemRenderer<PlayerReport> {
  protected override dataChanged(): void {
    const { result, buildingId, myCredit, myTroops, enemyAvatar, enemyConsume, enemyTroops } = this.data;
    const isWon = result === 0;
    this.resultImgBg.source = `doubleTower_bm_flag_${isWon ? 'win' : 'lose'}_png`;
    this.resultImg.source = isWon ? 'chat_bm_win' : 'chat_bm_lose';
    // The loser's side is grey. Both sides are set every time, so a cell that gets another report
    // keeps nothing of the old one.
    UIUtils.setGray(this.leftBgImg, !isWon);
    UIUtils.setGray(this.rightBgImg, isWon);
    const scene = GameModules.IslandSceneModel;
    this.buildingLabel.text = scene.getBuildingUniqName(buildingId);
    const { playerInfo } = GameModules.PlayerInfoModel;
    this.leftHead.data = { id: playerInfo?.avatar };
    this.leftNameLabel.text = playerInfo?.name || GameConst.NAMELESS;
    this.getCreditLabel.text = String(myCredit);
    this.myTroopsLabel.text = String(myTroops);
    const { headId, reportId } = IslandConst.MonsterHead;
    // The building's own monster icon is preferred; without one, or if it is 0, the general
    // monster head is used.
    const guard = scene.getBuildingConfigDataByUid(buildingId)?.monsterIcon;
    this.rightHead.data = { id: enemyAvatar ? enemyAvatar.avatar : guard || headId };
    // Only a missing enemyAvatar means a monster. A player with an empty name keeps the empty name
    // here, unlike the player's own name above.
    this.rightNameLabel.text = enemyAvatar?.name ?? text(reportId);
    this.consumeLabel.text = String(enemyConsume);
    this.enemyTroopsLabel.text = String(enemyTroops);
  }
}

export interface IslandReportBuildingCell extends IslandReportBuildingCellSkin {}
/** A change of owner of a building. */
export class IslandReportBuildingCell extends ItemRenderer<BuildingReport> {
  protected override dataChanged(): void {
    const { result, id, time } = this.data;
    this.imgState.visible = result === 1;
    const scene = GameModules.IslandSceneModel;
    const building = scene.getBuildingConfigDataByUid(id);
    this.detailGroup.visible = !!building;
    // A building without configuration hides the details. Returning here also avoids reading its
    // fields below.
    if (!building) return;
    const at = new Date(time);
    this.nameLabel.text = scene.getBuildingUniqName(id);
    this.timeLabel.text = `${at.getHours()}:${at.getMinutes()}`;
    this.buildingImg.source = building.uiShowRes;
    // The mine and altar tables are read by the id in the configuration, whereas the unique name
    // above needs the id from the report.
    const mine = GameModules.Config.IslandMineConfig?.[building.id];
    this.itemImg.source = ResDataPath.GetImgByID(IslandItem.Ore);
    UIUtils.setIncludeInLayoutVisible(this.itemImg, !!mine);
    // Mines show their hourly output with the number in colour, other buildings their own
    // description.
    this.descLabel.textFlow = TextFlowUtils.generateTextFlow(
      mine ? text(Words.OrePerHour, StringUtils.addColor(String(mine.produce), PRODUCE)) : text(building.desc),
    );
    const altar = GameModules.Config.IslandAltarConfig?.[building.id];
    this.buffIcon.visible = !!altar;
    // Data is set only for altars; for other buildings the icon is hidden, so its old data does
    // not matter.
    if (altar) this.buffIcon.data = { id: building.id, count: 1, showBuilding: false };
  }
}

// biome-ignore lint/correctness/noUnusedVariables: both declarations need the same parameters
export interface IslandReportPanel<Report> extends IslandReportPanelSkin {}
/** A list of reports, the latest first. It is requested once per opening of the window. */
export abstract class IslandReportPanel<Report> extends BaseView {
  /**
   * Undefined until the reply arrives. An empty array means that there are no reports.
   */
  private reports: readonly Report[] | undefined;
  protected abstract readonly cell: string;
  protected abstract request(done: (reply: { reports: readonly Report[] }) => void): void;

  protected override OnOpen(): void {
    this.list.itemRenderer = this.cell;
    this.draw();
    // When the tab is opened again, the stored list has already been drawn and no request is
    // needed.
    if (this.reports) return;
    this.request(({ reports }) => {
      // The copy keeps reverse from changing the array of the reply. The reply has the oldest
      // report first.
      this.reports = [...reports].reverse();
      // A reply that comes after closing is still stored, but drawn only at the next opening.
      if (this.m_IsOpen) this.draw();
    });
  }

  private draw(): void {
    this.list.updateData(this.reports ?? []);
    // While the reply is awaited, `reports?.length` is undefined, so the notice for an empty list
    // does not appear too early.
    this.nullGr.visible = this.reports?.length === 0;
  }
}

export class IslandReportPlayerPanel extends IslandReportPanel<PlayerReport> {
  protected readonly cell = 'IslandReportPlayerCell';
  /**
   * Called as a member of the panel, the method would get the panel as `this`; bind keeps the
   * model. The model must exist when the panel is created.
   */
  protected request = GameModules.IslandModel.requestPlayerReport.bind(GameModules.IslandModel);
}

export class IslandReportBuildingPanel extends IslandReportPanel<BuildingReport> {
  protected readonly cell = 'IslandReportBuildingCell';
  protected request = GameModules.IslandModel.requestBuildingReport.bind(GameModules.IslandModel);
}

/** Window with the player's fights, and the buildings that his camp has won or lost. */
export class IslandReportWin extends TabPopup {
  /**
   * The player's fights have index 0, the buildings index 1.
   */
  protected override pages = () => [
    { page: IslandReportPlayerPanel, name: Words.OwnReports },
    { page: IslandReportBuildingPanel, name: Words.BuildingReports },
  ];
}
