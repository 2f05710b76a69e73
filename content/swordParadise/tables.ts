/*
 * Builds the config tables for a daily boss challenge out of two short lists of tuples.
 * Object.fromEntries keys each row by its position plus one, so a row put in the middle renumbers
 * all that follow it. The place list gives jade directly and box keys as a fifth of it: 200 jade
 * brings 40 keys and 30 brings 6, so an amount that 5 does not divide would give a fraction. The
 * remaining tables are joined by shared keys.
 */
import { Item, stack, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';

/**
 * Serves as both key and id in the raid preset and the system entry, which keeps the two in step.
 */
const SYSTEM = 307;
export const TEXT = 95_312_000;
/**
 * Links bossId in the base config to the matching MonsterConfig row.
 */
const BOSS = 6101;

/** The rewards for the damage in a single fight. Lower steps are included. */
const gears: [damage: number, item: number, count: number][] = [
  [500, Item.BoxKey, 3],
  [1500, Item.Gold, 400],
  [4000, Item.BoxKey, 4],
  [10_000, Item.Gold, 800],
  [25_000, Item.Haste, 1],
  [60_000, Item.BoxKey, 6],
  [150_000, Item.Gold, 1500],
  [350_000, Item.Jade, 10],
  [800_000, Item.BoxKey, 8],
  [2_000_000, Item.Haste, 1],
  [5_000_000, Item.Jade, 15],
  [12_000_000, Item.Dye, 2],
  [30_000_000, Item.Jade, 20],
];
/** The daily rewards by place. */
const places: [from: number, to: number, jade: number][] = [
  [1, 1, 200],
  [2, 2, 160],
  [3, 3, 130],
  [4, 10, 100],
  [11, 30, 70],
  [31, 60, 50],
  [61, 100, 30],
];

/** The boss: a stone giant who guards the grave of swords. */
export const tables = {
  SwordParadiseBaseConfig: {
    bossId: BOSS,
    dailyChallengeNum: 3,
    rewardShow: [Item.BoxKey, Item.Gold, Item.Haste, Item.Jade, Item.Dye].map((id) => stack(id, 0)),
  },
  SwordParadiseConfig: Object.fromEntries(
    gears.map(([damage, item, count], i) => [i + 1, { id: i + 1, damage, rewards: [stack(item, count)] }]),
  ),
  SwordParadiseRankRewardConfig: Object.fromEntries(
    places.map(([rankMin, rankMax, jade], i) => [
      i + 1,
      { id: i + 1, rankMin, rankMax, rewards: [stack(Item.Jade, jade), stack(Item.BoxKey, jade / 5)] },
    ]),
  ),
  MonsterConfig: {
    [BOSS]: {
      id: BOSS,
      monsterName: words('守剑饕餮'),
      monsterShow: 'sword_guardian',
      fightSkill: [2001, 2005],
      monsterAttrs: { 1: 1e9, 2: 120, 3: 30, 4: 40 },
    },
  },
  AppearanceConfig: { sword_guardian: { picture: 'head_boss_png', appearance: 'taotie', scale: 0.8 } },
  RaidPresetConfig: { [SYSTEM]: { id: SYSTEM, system: SYSTEM } },
  SystemConfig: {
    [SYSTEM]: {
      id: SYSTEM,
      name: words('剑冢秘境'),
      does: words('挑战剑冢中的妖兽，伤害越高，奖励越多。'),
      icon: 'entry_weapon_png',
      conditions: fromLevel(14),
      ...inCalendar(14, 'swords', Item.BoxKey, 20),
    },
  },
};
