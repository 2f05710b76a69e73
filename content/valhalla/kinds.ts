/*
 * Turns a short table of people into the hero list from which the items, skills, offers and
 * figures of heroes are derived. The position of a row is data: the group it stands in gives the
 * element, and the rows of the same quality before it give the place, and both go into the id. The
 * outfit comes from the same row and position. Keepsakes look up their heroes by name in the
 * finished list, so that list must be built first.
 */
import { dyed } from '../rigs/dyes';
import type { Outfit } from '../rigs/looks';

export const ELEMENTS = ['金', '木', '水', '火', '土'];
/**
 * There is no 8. A new quality also needs a key in TURNS here, in BEGINS in skills.ts, and in
 * FORCE and FOOD in tables.ts. Without one in FOOD the tables fail to load, and without the others
 * the sums for its heroes become NaN.
 */
export const QUALITIES = [3, 4, 5, 6, 7, 9] as const;

export interface Kind {
  /**
   * 126000 + element * 100 + quality * 10 + place, so the third hero of quality 7 in the first
   * element is 126173. A place above 9 would run into the ids of the next quality.
   */
  id: number;
  quality: number;
  /** The element, starting at 1. */
  element: number;
  /** The number among heroes of the same element and quality, starting at 1. */
  place: number;
  name: string;
  says: string;
  /** Not available by summoning, only in exchange for a keepsake. */
  special?: boolean;
  look: Outfit;
}

type Style = Outfit['style'];
type Weapon = Outfit['weapon']['kind'];
/**
 * Element and place are not written in a row, since they follow from its position. The last entry
 * is either true or left out, which makes special undefined.
 */
type Row = [quality: number, name: string, sex: 'm' | 'w', hair: Style, weapon: Weapon, says: string, special?: true];

