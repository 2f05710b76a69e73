/*
 * Plays through the login sign-in on a simulated server whose clock the tests advance by hand.
 * Both tests share one session and run in order: the first leaves one reward claimed and a second
 * day open, and the second test starts from there. Each claim is sent first and checked after
 * `pass` has let some time go by.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { RewardState } from '../../../ui/progress/MilestoneBar';
import { tap } from '../../../ui/testStage';
import { ActivityLoginData, WeekRewardView } from '../../signIn';
import { daysOf } from './signInWindow';

let playing: Playing;
const data = (): ActivityLoginData => ActivityLoginData.getActivityData()!;
const states = () => daysOf(data()).map(({ state }) => state);
const { Taken, Waiting, Locked } = RewardState;

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 5');
});

test('each login day gives the next reward once, and missed days cannot be made up', async () => {
  expect([states()[0], states()[1]]).toEqual([Waiting, Locked]);
  expect(WeekRewardView.checkShowRedPoint()).toBe(true);
  data().sendWeekReward();
  // Sent again before any time has passed, yet the count below must be 1, not 2.
  data().sendWeekReward();
  await playing.pass(0.6);
  expect(WeekRewardView.checkShowRedPoint()).toBe(false);
  expect([data().getWeekRewardReceiveDays(), data().canSign()]).toEqual([1, false]);
  playing.server.advance(86_400_000);
  await playing.pass(2);
  expect(states().slice(0, 3)).toEqual([Taken, Waiting, Locked]);
});

test('the button claims the reward of the day, also after a refusal', async () => {
  const view = GameModules.ViewManager.open(WeekRewardView)!;
  await playing.pass(1);
  // While refused, the claim must leave the day open, so that the same button works once the
  // trouble is cleared.
  playing.server.trouble = { activityOperate: 'refused' };
  tap(view.signBtn);
  await playing.pass(0.6);
  playing.server.trouble = {};
  expect(data().canSign()).toBe(true);
  tap(view.signBtn);
  await playing.pass(0.6);
  expect([data().getWeekRewardReceiveDays(), view.signBtn.enabled]).toEqual([2, false]);
  // Quick taps claim one open day after the other, and no message follows the last one.
  for (let day = 0; day < 2; day++) {
    playing.server.advance(86_400_000);
    await playing.pass(2);
  }
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  // Two days were added to the 2 claimed ones, so three taps claim days 3 and 4 and the last one
  // finds nothing.
  for (let taps = 0; taps < 3; taps++) data().sendWeekReward();
  await playing.pass(1);
  expect([data().getWeekRewardReceiveDays(), tips.mock.calls]).toEqual([4, []]);
  // Nine further days exceed the three rewards left, so the count must stop at 7.
  for (let day = 0; day < 9; day++) {
    playing.server.advance(86_400_000);
    await playing.pass(2);
    data().sendWeekReward();
    await playing.pass(0.6);
  }
  expect([data().getWeekRewardReceiveDays(), data().canSign()]).toEqual([7, false]);
});
