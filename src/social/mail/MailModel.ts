/*
 * Keeps the player's mails in step with the server and sends the player's requests. Pushes and
 * replies both end in `keep`, which stores the list and announces it with `MAIL_INFO_UPDATE`.
 * Mails are matched by handle and changed in place, so a window can hold on to one object. Code
 * that alters the list has to go through `keep`, or the screens stay as they were.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { PushId, RequestId } from '../../net/protocol/messages';
import { MailData } from './MailData';
import { type Letter, MOST_AT_ONCE } from './rules';
import { noRoomFor } from './stores';

type Done = () => void;
type Handles = readonly number[];

const MINUTE = 60_000;

const handlesOf = (mails: readonly MailData[]): number[] => mails.map(({ handle }) => handle);

/** The player's mails. Changes apply only after the server's reply. */
export class MailModel extends BaseSystem {
  /** Newest first. */
  private _mailData: MailData[] = [];

  constructor() {
    super();
    this.regNetMsg(PushId.mails, this.doMailInitInfo);
    this.regNetMsg(PushId.mailChange, this.doMailUpdateInfo);
    this.regNetMsg(PushId.mailNew, this.doMailAddInfo);
    this.regNetMsg(PushId.mailGone, this.doMailUpdateInfoNew);
  }

  get mailData(): readonly MailData[] {
    return this._mailData;
  }

  // ---- pushes

  private doMailInitInfo({ mails }: { mails: Letter[] }): void {
    // `read` still searches the former list here, so known mails keep their objects even when the
    // whole list is sent again.
    this.keep(mails.map(this.read));
  }

  private doMailUpdateInfo({ mails }: { mails: Letter[] }): void {
    // The results aren't needed: known mails change in place, and a letter with an unknown handle
    // is not added to the list.
    for (const letter of mails) this.read(letter);
    this.keep(this._mailData);
  }

  private doMailAddInfo({ mail }: { mail: Letter }): void {
    const added = this.read(mail);
    // If the mail was already known, its old place is removed, so it moves to the front and
    // doesn't appear twice.
    this.keep([added, ...this._mailData.filter((one) => one !== added)]);
  }

  /** Removes deleted mails. */
  private doMailUpdateInfoNew({ handles }: { handles: Handles }): void {
    this.keep(this._mailData.filter(({ handle }) => !handles.includes(handle)));
  }

  /** Returns the same object for a known mail, so that open windows see its changes. */
  private read = (letter: Letter): MailData =>
    (this._mailData.find(({ handle }) => handle === letter.handle) ?? new MailData()).disposeData(letter);

  private keep(mails: MailData[]): void {
    this._mailData = mails;
    dispatch(MessageDef.MAIL_INFO_UPDATE);
  }

  // ---- player actions

  sendMailRead(handles: Handles, done?: Done): void {
    this.ask(RequestId.readMail, { handles }, {}, () => {
      // Marks first, so that `done` already sees the new state.
      this.mark(handles, { read: 1 });
      done?.();
    });
  }

  private mark(handles: Handles, state: Partial<Pick<MailData, 'read' | 'receive'>>): void {
    for (const mail of this._mailData) if (handles.includes(mail.handle)) Object.assign(mail, state);
    this.keep(this._mailData);
  }

  /** A second tap is ignored until the reply arrives. */
  sendMailGetReward(handles: Handles, done?: Done): void {
    this.askOnce(RequestId.takeMail, { handles }, {}, ({ rewardInfo, kept }) => {
      // Mails in `kept` still hold something and stay unclaimed: handles 1, 2, 3 with `kept` 2
      // mark only 1 and 3.
      this.mark(
        handles.filter((handle) => !kept.includes(handle)),
        { read: 1, receive: 1 },
      );
      registry.get('GetRewardView')?.Open(rewardInfo);
      const goods = this._mailData.flatMap(({ handle, item }) => (kept.includes(handle) ? item : []));
      // `noRoomFor` can find no full store although something was kept; the general message covers
      // that case.
      if (kept.length) tip(noRoomFor(goods) ?? say('有物品无处安放，仍为你留在信中'));
      done?.();
    });
  }

  /** Reads all mails and takes their attachments, the oldest first. */
  doAllReward(done?: Done): void {
    // `reverse` works in place, so it gets a copy; the list itself must stay newest first.
    const oldest = [...this._mailData].reverse();
    const unread = oldest.filter(({ read }) => !read).slice(0, MOST_AT_ONCE);
    const full = oldest.filter(({ holdsGifts }) => holdsGifts).slice(0, MOST_AT_ONCE);
    // `done` goes to just one of the two requests, the claim if there is one, so it doesn't run
    // twice. With nothing to do it isn't called.
    if (unread.length) this.sendMailRead(handlesOf(unread), full.length ? undefined : done);
    if (full.length) this.sendMailGetReward(handlesOf(full), done);
    else if (!unread.length) tip(say('没有可以领取的附件'));
  }

  /** Deletes read mails without attachments. */
  doAllDelece(done?: Done): void {
    const finished = this._mailData.filter(({ read, holdsGifts }) => read && !holdsGifts).slice(0, MOST_AT_ONCE);
    const deleted = (): void => {
      // Filters the current list, not the one from the time of the request, so mails that arrived
      // in between are kept.
      this.keep(this._mailData.filter((mail) => !finished.includes(mail)));
      done?.();
    };
    if (finished.length) this.askOnce(RequestId.deleteMail, { handles: handlesOf(finished) }, {}, deleted);
    else tip(say('没有可以删除的邮件'));
  }

  // ---- time, while the letters are on the screen

  setDoTimer(): void {
    // `removeDoTimer` has to name the same method and owner to stop this timer.
    TimerManager.ins().doTimer(MINUTE, 0, this.tellTime, this);
  }

  removeDoTimer(): void {
    TimerManager.ins().remove(this.tellTime, this);
  }

  private tellTime(): void {
    // No mail has changed, but the time left has: the message makes open windows compute it again,
    // and an opened mail closes once it has expired.
    dispatch(MessageDef.MAIL_INFO_UPDATE);
  }

  // ---- its red dot

  static checkMailRedPoint = (): boolean =>
    GameModules.MailModel.mailData.some(({ read, holdsGifts }) => !read || holdsGifts);
}
