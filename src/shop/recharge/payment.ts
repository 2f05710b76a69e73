import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { hostAnswer } from '../../core/view/hostAnswer';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { HttpLogic } from '../../net/http/HttpLogic';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { payRow } from '../shop/tables';
import type { OrderRequest } from './order';
import { PayWay } from './ways';

/** Data for the account server about the way of payment. */
interface Prepay {
  infullType?: number;
  platformId?: number;
  appId?: string;
  centerAppId?: string;
  /** Reason why the host does not accept payments now. */
  infoMsg?: string;
  qrCode?: boolean;
  returnUrl?: string;
}

export interface PlacedOrder {
  platformOrderNo: string;
  centerOrderId: string;
  // biome-ignore lint/suspicious/noExplicitAny: each host has its own
  extra: any;
}

/** Result from the host: 0 paid, −1 to −3 pending, others failed. */
export interface PayResult {
  iResult: number;
  strMsg?: string;
  extra?: { orderID?: string };
}

const BY_LINK = -1;
const LINK_PLATFORM = 87;
const LINK_KINDS = { [PayWay.WeChat]: 59, [PayWay.Alipay]: 65 };
/** Payment types whose host expects the price as the product id. */
const [PRICED, PRICED_GOODS] = [[14, 100000, 99999], 99999];

async function linkParams(way: PayWay): Promise<Prepay> {
  const { ifLinkExtra, ifLinkQRExtra } = AppInfo.params;
  const byCode = AppInfo.useQRCodeInfull;
  const apps: { wxAppId?: string; zfbAppId?: string; wxCenterAppId?: string } = byCode ? ifLinkQRExtra : ifLinkExtra;
  const isWeChat = way === PayWay.WeChat;
  return {
    infullType: LINK_KINDS[way as PayWay.WeChat | PayWay.Alipay],
    platformId: LINK_PLATFORM,
    appId: isWeChat ? apps.wxAppId : apps.zfbAppId,
    ...(byCode && isWeChat && { centerAppId: apps.wxCenterAppId }),
    ...(byCode
      ? { qrCode: true, returnUrl: 'about:blank' }
      : { returnUrl: withoutOptions(await RuntimeUtil.returnUrl()) }),
  };
}

/** Removes the options of an address, because they may contain the player's token. */
const withoutOptions = (url: string): string => url.replace(/[?#].*$/, '');

/** Treats an error of the host like a missing answer. */
export async function orNull<T>(answer: Promise<T>): Promise<T | null> {
  try {
    return await answer;
  } catch (error) {
    console.error(error);
    return null;
  }
}

/** Requests the payment data of an order. Tells the player if he cannot pay. */
export async function prepay(order: OrderRequest, way: PayWay): Promise<Prepay | undefined> {
  if (AppInfo.InfullType === BY_LINK) return linkParams(way);
  const params: Prepay | null = await orNull(platform.getPrepayParam(way, order.rechargeId, order.desc, order));
  if (params && !params.infoMsg) return params;
  tip(params?.infoMsg ?? say('获取订单参数失败'));
  return undefined;
}

export async function placeOrder(order: OrderRequest, params: Prepay): Promise<PlacedOrder | undefined> {
  const reply = await HttpLogic.getInst().GetChargeOrder(order, params);
  if (reply?.iResult !== 0) {
    tip(say('获取订单失败'));
    // The server may say why, for example that the player already has the goods.
    if (reply?.strMsgTxt) tip(reply.strMsgTxt);
    return undefined;
  }
  const { platformOrderNo = '', centerOrderId = '', extra = {} } = reply;
  console.log('GetChargeOrder:', platformOrderNo, centerOrderId);
  return { platformOrderNo, centerOrderId, extra };
}

/** Product id for the host. */
export function productOf(order: OrderRequest): number {
  if (!PRICED.includes(order.infullType)) return order.rechargeId;
  const row = payRow(order.rechargeId)!;
  const price = AppInfo.inChina ? row.priceR : row.priceD;
  if (order.infullType === PRICED_GOODS) order.goodsId = price;
  return price;
}

/** Opens the payment page, or shows its address to the player. */
export async function openUrlIf(link: string): Promise<void> {
  let message = say('请将以下支付链接复制到手机系统浏览器中进行支付');
  let byHand = false;
  if (await orNull(hostAnswer(platform.openUrl(link)))) message = say('已自动为您跳转到支付页面');
  else if (await orNull(hostAnswer(platform.copyToClipboard(link))))
    message = say('支付链接已复制到剪贴板，请在手机系统浏览器中粘贴打开进行支付');
  else byHand = true;
  const win = GameModules.ViewManager.open(WarnWin);
  win?.setWarnLabel(message, null, null, 'sure', { btnName: say('关闭'), notClickMask: true });
  if (!win || !byHand) return;
  win.warnText.text = link;
  win.warnText.visible = win.warnText.includeInLayout = true;
}
