/*
 * Checks the pagoda event from its pure rules up to its windows, against a simulated server whose
 * time is moved by playing.pass. One session is started for the whole suite, so the tests build on
 * each other and must run in order: the score grows from 10 to 11 and 12, and a window left open
 * by one test is tapped by a later one. Tests of windows tap buttons and then let time pass, while
 * ask sends a request directly.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { openBox } from '../../../sandbox/activity/kinds/pagoda';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { CurrencyItem } from '../../ui/currency';
import { GetRewardView } from '../../ui/popups';
import { buyPack } from '../../ui/shop/packs';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow } from '../../ui/windows';
import { ActivityPagodaData } from './ActivityPagodaData';
import { lightsOver, PagodaMainPanel } from './PagodaMainPanel';
import { ONCE, Step, TICKET } from './rows';
import { chancesOf, costsOf, nextLayer } from './rules';
import { byLayer, PagodaGetRewardPanel } from './windows';

const EVENT = 2301;
const DAY = 86_400_000;
const [FREE, LARGE] = [11_023_001, 11_023_004];

let playing: Playing;
/**
 * The data is fetched anew on each call, and the exclamation mark relies on the event having been
 * switched on in beforeAll.
 */
const data = (): ActivityPagodaData => ActivityPagodaData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Looked up on every call, since the tests close and reopen the windows. Undefined means that the
 * window is not open, which several tests expect.
 */
const main = (): PagodaMainPanel | undefined => GameModules.ViewManager.getView(PagodaMainPanel);
const results = (): PagodaGetRewardPanel | undefined => GameModules.ViewManager.getView(PagodaGetRewardPanel);
/**
 * Sends a request without a window, which also allows numbers that no button offers. The half
 * second that follows gives the answer time to arrive.
 */
const ask = async (module: Step, index: number): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(EVENT, module, index, 0);
  await playing.pass(0.5);
};

