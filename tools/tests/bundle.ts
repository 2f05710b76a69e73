import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { type OutputOptions, type Plugin, rolldown } from 'rolldown';
import { CACHE } from '../cache';
import { filesBelow, root, writeChanged } from '../files';
import { PERSON } from './people';

const ours = (id: string): boolean => id.startsWith(root) && !id.includes('/node_modules/');

/** Modules with a function that loads other modules by path → the modules that it can load. */
const readers: Record<string, { name: string; files(): string[] }> = {
  [`${root}tools/load.ts`]: {
    name: 'load',
    files: () => [
      ...filesBelow('sandbox', (file) => /^sandbox\/(\w+\/index|activity\/kinds\/\w+)\.ts$/.test(file)),
      ...filesBelow(
        'content',
        (file) => /^content\/(\w+\/)+[a-z]\w*\.ts$/.test(file) && !/\.test\.ts$|^content\/art\/index/.test(file),
      ),
    ],
  },
  [`${root}tools/samples.ts`]: {
    name: 'loadSamples',
    files: () => filesBelow('src', (file) => file.endsWith('/samples.ts')),
  },
};

/**
 * Rewrites the function so that the bundler includes these modules in the shared files. With `import()`, each of them would get a small file
 * of its own. `require` cannot load modules that wait while they load, such as content/art/index.ts.
 */
function followable({ name, files }: (typeof readers)[string]): string {
  const rows = files().map((file) => {
    const path = join(root, file);
    return `${JSON.stringify(pathToFileURL(path).href)}: () => require(${JSON.stringify(path)}),`;
  });
  return `const files = {\n${rows.join('\n')}\n};\nexport const ${name} = async ({ href }) => files[href]?.() ?? import(href);`;
}

const inPlace: Plugin = {
  name: 'in-place',
  load: (id) => (readers[id] ? { code: followable(readers[id]), moduleType: 'js' } : undefined),
  // Keeps the original path of each module in `import.meta.url`.
  transform: (code, id) =>
    code.includes('import.meta.url') && ours(id)
      ? code.replaceAll('import.meta.url', JSON.stringify(pathToFileURL(id).href))
      : undefined,
};

/** The same bundled PixiJS that the test runner has already loaded. */
const PIXI = pathToFileURL(join(root, 'node_modules/pixi.js/dist/pixi.mjs')).href;

/**
 * "src/core/red/trees.ts" → "src-core", "content/pets/pets.ts" → "content". Each tool has a file of its own, because some of them load large
 * packages that only few tests need.
 */
const folderOf = (file: string): string => {
  const [folder] = /^tools\/\w+|^src\/\w+(?=\/)|^\w+/.exec(file) ?? ['packages'];
  return folder.replace('/', '-');
};

/**
 * Bundles programs into a folder of the cache and returns their paths. They share one file per folder of the game, because reading a
 * thousand small files takes ten times as long. Each module still runs only when a program imports it.
 */
export async function bundled(folder: string, programs: readonly string[]): Promise<string[]> {
  const paths = new Set(programs.map((program) => join(root, program)));
  return bundle(folder, programs, {
    includeDependenciesRecursively: false,
    groups: [{ name: (id) => (paths.has(id) ? null : folderOf(id.slice(root.length))) }],
  });
}

async function bundle(
  folder: string,
  programs: readonly string[],
  codeSplitting: OutputOptions['codeSplitting'],
): Promise<string[]> {
  const names = programs.map((program) => program.replaceAll('/', '.').replace(/\.ts$/, ''));
  const build = await rolldown({
    input: Object.fromEntries(programs.map((program, i) => [names[i], join(root, program)])),
    platform: 'node',
    logLevel: 'silent',
    external: (to) => !/^[./]/.test(to),
    plugins: [inPlace],
  });
  const { output } = await build.generate({
    format: 'esm',
    sourcemap: true,
    sourcemapExcludeSources: true,
    dir: join(CACHE, folder),
    strictExecutionOrder: true,
    // Removes only spaces and comments.
    minify: { compress: false, mangle: false, codegen: true },
    entryFileNames: '[name].mjs',
    chunkFileNames: '[name].mjs',
    codeSplitting,
    paths: (to) => (/^pixi\.js(\/\w+)*$/.test(to) ? PIXI : to),
  });
  await build.close();
  for (const file of output)
    writeChanged(join(CACHE, folder, file.fileName), file.type === 'chunk' ? file.code : file.source);
  return names.map((name) => join(CACHE, folder, `${name}.mjs`));
}

/** Whether a test loads modules again. They must remain separate files for it. */
const loadsAgain = (test: string): boolean => readFileSync(join(root, test), 'utf8').includes('resetModules');

/** Returns the paths of the bundled tests by source file, or nothing if one of them cannot be bundled. */
async function bundleTests(): Promise<Map<string, string> | undefined> {
  const isBundled = (file: string) => file.endsWith('.test.ts') && !loadsAgain(file);
  const tests = ['src', 'sandbox', 'tools', 'content'].flatMap((folder) => filesBelow(folder, isBundled));
  const paths = await bundled('tests', tests).catch(() => []);
  if (!paths.length) return undefined;
  return new Map(tests.map((test, i) => [join(root, test), paths[i]]));
}

let bundles: ReturnType<typeof bundleTests> | undefined;

/** Whether several clients meet in a test. */
const hasPeople = (test: string): boolean => readFileSync(join(root, test), 'utf8').includes("/meet'");
let person: Promise<unknown> | undefined;

/** Provides each unit test as a bundled file. Error messages still refer to the source files. */
export const bundledTests = {
  name: 'bundled-tests',
  enforce: 'pre' as const,
  async load(id: string): Promise<string | undefined> {
    const [file] = id.split('?');
    if (!file.endsWith('.test.ts') || !ours(file)) return undefined;
    const test = file.slice(root.length);
    if (loadsAgain(test)) return undefined;
    bundles ??= bundleTests();
    if (hasPeople(test)) person ??= bundle('tests/together', [PERSON], false);
    await person;
    // A test with an error in an import must not stop the others, so each one gets a bundle of its own.
    const path = (await bundles)?.get(file) ?? (await bundled(`tests/${test}`, [test]))[0];
    return `import ${JSON.stringify(path)};`;
  },
};
