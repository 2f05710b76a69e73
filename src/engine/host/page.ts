import { makeCanvas } from '../display/canvas';
import type { Stage } from '../display/Stage';
import { BitmapData, Texture } from '../display/Texture';
import { EventDispatcher } from '../events';
import { frame } from '../frame';
import { Image } from '../ui/Image';

/** Tells when the app goes to the background and comes back. */
class App extends EventDispatcher {
  static readonly PAUSE = 'pause';
  static readonly RESUME = 'resume';
  paused = false;

  setPaused(paused: boolean): void {
    if (this.paused === paused) return;
    this.paused = paused;
    this.dispatchEventWith(paused ? App.PAUSE : App.RESUME);
  }
}

export const app = new App();
export const APP_PAUSE = App.PAUSE;
export const APP_RESUME = App.RESUME;

/** How often the game goes on while nobody sees it. */
const HIDDEN_STEP = 250;

/** A timer that a browser does not slow down in a hidden page. */
function backgroundTimer(step: number, tick: () => void): () => void {
  try {
    const code = `setInterval(() => postMessage(0), ${step})`;
    const url = URL.createObjectURL(new Blob([code], { type: 'text/javascript' }));
    const worker = new Worker(url);
    URL.revokeObjectURL(url);
    worker.onmessage = tick;
    return () => worker.terminate();
  } catch {
    const timer = setInterval(tick, step);
    return () => clearInterval(timer);
  }
}

/** Drives the frames of a page: by its drawing while it is seen, by a timer while it is hidden. */
function driveFrames(): void {
  const started = performance.now();
  let last = Number.NEGATIVE_INFINITY;
  let stopTimer: (() => void) | undefined;
  const run = () => frame.run(performance.now() - started);
  const draw = () => {
    requestAnimationFrame(draw);
    const now = performance.now();
    if (stopTimer || now - last < 1000 / frame.frameRate - 4) return;
    last = now;
    run();
  };
  const seen = () => {
    const hidden = document.hidden;
    if (hidden && !stopTimer) stopTimer = backgroundTimer(HIDDEN_STEP, run);
    if (!hidden) {
      stopTimer?.();
      stopTimer = undefined;
    }
    app.setPaused(hidden);
  };
  document.addEventListener('visibilitychange', seen);
  seen();
  requestAnimationFrame(draw);
}

function listenToPointers(stage: Stage, canvas: HTMLCanvasElement): void {
  const at = (e: PointerEvent): [number, number, number] => {
    const box = canvas.getBoundingClientRect();
    return [
      e.pointerId,
      ((e.clientX - box.left) * stage.stageWidth) / box.width,
      ((e.clientY - box.top) * stage.stageHeight) / box.height,
    ];
  };
  canvas.addEventListener('pointerdown', (e) => {
    if (e.button !== 0) return;
    canvas.setPointerCapture(e.pointerId);
    stage.touches.begin(...at(e));
  });
  canvas.addEventListener('pointermove', (e) => stage.touches.move(...at(e)));
  canvas.addEventListener('pointerup', (e) => stage.touches.end(...at(e)));
  canvas.addEventListener('pointercancel', (e) => stage.touches.cancel(e.pointerId));
  canvas.addEventListener('contextmenu', (e) => e.preventDefault());
}

/** A plain plate that stretches to any size, for pictures that cannot be had. */
function plate(): Texture {
  const canvas = makeCanvas(32, 32);
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#8a7f6a40';
  context.roundRect(0, 0, 32, 32, 10);
  context.fill();
  const texture = new Texture(new BitmapData(canvas));
  texture.scale9Grid = [12, 12, 8, 8];
  return texture;
}

/** Puts a stage on a page: it fills the canvas's parent, is drawn and takes touches. */
export async function startPage(stage: Stage, canvas: HTMLCanvasElement): Promise<void> {
  const fillParent = () => {
    const { clientWidth, clientHeight } = canvas.parentElement!;
    canvas.style.width = `${clientWidth}px`;
    canvas.style.height = `${clientHeight}px`;
    stage.setScreenSize(clientWidth, clientHeight);
  };
  fillParent();
  Image.missing ??= plate();
  await stage.show(canvas);
  fillParent();
  addEventListener('resize', fillParent);
  listenToPointers(stage, canvas);
  driveFrames();
}
