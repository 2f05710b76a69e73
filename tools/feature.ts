import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fail } from './fail';
import { filesBelow, root, writeChanged } from './files';
import { tableFiles } from './pack/tables';
import { compileSkins } from './skins';
import { writeThemes } from './skins/live';

// npm run feature social/greetings [GreetingsPanel] [65300]: creates the folders of a new feature and registers it in the game. The number is the id
// of its first message. The new feature is complete: it compiles, passes its test and shows a small window with gifts, which you can then
// change.

const TEMPLATES = 'tools/newFeature';
/** The first ids for new messages and systems without an id of the operator. */
const FIRST_MESSAGE = 64_900;
const FIRST_SYSTEM = 901;

const read = (path: string): string => readFileSync(join(root, path), 'utf8');
const write = (path: string, text: string): boolean => writeChanged(join(root, path), text);
const capital = (name: string): string => name[0].toUpperCase() + name.slice(1);

const [place = '', ...options] = process.argv.slice(2);
const wanted = options.find((option) => !/^\d+$/.test(option));
const firstMessage = Number(options.find((option) => option !== wanted)) || undefined;
const [group, folder] = /^([a-z]\w*)\/([a-z]\w*)$/.exec(place)?.slice(1) ?? [];
if (!folder) fail('Name the place of the new feature: npm run feature social/greetings');

if (existsSync(join(root, 'src', place))) fail(`src/${place} is there already`);

const name = capital(folder);
const window = wanted ?? `${name}View`;
const model = `${name}Model`;
for (const known of [model, window])
  if (filesBelow('src', (file) => file.endsWith(`/${known}.ts`)).length) fail(`The class ${known} is there already`);

const messages = read('src/net/protocol/messages.ts');
const taken = new RegExp(`(\\w+): ${firstMessage},`).exec(messages)?.[1];
if (taken) fail(`Message ${firstMessage} is taken by "${taken}"`);

// ---- ids

/** The next free number, at least `first`. */
function nextNumber(text: string, first: number): number {
  const used = [...text.matchAll(/\b\d+\b/g)].map(([number]) => Number(number));
  return Math.max(first - 1, ...used.filter((number) => number >= first && number < first + 99)) + 1;
}

const ids = read('src/core/ids.ts');
const system = Number(new RegExp(`\\b${name} = (\\d+),`).exec(ids)?.[1] ?? nextNumber(ids, FIRST_SYSTEM));
if (!ids.includes(` ${name} = ${system},`))
  write('src/core/ids.ts', ids.replace(/(enum System \{[^}]*)\}/, `$1  ${name} = ${system},\n}`));

const number = firstMessage ?? nextNumber(messages, FIRST_MESSAGE);
const inList = (text: string, list: string, line: string): string =>
  text.replace(
    new RegExp(`(export const ${list} = \\{.*?)\\n\\} as const;`, 's'),
    `$1\n\n  // ${folder}\n  ${line}\n} as const;`,
  );
write(
  'src/net/protocol/messages.ts',
  inList(inList(messages, 'RequestId', `${folder}Claim: ${number},`), 'PushId', `${folder}Info: ${number},`),
);

// ---- lists that must contain the feature

write(
  'src/core/modules/order.ts',
  read('src/core/modules/order.ts').replace('] as const;', `  '${model}',\n] as const;`),
);

const lines = read('src/features.ts').trimEnd().split('\n');
const line = `export * from './${place}';`;
const after = lines.findIndex((other) => other.startsWith('export') && other > line);
if (!lines.includes(line)) lines.splice(after < 0 ? lines.length : after, 0, line);
write('src/features.ts', `${lines.join('\n')}\n`);

// ---- folders

const fill = (text: string): string =>
  text
    .replaceAll('SampleWindow', window)
    .replaceAll('SampleSystem', name)
    .replaceAll('SampleModel', model)
    .replaceAll('SAMPLE', folder.replace(/[A-Z]/g, '_$&').toUpperCase())
    .replaceAll('Sample', name)
    .replaceAll('sample', folder)
    .replaceAll('GROUP', group)
    .replaceAll('FOLDER', folder);

/** Templates whose files do not go into the folder of the window. */
const PLACES: Record<string, string> = {
  'server.ts': `sandbox/${folder}/index.ts`,
  'tables.ts': `content/${folder}/tables.ts`,
  'test.ts': `src/${place}/${folder}.test.ts`,
  'Window.ts': `src/${place}/${window}.ts`,
  'Window.skin.xml': `src/${place}/${window}.skin.xml`,
};
const written = readdirSync(join(root, TEMPLATES)).flatMap((file) => {
  const template = file.replace(/\.txt$/, '');
  const path = PLACES[template] ?? `src/${place}/${fill(template)}`;
  // The server part or the tables may already exist.
  if (existsSync(join(root, path))) {
    console.log(`${path} is there already and stays as it is: it must answer what the new model asks`);
    return [];
  }
  write(path, fill(read(`${TEMPLATES}/${file}`)));
  return path;
});

const biome = (...options: string[]) =>
  spawnSync(join(root, 'node_modules/.bin/biome'), ['check', '--write', ...options, ...written, 'src/core/ids.ts'], {
    cwd: root,
  });
biome('--unsafe', '--only=correctness/noUnusedImports');
// The types and layouts of its skins, and its tables.
writeThemes(compileSkins());
// Loaded only now, because it imports files that have just been changed.
const { gather } = await import('./build/gather');
for (const [file, content] of Object.entries(tableFiles(await gather())))
  writeChanged(join(root, 'resource', file), content);
biome();

console.log(written.sort().join('\n'));
console.log(`\nLook at it: npm run shot -- ${window} --in`);
console.log(`Its red dot is lit from the start, so add it with its reason to src/morningDots.test.ts: ${name}`);
