/*
 * Checks the point rules on small hand-made tables, then plays the event against a sandbox server.
 * The last two tests share one player: the final one expects the score and the claimed box that
 * the test before it leaves behind, so it cannot run alone.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { buyPack } from '../../ui/shop/packs';
import { tap } from '../../ui/testStage';
import { ActivityGrassTasteData } from './ActivityGrassTasteData';
import { GrassTasteMainView } from './GrassTasteMainView';
import { bonusAt, FRAGRANCE, pointsOf, reached } from './rules';

const DAY = 86_400_000;
const EVENT = 3501;
const [FREE, SMALL, LARGE] = [11_035_001, 11_035_002, 11_035_005];

let playing: Playing;
const data = () => ActivityGrassTasteData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * The wait lets the purchase reach the server and its result come back before the next check.
 */
const buy = async (id: number): Promise<void> => {
  buyPack(id);
  await playing.pass(1.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 24');
  await playing.gm(`event ${EVENT} on 3`);
  await playing.pass(2);
});

test('the alchemist bonus gives additional points, rounded to whole numbers', () => {
  const rows = [3, 6].map((id, i) => [id, { id, addRate: 1500 * (i + 1) }]);
  const tables = { Activity35Config: Object.fromEntries(rows) } as never;
  // Level 1 is below the first row and gets 0, level 5 keeps the rate of row 3, and level 9 takes
  // that of row 6.
  expect([1, 3, 5, 9].map((level) => bonusAt(tables, level))).toEqual([0, 1500, 1500, 3000]);
  // 25 points with 15% more are 28.75, which is cut to 28, not rounded up.
  expect([25, 100].map((points) => pointsOf(points, 1500))).toEqual([28, 115]);
});

test('repeated rewards follow the single ones at equal distances', () => {
  const row = (score: number, id: number) => ({ score, rewards: [{ id, count: 1 }] });
  const rows = { 1: { 1: row(10, 1), 2: row(30, 2) }, 2: { 1: row(20, 3), 2: row(40, 4) } };
  // The distance is the score of the first repeating row, 20, counted from the last single score,
  // 30. At 95 points, floor((95 - 30) / 20) gives 3 rounds, whose rewards alternate between ids 3
  // and 4. At 29 the result is negative and is raised to 0.
  const at = (points: number) => reached(rows, points).map(({ score, rewards }) => [score, rewards[0].id]);
  expect([at(29), at(95)]).toEqual([
    [[10, 1]],
    [
      [10, 1],
      [30, 2],
      [50, 3],
      [70, 4],
      [90, 3],
    ],
  ]);
  // Without repeating rows the distance is 0, which gives no rounds instead of a division by zero.
  expect(reached({ 1: { 1: row(10, 1) } }, 99)).toHaveLength(1);
});

test('a pack is bought once, its points are shown first, and they unlock boxes', async () => {
  GameModules.ViewManager.closeAll();
  const [keys, jade] = [count(Item.BoxKey), count(Item.Jade)];
  expect(data().hasRed()).toBe(true);
  await buy(FREE);
  await buy(FREE);
  expect([count(Item.BoxKey) - keys, data().score, data().hasRed()]).toEqual([10, 5, false]);
  GameModules.ViewManager.closeAll();
  await playing.pass(1);
  // The level is set after the free pack, so that pack's 5 points are counted without it. The next
  // pack adds 33 and makes 38.
  playing.server.step(playing.me.id, ({ player }) => void Object.assign(player.alchemy, { lv: 5 }));
  await buy(SMALL);
  const shown = GetRewardView.viewStack.map(({ param }) => (param[1] as { id: number; count: number }[])[0]);
  expect([count(Item.Jade) - jade, data().score, shown]).toEqual([60, 38, [{ id: FRAGRANCE, count: 33 }]]);
  GameModules.ViewManager.closeAll();
  const main = GameModules.ViewManager.open(GrassTasteMainView)!;
  await playing.pass(1);
  const box = (i: number) => main.bar.boxes.getChildAt(i)!;
  // The first box is tapped twice but may be recorded once. The second needs 60 points, more than
  // the 38 collected.
  for (const i of [0, 0, 1]) tap(box(i));
  await playing.pass(1);
  // These requests bypass the window: 60 is not reached yet and 21 is not the score of a box, so
  // `recordList` must stay at 20.
  GameModules.ActivityModel.sendActivityOperate(EVENT, 2, 60, 0);
  GameModules.ActivityModel.sendActivityOperate(EVENT, 2, 21, 0);
  await playing.pass(1);
  expect([playing.me.activities[EVENT].recordList, count(Item.BoxKey) - keys]).toEqual([[20], 50]);
});

test('reached rewards are sent by letter at the end, also for a payment that arrives later', async () => {
  await buy(LARGE);
  // State 1 is the box claimed in the previous test, state 2 a box that is reached but not
  // claimed.
  expect(
    data()
      .getBoxReward()
      .map(({ score, state }) => [score, state]),
  ).toEqual([
    [20, 1],
    [60, 2],
    [120, 2],
    [240, 2],
    [400, 2],
  ]);
  playing.server.advance(3 * DAY);
  await playing.pass(2);
  const letters = () => playing.me.mail.letters.filter(({ title }) => title === '尝百草').length;
  expect([letters(), GameModules.ViewManager.isShow(GrassTasteMainView)]).toEqual([1, false]);
  const { score } = playing.me.activities[EVENT];
  // Calls the purchase hooks on the server directly, after the event has ended. The points must
  // still count, and what they reach must come in a second letter.
  playing.server.step(playing.me.id, (context) => {
    const purchase = { shopId: LARGE, count: 1, paid: 68, at: context.now };
    for (const { bought } of playing.server.features) bought?.(context, purchase);
  });
  await playing.pass(1);
  expect([playing.me.activities[EVENT].score - score, letters()]).toEqual([374, 2]);
});
