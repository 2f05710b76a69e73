export const SAYS = 30_092_500;
export const NAME = 30_092_510;
export const FUND_OF = 30_092_519;
export const HELP = 30_092_520;

/** By kind: what a fund is called, and what it follows. */
const kinds: Record<number, [name: string, says: string]> = {
  1: ['境界', '修为精进，步步有得'],
  2: ['历练', '踏过一关，收一份成果'],
  3: ['宝箱', '宝箱越好，回报越丰'],
  4: ['种植', '勤耕灵田，树大根深'],
  5: ['活跃', '日日勤勉，积少成多'],
  6: ['降妖', '召来妖王，积攒战功'],
};

export const texts: Record<number, string> = {
  ...Object.fromEntries(
    Object.entries(kinds).flatMap(([kind, [name, says]]) => [
      [NAME + Number(kind), name],
      [SAYS + Number(kind), says],
    ]),
  ),
  [FUND_OF]: '{0}基金',
  30033625: '株',
  30033899: '{0}活跃',
  30034106: '{0}只',
  30033780: '解锁后，每天一份收益\n七日集齐，霓裳相赠',
  [HELP]: '七日基金说明',
  [HELP + 1]: [
    '1. 解锁基金后，活动开始以来每一天的收益都可以领取。',
    '2. 收益每天零点开放一份，第七天赠送整套时装。',
    '3. 活动结束时，已解锁而未领取的收益会随信寄出。',
  ].join('\n'),
};
