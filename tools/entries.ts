import { dirname, join } from 'node:path';
import { parseAst } from 'rolldown/parseAst';
import type { SkinData } from '../src/engine';
import type { SkinNode } from '../src/engine/ui/theme';
import type { World } from './build/gather';

// Finds windows that nothing opens. Follows the code from what runs by itself, such as features and models, through all names that it mentions.
// A class is in use if its name is mentioned, and a method if its class is in use and its name is mentioned anywhere. Names that are
// assembled at run time are not found. A tap on a part that the skin hides counts only if the code also mentions this part elsewhere, so that it
// may show it.

/** A part of the syntax tree. */
// biome-ignore lint/suspicious/noExplicitAny: the parser has a type for each kind
type Node = any;

interface Source {
  file: string;
  /** Imported name → "file#name"; "file#*" for a whole file. */
  imports: Map<string, string>;
  /** Statements that run when the file loads. */
  statements: Node[];
  /** Parts that stay hidden forever. */
  hidden: Set<string>;
}

interface Declared {
  source: Source;
  name: string;
  node: Node;
}

/** Functions that mention a window without opening it. */
const NOT_OPENING = ['isOpen', 'isShow', 'close', 'closeWindow', 'uncover', 'takeBack'];
/** Members of a feature that open nothing by themselves. Jumps count only if a table uses them. */
const NOT_STARTING = ['guides', 'jumps', 'red'];
/** Columns of tables that contain jump ids. */
const JUMP_COLUMN = /jump|scene|guideValue/i;

const nameOf = ({ name, value }: Node): string => name ?? String(value);

function* namesIn(pattern: Node): Generator<string> {
  if (pattern?.type === 'Identifier') yield pattern.name;
  else
    for (const part of pattern?.elements ?? pattern?.properties ?? [])
      yield* namesIn(part?.value ?? part?.left ?? part);
}

/** The class to which a statement such as `RoleMainWin.Type(1)(RoleInfoPanel)` adds something. */
const ownerOf = (node: Node): string | undefined =>
  node?.type === 'Identifier' ? node.name : node && ownerOf(node.expression ?? node.callee ?? node.object);

/** The part in `this._AddClick(this.part, …)`. */
const tappedPart = ({ type, callee, arguments: given }: Node): string | undefined =>
  type === 'CallExpression' && callee.property?.name === '_AddClick' ? given[0]?.property?.name : undefined;

/** Finds the parts of a skin that are hidden, or lie in a hidden group, and that the code never shows. */
function* hiddenIn(
  { id, props, inStates, children = [] }: Partial<SkinNode>,
  code: string,
  above = false,
): Generator<string> {
  const canShow = (): boolean => !!inStates || (!!id && new RegExp(`(?<!_AddClick\\(this\\.)\\b${id}\\b`).test(code));
  const isHidden = above || (props?.visible === false && !canShow());
  if (isHidden && id) yield id;
  for (const child of children) yield* hiddenIn(child, code, isHidden);
}

const isFeature = ({ type, callee }: Node): boolean => type === 'CallExpression' && callee.name === 'feature';

function jumpIds(tables: World['tables']): Set<number> {
  const ids = new Set<number>();
  const read = (value: unknown, column: string): void => {
    if (typeof value === 'number') {
      if (JUMP_COLUMN.test(column)) ids.add(value);
    } else if (value && typeof value === 'object')
      for (const [key, inner] of Object.entries(value)) read(inner, /^\d+$/.test(key) ? column : key);
  };
  read(tables, '');
  return ids;
}

export class Entries {
  private readonly declared = new Map<string, Declared>();
  private readonly byName = new Map<string, string[]>();
  private readonly sources: Source[] = [];
  private readonly inUse = new Set<string>();
  private readonly mentioned = new Set<string>();
  /** Name or "file#class" → what it brings into use. */
  private readonly waiting = new Map<string, (() => void)[]>();
  private readonly next: (() => void)[] = [];

  constructor(
    files: Readonly<Record<string, string>>,
    private readonly skins: Readonly<Record<string, SkinData>>,
    tables: World['tables'],
  ) {
    for (const [file, text] of Object.entries(files)) this.read(file, text, files);
    const jumps = jumpIds(tables);
    for (const source of this.sources) for (const node of source.statements) this.start(source, node, jumps);
    for (let step = this.next.pop(); step; step = this.next.pop()) step();
  }

  /** Whether the code reaches a class. Another name for a reached one counts too. */
  has(name: string): boolean {
    return (this.byName.get(name) ?? []).some((key) => {
      const { node, source } = this.declared.get(key)!;
      const isAlias = node.type === 'Identifier' || node.type === 'MemberExpression';
      const original = isAlias && this.keyOf(source, ownerOf(node) ?? '');
      return this.inUse.has(key) || (original && this.inUse.has(original));
    });
  }

  fileOf = (name: string): string | undefined => this.byName.get(name)?.[0].split('#')[0];

  // ---- reading

