/*
 * Swings all registered objects by one shared angle, which a looping tween on the model changes
 * and a frame callback copies to them. Adding an object starts both if they are not running.
 * Queued removals are carried out by the callback, which stops both once no object is left.
 */
import { type DisplayObject, Ease, frame, Tween } from '../../engine';
import { BaseSystem } from '../modules/BaseSystem';

/** Shared rotation of all icons with a claimable reward, so that they shake in sync. */
export class UIAminModel extends BaseSystem {
  static readonly RotationNum = 18;
  static readonly RotationTime = 80;
  private _rotation = 0;
  private readonly _updateList = new Set<DisplayObject>();
  private readonly _removeList = new Set<DisplayObject>();
  private _isStart = false;

  addToRotList(object: DisplayObject): void {
    this._updateList.add(object);
    if (!this._isStart) this.start();
  }

  addToRemoveList(object: DisplayObject): void {
    // Waits for the next tick, so the removal also wins over an `addToRotList` call made in
    // between.
    this._removeList.add(object);
  }

  removeFromList(object: DisplayObject): void {
    this._updateList.delete(object);
    object.rotation = 0;
  }

  private start(): void {
    this._isStart = true;
    const { RotationNum: turn, RotationTime: time } = UIAminModel;
    // One cycle takes 1560 ms: 560 ms of swinging, then a pause of 1000 ms.
    Tween.get(this, { loop: true })
      .to({ _rotation: turn }, time, Ease.sineIn)
      .to({ _rotation: -turn }, 2 * time, Ease.sineInOut)
      .to({ _rotation: turn }, time, Ease.sineIn)
      .to({ _rotation: -turn }, 2 * time, Ease.sineIn)
      .to({ _rotation: 0 }, time, Ease.sineIn)
      .wait(1000);
    frame.start(this.tick, this);
  }

  private tick(): boolean {
    for (const object of this._removeList) this.removeFromList(object);
    this._removeList.clear();
    if (this._updateList.size) for (const object of this._updateList) object.rotation = this._rotation;
    else {
      // The tween loops, so it has to be removed explicitly. Clearing `_isStart` lets the next
      // added object start both again.
      frame.stop(this.tick, this);
      Tween.removeTweens(this);
      this._rotation = 0;
      this._isStart = false;
    }
    return false;
  }
}
