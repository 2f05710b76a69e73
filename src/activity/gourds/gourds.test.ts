/*
 * Tests the gourd event on two levels: the pure matching and hiding rules, and whole rounds
 * against a sandbox server with real windows. One player is set up once and shared by all tests,
 * so colour, score, bells and coins carry over from one test to the next. Tests therefore compare
 * counts before and after an action, and helpers that change the player put the old state back.
 * Time moves only through the sandbox, which lets animations, missing replies and the end of the
 * event be played through.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { gourds } from '../../../sandbox/activity/kinds/gourds';
import { runById } from '../../../sandbox/activity/runs';
import { evenChance } from '../../../sandbox/chance';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GetRewardView } from '../../ui/popups';
import { tap } from '../../ui/testStage';
import { ActivityFuluData, FuluMainPanel, FuluShopPanel } from '.';
import type { DrawResult } from './messages';
import { type Arrangement, BELL, COIN, Step } from './rows';
import { findBestMatchingConfig, generateHuluArray, getColorCounts } from './rules';

const EVENT = 5201;
const DAY = 86_400_000;
let playing: Playing;
const data = (): ActivityFuluData => ActivityFuluData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const letters = () => playing.me.mail.letters.filter(({ title }) => title === '天降福禄');
/**
 * Replaces the reward popup with an empty function, so its calls can be counted and their
 * arguments read.
 */
const open = vi.spyOn(GetRewardView, 'OpenWithItems').mockImplementation(() => {});

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  for (const line of ['level 20', `event ${EVENT} on 7`, `give ${BELL} 40`]) await playing.gm(line);
  await playing.pass(2);
});
beforeEach(() => {
  playing.server.trouble = {};
  // Clears the recorded calls only; the empty implementation stays in place for the next test.
  open.mockClear();
});

test('gourds are matched to a pattern, also before all of them have fallen', () => {
  // The matcher reads nothing but the type, so the rows need no other column.
  const rows = [1, 2, 3, 4, 5, 6, 7].map((type) => ({ type }) as Arrangement);
  const made = (colors: number[], known = rows) => findBestMatchingConfig(known, getColorCounts(colors))?.type;
  // Colours are reduced to their counts, highest first: 1, 1, 1, 4, 3 becomes 311, which is type
  // 5. Four different colours give 1111, which no pattern lists, so nothing matches yet.
  const cases: [colors: number[], type: number | undefined][] = [
    [[2, 2, 2, 2, 2], 1],
    [[2, 2, 2, 2], 2],
    [[1, 1, 2, 1, 1], 2],
    [[5, 4, 3, 2, 1], 3],
    [[5, 4, 3, 2], undefined],
    [[1, 2, 1, 2, 1], 4],
    [[1, 1, 1], 5],
    [[1, 1, 1, 4], 5],
    [[1, 1, 1, 4, 3], 5],
    [[3, 3, 1, 1], 6],
    [[3, 3, 1, 1, 5], 6],
    [[3, 3, 1], 7],
    [[3, 3, 1, 2, 5], 7],
    [[3], undefined],
    [[], undefined],
  ];
  for (const [colors, type] of cases) expect(made(colors), `${colors}`).toBe(type);
  // Only the row of type 7 is left here. The counts 22 fit types 6 and 7, and the search moves on
  // to 7 because 6 has no row.
  expect(made([3, 3, 1, 1], rows.slice(6)), 'an unknown pattern counts as the next lower one').toBe(7);
});

test('hidden gourds have the most frequent colour, as far as possible', () => {
  const hidden = (colors: number[], special: number) =>
    generateHuluArray(getColorCounts(colors), special)
      .filter(({ isSpecial }) => isSpecial)
      .map(({ colorNum }) => colorNum)
      .sort();
  // The order and the choice among equals are random, so one run could pass by luck.
  for (let times = 0; times < 20; times++) {
    expect(hidden([3, 1, 3, 2, 3], 2)).toEqual([3, 3]);
    expect(hidden([4, 4, 2, 2, 1], 2), 'of two equal pairs, the lower one is chosen').toEqual([2, 2]);
    // Only two gourds have the most frequent colour 4, so the third hidden one comes from the
    // others and its colour is not fixed.
    expect(hidden([4, 4, 5, 2, 1], 3)).toHaveLength(3);
    expect(hidden([1, 2, 3, 4, 5], 2)).toHaveLength(2);
  }
});

