import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { OrderRequest } from './order';

/** Way of payment, if the player can choose. */
export enum PayWay {
  Hosts = 0,
  WeChat = 1,
  Alipay = 2,
}

export interface InfullSelView extends InfullSelViewSkin {}
/** Selection of the way of payment. The caller handles the event and closes the window. */
export class InfullSelView extends BaseEuiView {
  static readonly EVENT_SEL_PAY = 'InfullSelView.EVENT_SEL_PAY';

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btn_wx, () => this.dispatchEventWith(InfullSelView.EVENT_SEL_PAY, false, PayWay.WeChat));
    this._AddClick(this.btn_zfb, () => this.dispatchEventWith(InfullSelView.EVENT_SEL_PAY, false, PayWay.Alipay));
  }
}

enum TestWay {
  /** Delivers the goods without a payment. */
  Console = 0,
  /** A payment of one unit. */
  OneUnit = 1,
  FullPrice = 2,
}

export interface RechargeWaySelectWin extends RechargeWaySelectWinSkin {}
/** Selection of the way of payment for testers. */
export class RechargeWaySelectWin extends BaseEuiView {
  private static lastWay = TestWay.Console;
  private order: OrderRequest | undefined;
  private payment: ((order: OrderRequest, byConsole: boolean) => void) | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.wayBar.updateData([say('不支付'), say('支付一元'), say('原价支付')]);
    this._AddClick(this.okBtn, this.confirm);
  }

  protected override OnOpen(order: OrderRequest, payment: (order: OrderRequest, byConsole: boolean) => void): void {
    this.order = order;
    this.payment = payment;
    this.wayBar.selectedIndex = RechargeWaySelectWin.lastWay;
  }

  private confirm(): void {
    const { order, payment } = this;
    const way: TestWay = this.wayBar.selectedIndex;
    RechargeWaySelectWin.lastWay = way;
    if (order && payment) {
      if (way === TestWay.OneUnit) order.priceR = order.amount = 1;
      payment(order, way === TestWay.Console);
    }
    this.CloseSelf();
  }
}
