import { ROBOT, robotNames, SERVER, servers, TEXT } from './tables';

const help = [
  '击败上方的对手，便可取代他的名次；败了也不会掉落。',
  '别人同样可以挑战你，被击败时会与对方互换名次。',
  '天梯最下方的守阶人可以直接扫荡，奖励与取胜一样。',
  '登云令随时间恢复，每两小时一枚。',
  '每周日22点至次日2点天梯休整，休整期间结算一周名次，随后众人重新登梯。',
];

export const texts = {
  [TEXT]: '登云天梯',
  [TEXT + 1]: '登云令',
  [TEXT + 2]: '在登云天梯挑战或扫荡一次需要一枚，每两小时恢复一枚。',
  [TEXT + 10]: '天梯说明',
  [TEXT + 11]: help.map((line, i) => `${i + 1}. ${line}`).join('\n'),
  [TEXT + 12]: '还没有人与你在天梯上交手',
  ...Object.fromEntries(servers.map((name, i) => [SERVER + i, name])),
  ...Object.fromEntries(robotNames.map((name, i) => [ROBOT + i, name])),
  30036505: '还没有达到这个名次',
  30036506: '登高成就',
  30036507: '天梯排行',
  30036508: '历史最高名次：',
  30036520: '天梯正在休整，周一凌晨2点重新开放',
};
