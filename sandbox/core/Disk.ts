import { existsSync, mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { open } from 'node:fs/promises';
import { join } from 'node:path';
import Database from 'libsql';
import AsyncDatabase from 'libsql/promise';

/** The new text of a record, or `undefined` for one that is removed. */
export interface Change {
  kind: string;
  id: string;
  text: string | undefined;
}

/** Size in bytes from which SQLite's log is written back into the tables. */
const LONG_LOG = 64 * 1024 * 1024;
/** Time in ms that a step waits at most while another thread shortens the log. */
const PATIENCE = 10_000;

/** Earlier versions kept every record in a JSON file. They are read once, when the table is made. */
function oldFiles(folder: string): [id: string, text: string][] {
  const files = existsSync(folder) ? readdirSync(folder).filter((name) => name.endsWith('.json')) : [];
  return files.map((name) => [name.slice(0, -'.json'.length), readFileSync(join(folder, name), 'utf8')]);
}

/** Locks the folder until the process ends, however it ends. Two servers would overwrite each other's records. */
function lock(folder: string): Database.Database {
  const held = new Database(join(folder, 'running.lock'));
  try {
    held.exec('BEGIN EXCLUSIVE');
  } catch {
    held.close();
    throw Object.assign(new Error(`Another server uses the records in ${folder}`), { code: 'ERR_RECORDS_IN_USE' });
  }
  return held;
}

/**
 * The SQLite database `records.db`, with a table for each kind of record.
 *
 * A write is one transaction, appended to the log `records.db-wal`. After a killed process the log holds every transaction that
 * `write` has returned from; after a power cut, all up to the last `secure`, and of the later ones only whole transactions in their order.
 *
 * Never open `records.db` or `running.lock` with `fs` in this process, not even to copy them: closing such a file drops SQLite's locks.
 */
export class Disk {
  readonly db: Database.Database;
  private readonly lock: Database.Database;
  private readonly path: string;
  private readonly puts = new Map<string, Database.Statement>();
  private securing: Promise<void> | undefined;
  private isSecure = true;

  constructor(private readonly folder: string) {
    mkdirSync(folder, { recursive: true });
    this.lock = lock(folder);
    this.path = join(folder, 'records.db');
    this.db = new Database(this.path);
    for (const setting of ['journal_mode = WAL', 'synchronous = NORMAL', 'wal_autocheckpoint = 0'])
      this.db.pragma(setting);
    this.db.pragma(`busy_timeout = ${PATIENCE}`);
  }

  /** Every record of a kind. Makes the table if there is none. */
  read(kind: string): [id: string, text: string][] {
    const isNew = !this.db.prepare('SELECT 1 FROM sqlite_master WHERE name = ?').get([kind]);
    if (isNew) this.db.exec(`CREATE TABLE "${kind}" (id TEXT PRIMARY KEY, record TEXT NOT NULL)`);
    const put = `INSERT INTO "${kind}" VALUES (?, ?) ON CONFLICT (id) DO UPDATE SET record = excluded.record`;
    this.puts.set(kind, this.db.prepare(put));
    if (isNew) this.write(oldFiles(join(this.folder, kind)).map(([id, text]) => ({ kind, id, text })));
    const rows = this.db.prepare(`SELECT id, record FROM "${kind}"`).all() as { id: string; record: string }[];
    return rows.map(({ id, record }) => [id, record]);
  }

  /** Stores all changes, or throws and stores none. */
  write(changes: readonly Change[]): void {
    const { db } = this;
    if (!changes.length) return;
    this.isSecure = false;
    // Left open when both the last transaction and its rollback failed.
    if (db.inTransaction) db.exec('ROLLBACK');
    db.exec('BEGIN IMMEDIATE');
    try {
      for (const { kind, id, text } of changes)
        if (text === undefined) db.prepare(`DELETE FROM "${kind}" WHERE id = ?`).run([id]);
        else this.puts.get(kind)!.run([id, text]);
      db.exec('COMMIT');
    } catch (error) {
      if (db.inTransaction) db.exec('ROLLBACK');
      throw error;
    }
  }

  /** Waits until a power cut can no longer take what was written so far. No step waits for it. */
  secure(): Promise<void> {
    this.securing ??= this.flush()
      .catch((error) => console.error('Records could not be secured:', error))
      .finally(() => {
        this.securing = undefined;
      });
    return this.securing;
  }

  private async flush(): Promise<void> {
    if (this.isSecure) return;
    this.isSecure = true;
    try {
      await this.flushLog();
    } catch (error) {
      this.isSecure = false;
      throw error;
    }
  }

  private async flushLog(): Promise<void> {
    const log = await open(`${this.path}-wal`, 'r+');
    try {
      await log.datasync();
      if ((await log.stat()).size < LONG_LOG) return;
    } finally {
      await log.close();
    }
    await this.shortenLog();
  }

  /** PASSIVE copies most of the log while steps go on; only for the rest, with TRUNCATE, they wait some ms. */
  private async shortenLog(): Promise<void> {
    const side = new AsyncDatabase(this.path, {});
    try {
      for (const mode of ['PASSIVE', 'TRUNCATE']) await (await side.prepare(`PRAGMA wal_checkpoint(${mode})`)).all();
    } finally {
      side.close();
    }
  }

  close(): void {
    this.db.close();
    this.lock.exec('ROLLBACK');
    this.lock.close();
  }
}
