import type { DisplayObject } from '../display/DisplayObject';
import { Event } from '../events';

/** A finger or the mouse. */
export class TouchEvent extends Event {
  static readonly BEGIN = 'touchBegin';
  static readonly MOVE = 'touchMove';
  static readonly END = 'touchEnd';
  /** Released over the object that was pressed; after `END`. */
  static readonly TAP = 'touchTap';
  static readonly CANCEL = 'touchCancel';
  /** Sent to the pressed object when the finger lifts elsewhere. */
  static readonly RELEASE_OUTSIDE = 'touchReleaseOutside';

  constructor(
    type: string,
    readonly stageX: number,
    readonly stageY: number,
    readonly touchPointID: number,
  ) {
    super(type, true, true);
  }

  /** Where the touch is in the space of the object whose listener runs. */
  get localX(): number {
    return (this.currentTarget as DisplayObject).globalToLocal(this.stageX, this.stageY).x;
  }

  get localY(): number {
    return (this.currentTarget as DisplayObject).globalToLocal(this.stageX, this.stageY).y;
  }
}
