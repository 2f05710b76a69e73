// Runs in the browser: the same pictures drawn by the engine and by PixiJS alone.
import { Container as Node, Texture as PixelView, Sprite, Text, type WebGLRenderer } from 'pixi.js';
import {
  Bitmap,
  BitmapData,
  Container,
  frame,
  Group,
  Label,
  makeCanvas,
  Scroller,
  Stage,
  Texture,
} from '../../src/engine';
import { makeRenderer } from '../../src/engine/display/renderer';

const WIDTH = 720;
const HEIGHT = 1280;
const IMAGES = 3000;
const LABELS = 300;
/**
 * 35 × 39 tiles make 1,365, on a map of 5,250 × 5,460 pixels, far larger than the view.
 */
const COLUMNS = 35;
const ROWS = 39;
const TILE_WIDTH = 150;
const TILE_HEIGHT = 140;

/** Plays and draws one frame of a scene. */
type Frame = (index: number) => void;

/**
 * The renderer is part of the scene because `run` needs its WebGL context to wait for the picture.
 */
interface Scene {
  play: Frame;
  renderer: WebGLRenderer;
}

function picture(color: string): HTMLCanvasElement {
  const canvas = makeCanvas(64, 64);
  const context = canvas.getContext('2d')!;
  context.fillStyle = color;
  context.arc(32, 32, 30, 0, Math.PI * 2);
  context.fill();
  return canvas;
}

const pictures = ['#c5523f', '#3c8c74', '#d9a441', '#4d6fa8'].map(picture);

/**
 * Spreads the images over the width and lets each sway by 20 pixels: image 20 rests at 740 % 720 =
 * 20. Both moving scenes use these functions, so they show the same positions in the same frame.
 */
const placeX = (i: number, at: number) => ((i * 37) % WIDTH) + 20 * Math.sin((at + i) / 10);
const placeY = (i: number, at: number) => ((i * 91) % HEIGHT) + 20 * Math.cos((at + i) / 10);

async function ownStage(): Promise<Stage> {
  const stage = new Stage(WIDTH, HEIGHT);
  await stage.show(makeCanvas(WIDTH, HEIGHT));
  return stage;
}

async function bareRenderer(): Promise<WebGLRenderer> {
  const renderer = await makeRenderer(makeCanvas(WIDTH, HEIGHT));
  renderer.resize(WIDTH, HEIGHT, 1);
  return renderer;
}

/**
 * Has the same images, labels and changes as `movingBare`. A change to one has to be made in the
 * other, or their ratio loses its meaning.
 */
async function movingOwn(): Promise<Scene> {
  const stage = await ownStage();
  const textures = pictures.map((canvas) => new Texture(new BitmapData(canvas)));
  const images = Array.from({ length: IMAGES }, (_, i) => stage.addChild(new Bitmap(textures[i % 4])));
  const labels = Array.from({ length: LABELS }, (_, i) => {
    const label = stage.addChild(new Label(`第 ${i} 名`));
    label.x = (i * 53) % WIDTH;
    label.y = (i * 67) % HEIGHT;
    return label;
  });
  const play = (at: number) => {
    for (let i = 0; i < IMAGES; i++) {
      images[i].x = placeX(i, at);
      images[i].y = placeY(i, at);
    }
    // Ten labels in turn get a new text: frame 3 changes 30 to 39, and frame 30 starts again at 0.
    // New texts are costly, as they must be drawn anew.
    for (let i = 0; i < 10; i++) labels[(at * 10 + i) % LABELS].text = `第 ${at} 名`;
    // Plays a frame of the engine, which also draws the stage. The bare scenes call their renderer
    // instead.
    frame.advance(16);
  };
  return { play, renderer: stage.renderer! };
}

async function movingBare(): Promise<Scene> {
  const renderer = await bareRenderer();
  const root = new Node();
  const textures = pictures.map((canvas) => PixelView.from(canvas));
  const images = Array.from({ length: IMAGES }, (_, i) => root.addChild(new Sprite(textures[i % 4])));
  // Uses the font of the engine's labels, so that both sides draw the same glyphs.
  const style = { fontSize: 22, fontFamily: Label.fontFamily, fill: 0x2f2a24 };
  const labels = Array.from({ length: LABELS }, (_, i) => {
    const label = root.addChild(new Text({ text: `第 ${i} 名`, style }));
    label.position.set((i * 53) % WIDTH, (i * 67) % HEIGHT);
    return label;
  });
  const play = (at: number) => {
    for (let i = 0; i < IMAGES; i++) images[i].position.set(placeX(i, at), placeY(i, at));
    for (let i = 0; i < 10; i++) labels[(at * 10 + i) % LABELS].text = `第 ${at} 名`;
    renderer.render(root);
  };
  return { play, renderer };
}

/**
 * Swings between 100 and 2,900. The map could scroll to 4,530 across and 4,180 down, so the view
 * never reaches its edge.
 */
const scrollX = (at: number) => 1500 + 1400 * Math.sin(at / 60);
const scrollY = (at: number) => 1500 + 1400 * Math.cos(at / 60);

/**
 * `mapBare` builds each tile from the same parts: ground, sign, label and an empty container.
 */
function tile(i: number, textures: Texture[]): Group {
  const cell = new Group();
  cell.width = TILE_WIDTH;
  cell.height = TILE_HEIGHT;
  const ground = cell.addChild(new Bitmap(textures[i % 4]));
  // Ties the ground to all four edges, so it fills the tile. The bare map sets this size directly.
  ground.left = ground.right = ground.top = ground.bottom = 0;
  const sign = cell.addChild(new Bitmap(textures[(i + 1) % 4]));
  sign.width = sign.height = 30;
  const label = cell.addChild(new Label(`${i}`));
  label.horizontalCenter = label.verticalCenter = 0;
  // Draws nothing, but adds a node that the engine has to visit.
  cell.addChild(new Container());
  return cell;
}

