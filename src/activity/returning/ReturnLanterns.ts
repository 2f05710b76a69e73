/*
 * Draws a row of lanterns on strings and lights as many as there are nights. A lantern's image
 * doubles as its state: the swing reads it to tell whether the lantern is lit. Calling light again
 * starts over from dark, and leaving the stage stops the running tweens.
 */
import { chain, scale } from '../../core/effects/chain';
import { Component, Ease, Image, Tween } from '../../engine';
import { LANTERNS, STRING_END, STRING_TOP } from './lanterns';

const [WIDTH, HIGH] = [60, 90];
/** Delay between two lanterns in frames. */
const STEP = 4;

/** A lantern for each night of absence, lit one after another. */
export class ReturnLanterns extends Component {
  /** Called with the number of the night. */
  tapped: (night: number) => void = () => {};
  private readonly lanterns: Image[] = [];

  override childrenCreated(): void {
    super.childrenCreated();
    const strings = this.addChild(new Image('return_cords'));
    Object.assign(strings, { x: -STRING_END, y: -STRING_TOP, touchEnabled: false });
    for (const [i, [x, y]] of LANTERNS.entries()) {
      const lantern = this.addChild(new Image('return_lantern_off'));
      // The anchor is the middle of the top edge, so the lantern swings from where it hangs.
      Object.assign(lantern, { x, y, width: WIDTH, height: HIGH, anchorOffsetX: WIDTH / 2, touchEnabled: true });
      lantern.addClickEvent(() => this.swing(i));
      this.lanterns.push(lantern);
    }
  }

  override onExit(): void {
    super.onExit();
    for (const lantern of this.lanterns) Tween.removeTweens(lantern);
  }

  light(nights: number): void {
    for (const [i, lantern] of this.lanterns.entries()) {
      // Drops the delayed lighting of an earlier call, which could otherwise light a lantern that
      // should now stay dark.
      Tween.removeTweens(lantern);
      lantern.source = 'return_lantern_off';
      lantern.rotation = 0;
      lantern.setScale(1);
      if (i >= nights) continue;
      // The lanterns light up after 6, 10, 14 frames and so on.
      chain(lantern, [[6 + i * STEP]]).call(() => {
        lantern.source = 'return_lantern_on';
        chain(lantern, [
          [3, scale(1.3), Ease.cubicOut],
          [5, scale(1), Ease.cubicOut],
        ]);
      });
    }
  }

  private swing(i: number): void {
    const lantern = this.lanterns[i];
    // Dark lanterns ignore taps, including those still waiting for their turn.
    if (lantern.source !== 'return_lantern_on') return;
    // The tap may come while the lantern is still enlarged from lighting up.
    lantern.setScale(1);
    chain(
      lantern,
      [14, -11, 7, -4, 0].map((rotation) => [6, { rotation }, Ease.sineInOut]),
    );
    // Nights count from 1, the lanterns from 0.
    this.tapped(i + 1);
  }
}
