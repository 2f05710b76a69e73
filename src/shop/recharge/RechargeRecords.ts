import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import { AppInfo } from '../../launcher/app/AppInfo';
import { PushId } from '../../net/protocol/messages';
import { ShopType } from '../shop/rows';
import { payRow, shopRow } from '../shop/tables';

/** A privilege card with times in ms. `expireTime` is 0 for lifetime cards. */
export interface CardRecord {
  expireTime: number;
  /** Time of the last claimed reward. */
  claimTime: number;
}

export interface RechargeInfo {
  totalrecharge: number;
  /** Purchases per period by entry. */
  records?: Record<number, number>;
  cards?: Record<number, CardRecord>;
  /** Center order ids of the orders delivered in the last days, also while the player was offline. */
  deliveredOrders?: string[];
}

export enum RechargeArea {
  Mainland = 1,
  Overseas = 2,
}

const TOKEN_ID_BY_AREA: Record<number, number> = { [RechargeArea.Mainland]: 1001, [RechargeArea.Overseas]: 1002 };

/** The player's purchases, total payments and privilege cards. */
export class RechargeRecords extends BaseSystem {
  protected _rechargeInfo: RechargeInfo = { totalrecharge: 0 };
  private buyCounts: Record<number, number> = {};
  private cards: Record<number, CardRecord> = {};
  /** Time in ms at which the next card expires. */
  private nextEnd = Number.POSITIVE_INFINITY;

  constructor() {
    super();
    this.regNetMsg(PushId.privilegeCards, this.onMonthcardsUpdate);
    this.regNetMsg(PushId.privilegeItems, this.privilegeItemUpdate);
  }

  initData(info: RechargeInfo): void {
    this._rechargeInfo = { ...info, totalrecharge: info.totalrecharge ?? 0 };
    this.setBuyCount(info.records);
    this.cards = info.cards ?? {};
    this.watchCards();
  }

  getTotalRecharge(): number {
    return this._rechargeInfo.totalrecharge;
  }

  // ---- counts

  setBuyCount(records: Record<number, number> = {}): void {
    this.buyCounts = { ...records };
  }

  updateBuyCount(records: Record<number, number>): void {
    Object.assign(this.buyCounts, records);
  }

  addRecords(id: number, count = 1): void {
    this.buyCounts[id] = this.getBuyCount(id) + count;
  }

  getBuyCount(id: number): number {
    return this.buyCounts[id] ?? 0;
  }

  // ---- tokens, a prepaid currency

  getRechargeArea(): RechargeArea {
    return AppInfo.inChina ? RechargeArea.Mainland : RechargeArea.Overseas;
  }

  getTokenId(area: number): number {
    return TOKEN_ID_BY_AREA[area] ?? 0;
  }

  /** Price in tokens: one per yuan, or per cent outside mainland China. */
  getTokenCount(rechargeId: number, token: number): number {
    const row = payRow(rechargeId);
    return (token === TOKEN_ID_BY_AREA[RechargeArea.Mainland] ? row?.priceR : row?.priceD) ?? 0;
  }

  checkIsCanMultiPayByGoodsId(shopId: number): boolean {
    const row = shopRow(shopId);
    return !!AppInfo.params.multiPay && row?.type === ShopType.TokenPack && row.limit <= 0;
  }

  // ---- privilege cards

  checkMonthCard(card: number): boolean {
    const record = this.cards[card];
    return !!record && (!record.expireTime || record.expireTime > GameModules.GameServer.serverTimeMilli);
  }

  getMonthCardExpireTime(card: number): number {
    return this.cards[card]?.expireTime ?? 0;
  }

  checkMonthCardClaimRewards(card: number): boolean {
    const { serverTimeMilli } = GameModules.GameServer;
    return this.checkMonthCard(card) && !DateUtils.isSameDay(this.cards[card].claimTime, serverTimeMilli);
  }

  private watchCards(): void {
    const now = GameModules.GameServer.serverTimeMilli;
    const ends = Object.values(this.cards).map(({ expireTime }) => expireTime);
    this.nextEnd = Math.min(...ends.filter((end) => end > now));
    TimerManager.ins().doTimer(1000, 0, this.checkCards, this);
  }

  /** The server sends no message when a card expires. */
  private checkCards(): void {
    if (GameModules.GameServer.serverTimeMilli < this.nextEnd) return;
    this.watchCards();
    dispatch(MessageDef.MOUTH_CARD_UPDATE);
  }

  private onMonthcardsUpdate({ cards }: { cards: Record<number, CardRecord> }): void {
    this.cards = { ...this.cards, ...cards };
    this.watchCards();
    dispatch(MessageDef.MOUTH_CARD_UPDATE);
    dispatch(MessageDef.Recharge_Info_Update);
  }

  private privilegeItemUpdate(items: Record<number, unknown>): void {
    for (const id of Object.keys(items)) dispatch(`${MessageDef.PRIVILEGE_UPDATE}${id}`);
  }
}
