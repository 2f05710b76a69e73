/*
 * Runs the community feature in a started game against a simulated server, with the two host
 * functions for community data replaced. The game is started once and shared, so what the server
 * and the model remember carries over from test to test. Tests that need a fresh day therefore
 * move the server clock forward by DAY. The variable deeds holds what the replaced hosts report,
 * and a visit means one data check followed by some game time.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { readBuiltFiles } from '../../../sandbox/testing/builtFiles';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { tap } from '../../ui/testStage';
import { Deed } from './rules';

const DAY = 86_400_000;
let playing: Playing;
let deeds: Partial<Record<Deed, number>> = {};
const model = () => GameModules.WXMomentsModel;

const tellOpenly = async (wanted: Deed[]) => wanted.map((dataType) => ({ dataType, value: deeds[dataType] ?? 0 }));
/**
 * WeChat's answer has another shape than Alipay's: the list is packed as base64 JSON, and the
 * number of the activity sits one level deeper, under dataType.type.
 */
const tellInSecret = async (wanted: Deed[]) => {
  const told = wanted.map((type) => ({ dataType: { type }, value: deeds[type] ?? 0 }));
  return { encryptedData: btoa(JSON.stringify(told)), iv: '' };
};
const visit = async () => {
  // The check is not awaited; passing game time lets its requests finish.
  void model().checkDataUpdate();
  await playing.pass(1);
};

beforeAll(async () => {
  playing = await startPlaying();
});
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  Object.assign(platform, { wx_getGameClubData: tellInSecret, zfb_getGameClubData: tellOpenly });
  deeds = {};
});
afterEach(() => {
  system.runtime = 'web';
  // These were assigned directly and not through vi.spyOn, so restoreAllMocks would leave them in
  // place for the next test.
  for (const name of ['wx_getGameClubData', 'zfb_getGameClubData'] as const) delete platform[name];
  vi.restoreAllMocks();
});

test('each daily visit to the social page counts once and has a reward, with a special one for the first', async () => {
  system.runtime = 'wechat';
  model().Init();
  await visit();
  await visit();
  // Two visits on the same day give signedDay 1, and no reward has been claimed yet.
  expect(model().wxCircleData).toMatchObject({ signedDay: 1, signRewardGetDay: 0, firstSignGot: false });
  playing.server.advance(DAY);
  await playing.pass(3);
  await visit();
  model().sendWxCircleGetSignReward();
  model().sendWxCircleGetSignFirstReward();
  await playing.pass(1);
  // A single claim moves signRewardGetDay from 0 to 2, so it covers both days that were waiting.
  expect(model().wxCircleData).toEqual({ signedDay: 2, signRewardGetDay: 2, firstSignGot: true });
  const isRed = () => registry.get('WXMomentsModel')!.getSignInRedPoint();
  expect([model().isCanGetFirstReward(), isRed()]).toEqual([false, false]);
  const { length } = model().getSignInData();
  // With n days in the calendar, n + 1 visits and n claims, signedDay is still greater than
  // signRewardGetDay. Comparing those two alone would light the dot with no reward left to take.
  model().wxCircleData = { firstSignGot: true, signedDay: length + 1, signRewardGetDay: length };
  expect(isRed(), 'a day after the end of the calendar').toBe(false);
});

test.each(['wechat', 'alipay'] as const)('what the player does there is counted on %s', async (host) => {
  system.runtime = host;
  // The second host runs on the same server, so a new day is needed for its tasks to start without
  // progress or claims.
  playing.server.advance(DAY);
  await playing.pass(3);
  await visit();
  const isRed = () => registry.get('WXMomentsModel')!.getTaskRedPoint();
  expect(isRed()).toBe(false);
  // One comment and one post are enough to make a reward claimable.
  deeds = { [Deed.Comments]: 1, [Deed.Posts]: 1 };
  await visit();
  expect(isRed()).toBe(true);
  expect(model().taskIds).toHaveLength(4);
  // The second id is the task for comments. Once it is claimed, only the task for posts can keep
  // the dot lit.
  const [, comments] = model().taskIds;
  model().sendWxCircleGetTaskReward(comments);
  await playing.pass(1);
  // A host that does not count posts has no task for them.
  expect(isRed()).toBe(host === 'alipay');
});

test('a host that returns nothing or fails does not stop the game', async () => {
  system.runtime = 'wechat';
  // Four kinds of failure follow: an empty answer, an exception, an answer that does not come, and
  // a refusal by the game server.
  platform.wx_getGameClubData = async () => undefined;
  await model().checkAuth();
  expect(model().wxCircleAuth).toBe(false);
  platform.wx_getGameClubData = async () => {
    throw new Error('denied');
  };
  await model().checkAuth();
  expect(model().wxCircleAuth).toBe(false);
  // This promise never settles, so the check is started without await, and the test goes on by
  // passing time and tapping the stage.
  platform.wx_getGameClubData = () => new Promise(() => {});
  void model().checkAuth();
  await playing.pass(11);
  tap(playing.stage);
  await playing.pass(2.1);
  platform.wx_getGameClubData = tellInSecret;
  // The host answers again here, but the server refuses the data, and that too must leave
  // wxCircleAuth false.
  playing.server.trouble = { circleData: 'refused' };
  void model().checkAuth();
  await playing.pass(1);
  expect(model().wxCircleAuth).toBe(false);
  playing.server.trouble = {};
  // A visit calls checkDataUpdate and not checkAuth, so a successful data check must also set the
  // permission.
  await visit();
  expect(model().wxCircleAuth, 'permission given during a visit').toBe(true);
});

test('a new banner and new posts show a red dot until the player has seen them', () => {
  // The functions are taken off the class and called on their own, so they must not rely on this.
  const { getHomePageRedPoint, setWXMomentsHomePageSource, getHotPostRedPoint, setWXMomentsHotPostsRedPoint } =
    registry.get('WXMomentsModel')!;
  Object.assign(AppInfo.params, { guideMomentsHomePageSoruce: 'spring.png', hotPostsRedPoint: 3 });
  expect([getHomePageRedPoint(), getHotPostRedPoint()]).toEqual([true, true]);
  // The dots go out once the stored values equal the current ones, 'spring.png' and 3.
  setWXMomentsHomePageSource('spring.png');
  setWXMomentsHotPostsRedPoint(3);
  expect([getHomePageRedPoint(), getHotPostRedPoint()]).toEqual([false, false]);
});

test.each([
  ['wechat', /^ui_yxqz_btn\.png$/],
  ['alipay', /resource\/art\/ui_yxqz_btn\.png$/],
] as const)('%s gets the picture of the button that it draws', async (host, picture) => {
  await readBuiltFiles();
  system.runtime = host;
  // The replacement draws nothing and records the options that HostButton passes.
  const draw = vi.spyOn(platform, 'createGameClubButton').mockImplementation(() => {});
  GameModules.ViewManager.open(registry.get('WXMomentsWin')!);
  // WXMomentsWin creates the button from its timer and not while opening, so time has to pass
  // before the call can be seen.
  await playing.pass(1);
  expect(draw.mock.lastCall).toMatchObject([{ btnImage: expect.stringMatching(picture) }]);
  GameModules.ViewManager.closeAll();
});
