import { frame, guard } from '../frame';
import { FileSystem, type ResourceEntry } from './FileSystem';
import { Lanes } from './Lanes';

export type { ResourceEntry } from './FileSystem';

// biome-ignore lint/suspicious/noExplicitAny: each kind of resource has its own data
export type ResourceData = any;

/** Loads one type of resource. */
export interface Processor {
  onLoadStart(host: Resources, entry: ResourceEntry): Promise<ResourceData>;
  onRemoveStart?(host: Resources, entry: ResourceEntry, data: ResourceData): void;
  /** Returns a placeholder for a resource that could not be loaded. */
  standIn?(): ResourceData;
  /** Returns a part of a loaded resource, such as a frame of a sheet. */
  getData?(host: Resources, entry: ResourceEntry, data: ResourceData, part: string): ResourceData;
}

/** The content of the configuration files: resources, aliases and groups. */
export interface ResourceConfig {
  fileSystem: FileSystem;
  /** Alias → "name#frame" */
  alias: Record<string, string>;
  groups: Record<string, string[]>;
}

/** Is called before an entry is loaded and may change its address. */
export type EntryCheck = (entry: ResourceEntry) => void | Promise<void>;

export type GroupProgress = (loaded: number, total: number, name: string) => void;

/** Thrown if a resource could not be loaded. */
export class ResourceError extends Error {
  readonly code = 1001;

  constructor(
    readonly url: string,
    cause?: unknown,
  ) {
    super(`资源加载失败: ${url}`, { cause });
  }
}

/** The maximum number of simultaneous downloads. */
const LANES = 8;
/** Time in ms after which a failed resource is requested again. */
const RETRY_DELAY_MS = 10_000;

interface Load {
  data: Promise<ResourceData>;
  priority: number;
}

/** Loads resources by name. Each one is loaded once and kept until `destroy` is called. */
export class Resources {
  config: ResourceConfig = { fileSystem: new FileSystem(), alias: Object.create(null), groups: Object.create(null) };
  readonly processors = new Map<string, Processor>();
  /** File extension → resource type, for resources that are loaded by address. */
  readonly kinds: Record<string, string> = {};
  /** Functions that are called before every load, in this order. */
  readonly checks: EntryCheck[] = [];
  private readonly loaded = new Map<string, ResourceData>();
  private readonly loading = new Map<string, Load>();
  private readonly lanes = new Lanes(LANES);
  /** Placeholders of failed resources: the time at which each one expires. */
  private readonly standIns = new Map<string, number>();
  private readonly missing = new Set<string>();

  /** Finds the entry of a name or alias, and the part of the resource that it refers to. */
  private resolve(name: string): { entry: ResourceEntry; part: string } | undefined {
    if (!name) return undefined;
    const own = this.config.fileSystem.getFile(name);
    if (own) return { entry: own, part: '' };
    const alias = Object.hasOwn(this.config.alias, name) ? this.config.alias[name] : name;
    const [file, part = ''] = alias.split('#');
    const entry = this.config.fileSystem.getFile(file);
    if (entry && (part || alias !== name)) return { entry, part };
    // Tables and skins usually refer to pictures without the ending "_png".
    return name.endsWith('_png') ? undefined : this.resolve(`${name}_png`);
  }

  /** Whether the resource lists contain this name. Does not load anything. */
  has(name: string): boolean {
    return !!this.resolve(name);
  }

  entry(name: string): ResourceEntry | undefined {
    return this.resolve(name)?.entry;
  }

  /** Returns the data of a resource if it is loaded. */
  get(name: string): ResourceData | undefined {
    const found = this.resolve(name);
    if (!found || !this.isLoaded(found.entry.name)) return undefined;
    return this.part(found.entry, this.loaded.get(found.entry.name), found.part);
  }

  /** A placeholder counts as loaded for a while, so that a picture used in many cells is not requested for each of them. */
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

  /** Loads a resource, or returns it if it is already loaded. Rejects if the name is unknown or the load fails. */
  async load(name: string, priority = 0): Promise<ResourceData> {
    const found = this.resolve(name);
    if (!found) throw new ResourceError(name);
    return this.part(found.entry, await this.loadEntry(found.entry, priority), found.part);
  }

  /** Like `load`, but fails instead of returning a placeholder. For callers that build something permanent from the data. */
  async loadWhole(name: string): Promise<ResourceData> {
    const data = await this.load(name);
    if (this.standIns.has(this.entry(name)!.name)) throw new ResourceError(name);
    return data;
  }

  /** Like `load`, but returns undefined if the resource is missing, and logs this once. */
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
    // False if the resource was destroyed while it was loading.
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
   * For processors: downloads the file of an entry when a download slot is free. Only downloads use slots, so that a resource can wait for
   * the resources that it consists of.
   */
  transfer<T>(entry: ResourceEntry, fetch: () => Promise<T>): Promise<T> {
    return this.lanes.run(() => this.loading.get(entry.name)?.priority ?? 0, fetch);
  }

  /** Loads an entry with the processor of a certain type. The result is not stored. */
  async loadAs(entry: ResourceEntry, type = entry.type): Promise<ResourceData> {
    const processor = this.processors.get(type);
    if (!processor) throw new ResourceError(entry.root + entry.url, `no processor for "${type}"`);
    for (const check of this.checks) await check(entry);
    return processor.onLoadStart(this, entry);
  }

  /** Stores data for an entry as if it had been loaded. */
  save(entry: ResourceEntry, data: ResourceData): void {
    if (!this.config.fileSystem.getFile(entry.name)) this.config.fileSystem.addFile(entry);
    this.loaded.set(entry.name, data);
    this.standIns.delete(entry.name);
  }

  /** Loads a resource by its address. Without `type`, the file extension determines the type. */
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

  /** Loads a configuration file and adds its resources. */
  async loadConfig(url: string, root: string, type = 'legacyResourceConfig'): Promise<void> {
    await this.loadEntry({ name: url, url, root, type });
  }

  /** Frees a resource. Returns true if it was loaded. */
  destroy(name: string): boolean {
    const entry = this.resolve(name)?.entry;
    if (!entry) return false;
    this.loading.delete(entry.name);
    if (!this.loaded.has(entry.name)) return false;
    const data = this.loaded.get(entry.name);
    this.loaded.delete(entry.name);
    // Placeholders are shared and must not be freed.
    if (!this.standIns.delete(entry.name))
      guard(() => this.processors.get(entry.type)?.onRemoveStart?.(this, entry, data));
    return true;
  }

  /** Creates a named group of resources. Returns false if the name is already used and `replace` is not set. */
  createGroup(name: string, keys: readonly string[], replace = false): boolean {
    if (!replace && this.config.groups[name]) return false;
    this.config.groups[name] = [...keys];
    return true;
  }

  /** The entries of a group. Unknown names are left out. */
  groupItems(name: string): ResourceEntry[] {
    const keys = this.config.groups[name] ?? [];
    return keys.map((key) => this.entry(key)).filter((entry): entry is ResourceEntry => !!entry);
  }

  /** Loads all resources of a group. Failed ones are logged and count as finished. */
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
