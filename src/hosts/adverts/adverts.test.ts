/*
 * Runs the advert model and the bird view in a started game, where `show` answers in place of the
 * host and `playing.me` is the player's record on the server. Most advert tests go through
 * `watch`, which requests an advert, lets time pass and returns what the caller heard. The bird
 * tests set the stored time of the last bird and read when the next one is due. One game serves
 * the whole run, so records, tips and host settings are reset around each test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { LayerManager } from '../../core/view/LayerManager';
import { storage, system } from '../../engine';
import * as features from '../../features';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { GameServer } from '../../net/clock/GameServer';
import { RequestId } from '../../net/protocol/messages';
import { SocketClient } from '../../net/socket/SocketClient';
import { tap } from '../../ui/testStage';

/**
 * The first two are the bird's adverts, as in `AdBirdRewardView`. `UNKNOWN` must have no row in
 * the table.
 */
const [FIRST, LATER, CHAIN, UNKNOWN] = [23, 24, 7, 999];
const { AdBirdRewardView: Bird } = features;

let playing: Playing;
/**
 * Holds texts as well as numeric language ids, in the order in which they were shown.
 */
const tips: unknown[] = [];
/**
 * A function, because the game starts only in `beforeAll`, after this line has run.
 */
const model = () => GameModules.AdModel;
const jade = () => GameModules.ItemModel.GetItemCount(Item.Jade);
const show = vi.fn<(id: number) => Promise<{ result: number; msg?: string }>>();
/** Requests an advert. Returns the arguments of the caller's callback. */
async function watch(id: number, claim = true): Promise<unknown[]> {
  // A reward adds its advert id, a null reward `undefined`, and a refusal an object with its code.
  // An empty list means that neither callback was called.
  const heard: unknown[] = [];
  model().showRewardAd(
    id,
    (reward: { adId: number } | null) => heard.push(reward?.adId),
    (code: number) => heard.push({ code }),
    false,
    claim,
  );
  // Longer than the 500 ms of a double tap, so a following `watch` is not refused as one.
  await playing.pass(0.7);
  return heard;
}

beforeAll(async () => {
  playing = await startPlaying();
});
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(GameModules.UserTips, 'showTips').mockImplementation((text: unknown) => void tips.push(text));
  vi.spyOn(GameModules.UserTips, 'showTipsByLangId').mockImplementation((text: unknown) => void tips.push(text));
  vi.spyOn(platform, 'showRewardAd').mockImplementation(show as never);
  // The reset also drops one-time answers that an earlier test left unused.
  show.mockReset().mockResolvedValue({ result: 1 });
  AppInfo.supportAd = true;
  // A test can end while the host still owes an answer, and `requested` then keeps its id. With
  // the time at 0, the waiting period counts as over and the same advert can be requested again.
  Object.assign(model(), { lastShowAdTime: 0 });
  tips.length = 0;
  // The server's record and the model's copy must be emptied together, or their counts would
  // differ.
  playing.me.adverts = {};
  playing.me.advertTimes = {};
  model().initData({});
});
afterEach(() => {
  // These are plain assignments, which `restoreAllMocks` does not undo.
  system.runtime = 'web';
  platform.isBrowser = false;
  vi.restoreAllMocks();
});

test('an advert watched to its end is rewarded, up to the daily limit', async () => {
  const before = jade();
  expect(await watch(FIRST)).toEqual([FIRST]);
  expect([jade() - before, model().getAdLastCount(FIRST), playing.me.adverts[FIRST]]).toEqual([80, 0, 1]);
  // The limit is 1 per day, so 1 - 1 leaves 0 and `checkAd` refuses with code 2 before the host is
  // asked.
  expect([await watch(FIRST), tips]).toEqual([[{ code: 2 }], ['今日次数已用完']]);
  expect(await watch(UNKNOWN)).toEqual([{ code: 1 }]);
  expect(show).toHaveBeenCalledOnce();
});

