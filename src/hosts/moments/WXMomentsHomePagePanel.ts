/*
 * Shows one of three groups of content, picked in a tab bar, and a banner named by the operator's
 * settings. Opening the panel stores that banner as seen, which clears the red dot until a
 * different one is set.
 */
import { say } from '../../core/text/say';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Event } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { TouchOptimizeHelper } from '../../launcher/screen/TouchOptimizeHelper';
import { WXMomentsModel } from './WXMomentsModel';

/**
 * The values are positions in the tab bar and in the group list of tabChanged, so all three must
 * keep the same order.
 */
export enum WXMomentsHomePagePanelType {
  HOME = 0,
  PUBLIC = 1,
  VIDEO = 2,
}

export interface WXMomentsHomePageTab extends WXMomentsHomePageTabSkin {}
export class WXMomentsHomePageTab extends ItemRenderer<string> {
  override hitTest = TouchOptimizeHelper.hitTestSelf;

  protected override dataChanged(): void {
    this.nameLab.text = this.data;
  }
}

export interface WXMomentsHomePagePanel extends WXMomentsHomePagePanelSkin {}
/** Links to the operator's pages outside the game. */
export class WXMomentsHomePagePanel extends BaseView {
  static override NAME = 30033915; // 主页
  static override RedPointCheck = (): boolean => WXMomentsModel.getHomePageRedPoint();
  private _showType = WXMomentsHomePagePanelType.HOME;

  protected override OnOpen(): void {
    this.AddEvent(Event.CHANGE, this.tabChanged, this, this.tabBar);
    this.tabBar.updateData([say('首页'), say('公众号'), say('视频号')]);
    this.tabBar.selectedIndex = this._showType;
    this.tabChanged();
    const { guideMomentsHomePageSoruce: banner } = AppInfo.params;
    this.bgImage.source = banner ? `${AppInfo.RES_URL_PREFIX}notice/${banner}` : 'yxq_banner_1';
    // The check is false for a missing or already seen banner, so nothing is stored or announced
    // then.
    if (WXMomentsModel.getHomePageRedPoint()) WXMomentsModel.setWXMomentsHomePageSource(banner);
  }

  private tabChanged(): void {
    // A tab bar without a selection may report -1, which becomes the home tab.
    this._showType = Math.max(0, this.tabBar.selectedIndex);
    for (const [i, group] of [this.homeGroup, this.publicGroup, this.videoGroup].entries())
      group.visible = i === this._showType;
  }
}
