// What client and local server both go by.

import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

const DAY = 86_400;
/** So many seconds a letter waits. */
export const MAIL_LIFETIME_SECONDS = 14 * DAY;
/** So many letters go into one request. */
export const MOST_AT_ONCE = 500;

/** A letter as the server keeps it. */
export interface Letter {
  handle: number;
  /** Its row in the table of letters, which then has its words. */
  templateId?: number;
  title?: string;
  /** May hold markup. Whoever quotes a player in it escapes his words, or sends them in `params`. */
  text?: string;
  /** A text of the tables. */
  sender?: number;
  params?: (string | number)[];
  /** In seconds. */
  sendtime: number;
  read: 0 | 1;
  /** Whether what was enclosed is taken out. */
  receive: 0 | 1;
  rewardData?: Stack[];
  adCount?: number;
}

export interface LetterRow {
  title: number;
  content: number;
  sender: number;
  /** What the local server encloses when it writes by itself. */
  rewards?: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'social/mail/rules': { MailTemplateConfig?: Rows<LetterRow> };
  }
}

/** Whether something is still to be taken out. */
export const holdsGifts = ({ receive, rewardData }: Pick<Letter, 'receive' | 'rewardData'>): boolean =>
  !receive && !!rewardData?.length;
