import { numbered } from '../kit';
import { patterns } from './patterns';

/** Things, tasks, ways and rules, from here on. */
export const [NAME, DESCRIPTION, TASK, WAY, HELP, RULES] = [
  30_093_050, 30_093_055, 30_093_060, 30_093_070, 30_093_075, 30_093_085,
];

const things: [name: string, description: string][] = [
  ['福铃', '摇一摇，葫芦就从藤上落下来。没用完的可以留到下次天降福禄'],
  ['福禄钱', '在福禄铺里换取好物。没用完的可以留到下次天降福禄'],
  ['福禄双全', '福禄铺里的称号，送给攒得住福气的人'],
];
const tasks = ['今日打开50个宝箱', '今日闯关3次', '今日召唤2次妖王', '今日出售30件装备', '打开600个宝箱', '闯关40次'];

/** A page of pictures: what the player does, step by step. */
export const steps = [
  '先选一个本命葫芦。落下的葫芦里，每有一个本命葫芦，就多得一份福禄钱。',
  '摇响福铃，五个葫芦从藤上落下。有的葫芦先藏着颜色，最后才揭晓。',
  '五个葫芦的颜色凑成花样，花样越难得，奖励越好。',
  '用福禄钱在福禄铺换取好物。活动结束后，铺子会再开一天。',
];

export const texts: Record<number, string> = {
  ...numbered(
    things.map(([name]) => name),
    NAME,
  ),
  ...numbered(
    things.map(([, description]) => description),
    DESCRIPTION,
  ),
  ...numbered(tasks, TASK),
  ...numbered(steps, HELP + 2),
  ...numbered(['天降福禄', '福禄任务', '福禄礼包'], WAY),
  [HELP]: '怎么玩',
  [HELP + 1]: steps.join('\n'),
  [RULES]: '天降福禄',
  [RULES + 1]: `1. 每个葫芦落下哪种颜色，机会都一样；各花样的概率可以在“花样”里查看。
2. 连续60次没有凑成“五福同堂”，下一次必定凑成，那一次只能单倍摇藤。次数会留到下次活动。
3. 两倍、五倍摇藤用掉两枚、五枚福铃，奖励与次数也同样加倍。
4. 每摇20次可以领取一份摇藤奖励，最多5份。没领的奖励会在活动结束时寄到信箱。
5. 福铃来自每日任务和福禄礼包，宝箱里偶尔也有。没用完的福铃与福禄钱都会保留。`,
  20074011: '福禄礼包',
  20074012: '先选一个本命葫芦吧',
  20074013: '福铃不够了，去礼包里看看吧',
  20074014: '下一次必定凑成“五福同堂”，只能单倍摇藤。现在就用一枚福铃摇藤吗？',
  ...numbered(
    patterns.map(({ name }) => name),
    20074017,
  ),
  20074024: '摇藤次数还不够',
  20074025: '摇藤奖励已经全部领取',
};
