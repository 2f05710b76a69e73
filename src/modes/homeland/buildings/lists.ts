/*
 * Builds the window with all buildings in two tabs: decorations, which are activated and gain
 * stars, and functional buildings, which open their own windows or can be shown in the home. Each
 * panel derives its cards from the config table and the model whenever it updates, and keeps no
 * copy of them. Taps send requests or open windows, and the observed messages bring the panels up
 * to date afterwards. The static red point checks work without an open panel. Tutorial targets are
 * found by computing the cards again and using the same index in the list, so the order of the
 * cards must be stable.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { RedTrees } from '../../../core/red/trees';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject } from '../../../engine';
import { type Attributes, addAttributes } from '../../../ui/values/attributes';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { classOf, openWindow } from '../../../ui/windows';
import { BuildingSubType, BuildingType, STATUE, TREE, TRIBUTES } from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';
import type { HomeBuildingRow } from '../tables';
import { buildingsOf, canActivate, canStarUp } from './costs';
import type { BuildingCard } from './HomelandBuildingListItem';

const DECORATIONS = 30107038; // 装饰
const WORKSHOPS = 30107039; // 功能
const LOCKED = 30107135; // 家园{0}级解锁
/** Buildings that tutorials can point at, in the order of their target numbers. */
const GUIDED = [170_023, STATUE, TREE, 170_021, 170_022, 170_024];
const model = () => GameModules.HomelandModel;
/**
 * Only an explicit 0 hides a building; a row without isShow is shown.
 */
const shown = ({ isShow }: HomeBuildingRow): boolean => isShow !== 0;

/**
 * Counts the cards without a lock: 3 unlocked cards out of 8 give 3/8.
 */
const builtOf = (cards: readonly BuildingCard[]): string =>
  say('已建成 {0}/{1}', cards.filter(({ lock }) => !lock).length, cards.length);

/** Sum of the attributes of all decorations and bonds. */
function totalAttributes(): Attributes {
  // A fresh object collects the sum, so the attributes in the config rows are only read. Buildings
  // count with their current level, bonds only once they are activated.
  const sum: Attributes = {};
  for (const id of model().getHaveBuildingList())
    addAttributes(sum, model().getBuildingBattleAttr(id, model().getBuildingLevel(id), true));
  for (const bond of records(GameModules.Config.HomelandBondConfig))
    if (model().isResonaceActivate(bond.id)) addAttributes(sum, bond.attrs);
  return sum;
}

/** A category of decorations. */
export class HomelandBuildingListNormalTabItem extends ItemRenderer<unknown> {}

export interface HomelandBuildingListNormalPanel extends HomelandBuildingListNormalPanelSkin {}
/** List of all decorations. Available ones come first, then those that can get a star. */
export class HomelandBuildingListNormalPanel extends BaseView {
  static checkShowRedPoint(): boolean {
    // The home level limits only new activations. A further star needs no such check, because
    // canStarUp already asks for a building level of at least 0, which a locked decoration does
    // not have.
    const level = model().getHomelandLv();
    return (
      level > 0 &&
      buildingsOf(BuildingType.NORMAL).some(
        (row) => shown(row) && ((row.homelandLevel <= level && canActivate(row)) || canStarUp(row)),
      )
    );
  }

  protected override OnOpen(): void {
    this._AddItemClick(this.list, ({ item }: { item: BuildingCard }) => this.openDetail(item.id));
    // Sends all available decorations in one request. The ids are collected at the tap, so they
    // match the current pieces and not those at the last update.
    this._AddClick(this.activateBtn, () =>
      model().sendActivateBuilding(
        buildingsOf(BuildingType.NORMAL)
          .filter(canActivate)
          .filter(shown)
          .map(({ id }) => id),
      ),
    );
    this._AddClick(this.bondsBtn, () => openWindow('HomelandResonanceView'));
    // The sum is calculated at the tap, so it includes what has been activated since the panel
    // opened.
    this._AddClick(this.totalBtn, () =>
      openWindow('ShowTotalAttrView', GameModules.RoleModel.getPartModifyAttr(totalAttributes())),
    );
    this._AddClick(this.starUpBtn, () => model().sendBuildingAllLevelUp());
    for (const event of [MessageDef.HOMELAND_BUILDING_ACTIVATE, MessageDef.HOMELAND_BUILDING_INFO_UPDATE])
      this.observe(event, this.updateUI);
    this.updateUI();
  }

  protected override playerChanged(): void {
    this.updateUI();
  }

