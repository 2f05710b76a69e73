import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { CardPrivilege, Item } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { isRememberedTap } from '../../core/records/PendingRequests';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { UserInfo } from '../../core/session/UserInfo';
import { TimerManager } from '../../core/timers/TimerManager';
import { system } from '../../engine';
import { PushId, RequestId } from '../../net/protocol/messages';
import { type RewardInfo, rewardList, tellBelowRewards } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { openWindow } from '../../ui/windows';
import type { ItemNews } from './messages';
import { RECIPES, type RecipeRow, type RefreshRow, UseKind } from './rows';
import { recoveryOf, TimeItems } from './TimeItems';
import { itemRow } from './tables';

export interface BagItem extends Stack {
  isOwner: boolean;
  /** 0 or 1. */
  canUse: number;
}

/** Activity points belong to an activity; only the server knows them exactly. */
const POINTS_ACTIVITY = 7;
const ITEM_SOURCE = 100;
const PHONE_BOUND = -20;
const NOT_ENOUGH = 30032712; // {0}不足
/** Offset in px that lifts a message to the title of the window for quick purchases. */
const ON_TITLE = -264;
const LOOKS_TYPE = 21;
const LOOKS_GAINED = 30036062; // 新的英灵已加入英灵殿
const [EXPERIENCE_PILL, ELIXIR, ENERGY_PILL] = [2, 3, 4];

/** All items of the player with their numbers. */
export class ItemModel extends BaseSystem {
  private readonly counts = new Map<number, number>();
  private readonly useRecords = new Map<number, number>();
  private readonly times = new TimeItems();
  /** Item → permanent attributes that it has given. */
  private otherAttrRecords: Record<string, Attributes> = {};
  private isFreeze = false;
  private cacheMsg: ItemNews[] = [];
  private recipes: RecipeRow[] | undefined;
  /** Red dot of the bag. */
  bagRedPoint = true;

  constructor() {
    super();
    this.regNetMsg(PushId.items, this.onItemInfo);
    this.regNetMsg(PushId.itemChange, this.onItemChange);
    this.regNetMsg(PushId.itemTimes, this.onItemTimeChange);
    this.regNetMsg(PushId.otherAttributes, this.onOtherAttrRecords);
    MessageCenter.ins().addListener(MessageDef.MAIN_VIEW_ITEM_INFO_FREEZE, this.FreezeItemChangeMsg, this);
  }

  // ---- pushes

  /** Items that are not named keep their number. */
  private onItemInfo({ items = [], useRecords = [], timeRecords = {} }: ItemNews): void {
    // Complete numbers replace queued changes, which must not be added again.
    const named = new Set(items.map(({ id }) => id));
    for (const message of this.cacheMsg) message.items = message.items?.filter(({ id }) => !named.has(id));
    for (const { id, count } of items) {
      this.counts.set(id, count);
      if (itemRow(id)) this.tellUpdate(id);
    }
    for (const { id, count } of useRecords) this.useRecords.set(id, count);
    this.times.replace(timeRecords);
    TimerManager.ins().doTimer(1000, 0, this.checkTimer, this);
    GameModules.RedManager?.updateAllTree();
    dispatch(MessageDef.BAG_UPDATE);
    if (system.runtime === 'wechat' || system.runtime === 'alipay') GameModules.WXMomentsModel?.InitData();
    const isDue = UserInfo.bindPhone && GameModules.FuliModel && !GameModules.FuliModel.isPhoneBindRewardGet();
    if (isDue) GameModules.PlayerInfoModel.sendItemReward(PHONE_BOUND, undefined, false);
  }

  private onItemChange(message: ItemNews): void {
    // Never queue activity points: the next update of the activity already includes them.
    const points = (message.items ?? []).reduce(
      (sum, { id, count }) => sum + (id === Item.ActivityPoints ? Math.max(0, count) : 0),
      0,
    );
    if (points) GameModules.ActivityModel?.getFirstAvailableActivityByType(POINTS_ACTIVITY)?.addScore(points);
    if (this.isFreeze) this.cacheMsg.push(message);
    else this.applyChange(message);
  }

  private applyChange(message: ItemNews): void {
    for (const { id, count } of message.items ?? []) {
      this.counts.set(id, (this.counts.get(id) ?? 0) + count);
      const row = itemRow(id);
      if (row) {
        dispatch(`${MessageDef.ITEM_CHANGE}${id}`, count);
        dispatch(`${MessageDef.ITEM_CHANGE_TYPE}${row.type}`);
      }
      this.tellUpdate(id, count);
      if (row && count > 0 && (row.useType || this.recipesOf(id).some((recipe) => this.CheckItemCanCompose(recipe)))) {
        this.bagRedPoint = true;
        dispatch(MessageDef.BAG_RED_UPDATE);
      }
    }
    dispatch(MessageDef.BAG_UPDATE);
  }

