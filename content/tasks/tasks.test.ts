/*
 * Checks the gathered task rows against the other tables, so that the tasks stay within what a
 * player can reach. The tables and texts are gathered once, before the tests run, and shared by
 * them. Each test collects the texts of offending tasks and expects an empty list, so a failure
 * shows which tasks to look at. The first test also registers the features, which it needs to find
 * the system that a guide leads to.
 */
import { expect, test } from 'vitest';
import type { ActivityRow } from '../../src/activity/base/tables';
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
  // Integer keys are enumerated in ascending order, so `level` holds what the latest level task
  // asked for, provided that the ids follow the story.
  for (const { activeId, taskValue1, guideValue = 0, system, textId } of tasks.filter(({ type }) => type === STORY)) {
    if (activeId === TaskKind.Level) level = taskValue1;
    const target = featureWith('jumps', guideValue)?.system;
    // These two open with their first task.
    const needed = target === System.SummonBoss || target === System.Chapters ? undefined : (system ?? target);
    const { conditions = [] } = systems[needed ?? 0] ?? {};
    // A day condition counts as late above day 2 while the level is below 30: day 3 is late at
    // level 29, but not at level 30.
    const isLate = ({ type, value }: { type: number; value: number }) =>
      type === Measure.Level ? value > level : type !== Measure.PlayerDay || (value > SOON && level < GROWN);
    // A task whose guide leads to a system must also name it in `system`, or it is reported even
    // without conditions.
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
  // A missing table has size 0 and is reported here, before its size is used as a limit.
  expect(Object.entries(most).filter(([, count]) => count < 2)).toEqual([]);
  const tooHigh = tasks.filter(({ activeId, taskValue1 }) => taskValue1 > (most[activeId] ?? Number.POSITIVE_INFINITY));
  expect(tooHigh.map(({ textId }) => texts[textId])).toEqual([]);
});

/** Day → level, and number of passed stages, of a player without payments (`bench/month.ts`). */
const pace: [day: number, level: number, stages: number][] = [
  [4, 15, 29],
  [8, 23, 38],
  [14, 34, 45],
  [20, 44, 50],
];

/** All numbers in a table, also those of its keys. */
const numbersIn = (value: unknown): number[] =>
  typeof value === 'object' && value
    ? Object.entries(value).flatMap(([key, part]) => [Number(key), ...numbersIn(part)])
    : [Number(value)];

test('the tasks of an event can be done before it ends, without payments', () => {
  const late: string[] = [];
  const events = Object.values(tables.ActivityConfig as Record<number, ActivityRow>);
  for (const { id, activityType, when } of events) {
    // The first day counts too: 7 days from day 3 end on day 9, which takes the pace of day 8.
    const end = when ? when.from + when.days - 1 : Number.POSITIVE_INFINITY;
    const [, level, stages] = pace.findLast(([day]) => day <= end) ?? [0, 1, 0];
    // The capital after the number keeps type 1 from matching the tables of type 12.
    const own = Object.entries(tables).filter(([name]) => new RegExp(`^Activity${activityType}[A-Z]`).test(name));
    // Keys and values are gathered alike, so a task id is found wherever it stands in the rows.
    const ids = new Set(own.flatMap(([, rows]) => numbersIn(rows[id])));
    const most: { [kind in TaskKind]?: number } = { [TaskKind.Level]: level, [TaskKind.PassLevel]: stages };
    for (const { id: task, type, activeId, taskValue1, textId } of tasks)
      if (type === EVENT && ids.has(task) && taskValue1 > (most[activeId] ?? taskValue1)) late.push(texts[textId]);
  }
  expect(late).toEqual([]);
});
