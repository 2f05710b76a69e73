import type { XY } from '../../core/random/MathUtils';
import { type Container, Group } from '../../engine';
import { SpineHelper } from '../../ui/spine';

/** Plays an effect once, at an index of its parent, and takes it away. */
function playOnce(parent: Container, index: number, file: string): Promise<void> {
  const effect = SpineHelper.createAsyncSpine(file);
  if (!effect) return Promise.resolve();
  parent.addChildAt(effect, index);
  return effect
    .setAnimation(0, 'a_1', false)
    .waitPlayEnd()
    .then(() => {
      effect.removeFromParent();
    });
}

/** Light around somebody who comes. */
export function showEntrance(who: Container): void {
  void playOnce(who, 0, 'sp_ui_ruchang_2');
  void playOnce(who, who.numChildren, 'sp_ui_ruchang_1');
}

/** And where somebody has gone. */
export function showExit(ground: Container, { x, y }: XY): void {
  const place = Object.assign(new Group(), { x, y });
  ground.addChild(place);
  const ends = ['sp_ui_chuchang_2', 'sp_ui_chuchang_1'].map((file) => playOnce(place, place.numChildren, file));
  void Promise.all(ends).then(() => place.removeFromParent());
}
