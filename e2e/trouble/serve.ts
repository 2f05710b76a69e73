import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { listen } from '../../sandbox/listen';
import { builtTables } from '../../tools/build/tables';
import { staticFiles } from '../../tools/staticFiles';

/** A script that an operator has added above the game's. Bundlers name many scripts like this. */
const FOREIGN = '<script type="module" src="https://portal.test/assets/index-1.js"></script>';

/** Serves a release whose page also has the foreign script. */
function withForeignScript(folder: string): ReturnType<typeof staticFiles> {
  const files = staticFiles(folder);
  const page = readFileSync(join(folder, 'index.html'), 'utf8').replace('<head>', `<head>${FOREIGN}`);
  return async (asked, response) => {
    if (asked.url !== '/') return files(asked, response);
    response.setHeader('Content-Type', 'text/html; charset=utf-8').end(page);
  };
}

// The released page and its server in a process of its own, so that a test can end it: serve.ts PORT FOLDER
// It loads its program, waits for a message, and opens the records only then.
process.once('disconnect', () => process.exit());
const [port, dataDir] = process.argv.slice(2);
const tables = builtTables();
process.send!('ready');
await once(process, 'message');
// Without a release, the server only answers requests of the game.
const release = process.env.OPEN_RELEASE;
await listen({ port: Number(port), dataDir, tables, files: release ? withForeignScript(release) : undefined });
process.on('message', () => process.send!(process.cpuUsage()));
process.send!('open');
