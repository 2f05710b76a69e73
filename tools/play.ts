import '../src/engine/headless';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { build as buildPage, createServer, type Plugin, type Rolldown } from 'vite';
import { type Listening, type ListenOptions, listen } from '../sandbox/listen';
import { build } from './build';
import { gather } from './build/gather';
import { root } from './files';
import { release } from './release';
import { liveSkins } from './skins/live';
import { staticFiles } from './staticFiles';

export interface PlayOptions {
  /** 0 takes a free one. */
  port?: number;
  /** Where players are kept; without it they are forgotten at the end. */
  dataDir?: string;
  /** Plays what an operator would put on a server. */
  packed?: boolean;
  /** Whether the packed page lets the journeys look into the game; the loose one always does. */
  openToTools?: boolean;
  /** Whether the page follows every change of code and skins. */
  live?: boolean;
  /** So many ms an answer takes at least, and at most twice as long. */
  delay?: number;
  /** The code in one piece: opens soonest. */
  bundled?: boolean;
}

/** What is usual on a phone. */
const DELAY = 150;

/** Starts the local game server together with the page that plays on it. */
export async function play(wanted: PlayOptions = {}): Promise<Listening> {
  const { port = 0, dataDir, packed, openToTools, live = true, bundled, delay } = wanted;
  if (packed) await release({ openToTools });
  else for (const fault of await build()) console.error(fault);
  const { tables } = await gather();
  const options: ListenOptions = { port, dataDir, tables, delay };
  if (packed) return listen({ ...options, files: staticFiles(join(root, 'dist')) });
  if (!bundled) return playLoose(options, live);
  await bundle();
  const loose = staticFiles(join(root, 'resource'), '/resource');
  const files: ListenOptions['files'] = (asked, response) =>
    void (asked.url?.startsWith('/resource/') ? loose : givePiece)(asked, response);
  return listen({ ...options, files });
}

/** Lets the page play as on the host that its address names. */
const hosts: Plugin = {
  name: 'hosts',
  transformIndexHtml: {
    order: 'pre',
    handler: () => [{ tag: 'script', attrs: { type: 'module', src: '/sandbox/hosts/page.ts' } }],
  },
};

/** The page and its code in a few pieces, by address. */
const pieces = new Map<string, string | Uint8Array>();

/** Puts the code of the page together, as it is now. Resources stay loose. */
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
  let answer: ListenOptions['files'];
  const game = await listen({ ...options, files: (request, response) => answer?.(request, response) });
  const page = await createServer({
    root,
    configFile: false,
    // Beside the sources, so that checkouts that share their packages do not disturb each other.
    cacheDir: '.cache/vite',
    logLevel: 'warn',
    plugins: [hosts, live && liveSkins()],
    server: {
      middlewareMode: true,
      hmr: { server: game.http },
      watch: live ? { ignored: ['**/resource/**', '**/sandbox/data/**', '**/dist/**'] } : null,
    },
  });
  answer = (request, response) => page.middlewares(request, response, () => response.writeHead(404).end());
  return {
    ...game,
    close: async () => {
      await page.close();
      await game.close();
    },
  };
}

/** What a person who starts the game can put right by himself. */
const ADVICE: Record<string, string> = {
  EADDRINUSE: 'The port is taken, perhaps by another ./play. Choose one with --port N.',
  ERR_RECORDS_IN_USE: 'Another ./play uses the same players. Stop it first.',
  ERR_SOCKET_BAD_PORT: 'A port is a number up to 65535.',
  ERR_PARSE_ARGS_UNKNOWN_OPTION: 'Usage: ./play [--port N] [--packed] [--delay MS]',
};

if (process.argv[1]?.endsWith('play.ts')) {
  try {
    const { values } = parseArgs({
      options: {
        port: { type: 'string', default: '8001' },
        packed: { type: 'boolean' },
        delay: { type: 'string', default: String(DELAY) },
      },
    });
    console.log('Building the sample world …');
    const { port, packed, delay } = values;
    const dataDir = join(root, 'sandbox/data');
    const game = await play({ port: Number(port), packed, delay: Number(delay), dataDir });
    console.log(`Play at ${game.url}`);
  } catch (error) {
    console.error(ADVICE[(error as NodeJS.ErrnoException).code ?? ''] ?? error);
    process.exit(1);
  }
}
