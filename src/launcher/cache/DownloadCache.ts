import { platform } from '../host/platform';
import { answerOf, type HostFiles, qgFileUtil_fs, qgFileUtil_path } from './hostFiles';

const TEMPORARY = 'downloads';
const PAUSE = 100;

/** Reports file problems to the operator. */
export const report = (text: string): void => platform.realtimeLog(3, text);
export const reasonOf = (error: unknown): string => (error instanceof Error ? error.message : JSON.stringify(error));
export const wait = (ms: number): Promise<void> => new Promise((done) => setTimeout(done, ms));

/** Manages downloaded files on hosts with a file system. */
export class DownloadCache {
  readonly fs: qgFileUtil_fs;
  readonly path: qgFileUtil_path;
  /** Address → temporary path of the file downloaded in this run. */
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

  /** Returns the local path of a file and downloads it if necessary. Returns undefined if it must be loaded over the network. */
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

  async read(filePath: string): Promise<ArrayBuffer> {
    const data = await this.host.qg_readFileAsync({ filePath });
    if (!data) throw new Error('读取为null');
    return data;
  }

  private exists = async (path: string): Promise<boolean> =>
    (await answerOf(() => this.host.qg_accessAsync({ path }))) === true;

  /** Deletes a damaged file. */
  drop(url: string, filePath: string): void {
    this.downloadMap.delete(url);
    void this.remove(filePath);
    console.log('删除', filePath);
  }

  remove = async (filePath: string): Promise<boolean> =>
    (await answerOf(() => this.host.qg_removeFileAsync({ filePath }))) === true;

  // ---- permanent copies, made one at a time

  /** Copies a downloaded file from its temporary to its permanent path. */
  keep(url: string, from: string): void {
    if (this.downloadMap.get(url) !== from || this.copied.has(from)) return;
    this.copied.add(from);
    const to = this.path.getLocalFilePath(url)!;
    this.copyDownloadQueue = this.copyDownloadQueue
      .then(() => this.copyDownloadFile(from, to))
      .catch((error) => report(`拷贝下载文件出错，${from}->${to}, ${reasonOf(error)}`))
      .then(() => wait(PAUSE));
  }

  /** The file is moved to its final path only when it is complete, so that partial files are never used. */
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

  // ---- clean up

  private get temporaryFolder(): string {
    return this.host.qg_getUserPath({ path: `${TEMPORARY}/` }).replace(/\/$/, '');
  }

  /** All permanent files, including those with shortened paths. */
  async files(): Promise<string[]> {
    const found: string[] = [];
    for (const folder of this.path.useShortPath ? ['h'] : ['https', 'http'])
      await this.fs.walkFileAsync(this.host.qg_getUserPath({ path: folder }), (path) => found.push(path));
    return found;
  }

  /** Removes incomplete copies of earlier runs. */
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

/** Undefined on hosts without a file system. */
export const qgAdapter = host.qg_getUserPath ? new DownloadCache(host as HostFiles) : undefined;
