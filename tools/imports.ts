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
export const IMPORT = /^(?:import|export)\s+(?!type\b)(?:[\w*{}\s,$]+\s+from\s+)?['"](\.[^'"]+)['"]/gm;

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

/** Returns all imports that violate the order of the top-level folders, as "file:line: reason". */
export function checkImports(): string[] {
  const faults: string[] = [];
  const files = filesBelow(
    'src',
    (f) => f.endsWith('.ts') && !f.endsWith('.test.ts') && !f.startsWith('src/generated/'),
  );
  for (const file of files) {
    const text = readFileSync(join(root, file), 'utf8');
    for (const match of text.matchAll(IMPORT)) {
      const path = normalize(join(dirname(file), match[1])).replaceAll('\\', '/');
      const target = existsSync(join(root, path, 'index.ts')) ? `${path}/index` : path;
      const why = forbidden(file, target);
      if (why) faults.push(`${file}:${text.slice(0, match.index).split('\n').length}: ${match[1]}: ${why}`);
    }
  }
  return faults;
}
