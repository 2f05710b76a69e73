/*
 * Maps message ids to texts; the seven pattern names fill 20074017 to 20074023, just below the
 * next fixed id.
 */
import { numbered } from '../kit';
import { patterns } from './patterns';

export const texts: Record<number, string> = {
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
