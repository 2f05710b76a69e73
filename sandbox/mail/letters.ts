import { holdsGifts, type Letter, MAIL_LIFETIME_SECONDS } from '../../src/social/mail/rules';
import { mergeStacks, type Stack } from '../../src/ui/rows';
import type { Context } from '../core/Context';

declare module '../core/records' {
  interface Player {
    mail: { newest: number; letters: Letter[] };
  }
}

type Words = Pick<Letter, 'title' | 'text'> | Pick<Letter, 'templateId' | 'params'>;

export const isOver = ({ sendtime }: Letter, now: number): boolean =>
  sendtime + MAIL_LIFETIME_SECONDS <= Math.floor(now / 1000);

/** Maximum number of letters in a mailbox. Each new letter stores the whole mailbox again, at up to 300 bytes per letter. */
const MOST_LETTERS = 200;

/** Deletes an old mail to make space. Returns false if all mails contain rewards. */
function makeRoom({ player: { mail }, push }: Context): boolean {
  if (mail.letters.length < MOST_LETTERS) return true;
  const oldest = mail.letters.find((letter) => !holdsGifts(letter));
  if (!oldest) return false;
  mail.letters = mail.letters.filter((letter) => letter !== oldest);
  push('mailGone', { handles: [oldest.handle] });
  return true;
}

/** Text of the newest mail after other rewards were added to it. */
const COLLECTED = { title: '积存的奖励', text: '信箱已满，放不下更多的信。此后收到的奖励都积存在这封信里。' };

/** Adds rewards to the newest mail. */
function addGoods({ player: { mail }, push }: Context, goods: readonly Stack[]): void {
  const letter = mail.letters.at(-1)!;
  const rewardData = mergeStacks([...(letter.rewardData ?? []), ...goods]);
  Object.assign(letter, COLLECTED, { templateId: undefined, rewardData });
  push('mailChange', { mails: [letter] });
}

/** Sends a mail with a text or a row of `MailTemplateConfig`. The player receives attached items when he claims them. */
export function sendLetter(
  context: Context,
  { goods = [], isTaken = false, ...words }: Words & { goods?: readonly Stack[]; isTaken?: boolean },
): void {
  const { player, now, push } = context;
  const { mail } = player;
  if (!makeRoom(context)) {
    if (!isTaken && goods.length) addGoods(context, goods);
    return;
  }
  const letter: Letter = {
    ...words,
    handle: ++mail.newest,
    sendtime: Math.floor(now / 1000),
    read: 0,
    receive: isTaken ? 1 : 0,
    rewardData: [...goods],
  };
  mail.letters = [...mail.letters, letter];
  push('mailNew', { mail: letter });
}