  private read(file: string, text: string, files: object): void {
    const source: Source = { file, imports: new Map(), statements: [], hidden: new Set() };
    this.sources.push(source);
    const pathOf = (from: string): string => {
      const path = join(dirname(file), from).replaceAll('\\', '/');
      return `${path}.ts` in files ? `${path}.ts` : `${path}/index.ts`;
    };
    for (const [, name] of text.matchAll(/^ *export class (\w+)/gm))
      for (const part of hiddenIn(this.skins[`${name}Skin`] ?? {}, text)) source.hidden.add(part);
    for (const statement of parseAst(text, { lang: 'ts' }).body as Node[]) {
      if (statement.type === 'ImportDeclaration') {
        if (statement.importKind === 'type') continue;
        for (const { local, imported } of statement.specifiers)
          source.imports.set(local.name, `${pathOf(statement.source.value)}#${imported ? nameOf(imported) : '*'}`);
      } else this.declare(source, statement.declaration ?? statement);
    }
  }

  private declare(source: Source, node: Node): void {
    const add = (name: string, value: Node): void => {
      const key = `${source.file}#${name}`;
      this.declared.set(key, { source, name, node: value });
      this.byName.set(name, [...(this.byName.get(name) ?? []), key]);
    };
    if (/^TS|^Export/.test(node.type)) return;
    if (node.type === 'VariableDeclaration')
      for (const { id, init } of node.declarations) {
        for (const name of namesIn(id)) add(name, init ?? id);
        if (init && isFeature(init)) source.statements.push(init);
      }
    else if (node.id) add(node.id.name, node);
    else source.statements.push(node);
  }

  // ---- following

  private start(source: Source, node: Node, jumps: ReadonlySet<number>): void {
    if (isFeature(node)) {
      for (const { key, value } of node.arguments[0].properties) {
        if (!NOT_STARTING.includes(key?.name)) this.follow(source, value);
        if (key?.name !== 'jumps') continue;
        for (const jump of value.properties) if (jumps.has(Number(nameOf(jump.key)))) this.follow(source, jump.value);
      }
      return;
    }
    const owner = this.keyOf(source, ownerOf(node) ?? '');
    const isClass = !!owner && this.declared.get(owner)?.node.type === 'ClassDeclaration';
    this.after(isClass ? owner : undefined, () => this.follow(source, node));
  }

  /** Runs a step when a name has been mentioned or a class is in use. */
  private after(what: string | undefined, step: () => void): void {
    if (!what || this.mentioned.has(what) || this.inUse.has(what)) this.next.push(step);
    else this.waiting.set(what, [...(this.waiting.get(what) ?? []), step]);
  }

  private happened(what: string): void {
    this.next.push(...(this.waiting.get(what) ?? []));
    this.waiting.delete(what);
  }

  private keyOf({ file, imports }: Source, name: string): string | undefined {
    const key = this.declared.has(`${file}#${name}`) ? `${file}#${name}` : imports.get(name);
    // A name that comes through an index file.
    return key && !key.endsWith('#*') && !this.declared.has(key) ? this.byName.get(key.split('#')[1])?.[0] : key;
  }

  private use(key: string): void {
    if (this.inUse.has(key)) return;
    this.inUse.add(key);
    if (key.endsWith('#*')) {
      for (const other of this.declared.keys()) if (other.startsWith(key.slice(0, -1))) this.use(other);
      return;
    }
    this.happened(key);
    const { source, name, node } = this.declared.get(key)!;
    this.useSkin(`${name}Skin`);
    if (node.type !== 'ClassDeclaration') {
      this.follow(source, node);
      return;
    }
    this.follow(source, node.superClass);
    for (const member of node.body.body) {
      const called =
        member.key && !member.computed && nameOf(member.key) !== 'constructor' ? nameOf(member.key) : undefined;
      this.after(called, () => this.follow(source, member.value ?? member));
    }
  }

  private useSkin(name: string): void {
    if (!Object.hasOwn(this.skins, name) || this.inUse.has(`skin ${name}`)) return;
    this.inUse.add(`skin ${name}`);
    for (const [, word] of JSON.stringify(this.skins[name]).matchAll(/"(\w+)"/g)) this.mention(word);
  }

  /** Members of this name are in use. */
  private call(name: string): void {
    if (this.mentioned.has(name)) return;
    this.mentioned.add(name);
    this.happened(name);
  }

  private mention(name: string): void {
    this.call(name);
    // Only classes and entry rules are found by name.
    if (/^[A-Z]/.test(name)) for (const key of this.byName.get(name) ?? []) this.use(key);
    this.useSkin(name);
  }

  private follow(source: Source, node: Node): void {
    if (Array.isArray(node)) for (const part of node) this.follow(source, part);
    else if (typeof node?.type !== 'string') return;
    else if (node.type.startsWith('TS')) this.follow(source, node.expression);
    else if (node.type === 'Identifier') {
      const key = this.keyOf(source, node.name);
      if (key && (this.declared.has(key) || key.endsWith('#*'))) this.use(key);
      else this.mention(node.name);
      this.call(node.name);
    } else if (node.type === 'Literal') {
      if (typeof node.value === 'string' && /^[\w.]+$/.test(node.value))
        for (const word of node.value.split('.')) this.mention(word);
    } else if (source.hidden.has(tappedPart(node) ?? '')) return;
    else if (!(node.type === 'CallExpression' && NOT_OPENING.includes(node.callee.name ?? node.callee.property?.name)))
      // Most members are positions and names.
      for (const part in node)
        if (typeof node[part] === 'object' && part !== 'typeAnnotation') this.follow(source, node[part]);
  }
}
