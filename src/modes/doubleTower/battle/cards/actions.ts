import { type Camp, FIELD, HERO } from '../../constants';
import { heroData } from '../../heroes';
import { drawOffer } from '../rules';
import { type Battle, ENDED } from '../step';
import type { DoubleTowerHeroEntity } from '../units/DoubleTowerHeroEntity';

// Actions of a side in a battle, for players and computer opponents.

export enum Refusal {
  None,
  Ended,
  NoCoins,
  /** The chariot has its maximum number of heroes. */
  Full,
  /** The chariot needs a higher level first. */
  NoSeat,
  HighestLevel,
  NoCards,
}

/** Whether a hero can be taken: he gets a seat, or another star. */
export function canTake(battle: Battle, camp: Camp, hero: number): Refusal {
  const { data, tables, state } = battle;
  if (state === ENDED) return Refusal.Ended;
  if (data.GetHeroStarByHeroId(hero, camp)) return Refusal.None;
  const count = data.GetHeroIds(camp).size;
  if (count >= (tables.DoubleTowerBaseConfig?.CarLevelLimit ?? 0)) return Refusal.Full;
  return count >= data.GetHeroMaxCount(camp) ? Refusal.NoSeat : Refusal.None;
}

/**
 * Reserves the seat or the star immediately. Call the returned function at the end of the card's animation, to add the hero or to apply the
 * star.
 */
export function book(battle: Battle, camp: Camp, hero: number): () => void {
  const { data } = battle;
  const seat = data.GetHeroSitByHeroId(hero, camp);
  if (seat) {
    data.AddHero(seat, hero, camp);
    return () => battle.entities.GetHeroEntityByHeroId(hero, camp)?.OnUpgrade();
  }
  const free = data.GetCurAddSit(camp);
  data.AddHero(free, hero, camp);
  return () => void addHero(battle, camp, hero, free);
}

/** Takes a card without an animation. */
export function take(battle: Battle, camp: Camp, hero: number): Refusal {
  const refusal = canTake(battle, camp, hero);
  if (refusal === Refusal.None) book(battle, camp, hero)();
  return refusal;
}

export function addHero(battle: Battle, camp: Camp, hero: number, seat: number): DoubleTowerHeroEntity | undefined {
  const { entities, tables, data } = battle;
  const row = tables.DoubleTowerHeroConfig?.[hero];
  if (!row) {
    console.warn(`英雄id${hero}不存在`);
    return undefined;
  }
  if (entities.GetHeroEntityByHeroId(hero, camp)) {
    console.warn(`已存在英雄${hero}实体`);
    return undefined;
  }
  const { setup } = data.sides[camp];
  const record = heroData(tables, hero, Math.floor(setup.levelOf(hero)), setup.bonuses);
  record.sit = seat;
  const chariot = entities.GetChariotEntity(camp);
  const entity = entities.CreateHeroEntity({
    pos: FIELD.chariots[camp],
    type: HERO,
    camp,
    heroData: record,
    chariot,
    configData: row,
  });
  // A second card of the hero may have arrived before the first one.
  if (entity.getStar() > 1) {
    entity.updateAttrByUpStar();
    entity.SetHeroStar();
  }
  return entity;
}

/** Pays for new cards and draws them. */
export function refresh(battle: Battle, camp: Camp): number[] | Refusal {
  const { data, rewards, state } = battle;
  if (state === ENDED) return Refusal.Ended;
  const price = data.GetHeroRefreshCostNum(camp);
  if (rewards.purses[camp].coins < price) return Refusal.NoCoins;
  const offer = drawOffer(battle, data.sides[camp].setup.heroes, camp);
  if (!offer.length) return Refusal.NoCards;
  if (camp === 2) battle.events.post('DT_PVP_AI_TEST_LIST');
  data.sides[camp].refreshes++;
  rewards.pay(camp, price);
  return offer;
}

/** Price of the next level of the chariot; undefined at the maximum. */
export function upgradeCost({ tables, data, rewards }: Battle, camp: Camp): number | undefined {
  const price = tables.DoubleTowerBaseConfig?.LevelUpCost[data.GetTowerLevel(camp) - 1];
  return price === undefined ? undefined : Math.max(price - rewards.purses[camp].ChariotUpgradeCostReduce, 0);
}

export function upgradeChariot(battle: Battle, camp: Camp): Refusal {
  if (battle.state === ENDED) return Refusal.Ended;
  const price = upgradeCost(battle, camp);
  if (price === undefined) return Refusal.HighestLevel;
  if (!battle.rewards.pay(camp, price)) return Refusal.NoCoins;
  battle.data.UpgradeChariotLevel(camp);
  return Refusal.None;
}
