import { guard } from '../frame';
import { FileSystem, type ResourceEntry } from './FileSystem';

export type { ResourceEntry } from './FileSystem';

// biome-ignore lint/suspicious/noExplicitAny: each kind of resource has its own data
export type ResourceData = any;

/** Loads one kind of resource. */
export interface Processor {
  onLoadStart(host: Resources, entry: ResourceEntry): Promise<ResourceData>;
  onRemoveStart?(host: Resources, entry: ResourceEntry, data: ResourceData): void;
  /** A part of a loaded resource, such as a frame of a sheet. */
  getData?(host: Resources, entry: ResourceEntry, data: ResourceData, part: string): ResourceData;
}

/** What the configuration files say: the files, other names for them, and named lists. */
export interface ResourceConfig {
  fileSystem: FileSystem;
  /** Alias → "name#frame" */
  alias: Record<string, string>;
  groups: Record<string, string[]>;
}

/** Sees an entry before it is loaded and may change where it lies. */
export type EntryCheck = (entry: ResourceEntry) => void | Promise<void>;

export type GroupProgress = (loaded: number, total: number, name: string) => void;

/** A resource could not be loaded; the message says which. */
export class ResourceError extends Error {
  readonly code = 1001;

  constructor(
    readonly url: string,
    cause?: unknown,
  ) {
    super(`资源加载失败: ${url}`, { cause });
  }
}

/** So many files are on their way at a time. */
const LANES = 8;

interface Job {
  priority: number;
  start: () => Promise<void>;
}

/** Loads things by name, once each, and keeps them until somebody gives them back. */
export class Resources {
  config: ResourceConfig = { fileSystem: new FileSystem(), alias: Object.create(null), groups: Object.create(null) };
  readonly processors = new Map<string, Processor>();
  /** Kinds by file ending, for what is loaded by its address. */
  readonly kinds: Record<string, string> = {};
  /** Run before every load, in order. */
  readonly checks: EntryCheck[] = [];
  private readonly loaded = new Map<string, ResourceData>();
  private readonly loading = new Map<string, Promise<ResourceData>>();
  private waiting: Job[] = [];
  private busy = 0;
  private readonly missing = new Set<string>();

  /** "name" or an alias → the entry and the part of it that is meant. */
  private resolve(name: string): { entry: ResourceEntry; part: string } | undefined {
    const own = this.config.fileSystem.getFile(name);
    if (own) return { entry: own, part: '' };
    const alias = Object.hasOwn(this.config.alias, name) ? this.config.alias[name] : name;
    const [file, part = ''] = alias.split('#');
    const entry = this.config.fileSystem.getFile(file);
    if (entry && (part || alias !== name)) return { entry, part };
    // Tables and windows mostly name a picture without the ending that it has in the lists.
    return name.endsWith('_png') ? undefined : this.resolve(`${name}_png`);
  }

  /** Whether the resource is known; asks nobody outside. */
  has(name: string): boolean {
    return !!this.resolve(name);
  }

  entry(name: string): ResourceEntry | undefined {
    return this.resolve(name)?.entry;
  }

  /** The data if it is loaded. */
  get(name: string): ResourceData | undefined {
    const found = this.resolve(name);
    if (!found || !this.loaded.has(found.entry.name)) return undefined;
    return this.part(found.entry, found.part);
  }

  private part(entry: ResourceEntry, part: string): ResourceData {
    const data = this.loaded.get(entry.name);
    return part ? this.processors.get(entry.type)?.getData?.(this, entry, data, part) : data;
  }

  /** Loads a resource, or answers what is there. An unknown name and a failed load reject. */
  async load(name: string, priority = 0): Promise<ResourceData> {
    const found = this.resolve(name);
    if (!found) throw new ResourceError(name);
    await this.loadEntry(found.entry, priority);
    return this.part(found.entry, found.part);
  }

  /** Like `load`, but what is missing answers nothing and is reported once. */
  async tryLoad(name: string, priority = 0): Promise<ResourceData | undefined> {
    try {
      return await this.load(name, priority);
    } catch (error) {
      this.report(name, error);
      return undefined;
    }
  }

  report(name: string, error: unknown): void {
    if (this.missing.has(name)) return;
    this.missing.add(name);
    console.warn(`Missing resource ${name}: ${error instanceof Error ? error.message : error}`);
  }

