/*
 * Sets up the daily guild hunt: the boss, its rewards by total damage, the help page and the
 * system entry. The base settings name the boss by id, its monster row names an appearance, and
 * that one names the figure. Compact reward rows are expanded into numbered steps.
 */
import { helpPage, Item, words } from '../kit';
import { fromLevel } from '../systems';

const IRON_CHEST = 5011;
export const TEXT = 95_308_200;
/**
 * Links the base settings to the monster row; both use this constant.
 */
const BOSS = 6001;
/** The help page, and the id of the mode for presets. */
const [HELP, HUNTING] = [4, 309];
/**
 * Key of the attribute that cheering raises. The help page calls its value of 100 an increase of
 * 1%, so 10000 would be 100%.
 */
const MORE_DAMAGE = 5;

/** The rewards for a guild's total damage on a day. */
const thresholds: [damage: number, merit: number, item: number, count: number][] = [
  [20_000, 10, Item.BoxKey, 10],
  [60_000, 10, Item.Gold, 1000],
  [150_000, 15, Item.BoxKey, 15],
  [300_000, 15, Item.Haste, 2],
  [600_000, 20, Item.PetEgg, 2],
  [1_000_000, 20, Item.BoxKey, 20],
  [1_800_000, 25, Item.Gold, 3000],
  [3_000_000, 25, IRON_CHEST, 1],
  [5_000_000, 30, Item.Haste, 3],
  [8_000_000, 30, Item.ElfBell, 2],
  [13_000_000, 35, Item.BoxKey, 30],
  [20_000_000, 40, Item.Jade, 50],
];

/**
 * The help page repeats the two fights and the single cheer per day in words, so change them
 * together. Its tables are spread last and not merged: one with the same name as a table above
 * would replace it. A count of 0 in the shown rewards lists only the kind of item.
 */
export const tables = {
  GuildBaseConfig: {
    guildBossId: BOSS,
    guildBossCount: 2,
    guildBossPlusDailyCount: 1,
    guildBossPlusAttrs: { [MORE_DAMAGE]: 100 },
    guildRewardShow: [Item.GuildMerit, Item.Jade, Item.BoxKey, Item.Haste, Item.ElfBell].map((id) => ({
      id,
      count: 0,
    })),
    bossDamageShow: 1_000_000,
  },
  GuildBossConfig: Object.fromEntries(
    thresholds.map(([damage, merit, item, count], i) => {
      // Guild merit comes first on every step, followed by the item: the last step gives 40 merit
      // and 50 jade.
      const rewards = [
        { id: Item.GuildMerit, count: merit },
        { id: item, count },
      ];
      // Steps count from 1 in the order of the list, so 150_000 damage is step 3. Keep the damage
      // rising, and add new steps with care: one in the middle renumbers those after it.
      return [i + 1, { id: i + 1, damage, rewards }];
    }),
  ),
  MonsterConfig: {
    // This boss cannot be defeated.
    [BOSS]: {
      id: BOSS,
      monsterName: words('饕餮'),
      monsterShow: 'guild_boss',
      fightSkill: [2001, 2002],
      monsterAttrs: { 1: 1e9, 2: 400, 3: 60, 4: 60 },
    },
  },
  AppearanceConfig: { guild_boss: { picture: 'head_boss_png', appearance: 'taotie', scale: 0.62 } },
  RaidPresetConfig: { [HUNTING]: { id: HUNTING, system: HUNTING } },
  SystemConfig: {
    [HUNTING]: { id: HUNTING, name: words('仙盟狩猎'), banner: 'poster_forest_png', conditions: fromLevel(10) },
  },
  ...helpPage(HELP, '狩猎说明', [
    '饕餮每日现身，全盟一起讨伐。每人每日可挑战两次，所有伤害累计在一起。',
    '累计伤害达到一档，当日挑战过的成员都可领取这一档的奖励。',
    '助威让全盟的狩猎伤害提高1%，每人每日一次；仙盟等级越高，能容纳的助威越多。',
    '零点一过，新的狩猎开始。忘记领取的奖励会随邮件送到。',
    '当日在别的仙盟用完挑战次数的道友，次日才能参加新仙盟的狩猎。',
  ]),
};
