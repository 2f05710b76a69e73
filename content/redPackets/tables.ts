/*
 * Builds the config rows of an event with five letters, each with a theme, a text, a signature and
 * gifts. The list is kept as plain data and mapped in its own order, so moving a letter moves its
 * row too. The helpers from the kit turn strings and item pairs into the form the tables need.
 * Both tables use the same event id as key, which ties the activity to its letters.
 */
import { Item, numbered, stacks, type Thing, words } from '../kit';
import { eachRound, fromLevel } from '../systems';

const PACKETS = 4501;

/** The letters of the days, each in its own envelope. */
const letters: { title: string; text: string; from: string; theme: number; things: Thing[] }[] = [
  {
    title: '见字如面',
    text: '仙友安好？山门前的桃花开了，想起你初来时的模样。备了一份薄礼，愿你今日事事顺心。',
    from: '山门掌灯人',
    theme: 3,
    things: [
      [Item.Jade, 60],
      [Item.BoxKey, 20],
    ],
  },
  {
    title: '邀君同乐',
    text: '今夜云台设宴，灵宠们都来了，只等你一个。若是路远，便把这份心意先收下吧。',
    from: '云台众仙',
    theme: 1,
    things: [
      [Item.Gold, 3000],
      [Item.Haste, 5],
    ],
  },
  {
    title: '星河有信',
    text: '昨夜流星坠入信匣，化作一封信。信里说：走得慢不要紧，星星会等你。',
    from: '观星老人',
    theme: 2,
    things: [
      [Item.Jade, 88],
      [Item.Silk, 1],
    ],
  },
  {
    title: '一路平安',
    text: '听说你又闯过了几道关。行囊轻些好赶路，钥匙多带几把，总用得上。',
    from: '渡口船家',
    theme: 3,
    things: [
      [Item.BoxKey, 40],
      [Item.Gold, 2000],
    ],
  },
  {
    title: '后会有期',
    text: '佳节将尽，情意长留。愿你剑有归处，茶有余温，下次相逢再叙。',
    from: '故友',
    theme: 1,
    things: [
      [Item.Affinity, 10],
      [Item.Jade, 60],
    ],
  },
];

/**
 * The second argument of eachRound is 5, the same as the number of letters in the list.
 */
export const tables = {
  ActivityConfig: {
    [PACKETS]: { id: PACKETS, activityType: 45, conditions: fromLevel(5), when: eachRound(63, 5) },
  },
  Activity45Config: {
    [PACKETS]: numbered(
      letters.map(({ title, text, from, theme, things }) => ({
        theme,
        title: words(title),
        text: words(text),
        signature: words(from),
        rewards: stacks(things),
      })),
    ),
  },
};
