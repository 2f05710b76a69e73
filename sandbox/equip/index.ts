import { slots } from '../../content/main/equipment';
import { Item } from '../../src/core/ids';
import type { PlayerInfo } from '../../src/role/player/PlayerInfoModel';
import { type Attributes, addAttributes } from '../../src/ui/values/attributes';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import type { Player } from '../core/records';
import { nameIn } from '../core/words';
import { give } from '../items/counts';
import { type Equip, makePiece } from './pieces';

/** Selection of a preset in each growth system. */
export interface Choices {
  formation: number;
  spirit: number;
  /** Index of the talent preset. */
  fate: number;
}

declare module '../core/records' {
  interface Player {
    equip: {
      /** The equipped preset. */
      plan: number;
      /** The pieces of each plan. */
      plans: Record<number, Equip[]>;
      choices: Record<number, Choices>;
      names: Record<number, string>;
      /** Fight type → preset. */
      battle: Record<number, number>;
      /** Equipment from boxes that waits for a decision. */
      open: Equip[];
    };
  }
}

/** The id of the only list of unequipped pieces. */
const OPEN_LIST = 1;
const MOST_NAME = 5;
const MOST_ID = 2 ** 31;
/** Maximum number of pieces in one sale. Boxes leave fewer undecided (`MOST_WAITING`). */
const MOST_SOLD = 1000;
/** The systems that unlock the second and third preset. */
const PLAN_SYSTEMS = [0, 123, 124];

/** Initial selection of every preset. It takes effect when the system is unlocked. */
export const FIRST = { formation: 21001, spirit: 24001, fate: 0, valhalla: 0, elfPlan: 1 } satisfies Choices;
/** Selections of a player who owns nothing yet. */
const NOTHING = { sword: 0, artifact: {}, orb: {}, bloodline: 0, elf: {} };

/** Equipment of a preset, by default the current one. */
export const wornBy = ({ equip }: Player, plan = equip.plan): Equip[] => equip.plans[plan] ?? [];

const byType = (equips: readonly Equip[]) => Object.fromEntries(equips.map((piece) => [piece.type, piece]));

/** Selection of the current preset in the growth systems. */
export const choicesOf = ({ equip }: Player): Choices => equip.choices[equip.plan];

/** Selections of the presets that the player can use. */
export const openPresets = ({ equip, unlock }: Player): Choices[] =>
  PLAN_SYSTEMS.flatMap((system, plan) => (!plan || unlock.unlocked.includes(system) ? [equip.choices[plan]] : []));

function planOf({ unlock }: Player, wanted: unknown): number {
  const plan = whole(wanted, 0, PLAN_SYSTEMS.length - 1);
  if (plan && !unlock.unlocked.includes(PLAN_SYSTEMS[plan])) throw new Refusal('方案尚未解锁');
  return plan;
}

/** Equipment: up to three presets, and undecided pieces. */
export const equip: Feature = {
  prepare(player) {
    player.equip = Object.assign({ plan: 0, plans: {}, choices: {}, names: {}, battle: {}, open: [] }, player.equip);
    const { choices } = player.equip;
    for (const plan of PLAN_SYSTEMS.keys()) choices[plan] = { ...FIRST, ...choices[plan] };
  },
  record: ({ player: { equip } }) => ({
    equipInfo: {
      equipMap: Object.fromEntries(Object.entries(equip.plans).map(([plan, pieces]) => [plan, byType(pieces)])),
      index: equip.plan,
      setInfo: equip.choices,
      openListMap: { [OPEN_LIST]: equip.open },
      planNames: equip.names,
      battlePlans: equip.battle,
    },
  }),
  looks: (player) => ({ equipMap: Object.fromEntries(wornBy(player).map(({ type, id }) => [type, id])) }),
  details: ({ player }) => ({ equip: byType(wornBy(player)) }),
  attributes: ({ player }) => wornBy(player).reduce<Attributes>((sum, { attrs }) => addAttributes(sum, attrs), {}),
  gm: {
    /** GM command: wears equipment of a level and quality: "dress 80 7". Its level may be higher than the player's. */
    dress(context, level, quality = '5') {
      const { player, server, random } = context;
      const values = [whole(Number(level), 1, 1000), whole(Number(quality), 1, 7)] as const;
      player.equip.plans[player.equip.plan] = slots.map((_, i) =>
        makePiece(random, ++player.box.uid, ...values, i + 1),
      );
      // The client learns of its equipment only with the complete record.
      queueMicrotask(() => {
        const record = server.gather(player.id, (feature, context) => feature.record?.(context));
        server.attempt(player.id, (context) => context.push('playerInfo', record as unknown as PlayerInfo));
      });
    },
  },
  requests: {
    equipReplace({ player }, { uid, mapId }) {
      const { equip } = player;
      const plan = planOf(player, mapId ?? equip.plan);
      const piece = equip.open.find((known) => known.uid === uid);
      if (!piece) return { result: 1, desc: 'no such piece' };
      const worn = wornBy(player, plan);
      const before = worn.find(({ type }) => type === piece.type);
      equip.plans[plan] = [...worn.filter((known) => known !== before), piece];
      equip.open = [...equip.open.filter((known) => known !== piece), ...(before ? [before] : [])];
      return { result: 0 };
    },
    equipSale(context, fields) {
      const { equip } = context.player;
      const wanted = ids(fields.uids, MOST_SOLD);
      const sold = equip.open.filter(({ uid }) => wanted.includes(uid));
      equip.open = equip.open.filter((piece) => !sold.includes(piece));
      const gold = sold.reduce((sum, { quailty }) => sum + 15 * quailty ** 2, 0);
      const rewardInfo = give(context, gold ? [{ id: Item.Gold, count: gold }] : []);
      return { uids: sold.map(({ uid }) => uid), rewardInfo };
    },
    changeMainPlan({ player }, { index }) {
      const { equip } = player;
      const worn = choicesOf(player);
      equip.plan = planOf(player, index);
      // Selections missing in the new preset are copied from the previous one.
      equip.choices[equip.plan] = { ...worn, ...choicesOf(player) };
      return { index: equip.plan, setInfo: { ...NOTHING, ...FIRST, ...choicesOf(player) } };
    },
    changeBattlePlan({ player, row }, fields) {
      const presetId = whole(fields.presetId, 0, MOST_ID);
      if (!row('RaidPresetConfig', presetId)) throw new Refusal('没有这个玩法');
      player.equip.battle[presetId] = planOf(player, fields.plan);
      return { presetId, plan: player.equip.battle[presetId] };
    },
    planRename({ player: { equip } }, fields) {
      const name = nameIn(fields.name, MOST_NAME);
      if (!name) throw new Refusal('名字不可用');
      equip.names[equip.plan] = name;
      return { plan: equip.plan, name };
    },
  },
};
