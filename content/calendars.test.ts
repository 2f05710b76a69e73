import { expect, test } from 'vitest';
import { builtTables } from '../tools/build/tables';

/** The game must go on until then without new tables. */
const LAST = Date.parse('2035-12-01');
const [EARLIEST, LATEST] = [Date.parse('2020-01-01'), Date.parse('2200-01-01')];

/** All dates in a table, in ms. */
const datesIn = (value: unknown): number[] => {
  if (typeof value === 'number') return value > EARLIEST && value < LATEST ? [value] : [];
  return typeof value === 'object' && value ? Object.values(value).flatMap(datesIn) : [];
};

test('no calendar ends before December 2035', () => {
  const ends = Object.entries(builtTables()).flatMap(([name, table]) => {
    const dates = datesIn(table);
    return dates.length ? [[name, new Date(Math.max(...dates)).toISOString()]] : [];
  });
  expect(ends.length).toBeGreaterThan(3);
  expect(ends.filter(([, end]) => Date.parse(end) < LAST)).toEqual([]);
});
