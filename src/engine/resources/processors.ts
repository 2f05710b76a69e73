import { makeCanvas } from '../display/canvas';
import { BitmapData, SpriteSheet, Texture, type TextureFrame } from '../display/Texture';
import { Sound } from '../sound/Sound';
import { BitmapFont, BitmapLabel } from '../text/BitmapLabel';
import { Image } from '../ui/Image';
import type { Processor, ResourceEntry, Resources } from './Resources';
import { ResourceError, resources } from './Resources';
import { transport } from './transport';

const addressOf = (entry: ResourceEntry): string => entry.root + entry.url;

/** Files next to each other: "a/b.json" and "c.png" → "a/c.png". */
export const beside = (url: string, file: string): string => url.slice(0, url.lastIndexOf('/') + 1) + file;

async function bytesOf(entry: ResourceEntry): Promise<ArrayBuffer> {
  try {
    return await transport.bytes(addressOf(entry));
  } catch (error) {
    throw new ResourceError(addressOf(entry), error);
  }
}

const textOf = async (entry: ResourceEntry): Promise<string> => new TextDecoder().decode(await bytesOf(entry));

const bin: Processor = { onLoadStart: (_host, entry) => bytesOf(entry) };
const text: Processor = { onLoadStart: (_host, entry) => textOf(entry) };
const json: Processor = { onLoadStart: async (_host, entry) => JSON.parse(await textOf(entry)) };

/** Stands in for a picture that could not be loaded: a sheet of paper. */
function placeholder(): Texture {
  const canvas = makeCanvas(32, 32);
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#d9cbb0';
  context.fillRect(1, 1, 30, 30);
  context.fillStyle = '#b8a682';
  context.fillRect(9, 15, 14, 2);
  return new Texture(new BitmapData(canvas));
}

const grid = (value: string | undefined): Texture['scale9Grid'] =>
  value ? (value.split(',').map(Number) as unknown as Texture['scale9Grid']) : undefined;

const image: Processor = {
  async onLoadStart(host, entry) {
    let texture: Texture;
    try {
      texture = new Texture(new BitmapData(await transport.image(addressOf(entry))));
    } catch (error) {
      host.report(entry.name, new ResourceError(addressOf(entry), error));
      texture = placeholder();
    }
    texture.scale9Grid = grid(entry.scale9grid);
    texture.resourceInfo = texture.bitmapData!.resourceInfo = { name: entry.name, url: addressOf(entry) };
    return texture;
  },
  onRemoveStart: (_host, _entry, texture: Texture) => texture.dispose(),
};

interface SheetFile {
  file: string;
  frames: Record<string, TextureFrame & { scale9grid?: string }>;
}

async function pictureBeside(host: Resources, entry: ResourceEntry, file: string): Promise<Texture> {
  return host.loadAs({ ...entry, url: beside(entry.url, file), scale9grid: undefined }, 'image');
}

const sheet: Processor = {
  async onLoadStart(host, entry) {
    const { file, frames } = (await host.loadAs(entry, 'json')) as SheetFile;
    const made = new SpriteSheet(await pictureBeside(host, entry, file));
    for (const [name, frame] of Object.entries(frames))
      made.createTexture(name, frame).scale9Grid = grid(frame.scale9grid);
    return made;
  },
  getData: (_host, _entry, made: SpriteSheet, part) => made.getTexture(part),
  onRemoveStart: (_host, _entry, made: SpriteSheet) => made.dispose(),
};

const font: Processor = {
  async onLoadStart(host, entry) {
    const { file, frames } = (await host.loadAs(entry, 'json')) as SheetFile;
    return new BitmapFont(await pictureBeside(host, entry, file), frames);
  },
  onRemoveStart: (_host, _entry, made: BitmapFont) => made.dispose(),
};

const sound: Processor = {
  async onLoadStart(host, entry) {
    try {
      return await Sound.load(addressOf(entry));
    } catch (error) {
      host.report(entry.name, new ResourceError(addressOf(entry), error));
      return Sound.silent();
    }
  },
  onRemoveStart: (_host, _entry, made: Sound) => made.dispose(),
};

/** Reads the lists of files and groups in their plain form. */
const legacyResourceConfig: Processor = {
  async onLoadStart(host, entry) {
    const file = await host.loadAs(entry, 'json');
    const { config } = host;
    for (const { name, keys } of file.groups ?? []) config.groups[name] = keys ? keys.split(',') : [];
    for (const item of file.resources ?? []) {
      item.root = entry.root;
      config.fileSystem.addFile(item);
      for (const frame of item.subkeys ? item.subkeys.split(',') : [])
        config.alias[frame] = config.alias[`${item.name}.${frame}`] = `${item.name}#${frame}`;
    }
    return file;
  },
};

const standard: Record<string, Processor> = {
  bin,
  text,
  json,
  xml: text,
  image,
  sheet,
  font,
  sound,
  legacyResourceConfig,
};
for (const [type, processor] of Object.entries(standard)) resources.processors.set(type, processor);
Object.assign(resources.kinds, { png: 'image', jpg: 'image', jpeg: 'image', webp: 'image', json: 'json', txt: 'text' });
Object.assign(resources.kinds, { xml: 'xml', fnt: 'font', mp3: 'sound', wav: 'sound', ogg: 'sound', atlas: 'atlas' });

const isAddress = (source: string): boolean => /^(https?:|data:|blob:|\/|\.\/|resource\/)/.test(source);

Image.getAsset = (source, done) => {
  const ready = resources.get(source);
  if (ready) {
    done(ready instanceof Texture ? ready : null);
    return;
  }
  const load =
    isAddress(source) && !resources.has(source) ? resources.loadByUrl(source, 'image') : resources.load(source);
  load.then(
    (data) => done(data instanceof Texture ? data : null),
    (error) => {
      resources.report(source, error);
      done(null);
    },
  );
};

BitmapLabel.getFont = (name, done) => {
  const ready = resources.get(name);
  if (ready) done(ready);
  else void resources.tryLoad(name).then((font) => done(font ?? null));
};
