/*
 * Serves resources from files on the device and falls back to the network when there is none or it
 * cannot be used. A load first locates a file, preferring this run's download, then the lasting
 * copy, then a new download by the host; after that it reads, checks and unpacks it. The map of
 * this run's downloads links the two steps: a file found there is also queued for copying to its
 * lasting place. Copies go through a temporary folder, one at a time, and leftovers there are
 * cleared at the next start. Starting does nothing on hosts without file functions.
 */
import {
  BitmapData,
  type Processor,
  type ResourceEntry,
  ResourceError,
  resources,
  Sound,
  Texture,
  transport,
} from '../../engine';
import { platform } from '../host/platform';
import { unpacked } from '../resources/unpacked';
import { crc32Helper } from '../zlib';
import { type HostFiles, qgFileUtil_fs, qgFileUtil_path } from './hostFiles';

const TEMPORARY = 'downloads';
const PAUSE = 100;
const SOUND_PATIENCE = 500;

const report = (text: string): void => platform.realtimeLog(3, text);
/**
 * Hosts may reject with plain objects, which would otherwise print as [object Object].
 */
const reasonOf = (error: unknown): string => (error instanceof Error ? error.message : JSON.stringify(error));
const wait = (ms: number): Promise<void> => new Promise((done) => setTimeout(done, ms));

/** Keeps every downloaded resource on the device, on hosts that have files. */
export class DownloadCache {
  readonly fs: qgFileUtil_fs;
  readonly path: qgFileUtil_path;
  /** Address → where the host has put this run's download. */
  private readonly downloadMap = new Map<string, string>();
  /**
   * Stays false after a failed attempt, so the next copy tries to create the folder again.
   */
  private downloadRootCreated = false;
  private copyDownloadQueue: Promise<void> = Promise.resolve();

  constructor(
    private readonly host: HostFiles,
    private readonly fetch: (url: string) => Promise<ArrayBuffer>,
  ) {
    this.fs = new qgFileUtil_fs(host);
    this.path = new qgFileUtil_path(host);
  }

