/*
 * Shows the boss's remaining health within the current level and lets chests fly from him to the
 * box for each level passed. The main bar jumps to a new value while the trail is left to follow
 * it. Each arriving flight makes the box bounce.
 */
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { Component, Ease, type Image, Tween } from '../../../engine';
import type { Fighter } from '../Fighter';
import type { GearState } from '../kinds/gears';

const CHEST = 'item_chest_gold';
const BUMP = 200;
const MOST_CHESTS = 5;
/** Colours of the bar, alternating by level. */
const FILLS = ['bar_red_png', 'bar_blue_png', 'bar_jade_png'];
/**
 * The colours repeat after three levels: 4 gives index 1, and the bar behind it, for 5, gives
 * index 2.
 */
const fillOf = (gear: number): string => FILLS[gear % FILLS.length];

export interface BossGearBar extends BossGearBarSkin {}
/** Progress to the boss's next damage level, with the reward chests. */
export class BossGearBar extends Component {
  protected override createChildren(): void {
    super.createChildren();
    this.trail.labelFunction = () => '';
    // Rounded up, so 1 of 1000 still shows 1% instead of 0%.
    this.bar.labelFunction = (value, most) => `${Math.ceil((value / most) * 100)}%`;
    this.bar.slideDuration = 0;
  }

  setData({ gears, surplusHp, maxHp, passed, isLast }: GearState, boss: Fighter): void {
    const { bar, trail } = this;
    this.visible = true;
    this.gearLabel.text = `×${gears}`;
    (bar.thumb as Image).source = fillOf(gears);
    this.next.source = fillOf(gears + 1);
    this.next.visible = !isLast;
    bar.maximum = trail.maximum = maxHp;
    // A passed level means a new bar, so the trail restarts from full instead of from the old
    // level's remainder.
    if (passed.length) trail.setValueNow(maxHp);
    bar.value = trail.value = surplusHp;
    for (const { rewards = [] } of passed)
      for (const { count } of rewards)
        FlyIconAnimHelper.onePosToOtherPos(
          boss,
          this.boxIcon,
          { iconName: CHEST, num: count, stack: Math.min(MOST_CHESTS, count), width: 80, height: 63 },
          () => this.bump(),
        );
  }

  private bump(): void {
    Tween.get(this.boxIcon, { override: true })
      .set({ scaleX: 1.2, scaleY: 1.2 })
      .to({ scaleX: 1, scaleY: 1 }, BUMP, Ease.backOut);
  }
}
