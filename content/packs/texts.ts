export const HELP = 30_091_831;

export const texts: Record<number, string> = {
  [HELP]: '神秘赠礼说明',
  [HELP + 1]: '沿着道路依次领取赠礼：有的免费，有的观看一段视频即可，有的需要购买。取得一份之后，下一份才会打开。',
  30033577: '请先选好礼包中的奖励',
  30033714: '每日特惠',
};
