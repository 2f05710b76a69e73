/*
 * Shows a camp the orders of its commanders and lets a commander change them.
 * IslandCampCommandPanel redraws itself from GameModules.IslandModel whenever one of its messages
 * arrives, so the cells and windows here only send requests and don't edit what is displayed. A
 * target's place (0 or 1) travels from IslandCampTargetCell through IslandCampChooseTargetPanel
 * into each Choice and ends in requestChooseTarget. The restart building takes a similar way: a
 * cell sends a bubbling event, its panel turns this into a request, and the command panel redraws
 * on the message.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Event } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { BuildingType, IslandPlayerState } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import type { BuildingRecord } from '../messages';
import { IslandCampCommanderCellNotName, type IslandHead } from '../screen/IslandMapExQueue';
import { Words } from '../words';
import { CLOSE_CAMP, showBuilding, showInCampColor, showProduce } from './looks';

const scene = () => GameModules.IslandSceneModel;
/**
 * Gives undefined for a building without config data, so comparisons with a BuildingType are then
 * simply false.
 */
const typeOf = (building: number): BuildingType | undefined => scene().getBuildingConfigDataByUid(building)?.type;

export interface IslandCampCommandPanel extends IslandCampCommandPanelSkin {}
/** The targets selected by the camp's commanders, and the number of its mines by tier. */
export class IslandCampCommandPanel extends BaseView {
  /**
   * The position in this array is the tier minus 1; childrenCreated() and draw() both count on
   * that order.
   */
  private get _mineCountList() {
    return [this.mineCount_0, this.mineCount_1, this.mineCount_2, this.mineCount_3];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    [this.mineName_0, this.mineName_1, this.mineName_2, this.mineName_3].forEach((label, i) => {
      label.text = text(Words.MineTier, i + 1);
    });
    // IslandChooseRebornBuildPanel is declared further down. That works because the name is read
    // at the tap and not while the module loads.
    this._AddClick(this.targetGroup, () => openWindow(IslandChooseRebornBuildPanel));
  }

  protected override OnOpen(): void {
    this.draw();
    this.observe(IslandMessageDef.CAMP_INFO_UPDATE, this.draw);
    this.observe(IslandMessageDef.ISLAND_CAMP_TARGET, this.draw);
    this.observe(IslandMessageDef.ISLAND_CHOOSE_REBORN_BUILD, this.showReborn);
  }

  /**
   * Redraws the whole panel from the model. Before the camp info has arrived it returns and leaves
   * the panel as it is; CAMP_INFO_UPDATE then calls it again.
   */
  private draw(): void {
    const { campInfo, camp } = GameModules.IslandModel;
    if (!campInfo) return;
    // The keys of campInfo.mines are uids of buildings as strings, while IslandMineConfig is read
    // by config id, so each key is translated first. A building without config data becomes 0.
    const mines = Object.keys(campInfo.mines).map((id) => scene().getBuildingConfigDataByUid(Number(id))?.id ?? 0);
    const tiers = mines.map((id) => GameModules.Config.IslandMineConfig?.[id]?.tier);
    this._mineCountList.forEach((label, i) => {
      // With the tiers [1, 1, 3] the labels show 2, 0, 1 and 0. A mine whose tier is undefined is
      // not counted.
      label.text = `${tiers.filter((tier) => tier === i + 1).length}`;
    });
    // The camp is added to a copy of each commander, so the records in the model stay unchanged.
    this.commanderList.updateData(campInfo.commanders.map((one) => ({ ...one, camp })));
    // There are two rows even if fewer targets are set. A missing target gets id 0, which
    // IslandCampTargetCell draws as an empty place.
    this.targetList.updateData([0, 1].map((index) => ({ index, id: campInfo.targets[index] ?? 0 })));
    this.showReborn();
  }

