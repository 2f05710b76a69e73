/*
 * Builds the table of letter templates and the entry that ties mail to level 3. Each letter's
 * texts pass through words and its gifts through stacks.
 */
import { Item, stacks, words } from '../kit';
import { fromLevel } from '../systems';

const MAIL = 103;

/**
 * The id has to repeat the key in MailTemplateConfig. Without gives, as in letter 3, stacks gets
 * an empty record.
 */
const letter = (id: number, title: string, content: string, gives: Record<number, number> = {}) => ({
  id,
  title: words(title),
  content: words(content),
  sender: words('天机阁'),
  rewards: stacks(gives),
});

/** The server's letters to players. */
export const tables = {
  MailTemplateConfig: {
    1: letter(
      1,
      '初入云途',
      `道友：

    欢迎来到云上仙乡。此地山高水长，宝匣遍野，愿你一路有奇遇相伴。
    随信附上些许盘缠，聊表心意。`,
      { [Item.Jade]: 100, [Item.BoxKey]: 20, [Item.Haste]: 2 },
    ),
    2: letter(
      2,
      '每日问候',
      `<font color=#a26f1d>{0}</font> 道友：

    又是新的一天。阁中为你备了一份小礼，祝今日修行顺遂。`,
      { [Item.Gold]: 300, [Item.BoxKey]: 5 },
    ),
    3: letter(
      3,
      '旧信归档',
      `道友：

    有几封旧信已满十四日，其中未取的物品已代你收入行囊。`,
    ),
  },
  SystemConfig: { [MAIL]: { id: MAIL, name: words('邮件'), conditions: fromLevel(3) } },
};