  private tellUpdate(id: number, change?: number): void {
    dispatch(`${MessageDef.ITEM_UPDATE}${id}`);
    const row = itemRow(id);
    if (!row) return;
    if (change === undefined) dispatch(`${MessageDef.ITEM_UPDATE_TYPE}${row.type}`);
    else dispatch(`${MessageDef.ITEM_UPDATE_TYPE}${row.type}`, change);
  }

  private onItemTimeChange({ timeRecords = {} }: ItemNews): void {
    this.times.update(timeRecords);
    for (const id of Object.keys(timeRecords)) this.tellUpdate(Number(id));
    dispatch(MessageDef.BAG_UPDATE);
    TimerManager.ins().doTimer(1000, 0, this.checkTimer, this);
  }

  private checkTimer(): void {
    const restored = this.times.tick((item) => this.GetItemCount(item));
    for (const id of restored) this.tellUpdate(id);
    if (restored.length) dispatch(MessageDef.BAG_UPDATE);
  }

  /** End a frozen display, since its window may be gone. */
  override OnSocketClose(): void {
    MessageCenter.ins().dispatchImmediate(MessageDef.MAIN_VIEW_ITEM_INFO_FREEZE, false);
  }

  /** Freezes the displayed numbers while a window shows new rewards. */
  private FreezeItemChangeMsg(freeze: boolean): void {
    this.isFreeze = freeze;
    if (freeze) return;
    const waiting = this.cacheMsg;
    this.cacheMsg = [];
    for (const message of waiting) this.applyChange(message);
  }

  initOtherAttrRecords(records: Record<string, Attributes>): void {
    this.otherAttrRecords = { ...records };
  }

  private onOtherAttrRecords(records: Record<string, Attributes>): void {
    Object.assign(this.otherAttrRecords, records);
    dispatch(MessageDef.ATTR_CHANGE, ITEM_SOURCE);
  }

  getAttrs(): Attributes {
    return Object.values(this.otherAttrRecords).reduce((sum, record) => addAttributes(sum, record), {} as Attributes);
  }

  // ---- counts

  GetItemCount(id: number): number {
    return (this.counts.get(id) ?? 0) + this.times.restored(id);
  }

  SetItemCount(id: number, count: number): void {
    this.counts.set(id, count);
    this.tellUpdate(id);
  }

  getItemType(id: number): number | undefined {
    return itemRow(id)?.type;
  }

  GetItemParamById(id: number): number {
    return itemRow(id)?.param ?? 0;
  }

  getTimeItemRecoveryConfig(row: RefreshRow): ReturnType<typeof recoveryOf> {
    return recoveryOf(row);
  }

  /** The server time in ms at which the next one regenerates; 0 if there is none. A server may send only the number that fills it up. */
  getTimeItemNextRestoreTime(id: number): number {
    const row = GameModules.Config.AssetsRefreshConfig?.[id];
    return row && this.GetItemCount(id) < recoveryOf(row).maxCount ? this.times.nextRestoreTime(id) : 0;
  }

  // ---- checks

  /** Tells the player that he has too little of an item, above the window for purchases, which usually opens next. */
  tellMissing(id: number, words = NOT_ENOUGH): void {
    if (isRememberedTap()) return;
    GameModules.UserTips?.showTipsByLangIdWithOffsetY(ON_TITLE, words, ResDataPath.GetItemNameById(id));
  }

  /** Whether the player has enough of an item. With a message, offers a quick purchase, a pack or other sources. */
  checkItemEnough(
    id: number,
    need: number,
    showTip = true,
    buyCount = 1,
    packTag = 0,
    packParam = 0,
    ways = true,
  ): boolean {
    if (this.GetItemCount(id) >= need) return true;
    if (isRememberedTap()) return false;
    const { ShopModel: shop } = GameModules;
    const row = itemRow(id);
    // Show the message even if a pack is requested, because the server may have none for this player.
    if (showTip && row) this.tellMissing(id);
    if (packTag && showTip) shop?.expectPack(packTag, id);
    if (packTag && shop && !shop.getLimitPackageInfoByType(packTag)) {
      shop.tryShowPackage(packTag, packParam);
      return false;
    }
    if (!showTip) return false;
    const offered =
      shop?.checkQuickBuyShopItem(id, need, buyCount) || (packTag && shop?.tryShowPackage(packTag, packParam));
    if (!offered && ways && row?.itemWay?.length) openWindow('ItemWayView', id);
    return false;
  }

  checkItemsEnough(items: readonly Stack[], showTip = true): boolean {
    return items.every(({ id, count }) => this.checkItemEnough(id, count, showTip));
  }

  // ---- use

  /** Returns the item under which uses are counted, because some items share a limit. */
  private checkItemUseId(id: number): number {
    return GameModules.Config.AssetsUseConfig?.[id]?.countsAs ?? id;
  }

  GetItemUseRecord(id: number): number {
    return this.useRecords.get(this.checkItemUseId(id)) ?? 0;
  }

  /** Replaces the use counts, which are reset on a new day. */
  SetItemUseRecord(records: readonly Stack[] = []): void {
    this.useRecords.clear();
    for (const { id, count } of records) this.useRecords.set(id, count);
    dispatch(MessageDef.BAG_UPDATE);
  }

