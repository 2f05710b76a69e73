import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Letter } from './rules';

interface Named {
  handles: readonly number[];
}

// Changed mails arrive as a push before the reply.
declare module '../../net/protocol/messages' {
  interface Requests {
    readMail(fields: Named): object;
    /** Takes the attachments. Those without space remain in the mail. */
    takeMail(fields: Named): { rewardInfo: RewardInfo };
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
