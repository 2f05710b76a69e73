/*
 * Launches coin images one after another at random points of an area and moves them along curves
 * to one target. `Play` stores both and starts a frame callback, which advances the flying coins,
 * moves landed ones to a pool for reuse, launches at most one new coin per frame and stops itself
 * after the last landing. Area and target must be in the coordinates of the `UI_Tips` layer, which
 * holds the images.
 */
import { LayerManager } from '../../core/view/LayerManager';
import { Ease, type EaseFunction, frame, Image, Tween } from '../../engine';

interface Area {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

type XY = readonly [x: number, y: number];

const POP = 600;
const between = (from: number, to: number): number => Math.floor(from + Math.random() * (to - from + 1));

/** A flying coin. */
export class GoldFlyEffItem {
  readonly mItem = new Image();
  private m_Time = 0;
  private m_Delay = 0;
  private m_Duration = 0;
  private m_Ease: EaseFunction | null = null;
  private bezier: readonly XY[] = [];

  Init(
    source: string,
    [x, y]: XY,
    [tx, ty]: XY,
    bends: XY,
    positions: XY,
    side: number,
    speed: number,
    ease: EaseFunction | null = null,
  ): void {
    const [dx, dy] = [tx - x, ty - y];
    const length = Math.hypot(dx, dy);
    // Unit vector at right angles to the path, on the side given by `side`. From [0, 0] to [300,
    // 400] with side 1 it is [0.8, -0.6], so a control point at position 0.25 with bend 100 lies
    // at [155, 40]. If start and target coincide, the division would fail, hence [0, 0].
    const [nx, ny] = length < 0.0000099 ? [0, 0] : [(side * dy) / length, (-side * dx) / length];
    const control = (i: 0 | 1): XY => [x + positions[i] * dx + bends[i] * nx, y + positions[i] * dy + bends[i] * ny];
    this.bezier = [[x, y], control(0), control(1), [tx, ty]];
    this.m_Duration = Math.ceil(length / speed);
    this.m_Ease = ease;
    this.m_Time = 0;
    // The flight waits until the jump has had its time, since both write x and y.
    this.m_Delay = POP;
    this.mItem.source = source;
    Tween.get(this.mItem, { override: true })
      .set({ scaleX: 0, scaleY: 0, x, y: y + 80 })
      .to({ scaleX: 1, scaleY: 1, x, y }, POP, Ease.elasticOut);
  }

  /** Returns false when the coin has landed. */
  Update(elapsed: number): boolean {
    this.m_Delay -= elapsed;
    if (this.m_Delay > 0) return true;
    this.m_Time += elapsed;
    // A coin that starts on its target has a duration of 0, so the divisor is at least 1.
    const linear = Math.min(1, this.m_Time / Math.max(1, this.m_Duration));
    const p = this.m_Ease?.(linear) ?? linear;
    const weights = [(1 - p) ** 3, 3 * p * (1 - p) ** 2, 3 * p ** 2 * (1 - p), p ** 3];
    this.mItem.x = this.bezier.reduce((sum, [x], i) => sum + x * weights[i], 0);
    this.mItem.y = this.bezier.reduce((sum, [, y], i) => sum + y * weights[i], 0);
    return linear < 1;
  }
}

/** A burst of coins that jump up and fly to a target. Create a new object for each burst. */
export class GoldFlyEff {
  mCount = 10;
  mMax = 10;
  mGap = 50;
  mSource = '';
  private mRect: Area = { left: 0, right: 0, top: 0, bottom: 0 };
  private target: XY = [0, 0];
  private readonly m_Pool: GoldFlyEffItem[] = [];
  private readonly m_Play: GoldFlyEffItem[] = [];
  private create = 0;
  private pCreate = Number.NEGATIVE_INFINITY;
  private play = false;

  Play(area: Area, x: number, y: number): void {
    this.mRect = area;
    this.target = [x, y];
    this.StartTween();
  }

  StartTween(): void {
    if (this.play) return;
    this.play = true;
    frame.start(this.Update, this);
  }

  StopTween(): void {
    this.play = false;
    frame.stop(this.Update, this);
  }

  Update(now: number): undefined {
    // Goes through a copy, since landed coins are removed from `m_Play` inside the loop.
    for (const coin of [...this.m_Play].reverse()) {
      if (coin.Update(frame.step)) continue;
      coin.mItem.removeFromParent();
      this.m_Play.splice(this.m_Play.indexOf(coin), 1);
      this.m_Pool.push(coin);
    }
    // The first coin needs no gap, since `pCreate` starts at minus infinity.
    if (this.create < this.mCount && this.m_Play.length < this.mMax && now - this.pCreate > this.mGap) this.launch(now);
    if (!this.m_Play.length && this.create >= this.mCount) this.StopTween();
  }

  private launch(now: number): void {
    this.create++;
    this.pCreate = now;
    const coin = this.m_Pool.pop() ?? new GoldFlyEffItem();
    const { left, right, top, bottom } = this.mRect;
    const bends: XY = [between(20, 200), between(20, 200)];
    const side = Math.random() < 0.5 ? 1 : -1;
    coin.Init(
      this.mSource,
      [between(left, right), between(top, bottom)],
      this.target,
      bends,
      [0.25, 0.55],
      side,
      1,
      Ease.sineOut,
    );
    LayerManager.UI_Tips.addChild(coin.mItem);
    this.m_Play.push(coin);
  }
}