/** Draws on the server only, each after `score` draws without the best pattern. */
function drawMany(times: number, score: number): DrawResult[] {
  // The derived object overrides push and random for these draws alone; everything else is still
  // read from the real context.
  const context = playing.context();
  const told: DrawResult[] = [];
  const listening = Object.assign(Object.create(context), {
    push: (name: string, said: DrawResult) => name === 'gourdDraw' && told.push(said),
  });
  const run = runById(listening, EVENT)!;
  // The draws below work on the real player, so his items and progress are copied first and
  // restored after the loop. Otherwise later tests would start with wrong bells and a wrong score.
  const [items, progress] = [{ ...context.player.items }, structuredClone(run.progress)];
  for (let i = 0; i < times; i++) {
    context.player.items[BELL] = 1;
    // Set again on each pass because a draw changes the score, and every draw here must start from
    // the same one.
    run.progress.score = score;
    listening.random = evenChance(i);
    gourds.operate![Step.Draw](run, 1, 0);
  }
  context.player.items = items;
  Object.assign(run.progress, progress);
  return told;
}

test('draws follow the chances shown to the player', () => {
  const rolls = 10_000;
  const types = new Map<number, number>();
  // Colours start at 1, so index 0 stays unused and is cut off before the check.
  const colors = [0, 0, 0, 0, 0, 0];
  for (const { colorCount } of drawMany(rolls, 0)) {
    const { type } = findBestMatchingConfig(data().arrangements, colorCount)!;
    types.set(type, (types.get(type) ?? 0) + 1);
    for (const [color, fallen] of Object.entries(colorCount)) colors[Number(color)] += fallen;
  }
  // The rates are in 1/10000 and must add up to certainty. Each measured share may then differ
  // from its rate by less than 0.005, which is 50 of the 10,000 draws.
  expect(data().arrangements.reduce((sum, { showRate }) => sum + showRate, 0)).toBe(10_000);
  for (const { type, showRate } of data().arrangements)
    expect((types.get(type) ?? 0) / rolls).toBeCloseTo(showRate / 10_000, 2);
  // A draw drops five gourds in five colours, so each colour should fall once per draw on average.
  for (const fallen of colors.slice(1))
    expect(fallen / rolls, 'all colours have the same probability').toBeCloseTo(1, 1);
});

test('the best pattern is guaranteed after a number of draws, and then only single draws are possible', async () => {
  const times = data().getPanelConfig()!.guaranteedTimes;
  // A single count of 5 means that all gourds share one colour, and the score starts again at 0.
  for (const { colorCount, score } of drawMany(50, times)) expect([Object.values(colorCount), score]).toEqual([[5], 0]);
  const run = runById(playing.context(), EVENT)!;
  // With the guarantee due, a draw with multiplier 5 must be rejected. The score is set back to 0
  // afterwards because the next test expects it to grow from there.
  run.progress.score = times;
  expect(() => gourds.operate![Step.Draw](run, 5, 0)).toThrow();
  run.progress.score = 0;
});

