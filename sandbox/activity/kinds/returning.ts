/*
 * The event starts with the days missed and a random set of goods, which `newDay` draws again. Two
 * purchase counts exist side by side: `progress.buyRecords` counts offers by shop id, while
 * `extra.buyRecords` counts the daily goods by reward id. Sign-in rewards go through `signIn`,
 * both on request and at the end, and `progress.record` holds the last day claimed.
 */
import { SPECIAL_ADVERT } from '../../../src/activity/packs/rules';
import { DailySpecialType, type EventOffer, type GoodRow, RETURNING } from '../../../src/activity/returning/rows';
import { type DailyItem, limitOf, mostRefreshes, priceOf } from '../../../src/activity/returning/rules';
import { records } from '../../../src/core/config/rows';
import { Item } from '../../../src/core/ids';
import { mergeStacks } from '../../../src/ui/rows';
import { countAdvert } from '../../adverts';
import { dayOfEvent } from '../../core/days';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { type Stack, take } from '../../items/counts';
import { missedIn, ownTurn } from '../../returning/absence';
import { earnAgain, factorOf, finding, missedBy } from '../../returning/missed';
import { shopRow } from '../../shop/purchases';
import { orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';
import { takesPart } from '../runs';

/** Number of goods offered per day. */
const GOODS = 9;
/** Price in tenths of the regular one. The last ones are rare. */
const DISCOUNTS = [
  { tenths: 9, weight: 3 },
  { tenths: 8, weight: 4 },
  { tenths: 7, weight: 3 },
  { tenths: 5, weight: 1 },
];

const offersOf = ({ context, row }: Run): EventOffer[] => records(context.row('ActivityShopConfig', row.id));
const goodsOf = ({ context, row }: Run): GoodRow[] => records(context.row('Activity56ShopConfig', row.id));

/** Free goods are offered every day. */
function goodsOfToday(run: Run): Record<number, DailyItem> {
  // Free goods come first and stay even if there are more than `GOODS` of them; random paid goods
  // fill the remaining places.
  const { random } = run.context;
  const all = goodsOf(run);
  const chosen = all.filter(({ cost }) => !cost);
  const others = all.filter(({ cost }) => cost > 0);
  while (chosen.length < GOODS && others.length) {
    const good = pick(random, others);
    // Removing the drawn good keeps it from being offered twice on the same day, and lets the loop
    // end when too few goods exist.
    others.splice(others.indexOf(good), 1);
    chosen.push(good);
  }
  // Free goods keep the full ten tenths. The weights add up to 11, so half price comes up about
  // once in 11 paid goods.
  const items = chosen.map(({ rewardId, cost }) => ({
    rewardId,
    discount: cost ? pick(random, DISCOUNTS, ({ weight }) => weight).tenths : 10,
  }));
  // Places are numbered from 1.
  return Object.fromEntries(items.map((item, i) => [i + 1, item]));
}

/** Claims all days up to the given one, so that none is skipped. */
function signIn(run: Run, until: number): Stack[] {
  const { context, row, turn, progress } = run;
  // At the end of the event the clock may be past the turn, so the time is held at its last moment
  // and no later day counts.
  const today = dayOfEvent(turn.start, Math.min(context.now, turn.end - 1));
  // With day 2 claimed, a request for day 4 on day 5 pays days 3 and 4.
  const due = records(context.row('Activity56SignInConfig', row.id)).filter(
    ({ day }) => day > progress.record && day <= Math.min(until, today),
  );
  // Relies on rows in ascending order of days. If nothing is due, the record stays as it is.
  progress.record = due.at(-1)?.day ?? progress.record;
  return mergeStacks(due.flatMap(({ rewards }) => rewards));
}

/** For players who return after a long absence: gifts, packs and goods for two weeks, and rewards of the missed days. */
export const returning: Kind = {
  type: RETURNING,
  turn: ownTurn,
  start: (run) => ({
    score: missedIn(run),
    records: missedBy(run),
    extra: { refresh: 0, dailyItems: goodsOfToday(run), buyRecords: {} },
  }),
  newDay(run) {
    // `refresh` is left alone, so the refreshes used count for the whole event and not per day.
    Object.assign(run.progress.extra, { dailyItems: goodsOfToday(run), buyRecords: {} });
  },
  limitOf: (run, offer) => limitOf(offer, offersOf(run), run.progress.buyRecords, factorOf(run)),
  /** Buying the bundle uses up the limit of each single offer. Free specials cost an advert. */
  bought(run, { shopId }) {
    const offers = offersOf(run);
    const special = offers.find((offer) => offer.shopId === shopId)?.special;
    // The shop row is looked up for specials only, so other free offers cost no advert.
    const row = special && shopRow(run.context, shopId);
    if (row && !row.payId && !row.cost?.length) countAdvert(run.context, SPECIAL_ADVERT);
    if (special !== DailySpecialType.allLimitBuy) return false;
    for (const { shopId: id, limit, special } of offers)
      if (special === DailySpecialType.limit) {
        // A count equal to the limit leaves nothing to buy, just as if each single offer had been
        // bought to the full.
        run.progress.buyRecords[id] = limit;
        run.progress.boughtAt[id] = run.context.now;
      }
    return true;
  },
  answered: earnAgain,
  over(run) {
    // Infinity lifts the bound of the request, so that the current day of the turn alone decides
    // what is due.
    if (takesPart(run)) sendLeftovers(run, '签到奖励', signIn(run, Number.POSITIVE_INFINITY));
  },
  operate: {
    ...finding,
    2: (run, day) => orRefuse(signIn(run, day)),
    3(run) {
      const { extra, buyRecords } = run.progress;
      // Only specials with a purchase count are restored; regular offers keep theirs. Both checks
      // come before the count is raised, so a refused request uses up no refresh.
      const bought = offersOf(run).filter(({ shopId, special }) => special && buyRecords[shopId]);
      if (extra.refresh >= mostRefreshes(factorOf(run))) throw new Refusal('刷新次数已用完');
      if (!bought.length) throw new Refusal('今日特惠都还在');
      extra.refresh++;
      // Without its count the offer has its full limit again.
      for (const { shopId } of bought) delete buyRecords[shopId];
      return undefined;
    },
    4(run, id) {
      const { extra } = run.progress;
      // `dailyItems` is keyed by place, so the good is searched by its reward id. It has to be on
      // offer today and still exist in the config, which holds its price, limit and reward.
      const offered = Object.values<DailyItem>(extra.dailyItems).find(({ rewardId }) => rewardId === id);
      const good = goodsOf(run).find(({ rewardId }) => rewardId === id);
      const before = extra.buyRecords[id] ?? 0;
      if (!offered || !good) throw new Refusal('今日没有这件商品');
      if (before >= good.limit) throw new Refusal('已达购买上限');
      const count = priceOf(good.cost, offered.discount);
      // A price of zero takes nothing.
      if (count) take(run.context, [{ id: Item.Jade, count }]);
      // Counted after the payment, so that an error thrown by `take` leaves the limit untouched.
      extra.buyRecords[id] = before + 1;
      return [good.reward];
    },
  },
};
