/*
 * Tests the task list, its rows and the main task layer on a simulated stage with small text and
 * task tables. Each test that needs task data puts a fake `TaskModel` into the shared
 * `GameModules`, then compares the displayed texts, colors and states. The fakes stay in place
 * after a test, so a later one has to replace what it needs to differ.
 */
import { expect, test, vi } from 'vitest';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import * as features from '../../features';
import { startUi, tap } from '../testStage';
import { MainTaskLayer } from './MainTaskLayer';
import { TaskStatus } from './rules';
import { TaskList } from './TaskList';
import { TaskRow } from './TaskRow';

/**
 * Text ids: one text with a placeholder, one without, and one long enough for two lines.
 */
const [OPEN, GATHER, AUTOMATIC] = [7, 8, 9];
const row = { textId: 0, activeId: 1, taskValue1: 10, reward: [{ id: 4, count: 10 }] };
/**
 * Tasks 1 to 3 are ordinary, 4 is a payment, 5 has no progress number, and 6 has the long text and
 * no reward. Id 9 must stay absent for the case of a missing row.
 */
const stage = startUi(features, {
  LanguageConfig: {
    [OPEN]: { id: OPEN, cn: '开箱{0}' },
    [GATHER]: { id: GATHER, cn: '采集' },
    [AUTOMATIC]: { id: AUTOMATIC, cn: '打开15个宝箱，可以自动开箱' },
  },
  TaskConfig: {
    1: row,
    2: row,
    3: row,
    4: { ...row, activeId: 202 },
    5: { ...row, activeId: 15 },
    6: { ...row, textId: AUTOMATIC, reward: [] },
  },
});
const [GREEN, RED] = [0x0ca53b, 0xea2828];
// The case with the missing row makes `init` log a warning.
vi.spyOn(console, 'warn').mockImplementation(() => {});

test('a list follows its tasks, and one tap claims all available rewards', () => {
  const sendTaskReward = vi.fn();
  // Tasks 1 and 2 are claimable, 3 and 4 are running.
  const tasks = [1, 2, 3, 4].map((id) => ({ id, status: id < 3 ? 20 : 10, progress: 5 }));
  // Returns the same objects on each call, so that the status changed further down is visible to
  // the next refresh.
  const getTaskDataByType = (type: number) => (type === 7 ? tasks : []);
  Object.assign(GameModules, { TaskModel: { getTaskDataByType, sendTaskReward, checkGuideConfig: () => true } });
  const list = stage.addChild(Object.assign(new TaskList(), { width: 600, height: 800 }));
  list.show(7);
  stage.validateNow();
  const cell = (i: number) => list.list.getElementAt(i) as unknown as TaskRow;
  // Claimable tasks come first and equal ones are ordered by id, so the last cell is task 4: 5/100
  // and 10/100.
  expect(cell(3).countLab.text, 'payments are stored in 1/100 yuan').toBe('（0.05/0.1）');
  tap(cell(1).receiveBtn);
  // The third argument is the callback for claimed rewards, which is not compared.
  expect(sendTaskReward.mock.calls[0].slice(0, 2)).toEqual([[1, 2], 7]);
  tasks[0].status = 30;
  MessageCenter.ins().dispatch('Game_Task_Update7');
  frame.advance(40);
  stage.validateNow();
  // Task 1 has moved behind the running ones: the order is now 2, 3, 4, 1.
  expect([cell(0).data.id, cell(3).currentState]).toEqual([2, 'rewarded']);
});

// The count gets its own label only if the description does not already contain it, which also
// covers a text without a placeholder.
test.each([
  ['its progress', OPEN, true, '开箱5/10', ''],
  ['its required value', OPEN, false, '开箱10', '（5/10）'],
  ['neither', GATHER, true, '采集', '（5/10）'],
])('the text of a task can contain %s', (_, textId, countsInText, says, count) => {
  const cell = stage.addChild(new TaskRow());
  const task = { id: 1, textId, rewards: [], activeId: 1, maxValue: 10, status: 10, progress: 5, claim() {} };
  cell.data = { ...task, countsInText };
  expect([cell.textLab.text, cell.countLab.text]).toEqual([says, count]);
});

// Expected are the progress text, its color and whether the reward effect is visible; null stands
// for a hidden layer.
test.each([
  ['is not finished', { id: 1, status: TaskStatus.Running, progress: 2 }, ['（2/10）', RED, false]],
  ['has a claimable reward', { id: 1, status: TaskStatus.Done, progress: 10 }, ['（10/10）', GREEN, true]],
  ['has no count and is not finished', { id: 5, status: TaskStatus.Running, progress: 3 }, ['（0/1）', RED, false]],
  ['has no count and is finished', { id: 5, status: TaskStatus.Done, progress: 3 }, ['（1/1）', GREEN, true]],
  ['was already rewarded', { id: 1, status: TaskStatus.Rewarded, progress: 5 }, null],
  ['is not in the tables', { id: 9, status: TaskStatus.Running, progress: 0 }, null],
  ['does not exist', undefined, null],
])('the main screen shows a task correctly that %s', (_, task, looks) => {
  Object.assign(GameModules, {
    TaskModel: { getCurShowTask: () => task, rowOf: (id: number) => GameModules.Config.TaskConfig?.[id] },
  });
  const layer = stage.addChild(new MainTaskLayer());
  frame.advance(20);
  layer.init();
  expect(layer.visible).toBe(!!looks);
  if (!looks) return;
  const [, progress] = layer.descLab.textFlow;
  // A short description puts a line break before the progress, which is trimmed here.
  expect([progress.text.trim(), progress.style?.textColor, layer.rewardSp.visible]).toEqual(looks);
});

test('a task of two lines has its progress in the second one, also before the first layout', () => {
  const task = { id: 6, status: TaskStatus.Running, progress: 5 };
  Object.assign(GameModules, {
    TaskModel: { getCurShowTask: () => task, rowOf: (id: number) => GameModules.Config.TaskConfig?.[id] },
  });
  const layer = stage.addChild(new MainTaskLayer());
  // No frame passes before this call, so the line break is decided correctly only if the layer
  // measures its label itself.
  layer.init();
  expect(layer.descLab.textFlow[1].text).toBe('（5/10）');
});
