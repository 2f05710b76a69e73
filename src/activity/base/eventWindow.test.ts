/*
 * Checks the behaviour that `eventView` adds to a window, using a minimal window for activities of
 * kind 6. The tests switch events on and off on the server, let time pass, and then look at the
 * number of redraws, the taps received or whether the window is still open. They share one
 * session, so each test switches on the events it needs if an earlier one may have ended them.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { BaseActivityData } from './BaseActivityData';
import { type EventLook, eventView, eventWindow, Guard } from './eventWindow';

const [EARLIER, GIFTS, TYPE] = [600, 601, 6];

/** Test window of an activity. It counts its redraws. */
class Gifts extends eventWindow<BaseActivityData>({ type: TYPE }) {
  drawn = 0;
  /**
   * `operate` is protected, so the tests call it through this public field.
   */
  ask = (done?: () => void): boolean => this.operate(0, 0, 0, done);

  protected draw(): void {
    this.drawn++;
  }
}

let playing: Playing;
const open = (): Gifts | undefined => GameModules.ViewManager.open(Gifts as never) as Gifts | undefined;

beforeAll(async () => {
  registry.add({ Gifts });
  playing = await startPlaying();
  await playing.gm('level 16');
  await playing.gm(`event ${GIFTS} on 1`);
  await playing.pass(1.5);
});
beforeEach(() => {
  // Otherwise the failures set by one test would also hit the requests of the next.
  playing.server.trouble = {};
});

test('a window sends one request at a time; a refusal or a missing answer allows the next one', async () => {
  const view = open()!;
  let done = 0;
  const count = () => done++;
  for (const way of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: way };
    // The second call comes while the first is still pending, so it is rejected without sending
    // anything.
    expect([view.ask(count), view.ask(count)], way).toEqual([true, false]);
    // Long enough for the missing answer to time out, which frees the window for the next request
    // just as a refusal does.
    await playing.pass(20);
  }
  // `done` is still 0 because neither a refusal nor a timeout calls it.
  expect([view.ask(count), done]).toEqual([true, 0]);
  GameModules.ViewManager.close(view);
});

test('a window redraws after each change of its activity, and closes when the activity ends', async () => {
  await playing.gm(`event ${GIFTS} on 1`);
  await playing.pass(1.5);
  const view = open()!;
  const { drawn } = view;
  await playing.gm(`event ${GIFTS} on 2`);
  await playing.pass(1.5);
  expect(view.drawn).toBeGreaterThan(drawn);
  const before = view.drawn;
  // A complete list is announced by a different message than a single update, and the window has
  // to observe both.
  const list = [{ ...playing.me.activities[GIFTS], id: GIFTS }];
  playing.server.step(playing.me.id, ({ push }) => push('activities', { list }));
  await playing.pass(1);
  expect(view.drawn, 'the window is updated after a reconnection').toBeGreaterThan(before);
  const say = vi.spyOn(GameModules.UserTips, 'showTips');
  await playing.gm(`event ${GIFTS} off`);
  await playing.pass(1.5);
  // The message must appear exactly once, although several paths can close the window at the end.
  expect([view.isShow(), say.mock.calls.map(([text]) => text)]).toEqual([false, ['活动已结束']]);
  expect([Gifts.openCheck(false), open()]).toEqual([false, null]);
  // The server keeps an ended activity for one more day.
  const checkOf = (look: Partial<EventLook>) =>
    eventWindow<BaseActivityData>({ type: TYPE, guard: Guard.Known, ...look }).openCheck(false);
  // `Guard.Known` only asks whether the data exists, so the two results differ through `end`
  // alone: the default `close` rejects an ended activity.
  expect([checkOf({}), checkOf({ end: 'oneDayMore' })]).toEqual([false, true]);
  const gifts: BaseActivityData = GameModules.ActivityModel.getFirstAvailableActivityByType(TYPE);
  // An end time of 0 means no end, so `hasEnded` is false and the window may open again.
  gifts.endTime = 0;
  expect(checkOf({}), 'an activity without an end time').toBe(true);
});

test('when another event of the same kind follows, the window takes no taps until the player can have seen the new offers', async () => {
  for (const id of [EARLIER, GIFTS]) await playing.gm(`event ${id} on 1`);
  await playing.pass(1.5);
  const view = open()!;
  let taps = 0;
  view.addClickEvent(() => taps++);
  // Returns the total so far, so a tap that was ignored shows up as an unchanged number.
  const press = (): number => {
    playing.stage.touches.begin(1, 360, 640);
    playing.stage.touches.end(1, 360, 640);
    return taps;
  };
  expect([view.activity?.id, press()]).toEqual([EARLIER, 1]);
  await playing.pass(1.5);
  GameModules.SendGM(`event ${EARLIER} off`);
  await playing.pass(1);
  await playing.until(() => view.activity?.id !== EARLIER);
  // The window already shows the second event, but the total stays at 1 because taps are held back
  // after the change. After another 0.6 they count again.
  expect([view.activity?.id, press()]).toEqual([GIFTS, 1]);
  await playing.pass(0.6);
  expect(press()).toBe(2);
  GameModules.ViewManager.close(view);
});

test('a window that defines `openCheck` itself keeps it', () => {
  class Shut extends BaseEuiView {
    static override openCheck = (): boolean => false;
  }
  // The parent's own `openCheck` is asked first, and its `false` decides before the guard is
  // looked at.
  const type = eventView<BaseActivityData>()(Shut, { type: 8, guard: Guard.Known });
  expect(type.openCheck(false)).toBe(false);
});
