import type { Stage } from '../display/Stage';
import { plate } from '../resources/plate';
import { Image } from '../ui/Image';
import { driveFrames } from './driveFrames';
import { listenToPage } from './listenToPage';

/** What the player types into, while he does. */
function focusedField(): Element | undefined {
  const focused = document.activeElement;
  return focused?.matches('input, textarea') ? focused : undefined;
}

/** Moves the canvas up until the lower edge of a field on it is within the page. */
function reveal(field: Element, canvas: HTMLCanvasElement, pageHeight: number): void {
  const below = field.getBoundingClientRect().bottom - canvas.getBoundingClientRect().top - pageHeight;
  canvas.style.transform = below > 0 ? `translateY(${-below}px)` : '';
}

/** Puts a stage on a page: it fills the canvas's parent, is drawn and takes touches. */
export async function startPage(stage: Stage, canvas: HTMLCanvasElement): Promise<void> {
  let [width, height] = [0, 0];
  const fillParent = () => {
    const { clientWidth, clientHeight } = canvas.parentElement!;
    const field = focusedField();
    // The keyboard has come: the game keeps its size and moves up.
    if (field && clientWidth === width && clientHeight < height) return reveal(field, canvas, clientHeight);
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
  // The next field may lie lower.
  addEventListener('focusin', () => canvas.parentElement!.clientHeight < height && fillParent());
  listenToPage(stage, canvas);
  driveFrames();
}
