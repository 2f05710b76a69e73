import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../../tools/files';

// What `docs/hosts.md` promises to the writers of hosts. The simulated hosts have nothing else.

const page = readFileSync(join(root, 'docs/hosts.md'), 'utf8');

/** The rows of the first table after a text, as lists of cells. */
function tableAfter(text: string): string[][] {
  const [table] = /(^\|.*\n)+/m.exec(page.slice(page.indexOf(text)))!;
  const rows = table.trim().split('\n').slice(2);
  return rows.map((row) => row.split('|').slice(1, -1));
}

const namesIn = (text: string): string[] => Array.from(text.matchAll(/`(\w+)/g), ([, name]) => name);

/** Members of `platform` that some hosts have. The game must do without them. */
export const PLATFORM = tableAfter('\n## `platform`').flatMap(([names]) => namesIn(names));

/** Functions that the game adds to `adSdkAdapter`. */
export const ADVERT_MEMBERS = namesIn(/The game adds functions to `adSdkAdapter`.*?\n\n/s.exec(page)![0]);

/** The objects of a web page that a start script creates, with their members. Those without members are complete. */
export const WEB_OBJECTS = Object.fromEntries(
  tableAfter('objects of a web page as global').flatMap(([names, members]) =>
    namesIn(names).map((name) => [name, namesIn(members)]),
  ),
);
