/** The chances in percent of going up one floor after a draw, and of falling back to the first. */
export const [RISES, FALLS] = [30, 20];

export const texts: Record<number, string> = {
  30033798: '第{0}层',
  30033799: '{0}次',
  30033800: '开启 <font color="#286257">{0}</font> 只宝箱，现在站在第 <font color="#286257">{1}</font> 层',
  30033810: '第{0}层宝箱',
  30033815: '每根<font color="#286257">登塔签</font>开启所在层的一只宝箱。塔签不够时，可以用灵玉补足。',
  30033816: `每开一只宝箱，有<font color="#286257">${RISES}%</font>的机会登上一层，也有<font color="#c5523f">${FALLS}%</font>的机会回到第1层。开过顶层宝箱后，从第1层重新登塔。`,
  30033817: '越往上，宝箱里的奖励越好。点击各层，可以查看其中的奖励与概率。',
  30033818: '标有数量的奖励拿完后不再出现，其余奖励的概率随之提高。',
  30033819: '开启的次数越多，得到的登塔奖励越多。活动结束时，没领的奖励会由邮件寄出，剩余的登塔签会保留。',
  30033820: '登塔礼包',
};
