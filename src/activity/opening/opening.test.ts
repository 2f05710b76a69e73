/*
 * Plays the event against a simulated server, from the first points to the letter at its end. The
 * tests share one player and build on each other, so their order matters: the first leaves 65
 * points, the second expects exactly these, the third spends them down to 20, and the last one
 * adds 20. After an action, playing.pass lets time run so that the answer can arrive.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { buyPack } from '../../ui/shop/packs';
import { TaskStatus } from '../../ui/tasks/rules';
import { tap } from '../../ui/testStage';
import { ActivityModel } from '../base';
import { ActivityCarnivalData } from './ActivityCarnivalData';
import { OpeningCelebrationExchangePanel } from './OpeningCelebrationExchange';
import { OpeningCelebrationMain } from './OpeningCelebrationMain';
import { OpeningCelebrationScoreProgress } from './OpeningCelebrationScoreProgress';
import { OpeningCelebrationShop } from './OpeningCelebrationShop';

const DAY = 86_400_000;
const EVENT = 501;
const [SILK, KEYS] = [2, 7];
/**
 * Ids run on by three per day: gift(2) is 11005004 and gift(2, 2) is 11005006.
 */
const gift = (day: number, place = 0): number => 11_005_001 + 3 * (day - 1) + place;

let playing: Playing;
const data = () => ActivityCarnivalData.getActivityData()!;
const list = ActivityModel.getActivityTaskType(EVENT);
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const kept = () => playing.me.activities[EVENT];
const exchange = async (index: number, many = 1): Promise<void> => {
  data().sendExchangeReward(EVENT, index, many);
  await playing.pass(1);
};

/** Finishes the first `many` tasks without claiming their rewards. */
async function finish(many: number): Promise<void> {
  const done = playing.me.tasks[list].slice(0, many);
  playing.server.step(playing.me.id, ({ player, push }) => {
    for (const task of player.tasks[list].slice(0, many)) {
      task.status = TaskStatus.Done;
      push('task', { task });
    }
  });
  // slice returns fewer entries if the list is too short, and this check makes that fail.
  expect(done).toHaveLength(many);
  await playing.pass(0.5);
}

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 9');
  await playing.pass(1);
});

test('points of tasks still count for rewards after they were spent', async () => {
  await finish(4);
  GameModules.TaskModel.sendAllTaskRewardByActivityId(EVENT);
  await playing.pass(0.5);
  expect([data().score, data().record]).toEqual([35, 35]);
  expect(OpeningCelebrationScoreProgress.checkShowRedPoint()).toBe(false);
  // Sets the two counters apart: 130 points earned, of which the 35 from the tasks count as spent.
  playing.server.step(playing.me.id, ({ player }) => {
    Object.assign(player.activities[EVENT], { score: 130, record: 95 });
  });
  const keys = count(Item.BoxKey);
  await exchange(KEYS, 2);
  // Two exchanges at 15 points take 30 of 95 and leave 65, while the total stays at 130. Each
  // brings 30 keys.
  expect([data().score, data().record, data().getExchangeCount(KEYS), count(Item.BoxKey) - keys]).toEqual([
    130, 65, 2, 60,
  ]);
  expect(OpeningCelebrationScoreProgress.checkShowRedPoint()).toBe(true);
  // A double tap, and a reward that is not reached.
  data().sendOpeningCelebrationReward(1, 40);
  // No time has passed, so recordList still lacks place 1 and the check in the method does not
  // stop the second call.
  data().sendOpeningCelebrationReward(1, 40);
  await playing.pass(0.5);
  data().sendOpeningCelebrationReward(3, 220);
  await playing.pass(0.5);
  // Place 1 is listed once and brought 60 keys on top of the 60 exchanged. Place 3 needs 220
  // points, so with 130 the method returns early.
  expect([kept().recordList, count(Item.BoxKey) - keys]).toEqual([[1], 120]);
});

test('an exchange is refused if the points are not sufficient, whatever the client requests', async () => {
  await exchange(SILK, 2);
  expect(data().record, 'two items would cost 120 points').toBe(65);
  // These requests bypass the checks in sendExchangeReward, so only the server can refuse them.
  for (const [index, many] of [
    [SILK, 2],
    [SILK, 0],
    [SILK, -1],
    [99, 1],
  ])
    GameModules.ActivityModel.sendActivityOperate(EVENT, 0, index, many);
  await playing.pass(1);
  expect([kept().record, kept().records]).toEqual([65, { [KEYS]: 2 }]);
});

