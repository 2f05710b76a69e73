import { expect, test } from 'vitest';
import { Measure, System } from '../../src/core/ids';
import { featureWith } from '../../src/core/modules/feature';
import { registry } from '../../src/core/modules/registry';
import * as features from '../../src/features';
import { gather } from '../../tools/build/gather';
import { TaskKind } from './kinds';

interface TaskRow {
  id: number;
  type: number;
  textId: number;
  activeId: TaskKind;
  taskValue1: number;
  guideValue?: number;
  nextId: number;
  system?: System;
}

const [EVENT, STORY] = [0, 1];
/** The day on which most players have finished the first tasks, and the level after which they are some days old. */
const [SOON, GROWN] = [2, 30];

const { tables, texts } = await gather();
const tasks = Object.values(tables.TaskConfig as Record<number, TaskRow>);
const systems = tables.SystemConfig as Record<number, { conditions?: { type: number; value: number }[] }>;
const sizeOf = (table: string): number => Object.keys(tables[table] ?? {}).length;

test('the story waits for no system: it asks for the level first, and leaves out what opens on a later day', () => {
  registry.add(features);
  let level = 1;
  const waiting: string[] = [];
  for (const { activeId, taskValue1, guideValue = 0, system, textId } of tasks.filter(({ type }) => type === STORY)) {
    if (activeId === TaskKind.Level) level = taskValue1;
    const target = featureWith('jumps', guideValue)?.system;
    // These two open with their first task.
    const needed = target === System.SummonBoss || target === System.Chapters ? undefined : (system ?? target);
    const { conditions = [] } = systems[needed ?? 0] ?? {};
    const isLate = ({ type, value }: { type: number; value: number }) =>
      type === Measure.Level ? value > level : type !== Measure.PlayerDay || (value > SOON && level < GROWN);
    if ((needed && !system) || conditions.some(isLate)) waiting.push(texts[textId]);
  }
  expect(waiting).toEqual([]);
});

test('each task of an event leads to the place where it is done', () => {
  const lost = tasks.filter(({ type, guideValue }) => type === EVENT && !guideValue);
  expect(lost.map(({ textId }) => texts[textId])).toEqual([]);
});

test('no task asks for more than the world has', () => {
  const most: { [kind in TaskKind]?: number } = {
    [TaskKind.BoxLevel]: sizeOf('BoxConfig'),
    [TaskKind.BoxStage]: sizeOf('BoxTierConfig'),
    [TaskKind.Level]: sizeOf('RoleLevelConfig'),
    [TaskKind.Ascend]: sizeOf('RoleStageConfig') - 1,
    [TaskKind.PassLevel]: sizeOf('LevelConfig'),
    [TaskKind.MeetElves]: sizeOf('ElfConfig'),
    [TaskKind.HomeLevel]: sizeOf('HomelandLevelConfig'),
  };
  expect(Object.entries(most).filter(([, count]) => count < 2)).toEqual([]);
  const tooHigh = tasks.filter(({ activeId, taskValue1 }) => taskValue1 > (most[activeId] ?? Number.POSITIVE_INFINITY));
  expect(tooHigh.map(({ textId }) => texts[textId])).toEqual([]);
});
