/*
 * Turns a binary resource list into a `ResourceList`: first the address prefixes, then the files
 * in runs of one type, then the groups. For addresses only the positions are noted; the text is
 * decoded when `url` is first read, and then kept. All parts share one `ByteArray` whose position
 * moves with each read, so the reads must stay in the order of the data, and the bytes must not
 * change afterwards.
 */
import { ByteArray } from '../../engine/bytes/ByteArray';
import type { ResourceEntry } from '../../engine/resources/Resources';
import { addFrames, type ResourceList } from './ResourceList';

const GRID_IMAGE = 9;

/** The resource types, referred to by their index in the file. */
export const resourceTypes = [
  'image',
  'json',
  'text',
  'xml',
  'sheet',
  'font',
  'bin',
  'sound',
  'atlas',
  'image',
  'ktx',
  'skel',
] as const;

/** Skips a text and returns its position. */
function skipText(bytes: ByteArray): number {
  // Points to the length in front of the text, so that `readSizedText` can start there later.
  const start = bytes.position;
  const size = bytes.readAutoNumber(false);
  bytes.position += size;
  return start;
}

/**
 * Moves the shared position without restoring it. It must not run while `readBinaryConfig` is
 * still reading, or the next field would be read from the wrong place.
 */
function textAt(bytes: ByteArray, start: number): string {
  bytes.position = start;
  return bytes.readSizedText();
}

/** The common beginnings of the addresses, decoded on demand. */
class Prefixes {
  private readonly starts: number[] = [];
  private readonly texts: string[] = [];

  constructor(private readonly bytes: ByteArray) {
    for (let left = bytes.readUint16(); left > 0; left--) this.starts.push(skipText(bytes));
  }

  get(index: number): string {
    if (index >= this.starts.length) return '';
    this.texts[index] ??= textAt(this.bytes, this.starts[index]);
    return this.texts[index];
  }
}

/** The list has tens of thousands of files, most of them never used. The address of each one is therefore built on demand. */
class ListedFile implements ResourceEntry {
  [field: string]: unknown;
  private address?: string;

  constructor(
    readonly name: string,
    public type: string,
    public root: string,
    public size: number,
    private readonly findUrl: () => string,
  ) {}

  get url(): string {
    this.address ??= this.findUrl();
    return this.address;
  }

  /**
   * Needed when a compressed picture takes over this entry: `addResources` assigns the new
   * address, and `findUrl` is then no longer asked.
   */
  set url(value: string) {
    this.address = value;
  }
}

/** Reads a binary resource list. */
export function readBinaryConfig(data: Uint8Array<ArrayBuffer> | ArrayBuffer, root: string): ResourceList {
  const bytes = new ByteArray(data);
  const readCount = (): number => bytes.readAutoNumber(false);
  const list: ResourceList = { files: [], alias: new Map(), groups: new Map(), noPicture: '没有对应的PNG资源' };

  const prefixes = new Prefixes(bytes);
  const readFile = (type: number): void => {
    const name = bytes.readSizedText();
    const prefix = readCount();
    const rest = skipText(bytes);
    const url = (): string => prefixes.get(prefix) + textAt(bytes, rest);
    // The size is read within this call, after the address; frame names or the grid follow it in
    // the data.
    const file: ResourceEntry = new ListedFile(name, resourceTypes[type] ?? '', root, readCount(), url);
    if (file.type === 'sheet') addFrames(list.alias, name, bytes.readSizedText());
    // Compares the number, because index 0 is called `image` too but has no grid text.
    if (type === GRID_IMAGE) file.scale9grid = bytes.readSizedText();
    list.files.push(file);
  };

  const runs: [type: number, count: number][] = [];
  // All runs stand before the first file. The runs [0, 2] and [4, 1] mean two images, then one
  // sheet.
  for (let left = readCount(); left > 0; left--) runs.push([readCount(), readCount()]);
  for (const [type, count] of runs) for (let left = count; left > 0; left--) readFile(type);

  for (let left = readCount(); left > 0; left--) {
    const name = bytes.readSizedText();
    const keys: string[] = [];
    for (let members = readCount(); members > 0; members--) {
      // Members are indexes into the files in reading order, so the files have to be complete by
      // now.
      const file = list.files[readCount()];
      if (!file) throw new RangeError(`Resource group ${name} lists a file that is not there`);
      keys.push(file.name);
    }
    list.groups.set(name, keys);
  }
  return list;
}
