/*
 * Shows a share of a picture by masking it with a pie-shaped sector. Init stores the angles and
 * SetValue the share, and both then call UpdateGraphics, which redraws the whole sector from these
 * fields. The mask is made once the children exist, and a change of size redraws it too.
 */
import { Component, Shape } from '../../../engine';

export interface CircularProgress extends CircularProgressSkin {}

/** Circular progress indicator: shows a sector of a picture. */
export class CircularProgress extends Component {
  private _value = 0;
  private _startRotation = 0;
  private _endRotation = 360;
  private _totalRotation = 360;
  private _reverse = false;
  private wedge: Shape | undefined;

  get value(): number {
    return this._value;
  }

  set value(value: number) {
    this.SetValue(value);
  }

  /** Sets the range in degrees, clockwise from 3 o'clock. With `reverse` the sector shrinks from its start. */
  Init(start: number, end: number, reverse = false): void {
    this._startRotation = start;
    this._endRotation = end;
    this._totalRotation = end - start;
    this._reverse = reverse;
    this.UpdateGraphics();
  }

  SetValue(value: number): void {
    // Values outside 0 to 1 are clamped, so the sector stays within the range set by Init.
    this._value = Math.max(0, Math.min(1, value));
    this.UpdateGraphics();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.CreateShapeMask();
  }

  CreateShapeMask(): void {
    const { progress, root } = this;
    this.wedge = new Shape();
    this.wedge.x = progress.x;
    this.wedge.y = progress.y;
    // Keeps the mask out of the layout of the root.
    this.wedge.includeInLayout = false;
    root.addChild(this.wedge);
    progress.mask = this.wedge;
    this.UpdateGraphics();
  }

  /** Adapts the radius to the size. */
  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    this.UpdateGraphics();
  }

  UpdateGraphics(): void {
    const r = this.root.width / 2;
    this.progress.visible = this._value > 0 && r > 0;
    // Until the mask exists there is nothing to draw; CreateShapeMask calls this method again
    // afterwards.
    if (!this.wedge || !this.progress.visible) return;
    const angle = (share: number) => ((this._startRotation + share * this._totalRotation) * Math.PI) / 180;
    // For a range of 0 to 360 and a value of 0.25 the sector spans 0 to 90 degrees, or 270 to 360
    // in reverse.
    const from = this._reverse ? angle(1 - this._value) : angle(0);
    const to = this._reverse ? (this._endRotation * Math.PI) / 180 : angle(this._value);
    this.wedge.graphics.clear().beginFill(0xffffff).moveTo(r, r).drawArc(r, r, r, from, to).lineTo(r, r).endFill();
  }
}
