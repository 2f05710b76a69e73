import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { PopUpTurn } from '../../core/view/PopPanelMgr';
import { guard } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { externalInterface } from '../../launcher/host/RuntimeUtil';
import { YoungPlayManager } from '../../net/account/YoungPlayManager';
import { HttpLogic } from '../../net/http/HttpLogic';
import { PushId, RequestId } from '../../net/protocol/messages';
import { CostType } from '../../ui/currency';
import { joinedRewards, type RewardInfo } from '../../ui/popups/rewards/rewardList';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { openInTurn, openWindow } from '../../ui/windows';
import { ShopType } from '../shop/rows';
import { payRow, shopRow } from '../shop/tables';
import { InfullQRCodeView } from './InfullQRCodeView';
import { refusalFor } from './limits';
import type { Delivery } from './messages';
import { countOf, type OrderRequest, orderRequest } from './order';
import { openUrlIf, orNull, type PayResult, type PlacedOrder, placeOrder, prepay, productOf } from './payment';
import { type RechargeInfo, RechargeRecords } from './RechargeRecords';
import { reportFailure, reportStart, reportSuccess } from './reports';
import { InfullSelView, PayWay, RechargeWaySelectWin } from './ways';

const PLEASE_WAIT = 30020137; // 支付处理中，请稍候
const BY_LINK = -1;
const PENDING = [-1, -2, -3];
const PENDING_TIME = 3000;
/** Time in ms in which a second test payment of the same offer counts as a double tap. */
const REPEAT_GUARD = 1000;
/** Maximum time in ms during which a payment covers the game. */
const LONGEST_WAIT = 60_000;
const LAND_CARD = 11000012;
const LAND_CARD_GIFT = 103;

const PAYMENT_FAILED = (): string => say('充值失败');
const tipWait = (): void => tip(PLEASE_WAIT);
/** Whether purchases are free for testing, if the server agrees. */
const paysByTest = (): boolean => AppInfo.testMode || UserInfo.isGM || !!AppInfo.params.testPay;

/** A running payment. It blocks all others, and covers the game at first. */
interface Waiting {
  /** Known as soon as the account server has accepted the order. */
  centerOrderId?: string;
  isOver: boolean;
  end(): void;
}

/** Purchases for real money. Only the server decides whether an order is paid, and then delivers the goods. */
export class RechargeModel extends RechargeRecords {
  static GetYbOrderInfo = orderRequest;
  /** Number of pending payments. */
  isPaying = 0;
  /** Orders on this connection whose goods were not delivered yet. */
  private waitGoodsOrders: Record<number, number> = {};
  private waiting: Waiting | undefined;
  /** Offers whose test payment is pending. For a second at most, because the server may send only the goods. */
  private readonly testOrders = new Set<number>();
  /** Center order ids of delivered orders. */
  private readonly delivered = new Set<string>();
  private readonly receiptCheckCache = new Map<string, Promise<unknown>>();

  openUrlIf = openUrlIf;

  constructor() {
    super();
    this.regNetMsg(PushId.recharged, this.onRechargeInfoUpdate);
    externalInterface.addCallback('receiptCheck', (text) => {
      if (UserInfo.UserID && UserInfo.ServerID) guard(() => this.checkReceipt(JSON.parse(text)));
    });
  }

  /** Goods delivered during a lost connection are already in the record and are not announced again. */
  override initData(info: RechargeInfo): void {
    super.initData(info);
    this.waitGoodsOrders = {};
    for (const id of info.deliveredOrders ?? []) if (!this.delivered.has(id)) this.finishOrderByCenterOrderId(id);
  }

  // ---- player actions

  sendRecharge(rechargeId: number, count = 1): void {
    if (UserInfo.noInfull) {
      console.log('UserInfo.noInfull');
      return;
    }
    const order = orderRequest(rechargeId, AppInfo.InfullType, count);
    if (!order) {
      console.log('not found recharge id => ', rechargeId);
      return;
    }
    const isMinor = YoungPlayManager.ins().needCheckYoungPlay();
    const refusal = isMinor && refusalFor(UserInfo.age, UserInfo.MonthInfullNum, order.priceR);
    if (refusal) tip(refusal);
    else if (!this.offerTokens(order)) this.orderRecharge(rechargeId, order);
  }

  /** Asks whether to pay with tokens, where the player has enough. */
  private offerTokens({ rechargeId }: OrderRequest): boolean {
    const token = this.getTokenId(this.getRechargeArea());
    const count = this.getTokenCount(rechargeId, token);
    const isToken = shopRow(rechargeId)?.type === ShopType.TokenPack;
    if (isToken || !count || !GameModules.ItemModel.checkItemEnough(token, count, false)) return false;
    const buy = () => this.buyWithTokens(rechargeId);
    const pay = { func: GameModules.ActivityModel?.untilEnd(rechargeId, buy) ?? buy };
    UserWarn.ins().showItemCost(text(payRow(rechargeId)!.name), pay, { thisObj: this }, 'itemCost3', {
      itemId: token,
      itemCount: count,
      allItemData: { costType: CostType.Prop, costId: token, notChangeColor: true },
      warnWinType: 'TokenRecharge',
    });
    return true;
  }

