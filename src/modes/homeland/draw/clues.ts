/*
 * Shows the clues of homeland buildings and lets the player unlock them and choose a wish. The
 * list view counts the unlocked clues per building and opens the detail view, where a tap on the
 * next clue sends the unlock request. The wish view keeps a local selection until it is confirmed.
 * Progress is read from HomelandModel on each redraw instead of being stored in the views, so they
 * redraw when one of the observed messages arrives. The small helpers at the top hold the shared
 * rules on progress and cost.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { getUserSerialInfo } from '../../../core/util/userSettings';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { frame, ItemTapEvent, parseMarkup, type Scroller, storage, Tween } from '../../../engine';
import { CostType } from '../../../ui/currency/CostItem';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import type { BuildingCard } from '../buildings/HomelandBuildingListItem';
import { fixedLines, starLines } from '../buildings/starTable';
import { BuildingAttr, HomelandConst } from '../HomelandConst';
import type { HomeBuildingRow } from '../tables';

const BEAUTY = 30107216; // 美观{0}级
const PROGRESS = 30107207; // 线索
const TITLE = 30107204; // 旧图线索
const WISH = 30107202; // 心愿建筑
const ABOUT = 30107215; // 解开旧图上的线索，可以得到心愿建筑的碎片。建筑的美观越高，美观等级也越高。
const GROUP = 30107203; // 建筑
const HELP = 140;
const CHANGES = [
  MessageDef.HOMELAND_CLUE_INFO_UPDATE,
  MessageDef.HOMELAND_BUILDING_ACTIVATE,
  MessageDef.HOMELAND_BUILDING_INFO_UPDATE,
];
/** Colours of the path between two clues, before and after the second one is unlocked. */
const [OPEN, WALKED] = [0xc2b797, 0xc47c6a];
const LAND = 1;
const [GREEN, RED] = [0x2ca04e, 0xd64e4e];
const model = () => GameModules.HomelandModel;

/** Buildings that the player can wish for. Not all of them need to have clues. */
const wishBuildings = (): HomeBuildingRow[] =>
  records(GameModules.Config.HomelandBuildingConfig).filter(({ clue, isShow }) => !!clue && isShow !== 0);
/**
 * The narrower list, for the views that need steps to show. A building without an entry in the
 * clue configuration can still be wished for.
 */
const clueBuildings = (): HomeBuildingRow[] =>
  wishBuildings().filter(({ id }) => GameModules.Config.HomelandBeautyClueConfig?.[id]);
const stepsOf = (id: number) => GameModules.Config.HomelandBeautyClueConfig?.[id] ?? {};
/**
 * Number of the last unlocked clue, or 0 for none. Clues are numbered from 1, so the next one is
 * this value plus 1.
 */
const reached = (id: number): number => model().getUnlocCluekMap()[id] ?? 0;
/** Whether the player has enough items for the next clue. */
const canUnlock = (id: number): boolean => {
  // After the last clue there is no next step, so the cost is undefined and the answer is false.
  const cost = stepsOf(id)[reached(id) + 1]?.cost;
  return !!cost && GameModules.ItemModel.checkItemsEnough([cost], false);
};
/**
 * Without a configured level the limit is infinite, which keeps the feature closed.
 */
const isOpen = (): boolean =>
  model().getHomelandLv() >= (GameModules.Config.HomelandBaseConfig?.beautyCondition ?? Number.POSITIVE_INFINITY);

export interface HomelandClueListItem extends HomelandClueListItemSkin {}
export class HomelandClueListItem extends ItemRenderer<{ id: number }> {
  protected override dataChanged(): void {
    const { id } = this.data;
    // The total is the number of configured steps, so a building with 2 of 4 unlocked clues shows
    // 2/4 in red, and 4/4 turns green.
    const [done, all] = [reached(id), Object.keys(stepsOf(id)).length];
    const quality = GameModules.Config.HomelandBuildingConfig?.[id]?.qualityId ?? 2;
    this.bgImg.source = HomelandConst.QUALITY_CLUE_BUILDING_BG[quality] ?? null;
    this.iconImg.source = ResDataPath.GetImgByID(id);
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    const count = `<font color=${done >= all ? GREEN : RED}>${done}/${all}</font>`;
    this.progressLab.textFlow = parseMarkup(text(PROGRESS) + count);
    this.lockGr.visible = !model().isBuildingUnlock(id);
    this.redImg.visible = canUnlock(id);
  }
}

