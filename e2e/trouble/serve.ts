import { once } from 'node:events';
import '../../src/engine/headless';
import { listen } from '../../sandbox/listen';
import { builtTables } from '../../tools/build/tables';
import { staticFiles } from '../../tools/staticFiles';

// The released page and its server in a process of its own, so that a test can end it: serve.ts PORT FOLDER
// It loads its program, waits for a message, and opens the records only then.
process.once('disconnect', () => process.exit());
const [port, dataDir] = process.argv.slice(2);
const tables = builtTables();
process.send!('ready');
await once(process, 'message');
// Without a release, the server only answers requests of the game.
const page = process.env.OPEN_RELEASE;
await listen({ port: Number(port), dataDir, tables, files: page ? staticFiles(page) : undefined });
process.on('message', () => process.send!(process.cpuUsage()));
process.send!('open');
