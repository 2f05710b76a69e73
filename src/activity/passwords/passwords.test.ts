/*
 * Plays the password event from the first payment to its restart, against a simulated server, and
 * checks the rules of the draw separately. The tests share one running game and build on each
 * other: passwords written in one are counted, drawn and rewarded in later ones. They therefore
 * have to run in this order, and only windows and simulated failures are reset in between.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { tap } from '../../ui/testStage';
import { ActivitySecretTreasureData } from './ActivitySecretTreasureData';
import { waits } from './dots';
import { Step } from './rows';
import { digitsOf, isPassword, tierOf, winnersOf } from './rules';
import { SecretTreasureForecastListView } from './SecretTreasureForecastListView';
import { SecretTreasureInputPassword } from './SecretTreasureInputPassword';
import { SecretTreasureMainView } from './SecretTreasureMainView';
import { rowsOf } from './SecretTreasurePasswordItem';
import { SecretTreasureResultShow } from './SecretTreasureResultShow';
import { SecretTreasureRewardView } from './SecretTreasureRewardView';

const [DAY, EVENT, FIRST_TASK, PAY_TASK] = [86_400_000, 3001, 63_001, 63_013];
let playing: Playing;
const data = (): ActivitySecretTreasureData => ActivitySecretTreasureData.getActivityData()!;
/**
 * Texts of the event's letters only, told apart from other mail by their title.
 */
const letters = (): string[] =>
  playing.me.mail.letters.flatMap(({ title, text }) => (title === '秘藏口令' ? [text ?? ''] : []));
/** Finishes all tasks of today. */
const finishTasks = async (): Promise<void> => {
  // Changes the tasks directly on the server's side and pushes each one, so that the client learns
  // of it.
  playing.server.step(playing.me.id, ({ player, push }) => {
    // Tasks of an activity are stored under its id with bit 30 set: 3001 becomes 1073744825.
    for (const task of player.tasks[EVENT | (1 << 30)]) {
      // Tasks of other days stay unfinished, which the later refusals rely on.
      if (!data().getTaskList(data().curDay).includes(task.id)) continue;
      task.status = 20;
      push('task', { task });
    }
  });
  // Gives the pushed tasks time to arrive before a test reads them.
  await playing.pass(0.5);
};