export interface HomelandClueListView extends HomelandClueListViewSkin {}
/** List of the buildings with clues, and the number of unlocked clues. */
export class HomelandClueListView extends BaseEuiView {
  /**
   * Tells whether the entry to this view needs a red mark: the feature must be open and at least
   * one building must have an affordable next clue.
   */
  static checkShowRedPoint = (): boolean => isOpen() && clueBuildings().some(({ id }) => canUnlock(id));

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.wishBtn, () => openWindow('HomelandCluePieceWishView'));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.tipsBtn, () =>
      CommonDescPop.show({ descText: text(ABOUT), bindNode: this.tipsBtn, maxWidth: 450 }),
    );
    this._AddItemClick(this.list, ({ item }: { item: { id: number } }) =>
      openWindow('HomelandClueDetailView', item.id),
    );
    // The wish message is observed as well, because a confirmed wish ends the hint bubble.
    for (const event of [MessageDef.HOMELAND_SELECT_CLUE_WISH, ...CHANGES]) this.observe(event, this.refresh);
  }

  protected override OnOpen(): void {
    this.refresh();
  }

  /**
   * Redraws just the list, whose red marks depend on the player's items. The level texts and the
   * bubble are left to refresh.
   */
  protected override playerChanged(): void {
    this.showClues();
  }

  private showClues(): void {
    this.list.updateData(clueBuildings().map(({ id }) => ({ id })));
  }

  private refresh(): void {
    const level = model().getBeautyLv();
    const value = GameModules.Config.HomelandBeautyConfig?.[level]?.value;
    this.levelLab.text = text(BEAUTY, level);
    // A level without a configured value leaves the label untouched.
    if (value !== undefined) this.valueLab.text = `(${model().getBuildingAttr(BuildingAttr.BEAUTILFUL)}/${value})`;
    this.showClues();
    this.showBubble(HomelandCluePieceWishView.checkShowRedPoint());
  }

  /** Shows a hint until the player has selected a wish. */
  private showBubble(isShown: boolean): void {
    // refresh can run many times while the view is open, so the old animation is removed before
    // another one starts.
    Tween.removeTweens(this.wishBubble);
    this.wishBubble.visible = isShown;
    if (!isShown) return;
    Util.playBubbleTipAnim(this.wishBubble);
  }

  protected override OnClose(): void {
    // Stops the bubble's animation, which would otherwise go on after the view has closed.
    Tween.removeTweens(this.wishBubble);
  }
}

export interface HomelandClueDetailAttrItem extends HomelandClueDetailAttrItemSkin {}
/** An attribute of the building. */
export class HomelandClueDetailAttrItem extends ItemRenderer<{ name: string; val: string; showBg?: boolean }> {
  protected override dataChanged(): void {
    const { name, val, showBg } = this.data;
    this.nameLab.text = name;
    this.valLab.text = val;
    this.bgImg.visible = !!showBg;
  }
}

export interface HomelandClueDetailItem extends HomelandClueDetailItemSkin {}
/** A clue with its cost and reward. */
export class HomelandClueDetailItem extends ItemRenderer<{ id: number; index: number }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The listener is added once, but the row can get other data later. The reward is therefore
    // looked up at the time of the tap.
    this.rewardGr.addClickEvent(() => {
      const reward = stepsOf(this.data.id)[this.data.index]?.rewards[0];
      if (reward) openWindow('ItemTipsView', { ...reward, isOwner: false, notShowGetWat: true } as never);
    });
  }

  protected override dataChanged(): void {
    const { id, index } = this.data;
    const step = stepsOf(id)[index];
    // Clues are unlocked in order, so a progress of 2 means that clues 1 and 2 are done.
    const isDone = reached(id) >= index;
    this.iconImg.source = step?.icon ?? null;
    this.iconImg.tint = isDone ? 0xffffff : 0x909090;
    // Cost and reward disappear once the clue is done, and also if no such step is configured.
    this.costItem.visible = this.rewardGr.visible = !isDone && !!step;
    if (step) {
      const { id: costId, count: costCount } = step.cost;
      this.costItem.data = { costType: CostType.Prop, costId, costCount, notChangeColor: true };
      this.rewardIcon.data = { ...step.rewards[0], blockClick: true };
    }
    // Marks just the next clue, and only if its cost can be paid. canUnlock checks that same clue,
    // so both conditions refer to one step.
    this.readyImg.visible = index === reached(id) + 1 && canUnlock(id);
    this.doneImg.visible = isDone;
  }
}