test('some adverts have a cooldown', async () => {
  await watch(LATER);
  // The cooldown is 1200 s, or 1,200,000 ms; the bound leaves 10 s for the time that passes in
  // `watch`.
  expect(model().getNextAdTIme(LATER) - GameServer.serverTimeMilli).toBeGreaterThan(1_190_000);
  expect([await watch(LATER), tips]).toEqual([[{ code: 3 }], ['稍后才能再看']]);
  // The server's clock can be ahead of the client's.
  model().initData({ adTimes: { [FIRST]: GameServer.serverTimeMilli + 400 } });
  // This advert has no `cd`, so a recorded time 400 ms ahead is ignored.
  expect(model().checkAd(FIRST)).toBe(0);
});

test('a caller can give its own reward instead', async () => {
  const send = vi.spyOn(SocketClient.ins(), 'Rpc');
  expect(await watch(CHAIN, false)).toEqual([undefined]);
  // The view is still reported to the server, but no `advertReward` request follows. The count
  // therefore changes only through `countAd`.
  expect(send.mock.calls.map(([request]) => request)).toEqual([RequestId.advertResult]);
  model().countAd(CHAIN);
  expect(model().getAdCount(CHAIN)).toBe(1);
});

// A rejection is turned into an answer without `result`, so it takes the same path as an advert
// closed early: code 4 and no tip. Only `result: 0` shows the tip.
test.each([
  ['was closed early', { result: 2 }, []],
  ['could not be shown', { result: 0 }, [30032501]],
  ['failed', new Error('no network'), []],
])('there is no reward for an advert that %s', async (_, answer, told) => {
  if (answer instanceof Error) show.mockRejectedValue(answer);
  else show.mockResolvedValue(answer);
  const before = jade();
  expect([await watch(FIRST), jade() - before, tips]).toEqual([[{ code: 4 }], 0, told]);
});

test("player and caller are told of the server's refusal", async () => {
  playing.server.trouble = { advertReward: 'refused' };
  expect([await watch(FIRST), tips]).toEqual([[{ code: 6 }], ['服务器繁忙']]);
  // `beforeEach` does not reset the server's trouble, and it would refuse later claims too.
  playing.server.trouble = {};
});

test('a double tap requests one advert from the host', async () => {
  const refused = vi.fn();
  model().showRewardAd(FIRST, null, refused);
  model().showRewardAd(FIRST, null, refused);
  // No waiting is needed here: `play` calls the host before its first `await`, so the second
  // request already finds the first one pending.
  expect([show.mock.calls.length, refused.mock.calls]).toEqual([1, [[4]]]);
  // Lets the first advert finish within this test.
  await playing.pass(0.7);
});

test('while the host loads an advert, it is not asked for another one, unless it never answers', async () => {
  show.mockImplementation(() => new Promise(() => {}));
  // The requests come at 0, 0.8, 5.8 and 10.8 s. Refused ones do not restart the wait, so the last
  // is measured from 0 and exceeds `HOST_PATIENCE`.
  for (const [pause, requests] of [
    [0.8, 1],
    [5, 1],
    [5, 1],
    [0, 2],
  ]) {
    model().showRewardAd(FIRST);
    expect(show).toHaveBeenCalledTimes(requests);
    await playing.pass(pause);
  }
});

test('a touch on the game ends the wait for an advert; if it is watched after all, the next one is granted without a view', async () => {
  let answer = (_result: { result: number }): void => {};
  // `answer` now settles the host's promise, so the test decides when the advert ends.
  show.mockReturnValueOnce(new Promise((done) => (answer = done)));
  const heard = await watch(CHAIN);
  const touch = async (): Promise<void> => {
    tap(LayerManager.UI_Popup.stage!);
    await playing.pass(2.1);
  };
  await touch();
  expect(heard, 'the host may still load the advert').toEqual([]);
  await playing.pass(8);
  // About 10.8 s after the request, a touch makes the model give up: the caller hears code 4, and
  // its callbacks are detached from the advert.
  await touch();
  expect([heard, tips]).toEqual([[{ code: 4 }], [30032501]]);
  answer({ result: 1 });
  await playing.pass(0.7);
  // The late answer only marks the advert as watched. Nothing is claimed yet, so the server has no
  // count for it.
  expect([heard.length, playing.me.adverts[CHAIN]]).toEqual([1, undefined]);
  expect([await watch(CHAIN), playing.me.adverts[CHAIN], show.mock.calls.length]).toEqual([[CHAIN], 1, 1]);
  await watch(CHAIN);
  // The mark was used up by the previous request, so this one goes to the host again.
  expect(show).toHaveBeenCalledTimes(2);
});

