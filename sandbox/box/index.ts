import { equipId, slots, stages } from '../../content/main/equipment';
import { type Context, Refusal, type SandboxFeature } from '../core/types';
import { give, take } from '../items';
import { gainExp } from '../player';

interface Equip {
  uid: number;
  id: number;
  type: number;
  quailty: number;
  attrs: Record<number, number>;
}

const KEY = 4;
const GOLD = 2;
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
function roll({ player, tables, random }: Context): Equip {
  const { equipQualityWeight } = (tables.BoxConfig as Record<number, { equipQualityWeight: number[] }>)[
    player.box.level
  ];
  const quality = 1 + pick(equipQualityWeight, random);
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
export const box: SandboxFeature = {
  prepare(player) {
    player.box ??= { level: 1, exp: 0, uid: 0, pending: 0 };
    player.equip ??= { worn: [], open: [] };
  },
  login: ({
    player: {
      box: { level, exp },
      equip,
    },
  }) => ({
    boxInfo: { level, exp },
    equipInfo: { equips: equip.worn, openList: equip.open },
  }),
  requests: {
    2000: (context, { count = 1 }) => {
      const { player, random } = context;
      if (!Number.isInteger(count) || count < 1 || count > MOST_AT_ONCE) throw new Refusal('bad count');
      take(context, [{ id: KEY, count }]);
      player.box.pending += count;
      return { items: [{ id: GOLD, count: 10 }], count, lv: player.level, seed: Math.floor(random() * 233_280) };
    },
    2001: (context) => {
      const { player } = context;
      const equips = Array.from({ length: player.box.pending }, () => roll(context));
      player.equip.open.push(...equips);
      gainExp(context, 12 * player.box.pending);
      player.box.pending = 0;
      return { rewardInfo: { equips, items: [] } };
    },
    2200: ({ player: { equip } }, { uid }) => {
      const piece = (equip.open as Equip[]).find((known) => known.uid === uid);
      if (!piece) return { result: 1, desc: 'no such piece' };
      const before = (equip.worn as Equip[]).find(({ type }) => type === piece.type);
      equip.worn = [...(equip.worn as Equip[]).filter((known) => known !== before), piece];
      equip.open = [...(equip.open as Equip[]).filter((known) => known !== piece), ...(before ? [before] : [])];
      return { result: 0 };
    },
    2201: (context, { uids }) => {
      const { equip } = context.player;
      const wanted = new Set(uids as number[]);
      const sold = (equip.open as Equip[]).filter(({ uid }) => wanted.has(uid));
      equip.open = (equip.open as Equip[]).filter((piece) => !sold.includes(piece));
      const gold = sold.reduce((sum, { quailty }) => sum + 15 * quailty ** 2, 0);
      const items = gold ? give(context, [{ id: GOLD, count: gold }]) : [];
      return { uids: sold.map(({ uid }) => uid), rewardInfo: { items } };
    },
  },
};
