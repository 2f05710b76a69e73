import { existsSync, readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';
import { filesBelow, root } from './files';

const FOLDERS = ['engine', 'launcher', 'core', 'net', 'ui', 'battle'];
const FEATURES = FOLDERS.length;
/** Top-level folders that consist of a single feature. */
const WHOLE = ['login'];

/** Files with rules and tables start with a lower-case letter; files with a model or a window are named after its class. */
const RULES = /\/(?!index\b)[a-z]\w*(\.ts)?$/;

/** Matches import and export statements that load another module, but not `import type` and `export type`. */
export const IMPORT = /^(?:import|export)\s+(?!type\b)(?:[\w*{}\s,$]+\s+from\s+)?['"](\.[^'"]*)['"]/gm;

/** Modules that the local server finds by their folder. */
const FOUND = /^sandbox\/(\w+\/index|activity\/kinds\/\w+)\.ts$/;
/** The engine, except for the files that programs without a screen may load. */
const DRAWING = /^src\/engine\/(?!bytes\/|text\/markup\.ts)/;

const NO_SCREEN =
  'the local server draws nothing, so it must not load the engine. Use `import type`, or move what it needs to a file of its own';

const rank = (folder: string): number => (FOLDERS.includes(folder) ? FOLDERS.indexOf(folder) : FEATURES);

/** Whether a feature is a common base of other features, such as "src/activity/base". A base must not import other features. */
const isBase = (feature: string): boolean => feature.endsWith('/base');

/** "src/growth/pets/PetModel" → folder "growth", feature "growth/pets". Files directly in a top-level folder belong to the whole folder. */
function placeOf(file: string): { folder: string; feature: string } | undefined {
  const [top, folder, ...rest] = file.split('/');
  if (top !== 'src' || !(rest.length || FOLDERS.includes(folder))) return undefined;
  return { folder, feature: rest.length > 1 && !WHOLE.includes(folder) ? `${folder}/${rest[0]}` : folder };
}

/** Returns the reason why a file may not import another one, or an empty text if it may. */
export function forbidden(from: string, to: string): string | undefined {
  const a = placeOf(from);
  const b = placeOf(to);
  if (!a) return undefined;
  if (!b)
    return to.startsWith('src/') && to !== 'src/generated'
      ? 'looks up to the program that collects everything'
      : undefined;
  if (rank(b.folder) > rank(a.folder)) return `${a.folder} lies below ${b.folder}`;
  if (rank(b.folder) < FEATURES || a.feature === b.feature || b.feature === a.folder || isBase(b.feature))
    return undefined;
  if (isBase(a.feature)) return `${a.feature} serves all features, so it knows none`;
  if (RULES.test(to)) return undefined;
  return `${a.feature} and ${b.feature} are features of their own: take the class from the registry`;
}

/** Returns the imported module as a path in the project, without ".ts". */
function targetOf(file: string, path: string): string {
  const target = normalize(join(dirname(file), path)).replaceAll('\\', '/');
  return existsSync(join(root, target, 'index.ts')) ? `${target}/index` : target;
}

/** Returns the text of a file. A missing one counts as empty, because the compiler reports it. */
const textOf = (file: string): string => (existsSync(join(root, file)) ? readFileSync(join(root, file), 'utf8') : '');

/** Returns the shortest chain of imports from one of these files to the drawing engine, if there is one. */
export function wayToEngine(files: readonly string[], read = textOf): string[] | undefined {
  const ways = new Map(files.map((file) => [file, [file]]));
  // The map grows while the loop runs.
  for (const [file, way] of ways) {
    if (DRAWING.test(file)) return way;
    for (const [, path] of read(file).matchAll(IMPORT)) {
      const next = `${targetOf(file, path)}.ts`;
      if (!ways.has(next)) ways.set(next, [...way, next]);
    }
  }
  return undefined;
}

/**
 * Returns all imports that violate the order of the top-level folders, as "file:line: reason", and the first way from the local server to the
 * drawing engine.
 */
export function checkImports(): string[] {
  const faults: string[] = [];
  const files = filesBelow(
    'src',
    (f) => f.endsWith('.ts') && !f.endsWith('.test.ts') && !f.startsWith('src/generated/'),
  );
  for (const file of files) {
    const text = readFileSync(join(root, file), 'utf8');
    for (const match of text.matchAll(IMPORT)) {
      const why = forbidden(file, targetOf(file, match[1]));
      if (why) faults.push(`${file}:${text.slice(0, match.index).split('\n').length}: ${match[1]}: ${why}`);
    }
  }
  const way = wayToEngine(['tools/play.ts', ...filesBelow('sandbox', (file) => FOUND.test(file))]);
  if (way) faults.push(`${way.join(' → ')}: ${NO_SCREEN}`);
  return faults;
}
