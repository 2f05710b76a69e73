import { Container, type DisplayObject, frame, Phase, Rect } from '../../engine';
import { isAwaited } from '../modules/awaited';
import { LayerManager } from './LayerManager';

/*
 * Between two windows, the screen stays dark. Without this it would flash: a window removes its dark ground when it closes, and the reply to
 * the tap that has closed it opens the next one 0.1 to 0.3 s later. So a shade replaces what the grounds of both windows lack at each moment.
 */

/** Maximum time in ms that the shade waits for the next window. */
const PATIENCE = 1000;
/** Time in ms in which a window reaches its full size. */
const GROWTH = 280;
/** Time in ms in which the shade disappears if no window follows. */
const FADE = 200;
/** Time in ms after which the ground of a closed window has disappeared. */
const GONE = 100;
/** The ground is at most this many levels below its window. */
const DEPTH = 3;

interface Held {
  shade: Rect;
  /** The grounds of the closing and of the next window. */
  grounds: Rect[];
  waits(): boolean;
  /** Falls from 1 to 0 when nothing follows. */
  strength: number;
}

let held: Held | undefined;
/** The window closed last, and when. */
let closed: { ground: Rect; at: number } | undefined;
let openedAt = -1;

function coversScreen(part: Rect): boolean {
  if (!part.stage) return false;
  const { stageWidth, stageHeight } = part.stage;
  const from = part.localToGlobal(0, 0);
  const to = part.localToGlobal(part.width, part.height);
  // While a window grows, its ground is a little smaller at the end.
  return from.x <= 1 && from.y <= 1 && to.x >= stageWidth - 1 && to.y >= stageHeight - 1;
}

/** The half-transparent rectangle with which a window darkens the whole screen. */
function groundOf(part: DisplayObject, depth = DEPTH): Rect | undefined {
  if (!part.visible) return undefined;
  if (part instanceof Rect) return part.fillAlpha > 0 && part.fillAlpha < 1 && coversScreen(part) ? part : undefined;
  if (!(part instanceof Container) || !depth) return undefined;
  for (const child of part.children) {
    const ground = groundOf(child, depth - 1);
    if (ground) return ground;
  }
  return undefined;
}

/** How much light a ground lets through now, from 0 to 1. */
function lightThrough(ground: Rect): number {
  if (!coversScreen(ground)) return 1;
  let alpha = ground.fillAlpha;
  for (let at: DisplayObject | null = ground; at; at = at.parent) alpha *= at.alpha;
  return 1 - alpha;
}

function adjust(): void {
  if (!held) return;
  const { shade, grounds } = held;
  if (!held.waits()) held.strength -= frame.step / FADE;
  if (held.strength <= 0) {
    endDark();
    return;
  }
  const light = grounds.reduce((left, ground) => left * lightThrough(ground), 1);
  const missing = Math.max(0, 1 - (1 - shade.fillAlpha) / light);
  shade.alpha = (held.strength * missing) / shade.fillAlpha;
}

function hold(ground: Rect, waits: () => boolean): Held {
  endDark();
  const { fillColor, fillAlpha } = ground;
  const layer = LayerManager.UI_Marquee;
  const { stageWidth: width, stageHeight: height } = layer.stage!;
  const shade = Object.assign(new Rect(), { fillColor, fillAlpha, width, height }, layer.globalToLocal(0, 0));
  layer.addChildAt(shade, 0);
  held = { shade, grounds: [ground], waits, strength: 1 };
  frame.start(adjust, undefined, Phase.Layout);
  adjust();
  return held;
}

/** Removes the shade at once. */
export function endDark(): void {
  held?.shade.removeFromParent();
  held = undefined;
  frame.stop(adjust, undefined, Phase.Layout);
}

/** Called when a window begins to close. `isFollowed` tells whether another one opens after it without a reply. */
export function keepDark(window: Container, isFollowed: () => boolean): void {
  const ground = window.stage && groundOf(window);
  if (!ground) return;
  const at = frame.now();
  closed = { ground, at };
  const waits = () => (isFollowed() || isAwaited(at)) && frame.now() - at < PATIENCE;
  // Wait until the end of the frame: some windows close before they send the request of the tap.
  frame.afterRender(() => {
    if (openedAt < at && waits()) hold(ground, waits);
  });
}

/** Called when a window opens, at the beginning of its animation. */
export function darkAgain(window: Container): void {
  const now = frame.now();
  const former = closed && now - closed.at < GONE && closed.ground;
  openedAt = now;
  closed = undefined;
  const ground = groundOf(window);
  if (!ground) {
    endDark();
    return;
  }
  const current = held ?? (former && hold(former, () => true));
  if (!current) return;
  current.grounds.push(ground);
  current.shade.fillAlpha = Math.min(current.shade.fillAlpha, ground.fillAlpha);
  current.waits = () => frame.now() - now < GROWTH;
}
