/*
 * Shows the kinds of notification in titled groups, with a switch per kind. The view hands the
 * groups to its list, a group hands its kinds to an inner list, and a row looks up its own name
 * and state. The state itself lives in SettingModel: a toggle only sends a request, and when the
 * server pushes the switches, SUBSCRIBE_SWITCH makes the view fill its lists again.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Event } from '../../engine';
import { noticeRow } from './notices';

const TITLE = 30031528; // 消息提醒

interface Group {
  title: number;
  kinds: number[];
}

export interface NoticeItem extends NoticeItemSkin {}
/** A type of notification with its switch. */
export class NoticeItem extends ItemRenderer<number> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The request holds just the toggled kind, such as { 3: 1 } to turn on kind 3. The kind is
    // read when the change happens, so a reused row sends the one it shows now.
    this.check.addEventListener(Event.CHANGE, () =>
      GameModules.SettingModel.onSubscribeSwitchRequest({ [this.data]: Number(this.check.selected) }),
    );
  }

  protected override dataChanged(): void {
    this.nameLabel.text = text(noticeRow(this.data)?.settleName ?? 0);
    // Only 1 counts as on. A kind that the server has not mentioned yields 0 and appears as off.
    this.check.selected = GameModules.SettingModel.getSwitchesByType(this.data) === 1;
  }
}

export interface NoticeTypeItem extends NoticeTypeItemSkin {}
export class NoticeTypeItem extends ItemRenderer<Group> {
  protected override dataChanged(): void {
    this.titleLabel.text = text(this.data.title);
    this.list.updateData(this.data.kinds);
  }
}

export interface NoticePushView extends NoticePushViewSkin {}
/** Settings of the host's notifications. */
export class NoticePushView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.SUBSCRIBE_SWITCH, this.showNotices);
    // The message comes only with a push from the server, so the first filling has to be done
    // here.
    this.showNotices();
  }

  private showNotices(): void {
    // Object.entries gives the keys as strings, hence the conversion back to numbers. Integer keys
    // come in ascending order, so the groups are sorted by title id, not by insertion.
    const groups = Object.entries(GameModules.SettingModel.getNoticeTypes());
    this.list.updateData(groups.map(([title, kinds]): Group => ({ title: Number(title), kinds })));
  }
}
