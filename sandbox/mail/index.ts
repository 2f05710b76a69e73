import type { Context } from '../core/Context';
import { DAY } from '../core/days';
import type { Feature } from '../core/Feature';
import type { Stack } from '../items';

/** A letter as the client reads it. */
export interface Letter {
  handle: number;
  title: string;
  text: string;
  /** In seconds. */
  sendtime: number;
  read: 0 | 1;
  receive: 0 | 1;
  rewardData: Stack[];
}

declare module '../core/records' {
  interface Player {
    mail: { newest: number; letters: Letter[] };
  }
}

const LASTS = (14 * DAY) / 1000;

/** Writes to a player. What is enclosed is given when he takes it out. */
export function sendLetter(
  { player, now }: Context,
  { title, text, goods = [] }: { title: string; text: string; goods?: readonly Stack[] },
): void {
  const { mail } = player;
  const sendtime = Math.floor(now / 1000);
  const letter: Letter = { handle: ++mail.newest, title, text, sendtime, read: 0, receive: 0, rewardData: [...goods] };
  mail.letters = [...mail.letters.filter((one) => one.sendtime + LASTS > sendtime), letter];
}

/** Letters, which wait two weeks. */
export const mail: Feature = {
  prepare(player) {
    player.mail ??= { newest: 0, letters: [] };
  },
};
