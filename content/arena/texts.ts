import { CROSS_ROBOT, HELP, ITEM, masters, ROBOT, TEXT, teachers } from './tables';

const lines = (...all: string[]): string => all.map((line, i) => `${i + 1}. ${line}`).join('\n');

export const texts = {
  [TEXT]: '武道大会',
  [HELP]: '武道大会',
  [HELP + 1]: lines(
    '每次挑战消耗一枚演武令。演武令每两个时辰恢复两枚，最多恢复到十枚。',
    '胜了便得积分，对手积分越高，得的越多；败了会失去积分。',
    '败给对手之后，对方要调息片刻才肯再战，可以先挑战别人，或换一批对手。',
    '别人也会来挑战你。若是输了，可在对战记录里复仇一次。',
    '每日零点和每周一零点按排名发放奖励，由信件送达。',
  ),
  [HELP + 2]: '巅峰武道',
  [HELP + 3]: lines(
    '各区修士同场竞技，每次挑战消耗一枚巅峰令。巅峰令每两个时辰恢复一枚，最多恢复到五枚。',
    '积分、复仇与奖励的规矩和武道大会一样，奖励更丰厚。',
  ),
  [ITEM]: '巅峰令',
  [ITEM + 1]: '持此令可在巅峰武道挑战各区修士，每两个时辰恢复一枚',
  ...Object.fromEntries(teachers.map(([, name], i) => [ROBOT + i, name])),
  ...Object.fromEntries(masters.map(([, name], i) => [CROSS_ROBOT + i, name])),
  30020326: '消耗一枚门票，向对方复仇？',
};
