import { tip } from '../text/words';

/** Guide id → text id of the message, for guides that only show a message. */
const TIPS: Record<number, number> = {
  70010: 30032702, // 继续完成主线任务即可获得
  70030: 30032703, // 参与限时活动即可获得
  70040: 30032704, // 达到{0}级后即可获得
  70020: 30032705, // 开启宝箱即可获得
  1028: 0,
  2000: 30032706, // 与道友一同探索即可获得
};
const WITH_VALUE = 70040;

/** Returns false for an unknown guide. */
export function showGuideTip(index: number, value: unknown): boolean {
  if (!(index in TIPS)) {
    console.warn('not def goto index => ', index);
    return false;
  }
  if (TIPS[index]) tip(TIPS[index], ...(index === WITH_VALUE ? [value] : []));
  return true;
}
