/**
 * What a record is about: its `id` or, without one, its first member. Windows often create new records for the same rows, such as
 * `{ id: 5, state }` or `{ player, power }`. With a higher `depth`, the first member may be such a record, too.
 */
function subjectOf(record: unknown, depth = 1): unknown {
  if (!depth || !record || typeof record !== 'object') return record;
  return (record as { id?: unknown }).id ?? subjectOf(Object.values(record)[0], depth - 1);
}

export const isSameSubject = (a: unknown, b: unknown): boolean => a === b || subjectOf(a) === subjectOf(b);

/** A shop has rows such as `[{ cfg: { id: 5 } }]`. */
const DEEPEST = 3;

/** Whether any record of the first list is also in the second one. */
export function overlap(a: readonly unknown[], b: readonly unknown[]): boolean {
  const subjects = new Set(a.map((record) => subjectOf(record, DEEPEST)));
  return b.some((record) => subjects.has(subjectOf(record, DEEPEST)));
}

/** `isNew` is true while a cell gets the record of another row. Its bars then show the new value at once, without sliding there. */
export const arriving = { isNew: false };

/**
 * `subject` is true while a cell gets a record about something else, also outside of a list. Its pictures then never stay until the new ones
 * have loaded.
 */
export const changing = { subject: false };