test('the dialog limits the amount by the points, and closes after the answer', async () => {
  // Earlier reward windows cover the dialog.
  GameModules.ViewManager.closeAll();
  const dialog = GameModules.ViewManager.open(OpeningCelebrationExchangePanel, EVENT, KEYS)!;
  await playing.pass(0.5);
  expect(dialog.numInput.maxNum, '65 points are enough for 4 items at 15 points').toBe(4);
  // A refusal runs release without the callback: the dialog stays open, and the next tap is not
  // ignored as busy.
  playing.server.trouble = { activityOperate: 'refused' };
  tap(dialog.buyBtn);
  await playing.pass(1);
  playing.server.trouble = {};
  expect(GameModules.ViewManager.isShow(OpeningCelebrationExchangePanel)).toBe(true);
  dialog.numInput.nowNum = 3;
  tap(dialog.buyBtn);
  await playing.pass(1);
  expect([data().record, GameModules.ViewManager.isShow(OpeningCelebrationExchangePanel)]).toEqual([20, false]);
});

test('each day unlocks its gifts, which glow until the player opens the page', async () => {
  GameModules.ViewManager.closeAll();
  const main = GameModules.ViewManager.open(OpeningCelebrationMain, 2)!;
  await playing.pass(1);
  const shop = main.getSubViewByIndex(2) as OpeningCelebrationShop;
  // Looks only at the tab of day 1, so false means that another day is selected.
  const chosen = () => (shop.dayList.dataProvider!.getItemAt(0) as { isChosen: boolean }).isChosen;
  const choose = (day: number) => tap(shop.dayList.getElementAt(day - 1)!);
  // Day 2 is still locked: the tap changes nothing, and the purchase is not counted.
  choose(2);
  buyPack(gift(2));
  await playing.pass(1.5);
  expect([chosen(), data().getBuyRecordCount(gift(2)), OpeningCelebrationShop.checkShowRedPoint()]).toEqual([
    true,
    0,
    false,
  ]);
  // Day 2 opens now and glows until choose(2) stores that it was viewed.
  playing.server.advance(DAY);
  await playing.pass(2);
  expect(OpeningCelebrationShop.checkShowRedPoint()).toBe(true);
  choose(2);
  buyPack(gift(2));
  await playing.pass(1.5);
  expect([chosen(), data().getBuyRecordCount(gift(2)), OpeningCelebrationShop.checkShowRedPoint()]).toEqual([
    false,
    1,
    false,
  ]);
  // After the last item of the day the first page with remaining items is shown.
  for (const place of [1, 1, 1, 2]) {
    await playing.gm('give 1 1000');
    buyPack(gift(2, place));
    await playing.pass(1.6);
  }
  // Day 2 has nothing left, so draw has moved back to day 1, which still has packs.
  expect([data().isSoldOut(2), chosen()]).toEqual([true, true]);
  // One round for each of the five purchases on day 2, whose reward windows may cover the tabs.
  for (let rewards = 0; rewards < 5; rewards++) {
    GameModules.ViewManager.close(GetRewardView);
    await playing.pass(0.5);
  }
  choose(2);
  await playing.gm('give 1 1');
  await playing.pass(1);
  // Day 2 was picked by hand after it sold out, so an update must not move the selection.
  expect(chosen(), 'a sold-out day stays selected when items arrive').toBe(false);
});

test('unclaimed rewards stay available on the next day and are sent by letter at the end', async () => {
  const score = kept().score;
  await finish(1);
  playing.server.advance(DAY);
  await playing.pass(2);
  // One task brings 20 points: the points to spend rise from 20 to 40.
  expect([data().score - score, data().record]).toEqual([20, 40]);
  await finish(2);
  // The event ends while two tasks are finished but not claimed.
  playing.server.advance(6 * DAY);
  await playing.pass(2);
  const letters = playing.me.mail.letters.filter(({ title }) => title === '开服庆典');
  expect(letters.map(({ rewardData }) => rewardData)).toEqual([
    [
      { id: 8, count: 5 },
      { id: Item.Gold, count: 9000 },
    ],
  ]);
  expect(GameModules.ViewManager.isShow(OpeningCelebrationMain)).toBe(false);
  playing.server.advance(3 * DAY);
  await playing.pass(2);
  // Three days later the activity's data is gone, and the count of 1 shows that no second letter
  // was sent.
  expect([kept(), playing.me.mail.letters.filter(({ title }) => title === '开服庆典').length]).toEqual([undefined, 1]);
});
