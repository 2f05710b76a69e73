import { say } from '../../core/text/say';
import { text, tip, type Wording } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView, type ViewClass } from '../../core/view/BaseView';
import { Component, ItemTapEvent, parseMarkup } from '../../engine';
import { PopupScrollList2 } from '../../ui/popups';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import type { Stack } from '../../ui/rows';
import type { TileLook } from '../../ui/tiles';

/** Objects that can be dismantled, and the materials gained. */
export interface Decompose<Item> {
  items(): readonly Item[];
  keyOf(item: Item): number;
  look(item: Item): TileLook;
  qualityOf(item: Item): number;
  /** Buttons that select everything up to a quality, with their own captions. */
  upTo: readonly { quality: number; text: Wording }[];
  /** Index of the button that is active when the window opens. Without it, nothing is selected. */
  first?: number;
  /** Skips an item in the quick selection. It can still be selected by hand. */
  isSpared?(item: Item): boolean;
  /** The text id of the reason why an item cannot be selected, for example because a preset uses it. */
  refusal?(item: Item): number | undefined;
  returns(chosen: readonly Item[]): readonly Stack[];
  send(chosen: readonly Item[], returns: readonly Stack[]): void;
  /** The tip when nothing is chosen. */
  nothing?: number;
  /** What can be dismantled. Shown while there is nothing. */
  rule?: string;
  /** Text id of the help. */
  help?: number;
}

export interface DecomposeBox extends DecomposeBoxSkin {}
/** Selection of objects to dismantle, with a quick selection by quality and a preview of the materials. */
export class DecomposeBox extends Component {
  private subject: Decompose<unknown> | undefined;
  private chosen = new Set<number>();
  private quick = 0;
  /** Displayed objects, which may have changed since. */
  private shown: readonly unknown[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.itemList.addEventListener(ItemTapEvent.ITEM_TAP, this.toggle, this);
    this.quickBtn.addClickEvent(this.openChoices, this);
    this.decomposeBtn.addClickEvent(this.decompose, this);
    this.helpBtn.addClickEvent(() => {
      CommonDescPop.show({ descText: text(this.subject?.help ?? 0), bindNode: this.helpBtn });
    });
  }

  /** Resets the selection. */
  open<Item>(subject: Decompose<Item>): void {
    this.subject = subject as Decompose<unknown>;
    this.chosen.clear();
    this.quick = 0;
    this.showQuick();
    this.helpBtn.visible = !!subject.help;
    if (subject.first === undefined) this.refresh();
    else this.chooseUpTo(subject.first);
  }

  /** Updates the list. Items that no longer exist are deselected. */
  refresh(): void {
    const { subject, chosen } = this;
    if (!subject) return;
    const items = subject.items();
    this.shown = items;
    const there = new Set(items.map(subject.keyOf));
    const gone = [...chosen].filter((key) => !there.has(key));
    for (const key of gone) chosen.delete(key);
    this.itemList.updateData(items.map((item) => ({ ...subject.look(item), chosen: chosen.has(subject.keyOf(item)) })));
    if (gone.length) this.itemList.moveToIndex(0);
    this.emptyGroup.text = subject.rule ?? say('没有可以分解的');
    Util.setIncludeInLayoutVisible(this.emptyGroup, !items.length);
    this.quickBtn.visible = items.length > 0 && subject.upTo.length > 0;
    const returns = this.items.length ? subject.returns(this.items) : [];
    this.returnList.updateData([...returns]);
    this.hintLab.visible = !this.items.length;
    Util.setGray(this.decomposeBtn, !this.items.length);
  }

  private get items(): unknown[] {
    const { subject, chosen } = this;
    return subject?.items().filter((item) => chosen.has(subject.keyOf(item))) ?? [];
  }

  private toggle({ itemIndex }: ItemTapEvent): void {
    const { subject, chosen } = this;
    const item = this.shown[itemIndex];
    const key = subject!.keyOf(item);
    const refusal = subject!.refusal?.(item);
    if (refusal !== undefined) tip(refusal);
    else if (!chosen.delete(key)) chosen.add(key);
    this.refresh();
  }

  private showQuick(): void {
    this.quickBtn.labelDisplay!.textFlow = parseMarkup(BaseView.parseName(this.subject!.upTo[this.quick]?.text));
  }

  private openChoices(): void {
    const entries = this.subject!.upTo.map(({ text }) => ({ textFlow: parseMarkup(BaseView.parseName(text)) }));
    openDropDown(this.quickBtn, {
      list: new PopupScrollList2(),
      host: this,
      entries,
      selected: this.quick,
      choose: (index) => this.chooseUpTo(index),
      up: true,
    });
  }

  /** Selects everything up to a quality, and nothing else. */
  private chooseUpTo(index: number): void {
    const { items, keyOf, qualityOf, refusal, isSpared, upTo } = this.subject!;
    const { quality } = upTo[index];
    const isMeant = (item: unknown) => qualityOf(item) <= quality && refusal?.(item) === undefined && !isSpared?.(item);
    this.quick = index;
    this.showQuick();
    this.chosen = new Set(items().filter(isMeant).map(keyOf));
    this.refresh();
  }

  private decompose(): void {
    const { subject, items } = this;
    if (items.length) subject!.send(items, subject!.returns(items));
    else if (subject!.nothing) tip(subject!.nothing);
  }
}

export interface DecomposePanel extends DecomposePanelSkin {}
/** Base of dismantling windows, with `NAME` as the title. Reloads the list after `events`. */
export abstract class DecomposePanel<Item = unknown> extends BaseEuiView {
  protected events: readonly string[] = [];

  protected abstract decompose(): Decompose<Item>;

  protected override OnOpen(): void {
    const { NAME } = this.constructor as ViewClass;
    this.popAniTarget = this.commonWin;
    if (NAME) this.commonWin.Title = BaseView.parseName(NAME);
    this.box.open(this.decompose());
    for (const event of this.events) this.observe(event, () => this.box.refresh());
  }

  protected override playerChanged(): void {
    this.box.refresh();
  }
}