test('a draw is paid once and shows its rewards after the animation', async () => {
  const window = GameModules.ViewManager.open(FuluMainPanel)!;
  await playing.pass(0.5);
  expect([window.chooseGr.visible, data().color], 'gold is preselected').toEqual([true, 4]);
  // The index counts from 0 and the colours from 1, so index 4 selects colour 5.
  window.colorList.selectedIndex = 4;
  tap(window.sureBtn);
  await playing.pass(0.5);
  expect([window.chooseGr.visible, data().record]).toEqual([false, 5]);

  const [bells, coins] = [count(BELL), count(COIN)];
  // The first tap raises the multiplier from 1 to 2. The two taps on the draw button must cost 2
  // bells together, not 4, since the second comes while the first draw is under way.
  tap(window.multiBtn);
  tap(window.drawBtn);
  tap(window.drawBtn);
  await playing.pass(0.5);
  expect([count(BELL), window.field.isPlaying, open.mock.calls.length]).toEqual([bells - 2, true, 0]);
  await playing.pass(6);
  expect([window.field.isPlaying, open.mock.calls.length]).toEqual([false, 1]);
  const [rewards] = open.mock.calls[0];
  const own = window.field.items.filter(({ colorNum }) => colorNum === 5).length;
  const won = rewards.find(({ id }) => id === COIN)?.count ?? 0;
  // Coins are won only if gourds of the chosen colour 5 fell, and the popup must name exactly the
  // amount that was added.
  expect([won > 0, count(COIN) - coins]).toEqual([own > 0, won]);
  expect([data().score, data().extra?.currentMultiple]).toEqual([2, 2]);

  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    tap(window.drawBtn);
    // Waits long enough for the window to give up on a reply that does not come.
    await playing.pass(17);
  }
  playing.server.trouble = {};
  tap(window.drawBtn);
  await playing.pass(0.5);
  // Two paid draws at 2 bells each make 4, so neither failed attempt cost anything. The popup
  // count is still 1 because the last animation is running.
  expect([count(BELL), open.mock.calls.length], 'drawing works again after a refusal and a missing reply').toEqual([
    bells - 4,
    1,
  ]);
  GameModules.ViewManager.close(window);
  expect(open, 'closing the window shows the reward immediately').toHaveBeenCalledTimes(2);
});

test('a player who leaves before the answer still sees his rewards', async () => {
  const window = GameModules.ViewManager.open(FuluMainPanel)!;
  await playing.pass(0.3);
  tap(window.drawBtn);
  // Closes the window before any time has passed, so the answer arrives without it.
  GameModules.ViewManager.close(window);
  await playing.pass(0.5);
  expect(open).toHaveBeenCalledTimes(1);
});

test('numbers of draws have extra rewards; unclaimed ones are sent by letter, and the shop stays open for one more day', async () => {
  const claimed = vi.spyOn(GetRewardView, 'Open').mockImplementation(() => {});
  playing.server.step(playing.me.id, ({ player }) => {
    // Sets the draw counter to 45, enough for two rewards at 20 draws each. One is claimed below
    // for 30 coins, and the other must arrive in the letter.
    player.activities[EVENT].records[1] = 45;
    player.gourdDraws = 0;
  });
  await playing.gm(`give ${COIN} 100`);
  const window = GameModules.ViewManager.open(FuluMainPanel)!;
  await playing.pass(0.3);
  tap(window.drawBtn);
  await playing.pass(6);
  expect(data().drawReward).toMatchObject({ isWaiting: true, of: 20 });
  const before = count(COIN);
  tap(window.rewardGr);
  tap(window.rewardGr);
  await playing.pass(0.5);
  expect([count(COIN) - before, claimed.mock.calls.length], 'a second tap does not claim again').toEqual([30, 1]);

  const { score } = data();
  // Moves past the end of the event: the main panel has to close by itself, while the shop can
  // still be opened.
  playing.server.advance(7 * DAY);
  await playing.pass(2);
  expect([GameModules.ViewManager.isShow(FuluMainPanel), letters()[0]?.rewardData]).toEqual([
    false,
    expect.arrayContaining([{ id: COIN, count: 30 }]),
  ]);
  const shop = GameModules.ViewManager.open(FuluShopPanel)!;
  const rows = shop.getShopCfgList();
  expect([rows.length, rows.every(({ cost }) => cost[0].id === COIN)]).toEqual([9, true]);
  const coins = count(COIN);
  GameModules.ShopModel.sendBuyItem(11_052_019);
  await playing.pass(0.5);
  expect(coins - count(COIN)).toBe(10);
  playing.server.advance(DAY);
  await playing.pass(2);
  // After the extra day the event's data is gone, and no second letter has been sent.
  expect([ActivityFuluData.getActivityData(), letters().length]).toEqual([null, 1]);

  await playing.gm(`event ${EVENT} on 7`);
  await playing.pass(2);
  // A new run keeps the score but clears the counters and the chosen colour.
  expect([data().score, data().records, data().record], 'the progress towards a guaranteed prize is kept').toEqual([
    score,
    {},
    0,
  ]);
  claimed.mockRestore();
});
