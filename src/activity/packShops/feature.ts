/*
 * Connects the pack windows to the game's icons, red dots and jumps. Two of the rules work out
 * their dot from the config tables and the activity's `buyRecords`, while `SpecialOfferShop` asks
 * the panel class. `packShops` reads the finished rules as the module loads, so they have to be
 * declared above it.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { activity } from '../../ui/entries/activity';
import { entry } from '../../ui/entries/entry';
import { type Any, classOf, opens, table } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { SpecialOfferPackagePanel } from './SpecialOfferPackagePanel';

/** Whether a free gift is still available. */
function isFree({ shopId }: Any): boolean {
  const row = table('ShopConfig')[shopId];
  // A shop id without a row counts as not free.
  return !!row && !row.payId && !row.cost?.length;
}

/**
 * A pack without a record counts as bought 0 times. With a limit of 3 and 2 bought, 1 is left.
 */
const isLeft = ({ shopId, limit }: Any, data: Any): boolean => limit - (data.buyRecords[shopId] ?? 0) > 0;

const freeGiftLeft = (rows: Record<number, Any>, data: Any): boolean =>
  Object.values(rows).some((row) => isFree(row) && isLeft(row, data));

export const MultiGiftIconRule = activity({
  type: 31,
  window: 'MultiGiftMainView',
  // Only the first free gift affects the red dot.
  red(data) {
    // Integer keys are visited in ascending order, so the first gift is the one with the lowest
    // key. Without a free gift the result is undefined, which means no dot.
    const first = Object.values(table('Activity31GiftConfig')[data.id] ?? {}).find(isFree);
    return first && isLeft(first, data);
  },
});

export const SelectionPackageIconRule = activity({
  type: 42,
  window: 'SelectionPackageView',
  red: (data) => freeGiftLeft(table('ActivityShopConfig')[data.id] ?? {}, data),
});

export const SpecialOfferIconRule = activity({
  type: 18,
  window: 'SpecialOfferPackagePanel',
});

export const SpecialOffer2IconRule = SpecialOfferIconRule;

const FIRST_DAYS = 3;

const inFirstDays = (): boolean => GameModules.GameServer.serverOpenDay <= FIRST_DAYS;

const WELFARE = 'WelfarePackagePanel';

const welfare = (): boolean => opens(WELFARE);

export const WelfarePackageIconRule = entry({ window: WELFARE, shown: welfare, ownRed: true });

/**
 * Second icon for the same window, shown up to and including server day 3.
 */
export const WelfarePackageOnLeftIconRule = entry({ window: WELFARE, shown: () => welfare() && inFirstDays() });

/** Activities that sell packs. */
export const packShops = feature({
  entries: { welfarePackageBtn: { rule: 'WelfarePackageIconRule' } },
  red: {
    MultiGift: MultiGiftIconRule.checkShowRedPoint,
    SelectionPackage: SelectionPackageIconRule.checkShowRedPoint,

    SpecialOfferShop: { icon: SpecialOfferIconRule, when: SpecialOfferPackagePanel.checkShowRedPoint },
  },
  jumps: {
    20: ['WelfarePackagePanel'],
    // Opens nothing when the rule is not found or its icon is not shown.
    901901: () => classOf('WelfarePackageIconRule')?.checkShowIcon() && openWindow('WelfarePackagePanel'),
  },
});
