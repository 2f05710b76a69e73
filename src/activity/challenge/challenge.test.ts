/*
 * Plays the challenge event against a simulated server with one prepared player. The single test
 * opens the window, claims the tasks, then lets the event run out and reads the letters, so each
 * step builds on the state left by the one before.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import type { WindowTabBarItem } from '../../ui/window/WindowTabBarItem';
import { ActivityChallengeRankData, ChallengeRankMainView, type ChallengeRankTaskView } from './ChallengeRankMainView';

const RACE = 1401;
const DAY = 86_400_000;

let playing: Playing;

beforeAll(async () => {
  playing = await startPlaying();
  for (const line of ['level 6', 'chapter 51', `event ${RACE} on 4`]) await playing.gm(line);
  await playing.pass(2);
});

test('passed levels count for tasks and ranking; unclaimed rewards are sent by letter together with the ranking reward', async () => {
  const data = ActivityChallengeRankData.getFirstData()!;
  // The window must name the stage one below this id, which is row 50.
  GameModules.RaidInfoModel.getChapterInfo().id = 51;
  const win = GameModules.ViewManager.open(ChallengeRankMainView)!;
  await playing.pass(1);
  const [first] = win.commonWin.childrenTabBar!.children;
  const dot = () => (first as WindowTabBarItem).redPoint.visible;
  expect([data.getActivityRecord(), dot()]).toEqual([50, true]);
  const page = win.getSubViewByIndex(0) as ChallengeRankTaskView;
  expect(page.levelLab.text).toBe('已通过：5-10 登峰');
  data.requestRecieveTaskRewards();
  await playing.pass(1);
  // Claiming leaves no task with an open reward, so the dot has to go out.
  expect(dot()).toBe(false);

  // One more task is finished, but its reward is not claimed.
  Object.assign(playing.me.tasks[data.taskType][0], { status: 20 });
  // Six days take the event past its end, when the letters are sent.
  playing.server.advance(6 * DAY);
  await playing.pass(3);
  const letters = playing.me.mail.letters.map(({ rewardData }) => rewardData);
  // This letter must hold exactly one reward, while the next check allows others beside the jade.
  expect(letters).toContainEqual([{ id: Item.BoxKey, count: 30 }]);
  expect(letters).toContainEqual(expect.arrayContaining([{ id: Item.Jade, count: 1200 }]));
});
