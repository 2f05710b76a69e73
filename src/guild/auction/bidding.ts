import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { GameServer } from '../../net/clock/GameServer';
import { UserWarn } from '../../ui/popups';
import { openWindow } from '../../ui/windows';
import type { KnownAuction } from './AuctionModel';
import { currencyIdOf } from './describe';
import { Status } from './rules';

/** Checks and questions before a bid is sent. */

export const NOTICE = 30032726; // 提示
const NO_TOKENS = 30032768; // 云符不足，是否前往商城？
const GONE = 30038163; // 这件宝物已经成交或撤下
const OVER = 30032770; // 竞拍时间已过
/** Shop page that sells tokens. */
const TOKEN_PAGE = 1;

export const isMine = ({ bidderId }: Pick<KnownAuction, 'bidderId'>): boolean =>
  bidderId !== undefined && bidderId === GameModules.ActorModel.actorID;

/** Whether the player can pay a price; otherwise offers him the shop. For his own bid he pays only the difference. */
export function canPay(auction: KnownAuction, price: number): boolean {
  const payId = currencyIdOf(auction);
  const need = isMine(auction) ? price - auction.price : price;
  const { ItemModel: items } = GameModules;
  if (auction.payType || items.checkItemEnough(payId, need, false)) return items.checkItemEnough(payId, need);
  const toShop = { func: () => void openWindow('ShopMainWindow', TOKEN_PAGE) };
  UserWarn.ins().showCheckBox('AuctionToken', text(NO_TOKENS), toShop, null, 'checkBox', { title: text(NOTICE) });
  return false;
}

/** Whether the auction still accepts bids. If not, tells the player why. */
export function takesBids(id: number): boolean {
  const auction = GameModules.AuctionModel.getAuctionByUid(id);
  const isGone = !auction || auction.status === Status.Sold;
  const isOver = !isGone && auction.status === Status.Extended && auction.time <= GameServer.serverTimeMilli;
  if (isGone || isOver) tip(isGone ? GONE : OVER);
  return !isGone && !isOver;
}
