import { AntiCheatNumber } from '../../../../core/util/AntiCheatNumber';

/** Coins of a side, and the bonuses from its buffs. */
export class Purse {
  private readonly held: AntiCheatNumber;
  /** Total number of coins received in the battle. */
  total = 0;
  /** Number of balloons that contained coins. Each one gives more than the last. */
  payouts = 0;
  /** Id in `DoubleTowerEquipConfig`; 0 without equipment. */
  equipment = 0;
  /** Additional coins for each defeated enemy: a fixed number, and a share in 1/10000. */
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

/** Bonuses changed by buffs. The reward manager has them for both sides, as `MyDieAddCoinNum`, `EnemyDieAddCoinNum` and so on. */
export const BONUSES = ['DieAddCoinNum', 'DiePerAddCoinNum', 'CardSellExtraCoins', 'ChariotUpgradeCostReduce'] as const;
export type Bonus = (typeof BONUSES)[number];
