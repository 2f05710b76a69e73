/*
 * Runs the invitation model against a simulated game and server, with a clock that the tests move
 * themselves. One game serves the whole file, so state passes from test to test: amounts are
 * compared with a value read beforehand, and the first test relies on a player who has not invited
 * anybody yet. The reward test replaces the model's requests, and the last tests check the red
 * packet list, server ranges and launch queries.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { packetsOf } from './InviteMainPanel';

const DAY = 86_400_000;
let playing: Playing;
const model = () => GameModules.InviteModel;
const jade = () => playing.me.items[Item.Jade];

/** The player spends this number of seconds in the host's share dialog. */
const invite = async (seconds: number, isSent = true) => {
  platform.share = () => playing.pass(seconds).then(() => isSent);
  const done = vi.fn();
  // Not awaited, because the model waits for a rendered frame after the dialog closes. The pass
  // below lasts one second longer than the dialog to leave time for that.
  void model().invite(done);
  await playing.pass(seconds + 1);
  return done.mock.calls.length;
};

beforeAll(async () => {
  playing = await startPlaying({ level: 10 });
});
beforeEach(() => {
  AppInfo.testMode = false;
});
// These settings are shared by all tests here. An empty shareServers makes checkServerCanShare
// true for every server.
afterEach(() => {
  system.runtime = 'web';
  platform.launchOptions = undefined;
  AppInfo.params.imOpen = 0;
  AppInfo.params.shareCfg.shareServers = [];
});

test('an invitation counts if the player spent enough time to send it, and gives its reward once a day', async () => {
  expect([await invite(1), await invite(5, false), model().hasTodayShared()]).toEqual([0, 0, false]);
  // The model calls done even when the day's limit keeps an invitation from being reported, so the
  // fourth one returns 1 while dayCount stays at 3.
  for (let i = 0; i < 4; i++) expect(await invite(5)).toBe(1);
  expect([model().hasDailyReward(), model().GetTotalInviteData()?.dayCount]).toEqual([true, 3]);
  const before = jade();
  model().acceptDailyReward();
  model().acceptDailyReward();
  await playing.pass(1);
  expect([jade() - before, model().hasDailyReward()]).toEqual([20, false]);
  playing.server.advance(DAY);
  await playing.pass(3);
  expect([model().hasTodayShared(), model().getDailyReward]).toEqual([false, false]);
});

test('without rewards for the total number of invitations, the daily one is still paid, and friends come', async () => {
  // With 0 here SendShareSuccess returns early, so the server counts no shares today. The daily
  // reward depends on lastShareDay in the client and is still claimed.
  AppInfo.params.shareCfg.totalInvite = 0;
  await invite(5);
  const [before, friends] = [jade(), playing.me.invite.friends.length];
  model().acceptDailyReward();
  await playing.pass(1);
  expect([jade() - before, playing.me.invite.shares.today]).toEqual([20, 0]);
  playing.server.advance(100_000);
  await playing.pass(2);
  expect(playing.me.invite.friends.length).toBe(friends + 1);
  AppInfo.params.shareCfg.totalInvite = 1;
});

test('an invited friend gives rewards and a share of his purchases', async () => {
  const friends = () => playing.me.invite.friends.length;
  const before = friends();
  await invite(5);
  playing.server.advance(100_000);
  await playing.pass(2);
  expect(friends()).toBe(before + 1);
  await playing.gm('friend 150');
  model().refreshInviteData();
  await playing.pass(1);
  const { inviteCount, inviteRebateList } = model().inviteData;
  // One friend came from the invitation and one from the command, hence before + 2.
  expect([inviteCount, model().hasInviteReward(), model().haveRebateReward()]).toEqual([before + 2, true, true]);
  const [id] = Object.entries(inviteRebateList).find(([, yuan]) => yuan === 150)!;
  const had = jade();
  // The server ignores the amount sent by the client.
  model().SendGetInviteRebate(id, 1e6);
  await playing.pass(0.7);
  model().SendGetInviteRebate(id, 1e6);
  await playing.pass(0.7);
  // The friend's 150 yuan bring 150 jade, as rebateFor gives at a rate of 1000: 150 * 1000 / 10000
  // * 10. The second claim adds nothing.
  expect(jade() - had).toBe(150);
  // The repeated 1 and the claim for friend 50 must leave no trace in the server's list.
  for (const index of [1, 1, 2, 50]) {
    model().acceptInviteReward(index);
    await playing.pass(0.7);
  }
  expect(playing.me.invite.rewarded).toEqual([1, 2]);
});

