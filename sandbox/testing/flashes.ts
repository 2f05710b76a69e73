import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Transformer } from '@napi-rs/image';
import { type Graphics, TextureSource } from 'pixi.js';
import { registry } from '../../src/core/modules/registry';
import { LayerManager } from '../../src/core/view/LayerManager';
import {
  Bitmap,
  BitmapData,
  Container,
  type DisplayObject,
  Mesh,
  RenderTexture,
  Shape,
  type Stage,
  Texture,
} from '../../src/engine';
import { transport } from '../../src/engine/resources/transport';
import { root } from '../../tools/files';

// Draws each frame of a test as a picture of a few points, and finds what a player sees for a moment only.

const [COLUMNS, ROWS] = [12, 24];
/** Pictures are read at this scale. */
const SCALE = 1 / 8;
/** What is left of a point's light when nothing behind can be seen any more. */
const DARK = 0.04;
/** The share of all points that a flash covers, and the difference of its colour (sum of red, green and blue). */
const [SHARE, CONTRAST] = [0.25, 90];
/** The longest flash in ms. What is shown longer can be seen. */
const LONGEST = 800;
/** The number of pictures after which what came before or after a flash has its own colour. */
const SETTLED = 6;

type Colour = [red: number, green: number, blue: number];

/**
 * A point of the screen: the light that still comes from behind, the colour so far, and the window that gives most of it. The clouds and the
 * dark ground behind small windows belong to none.
 */
interface Dot {
  x: number;
  y: number;
  left: number;
  colour: Colour;
  view: string;
  most: number;
}

interface Pixels {
  width: number;
  height: number;
  data: Uint8Array;
}
const files = new WeakMap<TextureSource, string>();
const read = new WeakMap<TextureSource, Pixels>();

/** Lets the pictures of the built game have colours. Call it after `readBuiltFiles`. */
export function readColours(): void {
  const { image } = transport;
  transport.image = async (url, ...others) => {
    const source = (await image(url, ...others)) as unknown as TextureSource;
    files.set(source, url);
    return source as never;
  };
}

function pixelsOf(source: TextureSource): Pixels | undefined {
  const known = read.get(source);
  const file = files.get(source);
  if (known || !file) return known;
  const [width, height] = [source.width, source.height].map((size) => Math.max(1, Math.round(size * SCALE)));
  const data = new Transformer(readFileSync(join(root, file))).resize({ width, height, fit: 1 }).rawPixelsSync();
  const pixels = { width, height, data };
  read.set(source, pixels);
  return pixels;
}

/** The colour and opacity of a texture at a point, both from 0 to 1 in the whole bitmap. */
function colourAt({ bitmapData }: Texture, u: number, v: number): readonly [Colour, number] {
  const pixels = bitmapData?.source && pixelsOf(bitmapData.source);
  if (!pixels) return [[0, 0, 0], 0];
  const { width, height, data } = pixels;
  const at = 4 * (Math.min(height - 1, Math.floor(v * height)) * width + Math.min(width - 1, Math.floor(u * width)));
  return [[data[at], data[at + 1], data[at + 2]], data[at + 3] / 255];
}

const WHITE: Colour = [1, 1, 1];
const tinted = ([red, green, blue]: Colour, tint: number): Colour => [
  (red * (tint >> 16)) / 255,
  (green * ((tint >> 8) & 255)) / 255,
  (blue * (tint & 255)) / 255,
];
const distance = (a: Colour, b: Colour): number => a.reduce((sum, value, i) => sum + Math.abs(value - b[i]), 0);

/** The position in a texture that a nine-slice picture shows at `at`. Its first and last part do not stretch. */
function sliced(at: number, size: number, whole: number, start: number, middle: number): number {
  const end = whole - start - middle;
  if (at < start) return at;
  if (at > size - end) return whole - (size - at);
  return start + ((at - start) * middle) / Math.max(1, size - start - end);
}

function colourOfBitmap(part: Bitmap, x: number, y: number): readonly [Colour, number] | undefined {
  const { texture, width, height, scale9Grid: grid, fillMode } = part;
  if (!texture) return undefined;
  const { x: left, y: top, w, h, offX, offY, sourceW, sourceH } = texture.frame;
  let [at, down] = [(x * sourceW) / width, (y * sourceH) / height];
  if (fillMode === 'repeat') [at, down] = [x % sourceW, y % sourceH];
  else if (grid)
    [at, down] = [sliced(x, width, sourceW, grid[0], grid[2]), sliced(y, height, sourceH, grid[1], grid[3])];
  const isInside = at >= offX && down >= offY && at < offX + w && down < offY + h;
  const { width: whole = 1, height: tall = 1 } = texture.bitmapData ?? {};
  return isInside ? colourAt(texture, (left + at - offX) / whole, (top + down - offY) / tall) : undefined;
}

