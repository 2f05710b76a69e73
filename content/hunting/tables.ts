import { fromLevel } from '../systems';

const [JADE, GOLD, KEY, HASTE, MERIT] = [1, 2, 4, 6, 16];
const [EGG, CALL, IRON_CHEST] = [25, 173, 5011];
export const TEXT = 95_308_200;
const BOSS = 6001;
/** The help page, and the mode in which a plan can be used. */
const [HELP, HUNTING] = [4, 309];
const MORE_DAMAGE = 5;

/** What a guild reaches with so much damage in a day. */
const thresholds: [damage: number, merit: number, item: number, count: number][] = [
  [20_000, 10, KEY, 10],
  [60_000, 10, GOLD, 1000],
  [150_000, 15, KEY, 15],
  [300_000, 15, HASTE, 2],
  [600_000, 20, EGG, 2],
  [1_000_000, 20, KEY, 20],
  [1_800_000, 25, GOLD, 3000],
  [3_000_000, 25, IRON_CHEST, 1],
  [5_000_000, 30, HASTE, 3],
  [8_000_000, 30, CALL, 2],
  [13_000_000, 35, KEY, 30],
  [20_000_000, 40, JADE, 50],
];

export const tables = {
  GuildBaseConfig: {
    guildBossId: BOSS,
    guildBossCount: 2,
    guildBossPlusDailyCount: 1,
    guildBossPlusAttrs: { [MORE_DAMAGE]: 100 },
    guildRewardShow: [MERIT, JADE, KEY, HASTE, CALL].map((id) => ({ id, count: 0 })),
    bossDamageShow: 1_000_000,
  },
  GuildBossConfig: Object.fromEntries(
    thresholds.map(([damage, merit, item, count], i) => {
      const rewards = [
        { id: MERIT, count: merit },
        { id: item, count },
      ];
      return [i + 1, { id: i + 1, damage, rewards }];
    }),
  ),
  MonsterConfig: {
    // Nobody has seen it fall.
    [BOSS]: {
      id: BOSS,
      monsterName: TEXT,
      monsterShow: 'guild_boss',
      fightSkill: [2001, 2002],
      monsterAttrs: { 1: 1e9, 2: 400, 3: 60, 4: 60 },
    },
  },
  AppearanceConfig: { guild_boss: { picture: 'head_boss_png', appearance: 'taotie', scale: 0.62 } },
  RaidPresetConfig: { [HUNTING]: { id: HUNTING, system: HUNTING } },
  SystemConfig: { [HUNTING]: { id: HUNTING, name: TEXT + 1, conditions: fromLevel(10) } },
  RuleConfig: { [HELP]: { id: HELP, name: TEXT + 2, text: TEXT + 3 } },
};
