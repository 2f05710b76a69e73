import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Database from 'libsql';
import type { Player } from '../../sandbox/core/records';
import { root } from '../../tools/files';

async function freePort(): Promise<number> {
  const probe = createServer().listen(0, '127.0.0.1');
  await once(probe, 'listening');
  const { port } = probe.address() as { port: number };
  probe.close();
  await once(probe, 'close');
  return port;
}

/** The local server as a process that can be ended, stopped and started again on the same records. */
export class ServerProcess {
  private readonly dataDir = mkdtempSync(join(tmpdir(), 'trouble-'));
  private child: ChildProcess | undefined;

  private constructor(private readonly port: number) {}

  static async start(): Promise<ServerProcess> {
    const server = new ServerProcess(await freePort());
    await server.start();
    return server;
  }

  get url(): string {
    return `http://127.0.0.1:${this.port}/`;
  }

  async start(): Promise<void> {
    const program = join(root, 'e2e/trouble/serve.ts');
    const args = ['--import', '@oxc-node/core/register', program, String(this.port), this.dataDir];
    this.child = spawn(process.execPath, args, { cwd: root, stdio: ['ignore', 'pipe', 'inherit'] });
    await once(this.child.stdout!, 'data');
  }

  /** Ends it without a word, as a fault would. */
  async kill(): Promise<void> {
    const { child } = this;
    this.child = undefined;
    if (!child) return;
    const ended = once(child, 'exit');
    child.kill('SIGKILL');
    await ended;
  }

  /** Its connections stay, but nothing comes from it. */
  freeze(): void {
    this.child!.kill('SIGSTOP');
  }

  thaw(): void {
    this.child!.kill('SIGCONT');
  }

  /** The record of the one player who is no bot, as it lies on the disk. */
  player(): Player | undefined {
    return this.records<Player>('players').find(({ account }) => account);
  }

  /** All stored records of a kind. The server may be running. */
  records<T>(kind: string): T[] {
    const database = new Database(join(this.dataDir, 'records.db'));
    const rows = database.prepare(`SELECT record FROM "${kind}"`).all() as { record: string }[];
    database.close();
    return rows.map(({ record }) => JSON.parse(record));
  }

  async close(): Promise<void> {
    await this.kill();
    rmSync(this.dataDir, { recursive: true });
  }
}
