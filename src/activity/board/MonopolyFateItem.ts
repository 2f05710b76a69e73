/*
 * Animates a fate card from its entrance to the reveal of its face. `fill` sets the content while
 * the face is hidden, `arrive` lets the card grow and float, and `turnOver` flips it and resolves
 * at the end of the flip.
 */
import { chain, follow, type Movement, scale } from '../../core/effects/chain';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { Component, Ease, Tween } from '../../engine';
import type { FateRow } from './rows';

const REST = 143;
const at = (y: number) => ({ y: REST + y });
const wide = (scaleX: number) => ({ scaleX });
const { cubicOut, sineOut } = Ease;

const arrives: Movement[] = [
  [0, scale(0.05)],
  [4, scale(1.05), cubicOut],
  [4, scale(0.97), cubicOut],
  [4, scale(1), cubicOut],
];
/**
 * Drifts from 143 up to 132 and back in 50 frames, so it can repeat without a jump.
 */
const floats: Movement[] = [
  [25, at(-11), sineOut],
  [25, at(0), sineOut],
];
const rises: Movement[] = [
  [9, at(-36)],
  [3, at(0)],
];
/**
 * Narrowing to 0.05 of the width imitates a card seen edge-on.
 */
const turns: Movement[] = [
  [2, wide(0.05)],
  [2, wide(1)],
  [2, wide(0.05), cubicOut],
  [6, scale(1.3), cubicOut],
  [4, scale(0.92), cubicOut],
  [4, scale(1)],
];
/** Frames until the face is visible. */
const SEEN = 7;

export interface MonopolyFateItem extends MonopolyFateItemSkin {}
/** Fate card, initially face down. */
export class MonopolyFateItem extends Component {
  setTheme(theme: string): void {
    this.backImg.source = `xgtb_bm_card_b${theme}`;
    this.paperImg.source = `xgtb_bm_card${theme}`;
  }

  fill({ icon, name, desc }: FateRow): void {
    this.frontGr.visible = false;
    this.iconImg.source = icon;
    this.nameLab.text = text(name);
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(text(desc));
  }

  /** Entrance animation after `delay` frames, followed by floating. */
  arrive(delay: number, done?: () => void): void {
    this.frontGr.visible = false;
    // The step of 0 frames hides the card at scale 0 at once, so it stays unseen during the delay.
    chain(this.mainGr, [[0, { ...at(0), ...scale(0) }], [delay], ...arrives]).call(() => {
      chain(this.mainGr, floats, true);
      done?.();
    });
  }

  turnOver(): Promise<void> {
    chain(this.mainGr, rises);
    // The card is narrowest for the second time at frame 2 + 2 + 2 = 6, so the face appears just
    // as it widens again.
    chain(this.frontGr, [[SEEN]]).call(() => {
      this.frontGr.visible = true;
    });
    return new Promise((resolve) => {
      // The rise changes only `y` and the flip only the scale, so both can act on the same group.
      follow(Tween.get(this.mainGr), turns).call(resolve);
    });
  }

  protected override detached(): void {
    super.detached();
    for (const part of [this.mainGr, this.frontGr]) Tween.removeTweens(part);
  }
}
