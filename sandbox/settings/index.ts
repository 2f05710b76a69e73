/*
 * Keeps a player's personal data and answers the requests of the settings screen: gift codes,
 * reports, birthday, silence and notifications. All of it lives in player.personal, which prepare
 * creates before the other handlers read it. Expected failures of codes and reports come back as
 * result numbers, while a forbidden birthday change or silence setting throws a refusal.
 */
import type { Birthday } from '../../src/shop/settings/messages';
import { anybody } from '../bots/people';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, text, whole } from '../core/fields';
import { give, type Reward } from '../items/counts';
import { codes } from './codes';

declare module '../core/records' {
  interface Player {
    /** Personal data, and notification settings. */
    personal: {
      birthday?: Birthday;
      isSilent: boolean;
      /** Kind of notification → 1 if the host may send it. */
      notices: Record<number, number>;
      /** Batch of gift codes → redeemed code. Each player can use one code per batch. */
      gifts: Record<number, string>;
      /**
       * Ids of reported players, newest last.
       */
      reported: string[];
    };
  }
}

/**
 * February has 29 days because a birthday is stored without a year.
 */
const DAYS = [31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];
const MOST_NOTICES = 50;
const MOST_REPORTS = 200;
const MOST_REASON = 1e6;
enum CodeAnswer {
  Redeemed = 0,
  Unknown = 1,
  Used = 2,
  Expired = 3,
  OtherOfBatch = 4,
}

/** Paying players can hide their lucky finds from announcements. */
const maySilence = ({ player }: Context): boolean => player.paid.total > 0;

function redeem(context: Context, typed: unknown): { result: CodeAnswer; batchId?: number; rewardInfo?: Reward } {
  const { player, now } = context;
  // Spaces around the code and lower case do not matter: " yunyou666 " finds YUNYOU666.
  const code = text(typed, 40).trim().toUpperCase();
  const gift = Object.hasOwn(codes, code) ? codes[code] : undefined;
  if (!gift) return { result: CodeAnswer.Unknown };
  // A missing end becomes now, which is never before now, so such a gift does not expire.
  const { batch, until = now, rewards } = gift;
  const had = player.personal.gifts[batch];
  // Checked before the expiry, so a player who redeemed a code still learns that after its end.
  // After YUNYOU666, YUNYOU888 gives OtherOfBatch, as both belong to batch 1.
  if (had) return { result: had === code ? CodeAnswer.Used : CodeAnswer.OtherOfBatch };
  if (until < now) return { result: CodeAnswer.Expired };
  player.personal.gifts[batch] = code;
  return { result: CodeAnswer.Redeemed, batchId: batch, rewardInfo: give(context, rewards) };
}

/**
 * Sends the complete map rather than the changes, both on entering and after a change.
 */
const tellSwitches = ({ player, push }: Context): void => push('subscriptions', { switches: player.personal.notices });

/** Player settings, gift codes and reports. */
export const settings: Feature = {
  prepare(player) {
    // Fills in only a missing record. A field added to these defaults does not reach players who
    // already have one.
    player.personal ??= { isSilent: false, notices: {}, gifts: {}, reported: [] };
  },
  record(context) {
    const { birthday, isSilent } = context.player.personal;
    // The silence field is left out entirely for players without the privilege.
    return { personal: { birthday, ...(maySilence(context) && { silence: isSilent }) } };
  },
  entered: tellSwitches,
  requests: {
    giftCode: (context, { giftCode }) => redeem(context, giftCode),
    reportPlayer({ server, player }, { playerId: wanted, type }) {
      // The reason is only checked for its range; it is not stored.
      whole(type, 0, MOST_REASON);
      const playerId = text(wanted, 24);
      const { reported } = player.personal;
      // Result 2 covers both the player himself and an unknown id; 1 means already reported.
      if (playerId === player.id || !anybody(server, playerId)) return { result: 2, playerId };
      if (reported.includes(playerId)) return { result: 1, playerId };
      // Keeps the last 199 ids and adds the new one, 200 at most. A player whose id has dropped
      // out can be reported again.
      player.personal.reported = [...reported.slice(1 - MOST_REPORTS), playerId];
      return { result: 0, playerId };
    },
    changeBirth({ player }, fields) {
      const { birthday } = player.personal;
      if (birthday?.changed) throw new Refusal('生日只能修改一次');
      const month = whole(fields.month, 1, 12);
      // The first entry stores changed as false and the second as true, after which the check
      // above refuses. So a birthday can be set once and corrected once.
      player.personal.birthday = { month, day: whole(fields.day, 1, DAYS[month - 1]), changed: !!birthday };
      return { birthday: player.personal.birthday };
    },
    silencePrivilege(context, { on }) {
      if (!maySilence(context)) throw new Refusal('还没有这项特权');
      context.player.personal.isSilent = !!on;
      return {};
    },
    subscribeSwitch(context, { switches }) {
      const { notices } = context.player.personal;
      // Kinds without a row are skipped, and entries beyond the first 50 are ignored.
      for (const [kind, on] of Object.entries(fieldsOf(switches)).slice(0, MOST_NOTICES))
        if (context.row('SubscribeConfig', kind)) notices[Number(kind)] = whole(on, 0, 1);
      tellSwitches(context);
      return {};
    },
  },
};
