import { equipId, slots, stages } from '../../content/main/equipment';
import type { Context } from '../core/Context';
import type { Feature } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { give, take } from '../items';

interface Equip {
  uid: number;
  id: number;
  type: number;
  quailty: number;
  attrs: Record<number, number>;
}

declare module '../core/records' {
  interface Player {
    /** `pending` boxes were opened, and what is in them was not taken yet. */
    box: { level: number; exp: number; uid: number; pending: number };
    equip: { worn: Equip[]; open: Equip[] };
  }
}

const KEY = 4;
const GOLD = 2;
const EXPERIENCE = 3;
const MOST_AT_ONCE = 10;

function pick(weights: readonly number[], random: () => number): number {
  let left = random() * weights.reduce((sum, weight) => sum + weight, 0);
  return Math.max(
    0,
    weights.findIndex((weight) => {
      left -= weight;
      return left < 0;
    }),
  );
}

/** A piece that suits the player's level, better or worse by its quality and by luck. */
function roll({ player, row, random }: Context): Equip {
  const weights = row<{ equipQualityWeight: number[] }>('BoxConfig', player.box.level)?.equipQualityWeight ?? [1];
  const quality = 1 + pick(weights, random);
  const slot = 1 + Math.floor(random() * slots.length);
  const stage = Math.min(stages.length, 1 + Math.floor(player.level / 10));
  const worth = (4 + player.level * 2) * (1 + quality * 0.35) * (0.85 + random() * 0.3);
  const attrs = {
    1: Math.round(worth * 5),
    2: Math.round(worth * (slot === 1 ? 1.8 : 0.8)),
    3: Math.round(worth * 0.5),
  };
  return { uid: ++player.box.uid, id: equipId(stage, slot), type: slot, quailty: quality, attrs };
}

/** Treasure boxes, and what came out of them. */
export const box: Feature = {
  prepare(player) {
    player.box ??= { level: 1, exp: 0, uid: 0, pending: 0 };
    player.equip ??= { worn: [], open: [] };
  },
  record: ({ player: { box, equip } }) => ({
    boxInfo: { level: box.level, exp: box.exp },
    equipInfo: { equips: equip.worn, openList: equip.open },
  }),
  looks: ({ equip }) => ({ equipMap: Object.fromEntries(equip.worn.map(({ type, id }) => [type, id])) }),
  details: ({ equip }) => ({ equip: Object.fromEntries(equip.worn.map((piece) => [piece.type, piece])) }),
  measures: { 4: ({ player }) => player.box.level },
  requests: {
    openBox(context, fields) {
      const { player, random } = context;
      const count = whole(fields.count ?? 1, 1, MOST_AT_ONCE);
      take(context, [{ id: KEY, count }]);
      player.box.pending += count;
      return { items: [{ id: GOLD, count: 10 }], count, lv: player.level, seed: Math.floor(random() * 233_280) };
    },
    boxReward(context) {
      const { box, equip } = context.player;
      const equips = Array.from({ length: box.pending }, () => roll(context));
      equip.open.push(...equips);
      const items = box.pending ? give(context, [{ id: GOLD, count: 10 * box.pending }]) : [];
      if (box.pending) give(context, [{ id: EXPERIENCE, count: 12 * box.pending }]);
      box.pending = 0;
      return { rewardInfo: { equips, items } };
    },
    equipReplace({ player: { equip } }, { uid }) {
      const piece = equip.open.find((known) => known.uid === uid);
      if (!piece) return { result: 1, desc: 'no such piece' };
      const before = equip.worn.find(({ type }) => type === piece.type);
      equip.worn = [...equip.worn.filter((known) => known !== before), piece];
      equip.open = [...equip.open.filter((known) => known !== piece), ...(before ? [before] : [])];
      return { result: 0 };
    },
    equipSale(context, fields) {
      const { equip } = context.player;
      const wanted = ids(fields.uids);
      const sold = equip.open.filter(({ uid }) => wanted.includes(uid));
      equip.open = equip.open.filter((piece) => !sold.includes(piece));
      const gold = sold.reduce((sum, { quailty }) => sum + 15 * quailty ** 2, 0);
      const items = gold ? give(context, [{ id: GOLD, count: gold }]) : [];
      return { uids: sold.map(({ uid }) => uid), rewardInfo: { items } };
    },
  },
};
