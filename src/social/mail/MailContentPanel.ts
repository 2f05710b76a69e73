/*
 * Shows one mail and lets the player claim its attachments. `OnOpen` keeps the mail object itself,
 * and `refresh` redraws from it on opening and at each `MAIL_INFO_UPDATE`. `take` only sends the
 * request; the button changes when the model has marked the same object and sent that message.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { parseMarkup } from '../../engine';
import { qualityOf } from '../../ui/popups/rewards/rewardList';
import type { MailData } from './MailData';
import { noRoomFor } from './stores';

const SENDER = 30031108; // —— {0}
const TAKE = 30020141; // 领取
const TAKEN = 30020048; // 已领取

export interface MailContentPanel extends MailContentPanelSkin {}
/** A mail with its attachments. */
export class MailContentPanel extends BaseEuiView {
  private mail!: MailData;

  protected override initUI(): void {
    this.popAniTarget = this.paper;
    this._AddClick(this.bg, this.CloseSelf);
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.receiveBtn, this.take);
    this.observe(MessageDef.MAIL_INFO_UPDATE, this.refresh);
  }

  protected override OnOpen(mail: MailData): void {
    this.mail = mail;
    this.refresh();
  }

  private refresh(): void {
    const { title, text: body, sendtime, sender, item, receive, left } = this.mail;
    // Closes the window once the mail has expired or left the list. The search compares objects,
    // not handles, so the model has to keep the same object for a known mail.
    if (left <= 0 || !GameModules.MailModel.mailData.includes(this.mail)) {
      this.CloseSelf();
      return;
    }
    this.titleLab.text = title;
    this.content.textFlow = parseMarkup(body);
    this.sendtime.text = DateUtils.getFormatBySecond(sendtime, DateUtils.TIME_FORMAT_24);
    Util.setIncludeInLayoutVisible(this.senderLab, !!sender);
    this.senderLab.text = text(SENDER, sender);
    Util.setIncludeInLayoutVisible(this.itemBg, item.length > 0);
    // Sorts a copy, since `sort` would reorder the mail's own array. Qualities 3, 5, 5 with ids
    // 10, 30, 20 give the order 20, 30, 10.
    this.itemList.updateData([...item].sort((a, b) => qualityOf(b.id) - qualityOf(a.id) || a.id - b.id));
    Util.setIncludeInLayoutVisible(this.receiveBtn, item.length > 0);
    this.receiveBtn.label = text(receive ? TAKEN : TAKE);
    this.receiveBtn.enabled = !receive;
    Util.setGray(this.receiveBtn, !!receive);
  }

  private take(): void {
    // One full store stops the claim of the whole mail here, before a request is sent.
    const reason = noRoomFor(this.mail.item);
    if (reason) tip(reason);
    else GameModules.MailModel.sendMailGetReward([this.mail.handle]);
  }
}
