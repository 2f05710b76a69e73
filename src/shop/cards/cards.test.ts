/*
 * Plays through buying, claiming and extending cards against a sandbox server, and checks how many
 * daily rewards accumulate. The helpers open a card's page, press its button and measure the jade
 * received, with the server clock moved forward where days must pass. The session is shared, so
 * the tests depend on their order: purchases and elapsed days carry over from one to the next.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { DateUtils } from '../../core/dates/DateUtils';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { AppInfo } from '../../launcher/app/AppInfo';
import { tap } from '../../ui/testStage';
import { Card } from '../shop/rows';
import type { CardPage } from './CardPage';
import { storedDays } from './days';
import { LifetimeCard, MonthCard } from './pages';
import { SuperGiftMainView } from './SuperGiftMainView';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 10');
});

const owned = () => GameModules.ItemModel.GetItemCount(Item.Jade);
const days = async (count: number) => {
  playing.server.advance(count * DateUtils.MS_PER_DAY);
  await playing.pass(2);
};
async function page(type: typeof MonthCard | typeof LifetimeCard): Promise<CardPage> {
  const view = GameModules.ViewManager.open(SuperGiftMainView, type)!;
  await playing.pass(1);
  return view.commonWin.GetCurViewStackElement() as unknown as CardPage;
}
/** Presses the button and closes the reward window. Returns the received jade. */
async function press(card: CardPage): Promise<number> {
  // A reward window left from the previous press is closed first. The balance is read after that
  // step, so just the effect of this tap is measured.
  GameModules.ViewManager.close(registry.find('GetRewardView')!);
  await playing.pass(1);
  const before = owned();
  tap(card.buyBtn);
  await playing.pass(1);
  return owned() - before;
}

test('a month card gives jade at once and every day, and can be extended', async () => {
  expect(MonthCard.checkShowRedPoint()).toBe(true);
  const card = await page(MonthCard);
  // Opening the page marks the card as viewed, which clears the dot although nothing was bought.
  expect([MonthCard.checkShowRedPoint(), card.heldImg.visible]).toEqual([false, false]);
  expect(await press(card), 'bought').toBe(300);
  // The dot is back because the first daily reward can now be claimed.
  expect([MonthCard.checkShowRedPoint(), card.heldImg.visible]).toEqual([true, true]);
  expect(await press(card), 'claimed').toBe(80);
  expect(MonthCard.checkShowRedPoint()).toBe(false);
  expect(await press(card), 'extended by another purchase').toBe(300);
  // Sent directly, because the button would now sell an extension instead of claiming.
  GameModules.ShopModel.sendGetMonthcardsReward(Card.Month);
  const before = owned();
  await playing.pass(1);
  expect(owned(), 'the reward can be claimed once a day').toBe(before);
  // Two purchases of thirty days make sixty, so after 59 the card is still held. The two days
  // added below take it past its end.
  await days(59);
  expect([MonthCard.checkShowRedPoint(), card.heldImg.visible]).toEqual([true, true]);
  GameModules.ViewManager.close(registry.find('GetRewardView')!);
  playing.server.advance(2 * DateUtils.MS_PER_DAY);
  // The tap must follow as soon as the page notices the end, since this is the moment when the
  // button changes from claiming to selling.
  await playing.until(() => !card.heldImg.visible);
  tap(card.buyBtn);
  await playing.pass(1);
  expect(
    GameModules.RechargeModel.checkMonthCard(Card.Month),
    'a tap on the reward buys no new card when the old one has just ended',
  ).toBe(false);
});

test('the lifetime card pays the accumulated days and can be bought once', async () => {
  const card = await page(LifetimeCard);
  // 680 comes at once, plus 60 for each stored day. The first test moved the clock by 61 days, but
  // storedDays stops at 30, so the sum is 680 + 1800 = 2480.
  expect(await press(card)).toBe(680 + 30 * 60);
  expect(await press(card)).toBe(60);
  expect([card.buyBtn.enabled, await press(card)]).toEqual([false, 0]);
});

test('rewards of two cards can be claimed one right after the other', async () => {
  await playing.gm(`rechargeself ${Card.Month}`);
  // A new day makes the lifetime card, bought in the previous test, claimable again. The balance
  // is read afterwards, so jade from the month card's purchase is not counted.
  await days(1);
  const before = owned();
  for (const type of [MonthCard, LifetimeCard]) {
    // No time passes between the two rounds, so the second claim goes out before the first has
    // been given time to finish.
    const { commonWin } = GameModules.ViewManager.open(SuperGiftMainView, type)!;
    tap(commonWin.childrenTabBar!.getElementAt(commonWin.GetSelectedIndex())!);
    tap((commonWin.GetCurViewStackElement() as unknown as CardPage).buyBtn);
  }
  await playing.pass(1);
  expect(owned() - before).toBe(80 + 60);
});

// Days change at midnight in UTC+8: two minutes across it count as one day, 59 seconds before it
// as none. The last case spans 59 days and is cut to 30.
test.each([
  ['2025-02-05T23:59+08:00', '2025-02-05T23:59:59+08:00', 0],
  ['2025-02-05T23:59+08:00', '2025-02-06T00:01+08:00', 1],
  ['2025-02-05T00:00+08:00', '2025-02-08T12:00+08:00', 3],
  ['2025-02-05T23:59+08:00', '2025-04-05T12:00+08:00', 30],
])('from %s to %s %i daily rewards accumulate', (from, to, count) => {
  expect(storedDays(Date.parse(from), Date.parse(to))).toBe(count);
});
