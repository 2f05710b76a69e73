import { tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView, type ViewClass } from '../../core/view/BaseView';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import { askInTurn } from '../../ui/popups/warn/questions';
import type { NamedTileLook } from '../../ui/tiles';

/** Options for a wish. */
export interface Wish {
  /** Selectable ids, and the current wish (0 for none). */
  all: readonly number[];
  current: number;
  look(id: number): NamedTileLook;
  /** Description of the selected one, with rich text markup. */
  describe?(id: number): string;
  /** Question before the wish is sent; empty for none. */
  question?(id: number): string;
  /** Sends the wish to the server. The window then closes. */
  send(id: number): void;
  /** Text id of the message if the wish is unchanged. Without it the window just closes. */
  same?: number;
}

export interface WishPanel extends WishPanelSkin {}
/** Base of windows in which the player selects a desired result. `NAME` is the title. */
export abstract class WishPanel<Args extends unknown[] = [quality: number]> extends BaseEuiView {
  private subject!: Wish;
  private chosen = 0;

  /** Return undefined to close the window, if there are no options. */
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
    this.sureBtn.enabled = chosen > 0;
    this.descLab.textFlow = parseMarkup((chosen > 0 && subject.describe?.(chosen)) || '');
  }

  private confirm(): void {
    const { chosen, subject } = this;
    if (chosen === subject.current) {
      if (subject.same) tip(subject.same);
      else this.CloseSelf();
      return;
    }
    const question = subject.question?.(chosen);
    askInTurn([!!question && { text: question }], () => {
      subject.send(chosen);
      this.CloseSelf();
    });
  }
}
