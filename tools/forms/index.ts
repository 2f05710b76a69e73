/*
 * Asks the TypeScript checker how messages and tables are built, and writes the answer as compact
 * forms for completing data. `writeForms` digests the sources and hands `collectForms` to `kept`;
 * `collectForms` passes replies, pushes and tables through one `Collector`, and `simplified` then
 * shrinks and renumbers the result. A kind is a letter for a primitive, an index into `types` for
 * an object, or null where there is no form. Indexes are valid only with the list they were made
 * for.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { API, type Checker, SymbolFlags, type Type, TypeFlags } from 'typescript/sync';
import type { Form, Forms, Kind } from '../../src/core/forms/forms';
import { digest, kept } from '../cache';
import { filesBelow, root, writeChanged } from '../files';

const MESSAGES = 'src/net/protocol/messages.ts';
const TABLES = 'src/core/config/rows.ts';
const WRITTEN = 'src/generated/forms.ts';
const NOTHING = TypeFlags.Null | TypeFlags.Undefined | TypeFlags.Void;

/** Collects the forms of types. Types with the same members share one. */
class Collector {
  readonly types: (Form | null)[] = [];
  /**
   * Type id → index in `types`. A type that contains itself is found here instead of being
   * followed forever.
   */
  private readonly known = new Map<number, Kind>();

  constructor(private readonly checker: Checker) {}

  /** `isOptional`: undefined is one of the types, and does not count. */
  kindOf(type: Type, isOptional = false): Kind {
    const { flags } = type;
    // The primitive tests must come before the union test, because the checker also treats
    // `boolean` (true | false) as a union.
    if (flags & (TypeFlags.NumberLike | TypeFlags.EnumLike)) return 'n';
    if (flags & TypeFlags.StringLike) return 's';
    if (flags & TypeFlags.BooleanLike) return 'b';
    if (type.isUnionType())
      return this.kindOfUnion(type.getTypes().filter(({ flags }) => !(isOptional && flags & NOTHING)));
    if (!(flags & (TypeFlags.Object | TypeFlags.Intersection))) return null;
    const known = this.known.get(type.id);
    if (known !== undefined) return known;
    if (type.isTupleType() || type.getCallSignatures().length) return null;
    // The index is reserved and remembered before the members are visited, so a type that refers
    // to itself finds it. `push` returns the new length: 1 for the first type, hence index 0.
    const index = this.types.push(null) - 1;
    this.known.set(type.id, index);
    this.types[index] = this.formOf(type);
    return index;
  }

  /** A union has a form only if all its types agree. Of the replies to a request, the form is that of the successful one. */
  private kindOfUnion(types: readonly Type[]): Kind {
    if (types.some(({ flags }) => flags & NOTHING)) return null;
    const successful = types.filter((type) => this.isSuccess(type));
    // 'a' | 'b' gives only 's' and so has a kind; number | string gives two and so null. Two
    // object types have different indexes here, even with the same members, and also give null.
    const kinds = new Set((successful.length ? successful : types).map((type) => this.kindOf(type)));
    return kinds.size === 1 ? [...kinds][0] : null;
  }

  /**
   * Successful means that the type of `result` includes the literal 0, alone or in a union such as
   * 0 | 5.
   */
  private isSuccess(type: Type): boolean {
    const result = type.flags & (TypeFlags.Object | TypeFlags.Intersection) ? type.getProperty('result') : undefined;
    const kinds = result && this.checker.getTypeOfSymbol(result);
    const all = kinds?.isUnionType() ? kinds.getTypes() : kinds ? [kinds] : [];
    return all.some((one) => one.isNumberLiteralType() && one.value === 0);
  }

  private formOf(type: Type): Form {
    const entry = type.getIndexInfos()[0]?.valueType;
    if (entry && this.checker.isArrayLikeType(type)) return { l: this.kindOf(entry, true) };
    const members = type.getProperties();
    if (entry && !members.length) return { m: this.kindOf(entry, true) };
    const types = members.length ? this.checker.getTypeOfSymbol(members) : [];
    const form: { o: Record<string, Kind | [Kind]> } = { o: {} };
    for (const [i, { name, flags }] of members.entries()) {
      const isOptional = (flags & SymbolFlags.Optional) !== 0;
      const kind = this.kindOf(types[i], isOptional);
      // `id: number; note?: string` becomes { id: 'n', note: ['s'] }: the brackets mark a member
      // that may be missing. Members without a kind are left out.
      if (kind !== null) form.o[name] = isOptional ? [kind] : kind;
    }
    return form;
  }
}

