import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { open } from 'node:fs/promises';
import { join } from 'node:path';
import Database from 'libsql';
import AsyncDatabase from 'libsql/promise';

/** A changed member of a record as JSON; `undefined` if it was removed. */
export interface Change {
  kind: string;
  id: string;
  member: string;
  text: string | undefined;
}
export type Row = [id: string, member: string, text: string];

/** Size in bytes and age in ms from which SQLite's log is written back into the tables. */
const [LONG_LOG, OLD_LOG] = [64 * 1024 * 1024, 5 * 60_000];
/** Age in ms from which the copy of the database is replaced. */
const OLD_COPY = 24 * 3_600_000;
/** Name of the daily copy. */
const COPY = 'yesterday.db';
/** Error codes of a damaged database, and the one that `refuse` reports. */
const [DAMAGE, DAMAGED] = [/^(SQLITE_(CORRUPT|NOTADB)|ERR_RECORD_UNREADABLE)/, 'ERR_RECORDS_DAMAGED'];
/** Maximum waiting time in ms while another thread or program locks the database. */
const LOCK_TIMEOUT_MS = 10_000;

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
 * The SQLite database `game.db`. It has a table for each kind of record and a row for each member of a record, so that a step writes only
 * the members that it has changed.
 *
 * A write is one transaction, appended to the log `game.db-wal`. After a killed process the log holds every transaction that
 * `write` has returned from; after a power cut, all up to the last `secure`, and of the later ones only whole transactions in their order.
 *
 * SQLite ignores a log from its first damaged place on, and makes a new database if the file is missing. So each `secure` numbers the state
 * of the database, and notes the number in `game.check`. A database with a lower number has lost records: the server does not start.
 *
 * Never open `game.db` or `running.lock` with `fs` in this process, not even to copy them: closing such a file drops SQLite's locks.
 */
export class Disk {
  readonly db: Database.Database;
  private readonly lock: Database.Database;
  private readonly path: string;
  private readonly check: string;
  private readonly puts = new Map<string, Database.Statement>();
  private securing: Promise<void> | undefined;
  private isSecure = true;
  /** Time in ms at which the log was last written back. */
  private shortenedAt = performance.now();

  constructor(private readonly folder: string) {
    mkdirSync(folder, { recursive: true });
    this.lock = lock(folder);
    this.path = join(folder, 'game.db');
    this.check = join(folder, 'game.check');
    this.db = new Database(this.path);
    // Must come first: the other settings may have to wait for another program.
    const settings = [
      `busy_timeout = ${LOCK_TIMEOUT_MS}`,
      'journal_mode = WAL',
      'synchronous = NORMAL',
      'wal_autocheckpoint = 0',
    ];
    try {
      for (const setting of settings) this.db.pragma(setting);
      this.checkWhole();
    } catch (error) {
      throw this.refuse(error);
    }
  }

  /** Releases the folder after an error at the start. If records are damaged, the returned error says how to continue. */
  refuse(error: unknown): unknown {
    this.db.close();
    this.lock.close();
    const { code = '', message } = error as NodeJS.ErrnoException;
    return DAMAGE.test(code) ? this.damaged(message) : error;
  }

  private checkWhole(): void {
    const known = existsSync(this.check) ? Number(readFileSync(this.check, 'utf8')) : 0;
    if (this.version < known) throw this.damaged('its newest records are missing');
    const [[found]] = this.db.prepare('PRAGMA quick_check(1)').raw().all() as string[][];
    if (found !== 'ok') throw this.damaged(found);
  }

  private damaged(fault: string): Error {
    const copy = join(this.folder, COPY);
    const ways = ['delete the folder to start with an empty world'];
    if (fault.startsWith('its newest')) ways.unshift('delete game.check to continue with the older records');
    if (existsSync(copy)) {
      const time = statSync(copy).mtime.toLocaleString();
      ways.unshift(`delete game.db, game.db-wal and game.check, and rename ${COPY} (of ${time}) to game.db`);
    }
    const text = `The database in ${this.folder} is damaged: ${fault}.\nCopy the folder first. Then there are these ways to continue:`;
    return Object.assign(new Error([text, ...ways].join('\n- ')), { code: DAMAGED });
  }