export interface HomelandClueDetailView extends HomelandClueDetailViewSkin {}
/** The clues of a building. */
export class HomelandClueDetailView extends BaseEuiView {
  private buildingId = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.cardGr, () => openWindow('HomelandBuildingDetailView', this.buildingId));
    this._AddItemClick(this.list, ({ item }: { item: { index: number } }) => this.unlock(item.index));
    for (const event of CHANGES) this.observe(event, this.refresh);
  }

  protected override OnOpen(id: number): void {
    // Must be set before refresh, which reads the building from this field, as do the click
    // handlers.
    this.buildingId = id;
    this.commonWin.Title = text(TITLE);
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private refresh(): void {
    const { buildingId: id } = this;
    const row = GameModules.Config.HomelandBuildingConfig?.[id];
    // An unknown building leaves the view as it is.
    if (!row) return;
    const level = model().getBuildingLevel(id);
    // A negative level means that the player does not have the building; level 0 already counts as
    // owned.
    const isOwn = level >= 0;
    // Not owned yet, but the items for it are there. This shows the activation mark instead of the
    // lock, so the two are never visible together.
    const canOwn = !isOwn && GameModules.ItemModel.checkItemsEnough(row.consumes, false);
    const done = reached(id);
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    this.qualityImg.source = ResDataPath.GetQualityIconBg(row.qualityId);
    // The first place type alone decides the image, while the list below shows all of them.
    this.landImg.source = row.placeType[0] === LAND ? 'hzg_fwxs_bm_jzludi' : 'hzg_fwxs_bm_jzshuishang';
    this.typeList.updateData(row.placeType.map((type) => HomelandConst.BUILDING_TYPE_RES[type] ?? ''));
    this.iconImg.source = row.icon;
    this.iconImg.scaleX = this.iconImg.scaleY = row.scale;
    this.iconImg.tint = isOwn ? 0xffffff : 0x909090;
    this.lockImg.visible = !isOwn && !canOwn;
    this.activeGr.visible = canOwn;
    // The currencies are taken from the first clue: the item it costs and the item it gives. A
    // missing one is left out.
    this.moneyList.updateData(
      [stepsOf(id)[1]?.cost, stepsOf(id)[1]?.rewards[0]].flatMap((item) =>
        item ? [{ itemId: item.id, isHideAddBtn: true }] : [],
      ),
    );
    // A building that is not owned has a negative level and is shown with the values for 0 stars.
    // No second star number is passed, so just the left values exist.
    this.attrList.updateData(starLines(id, Math.max(0, level)).map(({ name, left = '' }) => ({ name, val: left })));
    this.fixedList.updateData(fixedLines(id).map((line) => ({ ...line, showBg: true })));
    // With two clues done, the first two paths get the walked colour and the other two stay open.
    for (const [i, path] of [this.path1, this.path2, this.path3, this.path4].entries())
      path.fillColor = done > i ? WALKED : OPEN;
    // Four entries are listed whatever the configuration holds; the row copes with a missing step
    // by hiding its cost and reward.
    this.list.updateData([1, 2, 3, 4].map((index) => ({ id, index })));
  }

  /** Unlocks only the next clue, because the rewards of skipped ones would be lost. */
  private unlock(index: number): void {
    const cost = stepsOf(this.buildingId)[index]?.cost;
    const next = reached(this.buildingId) + 1;
    // With one clue done, a tap on clue 1 does nothing, a tap on clue 2 goes on to the item check,
    // and a tap on clue 3 gives the hint about the order.
    if (!cost || index < next) return;
    // Nothing changes locally here. The view shows the new progress when one of the observed
    // messages arrives.
    if (index > next) tip(say('请先解开前一条线索'));
    else if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) model().sendUnlockClue(this.buildingId, index);
  }
}

