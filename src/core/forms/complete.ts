import type { Forms, Kind } from './forms';

/**
 * Servers and packers may leave out zeros, empty texts, lists and records. Here every message and every row gets them back, so that the code
 * can rely on its types: a required member is always there, and an optional one is missing only if this has a meaning of its own.
 *
 * The forms load with the features. The few messages and tables before the login are left as they are.
 */

type Members = Record<string, unknown>;
/** A form in the order in which it is processed: its members with their kinds, or the kind of all its entries. */
type Plan = { inner: Kind } | { members: [name: string, kind: Kind, isOptional: boolean][] };

const PLAIN = { n: 0, s: '', b: false };

let forms: Forms = { types: [], replies: {}, coded: [], pushes: {}, blank: [], tables: {} };
let plans: Plan[] = [];

export function useForms(all: Forms): void {
  forms = all;
  plans = [];
}

function planOf(index: number): Plan {
  const form = forms.types[index];
  if ('l' in form) return { inner: form.l };
  if ('m' in form) return { inner: form.m };
  const members = Object.entries(form.o).map(([name, told]): [string, Kind, boolean] =>
    Array.isArray(told) ? [name, told[0], true] : [name, told, false],
  );
  return { members };
}

function emptyOf(kind: Kind | undefined): unknown {
  if (typeof kind === 'string') return PLAIN[kind];
  if (typeof kind !== 'number') return undefined;
  return 'l' in forms.types[kind] ? [] : complete(kind, {});
}

/** Adds what is missing to a value, at all depths. */
function complete<Value>(kind: Kind | undefined, value: Value): Value {
  if (typeof kind !== 'number' || typeof value !== 'object' || value === null) return value;
  const given = value as Members;
  plans[kind] ??= planOf(kind);
  const plan = plans[kind];
  if ('inner' in plan) {
    if (typeof plan.inner === 'number') for (const key in given) complete(plan.inner, given[key]);
    return value;
  }
  for (const [name, inner, isOptional] of plan.members) {
    const member = given[name];
    if (member !== undefined && member !== null) complete(inner, member);
    else if (!isOptional) given[name] = emptyOf(inner);
  }
  return value;
}

export const completePush = (id: number, data: unknown): unknown =>
  complete(forms.pushes[id], data ?? (forms.blank.includes(id) ? undefined : emptyOf(forms.pushes[id])));

/**
 * Returns the code of a reply that contains nothing else, if the reply to this request has no codes of its own. Then it is a refusal, and must
 * not be taken for data.
 */
export function refusalIn(id: number, reply: unknown): number | undefined {
  const { result, ...others } = (reply ?? {}) as { result?: number };
  const isKnown = id in forms.replies && !forms.coded.includes(id);
  return result && isKnown && !Object.keys(others).length ? result : undefined;
}

/** Whether a reply has a code, but none of the members of a successful one. */
function isRefusal(kind: Kind | undefined, reply: unknown): boolean {
  const { result, ...others } = (reply ?? {}) as Members;
  if (typeof result !== 'number' || !result) return false;
  const form = typeof kind === 'number' ? forms.types[kind] : undefined;
  return !form || !('o' in form) || !Object.keys(others).some((name) => name in form.o);
}

/** A refusal stays as it is. Completed, it would look like data. */
export const completeReply = (id: number, reply: unknown): unknown =>
  isRefusal(forms.replies[id], reply) ? reply : complete(forms.replies[id], reply);

/** Gives rows without the column `id` their key. */
function identify(kind: Kind | undefined, rows: unknown): void {
  const form = typeof kind === 'number' ? forms.types[kind] : undefined;
  if (!form || !('m' in form) || typeof form.m !== 'number' || typeof rows !== 'object') return;
  const row = forms.types[form.m];
  for (const [key, given] of Object.entries((rows ?? {}) as Record<string, Members | null>))
    if ('m' in row) identify(form.m, given);
    else if (given && 'o' in row && row.o.id === 'n') given.id ??= Number(key);
}

export function completeTable(name: string, rows: unknown): unknown {
  identify(forms.tables[name], rows);
  return complete(forms.tables[name], rows);
}
