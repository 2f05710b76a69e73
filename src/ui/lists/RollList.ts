import { Util } from '../../core/util/Util';
import { Component, type DisplayObject, frame, Layout, List, Point, type Stage, TouchEvent } from '../../engine';

const TURN = 2 * Math.PI;
const radians = (degrees: number): number => (degrees * Math.PI) / 180;
const normal = Util.normalizeRadian;

interface Rolling extends DisplayObject {
  /** Told how far the cell is from the front. */
  onRollChanged?(distance: number): void;
}

/** Cells on an ellipse around a middle. The one at the front angle lies on top. */
export class RollLayout extends Layout {
  static readonly DEFAULT_START_ROTATION = 90;
  static readonly DEFAULT_RADIUS = 200;
  horizontalRadius = RollLayout.DEFAULT_RADIUS;
  verticalRadius = RollLayout.DEFAULT_RADIUS;
  centerComponent: DisplayObject | null = null;
  private startRadian = radians(RollLayout.DEFAULT_START_ROTATION);
  private current = this.startRadian;

  get startRotation(): number {
    return (this.startRadian * 180) / Math.PI;
  }

  set startRotation(degrees: number) {
    this.startRadian = this.current = radians(degrees);
    this.changed();
  }

  /** The angle of the first cell. */
  get currentRadian(): number {
    return this.current;
  }

  set currentRadian(value: number) {
    this.current = value;
    this.changed();
  }

  measure(): void {
    const { target } = this;
    const first = target?.getElementAt(0);
    if (!target) return;
    target.measuredWidth = 2 * this.horizontalRadius + (first?.width ?? 0);
    target.measuredHeight = 2 * this.verticalRadius + (first?.height ?? 0);
  }

  updateDisplayList(width: number, height: number): void {
    const cells = this.elements().filter((cell) => cell !== this.centerComponent) as Rolling[];
    const middle = this.centerComponent;
    const order: [distance: number, object: Rolling][] = cells.map((cell, i) => {
      const angle = this.current + (i * TURN) / cells.length;
      cell.x = width / 2 - cell.width / 2 + this.horizontalRadius * Math.cos(angle);
      cell.y = height / 2 - cell.height / 2 + this.verticalRadius * Math.sin(angle);
      const away = Math.abs(normal(angle - this.startRadian + Math.PI));
      return [Math.min(away, TURN - away), cell];
    });
    if (middle) {
      middle.x = Math.round(width / 2 - middle.width / 2);
      middle.y = Math.round(height / 2 - middle.height / 2);
      order.push([Math.PI / 2, middle]);
    }
    order.sort((a, b) => b[0] - a[0]);
    for (const [i, [distance, object]] of order.entries()) {
      this.target!.setChildIndex(object, i);
      object.onRollChanged?.(distance);
    }
  }
}

/** A ring that turns by itself, and with the finger around its middle. */
export class RollList extends List {
  static readonly DEFAULT_ROLL_ANGLE_SPEED = 10;
  static readonly DEFAULT_SLIDE_SPPED_RATIO = 1;
  static readonly CENTER_CREATE = 'CENTER_CREATE';
  autoRollRadianSpeed = radians(RollList.DEFAULT_ROLL_ANGLE_SPEED);
  slideSpeedRatio = RollList.DEFAULT_SLIDE_SPPED_RATIO;
  center: Component | null = null;
  private touchId: number | null = null;
  private touchStartRadian = 0;
  private touchStartCurrentRadian = 0;
  private fingerRadian = 0;
  private lastTimeStamp = 0;

  constructor() {
    super();
    this.useVirtualLayout = false;
    this.layout = new RollLayout();
    this.touchEnabled = true;
    this.addEventListener(TouchEvent.BEGIN, this.onToucheBegin, this);
  }

  private get ring(): RollLayout {
    return this.layout as RollLayout;
  }

  /** Shows something in the middle of the ring. */
  set centerSkinName(skin: string) {
    if (!this.center) {
      this.center = new Component();
      this.addChild(this.center);
      this.ring.centerComponent = this.center;
    }
    this.center.skinName = skin;
    this.dispatchEventWith(RollList.CENTER_CREATE);
  }

  override onEnter(): void {
    super.onEnter();
    this.lastTimeStamp = frame.now();
    frame.start(this.update, this);
  }

  override onExit(): void {
    super.onExit();
    frame.stop(this.update, this);
    this.touchId = null;
  }

  update(now: number): undefined {
    const seconds = (now - this.lastTimeStamp) / 1000;
    this.lastTimeStamp = now;
    if (this.touchId === null) this.ring.currentRadian += this.autoRollRadianSpeed * seconds;
    else
      this.ring.currentRadian =
        this.touchStartCurrentRadian + (this.fingerRadian - this.touchStartRadian) * this.slideSpeedRatio;
  }

  private angleOf({ stageX, stageY }: TouchEvent): number {
    const middle = this.localToGlobal(this.width / 2, this.height / 2, new Point());
    return Math.atan2(stageY - middle.y, stageX - middle.x);
  }

  onToucheBegin(event: TouchEvent): void {
    if (this.touchId !== null) return;
    this.touchId = event.touchPointID;
    this.touchStartCurrentRadian = this.ring.currentRadian;
    this.touchStartRadian = this.fingerRadian = this.angleOf(event);
    const stage = this.stage as Stage;
    const move = (e: TouchEvent): void => {
      if (e.touchPointID === this.touchId) this.fingerRadian = this.angleOf(e);
    };
    const end = (e: TouchEvent): void => {
      if (e.touchPointID !== this.touchId) return;
      this.touchId = null;
      stage.removeEventListener(TouchEvent.MOVE, move);
      stage.removeEventListener(TouchEvent.END, end);
      stage.removeEventListener(TouchEvent.CANCEL, end);
    };
    stage.addEventListener(TouchEvent.MOVE, move);
    stage.addEventListener(TouchEvent.END, end);
    stage.addEventListener(TouchEvent.CANCEL, end);
  }
}
