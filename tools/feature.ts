import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow, root, writeChanged } from './files';
import { compileSkins } from './skins';

// npm run feature social/mail [MailPanel] [64900]: creates the folders of a new feature and registers it in the game. The number is the id
// of its first message. The new feature is complete: it compiles, passes its test and shows a small window with gifts, which you can then
// change.

const TEMPLATES = 'tools/newFeature';
/** The first ids for new messages and systems without an id of the operator. */
const FIRST_MESSAGE = 64_900;
const FIRST_SYSTEM = 901;

const read = (path: string): string => readFileSync(join(root, path), 'utf8');
const write = (path: string, text: string): boolean => writeChanged(join(root, path), text);
const capital = (name: string): string => name[0].toUpperCase() + name.slice(1);

function fail(why: string): never {
  console.error(why);
  process.exit(1);
}

const [place = '', ...options] = process.argv.slice(2);
const wanted = options.find((option) => !/^\d+$/.test(option));
const firstMessage = Number(options.find((option) => option !== wanted)) || undefined;
const [room, folder] = /^([a-z]\w*)\/([a-z]\w*)$/.exec(place)?.slice(1) ?? [];
if (!folder) fail('Name the room and the folder: npm run feature social/mail');

/** The files of a mode that is not implemented yet. */
const WAITING = ['feature.ts', 'index.ts'];
const there = existsSync(join(root, 'src', place)) ? readdirSync(join(root, 'src', place)) : [];
if (there.some((file) => !WAITING.includes(file))) fail(`src/${place} is there already`);

/** The singular form for the names of classes: the folder "pets" has the model "PetModel". */
const name = capital(folder);
const one = name.replace(/ves$/, 'f').replace(/ies$/, 'y').replace(/s$/, '');
const either = `(?:${name}|${one})`;

const models = read('src/core/modules/order.ts');
const window = wanted ?? `${name}View`;
const model = new RegExp(`'(${either}Model)'`).exec(models)?.[1] ?? `${name}Model`;
/** An existing red dot that waits for this feature, or a new one. */
const knownDot = new RegExp(`\\b${either}\\b`).exec(read('src/core/red/treeTexts.ts'))?.[0];
const dot = knownDot ?? name;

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

if (!models.includes(`'${model}'`))
  write('src/core/modules/order.ts', models.replace('] as const;', `  '${model}',\n] as const;`));

const lines = read('src/features.ts').trimEnd().split('\n');
const line = `export * from './${place}';`;
const after = lines.findIndex((other) => other.startsWith('export') && other > line);
if (!lines.includes(line)) lines.splice(after < 0 ? lines.length : after, 0, line);
write('src/features.ts', `${lines.join('\n')}\n`);

// ---- folders

const sources = filesBelow('src', (file) => /\.ts$/.test(file)).map(read);

/** Some parts of a template are only used if the game does not have them yet. */
const isNew = { DOT: !knownDot, ICON: !sources.some((text) => text.includes(`export const ${name}IconRule `)) };

const fill = (text: string): string =>
  text
    .replace(/ *\/\/ NEW (DOT|ICON)\n(.*?) *\/\/ END\n/gs, (_, what: keyof typeof isNew, part) =>
      isNew[what] ? part : '',
    )
    .replaceAll('SampleWindow', window)
    .replaceAll('SampleSystem', name)
    .replaceAll('SampleDot', dot)
    .replaceAll('SampleModel', model)
    .replaceAll('SAMPLE', folder.replace(/[A-Z]/g, '_$&').toUpperCase())
    .replaceAll('Sample', name)
    .replaceAll('sample', folder)
    .replaceAll('ROOM', room)
    .replaceAll('FOLDER', folder);

/** Templates whose files do not go into the folder of the window. */
const PLACES: Record<string, string> = {
  'server.ts': `sandbox/${folder}/index.ts`,
  'tables.ts': `content/${folder}/tables.ts`,
  'test.ts': `src/${place}/${folder}.test.ts`,
  'Window.ts': `src/${place}/${window}.ts`,
  'Window.skin.xml': `src/${place}/${window}.skin.xml`,
};
/** A file's imports, and the rest. */
const split = (text: string): [imports: string, rest: string] => {
  const imports = text.match(/^import [^;]*;\n/gm) ?? [];
  return [imports.join(''), text.slice(imports.join('').length)];
};

