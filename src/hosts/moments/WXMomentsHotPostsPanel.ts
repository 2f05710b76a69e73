/*
 * Lists community posts from the operator's settings and lays a host button over the button of
 * each cell. A timer creates these buttons once the cells exist and then keeps their visibility in
 * step with the windows above the panel. Opening the panel also marks the current news as seen.
 */
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { AppInfo } from '../../launcher/app/AppInfo';
import { HostButton, isCovered } from './HostButton';
import { WXMomentsModel } from './WXMomentsModel';

interface Post {
  title: string;
  name: string;
  bgImage?: string;
  link: string;
}

const MOST = 3;
const LOOK_AGAIN = 200;

export interface WXMomentsHotPostsCell extends WXMomentsHotPostsCellSkin {}
export class WXMomentsHotPostsCell extends ItemRenderer<Post> {
  protected override dataChanged(): void {
    const { title, name, bgImage } = this.data;
    this.bgImage.source = bgImage ? `${AppInfo.RES_URL_PREFIX}notice/${bgImage}` : 'yxq_bm_postBg_1';
    this.titleLabel.text = title;
    this.nameLabel.text = name;
  }
}

export interface WXMomentsHotPostsPanel extends WXMomentsHotPostsPanelSkin {}
/** Posts in the community that are popular at the moment. */
export class WXMomentsHotPostsPanel extends BaseView {
  static override NAME = 30033876; // 热帖
  static override RedPointCheck = (): boolean => WXMomentsModel.getHotPostRedPoint();
  /** The host's buttons, drawn above those of the cells. */
  private _showBtns: HostButton[] = [];

  protected override OnOpen(): void {
    if (WXMomentsModel.getHotPostRedPoint())
      WXMomentsModel.setWXMomentsHotPostsRedPoint(AppInfo.params.hotPostsRedPoint);
    const posts = AppInfo.params.hotPostsData as Post[];
    // A list longer than MOST is not shortened but left out: three posts give three cells, four
    // give the empty notice.
    this.dataList.updateData(posts.length <= MOST ? posts : []);
    this.emptyGr.visible = !this.dataList.dataProvider?.length;
    this.AddTimer(LOOK_AGAIN, 0, this.showButtons);
  }

  protected override OnClose(): void {
    // The host draws its buttons above the game, so they would stay on screen after the panel has
    // closed.
    for (const button of this._showBtns) button.visible = false;
  }

  /** Called after the layout, when the positions of the cells are known. */
  private showButtons(): void {
    const cells = this.dataList.children as WXMomentsHotPostsCell[];
    // Buttons are made again only when the number of cells changes. The old ones are hidden first,
    // since dropping the reference does not remove them from the screen.
    if (this._showBtns.length !== cells.length) {
      for (const button of this._showBtns) button.visible = false;
      this._showBtns = cells.map(
        ({ goBtn, data }) => new HostButton(goBtn, 'ui_yxq_btn_djjr', { openlink: data.link, hasRedDot: true }),
      );
    }
    const isSeen = !isCovered(this);
    // Repeating this on each tick is cheap, because HostButton ignores a value that has not
    // changed.
    for (const button of this._showBtns) button.visible = isSeen;
  }
}
