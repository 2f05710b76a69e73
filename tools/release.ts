import { appendFileSync, copyFileSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build as bundle, type Rolldown } from 'vite';
import type { ResourceFile } from '../src/launcher/resources';
import { settings } from '../src/launcher/settings';
import { repacked, smaller } from './art/smaller';
import { build } from './build';
import { CACHE } from './cache';
import { filesBelow, replaceFolder, root, writeChanged } from './files';
import { drawCostumes, packFiles, packResources } from './pack';
import { writeSubpackages } from './subpackages';
import { addVersions } from './versions';

/** Contains the release that tests and benches use. Its objects are open to them, so it is never published. */
const OPEN = join(CACHE, 'open');
/** Licence texts of all packages in the release. */
const LICENSES = 'licenses.md';
/** Licences that the bundler does not list: of its own helpers, and of the fonts from which pictures of letters and numbers are made. */
const OTHER_LICENSES = [
  'vite/LICENSE.md',
  'rolldown/LICENSE',
  '@fontsource/ma-shan-zheng/LICENSE',
  '@fontsource/yuji-boku/LICENSE',
];
/** The lines of the page that select separate files. */
const SEPARATE = / *\/\/ Separate files.*\n *globalThis\.JS_URL_PREFIX \?\?= '';\n/;
/** A temporary folder, so that an incomplete release is never served and simultaneous builds do not mix. */
const OUT = join(CACHE, `dist-${process.pid}`);
/** Files that the release contains only in packed form. */
const PACKED = /\.(skel|atlas)$|\/fonts\/.*\.json$|\/default\.res.*\.json$/;
const FIGURE = /\/figures\/.*\.png$/;

/** The pictures that are loaded before the home map appears. The picture of a sheet has the name of its list. */
function earlyPictures(start: ResourceFile, features: ResourceFile): Set<string> {
  const names = new Set(features.groups.flatMap(({ keys }) => keys.split(',')));
  const early = [...start.resources, ...features.resources.filter(({ name }) => names.has(name))];
  return new Set(early.map(({ url }) => `resource/${url.replace(/\.json$/, '.png')}`));
}

/**
 * The script with which the page finds its resources. The browser downloads the first ones while the page is still starting, from the
 * address that the client will use.
 */
const findResources = (lists: Record<string, string>): string => `
      // The current names of the resource lists and of other files. "npm run versions" updates them.
      globalThis.hashed_default_json = ${JSON.stringify(lists)};
      {
        const endpoints = { ...${JSON.stringify(settings.updateEndpoints)}, ...globalThis.GAME_SETTINGS?.updateEndpoints };
        const region = new URLSearchParams(location.search).get('inChina') === 'false' ? 'overseas' : 'mainland';
        const endpoint = endpoints[region + (globalThis.TEST_MODE ? 'Test' : '')];
        const address = globalThis.RES_URL_PREFIX || (endpoint ? \`\${endpoint}/update/\` : '');
        for (const name of ['start', 'default.thm.start.json', 'main', 'start_tables.json']) {
          const href = \`\${address}resource/\${hashed_default_json[name]}\`;
          document.head.append(Object.assign(document.createElement('link'), { rel: 'preload', as: 'fetch', crossOrigin: '', href }));
        }
      }
`;

/** A licence in the form that the bundler uses. Vite's file also contains those of its own libraries, which are not in the release. */
function licenseIn(file: string): string {
  const path = join(root, 'node_modules', file);
  const { name, version, license } = JSON.parse(readFileSync(join(path, '../package.json'), 'utf8'));
  const [text] = readFileSync(path, 'utf8').split('\n# Licenses of bundled dependencies');
  return `\n## ${name} - ${version} (${license})\n\n${text.replace(/^# .*\n/, '').trim()}\n`;
}

const readFrom = (url: string): Buffer => readFileSync(join(root, 'resource', url));
const read = (file: string): ResourceFile => JSON.parse(String(readFrom(file)));
const write = (file: string, content: Uint8Array): boolean => writeChanged(join(OUT, 'resource', file), content);

