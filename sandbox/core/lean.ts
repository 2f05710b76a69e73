import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { PushId, type PushName, RequestId, type RequestName } from '../../src/net/protocol/messages';
import type { Message } from '../../src/net/protocol/packet';
import { root } from '../../tools/files';
import { Connection } from './Connection';

type Members = Record<string, unknown>;

const isRecord = (value: unknown): value is Members => typeof value === 'object' && value !== null;
const isEmpty = (value: unknown): boolean =>
  value === 0 || value === '' || value === false || (isRecord(value) && !Object.keys(value).length);

/** Returns a copy without zeros, empty texts, lists and records. Entries of lists and maps stay, since their place or id has a meaning. */
export function withoutEmpties<Value>(value: Value): Value {
  if (!isRecord(value)) return value;
  if (Array.isArray(value)) return value.map(withoutEmpties) as Value;
  const left = Object.entries(value)
    .map(([name, member]) => [name, withoutEmpties(member)] as const)
    .filter(([name, member]) => /^-?\d/.test(name) || !isEmpty(member));
  return Object.fromEntries(left) as Value;
}

/** Removes a member from a copy. "players[].power" and "cards{}.time" name a member of all entries. */
function remove(value: unknown, [name, ...path]: readonly string[]): void {
  if (!isRecord(value)) return;
  const [, member, isMany] = /^(\w+)(\[\]|\{\})?$/.exec(name)!;
  if (!path.length) delete value[member];
  else if (!isMany) remove(value[member], path);
  else if (isRecord(value[member])) for (const entry of Object.values(value[member])) remove(entry, path);
}

/** The members that `docs/operator.md` lists as those of this client, by message. */
function ownMembers(): Map<string, string[][]> {
  const [, list = ''] = readFileSync(join(root, 'docs/operator.md'), 'utf8').split('\n## Members of this client\n');
  const quoted = (cell: string): string[] => [...cell.matchAll(/`(.+?)`/g)].map(([, name]) => name);
  const all = new Map<string, string[][]>();
  for (const [, names, members] of list.split('\n## ')[0].matchAll(/^\| (`.*?) \| (.*?) \|/gm))
    for (const name of quoted(names))
      all.set(name, [...(all.get(name) ?? []), ...quoted(members).map((path) => path.split('.'))]);
  return all;
}

/** Read only when needed, because players of a release have no documentation. */
let own: Map<string, string[][]> | undefined;
const replies = new Map(Object.entries(RequestId).map(([name, id]) => [id as number, name as RequestName]));
const pushes = new Map(Object.entries(PushId).map(([name, id]) => [id as number, name as PushName]));
/** The code of a refusal that has no text. */
const SOME_CODE = 7;

function lean({ tag, msgUid, data, err }: Message): Message {
  if (err !== undefined) return { tag, msgUid, data: { result: SOME_CODE } };
  const left = withoutEmpties(data);
  const name = (msgUid ? replies : pushes).get(tag);
  own ??= ownMembers();
  for (const path of own.get(name ?? '') ?? []) remove(left, path);
  return { tag, msgUid, data: left };
}

/**
 * Simulates another server. It leaves out empty values and the members that only this client knows, refuses with a code instead of a text,
 * and sends a reply before the pushes of the same step. Pushes of different kinds come in reverse order.
 */
export class LeanConnection extends Connection {
  override packets(messages: readonly Message[]): Uint8Array<ArrayBuffer>[] {
    const kinds = [...new Set(messages.map(({ tag }) => tag))];
    const turnOf = ({ tag, msgUid }: Message): number => (msgUid ? kinds.length : kinds.indexOf(tag));
    return super.packets([...messages].sort((one, other) => turnOf(other) - turnOf(one)).map(lean));
  }
}
