import { drawings } from '../../content/art';
import type { Picture } from '../../content/art/draw';
import { madePicture } from '../../content/art/made';
import { sourceOf, startSource } from './start';

/** Code whose pictures are needed after the login: home map and window frames. */
const EARLY = /^src\/(main\/(panel|map)|role\/creation|battle\/(map|idle|overview|bubbles)|ui\/(window|currency))\//;

/** All names in quotes, without the ending of pictures. */
const namesIn = (source: string): Set<string> =>
  new Set(Array.from(source.matchAll(/["'`]([a-z]\w*?)(?:_png)?["'`]/gi), ([, name]) => name));

/** The icons of the menu of activities. The player can open it soon after the login, and it shows icons of many features. */
export const menuIcons = (): string[] =>
  [...namesIn(sourceOf((file) => file.startsWith('src/main/icons/')))]
    .filter((name) => name.startsWith('entry_'))
    .map((name) => `${name}_png`);

/**
 * Distributes the pictures to sheets, and generates the `undrawn` ones. `preload` are the names of pictures loaded with the progress bar,
 * `next` those loaded while the player creates his role. `startSkins` are needed before the login.
 */
export function pictureGroups(
  undrawn: readonly string[],
  preload: readonly string[],
  next: readonly string[],
  startSkins: object,
): Record<string, Picture[]> {
  const plain = (name: string): string => name.replace(/_png$/, '');
  const atLogin = namesIn(startSource() + JSON.stringify(startSkins));
  const atHome = namesIn(sourceOf((file) => EARLY.test(file)));
  for (const name of preload) atHome.add(plain(name));
  const isNext = new Set(next.map(plain));
  const { ui, ...others } = drawings;
  const groups = Object.entries({ ...others, made: undrawn.map(madePicture) });
  const sheets: Record<string, Picture[]> = { login: [], first: [] };
  for (const [group, pictures] of [['ui', ui] as const, ...groups])
    for (const picture of pictures) {
      const isFirst = group === 'ui' || atHome.has(picture.name);
      const own = isNext.has(picture.name) ? 'next' : group;
      const sheet = atLogin.has(picture.name) ? 'login' : isFirst ? 'first' : own;
      sheets[sheet] = [...(sheets[sheet] ?? []), picture];
    }
  return sheets;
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