export interface ReleaseOptions {
  /** Whether the end-to-end tests can access the game. */
  openToTools?: boolean;
  /** Adds the scripts for hosts that load the game as a subpackage. */
  subpackages?: boolean;
  /** The folder to replace. Default: `dist/`. */
  folder?: string;
}

/** Builds the release version with packed tables and resource lists, and returns its folder. */
export async function release(options: ReleaseOptions = {}): Promise<string> {
  const { openToTools = false, subpackages = false, folder = openToTools ? OPEN : join(root, 'dist') } = options;
  const faults = await build();
  if (faults.length) throw new Error(faults.join('\n'));
  const { output } = (await bundle({
    root,
    configFile: false,
    logLevel: 'warn',
    base: './',
    define: { 'globalThis.OPEN_TO_TOOLS': String(openToTools) },
    // The licences of the libraries require their texts in each copy.
    build: {
      outDir: OUT,
      emptyOutDir: true,
      target: 'es2022',
      chunkSizeWarningLimit: 10_000,
      license: { fileName: LICENSES },
    },
  })) as Rolldown.RolldownOutput;
  appendFileSync(join(OUT, LICENSES), OTHER_LICENSES.map(licenseIn).join(''));
  const features = read('default.res_features.json');
  const { sheets, places } = await drawCostumes(features, readFrom);
  const early = earlyPictures(read('default.res.json'), features);
  const packed = (file: string, content: Buffer): Buffer | Promise<Buffer> => {
    if (FIGURE.test(file)) return smaller(file, content);
    return early.has(file) && file.endsWith('.png') ? repacked(file, content) : content;
  };
  const isCopied = (file: string): boolean => !PACKED.test(file) && !places.has(file.slice('resource/'.length));
  await Promise.all([
    ...filesBelow('resource', isCopied).map(async (file) => {
      writeChanged(join(OUT, file), await packed(file, readFileSync(join(root, file))));
    }),
    ...Object.entries(sheets).map(async ([file, png]) => write(file, await smaller(file, png))),
  ]);

  const main = read('default.res_main.json');
  for (const list of [features, main])
    for (const [file, content] of Object.entries(packFiles(list, readFrom, places))) write(file, content);
  const lists = {
    start: read('default.res.json'),
    main,
    features,
    cn_main: read('default.res_cn_main.json'),
    tw_main: read('default.res_tw_main.json'),
  };
  const names: Record<string, string> = {};
  for (const file of ['default.thm.start.json', 'default.thm.json', 'start_tables.json']) names[file] = file;
  for (const [name, list] of Object.entries(lists)) {
    names[name] = `default.res_${name}.bin`;
    write(names[name], packResources(list));
  }
  const page = join(OUT, 'index.html');
  const html = readFileSync(page, 'utf8');
  if (!SEPARATE.test(html)) throw new Error('index.html does not say how it finds its files');
  const game = output.find((file) => file.type === 'chunk' && file.name === 'game') as Rolldown.OutputChunk;
  const links = [game.fileName, ...game.imports]
    .filter((file) => !html.includes(file))
    .map((file) => `<link rel="modulepreload" crossorigin href="./${file}">`);
  const found = html.replace(SEPARATE, () => findResources(names).slice(1));
  writeFileSync(page, found.replace('</head>', `  ${links.join('\n    ')}\n  </head>`));
  if (subpackages) {
    await writeSubpackages(join(OUT, 'subpackages'), names, openToTools);
    copyFileSync(join(OUT, LICENSES), join(OUT, 'subpackages', LICENSES));
  }
  const missing = addVersions(OUT);
  if (missing.length) throw new Error(`Missing resources: ${missing.join(', ')}`);
  replaceFolder(OUT, folder);
  return folder;
}

if (process.argv[1]?.endsWith('release.ts')) await release({ subpackages: process.argv.includes('--subpackages') });