  loadEntry(entry: ResourceEntry, priority = 0): Promise<ResourceData> {
    if (this.loaded.has(entry.name)) return Promise.resolve(this.loaded.get(entry.name));
    const running = this.loading.get(entry.name);
    if (running) return running;
    const promise = new Promise<ResourceData>((resolve, reject) => {
      this.waiting.push({ priority, start: () => this.run(entry).then(resolve, reject) });
    });
    this.loading.set(entry.name, promise);
    this.next();
    return promise;
  }

  private next(): void {
    while (this.busy < LANES && this.waiting.length) {
      let best = 0;
      for (let i = 1; i < this.waiting.length; i++)
        if (this.waiting[i].priority > this.waiting[best].priority) best = i;
      const [job] = this.waiting.splice(best, 1);
      this.busy++;
      job.start().finally(() => {
        this.busy--;
        this.next();
      });
    }
  }

  private async run(entry: ResourceEntry): Promise<ResourceData> {
    try {
      const data = await this.loadAs(entry);
      if (this.loading.has(entry.name)) this.loaded.set(entry.name, data);
      return data;
    } finally {
      this.loading.delete(entry.name);
    }
  }

  /** Loads an entry with the processor of its type or of another one; nothing is kept. */
  async loadAs(entry: ResourceEntry, type = entry.type): Promise<ResourceData> {
    const processor = this.processors.get(type);
    if (!processor) throw new ResourceError(entry.root + entry.url, `no processor for "${type}"`);
    for (const check of this.checks) await check(entry);
    return processor.onLoadStart(this, entry);
  }

  /** Stores data under an entry's name as if it had been loaded. */
  save(entry: ResourceEntry, data: ResourceData): void {
    if (!this.config.fileSystem.getFile(entry.name)) this.config.fileSystem.addFile(entry);
    this.loaded.set(entry.name, data);
  }

  /** Loads what lies at an address; its type comes from the file's ending unless it is given. */
  loadByUrl(url: string, type = this.kindOf(url)): Promise<ResourceData> {
    const name = url;
    const entry = this.config.fileSystem.getFile(name) ?? { name, url, root: '', type };
    if (!this.config.fileSystem.getFile(name)) this.config.fileSystem.addFile(entry);
    return this.loadEntry(entry);
  }

  kindOf(url: string): string {
    const ending = /\.([a-z0-9]+)(?:\?.*)?$/i.exec(url)?.[1]?.toLowerCase() ?? '';
    return this.kinds[ending] ?? 'bin';
  }

  /** Reads a configuration file into the tables. */
  async loadConfig(url: string, root: string, type = 'legacyResourceConfig'): Promise<void> {
    await this.loadEntry({ name: url, url, root, type });
  }

  /** Gives a resource back. True when it was there. */
  destroy(name: string): boolean {
    const entry = this.resolve(name)?.entry;
    if (!entry) return false;
    this.loading.delete(entry.name);
    if (!this.loaded.has(entry.name)) return false;
    const data = this.loaded.get(entry.name);
    this.loaded.delete(entry.name);
    guard(() => this.processors.get(entry.type)?.onRemoveStart?.(this, entry, data));
    return true;
  }

  /** Names a list of resources. False when the name is taken and is not to be replaced. */
  createGroup(name: string, keys: readonly string[], replace = false): boolean {
    if (!replace && this.config.groups[name]) return false;
    this.config.groups[name] = [...keys];
    return true;
  }

  /** The entries of a list; names that nobody knows are left out. */
  groupItems(name: string): ResourceEntry[] {
    const keys = this.config.groups[name] ?? [];
    return keys.map((key) => this.entry(key)).filter((entry): entry is ResourceEntry => !!entry);
  }

  /** Loads a list. What fails counts as done and is reported. */
  async loadGroup(name: string, priority = 0, progress?: GroupProgress): Promise<void> {
    const entries = this.groupItems(name);
    let done = 0;
    await Promise.all(
      entries.map(async (entry) => {
        await this.loadEntry(entry, priority).catch((error) => this.report(entry.name, error));
        progress?.(++done, entries.length, entry.name);
      }),
    );
  }
}

export const resources = new Resources();
