/*
 * Checks the rules of the wheel with small tables, then plays one event from the first spin to its
 * end. The later tests build on each other: the window stays open from the second to the third,
 * and used spins and payments add up, so their order matters.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GetRewardView } from '../../ui/popups';
import { tap } from '../../ui/testStage';
import { openWindow } from '../../ui/windows';
import { ActivityLuckytableData } from './ActivityLuckytableData';
import { LuckyTurntableView } from './LuckyTurntableView';
import { money } from './money';
import { spinsLeft, toNextSpin, wheelAt } from './rules';

const [EVENT, SIX_YUAN] = [2801, 2_000_001];
let playing: Playing;
const data = (): ActivityLuckytableData => ActivityLuckytableData.getActivityData()!;
const jade = (): number => GameModules.ItemModel.GetItemCount(Item.Jade);
const view = (): LuckyTurntableView | undefined => GameModules.ViewManager.getView(LuckyTurntableView);
const open = async (): Promise<void> => {
  openWindow('LuckyTurntableView');
  await playing.pass(1);
};
const closeRewards = async (): Promise<void> => {
  GameModules.ViewManager.getView(GetRewardView)?.CloseSelf();
  await playing.pass(0.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 5`);
  await playing.gm(`give ${Item.Jade} 5000`);
  await playing.pass(2);
});
beforeEach(() => {
  playing.server.trouble = {};
});

test('payments give spins with their own wheels, and the last wheel stays', () => {
  const steps = [
    { from: 0, value: 0, times: 1 },
    { from: 100, value: 100, times: 2 },
    { from: 300, value: 300, times: 3 },
  ];
  // With 150 paid, the steps at 0 and 100 give 1 + 2 spins, less one used makes 2, and 150 are
  // missing to the step at 300. Beyond the last step the result is -1.
  expect([spinsLeft(steps, 150, 1), toNextSpin(steps, 150), toNextSpin(steps, 300)]).toEqual([2, 150, -1]);
  const wheels = [1, 2, 3].map((turn) => ({ turn, cost: { id: Item.Jade, count: 1 }, rewards: [] }));
  expect([1, 3, 4, 9].map((turn) => wheelAt(wheels, turn)?.turn)).toEqual([1, 3, 3, 3]);
  const { inChina } = AppInfo;
  AppInfo.inChina = false;
  expect(money(600)).toBe('6美元');
  AppInfo.inChina = inChina;
});

test('the wheel stops at the prize and shows it once', async () => {
  await open();
  const told = vi.spyOn(GetRewardView, 'Open');
  const { cost, rewards } = data().wheel!;
  const before = jade();
  tap(view()!.spinGroup);
  // Only one spin may come of the two taps, as `record` shows below.
  tap(view()!.spinGroup);
  await playing.pass(0.6);
  // The stock is now before - cost + prize, so adding the cost back leaves the prize, whose count
  // then identifies the field.
  const won = jade() - before + cost.count;
  const place = rewards.findIndex(({ count }) => count === won);
  expect([place >= 0, data().record, view()!.currencyItem.countLabel.text]).toEqual([
    true,
    1,
    String(before - cost.count),
  ]);
  // After 5.6 seconds the wheel still turns, for 8 seconds in all, and the reward must stay
  // hidden. Four more seconds go past the turn and the half-second rest.
  await playing.pass(5);
  expect(told).not.toHaveBeenCalled();
  await playing.pass(4);
  expect([told.mock.calls.length, Math.round(view()!.wheelGroup.rotation - 45 * place) % 360]).toEqual([1, 0]);
  await closeRewards();
  tap(view()!.spinGroup);
  await playing.pass(0.6);
  expect([data().record, data().getLastTimes()], 'each spin requires a payment').toEqual([1, 0]);
});

test('a payment gives a spin; a refusal or a missing answer allows the next one; a player who leaves still sees his rewards', async () => {
  GameModules.RechargeModel.sendRecharge(SIX_YUAN);
  await playing.pass(2);
  await closeRewards();
  expect([data().score, data().getLastTimes()]).toEqual([6, 1]);
  const before = jade();
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    tap(view()!.spinGroup);
    // Long enough for a request without an answer to be given up, so that the next tap can send
    // again.
    await playing.pass(16);
  }
  expect([jade() - before, data().record]).toEqual([0, 1]);
  playing.server.trouble = {};
  const told = vi.spyOn(GetRewardView, 'Open');
  // The method was already spied on in the test before, so its earlier calls are dropped.
  told.mockClear();
  tap(view()!.spinGroup);
  await playing.pass(0.6);
  // Closing in mid-turn must show the reward within half a second instead of after the full turn.
  view()!.CloseSelf();
  await playing.pass(0.5);
  expect([data().record, told.mock.calls.length]).toEqual([2, 1]);
  await closeRewards();
});

test('rewards of unused spins are sent by letter', async () => {
  GameModules.RechargeModel.sendRecharge(SIX_YUAN + 1);
  await playing.pass(2);
  await closeRewards();
  expect(data().getLastTimes()).toBe(1);
  const { cost, rewards } = data().wheel!;
  const letters = playing.me.mail.letters.length;
  await playing.gm(`event ${EVENT} off`);
  await playing.pass(2);
  const [letter] = playing.me.mail.letters.slice(letters);
  // An unused spin pays its prize less its cost, so the letter must hold one of these differences.
  expect(rewards.map(({ count }) => count - cost.count)).toContain(letter.rewardData![0].count);
  expect(LuckyTurntableView.openCheck(false)).toBe(false);
});
