/** A resource: its name, type and address. */
export interface ResourceEntry {
  name: string;
  type: string;
  /** Relative to the root. */
  url: string;
  root: string;
  size?: number;
  /** "x,y,width,height" of the part that stretches in a nine-slice picture. */
  scale9grid?: string;
  /** Belongs to the operator's own list: no other list or pack replaces it. */
  isOwn?: boolean;
  [field: string]: unknown;
}

/** All resources by name. */
export class FileSystem {
  readonly fsData: Record<string, ResourceEntry> = Object.create(null);

  getFile(name: string): ResourceEntry | undefined {
    return this.fsData[name];
  }

  addFile(entry: Partial<ResourceEntry> & { name: string }): void {
    if (this.fsData[entry.name]?.isOwn && !entry.isOwn) return;
    this.fsData[entry.name] = Object.assign(entry, {
      type: entry.type ?? '',
      url: entry.url ?? '',
      root: entry.root ?? '',
    }) as ResourceEntry;
  }

  removeFile(name: string): void {
    delete this.fsData[name];
  }

  /** Logs all resources to the console. */
  profile(): void {
    console.log(this.fsData);
  }
}
