import '../../src/engine/headless';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { skinColors, skinStyles } from '../../content/theme/skin-styles';
import type { SkinData } from '../../src/engine';
import { filesBelow, root, writeChanged } from '../files';
import { type CompiledSkin, SkinCompiler, type Vocabulary } from './compile';
import { SkinError } from './parse';

const { elements, layouts } = await import('../../src/engine');

type Classes = Record<string, unknown>;

/** The game's classes that skins can name. */
async function gameClasses(): Promise<Classes> {
  const { skinClasses } = await import('../../src/skinClasses');
  return skinClasses;
}

function vocabulary(classes: Classes): Vocabulary {
  const examples = new Map<string, object | undefined>();
  const make = (name: string, known: Classes) => {
    if (!examples.has(name)) {
      const Type = Object.hasOwn(known, name) ? known[name] : undefined;
      examples.set(name, typeof Type === 'function' ? new (Type as new () => object)() : undefined);
    }
    return examples.get(name);
  };
  const components = { ...classes, ...elements };
  return {
    create: (type) => make(type, components),
    createLayout: (type) => make(type, layouts as Classes),
    styles: skinStyles,
    colors: skinColors,
  };
}

/** Parts as members of the window, typed: engine components from the engine, the others from the registry. */
function interfaces(skins: CompiledSkin[]): string {
  const lines = ['// Written by the skin tool.', ''];
  for (const { name, parts } of skins) {
    const members = Object.entries(parts).map(([id, type]) => {
      const from =
        type in elements
          ? `import('../engine').${type}`
          : `InstanceType<import('../skinClasses').SkinClasses['${type}']>`;
      return `  ${/^[\w$]+$/.test(id) ? id : `'${id}'`}: ${from};`;
    });
    lines.push(`interface ${name} {`, ...members, '}', '');
  }
  return lines.join('\n');
}

export interface Themes {
  start: Record<string, SkinData>;
  all: Record<string, SkinData>;
  pictures: string[];
}

/** Compiles all skins. Every fault is an error with file and line; all of them are reported together. */
export async function compileSkins(): Promise<Themes> {
  const words = vocabulary(await gameClasses());
  const skins = new Map<string, CompiledSkin>();
  const faults: string[] = [];
  for (const file of filesBelow('src', (f) => f.endsWith('.skin.xml'))) {
    try {
      const skin = new SkinCompiler(file, words).compile(readFileSync(join(root, file), 'utf8'));
      const twin = skins.get(skin.name);
      if (twin) throw new SkinError(file, skin.line, `"${skin.name}" is in ${twin.file} already`);
      skins.set(skin.name, skin);
    } catch (error) {
      if (!(error instanceof SkinError)) throw error;
      faults.push(error.message);
    }
  }
  for (const skin of skins.values())
    for (const { name, line } of skin.skins)
      if (!skins.has(name)) faults.push(`${skin.file}:${line}: there is no skin "${name}"`);
  if (faults.length) throw new Error(faults.join('\n'));

  const all = [...skins.values()];
  writeChanged(join(root, 'src/generated/skins.d.ts'), interfaces(all));
  const themes: Themes = { start: {}, all: {}, pictures: all.flatMap((skin) => skin.pictures) };
  for (const { name, file, data } of all) {
    themes.all[name] = data;
    if (file.startsWith('src/launcher/') || file.startsWith('src/engine/')) themes.start[name] = data;
  }
  return themes;
}
