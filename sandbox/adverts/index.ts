import type { RowIn } from '../../src/core/config/rows';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { give } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /** Adverts that counted today, by id. */
    adverts: Record<number, number>;
    /** By advert id: time of the last counted view, and key of the claim for which it counted. */
    advertTimes: Record<number, number>;
    advertKeys: Record<number, number>;
  }
}

const MOST_ID = 2 ** 31;

/** Counts a view of an advert today. Features that grant an advert's benefit in their own request call it too. */
export function countAdvert({ player, row, now }: Context, id: number): RowIn<'AdvertisementConfig'> {
  const advert = row('AdvertisementConfig', id);
  const before = player.adverts[id] ?? 0;
  if (!advert || before >= advert.count) throw new Refusal('今日次数已用完');
  if (now < (player.advertTimes[id] ?? 0) + (advert.cd ?? 0) * 1000) throw new Refusal('稍后才能再看');
  player.adverts[id] = before + 1;
  player.advertTimes[id] = now;
  return advert;
}

/** Rewards for adverts, a few a day. */
export const adverts: Feature = {
  prepare(player) {
    player.adverts ??= {};
    player.advertTimes ??= {};
    player.advertKeys ??= {};
  },
  record: ({ player }) => ({ rechargeInfo: { adRecords: player.adverts, adTimes: player.advertTimes } }),
  newDay({ player }) {
    player.adverts = {};
    return { adRecords: {} };
  },
  requests: {
    /** Ignored, since the host's report cannot be verified here. */
    advertResult: () => ({}),
    advertReward(context, fields) {
      const { adverts, advertTimes, advertKeys } = context.player;
      const id = whole(fields.id, 0, MOST_ID);
      const key = fields.key === undefined ? undefined : whole(fields.key, 0, Number.MAX_SAFE_INTEGER);
      // The client repeats a claim if it received no reply.
      const isKnown = key !== undefined && advertKeys[id] === key;
      const rewardInfo = give(context, isKnown ? [] : (countAdvert(context, id).rewards ?? []));
      if (key !== undefined) advertKeys[id] = key;
      return { result: 0, adId: id, time: advertTimes[id], count: adverts[id] ?? 0, rewardInfo };
    },
  },
};
