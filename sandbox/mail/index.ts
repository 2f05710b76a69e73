/*
 * Keeps each player's mailbox and moves the goods attached to letters into the player's
 * possession. Requests name letters by handle, which are looked up in the player's own list.
 * Claiming by hand and expiry on a tick share one routine that hands over what fits and rewrites
 * the letters in place, so callers test the letters again afterwards to see which still hold
 * goods. Changes are then pushed to the client.
 */
import { holdsGifts, type Letter, MOST_AT_ONCE } from '../../src/social/mail/rules';
import { mergeStacks } from '../../src/ui/rows';
import type { Context } from '../core/Context';
import type { Feature } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { giveWhatFits, type Reward, type Stack } from '../items/counts';
import { isOver, sendLetter } from './letters';

export { sendLetter } from './letters';

/** Rows of `MailTemplateConfig`. */
const [WELCOME, DAILY, OVER] = [1, 2, 3];

/**
 * Without a row for the template, nothing is sent and no error is raised.
 */
function write(context: Context, templateId: number, ...params: string[]): void {
  const row = context.row('MailTemplateConfig', templateId);
  if (row) sendLetter(context, { templateId, params, goods: row.rewards });
}

/**
 * Handles that match no letter are ignored, duplicates count once, and the result follows mailbox
 * order, not request order.
 */
const named = ({ player }: Context, handles: unknown): Letter[] => {
  const wanted = new Set(ids(handles, MOST_AT_ONCE));
  return player.mail.letters.filter(({ handle }) => wanted.has(handle));
};

/** Takes as many attachments as there is space for. The others remain in the mail. */
function empty(context: Context, letters: readonly Letter[]): { reward: Reward; taken: Stack[] } {
  const full = letters.filter(holdsGifts).map((letter) => ({ letter, goods: letter.rewardData! }));
  const all = full.flatMap(({ goods }) => goods);
  const { reward, left } = giveWhatFits(context, all);
  // Compares stack objects, not ids, so equal items from two letters are told apart.
  const isTaken = (one: Stack): boolean => !left.includes(one);
  for (const { letter, goods } of full) {
    // A full mailbox adds goods without space to its newest letter, which may be this one.
    const given = goods.filter(isTaken).map(({ id, count }) => ({ id, count: -count }));
    // Taken stacks count negatively. With 5 of item 7 and 2 of item 8, where only item 7 fits, 5 -
    // 5 = 0 is dropped and 2 of item 8 stay.
    const rest = mergeStacks([...letter.rewardData!, ...given]).filter(({ count }) => count > 0);
    Object.assign(letter, rest.length ? { rewardData: rest } : { receive: 1 }, { read: 1 });
  }
  return { reward, taken: all.filter(isTaken) };
}

function remove({ player, push }: Context, letters: readonly Letter[]): void {
  // Matches by object identity, so callers must pass letters from this very list, not copies.
  player.mail.letters = player.mail.letters.filter((one) => !letters.includes(one));
  if (letters.length) push('mailGone', { handles: letters.map(({ handle }) => handle) });
}

/** Mail, which is stored for two weeks. Remaining attachments are then given to the player. */
export const mail: Feature = {
  prepare(player) {
    player.mail ??= { newest: 0, letters: [] };
  },
  newDay(context) {
    write(context, DAILY, context.player.name || '无名修士');
    return undefined;
  },
  entered(context) {
    const { player, push } = context;
    // A new mailbox starts with newest at 0. The welcome letter is written before the push so that
    // the list can include it.
    if (!player.mail.newest) write(context, WELCOME);
    push('mails', { mails: player.mail.letters.toReversed() });
  },
  tick(context) {
    const { player, now, push } = context;
    const over = player.mail.letters.filter((one) => isOver(one, now));
    if (!over.length) return;
    const { taken } = empty(context, over);
    // Must run after the handover, which changes what the letters hold.
    const kept = over.filter(holdsGifts);
    // Restarts the storage time, in seconds, for letters whose goods did not fit.
    for (const letter of kept) letter.sendtime = Math.floor(now / 1000);
    if (kept.length) push('mailChange', { mails: kept });
    remove(
      context,
      over.filter((one) => !kept.includes(one)),
    );
    if (taken.length) sendLetter(context, { templateId: OVER, goods: mergeStacks(taken), isTaken: true });
  },
  gm: {
    /** GM command: sends the player a mail, optionally with an item. */
    letter(context, title = '', id = '', count = '1') {
      const goods = id ? [{ id: whole(Number(id), 1, 1e9), count: whole(Number(count), 1, 1e9) }] : [];
      sendLetter(context, { title, text: title, goods });
    },
  },
  requests: {
    readMail(context, fields) {
      const letters = named(context, fields.handles);
      for (const letter of letters) letter.read = 1;
      context.push('mailChange', { mails: letters });
      return {};
    },
    takeMail(context, fields) {
      const letters = named(context, fields.handles).filter(holdsGifts);
      const { reward } = empty(context, letters);
      context.push('mailChange', { mails: letters });
      return { rewardInfo: reward, kept: letters.filter(holdsGifts).map(({ handle }) => handle) };
    },
    deleteMail(context, fields) {
      // Unread letters and those with goods are skipped silently.
      remove(
        context,
        named(context, fields.handles).filter((letter) => letter.read && !holdsGifts(letter)),
      );
      return {};
    },
  },
};