  /** Number of pills that can still be taken today; −1 for no limit, undefined if the item is no pill. */
  GetPillCanUseMaxNum(id: number): number | undefined {
    const { AssetsUseConfig: uses, AlchemyBaseConfig: base, AlchemyElixirConfig: elixirs } = GameModules.Config;
    const [row, use] = [itemRow(id), uses?.[id]];
    if (!row || !use) return undefined;
    // If a privilege has expired today, the rest can be negative.
    const left = (privilege: number | undefined, most: number): number => {
      const limit = registry.get('ShopModel')?.getPrivilegeAddMaxNum(privilege ?? 0, most) ?? most;
      return Math.max(0, limit - this.GetItemUseRecord(id));
    };
    if (row.subType === EXPERIENCE_PILL) return left(CardPrivilege.ExperiencePillLimit, base?.expPillDailyCount ?? 0);
    if (row.subType === ENERGY_PILL) return left(CardPrivilege.EnergyPillLimit, base?.energyPillDailyCount ?? 0);
    if (row.subType === ELIXIR && use.limit) return left(elixirs?.[id]?.subType, use.limit);
    return -1;
  }

  /** Remaining uses in the current period; −1 for no limit. */
  getUsesLeft(id: number): number {
    const use = GameModules.Config.AssetsUseConfig?.[id];
    if (use?.type === UseKind.Pill) return this.GetPillCanUseMaxNum(id) ?? -1;
    return use?.limit ? Math.max(0, use.limit - this.GetItemUseRecord(id)) : -1;
  }

  sendUseItem(id: number, count: number, selects: Record<number, number> | null = null): void {
    const used = ({ rewardInfo }: { rewardInfo: RewardInfo }): void => {
      const record = this.checkItemUseId(id);
      this.useRecords.set(record, (this.useRecords.get(record) ?? 0) + count);
      dispatch(MessageDef.BAG_UPDATE);
      if (rewardList(rewardInfo).some((item) => itemRow(item.id)?.type === LOOKS_TYPE)) tellBelowRewards(LOOKS_GAINED);
      const rewards = registry.get('GetRewardView');
      rewards?.Open(rewardInfo);
      rewards?.CheckOpenSpGetView(rewardInfo);
    };
    this.ask(RequestId.useItem, { index: id, count, selects }, {}, used);
  }

  sendSaleItem(id: number, count: number): void {
    this.ask(RequestId.saleItem, { id, count }, {}, ({ rewardInfo }) =>
      registry.get('GetRewardView')?.Open(rewardInfo),
    );
  }

  // ---- bag

  /** Items in the bag, usable ones first. */
  getBagItems(type = 0): BagItem[] {
    const isShown = ({ ifShow = 0 }: { ifShow?: number }): boolean =>
      ifShow === 1 || (ifShow > 1 && GameModules.UnlockSystem.isSystemUnlock(ifShow));
    return [...this.counts.keys()]
      .map((id) => ({ id, count: this.GetItemCount(id), row: itemRow(id) }))
      .filter(({ row, count }) => row && count > 0 && (!type || row.type === type) && isShown(row))
      .map(({ id, count, row }) => ({ id, count, isOwner: true, canUse: !type && row!.useType ? 1 : 0 }))
      .sort((a, b) => b.canUse - a.canUse || a.id - b.id);
  }

  CheckItemCanUse(id: number): boolean {
    if (!itemRow(id)?.useType || this.GetItemCount(id) <= 0) return false;
    const conditions = GameModules.Config.AssetsUseConfig?.[id]?.conditions ?? [];
    return GameModules.UnlockSystem.checkConditions(conditions) && this.getUsesLeft(id) !== 0;
  }

  /** Recipes with a certain material, or all. */
  private recipesOf(material?: number): RecipeRow[] {
    this.recipes ??= records(GameModules.Config.ShopConfig).filter(
      ({ tab, cost }) => tab === RECIPES && cost.length > 0,
    );
    return material === undefined ? this.recipes : this.recipes.filter(({ cost }) => cost[0].id === material);
  }

  /** The bag does not show a recipe before its conditions are met. */
  CheckItemCanCompose({ cost: [material], showConds }: Pick<RecipeRow, 'cost'> & Partial<RecipeRow>): boolean {
    return this.GetItemCount(material.id) >= material.count && GameModules.UnlockSystem.checkConditions(showConds);
  }

  checkBagComposeRed(): boolean {
    return this.recipesOf().some((recipe) => this.CheckItemCanCompose(recipe));
  }

  checkBagUseRed(): boolean {
    return this.getBagItems().some(({ id }) => this.CheckItemCanUse(id));
  }

  CheckBagViewRed(): boolean {
    return this.checkBagUseRed() || this.checkBagComposeRed();
  }

  /** Converts a reward to a list of items. Individual objects get one entry each. */
  static RewardInfoConvertItemList({ items = [], equips = [], pets = [], swords = [] }: RewardInfo): Stack[] {
    return [...items, ...[...equips, ...pets, ...swords].map(({ id }) => ({ id, count: 1 }))];
  }
}