  private cards(): BuildingCard[] {
    const cards = buildingsOf(BuildingType.NORMAL)
      .filter(shown)
      .map((row) => {
        // For decorations the building level is the number of stars. A negative one means that the
        // decoration is not owned, which locks the card and also hides its stars.
        const star = model().getBuildingLevel(row.id);
        const marks = { lock: star < 0, redPoint: canStarUp(row), canActivate: canActivate(row) };
        // The quality is not a field of a card. It is added for the sorting below.
        return { id: row.id, lv: 0, star, quality: row.qualityId, ...marks };
      });
    // Available decorations come first, then those with a red point, then owned ones before locked
    // ones, then higher quality. The id settles the rest, so repeated calls give the same order as
    // long as the model is unchanged. openDetail and GetGuideTarget rely on that order.
    return cards.sort(
      (a, b) =>
        Number(b.canActivate) - Number(a.canActivate) ||
        Number(b.redPoint) - Number(a.redPoint) ||
        Number(a.lock) - Number(b.lock) ||
        b.quality - a.quality ||
        a.id - b.id,
    );
  }

  private updateUI(): void {
    const cards = this.cards();
    const isNew = cards.some((card) => card.canActivate);
    this.list.updateData(cards);
    this.builtLab.text = builtOf(cards);
    this.activateBtn.visible = isNew;
    // The two buttons exclude each other: as long as something can be activated, the star button
    // stays hidden, even if some cards have a red point.
    this.starUpBtn.visible = !isNew && cards.some((card) => card.redPoint);
  }

  private openDetail(id: number): void {
    // Passes the ids in the order of the cards, so the detail window knows the neighbours of the
    // tapped decoration.
    openWindow(
      'HomelandBuildingDetailView',
      id,
      this.cards().map((card) => card.id),
    );
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.FarmRedTree, 'homelandBuildingResonance', this.bondsBtn);
  }

  GetGuideTarget(): Record<number, DisplayObject | null | undefined> {
    // Universal pieces count here, unlike for the red point. If a star needs 10 pieces and the
    // player has 6 of its own and 4 universal ones, the tutorial can point at the card although it
    // has no red point, provided the other materials suffice.
    const place = this.cards().findIndex(({ id }) => canStarUp({ id }, true));
    return { 1: this.list.getElementAt(0), 2: place < 0 ? null : this.list.getElementAt(place) };
  }
}

interface FunctionCell {
  itemData: BuildingCard;
  canJump: boolean;
}

export interface HomelandBuildingListFunctionItem extends HomelandBuildingListFunctionItemSkin {}
/** A building, with a button to show it in the home. */
export class HomelandBuildingListFunctionItem extends ItemRenderer<FunctionCell> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Only announces the building by its id. Windows that observe the message close themselves.
    this.jumpBtn.addClickEvent(() =>
      dispatch(HomelandMessageDef.HOMELAND_JUMP_TO_SP_BUILDING_BY_ID, this.data.itemData.id),
    );
  }

  protected override dataChanged(): void {
    this.card.data = this.data.itemData;
    this.jumpBtn.visible = this.data.canJump;
  }
}

export interface HomelandBuildingListFunctionPanel extends HomelandBuildingListFunctionPanelSkin {}
/** List of the tree, the statue, the message board and all production buildings. */
export class HomelandBuildingListFunctionPanel extends BaseView {
  static TreeRed = (): boolean => model().isBuildingUnlock(TREE) && model().getPrayId() <= 0;
  /**
   * Red while the player has fewer tributes than the free count. Without the config the limit is
   * 0, and a count of 0 or more is then never red.
   */
  static StatueRed = (): boolean =>
    model().isBuildingUnlock(STATUE) &&
    GameModules.ItemModel.GetItemCount(TRIBUTES) < (GameModules.Config.HomelandBaseConfig?.statueFreeCount ?? 0);
  /**
   * The window class is looked up by its name. If it is not found, there is no red point.
   */
  static MessageBoardRed = (): boolean =>
    !!classOf<{ NEW_MSG_READ_RAD: boolean }>('HomelandMessageBoardView')?.NEW_MSG_READ_RAD;

  static checkShowRedPoint(): boolean {
    const { TreeRed, StatueRed, MessageBoardRed } = HomelandBuildingListFunctionPanel;
    return TreeRed() || StatueRed() || MessageBoardRed();
  }

