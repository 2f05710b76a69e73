/*
 * Shows an emoji as a picture or an animated figure: it pops in, performs, pops out, hides and
 * then reports to the caller. Each stage starts the next through a callback or promise. Clear
 * interrupts this by stopping the tweens and raising `turn`, so `done` runs only for an emoji that
 * got to its end.
 */
import { GlobalConfig } from '../../core/config/GlobalConfig';
import type { Rows } from '../../core/config/rows';
import { Component, type DisplayObject, resources, Tween } from '../../engine';
import { SpineHelper } from '../../ui/spine';
import { popIn, popOut, wobble } from './bounce';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/bubbles': {
      /** Animated figure, shown instead of the picture. */
      EmojiConfig: Rows<{ icon: string; spineRes?: string }>;
    };
  }
}

type Play = (target: DisplayObject, callback?: () => void) => void;

/**
 * Binds a variant number, counted from 0, so that the wobbles have the same signature as the
 * animations for appearing and leaving.
 */
const wobbles =
  (kind: number): Play =>
  (target, callback) =>
    wobble(target, kind, callback);

export interface EmojiBubble extends EmojiBubbleSkin {}
/** Emoji bubble of a character on a map. */
export class EmojiBubble extends Component {
  /** The callback runs as soon as it is there. */
  static readonly PlayEmojiAnimIn: Play = (target, callback) => void popIn(target, callback);
  static readonly PlayEmojiAnimOut: Play = (target, callback) =>
    void popOut(Tween.get(target)).call(() => callback?.());
  static readonly PlayEmojiAnim1 = wobbles(0);
  static readonly PlayEmojiAnim2 = wobbles(1);
  static readonly PlayEmojiAnim3 = wobbles(2);
  static readonly PlayEmojiAnim4 = wobbles(3);
  static readonly PlayEmojiAnim5 = wobbles(4);
  static readonly PlayEmojiAnim6 = wobbles(5);

  override touchEnabled = false;
  /** Incremented at each new emoji, so that callbacks of an interrupted one are ignored. */
  private turn = 0;

  ShowEmoji(id: number, done?: () => void): void {
    // Raises `turn` before it is copied below, so the copy belongs to this emoji. An unknown id
    // therefore still hides the previous emoji, but `done` is not called for it.
    this.Clear();
    const row = GlobalConfig.ins.EmojiConfig?.[id];
    if (!row) return;
    const { turn } = this;
    const leave = () => {
      if (turn !== this.turn) return;
      EmojiBubble.PlayEmojiAnimOut(this.groupAll, () => {
        this.Clear();
        done?.();
      });
    };
    this.groupAll.visible = true;
    // Without the figure's file the picture is used, even if the row names a figure.
    const moves = !!row.spineRes && resources.has(`${row.spineRes}_png`);
    this.imgEmoji.visible = !moves;
    this.imgEmoji.source = moves ? '' : row.icon;
    EmojiBubble.PlayEmojiAnimIn(this.groupAll, () => {
      // A figure that cannot be created ends `perform` at once, and the bubble leaves without a
      // performance.
      if (moves) void this.perform(row.spineRes!).then(leave);
      else this.PlayNormalAnim(id, leave);
    });
  }

  /** Plays the animation for a picture. */
  private PlayNormalAnim(id: number, done: () => void): void {
    // The id itself selects the variant, wrapped by the number of variants: id 7 gives 7 % 6 = 1,
    // the motion of PlayEmojiAnim2.
    wobble(this.groupEmoji, id, done);
  }

  private async perform(name: string): Promise<void> {
    const figure = SpineHelper.createAsyncSpine(name);
    if (!figure) return;
    this.spEmoji.addChild(figure);
    // Plays the animation twice. Clear detaches the figure, so the test of its parent prevents a
    // second round for an interrupted emoji.
    for (let i = 0; i < 2 && figure.parent; i++) await figure.setAnimation(0, 'a_1', false)?.waitPlayEnd();
  }

  Clear(): void {
    this.turn++;
    // Appearing and leaving move `groupAll` while the wobble moves `groupEmoji`, so both need
    // stopping.
    for (const part of [this.groupAll, this.groupEmoji]) Tween.removeTweens(part);
    this.spEmoji.removeChildren();
    this.groupAll.visible = false;
  }
}
