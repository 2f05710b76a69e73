import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { HttpLogic } from '../../net/http/HttpLogic';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { payRow } from '../shop/tables';
import type { OrderRequest } from './order';
import { PayWay } from './ways';

/** What the account server needs to know of how an order will be paid. */
interface Prepay {
  infullType?: number;
  platformId?: number;
  appId?: string;
  centerAppId?: string;
  /** Why the host sells nothing now. */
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

/** Answers of the host: 0 is paid, −1 to −3 wait for something, the others have failed. */
export interface PayResult {
  iResult: number;
  strMsg?: string;
  extra?: { orderID?: string };
}

const BY_LINK = -1;
const LINK_PLATFORM = 87;
const LINK_KINDS = { [PayWay.WeChat]: 59, [PayWay.Alipay]: 65 };
/** Kinds of payment whose host wants the price as the product. */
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

/** The launch options of a page may hold the player's token. */
const withoutOptions = (url: string): string => url.replace(/[?#].*$/, '');

/** Asks how an order can be paid. Whoever cannot is told why. */
export async function prepay(order: OrderRequest, way: PayWay): Promise<Prepay | undefined> {
  if (AppInfo.InfullType === BY_LINK) return linkParams(way);
  const params: Prepay | null = await platform.getPrepayParam(way, order.rechargeId, order.desc, order);
  if (params && !params.infoMsg) return params;
  tip(params?.infoMsg ?? say('获取订单参数失败'));
  return undefined;
}

export async function placeOrder(order: OrderRequest, params: Prepay): Promise<PlacedOrder | undefined> {
  const reply = await HttpLogic.getInst().GetChargeOrder(order, params);
  if (reply?.iResult !== 0) {
    tip(say('获取订单失败'));
    return undefined;
  }
  const { platformOrderNo = '', centerOrderId = '', extra = {} } = reply;
  console.log('GetChargeOrder:', platformOrderNo, centerOrderId);
  return { platformOrderNo, centerOrderId, extra };
}

/** What the host calls the goods. */
export function productOf(order: OrderRequest): number {
  if (!PRICED.includes(order.infullType)) return order.rechargeId;
  const row = payRow(order.rechargeId)!;
  const price = AppInfo.inChina ? row.priceR : row.priceD;
  if (order.infullType === PRICED_GOODS) order.goodsId = price;
  return price;
}

/** Brings the player to the page where he pays, or gives him its address. */
export async function openUrlIf(link: string): Promise<void> {
  let message = say('请将以下支付链接复制到手机系统浏览器中进行支付');
  let byHand = false;
  if (await platform.openUrl(link)) message = say('已自动为您跳转到支付页面');
  else if (await platform.copyToClipboard(link))
    message = say('支付链接已复制到剪贴板，请在手机系统浏览器中粘贴打开进行支付');
  else byHand = true;
  const win = GameModules.ViewManager.open(WarnWin);
  win?.setWarnLabel(message, null, null, 'sure', { btnName: say('关闭'), notClickMask: true });
  if (!win || !byHand) return;
  win.warnText.text = link;
  win.warnText.visible = win.warnText.includeInLayout = true;
}
