/*
 * Answers the client's mine requests: it parses the fields, lets the shaft code change the
 * player's `MineRecord`, then charges costs and gives rewards. Blocks broken by a dig leave events
 * in `mine.events`, which later requests open, claim or fight until they are used up. Paid digs
 * also count towards boxes, which are claimed separately. The first level is created on the first
 * request that needs it, so the record may still be at level 0 before that.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import { Attr } from '../../src/battle/record/types';
import { CardPrivilege, System } from '../../src/core/ids';
import type { DealResult } from '../../src/modes/mine/messages';
import { ENERGY, isOpen, isPlain, type MineInfo } from '../../src/modes/mine/rules';
import { EventKind, type MineEventRow, type MineTables } from '../../src/modes/mine/tables';
import { Card } from '../../src/shop/shop/rows';
import { isHeld, privilegeOf } from '../cards';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, list, whole } from '../core/fields';
import { fightBetween } from '../fights';
import { monsterSide, playerSide } from '../fights/contenders';
import { give, take } from '../items/counts';
import { beginLevel, dig, leaves, lift, type MineRecord, newMine } from './shaft';

declare module '../core/records' {
  interface Player {
    mine: MineRecord;
  }
}

const MOST = 1e9;
/** Attributes that the difficulty of a fight changes. */
const STRENGTH = [Attr.Hp, Attr.Attack, Attr.Defence, Attr.Speed];
/**
 * A choice of 1 pays for a box with `keyUse`; otherwise the price comes from `energyUse`.
 */
const [WITH_KEY] = [1];

const tablesOf = ({ tables }: WorldContext): MineTables => tables as MineTables;

/**
 * Summary for the `mine` push. Blocks, shop goods and the player's position are left out;
 * `mineStart` returns those.
 */
const infoOf = ({ levelId, meter, cycle, circleId, boxCounter, boxRewardCount, events }: MineRecord): MineInfo => ({
  levelId,
  meter,
  cycle,
  circleId,
  boxCounter,
  boxRewardCount,
  events,
});

const counters = ({ boxCounter, boxRewardCount }: MineRecord) => ({ boxCounter, boxRewardCount });

/** Returns the player's mine. Creates the first level if necessary. */
function mineOf(context: Context): MineRecord {
  const { player, random } = context;
  if (!player.unlock.unlocked.includes(System.Mine)) throw new Refusal('尚未开启');
  // Level 0 means that no level has begun. `beginLevel` starts the one after `levelId`, here level
  // 1.
  if (!player.mine.levelId) beginLevel(player.mine, tablesOf(context), random);
  return player.mine;
}

const pathOf = (value: unknown) =>
  list(value, 500).map((cell) => {
    const { meter, col } = fieldsOf(cell);
    return { meter: whole(meter, -MOST, MOST), col: whole(col, 0, 7) };
  });

/**
 * Counts a dig. After a certain number of digs, the player gets a box. Digs do not count while he has the maximum
 * number of boxes.
 */
function countDig(mine: MineRecord, { MineBaseConfig: { triggerNum, boxNum } }: MineTables): void {
  if (mine.boxRewardCount >= boxNum) return;
  mine.boxCounter++;
  // With a `triggerNum` of 3, the third counted dig sets the counter back to 0 and adds a box.
  if (mine.boxCounter < triggerNum) return;
  mine.boxCounter = 0;
  mine.boxRewardCount++;
}

/** Calculates a fight against a monster with about the strength of the player. */
function fight(context: Context, { monsterId = 0, difficulty = [] }: MineEventRow, useTime: number) {
  const own = playerSide(context);
  const foe = monsterSide(context, monsterId);
  if (!foe) throw new Refusal('暂未开放');
  // Difficulty is in parts per 10,000 and chosen by how often the event was used. A missing entry
  // means equal strength.
  const rate = (difficulty[useTime] ?? 10_000) / 10_000;
  const attrs = { ...foe.contender.attrs };
  // The monster's own values for these attributes are replaced by scaled values of the player. At
  // a rate of 0.8, an attack of 1234 becomes 987. The minimum of 1 also covers attributes the
  // player lacks.
  for (const id of STRENGTH) attrs[id] = Math.max(1, Math.floor((own.contender.attrs[id] ?? 0) * rate));
  return fightBetween(context, FightType.Mine, own, { ...foe, contender: { ...foe.contender, attrs } });
}

/** Opens, claims or fights one event. */
function deal(context: Context, uid: number, choice: number): DealResult {
  const { mine } = context.player;
  // Events that are used up have been removed from the list, so a repeated claim ends in the
  // refusal below.
  const event = mine.events.find((one) => one.uid === uid);
  const row = event && tablesOf(context).MineEventConfig[event.id];
  if (!event || !row) throw new Refusal('已经领取过了');
  // Kept from before the increment, because price, difficulty and rewards of this use are all
  // looked up with it.
  const { useTime } = event;
  const isFree = isPlain(row);
  // Shops are not dealt with here. They stay in `mine.events`, where `isWithPedlar` looks for
  // them.
  if (row.type === EventKind.Shop || (!isFree && !isOpen(row, useTime))) throw new Refusal('已经领取过了');
  const cost = choice === WITH_KEY && row.type === EventKind.Box ? row.keyUse![useTime] : row.energyUse?.[useTime];
  // Paid before the fight, so a defeat costs the price too. `useTime` then stays the same, and the
  // next try has the same price and difficulty.
  if (!isFree) take(context, [cost!]);
  const fightResult = row.type === EventKind.Battle ? fight(context, row, useTime) : undefined;
  // After a defeat, the player can try again.
  if (fightResult && !fightResult.win) return { event: { ...event }, fightResult };
  event.useTime++;
  // A free event is gone after one use, others once no further use is open.
  if (isFree || !isOpen(row, event.useTime)) mine.events = mine.events.filter((one) => one !== event);
  return {
    event: { ...event },
    rewards: give(context, row.rewards?.[useTime] ?? []),
    ...(fightResult && { fightResult }),
  };
}

