import { platform } from '../host/platform';
import { answerOf, type HostFiles, qgFileUtil_fs, qgFileUtil_path } from './hostFiles';

const TEMPORARY = 'downloads';
const PAUSE = 100;

/** Tells the operator of trouble with files. */
export const report = (text: string): void => platform.realtimeLog(3, text);
export const reasonOf = (error: unknown): string => (error instanceof Error ? error.message : JSON.stringify(error));
export const wait = (ms: number): Promise<void> => new Promise((done) => setTimeout(done, ms));

/** Everything that was ever downloaded, on hosts that have files. */
export class DownloadCache {
  readonly fs: qgFileUtil_fs;
  readonly path: qgFileUtil_path;
  /** Address → where the host has put this run's download. */
  private readonly downloadMap = new Map<string, string>();
  private readonly copied = new Set<string>();
  private downloadRootCreated = false;
  private copyDownloadQueue: Promise<void> = Promise.resolve();

  constructor(readonly host: HostFiles) {
    this.fs = new qgFileUtil_fs(host);
    this.path = new qgFileUtil_path(host);
  }

  static hashPath(text: string): string {
    let hash = 0;
    for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) >>> 0;
    return String(hash & 0x7fffffff);
  }

  /** The file of an address, downloaded when it is new; nothing when it has to come over the network. */
  async locate(url: string, name: string): Promise<string | undefined> {
    const lasting = this.path.getLocalFilePath(url);
    if (!lasting) return undefined;
    const known = this.downloadMap.get(url);
    if (known && (await this.exists(known))) return known;
    this.downloadMap.delete(url);
    if (await this.exists(lasting)) return lasting;
    const fresh = await answerOf(() => this.host.qg_download({ url }));
    if (fresh) {
      this.downloadMap.set(url, fresh);
      console.log('下载 ', name, ' -> ', fresh);
    } else console.log('下载失败 ', url);
    return fresh;
  }

  private exists = async (path: string): Promise<boolean> =>
    (await answerOf(() => this.host.qg_accessAsync({ path }))) === true;

  /** A file that is no good goes. */
  drop(url: string, filePath: string): void {
    this.downloadMap.delete(url);
    void this.remove(filePath);
    console.log('删除', filePath);
  }

  remove = async (filePath: string): Promise<boolean> =>
    (await answerOf(() => this.host.qg_removeFileAsync({ filePath }))) === true;

  // ---- copies for later runs, one at a time

  /** Copies this run's download of an address to its lasting place. */
  keep(url: string, from: string): void {
    if (this.downloadMap.get(url) !== from || this.copied.has(from)) return;
    this.copied.add(from);
    const to = this.path.getLocalFilePath(url)!;
    this.copyDownloadQueue = this.copyDownloadQueue
      .then(() => this.copyDownloadFile(from, to))
      .catch((error) => report(`拷贝下载文件出错，${from}->${to}, ${reasonOf(error)}`))
      .then(() => wait(PAUSE));
  }

  /** The file is moved to its place when it is whole, so no part of one ever stands there. */
  private async copyDownloadFile(from: string, to: string): Promise<void> {
    const data = await this.host.qg_readFileAsync({ filePath: from });
    if (!data) throw new Error(`下载文件读取失败: ${from} -> ${to}`);
    const folder = this.temporaryFolder;
    this.downloadRootCreated ||= await this.host.qg_mkdirAsync({ dirPath: folder });
    const filePath = `${folder}/${DownloadCache.hashPath(from + to)}.${Date.now()}`;
    if (!(await this.host.qg_writeFileAsync({ filePath, data }))) return;
    const dirPath = this.path.dirname(to);
    if (await this.host.qg_mkdirAsync({ dirPath })) await this.host.qg_moveFileAsync({ src: filePath, dst: to });
    else console.log('文件夹创建失败: ', dirPath);
  }

  // ---- clearing

  private get temporaryFolder(): string {
    return this.host.qg_getUserPath({ path: `${TEMPORARY}/` }).replace(/\/$/, '');
  }

  /** Everything that lasts, also under the short paths of some systems. */
  async files(): Promise<string[]> {
    const found: string[] = [];
    for (const folder of this.path.useShortPath ? ['h'] : ['https', 'http'])
      await this.fs.walkFileAsync(this.host.qg_getUserPath({ path: folder }), (path) => found.push(path));
    return found;
  }

  /** Removes what interrupted copies of earlier runs have left. */
  async clearDownloadTmp(): Promise<void> {
    const now = Date.now();
    const folder = this.temporaryFolder;
    for (const name of (await answerOf(() => this.host.qg_readDirAsync({ dirPath: folder }))) ?? []) {
      if (!(Number(name.split('.').at(-1)) < now)) continue;
      await this.remove(`${folder}/${name}`);
      console.log('rm download temp file: ', `${folder}/${name}`);
    }
  }

  async clearAllDownlod(): Promise<void> {
    const files = await this.files();
    await this.fs.walkFileAsync(this.temporaryFolder, (path) => files.push(path));
    console.log('fileCount: ', files.length);
    for (const file of files) {
      if (await this.remove(file)) console.log('rm ', file, ' ok');
      else console.warn('rm ', file, ' fail');
    }
  }
}

const host = globalThis as unknown as Partial<HostFiles>;

/** Absent where the host has no files of its own. */
export const qgAdapter = host.qg_getUserPath ? new DownloadCache(host as HostFiles) : undefined;