  /**
   * Math.imul and the shift keep the value within 32 bits, and the final mask makes it at most
   * 2147483647. For "ab": 97 * 31 + 98 = 3105.
   */
  static hashPath(text: string): string {
    let hash = 0;
    for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) >>> 0;
    return String(hash & 0x7fffffff);
  }

  localPath = (address: string): string | undefined => this.path.getLocalFilePath(address);

  /** All files below some of the cache's folders. */
  async files(folders: readonly string[]): Promise<string[]> {
    const found: string[] = [];
    for (const folder of folders) await this.fs.walkFileAsync(this.localPath(folder)!, (path) => found.push(path));
    return found;
  }

  remove = (filePath: string): Promise<boolean> => this.host.qg_removeFileAsync({ filePath });

  // ---- loading

  /** The bytes of a resource: this run's download, the copy of an earlier run, or the network. */
  async load(entry: ResourceEntry): Promise<ArrayBuffer> {
    const url = entry.root + entry.url;
    const path = await this.locate(entry);
    if (!path) return unpacked(await this.fetch(url), url);
    try {
      // Size and checksum are examined before unpacking, so they refer to the bytes as stored.
      const bytes = unpacked(this.examined(entry, await this.read(path)), entry.name);
      // Only this run's download needs a copy; lasting and shipped files are already in place. The
      // local path exists here because locate records no address without one.
      if (this.downloadMap.get(url) === path) this.copyLater(path, this.localPath(url)!);
      return bytes;
    } catch (error) {
      report(`读取${path}错误:${reasonOf(error)}`);
      // A file without a network address cannot be replaced, so it is not deleted and the error
      // goes to the caller.
      if (!this.path.isRemotePath(url)) throw new ResourceError(path, error);
      // Forgotten, so that the next request looks for the file anew.
      this.downloadMap.delete(url);
      void this.remove(path);
      console.log('删除', path);
      return unpacked(await this.fetch(url), url);
    }
  }

  /** The file that holds the resource; nothing when it has to come over the network. */
  async locate(entry: ResourceEntry): Promise<string | undefined> {
    const url = entry.root + entry.url;
    if (!entry.root || !this.path.isRemotePath(url)) return url;
    const lasting = this.localPath(url);
    // An address without a local path is not downloaded at all; the caller uses the network.
    if (!lasting) return undefined;
    const known = this.downloadMap.get(url);
    // The host's file may have disappeared since the download, so the record alone is not enough.
    if (known && (await this.host.qg_accessAsync({ path: known }))) return known;
    this.downloadMap.delete(url);
    if (await this.host.qg_accessAsync({ path: lasting })) return lasting;
    const fresh = await this.host.qg_download({ url });
    if (!fresh) {
      console.log('下载失败 ', url);
      return undefined;
    }
    // This record is what makes load queue the copy.
    this.downloadMap.set(url, fresh);
    console.log('下载 ', entry.name, ' -> ', fresh);
    return fresh;
  }

  private async read(filePath: string): Promise<ArrayBuffer> {
    const data = await this.host.qg_readFileAsync({ filePath });
    // Turns an empty answer into an error, so that load handles it like any other failed read.
    if (!data) throw new Error('读取为null');
    return data;
  }

  /** Says what is odd about a file; it is used all the same. */
  private examined({ url, name, size }: ResourceEntry, data: ArrayBuffer): ArrayBuffer {
    if (!(data instanceof ArrayBuffer)) report(`${url}读取为非ArrayBuffer`);
    if (!data.byteLength) report(`${url}读取length=0`);
    if (size && size !== data.byteLength) report(`${url}大小不匹配，实际size=${data.byteLength}，期望size=${size}`);
    // Takes the hexadecimal digits between an underscore and a dot: a_1f2e.png gives 1f2e, while
    // a_big.png gives nothing and is not checked.
    const expected = /_([0-9a-f]+)\./.exec(url)?.[1];
    if (!expected) console.warn(url, '不包含crc32校验');
    else {
      const started = performance.now();
      const actual = crc32Helper.crc32(new Uint8Array(data));
      const time = performance.now() - started;
      if (time >= 3) console.log(`crc32 [${name}]: ${data.byteLength} cost ${time}ms`);
      if (actual !== expected) report(`${url}crc不匹配，实际crc=${actual}，期望crc=${expected}`);
    }
    return data;
  }

  // ---- copies for later runs, one at a time

  private copyLater(from: string, to: string): void {
    // The catch comes before the pause, so a failed copy is reported and the queue goes on.
    // Without it, one rejection would skip the copies behind it.
    this.copyDownloadQueue = this.copyDownloadQueue
      .then(() => this.copyDownloadFile(from, to))
      .catch((error) => report(`拷贝下载文件出错，${from}->${to}, ${reasonOf(error)}`))
      .then(() => wait(PAUSE));
  }

  private async copyDownloadFile(from: string, to: string): Promise<void> {
    // Read again from the file, so the queue holds only paths and not the bytes of waiting
    // resources.
    const data = await this.host.qg_readFileAsync({ filePath: from });
    if (!data) throw new Error(`下载文件读取失败: ${from} -> ${to}`);
    const folder = this.host.qg_getUserPath({ path: `${TEMPORARY}/` });
    this.downloadRootCreated ||= await this.host.qg_mkdirAsync({ dirPath: folder });
    // The time after the last dot tells clearDownloadTmp how old the file is.
    const filePath = `${folder}${folder.endsWith('/') ? '' : '/'}${DownloadCache.hashPath(from + to)}.${Date.now()}`;
    if (!(await this.host.qg_writeFileAsync({ filePath, data }))) return;
    const dirPath = this.path.dirname(to);
    // The file reaches its final path only after it is completely written. Writing there directly
    // could leave a partial file that locate would accept in a later run.
    if (await this.host.qg_mkdirAsync({ dirPath })) await this.host.qg_moveFileAsync({ src: filePath, dst: to });
    else console.log('文件夹创建失败: ', dirPath);
  }

  // ---- clearing

  /** What interrupted copies of earlier runs have left. */
  async clearDownloadTmp(): Promise<void> {
    // Taken once, so files that this run stamps later are left alone.
    const now = Date.now();
    const folder = this.host.qg_getUserPath({ path: `${TEMPORARY}/` });
    for (const name of (await this.host.qg_readDirAsync({ dirPath: folder })) ?? []) {
      // Written as a negation because a name without a number at its end gives NaN, which compares
      // as false: such a file is skipped.
      if (!(Number(name.split('.').at(-1)) < now)) continue;
      await this.remove(folder + name);
      console.log('rm download temp file: ', folder + name);
    }
  }

  async clearAllDownlod(): Promise<void> {
    // Shortened to one character, http and https share the folder h.
    const folders = this.path.useShortPath ? [TEMPORARY, 'h'] : [TEMPORARY, 'https', 'http'];
    const files = await this.files(folders);
    console.log('fileCount: ', files.length);
    for (const file of files) {
      if (await this.remove(file)) console.log('rm ', file, ' ok');
      else console.warn('rm ', file, ' fail');
    }
  }

  /** Takes the place of the loaders of files, pictures and sounds. */
  install(): void {
    const bin: Processor = { onLoadStart: (_host, entry) => this.load(entry) };
    const image: Processor = { onLoadStart: (_host, entry) => this.loadPicture(entry) };
    const sound: Processor = { onLoadStart: (_host, entry) => this.loadSound(entry) };
    for (const [type, processor] of Object.entries({ bin, image, sound }))
      resources.processors.set(type, { ...resources.processors.get(type), ...processor });
  }

  private async loadPicture(entry: ResourceEntry): Promise<Texture> {
    const path = (await this.locate(entry)) ?? entry.root + entry.url;
    try {
      const texture = new Texture(new BitmapData(await transport.image(path)));
      if (entry.scale9grid) texture.scale9Grid = entry.scale9grid.split(',').map(Number) as never;
      texture.resourceInfo = texture.bitmapData!.resourceInfo = { name: entry.name, url: path };
      return texture;
    } catch (error) {
      console.error(error);
      throw new ResourceError(path, error);
    }
  }

  /** A slow sound counts as loaded; it goes on loading. */
  private async loadSound(entry: ResourceEntry): Promise<Sound> {
    const path = (await this.locate(entry)) ?? entry.root + entry.url;
    const loading = Sound.load(path).catch((error) => {
      throw new ResourceError(path, error);
    });
    // Whichever settles first decides. A failure within the 500 ms therefore still rejects, while
    // a later one is left to the late sound.
    const late = wait(SOUND_PATIENCE).then(() => {
      console.warn(entry.name, '加载超时，假装加载完了');
      return Sound.late(loading);
    });
    return Promise.race([loading, late]);
  }
}

const host = globalThis as unknown as Partial<HostFiles>;

/** Absent where the host has no files of its own. */
export let downloadCache: DownloadCache | undefined;

export function startDownloadCache(fetch: (url: string) => Promise<ArrayBuffer>): void {
  // This one function stands for the whole set: if it exists, the others are assumed to exist as
  // well.
  if (!host.qg_getUserPath) return;
  downloadCache = new DownloadCache(host as HostFiles, fetch);
  downloadCache.install();
  // Not awaited, so clearing does not delay the start.
  void downloadCache.clearDownloadTmp();
}
