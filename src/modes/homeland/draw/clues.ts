import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { getUserSerialInfo } from '../../../core/util/userSettings';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { storage } from '../../../engine';
import { CostType } from '../../../ui/currency/CostItem';
import { GameUtil } from '../../../ui/values/GameUtil';
import { openWindow } from '../../../ui/windows';
import type { BuildingCard } from '../buildings/HomelandBuildingListItem';
import { BuildingAttr, HomelandConst } from '../HomelandConst';
import type { HomeBuildingRow } from '../tables';

const BEAUTY = 30107216; // 美观{0}级
const PROGRESS = 30107207; // 线索
const TITLE = 30107204; // 旧图线索
const WISH = 30107202; // 心愿建筑
const NOT_COMPLETE = 30107103; // 羁绊尚未集齐
const HELP = 140;
const [GREEN, RED] = [0x2ca04e, 0xd64e4e];
const model = () => GameModules.HomelandModel;

const clueBuildings = (): HomeBuildingRow[] =>
  records(GameModules.Config.HomelandBuildingConfig).filter(({ clue, isShow }) => !!clue && isShow !== 0);
const stepsOf = (id: number) => GameModules.Config.HomelandBeautyClueConfig?.[id] ?? {};
const reached = (id: number): number => model().getUnlocCluekMap()[id] ?? 0;
/** The next clue is paid for already. */
const canUnlock = (id: number): boolean => {
  const cost = stepsOf(id)[reached(id) + 1]?.cost;
  return !!cost && GameModules.ItemModel.checkItemsEnough([cost], false);
};
const isOpen = (): boolean =>
  model().getHomelandLv() >= (GameModules.Config.HomelandBaseConfig?.beautyCondition ?? Number.POSITIVE_INFINITY);

export interface HomelandClueListItem extends HomelandClueListItemSkin {}
export class HomelandClueListItem extends ItemRenderer<{ id: number }> {
  protected override dataChanged(): void {
    const { id } = this.data;
    const [done, all] = [reached(id), Object.keys(stepsOf(id)).length];
    const quality = GameModules.Config.HomelandBuildingConfig?.[id]?.qualityId ?? 2;
    this.bgImg.source = HomelandConst.QUALITY_CLUE_BUILDING_BG[quality] ?? null;
    this.iconImg.source = ResDataPath.GetImgByID(id);
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    this.progressLab.text = `${text(PROGRESS)}${done}/${all}`;
    this.progressLab.textColor = done >= all ? GREEN : RED;
    this.lockImg.visible = !model().isBuildingUnlock(id);
    this.redImg.visible = canUnlock(id);
  }
}

export interface HomelandClueListView extends HomelandClueListViewSkin {}
/** Old plans of gardens: each building with clues, and how many have been found. */
export class HomelandClueListView extends BaseEuiView {
  static checkShowRedPoint = (): boolean => isOpen() && clueBuildings().some(({ id }) => canUnlock(id));

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.wishBtn, () => openWindow('HomelandCluePieceWishView'));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddItemClick(this.list, ({ item }: { item: { id: number } }) =>
      openWindow('HomelandClueDetailView', item.id),
    );
    const { HOMELAND_SELECT_CLUE_WISH, HOMELAND_CLUE_INFO_UPDATE, HOMELAND_BUILDING_ACTIVATE } = MessageDef;
    for (const event of [HOMELAND_SELECT_CLUE_WISH, HOMELAND_CLUE_INFO_UPDATE, HOMELAND_BUILDING_ACTIVATE])
      this.observe(event, this.refresh);
  }

  protected override OnOpen(): void {
    this.refresh();
  }

  private refresh(): void {
    const level = model().getBeautyLv();
    const value = GameModules.Config.HomelandBeautyConfig?.[level]?.value;
    this.levelLab.text = text(BEAUTY, level);
    if (value !== undefined) this.valueLab.text = `(${model().getBuildingAttr(BuildingAttr.BEAUTILFUL)}/${value})`;
    this.list.updateData(clueBuildings().map(({ id }) => ({ id })));
  }
}

export interface HomelandClueDetailItem extends HomelandClueDetailItemSkin {}
/** One clue: what it costs, and what it brings. */
export class HomelandClueDetailItem extends ItemRenderer<{ id: number; index: number }> {
  protected override dataChanged(): void {
    const { id, index } = this.data;
    const step = stepsOf(id)[index];
    const isDone = reached(id) >= index;
    this.iconImg.source = step?.icon ?? null;
    this.iconImg.tint = isDone ? 0xffffff : 0x909090;
    this.costItem.visible = this.rewardIcon.visible = !isDone && !!step;
    if (step) {
      this.costItem.data = { costType: CostType.Prop, costId: step.cost.id, costCount: step.cost.count };
      this.rewardIcon.data = step.rewards[0];
    }
    this.readyImg.visible = index === reached(id) + 1 && canUnlock(id);
    this.doneImg.visible = isDone;
  }
}

