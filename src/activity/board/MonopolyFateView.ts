/*
 * Presents a fate card that has already been drawn, and asks the server to apply it once the
 * player agrees. OnOpen receives the positive fate number in `type` and lets the cards arrive, and
 * a tap runs choose(), which turns over the first card with the row of that number. confirm() then
 * sends the step and closes the window. `type` and `isChosen` are set anew at each opening, so one
 * window can serve several cards.
 */
import { chain, type Movement, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { Ease } from '../../engine';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityMonopolyData } from './ActivityMonopolyData';
import type { MonopolyFateItem } from './MonopolyFateItem';
import { BOARD, Step } from './rows';

const { cubicOut } = Ease;
const titleComes: Movement[] = [
  [0, scale(0.5)],
  [3, scale(1.11), cubicOut],
  [5, scale(0.93), cubicOut],
  [6, scale(1)],
];
const buttonComes: Movement[] = [
  [1, scale(0.22), cubicOut],
  [3, scale(1.1), cubicOut],
  [3, scale(0.94), cubicOut],
  [4, scale(1)],
];
/** Delay between two cards in frames. */
const DELAY = 4;

export interface MonopolyFateView extends MonopolyFateViewSkin {}
/** Three face-down cards. The server has already drawn one; a tap reveals it. */
export class MonopolyFateView extends eventWindow<ActivityMonopolyData>({ type: BOARD, guard: Guard.Quiet }) {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private type = 0;
  private isChosen = false;

  protected override initUI(): void {
    for (const card of this.cards) this._AddClick(card, () => void this.choose(card));
    this._AddClick(this.sureBtn, this.confirm);
  }

  private get cards(): MonopolyFateItem[] {
    return [this.item1, this.item2, this.item3];
  }

  protected override OnOpen(id = 0, type = 0): void {
    this.type = type;
    this.isChosen = false;
    super.OnOpen(id, type);
    this.sureBtn.visible = false;
    this.maskGr.visible = true;
    chain(this.titleImg, titleComes);
    // The cards start 0, 4 and 8 frames after opening. Only the third gets a callback, and this is
    // what removes the mask.
    for (const [i, card] of this.cards.entries())
      card.arrive(i * DELAY, i < 2 ? undefined : () => Object.assign(this.maskGr, { visible: false }));
  }

  protected draw(data: ActivityMonopolyData): void {
    const theme = data.getThemeSuffix();
    this.titleImg.source = `xgtb_txt_qingxuanze${theme}`;
    for (const card of this.cards) card.setTheme(theme);
  }

  /** The first card replaces the tapped one during the animation to the centre. */
  private async choose(card: MonopolyFateItem): Promise<void> {
    // A second tap, on this or another card, must not restart the reveal while the first one is
    // running.
    if (this.isChosen) return;
    this.isChosen = true;
    const { item1 } = this;
    // Read before the animation starts, because the first movement overwrites item1.x with the
    // position of the tapped card.
    const middle = item1.x;
    this.item2.visible = this.item3.visible = false;
    chain(this.titleImg, [[15, { alpha: 0 }]]);
    const row = GameModules.Config.Activity21BuildConfig?.[this.activity?.id ?? 0]?.[this.type];
    if (row) {
      chain(item1, [
        [0, { x: card.x }],
        [9, { x: middle }, cubicOut],
      ]);
      item1.fill(row);
      await item1.turnOver();
    }
    // The button appears even without a config row, as the player could not go on otherwise.
    this.sureBtn.visible = true;
    if (row) chain(this.sureBtn, buttonComes);
  }

  /** Keep the board blocked until the server has replied, since the card must be applied first. */
  private confirm(): void {
    // Used for success and failure alike. After a failure the fate stays negative in the event
    // data, so the next tap on a die in the main window opens the card again.
    const close = (): void => this.CloseSelf();
    this.operate(Step.Fate, 0, 0, close, close);
  }
}
