import type { Context } from '../core/Context';
import { type Feature, type Fields, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { type Equip, roll } from '../equip/pieces';
import { give, take } from '../items';
import { hunt, tellNeighbours } from './neighbours';

declare module '../core/records' {
  interface Player {
    box: {
      level: number;
      /** Steps that are paid towards the next level. */
      exp: number;
      /** When the next level is there, in seconds; 0 while it is not on its way. */
      upgradeFinishTime: number;
      tier: number;
      tierExp: number;
      tierUpTime: number;
      summonCount: number;
      summonExp: number;
      summonFreeCount: number;
      uid: number;
      /** What came out of opened boxes and was not taken yet. */
      unclaimed: Equip[];
    };
  }
}

const KEY = 4;
const JADE = 1;
const GOLD = 2;
const EXPERIENCE = 3;
const SPEED_UP = 6;
/** Seconds that one talisman takes off. */
const SKIPPED = 300;
const MOST_AT_ONCE = 10;
/** How often a box holds something besides equipment. */
const LUCK = 0.03;
const EXPERIENCE_EACH = 12;

const BOSS_PIECES = 5;
/** Even a single box is defended. */
const FEWEST_BLOWS = 3;

/** Opens boxes: what is in them falls to the ground. */
function open(context: Context, equips: Equip[], lv = context.player.level): object {
  const experience = { id: EXPERIENCE, count: EXPERIENCE_EACH * equips.length };
  return {
    items: [experience, ...equips.map(({ id }) => ({ id, count: 1 }))],
    count: Math.max(FEWEST_BLOWS, equips.length),
    lv,
    seed: Math.floor(context.random() * 233_280),
  };
}

const rollMany = (context: Context, pieces: number): Equip[] => Array.from({ length: pieces }, () => roll(context));

/** The player's own: he takes it later, and the others on his map see it. */
function openOwn(context: Context, pieces: number, { index, speedUp }: Fields, lv?: number): object {
  const equips = rollMany(context, pieces);
  context.player.box.unclaimed.push(...equips);
  const opening = open(context, equips, lv);
  tellNeighbours(context, 'otherOpenBox', {
    index: whole(index ?? -1, -1, 1000),
    speedUp: speedUp === true,
    ...opening,
  });
  return opening;
}

const constants = ({ row }: Context) => ({
  mapBossMaxNum: row<number>('ConstConfig', 'mapBossMaxNum') ?? 0,
  mapBossCallCost: row<number>('ConstConfig', 'mapBossCallCost') ?? 0,
  mapBossFreeNum: row<number>('ConstConfig', 'mapBossFreeNum') ?? 0,
});

/** Every box brings the next boss nearer. */
function gather(context: Context, count: number): void {
  const { box } = context.player;
  const { mapBossMaxNum: most, mapBossCallCost: cost } = constants(context);
  if (box.summonCount >= most) return;
  box.summonExp += count;
  box.summonCount += Math.floor(box.summonExp / cost);
  box.summonExp = box.summonCount >= most ? 0 : box.summonExp % cost;
}

type Box = Context['player']['box'];
type Growth = 'level' | 'tier';

const NEW_BOX: Omit<Box, 'unclaimed'> = {
  level: 1,
  exp: 0,
  upgradeFinishTime: 0,
  tier: 1,
  tierExp: 0,
  tierUpTime: 0,
  summonCount: 0,
  summonExp: 0,
  summonFreeCount: 0,
  uid: 0,
};
const growth = ({ uid: _uid, unclaimed: _unclaimed, ...rest }: Box) => ({ ...rest });

/** How a level and a stage grow alike: steps are paid one by one, and after the last one time must pass. */
const WAYS = {
  level: { steps: 'exp', end: 'upgradeFinishTime', table: 'BoxConfig', costs: 'levelUpCost', item: GOLD },
  tier: { steps: 'tierExp', end: 'tierUpTime', table: 'BoxTierConfig', costs: 'tierUpCost', item: JADE },
} as const;

const rowOf = ({ player, row }: Context, kind: Growth) =>
  row<Record<string, unknown> & { upTime: number }>(WAYS[kind].table, player.box[kind]);

function grow(context: Context, kind: Growth): object {
  const { player, now, row } = context;
  const { steps, end, costs, table, item } = WAYS[kind];
  const { box } = player;
  const prices = rowOf(context, kind)?.[costs] as number[] | undefined;
  if (box[end] || !prices || !row(table, box[kind] + 1)) throw new Refusal('现在不能提升');
  take(context, [{ id: item, count: prices[box[steps]] }]);
  box[steps]++;
  if (box[steps] >= prices.length) box[end] = Math.ceil(now / 1000) + rowOf(context, kind)!.upTime;
  return { result: 0, ...growth(box) };
}

/** Levels and stages whose time is over are there. */
function ripen({ player: { box }, now }: Context): void {
  for (const kind of ['level', 'tier'] as const) {
    const { steps, end } = WAYS[kind];
    if (!box[end] || box[end] * 1000 > now) continue;
    box[kind]++;
    box[steps] = box[end] = 0;
  }
}

/** Treasure boxes, and what came out of them. */
export const box: Feature = {
  prepare(player) {
    player.box = { ...NEW_BOX, ...player.box };
    player.box.unclaimed ??= [];
  },
  record: ({ player: { box } }) => ({ boxInfo: growth(box) }),
  tick(context) {
    hunt(context, (who, pieces) => open(who, rollMany(who, pieces)));
  },
  newDay({ player }) {
    player.box.summonFreeCount = 0;
  },
  measures: { 4: ({ player }) => player.box.level },
  requests: {
    openBox(context, fields) {
      const count = whole(fields.count ?? 1, 1, MOST_AT_ONCE);
      take(context, [{ id: KEY, count }]);
      gather(context, count);
      return openOwn(context, count, fields);
    },
    openBoxSpeedUp(context, fields) {
      const speedUp = fields.speedUp === true;
      tellNeighbours(context, 'otherOpenSpeedUp', { speedUp });
      return { speedUp };
    },
    summonBoss(context, fields) {
      const { player, row } = context;
      const { box } = player;
      const free = constants(context).mapBossFreeNum;
      if (box.summonFreeCount >= free && !box.summonCount) throw new Refusal('没有召唤次数');
      take(context, [
        { id: KEY, count: row<{ mapBossSummonCost: number }>('BoxConfig', box.level)!.mapBossSummonCost },
      ]);
      if (box.summonFreeCount < free) box.summonFreeCount++;
      else box.summonCount--;
      return { ...growth(box), ...openOwn(context, BOSS_PIECES, { speedUp: fields.speedUp }, player.level + 5) };
    },
    boxUpgradeCheck(context) {
      ripen(context);
      return { result: 0, ...growth(context.player.box) };
    },
    boxLevelUp: (context) => grow(context, 'level'),
    boxStageUp: (context) => grow(context, 'tier'),
    boxLevelSkip(context, fields) {
      const { box } = context.player;
      const { end } = WAYS[fields.tier === true ? 'tier' : 'level'];
      const needed = Math.ceil((box[end] - context.now / 1000) / SKIPPED);
      if (!box[end] || needed < 1) throw new Refusal('不需要加速');
      const count = whole(fields.count, 1, needed);
      take(context, [{ id: SPEED_UP, count }]);
      box[end] -= count * SKIPPED;
      ripen(context);
      return { result: 0, ...growth(box) };
    },
    boxReward(context) {
      const { box, equip } = context.player;
      const equips = box.unclaimed;
      box.unclaimed = [];
      equip.open.push(...equips);
      if (!equips.length) return { rewardInfo: { equips, items: [] } };
      const found = [{ id: EXPERIENCE, count: EXPERIENCE_EACH * equips.length }];
      if (context.random() < LUCK * equips.length) found.push({ id: SPEED_UP, count: 1 });
      return { rewardInfo: { equips, items: give(context, found) } };
    },
  },
};
