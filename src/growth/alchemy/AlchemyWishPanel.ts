/*
 * Asks for the quality at which an automatic run should end and hands it to the `start` function
 * given on opening. A tap on a row stores its quality in `wish` and rebuilds the list, so that
 * exactly the matching row is marked.
 */
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { type FormulaRow, outcomesOf } from './rules';

interface Wish {
  /** 0: any quality. */
  quality: number;
  /**
   * Item id of the pill; 0 in the row for any quality.
   */
  pill: number;
  isChosen: boolean;
}

export interface AlchemyWishPanel extends AlchemyWishPanelSkin {}
/** Selection of the quality at which an automatic run ends. */
export class AlchemyWishPanel extends BaseEuiView {
  private wish = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(formula: FormulaRow, start: (wish: number) => void): void {
    // Each opening begins with no wish, whatever was chosen before.
    this.wish = 0;
    this.AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      this.wish = (item as Wish).quality;
      this.showWishes(formula);
    });
    this.AddClick(this.startBtn, () => {
      this.CloseSelf();
      start(this.wish);
    });
    this.showWishes(formula);
  }

  private showWishes(formula: FormulaRow): void {
    // Drops the first outcome and puts the row with quality 0 in its place: outcomes of quality 2,
    // 3 and 4 give the rows 0, 3 and 4.
    const [, ...better] = outcomesOf(formula);
    const wishes = [[0, { id: 0 }] as const, ...better];
    this.list.updateData(
      wishes.map(([quality, { id }]): Wish => ({ quality, pill: id, isChosen: quality === this.wish })),
    );
  }
}

export interface AlchemyWishItem extends AlchemyWishItemSkin {}
export class AlchemyWishItem extends ItemRenderer<Wish> {
  protected override dataChanged(): void {
    const { quality, pill, isChosen } = this.data;
    this.currentState = isChosen ? 'chosen' : 'normal';
    this.nameLab.text = quality ? say('炼出{0}，或更好的', ResDataPath.GetItemNameById(pill)) : say('直到药材用尽');
    if (quality) QualityUtil.setLabelQualityStyle(this.nameLab, quality);
  }
}
