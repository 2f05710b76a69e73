/*
 * Plays purchases and claims against a simulated server and checks the goods, records and red dots
 * that result. The tests share one session started in `beforeAll`, so what one test leaves behind
 * is the starting state of the next; jade is therefore compared as a difference. `roll` controls
 * chance, and the calls to `pass` give requests time to take effect.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { records } from '../../core/config/rows';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { buyPack } from '../../ui/shop/packs';
import { ActivityMultiGiftData, ActivityWelfarePackageData } from './data';
import { grownLuck } from './rules';
import { WelfarePackagePanel } from './WelfarePackagePanel';

const [MARKET, WELFARE, LUCKY] = [1801, 1901, 3101];
const [DAILY, BOXES, FEATHERS, HIDDEN] = [11_019_001, 11_019_002, 11_019_003, 11_019_004];
const [FREE, SMALL] = [11_031_001, 11_031_002];
const STALL = 11_018_002;

let playing: Playing;
/**
 * Read anew through the closure at each draw, so a test can change the luck while the session
 * runs.
 */
let roll = 0.99;
const welfare = () => ActivityWelfarePackageData.getActivityData()!;
const lucky = () => ActivityMultiGiftData.getActivityData()!;
const pack = (id: number) => welfare().packs.find(({ shopId }) => shopId === id);
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Waits after the purchase so that the next one is not taken for a double tap.
 */
const buy = async (id: number): Promise<void> => {
  buyPack(id);
  await playing.pass(1.5);
};

beforeAll(async () => {
  playing = await startPlaying({ random: () => roll });
  AppInfo.params.testPay = 1;
  for (const word of ['level 9', `event ${MARKET} on 7`, `event ${WELFARE} on 7`, `event ${LUCKY} on 7`])
    await playing.gm(word);
  await playing.pass(2);
});

test('points can raise the luck by several levels at once, up to the highest', () => {
  const levels = { 1: { rewards: 1, score: 0 }, 2: { rewards: 2, score: 10 }, 3: { rewards: 3, score: 20 } };
  // From level 1, 35 points pay 10 for level 2 and 20 for level 3, leaving 5. At level 3 there is
  // no next row, so 99 points stay.
  expect([grownLuck(levels, 1, 9), grownLuck(levels, 1, 35), grownLuck(levels, 3, 99)]).toEqual([
    [1, 9],
    [3, 5],
    [3, 99],
  ]);
});

test('a pack becomes free once after a number of opened boxes', async () => {
  const claim = async (): Promise<void> => {
    GameModules.ActivityModel.sendActivityOperate(WELFARE, 0, -1, 0);
    await playing.pass(0.5);
  };
  // The box pack still needs all 60, the hidden one is filtered out by its conditions, and the
  // first has no box count, hence −1.
  expect([pack(BOXES)?.remainingTimes, pack(HIDDEN), welfare().packs[0].remainingTimes]).toEqual([60, undefined, -1]);
  const jade = count(Item.Jade);
  // Nothing is due yet, so this claim must bring nothing; the jade difference of 0 below covers
  // it.
  await claim();
  await buy(DAILY);
  const dots = [WelfarePackagePanel.checkShowRedPoint()];
  // One short of the 60 needed, so the single box opened below makes the pack free.
  playing.server.step(playing.me.id, ({ player }) => {
    player.activities[WELFARE].records[BOXES] = 59;
  });
  await playing.gm('give 4 10');
  GameModules.BoxLayerModel.sendOpenBox(1);
  await playing.pass(1);
  dots.push(WelfarePackagePanel.checkShowRedPoint());
  expect([pack(BOXES)?.isfree, count(Item.Jade) - jade, dots]).toEqual([true, 0, [false, true]]);
  // Followed by the same request without a wait. The reward may come only once, 30 jade and one
  // purchase, and the box count starts over.
  GameModules.ActivityModel.sendActivityOperate(WELFARE, 0, -1, 0);
  await claim();
  expect([pack(BOXES)?.buyRecord, count(Item.Jade) - jade, pack(BOXES)?.remainingTimes]).toEqual([1, 30, 60]);
  await buy(BOXES);
  expect(pack(BOXES)?.buyRecord, 'the daily limit is reached').toBe(1);
  const rows = records(GameModules.Config.ActivityShopConfig![WELFARE]);
  const row = rows.find(({ shopId }) => shopId === BOXES)!;
  const { limitType } = row;
  row.limitType = 0;
  // Changes the client's data directly: the pack is free again by its boxes, but its one purchase
  // is used up, so no dot may appear.
  welfare().records[BOXES] = 60;
  expect([pack(BOXES)?.isfree, WelfarePackagePanel.checkShowRedPoint()], 'free only within the limit').toEqual([
    true,
    false,
  ]);
  row.limitType = limitType;
  // Makes another pack free and leaves it unclaimed, so that ending the activity has something to
  // send.
  playing.server.step(playing.me.id, ({ player }) => {
    player.activities[WELFARE].records[FEATHERS] = 300;
  });
  await playing.gm(`event ${WELFARE} off`);
  await playing.pass(2);
  const letters = playing.me.mail.letters.filter(({ title }) => title === '福利礼包');
  expect(letters, 'unclaimed free packs are sent by letter').toHaveLength(1);
});

test('a double tap on a pack pays once, and a refusal allows another try', async () => {
  await playing.gm('give 1 1000');
  await playing.pass(1);
  const jade = count(Item.Jade);
  playing.server.trouble = { buy: 'refused' };
  await buy(STALL);
  playing.server.trouble = {};
  // Two requests without a wait between them cost 90 only once. The later purchase, made after the
  // wait, brings the total to 180.
  buyPack(STALL);
  await buy(STALL);
  expect(jade - count(Item.Jade)).toBe(90);
  await buy(STALL);
  expect(jade - count(Item.Jade)).toBe(180);
});

test('a lucky purchase doubles goods and points', async () => {
  const jade = count(Item.Jade);
  await buy(SMALL);
  expect([count(Item.Jade) - jade, lucky().score, lucky().record]).toEqual([80, 2, 0]);
  // Lies below the 8 % chance, so the pack gives 160 jade instead of 80, and 12 points, twice the
  // usual 6.
  roll = 0.07;
  await buy(SMALL);
  expect([count(Item.Jade) - jade, lucky().score, lucky().record], 'at level 2 the chance is 8 %').toEqual([
    240, 2, 12,
  ]);
  roll = 0.99;
  await buy(FREE);
  // The limit is already used up, so the record stays at 1 and the points at 12 + 1 = 13.
  await buy(FREE);
  expect([lucky().getBuyRecordCount(FREE), lucky().record]).toEqual([1, 13]);
});