test('a reward can still be claimed if the server gave nothing, and claimed ones stay so until the new day', async () => {
  const push = async (more: object) => {
    // There is no record here, so the model starts an empty one on each push and the steps up to
    // 1000 invitations can be claimed again.
    const totalInvite = { totalCount: 1000, dayCount: 3 };
    playing.server.step(playing.me.id, (context) => context.push('inviteInfo', { totalInvite, ...more }));
    await playing.pass(1);
  };
  await push({ dailyReward: true });
  const inviteModel = model();
  const asks = (['askOnce', 'askPerRow'] as const).map((name) => vi.spyOn(inviteModel, name));
  const answerAll = (reply: object) => {
    // Calls the fourth argument, the reply handler, at once, so isTaken can read the outcome
    // without moving the clock.
    for (const ask of asks) ask.mockImplementation((...[, , , done]) => !done?.(reply as never));
  };
  answerAll({});
  const isTaken = () => {
    inviteModel.acceptFirstReward();
    inviteModel.acceptInviteReward(30);
    inviteModel.SendGetTotalShareReward();
    const { firstInvite, inviteData, getDailyReward } = inviteModel;
    return [firstInvite, !!inviteData.inviteRewardStatus[30], !inviteModel.IsCanRecieveShareReward(), getDailyReward];
  };
  expect(isTaken()).toEqual([false, false, false, true]);
  await push({});
  // An empty item list still counts as a reward, because take only checks that the object exists.
  answerAll({ rewardInfo: { items: [] } });
  expect(isTaken()).toEqual([true, true, true, true]);
  // The new day clears only the daily flag. The push empties the record again, but isTaken claims
  // those steps anew, so the third value stays true.
  inviteModel.OnDayTimer();
  await push({});
  expect(isTaken()).toEqual([true, true, true, false]);
  for (const ask of asks) ask.mockRestore();
});

test('red packets with money are listed first, and at least four are shown', () => {
  // Friend a has no money and is not listed by id. Three blank packets with uid 0 fill the list up
  // to four.
  expect(packetsOf({ a: 0, b: 150 }).map(({ uid, num }) => [uid, num])).toEqual([
    ['b', 150],
    [0, 0],
    [0, 0],
    [0, 0],
  ]);
  expect(packetsOf({ a: 1, b: 2, c: 3, d: 4, e: 5 })).toHaveLength(5);
});

test.each([
  [[], true],
  [
    [
      [1, 50],
      [60, 99],
    ],
    false,
  ],
  [[[1], [50, 60]], true],
])('invitations are enabled for the server ranges %j', (ranges, isOn) => {
  // Server 57 lies in the gap between 50 and 60 in the second case. In the third, [1] is skipped
  // for having one bound, and 50 to 60 matches.
  const id = vi.spyOn(UserInfo, 'ServerID', 'get').mockReturnValue(57);
  AppInfo.params.shareCfg.shareServers = ranges;
  expect(model().checkServerCanShare()).toBe(isOn);
  id.mockRestore();
});

test.each([
  ['wechat', 1, { _team_action: 'create', IMRoomId: '7' }, [true, false, 7, true]],
  ['douyin', 1, { IMRoomId: '7', IMServerId: '3' }, [false, true, 7, true]],
  ['wechat', 2, { IMRoomId: '7' }, [false, false, 0, true]],
  ['alipay', 1, { IMRoomId: '7' }, [false, false, 0, false]],
  ['wechat', 1, {}, [false, false, 0, false]],
] as const)('a launch from a talk on %s (%i) with %j', (runtime, open, query, expected) => {
  // The expected values are create, join, room number and checkIsIM. With imOpen at 2 the room in
  // the query is not used, yet checkIsIM is still true.
  system.runtime = runtime;
  AppInfo.params.imOpen = open;
  platform.launchOptions = { query };
  const { isIMCreate, isIMJoin, roomId } = GameModules.IMModel.getIMParam();
  expect([isIMCreate, isIMJoin, roomId, GameModules.IMModel.checkIsIM()]).toEqual(expected);
});
