import { mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** One record a file. A file is written whole or not at all; one that cannot be read is kept aside and reported. */
export class Store<T extends object> {
  private readonly records = new Map<string, T>();

  /** Without a folder everything lives in memory. */
  constructor(private readonly folder?: string) {
    if (!folder) return;
    mkdirSync(folder, { recursive: true });
    for (const file of readdirSync(folder)) if (file.endsWith('.json')) this.read(file);
  }

  private read(file: string): void {
    const path = join(this.folder!, file);
    try {
      this.records.set(decodeURIComponent(file.slice(0, -5)), JSON.parse(readFileSync(path, 'utf8')));
    } catch (error) {
      console.error(`${file} is damaged and was put aside:`, (error as Error).message);
      renameSync(path, `${path}.damaged-${Date.now()}`);
    }
  }

  get(key: string): T | undefined {
    return this.records.get(key);
  }

  has(key: string): boolean {
    return this.records.has(key);
  }

  values(): T[] {
    return [...this.records.values()];
  }

  save(key: string, record: T): void {
    this.records.set(key, record);
    if (!this.folder) return;
    const path = join(this.folder, `${encodeURIComponent(key)}.json`);
    writeFileSync(`${path}.tmp`, JSON.stringify(record));
    renameSync(`${path}.tmp`, path);
  }
}
