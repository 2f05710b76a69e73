import { readFileSync, statSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';
import { parseSync } from 'vite';
import { filesBelow, root } from '../files';

/** The type of an attribute, or a list of the allowed words. */
export type Kind = 'number' | 'boolean' | 'string' | 'numbers' | readonly string[];

// biome-ignore lint/suspicious/noExplicitAny: the parser's tree has no types of its own here
type Syntax = any;

interface SourceFile {
  modified: number;
  /** The classes and types exported by the file. */
  exports: string[];
  program?: Syntax;
}

interface Found {
  name: string;
  file: string;
  node: Syntax;
}

const EXPORT = /^export (?:abstract )?(?:class|type) (\w+)/gm;

/**
 * Analyses the classes in the source code of the project. Every class derived from a display object is a component, and skins can set its
 * public members. So nothing must be registered, and no game code must run.
 */
export class Classes {
  private readonly files = new Map<string, SourceFile>();
  private byName = new Map<string, string[]>();
  private lineages = new Map<string, Found[]>();

  /** Reads the files that have changed since the last call. */
  refresh(): void {
    const present = new Set(filesBelow('src', (f) => /(?<!\.test)\.ts$/.test(f) && !f.startsWith('src/generated/')));
    let changed = false;
    for (const file of this.files.keys()) if (!present.has(file)) changed = this.files.delete(file);
    for (const file of present) {
      const modified = statSync(join(root, file)).mtimeMs;
      if (this.files.get(file)?.modified === modified) continue;
      changed = true;
      const text = readFileSync(join(root, file), 'utf8');
      this.files.set(file, { modified, exports: [...text.matchAll(EXPORT)].map(([, name]) => name) });
    }
    if (!changed) return;
    this.byName = new Map();
    this.lineages = new Map();
    for (const [file, { exports }] of this.files)
      for (const name of exports) this.byName.set(name, [...(this.byName.get(name) ?? []), file]);
  }

  /** Returns the file of a component or layout used in a skin. */
  fileOf(name: string, base: 'DisplayObject' | 'Layout'): string | undefined {
    const types = this.lineage(name);
    return types.some((type) => type.name === base) && !types[0].node.abstract ? types[0].file : undefined;
  }

  /** Returns the names of a class and its superclasses, the nearest first. */
  namesOf(name: string): string[] {
    return this.lineage(name).map((type) => type.name);
  }

  /** Returns the type of a property; undefined if a skin cannot set it. */
  kindOf(name: string, property: string): Kind | undefined {
    for (const type of this.lineage(name))
      for (const member of type.node.body.body) {
        if (!isCalled(member, property) || member.static || member.readonly || !isPublic(member)) continue;
        if (member.type === 'PropertyDefinition') return this.read(type.file, declaredType(member));
        if (member.kind === 'set') return this.read(type.file, member.value.params[0].typeAnnotation?.typeAnnotation);
      }
    return undefined;
  }

  /**
   * Whether a class inherits a member: "part" if it is only declared, so that a skin can provide it; "member" if a skin must not replace
   * it.
   */
  inherited(name: string, member: string): 'part' | 'member' | undefined {
    const types = this.lineage(name);
    for (const { node } of types.slice(types[0]?.name === 'Component' ? 0 : 1)) {
      const found = node.body.body.find((m: Syntax) => isCalled(m, member) && !m.static);
      if (found) return found.declare ? 'part' : 'member';
    }
    return undefined;
  }

  private find(name: string, from = ''): Found | undefined {
    const files = this.byName.get(name) ?? [];
    const file =
      files.find((f) => f === from || f === `${from}.ts` || (from && f.startsWith(`${from}/`))) ??
      files.find((f) => f.startsWith('src/engine/')) ??
      files[0];
    // Skip interfaces with the same name, which only add the parts of a skin.
    const node =
      file && this.declarations(file).find((d) => d.id?.name === name && d.type !== 'TSInterfaceDeclaration');
    return node && { name, file, node };
  }

  private declarations(file: string): Syntax[] {
    const source = this.files.get(file)!;
    source.program ??= parseSync(file, readFileSync(join(root, file), 'utf8')).program;
    return source.program.body.map((statement: Syntax) => statement.declaration ?? statement);
  }

  /** Finds the declaration of a name in a file or in its imports. */
  private resolve(file: string, name: string): Found | undefined {
    for (const { type, specifiers, source } of this.declarations(file)) {
      const binding = type === 'ImportDeclaration' && specifiers.find((s: Syntax) => s.local.name === name);
      if (binding) return this.find(binding.imported?.name ?? name, normalize(join(dirname(file), source.value)));
    }
    return this.find(name, file);
  }

  /** Returns a class and its superclasses. */
  private lineage(name: string): Found[] {
    const known = this.lineages.get(name);
    if (known) return known;
    const types: Found[] = [];
    for (let type = this.find(name); type?.node.type === 'ClassDeclaration'; ) {
      types.push(type);
      const parent: string | undefined = type.node.superClass?.name;
      type = parent ? this.resolve(type.file, parent) : undefined;
    }
    this.lineages.set(name, types);
    return types;
  }

  private read(file: string, type: Syntax): Kind | undefined {
    switch (type?.type) {
      case 'TSNumberKeyword':
        return 'number';
      case 'TSBooleanKeyword':
        return 'boolean';
      case 'TSStringKeyword':
        return 'string';
      case 'TSArrayType':
      case 'TSTupleType':
        return 'numbers';
      case 'TSTypeOperator':
      case 'TSParenthesizedType':
        return this.read(file, type.typeAnnotation);
      case 'TSLiteralType':
        return typeof type.literal.value === 'string' ? [type.literal.value] : undefined;
      case 'TSTypeReference': {
        const found = this.resolve(file, type.typeName.name);
        return found?.node.type === 'TSTypeAliasDeclaration'
          ? this.read(found.file, found.node.typeAnnotation)
          : undefined;
      }
      case 'TSUnionType': {
        const kinds = type.types.map((t: Syntax) => this.read(file, t)).filter(Boolean) as Kind[];
        return kinds.every((kind) => typeof kind === 'object') && kinds.length
          ? kinds.flat()
          : kinds.find((kind) => typeof kind === 'string');
      }
    }
    return undefined;
  }
}

const isCalled = ({ key }: Syntax, name: string): boolean => key?.type === 'Identifier' && key.name === name;

const isPublic = (member: Syntax): boolean => !member.accessibility || member.accessibility === 'public';

/** Returns the declared type of a field, or that of its initial value. */
function declaredType({ typeAnnotation, value }: Syntax): Syntax {
  if (typeAnnotation) return typeAnnotation.typeAnnotation;
  if (typeof value?.value === 'boolean') return { type: 'TSBooleanKeyword' };
  if (typeof value?.value === 'string') return { type: 'TSStringKeyword' };
  const number =
    typeof value?.value === 'number' || value?.type === 'UnaryExpression' || value?.object?.name === 'Number';
  return number ? { type: 'TSNumberKeyword' } : undefined;
}