export interface HomelandClueDetailView extends HomelandClueDetailViewSkin {}
export class HomelandClueDetailView extends BaseEuiView {
  private buildingId = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.iconImg, () => openWindow('HomelandBuildingDetailView', this.buildingId));
    this._AddItemClick(this.list, ({ item }: { item: { index: number } }) => this.unlock(item.index));
    this.observe(MessageDef.HOMELAND_CLUE_INFO_UPDATE, this.refresh);
  }

  protected override OnOpen(id: number): void {
    this.buildingId = id;
    this.commonWin.Title = text(TITLE);
    this.refresh();
  }

  private refresh(): void {
    const { buildingId: id } = this;
    const star = Math.max(0, model().getBuildingLevel(id));
    this.iconImg.source = GameModules.Config.HomelandBuildingConfig?.[id]?.icon ?? null;
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    this.attrLab.text = Object.entries(model().getBuildingBattleAttr(id, star, true))
      .map(([key, value]) => `${Util.parseAttrName(Number(key))} +${GameUtil.formatAttrValue(key, Math.floor(value))}`)
      .join('\n');
    this.list.updateData(
      [1, 2, 3, 4].map((index) => ({ id, index })),
      true,
    );
  }

  /** Only the next clue: the reward of one that is left out would be lost. */
  private unlock(index: number): void {
    const cost = stepsOf(this.buildingId)[index]?.cost;
    if (!cost || index !== reached(this.buildingId) + 1) return;
    if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) model().sendUnlockClue(this.buildingId, index);
  }
}

export interface HomelandCluePieceWishView extends HomelandCluePieceWishViewSkin {}
/** Which building the player wishes for most. */
export class HomelandCluePieceWishView extends BaseEuiView {
  private selectId = -1;

  static WishFlagLocalKey = (): string => `${getUserSerialInfo()}HomelandWishFlag`;

  static checkShowRedPoint(): boolean {
    const isStandard = model().getClueWishId() === GameModules.Config.HomelandBaseConfig?.beautyWishQuality;
    return isOpen() && isStandard && storage.getItem(HomelandCluePieceWishView.WishFlagLocalKey()) !== '1';
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.list, ({ item }: { item: BuildingCard }) => {
      this.selectId = item.id;
      this.refresh();
    });
    this._AddClick(this.confirmBtn, () => {
      void storage.setItem(HomelandCluePieceWishView.WishFlagLocalKey(), '1');
      model().sendSelectClueWish(this.selectId);
    });
    this.observe(MessageDef.HOMELAND_SELECT_CLUE_WISH, this.CloseSelf);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(WISH);
    this.selectId = model().getClueWishId();
    this.refresh();
  }

  private refresh(): void {
    const rows = clueBuildings();
    const qualities = [...new Set(rows.map(({ qualityId }) => qualityId))].sort((a, b) => a - b);
    const card = (id: number): BuildingCard => ({ id, lv: -1, star: -1, select: id === this.selectId });
    this.list.updateData(
      qualities.flatMap((quality) => [
        card(quality),
        ...rows.filter(({ qualityId }) => qualityId === quality).map(({ id }) => card(id)),
      ]),
    );
  }
}

// ---- bonds

interface Bond {
  id: number;
  isActivate: boolean;
  isRed: boolean;
}

const bonds = () => records(GameModules.Config.HomelandBondConfig);
const isComplete = ({ buildings }: { buildings: number[] }): boolean =>
  buildings.every((id) => model().isBuildingUnlock(id));

export interface HomelandResonanceItem extends HomelandResonanceItemSkin {}
/** Buildings that belong together. */
export class HomelandResonanceItem extends ItemRenderer<Bond> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.activateBtn.addClickEvent(() => {
      const row = GameModules.Config.HomelandBondConfig?.[this.data.id];
      const ready = bonds().filter((bond) => !model().isResonaceActivate(bond.id) && isComplete(bond));
      if (row && isComplete(row)) model().sendActivateResonance(ready.map(({ id }) => id));
      else tip(NOT_COMPLETE);
    });
  }

  protected override dataChanged(): void {
    const { id, isActivate, isRed } = this.data;
    const row = GameModules.Config.HomelandBondConfig?.[id];
    if (!row) return;
    const own = row.buildings.filter((building) => model().isBuildingUnlock(building)).length;
    this.nameLab.text = text(row.name);
    this.attrLab.text = Object.entries(row.attrs)
      .map(([key, value]) => `${Util.parseAttrName(Number(key))}+${GameUtil.formatAttrValue(key, value)}`)
      .join('  ');
    this.progressLab.text = `(${own}/${row.buildings.length})`;
    this.progressLab.textColor = own < row.buildings.length ? RED : GREEN;
    const cards = row.buildings.map(
      (building): BuildingCard => ({ id: building, lv: 0, star: -1, lock: !model().isBuildingUnlock(building) }),
    );
    this.list.updateData(cards, true);
    this.activateBtn.visible = !isActivate;
    this.doneImg.visible = isActivate;
    this.redImg.visible = isRed;
  }
}

export interface HomelandResonanceView extends HomelandResonanceViewSkin {}
export class HomelandResonanceView extends BaseEuiView {
  static checkShowRedPoint = (): boolean =>
    model().getHomelandLv() > 0 &&
    bonds().some((bond) => bond.buildings.length > 0 && !model().isResonaceActivate(bond.id) && isComplete(bond));

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    const { HOMELAND_BUILDING_ACTIVATE, HOMELAND_BUILDING_INFO_UPDATE, HOMELAND_BUILDING_BOND_UPDATE } = MessageDef;
    for (const event of [HOMELAND_BUILDING_ACTIVATE, HOMELAND_BUILDING_INFO_UPDATE, HOMELAND_BUILDING_BOND_UPDATE])
      this.observe(event, this.updateUI);
  }

  protected override OnOpen(): void {
    this.updateUI();
  }

  private updateUI(): void {
    const rows = bonds().map((bond) => {
      const isActivate = model().isResonaceActivate(bond.id);
      return { id: bond.id, priority: bond.priority, isActivate, isRed: !isActivate && isComplete(bond) };
    });
    const order = (a: (typeof rows)[0], b: (typeof rows)[0]) =>
      Number(b.isRed) - Number(a.isRed) || Number(a.isActivate) - Number(b.isActivate) || a.priority - b.priority;
    this.list.updateData(rows.sort(order));
  }
}
