import { expect, test, vi } from 'vitest';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import * as features from '../../features';
import { startUi, tap } from '../testStage';
import { TaskList } from './TaskList';
import type { TaskRow } from './TaskRow';

const row = { textId: 0, activeId: 1, taskValue1: 10, reward: [] };
const stage = startUi(features, {
  LanguageConfig: {},
  TaskConfig: { 1: row, 2: row, 3: row, 4: { ...row, activeId: 202 } },
});
vi.spyOn(console, 'warn').mockImplementation(() => {});

test('a list follows its tasks, and one tap takes all that waits', () => {
  const sendTaskReward = vi.fn();
  const tasks = [1, 2, 3, 4].map((id) => ({ id, status: id < 3 ? 20 : 10, progress: 5 }));
  const getTaskDataByType = (type: number) => (type === 7 ? tasks : []);
  Object.assign(GameModules, { TaskModel: { getTaskDataByType, sendTaskReward, checkGuideConfig: () => true } });
  const list = stage.addChild(Object.assign(new TaskList(), { width: 600, height: 800 }));
  list.show(7);
  stage.validateNow();
  const cell = (i: number) => list.list.getElementAt(i) as unknown as TaskRow;
  expect(cell(3).countLab.text, 'payments are counted in hundredths').toBe('（0.05/0.1）');
  tap(cell(1).receiveBtn);
  expect(sendTaskReward.mock.calls[0].slice(0, 2)).toEqual([[1, 2], 7]);
  tasks[0].status = 30;
  MessageCenter.ins().dispatch('Game_Task_Update7');
  frame.advance(40);
  stage.validateNow();
  expect([cell(0).data.id, cell(3).currentState]).toEqual([2, 'rewarded']);
});
