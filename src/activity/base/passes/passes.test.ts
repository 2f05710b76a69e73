/*
 * Checks a pass against a simulated server: the arithmetic of levels, points from tasks,
 * purchases, claims, the end of a season and the windows. One player is started for all tests, and
 * several build on the state that earlier ones left, so their order matters. Situations that would
 * take long to play are written directly into the player's data on the server. Where only the
 * reaction of the client counts, a record is handed to the pass data without a request.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { runById, tell } from '../../../../sandbox/activity/runs';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { PushId } from '../../../net/protocol/messages';
import { SocketClient } from '../../../net/socket/SocketClient';
import { GetRewardView } from '../../../ui/popups';
import { RewardState } from '../../../ui/progress/MilestoneBar';
import type { TrackStep } from '../../../ui/progress/TrackRow';
import type { Stack } from '../../../ui/rows';
import { TaskStatus } from '../../../ui/tasks/rules';
import { WarOrderData, WarOrderMainView, WarOrderTaskListPanel } from '../../battlePass';
import { ActivityModel } from '../ActivityModel';
import type { PassBar } from './PassTrack';
import { levelAt, type PassLevels, rowsOf } from './rules';

let playing: Playing;
/**
 * Looked up at each call instead of being kept, since the tests end and restart the activity.
 */
const pass = (): WarOrderData => WarOrderData.getActivityData()!;
const count = (id: number) => GameModules.ItemModel.GetItemCount(id);
/**
 * Changing a status here takes effect with the next request.
 */
const list = () => playing.me.tasks[ActivityModel.getActivityTaskType(pass().id)];
/**
 * Module 0 collects the points of finished tasks, 1 claims rewards, and 2 buys points, with
 * `index` as their number. The pause leaves time for the answer.
 */
const operate = async (module: number, index = 0): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(pass().id, module, index, 0);
  await playing.pass(0.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
});
beforeEach(() => {
  playing.server.trouble = {};
});

test('rewards of a pass are shown even if the server does not list them', () => {
  const { id, startTime, endTime } = pass();
  const open = vi.spyOn(GetRewardView, 'Open').mockImplementation(() => {});
  // The bits stand for sides: 0b101 marks the free side (bit 0) and `Top` (bit 2) of level 1 as
  // claimed. The 30 additional points are expected as item 114, followed by the rewards of these
  // two sides.
  const record = { id, startTime, endTime, score: pass().score + 30, records: { 1: 0b101 } };
  // The second record does not differ from the first, so nothing may be shown again.
  for (let times = 0; times < 2; times++) pass().updateActvityData(record, { data: record });
  const items = [
    { id: 114, count: 30 },
    { id: 4, count: 20 },
    { id: 4, count: 40 },
  ];
  expect(open.mock.calls, 'the second call finds no new rewards').toEqual([[{ items }]]);
  open.mockRestore();
  // Puts back a record without score and claims, because later tests use the same data.
  pass().updateActvityData({ id, startTime, endTime }, null);
});

test('unclaimed rewards cause a red dot only until the end, because the window no longer opens then', () => {
  const { id, startTime, endTime } = pass();
  const isRed = (end: number): boolean => {
    pass().updateActvityData({ id, startTime, endTime: end, score: 300 }, null);
    return pass().CheckRedPoint();
  };
  // The score is the same both times, but the second end lies one second before the server's time.
  expect([isRed(endTime), isRed(GameModules.GameServer.serverTimeMilli - 1000)]).toEqual([true, false]);
  pass().updateActvityData({ id, startTime, endTime }, null);
});

/**
 * `paid` is the number of rewards on each paid side; 0 makes a level with a free reward only.
 */
const row = (level: number, credit: number, paid = 1) => {
  const rewards = Array.from({ length: paid }, () => ({ id: 1, count: 1 }));
  return { level, credit, freeReward: [{ id: 1, count: 1 }], fundReward: rewards, advancedReward: rewards };
};
const levels: PassLevels = { 1: row(1, 100), 2: row(2, 250), 3: row(3, 450, 0) };

// The thresholds are 100, 250 and 450, and a score equal to one already counts as that level. 449
// is 199 points past 250, one short of the 200 needed. Beyond the last level, 600 - 450 = 150
// points remain, which are compared with the last step, 450 - 250 = 200.
test.each([
  [99, 0, 99, 100],
  [100, 1, 0, 150],
  [449, 2, 199, 200],
  [600, 3, 150, 200],
])('a score of %i is level %i with %i of %i points', (score, lv, credit, maxCredit) => {
  expect(levelAt(levels, score)).toEqual({ lv, credit, maxCredit });
});

test('a pass without a table has no levels, and passes without a purchase are grouped', () => {
  // Only the implicit level 0 remains. It has no next step, so the required credit is 0.
  expect(levelAt({}, 70)).toEqual({ lv: 0, credit: 70, maxCredit: 0 });
  // Level 4 has no rewards at all and must disappear. Level 3 has only a free one and is gathered,
  // while levels 1 and 2 have their own rows.
  const withEmpty = { ...levels, 4: { ...row(4, 500, 0), freeReward: [] } };
  expect(rowsOf(withEmpty).gathered.map(({ level }) => level)).toEqual([3]);
});

