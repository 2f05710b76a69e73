/**
 * Gives each letter three consecutive text ids, for title, text and sender, and exports both the
 * id rule and the finished map.
 */
const TEXT = 30_091_901;
/**
 * Days count from 0, so day 1 starts at 30091904. The step of 3 must match the three strings of a
 * letter, or ids would collide or leave gaps.
 */
export const letterText = (day: number): number => TEXT + 3 * day;

const letters: [title: string, text: string, from: string][] = [
  ['见字如面', '仙友安好？山门前的桃花开了，想起你初来时的模样。备了一份薄礼，愿你今日事事顺心。', '山门掌灯人'],
  ['邀君同乐', '今夜云台设宴，灵宠们都来了，只等你一个。若是路远，便把这份心意先收下吧。', '云台众仙'],
  ['星河有信', '昨夜流星坠入信匣，化作一封信。信里说：走得慢不要紧，星星会等你。', '观星老人'],
  ['一路平安', '听说你又闯过了几道关。行囊轻些好赶路，钥匙多带几把，总用得上。', '渡口船家'],
  ['后会有期', '佳节将尽，情意长留。愿你剑有归处，茶有余温，下次相逢再叙。', '故友'],
];

export const texts = Object.fromEntries(
  letters.flatMap((words, i) => words.map((word, j) => [letterText(i) + j, word])),
);
