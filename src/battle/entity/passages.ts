/*
 * Plays short effects when a character arrives or departs. Both go through playOnce, which adds an
 * effect to a parent, waits for its animation to end and takes it out again; showEntrance and
 * showExit return without waiting for that.
 */
import type { XY } from '../../core/random/MathUtils';
import { type Container, Group } from '../../engine';
import { SpineHelper } from '../../ui/spine';

interface How {
  animation?: string;
  scale?: number;
  index?: number;
  place?: XY;
}

/** Plays an effect once and removes it. */
export async function playOnce(parent: Container, file: string, how: How = {}): Promise<void> {
  const { animation = 'a_1', scale = 1, index = parent.numChildren, place = { x: 0, y: 0 } } = how;
  const effect = SpineHelper.createAsyncSpine(file);
  if (!effect) return;
  Object.assign(effect, { ...place, scaleX: scale, scaleY: scale, touchEnabled: false });
  parent.addChildAt(effect, index);
  await effect.setAnimation(0, animation, false).waitPlayEnd();
  effect.removeFromParent();
}

/** Plays the effect of an arriving character. */
export function showEntrance(who: Container): void {
  // Index 0 puts this effect behind the character's other children; the next one goes on top.
  void playOnce(who, 'sp_ui_ruchang_2', { index: 0 });
  void playOnce(who, 'sp_ui_ruchang_1');
}

/** Plays the effect of a departing character. */
export function showExit(ground: Container, { x, y }: XY): void {
  const place = Object.assign(new Group(), { x, y });
  ground.addChild(place);
  const ends = ['sp_ui_chuchang_2', 'sp_ui_chuchang_1'].map((file) => playOnce(place, file));
  // The holder stays until both effects have ended, since removing it earlier would cut off the
  // longer one.
  void Promise.all(ends).then(() => place.removeFromParent());
}
