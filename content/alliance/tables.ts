/*
 * Builds the guild's configuration tables and exports them as one object. The level and donation
 * rows come from two small helpers that turn a few numbers into full rows, while the icon list is
 * derived from the flags. The item and help page entries are spread in beside the literal tables,
 * so a later table with the same key would replace an earlier one whole.
 */
import type { DonateRow, GuildLevelRow } from '../../src/guild/alliance/rules';
import { helpPage, Item, items, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { flags } from './flags';

/**
 * Each id serves as both key and id field of its row in SystemConfig.
 */
const [GUILD, RENAMING, TALK] = [308, 30801, 30802];
export const TITLE = 95_308_000;
/** The help page of the guild's window. */
export const HELP = 32;

/** A guild level. Each one adds two members and raises the limits accordingly. */
const level = (value: number, exp: number): [number, GuildLevelRow & { plusCount: number; blessValueMax: number }] => [
  value,
  { menberNum: 10 + 2 * value, exp, plusCount: 4 + 2 * value, blessValueMax: 6 + 4 * value },
];
/**
 * Experience by guild level, where position 0 is level 1. The first entry gives 12 members, 600
 * exp, plusCount 6 and blessValueMax 10; the tenth gives 30 members and 0 exp.
 */
const levels = [600, 1100, 2000, 3600, 6000, 9500, 14_000, 20_000, 28_000, 0];

/** A donation to the guild. The first one per day is free, further ones give more. */
const donation = (merit: number, exp: number, cost?: [id: number, count: number]): DonateRow => ({
  rewards: [{ id: Item.GuildMerit, count: merit }],
  costs: cost ? [{ id: cost[0], count: cost[1] }] : [],
  exp,
});

/**
 * The help text repeats numbers set here: quitCd of 3600 seconds is its one hour, and guildDonate
 * its four donations.
 */
export const tables = {
  GuildConfig: Object.fromEntries(levels.map((exp, i) => level(i + 1, exp))),
  GuildBaseConfig: {
    guildIcon: flags.map(({ name }) => `${name}_png`),
    createCost: { id: Item.Jade, count: 300 },
    changeNameCost: { id: Item.Jade, count: 200 },
    quitCd: 3600,
    guildDonate: 4,
  },
  GuildDonateConfig: {
    1: donation(20, 20),
    2: donation(30, 30, [Item.Gold, 2000]),
    3: donation(50, 50, [Item.Jade, 20]),
    4: donation(80, 80, [Item.Jade, 50]),
  },
  ...items([
    {
      id: Item.GuildMerit,
      called: '同心令',
      says: '为仙盟出力所得的信物，盟中诸位皆认它',
      icon: 'item_guild_token',
      quality: 4,
      itemWay: [],
    },
  ]),
  ...helpPage(HELP, '仙盟说明', [
    '仙盟是道友们的家。盟主之下可设两位副盟主，一同照看大家。',
    '盟主与副盟主可以审核申请、修改公告与旗帜，也可请离成员；改名、任免副盟主与转让盟主只有盟主能做。',
    '每日可捐献四次，第一次免费。捐献让仙盟成长，自己也得同心令。',
    '仙盟每升一级，可多容纳两位成员。',
    '离开仙盟一小时后，才能申请加入别的仙盟。盟主离开时，由位次最高的成员接任。',
  ]),
  SystemConfig: {
    [GUILD]: {
      id: GUILD,
      name: words('仙盟'),
      does: words('加入仙盟，与同伴互相帮助。'),
      icon: 'entry_guild_png',
      conditions: fromLevel(10),
      ...inCalendar(6, 'arena', Item.Jade, 50),
    },
    [RENAMING]: { id: RENAMING, name: words('仙盟改名与公告'), conditions: fromLevel(12) },
    [TALK]: { id: TALK, name: words('仙盟频道'), conditions: fromLevel(10) },
  },
};
