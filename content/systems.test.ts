/*
 * Checks rules that span the finished tables, which no single content module can see for itself.
 * Each test builds the tables and mostly collects the offending entries, so that a failure names
 * them instead of just saying false.
 */
import { expect, test } from 'vitest';
import { turnOf } from '../sandbox/activity/schedule';
import { DAY } from '../sandbox/core/days';
import type { ActivityRow } from '../src/activity/base/tables';
import { Measure, System } from '../src/core/ids';
import { builtTables } from '../tools/build/tables';

interface SystemRow {
  id: number;
  icon?: string;
  banner?: string;
  order?: number;
  conditions?: { type: number; value: number }[];
}

test('every system can be unlocked', async () => {
  const tables = builtTables();
  // A numeric enum also holds its names as values, so only the numbers are ids.
  const ids = Object.values(System).filter((id) => typeof id === 'number');
  expect(ids.filter((id) => !(id in tables.SystemConfig)).map((id) => System[id])).toEqual([]);
});

test('every mode with presets has its own picture', () => {
  const { RaidPresetConfig: modes, SystemConfig: systems } = builtTables() as {
    RaidPresetConfig: Record<number, { system: number }>;
    SystemConfig: Record<number, SystemRow>;
  };
  const pictures = Object.values(modes).map(({ system }) => systems[system].banner);
  // Keeps missing pictures and each repetition after the first: a, b, a leaves one a.
  expect(pictures.filter((picture, i) => !picture || pictures.indexOf(picture) !== i)).toEqual([]);
});

test('each new level or day unlocks at most one system', async () => {
  const tables = builtTables();
  const announced = Object.values(tables.SystemConfig as Record<number, SystemRow>).filter(({ icon }) => icon);
  // The comparison is left out of the key, and the order of the conditions matters.
  const moments = announced.map(({ conditions = [] }) =>
    conditions.map(({ type, value }) => `${type}:${value}`).join(),
  );
  expect(moments.filter((moment, i) => moments.indexOf(moment) !== i)).toEqual([]);
  // Days must differ even when the levels beside them do: day 3 with level 10 and day 3 with level
  // 12 pass the check above but fail here.
  const days = announced.flatMap(({ conditions = [] }) =>
    conditions.filter(({ type }) => type === Measure.PlayerDay).map(({ value }) => value),
  );
  expect(days).toEqual([...new Set(days)]);
});

test('the calendar lists systems in the order of the levels that unlock them', () => {
  const systems = Object.values(builtTables().SystemConfig as Record<number, SystemRow>);
  const listed = systems.filter(({ order = 0 }) => order > 0).sort((a, b) => a.order! - b.order!);
  // Systems that open by something other than a level drop out here. Equal levels next to each
  // other pass.
  const levels = listed.flatMap(({ conditions = [] }) =>
    conditions.filter(({ type }) => type === Measure.Level).map(({ value }) => value),
  );
  expect(levels).toEqual(levels.toSorted((a, b) => a - b));
});

test('few events run at the same time', async () => {
  const tables = builtTables();
  const events = Object.values(tables.ActivityConfig as Record<number, ActivityRow>);
  // Events with the same dates share a window.
  const datesAt = (day: number) =>
    new Set(
      events.flatMap(({ when }) => {
        // The end of a turn is exclusive. The key ignores the pause, so events with the same start
        // and length count once.
        const turn = turnOf(when, 0, day * DAY);
        return when && turn && day * DAY < turn.end ? [`${when.from} ${when.days}`] : [];
      }),
    );
  // 300 days span more than four of the 70-day rounds of `eachRound`.
  const counts = Array.from({ length: 300 }, (_, day) => datesAt(day).size);
  // Together the two limits allow 4 to 10 different windows on each day.
  expect(Math.max(...counts)).toBeLessThan(11);
  expect(Math.min(...counts)).toBeGreaterThan(3);
});