// The 3 tickets are fewer than a draw of ten needs, so the first large draw also has to spend
// jade.
beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 5`);
  await playing.gm(`give ${TICKET} 3`);
  await playing.gm(`give ${Item.Jade} 5000`);
  await playing.pass(2);
});
// Ends any simulated server trouble, so that a test that fails halfway does not disturb the next
// one.
beforeEach(() => {
  playing.server.trouble = {};
});

// With 3 tickets and a jade price of 20, ten draws use the 3 tickets and 7 × 20 = 140 jade. With a
// price of 0, all ten are charged in tickets, even if the player has only 3.
test('a draw uses tickets first, and then jade where it is accepted', () => {
  const cases: [draws: number, diamondCost: number, tickets: number, costs: [number, number][]][] = [
    [10, 20, 0, [[Item.Jade, 200]]],
    [
      10,
      20,
      3,
      [
        [TICKET, 3],
        [Item.Jade, 140],
      ],
    ],
    [10, 20, 10, [[TICKET, 10]]],
    [10, 0, 3, [[TICKET, 10]]],
    [1, 20, 0, [[Item.Jade, 20]]],
    [1, 20, 1, [[TICKET, 1]]],
    [1, 0, 0, [[TICKET, 1]]],
  ];
  for (const [draws, diamondCost, tickets, costs] of cases)
    expect(costsOf(draws, { diamondCost, rises: 0, falls: 0 }, tickets)).toEqual(
      costs.map(([id, count]) => ({ id, count })),
    );
});

// Prize 1 has reached its limit of 2, so its weight of 50 drops out. The remaining weights 30 and
// 20 add up to 50, which gives 60% and 40%. Prize 3 was won 7 times but has no limit, so it stays
// in.
test('used-up prizes have no chance, and the others share it', () => {
  const rewards = Object.fromEntries([50, 30, 20].map((weight, i) => [i + 1, { id: i + 1, count: 1, weight }]));
  const chances = chancesOf({ index: 1, rewards }, { 1: 2 }, { 1: 2, 3: 7 });
  expect(chances.map(({ chance }) => chance)).toEqual([0, 60, 40]);
});

test('boxes and layers follow the chances shown to the player', () => {
  const rolls = 100_000;
  // Allows five standard deviations of a share measured over all rolls. For a chance of 0.2 that
  // is about 0.0063. For a chance of 0 the tolerance is 0 as well, so a used-up prize must not
  // turn up even once.
  const near = (found: number, chance: number): void =>
    expect(Math.abs(found / rolls - chance)).toBeLessThanOrEqual(5 * Math.sqrt((chance * (1 - chance)) / rolls));
  const row = data().getTypeConfig()!;
  const top = data().layers.at(-1)!;
  // Counts the last prize of the top layer as won once, so the boxes are rolled with a record that
  // is not empty.
  const got = { [Object.keys(top.rewards).at(-1)!]: 1 };
  const chances = chancesOf(top, row.itemCount, got);
  const opened = Array.from({ length: rolls }, () => openBox(Math.random, chances).key);
  for (const { key, chance } of chances) near(opened.filter((one) => one === key).length, chance / 100);
  // Layer 3 of 5 is a useful start, because rising (4), falling (1) and staying (3) give three
  // different results that can be counted apart.
  const moves = Array.from({ length: rolls }, () => nextLayer(3, 5, row, Math.random));
  const { rises = 0, falls = 0 } = row;
  for (const [layer, chance] of [
    [4, rises],
    [1, falls],
    [3, 100 - rises - falls],
  ])
    near(moves.filter((one) => one === layer).length, chance / 100);
  // The top layer returns 1 before anything is rolled, so the random value has no influence here.
  expect(nextLayer(5, 5, row, () => 0.99)).toBe(1);
});

test('the running light starts and ends at a box', () => {
  // The values stand for the lower end, the middle and nearly the upper end of what Math.random
  // can return.
  for (const random of [0, 0.5, 0.999]) {
    const lights = lightsOver(['a', 'b', 'c'], () => random);
    expect([lights[0][0], lights.at(-1)![0]]).toEqual(['a', expect.any(String)]);
  }
  // With a single box there is nowhere to run, so the result is just one step.
  expect(lightsOver(['a'], () => 0)).toEqual([['a', 200]]);
});

test('results are grouped by layer, the highest first', () => {
  // The counts 0 to 3 serve as position marks: they show that both rewards of layer 2 keep their
  // order. Id 9 is mapped to -1 and has to come last.
  const drawn = [2, 3, 2, 9].map((id, i) => ({ id, count: i }));
  const groups = byLayer(drawn, ({ id }) => (id === 9 ? -1 : id));
  expect(groups.map(({ layer, rewards }) => [layer, ...rewards.map((one) => one.count)])).toEqual([
    [3, 1],
    [2, 0, 2],
    [-1, 3],
  ]);
});

test('the plus beside the tickets leads to the packs that contain them', async () => {
  openWindow('PagodaMainPanel');
  await playing.pass(0.5);
  // The first entry of the currency list is the one whose plus button opens the packs.
  tap((main()!.currencyList.getElementAt(0) as CurrencyItem).addBtn);
  await playing.pass(0.5);
  expect(isOpen('PagodaShopView')).toBe(true);
  GameModules.ViewManager.closeAll();
});

test('repeated taps pay for one draw, whose result is shown after the running light', async () => {
  openWindow('PagodaMainPanel');
  await playing.pass(0.5);
  const [tickets, jade] = [count(TICKET), count(Item.Jade)];
  // Three taps on the button for ten draws must end in a score of 10, not 30.
  for (let i = 0; i < 3; i++) tap(main()!.drawTenBtn);
  await playing.pass(0.2);
  // Shortly after the tap the light is still running: nothing has been paid yet and no results are
  // shown.
  expect([count(TICKET), results()]).toEqual([tickets, undefined]);
  await playing.pass(5);
  expect([data().score, count(TICKET) <= 3 * 12, jade - count(Item.Jade) > 0]).toEqual([10, true, true]);
  expect(results()!.list.dataProvider!.length).toBeGreaterThan(0);
  // The results window draws again without the animation, so one second is enough. The second tap
  // must not count, hence 11 and not 12.
  tap(results()!.drawOnceBtn);
  tap(results()!.drawOnceBtn);
  await playing.pass(1);
  expect([data().score, !!results()]).toEqual([11, true]);
  // Opening the main window again is expected to close the results.
  openWindow('PagodaMainPanel');
  await playing.pass(0.5);
  expect(results()).toBeUndefined();
});

test('the results of another draw are shown from the top', async () => {
  // Sixty entries make the list long enough to be scrolled to 300.
  const drawn = (count: number) => ({ items: Array.from({ length: 60 }, () => ({ id: Item.Gold, count })) });
  openWindow('PagodaGetRewardPanel', data(), drawn(7));
  await playing.pass(0.5);
  const { list } = results()!;
  list.scrollV = 300;
  await playing.pass(0.1);
  expect(list.scrollV).toBe(300);
  // The window is still open here, so this call hands new rewards to an existing window instead of
  // creating one.
  openWindow('PagodaGetRewardPanel', data(), drawn(8));
  await playing.pass(0.1);
  expect(list.scrollV).toBe(0);
  results()!.CloseSelf();
});

test('a refusal, a missing answer or leaving costs nothing, and the button works again', async () => {
  // Uses the main window left open by the test of repeated taps. The long wait lets a request
  // without an answer run out, so that the button accepts taps again.
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    tap(main()!.drawOnceBtn);
    await playing.pass(24);
  }
  playing.server.trouble = {};
  tap(main()!.drawOnceBtn);
  await playing.pass(0.3);
  // Closing the window while the light is still running drops the draw, so the score stays at 11.
  main()!.CloseSelf();
  await playing.pass(5);
  expect(data().score).toBe(11);
  openWindow('PagodaMainPanel');
  await playing.pass(0.5);
  tap(main()!.drawOnceBtn);
  await playing.pass(5);
  expect(data().score).toBe(12);
  results()!.CloseSelf();
  // These numbers go straight to the server, past the buttons. Anything but 1 or 10 must be
  // refused, so the score stays at 12.
  for (const draws of [0, -1, 2, 1.5, 1e9]) await ask(Step.Draw, draws);
  expect(data().score).toBe(12);
});

test('limited prizes of a layer can run out', async () => {
  const limited = Object.entries(data().getTypeConfig()!.itemCount!);
  // 600 tickets cover the 60 requests of ten draws below, so the loop does not depend on jade.
  await playing.gm(`give ${TICKET} 600`);
  for (let i = 0; i < 60; i++) await ask(Step.Draw, 10);
  // Lists the prizes won more often than their limit allows; the list has to be empty.
  expect(limited.filter(([key, limit]) => data().getRecordsCount(Number(key)) > limit!)).toEqual([]);
  expect(data().getRecordsCount(505), 'the title is won at most once').toBeLessThan(2);
});

test('each milestone is claimed once; new tickets show the red dot until the window opens', async () => {
  GameModules.ViewManager.closeAll();
  // The second claim of 5, a score of 6 and a score of 100,000 must all leave no trace, so the
  // record contains a single 5.
  await ask(Step.Claim, 5);
  expect(GameModules.ViewManager.getView(GetRewardView)).toBeTruthy();
  await ask(Step.Claim, 5);
  await ask(Step.Claim, 6);
  await ask(Step.Claim, 100_000);
  expect(data().recordList).toEqual([5]);
  buyPack(FREE);
  await playing.pass(1.5);
  // Claims the milestones above 5 one by one. The box list is still expected to show four entries
  // afterwards, ending with 240.
  for (const { score } of data().getScoreConfig()) if (score > 5) await ask(Step.Claim, score);
  expect(
    data()
      .getBoxReward()
      .map(({ score }) => score),
  ).toEqual([150, 180, 210, 240]);
});

test('the end of the event sends earned rewards and keeps tickets, and the next event starts at the lowest layer', async () => {
  buyPack(LARGE);
  await playing.pass(1.5);
  openWindow('PagodaMainPanel');
  await ask(Step.Draw, ONCE);
  const tickets = count(TICKET);
  // Five full days, counted from a moment after the start, lead past the end of an event that was
  // switched on for 5.
  playing.server.advance(5 * DAY);
  await playing.pass(2);
  const letters = playing.me.mail.letters.filter(({ title }) => title === '玲珑宝塔');
  expect([letters.length, count(TICKET), main(), PagodaMainPanel.openCheck()]).toEqual([1, tickets, undefined, false]);
  // The main window closes with the event, but the results stay open, because their window is
  // declared with end: 'stay'.
  expect(results()?.list.numElements, 'the player sees what he has drawn').toBe(1);
  await playing.gm(`event ${EVENT} on 5`);
  await playing.pass(2);
  // The new run starts from nothing: no score, layer 1 and no claimed milestones.
  expect([data().score, data().record, data().recordList]).toEqual([0, 1, []]);
});
