import { OfferAttrSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { resources, storage } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import type { Attributes } from '../../../ui/values/attributes';
import {
  type Fish,
  type FishAttr,
  type FishInfo,
  type FishOrder,
  type FishRecord,
  fishingAttributes,
  type KnownFish,
  oneFish,
  ordersFor,
  raisedValue,
  seaGod,
} from '../rules';
import { FishAttrStatu, FishConst } from './FishConst';

/** Id of the fishing card, which improves all fish and allows three lines per cast. */
export const FISHING_CARD = 11000009;
/** Item id of the coins that the golden rod adds to sales. */
export const SALE_COIN = 68;
const [STAR_RAFT, STORE_RAFT] = [6205, 6209];
const ORDER_STARS = 5;
const [EVENT, RANKED, FISH_RANKED] = [33, 6, 6];
const FOLDED = 'isfishTabClose';
const KINGS = [5411, 5412, 5413, 5414];

/** The player's fishing record from the server, with values that the client adds. */
export interface OwnFishing extends FishInfo<KnownFish> {
  /** Highest quality ever caught of each type. */
  fishTypeQualityPic: Record<number, number | undefined>;
  /** End of the current cast: server time in ms. */
  nextFishTime: number;
}

/** A line of `FishAttrItem`. */
export interface AttrLine {
  id: number;
  val: number;
  level: number;
  statu: FishAttrStatu;
  isAdd?: boolean;
  notShowBg?: boolean;
}

/** Read access to the player's fishing data. `FishingModel` changes it. */
export class FishingState extends OfferAttrSystem<Attributes> {
  /** Empty until the server sends the player's record. */
  fishInfo = {} as OwnFishing;

  protected owns = (item: number): boolean => GameModules.ItemModel.GetItemCount(item) > 0;

  protected know<Caught extends Fish>(fish: Caught): Caught & KnownFish {
    const { FishConfig, AssetsConfig } = GameModules.Config;
    return Object.assign(fish, {
      type: FishConfig?.[fish.id]?.type ?? 1,
      quality: AssetsConfig?.[fish.id]?.quality ?? 1,
    });
  }

  // ---- the player

  getFishInfo(): OwnFishing {
    return this.fishInfo;
  }

  /** Fishing level; 0 until the server sends the player's record. */
  getFishLv(): number {
    return this.fishInfo?.level ?? 0;
  }

  isUnlockFishCard(): boolean {
    return !!GameModules.RechargeModel?.checkMonthCard(FISHING_CARD);
  }

  isUnlockAutoFish(): boolean {
    const from = GameModules.Config.FishBaseConfig?.autoFish ?? Number.POSITIVE_INFINITY;
    return this.getFishLv() >= from || this.isUnlockFishCard();
  }

  /** Whether the lower part of the fishing window is collapsed. Stored on the device. */
  get isfishTabClose(): boolean {
    const stored = storage.getItem(FOLDED);
    if (stored === null || stored === undefined) this.isfishTabClose = false;
    return stored === '1';
  }

  set isfishTabClose(isClosed: boolean) {
    storage.setItem(FOLDED, isClosed ? '1' : '0');
  }

  // ---- fish

  /** The kept fish of a type. */
  getFishInfoByType(type: number): KnownFish | undefined {
    return this.fishInfo.slots?.[type];
  }

  typeFishIsLock(type: number): boolean {
    return this.getFishInfoByType(type)?.lock === 1;
  }

  /** The player's record weight for a fish; `multi` is 0 for items without a weight. */
  getUnlockFish(id: number): FishRecord | undefined {
    return this.fishInfo.pics?.[id];
  }

  checkFishIdIsUnlock(id: number): boolean {
    return !!this.getUnlockFish(id);
  }

  /** Returns 0 for a new species, 1 for a new record weight, and -1 otherwise. */
  getFishingRecord({ id, multi }: Pick<Fish, 'id' | 'multi'>): -1 | 0 | 1 {
    const best = this.getUnlockFish(id);
    if (!best) return 0;
    return multi > best.multi ? 1 : -1;
  }

  /** True while a caught fish waits for the player's decision. It is known from the start of the cast, before the player sees it. */
  isHaveNotDeadFish(): boolean {
    return !!this.fishInfo.fishResult?.fishInfos.length;
  }

  /** True until the player sees the result of his cast. */
  get isCasting(): boolean {
    return this.fishInfo.nextFishTime > GameServer.serverTimeMilli;
  }

  // ---- bait

  getNowBait(): number {
    return this.fishInfo.food ?? 0;
  }

  checkIsInBaitBag(bait: number): boolean {
    return !!this.fishInfo.foodBag?.includes(bait) && this.owns(bait);
  }

  getInBaitBagCount(): number {
    return (this.fishInfo.foodBag ?? []).filter(this.owns).length;
  }

  isMaxBaitBagCount(): boolean {
    return this.getInBaitBagCount() >= FishConst.MaxFiahBaitBagCount;
  }

  // ---- rod and raft

  private hasGear(row: { isPrivilege?: number; shopId: number } | undefined, id: number): boolean {
    if (!row) return false;
    return row.isPrivilege ? !!GameModules.RechargeModel?.checkMonthCard(row.shopId) : this.owns(id);
  }

  isUnlockFishRod(id: number): boolean {
    return this.hasGear(GameModules.Config.FishRodConfig?.[id], id);
  }

  isUnlockFishRaft(id: number): boolean {
    return this.hasGear(GameModules.Config.FishRaftConfig?.[id], id);
  }

  isUnlockRaft(): boolean {
    return this.fishInfo.raftId > 0;
  }

  getRaftRank(): number {
    return this.isUnlockRaft() ? this.fishInfo.raftRank : 0;
  }

  getRobAttrs(): FishAttr[] {
    return this.fishInfo.rodAttrs ?? [];
  }

  getRobTempAttrs(): FishAttr[] {
    return this.fishInfo.rodTempAttrs ?? [];
  }

  private static figureOf(row: { appearId: number } | undefined, standard: string): string {
    const name = GameModules.Config.AppearanceConfig?.[row?.appearId ?? 0]?.appearance;
    return name && resources.has(`${name}_skel`) ? name : standard;
  }

  /** Skeleton of a rod, or the default one. */
  getRodResById(id: number): string {
    return FishingState.figureOf(GameModules.Config.FishRodConfig?.[id], 'sp_ui_fish_5901');
  }

  getRaftResById(id: number): string {
    return FishingState.figureOf(GameModules.Config.FishRaftConfig?.[id], 'sp_ui_fish_zhufa');
  }

  /** Bonuses of the raft in 1/10000: larger maximum of energy (20), faster regeneration (21). */
  getFishSpecialAddAttr(): Attributes {
    return this.owns(STORE_RAFT) ? { ...GameModules.Config.FishRaftConfig?.[STORE_RAFT]?.attrs } : {};
  }

  // ---- orders and sales

  getMaxOrderStar(): number {
    return ORDER_STARS + Number(this.isUnlockFishRaft(STAR_RAFT));
  }

  /** Indexes of the orders that a fish fits. */
  checkFishIsInOrders(fish: KnownFish, orders: readonly FishOrder[] = this.fishInfo.orders ?? []): number[] {
    return ordersFor(GameModules.Config, fish, orders);
  }

  /** Whether the player has the golden rod, which adds income to each sale. */
  isBuyHuangjinRod(): boolean {
    return this.isUnlockFishRod(GameModules.Config.FishBaseConfig?.priceAttr[0] ?? 0);
  }

  getPriceCount(): number {
    return this.fishInfo.extraPrice?.[SALE_COIN] ?? 0;
  }

  // ---- ship's logs

  getShipLogExpById(id: number): number {
    return this.fishInfo.shipLogs?.[id]?.exp ?? 0;
  }

  private static stepsOf = (id: number): number[] =>
    Object.keys(GameModules.Config.FishShipLogRewardConfig?.[id]?.rewards ?? {}).map(Number);

  getShipLogMaxExpById(id: number): number {
    return Math.max(0, ...FishingState.stepsOf(id));
  }

  checkShipLogIsReceived(id: number, point: number): boolean {
    return !!this.fishInfo.shipLogs?.[id]?.record.includes(point);
  }

  getShipLogFinishTime(id: number): number {
    return this.fishInfo.shipLogs?.[id]?.time ?? 0;
  }

  /** Whether the player has enough pages for the log's next reward. */
  checkShipLogIsCanUp(id: number): boolean {
    const exp = this.getShipLogExpById(id);
    const next = FishingState.stepsOf(id).find((point) => point > exp);
    const cost = GameModules.Config.FishShipLogRewardConfig?.[id]?.cost;
    return !!next && !!cost && GameModules.ItemModel.checkItemEnough(cost.id, cost.count * (next - exp), false);
  }

  // ---- attributes

  /** Attributes that the player gets from fishing. */
  getAttrs(): Attributes {
    return this.fishInfo.slots ? fishingAttributes(GameModules.Config, this.fishInfo, this.isUnlockFishCard()) : {};
  }

  protected override calculateAllAttrs(): Attributes {
    return this.getAttrs();
  }

  /** Attributes of one fish at the player's fishing level. */
  getOneFishAttr(fish: Pick<Fish, 'attrs'>): Attributes {
    const { fishInfo: info } = this;
    const growth = {
      level: this.getFishLv(),
      rodAttrs: this.getRobAttrs(),
      raftId: info.raftId,
      raftRank: info.raftRank,
    };
    return oneFish(GameModules.Config, growth, fish, this.isUnlockFishCard());
  }

  parseAttrValue(value: number, hasCard: boolean, rodAttrs: readonly FishAttr[] = [], raftRank = 0): number {
    return raisedValue(GameModules.Config, value, hasCard, rodAttrs, raftRank);
  }

  parseHaiShenAdd(rodAttrs: readonly FishAttr[], raftRank: number): number {
    return seaGod(GameModules.Config, rodAttrs, raftRank);
  }

  /**
   * Lines for `FishAttrItem`. With attributes to compare, each line says whether it is better or worse; without them it is
   * better when `isRise`. `isHidden` shows no values.
   */
  getAttrListData(
    attrs: readonly FishAttr[],
    compared?: readonly FishAttr[] | null,
    isRise = true,
    hasCard = false,
    isHidden = false,
    rodAttrs: readonly FishAttr[] = [],
    raftRank = 0,
  ): AttrLine[] {
    const valueOf = (value: number) => this.parseAttrValue(value, hasCard, rodAttrs, raftRank);
    const stateOf = ({ type, level }: FishAttr, val: number): FishAttrStatu => {
      if (isHidden) return FishAttrStatu.notShowValue;
      if (level > this.getFishLv()) return FishAttrStatu.lock;
      if (!compared) return isRise ? FishAttrStatu.rise : FishAttrStatu.normal;
      const other = valueOf(compared.find((each) => each.type === type)?.value ?? 0);
      if (val === other) return FishAttrStatu.normal;
      return val > other ? FishAttrStatu.rise : FishAttrStatu.fall;
    };
    return attrs.map((attr) => {
      const val = valueOf(attr.value);
      return { id: attr.type, val, level: attr.level, statu: stateOf(attr, val) };
    });
  }

  /** Bonus for curios from the quality of the kept fish of a type. */
  getFishMaxQualityAddByType(type: number): number {
    const fish = this.getFishInfoByType(type);
    return (fish && GameModules.Config.FishBaseConfig?.qualityCompare[fish.quality]) ?? 0;
  }

  // ---- the event

  protected get event() {
    return GameModules.ActivityModel?.getFirstAvailableActivityByType(EVENT);
  }

  isFishActivityRateDouble(): boolean {
    const ranking = GameModules.ActivityModel?.getFirstAvailableActivityByType(RANKED);
    return !!ranking && GameModules.Config.Activity6Config?.[ranking.id]?.type === FISH_RANKED;
  }

  isOpenVortexFish(): boolean {
    return !!this.event && this.event.getActivityTimeRemaining() > 0;
  }

  /** True while the player has mini-game plays left in the fishing event. */
  isHaveVortexFishEvent(): boolean {
    const games: Record<number, number> = this.event?.records ?? {};
    return Object.values(games).some((count) => count > 0);
  }

  getCurFishKingRes(): string {
    return this.getKingFishPineResById(this.event?.getKingFishKingId?.() || KINGS[0]);
  }

  getKingFishPineResById(id: number): string {
    return KINGS.includes(id) ? `sp_ui_yuwangzhengba_${id}` : '';
  }

  protected get automation() {
    return registry.get('OpenBoxAutoSettingModel')!;
  }
}
