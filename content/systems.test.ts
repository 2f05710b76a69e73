import { expect, test } from 'vitest';
import { Measure } from '../src/core/ids';
import { gather } from '../tools/build/gather';

interface SystemRow {
  id: number;
  icon?: string;
  conditions?: { type: number; value: number }[];
}

test('a new level or day announces one system at most', async () => {
  const { tables } = await gather();
  const announced = Object.values(tables.SystemConfig as Record<number, SystemRow>).filter(({ icon }) => icon);
  const moments = announced.map(({ conditions = [] }) =>
    conditions.map(({ type, value }) => `${type}:${value}`).join(),
  );
  expect(moments.filter((moment, i) => moments.indexOf(moment) !== i)).toEqual([]);
  const days = announced.flatMap(({ conditions = [] }) =>
    conditions.filter(({ type }) => type === Measure.PlayerDay).map(({ value }) => value),
  );
  expect(days).toEqual([...new Set(days)]);
});
