import type { Camp } from '../../constants';
import { PERCENT } from '../../constants';
import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import type { Point } from '../show';
import { Trigger } from '../skills/triggers';

/** Coins and equipment of both sides. */
export class DoubleTowerRewardManager extends DoubleTowerBaseManager {
  private readonly coins: Record<Camp, number> = { 1: 0, 2: 0 };
  MyDieAddCoinNum = 0;
  EnemyDieAddCoinNum = 0;
  MyDiePerAddCoinNum = 0;
  EnemyDiePerAddCoinNum = 0;
  MyCardSellExtraCoins = 0;
  EnemyCardSellExtraCoins = 0;
  MyChariotUpgradeCostReduce = 0;
  EnemyChariotUpgradeCostReduce = 0;

  override init(): void {
    const start = this.battle.tables.DoubleTowerBaseConfig?.SilverCoinInitialNum ?? 0;
    this.MyCoin = this.EnemyCoin = start;
  }

  get MyCoin(): number {
    return this.coins[1];
  }
  set MyCoin(coins: number) {
    this.coins[1] = coins;
    this.battle.events.post('DOUBLETOWER_COIN_UPDATE');
  }
  get EnemyCoin(): number {
    return this.coins[2];
  }
  set EnemyCoin(coins: number) {
    this.coins[2] = coins;
    this.battle.events.post('DOUBLETOWER_ENEMY_COIN_UPDATE');
  }

  addMyCoin(amount: number): void {
    this.MyCoin += amount;
  }
  addEnemyCoin(amount: number): void {
    this.EnemyCoin += amount;
  }

  AddCoin(camp: Camp, amount: number, isDeath = false, triggers = true): void {
    const [flat, share] =
      camp === 1
        ? [this.MyDieAddCoinNum, this.MyDiePerAddCoinNum]
        : [this.EnemyDieAddCoinNum, this.EnemyDiePerAddCoinNum];
    const coins = isDeath ? amount + flat + (share / PERCENT) * amount : amount;
    if (camp === 1) this.addMyCoin(coins);
    else this.addEnemyCoin(coins);
    if (triggers) this.battle.entities.CheckTriggerHeroesBuff(Trigger.OnAddCoin, coins, camp);
  }

  SpawnCoinModel(from: Point): void {
    this.battle.show?.coin(from);
  }

  /** Equipment for both sides after each batch of soldiers. */
  SpawnEquipBallon(): void {}
}