test('tasks give points, levels can be bought, and each side of a level is claimed once', async () => {
  expect([list().length, pass().CheckRedPoint()]).toEqual([6, false]);
  await operate(0);
  expect(pass().score, 'no task is finished yet').toBe(0);
  for (const task of list().slice(0, 2)) task.status = TaskStatus.Done;
  await operate(0);
  expect(pass().score).toBe(80);
  await playing.gm('give 1 1000');
  const jade = count(1);
  // 80 + 100 = 180 lies between two levels, so the purchase is refused and costs nothing. 120
  // points lead exactly to 200, the threshold of level 2, for one jade each.
  await operate(2, 100);
  expect([pass().score, count(1)], 'levels can only be bought completely').toEqual([80, jade]);
  await operate(2, 120);
  expect([pass().GetWarOrderLv(), count(1), pass().isCanRecieveReward()]).toEqual([2, jade - 120, true]);
  const coins = count(2);
  // Claims the free rewards of levels 1 and 2 together. The payment below opens another side of
  // the same levels, so that there is something to claim again.
  await operate(1);
  expect([count(2) - coins, pass().isCanRecieveReward()]).toEqual([2000, false]);
  GameModules.RechargeModel.sendRecharge(pass().pass!.payId);
  await playing.pass(0.5);
  expect([pass().IsUnlockSuperWarOrder(), pass().IsUnlockTopWarOrder(), pass().isCanRecieveReward()]).toEqual([
    true,
    false,
    true,
  ]);
  await operate(1);
  expect([pass().IsRecievedSuperReward(2), pass().IsRecievedTopReward(2)]).toEqual([true, false]);
});

test('daily tasks reset but their points stay; a new season starts at 0', async () => {
  // All six tasks get progress to make the reset visible: three lose it on the next day, the
  // others keep it.
  for (const task of list()) Object.assign(task, { status: TaskStatus.Running, progress: 1 });
  const { score } = pass();
  list()[0].status = TaskStatus.Done;
  playing.server.advance(86_400_000);
  await playing.pass(2);
  expect(list().filter(({ progress }) => progress === 1)).toHaveLength(3);
  expect(list()).toHaveLength(6);
  expect(pass().score - score, 'finished tasks are rewarded automatically on the next day').toBe(40);
  playing.server.advance(30 * 86_400_000);
  await playing.pass(2);
  expect([pass().score, pass().IsUnlockSuperWarOrder(), list().some(({ progress }) => progress)]).toEqual([
    0,
    false,
    false,
  ]);
});

test('the levels of the pass contain every piece of its suit', () => {
  const { dressId, colorId } = pass().suit!;
  const { fashionIds } = GameModules.Config.FashionChangeColorConfig![dressId]![colorId]!;
  const rewards = records(pass().pass!.levels).flatMap(({ advancedReward }) => advancedReward.map(({ id }) => id));
  // An empty list would satisfy `arrayContaining`, and the next check would prove nothing.
  expect(fashionIds.length).toBeGreaterThan(0);
  expect(rewards).toEqual(expect.arrayContaining([...fashionIds]));
});

test('unclaimed rewards are sent by letter at the end, also those of a side bought afterwards', async () => {
  await playing.gm(`event ${pass().id} on 3`);
  playing.server.step(playing.me.id, ({ player }) => {
    // 200 points reach level 2, so the first letter combines the free rewards of two levels.
    player.activities[pass().id].score = 200;
  });
  const letters = () => playing.me.mail.letters.map(({ rewardData }) => rewardData);
  const before = letters().length;
  const open = vi.spyOn(GetRewardView, 'Open');
  await playing.gm(`event ${pass().id} off`);
  await playing.pass(2);
  expect(open, 'the player has received nothing yet').not.toHaveBeenCalled();
  open.mockRestore();
  expect(letters().slice(before)).toEqual([
    [
      { id: 4, count: 20 },
      { id: 2, count: 2000 },
    ],
  ]);
  // Paid after the end: the second letter contains only the bought side of the two reached levels.
  GameModules.RechargeModel.sendRecharge(pass().pass!.payId);
  await playing.pass(2);
  expect(letters().slice(before + 1)).toEqual([
    [
      { id: 7, count: 10 },
      { id: 60, count: 10 },
    ],
  ]);
  await playing.gm(`event ${pass().id}`);
  await playing.pass(2);
  expect(letters(), 'no reward is sent twice').toHaveLength(before + 2);
});

