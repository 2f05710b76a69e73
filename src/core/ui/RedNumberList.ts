import { ArrayCollection, HorizontalLayout, type Image, type Label, List } from '../../engine';
import { ItemRenderer } from '../view/ItemRenderer';

export interface RedNumber {
  icon: string;
  num: number | string;
  isShow: boolean;
}

/** A small picture with a number. */
export class BtnWithNumCellItem extends ItemRenderer {
  declare iconImage: Image | undefined;
  declare redPointNumLabel: Label | undefined;

  constructor() {
    super();
    this.skinName = 'BtnWithNumCellItemSkin';
  }

  protected override dataChanged(): void {
    const { icon, num } = this.data as RedNumber;
    if (this.iconImage) this.iconImage.source = icon;
    if (this.redPointNumLabel) this.redPointNumLabel.text = String(num);
  }
}

/** The numbers at the corner of a button. */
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
