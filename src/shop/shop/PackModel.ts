import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import type { BaseEuiView } from '../../core/view/BaseEuiView';
import { PopPanelMgr, PopUpTurn } from '../../core/view/PopPanelMgr';
import { PushId, RequestId } from '../../net/protocol/messages';
import { isOpen, openOffer, openWindow, windowOf } from '../../ui/windows';
import { ShopType } from './rows';
import { triggerOf } from './rules';
import { shopRow } from './tables';

/** A personal offer, with times in seconds. The end is 0 for repeating packs without one. */
export interface PackRecord {
  id: number;
  expireTime: number;
}

/** A chain of gifts with its available step. Times are in ms. */
export interface ChainRecord {
  id: number;
  index: number;
  expireTime: number;
}

export interface ShopInfo {
  pack: PackRecord[];
  chainPack: ChainRecord[];
}

const WINDOW = 'LimitPackageView';
const CHAIN_WINDOW = 'ElfPathGiftView';
const [ELVES, HOMELAND] = [15, 17];
/** Time in ms in which a new pack counts as the answer to the player's tap. */
const ANSWER_TIME = 3000;
const LIMITED: (number | undefined)[] = [ShopType.LimitedPack, ShopType.OtherLimitedPack];

const typeOf = ({ id }: PackRecord): number | undefined => shopRow(id)?.type;
const isLimited = (pack: PackRecord): boolean => LIMITED.includes(typeOf(pack));

/** Personal limited offers: packs and chains of gifts. */
export class PackModel extends BaseSystem {
  /** Null until the player's record has arrived. */
  protected _shopInfo: ShopInfo | null = null;
  /** New packs and chains that must still be shown automatically. */
  newPackMap: Record<number, boolean> = {};
  private _blockViewList: BaseEuiView[] = [];
  private _waitForPopup: PackRecord[] = [];
  /** The item that was missing at the player's last tap, the theme of its packs, and the end of `ANSWER_TIME`. */
  private expected = { tag: 0, item: 0, until: 0 };

  constructor() {
    super();
    this.regNetMsg(PushId.limitedPackage, this.onPackUpdate);
    this.regNetMsg(PushId.chainPackage, this.onChainPackUpdate);
    MessageCenter.ins().addListener(MessageDef.Recharge_Info_Update, this.onRechargeInfo, this);
  }

  initData(info: ShopInfo): void {
    this._shopInfo = info;
  }

  private get packs(): PackRecord[] {
    return this._shopInfo?.pack ?? [];
  }

  // ---- packs of the player

  getPacksByType(type: number): PackRecord[] {
    return this.packs.filter((pack) => typeOf(pack) === type);
  }

  getPacksByTabType(tab: number): PackRecord[] {
    return this.packs.filter(({ id }) => shopRow(id)?.tab === tab);
  }

  getLimitPacks(): PackRecord[] {
    return [...this.getPacksByType(ShopType.LimitedPack), ...this.getPacksByType(ShopType.OtherLimitedPack)];
  }

  getLimitPackageInfoByType(tag: number): PackRecord | undefined {
    return this.getLimitPacks().find(({ id }) => shopRow(id)?.tag === tag);
  }

  // ---- changes

  private onPackUpdate(news: PackRecord): void {
    if (!this._shopInfo) return;
    const held = this.packs.find(({ id }) => id === news.id);
    if (held) held.expireTime = news.expireTime;
    else this.packs.push(news);
    if (typeOf(news) === ShopType.LoopPack) dispatch(MessageDef.LOOP_PACKAGE_UPDATE);
    if (!isLimited(news)) return;
    if (isOpen(WINDOW)) {
      const packs = this.getLimitPacks();
      dispatch(MessageDef.LIMIT_PACKAGE_UPDATE, packs, held ? undefined : packs.length - 1);
    } else if (!held) this.present(news);
    dispatch(MessageDef.LIMIT_RULEICON_UPDATE);
  }

  private present(pack: PackRecord): void {
    if ([ELVES, HOMELAND].includes(shopRow(pack.id)?.tag ?? 0)) this.newPackMap[pack.id] = true;
    else this.popupLimitPackage(pack);
  }

  /** Removes purchased offers. */
  private onRechargeInfo(payId?: number): void {
    if (!this._shopInfo || !payId) return;
    const bought = this.packs.findLast(({ id }) => shopRow(id)?.payId === payId);
    if (bought) {
      this.deletePopupPack(bought.id);
      if (isLimited(bought)) {
        dispatch(MessageDef.LIMIT_PACKAGE_UPDATE, this.getLimitPacks(), 0);
        dispatch(MessageDef.LIMIT_RULEICON_UPDATE);
      }
    }
    for (const chain of Object.keys(GameModules.Config.ShopGiftConfig ?? {}).map(Number)) {
      const last = this.GetChainPackLastIdx(chain);
      if (GameModules.Config.ShopGiftConfig?.[chain]?.[last]?.shopId === payId) this.endChain(chain, last);
    }
  }

  deletePopupPack(shopId: number): void {
    if (this._shopInfo) this._shopInfo.pack = this.packs.filter(({ id }) => id !== shopId);
  }

