/*
 * Adds two rules to the purchases of an event's daily offers: single offers and the bundle shut
 * each other out, and entries without a price are counted as adverts. Both work on the rows of
 * `Activity17Config` for this run.
 */
import { DailySpecialType, SPECIAL_ADVERT, SPECIALS, type SpecialRow } from '../../../src/activity/packs/rules';
import { records } from '../../../src/core/config/rows';
import { countAdvert } from '../../adverts';
import { Refusal } from '../../core/Feature';
import { shopRow } from '../../shop/purchases';
import type { Kind, Run } from '../Kind';

const { limit, allLimitBuy } = DailySpecialType;
const offersOf = ({ context, row }: Run): SpecialRow[] => records(context.row('Activity17Config', row.id));

/** Offers that change every day. */
export const dailySpecials: Kind = {
  type: SPECIALS,
  /** Single offers and the bundle of all offers exclude each other. */
  checkOffer(run, shopId) {
    const offers = offersOf(run);
    const offer = offers.find((one) => one.shopId === shopId);
    // True if at least one offer of this type has a purchase on record, so a single `limit` offer
    // already blocks the bundle.
    const isBought = (type: DailySpecialType) =>
      offers.some((one) => one.type === type && run.progress.buyRecords[one.shopId]);
    if (offer?.type === limit && isBought(allLimitBuy)) throw new Refusal('已达购买上限');
    if (offer?.type === allLimitBuy && isBought(limit)) throw new Refusal('已经买过其中的礼包');
  },
  /** Entries without a price cost an advert. */
  bought(run, { shopId }) {
    const row = shopRow(run.context, shopId);
    // The purchase must belong to this event, since the hook is called for purchases from other
    // shops too. Returning true has the run told to the player.
    const isFree = offersOf(run).some((offer) => offer.shopId === shopId) && !row?.payId && !row?.cost?.length;
    if (isFree) countAdvert(run.context, SPECIAL_ADVERT);
    return isFree;
  },
};
