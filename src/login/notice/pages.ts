/*
 * Provides the pages for the announcement tabs and the renderers for their rows. Opening a page
 * sets the banner and calls UpdateContent, which turns the content of its slot into rows; show
 * then fills the list and the server details. Pictures become one address per row, texts one piece
 * per row. The numbered subclasses only change the name and the slot.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { text } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer, type TextRun } from '../../engine';
import { AppInfo, NoticeInfo } from '../../launcher/app/AppInfo';
import { PolicyTextSplitUtil } from './PolicyTextSplitUtil';

type Notice = typeof AppInfo.params.notice;
interface Head {
  serverNameLab: { text: string };
  serverTimeLab: { text: string };
  infoGr: { visible: boolean; includeInLayout: boolean };
}

/** The suffixes of the four announcements; the first one has none. */
type Slot = '' | '2' | '3' | '4';
/**
 * The empty slot becomes 1, so the names run from announcement_banner_1 to announcement_banner_4.
 */
const bannerOf = (slot: Slot): string => `announcement_banner_${slot || 1}`;

function showServer({ serverNameLab, serverTimeLab, infoGr }: Head, notice: Notice): void {
  serverNameLab.text = `${text(30030094)}：${notice.serverName}`; // 新服
  serverTimeLab.text = `${text(30030095)}：${DateUtils.format_2(notice.serverTime)}`; // 开服时间
  // Both flags change together; a group that is merely invisible would still take up space.
  infoGr.visible = infoGr.includeInLayout = notice.showNewServerInfo;
}

export interface NoticePage extends NoticeUISkin {}
/** A page of announcements. */
export abstract class NoticePage extends BaseView {
  /**
   * Selects the banner as well as the content. A subclass assigns its value only after the
   * constructor of this class has finished, so a constructor here would still read the empty slot.
   */
  protected readonly slot: Slot = '';

  protected abstract UpdateContent(): void;

  protected override OnOpen(): void {
    this.titleImg.source = bannerOf(this.slot);
    this.UpdateContent();
  }

  protected show(rows: unknown[], notice: Notice): void {
    this.list.updateData(rows, true);
    // The placeholder appears exactly when there are no rows.
    this.nullGr.visible = !rows.length;
    showServer(this, notice);
  }
}

/** Announcements as pictures. */
export class NoticeUI extends NoticePage {
  static override NAME = 30020238; // 公告

  UpdateContent(): void {
    this.UpdateNotice(AppInfo.params.notice);
  }

  UpdateNotice(notice: Notice): void {
    // The slot completes the property name: the empty one reads imgs, "2" reads imgs2.
    const pictures = notice[`imgs${this.slot}`].map((name) => `${AppInfo.RES_URL_PREFIX}notice/${name}`);
    this.show(pictures, notice);
  }
}

export class NoticeUI2 extends NoticeUI {
  static override NAME = 30020239; // 活动
  protected override readonly slot = '2';
}
export class NoticeUI3 extends NoticeUI {
  static override NAME = 30020240; // 更新
  protected override readonly slot = '3';
}
export class NoticeUI4 extends NoticeUI {
  static override NAME = 30020308; // 福利
  protected override readonly slot = '4';
}

/** Announcements as texts. */
export class NoticeUIText extends NoticePage {
  static override NAME = 30020238; // 公告

  UpdateContent(): void {
    this.UpdateNotice(AppInfo.params.notice, NoticeInfo[`noticeText${this.slot}`]);
  }

  UpdateNotice(notice: Notice, text: string): void {
    // An empty text yields no pieces at all, so the placeholder shows instead of a blank row.
    this.show(PolicyTextSplitUtil.split(text), notice);
  }
}

export class NoticeUIText2 extends NoticeUIText {
  static override NAME = 30020239; // 活动
  protected override readonly slot = '2';
}
export class NoticeUIText3 extends NoticeUIText {
  static override NAME = 30020240; // 更新
  protected override readonly slot = '3';
}
export class NoticeUIText4 extends NoticeUIText {
  static override NAME = 30020308; // 福利
  protected override readonly slot = '4';
}

export interface NoticeUITextPart extends NoticeUITextPartSkin {}
/** A piece of a long text. */
export class NoticeUITextPart extends ItemRenderer<TextRun[]> {
  /**
   * The data are runs already parsed from markup, hence textFlow and not text.
   */
  protected override dataChanged(): void {
    this.label.textFlow = this.data;
  }
}

export interface NoticePicture extends NoticePictureSkin {}
export class NoticePicture extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.picture.source = this.data;
  }
}
