/*
 * Plays the puzzle event through its real windows against a simulated server: tasks are finished
 * on the server, taps and requests go out from the client, and the results are read from the
 * client's data, items and letters. The tests share one player and one running event, so their
 * order matters. The first one leaves pieces 1 to 3 claimed, and the last one lets the event
 * expire. Time moves only when a test asks for it, which is why a wait follows the requests.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { CommonRewardPreviewPop } from '../../ui/popups/bubbles/CommonRewardPreviewPop';
import { TaskStatus } from '../../ui/tasks/rules';
import { tap } from '../../ui/testStage';
import { ActivityModel } from '../base';
import { ActivityPuzzleData } from './ActivityPuzzleData';
import { PuzzleDetailPanel, type PuzzleGiftCell, PuzzlePanel, type PuzzleTaskCell } from './PuzzlePanel';

/**
 * The config tables and the server's task lists are both looked up with this id.
 */
const EVENT = 2501;
const DAY = 86_400_000;
let playing: Playing;
const data = () => ActivityPuzzleData.getActivityData()!;
const has = (item: number) => GameModules.ItemModel.GetItemCount(item);
const panel = () => GameModules.ViewManager.getView(PuzzlePanel)!;
const pieces = () => panel().taskList.children as unknown as PuzzleTaskCell[];
/**
 * First gift beside the picture, the one that the first test unlocks with pieces 1 to 3.
 */
const rowGift = () => panel().rightList.children[0] as unknown as PuzzleGiftCell;
/** Finishes the tasks of some pieces. */
const finish = async (...numbers: number[]) => {
  // Changes the server's own tasks and pushes them, so the client learns of the progress as it
  // would in play. Piece numbers start at 1 but the array at 0: piece 3 is tasks[2].
  playing.server.step(playing.me.id, ({ player, push }) => {
    const tasks = player.tasks[ActivityModel.getActivityTaskType(EVENT)];
    for (const number of numbers) {
      Object.assign(tasks[number - 1], { status: TaskStatus.Done, progress: 9999 });
      push('task', { task: tasks[number - 1] });
    }
  });
  await playing.pass(0.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  for (const word of ['level 9', `event ${EVENT} on 3`]) await playing.gm(word);
  await playing.pass(2);
  // Windows that opened by themselves during the start would otherwise still be there when the
  // tests begin to tap.
  GameModules.ViewManager.closeAll();
});

test('claiming a task lights up its piece, and a row of pieces unlocks a gift once', async () => {
  GameModules.ViewManager.open(PuzzlePanel);
  await playing.pass(1);
  expect(data().isShowRedPoint()).toBe(false);
  await finish(1, 2, 3);
  tap(pieces()[0]);
  await playing.pass(0.5);
  tap(GameModules.ViewManager.getView(PuzzleDetailPanel)!.sureBtn);
  await playing.pass(1);
  expect([pieces()[0].currentState, GameModules.ViewManager.isShow(PuzzleDetailPanel)]).toEqual(['complete', false]);

  // With two of three pieces the gift stays locked.
  const jade = has(Item.Jade);
  // Asks for gift 1 while pieces 2 and 3 are finished but not yet claimed. The server must refuse,
  // so the jade count below stays the same.
  GameModules.ActivityModel.sendActivityOperate(EVENT, 0, 1, 0);
  const rest = [2, 3].map((number) => data().taskOf(number)!.id);
  GameModules.TaskModel.sendTaskReward(rest, ActivityModel.getActivityTaskType(EVENT));
  await playing.pass(1);
  // Claiming the last pieces turns the gift from locked to claimable, but doesn't hand it out.
  expect([has(Item.Jade), data().getRewardState(1), data().isShowRedPoint()]).toEqual([jade, TaskStatus.Done, true]);
  // Both calls happen before any time passes, so the second can't know the result of the first.
  // The gift of 60 jade must still arrive once, not as 120.
  for (let i = 0; i < 2; i++) rowGift().open();
  await playing.pass(1);
  expect([has(Item.Jade) - jade, data().getRewardState(1), data().isShowRedPoint()]).toEqual([
    60,
    TaskStatus.Rewarded,
    false,
  ]);
});

