/*
 * Plays the season through its windows, with taps on a test stage and a sandbox server behind
 * them. Windows, shown rewards and server trouble are reset before each test, but the event, the
 * items and the clock are not, so later tests build on the draws and days of earlier ones. The
 * pauses are chosen to land before, during or after the animations and belong to what is tested.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { runById, tell } from '../../../sandbox/activity/runs';
import { give } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import type { DisplayObject } from '../../engine';
import { GetRewardView } from '../../ui/popups';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { ActivitySeasonalWeekRewardData } from './ActivitySeasonalWeekRewardData';
import { DEW } from './rows';
import { SeasonalActivitiesMainWin } from './SeasonalActivitiesMainWin';
import { SeasonalLuckDrawPanel } from './SeasonalLuckDrawPanel';
import { SeasonalTurntableRewardsPanel } from './SeasonalTurntableRewardsPanel';
import { SeasonalWeekReward } from './SeasonalWeekReward';

const DAY = 86_400_000;
const PETAL = 204;
/** Rewards of the spring season. */
const [FRAME, JADE] = [101, 103];
let playing: Playing;
const pass = (seconds: number): Promise<void> => playing.pass(seconds);
const data = (): ActivitySeasonalLuckDrawData => ActivitySeasonalLuckDrawData.getActivityData()!;
const open = <View>(type: new () => View): View => GameModules.ViewManager.open(type as never) as View;
/**
 * Number of reward popups since the start of the test, as the stack is emptied before each one.
 */
const rewards = (): number => GetRewardView.viewStack.length;
const own = async (id: number, count: number): Promise<void> => {
  playing.server.step(playing.me.id, (context) => give(context, [{ id, count }]));
  await pass(0.4);
};

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 20');
  for (const event of ['4601 on 14', '4701 on 14', '4801 on 16']) await playing.gm(`event ${event}`);
  await pass(2);
  await own(DEW, 100);
});
beforeEach(() => {
  playing.server.trouble = {};
  GetRewardView.viewStack.length = 0;
  GameModules.ViewManager.closeAll();
});

test('a double tap draws once, and a refusal allows the next tap', async () => {
  const view = open(SeasonalLuckDrawPanel);
  await pass(1);
  tap(view.budGr, { x: 120, y: 60 });
  expect(view.mutterGr.visible, 'the bud reacts to a touch').toBe(true);
  // The first tap is refused and must not lock the buttons.
  playing.server.trouble = { activityOperate: 'refused' };
  tap(view.oneBtn);
  await pass(0.5);
  playing.server.trouble = {};
  // Only this tap counts: the next one comes before the answer, and the one half a second later
  // while the flower still opens. So the record is 10, which is worth one petal.
  tap(view.tenBtn);
  tap(view.oneBtn);
  await pass(0.5);
  tap(view.oneBtn);
  await pass(4);
  expect([data().record, view.fragmentLayer.getShowCount()]).toEqual([10, 1]);
});

test('a player who leaves while the flower opens still sees his rewards', async () => {
  const view = open(SeasonalLuckDrawPanel);
  await pass(1);
  tap(view.oneBtn);
  // Late enough for the server's answer, but too early for the reward popup; closing the window
  // must then bring it up.
  await pass(0.7);
  expect([data().record, rewards()]).toEqual([11, 0]);
  view.CloseSelf();
  await pass(0.5);
  expect(rewards()).toBe(1);
  data().sendDrawRequest(false);
  await pass(0.7);
  expect(rewards(), 'the reward is also shown if the window was not open').toBe(2);
  const again = open(SeasonalLuckDrawPanel);
  await pass(1);
  const { id, startTime, endTime, extra, record } = data();
  const news = { id, startTime, endTime, extra, record: record + 1 };
  // Feeds in the update of a draw that the server never made, so that the window can be closed in
  // the same frame. The record is put back afterwards.
  data().updateActvityData(news, { data: news, rewardInfo: { items: [{ id: DEW, count: 1 }] } });
  again.CloseSelf();
  data().record = record;
  await pass(0.5);
  expect(rewards(), 'and if he leaves in the same frame').toBe(3);
});

test('a complete flower turns the wheel, and one reward is claimed once', async () => {
  // Three petals are enough, because the ten draws of the first test have already given one.
  await own(PETAL, 3);
  const view = open(SeasonalLuckDrawPanel);
  await pass(1);
  tap(view.oneBtn);
  await pass(4);
  expect(isOpen('SeasonalTurntablePanel')).toBe(true);
  await pass(6);
  expect([isOpen('SeasonalTurntablePanel'), isOpen('SeasonalTurntableRewardsPanel')]).toEqual([false, true]);
  const choice = open(SeasonalTurntableRewardsPanel);
  await pass(0.5);
  playing.server.step(playing.me.id, (context) => {
    const run = runById(context, data().id)!;
    // A fixed offer replaces the random one, so that the list entry with index 1 is known to be
    // the frame.
    run.progress.recordList = [JADE, FRAME];
    tell(run);
  });
  await pass(0.5);
  // Nothing is selected yet, so this tap must not claim anything.
  tap(choice.receiveBtn);
  await pass(0.5);
  expect(data().isHaveToBeSelectedRewards(), 'the player must select a reward first').toBe(true);
  tap(choice.list.getElementAt(1) as DisplayObject);
  await pass(0.3);
  // The second tap follows before the answer and must not lead to a second popup.
  tap(choice.receiveBtn);
  tap(choice.receiveBtn);
  await pass(1);
  expect([data().isHaveToBeSelectedRewards(), rewards(), isOpen('SeasonalTurntableRewardsPanel')]).toEqual([
    false,
    1,
    false,
  ]);
});

test('the strip of days shows the next reward after each claim', async () => {
  // Six days later there are enough open days for the five claims below. The list starts at the
  // left and must have scrolled by the end.
  playing.server.advance(6 * DAY);
  const { weekReward } = open(SeasonalActivitiesMainWin);
  await pass(1);
  const before = weekReward.list.scrollH;
  for (let day = 1; day < 6; day++) {
    ActivitySeasonalWeekRewardData.getActivityData()!.sendWeekReward();
    await pass(0.5);
  }
  expect([before, weekReward.list.scrollH > 0]).toEqual([0, true]);
});

test('the end of the event closes the garden but not the shop', async () => {
  const hub = open(SeasonalActivitiesMainWin);
  const view = open(SeasonalLuckDrawPanel);
  await pass(1);
  // Together with the six days of the previous test, 13 of the 14 days are over.
  playing.server.advance(7 * DAY);
  await pass(1);
  const left = data().getActivityTimeRemaining();
  // Stops one second before the end, so the draw is tapped while the event still runs and the end
  // falls into its animation.
  playing.server.advance(left - 1000);
  await pass(0.5);
  tap(view.oneBtn);
  await pass(3);
  expect([isOpen('SeasonalLuckDrawPanel'), isOpen('SeasonalActivitiesMainWin')]).toEqual([false, true]);
  expect([hub.labTip1.visible, hub.timeGroup.visible]).toEqual([true, false]);
  const entries = Array.from({ length: 4 }, (_, i) => hub.entryList.dataProvider!.getItemAt(i) as { isOpen: boolean });
  // Of the four entries only the last one stays open after the end of the draws.
  expect(entries.map((entry) => entry.isOpen)).toEqual([false, false, false, true]);
  expect([hub.weekReward.visible, SeasonalWeekReward.checkShowRedPoint()]).toEqual([false, false]);
});
