/*
 * Shows the daily orders as compact cells and as full cells in a panel, both fed from the model's
 * order list. An order carries only its id, progress and received flag, while the wanted fish,
 * count, stars and rewards come from its config row through rowOf. The full cell sends claims and
 * refreshes by the order's position in that list. Neither request changes the display;
 * FISH_DAILY_ORDERS_UPDATE makes the panel draw again.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject, List } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { askCostOnceADay, askInTurn } from '../../../ui/popups/warn/questions';
import { CountDownLabel } from '../../../ui/progress';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { FishConst } from '../model/FishConst';
import type { FishOrder } from '../rules';
import type { FishItemIcon } from '../screen/icons';
import { type FishOrderRow, OrderKind } from '../tables';

const TICKET = 70;
const PRECIOUS = 5;
const TITLE = 30035831; // 每日委托
const ASK_REFRESH = 30035818; // 换一张新的委托
const ASK_PRECIOUS = 30035840; // 这是一张难得的委托，确定要换掉吗？
const [LIT, UNLIT] = ['ui_mrdd_bm_star2', 'ui_mrdd_bm_star1'];

const rowOf = (id: number): FishOrderRow | undefined => GameModules.Config.FishOrderConfig?.[id];
/**
 * An order without a config row compares against infinity and so is not full, whatever its
 * progress. With a count of 5, progress 4 is not full, while 5 or more is.
 */
const isFull = ({ id, progress }: FishOrder): boolean => progress >= (rowOf(id)?.count ?? Number.POSITIVE_INFINITY);

/** Shows the wanted fish: any of a type, a specific one, or any of a quality. */
function showWanted(icon: FishItemIcon, { type, fishType }: FishOrderRow): void {
  // A specific fish is drawn by the icon from its id. The other two kinds have no single fish, so
  // fishType is passed as the type and the frame is replaced.
  if (type === OrderKind.Fish) {
    icon.data = { id: fishType, notShowName: true, notTap: true };
    return;
  }
  icon.data = { type: fishType, notTap: true };
  // Set after icon.data, so that assigning the data doesn't overwrite the frame. For a quality
  // order fishType holds the quality, which picks the frame and the picture.
  icon.frameImg.source = type === OrderKind.Type ? 'dy_bm_dingdanBg' : QualityUtil.getItemQualityFrameBg(fishType);
  if (type === OrderKind.Quality) icon.iconImg.source = FishConst.OrderQualitityConfig[fishType] ?? '';
}

/**
 * With 3 stars and 5 places the list gets three lit and two unlit images. Without places, only lit
 * ones are shown.
 */
const showStars = (list: List, stars: number, places = stars): void => {
  list.updateData(Array.from({ length: places }, (_, i) => (i < stars ? LIT : UNLIT)));
};

export interface FishOrderStarItem extends FishOrderStarItemSkin {}
export class FishOrderStarItem extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.starImg.source = this.data;
  }
}

export interface FishDetailOrderCell extends FishDetailOrderCellSkin {}
/** An order on the fishing screen. */
export class FishDetailOrderCell extends ItemRenderer<FishOrder & { maxStar: number }> {
  protected override dataChanged(): void {
    const row = rowOf(this.data.id);
    if (!row) return;
    showWanted(this.wantedIcon, row);
    this.nameLab.text = text(row.name);
    this.progressLab.text = `${this.data.progress}/${row.count}`;
    showStars(this.starList, row.star);
    // A claimed order is checked first, since it is full as well. Mind the names: the state
    // 'received' stands for a full order that still waits to be claimed, and 'finish' for a
    // claimed one.
    this.currentState = this.data.received ? 'finish' : isFull(this.data) ? 'received' : 'unFinish';
  }
}

export interface FishOrderCell extends FishOrderCellSkin {}
/** An order with its rewards and buttons. */
export class FishOrderCell extends ItemRenderer<{ data: FishOrder; pos: number; maxStar: number }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The position is read at the click and not when the cell is created, because a list can give
    // the cell another order later.
    this.claimBtn.addClickEvent(() => GameModules.FishingModel.sendGetOrdersReward(this.data.pos));
    this.refreshBtn.addClickEvent(() => this.askRefresh());
  }

  protected override dataChanged(): void {
    const { data: order, maxStar } = this.data;
    const row = rowOf(order.id);
    if (!row) return;
    showWanted(this.wantedIcon, row);
    this.nameLab.text = text(row.name);
    // The number of stars also serves as the quality that styles the name.
    QualityUtil.setLabelQualityStyle(this.nameLab, row.star);
    this.descLab.text = `${text(row.desc, row.count)}(${order.progress}/${row.count})`;
    this.rewardList.updateData(row.rewards);
    showStars(this.starList, row.star, maxStar);
    // A claimed order loses both buttons, so it can't be exchanged any more. An unfinished one
    // keeps the claim button in grey.
    Util.setIncludeInLayoutVisible(this.claimBtn, !order.received);
    Util.setIncludeInLayoutVisible(this.refreshBtn, !order.received);
    Util.setIncludeInLayoutVisible(this.gotImg, order.received);
    Util.setGray(this.claimBtn, !isFull(order));
  }

  private askRefresh(): void {
    const { data: order, pos } = this.data;
    // Checked before any question, so a player without a ticket isn't asked to confirm an exchange
    // that he can't pay for.
    if (!GameModules.ItemModel.checkItemEnough(TICKET, 1)) return;
    // A missing row counts as 0 stars and skips the extra warning.
    const isPrecious = (rowOf(order.id)?.star ?? 0) >= PRECIOUS;
    // From 5 stars on, the warning about a precious order comes before the question about the
    // cost. Below that the entry is false and only the cost is asked. The two questions have
    // separate keys, so silencing one leaves the other.
    askInTurn([isPrecious && { text: text(ASK_PRECIOUS), key: 'FishOrderRefresh_Max' }], () =>
      askCostOnceADay('FishOrderRefresh', text(ASK_REFRESH), [{ id: TICKET, count: 1 }], () =>
        GameModules.FishingModel.sendRefreshOrders(pos),
      ),
    );
  }
}

export interface FishOrderPanel extends FishOrderPanelSkin {}
/** The orders of the day. */
export class FishOrderPanel extends BaseEuiView {
  static checkShowRedPoint(): boolean {
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(System.Fishing);
    const orders = GameModules.FishingModel.getFishInfo().orders ?? [];
    // An order that was already claimed stays full, hence the test for received.
    return isOpen && orders.some((order) => !order.received && isFull(order));
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.commonWin.currencyItemList.updateData([{ itemId: TICKET }]);
    this.observe(MessageDef.FISH_DAILY_ORDERS_UPDATE, this.refresh);
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private refresh(): void {
    const { FishingModel: model } = GameModules;
    const ends = DateUtils.getGMT8TodayEndTime(GameServer.serverTimeMilli);
    // The end of the day is in milliseconds and the label takes seconds. Rounding up turns 1,500
    // into 2, so the countdown doesn't end early.
    this.timeLab.SetEndTime(Math.ceil(ends / 1000), CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    const maxStar = model.getMaxOrderStar();
    const orders = model.getFishInfo().orders ?? [];
    // pos must stay the index in the model's own list, because claims and refreshes are sent with
    // it. Sorting or filtering before this map would address the wrong order.
    this.orderList.replaceRows(
      orders.map((data, pos) => ({ data, pos, maxStar })),
      ({ data }) => data.id,
    );
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // The first row can be absent while there are no orders; the target is undefined then.
    return { 1: (this.orderList.children[0] as FishOrderCell | undefined)?.refreshBtn };
  }
}
