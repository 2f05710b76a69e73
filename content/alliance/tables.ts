import type { DonateRow, GuildLevelRow } from '../../src/guild/alliance/rules';
import { Item } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { flags } from './flags';

const [GUILD, RENAMING, TALK] = [308, 30801, 30802];
export const TITLE = 95_308_000;
/** The help page of the guild's window. */
export const HELP = 32;

/** Each level lets two more people in, who then do more together. */
const level = (value: number, exp: number): [number, GuildLevelRow & { plusCount: number; blessValueMax: number }] => [
  value,
  { menberNum: 10 + 2 * value, exp, plusCount: 4 + 2 * value, blessValueMax: 6 + 4 * value },
];
const levels = [600, 1100, 2000, 3600, 6000, 9500, 14_000, 20_000, 28_000, 0];

/** The first donation of a day is free, each further one worth more. */
const donation = (merit: number, exp: number, cost?: [id: number, count: number]): DonateRow => ({
  rewards: [{ id: Item.GuildMerit, count: merit }],
  costs: cost ? [{ id: cost[0], count: cost[1] }] : [],
  exp,
});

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
  AssetsConfig: {
    [Item.GuildMerit]: {
      id: Item.GuildMerit,
      name: TITLE + 16,
      desc: TITLE + 17,
      icon: 'item_token',
      quality: 4,
      type: 1,
      ifShow: 1,
      itemWay: [],
    },
  },
  RuleConfig: { [HELP]: { id: HELP, name: TITLE + 32, text: TITLE + 33 } },
  SystemConfig: {
    [GUILD]: {
      id: GUILD,
      name: TITLE,
      icon: 'entry_guild_png',
      conditions: fromLevel(10),
      ...inCalendar(8, 'arena', Item.Jade, 50),
    },
    [RENAMING]: { id: RENAMING, name: TITLE + 1, icon: 'entry_guild_png', conditions: fromLevel(12) },
    [TALK]: { id: TALK, name: TITLE + 2, icon: 'entry_chat_png', conditions: fromLevel(10) },
  },
};
