// Runs in the browser: a hundred skeletons drawn by the game, and by the runtime's own PixiJS layer.
import {
  AtlasAttachmentLoader,
  Physics,
  Skeleton,
  SkeletonBinary,
  type SkeletonData,
  TextureAtlas,
} from '@esotericsoftware/spine-core';
import { Spine, SpineTexture } from '@esotericsoftware/spine-pixi-v8';
import { Container as Node, TextureSource } from 'pixi.js';
import { AdapterTexture, BitmapData, frame, makeCanvas, readSkeleton, Stage, Texture } from '../../src/engine';
import { makeRenderer } from '../../src/engine/display/renderer';
import { AppInfo } from '../../src/launcher/app/AppInfo';
import { SkeletonAnimation } from '../../src/ui/spine';

const WIDTH = 720;
const HEIGHT = 1280;
const FIGURES = 100;
const STEP = 1 / 60;

/**
 * Plain data only, so that it survives JSON: the bytes of the skeleton as numbers, and the picture
 * as base64 text without the prefix of a data URL.
 */
export interface Files {
  skeleton: number[];
  atlas: string;
  picture: string;
}

export type SceneName = 'batched' | 'bySlot' | 'other';

/** Plays and draws one frame. */
type Frame = () => void;

/**
 * Ten figures stand in each row. Figure 23 has column 3 and row 2, which gives x = 60 + 3 * 66 =
 * 258 and y = 120 + 2 * 118 = 356.
 */
const placeX = (i: number) => 60 + (i % 10) * 66;
const placeY = (i: number) => 120 + Math.floor(i / 10) * 118;
/**
 * A start time in seconds below 0.5 that differs between neighbours, so that the figures don't all
 * show the same pose: figure 1 starts at 0.37, figure 2 at 0.74 - 0.5 = 0.24.
 */
const shift = (i: number) => (i * 0.37) % 0.5;

async function picture(files: Files): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = `data:image/png;base64,${files.picture}`;
  // Decoding must be finished before the picture can become a texture with its full size.
  await image.decode();
  return image;
}

async function own(files: Files, batched: boolean): Promise<Frame> {
  // The runtime's PixiJS layer has changed the direction of the y axis for all skeletons.
  Skeleton.yDown = false;
  // The two scenes that use this function differ in this parameter alone, so a difference between
  // their times comes from the way of drawing.
  AppInfo.params.spineVirtualRender = batched ? 1 : 0;
  const stage = new Stage(WIDTH, HEIGHT);
  await stage.show(makeCanvas(WIDTH, HEIGHT));
  const atlas = new TextureAtlas(files.atlas);
  const page = new Texture(new BitmapData(await picture(files)));
  // Every page of the atlas gets the same texture, since only one picture is handed over. The
  // skeleton file must therefore have a single page.
  for (const each of atlas.pages) each.setTexture(new AdapterTexture(page));
  const data = readSkeleton(new Uint8Array(files.skeleton).buffer, atlas);
  const figures = Array.from({ length: FIGURES }, (_, i) => {
    const figure = new SkeletonAnimation(data, 'figure', () => STEP);
    Object.assign(figure, { x: placeX(i), y: placeY(i), scaleX: 0.35, scaleY: 0.35 });
    return stage.addChild(figure);
  });
  // All figures have to be loaded before an animation is set on them and moved to its start time.
  await Promise.all(figures.map((figure) => figure.loadEnsure()));
  for (const [i, figure] of figures.entries()) {
    figure.setAnimation(0, 'm_move_1', true);
    figure.renderer.update(shift(i));
  }
  // Total and step are equal, so each call advances the engine by exactly one frame.
  return () => frame.advance(STEP * 1000, STEP * 1000);
}

async function other(files: Files): Promise<Frame> {
  const renderer = await makeRenderer(makeCanvas(WIDTH, HEIGHT));
  renderer.resize(WIDTH, HEIGHT, 1);
  const container = new Node();
  const atlas = new TextureAtlas(files.atlas);
  const texture = SpineTexture.from(TextureSource.from(await picture(files)));
  for (const page of atlas.pages) page.setTexture(texture);
  const reader = new SkeletonBinary(new AtlasAttachmentLoader(atlas));
  const data: SkeletonData = reader.readSkeletonData(new Uint8Array(files.skeleton).buffer);
  const figures = Array.from({ length: FIGURES }, (_, i) => {
    // Without its own updates, a figure moves only when the returned function calls `update`, so
    // each frame advances it once, by the same fixed step as in the other scenes.
    const figure = new Spine({ skeletonData: data, autoUpdate: false });
    figure.position.set(placeX(i), placeY(i));
    figure.scale.set(0.35);
    figure.state.setAnimation(0, 'm_move_1', true);
    figure.update(shift(i));
    return container.addChild(figure);
  });
  figures[0].skeleton.updateWorldTransform(Physics.update);
  return () => {
    for (const figure of figures) figure.update(STEP);
    renderer.render({ container });
  };
}

const scenes: Record<SceneName, (files: Files) => Promise<Frame>> = {
  batched: (files) => own(files, true),
  bySlot: (files) => own(files, false),
  other,
};

/**
 * Set by `prepare`, which must have finished before `run` is called.
 */
let play: Frame;

// Global functions can be reached by the expressions that the benchmark evaluates in the page.
Object.assign(globalThis, {
  async prepare(name: SceneName, files: Files) {
    play = await scenes[name](files);
    // Skip the drawing itself: all scenes draw the same triangles, and software rendering is slow.
    WebGL2RenderingContext.prototype.drawElements = () => {};
  },
  /** Time of the frames in ms. */
  run(frames: number): number {
    const started = performance.now();
    for (let i = 0; i < frames; i++) play();
    // Dividing by the number of frames makes results comparable between calls of different length.
    return (performance.now() - started) / frames;
  },
});
