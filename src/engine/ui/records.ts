/**
 * What a record is about: its `id` or, without one, its first member. Windows often create new records for the same rows, such as
 * `{ id: 5, state }` or `{ player, power }`.
 */
const subjectOf = (record: unknown): unknown =>
  record && typeof record === 'object' ? ((record as { id?: unknown }).id ?? Object.values(record)[0]) : record;

export const isSameSubject = (a: unknown, b: unknown): boolean => a === b || subjectOf(a) === subjectOf(b);

/** Whether any record of the first list is also in the second one. */
export function overlap(a: readonly unknown[], b: readonly unknown[]): boolean {
  const subjects = new Set(a.map(subjectOf));
  return b.some((record) => subjects.has(subjectOf(record)));
}

/** `isNew` is true while a cell gets the record of another row. Its bars then show the new value at once, without sliding there. */
export const arriving = { isNew: false };
