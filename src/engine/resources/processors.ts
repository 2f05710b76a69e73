/*
 * Turns downloaded files into usable data, with one processor per type, and registers the
 * processors in the shared `resources` on import. Composite types go through `host.loadAs`: a
 * sheet is read as JSON, which is read as text, which is read as bytes, so a replaced `bin`
 * processor affects them too. Downloads pass through `fetched`, which waits for a slot and adds
 * the address to errors. Finally, images and bitmap labels are connected to the shared
 * `resources`.
 */
import { BitmapData, SpriteSheet, Texture, type TextureFrame } from '../display/Texture';
import { Sound } from '../sound/Sound';
import { BitmapFont, BitmapLabel } from '../text/BitmapLabel';
import { Image } from '../ui/Image';
import { originalRoot } from './FileSystem';
import { readKtx } from './ktx';
import { plate } from './plate';
import type { Processor, ResourceEntry, Resources } from './Resources';
import { ResourceError, resources } from './Resources';
import { transport } from './transport';

const addressOf = (entry: ResourceEntry): string => entry.root + entry.url;

/** Returns the address of a file in the same folder: "a/b.json" and "c.png" → "a/c.png". */
export const beside = (url: string, file: string): string => url.slice(0, url.lastIndexOf('/') + 1) + file;

/**
 * The address is built here, after the checks in `loadAs` have run, so a root changed by a check
 * takes effect.
 */
async function fetched<T>(host: Resources, entry: ResourceEntry, fetch: (url: string) => Promise<T>): Promise<T> {
  const url = addressOf(entry);
  try {
    // The `await` is needed: without it a rejected download would bypass the `catch` and lose its
    // address.
    return await host.transfer(entry, () => fetch(url));
  } catch (error) {
    throw new ResourceError(url, error);
  }
}

const bin: Processor = { onLoadStart: (host, entry) => fetched(host, entry, (url) => transport.bytes(url)) };
/** Texts are loaded as bytes, so that unpacking and caching work for them too. */
const text: Processor = {
  // `TextDecoder` reads UTF-8 and drops a leading byte order mark, which `JSON.parse` would
  // reject.
  onLoadStart: async (host, entry) => new TextDecoder().decode(await host.loadAs(entry, 'bin')),
};
const json: Processor = { onLoadStart: async (host, entry) => JSON.parse(await host.loadAs(entry, 'text')) };

/**
 * "1,2,3,4" becomes [1, 2, 3, 4]; an absent or empty value gives undefined.
 */
const grid = (value: string | undefined): Texture['scale9Grid'] =>
  value ? (value.split(',').map(Number) as unknown as Texture['scale9Grid']) : undefined;

const pictures = (read: (host: Resources, entry: ResourceEntry) => Promise<BitmapData>): Processor => ({
  async onLoadStart(host, entry) {
    const texture = new Texture(await read(host, entry));
    texture.scale9Grid = grid(entry.scale9grid);
    texture.resourceInfo = texture.bitmapData!.resourceInfo = { name: entry.name, url: addressOf(entry) };
    return texture;
  },
  standIn: plate,
  onRemoveStart: (_host, _entry, texture: Texture) => texture.dispose(),
});

const image = pictures(
  async (host, entry) => new BitmapData(await fetched(host, entry, (url) => transport.image(url))),
);
const ktx = pictures(async (host, entry) => readKtx(await host.loadAs(entry, 'bin')));

interface SheetFile {
  file?: string;
  frames: Record<string, TextureFrame & { scale9grid?: string }>;
}

/** The resource name of the picture that belongs to a sheet or font: "ui_json" → "ui_png". */
export const pictureOf = ({ name }: ResourceEntry): string => name.replace(/_(json|fnt)$/, '_png');

