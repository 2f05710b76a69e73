import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { give, type Stack } from '../items';

declare module '../core/records' {
  interface Player {
    /** Adverts that counted today, by id. */
    adverts: Record<number, number>;
  }
}

interface AdvertRow {
  count: number;
  rewards?: Stack[];
  /** Seconds that it takes off a wait. */
  rewardTime?: number;
}

/** Counts an advert of today. Features whose own request grants what an advert is good for call it too. */
export function countAdvert({ player, row }: Context, id: number): AdvertRow {
  const advert = row<AdvertRow>('AdvertisementConfig', id);
  const before = player.adverts[id] ?? 0;
  if (!advert || before >= advert.count) throw new Refusal('今日次数已用完');
  player.adverts[id] = before + 1;
  return advert;
}

/** Rewards for adverts, a few a day. */
export const adverts: Feature = {
  prepare(player) {
    player.adverts ??= {};
  },
  record: ({ player }) => ({ rechargeInfo: { adRecords: player.adverts } }),
  newDay({ player }) {
    player.adverts = {};
    return { adRecords: {} };
  },
  requests: {
    /** What the host says is only a report: it cannot be checked here. */
    advertResult: () => ({}),
    advertReward(context, { id }) {
      const items = give(context, countAdvert(context, id).rewards ?? []);
      return { result: 0, adId: id, time: context.now, rewardInfo: { items } };
    },
  },
};
