import type { WebGLRenderer } from 'pixi.js';
import { Event } from '../events';
import { frame, Phase } from '../frame';
import { Touches } from '../input/Touches';
import { Container } from './Container';
import { cullNow } from './Culling';
import { drawAgain, forgetChanges, forgetResting, needsDrawing } from './changes';
import type { DisplayObject } from './DisplayObject';
import { type Drawn, drawLater, drawNow } from './drawQueue';
import { validate } from './layoutPass';
import { bundleNow } from './MeshBundle';
import { renewAllPictures, renewPictures } from './pictureCache';
import { makeRenderer, type RendererSize } from './renderer';

const LONG_UNSEEN = 60_000;

export interface StageSize {
  stageWidth: number;
  stageHeight: number;
  displayWidth: number;
  displayHeight: number;
}

/** Calculates the stage size for a screen. */
export interface ScreenAdapter {
  calculateStageSize(
    scaleMode: string,
    screenWidth: number,
    screenHeight: number,
    contentWidth: number,
    contentHeight: number,
  ): StageSize;
}

const asItIs: ScreenAdapter = {
  calculateStageSize: (_mode, screenWidth, screenHeight, contentWidth, contentHeight) => ({
    stageWidth: contentWidth,
    stageHeight: contentHeight,
    displayWidth: screenWidth,
    displayHeight: screenHeight,
  }),
};

/** The highest resolution, in screen pixels for each pixel of the game. Higher ones are slow and hardly look better. */
const FINEST = 2;

/** The root of the display tree. Its size is in game pixels, independent of the screen resolution. */
export class Stage extends Container {
  readonly touches = new Touches(this);
  screenAdapter = asItIs;
  renderer: WebGLRenderer | undefined;
  #size: StageSize;
  #drawnAt = frame.now();
  #tidiedAt = frame.now();
  #contentWidth: number;
  #contentHeight: number;
  #screenWidth: number;
  #screenHeight: number;

  constructor(width = 720, height = 1280) {
    super();
    this.#contentWidth = this.#screenWidth = width;
    this.#contentHeight = this.#screenHeight = height;
    this.#size = { stageWidth: width, stageHeight: height, displayWidth: width, displayHeight: height };
    this.touchEnabled = true;
    this.attach(this, true);
    this.node.isRenderGroup = true;
    frame.start(this.#layout, this, Phase.Layout);
    frame.start(this.#draw, this, Phase.Draw);
  }

  get stageWidth(): number {
    return this.#size.stageWidth;
  }

  get stageHeight(): number {
    return this.#size.stageHeight;
  }

  override get width(): number {
    return this.#size.stageWidth;
  }

  override get height(): number {
    return this.#size.stageHeight;
  }

  get frameRate(): number {
    return frame.frameRate;
  }

  set frameRate(value: number) {
    frame.frameRate = value;
  }

  /** Screen pixels for each game pixel. Text is drawn with this resolution. */
  get resolution(): number {
    return this.renderer?.resolution ?? 1;
  }

  /** Called when the screen size has changed. Hidden pages report a size of 0, which is ignored. */
  setScreenSize(width: number, height: number): void {
    if (!width || !height) return;
    this.#screenWidth = width;
    this.#screenHeight = height;
    this.setContentSize(this.#contentWidth, this.#contentHeight);
  }

  /** Updates the stage size for a new content size and dispatches a resize event. */
  setContentSize(width: number, height: number): void {
    this.#contentWidth = width;
    this.#contentHeight = height;
    this.#size = this.screenAdapter.calculateStageSize('fixed', this.#screenWidth, this.#screenHeight, width, height);
    this.#fitRenderer();
    this.dispatchEventWith(Event.RESIZE);
  }

  /** Starts drawing on a canvas. */
  async show(canvas: HTMLCanvasElement): Promise<void> {
    this.renderer = await makeRenderer(canvas, this.#drawnSize);
    canvas.addEventListener('webglcontextrestored', () => {
      // PixiJS still assumes that the textures of the lost context are bound.
      this.renderer?.texture.resetState();
      renewAllPictures();
      drawAgain();
    });
    this.#fitRenderer();
    redrawAll(this);
  }

  get #drawnSize(): RendererSize {
    const { stageWidth: width, stageHeight: height, displayWidth } = this.#size;
    const fine = (displayWidth * Math.min(globalThis.devicePixelRatio || 1, 3)) / width;
    return { width, height, resolution: Math.min(FINEST, Math.max(0.5, fine)) };
  }

  #fitRenderer(): void {
    if (!this.renderer) return;
    const { width, height, resolution } = this.#drawnSize;
    const before = this.renderer.resolution;
    this.renderer.resize(width, height, resolution);
    drawAgain();
    if (this.renderer.resolution !== before) redrawAll(this);
  }

  #layout(): undefined {
    validate(this);
    // PixiJS stores all changes until the next drawing. Draw now and then while the page is hidden or covered, so that they do not pile up
    // for hours.
    if (frame.now() - this.#drawnAt > LONG_UNSEEN) this.#draw();
    if (frame.now() - this.#tidiedAt < LONG_UNSEEN) return;
    this.#tidiedAt = frame.now();
    forgetResting();
  }

  #draw(): undefined {
    this.#drawnAt = frame.now();
    cullNow();
    const drawn = drawNow();
    if (drawn.length) drawAgain();
    renewPictures(drawn);
    bundleNow();
    const renderGroup = this.node.renderGroup!;
    // A lost WebGL context is restored automatically. Nothing can be drawn until then.
    if (!this.renderer || this.renderer.context.isLost) {
      forgetChanges(renderGroup);
    } else if (needsDrawing(renderGroup)) this.renderer.render({ container: this.node });
  }

  /** Ends the layout and drawing of this stage permanently. */
  override destroy(): void {
    frame.stop(this.#layout, this, Phase.Layout);
    frame.stop(this.#draw, this, Phase.Draw);
    super.destroy();
    this.renderer?.destroy();
    this.renderer = undefined;
  }
}

/** Draws texts and shapes again for a new resolution. */
function redrawAll(object: DisplayObject): void {
  if ('redraw' in object) drawLater(object as unknown as Drawn);
  if (object instanceof Container) object.children.forEach(redrawAll);
}