test('while one advert loads, another one can be requested', async () => {
  show.mockReturnValueOnce(new Promise(() => {}));
  await watch(FIRST);
  // For a different id only the 500 ms of a double tap apply, and `watch` has already let 700 ms
  // pass.
  expect(await watch(CHAIN)).toEqual([CHAIN]);
});

test('on hosts without adverts the request fails', async () => {
  AppInfo.supportAd = false;
  expect([await watch(FIRST), tips]).toEqual([[{ code: 5 }], [30032501]]);
  platform.isBrowser = true;
  system.runtime = 'alipay';
  // The branch for this runtime in a browser comes before the check of `supportAd`, but gives the
  // same code.
  expect([await watch(FIRST), show.mock.calls]).toEqual([[{ code: 5 }], []]);
});

test('players with the month card skip adverts and get the reward', async () => {
  vi.spyOn(GameModules.RechargeModel, 'checkMonthCard').mockReturnValue(true);
  expect([await watch(FIRST), show.mock.calls]).toEqual([[FIRST], []]);
  const rewarded = vi.fn();
  // The last tap follows the reward, before the caller's own request is answered.
  for (const _ of [1, 2, 3, 4, 5]) {
    model().showRewardAd(CHAIN, rewarded, undefined, false);
    await playing.pass(0.1);
  }
  await playing.pass(1);
  // The first of the five taps claims the reward. Later ones find the claim still open or fall
  // within 500 ms of the reward's arrival, so one advert is counted.
  expect([rewarded.mock.calls.length, playing.me.adverts[CHAIN]]).toEqual([1, 1]);
  // The client's clock can be late by the delay of the message that sets it.
  GameServer.setServerTime(GameServer.serverTimeMilli - 3000);
  // Both taps count, giving 1 + 2 = 3: the double tap check uses the client's clock, and a
  // recorded time that now lies ahead does not block this advert.
  for (const _ of [1, 2]) {
    model().showRewardAd(CHAIN, rewarded, undefined, false);
    await playing.pass(1);
  }
  // Later tests share this clock.
  GameServer.setServerTime(GameServer.serverTimeMilli + 3000);
  expect(playing.me.adverts[CHAIN]).toBe(3);
});

test('on some hosts the player must confirm an advert first', async () => {
  system.runtime = 'meituan';
  const ask = vi.spyOn(features.UserWarn.ins(), 'showWarnLabel').mockImplementation(() => {});
  expect([await watch(FIRST), show.mock.calls]).toEqual([[], []]);
  // The second argument belongs to the confirming button. Until its `func` runs, the caller hears
  // nothing and the host is not asked.
  (ask.mock.calls[0][1] as { func(): void }).func();
  await playing.pass(0.7);
  expect(show).toHaveBeenCalledOnce();
});

test('a claim with a lost answer is repeated and granted once', async () => {
  const before = jade();
  const taken = vi.fn();
  model().sendAdReward(FIRST, taken, false);
  // The connection returned before the answer arrived.
  model().checkRequest();
  await playing.pass(0.7);
  expect([taken.mock.calls.length, jade() - before, playing.me.adverts[FIRST]]).toEqual([1, 80, 1]);
  // The queue is empty by now, so nothing is sent.
  model().checkRequest();
  await playing.pass(0.7);
  expect(playing.me.adverts[FIRST]).toBe(1);
  // The answer was lost, but the player's record already contains the claim.
  model().sendAdReward(LATER, taken, false);
  model().setAdCount({ [LATER]: 1 });
  await playing.pass(0.7);
  // The count in the reply replaces the model's own; adding one to it would give 2.
  expect(model().getAdCount(LATER)).toBe(1);
});

// ---- birds

const DAY = 86_400;
/**
 * In seconds, like the stored time of the last bird, whereas the advert model counts in ms.
 */
