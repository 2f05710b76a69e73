import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { build as buildScript } from 'rolldown';
import { build as buildPage, createServer, type Plugin, type Rolldown } from 'vite';
import { type Listening, type ListenOptions, listen } from '../sandbox/listen';
import { build } from './build';
import { builtTables } from './build/tables';
import { CACHE } from './cache';
import { fail } from './fail';
import { root } from './files';
import { writeForms } from './forms';
import { release } from './release';
import { liveSkins } from './skins/live';
import { staticFiles } from './staticFiles';
import { isRelease } from './versions';

export interface PlayOptions {
  /** 0 uses any free port. */
  port?: number;
  /** The folder for player data. Without it, all data is lost at the end. */
  dataDir?: string;
  /** Runs the release build. */
  packed?: boolean;
  /** Runs the release in this folder. */
  dist?: string;
  /** Whether the end-to-end tests can access the game in the release build. In the development build they always can. */
  openToTools?: boolean;
  /** Whether the page is updated after every change of code and skins. */
  live?: boolean;
  /** The minimum delay of an answer in ms. The maximum is twice as long. */
  delay?: number;
  /** Simulates another server, which sends only what it must. */
  lean?: boolean;
  /** Bundles the code into one file, which opens fastest. */
  bundled?: boolean;
}

/** The typical delay on a phone, in ms. */
const DELAY = 150;

/** Contains the release of `--packed`. The folder `dist/` belongs to the operator. */
const PACKED = join(CACHE, 'packed');

function releaseToPlay({ dist, packed, openToTools }: PlayOptions): string | undefined | Promise<string> {
  if (dist || !packed) return dist;
  if (openToTools) return process.env.OPEN_RELEASE || release({ openToTools });
  return release({ folder: PACKED });
}

/** Starts the local game server and the page of the game. */
export async function play(wanted: PlayOptions = {}): Promise<Listening> {
  const { port = 0, dataDir, live = true, bundled, delay, lean } = wanted;
  const released = await releaseToPlay(wanted);
  // A release needs no build, only the forms that complete its tables.
  if (released) await writeForms();
  else for (const fault of await build()) console.error(fault);
  // An operator may have changed prices in his release.
  const options: ListenOptions = { port, dataDir, tables: builtTables(wanted.dist), delay, lean };
  if (released) return listen({ ...options, files: releasedFiles(released) });
  if (!bundled) return playLoose(options, live);
  await bundle();
  const loose = staticFiles(join(root, 'resource'), '/resource');
  const files: ListenOptions['files'] = (asked, response) =>
    void (asked.url?.startsWith('/resource/') ? loose : givePiece)(asked, response);
  return listen({ ...options, files });
}

/** The script that simulates a host, for pages of the development and release build. It must run before the game's scripts. */
export async function hostScript(): Promise<string> {
  const { output } = await buildScript({
    cwd: root,
    input: 'sandbox/hosts/page.ts',
    write: false,
    output: { format: 'iife' },
  });
  return output[0].code;
}

/** Serves a release. If the address names a host, the page simulates it. */
function releasedFiles(folder: string): NonNullable<ListenOptions['files']> {
  const serve = staticFiles(folder);
  return async (request, response) => {
    const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost');
    if (!searchParams.has('host') || !['/', '/index.html'].includes(pathname)) return serve(request, response);
    const [page, script] = [readFileSync(join(folder, 'index.html'), 'utf8'), await hostScript()];
    response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' });
    response.end(page.replace('<head>', () => `<head><script>${script}</script>`));
  };
}

/** Lets the page simulate the host given in its address. */
const hosts: Plugin = {
  name: 'hosts',
  transformIndexHtml: {
    order: 'pre',
    handler: async () => [{ tag: 'script', children: await hostScript() }],
  },
};

/** The page and its code in a few pieces, by address. */
const pieces = new Map<string, string | Uint8Array>();

/** Bundles the current code of the page. Resources remain separate files. */
export async function bundle(): Promise<void> {
  const made = (await buildPage({
    root,
    configFile: false,
    logLevel: 'warn',
    plugins: [hosts],
    build: { write: false, target: 'es2022', minify: false, chunkSizeWarningLimit: 10_000 },
  })) as Rolldown.RolldownOutput;
  pieces.clear();
  for (const piece of made.output) pieces.set(`/${piece.fileName}`, piece.type === 'chunk' ? piece.code : piece.source);
}

const givePiece: NonNullable<ListenOptions['files']> = ({ url = '/' }, response) => {
  const path = url.replace(/\?.*/, '').replace(/\/$/, '/index.html');
  const piece = pieces.get(path);
  response.writeHead(piece ? 200 : 404, { 'Content-Type': path.endsWith('.js') ? 'text/javascript' : 'text/html' });
  response.end(piece);
};

/** The page for daily work, from loose files. */
async function playLoose(options: ListenOptions, live: boolean): Promise<Listening> {
  const game = await listen({
    ...options,
    // Requests that arrive during the start wait for the page.
    files: async (request, response) =>
      (await page).middlewares(request, response, () => response.writeHead(404).end()),
  });
  const page = createServer({
    root,
    configFile: false,
    // In this checkout, so that other checkouts with the same `node_modules` are not disturbed.
    cacheDir: '.cache/vite',
    logLevel: 'warn',
    plugins: [hosts, live && liveSkins()],
    server: {
      middlewareMode: true,
      hmr: { server: game.http },
      watch: live ? { ignored: ['**/resource/**', '**/sandbox/data/**', '**/dist/**', '**/.cache/**'] } : null,
    },
  });
  await page;
  return {
    ...game,
    close: async () => {
      await (await page).close();
      await game.close();
    },
  };
}

/** Hints for errors that users can fix themselves. */
const ADVICE: Record<string, string> = {
  EADDRINUSE: 'The port is taken, perhaps by another ./play. Choose one with --port N.',
  ERR_RECORDS_IN_USE: 'Another ./play uses the same players. Stop it first.',
  ERR_SOCKET_BAD_PORT: 'A port is a number up to 65535.',
  ERR_PARSE_ARGS_UNKNOWN_OPTION: 'Usage: ./play [--port N] [--packed | --dist FOLDER] [--delay MS]',
};

if (process.argv[1]?.endsWith('play.ts')) {
  try {
    const { values } = parseArgs({
      options: {
        port: { type: 'string', default: '8001' },
        packed: { type: 'boolean' },
        dist: { type: 'string' },
        delay: { type: 'string', default: String(DELAY) },
      },
    });
    const { port, packed, delay } = values;
    const dist = values.dist && resolve(values.dist);
    if (dist && !isRelease(dist)) fail(`${dist} contains no release`);
    if (!dist) console.log('Building the sample world …');
    const dataDir = join(root, 'sandbox/data');
    const game = await play({ port: Number(port), packed, dist, delay: Number(delay), dataDir });
    console.log(`Play at ${game.url}`);
  } catch (error) {
    const { code = '', message } = error as NodeJS.ErrnoException;
    console.error(code === 'ERR_RECORDS_DAMAGED' ? message : (ADVICE[code] ?? error));
    process.exit(1);
  }
}