test('the task of a piece names its payment in yuan, like its progress', async () => {
  // Works on a copy of the task, so the shared config keeps its values. The required 3000 has to
  // appear as 30 in the description and in the bar, that is, divided by 100.
  const row = { ...GameModules.Config.TaskConfig![data().getConfig()![9]!.questId]!, activeId: 202, taskValue1: 3000 };
  const detail = GameModules.ViewManager.open(PuzzleDetailPanel, row, EVENT, 9)!;
  await playing.pass(0.5);
  expect([detail.descLab.text, detail.barLab.text]).toEqual(['打开30个宝箱', '0/30']);
  detail.CloseSelf();
});

test('a picture with four rows and columns fits into its frame, and all nine gifts can be tapped', async () => {
  const config = GameModules.Config as Record<string, Record<number, Record<number, object>>>;
  const { Activity25Config: pieceRows, Activity25RewardConfig: giftRows } = config;
  const [pieces3, gifts7] = [pieceRows[EVENT], giftRows[EVENT]];
  // Fills 16 pieces by repeating the nine existing ones: piece 9 is followed by a copy of piece 1
  // as number 10. Each is a new object under the same event id, and the original tables are kept
  // for the end of the test.
  pieceRows[EVENT] = Object.fromEntries(Array.from({ length: 16 }, (_, i) => [i + 1, { ...pieces3[(i % 9) + 1] }]));
  // Gifts 4 and 8 are copies of their neighbours, which gives the larger picture one gift for each
  // row and column.
  giftRows[EVENT] = { ...gifts7, 4: { ...gifts7[3], rewardId: 4 }, 8: { ...gifts7[7], rewardId: 8 } };
  GameModules.ViewManager.closeAll();
  const { taskList, rightList, downList, keyGift } = GameModules.ViewManager.open(PuzzlePanel)!;
  await playing.pass(1);
  const shown = vi.spyOn(CommonRewardPreviewPop, 'show').mockImplementation(() => null as never);
  const gifts = [...rightList.children, ...downList.children, keyGift] as PuzzleGiftCell[];
  for (const gift of gifts) {
    tap(gift);
    await playing.pass(0.3);
  }
  // Compares the cells in tapping order, so a gift hidden under another one or reacting twice
  // would show up.
  expect(shown.mock.calls.map(([, cell]) => cell)).toEqual(gifts);
  expect([taskList.width * taskList.scaleX, taskList.height * taskList.scaleY].map(Math.round)).toEqual([444, 444]);
  shown.mockRestore();
  // The last test reads the same tables and needs the original pieces and gifts back.
  [pieceRows[EVENT], giftRows[EVENT]] = [pieces3, gifts7];
  GameModules.ViewManager.closeAll();
});

test('unclaimed rewards are sent by letter, also a gift that they complete', async () => {
  await finish(4, 5, 6);
  const row = GameModules.Config.TaskConfig![data().getConfig()![4]!.questId]!;
  GameModules.ViewManager.open(PuzzleDetailPanel, row, EVENT, 4);
  // The event was started for three days, so five days later it is over. The open window has to
  // close by itself.
  playing.server.advance(5 * DAY);
  await playing.pass(2);
  expect(GameModules.ViewManager.isShow(PuzzleDetailPanel)).toBe(false);
  const letters = playing.me.mail.letters.filter(({ title }) => title === '山河拼图');
  const goods = Object.fromEntries(
    letters.flatMap(({ rewardData }) => rewardData!.map(({ id, count }) => [id, count])),
  );
  expect([letters.length, goods[Item.Jade], goods[Item.BoxKey]]).toEqual([1, 80, 90]);
});
