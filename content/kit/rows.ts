import type { Stack } from '../../src/ui/rows';

/** An item and how many of it. */
export type Thing = readonly [item: number, count: number];
/** Item → count, or a list of pairs if the order matters or an item occurs twice. Further elements of a pair are ignored. */
export type Items =
  | Readonly<Record<number, number | undefined>>
  | readonly (readonly [item: number, count: number, ...more: unknown[]])[];

export const stack = (id: number, count: number): Stack => ({ id, count });

/** Converts items and their counts to the format of rewards and costs in tables: `stacks({ [Item.Jade]: 80, [Item.Gold]: 2000 })`. */
export const stacks = (items: Items = {}): Stack[] =>
  (Array.isArray(items) ? items : Object.entries(items)).map(([id, count]) => stack(Number(id), count));

/** Numbers the rows of a list, starting with 1 or `first`. */
export const numbered = <Row>(rows: readonly Row[], first = 1): Record<number, Row> =>
  Object.fromEntries(rows.map((row, i) => [first + i, row]));

/** Creates a table with the `id` of each row as its key. */
export const byId = <Row extends { id: number }>(rows: readonly Row[]): Record<number, Row> =>
  Object.fromEntries(rows.map((row) => [row.id, row]));

type Together<Part> = (Part extends unknown ? (part: Part) => void : never) extends (all: infer All) => void
  ? All
  : never;

/** Merges parts of tables. Several parts may contribute rows to the same table, but two rows with the same id are an error. */
export function joined<Parts extends object[]>(...parts: Parts): Together<Parts[number]> {
  const tables: Record<string, Record<string, unknown>> = {};
  for (const part of parts)
    for (const [table, rows] of Object.entries(part)) {
      tables[table] ??= {};
      for (const [id, row] of Object.entries(rows)) {
        if (id in tables[table]) throw new Error(`${table} has two rows with the id ${id}`);
        tables[table][id] = row;
      }
    }
  return tables as Together<Parts[number]>;
}
