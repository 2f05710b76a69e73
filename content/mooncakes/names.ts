/*
 * Holds the Chinese wording of both festivals and hands out numbers for it: each function picks or
 * composes a string and passes it to words from the kit. Callers see only ids, positions and
 * skins.
 */
import { words } from '../kit';
import { type autumn, firstIds } from './styles';

/**
 * Keyed by item id. An id without an entry makes itemName and itemText throw.
 */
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
export const itemName = (id: number): number => words(things[id][0]);
export const itemText = (id: number): number => words(things[id][1]);

/**
 * The order must match the task list in tables.ts, which passes its own position here. The targets
 * are written out, so they change in both places.
 */
const tasks = ['打开50个宝箱', '做成3次点心', '闯关3次', '做成25次点心', '打开400个宝箱', '召唤10次妖王'];
export const taskText = (index: number): number => words(tasks[index]);

/** The name of a kind of cake or dumpling. */
export function styleName({ names }: typeof autumn, id: number): number {
  // Finds the last group that starts at or below the id. With firstIds 1, 15 and 22, id 17 gives
  // group 1 and position 2. An id below 1 gives -1, and the lookup then throws.
  const kind = firstIds.findLastIndex((first) => id >= first);
  return words(names[kind][id - firstIds[kind]]);
}

const rules = (thing: string): string =>
  [
    `一、活动期间每日有七款${thing}，配方各藏其中。`,
    '二、按提示猜配方：图示写明用哪几种馅料、谁多谁少，以及总份数。',
    '三、猜中即学会这款，领取首次奖励；以后可以随时快速制作。',
    '四、没猜中会耗掉馅料。结果若是“只差一点”，说明仅有一种馅料的份数不对。',
    '五、珍品每个还要一份稀有配料。',
    '六、馅料来自开启宝箱与节日礼签，剩下的留到下次节日仍可使用。',
    '七、活动结束时，尚未领取的礼签奖励会由邮件寄出。',
  ].join('\n');
/** The page of help of each festival. */
export const help = (skin: number) => ({
  name: words(skin === 1 ? '月满中秋' : '团圆元宵'),
  text: words(rules(skin === 1 ? '月饼' : '汤圆')),
});