  protected override OnOpen(): void {
    this._AddItemClick(this.list, ({ item }: { item: FunctionCell }) => this.onTapItem(item.itemData.id));
    const { HOMELAND_INFO_UPDATE, HOMELAND_BUILDING_ACTIVATE, HOMELAND_BUILDING_INFO_UPDATE } = MessageDef;
    const { HOMELAND_MESSAGE_BOARD_UPDATE, HOMELAND_STATUE_VIEW_UPDATE } = MessageDef;
    // These messages cover the levels and locks of the buildings as well as the sources of the
    // three red points, so one handler can rebuild everything.
    const events = [
      HOMELAND_INFO_UPDATE,
      HOMELAND_BUILDING_ACTIVATE,
      HOMELAND_BUILDING_INFO_UPDATE,
      HOMELAND_MESSAGE_BOARD_UPDATE,
      HOMELAND_STATUE_VIEW_UPDATE,
      HomelandMessageDef.HOMELAND_PRAY_UPDATE,
    ];
    for (const event of events) this.observe(event as string, this.updateUI);
    this.updateUI();
  }

  protected override playerChanged(): void {
    this.updateUI();
  }

  private updateUI(): void {
    const cells = this.cells();
    this.list.updateData(cells);
    this.builtLab.text = builtOf(cells.map(({ itemData }) => itemData));
  }

  private cells(): FunctionCell[] {
    const { TreeRed, StatueRed, MessageBoardRed } = HomelandBuildingListFunctionPanel;
    // Keyed by subtype. A building whose subtype is not listed gets no red point, because the
    // optional call below then yields undefined.
    const reds: Record<number, () => boolean> = {
      [BuildingSubType.TREE]: TreeRed,
      [BuildingSubType.STATUE]: StatueRed,
      [BuildingSubType.MESSAGE_BOARD]: MessageBoardRed,
    };
    return buildingsOf(BuildingType.FUNCTION, BuildingType.RESOURCE)
      .filter(shown)
      .map(({ id, type, subType }): FunctionCell => {
        const isOwn = model().isBuildingUnlock(id);
        const isWorkshop = type === BuildingType.RESOURCE;
        // Only production buildings show a level. The others get -1, and a card without a count
        // shows its level only above 0.
        const lv = isWorkshop ? model().getBuildingLevel(id) : -1;
        return {
          itemData: { id, lv, star: -1, lock: !isOwn, redPoint: !!reds[subType]?.() },
          canJump: isOwn && isWorkshop,
        };
      });
  }

  GetGuideTarget(): Record<number, DisplayObject | null> {
    const cells = this.cells();
    // The target number is the place in GUIDED plus 1, so the statue is target 2 wherever it
    // stands in the list. A building without a cell keeps its number and gets null, so the later
    // numbers do not move.
    const targets = GUIDED.map((id, i) => {
      const place = cells.findIndex(({ itemData }) => itemData.id === id);
      const cell = place < 0 ? null : (this.list.getElementAt(place) as HomelandBuildingListFunctionItem | null);
      return [i + 1, cell?.card ?? null];
    });
    return Object.fromEntries(targets);
  }

  private onTapItem(id: number): void {
    const row = GameModules.Config.HomelandBuildingConfig?.[id];
    if (!row) return;
    // The lock is tested before the subtype, so a locked tree or statue gives the tip with the
    // required home level and does not open its window.
    if (!model().isBuildingUnlock(id)) tip(LOCKED, row.homelandLevel);
    else if (row.subType === BuildingSubType.TREE) openWindow('HomelandTreeBlessPanel');
    else if (row.subType === BuildingSubType.STATUE) openWindow('HomelandStatueView');
    else if (row.subType === BuildingSubType.MESSAGE_BOARD) model().openMessageBoard();
    else {
      // Only unlocked production buildings are handed over, so the detail window is not given a
      // locked one as a neighbour.
      const own = buildingsOf(BuildingType.RESOURCE).filter((one) => shown(one) && model().isBuildingUnlock(one.id));
      openWindow(
        'HomelandBuildingDetailView',
        id,
        own.map((one) => one.id),
      );
    }
  }
}

/** Window with all buildings of the homeland. */
export class HomelandBuildingListMainView extends TabPopup {
  protected override pages(): SystemPage[] {
    return [
      { page: HomelandBuildingListNormalPanel, name: text(DECORATIONS), red: 'homelandBuildingNormalTab' },
      { page: HomelandBuildingListFunctionPanel, name: text(WORKSHOPS), red: 'homelandBuildingFunctionTab', guide: 3 },
    ];
  }

  protected override initUI(): void {
    super.initUI();
    // A jump leads to a building in the home, which this window would otherwise go on covering.
    this.observe(HomelandMessageDef.HOMELAND_JUMP_TO_SP_BUILDING_BY_ID, this.CloseSelf);
  }
}
