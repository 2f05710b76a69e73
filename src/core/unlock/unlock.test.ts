/*
 * Runs an UnlockSystem against small config tables and a mocked Rpc, so that each test decides
 * when and how the server answers. The setup before each test fills GameModules, creates a new
 * instance and empties `asked`; a test then takes a request out of `asked` and calls its `answer`.
 * Waiting times pass through `frame.advance`. `player`, `quests`, GameModules and AppInfo outlive
 * a single test, so whatever a test changes there has to be reset by the setup or by the test
 * itself.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { frame, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { MessageCenter } from '../bus/MessageCenter';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { UnlockSystem } from './UnlockSystem';

const [EQUAL, AT_LEAST] = [0, 4];
const [TASK, LEVEL, DAYS, SYSTEM, STAGE, OS, TESTER] = [2, 3, 6, 7, 9, 100, 999];

const is = (type: number, value: number, cond = AT_LEAST) => ({ type, value, cond });
/**
 * Wraps each text as a language table entry: { 30032616: 'P' } becomes { 30032616: { cn: 'P' } }.
 */
const cn = (texts: Record<number, string>) =>
  Object.fromEntries(Object.entries(texts).map(([id, text]) => [id, { cn: text }]));
const player = { level: 10, createTime: 1000 };
const quests: Record<number, { status: number }> = {};
let unlock: UnlockSystem;
/** Sent requests, with a function to answer each. */
let asked: { id: number; data: unknown; answer: (reply: unknown) => void }[];
/**
 * Empties `asked` while reading it, so the next call returns only the ids requested since this
 * one.
 */
const ids = () => asked.splice(0).map(({ data }) => (data as { id: number }).id);

