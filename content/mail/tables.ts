import { stacks } from '../items/things';
import { fromLevel } from '../systems';

const [JADE, COIN, KEY, HASTE] = [1, 2, 4, 6];
const TEXT = 95_103_000;
const MAIL = 103;

const letter = (id: number, gives: Record<number, number> = {}) => ({
  id,
  title: TEXT + id * 10,
  content: TEXT + id * 10 + 1,
  sender: TEXT,
  rewards: stacks(gives),
});

/** What the world writes to its players. */
export const tables = {
  MailTemplateConfig: {
    1: letter(1, { [JADE]: 100, [KEY]: 20, [HASTE]: 2 }),
    2: letter(2, { [COIN]: 300, [KEY]: 5 }),
    3: letter(3),
  },
  SystemConfig: { [MAIL]: { id: MAIL, name: TEXT + 1, icon: 'entry_mail_png', conditions: fromLevel(2) } },
};
