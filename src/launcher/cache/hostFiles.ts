import { system } from '../../engine';

/** The file functions of quick-game hosts, which are global functions of the page. */
export interface HostFiles {
  qg_getUserPath(query: { path: string }): string;
  qg_accessAsync(query: { path: string }): Promise<boolean>;
  qg_download(query: { url: string }): Promise<string | undefined>;
  qg_readFileAsync(query: { filePath: string }): Promise<ArrayBuffer | null>;
  qg_writeFileAsync(query: { filePath: string; data: ArrayBuffer }): Promise<boolean>;
  qg_mkdirAsync(query: { dirPath: string }): Promise<boolean>;
  qg_moveFileAsync(query: { src: string; dst: string }): Promise<unknown>;
  qg_removeFileAsync(query: { filePath: string }): Promise<boolean>;
  qg_readDirAsync(query: { dirPath: string }): Promise<string[]>;
  qg_isDir(query: { path: string }): Promise<boolean>;
}

/** Returns the result of a host function, or undefined if it fails. */
export async function answerOf<T>(ask: () => Promise<T>): Promise<T | undefined> {
  try {
    return await ask();
  } catch {
    return undefined;
  }
}

type Visit = (path: string) => unknown;

/** Visits files and folders recursively, the deepest ones first. */
export class qgFileUtil_fs {
  constructor(private readonly host: HostFiles) {}

  walkDirAsync(folder: string, visit: Visit): Promise<void> {
    return this.walk(folder, visit, () => {});
  }

  walkFileAsync(folder: string, visit: Visit): Promise<void> {
    return this.walk(folder, () => {}, visit);
  }

  private async walk(folder: string, visitFolder: Visit, visitFile: Visit): Promise<void> {
    for (const name of (await answerOf(() => this.host.qg_readDirAsync({ dirPath: folder }))) ?? []) {
      const path = `${folder}/${name}`;
      if (await answerOf(() => this.host.qg_isDir({ path }))) {
        await this.walk(path, visitFolder, visitFile);
        await visitFolder(path);
      } else await visitFile(path);
    }
  }
}

/** Converts addresses to paths on the device. */
export class qgFileUtil_path {
  /** Some systems only support short paths. */
  readonly useShortPath = ['Windows PC', 'Unknown'].includes(system.os);

  constructor(private readonly host: Pick<HostFiles, 'qg_getUserPath'>) {}

  dirname = (path: string): string => path.slice(0, Math.max(0, path.lastIndexOf('/')));

  isRemotePath = (address: string): boolean => /^https?:\/\/[^/.]+\.[^/]+/.test(address);

  normailze(path: string): string {
    const parts = path.split(/[/\\]/).filter(Boolean);
    return parts.join('/') + (/[/\\]$/.test(path) ? '/' : '');
  }

  /** Returns undefined for an address that leads out of the game's folder. */
  getLocalFilePath(address: string): string | undefined {
    const parts = address.split('?')[0].split(/[:/\\]/);
    if (parts.includes('..')) return undefined;
    const last = parts.length - 1;
    const short = this.useShortPath ? parts.map((part, i) => (i === last ? part : part.slice(0, 1))) : parts;
    return this.host.qg_getUserPath({ path: this.normailze(short.join('/')) });
  }
}
