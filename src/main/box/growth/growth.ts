import { GameModules } from '../../../core/modules/GameModules';
import { GameServer } from '../../../net/clock/GameServer';

export const [JADE, GOLD, SPEED_UP] = [1, 2, 6];
/** Seconds by which one talisman shortens the waiting time. */
export const SKIPPED = 300;

/** Progress of the box towards its next level or stage. */
export interface Growth {
  /** The number of paid steps and the price of each step. */
  paid: number;
  costs: readonly number[];
  currency: number;
  /** End of the waiting time in seconds (server time); 0 while steps are unpaid. */
  end: number;
  isLast: boolean;
}

export function levelGrowth(): Growth {
  const { level, exp, upgradeFinishTime } = GameModules.BoxLayerModel.getBoxInfo();
  const rows = GameModules.Config.BoxConfig;
  const costs = rows?.[level]?.levelUpCost ?? [];
  return { paid: exp, costs, currency: GOLD, end: upgradeFinishTime, isLast: !rows?.[level + 1] };
}

export function stageGrowth(): Growth {
  const { tier, tierExp, tierUpTime } = GameModules.BoxLayerModel.getBoxInfo();
  const rows = GameModules.Config.BoxTierConfig;
  return {
    paid: tierExp,
    costs: rows?.[tier]?.tierUpCost ?? [],
    currency: JADE,
    end: tierUpTime,
    isLast: !rows?.[tier + 1],
  };
}

export const isGrowing = ({ end }: Growth): boolean => end > GameServer.serverTime;

/** Whether the player can pay for the next step. */
export const canPay = ({ paid, costs, currency }: Growth, report = false): boolean =>
  paid < costs.length && GameModules.ItemModel.checkItemEnough(currency, costs[paid], report);

export const canGrow = (growth: Growth): boolean => !growth.isLast && !growth.end && canPay(growth);

/** Talismans needed to finish a waiting time. */
export const neededSkips = (end: number): number => Math.max(0, Math.ceil((end - GameServer.serverTime) / SKIPPED));
