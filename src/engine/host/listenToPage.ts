import type { Stage } from '../display/Stage';
import { KeyEvent } from '../input/KeyEvent';
import { hostObject } from './hostObject';
import { system } from './system';

/** The wheel event of hosts that do not send it to the page. Position and distances are in page pixels. */
interface HostWheel {
  x: number;
  y: number;
  deltaX: number;
  deltaY: number;
}

/** Functions of the WeChat host for input. Only its version for PCs reports the wheel. */
interface WeChatInput {
  onWheel?(listener: (event: HostWheel) => void): void;
}

/** Pixels per line, for mouse wheels that report lines instead of pixels. */
const LINE = 40;

/** Sends touch, mouse and keyboard input of the page to a stage. */
export function listenToPage(stage: Stage, canvas: HTMLCanvasElement): void {
  const { touches } = stage;
  const at = (event: { clientX: number; clientY: number }): [x: number, y: number] => {
    const box = canvas.getBoundingClientRect();
    return [
      ((event.clientX - box.left) * stage.stageWidth) / box.width,
      ((event.clientY - box.top) * stage.stageHeight) / box.height,
    ];
  };
  canvas.addEventListener('pointerdown', (event) => {
    if (event.button !== 0) return;
    // Keeps receiving the events of this pointer when it leaves the canvas. In mini-game hosts the canvas fills the screen.
    canvas.setPointerCapture?.(event.pointerId);
    touches.begin(event.pointerId, ...at(event));
  });
  canvas.addEventListener('pointermove', (event) => touches.move(event.pointerId, ...at(event)));
  canvas.addEventListener('pointerup', (event) => touches.end(event.pointerId, ...at(event)));
  canvas.addEventListener('pointercancel', (event) => touches.cancel(event.pointerId));
  // Phones send this event after a tap. Without `preventDefault`, a text field that was just opened would lose the focus.
  canvas.addEventListener('mousedown', (event) => event.preventDefault());
  canvas.addEventListener('contextmenu', (event) => event.preventDefault());
  canvas.addEventListener('wheel', (event) => {
    const unit = event.deltaMode ? LINE : 1;
    if (!touches.wheel(...at(event), event.deltaX * unit, event.deltaY * unit, event.ctrlKey)) event.preventDefault();
  });
  if (system.runtime === 'wechat')
    hostObject<WeChatInput>('wx')?.onWheel?.(({ x, y, deltaX = 0, deltaY = 0 }) => {
      touches.wheel(...at({ clientX: x, clientY: y }), deltaX, deltaY);
    });
  for (const [type, name] of [
    ['keydown', KeyEvent.DOWN],
    ['keyup', KeyEvent.UP],
  ] as const)
    document.addEventListener(type, (event) => {
      if (!stage.dispatchEvent(new KeyEvent(name, event.key, event.keyCode))) event.preventDefault();
    });
  // Hidden pages receive no event when a finger is lifted.
  document.addEventListener('visibilitychange', () => document.hidden && touches.cancelAll());
}
