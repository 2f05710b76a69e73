import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Letter } from './rules';

interface Named {
  handles: readonly number[];
}

// What becomes of the letters themselves comes as a push, before the answer.
declare module '../../net/protocol/messages' {
  interface Requests {
    readMail(fields: Named): object;
    /** Takes out what is enclosed. What finds no room stays in its letter. */
    takeMail(fields: Named): { rewardInfo: RewardInfo };
    /** Throws away what is read and empty. */
    deleteMail(fields: Named): object;
  }
  interface Pushes {
    /** All letters, the newest first. */
    mails: { mails: Letter[] };
    mailChange: { mails: Letter[] };
    mailNew: { mail: Letter };
    mailGone: Named;
  }
}
