/*
 * Provides a hopping animation and the base component for icons above buildings. Subclasses set
 * the uid and use the helpers to register listeners and tappable parts; a tap is then sent on as a
 * message with that uid.
 */
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { chain } from '../../../core/effects/chain';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, type DisplayObject, Ease, Tween } from '../../../engine';
import { HomelandMessageDef } from '../HomelandMessageDef';

const { linear, quadInOut, sineInOut } = Ease;
const shape = (scaleX: number, scaleY: number) => ({ scaleX, scaleY });

/** Makes a sign hop, to attract attention. */
export function hop(part: DisplayObject, on = true): void {
  // Removes running tweens and restores the scale first, so that repeated calls do not pile up and
  // switching off never leaves the part squashed.
  Tween.removeTweens(part);
  Object.assign(part, shape(1, 1));
  if (!on) return;
  // The last shape equals the starting one, so the part ends the sequence undistorted.
  chain(
    part,
    [
      [2, shape(1.1, 0.9), linear],
      [1, shape(0.95, 1.1), quadInOut],
      [2, shape(0.85, 1.2), sineInOut],
      [2, shape(0.95, 1.05), sineInOut],
      [2, shape(1.1, 0.9), linear],
      [1, shape(1.15, 0.92), linear],
      [3, shape(1, 1), linear],
      [60],
    ],
    true,
  );
}

/** An icon above a building. A tap on it counts as a tap on the building. */
export class BuildingSign extends Component {
  protected _id = 0;
  /**
   * Read at the moment of the tap, so it must be set before the sign can be used.
   */
  protected _uid = 0;

  protected observe(event: string, listener: () => void): void {
    MessageCenter.ins().addListener(event, listener, this);
  }

  protected takeTaps(part: DisplayObject): void {
    part.touchEnabled = true;
    part.addClickEvent(this.onTap, this);
  }

  private onTap(): void {
    dispatch(HomelandMessageDef.HOMELAND_BUILDING_UI_CLICK, this._uid, true);
  }

  /** Stops the animations. */
  protected override detached(): void {
    super.detached();
    // The listeners were registered with this component as their owner. Without the removal they
    // would still be called after the sign has left the scene.
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
  }
}
