// Battles of the double tower without graphics, for the measuring scripts.
import type { Battle } from '../../src/modes/doubleTower/battle/step';
import { gather } from '../../tools/build/gather';

// The battle uses the game's bus, whose engine reads browser globals while it is loaded.
Object.assign(globalThis, { navigator: globalThis.navigator ?? { userAgent: '', platform: '', maxTouchPoints: 0 } });
const { Battle: TowerBattle } = await import('../../src/modes/doubleTower/battle/step');
const { DoubleTowerAIManager } = await import('../../src/modes/doubleTower/battle/opponents/DoubleTowerAIManager');
const { heroValue } = await import('../../src/modes/doubleTower/heroes');
const { Attr } = await import('../../src/modes/doubleTower/constants');
const { DoubleTowerPvpAIManager } = await import(
  '../../src/modes/doubleTower/battle/opponents/DoubleTowerPvpAIManager'
);

const [WON, LEVEL] = [0, 25];
/** Ranks of the automatic opponent that takes the best card, and of the one that takes any card. */
export const [WISE, CARELESS] = [1001, 1002];

export const tables = {
  ...((await gather()).tables as Record<string, never>),
  DoubleTowerRankConfig: { [WISE]: { aiRandom: 0 }, [CARELESS]: { aiRandom: 100 } },
} as never as Battle['tables'];
export const heroes = Object.values(tables.DoubleTowerHeroConfig!).map((row) => row!);
export type Hero = (typeof heroes)[number];
const hp = tables.DoubleTowerBaseConfig!.CarBasicHP;

let luck = 1;
/** Similar seeds produce similar first numbers, so spread them first. */
export function seed(value: number): void {
  luck = (value * 48_271) % 2_147_483_647;
}
export const below = (count: number): number => {
  luck = (luck * 48_271) % 2_147_483_647;
  return luck % count;
};
export function drawn<Value>(list: readonly Value[], count: number): Value[] {
  const rest = [...list];
  return Array.from({ length: Math.min(count, rest.length) }, () => rest.splice(below(rest.length), 1)[0]);
}

export type Rank = number | 'script' | 'nobody';
const driver = (rank: Rank, camp: 1 | 2) =>
  rank === 'nobody'
    ? undefined
    : (battle: Battle) =>
        rank === 'script' ? new DoubleTowerAIManager(battle, camp) : new DoubleTowerPvpAIManager(battle, rank, camp);

/** Runs a complete battle. Steps of two frames are faster, but slightly less exact. */
export function fight(mine: number[], others: number[], player: Rank, opponent: Rank, frames = 1) {
  // Heroes add HP to their ship. Scripted opponents have only the HP of the ship.
  const chariotHp = (team: number[], rank: Rank): number =>
    rank === 'script' ? hp : team.reduce((sum, hero) => sum + heroValue(tables, Attr.MaxHp, hero, LEVEL), hp);
  const side = (team: number[], rank: Rank) => ({
    heroes: team,
    levelOf: () => LEVEL,
    bonuses: [],
    halos: [],
    chariotHp: chariotHp(team, rank),
  });
  const battle = new TowerBattle({
    tables,
    type: 2,
    seed: below(1e9) + 1,
    sides: { 1: side(mine, player), 2: side(others, opponent) },
    player: driver(player, 1),
    opponent: driver(opponent, 2),
  });
  battle.start();
  let result = -1;
  while (result === -1) result = battle.step(frames);
  const [own, other] = battle.entities.GetAllChariotEntity();
  if (!Number.isFinite(own.GetNowHp() + other.GetNowHp() + battle.rewards.MyCoin)) throw new Error('an invalid number');
  const seconds = battle.data.NowFrame / 60;
  const seats = [1, 2].map((camp) => battle.data.GetHeroIds(camp as 1 | 2).size);
  battle.clear();
  return { isWon: result === WON, seconds, seats };
}

/** Two heroes of the same quality fight with the same three companions. Returns whether the first one has won. */
export function duel(hero: Hero, isFirst: boolean, frames = 1): { rival: Hero; hasWon: boolean } {
  const rivals = heroes.filter(({ quality, group }) => quality === hero.quality && group !== hero.group);
  const [rival] = drawn(rivals, 1);
  const others = heroes.filter(({ group }) => group !== hero.group && group !== rival.group);
  const friends = drawn(others, 3).map(({ id }) => id);
  const [first, second] = isFirst ? [hero, rival] : [rival, hero];
  const { isWon } = fight([first.id, ...friends], [second.id, ...friends], WISE, WISE, frames);
  return { rival, hasWon: isWon === isFirst };
}