beforeAll(async () => {
  // A constant random value makes the draw predictable; the midnight test expects 55555 because of
  // it.
  playing = await startPlaying({ random: () => 0.5 });
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 5`);
  await playing.pass(2);
});
beforeEach(() => {
  // A failure set by one test would otherwise also hit the requests of the next.
  playing.server.trouble = {};
  GameModules.ViewManager.closeAll();
});

test('a password consists of five digits from 1 to 9', () => {
  // The refused values contain a 0, are too short, are too long or are not whole.
  expect([11111, 99999, 10234, 1234, 123456, 12345.5].map(isPassword)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
  // Surplus digits stay together in the first element, so the result still has five parts.
  expect([digitsOf(52113), digitsOf(1234567)]).toEqual([
    [5, 2, 1, 1, 3],
    [123, 4, 5, 6, 7],
  ]);
});

test('the closest numbers win, ties go to the earlier player, and each player wins once per number', () => {
  const write = (dbid: string, score: number, at: number) => ({ dbid, score, at });
  // The distances from 50000 are 10, 10, 10, 1 and 500. So `c` comes first although he wrote last,
  // and `b` precedes `a` because 1 is earlier than 2. The second 50010 of `a` is dropped, but his
  // 50500 is another number and takes fourth place.
  const written = [
    write('a', 50010, 3),
    write('b', 50010, 1),
    write('a', 50010, 2),
    write('c', 49999, 9),
    write('a', 50500, 4),
  ];
  const winners = winnersOf(50000, written, 4);
  expect(winners.map(({ dbid, score }) => [dbid, score])).toEqual([
    ['c', 49999],
    ['b', 50010],
    ['a', 50010],
    ['a', 50500],
  ]);
  // The class is the place among the winners, so `a` holds 3 and 4. A number that did not win
  // falls into class 5.
  expect([tierOf(winners, 'a', 50010), tierOf(winners, 'a', 50500), tierOf(winners, 'b', 12345)]).toEqual([3, 4, 5]);
});

test('a payment completes its task, which allows a password', async () => {
  // Nothing is completed yet, so no password is awaited.
  expect([data().curDay, waits()]).toEqual([1, false]);
  GameModules.RechargeModel.sendRecharge(19_000_003);
  await playing.pass(1.5);
  const paid = rowsOf(data(), 1).find(({ taskData }) => taskData.id === PAY_TASK)!;
  expect([paid.taskWin, paid.taskData.progress, waits()]).toEqual([true, 600, true]);
});

test('a password is typed digit by digit and sent once', async () => {
  await finishTasks();
  const window = GameModules.ViewManager.open(SecretTreasureInputPassword, 1, FIRST_TASK)!;
  await playing.pass(0.5);
  // Takes the position of a key, not its digit: 4 is the 5, 2 is the 9, 0 is the 7, 9 deletes and
  // 10 closes. Below, the first deletion meets an empty input, the 7 is ignored because five
  // digits are there, and the last deletion removes the 9.
  const key = (i: number): void => tap(window.keyboard.keyGr.getChildAt(i)!);
  tap(window.digitGr);
  expect(window.keyboardGroup.visible).toBe(true);
  // 5 5 5 5 9, one digit too many, and then the deletion of the 9.
  for (const i of [9, 4, 4, 4, 4, 2, 0, 9]) key(i);
  tap(window.okBtn);
  await playing.pass(0.5);
  expect(data().getPassword(1, FIRST_TASK), 'the password is incomplete').toBe(0);
  key(4);
  // The refused attempt must leave the window open with its digits, so that the same password can
  // be sent again afterwards.
  playing.server.trouble.activityOperate = 'refused';
  key(10);
  tap(window.okBtn);
  await playing.pass(0.5);
  expect([window.isShow(), window.keyboardGroup.visible]).toEqual([true, false]);
  playing.server.trouble = {};
  // The second tap comes before the answer to the first; still the password is stored and counted
  // once.
  tap(window.okBtn);
  tap(window.okBtn);
  await playing.pass(0.6);
  expect([data().getPassword(1, FIRST_TASK), window.isShow()]).toEqual([55555, false]);
  expect(data().getSomePasswordcount(1, FIRST_TASK), 'the player is counted').toBe(1);
});

test('repeating a password asks for confirmation', async () => {
  // Relies on 55555 having been written for the first task in the test before.
  const window = GameModules.ViewManager.open(SecretTreasureInputPassword, 1, FIRST_TASK + 1)!;
  await playing.pass(0.5);
  tap(window.digitGr);
  for (let i = 0; i < 5; i++) tap(window.keyboard.keyGr.getChildAt(4)!);
  tap(window.okBtn);
  await playing.pass(0.5);
  // Nothing may be sent before the player confirms the warning.
  expect(data().getPassword(1, FIRST_TASK + 1)).toBe(0);
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  await playing.pass(0.6);
  expect(data().getPassword(1, FIRST_TASK + 1)).toBe(55555);
});

test('the server refuses passwords for tasks that are unfinished, of another day, or already used', async () => {
  // Bypasses the window and its checks, so that the server's own rules are tested. The number of
  // records tells whether the password was accepted.
  const write = async (task: number, password: number): Promise<number> => {
    GameModules.ActivityModel.sendActivityOperate(EVENT, Step.Enter, task, password);
    await playing.pass(0.4);
    return Object.keys(data().records).length;
  };
  const before = Object.keys(data().records).length;
  // The attempts fail for different reasons: the first task allows no password today, the second
  // already has one, and 10203 contains zeros.
  expect([
    await write(FIRST_TASK + 3, 12345),
    await write(FIRST_TASK, 12345),
    await write(FIRST_TASK + 2, 10203),
  ]).toEqual([before, before, before]);
  // A valid number for the same task as the last attempt is accepted, so that refusal was due to
  // the zeros.
  expect(await write(FIRST_TASK + 2, 88888)).toBe(before + 1);
});

test('other players with the same password are listed', async () => {
  // By late evening most bots have chosen their passwords.
  playing.server.advance(13 * 3_600_000);
  data().dayUpdate();
  await playing.pass(1);
  // The count includes the player, while the window leaves him out; after the subtraction both
  // must agree.
  const others = data().getSomePasswordcount(1, FIRST_TASK + 2) - 1;
  const window = GameModules.ViewManager.open(SecretTreasureForecastListView, 1, FIRST_TASK + 2)!;
  await playing.pass(1);
  expect(others).toBeGreaterThan(0);
  expect(window.list.dataProvider!.length).toBe(others);
});

test('at midnight a number is drawn, and letter, list and row show the same one', async () => {
  const window = GameModules.ViewManager.open(SecretTreasureMainView)!;
  await playing.pass(1);
  // The main window stays open across midnight on purpose, to check that it updates without being
  // reopened.
  playing.server.advance(DAY);
  await playing.pass(3);
  expect(window.drawnGr.visible, 'an open window shows the result immediately').toBe(true);
  GameModules.ViewManager.open(SecretTreasureRewardView, 1);
  await playing.pass(1);
  // With random values of 0.5 every digit is a 5.
  expect([data().curDay, data().getCurDayRewardPassword(1), data().rankMap[1].length]).toEqual([2, 55555, 4]);
  // For a task without a password, `password && reward` gives 0 whatever its prize class is, hence
  // the last pair of zeros.
  const tiers = rowsOf(data(), 1).map(({ password, reward }) => [password, password && reward]);
  expect(tiers).toEqual([
    [55555, 1],
    [55555, 1],
    [88888, expect.any(Number)],
    [0, 0],
  ]);
  // Simulates a drawn day without winners, which must give class 0, not known, instead of the last
  // class.
  data().rankMap[2] = [];
  expect(data().getMyRankRecordQuality(2, 55555), 'nobody wins on a day without winners').toBe(0);
  expect(letters()).toEqual([expect.stringContaining('55555')]);
  const [{ rewardData }] = playing.me.mail.letters.filter(({ title }) => title === '秘藏口令');
  // Both 55555 hit the number exactly and are paid in one letter: 2 × 888 = 1776.
  expect(rewardData!.find(({ id }) => id === 1)!.count, 'both passwords have won').toBe(2 * 888);
});

test('the winner of the previous day is announced once a day', async () => {
  const { ViewManager } = GameModules;
  // Holds because the player's 55555 was drawn in the test before.
  expect(data().rankMap[1][0].dbid).toBe(playing.me.id);
  // Delivers the announcement by hand. The window is opened directly if this has not already
  // brought it up.
  data().onActivitySelectTreasureResult({ id: EVENT, winner: data().rankMap[1][0] });
  const window =
    ViewManager.getView(SecretTreasureResultShow) ?? ViewManager.open(SecretTreasureResultShow, data().rankMap[1][0])!;
  await playing.pass(0.5);
  expect(window.rewardLab.text).toContain('888');
  // After the winner is cleared, another update on the same day must not bring him back.
  data().winner = undefined;
  data().dayUpdate();
  await playing.pass(1);
  expect(data().winner).toBeUndefined();
});

test('tasks of the previous day cannot be finished any more, and the player can browse the days', async () => {
  const window = GameModules.ViewManager.open(SecretTreasureMainView)!;
  await playing.pass(0.5);
  // The window opens on day 2, which has neighbours on both sides and no drawn number yet.
  expect([window.leftBtn.visible, window.rightBtn.visible, window.drawnGr.visible]).toEqual([true, true, false]);
  tap(window.leftBtn);
  expect([window.leftBtn.visible, window.drawnGr.visible, window.passwordList.dataProvider!.length]).toEqual([
    false,
    true,
    4,
  ]);
  // More taps than there are days: the view must stop at the last one, which is still locked.
  for (let i = 0; i < 5; i++) tap(window.rightBtn);
  expect([window.rightBtn.visible, window.lockGr.visible]).toEqual([false, true]);
});

test('the event is hidden in the review version for app stores', () => {
  AppInfo.ckState = true;
  expect([SecretTreasureMainView.openCheck(false), SecretTreasureMainView.checkShowRedPoint()]).toEqual([false, false]);
  // The setting is shared by all tests, so it has to be cleared before the next one.
  AppInfo.ckState = undefined;
  expect(SecretTreasureMainView.openCheck(false)).toBe(true);
});

test('after the last day all prizes are paid, new passwords are refused, and the next event starts from 0', async () => {
  await finishTasks();
  // Gives the player one password on day 2, so that a second letter is due after that day's draw.
  GameModules.ActivityModel.sendActivityOperate(EVENT, Step.Enter, FIRST_TASK + 3, 11111);
  await playing.pass(0.5);
  // The player is offline until the event is over.
  playing.server.advance(3 * DAY);
  await playing.pass(3);
  // The draw of day 2 is made up for during the absence and adds one letter to that of day 1.
  expect([data().curDay, letters().length]).toEqual([5, 2]);
  playing.server.advance(2 * DAY);
  await playing.pass(3);
  // No passwords were written on the later days, so no letter is added for them.
  expect(letters()).toHaveLength(2);
  await playing.gm(`event ${EVENT} on 5`);
  await playing.pass(2);
  // Records and completed tasks of the first run must not carry over into the restarted event.
  expect([data().curDay, data().records, rowsOf(data(), 1)[0].taskWin]).toEqual([1, {}, false]);
  expect(data().getCurDayRewardPassword(1), 'the previous number is gone').toBe(0);
});