test('buying a side while the window is open gives its rewards immediately', async () => {
  playing.server.step(playing.me.id, ({ player }) => {
    player.activities[pass().id].score = 300;
  });
  // Claims the free rewards first, so that only the payment can make something claimable.
  await operate(1);
  const { track } = GameModules.ViewManager.open(WarOrderMainView)!;
  await playing.pass(0.3);
  expect(track.keyRow.stepLab.text, 'the next key level below the visible ones').toBe('10');
  await playing.pass(0.7);
  GameModules.RechargeModel.sendRecharge(pass().pass!.advancedPayId);
  await playing.pass(1);
  // 300 points reach level 3 but not level 4, whose reward must stay unclaimed.
  expect([1, 2, 3, 4].map(pass().IsRecievedTopReward)).toEqual([true, true, true, false]);
});

test('rewards of a side are claimed with its payment, even if the server reports the purchase a second later', async () => {
  playing.server.step(playing.me.id, ({ player }) => {
    Object.assign(player.activities[pass().id], { score: 300, records: {}, buyRecords: {} });
  });
  await operate(1);
  GameModules.ViewManager.open(WarOrderMainView);
  await playing.pass(1);
  const client = SocketClient.ins();
  // Kept before the spy replaces it, as the replacement would otherwise call itself. It is
  // detached from the client, hence `call`.
  const { Unpack } = client;
  const delayed = vi.spyOn(client, 'Unpack').mockImplementation((bytes) => {
    const messages = Unpack.call(client, bytes);
    // Holds back only activity messages without `msgUid`, which answer no request. The others pass
    // at once, so the window learns of the payment before the purchase is in the record.
    const reports = messages.filter(({ tag, msgUid }) => tag === PushId.activity && !msgUid);
    // biome-ignore lint/complexity/useLiteralKeys: private
    for (const report of reports) setTimeout(() => client['listeners'].deliver(report), 1000);
    return messages.filter((message) => !reports.includes(message));
  });
  GameModules.RechargeModel.sendRecharge(pass().pass!.payId);
  await playing.pass(3);
  delayed.mockRestore();
  expect([1, 2, 3, 4].map(pass().IsRecievedSuperReward)).toEqual([true, true, true, false]);
});

test('buying a side before the first level claims nothing, so nothing is refused', async () => {
  playing.server.step(playing.me.id, (context) => {
    const run = runById(context, pass().id)!;
    Object.assign(run.progress, { score: 0, records: {}, buyRecords: {} });
    tell(run);
  });
  await playing.pass(0.5);
  GameModules.ViewManager.open(WarOrderMainView);
  await playing.pass(1);
  const claims = vi.spyOn(GameModules.ActivityModel, 'sendActivityOperate');
  GameModules.RechargeModel.sendRecharge(pass().pass!.payId);
  await playing.pass(1);
  expect([pass().IsUnlockSuperWarOrder(), claims.mock.calls]).toEqual([true, []]);
});

test('a paid side is unlocked and claimed, even if the server confirms it only after the claim', async () => {
  const { id, startTime, endTime } = pass();
  const record = { id, startTime, endTime, score: 300 };
  pass().updateActvityData(record, null);
  // The window must be open, because it listens for the payment and sends the claim.
  GameModules.ViewManager.open(WarOrderMainView);
  expect(pass().IsUnlockSuperWarOrder()).toBe(false);
  // Forgets calls recorded earlier, so that the count starts at the payment.
  const claims = vi.spyOn(GameModules.ActivityModel, 'sendActivityOperate').mockReset();
  MessageCenter.ins().dispatchImmediate(MessageDef.Recharge_Info_Update, pass().pass!.payId);
  // This record still lacks the purchase. It must neither lock the side again nor cause a second
  // claim.
  pass().updateActvityData(record, { data: record });
  expect([pass().IsUnlockSuperWarOrder(), claims.mock.calls]).toEqual([true, [[id, 1, 0, 0]]]);
  claims.mockRestore();
});

test('the window of tasks celebrates the level that the player gains there, and an empty side has no reward to claim', async () => {
  const show = async (score: number) => {
    playing.server.step(playing.me.id, (context) => {
      const run = runById(context, pass().id)!;
      Object.assign(run.progress, { score, records: {}, buyRecords: {} });
      tell(run);
    });
    await playing.pass(0.5);
  };
  GameModules.ViewManager.closeAllPopUp();
  await show(0);
  const { track } = GameModules.ViewManager.open(WarOrderMainView)!;
  const { passBar } = GameModules.ViewManager.open(WarOrderTaskListPanel) as unknown as { passBar: PassBar };
  await playing.pass(1);
  const shine = vi.spyOn(passBar.levelSp, 'setTimeScale');
  const first = GameModules.Config.Activity29Config![pass().id]![1]! as { freeReward: readonly Stack[] };
  const { freeReward } = first;
  // The table is shared with other tests, so the reward is missing only while the new score is
  // processed.
  first.freeReward = [];
  await show(100);
  first.freeReward = freeReward;
  const [free] = (track.list.dataProvider!.getItemAt(0) as TrackStep).sides;
  // The records contain no claim, yet the empty free side counts as taken.
  expect([shine.mock.calls.length, free.state]).toEqual([1, RewardState.Taken]);
  GameModules.ViewManager.closeAllPopUp();
});
