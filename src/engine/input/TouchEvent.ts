import type { DisplayObject } from '../display/DisplayObject';
import { Event } from '../events';

/** A touch by a finger or the mouse. */
export class TouchEvent extends Event {
  static readonly BEGIN = 'touchBegin';
  static readonly MOVE = 'touchMove';
  static readonly END = 'touchEnd';
  /** Sent after `END` if the touch ended on the object where it began. */
  static readonly TAP = 'touchTap';
  static readonly CANCEL = 'touchCancel';
  /** Sent to the touched object if the touch ended on another object. */
  static readonly RELEASE_OUTSIDE = 'touchReleaseOutside';

  /** The innermost object with a listener for this tap. A `List` ignores a tap if this object lies inside one of its cells. */
  answeredBy: DisplayObject | null = null;

  constructor(
    type: string,
    readonly stageX: number,
    readonly stageY: number,
    readonly touchPointID: number,
  ) {
    super(type, true, true);
  }

  /** Position of the touch, in the coordinates of the object whose listener is being called. */
  get localX(): number {
    return (this.currentTarget as DisplayObject).globalToLocal(this.stageX, this.stageY).x;
  }

  get localY(): number {
    return (this.currentTarget as DisplayObject).globalToLocal(this.stageX, this.stageY).y;
  }
}