function colourOfMesh({ texture, triangles }: Mesh, x: number, y: number): readonly [Colour, number] | undefined {
  const { positions, uvs, indices, joints } = triangles;
  for (let i = joints - 3; texture && i >= 0; i -= 3) {
    const [a, b, c] = [indices[i] * 2, indices[i + 1] * 2, indices[i + 2] * 2];
    const [left, top] = [positions[c], positions[c + 1]];
    const [ax, ay] = [positions[a] - left, positions[a + 1] - top];
    const [bx, by] = [positions[b] - left, positions[b + 1] - top];
    const toA = ((x - left) * by - (y - top) * bx) / (ax * by - ay * bx);
    const toB = ((y - top) * ax - (x - left) * ay) / (ax * by - ay * bx);
    if (!(toA >= 0 && toB >= 0 && toA + toB <= 1)) continue;
    const between = (at: number) => uvs[a + at] * toA + uvs[b + at] * toB + uvs[c + at] * (1 - toA - toB);
    const found = colourAt(texture, between(0), between(1));
    if (found[1]) return found;
  }
  return undefined;
}

function colourOfShape(part: Shape): readonly [Colour, number] | undefined {
  part.graphics.redraw();
  const fill = (part.node as Graphics).context.instructions.findLast(({ action }) => action === 'fill');
  const { color = 0, alpha = 1 } = (fill?.data as { style: { color: number; alpha: number } } | undefined)?.style ?? {};
  return fill && [tinted([255, 255, 255], color), alpha];
}

/** Adds what a part shows to the points, which have already seen everything in front of it. */
function look(part: DisplayObject, opacity: number, tint: Colour, view: string, dots: readonly Dot[]): void {
  const alpha = opacity * part.alpha;
  if (!dots.length || !part.visible || part.culled || part.masked || alpha < DARK || part.blendMode === 'add') return;
  const { mask } = part;
  const colour = part.tint === 0xffffff ? tint : tinted(tint, part.tint);
  if (part instanceof Container) {
    const frame = part.scrollRect;
    const seen = dots.filter(({ x, y, left }) => {
      if (left < DARK || (mask && !mask.maskContains(x, y))) return false;
      const at = frame && part.globalToLocal(x, y);
      return !at || frame.contains(at.x, at.y);
    });
    const name = part instanceof LayerManager.windowClass ? registry.nameOf(part) : view;
    if (!part.covered) for (const child of part.children.toReversed()) look(child, alpha, colour, name, seen);
    return;
  }
  const box = part.contentBounds();
  for (const dot of dots) {
    const { x, y } = part.globalToLocal(dot.x, dot.y);
    if (dot.left < DARK || !box.contains(x, y) || (mask && !mask.maskContains(dot.x, dot.y))) continue;
    const found =
      (part instanceof Bitmap && colourOfBitmap(part, x, y)) ||
      (part instanceof Mesh && colourOfMesh(part, x, y)) ||
      (part instanceof Shape && colourOfShape(part));
    if (!found) continue;
    const share = dot.left * found[1] * alpha;
    dot.left -= share;
    for (let i = 0; i < 3; i++) dot.colour[i] += found[0][i] * colour[i] * share;
    if (share <= dot.most) continue;
    dot.most = share;
    dot.view = view;
  }
}

interface Picture {
  at: number;
  dots: Dot[];
}

/** How much of an object its own settings let appear: 1 is everything. */
const strengthOf = ({ visible, alpha, scaleX, scaleY }: DisplayObject): number =>
  visible ? Math.min(1, Math.abs(scaleX), Math.abs(scaleY)) * alpha : 0;
const [WHOLE, FAINT] = [0.9, 0.3];
/** An entrance that begins after more pictures than this is a movement of its own. */
const ENTRANCE = 2;
/** Number of pictures within which an entrance ends. */
const ENTERED = 60;

/** An object that appeared whole, the number of pictures since then, and whether it then began its entrance. */
interface Newcomer {
  part: DisplayObject;
  age: number;
  enters: boolean;
}

