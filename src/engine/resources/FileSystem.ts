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
  /** The rank of its list. Lists of a lower rank do not replace it: 0 for most, 1 for those of a language, 2 for the operator's own. */
  rank?: number;
  [field: string]: unknown;
}

/** All resources by name. */
export class FileSystem {
  readonly fsData: Record<string, ResourceEntry> = Object.create(null);

  getFile(name: string): ResourceEntry | undefined {
    return this.fsData[name];
  }

  addFile(entry: Partial<ResourceEntry> & { name: string }): void {
    if ((this.fsData[entry.name]?.rank ?? 0) > (entry.rank ?? 0)) return;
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
