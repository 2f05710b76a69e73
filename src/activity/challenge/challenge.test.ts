import { expect, test } from 'vitest';
import { startPlaying } from '../../../sandbox/playing';
import { GameModules } from '../../core/modules/GameModules';
import type { WindowTabBarItem } from '../../ui/window/WindowTabBarItem';
import { ActivityChallengeRankData, ChallengeRankMainView } from './ChallengeRankMainView';

const [RACE, KEY, JADE] = [1401, 4, 1];
const DAY = 86_400_000;

test('levels count for tasks and ranking; what was not taken comes by letter with the reward of the place', async () => {
  const playing = await startPlaying();
  const { ViewManager: views } = GameModules;
  for (const line of ['level 6', 'chapter 51', `event ${RACE} on 4`]) await playing.gm(line);
  await playing.pass(2);
  for (let times = 0; times < 20; times++) {
    views.closeAllPopUp();
    await playing.pass(0.3);
  }
  const data = ActivityChallengeRankData.getFirstData()!;
  const win = views.open(ChallengeRankMainView)!;
  await playing.pass(1);
  const [first] = win.commonWin.childrenTabBar!.children;
  const dot = () => (first as WindowTabBarItem).redPoint.visible;
  expect([data.getActivityRecord(), dot()]).toEqual([50, true]);
  data.requestRecieveTaskRewards();
  await playing.pass(1);
  expect(dot()).toBe(false);

  // One more is done, and never taken.
  Object.assign(playing.me.tasks[data.taskType][0], { status: 20 });
  playing.server.advance(6 * DAY);
  await playing.pass(3);
  const letters = playing.me.mail.letters.map(({ rewardData }) => rewardData);
  expect(letters).toContainEqual([{ id: KEY, count: 30 }]);
  expect(letters).toContainEqual(expect.arrayContaining([{ id: JADE, count: 1200 }]));
});
