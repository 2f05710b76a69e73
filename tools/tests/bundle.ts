import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { type Plugin, rolldown } from 'rolldown';
import { filesBelow, root, writeChanged } from '../files';

const ours = (id: string): boolean => id.startsWith(root) && !id.includes('/node_modules/');

/** Modules with a function that loads other modules by path → the modules that it can load. */
const readers: Record<string, { name: string; files(): string[] }> = {
  [`${root}tools/load.ts`]: {
    name: 'load',
    files: () => [
      ...filesBelow('sandbox', (file) => /^sandbox\/(\w+\/index|activity\/kinds\/\w+)\.ts$/.test(file)),
      ...filesBelow('content', (file) => /^content\/(\w+\/)+[a-z]\w*\.ts$/.test(file) && !file.endsWith('.test.ts')),
    ],
  },
  [`${root}tools/samples.ts`]: {
    name: 'loadSamples',
    files: () => filesBelow('src', (file) => file.endsWith('/samples.ts')),
  },
};

/** Rewrites the function with static imports, so that the bundler includes these modules. */
function followable({ name, files }: (typeof readers)[string]): string {
  const rows = files().map((file) => {
    const path = join(root, file);
    return `${JSON.stringify(pathToFileURL(path).href)}: () => import(${JSON.stringify(path)}),`;
  });
  return `const files = {\n${rows.join('\n')}\n};\nexport const ${name} = ({ href }) => files[href]?.() ?? import(href);`;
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
 * Bundles a module with everything that it imports, because reading a thousand small files takes ten times as long. Returns the path of the
 * bundle.
 */
export async function bundled(input: string): Promise<string> {
  const bundle = await rolldown({
    input,
    platform: 'node',
    logLevel: 'silent',
    external: (to) => !/^[./]/.test(to),
    plugins: [inPlace],
  });
  const path = `.cache/tests/${input.slice(root.length).replaceAll('/', '.')}.mjs`;
  const { output } = await bundle.generate({
    file: join(root, path),
    format: 'esm',
    sourcemap: true,
    sourcemapExcludeSources: true,
    codeSplitting: false,
    paths: (to) => (/^pixi\.js(\/\w+)*$/.test(to) ? PIXI : to),
  });
  await bundle.close();
  const [{ code, map }] = output;
  writeChanged(`${path}.map`, JSON.stringify(map));
  writeChanged(path, `${code}\n//# sourceMappingURL=${basename(path)}.map\n`);
  return join(root, path);
}

/** Provides each test as a single file. Error messages still refer to the source files. */
export const bundledTests = {
  name: 'bundled-tests',
  enforce: 'pre' as const,
  async load(id: string): Promise<string | undefined> {
    const [input] = id.split('?');
    // Modules that are loaded again during a test must remain separate files.
    if (!input.endsWith('.test.ts') || !ours(input) || readFileSync(input, 'utf8').includes('resetModules')) return;
    return `import ${JSON.stringify(await bundled(input))};`;
  },
};
