/*
 * Turns the chapters and their people into the config rows of the relationship event. Each chapter
 * gives a row with its time limit and rewards, and a second table with one row for each person,
 * holding name, icon, position and links. Rewards are matched to chapters by position, so each
 * chapter needs an entry at the same place in gifts.
 */
import { byId, Item, numbered, stacks, words } from '../kit';
import { chapters, headOf } from './people';

const ZEST = 137;
const gifts = [
  { [Item.Jade]: 60, [Item.BoxKey]: 20 },
  { [Item.Jade]: 80, [Item.BoxKey]: 30 },
  { [Item.Jade]: 100, [Item.Affinity]: 10 },
  { [Item.Jade]: 120, [Item.Affinity]: 15 },
  { [Item.Jade]: 160, [Item.Affinity]: 20 },
  { [Item.Jade]: 240, [Item.Affinity]: 30 },
];

/**
 * Chapter ids and chat numbers are positions counted from 1, so new entries belong at the end if
 * existing numbers must stay. The keys of links arrive as strings from Object.entries, hence the
 * Number around line.
 */
export const tables = {
  RelationshipNetChapterConfig: byId(
    chapters.map(({ seconds }, i) => ({
      id: i + 1,
      timeLimit: seconds,
      rewards: stacks(gifts[i]),
      rebornCost: stacks({ [ZEST]: 1 }),
    })),
  ),
  RelationshipNetBaseConfig: { upSecond: 30, dailyRewards: stacks({ [Item.Gold]: 3000, [Item.BoxKey]: 10 }) },
  RelationshipNetLineConfig: numbered(
    chapters.map(({ people }, chapter) =>
      numbered(
        people.map(([name, , , x, y, links], i) => ({
          chat: i + 1,
          nameID: words(name),
          icon: headOf(chapter + 1, i + 1),
          pos: [x, y],
          link: Object.entries(links).map(([line, says]) => ({ line: Number(line), desc: words(says) })),
        })),
      ),
    ),
  ),
};
