import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { byPriority, hasFreePack, leftOf, type PackOffer, type PackRow, packRows } from '../../ui/shop/packs';
import { BaseActivityData } from '../base';
import { CERTAIN, LUCKY, type LuckRow, type LuckyPack, SELECTION, SPECIAL, WELFARE } from './rules';

/** Base class for activities that sell packs. `buyRecords` counts the purchases by shop entry. */
abstract class PackShopData extends BaseActivityData {
  protected get offers(): PackOffer[] {
    return records(GameModules.Config.ActivityShopConfig?.[this.id]);
  }

  get packs(): PackRow[] {
    return packRows(this.offers, (shopId) => this.getBuyRecordCount(shopId), this.id);
  }

  hasFree(): boolean {
    return this.checkActivityAvailable() && hasFreePack(this.packs);
  }
}

export class ActivitySpecialOfferPackageData extends PackShopData {
  override activityType = SPECIAL;
}
BaseActivityData.Type(SPECIAL)(ActivitySpecialOfferPackageData);

export class ActivitySelectionPackageData extends PackShopData {
  override activityType = SELECTION;
}
BaseActivityData.Type(SELECTION)(ActivitySelectionPackageData);

export interface WelfarePack extends PackRow {
  /** Currently free. */
  isfree: boolean;
  /** Remaining boxes until it is free; −1 if it never is. */
  remainingTimes: number;
  /** Total number of boxes needed. */
  needs: number;
}

/** Packs that are free after a number of opened boxes. `records` counts them by pack. */
export class ActivityWelfarePackageData extends PackShopData {
  override activityType = WELFARE;

  /** Skips offers whose conditions are not met, unless the player has bought them before. */
  protected override get offers(): PackOffer[] {
    const isShown = (shopId: number): boolean =>
      this.getBuyRecordCount(shopId) > 0 ||
      GameModules.UnlockSystem.checkConditions(GameModules.Config.ShopConfig?.[shopId]?.showConds ?? []);
    return super.offers.filter(({ shopId }) => isShown(shopId));
  }

  override get packs(): WelfarePack[] {
    return super.packs.sort(byPriority).map((pack) => {
      const needs = GameModules.Config.Activity19Config?.[this.id]?.[pack.shopId]?.count ?? 0;
      const remainingTimes = needs ? Math.max(0, needs - this.getRecordsCount(pack.shopId)) : -1;
      return { ...pack, needs, remainingTimes, isfree: remainingTimes === 0 };
    });
  }

  override hasFree(): boolean {
    const isDue = this.packs.some((pack) => pack.isfree && leftOf(pack) > 0);
    return super.hasFree() || (isDue && this.checkActivityAvailable());
  }
}
BaseActivityData.Type(WELFARE)(ActivityWelfarePackageData);

export type LuckyPackRow = PackRow & { score: number };

/** Packs with a chance of double contents. `score` is the luck level, `record` contains the points towards the next one. */
export class ActivityMultiGiftData extends PackShopData {
  override activityType = LUCKY;

  private get gifts(): LuckyPack[] {
    return records(GameModules.Config.Activity31GiftConfig?.[this.id]);
  }

  /** In table order. */
  override get packs(): LuckyPackRow[] {
    const { gifts } = this;
    const rows = packRows(gifts, (shopId) => this.getBuyRecordCount(shopId), this.id);
    return gifts.flatMap(({ shopId, rewards, score }) => {
      const row = rows.find((one) => one.shopId === shopId);
      return row ? [{ ...row, rewards, score }] : [];
    });
  }

  /** Ascending. */
  get levels(): number[] {
    return Object.keys(GameModules.Config.Activity31Config?.[this.id] ?? {}).map(Number);
  }

  levelRow(level: number): LuckRow | undefined {
    return GameModules.Config.Activity31Config?.[this.id]?.[level];
  }

  /** Probability in percent. */
  chanceAt(level: number): number {
    return ((this.levelRow(level)?.rewards ?? 0) * 100) / CERTAIN;
  }
}
BaseActivityData.Type(LUCKY)(ActivityMultiGiftData);