/** The mine: a shaft in which the player digs his way up. */
export const mine: Feature = {
  prepare(player) {
    player.mine ??= newMine();
  },
  entered(context) {
    context.push('mine', infoOf(context.player.mine));
  },
  stores: {
    [ENERGY]: (context) => {
      const most = context.row('AssetsRefreshConfig', ENERGY)?.countMax;
      // Converts an absolute bonus into parts per 10,000 of `countMax`, rounded up so that the
      // share is not worth less than the bonus. A bonus of 20 on a maximum of 300 gives 667, which
      // is 20.01; 666 would give only 19.98.
      return most ? Math.ceil((10_000 * privilegeOf(context, CardPrivilege.MineEnergyLimit)) / most) : 0;
    },
  },
  requests: {
    mineStart(context) {
      // Removes the server's own bookkeeping, including the sections that are still to be added.
      const { uid: _uid, next: _next, pieces: _pieces, ...level } = mineOf(context);
      return level;
    },
    mineDig(context, fields) {
      const mine = mineOf(context);
      const tables = tablesOf(context);
      const request = {
        meter: whole(fields.meter, -MOST, MOST),
        col: whole(fields.col, 0, 7),
        itemId: whole(fields.itemId, -1, 100),
        path: pathOf(fields.path),
      };
      const { blockMap, events, broken, item, cost } = dig(mine, tables, request, context.random);
      // Cost and item are known only after the dig. Automatic digging on a block with 2 hits left
      // costs 2 and is charged as `ENERGY`, not as the requested item. Walking costs 0.
      if (cost) {
        take(context, [{ id: item, count: cost }]);
        // One request counts once, no matter how many hits or blocks it took.
        countDig(mine, tables);
      }
      const shopGoods: Record<number, number[]> = {};
      for (const { uid, id } of events) {
        const { type, goods = [] } = tables.MineEventConfig[id] ?? {};
        if (type === EventKind.Shop) shopGoods[uid] = goods;
      }
      // The reply holds only shops uncovered by this dig. The record collects those of the whole
      // level, so that `mineStart` can return them again.
      Object.assign(mine.shopGoods, shopGoods);
      const found = broken.flatMap(({ id }) => tables.MineBlockConfig[id]?.rewards ?? []);
      const { meter, playerMeter, playerCol, finish } = mine;
      return {
        meter,
        playerMeter,
        playerCol,
        finish,
        events,
        shopGoods,
        blockMap,
        ...counters(mine),
        ...(found.length && { rewardInfo: give(context, found) }),
      };
    },
    mineEvent(context, fields) {
      // Called for its unlock check and to create the first level; `deal` reads the record itself.
      mineOf(context);
      const choices = list(fields.choices, 50);
      const uids = list(fields.uids, 50).map((uid) => whole(uid, 1, MOST));
      // Choices belong to uids by index, and events are dealt with in order. A uid listed twice
      // uses the same event twice, or is refused if the first use removed it.
      const dealResult = uids.map((uid, i) => deal(context, uid, whole(choices[i], 0, 1)));
      return { dealResult, ...counters(context.player.mine) };
    },
    mineFinish(context, fields) {
      const mine = mineOf(context);
      const tables = tablesOf(context);
      if (!leaves(mine, tables, pathOf(fields.path))) throw new Refusal('还没有到达出口');
      // Must be read before `beginLevel`, which changes `levelId` to the next level.
      const { rewards } = tables.MineLevelConfig[mine.levelId]!;
      beginLevel(mine, tables, context.random);
      return { rewardInfo: give(context, rewards) };
    },
    mineBox(context) {
      const mine = mineOf(context);
      if (!isHeld(context, Card.Mine)) throw new Refusal('需要有效的灵矿卡');
      if (mine.boxRewardCount <= 0) throw new Refusal('暂无可领取的宝箱');
      // If the player had the maximum number of boxes, digs count again from here on.
      mine.boxRewardCount--;
      return { rewards: give(context, tablesOf(context).MineBaseConfig.boxRewards), ...counters(mine) };
    },
  },
  gm: {
    /** GM command: starts a level with the player at a certain height. */
    mine(context, level = '1', meter = '0') {
      const { mine } = context.player;
      const tables = tablesOf(context);
      // One less than requested, because `beginLevel` moves on by one.
      mine.levelId = whole(Number(level), 1, 100) - 1;
      beginLevel(mine, tables, context.random);
      // A height of 0 keeps the normal start. `lift` also caps the height just below the exit.
      if (Number(meter)) lift(mine, tables, whole(Number(meter), 5, 1000), context.random);
      context.push('mine', infoOf(mine));
    },
  },
};
