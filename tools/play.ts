import '../src/engine/headless';
import { parseArgs } from 'node:util';
import { createServer } from 'vite';
import { features } from '../sandbox/features';
import { listen } from '../sandbox/listen';
import { build } from './build';
import { gather } from './build/gather';
import { root } from './files';
import { liveSkins } from './skins/live';

export interface PlayOptions {
  /** 0 takes a free one. */
  port?: number;
  /** Where players are kept; without it they are forgotten at the end. */
  dataDir?: string;
}

/** Starts the local game server together with the page that plays on it. */
export async function play({ port = 0, dataDir }: PlayOptions = {}) {
  for (const fault of await build()) console.error(fault);
  const { tables } = await gather();
  let answer: Awaited<ReturnType<typeof createServer>>['middlewares'] | undefined;
  const game = await listen({
    port,
    dataDir,
    tables,
    features,
    files: (request, response) => answer?.(request, response, () => response.writeHead(404).end()),
  });
  const page = await createServer({
    root,
    configFile: false,
    logLevel: 'warn',
    plugins: [liveSkins()],
    server: {
      middlewareMode: true,
      hmr: { server: game.http },
      watch: { ignored: ['**/resource/**', '**/sandbox/data/**'] },
    },
  });
  answer = page.middlewares;
  return {
    ...game,
    close: async () => {
      await page.close();
      await game.close();
    },
  };
}

if (process.argv[1]?.endsWith('play.ts')) {
  const { values } = parseArgs({ options: { port: { type: 'string', default: '8001' } } });
  const game = await play({ port: Number(values.port), dataDir: `${root}/sandbox/data` });
  console.log(`Play at ${game.url}`);
}
