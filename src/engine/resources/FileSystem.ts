/** A file of a list is not replaced by one from a list with a lower rank. */
export enum ListRank {
  /** The operator may replace the common lists with newer ones that also contain files of the features. */
  Features = -1,
  Common = 0,
  Language = 1,
  /** The operator's own list. Only its files replace packed ones. */
  Own = 2,
}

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
  /** The rank of its list. */
  rank?: ListRank;
  /** The root before the download was redirected. Other files that this one names are relative to it. */
  __origin_root__?: string;
  [field: string]: unknown;
}

export const originalRoot = ({ root, __origin_root__: origin }: ResourceEntry): string => origin ?? root;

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