/** Joins forms with the same content, and leaves out optional members in which nothing has to be completed. */
function simplified({ types, coded, blank, ...kinds }: Forms): Forms {
  const isForm = (kind: Kind): kind is number => typeof kind === 'number';
  const optional = (told: Kind | [Kind]): told is [Kind] => Array.isArray(told);

  // A form without required members at any depth needs no completion. Forms may contain each other.
  const inert = new Set(types.keys());
  const isInert = (form: Form): boolean => {
    if (!('o' in form)) {
      const inner = 'l' in form ? form.l : form.m;
      return !isForm(inner) || inert.has(inner);
    }
    return Object.values(form.o).every((told) => optional(told) && (!isForm(told[0]) || inert.has(told[0])));
  };
  // All forms start as inert, so that those which contain each other only optionally can stay so.
  // With 0 = { o: { b: [1] } } and 1 = { o: { x: 'n' } }, the first pass removes 1, the second 0,
  // and the third finds nothing to remove.
  for (let before = -1; before !== inert.size; ) {
    before = inert.size;
    for (const index of inert) if (!isInert(types[index])) inert.delete(index);
  }
  const needed = (form: Form): Form =>
    'o' in form
      ? {
          o: Object.fromEntries(
            Object.entries(form.o).filter(([, told]) => !optional(told) || (isForm(told[0]) && !inert.has(told[0]))),
          ),
        }
      : form;
  const forms = types.map(needed);

  // Forms are equal if they have the same members, whose forms are equal.
  let group: number[] = forms.map(() => 0);
  const withGroups = (value: unknown): string =>
    JSON.stringify(value, (_key, part) => (typeof part === 'number' ? group[part] : part));
  // All forms start in group 0, and groups are split until their number stops growing. { o: { x:
  // 'n' } }, { l: 0 } and { l: 1 } get the groups 0, 1, 1 in the first round and 0, 1, 2 in the
  // second; the third confirms them.
  for (let count = 0; ; ) {
    const ids = new Map<string, number>();
    const next = forms.map((form) => {
      const text = withGroups(form);
      if (!ids.has(text)) ids.set(text, ids.size);
      return ids.get(text)!;
    });
    group = next;
    if (ids.size === count) break;
    count = ids.size;
  }
  // Group ids follow the order of first appearance, so each is also the index of its form in the
  // new list: groups 0, 1, 0, 2 keep the forms 0, 1 and 3.
  const first = group.flatMap((id, index) => (group.indexOf(id) === index ? [index] : []));
  // `coded` and `blank` hold message ids, not indexes, so they must not pass through `withGroups`,
  // which replaces every number.
  return { coded, blank, ...JSON.parse(withGroups({ ...kinds, types: first.map((index) => forms[index]) })) };
}

/**
 * The written module is left out, as its content would otherwise change the digest in
 * `writeForms`.
 */
const sources = (): string[] =>
  filesBelow('src', (file) => /(?<!\.test)\.ts$/.test(file) && file !== WRITTEN).map((file) => join(root, file));

/** Returns the forms of all messages and tables. */
export function collectForms(): Forms {
  const api = new API({ cwd: root });
  try {
    const { options } = api.parseConfigFile(join(root, 'tsconfig.json'));
    const { checker } = api.createProgram(sources(), options).getProject();
    const exported = (file: string, name: string) => {
      const module = checker.getSymbolOfSourceFile(join(root, file))!;
      return checker.getExportsOfModule(module).find((symbol) => symbol.name === name)!;
    };
    const collector = new Collector(checker);

    /** The kinds of all members of a type, by the ids that `ids` gives to their names. */
    const kindsOf = (file: string, name: string, ids: (name: string) => string, part = (type: Type) => type) => {
      const members = checker.getDeclaredTypeOfSymbol(exported(file, name)).getProperties();
      const types = checker.getTypeOfSymbol(members);
      return Object.fromEntries(members.map((member, i) => [ids(member.name), collector.kindOf(part(types[i]), true)]));
    };
    const idsIn = (name: string) => {
      const members = checker.getTypeOfSymbol(exported(MESSAGES, name)).getProperties();
      const types = checker.getTypeOfSymbol(members);
      const ids = new Map(
        members.map((member, i) => [member.name, types[i].isNumberLiteralType() ? types[i].value : 0]),
      );
      return (member: string) => String(ids.get(member));
    };
    const reply = (type: Type) => checker.getReturnTypeOfSignature(type.getCallSignatures()[0]);
    const hasResult = (type: Type) =>
      (type.isUnionType() ? type.getTypes() : [type]).some((one) => one.getProperty('result'));
    // `kindsOf` ignores null and undefined, so pushes that may be empty have to be listed
    // separately in `blank`.
    const mayBeNothing = (type: Type) => type.isUnionType() && type.getTypes().some(({ flags }) => flags & NOTHING);
    const membersOf = (name: string) => checker.getDeclaredTypeOfSymbol(exported(MESSAGES, name)).getProperties();
    const [requestId, pushId] = [idsIn('RequestId'), idsIn('PushId')];
    return simplified({
      replies: kindsOf(MESSAGES, 'Requests', requestId, reply),
      coded: membersOf('Requests')
        .filter((request) => hasResult(reply(checker.getTypeOfSymbol(request))))
        .map(({ name }) => Number(requestId(name))),
      pushes: kindsOf(MESSAGES, 'Pushes', pushId),
      blank: membersOf('Pushes')
        .filter((push) => mayBeNothing(checker.getTypeOfSymbol(push)))
        .map(({ name }) => Number(pushId(name))),
      tables: kindsOf(TABLES, 'Tables', (name) => name),
      types: collector.types as Form[],
    });
  } finally {
    api.close();
  }
}

/** Writes the forms for the local server, and the module that gives them to the client. It loads with the features. */
export async function writeForms(): Promise<void> {
  // Covers this module too, so a change to how forms are made gives a new version, just as a
  // changed source does.
  const version = digest(...[...sources(), import.meta.filename].map((file) => readFileSync(file)));
  const forms = await kept('forms/forms', version, () => Buffer.from(JSON.stringify(collectForms())));
  // Stringified twice: the outer call turns the JSON text into a quoted literal, which the module
  // parses when it loads.
  const code = `import { useForms } from '../core/forms/complete';\n\nuseForms(JSON.parse(${JSON.stringify(String(forms))}));\n`;
  writeChanged(join(root, WRITTEN), code);
  writeChanged(join(root, 'src/generated/forms.json'), forms);
}

if (process.argv[1]?.endsWith('forms/index.ts')) await writeForms();
