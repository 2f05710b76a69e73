const PRIVILEGE = 30_091_801;
export const [BLESSING, GREETING, HELP] = [PRIVILEGE + 1, PRIVILEGE + 2, PRIVILEGE + 10];

export const texts: Record<number, string> = {
  [PRIVILEGE]: '登录特权',
  [BLESSING]: '月度祝福',
  [GREETING]: '愿你月月顺遂，日日有喜',
  30033791: '解锁祝福，已到日期的赠礼<font color=#c5523f>立即可领</font>',
  [HELP]: '月度祝福说明',
  [HELP + 1]: [
    '1. 活动期间，每天都可以领取一份今日祝福。',
    '2. 解锁月度祝福后，已到日期的祝福赠礼可以一次领取，之后每天再得一份。',
    '3. 拥有秘宝“祈月玉兔”并解锁祝福，每天还有一份加赠。',
    '4. 活动结束时，已解锁而未领取的赠礼会随信寄出。',
  ].join('\n'),
  [HELP + 2]: '登录有礼说明',
  [HELP + 3]: [
    '1. 活动期间每登录一天，便可领取一天的每日赠礼。',
    '2. 解锁登录特权后，还可以领取每天的特权赠礼，之前的日子也算在内。',
    '3. 活动结束时，已解锁而未领取的赠礼会随信寄出。',
  ].join('\n'),
};
