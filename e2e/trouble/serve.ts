import '../../src/engine/headless';
import { join } from 'node:path';
import { listen } from '../../sandbox/listen';
import { gather } from '../../tools/build/gather';
import { root } from '../../tools/files';
import { staticFiles } from '../../tools/staticFiles';

// The released page and its server in a process of its own, so that a test can end it: node … serve.ts PORT FOLDER
const [port, dataDir] = process.argv.slice(2);
const { tables } = await gather();
const { url } = await listen({ port: Number(port), dataDir, tables, files: staticFiles(join(root, 'dist')) });
process.on('message', () => process.send!(process.cpuUsage()));
console.log(url);
