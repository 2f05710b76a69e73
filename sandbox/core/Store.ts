import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { link, open, rename, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { freshOf } from './severalFiles';

/** A number that is none would be stored as nothing. */
function finite(key: string, value: unknown): unknown {
  if (typeof value === 'number' && !Number.isFinite(value)) throw new Error(`"${key}" became ${value}`);
  return value;
}

function textOf(record: object): string {
  const text = JSON.stringify(record);
  return text.includes('null') ? JSON.stringify(record, finite) : text;
}

const secured = (path: string): string => `${path}.safe`;

/**
 * Records of one kind, one a file. They are there to be read; whoever changes one has it lent before: `keep` writes what has
 * changed of all that are lent, `undo` puts it back. A file is written whole or not at all; one that cannot be read is kept
 * aside and reported, and what was secured of it takes its place.
 */
export class Store<T extends object> {
  private readonly records = new Map<string, T>();
  /** What lies in the files. */
  private readonly texts = new Map<string, string>();
  private readonly lent = new Set<string>();
  private readonly written = new Map<string, string>();
  /** Files that a power cut may still take. */
  private unsafe = new Set<string>();

  /** Without a folder everything lives in memory. */
  constructor(private readonly folder?: string) {
    if (!folder) return;
    mkdirSync(folder, { recursive: true });
    for (const file of readdirSync(folder)) if (file.endsWith('.json')) this.read(file);
  }

  private read(file: string): void {
    const path = join(this.folder!, file);
    const text = readFileSync(path, 'utf8');
    try {
      const record = JSON.parse(text);
      if (typeof record !== 'object' || !record) throw new Error('no record');
      const id = file.slice(0, -'.json'.length);
      this.records.set(id, record);
      this.texts.set(id, text);
    } catch (error) {
      console.error(`${path} is damaged and was put aside:`, (error as Error).message);
      renameSync(path, `${path}.damaged-${Date.now()}`);
      if (!existsSync(secured(path))) return;
      renameSync(secured(path), path);
      this.read(file);
    }
  }

  get(id: string | number): T | undefined {
    return this.records.get(String(id));
  }

  values(): T[] {
    return [...this.records.values()];
  }

  /** Records that do not lie here, such as those of people whom nobody plays, are not kept. */
  lend(id: string | number): void {
    if (this.records.has(String(id))) this.lent.add(String(id));
  }

  add(id: string | number, record: T): T {
    this.records.set(String(id), record);
    this.lent.add(String(id));
    return record;
  }

  remove(id: string | number): void {
    this.records.delete(String(id));
    this.texts.delete(String(id));
    this.lent.delete(String(id));
    if (this.folder) for (const path of [this.path(id), secured(this.path(id))]) rmSync(path, { force: true });
  }

  private path = (id: string | number): string => join(this.folder!, `${id}.json`);

  keep(): void {
    this.write();
    this.publish();
  }

  /** Writes what has changed beside the old files, so that a full disk changes none of them. Answers which files will change. */
  write(): string[] {
    for (const id of this.lent) {
      const text = textOf(this.records.get(id)!);
      if (text === this.texts.get(id)) continue;
      if (this.folder) {
        this.checkFile(id);
        writeFileSync(freshOf(this.path(id)), text);
      }
      this.written.set(id, text);
    }
    return this.folder ? [...this.written.keys()].map(this.path) : [];
  }

  /** Puts what was written in the place of the old files. */
  publish(): void {
    for (const [id, text] of this.written) {
      if (this.folder) renameSync(freshOf(this.path(id)), this.path(id));
      this.texts.set(id, text);
      this.unsafe.add(id);
    }
    this.written.clear();
    this.lent.clear();
  }

  /**
   * Waits until the disk holds what has changed since the last time. A step does not wait for that; when the power goes before, the
   * newest file may be damaged, so the secured one keeps a name of its own.
   */
  async secure(): Promise<void> {
    const ids = this.folder ? this.unsafe : [];
    this.unsafe = new Set();
    for (const id of ids) {
      const path = this.path(id);
      const next = `${secured(path)}.tmp`;
      try {
        await rm(next, { force: true });
        // Another name of the same file: a step never changes one, it puts a new one in its place.
        await link(path, next);
        const file = await open(next, 'r+');
        await file.datasync().finally(() => file.close());
        await rename(next, secured(path));
      } catch (error) {
        // One that was replaced or removed at this very moment has its turn the next time, if it is still there.
        if ((error as NodeJS.ErrnoException).code !== 'ENOENT') console.error(`${path} could not be secured:`, error);
      }
    }
  }

  /** Two servers on the same files would take turns in forgetting what the other has written. */
  private checkFile(id: string): void {
    const path = this.path(id);
    const text = existsSync(path) ? readFileSync(path, 'utf8') : undefined;
    if (text !== this.texts.get(id))
      throw new Error(`${path} was changed from outside. Stop the other server, and start this one again.`);
  }

  undo(): void {
    this.written.clear();
    for (const id of this.lent) {
      const text = this.texts.get(id);
      const record = this.records.get(id) as Record<string, unknown>;
      if (text === undefined) this.records.delete(id);
      else {
        for (const key of Object.keys(record)) delete record[key];
        Object.assign(record, JSON.parse(text));
      }
    }
    this.lent.clear();
  }
}
