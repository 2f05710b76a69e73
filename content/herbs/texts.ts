/** The points of the event. */
export const NAME = 30_093_320;

/**
 * Keyed by text id; `{0}` marks the spot that a value fills in.
 */
export const texts: Record<number, string> = {
  30033973: '丹道{0}阶',
  30033974:
    '每份礼包都带来药香。<font color=#286257>丹道越深，得到的药香越多</font>；活动结束时，没领取的奖励会由邮件寄出。',
  30033977: '药香加成',
  30033978: '丹道',
  30033979: '加成',
  30033980: '{0}阶',
};
