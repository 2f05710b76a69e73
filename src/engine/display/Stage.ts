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
import { makeRenderer } from './renderer';

const LONG_UNSEEN = 60_000;

export interface StageSize {
  stageWidth: number;
  stageHeight: number;
  displayWidth: number;
  displayHeight: number;
}

/** Decides how large the stage is on a screen. */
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

/** More pixels than this for one of the game's cost much and show little. */
const FINEST = 2;

/** The root of all that is shown. Its size is in the game's own pixels, whatever the screen has. */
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

  /** Screen pixels for one of the game's, as text is drawn. */
  get resolution(): number {
    return this.renderer?.resolution ?? 1;
  }

  /** The screen has another size; a hidden page reports none, and the last size stays. */
  setScreenSize(width: number, height: number): void {
    if (!width || !height) return;
    this.#screenWidth = width;
    this.#screenHeight = height;
    this.setContentSize(this.#contentWidth, this.#contentHeight);
  }

  /** Works out the stage size anew and tells everybody. */
  setContentSize(width: number, height: number): void {
    this.#contentWidth = width;
    this.#contentHeight = height;
    this.#size = this.screenAdapter.calculateStageSize('fixed', this.#screenWidth, this.#screenHeight, width, height);
    this.#fitRenderer();
    this.dispatchEventWith(Event.RESIZE);
  }

  /** Draws on a page's canvas from now on. */
  async show(canvas: HTMLCanvasElement): Promise<void> {
    this.renderer = await makeRenderer(canvas);
    canvas.addEventListener('webglcontextrestored', () => {
      renewAllPictures();
      drawAgain();
    });
    this.#fitRenderer();
    redrawAll(this);
  }

  #fitRenderer(): void {
    if (!this.renderer) return;
    const { stageWidth, stageHeight, displayWidth } = this.#size;
    const fine = (displayWidth * Math.min(globalThis.devicePixelRatio || 1, 3)) / stageWidth;
    const before = this.renderer.resolution;
    this.renderer.resize(stageWidth, stageHeight, Math.min(FINEST, Math.max(0.5, fine)));
    drawAgain();
    if (this.renderer.resolution !== before) redrawAll(this);
  }

  #layout(): undefined {
    validate(this);
    // What changes is noted until it is drawn. On a hidden page, and below a window, that must not go on for hours.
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
    // A lost context comes back by itself; until then there is nothing to draw on.
    if (!this.renderer || this.renderer.context.isLost) {
      forgetChanges(renderGroup);
    } else if (needsDrawing(renderGroup)) this.renderer.render({ container: this.node });
  }

  /** Takes the stage out of the frames for good. */
  override destroy(): void {
    frame.stop(this.#layout, this, Phase.Layout);
    frame.stop(this.#draw, this, Phase.Draw);
    super.destroy();
    this.renderer?.destroy();
    this.renderer = undefined;
  }
}

/** Text and the like is drawn for one resolution. */
function redrawAll(object: DisplayObject): void {
  if ('redraw' in object) drawLater(object as unknown as Drawn);
  if (object instanceof Container) object.children.forEach(redrawAll);
}