/** The window of an object, and the name of the nearest part around it that has one. */
function nameOf(part: DisplayObject): string {
  const view = LayerManager.GetTopEuiView(part);
  const members = new Map(Object.entries(view ?? {}).map(([name, value]) => [value, name]));
  let named: DisplayObject | null = part;
  while (named && !members.has(named)) named = named.parent;
  return `${view ? registry.nameOf(view) : 'the screen'}: ${part.constructor.name} in ${members.get(named) ?? 'it'}`;
}

/** The frames of a play. */
export class Film {
  readonly pictures: Picture[] = [];
  readonly #known = new WeakSet<DisplayObject>();
  #newcomers: Newcomer[] = [];
  readonly #early = new Set<string>();

  constructor(private readonly stage: Stage) {
    RenderTexture.of = () => this.#held();
    // Pictures of the screen exist only if there is a renderer. A lost one draws nothing.
    stage.renderer = { context: { isLost: true }, resize() {}, destroy() {} } as never;
    this.#meet(LayerManager.UI_Popup, false);
  }

  /** Draws the stage as it is now. */
  take(at: number): void {
    const { stageWidth, stageHeight } = this.stage;
    const dots = Array.from(
      { length: COLUMNS * ROWS },
      (_, i): Dot => ({
        x: ((i % COLUMNS) + 0.5) * (stageWidth / COLUMNS),
        y: (Math.floor(i / COLUMNS) + 0.5) * (stageHeight / ROWS),
        left: 1,
        colour: [0, 0, 0],
        view: '',
        most: 0,
      }),
    );
    look(this.stage, 1, WHITE, '', dots);
    this.pictures.push({ at, dots });
    this.#follow();
    this.#meet(LayerManager.UI_Popup, true);
  }

  /** Finds the objects of windows that can be seen for the first time. */
  #meet(part: DisplayObject, isNew: boolean): void {
    // The pictures of a skeleton come and go with its poses.
    if (strengthOf(part) < WHOLE || part.masked || part.culled || part instanceof Mesh) return;
    if (isNew && !this.#known.has(part)) this.#newcomers.push({ part, age: 0, enters: false });
    this.#known.add(part);
    if (part instanceof Container && !part.covered) for (const child of part.children) this.#meet(child, isNew);
  }

  /** Finds objects that are whole at first, and only then begin their entrance small or transparent. */
  #follow(): void {
    this.#newcomers = this.#newcomers.filter((one) => {
      const strength = one.part.stage ? strengthOf(one.part) : 0;
      one.age++;
      if (one.enters && strength >= WHOLE) this.#early.add(`${nameOf(one.part)} before its entrance`);
      if (strength < FAINT) one.enters = true;
      return one.age <= (one.enters ? ENTERED : ENTRANCE) && !(one.enters && strength >= WHOLE);
    });
  }

  /** Picture of the stage as a texture: the last one that was drawn. */
  #held(): RenderTexture {
    const { stageWidth: width, stageHeight: height } = this.stage;
    const source = new TextureSource({ width, height });
    const data = this.pictures.at(-1)?.dots.flatMap(({ colour }) => [...colour, 255]) ?? [];
    read.set(source, { width: COLUMNS, height: ROWS, data: Uint8Array.from(data) });
    return new Texture(new BitmapData(source)) as RenderTexture;
  }

  /** Windows that fill a large part of the screen for a moment, between others of clearly different colours. */
  flashes(): string[] {
    const { pictures } = this;
    const found = new Set(this.#early);
    for (const [now, { dots }] of pictures.entries()) {
      const counts: Record<string, number> = {};
      for (const [i, { view, colour }] of dots.entries()) {
        if (!view) continue;
        const differs = ({ dots: then }: Picture) => then[i].view !== view;
        const [before, after] = [
          pictures.findLastIndex((one, k) => k < now && differs(one)),
          pictures.findIndex((one, k) => k > now && differs(one)),
        ];
        if (before < 0 || after < 0 || after - before < 3 || pictures[after].at - pictures[before].at > LONGEST)
          continue;
        const isClear = [before - SETTLED, after + SETTLED].every((k) => {
          const then = pictures[Math.max(0, Math.min(pictures.length - 1, k))].dots[i];
          return then.view !== view && distance(then.colour, colour) > CONTRAST;
        });
        if (isClear) counts[view] = (counts[view] ?? 0) + 1;
      }
      for (const [view, count] of Object.entries(counts)) if (count >= SHARE * dots.length) found.add(view);
    }
    return [...found];
  }
}
