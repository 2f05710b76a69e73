import { Component, type DisplayObject, frame, Layout, List, observed, type Stage, TouchEvent } from '../../engine';

const radians = (degrees: number): number => (degrees * Math.PI) / 180;

interface Rolling extends DisplayObject {
  /** Receives the cell's angular distance from the front, from 0 to π. */
  onRollChanged?(distance: number): void;
}

/** Distance between two angles, from 0 to π. */
const distance = (a: number, b: number): number => Math.acos(Math.cos(a - b));

/** Arranges cells on an ellipse. The cell nearest to the front angle is on top. */
export class RollLayout extends Layout {
  static readonly DEFAULT_START_ROTATION = 90;
  static readonly DEFAULT_RADIUS = 100;
  declare hRadius: number;
  declare vRadius: number;
  /** Component in the centre, and its offset from there. */
  declare centerComponent: DisplayObject | null;
  declare centerHorizontalCenter: number;
  declare centerVerticalCenter: number;
  /** Angle of the first cell in radians. */
  declare currentRadian: number;
  private front = radians(RollLayout.DEFAULT_START_ROTATION);

  constructor() {
    super();
    this.hRadius = this.vRadius = RollLayout.DEFAULT_RADIUS;
    this.centerComponent = null;
    this.centerHorizontalCenter = this.centerVerticalCenter = 0;
    this.currentRadian = this.front;
  }

  /** Front angle in degrees, where the first cell starts. */
  get startRotation(): number {
    return (this.front * 180) / Math.PI;
  }

  set startRotation(value: number) {
    this.front = this.currentRadian = radians(value);
  }

  measure(): void {
    const first = this.target!.getElementAt(0);
    this.target!.measuredWidth = 2 * this.hRadius + (first?.width ?? 0);
    this.target!.measuredHeight = 2 * this.vRadius + (first?.height ?? 0);
  }

  updateDisplayList(width: number, height: number): void {
    const cells = this.elements() as Rolling[];
    const order = cells.map((cell, i): [away: number, object: Rolling] => {
      const angle = this.currentRadian + (i * 2 * Math.PI) / cells.length;
      cell.x = (width - cell.width) / 2 + this.hRadius * Math.cos(angle);
      cell.y = (height - cell.height) / 2 + this.vRadius * Math.sin(angle);
      return [distance(angle, this.front), cell];
    });
    const middle = this.centerComponent;
    if (middle) {
      middle.x = Math.round((width - middle.width) / 2 + this.centerHorizontalCenter);
      middle.y = Math.round((height - middle.height) / 2 + this.centerVerticalCenter);
      order.push([Math.PI / 2, middle]);
    }
    order.sort(([a], [b]) => b - a);
    for (const [i, [away, object]] of order.entries()) {
      this.target!.setChildIndex(object, i);
      object.onRollChanged?.(away);
    }
  }
}
observed(RollLayout, [
  'hRadius',
  'vRadius',
  'centerComponent',
  'centerHorizontalCenter',
  'centerVerticalCenter',
  'currentRadian',
]);

/** Ring of cells that rotates by itself and by dragging. */
export class RollList extends List {
  /** Rotation speed in degrees per second. */
  static readonly DEFAULT_ROLL_ANGLE_SPEED = 30;
  static readonly DEFAULT_SLIDE_SPPED_RATIO = 1;
  static readonly CENTER_CREATE = 'CENTER_CREATE';
  autoRollRadianSpeed = radians(RollList.DEFAULT_ROLL_ANGLE_SPEED);
  /** Rotation per dragged distance; 1 follows the finger. */
  slideSpeedRatio = RollList.DEFAULT_SLIDE_SPPED_RATIO;
  center: Component | null = null;
  private touchId: number | null = null;
  private touchStartRadian = 0;
  private touchStartCurrentRadian = 0;
  private fingerRadian = 0;
  private touchStage: Stage | null = null;

  constructor() {
    super();
    this.useVirtualLayout = false;
    this.layout = new RollLayout();
    this.addEventListener(TouchEvent.BEGIN, this.onToucheBegin, this);
  }

  private get ring(): RollLayout {
    return this.layout as RollLayout;
  }

  /** Degrees a second. */
  get autoRollAngleSpeed(): number {
    return (this.autoRollRadianSpeed * 180) / Math.PI;
  }

  set autoRollAngleSpeed(value: number) {
    this.autoRollRadianSpeed = radians(value);
  }

  get centerSkinName(): string {
    return this.center?.skinName ?? '';
  }

  /** Shows a component with this skin in the centre of the ring. */
  set centerSkinName(skin: string) {
    this.center ??= this.addChild(new Component());
    this.ring.centerComponent = this.center;
    this.center.skinName = skin;
    this.dispatchEventWith(RollList.CENTER_CREATE);
  }

  override onEnter(): void {
    super.onEnter();
    frame.start(this.update, this);
  }

  override onExit(): void {
    super.onExit();
    frame.stop(this.update, this);
    this.letGo();
  }

  update(): undefined {
    if (this.touchId === null) this.ring.currentRadian += (this.autoRollRadianSpeed * frame.step) / 1000;
    else
      this.ring.currentRadian =
        this.touchStartCurrentRadian + (this.fingerRadian - this.touchStartRadian) * this.slideSpeedRatio;
  }

  private angleOf({ stageX, stageY }: TouchEvent): number {
    const middle = this.localToGlobal(this.width / 2, this.height / 2);
    return Math.atan2(stageY - middle.y, stageX - middle.x);
  }

  /** Ignore further fingers. */
  onToucheBegin(event: TouchEvent): void {
    if (this.touchId !== null) return;
    this.touchId = event.touchPointID;
    this.touchStartCurrentRadian = this.ring.currentRadian;
    this.touchStartRadian = this.fingerRadian = this.angleOf(event);
    this.touchStage = this.stage;
    this.touchStage?.addEventListener(TouchEvent.MOVE, this.onTouchMove, this);
    for (const type of [TouchEvent.END, TouchEvent.CANCEL])
      this.touchStage?.addEventListener(type, this.onTouchEnd, this);
  }

  private onTouchMove(event: TouchEvent): void {
    if (event.touchPointID === this.touchId) this.fingerRadian = this.angleOf(event);
  }

  private onTouchEnd(event: TouchEvent): void {
    if (event.touchPointID === this.touchId) this.letGo();
  }

  private letGo(): void {
    this.touchId = null;
    this.touchStage?.removeEventListener(TouchEvent.MOVE, this.onTouchMove, this);
    for (const type of [TouchEvent.END, TouchEvent.CANCEL])
      this.touchStage?.removeEventListener(type, this.onTouchEnd, this);
    this.touchStage = null;
  }
}
