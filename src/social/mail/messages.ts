import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Letter } from './rules';

interface Named {
  handles: readonly number[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    readMail(fields: Named): object;
    /** Takes the attachments. Those without space remain in the mails `kept`, whose new contents are pushed. */
    takeMail(fields: Named): { rewardInfo: RewardInfo; kept: number[] };
    /** Deletes read mails without attachments. */
    deleteMail(fields: Named): object;
  }
  interface Pushes {
    /** All mails, newest first. */
    mails: { mails: Letter[] };
    mailChange: { mails: Letter[] };
    mailNew: { mail: Letter };
    mailGone: Named;
  }
}
