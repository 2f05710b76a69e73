import { BaseEuiView } from '../../core/view/BaseEuiView';

export interface FashionDrawWishPanel extends FashionDrawWishPanelSkin {}
/** The frame for wishes. No way leads here until the servers know any. */
export class FashionDrawWishPanel extends BaseEuiView {
  static readRedPoint = false;
}
