import type { Stage } from '../display/Stage';
import { KeyEvent } from '../input/KeyEvent';

/** What a wheel that counts lines moves with each. */
const LINE = 40;

/** Hands a stage the fingers, the mouse and the keys of its page. */
export function listenToPage(stage: Stage, canvas: HTMLCanvasElement): void {
  const { touches } = stage;
  const at = (event: MouseEvent): [x: number, y: number] => {
    const box = canvas.getBoundingClientRect();
    return [
      ((event.clientX - box.left) * stage.stageWidth) / box.width,
      ((event.clientY - box.top) * stage.stageHeight) / box.height,
    ];
  };
  canvas.addEventListener('pointerdown', (event) => {
    if (event.button !== 0) return;
    // The finger is followed outside the canvas too.
    canvas.setPointerCapture(event.pointerId);
    touches.begin(event.pointerId, ...at(event));
  });
  canvas.addEventListener('pointermove', (event) => touches.move(event.pointerId, ...at(event)));
  canvas.addEventListener('pointerup', (event) => touches.end(event.pointerId, ...at(event)));
  canvas.addEventListener('pointercancel', (event) => touches.cancel(event.pointerId));
  // Phones send this after a tap, when a text field may have opened: it keeps the focus.
  canvas.addEventListener('mousedown', (event) => event.preventDefault());
  canvas.addEventListener('contextmenu', (event) => event.preventDefault());
  canvas.addEventListener('wheel', (event) => {
    const unit = event.deltaMode ? LINE : 1;
    if (!touches.wheel(...at(event), event.deltaX * unit, event.deltaY * unit)) event.preventDefault();
  });
  for (const [type, name] of [
    ['keydown', KeyEvent.DOWN],
    ['keyup', KeyEvent.UP],
  ] as const)
    document.addEventListener(type, (event) => {
      if (!stage.dispatchEvent(new KeyEvent(name, event.key, event.keyCode))) event.preventDefault();
    });
  // A hidden page does not hear of fingers that are lifted.
  document.addEventListener('visibilitychange', () => document.hidden && touches.cancelAll());
}
