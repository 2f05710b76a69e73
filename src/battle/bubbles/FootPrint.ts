/*
 * Plays a footprint that grows while it fades in and out, then hands the object to the pool. Since
 * a pooled object can be used again, Play sets the figure, position, scale and opacity anew.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ObjectPool } from '../../core/pool/ObjectPool';
import type { XY } from '../../core/random/MathUtils';
import { Component, Tween } from '../../engine';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/bubbles/FootPrint': {
      AppearanceConfig?: Record<number, { appearance?: string }>;
    };
  }
}

/**
 * Milliseconds per frame at 60 frames a second, so durations can be given in frames: 30 * FRAME is
 * 500 ms.
 */
const FRAME = 1000 / 60;
const LARGEST = 1.5;

export interface FootPrint extends FootPrintSkin {}
/** A footprint of a running character. */
export class FootPrint extends Component {
  override touchEnabled = false;

  Play(appearance: number, { x, y }: XY, mirrored = false, size = 1): void {
    const { AppearanceConfig } = GameModules.Config;
    this.spEff.res = AppearanceConfig?.[appearance]?.appearance ?? '';
    this.spEff.setAnimation(0, 'a_1', true);
    // Mirroring is applied to the inner figure, because the scale of the footprint itself is
    // animated from 0 to LARGEST.
    this.spEff.scaleX = mirrored ? -size : size;
    this.spEff.scaleY = size;
    Object.assign(this, { x, y, alpha: 0, scaleX: 0, scaleY: 0 });
    Tween.removeTweens(this);
    Tween.get(this)
      .to({ alpha: 1 }, 30 * FRAME)
      .to({ alpha: 0 }, 30 * FRAME)
      .call(this.vanish, this);
    // Runs beside the fade: twice 500 ms of fading matches 1000 ms of growth.
    Tween.get(this).to({ scaleX: LARGEST, scaleY: LARGEST }, 60 * FRAME);
  }

  private vanish(): void {
    Tween.removeTweens(this);
    this.removeFromParent();
    // From here on the object belongs to the pool, so callers must not keep using it.
    ObjectPool.push(this);
  }
}
