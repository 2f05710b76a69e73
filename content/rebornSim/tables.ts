/*
 * Assembles the tables of the life simulation from the rows that the event modules have pushed and
 * from the constants here. The imports without names matter for their effect: strange, wandering
 * and worlds fill `events` and `buttons` in write.ts as they load. Then writeBreakthroughs runs,
 * and only after that does `tables` read both lists. Short tuples keep the data compact, and the
 * object at the end unfolds them into named fields.
 */
import { byId, helpPages, Item, type Items, items, joined, numbered, stacks, words } from '../kit';
import { piecesOf } from '../looks/clothes';
import './childhood';
import './pastLives';
import './strange';
import './wandering';
import './worlds';
import { entryTables } from './entries';
import { PILL, realmTables, writeBreakthroughs } from './realms';
import { attributeIds, events, withMemories } from './write';

// Has to stay ahead of `tables`, because byId(events) works on the list as it is at that moment.
writeBreakthroughs();

/**
 * Item id charged as `rebornCost`: one piece in every chapter.
 */
const ZEST = 137;

// ---- attributes

const { body, insight, mana, agility, charm, luck, potential, karma, demon, wealth } = attributeIds;
/**
 * The type also picks the level table: MAIN gets `common`, APART gets `roots`, and SECONDARY is
 * filtered out and has none.
 */
const [MAIN, APART, SECONDARY] = [1, 2, 3];
/**
 * Upper end of the last level, which has no following start to end it.
 */
const MAX = 99_999;

/**
 * Without `initial` an attribute starts at 0. `score` may be negative, as for demon.
 */
type Attribute = readonly [id: number, name: string, says: string, type: number, score: number, initial?: number];
const attributes: readonly Attribute[] = [
  [body, '体魄', '扛得住拳头、房梁与天雷', MAIN, 10, 3],
  [insight, '悟性', '每两点让人生来多一点潜力', MAIN, 10, 3],
  [mana, '灵力', '施法与疗伤的根本', MAIN, 10, 3],
  [agility, '身法', '该跑的时候跑得掉', MAIN, 10, 3],
  [charm, '魅力', '能说服人、鬼与镜子', MAIN, 10, 3],
  [luck, '气运', '说不清，但很有用', MAIN, 10, 3],
  [potential, '潜力', '决定突破境界的成败', SECONDARY, 8, 6],
  [karma, '善缘', '帮过的人会记得', SECONDARY, 6],
  [demon, '心魔', '太重会走火入魔', SECONDARY, -5],
  [wealth, '灵石', '有些门只有它敲得开', SECONDARY, 3],
  [attributeIds.metal, '金', '金灵根', APART, 4],
  [attributeIds.wood, '木', '木灵根', APART, 4],
  [attributeIds.water, '水', '水灵根', APART, 4],
  [attributeIds.fire, '火', '火灵根', APART, 4],
  [attributeIds.earth, '土', '土灵根', APART, 4],
];

/**
 * Turns level starts into inclusive ranges, each ending one below the next start. For `common`,
 * level 1 is 0 to 7, level 2 is 8 to 15 and level 7 is 60 to 99999. Starts must ascend, and there
 * must be one for each name, or a range would begin with undefined.
 */
const levelsOf = (names: string, froms: readonly number[]) =>
  numbered(
    names.split(' ').map((name, i) => ({
      level: i + 1,
      duration: [froms[i], (froms[i + 1] ?? MAX + 1) - 1] as const,
      name: words(name),
      quality: i + 1,
    })),
  );
const common = levelsOf('平庸 尚可 出众 卓越 超凡 入圣 通神', [0, 8, 16, 24, 34, 46, 60]);
/**
 * The first range is 0 to 0, so a single point already leaves level 1; level 2 covers 1 and 2.
 */
const roots = levelsOf('无根 下品 中品 上品 极品 天品 神品', [0, 1, 3, 5, 8, 11, 15]);

// ---- chapters

type Chapter = readonly [name: string, score: number, lastStage: number, gives: Items];
/**
 * The position gives the chapter id, starting from 1, which events use in `chapter` and `world`.
 * Reordering the rows would move those events to another chapter.
 */
