/**
 * Sets the ids and wording of the event's help, placed after two ids for each line.
 */
const TEXT = 30_093_360;

const lines: [name: string, asks: string][] = [
  ['铜盆', '开启<font color="#299c4c">200</font>个宝箱，即可取走盆中宝物'],
  ['玉盆', '挑战<font color="#299c4c">20</font>次关卡，即可取走盆中宝物'],
  ['紫晶盆', '召唤<font color="#299c4c">10</font>次妖王，即可取走盆中宝物'],
  ['赤金盆', '开启<font color="#299c4c">1500</font>个宝箱，即可取走盆中宝物'],
];

/**
 * Four lines give 30093368 for the title, with the rules one higher. Adding a line moves both by
 * 2.
 */
export const HELP = TEXT + 2 * lines.length;

export const texts: Record<number, string> = {
  [HELP]: '聚宝盆说明',
  [HELP + 1]:
    '每只聚宝盆有一项任务。请来宝盆并完成任务，便可取走盆中宝物；先做任务再请宝盆也可以。\n活动结束时，已请来而未领取的宝物会随信寄出。',
};
