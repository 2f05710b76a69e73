/*
 * Shows floating battle texts and recycles their display objects. The manager takes a label from
 * the pool, Init overwrites what the previous use left behind, and the animator picks a movement
 * by the label's type. When the tween has ended, the label leaves the layer and returns to the
 * pool. Init must run before the animation starts, because the movements take the label's current
 * position and scale as their base.
 */
import { ObjectPool } from '../../../core/pool/ObjectPool';
import { StageUtils } from '../../../core/stage/StageUtils';
import { BitmapLabel, Container, Ease, Event, type Group, Image, Tween } from '../../../engine';
import { LabelType } from '../constants';

const FRAME = 1000 / 30;

/** Type of floating text → picture or font. */
export const FloatTextConfig: Record<number, { image?: string; font?: string }> = {
  [LabelType.Hurt]: { font: 'font_battle_pugong_fnt' },
  [LabelType.CritHurt]: { font: 'font_battle_baoji_fnt' },
  [LabelType.Cure]: { font: 'font_battle_huifu_fnt' },
  [LabelType.Miss]: { image: 'doubleTower_txt_miss' },
};

/** A floating number or word above an entity. */
export class DoubleTowerFloatLabel extends Container {
  private readonly _suffixlab = new BitmapLabel();
  private readonly _prefixImg = new Image();
  private kind = 0;

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    this.addChild(this._suffixlab);
    this.addChild(this._prefixImg);
    this._prefixImg.addEventListener(
      Event.COMPLETE,
      () => {
        this._prefixImg.x = -this._prefixImg.width / 2;
      },
      this,
    );
  }

  get type(): number {
    return this.kind;
  }

  Init(text: string, kind: number, scale: number, x: number, y: number): this {
    const { image, font } = FloatTextConfig[kind] ?? {};
    if (font) this._suffixlab.font = font;
    // A kind has either a font or a picture, and the unused part is emptied, since a pooled label
    // may have shown the other one before.
    this._suffixlab.text = font ? text : '';
    this._prefixImg.source = image ?? null;
    this.kind = kind;
    // The previous animation may have left scale 0 or a low alpha. The scale must also be set
    // before FixPosX, which measures the scaled text.
    this.scaleX = this.scaleY = scale;
    this.alpha = 1;
    this.x = this.FixPosX(x);
    this.y = y;
    return this;
  }

  /** Limits the horizontal position, so that the text remains on the screen. */
  FixPosX(x: number): number {
    // A text 100 px wide at scale 0.8 has a half width of 40, so x = 10 becomes 40, and the right
    // limit is the stage width minus 40.
    const half = (this._suffixlab.width * this.scaleX) / 2;
    this._suffixlab.x = -this._suffixlab.width / 2;
    return Math.min(Math.max(x, half), StageUtils.WIDTH - half);
  }

  override get width(): number {
    return 0;
  }
}

type Travel = (tween: Tween, label: DoubleTowerFloatLabel, factor: number) => Tween;

/**
 * The start values are read once, so each step is an offset from the start and not from the step
 * before. With scaleY 1 and factor 0.35, the label rises to 28, 42 and 56 px.
 */
const CommonTween: Travel = (tween, { y, scaleY }, factor) =>
  tween
    .to({ y: y - 80 * scaleY * factor }, 100)
    .to({ y: y - 120 * scaleY * factor }, 100)
    .to({ y: y - 160 * scaleY * factor, alpha: 0.3 }, 250, Ease.sineIn);

const CritHurtTween: Travel = (tween, { y, scaleX, scaleY }, factor) => {
  const size = (share: number) => ({ scaleX: scaleX * share, scaleY: scaleY * share });
  return tween
    .to({ y: y - 100 * scaleY * factor, ...size(1.5) }, 100)
    .to(size(0.9), 200)
    .to(size(1), 200)
    .wait(100)
    .to(size(0), 350, Ease.sineIn);
};

/**
 * Unlike the other movements, the rise ignores the label's scale. The steps add up to 20 frames,
 * about 667 ms.
 */
const MissTween: Travel = (tween, { y, scaleX, scaleY }, factor) => {
  const size = (share: number) => ({ scaleX: scaleX * share, scaleY: scaleY * share });
  return tween
    .set(size(0.12))
    .to(size(1.2), 2 * FRAME)
    .to(size(1.3), 3 * FRAME)
    .to({ ...size(1), y: y - 7 * factor }, 4 * FRAME)
    .to({ y: y - 19 * factor }, 6 * FRAME)
    .to({ alpha: 0, y: y - 45 * factor }, 5 * FRAME);
};

const TRAVELS: Record<number, Travel> = { [LabelType.CritHurt]: CritHurtTween, [LabelType.Miss]: MissTween };

export const DoubleTowerFloatLabelAnimator = {
  // Types without their own entry, such as normal damage and healing, use the common movement.
  Play: (label: DoubleTowerFloatLabel, factor: number): Tween =>
    (TRAVELS[label.type] ?? CommonTween)(Tween.get(label, { override: true }), label, factor),
};

/** Shows floating texts and reuses their objects. */
export class DoubleTowerFloatLabelMgr {
  constructor(private readonly layer: Group) {}

  ShowFloatLabel(text: string, kind: number, scale: number, x: number, y: number, factor: number): void {
    const label = this.GetFromPool().Init(text, kind, scale, x, y);
    this.layer.addChild(label);
    DoubleTowerFloatLabelAnimator.Play(label, factor).call(() => {
      label.removeFromParent();
      this.RecycleIntoPool(label);
    });
  }

  GetFromPool(): DoubleTowerFloatLabel {
    return ObjectPool.pop('DoubleTowerFloatLabel');
  }
  RecycleIntoPool(label: DoubleTowerFloatLabel): void {
    ObjectPool.push(label);
  }
  clear(): void {
    ObjectPool.clearClass('DoubleTowerFloatLabel');
  }
}
