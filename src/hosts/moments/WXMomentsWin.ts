/*
 * Shows the host community as a window of tabbed pages, on WeChat and inside the Alipay app.
 * Opening it asks WXMomentsModel for fresh data and permission without waiting for either, then
 * draws the red dots from what is already known. Later answers reach the window as bus events,
 * each of which redraws the dots. The button into the community itself belongs to the host, so it
 * is created from a timer and hidden by hand on closing.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { inReview, level } from '../../ui/entries/questions';
import { type SystemPage, TabPopup } from '../../ui/window';
import { HostButton, isCovered } from './HostButton';
import { WXMomentsCheckInPanel, WXMomentsRookiePanel, WXMomentsTaskPanel } from './rewardPages';
import { WXMomentsHomePagePanel } from './WXMomentsHomePagePanel';
import { WXMomentsHotPostsPanel } from './WXMomentsHotPostsPanel';

const LOOK_AGAIN = 200;

export enum WXMomentsWinType {
  homePage = 0,
  rookie = 1,
  checkIn = 2,
  task = 3,
  hotPost = 4,
}

/** The events after which the red dot of each page must be updated. */
const NEWS = [
  [MessageDef.WX_MOMENT_BANNER_UPDATE, WXMomentsHomePagePanel],
  [MessageDef.WX_MOMENT_DATA_UPDATE, WXMomentsRookiePanel],
  [MessageDef.WX_MOMENT_DATA_UPDATE, WXMomentsCheckInPanel],
  [MessageDef.Game_Task_Update, WXMomentsTaskPanel],
  [MessageDef.WX_MOMENT_HOT_UPDATE, WXMomentsHotPostsPanel],
] as const;

/** The game's community on the host, with current posts and rewards for taking part. */
export class WXMomentsWin extends TabPopup {
  static override VIEW_POP_ANIMATION_SHOW = false;
  declare goBtn: WXMomentsWinSkin['goBtn'];
  private mClubBtn: HostButton | undefined;

  static override openCheck(): boolean {
    const { guideMoments, guideMomentsLevel } = AppInfo.params;
    const isThere = system.runtime === 'wechat' || (system.runtime === 'alipay' && !platform.isBrowser);
    // A missing or zero guideMoments keeps the window closed. The level limit is inclusive: with
    // guideMomentsLevel 10, level 10 may enter and level 9 may not.
    return isThere && !inReview() && !!guideMoments && level() >= guideMomentsLevel;
  }

  protected pages(): SystemPage[] {
    const { homePage, rookie, checkIn, task, hotPost } = WXMomentsWinType;
    // The home page exists on WeChat alone; the other four set no condition here.
    return [
      { page: WXMomentsHomePagePanel, type: homePage, isShown: () => system.runtime === 'wechat' },
      { page: WXMomentsRookiePanel, type: rookie },
      { page: WXMomentsCheckInPanel, type: checkIn },
      { page: WXMomentsTaskPanel, type: task },
      { page: WXMomentsHotPostsPanel, type: hotPost },
    ];
  }

  protected override OnOpen(...args: Parameters<TabPopup['OnOpen']>): void {
    super.OnOpen(...args);
    const { WXMomentsModel: model } = GameModules;
    void model.checkDataUpdate();
    void model.checkAuth();
    this.observe(MessageDef.ENGINE_GAME_RESUME, () => void model.checkDataUpdate());
    // Stop opening boxes automatically: its windows would cover the community.
    const automation = registry.get('OpenBoxAutoSettingModel');
    if (automation?.isOpen) automation.isOpen = false;
    // WX_MOMENT_DATA_UPDATE stands twice in NEWS, so the Set turns its five rows into four
    // subscriptions and showDots runs once per event.
    for (const event of new Set(NEWS.map(([event]) => event))) this.observe(event, this.showDots);
    this.showDots();
    this.AddTimer(LOOK_AGAIN, 0, this.showButton);
  }

  protected override OnClose(): void {
    // The button does not exist yet if the window closes before the timer has first called
    // showButton.
    if (this.mClubBtn) this.mClubBtn.visible = false;
  }

  private showDots(): void {
    for (const [, page] of NEWS)
      this.commonWin.ShowTalRedPoint(this.commonWin.FindElementIndexByClass(page), page.RedPointCheck());
  }

  /** Creates the host's button that opens the community, after the layout. */
  private showButton(): void {
    // Safe to repeat: the button is created on the first call, and later calls only adjust whether
    // it is visible.
    this.mClubBtn ??= new HostButton(this.goBtn, 'ui_yxqz_btn');
    this.mClubBtn.visible = !isCovered(this);
  }
}