  /** Buys with tokens, one piece per request. A failure ends the purchase. Shows all rewards together. */
  buyWithTokens(rechargeId: number, count = 1, before: readonly (RewardInfo | undefined)[] = []): void {
    const show = (rewards: typeof before): void => registry.get('GetRewardView')?.Open(joinedRewards(rewards));
    let left = count - 1;
    const bought = ({ rewardInfo }: { rewardInfo?: RewardInfo }): void => {
      this.addRecords(rechargeId);
      dispatch(MessageDef.Recharge_Info_Update, rechargeId);
      if (left > 0) this.buyWithTokens(rechargeId, left, [...before, rewardInfo]);
      else show([...before, rewardInfo]);
    };
    // A late reply does not continue the purchase.
    const failed = (): void => {
      left = 0;
      show(before);
      before = [];
    };
    this.askPerRow(RequestId.buyWithTokens, { id: rechargeId }, null, bought, failed);
  }

  orderRecharge(_rechargeId: number, order: OrderRequest): void {
    const { InfullType, useQRCodeInfull, params } = AppInfo;
    if (InfullType > 0 || (!InfullType && paysByTest())) {
      void this.Pay(order);
      return;
    }
    if (InfullType !== BY_LINK) {
      tip(say('暂未开放充值'));
      return;
    }
    const { wxAppId, zfbAppId } = useQRCodeInfull ? params.ifLinkQRExtra : params.ifLinkExtra;
    if (!wxAppId === !zfbAppId) this.askForWay(order);
    else void this.Pay(order, wxAppId ? PayWay.WeChat : PayWay.Alipay);
  }

  private askForWay(order: OrderRequest): void {
    const view = GameModules.ViewManager.open(InfullSelView);
    view?.once(InfullSelView.EVENT_SEL_PAY, ({ data }) => {
      void this.Pay(order, data as PayWay);
      view.CloseSelf();
    });
  }

  // ---- payments, one order at a time

  async Pay(order: OrderRequest, way = PayWay.Hosts): Promise<void> {
    if (this.isPaying > 0 || this.waitGoodsOrders[order.rechargeId]) tipWait();
    else if (!paysByTest()) await this.payAlone(order, way);
    else if (!AppInfo.InfullType) this.payByConsole(order);
    else
      openWindow(RechargeWaySelectWin, order, (chosen: OrderRequest, byConsole: boolean) =>
        byConsole ? this.payByConsole(chosen) : void this.payAlone(chosen, way),
      );
  }

  private payByConsole(order: OrderRequest): void {
    const { rechargeId } = order;
    if (this.testOrders.has(rechargeId)) return;
    this.testOrders.add(rechargeId);
    const release = (): unknown => this.testOrders.delete(rechargeId);
    TimerManager.ins().doTimer(REPEAT_GUARD, 1, release, this);
    void GameModules.SendGM(`rechargeself ${rechargeId} ${countOf(order)}`).then(release);
  }

  private async payAlone(order: OrderRequest, way: PayWay): Promise<void> {
    const waiting = this.startWaiting();
    try {
      await this._Pay(order, way, waiting);
    } catch (error) {
      console.error(error);
      tip(PAYMENT_FAILED());
    } finally {
      waiting.end();
    }
  }

  /** Blocks further payments until the host answers or the goods arrive. */
  private startWaiting(): Waiting {
    const { ViewManagerImpl: views } = GameModules;
    const message = text(PLEASE_WAIT);
    const waiting: Waiting = {
      isOver: false,
      end: () => {
        if (waiting.isOver) return;
        waiting.isOver = true;
        this.isPaying--;
        TimerManager.ins().removeAll(waiting);
        views?.HideLoadingOf(message);
      },
    };
    this.isPaying++;
    this.waiting = waiting;
    views?.ShowLoading(message);
    const uncover = (): void => {
      views?.HideLoadingOf(message);
      tip(say('支付结果尚未确认，支付成功后商品会自动发放'));
    };
    TimerManager.ins().doTimer(LONGEST_WAIT, 1, uncover, waiting);
    return waiting;
  }

  async _Pay(order: OrderRequest, way = PayWay.Hosts, waiting?: Waiting): Promise<void> {
    if (!AppInfo.InfullType && !AppInfo.testMode) {
      tip(say('暂不支持充值'));
      return;
    }
    const params = await prepay(order, way);
    if (!params) return;
    order.infullType = params.infullType || AppInfo.InfullType;
    const placed = await placeOrder(order, params);
    if (!placed) return;
    if (waiting) waiting.centerOrderId = placed.centerOrderId;
    const product = productOf(order);
    reportStart(order, placed.platformOrderNo, way);
    const { waitGoodsOrders } = this;
    const result = await orNull(this.payAtHost(order, placed, way, product));
    if (!this.delivered.has(placed.centerOrderId)) this.onPaid(order, placed, result, waitGoodsOrders);
  }

