import { Item, stacks, words } from '../kit';
import { fromLevel } from '../systems';

const TEXT = 95_103_000;
const MAIL = 103;

const letter = (id: number, gives: Record<number, number> = {}) => ({
  id,
  title: TEXT + id * 10,
  content: TEXT + id * 10 + 1,
  sender: words('天机阁'),
  rewards: stacks(gives),
});

/** What the world writes to its players. */
export const tables = {
  MailTemplateConfig: {
    1: letter(1, { [Item.Jade]: 100, [Item.BoxKey]: 20, [Item.Haste]: 2 }),
    2: letter(2, { [Item.Gold]: 300, [Item.BoxKey]: 5 }),
    3: letter(3),
  },
  SystemConfig: { [MAIL]: { id: MAIL, name: words('邮件'), icon: 'entry_mail_png', conditions: fromLevel(2) } },
};