const chapters: readonly Chapter[] = [
  ['青云初世', 1650, 5, { [Item.Jade]: 100, [PILL]: 1 }],
  ['双生之界', 1690, 6, { [Item.Jade]: 120, [Item.BoxKey]: 30 }],
  ['倒悬山海', 1730, 6, { [Item.Jade]: 150, [PILL]: 2 }],
  ['大荒遗梦', 1790, 7, { [Item.Jade]: 180, [Item.Haste]: 10 }],
  ['九幽灯火', 1840, 7, { [Item.Jade]: 220, [PILL]: 2 }],
  ['天门之外', 1880, 8, { [Item.Jade]: 300, [Item.Haste]: 20 }],
];

// ---- names

const families = '林 苏 叶 萧 沈 顾 白 陆 谢 楚 云 江 温 秦 闻人 慕容 上官 司空'.split(' ');
/**
 * Surnames and given names go into separate tables, so 18 and 24 entries allow 432 pairs.
 */
const given =
  '长风 清让 惊鸿 不语 晚照 听雨 知白 无咎 青舟 小满 半夏 怀瑾 见山 拾一 星河 归鹤 九思 阿蛮 扶摇 三七 望舒 大壮 如故 未央'.split(
    ' ',
  );

/**
 * withMemories() is called here, after the event modules have loaded, because it needs the full
 * set of remembered options. The two figures in `show` take neighbouring numbers modulo 13:
 * chapter 5 has i = 4 and gets 12 and 0, chapter 6 gets 2 and 3.
 */
export const tables = joined(
  items([{ id: PILL, called: '渡厄丹', says: '轮回秘境中突破境界时服用，成功率更高', icon: 'item_pill', quality: 5 }]),
  helpPages({
    79: [
      '属性说明',
      '六项主属性决定考验的成败：体魄、悟性、灵力、身法、魅力、气运。',
      '潜力决定突破境界的成功率；悟性越高，出生时潜力越高。',
      '善缘让前路多贵人，心魔太重则可能走火入魔。',
      '五行灵根会打开一些特别的选择。',
    ],
    84: [
      '轮回秘境',
      '每一世先选天赋，再分配天赋点，然后踏上旅途。',
      '途中的选择会改变后来的事；有些选择，下一世的人还记得。',
      '突破境界失败或在险境中落败，一世便到此为止，可看广告复生一次。',
      '得分达到目标即通关。没有通关的一世会化作宿慧，让下一世多几点天赋。',
    ],
  }),
  entryTables,
  realmTables,
  {
    RebornSimBaseConfig: {
      openBag: [
        { id: 1, value: 5 },
        { id: 30, value: 7 },
        { id: 80, value: 9 },
      ],
      dailyRewards: stacks({ [Item.Gold]: 4000, [Item.BoxKey]: 12 }),
      dailyRewardCount: 1,
      entryRethrow: stacks({ [Item.Jade]: 20 }),
      freeTalentPoint: 3,
      maxTalentPointPerType: 8,
      talentPoint: 12,
      lostTalentPoint: 8,
      mostTalentPoint: 44,
    },
    RebornSimChapterConfig: byId(
      chapters.map(([name, victoryScore, lastStage, gives], i) => ({
        id: i + 1,
        name: words(name),
        show: { 0: piecesOf((3 * i) % 13), 1: piecesOf((3 * i + 1) % 13) },
        rebornCost: stacks({ [ZEST]: 1 }),
        rewards: stacks(gives),
        victoryScore,
        titleIcon: `reborn_title_${i + 1}`,
        bannerIcon: `reborn_banner_${i + 1}`,
        initialEntryChooseTime: 3,
        lastStage,
      })),
    ),
    RebornSimEventConfig: byId(events),
    RebornSimEventButtonConfig: byId(withMemories()),
    RebornSimAttrConfig: byId(
      attributes.map(([id, name, says, type, score, initial = 0]) => ({
        id,
        name: words(name),
        desc: words(says),
        type,
        score,
        initial,
      })),
    ),
    RebornSimAttrLevelConfig: Object.fromEntries(
      attributes
        .filter(([, , , type]) => type !== SECONDARY)
        .map(([id, , , type]) => [id, type === MAIN ? common : roots]),
    ),
    RebornSimNameConfig: numbered(families.map((name) => ({ lastName: words(name) }))),
    RebornSimFirstNameConfig: numbered(given.map((name) => ({ firstName: words(name) }))),
    /** Other talents and more points, a revival, and a pill. */
    AdvertisementConfig: { 13: { count: 10 }, 14: { count: 5 }, 15: { count: 5 } },
  },
);
