import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { drawings } from '../../content/art';
import type { Picture } from '../../content/art/draw';
import { madePicture } from '../../content/art/made';
import { filesBelow, root } from '../files';

/** Code whose pictures are needed at the start: login, home map and window frames. */
const EARLY =
  /^src\/(engine|launcher|core|login|main\/(panel|map)|battle\/(map|idle|overview|bubbles)|ui\/(window|currency))\//;

/** The pictures that this code and its skins use. They are put into the first sheets. */
function early(): Set<string> {
  const files = filesBelow('src', (file) => EARLY.test(file) && /\.(ts|xml)$/.test(file) && !file.endsWith('.test.ts'));
  const text = files.map((file) => readFileSync(join(root, file), 'utf8')).join('\n');
  return new Set(Array.from(text.matchAll(/["'`]([a-z]\w*?)(?:_png)?["'`]/gi), ([, name]) => name));
}

/** Distributes the pictures to sheets. `names` are the required pictures, `first` are those loaded with the progress bar. */
export function pictureGroups(names: readonly string[], first: readonly string[]): Record<string, Picture[]> {
  const plain = (name: string): string => name.replace(/_png$/, '');
  const atStart = early();
  for (const name of first) atStart.add(plain(name));
  const drawn = new Set(Object.values(drawings).flatMap((pictures) => pictures.map(({ name }) => name)));
  // Code can add an ending to a name: talent_root, talent_root_2.
  const isDrawn = (name: string): boolean =>
    drawn.has(name) || [...drawn].some((other) => other.startsWith(`${name}_`));
  const missing = [...new Set(names.map(plain))].filter((name) => name && !/[/:.]/.test(name) && !isDrawn(name));
  const isEarly = ({ name }: Picture): boolean => atStart.has(name);
  const { ui, ...others } = drawings;
  const groups = Object.entries({ ...others, made: missing.map(madePicture) });
  return {
    first: [...ui, ...groups.flatMap(([, pictures]) => pictures.filter(isEarly))],
    ...Object.fromEntries(groups.map(([name, pictures]) => [name, pictures.filter((picture) => !isEarly(picture))])),
  };
}

/** Finds pictures with the same name, of which the game would show only one. */
export function twinPictures(): string[] {
  const groups = new Map<string, string>();
  return Object.entries(drawings).flatMap(([group, pictures]) =>
    pictures.flatMap(({ name }) => {
      const other = groups.get(name);
      groups.set(name, group);
      return other
        ? [`Two pictures are called "${name}": in the groups "${other}" and "${group}" of content/art/index.ts`]
        : [];
    }),
  );
}
