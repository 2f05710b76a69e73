import { Event } from '../events';

/** Sent when the mouse wheel is turned above an object. */
export class MouseWheelEvent extends Event {
  static readonly WHEEL = 'mouseWheel';

  constructor(
    readonly stageX: number,
    readonly stageY: number,
    /** Scroll distance in game pixels. */
    readonly deltaX: number,
    readonly deltaY: number,
    /** Turned with the Ctrl key, or two fingers moved apart on a trackpad. Without a listener, the browser zooms the page. */
    readonly isZoom = false,
  ) {
    super(MouseWheelEvent.WHEEL, true, true);
  }
}
