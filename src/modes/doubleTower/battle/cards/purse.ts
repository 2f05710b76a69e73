import { AntiCheatNumber } from '../../../../core/util/AntiCheatNumber';

/** Coins of one side, and what its buffs change about them. */
export class Purse {
  private readonly held: AntiCheatNumber;
  /** All coins that it ever got. */
  total = 0;
  /** Balloons that brought coins; each brings more. */
  payouts = 0;
  /** Row of `DoubleTowerEquipConfig`, 0 without equipment. */
  equipment = 0;
  /** Coins for each fallen enemy: a number, and ten-thousandths of the usual ones. */
  DieAddCoinNum = 0;
  DiePerAddCoinNum = 0;
  CardSellExtraCoins = 0;
  ChariotUpgradeCostReduce = 0;

  constructor(report: () => void) {
    this.held = new AntiCheatNumber(report);
  }

  get coins(): number {
    return this.held.value;
  }
  set coins(coins: number) {
    this.held.value = coins;
  }
}

/** What buffs change. Written names of both sides lead here: `MyDieAddCoinNum`, `EnemyDieAddCoinNum`… */
export const BONUSES = ['DieAddCoinNum', 'DiePerAddCoinNum', 'CardSellExtraCoins', 'ChariotUpgradeCostReduce'] as const;
export type Bonus = (typeof BONUSES)[number];
