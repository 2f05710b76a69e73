/*
 * Compares the documentation with the code, so that a renamed export, script or file does not
 * leave a page out of date. The first test checks the engine's page in both directions: exports
 * that it omits, and names that it made up. The second runs for each listed page. It splits the
 * commands into words, looks for a fault in each without running it, then checks environment
 * settings and file paths. Most lists and texts for this are read once, while the tests are
 * collected, and all pages share them.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import * as engine from '../src/engine';
import { filesBelow, root } from './files';
import { readWishes } from './shot/wishes';

test("the engine's documentation lists all exports, and no unknown names", () => {
  const page = readFileSync(join(root, 'docs/engine.md'), 'utf8');
  const named = new Set(page.match(/\w+/g));
  expect(Object.keys(engine).filter((name) => !named.has(name))).toEqual([]);

  const sources = ['src/engine', 'src/ui/spine'].flatMap((folder) =>
    filesBelow(folder, (file) => file.endsWith('.ts')),
  );
  const known = new Set(sources.flatMap((file) => readFileSync(join(root, file), 'utf8').match(/\w+/g) ?? []));
  // Fenced examples are removed first: their backticks would upset the pairing of the inline ones
  // below.
  const prose = page.replace(/```[^`]+```/g, '');
  // Quoted strings and single letters are not checked: `open('Bag', x)` yields only `open`.
  const words = [...prose.matchAll(/`([^`]+)`/g)].flatMap(
    ([, code]) => code.replace(/'[^']*'/g, '').match(/[a-z]\w+/gi) ?? [],
  );
  expect(words.filter((word) => !known.has(word))).toEqual([]);
});

const PAGES = [
  'README.md',
  'content/README.md',
  'sandbox/README.md',
  ...filesBelow('docs', (file) => file.endsWith('.md')),
];
const textOf = (file: string): string => readFileSync(join(root, file), 'utf8');
const exists = (...paths: string[]): boolean => paths.some((path) => existsSync(join(root, path)));

/** The commands of a page, split into words. */
function commandsOf(page: string): string[][] {
  // A remark can hold a second command: `npx a # or: npx b` becomes two lines. Other remarks
  // become lines too, which the filter below drops.
  const lines = [...textOf(page).matchAll(/```sh\n(.*?)```|`([^`\n]+)`/gs)].flatMap(([, block, code]) =>
    (block ?? code).split('\n').flatMap((line) => line.split(/\s+#(?: or:)?/)),
  );
  return lines
    .filter((line) => /^\s*(npm run|npx|node|\.\/)\b/.test(line))
    .map((line) => [...line.matchAll(/'([^']*)'|[^\s'&]+/g)].map(([word, quoted]) => quoted ?? word));
}

/** Files that players and operators create. */
const WRITTEN = /^(sandbox\/data|dist|resource\/own|share)\b/;
const files = ['src', 'sandbox', 'content', 'tools', 'docs', 'bench', 'e2e', 'resource']
  .flatMap((folder) => filesBelow(folder, () => true))
  .map((file) => `/${file}`);

const scripts = JSON.parse(textOf('package.json')).scripts as Record<string, string>;
const sources = filesBelow('src', (file) => file.endsWith('.ts'));
/**
 * The space after the name prevents a match with the start of a longer class name.
 */
const hasClass = (name: string): boolean => sources.some((file) => textOf(file).includes(`class ${name} `));

const readers = ['src', 'sandbox', 'tools'].flatMap((folder) =>
  filesBelow(folder, (file) => file.endsWith('.ts')).map(textOf),
);

/** Returns what is wrong with a command, or nothing. */
function faultOf([program, ...words]: string[], page: string): string | undefined {
  // For `npm run shot -- BagView --in`, `first` is `shot` and `others` are `BagView` and `--in`.
  const [first = '', ...others] = program === 'npm' ? words.slice(1).filter((word) => word !== '--') : words;
  if (program === './play') {
    const options = words.filter(
      (word) => word.startsWith('--') && !textOf('play').includes(`[${word}`) && !textOf('play').includes(`| ${word}`),
    );
    return options.length ? `./play does not know ${options}` : undefined;
  }
  if (program === './test') return !first || exists(first) ? undefined : `${first} does not exist`;
  if (program === 'node') {
    const script = words.find((word) => word.endsWith('.ts'))!;
    // A page may also ask its reader to create the script.
    return exists(script) || textOf(page).includes(`save this as \`${script}\``)
      ? undefined
      : `${script} does not exist`;
  }
  if (program !== 'npm') return undefined;
  if (!scripts[first]) return `package.json has no script "${first}"`;
  if (first === 'feature') {
    const [place] = others;
    // Only the first folder must exist, because the command creates the rest: `social/greetings`
    // needs `src/social`.
    if (!exists(`src/${place.split('/')[0]}`)) return `src/${place} has no parent folder`;
    const id = others.find((word) => /^\d+$/.test(word));
    if (id && textOf('src/net/protocol/messages.ts').includes(`: ${id},`)) return `Message ${id} is taken`;
    return undefined;
  }
  if (first === 'shot') {
    // Everything from a bracket on is cut off, so `BagView[2]` needs a class `BagView`.
    const missing = readWishes(others).windows.filter((window) => !hasClass(window.replace(/\[.*/, '')));
    return missing.length ? `There is no window ${missing}` : undefined;
  }
  return undefined;
}

test.each(PAGES)('the commands in %s work, and the files it names exist', (page) => {
  const faults = commandsOf(page).flatMap((words) => faultOf(words, page) ?? []);
  expect(faults).toEqual([]);

  // Settings before a command: `FIGHTS=5000 npx vitest …`
  const settings = [...textOf(page).matchAll(/\b([A-Z]+)=\S+ (?=[A-Z]+=|npx |\.\/test)/g)].map(([, name]) => name);
  expect(settings.filter((name) => !readers.some((text) => text.includes(`env.${name}`)))).toEqual([]);

  const named = [...textOf(page).matchAll(/`([a-z]\w*\/[\w./-]*\w)`/gi)].map(([, path]) => path);
  // A path must start at a folder boundary but may lie anywhere in a longer one: `engine/ui` is
  // found in `/src/engine/ui/theme.ts`.
  const missing = named.filter((path) => !WRITTEN.test(path) && !files.some((file) => file.includes(`/${path}`)));
  expect(missing).toEqual([]);
});
