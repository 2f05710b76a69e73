import { tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView, type ViewClass } from '../../core/view/BaseView';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import type { NamedTileLook } from '../../ui/tiles';

/** What the player can wish for. */
export interface Wish {
  /** Ids; `current` is what he wishes for now, 0 for nothing. */
  all: readonly number[];
  current: number;
  look(id: number): NamedTileLook;
  /** What the chosen one is like, with the marks of rich text. */
  describe?(id: number): string;
  /** Tells the server. The window closes. */
  send(id: number): void;
  /** The tips when nothing is chosen, and when he wishes for that already; without the second one the window closes. */
  nothing?: number;
  same?: number;
}

export interface WishPanel extends WishPanelSkin {}
/** The player names one thing that he would like to get. `NAME` is the title. */
export abstract class WishPanel<Args extends unknown[] = [quality: number]> extends BaseEuiView {
  private subject!: Wish;
  private chosen = 0;

  /** Nothing closes the window: there is nothing to wish for. */
  protected abstract wish(...args: Args): Wish | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.sureBtn, this.confirm);
    this._AddItemClick(this.list, ({ itemIndex }: ItemTapEvent) => {
      this.chosen = this.subject.all[itemIndex];
      this.refresh();
    });
  }

  protected override OnOpen(...args: Args): void {
    const subject = this.wish(...args);
    if (!subject) {
      this.CloseSelf();
      return;
    }
    const { NAME } = this.constructor as ViewClass;
    if (NAME) this.commonWin.Title = BaseView.parseName(NAME);
    this.subject = subject;
    this.chosen = subject.current;
    this.refresh();
  }

  private refresh(): void {
    const { subject, chosen } = this;
    this.list.updateData(subject.all.map((id) => ({ ...subject.look(id), selected: id === chosen })));
    this.descLab.textFlow = parseMarkup((chosen > 0 && subject.describe?.(chosen)) || '');
  }

  private confirm(): void {
    const { chosen, subject } = this;
    const refusal = chosen > 0 ? chosen === subject.current && subject.same : subject.nothing;
    if (refusal) tip(refusal);
    if (refusal || chosen <= 0) return;
    if (chosen !== subject.current) subject.send(chosen);
    this.CloseSelf();
  }
}
