import { type Camp, PERCENT } from '../../constants';
import type { EquipRow } from '../../tables';
import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import type { Point } from '../show';
import { Trigger } from '../skills/triggers';
import { BONUSES, type Bonus, Purse } from './purse';

/** Time in ms from the balloon's start to its opening, and from there to the reward. */
export const [FLIGHT, GIFT] = [5400, 600];
const TOP_QUALITY = 4;

/** The members `MyDieAddCoinNum`, `EnemyDieAddCoinNum` and so on are the bonuses of both sides' purses. */
export interface DoubleTowerRewardManager extends Record<`${'My' | 'Enemy'}${Bonus}`, number> {}
/** Coins and equipment of both sides. */
export class DoubleTowerRewardManager extends DoubleTowerBaseManager {
  readonly purses: Readonly<Record<Camp, Purse>> = { 1: this.newPurse(), 2: this.newPurse() };
  /** Equipment by type, in ascending quality. */
  private readonly m_EquipmentsConfig = new Map<number, EquipRow[]>();

  private get base() {
    return this.battle.tables.DoubleTowerBaseConfig;
  }

  override init(): void {
    for (const camp of [1, 2] as const) this.setCoins(camp, this.base?.SilverCoinInitialNum ?? 0);
    this.m_EquipmentsConfig.clear();
    for (const row of Object.values(this.battle.tables.DoubleTowerEquipConfig ?? {})) {
      if (!row) continue;
      const rows = this.m_EquipmentsConfig.get(row.equipType) ?? [];
      rows.push(row);
      this.m_EquipmentsConfig.set(
        row.equipType,
        rows.sort((a, b) => a.quality - b.quality),
      );
    }
    this.battle.events.post('DOUBLETOWER_EQUIP_UPDATE');
  }

  private newPurse(): Purse {
    return new Purse(() => this.battle.events.post('DOUBLETOWER_CHEAT'));
  }

  private setCoins(camp: Camp, coins: number): void {
    const purse = this.purses[camp];
    purse.total += Math.max(coins - purse.coins, 0);
    purse.coins = coins;
    this.battle.events.post(camp === 1 ? 'DOUBLETOWER_COIN_UPDATE' : 'DOUBLETOWER_ENEMY_COIN_UPDATE');
  }

  get MyCoin(): number {
    return this.purses[1].coins;
  }
  set MyCoin(coins: number) {
    this.setCoins(1, coins);
  }
  get EnemyCoin(): number {
    return this.purses[2].coins;
  }
  set EnemyCoin(coins: number) {
    this.setCoins(2, coins);
  }
  get myAllCoin(): number {
    return this.purses[1].total;
  }
  get enemyAllCoin(): number {
    return this.purses[2].total;
  }
  get MyEquipId(): number {
    return this.purses[1].equipment;
  }
  get EnemyEquipId(): number {
    return this.purses[2].equipment;
  }
  addMyCoin(amount: number): void {
    this.MyCoin += amount;
  }
  addEnemyCoin(amount: number): void {
    this.EnemyCoin += amount;
  }

  /** Pays a price. Returns false if the side has too few coins. */
  pay(camp: Camp, price: number): boolean {
    const { coins } = this.purses[camp];
    if (coins < price) return false;
    this.setCoins(camp, coins - price);
    return true;
  }

  /** Adds coins. Those for a defeated enemy are increased by the side's bonuses. */
  AddCoin(camp: Camp, amount: number, isDeath = false, triggers = true): void {
    const purse = this.purses[camp];
    if (!purse) return;
    const { DieAddCoinNum, DiePerAddCoinNum } = purse;
    const coins = isDeath ? amount + DieAddCoinNum + (DiePerAddCoinNum / PERCENT) * amount : amount;
    this.setCoins(camp, purse.coins + coins);
    if (triggers) this.battle.entities.CheckTriggerHeroesBuff(Trigger.OnAddCoin, coins, camp);
  }

