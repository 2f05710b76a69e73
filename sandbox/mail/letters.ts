import { LASTS, type Letter } from '../../src/social/mail/rules';
import type { Stack } from '../../src/ui/rows';
import type { Context } from '../core/Context';

declare module '../core/records' {
  interface Player {
    mail: { newest: number; letters: Letter[] };
  }
}

type Words = Pick<Letter, 'title' | 'text'> | Pick<Letter, 'templateId' | 'params'>;

export const isOver = ({ sendtime }: Letter, now: number): boolean => sendtime + LASTS <= Math.floor(now / 1000);

/** Writes to a player: words, or a row of `MailTemplateConfig`. What is enclosed is given when he takes it out. */
export function sendLetter(
  { player, now, push }: Context,
  { goods = [], isTaken = false, ...words }: Words & { goods?: readonly Stack[]; isTaken?: boolean },
): void {
  const { mail } = player;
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
