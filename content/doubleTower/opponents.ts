import type { BehaviourRow, PlayerAiBase, PlayerAiRow } from '../../src/modes/doubleTower/tables';
import { kinds } from '../valhalla/kinds';
import { built, heroes } from './heroes';
import { Effect } from './kit';

const ids = new Map(kinds.map(({ name, id }) => [name, id]));

/** Crews of the scripted opponent: in this order they come aboard. */
const CREWS: string[][] = [
  ['石头', '霜刃', '红绸', '破阵', '流觞', '沧舟'],
  ['赤羽', '陶然', '知音', '青囊', '燧安', '炎翎'],
  ['飞花', '折柳', '归雁', '寒锋', '素商', '无名'],
  ['老秦', '磐公', '驼铃', '听潮', '凝雪', '镇岳'],
  ['小篙', '网娘', '老柯', '金缕', '蘅芷', '坤仪'],
];
/** Each step: seconds until the next one, seats, and the stars of the crew in their order. */
const STEPS: [seconds: number, level: number, ...stars: number[]][] = [
  [10, 1, 1],
  [12, 2, 1, 1],
  [14, 2, 2, 1],
  [12, 3, 2, 1, 1],
  [14, 3, 2, 2, 1],
  [14, 4, 2, 2, 1, 1],
  [16, 4, 3, 2, 1, 1],
  [16, 5, 3, 2, 2, 1, 1],
  [18, 5, 3, 3, 2, 2, 1],
  [18, 6, 3, 3, 2, 2, 1, 1],
  [18, 6, 3, 3, 3, 2, 2, 1],
  [20, 6, 3, 3, 3, 3, 2, 2],
  [20, 6, 3, 3, 3, 3, 3, 3],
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

/** How ranked opponents value a card. */
const judged = (hero: (typeof heroes)[number]): PlayerAiRow => {
  const own = (skill: number) => built.buffs.filter(({ id }) => Math.floor(id / 10) === skill);
  const talent = own(hero.starPassiveSkill1);
  const halo = built.halos.find(({ id }) => Math.floor(id / 10) === hero.starPassiveSkill1);
  const friends = heroes.filter(({ id, occupation }) => id !== hero.id && occupation === hero.occupation);
  return {
    type: [
      ...(talent.some(({ effectType }) => EARNS.includes(effectType)) ? [COINS] : []),
      ...(halo?.conditionValues ? [CORE] : halo ? [HALO] : []),
      HELPED,
    ],
    value: 80 + hero.quality * 4,
    additionId: [friends.map(({ id }) => id)],
    buildExtraValue: [4],
    battleExtraValue: [8],
  };
};

const mind: PlayerAiBase = {
  coinOutputValue: [0.3, 0.5, 0.8],
  haloGetValue: [5, 8, 12],
  upgradeValue: [5, 25],
  haloUpgradeValue: [1, 2],
  coreHaloGetValue: [10, 25, 30, 30, 30],
  coreHaloUpgradeValue: [5, 10, 10, 10, 10],
  coreHaloActivationValue: [5, 15, 20, 20, 20, 20],
  extendDecisionValue: 1,
  situation: { coinVlaue: 110, cureValue: 95, extendValue: 100 },
};

export const opponentTables = {
  DoubleTowerBehaviourConfig: behaviours,
  DoubleTowerPlayerAIConfig: Object.fromEntries(heroes.map((hero) => [hero.id, judged(hero)])),
  DoubleTowerPalyerAIBaseConfig: mind,
};
