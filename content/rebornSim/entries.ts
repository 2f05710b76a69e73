/*
 * Defines the traits a character can have, one list for birth and one for those gained later, and
 * turns both into configuration tables. Each list is written as short tuples with readable
 * attribute names. A shared function replaces these names with attribute ids and registers the
 * wording, so both tables have rows of the same shape.
 */
import { byId, stacks, words } from '../kit';
import { attributeIds, type Brings } from './write';

/**
 * `changes` leaves out `entry`, so a trait cannot grant another trait. Negative counts are allowed
 * and mark a drawback, as in trait 117, which gives 5 insight for 3 body. Without `describes` the
 * trait has no text of its own.
 */
type Entry = readonly [id: number, name: string, quality: number, changes: Omit<Brings, 'entry'>, describes?: string];

/** Traits offered at birth. */
const born: readonly Entry[] = [
  [101, '身强体壮', 1, { body: 3 }],
  [102, '过目不忘', 2, { insight: 4 }],
  [103, '灵气亲和', 2, { mana: 4 }],
  [104, '脚底抹油', 1, { agility: 3 }],
  [105, '人见人爱', 1, { charm: 3 }],
  [106, '锦鲤附体', 3, { luck: 6, potential: 1 }],
  [107, '家财万贯', 2, { wealth: 12 }],
  [108, '天生剑骨', 4, { agility: 5, metal: 2, potential: 3 }],
  [109, '火灵之体', 3, { fire: 4, mana: 2, potential: 2 }],
  [110, '水灵之体', 3, { water: 4, mana: 2, potential: 2 }],
  [111, '木灵之体', 3, { wood: 4, insight: 2, potential: 2 }],
  [112, '土灵之体', 3, { earth: 4, body: 2, potential: 2 }],
  [113, '金灵之体', 3, { metal: 4, agility: 2, potential: 2 }],
  [114, '菩萨心肠', 2, { karma: 7 }],
  [115, '亦正亦邪', 3, { demon: 4, mana: 5, potential: 2 }],
  [116, '大器晚成', 4, { body: -2, mana: -2, potential: 6 }, '少年时处处不如人，后来人人不如他。'],
  [117, '体弱多病', 1, { body: -3, insight: 5 }],
  [118, '话痨', 1, { charm: 4, insight: -1 }],
  [119, '书香门第', 2, { insight: 3, wealth: 4 }],
  [120, '将门之后', 2, { body: 3, agility: 2 }],
  [121, '山中野孩', 1, { agility: 3, luck: 1 }],
  [122, '前世宿慧', 5, { insight: 5, potential: 4 }, '摇篮里的你，看人的眼神像在看晚辈。'],
  [
    123,
    '混沌道胎',
    6,
    { body: 3, insight: 3, mana: 3, agility: 3, charm: 3, luck: 3 },
    '万中无一，出生那天鸡都没敢叫。',
  ],
  [124, '吃货', 1, { body: 2, luck: 2 }],
  [125, '天煞孤星', 4, { charm: -4, mana: 6, potential: 3 }],
  [126, '路痴', 1, { agility: -2, luck: 5 }, '总是走错路，总是走进秘境。'],
];

/** Traits gained during a life. */
const found: readonly Entry[] = [
  [201, '石中剑', 5, { agility: 5, metal: 2 }, '从合上的秘境里带出来的剑，剑鞘是后来配的。'],
  [202, '一人关', 5, { body: 6, potential: 2 }, '一夫当关的人，连影子都比别人沉。'],
  [203, '九转丹方', 4, { fire: 2, mana: 5 }, '配方最后一行写着：火候全凭感觉。'],
  [204, '灵兽蛋', 5, { luck: 4, mana: 3, potential: 2 }, '它叫你的方式，听上去像是在叫娘。'],
  [211, '白狐之诺', 6, { luck: 5, charm: 5, potential: 3 }, '你护它一程，它寻你一世。'],
  [212, '火中余恩', 6, { fire: 3, body: 5, potential: 4 }, '当年火海里的孩子，如今替你撑着天。'],
  [213, '剑仙之师', 6, { agility: 6, insight: 4, potential: 2 }, '徒弟白发苍苍，师父情窦初开。'],
  [214, '鲸歌', 6, { water: 3, mana: 5, luck: 4 }, '别人听见的是雷声，你听见的是一首很老的歌。'],
];

/**
 * Turns `{ body: -3, insight: 5 }` into two pairs of attribute id and count, in the order written.
 * `Object.entries` yields plain strings as keys, which is why the cast is needed. A trait without
 * a description gets 0 in place of a text.
 */
const rows = (entries: readonly Entry[]) =>
  byId(
    entries.map(([id, name, quality, changes, describes]) => ({
      id,
      name: words(name),
      quality,
      propertyChange: stacks(
        Object.entries(changes).map(([key, count]) => [attributeIds[key as keyof typeof attributeIds], count] as const),
      ),
      propertyDescribe: describes ? words(describes) : 0,
    })),
  );

/**
 * The ids of found traits are also used by events: 211 to 214 are granted in later lives by events
 * 301, 309, 310 and 316.
 */
export const entryTables = { RebornSimBornEntryConfig: rows(born), RebornSimAdvEntryConfig: rows(found) };
