import type { Stage } from '../display/Stage';
import { frame } from '../frame';
import { plate } from '../resources/plate';
import { Image } from '../ui/Image';
import { driveFrames } from './driveFrames';
import { listenToPage } from './listenToPage';

/** Maximum time in ms until an on-screen keyboard has closed after its text field. */
const KEYBOARD_CLOSES = 500;

/** The focused text field, if there is one. */
function focusedField(): Element | undefined {
  const focused = document.activeElement;
  return focused && /^(input|textarea)$/i.test(focused.tagName) ? focused : undefined;
}

/** Whether the player types on the screen. A desktop window gets lower for other reasons. */
const typesOnScreen = (): boolean => globalThis.matchMedia?.('(pointer: coarse)').matches ?? true;

/** Moves the canvas up until the lower edge of a text field is visible. */
function reveal(field: Element, canvas: HTMLCanvasElement, pageHeight: number): void {
  const below = field.getBoundingClientRect().bottom - canvas.getBoundingClientRect().top - pageHeight;
  canvas.style.transform = below > 0 ? `translateY(${-below}px)` : '';
}

/** Shows a stage on a page: resizes it with the canvas's parent, draws it and connects the input. */
export async function startPage(stage: Stage, canvas: HTMLCanvasElement): Promise<void> {
  let [width, height, ratio] = [0, 0, 0];
  const fillParent = () => {
    ratio = globalThis.devicePixelRatio;
    const { clientWidth, clientHeight } = canvas.parentElement!;
    const field = focusedField();
    // The page became lower because the on-screen keyboard opened: the game keeps its size and moves up.
    if (field && clientWidth === width && clientHeight < height && typesOnScreen())
      return reveal(field, canvas, clientHeight);
    [width, height] = [clientWidth, clientHeight];
    canvas.style.transform = '';
    canvas.style.width = `${width}px`;
    canvas.style.height = `${height}px`;
    stage.setScreenSize(width, height);
  };
  fillParent();
  Image.missing ??= plate();
  await stage.show(canvas);
  fillParent();
  addEventListener('resize', fillParent);
  // The newly focused field may be further down.
  addEventListener('focusin', () => canvas.parentElement!.clientHeight < height && fillParent());
  // If the window itself became lower, no further resize event follows.
  addEventListener('focusout', () => setTimeout(fillParent, KEYBOARD_CLOSES));
  // Browsers send no event when the window moves to a screen with finer pixels.
  frame.start(() => ratio !== globalThis.devicePixelRatio && fillParent());
  listenToPage(stage, canvas);
  driveFrames();
}
