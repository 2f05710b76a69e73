/*
 * Wraps the engine's processors so that parsing code receives unpacked bytes, and a failed
 * unpacking is reported with the address of the file. Both configuration types load their file
 * through `host.loadAs`, parse it, and hand the result to `addResources` with the rank of the
 * entry.
 */
import { originalRoot, type Processor, type ResourceEntry, ResourceError, resources } from '../../engine';
import { platform } from '../host/platform';
import { readBinaryConfig } from './binaryConfig';
import { readJsonConfig } from './jsonConfig';
import { retryOnNetworkError } from './lostLine';
import { addResources } from './ResourceList';
import { unpacked } from './unpacked';

const address = ({ root, url }: ResourceEntry): string => root + url;

/**
 * Replaces the processors for binary files, which may be compressed, and for resource configuration files. Binary files and pictures are
 * requested again if the connection was lost. Otherwise a picture would be missing until its window opens again.
 */
export function installLoaders(compressedSuffix?: RegExp): void {
  // Both originals are fetched before the loop at the end replaces them. If the wrappers looked
  // them up when called, they would find themselves and never finish.
  const plain = resources.processors.get('bin')!;
  const picture = resources.processors.get('image')!;
  const packed: Record<string, Processor> = {
    image: {
      ...picture,
      onLoadStart: (host, entry) => retryOnNetworkError(async () => picture.onLoadStart(host, entry)),
    },
    bin: {
      async onLoadStart(host, entry) {
        const file: ArrayBuffer = await retryOnNetworkError(() => plain.onLoadStart(host, entry));
        const url = address(entry);
        // Unpacking is outside the retry: damaged data would fail again, so it is logged and
        // thrown at once.
        try {
          // The name only labels the timing message, so the address can stand in for it.
          return unpacked(file, entry.name || url);
        } catch (error) {
          platform.realtimeLog(3, `${url} 解压失败: ${(error as Error).message}, size = ${file.byteLength}`);
          throw new ResourceError(url, error);
        }
      },
    },
    resourceConfig: {
      async onLoadStart(host, entry) {
        const file = await host.loadAs(entry, 'bin');
        // Started after the download, so the time covers only parsing and registering.
        const started = performance.now();
        addResources(readBinaryConfig(file, originalRoot(entry)), host.config, compressedSuffix, entry.rank);
        console.log('解析', entry.name, '耗时', Math.round(performance.now() - started), 'ms');
        return file;
      },
    },
    legacyResourceConfig: {
      async onLoadStart(host, entry) {
        const file = await host.loadAs(entry, 'json');
        addResources(readJsonConfig(file, originalRoot(entry)), host.config, compressedSuffix, entry.rank);
        return file;
      },
    },
  };
  for (const [type, processor] of Object.entries(packed)) resources.processors.set(type, processor);
}
