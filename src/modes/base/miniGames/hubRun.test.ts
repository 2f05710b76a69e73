/*
 * Plays single runs of `HubRun` with a mocked window, advert model and question popup, while
 * `frame.advance` moves the clock by hand. Questions and the revival window never appear; the
 * tests fetch the callbacks from the recorded calls and run them as the player's choice. Mocks and
 * frame clock are shared, so each test starts with cleared mocks and a started run, and closes
 * that run at its end to take its tick off the clock.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { frame } from '../../../engine';
import { isGameRunning } from '../../../ui/interruptions';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { HubRun } from './HubRun';

registry.add({ SynthTowerDyingView: class {} });

const asked = vi.spyOn(UserWarn.ins(), 'showWarnLabel').mockImplementation(() => {});
/**
 * Argument 0 is the question itself, 1 the confirming button and 2 the declining one.
 */
const answer = (which: 1 | 2): void => (asked.mock.lastCall![which] as { func(): void }).func();
/**
 * The result must be truthy, because `offerRevive` gives up at once when no window opens.
 */
const offered = vi.fn(() => ({}));
const showRewardAd = vi.fn();
const hasAdverts = vi.fn(() => true);
const close = vi.fn();
const takeBack = vi.spyOn(UserWarn.ins(), 'takeBack').mockImplementation(() => {});
const ViewManager = { open: offered, close, isShow: () => true, isCovered: () => false };
Object.assign(GameModules, { AdModel: { showRewardAd, hasAdverts }, ViewManager });

const step = vi.fn();
const report = vi.fn();
const CloseSelf = vi.fn();
let run: HubRun;

beforeEach(() => {
  for (const mock of [step, report, CloseSelf, asked, offered, showRewardAd, close, takeBack]) mock.mockClear();
  run = new HubRun({ window: { CloseSelf } as unknown as BaseEuiView, stepMs: 20, step, report });
  run.start();
});

test('the game advances in equal steps, and pauses while at least one reason to pause exists', () => {
  // 50 ms give two steps of 20; the remaining 10 stay in `rest` for later frames.
  frame.advance(50, 10);
  expect(step.mock.calls).toEqual([[20], [20]]);
  run.askToQuit('quit?', () => run.end(1));
  MessageCenter.ins().dispatchImmediate('APPLICATION_ON_PAUSE');
  // Declining lifts the cause 'question', but the hidden page is still a cause of its own.
  answer(2);
  frame.advance(100, 10);
  expect(step, 'the game is paused while the page is hidden').toHaveBeenCalledTimes(2);
  MessageCenter.ins().dispatchImmediate('APPLICATION_ON_RESUME');
  frame.advance(20, 10);
  expect(step.mock.calls.length).toBeGreaterThan(2);
  run.close();
  expect(isGameRunning()).toBe(false);
});

test('a run ends once, whatever else happens in the same frame', () => {
  run.askToQuit('quit?', () => run.end(0));
  run.end(7);
  run.end(8);
  // The quit callback is dropped here, since the state is no longer 'running'.
  answer(1);
  run.offerRevive({ advert: 1, text: '', revived: () => run.end(9), over: () => run.end(10) });
  expect(report.mock.calls.map(([score]) => score)).toEqual([7]);
  // Without the reason 'refused' a failure does not count towards the two refusals that close the
  // window.
  report.mock.lastCall![1]();
  answer(1);
  expect(
    report.mock.calls.map(([score]) => score),
    'a result without a reply is sent again',
  ).toEqual([7, 7]);
  report.mock.lastCall![1]();
  answer(2);
  expect(CloseSelf).toHaveBeenCalledOnce();
  run.close();
});

test('a run allows one revival, and a refused advert ends it', () => {
  const [revived, over] = [vi.fn(), vi.fn()];
  const offer = { advert: 5, text: '', revived, over };
  run.offerRevive(offer);
  expect(run.isRunning).toBe(false);
  const [, watch, giveUp] = offered.mock.lastCall as unknown as [string, () => void, () => void];
  watch();
  const [advert, granted, refused] = showRewardAd.mock.lastCall!;
  // The first answer lifts the cause 'revive'. The two after it no longer find that cause and do
  // nothing.
  granted(null);
  refused(6);
  giveUp();
  expect([advert, revived.mock.calls.length, over.mock.calls.length, run.isRunning]).toEqual([5, 1, 0, true]);
  run.offerRevive(offer);
  expect([offered.mock.calls.length, over.mock.calls.length]).toEqual([1, 1]);
  run.close();
});

test('a host without adverts offers no revival', () => {
  hasAdverts.mockReturnValueOnce(false);
  const over = vi.fn();
  run.offerRevive({ advert: 5, text: '', revived: () => {}, over });
  expect([offered.mock.calls.length, over.mock.calls.length]).toEqual([0, 1]);
  run.close();
});

test('an offer of a revival and the question of the return button end with their run', () => {
  // Earlier runs left calls of `takeBack` waiting for the next frame. They must fire before the
  // mock is cleared, or they would be counted below.
  frame.advance(20);
  takeBack.mockClear();
  run.askToQuit('quit?', () => run.end(0));
  run.offerRevive({ advert: 5, text: '', revived: () => {}, over: () => {} });
  // Closes the revival window at once, but takes back the question one frame later.
  run.end(7);
  frame.advance(20);
  expect([close.mock.calls.length, takeBack.mock.calls]).toEqual([1, [['quit?']]]);
  run.close();
});
