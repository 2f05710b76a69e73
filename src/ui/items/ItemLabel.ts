import { StringUtils } from '../../core/text/StringUtils';
import { Label } from '../../engine';
import { itemName } from '../details';

/** Text that contains the name of an item from the tables in place of {0}. */
export class ItemLabel extends Label {
  itemId = 0;

  protected override attached(): void {
    super.attached();
    this.text = StringUtils.Format(this.text, itemName(this.itemId));
  }
}