/** Adds the missing parts of the template to an existing `feature.ts`. */
function extend(waiting: string, template: string): string {
  const [[imports, rest], [moreImports, moreRest]] = [split(waiting), split(template)];
  const START = `export const ${folder} = feature({\n`;
  const [before, rows] = moreRest.split(START);
  const isKnown = (row: string): boolean => new RegExp(`\\b${row.match(/\w+/)![0]}: `).test(rest.split(START)[1]);
  const added = rows
    .replace(/\}\);\s*$/, '')
    .split(/^(?= {2}\w)/m)
    .filter((row) => !isKnown(row));
  return `${moreImports}${imports}${before}${rest.replace(/feature\(\{\s*/, `feature({\n${added.join('')}`)}`;
}

const written = readdirSync(join(root, TEMPLATES)).flatMap((file) => {
  const template = file.replace(/\.txt$/, '');
  const path = PLACES[template] ?? `src/${place}/${fill(template)}`;
  if (template === 'feature.ts' && there.includes(template)) {
    write(path, extend(read(path), fill(read(`${TEMPLATES}/${file}`))));
    return path;
  }
  // The server part or the tables may already exist.
  if (existsSync(join(root, path)) && template !== 'index.ts') {
    console.log(`${path} is there already and stays as it is: it must answer what the new model asks`);
    return [];
  }
  write(path, fill(read(`${TEMPLATES}/${file}`)));
  return path;
});

/** Whether the game calls a member or only reads it. */
const isCalled = (member: string): boolean =>
  sources.some((text) => new RegExp(`\\.${member}(\\?\\.)?\\(|', '${member}'`).test(text));

/**
 * Creates empty members for everything that other code already uses of the new classes. They return nothing, like the missing classes
 * before, so the game continues to work.
 */
function promise(): string[] {
  const { stdout } = spawnSync(join(root, 'node_modules/.bin/tsc'), ['--noEmit'], { cwd: root, encoding: 'utf8' });
  const missing = new Map<string, Set<string>>([
    [model, new Set()],
    [window, new Set()],
  ]);
  for (const [, member, ofClass = '', type] of stdout.matchAll(
    /Property '(\w+)' does not exist on type '(typeof )?(\w+)'/g,
  ))
    missing.get(type)?.add(`${ofClass && 'static '}${member}`);
  for (const [, member] of stdout.matchAll(new RegExp(`"${model}", "(\\w+)"\\]' is not`, 'g')))
    missing.get(model)!.add(member);
  for (const [type, members] of missing) {
    if (!members.size) continue;
    const calls = [...members].filter((member) => isCalled(member.replace('static ', '')));
    const helper = [
      '// biome-ignore lint/suspicious/noExplicitAny: it stands for whatever others expect',
      'type Anything = any;',
      ...(calls.length ? ['const notYet = (..._: unknown[]): Anything => undefined;'] : []),
    ].join('\n');
    const lines = [...members].map((member) =>
      calls.includes(member) ? `  ${member} = notYet;` : `  ${member}: Anything = undefined;`,
    );
    const todo = '  // Others ask for these already. Write them one by one; until then they answer nothing.';
    const file = `src/${place}/${type}.ts`;
    const text = read(file).replace(/\n\n/, `\n\n${helper}\n\n`);
    write(file, text.replace(new RegExp(`(export class ${type} [^{]*\\{\\n)`), `$1${todo}\n${lines.join('\n')}\n\n`));
  }
  return [...missing.values()].flatMap((members) => [...members]);
}

const biome = (...options: string[]) =>
  spawnSync(join(root, 'node_modules/.bin/biome'), ['check', '--write', ...options, ...written, 'src/core/ids.ts'], {
    cwd: root,
  });
biome('--unsafe', '--only=correctness/noUnusedImports');
// The types of its skins.
compileSkins();
const promised = promise();
biome();

console.log(written.sort().join('\n'));
const waiting = filesBelow('src', (file) =>
  /(icons|red|player|attributes|jump|guide|others|entries)\/\w+\.ts$/.test(file),
)
  .filter((file) => !file.endsWith('.test.ts') && !file.startsWith(`src/${place}/`))
  .flatMap((file) =>
    read(file)
      .split('\n')
      .flatMap((text, i) =>
        text.includes(`'${window}'`) || text.includes(`'${model}'`) ? [`${file}:${i + 1}: ${text.trim()}`] : [],
      ),
  );
if (promised.length) console.log(`\nOthers wait for these operations:\n${promised.join(' ')}`);
if (waiting.length) console.log(`\nThese rows wait for it and belong into its feature.ts:\n${waiting.join('\n')}`);
console.log(`\nLook at it: npm run shot -- ${window} --in`);
