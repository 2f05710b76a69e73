/*
 * Fills a tabbed window from the notice parameters each time it opens, so the tabs follow the
 * content present at that moment. The caller may name the page to start with; otherwise it is the
 * first picture page. The checkbox is handled apart from the tabs.
 */
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { BaseView } from '../../core/view/BaseView';
import { AppInfo, NoticeInfo } from '../../launcher/app/AppInfo';
import { GameUtil } from '../../ui/values/GameUtil';
import { TabView } from '../../ui/window/TabView';
import { ProbShowView } from '../policy/policies';
import * as pages from './pages';

type Page = new () => BaseView;

export interface NoticeMainWin extends NoticeMainWinSkin {}
/** The announcements, with a tab for each one that has content, and the probabilities that the law requires in some regions. */
export class NoticeMainWin extends BaseEuiView {
  protected override initUI(): void {
    // Ticking passes the current time, unticking passes 0.
    this._AddClick(this.checkBox, () => GameUtil.setNoticePopSetting(this.checkBox.selected ? Date.now() : 0));
  }

  protected override OnOpen(page: Page = pages.NoticeUI): void {
    this.checkBox.selected = !GameUtil.getNoticePopSetting();
    this.initTabView(page);
  }

  initTabView(page: Page): void {
    const { notice } = AppInfo.params;
    // Picture lists and texts both have a length, so one test covers them. The order here is the
    // order of the tabs.
    const all: [content: { length: number }, page: Page][] = [
      [notice.imgs, pages.NoticeUI],
      [NoticeInfo.noticeText, pages.NoticeUIText],
      [notice.imgs2, pages.NoticeUI2],
      [NoticeInfo.noticeText2, pages.NoticeUIText2],
      [notice.imgs3, pages.NoticeUI3],
      [NoticeInfo.noticeText3, pages.NoticeUIText3],
      [notice.imgs4, pages.NoticeUI4],
      [NoticeInfo.noticeText4, pages.NoticeUIText4],
    ];
    const shown = all.flatMap(([content, type]) => (content.length ? [type] : []));
    // Comes after the announcements, so this tab is last.
    if (AppInfo.params.probShow) shown.push(ProbShowView);
    // Says that there is nothing to announce.
    if (!shown.length) shown.push(pages.NoticeUI);
    this.commonWin.SetTabView(shown.map((type) => TabView.CreateTabViewData(type)));
    this.commonWin.OnAdded(this, page);
  }
}
