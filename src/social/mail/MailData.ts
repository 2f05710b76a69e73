/*
 * Turns a server letter into the object that the mail windows show. `disposeData` can run again on
 * the same object to bring it up to date, and `left` compares the stored end with the server clock
 * at each call.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { escapeMarkup } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import type { Stack } from '../../ui/rows';
import { type Letter, MAIL_LIFETIME_SECONDS } from './rules';

const SENDER = 30020252; // 天机阁

/** A parsed mail. */
export class MailData {
  handle = 0;
  title = '';
  /** Can contain markup, which only tables and the operator write. */
  text = '';
  params: readonly (string | number)[] = [];
  /** In seconds. */
  sendtime = 0;
  endtime = 0;
  read: 0 | 1 = 0;
  receive: 0 | 1 = 0;
  item: readonly Stack[] = [];
  sender = '';
  adCount = 0;

  disposeData(letter: Letter): this {
    const { handle, templateId, params = [], sendtime, read, receive, rewardData = [], adCount = 0 } = letter;
    if (templateId) {
      const row = GameModules.Config.MailTemplateConfig?.[templateId];
      // Without a row, title, text and sender keep their former values, which are empty for a new
      // mail.
      if (row) {
        this.title = text(row.title);
        // Escape values such as player names.
        this.text = text(row.content, ...params.map((value) => escapeMarkup(String(value))));
        this.sender = text(row.sender);
      }
    } else {
      this.title = letter.title ?? '';
      this.text = letter.text ?? '';
      // Because of `||`, a sender of 0 also selects the default.
      this.sender = text(letter.sender || SENDER);
    }
    const endtime = sendtime + MAIL_LIFETIME_SECONDS;
    // An absent `rewardData` empties `item`, so old attachments don't outlive an update.
    return Object.assign(this, { handle, params, sendtime, endtime, read, receive, adCount, item: rewardData });
  }

  /** Whether there are unclaimed attachments. */
  get holdsGifts(): boolean {
    return !this.receive && this.item.length > 0;
  }

  /** In seconds. */
  get left(): number {
    // Zero or negative once the mail has expired.
    return this.endtime - GameServer.serverTime;
  }
}
