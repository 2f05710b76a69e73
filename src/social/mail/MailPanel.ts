/*
 * Lists the mails and opens the one that is tapped. `MailPanel` hands the model's list to the
 * renderer on opening and at each `MAIL_INFO_UPDATE`, while `MailItem` draws one row from its
 * mail. The minute timer of the model runs from `OnOpen` to `OnClose`, so that the deadlines keep
 * counting down without news from the server.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type ItemTapEvent, resources } from '../../engine';
import { openWindow } from '../../ui/windows';
import type { MailData } from './MailData';

const TITLE = 30031107; // 邮件
const DAY = 86_400;
const [SOON, LATER] = [0xd64e4e, 0x0ca53b];
const LONGEST_TITLE = 11;
/** Background of an opened mail. */
const PAPER = 'ui_xj_bm_xinzhi';

export interface MailPanel extends MailPanelSkin {}
/** Mail list. */
export class MailPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => this.read(item as MailData));
    // The wrapper keeps arguments of the click from arriving as `done`.
    this._AddClick(this.allReceiveBtn, () => GameModules.MailModel.doAllReward());
    this._AddClick(this.deleceReadBtn, () => GameModules.MailModel.doAllDelece());
    this.observe(MessageDef.MAIL_INFO_UPDATE, this.refresh);
  }

  protected override OnOpen(): void {
    GameModules.MailModel.setDoTimer();
    // Loads the paper ahead of the first opened mail; the list doesn't wait for it.
    void resources.tryLoad(PAPER);
    this.refresh();
  }

  protected override OnClose(): void {
    GameModules.MailModel.removeDoTimer();
  }

  private refresh(): void {
    const { mailData } = GameModules.MailModel;
    this.nullGr.visible = !mailData.length;
    this.list.updateData(mailData);
  }

  private read(mail: MailData): void {
    // The window opens without waiting for this reply, and an expired mail is marked as read too.
    if (!mail.read) GameModules.MailModel.sendMailRead([mail.handle]);
    if (mail.left > 0) openWindow('MailContentPanel', mail);
    else tip(say('这封邮件已过期'));
  }
}

export interface MailItem extends MailItemSkin {}
export class MailItem extends ItemRenderer<MailData> {
  protected override dataChanged(): void {
    const { title, item, receive, read, sendtime, left } = this.data;
    const hasItems = item.length > 0;
    // A row shows one of two icons: `give` with attachments, greyed once they are claimed, or
    // `mail` without, greyed once it is read.
    this.give.visible = hasItems;
    Util.setGray(this.give, !!receive);
    this.mail.visible = !hasItems;
    Util.setGray(this.mail, !!read);
    this.read.visible = !hasItems && !!read;
    this.bg.source = read ? 'ui_xj_bm_xin1' : 'ui_xj_bm_xin2';
    // Spreading splits by code point, so a character made of two UTF-16 units isn't cut in half.
    const letters = [...title];
    // A title of 11 characters stays whole; one of 12 becomes its first 10 and two dots.
    this.nameLabel.text = letters.length > LONGEST_TITLE ? `${letters.slice(0, LONGEST_TITLE - 1).join('')}..` : title;
    this.dateLabel.text = DateUtils.getFormatBySecond(sendtime, DateUtils.TIME_FORMAT_2);
    this.deadline.text = DateUtils.getFormatBySecond(Math.max(0, left), DateUtils.TIME_FORMAT_23);
    // 86,399 seconds left give SOON, 86,400 still give LATER.
    this.deadline.textColor = left < DAY ? SOON : LATER;
  }
}