/** A map of tile components. `only` removes tiles outside of the view. */
async function mapOwn(drag: boolean, only = false): Promise<Scene> {
  const stage = await ownStage();
  const textures = pictures.map((canvas) => new Texture(new BitmapData(canvas)));
  const port = new Group();
  port.layout = null;
  port.culling = true;
  for (let i = 0; i < COLUMNS * ROWS; i++) {
    const x = (i % COLUMNS) * TILE_WIDTH;
    const y = Math.floor(i / COLUMNS) * TILE_HEIGHT;
    // The view covers 1,500 to 2,220 across and 1,500 to 2,780 down. Column 9 ends exactly at
    // 1,500 and stays, column 15 starts at 2,250 and goes. Columns 9 to 14 and rows 10 to 19
    // remain, 60 of 1,365 tiles.
    if (only && (x + TILE_WIDTH < 1500 || y + TILE_HEIGHT < 1500 || x > 1500 + WIDTH || y > 1500 + HEIGHT)) continue;
    const cell = port.addChild(tile(i, textures));
    cell.x = x;
    cell.y = y;
  }
  const scroller = new Scroller();
  scroller.width = WIDTH;
  scroller.height = HEIGHT;
  scroller.viewport = port;
  stage.addChild(scroller);
  // Added after the tiles, so it is drawn above them.
  const figure = port.addChild(new Bitmap(textures[0]));
  // Gives the size of the whole map even if `only` has left out most tiles, so that both variants
  // scroll within the same range.
  port.setContentSize(COLUMNS * TILE_WIDTH, ROWS * TILE_HEIGHT);
  port.setScroll(1500, 1500);
  const play = (at: number) => {
    if (drag) port.setScroll(scrollX(at), scrollY(at));
    else {
      // Walks a pixel per frame from 1,500 to 2,199 and starts again, so it begins each step
      // inside the view while the map stands still.
      figure.x = 1500 + (at % 700);
      figure.y = 1700;
    }
    frame.advance(16);
  };
  return { play, renderer: stage.renderer! };
}

async function mapBare(): Promise<Scene> {
  const renderer = await bareRenderer();
  const root = new Node();
  const map = root.addChild(new Node());
  const textures = pictures.map((canvas) => PixelView.from(canvas));
  const style = { fontSize: 22, fontFamily: Label.fontFamily, fill: 0x2f2a24 };
  for (let i = 0; i < COLUMNS * ROWS; i++) {
    const cell = map.addChild(new Node());
    cell.position.set((i % COLUMNS) * TILE_WIDTH, Math.floor(i / COLUMNS) * TILE_HEIGHT);
    const ground = cell.addChild(new Sprite(textures[i % 4]));
    ground.setSize(TILE_WIDTH, TILE_HEIGHT);
    cell.addChild(new Sprite(textures[(i + 1) % 4])).setSize(30, 30);
    const label = cell.addChild(new Text({ text: `${i}`, style }));
    label.anchor.set(0.5);
    label.position.set(TILE_WIDTH / 2, TILE_HEIGHT / 2);
    cell.addChild(new Node());
  }
  const play = (at: number) => {
    // Moves the map against the scroll position, the plain counterpart of `setScroll`. Nothing
    // here skips tiles outside of the view.
    map.position.set(-scrollX(at), -scrollY(at));
    renderer.render(root);
  };
  return { play, renderer };
}

/**
 * The keys are the names that bench/display.ts may pass to `prepare`; it checks them through
 * `SceneName`.
 */
const scenes = {
  movingOwn,
  movingBare,
  draggedOwn: () => mapOwn(true),
  draggedBare: mapBare,
  stillWhole: () => mapOwn(false),
  stillInView: () => mapOwn(false, true),
};

export type SceneName = keyof typeof scenes;

/**
 * Set by `prepare`, which has to finish before the first `run`.
 */
let scene: Scene;

async function prepare(name: SceneName): Promise<void> {
  scene = await scenes[name]();
}

/**
 * Kept from before the first `run`, which replaces the method on the prototype. Without it, a
 * later run with `drawn` could not draw again.
 */
const { drawElements } = WebGL2RenderingContext.prototype;

/** Average time of a frame in ms: of the script alone or, with `drawn`, until the picture is complete. */
function run(from: number, frames: number, drawn: boolean): number {
  const { play, renderer } = scene;
  const { gl } = renderer;
  const pixel = new Uint8Array(4);
  // For the script time, drawing calls do nothing, so the cost of rasterizing stays out while all
  // the work that prepares them remains. The replacement affects every WebGL 2 context of the page
  // and lasts until the next run.
  WebGL2RenderingContext.prototype.drawElements = drawn ? drawElements : () => {};
  const started = performance.now();
  for (let i = 0; i < frames; i++) {
    // `from` continues the count of earlier rounds: round 2 with 20 frames plays 40 to 59, so
    // movement goes on without a jump.
    play(from + i);
    // Drawing calls return before the picture is finished. Reading back a single pixel forces the
    // browser to wait for it.
    if (drawn) gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
  }
  return (performance.now() - started) / frames;
}

// bench/display.ts calls both by name in evaluated strings, which can't reach the scope of a
// module.
Object.assign(globalThis, { prepare, run });
