import { helpPages } from '../kit';

/** The texts of the help buttons, by the ids used in the windows. */
export const help = helpPages({
  33: [
    '天梯说明',
    '击败上方的对手，便可取代他的名次；败了也不会掉落。',
    '别人同样可以挑战你，被击败时会与对方互换名次。',
    '天梯最下方的守阶人可以直接扫荡，奖励与取胜一样。',
    '登云令随时间恢复，每两小时一枚。',
    '每周日22点至次日2点天梯休整，休整期间结算一周名次，随后众人重新登梯。',
  ],
});
