/*
 * Tests the helpers for content tables: text ids, merging of tables and links of tasks.
 */
import { expect, it } from 'vitest';
import { gather } from '../../tools/build/gather';
import { eventTasks, joined, TaskKind, words } from '.';
import { spoken } from './words';

it('derives the id of a text from the text', async () => {
  const number = words('只在测试里出现的草原');
  expect(words('只在测试里出现的草原')).toBe(number);
  expect((await gather()).texts[number]).toBe('只在测试里出现的草原');
  // Plants another text under the same number, which stands in for a real collision of two hashes.
  spoken[number] = '另一句话';
  expect(() => words('只在测试里出现的草原')).toThrow('get the same number');
  // `spoken` is shared by the whole module, so the planted text would otherwise make later calls
  // with this sentence throw.
  delete spoken[number];
});

it('merges parts of tables, and refuses two rows with the same id', () => {
  const [one, two] = [{ TaskConfig: { 1: 'a' } }, { TaskConfig: { 2: 'b' }, RuleConfig: { 1: 'c' } }];
  expect(joined(one, two)).toEqual({ TaskConfig: { 1: 'a', 2: 'b' }, RuleConfig: { 1: 'c' } });
  // Even an identical row is refused, since the check looks at the id alone.
  expect(() => joined(one, one)).toThrow('TaskConfig has two rows with the id 1');
});

it('links tasks to the place where they are done', () => {
  const { TaskConfig } = eventTasks(7, [
    { says: '打开宝箱', kind: TaskKind.OpenBoxes, target: 1 },
    { says: '闯关', kind: TaskKind.Fight, target: 1, jump: 301 },
    { says: '加入仙盟', kind: TaskKind.JoinGuild, target: 1 },
  ]);
  // The middle value comes from the task's own `jump`, the others from the defaults of their
  // kinds.
  expect(Object.values(TaskConfig).map((row) => (row as { guideValue?: number }).guideValue)).toEqual([
    1021, 301, 1010,
  ]);
});
