/** The value that a curio improves. */
export enum Use {
  Attack = 1,
  Guard = 2,
  Luck = 3,
  Wonder = 4,
}

/** Progress that increases a curio's value. The numbers are row ids. */
export enum Task {
  Level = 1,
  Box,
  Pets,
  Wings,
  Companion,
  Artifacts,
  Bloodline,
  Mount,
}

export enum Privilege {
  BoxExperience = 39,
  DailyKeys = 40,
  FreeBosses = 41,
  MountOffers = 42,
  EggHaste = 43,
}

export interface Kind {
  id: number;
  /** The shop that sells it; 0 for none. */
  shop: number;
  use: Use;
  name: string;
  says: string;
  /** The attribute that it raises. By default, it depends on `use`. */
  attr?: number;
  /** The value grows with the player's progress in this. */
  task?: Task;
  /** The privilege that it gives, with its initial value and the increase per level. */
  privilege?: [id: Privilege, value: number, grow?: number];
  /** It has neither levels nor stars. */
  isSpecial?: true;
}

const { Attack, Guard, Luck, Wonder } = Use;
const CUP = 130_609;

/** The digit after 130 is the quality. */
export const kinds: Kind[] = [
  // The barrow at the corner.
  { id: 130_301, shop: 1, use: Guard, name: '拨浪鼓', says: '货郎落下的小鼓，摇一摇，烦心事就散了。' },
  { id: 130_302, shop: 1, use: Luck, name: '竹蜻蜓', says: '轻轻一搓便飞过屋檐，至今还没落下来。' },
  { id: 130_303, shop: 1, use: Attack, name: '铜算盘', says: '珠子自己会动，算的总是对主人有利的账。' },
  { id: 130_304, shop: 1, use: Luck, name: '泥叫叫', says: '泥捏的小鸟哨，天一亮就自己叫人起床。' },
  {
    id: 130_305,
    shop: 1,
    use: Wonder,
    name: '走马灯',
    says: '灯里的小人跑了一百年，总说快要追上前面那匹马了。',
    task: Task.Level,
  },
  { id: 130_306, shop: 1, use: Attack, name: '老蒲扇', says: '摇一下是清风，摇两下是蝉鸣，摇三下是瞌睡。' },
  { id: 130_401, shop: 1, use: Guard, name: '不倒翁', says: '推不倒，也劝不走。' },
  { id: 130_402, shop: 1, use: Attack, name: '糖凤凰', says: '糖画的凤凰，夜里会飞出去，天亮前回来。' },
  { id: 130_403, shop: 1, use: Guard, name: '百家锁', says: '一百户人家各出一枚铜钱打成，护人平安。' },
  {
    id: 130_404,
    shop: 1,
    use: Wonder,
    name: '聚宝罐',
    says: '放一枚进去，过夜便是两枚，只是从不肯吐出来。',
    task: Task.Box,
  },
  // The antique dealer.
  { id: 130_405, shop: 2, use: Guard, name: '青铜灯奴', says: '他举灯三百年，只为等一个晚归的人。' },
  { id: 130_406, shop: 2, use: Luck, name: '断纹琴', says: '弦早断了，下雨的时候仍有琴声。' },
  { id: 130_407, shop: 2, use: Attack, name: '照妖镜', says: '照得出妖，也照得出人心里的小算盘。' },
  { id: 130_408, shop: 2, use: Luck, name: '龟甲卜辞', says: '翻到背面，刻着的正是今天的日期。' },
  { id: 130_501, shop: 2, use: Attack, name: '山河砚', says: '磨墨的时候，能听见江水声。' },
  {
    id: 130_502,
    shop: 2,
    use: Attack,
    name: '封雷匣',
    says: '匣中关着一声雷，法宝听见了便跃跃欲试。',
    task: Task.Artifacts,
  },
  { id: 130_503, shop: 2, use: Guard, name: '鲛人烛', says: '点着它，影子会替你做梦。' },
  {
    id: 130_504,
    shop: 2,
    use: Wonder,
    name: '驯兽铃',
    says: '灵宠听见铃声，便会昂起头来。',
    task: Task.Pets,
  },
  // The pavilion of wonders.
  {
    id: 130_505,
    shop: 3,
    use: Luck,
    name: '云中履',
    says: '穿上它的人，脚步声总比人先到，连坐骑也要加紧几步。',
    task: Task.Mount,
  },
  { id: 130_506, shop: 3, use: Attack, name: '金乌羽', says: '太阳落下的一根羽毛，冬天拿来暖手。' },
  { id: 130_507, shop: 3, use: Guard, name: '定风珠', says: '握在手里，连流言都会停下来。' },
  {
    id: 130_508,
    shop: 3,
    use: Wonder,
    name: '御风旌',
    says: '旗所指处，风便往那里吹，羽翼也更有力气。',
    task: Task.Wings,
  },
  { id: 130_601, shop: 3, use: Luck, name: '月影壶', says: '壶中装的是去年中秋的月光，省着些喝。' },
  { id: 130_602, shop: 3, use: Guard, name: '玲珑塔', says: '每层住着一位不肯出门的神仙。' },
  {
    id: 130_603,
    shop: 3,
    use: Guard,
    name: '太岁芝',
    says: '切下一片入药，血脉便热上一分；第二天它又长回来。',
    task: Task.Bloodline,
  },
  {
    id: 130_604,
    shop: 3,
    use: Wonder,
    name: '灵伴香囊',
    says: '灵伴闻着它，修行时便不会打盹。',
    task: Task.Companion,
  },
  // The house of heaven's treasures.
  { id: 130_605, shop: 4, use: Attack, name: '山海盘', says: '拨动指针，盘中便涨潮。' },
  { id: 130_606, shop: 4, use: Luck, name: '祈月玉兔', says: '月圆时它会捣药，捣好了便分主人一份。' },
  { id: 130_607, shop: 4, use: Attack, name: '镇岳印', says: '盖下去，山也要答应一声。' },
  {
    id: 130_616,
    shop: 4,
    use: Wonder,
    name: '孵云暖炉',
    says: '炉火不大不小，正是一枚灵蛋喜欢的温度。',
    privilege: [Privilege.EggHaste, 1000, 20],
  },
  {
    id: 130_617,
    shop: 4,
    use: Wonder,
    name: '招妖幡',
    says: '迎风一展，附近的妖王都会来看看热闹。',
    privilege: [Privilege.FreeBosses, 2],
  },
  { id: 130_701, shop: 4, use: Guard, name: '鸿蒙卵石', says: '天地未开时，它就躺在那里了。' },
  { id: 130_702, shop: 4, use: Attack, name: '回天钟', says: '敲响之后，昨天会再来一次。' },
  { id: 130_703, shop: 4, use: Guard, name: '万象壶', says: '壶里有山有水，还有一家小酒馆。' },
  { id: 130_704, shop: 4, use: Attack, name: '补天遗石', says: '补天时剩下的一块，至今有些不服气。' },
  { id: 130_705, shop: 4, use: Luck, name: '星河引', says: '一支钓竿，钓的是星星。' },
  { id: 130_706, shop: 4, use: Luck, name: '无字天书', says: '读懂的人都笑而不语。' },
  // Not available in the shops of the market.
  {
    id: CUP,
    shop: 0,
    use: Wonder,
    name: '聚灵盏',
    says: '盏中清露，喝的是宝箱里逸出的灵气。激活宝箱特权后生效。',
    privilege: [Privilege.BoxExperience, 1250],
    isSpecial: true,
  },
  {
    id: 130_615,
    shop: 0,
    use: Wonder,
    name: '藏钥匣',
    says: '每天早晨打开，里面总会多出几把钥匙。激活游历特权后生效。',
    privilege: [Privilege.DailyKeys, 5],
    isSpecial: true,
  },
];

