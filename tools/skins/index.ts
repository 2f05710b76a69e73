import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { skinColors, skinStyles } from '../../content/theme/skin-styles';
import type { SkinData, SkinNode } from '../../src/engine';
import { isStart } from '../build/start';
import { filesBelow, root, writeChanged } from '../files';
import { Classes } from './classes';
import { type CompiledSkin, type Part, SkinCompiler } from './compile';
import { parseSkins } from './parse';

export interface Themes {
  /** The skins that are needed before the login, and all skins. */
  start: Record<string, SkinData>;
  all: Record<string, SkinData>;
  /** The pictures used in skins. */
  pictures: string[];
  /** Errors as "file:line: message". Faulty skins are left out. */
  faults: string[];
}

const classes = new Classes();

/** The skin of an element: the one that is set, the default one of its class or superclass, or the element itself. */
function innerSkin({ type, props }: SkinNode, known: Map<string, unknown>): string | undefined {
  const lineage = classes.namesOf(type);
  if (lineage.length && !lineage.includes('Component')) return undefined;
  const names = [type, ...lineage].map((name) => `${name}Skin`);
  return [props?.skinName as string, ...names, type].find((name) => known.has(name));
}

/** Returns the skins that are needed before the login, with all skins that they use. */
function startSkins(skins: Map<string, CompiledSkin>): Record<string, SkinData> {
  const found: Record<string, SkinData> = {};
  const add = (name: string | undefined): void => {
    if (!name || found[name]) return;
    const { data } = skins.get(name)!;
    found[name] = data;
    for (const [, word] of JSON.stringify(data).matchAll(/"(\w+)"/g))
      add([word, ...[word, ...classes.namesOf(word)].map((type) => `${type}Skin`)].find((skin) => skins.has(skin)));
  };
  for (const [name, { file }] of skins) if (isStart(file)) add(name);
  return found;
}

/** Finds skins that contain themselves, directly or through others, and would therefore never end. */
function circles(skins: Map<string, CompiledSkin>): Map<string, string> {
  const found = new Map<string, string>();
  const done = new Set<string>();
  const visit = (name: string, above: readonly string[]) => {
    if (above.includes(name)) found.set(name, above.at(-1)!);
    if (done.has(name)) return;
    done.add(name);
    const inner = ({ children = [] }: Pick<SkinData, 'children'>): string[] =>
      children.flatMap((node) => [innerSkin(node, skins) ?? [], inner(node)].flat());
    for (const next of inner(skins.get(name)!.data)) visit(next, [...above, name]);
  };
  for (const name of skins.keys()) visit(name, []);
  return found;
}

/**
 * Creates an interface for each skin with its typed parts, so that `interface PetView extends PetViewSkin {}` adds them to a window.
 * Inherited parts keep their type.
 */
function interfaces(skins: Iterable<CompiledSkin>): string {
  const classOf = (type: string): string => {
    const file = classes.fileOf(type, 'DisplayObject');
    if (!file) return `import('../engine').Component & ${type.endsWith('Skin') ? type : `${type}Skin`}`;
    return `import('${file.startsWith('src/engine/') ? '../engine' : file.replace(/^src(.*)\.ts$/, '..$1')}').${type}`;
  };
  const typeOf = ({ type, skin }: Part): string => (skin ? `${classOf(type)} & ${skin}` : classOf(type));
  const lines = ['// Written by the skin tool.', ''];
  for (const { name, parts } of skins) {
    const own = Object.entries(parts).filter(([id]) => !classes.inherited(name.replace(/Skin$/, ''), id));
    const members = own.map(([id, part]) => `  ${id}: ${typeOf(part)};`);
    lines.push(`interface ${name} {`, ...members, '}', '');
  }
  return lines.join('\n');
}

/** Compiles all skins and writes their interfaces. This takes less than a second, so a watcher can call it for every change. */
export function compileSkins(): Themes {
  classes.refresh();
  const skins = new Map<string, CompiledSkin>();
  const faults: string[] = [];
  for (const file of filesBelow('src', (f) => f.endsWith('.skin.xml')))
    for (const element of parseSkins(file, readFileSync(join(root, file), 'utf8'), faults)) {
      const before = faults.length;
      const skin = new SkinCompiler(file, classes, skinStyles, skinColors, faults).compile(element);
      const twin = skins.get(skin.name);
      if (twin) faults.push(`${file}:${skin.line}: "${skin.name}" is in ${twin.file} already`);
      if (faults.length === before) skins.set(skin.name, skin);
    }
  for (const [name, { file, needs }] of skins)
    for (const need of needs) {
      if (skins.has(need.name) || skins.has(`${need.name}Skin`)) continue;
      faults.push(`${file}:${need.line}: there is no component or skin "${need.name}"`);
      skins.delete(name);
    }
  for (const [name, via] of circles(skins)) {
    const { file, line } = skins.get(name)!;
    faults.push(`${file}:${line}: "${name}" lies inside itself, by way of "${via}"`);
    skins.delete(name);
  }

  writeChanged(join(root, 'src/generated/skins.d.ts'), interfaces(skins.values()));
  const themes: Themes = { start: startSkins(skins), all: {}, pictures: [], faults };
  for (const [name, { data, pictures }] of skins) {
    themes.all[name] = data;
    themes.pictures.push(...pictures);
  }
  return themes;
}

if (process.argv[1]?.endsWith('skins/index.ts')) {
  const { faults } = compileSkins();
  for (const fault of faults) console.error(fault);
  process.exitCode = faults.length ? 1 : 0;
}
