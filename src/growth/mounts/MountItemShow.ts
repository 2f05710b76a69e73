import { GameModules } from '../../core/modules/GameModules';
import { Group } from '../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../ui/spine';
import { StarRow } from '../../ui/values/StarRow';

/** The layers of a mount from back to front: the bit that says whether it exists, and the end of its file name. */
const LAYERS = [
  [8, '_b'],
  [1, ''],
  [2, '_m'],
  [4, '_f'],
] as const;
const BELOW = 34;

/** A floating mount with its stars below. */
export class MountItemShow extends Group {
  private listSpPart: SkeletonAnimation[] = [];
  private readonly stars = new StarRow();
  private shown = '';

  constructor() {
    super();
    this.width = this.height = 0;
    Object.assign(this.stars, { starSize: 34, horizontalCenter: 0, y: BELOW });
    this.addChild(this.stars);
  }

  SetMountData(id: number, star = 0, showStars = true): void {
    this.stars.star = star;
    this.stars.visible = showStars;
    const { appearance = '', extraRes = 0 } = GameModules.Config.AppearanceConfig?.[id] ?? {};
    const files = LAYERS.flatMap(([bit, end]) => (appearance && (extraRes || 1) & bit ? [appearance + end] : []));
    if (files.join() === this.shown) return;
    this.shown = files.join();
    for (const part of this.listSpPart) part.removeFromParent();
    this.listSpPart = files.flatMap((file) => SpineHelper.createAsyncSpine(file) ?? []);
    for (const [i, part] of this.listSpPart.entries()) {
      this.addChildAt(part, i);
      part.setAnimation(0, 'm_stand_1', true);
    }
  }
}
