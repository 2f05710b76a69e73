import {
  type Processor,
  type ResourceData,
  type ResourceEntry,
  ResourceError,
  type Resources,
  resources,
  Sound,
  system,
  transport,
} from '../../engine';
import { platform } from '../host/platform';
import { fetchArrayBuffer } from '../resources/fetchArrayBuffer';
import { retryOnNetworkError } from '../resources/lostLine';
import { unpacked } from '../resources/unpacked';
import { crc32Helper } from '../zlib';
import { type DownloadCache, reasonOf, report, wait } from './DownloadCache';

const SOUND_PATIENCE = 500;

/** Loads a resource with an engine processor and keeps the file on the device. */
export abstract class qgProcessor {
  constructor(
    protected readonly cache: DownloadCache,
    protected readonly plain: Processor,
  ) {}

  async onLoadStart(host: Resources, entry: ResourceEntry): Promise<ResourceData> {
    const url = entry.root + entry.url;
    if (!this.cache.path.isRemotePath(url)) return this.fromDevice(url, entry, host);
    // Files that are requested by their address, such as pictures of notices, are not kept.
    if (!entry.root) return this.doLoad(url, entry, false, host);
    const file = await host.transfer(entry, () => this.cache.locate(url, entry.name));
    if (file) {
      try {
        const data = await this.fromDevice(file, entry, host);
        this.cache.keep(url, file);
        return data;
      } catch {
        // Delete the damaged file. Otherwise it would fail at every start.
        this.cache.drop(url, file);
      }
    }
    return this.doLoad(url, entry, false, host);
  }

  private async fromDevice(path: string, entry: ResourceEntry, host: Resources): Promise<ResourceData> {
    try {
      return await this.doLoad(path, entry, true, host);
    } catch (error) {
      report(`读取${path}错误:${reasonOf(error)}`);
      throw new ResourceError(path, error);
    }
  }

  /** Loads the resource from a path on the device or from its original address. */
  protected abstract doLoad(
    path: string,
    entry: ResourceEntry,
    isLocal: boolean,
    host: Resources,
  ): Promise<ResourceData>;
}

export class FileProcessor extends qgProcessor {
  protected async doLoad(path: string, entry: ResourceEntry, isLocal: boolean): Promise<ArrayBuffer> {
    const data = isLocal ? this.read(path, entry) : retryOnNetworkError(() => fetchArrayBuffer(path));
    return this.unpack(await data, entry, isLocal);
  }

  private async read(filePath: string, entry: ResourceEntry): Promise<ArrayBuffer> {
    const data = await this.cache.read(filePath);
    examine(data, entry);
    return data;
  }

  private unpack(data: ArrayBuffer, { root, url, name }: ResourceEntry, isLocal: boolean): ArrayBuffer {
    try {
      return unpacked(data, name);
    } catch (error) {
      const crc = crc32Helper.crc32(new Uint8Array(data));
      report(`${root + url}解压失败:${reasonOf(error)},size=${data.byteLength},crc=${crc},local=${isLocal}`);
      throw new ResourceError(root + url, error);
    }
  }
}

/** Reports a file with an unexpected size or checksum. It is used nevertheless. */
function examine(data: ArrayBuffer, { url, name, size }: ResourceEntry): void {
  if (!(data instanceof ArrayBuffer)) report(`${url}读取为非ArrayBuffer`);
  if (!data.byteLength) report(`${url}读取length=0`);
  if (size && size !== data.byteLength) report(`${url}大小不匹配，实际size=${data.byteLength}，期望size=${size}`);
  // Without WebAssembly, calculating the checksum is too slow on iOS.
  if (!platform.loadWASM && system.os === 'iOS') return;
  const expected = /_([0-9a-f]+)\./.exec(url)?.[1];
  if (!expected) {
    console.warn(url, '不包含crc32校验');
    return;
  }
  const started = performance.now();
  const actual = crc32Helper.crc32(new Uint8Array(data));
  const time = performance.now() - started;
  if (time >= 3) console.log(`crc32 [${name}]: ${data.byteLength} cost ${time}ms`);
  if (actual !== expected) report(`${url}crc不匹配，实际crc=${actual}，期望crc=${expected}`);
}

export class PictureProcessor extends qgProcessor {
  protected doLoad(path: string, entry: ResourceEntry, _isLocal: boolean, host: Resources): Promise<ResourceData> {
    return this.plain.onLoadStart(host, { ...entry, root: '', url: path });
  }
}

/** Does not wait for slow sounds: they count as loaded and continue loading. */
export class SoundProcessor extends PictureProcessor {
  protected override async doLoad(...args: Parameters<PictureProcessor['doLoad']>): Promise<Sound> {
    const [path, entry, isLocal] = args;
    const loading: Promise<Sound> = isLocal && !isData(path) ? this.readSound(...args) : super.doLoad(...args);
    const loaded = await Promise.race([loading, wait(SOUND_PATIENCE)]);
    if (loaded) return loaded;
    console.warn(entry.name, '加载超时，假装加载完了');
    return Sound.late(loading);
  }

  /** The sound library loads only addresses, so the file on the device gets one. */
  private async readSound(...[path, ...more]: Parameters<PictureProcessor['doLoad']>): Promise<Sound> {
    const address = URL.createObjectURL(new Blob([await this.cache.read(path)]));
    try {
      return await super.doLoad(address, ...more);
    } finally {
      URL.revokeObjectURL(address);
    }
  }
}

const KINDS = { bin: FileProcessor, image: PictureProcessor, sound: SoundProcessor };

const isData = (url: string): boolean => /^(data|blob):/.test(url);

/** Lets the cache load all files, pictures and sounds. */
export function keepDownloads(cache: DownloadCache): void {
  // `fetch` knows no files on the device.
  const { bytes } = transport;
  transport.bytes = (url) => (cache.path.isRemotePath(url) || isData(url) ? bytes(url) : cache.read(url));
  for (const [type, Kind] of Object.entries(KINDS)) {
    const plain = resources.processors.get(type)!;
    const kept = new Kind(cache, plain);
    resources.processors.set(type, { ...plain, onLoadStart: (host, entry) => kept.onLoadStart(host, entry) });
  }
}