beforeEach(() => {
  // The first test raises the level to 20. Without this reset the case with the exact value 10
  // would fail.
  Object.assign(player, { level: 10 });
  Object.assign(GameModules, {
    PlayerInfoModel: { playerInfo: player },
    GameServer: { serverTimeMilli: 1001 },
    RoleModel: { roleInfo: { stage: 3 }, getNameByStage: (stage: number) => `境${stage}` },
    TaskModel: {
      // With main task 2 as the current one, a condition on task 3 is unmet and exactly one task
      // away.
      getMainTask: () => ({ id: 2 }),
      // Looks the quest up at the time of the call, so a test can still add one after the setup.
      getTaskDataById: (id: number) => quests[id],
      getFirstSpecialTaskConfigWithSubTask: () => undefined,
    },
  });
  Object.assign(GameModules.Config, {
    SystemConfig: {
      215: { id: 215, conditions: [is(LEVEL, 10)], name: 1 },
      216: { id: 216, conditions: [is(SYSTEM, 215)], name: 1 },
      217: { id: 217, conditions: [is(LEVEL, 20)], name: 1 },
      // Systems 218 and 219 require each other.
      218: { id: 218, conditions: [is(SYSTEM, 219)], name: 1 },
      219: { id: 219, conditions: [is(SYSTEM, 218)], name: 1 },
    },
    TaskConfig: { 1: { type: 1, nextId: 2 }, 2: { type: 1, nextId: 3 }, 3: { type: 1, nextId: 1 }, 50: { type: 9 } },
  });
  // The list is shared through AppInfo, and one test locks system 215 in it.
  AppInfo.params.forceLockSystem = [];
  asked = [];
  unlock = new UnlockSystem();
  // Nothing is answered here. The request waits in `asked`, which lets a test check the state
  // between request and reply, or reply several times.
  vi.spyOn(unlock, 'Rpc').mockImplementation((id, data, answer) => void asked.push({ id, data, answer: answer! }));
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

test("a system is unlocked by the server's answer, and then systems that depend on it are requested", () => {
  // Windows, callbacks and messages all write into this one list, so the comparison at the end
  // also checks their order.
  const told: string[] = [];
  const owner = {};
  registry.add({
    UnlockNewSystemView: class {
      static Open = () => told.push('window');
    },
  });
  for (const name of ['SYSTEM_UNLOCK_UPDATE215', 'ATTR_CHANGE'])
    MessageCenter.ins().addListener(name, () => told.push(name), owner);

  unlock.initData({ unlockedSystem: [], rewardedSystem: [], settings: {} });
  const ask = () => unlock.isSystemUnlock(215, 0, () => told.push('callback'));
  expect([ask(), asked.length]).toEqual([false, 1]);
  // Result 1 is a refusal: the system stays locked and no callback runs.
  asked.splice(0)[0].answer({ result: 1 });
  // Icons check their systems every second. A refused one is requested again after a change of its conditions, or a minute later.
  expect([ask(), asked.length]).toEqual([false, 0]);
  // Reporting a change of the level makes the refused system due again at once, without the minute
  // of waiting.
  unlock.sendConditionSystems(LEVEL);
  expect(asked.length).toBe(1);
  asked.splice(0)[0].answer({ result: 1 });
  frame.advance(60_000);
  // The array is evaluated from left to right, so the length is read after both calls. Two checks
  // in a row send a single request.
  expect([ask(), unlock.isSystemUnlock(215), asked.length]).toEqual([false, false, 1]);
  // A repeated answer must not announce the system again.
  const [{ answer }] = asked.splice(0);
  for (let i = 0; i < 3; i++) answer({ result: 0 });
  // On a slow machine the events take more than one frame.
  frame.advance(100, 20);
  // The callback was passed in three times, once per `ask()`, yet it is told once.
  expect(told).toEqual(['window', 'callback', 'SYSTEM_UNLOCK_UPDATE215', 'ATTR_CHANGE']);
  // Nobody asked for 216. Unlocking 215 met its condition and triggered the request.
  expect([unlock.isSystemUnlock(215), ids()]).toEqual([true, [216]]);

  player.level = 20;
  unlock.sendConditionSystems(LEVEL);
  // The first call has already requested 217 and no answer has come, so this one must not send it
  // again.
  unlock.sendConditionSystems(LEVEL);
  expect(ids()).toEqual([217]);
  // The message centre is shared, so the listeners would otherwise outlive this test.
  MessageCenter.ins().removeAll(owner);
});

test('unlocked systems of one player do not carry over to the next', () => {
  unlock.initData({ unlockedSystem: [217], rewardedSystem: [217], settings: { 1: 'mine' } });
  expect([unlock.isSystemUnlock(217), unlock.checkSystemRewarded(217), unlock.getSetting(1)]).toEqual([
    true,
    true,
    'mine',
  ]);
  // Uses the same instance on purpose: `initData` has to replace the earlier data, not merge into
  // it.
  unlock.initData({ unlockedSystem: [], rewardedSystem: [], settings: {} });
  expect([unlock.isSystemUnlock(217), unlock.checkSystemRewarded(217), unlock.getSetting(1)]).toEqual([
    false,
    false,
    undefined,
  ]);
});

test('the operator can keep a system closed', () => {
  AppInfo.params.forceLockSystem = [215];
  // Level 10 meets the condition of 215, so the lock alone explains the `false`. The empty list
  // shows that the server is not even asked.
  expect([unlock.isSystemUnlock(215), asked]).toEqual([false, []]);
});

test.each([
  ['an empty list is met', [], true],
  ['a missing list is not met', undefined, false],
  ['an exact value', [is(LEVEL, 10, EQUAL)], true],
  ['one of two conditions is not met', [is(LEVEL, 10), is(LEVEL, 11)], false],
  ['an unknown comparison is not met', [is(LEVEL, 1, 9)], false],
  ['the first day', [is(DAYS, 1, EQUAL)], true],
  ['the player has not reached a main task', [is(TASK, 3)], false],
  ['the player does not have a side task', [is(TASK, 50)], false],
  ['an unknown task', [is(TASK, 77)], false],
  ['a desktop does not meet a condition for phones', [is(OS, 0)], false],
  ['the player is no tester', [{ type: TESTER } as never], false],
  ['systems that depend on each other are not unlocked', [is(SYSTEM, 218)], false],
])('conditions: %s', (_what, conditions, holds) => {
  // Makes the device a desktop for the row with the OS condition; the other rows do not depend on
  // it.
  system.os = 'Windows PC';
  expect(unlock.checkConditions(conditions)).toBe(holds);
});

test('a condition on a side task counts only from when the player has the task', () => {
  // Both statuses count as met once the quest exists. Without an entry in `quests` the same
  // condition fails, as the table above shows.
  for (const status of [10, 30]) {
    quests[50] = { status };
    expect(unlock.checkConditions([is(TASK, 50)])).toBe(true);
  }
  delete quests[50];
});

test('a hint lists the missing conditions', () => {
  // One-letter texts make the order of the joined parts visible in the result. The level part, for
  // example, is 'L{0}' filled with 30. The player has stage 3 and level 10, so both conditions are
  // missing.
  Object.assign(GameModules.Config, {
    LanguageConfig: cn({
      30032600: 'S',
      30032601: 'E',
      30032606: 'W',
      30032610: 'L{0}',
      30032616: 'P',
      30032619: '还有{0}',
    }),
  });
  vi.spyOn(GameModules.RoleModel as never as { getNameByStage(): string }, 'getNameByStage').mockReturnValue('N');
  expect(unlock.getConditionsTip([is(STAGE, 12), is(LEVEL, 30)])).toBe('PWNSSL30E');
  expect(unlock.getSingleConditionTip(TASK, 3, AT_LEAST)).toBe('还有1');
  // From task 1 the chain goes 2, 3, which is two steps. It then leads back to 1, so the search
  // for 99 has to end by itself, after three. Task 9 has no entry and gives 0.
  expect([unlock.FindTaskDistance(1, 3), unlock.FindTaskDistance(1, 99), unlock.FindTaskDistance(9, 1)]).toEqual([
    2, 3, 0,
  ]);
});
