import { BaseEuiView } from '../../core/view/BaseEuiView';

export interface FashionDrawWishPanel extends FashionDrawWishPanelSkin {}
/** The window for wishes. It cannot be reached until servers support them. */
export class FashionDrawWishPanel extends BaseEuiView {
  static readRedPoint = false;
}
