// Rules shared by the client and the local server.

import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

const DAY = 86_400;
/** Lifetime of a mail in seconds. */
export const MAIL_LIFETIME_SECONDS = 14 * DAY;
/** Maximum number of mails per request. */
export const MOST_AT_ONCE = 500;

/** A mail as stored by the server. */
export interface Letter {
  handle: number;
  /** Row of `MailTemplateConfig` that contains the text. */
  templateId?: number;
  title?: string;
  /** Can contain markup. Escape quoted texts of players, or send them in `params`. */
  text?: string;
  /** Text id. */
  sender?: number;
  params?: (string | number)[];
  /** In seconds. */
  sendtime: number;
  read: 0 | 1;
  /** Whether the attachments were claimed. */
  receive: 0 | 1;
  rewardData?: Stack[];
  adCount?: number;
}

export interface LetterRow {
  title: number;
  content: number;
  sender: number;
  /** Attachments of mails by the local server. */
  rewards?: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'social/mail/rules': { MailTemplateConfig?: Rows<LetterRow> };
  }
}

/** Whether there are unclaimed attachments. */
export const holdsGifts = ({ receive, rewardData }: Pick<Letter, 'receive' | 'rewardData'>): boolean =>
  !receive && !!rewardData?.length;
