import { numbered } from '../kit';
/** Things, ranks and words of the draw, from here on. */
export const [NAME, DESCRIPTION, RANK, HELP, WAY, STARS] = [
  30_092_300, 30_092_310, 30_092_320, 30_092_330, 30_092_340, 30_092_350,
];

const things: [name: string, description: string][] = [
  ['红线', '月老的红线。在天赐良缘里牵起一段缘分，没用完的可以留到下次'],
  ['相思头像框', '天赐良缘里牵到的信物'],
];
const ranks = ['天作之合', '佳偶信物', '花好月圆', '喜结善缘'];

export const texts: Record<number, string> = {
  ...numbered(
    things.map(([name]) => name),
    NAME,
  ),
  ...numbered(
    things.map(([, description]) => description),
    DESCRIPTION,
  ),
  ...numbered(ranks, RANK + 1),
  [WAY]: '天赐良缘',
  [HELP]: '天赐良缘',
  [HELP + 1]: `1. 每牵一次红线得一份缘礼，十次可以一起牵。各档几率见“奖池一览”，同一档里每件几率相同。
2. 牵线次数会打开喜盒。牵满80次必得“比翼双飞”，牵满160次必得“连枝同心”。
3. 已经有的衣装会化作冰蚕丝，用来给成对的套装升星。
4. 红线来自鹊桥小铺和宝箱。活动结束后红线会保留，没打开的喜盒会寄到信箱。`,
  [STARS]: '成对的套装',
  [STARS + 1]: `1. 拥有一套后即可升星，升星消耗冰蚕丝和染料。
2. 两套都拥有时，同心技随星数较低的一套提升。
3. 升星只改变属性和同心技，外观也会跟着焕新。`,
  30033573: '活动还没有开始',
  30034020: '未激活',
  30034021: '已激活',
  30034113: '{0} · 初始',
  30034132: '牵满<font color="#ffd98a">80</font>次、<font color="#ffd98a">160</font>次，必得成对套装',
};