/** The heroes: people who became famous for their deeds. */
const rows: Row[][] = [
  [
    [3, '阿铜', 'm', 'band', 'staff', '打了四十年的更，没错过一刻'],
    [4, '老秦', 'm', 'bald', 'saber', '铁匠，打出的锄头比刀还利'],
    [5, '霜刃', 'w', 'tail', 'sword', '路见不平，剑先出鞘，话后出口'],
    [5, '铮叔', 'm', 'crown', 'fan', '琴师，弦断那天，敌军退了三十里'],
    [6, '寒锋', 'm', 'bun', 'sword', '铸剑师，把一生都铸进了最后一把剑'],
    [6, '金缕', 'w', 'flower', 'fan', '绣娘，金线穿过的甲，刀枪不入'],
    [7, '破阵', 'm', 'helmet', 'spear', '先锋大将，冲锋时从不回头'],
    [7, '素商', 'w', 'buns', 'sword', '秋日的女剑仙，剑落处万山皆霜'],
    [7, '无名', 'm', 'hat', 'sword', '没人记得他的名字，却人人记得他救过谁', true],
    [9, '天罡破阵', 'm', 'helmet', 'spear', '英灵归位，一骑可当千军'],
  ],
  [
    [3, '采采', 'w', 'buns', 'staff', '采药的小姑娘，认得山上每一棵草'],
    [4, '老柯', 'm', 'hat', 'saber', '樵夫，砍一棵树，必种三棵'],
    [5, '青囊', 'm', 'band', 'fan', '游方郎中，看病只收一把种子'],
    [5, '竹君', 'm', 'crown', 'staff', '画竹的人，他画的竹子会自己长高'],
    [6, '飞花', 'w', 'tail', 'bow', '猎户的女儿，箭落的地方开出花来'],
    [6, '百草', 'w', 'hat', 'staff', '尝遍百草的医仙，其实最怕苦'],
    [7, '长林', 'm', 'helmet', 'staff', '种树的将军，他的防线如今是一片森林'],
    [7, '蘅芷', 'w', 'flower', 'fan', '守着香草谷的祭司，衣袖一拂百病全消'],
    [7, '折柳', 'm', 'tail', 'bow', '送别过一千个人，自己却从未离开渡口', true],
    [9, '青帝长林', 'm', 'crown', 'staff', '英灵归位，步步生春'],
  ],
  [
    [3, '小篙', 'm', 'hat', 'staff', '摆渡的少年，从不让客人湿了鞋'],
    [4, '网娘', 'w', 'band', 'staff', '补网的渔婆，曾经网住过一条龙'],
    [5, '听潮', 'm', 'bun', 'spear', '守塔人，他的灯从未熄过'],
    [5, '采珠', 'w', 'flower', 'sword', '采珠女，在水下能听见月亮升起'],
    [6, '镇澜', 'm', 'crown', 'staff', '治水的官，堤在人在'],
    [6, '流觞', 'm', 'bun', 'fan', '醉诗人，酒杯漂到哪，诗就写到哪'],
    [7, '沧舟', 'm', 'helmet', 'saber', '水师提督，一面旗可令百舟齐发'],
    [7, '凝雪', 'w', 'tail', 'fan', '雪山上的医女，泪落成冰，可封百毒'],
    [7, '望归', 'w', 'buns', 'fan', '在渡口等了一百年，等到所有人都回了家', true],
    [9, '沧海神舟', 'm', 'helmet', 'saber', '英灵归位，四海为之让路'],
  ],
  [
    [3, '灶哥', 'm', 'bald', 'staff', '伙夫，全军最不能少的人'],
    [4, '红绸', 'w', 'buns', 'staff', '元宵夜里舞火龙的姑娘'],
    [5, '陶然', 'm', 'band', 'fan', '烧窑人，等了一辈子，等到一只好碗'],
    [5, '烽娘', 'w', 'band', 'spear', '守烽火台的妇人，一人点亮了千里'],
    [6, '赤羽', 'm', 'tail', 'bow', '神射手，一支火箭照亮半边天'],
    [6, '知音', 'm', 'crown', 'fan', '把琴烧给故友的乐师，火里仍有琴声'],
    [7, '炎翎', 'w', 'helmet', 'spear', '骑火鸟的女将，黎明总跟在她身后'],
    [7, '燧安', 'm', 'hat', 'staff', '第一个把火种带回村子的人'],
    [7, '阿灯', 'w', 'flower', 'staff', '提灯的姑娘，替所有英灵照着回家的路', true],
    [9, '凤羽炎翎', 'w', 'crown', 'spear', '英灵归位，所过之处长夜尽明'],
  ],
  [
    [3, '石头', 'm', 'band', 'staff', '砌墙的小工，墙倒了，他没倒'],
    [4, '麦嫂', 'w', 'hat', 'staff', '一把麦种，救活过一座城'],
    [5, '城生', 'm', 'helmet', 'spear', '守门的老卒，城门只听他的话'],
    [5, '井公', 'm', 'bald', 'staff', '掘井人，听得见地下的水声'],
    [6, '磐公', 'm', 'bun', 'saber', '筑城大匠，他的城至今没有一道裂缝'],
    [6, '驼铃', 'w', 'tail', 'saber', '商队的女掌柜，硬是走出了一条路'],
    [7, '镇岳', 'm', 'helmet', 'saber', '边关守将，背后就是家乡'],
    [7, '坤仪', 'w', 'crown', 'staff', '量遍大地的女天师，一步一界碑'],
    [7, '归雁', 'w', 'flower', 'sword', '替戍边人捎信的女侠，三千里路只歇一夜', true],
    [9, '不动镇岳', 'm', 'crown', 'saber', '英灵归位，立处即是关山'],
  ],
];

