import type { BehaviourRow, PlayerAiBase, PlayerAiRow } from '../../src/modes/doubleTower/tables';
import { kinds } from '../valhalla/kinds';
import { built, heroes } from './heroes';
import { Effect } from './kit';
import { attacks } from './worth';

const ids = new Map(kinds.map(({ name, id }) => [name, id]));

/** Heroes of the scripted opponent in the order in which they enter the ship. */
const CREWS: string[][] = [
  ['石头', '霜刃', '红绸', '破阵', '流觞', '沧舟'],
  ['赤羽', '陶然', '知音', '青囊', '燧安', '炎翎'],
  ['飞花', '折柳', '归雁', '寒锋', '素商', '无名'],
  ['老秦', '磐公', '驼铃', '听潮', '凝雪', '镇岳'],
  ['小篙', '网娘', '老柯', '金缕', '蘅芷', '坤仪'],
];
/** Steps of the opponent: seconds until the next step, number of seats, and the stars of each hero. */
const STEPS: [seconds: number, level: number, ...stars: number[]][] = [
  [6.3, 1, 1],
  [6.3, 2, 1, 1],
  [7.1, 2, 2, 1],
  [6.3, 3, 2, 1, 1],
  [7.1, 3, 2, 2, 1],
  [7.1, 4, 2, 2, 1, 1],
  [8.6, 4, 3, 2, 1, 1],
  [8.6, 5, 3, 2, 2, 1, 1],
  [11.8, 5, 3, 3, 2, 2, 1],
  [11.8, 6, 3, 3, 2, 2, 1, 1],
  [11.8, 6, 3, 3, 3, 2, 2, 1],
  [13.4, 6, 3, 3, 3, 3, 2, 2],
  [13.4, 6, 3, 3, 3, 3, 3, 3],
];
const ROOM = 100;
const behaviours: Record<number, BehaviourRow> = Object.fromEntries(
  CREWS.flatMap((crew, script) =>
    STEPS.map(([seconds, carLevel, ...stars], step) => [
      script * ROOM + step + 1,
      { time: seconds * 60, carLevel, hero: stars.map((star, seat) => ({ id: ids.get(crew[seat])!, star })) },
    ]),
  ),
);

const [COINS, CORE, HALO, HELPED] = [1, 2, 3, 5];
const EARNS: number[] = [
  Effect.CoinsPerSecond,
  Effect.Coins,
  Effect.CoinsByOccupation,
  Effect.CoinsPerKill,
  Effect.CoinShareOfKills,
  Effect.MoreCoins,
];

/** Value of a card for ranked opponents. */
const judged = (hero: (typeof heroes)[number]): PlayerAiRow => {
  const own = (skill: number) => built.buffs.filter(({ id }) => Math.floor(id / 10) === skill);
  const talent = own(hero.starPassiveSkill1);
  const halo = built.halos.find(({ id }) => Math.floor(id / 10) === hero.starPassiveSkill1);
  const friends = heroes.filter(({ id, occupation }) => id !== hero.id && occupation === hero.occupation);
  return {
    type: [
      ...(talent.some(({ effectType }) => EARNS.includes(effectType)) ? [COINS] : []),
      ...(halo?.conditionValues ? [CORE] : []),
      // Every hero benefits from others, so a hero is taken as soon as a seat is free.
      HALO,
      HELPED,
    ],
    value: Math.round(attacks[hero.quality] * 1.25),
    additionId: [friends.map(({ id }) => id)],
    buildExtraValue: [4],
    battleExtraValue: [8],
  };
};

const mind: PlayerAiBase = {
  coinOutputValue: [0.3, 0.5, 0.8],
  haloGetValue: [12, 14, 16],
  // New heroes have priority over stars. Without a free seat the opponent saves coins for his ship.
  upgradeValue: [-20, -10],
  haloUpgradeValue: [0, 0],
  coreHaloGetValue: [10, 25, 30, 30, 30],
  coreHaloUpgradeValue: [5, 10, 10, 10, 10],
  coreHaloActivationValue: [5, 15, 20, 20, 20, 20],
  extendDecisionValue: 0,
};

export const opponentTables = {
  DoubleTowerBehaviourConfig: behaviours,
  DoubleTowerPlayerAIConfig: Object.fromEntries(heroes.map((hero) => [hero.id, judged(hero)])),
  DoubleTowerPalyerAIBaseConfig: mind,
};
