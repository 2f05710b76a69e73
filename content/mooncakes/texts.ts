/*
 * Gives every festival text a number by arithmetic and builds the map from these numbers to the
 * Chinese wording. The map uses the exported number functions for its own keys, so a changed base
 * moves the text and its callers together. Interface lines with fixed numbers are added at the
 * end.
 */
import { autumn, firstIds, winter } from './styles';

const [ITEM, ITEM_SAYS] = [91_000_000, 92_000_000];
/**
 * Names of products take 100 numbers per skin: product 15 of skin 2 is 95185215. Ids must stay
 * below 100, or they run into the next skin.
 */
const [STYLES, TASKS, HELP] = [95_185_000, 30_090_301, 95_185_900];
export const WAY = HELP + 20;

export const itemName = (id: number): number => ITEM + id;
export const itemText = (id: number): number => ITEM_SAYS + id;
export const styleName = (skin: number, id: number): number => STYLES + 100 * skin + id;
export const taskText = (index: number): number => TASKS + index;
/**
 * The title has this number and the rules the next one, hence the factor 2: skin 1 uses 95185902
 * and 95185903.
 */
export const helpText = (skin: number): number => HELP + 2 * skin;

const things: Record<number, [name: string, says: string]> = {
  400: ['月光', '完成节日任务获得，提升礼签等级'],
  401: ['莲蓉', '月饼馅料，清甜绵软。节日期间开启宝箱可得'],
  402: ['豆沙', '月饼馅料，细腻香浓。节日期间开启宝箱可得'],
  403: ['蛋黄', '月饼馅料，咸香流油。节日期间开启宝箱可得'],
  404: ['五仁', '月饼馅料，粒粒酥脆。节日期间开启宝箱可得'],
  405: ['桂花蜜', '只有珍品月饼用得上它。节日期间开启宝箱偶尔可得'],
  426: ['灯火', '完成节日任务获得，提升礼签等级'],
  427: ['黑芝麻', '汤圆馅料，香气扑鼻。节日期间开启宝箱可得'],
  428: ['花生', '汤圆馅料，越嚼越香。节日期间开启宝箱可得'],
  429: ['玫瑰', '汤圆馅料，唇齿留芳。节日期间开启宝箱可得'],
  430: ['山楂', '汤圆馅料，酸甜开胃。节日期间开启宝箱可得'],
  431: ['酒酿', '只有珍品汤圆用得上它。节日期间开启宝箱偶尔可得'],
};

const tasks = ['打开50个宝箱', '做成3次点心', '闯关3次', '做成25次点心', '打开400个宝箱', '召唤10次妖王'];

const rules = (thing: string): string =>
  [
    `一、活动期间每日有七款${thing}，配方各藏其中。`,
    '二、按提示猜配方：图示写明用哪几种馅料、谁多谁少，以及总份数。',
    '三、猜中即学会这款，领取首次奖励；以后可以随时快速制作。',
    '四、没猜中会耗掉馅料。结果若是“只差一点”，说明仅有一种馅料的份数不对。',
    '五、珍品每个还要一份稀有配料。',
    '六、馅料来自开启宝箱与节日礼签，剩下的留到下次节日仍可使用。',
    '七、活动结束时，尚未领取的礼签奖励会寄到信箱。',
  ].join('\n');

/**
 * Rebuilds the product id from group and position, the same way stylesOf does: the third special
 * name of autumn gets id 17.
 */
const namesOf = ({ skin, names }: typeof autumn): [number, string][] =>
  names.flatMap((list, kind) => list.map((name, i): [number, string] => [styleName(skin, firstIds[kind] + i), name]));

/**
 * Object.entries returns the ids as strings, so Number is needed; without it the plus sign would
 * join digits instead of adding.
 */
export const texts: Record<number, string> = {
  ...Object.fromEntries([...namesOf(autumn), ...namesOf(winter)]),
  ...Object.fromEntries(
    Object.entries(things).flatMap(([id, [name, says]]) => [
      [itemName(Number(id)), name],
      [itemText(Number(id)), says],
    ]),
  ),
  ...Object.fromEntries(tasks.map((line, i) => [taskText(i), line])),
  [helpText(1)]: '月满中秋',
  [helpText(1) + 1]: rules('月饼'),
  [helpText(2)]: '团圆元宵',
  [helpText(2) + 1]: rules('汤圆'),
  30033121: '没猜中也有线索：显示“只差一点”，说明仅有一种馅料的份数不对；显示“配方不对”，说明不止一种。',
  30034162: '共放{0}至{1}份',
  30034167: '馅料份数不合要求',
  30034169: '制作记录',
  30034170: '月饼',
  30034174: '快速制作',
  30034210: '玉兔',
  30034211: '月桂',
  30034212: '嫦娥',
  30034215: '确定购买礼签等级吗？',
  30034217: '请按提示放入每种馅料，不要多放别的',
  30034218: '确定用掉一次揭秘，直接学会这款的配方吗？',
  30034307: '瑞雪',
  30034308: '元宵',
  30034309: '鱼龙',
  30034310: '汤圆',
};
