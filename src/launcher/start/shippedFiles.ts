import { decodeUtf8, fromBase64, type ResourceEntry, resources } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { platform } from '../host/platform';
import { RuntimeUtil } from '../host/RuntimeUtil';
import { inflate } from '../zlib';

/** A folder contains folders and files. Files are represented by numbers. */
interface Folder {
  [name: string]: Folder | number;
}

interface Manifest {
  root: string;
  files: Folder;
}

/** Subpackages and their folders. Files in a folder are only used if its package was loaded. */
const PACKAGES = { cfg: 'assets/cfg/', excel: 'assets/excel/' };
const pause = (): Promise<void> => new Promise((done) => setTimeout(done, 200));

/** Decodes the list in several steps, so that no frame takes too long. */
async function readManifest(text: string): Promise<Manifest> {
  const plain = text.replace(/-/g, '+').replace(/_/g, '/');
  const packed = fromBase64(plain.padEnd(Math.ceil(plain.length / 4) * 4, '='));
  await pause();
  const bytes = inflate(packed);
  await pause();
  const json = decodeUtf8(bytes);
  await pause();
  const manifest = JSON.parse(json);
  console.log('native资源清单加载完成');
  return manifest;
}

/** Follows a path through the folders. Returns the number of the file, a folder, or undefined. */
export function lookUp(files: Folder, url: string): Folder | number | undefined {
  let place: Folder | number | undefined = files;
  for (const name of url.split('/')) {
    if (typeof place !== 'object' || !Object.hasOwn(place, name)) return undefined;
    place = place[name];
  }
  return place;
}

/** Knows which resources are included in the installed app, and loads them from there. */
export class ShippedFiles {
  manifest: Manifest | undefined;
  private readonly checked = new WeakSet<ResourceEntry>();

  /** Checks every resource once before it is loaded. */
  install(): void {
    if (AppInfo.LOCAL_DEBUG) {
      // In development, all files are loaded from the page's own folder, independent of the settings.
      resources.checks.push((entry) => {
        if (entry.root) entry.root = 'resource/';
      });
      return;
    }
    const { nativeResInfo } = globalThis as { nativeResInfo?: Folder };
    const onPhone = RuntimeUtil.isRuntime && ['Android', 'iOS'].includes(AppInfo.OSName);
    if (onPhone) void this.askNative();
    else if (!RuntimeUtil.isRuntime && nativeResInfo) this.manifest = { root: 'resource/', files: nativeResInfo };
    else return;
    resources.checks.push((entry) => this.check(entry));
  }

  /** Whether the app includes this file. Undefined if the host has no list. */
  has(url: string): boolean | undefined {
    return this.manifest && typeof lookUp(this.manifest.files, url) === 'number';
  }

  private async askNative(): Promise<void> {
    try {
      const answer = await RuntimeUtil.callNativeCmd('getNativeRes', {});
      if (answer?.value) this.manifest = await readManifest(answer.value);
    } catch (error) {
      console.error(error);
    }
  }

  async check(entry: ResourceEntry): Promise<void> {
    if (this.checked.has(entry)) return;
    this.checked.add(entry);
    entry.__origin_root__ = entry.root;
    if (this.manifest) this.useManifest(entry, this.manifest);
    else await this.askForOne(entry);
  }

  private useManifest(entry: ResourceEntry, { root, files }: Manifest): void {
    const { url } = entry;
    const lost = Object.entries(PACKAGES).some(([name, path]) => AppInfo.failedSubPackges[name] && url.includes(path));
    if (lost) return;
    const found = lookUp(files, url);
    if (typeof found === 'number') {
      entry.root = root;
      platform.predealLocalRes?.(entry);
      console.log(entry.name, ' -> ', root, url);
    } else if (found) console.warn(entry.root + url, '对应的内置路径不是资源而是是文件夹', root + url);
  }

  private async askForOne(entry: ResourceEntry): Promise<void> {
    // Resources that consist of others, or that come from a pack, have no file.
    if (!entry.url.includes('.')) return;
    const answer = await RuntimeUtil.callNativeCmd('getSingleNativeRes', { url: entry.url });
    if (!answer?.value) return;
    entry.root = answer.value;
    console.log(entry.name, '->', answer.value, entry.url);
  }
}
