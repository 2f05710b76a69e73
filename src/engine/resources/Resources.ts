import { frame, guard } from '../frame';
import { FileSystem, type ResourceEntry } from './FileSystem';
import { Lanes } from './Lanes';

export type { ResourceEntry } from './FileSystem';

// biome-ignore lint/suspicious/noExplicitAny: each kind of resource has its own data
export type ResourceData = any;

/** Loads one kind of resource. */
export interface Processor {
  onLoadStart(host: Resources, entry: ResourceEntry): Promise<ResourceData>;
  onRemoveStart?(host: Resources, entry: ResourceEntry, data: ResourceData): void;
  /** Shown or heard in place of one that could not be loaded. */
  standIn?(): ResourceData;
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
/** After so many ms what could not be had is asked for again. */
const RETRY_DELAY_MS = 10_000;

interface Load {
  data: Promise<ResourceData>;
  priority: number;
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
  private readonly loading = new Map<string, Load>();
  private readonly lanes = new Lanes(LANES);
  /** Until when a resource has only its stand-in. */
  private readonly standIns = new Map<string, number>();
  private readonly missing = new Set<string>();

  /** "name" or an alias → the entry and the part of it that is meant. */
  private resolve(name: string): { entry: ResourceEntry; part: string } | undefined {
    if (!name) return undefined;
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
    if (!found || !this.isLoaded(found.entry.name)) return undefined;
    return this.part(found.entry, this.loaded.get(found.entry.name), found.part);
  }

  /** A stand-in counts for a while, so that a picture in a hundred cells is not asked for a hundred times. */
  private isLoaded(name: string): boolean {
    if (frame.now() >= (this.standIns.get(name) ?? Number.POSITIVE_INFINITY)) {
      this.standIns.delete(name);
      this.loaded.delete(name);
    }
    return this.loaded.has(name);
  }

  private part(entry: ResourceEntry, data: ResourceData, part: string): ResourceData {
    return part ? this.processors.get(entry.type)?.getData?.(this, entry, data, part) : data;
  }

  /** Loads a resource, or answers what is there. An unknown name and a failed load reject. */
  async load(name: string, priority = 0): Promise<ResourceData> {
    const found = this.resolve(name);
    if (!found) throw new ResourceError(name);
    return this.part(found.entry, await this.loadEntry(found.entry, priority), found.part);
  }

  /** Like `load`, but a stand-in is an error: what somebody made of it would stay broken when the line is back. */
  async loadWhole(name: string): Promise<ResourceData> {
    const data = await this.load(name);
    if (this.standIns.has(this.entry(name)!.name)) throw new ResourceError(name);
    return data;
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
    if (this.isLoaded(entry.name)) return Promise.resolve(this.loaded.get(entry.name));
    const running = this.loading.get(entry.name);
    if (running) {
      running.priority = Math.max(running.priority, priority);
      return running.data;
    }
    const load = { priority } as Load;
    this.loading.set(entry.name, load);
    load.data = this.run(entry, load);
    return load.data;
  }

  private async run(entry: ResourceEntry, load: Load): Promise<ResourceData> {
    // Whoever gives a resource back while it is on its way does not want it kept.
    const wanted = () => this.loading.get(entry.name) === load;
    try {
      const data = await this.loadAs(entry);
      if (wanted()) this.loaded.set(entry.name, data);
      return data;
    } catch (error) {
      const standIn = this.processors.get(entry.type)?.standIn?.();
      if (!standIn) throw error;
      this.report(entry.name, error);
      if (wanted()) {
        this.loaded.set(entry.name, standIn);
        this.standIns.set(entry.name, frame.now() + RETRY_DELAY_MS);
      }
      return standIn;
    } finally {
      if (wanted()) this.loading.delete(entry.name);
    }
  }

  /**
   * For processors: fetches a file of an entry when its turn has come. Only what comes over the line takes a turn, so that
   * a resource can wait for others that it is made of.
   */
  transfer<T>(entry: ResourceEntry, fetch: () => Promise<T>): Promise<T> {
    return this.lanes.run(() => this.loading.get(entry.name)?.priority ?? 0, fetch);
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
    this.standIns.delete(entry.name);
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
    // A stand-in belongs to nobody.
    if (!this.standIns.delete(entry.name))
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