  /**
   * Draws only the part about the restart building. It is separate from draw() because
   * ISLAND_CHOOSE_REBORN_BUILD changes neither mines nor targets.
   */
  private showReborn(): void {
    const model = GameModules.IslandModel;
    const building = model.getRebornBuild();
    this.targetGroup.visible = model.IsCommander();
    // A building of 0 or undefined means that none is chosen, and the text for the home is shown
    // instead.
    this.rebornDescLabel.text = `${text(Words.RebornAt)} ${
      building ? scene().getBuildingUniqueNameByUid(building) : text(Words.RebornHome)
    }`;
    showInCampColor(this.rebornDescLabel, model.camp);
  }
}

export interface IslandCampCommanderCell extends IslandCampCommanderCellSkin {}
/** A member of a camp, with his name. */
export class IslandCampCommanderCell extends IslandCampCommanderCellNotName {
  protected override dataChanged(): void {
    super.dataChanged();
    // The operator || also replaces an empty name, which ?? would leave blank.
    this.nameLabel.text = (this.data as IslandHead & { name?: string }).name || GameConst.NAMELESS;
  }
}

export interface IslandCampTargetCell extends IslandCampTargetCellSkin {}
/** A building that the camp should capture or defend. */
export class IslandCampTargetCell extends ItemRenderer<{ index: number; id: number }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The handlers read this.data at the tap, so they act on the row that the cell shows then,
    // even if it has received other data since. The callback of requestMove dispatches CLOSE_CAMP,
    // which closes IslandCampMainWin.
    this.goBtn.addClickEvent(
      () => GameModules.IslandModel.requestMove(this.data.id, true, () => dispatch(CLOSE_CAMP)),
      this,
    );
    this.helpBtn.addClickEvent(() => GameModules.IslandModel.sendBuildSupport(this.data.id), this);
    this.targetGroup.addClickEvent(() => openWindow(IslandCampChooseTargetPanel, this.data.index), this);
  }

  protected override dataChanged(): void {
    const { index, id } = this.data;
    const isCommander = GameModules.IslandModel.IsCommander();
    this.currentState = id ? 'normal' : 'empty';
    this.targetLab.text = text(index ? Words.SecondTarget : Words.FirstTarget);
    if (id) showBuilding(id, this.buildingImg, this.nameLab);
    // A commander can tap the group to set a target or to replace one; the plus sign appears only
    // while the place is empty.
    this.targetGroup.visible = isCommander;
    this.imgAdd.visible = isCommander && !id;
    this.labTip.text = text(isCommander ? Words.ChooseTarget : Words.NoTargetYet);
  }
}

/** Whether the player is in the building or can march there. */
function canCome(building: number): boolean {
  const model = GameModules.IslandModel;
  // A player who is already in the queue of this building counts as able to come, without asking
  // the model about a march.
  const isThere = model.state === IslandPlayerState.InQueue && model.building === building;
  return isThere || model.isCanMoveToBuilding(building, false);
}

interface Choice {
  index: number;
  buildData: BuildingRecord;
  /**
   * Position in the list: a lower weight comes first.
   */
  weight: number;
  isReachable: boolean;
}

/** Sorting weights: for the type of a building, and for buildings that cannot be reached. */
const [KIND, FAR] = [1000, 1_000_000];

export interface IslandCampChooseTargetPanel extends IslandCampChooseTargetPanelSkin {}
/** A commander selects a target for the camp. Buildings that he can reach come first. */
export class IslandCampChooseTargetPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(index = 0): void {
    this.commonWin.Title = text(Words.TargetTitle);
    // Abyss buildings can't become targets. A building without config data has no type and
    // therefore stays in the list.
    const buildings = scene()
      .getAllUnprotectedBuildings()
      .filter(({ id }) => typeOf(id) !== BuildingType.Abyss);
    const choices = buildings.map((buildData, i): Choice => {
      const isReachable = canCome(buildData.id);
      const { linePara = 0 } = scene().getBuildingConfigDataByUid(buildData.id) ?? {};
      // Adding i keeps the order of the scene among buildings with the same linePara and the same
      // reachability.
      return { index, buildData, isReachable, weight: i + KIND * linePara + (isReachable ? 0 : FAR) };
    });
    // sort() works in place, but only on the new array from map(), so the order of the scene's own
    // list is not touched.
    this.list.updateData(choices.sort((a, b) => a.weight - b.weight));
  }
}

