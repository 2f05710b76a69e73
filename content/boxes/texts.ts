import { numbered } from '../kit';
/** Items, looks and tasks of the event, from here on. */
export const [EVENT, NAME, DESCRIPTION, LEVEL, TYPE, TASK, HELP, WAY] = [
  30_092_750, 30_092_751, 30_092_755, 30_092_759, 30_092_764, 30_092_770, 30_092_780, 30_092_782,
];

const things: [name: string, description: string][] = [
  ['启匣符', '贴上一张，就能启一只气运宝匣。没用完的可以留到下次'],
  ['灵匣券', '换一只自己挑选的宝匣，当场开启。没用完的可以留到下次'],
  ['气运珠', '每只宝匣里都有，可以在珠市换东西。没用完的可以留到下次'],
  ['纳福头像框', '启匣八十次的奖励，福气满满'],
];
const types = [
  '匣里装着灵草仙羽，<font color="#286257">养灵宠、练飞行</font>都用得上。',
  '匣里装着绫罗彩染，<font color="#286257">置办新衣</font>的人最喜欢。',
  '匣里装着钥匙和加速令，<font color="#286257">开宝箱</font>的好帮手。',
  '匣里装着灵玉，<font color="#286257">运气好的人</font>能捧回一大把。',
];
const tasks = [
  '今日打开60个宝箱',
  '今日闯关3次',
  '今日召唤2次妖王',
  '今日出售30件装备',
  '累计打开600个宝箱',
  '累计闯关40次',
];

export const texts: Record<number, string> = {
  [EVENT]: '气运宝匣',
  ...numbered(
    things.map(([name]) => name),
    NAME,
  ),
  ...numbered(
    things.map(([, description]) => description),
    DESCRIPTION,
  ),
  ...numbered(['凡匣', '灵匣', '宝匣', '仙匣'], LEVEL + 1),
  ...numbered(types, TYPE),
  ...numbered(tasks, TASK),
  [WAY]: '气运宝匣',
  [HELP]: '气运宝匣',
  [HELP + 1]: `1. 贴上启匣符，宝匣就会升起。翻开九宫格，找齐两把钥匙，宝匣便会打开。
2. 翻到福印，宝匣会变得更好：每两枚福印升一品，最高为仙匣。各品宝匣的机会和内容可在奖池里查看，同一品的宝贝机会相同。
3. 五匣同启时五张符共用一盘，开出的宝贝也是五份。勾选“跳过寻钥”，宝匣会直接打开，机会不变。
4. 每只宝匣另有2颗气运珠，可以在珠市换东西；灵匣券可以换一只自己挑选的宝匣。
5. 活动结束时，还没打开的宝匣和没领取的奖励会寄到信箱。换匣与珠市再开放一天，没用完的道具都会保留。`,
  30034122: '启匣',
  30034123: '换匣',
  30034131: '珠市',
  30034136: '寻符',
  30034139: '匣礼',
};
