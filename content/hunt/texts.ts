/*
 * Gives the texts of the hunt by number. Lists are laid out in blocks from a start number each,
 * and single texts are added by their own key.
 */
import { numbered } from '../kit';
/** Things, pools, tasks and words of the hunt, from here on. */
export const [NAME, DESCRIPTION, POOL, TASK, HELP, WAY] = [
  30_092_950, 30_092_955, 30_092_960, 30_092_965, 30_092_975, 30_092_978,
];

/**
 * Names and descriptions fill two parallel blocks, which start 5 apart. Four things fit; a sixth
 * name would run into the first description.
 */
const things: [name: string, description: string][] = [
  ['避水珠', '含着它就能潜入龙宫，打开一枚宝贝。没用完的可以留到下次'],
  ['赤珊瑚', '龙宫里的红珊瑚，虾兵们的集市收它。没用完的可以留到下次'],
  ['龙纹玉印', '盖着龙王印信的玉，能在集市里换到难得的宝物'],
  ['沧海头像框', '从龙宫带回来的信物'],
];
/**
 * Numbered from POOL + 1, in the order of the pools in the tables.
 */
const pools = ['龙王珍藏', '水府奇珍', '沧海拾遗'];
/**
 * Keeps the order of the event's tasks.
 */
const tasks = ['今日开启50个宝箱', '今日挑战3次关卡', '今日召唤1次首领', '开启500个宝箱', '召唤15次首领'];

/**
 * Line breaks inside the template are part of the help text, so its lines must not be indented.
 * Keep {0}, where a number is filled in.
 */
export const texts: Record<number, string> = {
  ...numbered(
    things.map(([name]) => name),
    NAME,
  ),
  ...numbered(
    things.map(([, description]) => description),
    DESCRIPTION,
  ),
  ...numbered(pools, POOL + 1),
  ...numbered(tasks, TASK),
  [WAY]: '龙宫探宝',
  [HELP]: '龙宫探宝',
  [HELP + 1]: `1. 用避水珠打开宝贝，灯光停在哪一枚，就得到那一枚里的东西。打开后宝贝仍在原处。
2. 先按“奖池一览”里的几率定下一档，同一档里每枚宝贝的几率相同。
3. 每天可以免费换一批宝贝，之后要花铜钱，次日从头算起。
4. 穿戴的血脉品阶越高，宝物成双的几率越大。
5. 活动结束后集市再开一天。没用完的避水珠、赤珊瑚和龙纹玉印都会保留。`,
  30032783: '确定要换一批宝贝吗？',
  30034022: '血脉感应：宝物成双几率 {0}%',
  30034026: '每批摆出 {0} 枚',
  30034027: '龙宫探宝',
  30034031: '避水小铺',
  30034032: '血脉品阶',
  30034033: '成双几率',
};