/** By element: the colours of clothes, trim and sash. */
const CLOTHES: [robe: string, trim: string, sash: string][] = [
  ['#d9b25a', '#fff6dc', '#8a5a33'],
  ['#6fae6a', '#f2efcf', '#8a6a3c'],
  ['#5f9fc9', '#f2fafc', '#2f5f8a'],
  ['#d9604a', '#ffe3a8', '#7a2c2a'],
  ['#b08a5c', '#f3e3c2', '#5a4a3a'],
];
/**
 * Picked by (element + position) % 5, counting both from 0, so neighbours in a group differ.
 * Heroes of quality 9 have a fixed colour instead.
 */
const HAIR = ['#3a332f', '#4a3327', '#2f2c34', '#6a4a3a', '#54505c'];
/** The hue of the clothes in degrees, by quality. */
const TURNS: Record<number, number> = { 3: 0, 4: 8, 5: -10, 6: 14, 7: -14, 9: 0 };

/**
 * Here element counts from 0, unlike in Kind, and at is the position in the whole group, not among
 * heroes of one quality. Moving a row can therefore change hair and hue even where the id stays
 * the same.
 */
function lookOf([quality, , sex, style, kind]: Row, element: number, at: number): Outfit {
  const [robe, trim, sash] = CLOTHES[element];
  const isLegend = quality === 9;
  // For quality 9 the robe colour of the element moves to the trim, and fixed pale colours take
  // over robe, hair and blade.
  const plain: Outfit = {
    woman: sex === 'w',
    skin: sex === 'w' ? '#fce0c8' : '#fbdcbf',
    under: '#fffaf0',
    brows: quality >= 7 || sex === 'm' ? 'bold' : 'calm',
    hair: isLegend ? '#f4f1ea' : HAIR[(element + at) % HAIR.length],
    style,
    robe: isLegend ? '#f7f4ea' : robe,
    trim: isLegend ? robe : trim,
    sash,
    boots: sash,
    iris: sash,
    weapon: { kind, blade: isLegend ? '#fff3c4' : '#e3ebee', hilt: sash },
  };
  // Odd positions turn 8 degrees further, which sets apart two neighbours of one quality: those of
  // quality 5 at positions 2 and 3 get -10 and -10 + 8 = -2.
  return dyed(plain, TURNS[quality] + (at % 2) * 8);
}

export const kinds: Kind[] = rows.flatMap((people, element) =>
  people.map((row, at) => {
    const [quality, name, , , , says, special] = row;
    // Counts up to and including this row, so places start at 1. A hero inserted before others of
    // the same quality shifts their places, and with them their ids and skills; one added after
    // them leaves them as they are.
    const place = people.slice(0, at + 1).filter(([other]) => other === quality).length;
    return {
      id: 126_000 + (element + 1) * 100 + quality * 10 + place,
      quality,
      element: element + 1,
      place,
      name,
      says,
      special,
      look: lookOf(row, element, at),
    };
  }),
);

/**
 * The figures are registered under this name and the appearance table refers to them by it, so
 * both must get it from here.
 */
export const figureOf = (id: number): string => `sp_hero_${id}`;

/** The keepsakes that can be exchanged for special heroes. */
const KEEPSAKES: [hero: string, name: string, says: string][] = [
  ['无名', '旧剑穗', '褪了色的剑穗，是无名侠客唯一留下的东西'],
  ['望归', '渡口木簪', '一支磨得发亮的木簪，主人还在渡口等人'],
  ['阿灯', '半截灯芯', '阿灯用剩的灯芯，夜里会自己亮起来'],
  ['折柳', '柳枝哨', '柳枝削成的哨子，一吹便是送别的调子'],
  ['归雁', '未拆的家书', '走了三千里才送到的信，收信人已经不在了'],
];
/**
 * Ids follow the order of KEEPSAKES, as do the icons and the ids of the exchange offers, so new
 * ones belong at the end. A hero's name must match exactly: if none is found, reading the id
 * throws while the module loads.
 */
export const keepsakes = KEEPSAKES.map(([hero, name, says], i) => ({
  id: 126_901 + i,
  hero: kinds.find((kind) => kind.name === hero)!.id,
  name,
  says,
}));