  /** Removes expired offers. */
  updatePopupPackInfos(): void {
    const now = GameModules.GameServer.serverTime;
    const isOver = (pack: PackRecord): boolean =>
      (isLimited(pack) || (typeOf(pack) === ShopType.LoopPack && pack.expireTime !== 0)) && pack.expireTime < now;
    for (const { id } of this.packs.filter(isOver)) this.deletePopupPack(id);
    if (this._shopInfo)
      this._shopInfo.chainPack = this._shopInfo.chainPack.filter(({ expireTime }) => expireTime > now * 1000);
  }

  // ---- automatic offers

  /** The next pack of this theme opens at once, also above the window in which the player has tapped. */
  expectPack(tag: number, item = 0): void {
    this.expected = { tag, item, until: GameModules.GameServer.serverTimeMilli + ANSWER_TIME };
  }

  /** Id of the item that was missing at the player's last tap; 0 after `ANSWER_TIME`. */
  get missingItem(): number {
    return GameModules.GameServer.serverTimeMilli < this.expected.until ? this.expected.item : 0;
  }

  private isExpected({ id }: PackRecord): boolean {
    const { tag, until } = this.expected;
    return shopRow(id)?.tag === tag && GameModules.GameServer.serverTimeMilli < until;
  }

  /** Shows a new pack, or postpones it while a window prevents this. */
  popupLimitPackage(pack: PackRecord): void {
    if (this._blockViewList.length) this._waitForPopup.push(pack);
    else if (this.isExpected(pack)) openOffer(WINDOW, [pack], 0);
    else {
      const open = (): true | null => (this.isOffered(pack) && openWindow(WINDOW, [pack], 0)) || null;
      PopPanelMgr.ins().Add(WINDOW, open, PopUpTurn.Offer);
    }
  }

  /** False if a pack has been bought or has expired while its offer waited. */
  private isOffered({ id }: PackRecord): boolean {
    this.updatePopupPackInfos();
    return this.packs.some((pack) => pack.id === id);
  }

  addBlockView(view: BaseEuiView): void {
    this._blockViewList.push(view);
  }

  removeBlockView(view: BaseEuiView): void {
    this._blockViewList = this._blockViewList.filter((other) => other !== view);
    if (this._blockViewList.length) return;
    const waiting = this._waitForPopup;
    this._waitForPopup = [];
    for (const pack of waiting) this.popupLimitPackage(pack);
  }

  CheckPopupPack(tag: number): void {
    for (const pack of this.packs) {
      if (!this.newPackMap[pack.id] || shopRow(pack.id)?.tag !== tag) continue;
      delete this.newPackMap[pack.id];
      const type = windowOf(WINDOW);
      if (type) GameModules.ViewManager.queueOffer(() => this.isOffered(pack), type, [pack], 0);
    }
  }

  CheckPopupElfPack(): void {
    this.CheckPopupPack(ELVES);
    const type = windowOf(CHAIN_WINDOW);
    for (const id of this.GetChainPackList()) {
      if (!this.newPackMap[id]) continue;
      delete this.newPackMap[id];
      const isOffered = (): boolean => this.GetChainPackList().includes(id);
      if (type) GameModules.ViewManager.queueOffer(isOffered, type, id);
    }
  }

  /** Shows a pack for a missing item, or requests one. Returns false for themes without such a request. */
  tryShowPackage(tag: number, param = 0): boolean {
    if (this.getLimitPackageInfoByType(tag)) return openWindow(WINDOW, this.getLimitPacks(), 0, tag) || true;
    const trigger = triggerOf(tag, param);
    if (trigger) this.sendTriggerPackage(trigger, param);
    return !!trigger;
  }

  sendTriggerPackage(trigger: number, param = 0): void {
    this.Rpc(RequestId.triggerPackage, { id: trigger, param });
  }

  // ---- chains

  /** Without chains of a newer server that the tables do not contain yet. */
  GetChainPackList(): number[] {
    return (this._shopInfo?.chainPack ?? []).map(({ id }) => id).filter((id) => this.GetChainPackLastIdx(id) > 0);
  }

  GetChainPack(chain: number): ChainRecord | undefined {
    return this._shopInfo?.chainPack.find(({ id }) => id === chain);
  }

  GetChainPackLastIdx(chain: number): number {
    return Math.max(0, ...Object.keys(GameModules.Config.ShopGiftConfig?.[chain] ?? {}).map(Number));
  }

  private onChainPackUpdate(news: ChainRecord): void {
    if (!this._shopInfo) return;
    const held = this.GetChainPack(news.id);
    if (held) Object.assign(held, news);
    else {
      this._shopInfo.chainPack.push(news);
      this.newPackMap[news.id] = true;
    }
    dispatch(MessageDef.SHOP_CHAIN_PACK_UPDATE);
  }

  private endChain(chain: number, step: number): void {
    const info = this._shopInfo!;
    info.chainPack = info.chainPack.filter(({ id, index }) => id !== chain || index !== step);
    dispatch(MessageDef.SHOP_CHAIN_PACK_UPDATE, true);
  }

  SendChainPackageReward(chain: number, step: number, done?: () => void): void {
    this.askOnce(RequestId.chainPackReward, { id: chain, index: step }, null, ({ rewardInfo }) => {
      done?.();
      if (step === this.GetChainPackLastIdx(chain)) this.endChain(chain, step);
      registry.get('GetRewardView')?.Open(rewardInfo);
      dispatch(MessageDef.SHOP_CHAIN_PACK_UPDATE);
    });
  }
}
