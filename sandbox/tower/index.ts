/*
 * Lets a player fight upwards floor by floor, collect the reward of a won floor, and sweep the
 * highest completed floor a limited number of times a day. A won fight only notes its floor in
 * `tower.won`; `claim` then moves that number to `tower.stage` and gives the reward. The next
 * fight is always against `stage + 1`, so the same floor comes up again until the reward is
 * claimed.
 */
import { CardPrivilege, Item, System } from '../../src/core/ids';
import { privilegeOf } from '../cards';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { sideIn } from '../equip/plans';
import { claimLate, fightBetween } from '../fights';
import { monsterSide } from '../fights/contenders';
import { give, type Reward, take } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /** Highest completed floor, number of sweeps today, and a floor with an unclaimed reward. */
    tower: { stage: number; cleanOutTime: number; won: number };
  }
}

const DEMON_BOSS = 4;
const SYSTEM = System.BoxTower;

const floorRow = ({ row }: Context, floor: number) => row('DemonBossConfig', floor);

/** Gives the reward of the last completed floor. */
function claim(context: Context): { id: number; rewardInfo: Reward } {
  const { tower } = context.player;
  const floor = floorRow(context, tower.won);
  if (!floor) throw new Refusal('没有可以领取的奖励');
  // The new values are read before anything is assigned, so `stage` gets the floor number although
  // `won` is cleared in the same call.
  Object.assign(tower, { stage: tower.won, won: 0 });
  return { id: tower.stage, rewardInfo: give(context, floor.rewards) };
}

/** The tower of the demon lords. */
export const tower: Feature = {
  prepare(player) {
    player.tower ??= { stage: 0, cleanOutTime: 0, won: 0 };
  },
  record(context) {
    const { tower } = context.player;
    // An update may have removed the floor.
    if (floorRow(context, tower.won)) claimLate(context, DEMON_BOSS, claim);
    return { raidInfo: { demonBossInfo: { stage: tower.stage, cleanOutTime: tower.cleanOutTime } } };
  },
  newDay({ player }) {
    player.tower.cleanOutTime = 0;
    return { cleanOutTime: 0 };
  },
  fights: {
    [DEMON_BOSS](context) {
      const { tower, role, unlock } = context.player;
      const next = tower.stage + 1;
      const floor = floorRow(context, next);
      const demon = floor && monsterSide(context, floor.monsterId);
      if (!demon || !unlock.unlocked.includes(SYSTEM) || role.stage < floor.roleStageId)
        throw new Refusal('还不能挑战');
      const fightResult = fightBetween(context, DEMON_BOSS, sideIn(context, SYSTEM), demon);
      // With `stage` 6, a win sets `won` to 7 and leaves `stage` at 6.
      tower.won = fightResult.win ? next : 0;
      return { fightResult };
    },
  },
  claims: { [DEMON_BOSS]: claim },
  requests: {
    towerSweep(context, { stage }) {
      const { tower } = context.player;
      const floor = floorRow(context, tower.stage);
      if (!floor || stage !== tower.stage) throw new Refusal('还不能扫荡');
      const base = context.row('DemonBossBaseConfig', 'cleanoutNum') ?? 0;
      const most = base + privilegeOf(context, CardPrivilege.TowerSweeps);
      if (tower.cleanOutTime >= most) throw new Refusal('今天的扫荡次数已经用完');
      // The number of sweeps already made today picks the price, and later sweeps cost as much as
      // the last entry. With costs [0, 20, 50], the first is free, the second costs 20, and the
      // third and fifth cost 50.
      const count = floor.cleanoutCost[tower.cleanOutTime] ?? floor.cleanoutCost.at(-1)!;
      if (count) take(context, [{ id: Item.Jade, count }]);
      tower.cleanOutTime++;
      return { cleanOutTime: tower.cleanOutTime, rewardInfo: give(context, floor.cleanoutRewards) };
    },
  },
};
