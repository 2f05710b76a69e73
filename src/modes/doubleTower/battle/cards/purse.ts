/** Coins of one side, and what its buffs change about them. */
export class Purse {
  coins = 0;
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
}
