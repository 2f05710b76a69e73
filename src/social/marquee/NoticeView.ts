/*
 * Queues short texts and shows them one at a time in two independent strips, one for scrolling
 * texts and one for texts that stand still. A strip owns the queue, the label and the visibility
 * of its group, while the view supplies a function that builds the tween for a label. The end of
 * that tween starts the next text, so the function must return a tween that finishes.
 */
import { GameModules } from '../../core/modules/GameModules';
import { Component, Ease, type Group, Label, Tween } from '../../engine';

const STYLE = { size: 24, textColor: 0xff8534, wordWrap: false };
const MS_PER_PX = 25;
const [LINE_Y, BELOW, ABOVE] = [8, 40, -40];
const MARGIN = 30;

/** Shows texts one after another in a strip, which is hidden when there are none. */
class Strip {
  private readonly waiting: string[] = [];
  /**
   * Labels that have left the strip. As one text is shown at a time, a single label is enough for
   * the whole queue.
   */
  private readonly spare: Label[] = [];
  private isBusy = false;

  constructor(
    private readonly group: Group,
    private readonly move: (label: Label, width: number) => Tween,
  ) {}

  add(words: string): void {
    this.waiting.push(words);
    if (!this.isBusy) this.next();
  }

  private next(): void {
    const words = this.waiting.shift();
    // One comparison sets both flags: the strip is busy and visible exactly while it has a text to
    // show.
    this.isBusy = this.group.visible = words !== undefined;
    if (words === undefined) return;
    const label = this.spare.pop() ?? Object.assign(new Label(), STYLE);
    label.text = words;
    this.group.addChild(label);
    // The layout is brought up to date now because the movement depends on the label's width for
    // the new text.
    label.validateNow();
    this.move(label, GameModules.StageUtils.GetWidth()).call(() => {
      label.removeFromParent();
      this.spare.push(label);
      this.next();
    });
  }
}

export interface NoticeView extends NoticeViewSkin {}
/** Two strips near the top of the screen that ignore touches. */
export class NoticeView extends Component {
  private readonly running: Strip;
  private readonly standing: Strip;

  constructor() {
    super();
    this.percentWidth = this.percentHeight = 100;
    this.running = new Strip(this.frame, (label, width) => {
      Object.assign(label, { x: width, y: LINE_Y });
      // At 25 ms per px, a label of 280 px in a width of 720 travels 1000 px in 25 seconds.
      return Tween.get(label, { override: true }).to({ x: -label.width }, MS_PER_PX * (width + label.width));
    });
    this.standing = new Strip(this.staticFrame, (label, width) => {
      // Half the distance that a long text has to scroll, or 0 if it fits. With a width of 720 and
      // a label of 890, `over` is 100 and `middle` is -85: the text starts at x = 15 and ends at x
      // = -185, which leaves 15 px free at either end in turn.
      const over = Math.max(0, Math.floor((label.width - (width - MARGIN)) / 2));
      const middle = (width - label.width) / 2;
      Object.assign(label, { x: middle + over, y: BELOW });
      const tween = Tween.get(label, { override: true }).to({ y: LINE_Y }, 250, Ease.sineOut);
      if (over)
        tween
          .wait(1500)
          .to({ x: middle - over }, MS_PER_PX * 2 * over)
          .wait(2500);
      else tween.wait(5000);
      // Both branches extend the same tween, so the exit follows either of them. A text that fits
      // takes 250 + 5000 + 180 = 5430 ms in total.
      return tween.to({ y: ABOVE }, 180);
    });
  }

  ShowNotice(words: string): void {
    this.running.add(words);
  }

  ShowStaticNotice(words: string): void {
    this.standing.add(words);
  }
}
