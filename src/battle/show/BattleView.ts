import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { type DisplayObject, Ease, Event, frame, Group, Image, Rect, Tween } from '../../engine';
import { BattleCtrl } from '../fight/BattleCtrl';
import { BloodView } from './BloodView';

/** The layers of a fight, from the ground up. */
export enum BattleLayerName {
  bottomEffEffLayer = 'bottomEffEffLayer',
  entityLayer = 'entityLayer',
  bloodLineLayer = 'bloodLineLayer',
  FlyEffLayer = 'FlyEffLayer',
  middleEffLayer = 'middleEffLayer',
  petLayer = 'petLayer',
  topEffLayer = 'topEffLayer',
}

const SORT_PERIOD = 500;
/** Vertical offset of the field from the centre in px. */
const RAISED = 80;
const DARK = 0.7;
/** Width and height of the dark area in px. It covers the largest screen, also while the camera shakes. */
const DARK_SIZE = 3000;
const WIDTH = 720;
const HEIGHT = 1280;
/** Zoom of normal fights, of fights in front of a map, and during a hard hit. */
const NEAR = 1.12;
const FAR = 0.84;
const NEARER = 1.07;

/** Display of a fight: background, fighters, effects and numbers. */
export class BattleView extends Group {
  override touchEnabled = false;
  override touchChildren = false;
  /** Zooms at hard hits. Its origin is the centre of the screen. */
  private readonly lens = Object.assign(new Group(), { horizontalCenter: 0, verticalCenter: 0, width: 0, height: 0 });
  /** Contains everything visible, and shakes. A separate object, because a shake ends all other animations. */
  readonly camera = new Group();
  private readonly ground: Image;
  private readonly dark = new Rect();
  private readonly layers = new Map<string, Group>();
  readonly blood = new BloodView((x, width) => this.inView(x, width));
  private sortsAt = 0;
  private readonly near: number;

  /** `isFar` shows more of the field, for fights in front of a map. */
  constructor(ground: string, isFar = !ground) {
    super();
    this.name = 'battleView';
    Object.assign(this, { left: 0, right: 0, top: 0, bottom: 0 });
    this.ground = new Image(ground);
    Object.assign(this.ground, { horizontalCenter: 0, verticalCenter: -RAISED });
    Object.assign(this.dark, { fillColor: 0x0b1416, alpha: 0, visible: false });
    Object.assign(this.dark, { width: DARK_SIZE, height: DARK_SIZE, includeInLayout: false });
    Object.assign(this.camera, { width: WIDTH, height: HEIGHT, anchorOffsetX: WIDTH / 2, anchorOffsetY: HEIGHT / 2 });
    this.near = isFar ? FAR : NEAR;
    this.camera.scaleX = this.camera.scaleY = this.near;
    this.addChild(this.lens);
    this.lens.addChild(this.camera);
    this.camera.addChild(this.ground);
    for (const name of Object.values(BattleLayerName)) {
      const layer = Object.assign(new Group(), { name });
      this.layers.set(name, layer);
      this.camera.addChild(layer);
    }
    this.camera.addChild(this.blood);
    this.addEventListener(Event.REMOVED_FROM_STAGE, () => frame.stop(this.sort, this), this);
  }

  /** Centres a horizontal position. */
  lookAt(x: number): void {
    this.camera.anchorOffsetX = x;
    this.ground.horizontalCenter = x - WIDTH / 2;
  }

  /** The nearest position at which an object of this width is completely visible. */
  private inView(x: number, width: number): number {
    const { anchorOffsetX: middle } = this.camera;
    const most = (WIDTH / this.near - width) / 2;
    return Math.min(middle + most, Math.max(middle - most, x));
  }

  getLayerByName(name: string): Group {
    return this.layers.get(name) ?? this.entityLayer;
  }

  get entityLayer(): Group {
    return this.layers.get(BattleLayerName.entityLayer)!;
  }

  AddDisplayObject(object: DisplayObject, layer: string): void {
    this.getLayerByName(layer).addChild(object);
    this.UpdateSort();
  }

  /** Updates the drawing order by y, immediately or together with other changes. */
  UpdateSort(isNow = false): void {
    if (isNow) this.UpdateIndex();
    else if (!this.sortsAt) {
      this.sortsAt = frame.now() + SORT_PERIOD;
      frame.start(this.sort, this);
    }
  }

  private sort(now: number): void {
    if (now >= this.sortsAt) this.UpdateIndex();
  }

  private UpdateIndex(): void {
    this.sortsAt = 0;
    frame.stop(this.sort, this);
    const { entityLayer } = this;
    const order = [...entityLayer.children].sort((a, b) =>
      Math.abs(a.y - b.y) > 0.5 ? a.y - b.y : a.hashCode - b.hashCode,
    );
    for (const [i, object] of order.entries())
      if (entityLayer.children[i] !== object) entityLayer.setChildIndex(object, i);
  }

  /** Darkens everything except one fighter. */
  darken(fighter: DisplayObject): void {
    const layer = fighter.parent as Group;
    const { anchorOffsetX, anchorOffsetY } = this.camera;
    layer.addChild(Object.assign(this.dark, { x: anchorOffsetX - DARK_SIZE / 2, y: anchorOffsetY - DARK_SIZE / 2 }));
    layer.addChild(fighter);
    this.dark.visible = true;
    Tween.get(this.dark, { override: true }).to({ alpha: DARK }, 120, Ease.sineOut);
  }

  lighten(): void {
    Tween.get(this.dark, { override: true })
      .to({ alpha: 0 }, 200, Ease.sineOut)
      .call(() => this.dark.removeFromParent());
  }

  /** Zooms in and shakes briefly at a hard hit. */
  jolt(): void {
    Tween.get(this.lens, { override: true })
      .set({ scaleX: NEARER, scaleY: NEARER })
      .to({ scaleX: 1, scaleY: 1 }, BattleCtrl.getBattleTimeByFrame(8), Ease.cubicOut);
    DisplayUtils.shakeIt3(this.camera, 1);
  }

  Clear(): void {
    frame.stop(this.sort, this);
    for (const part of [this.dark, this.lens, this.camera]) Tween.removeTweens(part);
    this.blood.Clear();
    this.removeFromParent();
  }
}