interface WishGroup {
  quality: number;
  dataList: BuildingCard[];
  /**
   * Supplied by the view, so that a tap in a row changes the selection shared by all groups.
   */
  clickFunc(card: BuildingCard): void;
}

export interface HomelandCluePieceWishItem extends HomelandCluePieceWishItemSkin {}
/** The buildings of a quality that the player can wish for. The first entry stands for any of them. */
export class HomelandCluePieceWishItem extends ItemRenderer<WishGroup> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads clickFunc from the current data at each tap, because refresh gives the row a new group
    // object.
    this.list.addEventListener(
      ItemTapEvent.ITEM_TAP,
      ({ item }: ItemTapEvent) => this.data.clickFunc(item as BuildingCard),
      this,
    );
  }

  protected override dataChanged(): void {
    const { quality, dataList } = this.data;
    this.nameLab.text = `${QualityUtil.getQualityName(quality)}${text(GROUP)}`;
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.list.updateData(dataList);
  }
}

export interface HomelandCluePieceWishView extends HomelandCluePieceWishViewSkin {}
/** The player selects the building whose clues he wishes for. */
export class HomelandCluePieceWishView extends BaseEuiView {
  /**
   * Id of the marked card, either a building or a quality. It is local until the player confirms
   * it.
   */
  private selectId = -1;

  /**
   * A function, so that the key is built for the current user at each call.
   */
  static WishFlagLocalKey = (): string => `${getUserSerialInfo()}HomelandWishFlag`;

  static checkShowRedPoint(): boolean {
    // The configured wish is a quality and not a building. The hint is shown while this standard
    // wish is still set and the player has not confirmed any choice.
    const isStandard = model().getClueWishId() === GameModules.Config.HomelandBaseConfig?.beautyWishQuality;
    return isOpen() && isStandard && storage.getItem(HomelandCluePieceWishView.WishFlagLocalKey()) !== '1';
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.confirmBtn, () => {
      // Stored before the request, because the list view checks this flag again when the wish
      // message arrives. Confirming the standard wish ends the hint too.
      void storage.setItem(HomelandCluePieceWishView.WishFlagLocalKey(), '1');
      model().sendSelectClueWish(this.selectId);
    });
    // The window closes on this message and not on the click, so it stays open until the choice is
    // announced.
    this.observe(MessageDef.HOMELAND_SELECT_CLUE_WISH, this.CloseSelf);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(WISH);
    // Starts from the current wish, which drops a selection left unconfirmed earlier. It must
    // precede refresh, which marks the card with this id.
    this.selectId = model().getClueWishId();
    this.refresh();
    // The positions of the rows and cards are needed for scrolling, so this waits until they have
    // been laid out.
    frame.afterRender(this.showSelected, this);
  }

  /** Scrolls to the selected building. */
  private showSelected(): void {
    const { list } = this;
    for (const group of list.children as HomelandCluePieceWishItem[]) {
      // The search gives -1 for a group without the selected card; the check below skips a group
      // for which no element is found.
      const card = group.list.getElementAt(group.data.dataList.findIndex(({ select }) => select));
      // The card's position is relative to its group, so both are added. With a group at 900, a
      // card at 150 and a limit of 800, the list scrolls to 800.
      if (card) list.scrollV = Math.min(group.y + card.y, (list.parent as Scroller).maxScrollV);
    }
  }

  private refresh(): void {
    const rows = wishBuildings();
    // Each quality appears once, in ascending order: 4, 2, 4, 3 becomes 2, 3, 4.
    const qualities = [...new Set(rows.map(({ qualityId }) => qualityId))].sort((a, b) => a - b);
    const card = (id: number): BuildingCard => ({ id, lv: -1, star: -1, select: id === this.selectId });
    // Rebuilds all groups, so that the mark moves from the old card to the new one even across
    // groups. Nothing is sent yet.
    const clickFunc = ({ id }: BuildingCard): void => {
      this.selectId = id;
      this.refresh();
    };
    this.list.updateData(
      qualities.map((quality): WishGroup => {
        const own = rows.filter(({ qualityId }) => qualityId === quality);
        // The first card uses the quality itself as its id. Qualities and building ids share one
        // field, so they must not overlap.
        return { quality, clickFunc, dataList: [card(quality), ...own.map(({ id }) => card(id))] };
      }),
    );
  }
}