const now = () => GameServer.serverTime;
/** Seconds until the next bird; null if none comes. */
function nextBird(mark?: number): number | null {
  if (mark === undefined) storage.removeItem(Bird.GetSaveLocalKey());
  else storage.setItem(Bird.GetSaveLocalKey(), String(mark));
  Bird.ResetAdBirdTime();
  // -1 means that no bird is planned. A bird that is overdue gives a negative number, not null.
  return Bird.nextReciveTime === -1 ? null : Bird.nextReciveTime - now();
}

test('birds appear only on the configured servers during their first days', () => {
  vi.spyOn(GameModules.UnlockSystem, 'isSystemUnlock').mockReturnValue(true);
  const { ServerID: id } = UserInfo;
  const comes = (AdBird: object | undefined, day = 7): boolean => {
    vi.spyOn(GameServer, 'serverOpenDay', 'get').mockReturnValue(day);
    Object.assign(AppInfo.params, { AdBird });
    // Without a stored time the result is far below 0, so only the comparison with null tells
    // whether birds come.
    return nextBird() !== null;
  };
  // Both limits are inclusive: day 7 of 7, and a range that ends with this server's id.
  expect(comes({ openDay: 7, serverId: [[id - 3, id]] })).toBe(true);
  expect(comes({ openDay: 7, serverId: [[id - 3, id]] }, 8)).toBe(false);
  expect(comes({ openDay: 7, serverId: [[id + 1, id + 3]] })).toBe(false);
  expect(comes({ openDay: 7, serverId: [] })).toBe(false);
  expect(comes({ openDay: 7 })).toBe(false);
  expect(comes(undefined)).toBe(false);
});

test('birds appear one after the other while adverts for them are left', () => {
  vi.spyOn(GameModules.UnlockSystem, 'isSystemUnlock').mockReturnValue(true);
  vi.spyOn(GameServer, 'serverOpenDay', 'get').mockReturnValue(1);
  Object.assign(AppInfo.params, { AdBird: { openDay: 7, serverId: [[0, 1e9]] } });
  vi.spyOn(Math, 'random').mockReturnValue(0.999);
  // The missing time reads as 0, so the bird was due at about 1200 s after the epoch and comes at
  // once.
  expect(nextBird()).toBeLessThan(0);
  // The random part is floor(0.999 * 300) = 299, added to the cooldown of 1200 s.
  expect(nextBird(now())).toBe(1200 + 299);
  // A time from another day is replaced by now - 300, and the bird comes in 300 s regardless of
  // the cooldown.
  expect(nextBird(now() - DAY)).toBe(300);
  expect(storage.getItem(Bird.GetSaveLocalKey())).toBe(String(now() - 300));
  model().initData({ adRecords: { [FIRST]: 1, [LATER]: 4 } });
  // Four of five later adverts are used, so one more bird can come; with the fifth used, none
  // does.
  expect(nextBird()).not.toBeNull();
  model().initData({ adRecords: { [FIRST]: 1, [LATER]: 5 } });
  expect(nextBird()).toBeNull();
});

test('the first bird of a day gives the best reward, and later ones less', async () => {
  const flies = vi.fn();
  const views = GameModules.ViewManager;
  const rewards = () => views.getView(Bird)!.listReward.dataProvider!.length;
  // `flies` reaches `OnOpen` as `closeFunc`, which the view calls when it closes.
  views.open(Bird, flies);
  await playing.pass(0.5);
  expect(rewards()).toBe(2);
  // The player has let the bird wait.
  storage.setItem(Bird.GetSaveLocalKey(), String(now() - 600));
  tap(views.getView(Bird)!.btnRecive);
  await playing.pass(1.5);
  // The reward moves the stored time from 600 s ago to the present, so the next cooldown starts
  // now. The 3 s allow for the time passed since the tap.
  expect(Number(storage.getItem(Bird.GetSaveLocalKey()))).toBeGreaterThan(now() - 3);
  expect([flies.mock.calls.length, views.isShow(Bird), model().getAdCount(FIRST)]).toEqual([1, false, 1]);
});
