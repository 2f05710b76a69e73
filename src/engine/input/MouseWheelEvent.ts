import { Event } from '../events';

/** The mouse wheel was turned over an object. */
export class MouseWheelEvent extends Event {
  static readonly WHEEL = 'mouseWheel';

  constructor(
    readonly stageX: number,
    readonly stageY: number,
    /** How far the content is to move, in the game's pixels. */
    readonly deltaX: number,
    readonly deltaY: number,
  ) {
    super(MouseWheelEvent.WHEEL, true, true);
  }
}