/** The cup is in the first offer for collectors, which promises the best quality. */
export const qualityOf = (id: number): number => (id === CUP ? 7 : Math.floor(id / 100) % 10);
export const pieceOf = (id: number): number => id + 5000;
export const generalOf = (quality: number): number => 130_000 + quality * 100;
export const QUALITIES = [3, 4, 5, 6, 7];

/** A set of curios with its bonus: an attribute or more free bosses, depending on the stars that all of them have. */
export interface Suit {
  shop: number;
  name: string;
  members: number[];
  attr: number;
  privilege?: true;
}

export const suits: Suit[] = [
  { shop: 1, name: '童年旧梦', members: [130_301, 130_302, 130_304], attr: 11 },
  { shop: 1, name: '街角光阴', members: [130_303, 130_305, 130_306, 130_404], attr: 12 },
  { shop: 1, name: '长命百岁', members: [130_401, 130_402, 130_403], attr: 13 },
  { shop: 2, name: '夜雨闻灯', members: [130_405, 130_406, 130_503], attr: 11 },
  { shop: 2, name: '天机一瞥', members: [130_407, 130_408, 130_501], attr: 12 },
  { shop: 2, name: '声动四野', members: [130_502, 130_504], attr: 14 },
  { shop: 3, name: '御风而行', members: [130_505, 130_506, 130_507, 130_508], attr: 14 },
  { shop: 3, name: '月下仙居', members: [130_601, 130_602, 130_603, 130_604], attr: 13 },
  { shop: 4, name: '山呼海应', members: [130_605, 130_607, 130_617], attr: 12, privilege: true },
  { shop: 4, name: '壶中天地', members: [130_701, 130_703, 130_706], attr: 11 },
  { shop: 4, name: '万古一瞬', members: [130_702, 130_704, 130_705], attr: 12 },
];
