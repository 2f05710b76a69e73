import { type Processor, type ResourceEntry, type Resources, resources } from '../../engine';
import { readBinaryConfig } from './binaryConfig';
import { readJsonConfig } from './jsonConfig';
import { addResources } from './ResourceList';
import { unpacked } from './unpacked';

const address = ({ root, url }: ResourceEntry): string => root + url;

/** Where a list was before somebody sent its load elsewhere: its files lie relative to that. */
const home = (entry: ResourceEntry): string => (entry.__origin_root__ as string | undefined) ?? entry.root;

/** Takes over the loaders whose files the build packs, and those of the lists of resources. */
export function installLoaders(compressedSuffix?: RegExp): void {
  const plain = resources.processors.get('bin')!;
  const bytes = async (host: Resources, entry: ResourceEntry): Promise<ArrayBuffer> =>
    unpacked(await plain.onLoadStart(host, entry), entry.name || address(entry));
  const packed: Record<string, Processor> = {
    bin: { onLoadStart: bytes },
    text: { onLoadStart: async (host, entry) => new TextDecoder().decode(await bytes(host, entry)) },
    resourceConfig: {
      async onLoadStart(host, entry) {
        addResources(readBinaryConfig(await bytes(host, entry), home(entry)), host.config, compressedSuffix);
        return true;
      },
    },
    legacyResourceConfig: {
      async onLoadStart(host, entry) {
        addResources(readJsonConfig(await host.loadAs(entry, 'json'), home(entry)), host.config, compressedSuffix);
        return true;
      },
    },
  };
  for (const [type, processor] of Object.entries(packed)) resources.processors.set(type, processor);
}
