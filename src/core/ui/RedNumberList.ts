import { ArrayCollection, HorizontalLayout, List } from '../../engine';
import { ItemRenderer } from '../view/ItemRenderer';

export interface RedNumber {
  icon: string;
  num: number | string;
  isShow: boolean;
}

export interface BtnWithNumCellItem extends BtnWithNumCellItemSkin {}
/** A small picture with a number on it. */
export class BtnWithNumCellItem extends ItemRenderer<RedNumber> {
  protected override dataChanged(): void {
    this.iconImage.source = this.data.icon;
    this.redPointNumLabel.text = String(this.data.num);
  }
}

/** List of small numbers at the corner of a button. */
export class RedNumberList extends List {
  constructor() {
    super();
    this.name = 'redNumList';
    this.top = this.right = -4;
    this.itemRenderer = BtnWithNumCellItem;
    this.layout = new HorizontalLayout();
  }

  show(entries: RedNumber[]): void {
    this.dataProvider = new ArrayCollection([...entries]);
  }
}
