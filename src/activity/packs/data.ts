import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { isFreePack } from '../../ui/shop/packs';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import {
  choiceKey,
  choices,
  DailySpecialType,
  MysteriousGiftCostType,
  PICKS,
  type PickRow,
  SPECIALS,
  type SpecialRow,
  STAGES,
  type StageRow,
} from './rules';

const MONTH_CARD = 11_000_002;
const isFree = (shopId: number): boolean =>
  isFreePack({ shopId, payId: GameModules.Config.ShopConfig?.[shopId]?.payId ?? 0 } as never);

/** A path of gifts, claimed one after another. `score` counts the claimed ones. */
export class ActivityMysteriousGiftData extends BaseActivityData {
  /** Request code. */
  static RECIEVE = 0;
  override activityType = STAGES;

  static hasRedPoint = (stage?: StageRow): boolean => stage?.type === MysteriousGiftCostType.Free;

  get stages(): StageRow[] {
    return records(GameModules.Config.Activity10Config?.[this.id]);
  }

  getCurId(): number {
    return this.score + 1;
  }

  hasRedPoint(): boolean {
    return ActivityMysteriousGiftData.hasRedPoint(GameModules.Config.Activity10Config?.[this.id]?.[this.getCurId()]);
  }
}
BaseActivityData.Type(STAGES)(ActivityMysteriousGiftData);

/** Packs for which the player chooses some of the items. `records` contains his choices by `choiceKey`. */
export class ActivityOptionalGiftPack extends BaseActivityData {
  override activityType = PICKS;
  /** By pack, then by place. */
  chooseMap = new Map<number, Map<number, number>>();

  get packs(): PickRow[] {
    return records(GameModules.Config.Activity11Config?.[this.id]);
  }

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    // An update may contain only the new choices.
    if (!message || this.isNewRun(record)) this.chooseMap.clear();
    for (const [pack, picks] of choices(record.records ?? {}))
      this.chooseMap.set(pack, new Map([...(this.chooseMap.get(pack) ?? []), ...picks]));
    super.updateActvityData(record, message);
  }

  isHaveFree(): boolean {
    return this.packs.some(({ shopId, limit }) => isFree(shopId) && this.getBuyRecordCount(shopId) < limit);
  }

  sendChoice(shopId: number, place: number, choice: number): void {
    GameModules.ActivityModel.sendActivityOperate(this.id, 0, choiceKey(shopId, place), choice);
  }
}
BaseActivityData.Type(PICKS)(ActivityOptionalGiftPack);

export interface Special extends SpecialRow {
  goodsId: number;
  buyCount: number;
  limitCount: number;
  priceShow: number;
}

/** Daily offers. It needs only `buyRecords`. */
export class ActivityDailySpecialData extends BaseActivityData {
  /** True until the page was closed for the first time since the start. Free offers have a red dot until then. */
  static isFresh = true;
  override activityType = SPECIALS;

  static getData = (): ActivityDailySpecialData | null => ActivityDailySpecialData.getActivityData();

  get offers(): SpecialRow[] {
    return records(GameModules.Config.Activity17Config?.[this.id]);
  }

  /** Buying the bundle uses up the limit of each single offer. */
  GetBuyCount({ type, shopId, limit }: SpecialRow): number {
    const { allLimitBuy } = DailySpecialType;
    const hasAll = this.offers.some((offer) => offer.type === allLimitBuy && this.getBuyRecordCount(offer.shopId) > 0);
    return type === DailySpecialType.limit && hasAll ? limit : this.getBuyRecordCount(shopId);
  }

  GetDailySpecialCellDataList(type: DailySpecialType): Special[] {
    return this.offers
      .filter((offer) => offer.type === type)
      .map((offer) => {
        const { shopId: goodsId, limit: limitCount, priceShow = 0 } = offer;
        return { ...offer, goodsId, buyCount: this.GetBuyCount(offer), limitCount, priceShow };
      });
  }

  IsBuyLimitGift(): boolean {
    return this.offers.some((offer) => offer.type !== DailySpecialType.superValue && this.GetBuyCount(offer) > 0);
  }

  /**
   * Whether an offer for an advert has a red dot: until the first visit, or always if the player's card replaces the adverts. Never where
   * the host has none.
   */
  isMarked(offer: SpecialRow): boolean {
    if (!isFree(offer.shopId) || this.GetBuyCount(offer) >= offer.limit || !GameModules.AdModel?.hasAdverts())
      return false;
    return ActivityDailySpecialData.isFresh || GameModules.RechargeModel.checkMonthCard(MONTH_CARD);
  }

  IsShowRedPoint(): boolean {
    return this.checkActivityAvailable() && this.offers.some((offer) => this.isMarked(offer));
  }
}
BaseActivityData.Type(SPECIALS)(ActivityDailySpecialData);