  /** Number of the database's state, which `secure` increases. */
  private get version(): number {
    return Number((this.db.prepare('PRAGMA user_version').raw().get() as [number])[0]);
  }
  private noteVersion(version: number): void {
    writeFileSync(`${this.check}.new`, String(version));
    renameSync(`${this.check}.new`, this.check);
  }

  /** The kinds of all stored records. */
  get kinds(): string[] {
    const tables = this.db.prepare("SELECT name FROM sqlite_master WHERE type = 'table'").raw().all() as string[][];
    return tables.map(([name]) => name);
  }

  /** The members of all records of a kind. Makes the table if there is none. */
  read(kind: string): Row[] {
    this.db.exec(`CREATE TABLE IF NOT EXISTS "${kind}" (id TEXT, member TEXT, value TEXT, PRIMARY KEY (id, member))`);
    const put = `INSERT INTO "${kind}" VALUES (?, ?, ?) ON CONFLICT (id, member) DO UPDATE SET value = excluded.value`;
    this.puts.set(kind, this.db.prepare(put));
    // As bytes, because the library aborts the process when it reads a damaged text.
    const columns = ['id', 'member', 'value'].map((name) => `CAST(${name} AS BLOB)`);
    const rows = this.db.prepare(`SELECT ${columns} FROM "${kind}"`).raw().all() as Buffer[][];
    return rows.map((row) => row.map((bytes) => bytes.toString()) as Row);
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
      for (const { kind, id, member, text } of changes)
        if (text === undefined) db.prepare(`DELETE FROM "${kind}" WHERE id = ? AND member = ?`).run([id, member]);
        else this.puts.get(kind)!.run([id, member, text]);
      db.exec('COMMIT');
    } catch (error) {
      if (db.inTransaction) db.exec('ROLLBACK');
      throw error;
    }
  }

  /** Resolves when everything written so far is safe from a power failure. Steps do not wait for it. */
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
      const version = this.version + 1;
      this.db.pragma(`user_version = ${version}`);
      await this.flushLog();
      this.noteVersion(version);
    } catch (error) {
      this.isSecure = false;
      throw error;
    }
  }

  private async flushLog(): Promise<void> {
    const log = await open(`${this.path}-wal`, 'r+');
    try {
      await log.datasync();
      const isOld = performance.now() - this.shortenedAt > OLD_LOG;
      if (!isOld && (await log.stat()).size < LONG_LOG) return;
    } finally {
      await log.close();
    }
    await this.shortenLog();
    await this.copy();
  }

  /** PASSIVE copies most of the log while steps continue. Only for the rest, with TRUNCATE, they have to wait a few ms. */
  private async shortenLog(): Promise<void> {
    const side = new AsyncDatabase(this.path, {});
    try {
      for (const mode of ['PASSIVE', 'TRUNCATE']) await (await side.prepare(`PRAGMA wal_checkpoint(${mode})`)).all();
    } finally {
      side.close();
    }
    this.shortenedAt = performance.now();
  }

  /** Replaces the copy of the database once a day. */
  private async copy(): Promise<void> {
    const copy = join(this.folder, COPY);
    if (existsSync(copy) && Date.now() - statSync(copy).mtimeMs < OLD_COPY) return;
    const side = new AsyncDatabase(this.path, {});
    try {
      rmSync(`${copy}.new`, { force: true });
      await (await side.prepare('VACUUM INTO ?')).run([`${copy}.new`]);
    } finally {
      side.close();
    }
    renameSync(`${copy}.new`, copy);
  }

  /** Writes the log back into the tables and releases the folder. */
  close(): void {
    if (!this.db.open) return;
    try {
      const version = this.version + 1;
      this.db.pragma(`user_version = ${version}`);
      this.db.pragma('wal_checkpoint(TRUNCATE)');
      this.noteVersion(version);
    } catch (error) {
      console.error('The log of the database could not be written back:', error);
    }
    this.db.close();
    this.lock.exec('ROLLBACK');
    this.lock.close();
  }
}
