import { ResDataPath } from '../../core/resources/ResDataPath';
import { Image } from '../../engine';

/** Picture of an item from the tables, without frame, number and details. */
export class ItemImage extends Image {
  private item = 0;

  get itemId(): number {
    return this.item;
  }

  set itemId(id: number) {
    this.item = id;
    this.source = ResDataPath.GetImgByID(id);
  }
}
