/*
 * Shows a looping flame at half size with a number over it, which the owner refreshes through
 * `setCount`.
 */
import { BitmapLabel, Group } from '../../engine';
import { SpineHelper } from '../../ui/spine';

const FIRE = 'sp_skill_buff_156202_b';

/** The fires that a fighter has collected and can throw. */
export class FireCount extends Group {
  private readonly label = new BitmapLabel('', 'font_battle_baoji_fnt');

  constructor() {
    super();
    const fire = SpineHelper.createAsyncSpine(FIRE);
    if (fire) {
      fire.scaleX = fire.scaleY = 0.5;
      this.addChild(fire);
      fire.setAnimation(0, 'a_1', true);
    }
    this.addChild(this.label);
    this.label.setPosition({ x: 14, y: -6 });
    this.label.scaleX = this.label.scaleY = 0.6;
  }

  setCount(count: number): void {
    // Only stacks get a number: 3 reads "3", while 1 or 0 clears the text and leaves the flame
    // burning.
    this.label.text = count > 1 ? String(count) : '';
  }
}
