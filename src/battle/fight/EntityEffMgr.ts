import { registry } from '../../core/modules/registry';
import { type Group, Tween } from '../../engine';
import type { Fighter } from './Fighter';

/** Effects that belong to the field, not to one fighter. */
export class EntityEffMgr {
  constructor(
    private readonly layer: Group,
    private readonly speed: () => number,
  ) {}

  /** Something flies from one fighter to another. */
  fly(file: string, from: Fighter, to: Fighter, time: number, animation = 'a_1'): void {
    const effect = registry.get('SpineHelper')?.createAsyncSpine(file);
    if (!effect) return;
    const [start, end] = [from.point(), to.point()];
    Object.assign(effect, start, { rotation: (Math.atan2(end.y - start.y, end.x - start.x) * 180) / Math.PI });
    this.layer.addChild(effect);
    effect.setAnimation(0, animation, true);
    Tween.get(effect)
      .to(end, time / this.speed())
      .call(() => effect.removeFromParent());
  }
}