  SpawnCoinModel(from: Point): void {
    this.battle.show?.coin(from);
  }

  /** Starts a balloon for each side. Called after each batch of soldiers. */
  SpawnEquipBallon(): void {
    this.SpawnEquipBallonByCamp(1);
    this.SpawnEquipBallonByCamp(2);
  }

  SpawnEquipBallonByCamp(camp: Camp): void {
    this.battle.show?.balloon?.(camp);
    this.after(FLIGHT, () => this.createEquipment(camp));
  }

  /** Uses the battle's time, so it pauses and ends with the battle. */
  private after(ms: number, run: () => void): void {
    this.battle.timers.doTimer(ms, 1, run, {});
  }

  /** Opens a balloon, which gives better equipment or coins. */
  createEquipment(camp: Camp): void {
    const worn = this.battle.tables.DoubleTowerEquipConfig?.[this.purses[camp].equipment];
    const [equipment = 0, coins = 0] = this.base?.BoxBaseWeight ?? [];
    const { data, show } = this.battle;
    if (worn?.quality === TOP_QUALITY || data.Random(0, equipment + coins) >= equipment) {
      const payout = this.nextPayout(camp);
      show?.coinBurst?.(camp);
      this.after(GIFT, () => this.AddCoin(camp, payout));
      return;
    }
    const type = worn?.equipType ?? this.drawType();
    const first = this.m_EquipmentsConfig.get(type)?.[0];
    if (!first) return;
    show?.equipment?.(camp, first.id);
    this.after(GIFT, () => {
      // Another balloon may have brought the first piece in the meantime.
      if (this.purses[camp].equipment) this.upgradeEquipment(camp);
      else this.wear(camp, first);
      this.battle.events.post('DOUBLETOWER_EQUIP_UPDATE');
    });
  }

  private drawType(): number {
    const weights = this.base?.BoxEquipWeight ?? [];
    let drawn = this.battle.data.Random(
      0,
      weights.reduce((sum, weight) => sum + weight, 0),
    );
    return (
      weights.findIndex((weight) => {
        drawn -= weight;
        return drawn < 0;
      }) + 1
    );
  }

  private wear(camp: Camp, row: EquipRow): void {
    const { halos, tables } = this.battle;
    const before = tables.DoubleTowerEquipConfig?.[this.purses[camp].equipment];
    this.purses[camp].equipment = row.id;
    for (const halo of before?.haloList ?? []) halos.RemoveHalo(camp, halo);
    for (const halo of row.haloList) halos.AddHalo(camp, halo, -1);
  }

  /** Gives the next quality of the side's equipment, or coins if there is none. */
  upgradeEquipment(camp: Camp): void {
    const worn = this.battle.tables.DoubleTowerEquipConfig?.[this.purses[camp].equipment];
    const better = worn && this.m_EquipmentsConfig.get(worn.equipType)?.[worn.quality];
    if (better) this.wear(camp, better);
    else this.AddCoinsByBallon(camp);
  }

  AddCoinsByBallon(camp: Camp): void {
    this.AddCoin(camp, this.nextPayout(camp));
  }

  private nextPayout(camp: Camp): number {
    const { SilverCoinBaseNum = 0, SilverCoinIncreaseNum = 0, SilverCoinMaximumNum = 0 } = this.base ?? {};
    return Math.min(SilverCoinBaseNum + this.purses[camp].payouts++ * SilverCoinIncreaseNum, SilverCoinMaximumNum);
  }
}

for (const bonus of BONUSES)
  for (const [side, camp] of [
    ['My', 1],
    ['Enemy', 2],
  ] as const)
    Object.defineProperty(DoubleTowerRewardManager.prototype, side + bonus, {
      get(this: DoubleTowerRewardManager): number {
        return this.purses[camp][bonus];
      },
      set(this: DoubleTowerRewardManager, value: number) {
        this.purses[camp][bonus] = value;
      },
    });
