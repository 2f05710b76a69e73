import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'libsql';
import type { Row } from '../../sandbox/core/Disk';
import type { Player } from '../../sandbox/core/records';
import { Store } from '../../sandbox/core/Store';
import { root } from '../../tools/files';
import { bundled } from '../../tools/tests/bundle';

async function freePort(): Promise<number> {
  const probe = createServer().listen(0, '127.0.0.1');
  await once(probe, 'listening');
  const { port } = probe.address() as { port: number };
  probe.close();
  await once(probe, 'close');
  return port;
}

/** Arguments for Node.js. */
async function programOf(): Promise<string[]> {
  const [server] = await bundled('server', ['e2e/trouble/serve.ts']);
  return ['--enable-source-maps', server];
}

/** The local server as a process that can be killed, paused and restarted with the same records. */
export class ServerProcess {
  private child: ChildProcess | undefined;
  private readonly standby: { child: ChildProcess; isReady: Promise<unknown> }[] = [];

  private constructor(
    private readonly port: number,
    private readonly dataDir: string,
    private readonly program: readonly string[],
  ) {}

  /** `prepare` can put records into the folder before the server starts. */
  static async start(prepare?: (dataDir: string) => Promise<void>): Promise<ServerProcess> {
    const dataDir = mkdtempSync(join(tmpdir(), 'trouble-'));
    await prepare?.(dataDir);
    const server = new ServerProcess(await freePort(), dataDir, await programOf());
    await server.start();
    return server;
  }

  get url(): string {
    return `http://127.0.0.1:${this.port}/`;
  }

  async start(): Promise<void> {
    this.warmUp(1);
    const { child, isReady } = this.standby.shift()!;
    await isReady;
    const isOpen = once(child, 'message');
    child.send('');
    await isOpen;
    this.child = child;
  }

  /** Preloads the programs of the next servers, which takes most of the starting time. */
  warmUp(count: number): void {
    const args = [...this.program, String(this.port), this.dataDir];
    while (this.standby.length < count) {
      const child = spawn(process.execPath, args, {
        cwd: root,
        stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
      });
      this.standby.push({ child, isReady: once(child, 'message') });
    }
  }

  /** Kills the process without a shutdown, like a crash. */
  async kill(): Promise<void> {
    const { child } = this;
    this.child = undefined;
    if (!child) return;
    const ended = once(child, 'exit');
    child.kill('SIGKILL');
    await ended;
  }

  /** CPU time in ms used so far. */
  async cpuTime(): Promise<number> {
    const answer = once(this.child!, 'message');
    this.child!.send('');
    const [{ user, system }] = (await answer) as [NodeJS.CpuUsage];
    return (user + system) / 1000;
  }

  /** Pauses the process. Its connections stay open, but it sends nothing. */
  freeze(): void {
    this.child!.kill('SIGSTOP');
  }

  thaw(): void {
    this.child!.kill('SIGCONT');
  }

  /** The stored record of the only human player. */
  player(): Player | undefined {
    return this.records<Player>('players').find(({ account }) => account);
  }

  /** All stored records of a kind. The server may be running. */
  records<T extends object>(kind: string): T[] {
    const database = new Database(join(this.dataDir, 'game.db'));
    database.pragma('busy_timeout = 10000');
    const rows = database.prepare(`SELECT * FROM "${kind}"`).raw().all() as Row[];
    database.close();
    return new Store<T>(kind, rows).values();
  }

  async close(): Promise<void> {
    await this.kill();
    for (const { child } of this.standby) child.kill('SIGKILL');
    rmSync(this.dataDir, { recursive: true });
  }
}