export interface IslandCampChooseTargetCell extends IslandCampChooseTargetCellSkin {}
/**
 * Row of a possible target. It shows the owner and the yield, and its button sends the choice for
 * the place stored in the row.
 */
export class IslandCampChooseTargetCell extends ItemRenderer<Choice> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goBtn.addClickEvent(() => this.choose(), this);
  }

  protected override dataChanged(): void {
    const { buildData, isReachable } = this.data;
    const { id, camp } = buildData;
    const model = GameModules.IslandModel;
    const isAltar = typeOf(id) === BuildingType.Altar;
    this.currentState = isAltar ? 'buff' : 'normal';
    showBuilding(id, this.buildingImg, this.nameLab);
    this.serverLab.text = `【${camp ? model.getCampName(camp) : text(Words.Nobody)}】`;
    showInCampColor(this.serverLab, camp);
    // Choosing a building of one's own camp is an order to defend it; with another owner, or none,
    // it is an order to attack.
    this.goBtn.label = text(camp === model.camp ? Words.TargetDefend : Words.TargetAttack);
    // The grey look reflects the moment of drawing. choose() tests both conditions again at the
    // tap, because the map can have changed in between.
    UIUtils.setGray(this.goBtn, !isReachable || model.IsTargetBuild(id));
    showProduce(this.speedLab, id);
    // The buff icon needs the config id of the altar, not the uid of the building on the map.
    const altar = scene().getBuildingConfigDataByUid(id)?.id ?? 0;
    if (isAltar) this.buffIcon.data = { id: altar, count: 1, showBuilding: false };
  }

  private choose(): void {
    const { index, buildData } = this.data;
    const model = GameModules.IslandModel;
    // The result of this second call is not used: canCome() has already decided with false, and
    // true is passed only here, after a refusal.
    if (!canCome(buildData.id)) model.isCanMoveToBuilding(buildData.id, true);
    else if (model.IsTargetBuild(buildData.id)) tip(Words.AlreadyTarget);
    else model.requestChooseTarget(index, buildData.id);
  }
}

export interface IslandChooseRebornBuildCell extends IslandChooseRebornBuildCellSkin {}
/**
 * Row of a building of the camp; its data is just the uid. The cell sends no request itself but
 * reports the choice to the panel.
 */
export class IslandChooseRebornBuildCell extends ItemRenderer<number> {
  static readonly CHOOSE_REBORN_BUILD = 'CHOOSE_REBORN_BUILD';

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.chooseBtn.addClickEvent(
      () => this.dispatchEventWith(IslandChooseRebornBuildCell.CHOOSE_REBORN_BUILD, true, this.data),
      this,
    );
  }

  protected override dataChanged(): void {
    const isChosen = this.data === GameModules.IslandModel.getRebornBuild();
    showBuilding(this.data, this.buildingImg, this.nameLab);
    this.labCurTarget.visible = isChosen;
    this.chooseBtn.visible = !isChosen;
  }
}

export interface IslandChooseRebornBuildPanel extends IslandChooseRebornBuildPanelSkin {}
/** A commander selects the building where defeated players start again. */
export class IslandChooseRebornBuildPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddEvent(IslandChooseRebornBuildCell.CHOOSE_REBORN_BUILD, this.list, ({ data }: Event) => {
      const building = Number(data);
      const model = GameModules.IslandModel;
      // Nothing is requested for 0, for a value that is no number, or for the building that is
      // already chosen. The window closes in these cases too, and it doesn't wait for an answer.
      if (building && building !== model.getRebornBuild()) model.requestChooseRebornBuild(building);
      this.CloseSelf();
    });
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(Words.RebornTitle);
    this.list.updateData(scene().getMyCampBuildIds());
  }
}
