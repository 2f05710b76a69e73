import { fork } from 'node:child_process';
import { mkdirSync, rmSync, watch } from 'node:fs';
import { connect, createServer, type Socket } from 'node:net';
import { dirname, join } from 'node:path';
import { text } from 'node:stream/consumers';
import { root } from '../files';
import type { Wishes } from './wishes';

const DOOR = join(root, '.cache/shot.sock');
/** The time in ms without requests after which the program ends. */
const FORGOTTEN = 40 * 60_000;
/** The time in ms to wait for further changes, because several files usually change together. */
const SETTLED = 200;
/** Files that the local server uses too. */
const OF_SERVER = /^(content|sandbox|tools)\/|\/[a-z]\w*\.ts$/;
const NO_CODE = /\.test\.ts$|^src\/generated|^sandbox\/data/;
const ANEW = 75;

interface Answer {
  lines: string[];
  failed: boolean;
}

const knock = (): Promise<Socket | undefined> =>
  new Promise((resolve) => {
    const socket = connect(DOOR, () => resolve(socket));
    socket.once('error', () => resolve(undefined));
  });

/** Sends the request to a running program, if there is one. */
export async function askRunning(wishes: Wishes): Promise<boolean> {
  const socket = await knock();
  if (!socket) return false;
  socket.write(`${JSON.stringify(wishes)}\n`);
  const answer = await text(socket);
  // The program is restarting.
  if (!answer) return false;
  const { lines, failed }: Answer = JSON.parse(answer);
  for (const line of lines) console.log(line);
  if (failed) process.exitCode = 1;
  return true;
}

/** Keeps the browser and the players open, draws again after each save, and handles the requests of other calls. */
export async function stay(wishes: Wishes): Promise<void> {
  if (process.send) await serve(wishes);
  else if (await knock()) console.log('It is running already. Ask it without --stay.');
  // Changes of server code need a restart.
  else while ((await runOnce()) === ANEW) console.log('Starting anew …');
}

const runOnce = (): Promise<number | null> =>
  new Promise((resolve) => {
    const own = fork(process.argv[1], process.argv.slice(2));
    own.once('exit', resolve);
  });

async function serve(wishes: Wishes): Promise<void> {
  process.once('disconnect', () => process.exit());
  const { Studio } = await import('./Studio');
  const studio = await Studio.open();
  let work = Promise.resolve();
  let changed: string[] = [];
  let lastWish = Date.now();

  const draw = (wanted: Wishes): Promise<Answer> => {
    lastWish = Date.now();
    const lines: string[] = [];
    const drawn = work.then(async () => {
      const files = changed;
      changed = [];
      if (files.length) await studio.renew(files.every((file) => file.endsWith('.skin.xml')));
      await studio.draw(wanted, (line) => lines.push(line));
    });
    work = drawn.catch(() => {});
    return drawn.then(
      () => ({ lines, failed: false }),
      (error) => ({ lines: [...lines, String(error)], failed: true }),
    );
  };
  const drawOwn = async (): Promise<void> => {
    for (const line of (await draw(wishes)).lines) console.log(line);
  };

  let settling: NodeJS.Timeout | undefined;
  const saved = (file: string): void => {
    if (NO_CODE.test(file)) return;
    if (OF_SERVER.test(file)) process.exit(ANEW);
    changed.push(file);
    clearTimeout(settling);
    if (wishes.windows.length) settling = setTimeout(drawOwn, SETTLED);
  };
  for (const folder of ['src', 'content', 'sandbox', 'tools'])
    watch(join(root, folder), { recursive: true }, (_event, file) => file && saved(`${folder}/${file}`));
  setInterval(() => Date.now() - lastWish > FORGOTTEN && process.exit(), 60_000);

  mkdirSync(dirname(DOOR), { recursive: true });
  rmSync(DOOR, { force: true });
  const door = createServer((socket) => {
    socket.on('error', () => {});
    socket.once('data', async (asked) => socket.end(JSON.stringify(await draw(JSON.parse(String(asked))))));
  });
  door.listen(DOOR);
  await drawOwn();
  console.log('Every picture of this checkout is quick now, until this program ends.');
  await new Promise(() => {});
}