  private async payAtHost(
    order: OrderRequest,
    { centerOrderId, platformOrderNo, extra }: PlacedOrder,
    way: PayWay,
    product: number,
  ): Promise<PayResult | null> {
    if (AppInfo.InfullType !== BY_LINK) return platform.pay(way, product, centerOrderId, platformOrderNo, extra, order);
    if (AppInfo.useQRCodeInfull) void InfullQRCodeView.show(way, extra.qrCode);
    else void openUrlIf(`${HttpLogic.getInst().domain}/Order.do?orderId=${platformOrderNo}`);
    return { iResult: PENDING[0] };
  }

  private onPaid(
    order: OrderRequest,
    placed: PlacedOrder,
    result: PayResult | null,
    waits: Record<number, number>,
  ): void {
    const { rechargeId } = order;
    const number = result?.extra?.orderID ?? placed.platformOrderNo;
    if (!result) {
      reportFailure(order, number);
      tip(PAYMENT_FAILED());
    } else if (result.iResult === 0) {
      if (AppInfo.FirstName !== 'vemo_') waits[rechargeId] = 1;
      const isLocal = /\d+\.\d+\.\d+\.\d+:\d+/.test(UserInfo.ServerInfo?.url ?? '');
      if (AppInfo.testMode && isLocal) this.Rpc(RequestId.deliverTestOrder, { orderid: number });
    } else if (PENDING.includes(result.iResult)) this.waitFor(rechargeId);
    else if (result.strMsg) {
      reportFailure(order, number, result.iResult === 1);
      void HttpLogic.getInst().reportChargeError(number, result.strMsg);
      UserWarn.ins().showWarnLabel(result.strMsg, null, null, 'sure');
    }
  }

  /** Blocks further payments while the player pays outside the game. */
  private waitFor(rechargeId: number): void {
    this.isPaying++;
    this.waitGoodsOrders[rechargeId] = 1;
    const goOn = (): void => {
      this.isPaying--;
      delete this.waitGoodsOrders[rechargeId];
    };
    TimerManager.ins().doTimer(PENDING_TIME, 1, goOn, this);
  }

  // ---- delivery

  private onRechargeInfoUpdate({ payid, rewardInfo, orderInfo, ...more }: Delivery): void {
    const { totalrecharge = this._rechargeInfo.totalrecharge } = more;
    delete this.waitGoodsOrders[payid];
    if (orderInfo) {
      if (!orderInfo.sandBox) reportSuccess(orderInfo);
      this.finishOrderByCenterOrderId(orderInfo.centerOrderNum);
    }
    this.addRecords(payid);
    const paid = totalrecharge - this._rechargeInfo.totalrecharge;
    UserInfo.MonthInfullNum += paid;
    UserInfo.TotalInfullNum += paid;
    this._rechargeInfo.totalrecharge = totalrecharge;
    dispatch(MessageDef.Recharge_Info_Update, payid);
    const items = [...(rewardInfo?.items ?? []), ...(payid === LAND_CARD ? [{ id: LAND_CARD_GIFT, count: 0 }] : [])];
    registry.get('GetRewardView')?.Open({ ...rewardInfo, items });
    this.showDownloadGift();
  }

  /** The goods of an order have arrived, even if the host has not answered yet. */
  finishOrderByCenterOrderId(centerOrderId: string): void {
    this.delivered.add(centerOrderId);
    if (this.waiting?.centerOrderId === centerOrderId) this.waiting.end();
    platform.finishOrder({ centerOrderId });
  }

  /** Some hosts offer a reward for installing the app after the first purchase of a session. */
  private showDownloadGift(): void {
    const Panel = registry.get('DownloadGiftPanel');
    if (!Panel || Panel.hasForcePopedThisLogin || !registry.get('DownloadGiftPanelIconRule')?.checkShowIcon()) return;
    Panel.hasForcePopedThisLogin = true;
    TimerManager.ins().doTimer(1000, 1, () => openInTurn(PopUpTurn.Offer, 'DownloadGiftPanel', true), Panel);
  }

  // ---- orders of earlier sessions

  /** Sends the receipts of open payments to the account server. The game server delivers the goods. */
  async initCheckUnopenedOrders(): Promise<void> {
    const orders: unknown = await platform.checkUnopenedOrders();
    if (Array.isArray(orders)) for (const receipt of orders) this.checkReceipt(receipt);
  }

  /** Sends a receipt to the account server for verification, once until it is answered. */
  checkReceipt(receipt: object): void {
    const key = JSON.stringify(receipt);
    if (this.receiptCheckCache.has(key)) return;
    const check = HttpLogic.getInst().ReceiptCheck(receipt);
    this.receiptCheckCache.set(key, check);
    void check.then((reply) => reply || this.receiptCheckCache.delete(key));
  }
}