/** Loads the picture of a sheet or font. If no resource list contains it, it lies beside the description. */
async function loadPicture(host: Resources, entry: ResourceEntry, file: string | undefined): Promise<Texture> {
  const listed = pictureOf(entry);
  // A name without "_json" or "_fnt" comes back unchanged, and loading it here would make the
  // sheet wait for itself. `loadWhole` rejects placeholders, so no sheet is cut from one.
  if (listed !== entry.name && host.config.fileSystem.getFile(listed)) return host.loadWhole(listed);
  const url = file ? beside(entry.url, file) : entry.url.replace(/\.\w+$/, '.png');
  // The entry keeps the name of the sheet, under which `transfer` finds the priority. `loadAs`
  // stores nothing and gives no placeholder, so a failed picture fails the whole sheet.
  return host.loadAs({ name: entry.name, type: 'image', url, root: originalRoot(entry) });
}

const sheet: Processor = {
  async onLoadStart(host, entry) {
    const { file, frames } = (await host.loadAs(entry, 'json')) as SheetFile;
    const made = new SpriteSheet(await loadPicture(host, entry, file));
    for (const [name, frame] of Object.entries(frames))
      made.createTexture(name, frame).scale9Grid = grid(frame.scale9grid);
    return made;
  },
  getData: (_host, _entry, made: SpriteSheet, part) => made.getTexture(part),
  onRemoveStart(host, entry, made: SpriteSheet) {
    made.dispose();
    // Frees the listed picture; does nothing if the picture was not listed. `destroy` has already
    // removed the sheet itself, so even an unchanged name does not cause a loop.
    host.destroy(pictureOf(entry));
  },
};

const font: Processor = {
  async onLoadStart(host, entry) {
    const { file, frames } = (await host.loadAs(entry, 'json')) as SheetFile;
    return new BitmapFont(await loadPicture(host, entry, file), frames);
  },
  onRemoveStart(host, entry, made: BitmapFont) {
    made.dispose();
    host.destroy(pictureOf(entry));
  },
};

const sound: Processor = {
  onLoadStart: (host, entry) => fetched(host, entry, (url) => Sound.load(url)),
  standIn: () => Sound.silent(),
  onRemoveStart: (_host, _entry, made: Sound) => made.dispose(),
};

const standard: Record<string, Processor> = {
  bin,
  text,
  json,
  xml: text,
  image,
  ktx,
  sheet,
  font,
  sound,
};
for (const [type, processor] of Object.entries(standard)) resources.processors.set(type, processor);
Object.assign(resources.kinds, { png: 'image', jpg: 'image', jpeg: 'image', webp: 'image', json: 'json', txt: 'text' });
Object.assign(resources.kinds, { xml: 'xml', fnt: 'font', mp3: 'sound', wav: 'sound', ogg: 'sound', atlas: 'atlas' });

/** Paths with a file ending are addresses, too: "notice/cn/new.png". Parts of maps have names with slashes, but no ending. */
const isAddress = (source: string): boolean => /^(https?:|data:|blob:|\.?\/|resource\/)|\/.*\.\w/.test(source);

Image.getAsset = (source, done) => {
  const ready = resources.get(source);
  if (ready instanceof Texture) {
    done(ready);
    return;
  }
  // A listed name wins, even if it looks like an address.
  const byAddress = isAddress(source) && !resources.has(source);
  // The type is given because an address may have no file extension.
  const load = byAddress ? resources.loadByUrl(source, 'image') : resources.load(source);
  load
    .then((data) => {
      if (!(data instanceof Texture)) throw new Error('not a picture');
      return data;
    })
    .then(done, (error) => {
      // Reached for unknown names and for data that is not a texture; failed pictures arrive as
      // placeholders instead. Since this handler stands beside `done`, an error thrown in `done`
      // does not call it again.
      resources.report(source, error);
      done(null);
    });
};

// Calls `done` at once if the font is loaded, otherwise later, with null after a failure that
// `tryLoad` has logged.
BitmapLabel.getFont = (name, done) => {
  const ready = resources.get(name);
  if (ready) done(ready);
  else void resources.tryLoad(name).then((font) => done(font ?? null));
};
