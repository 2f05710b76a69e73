/**
 * Maps text ids to wording; the 80 and 160 repeat scores from the boxes in tables.ts.
 */
export const texts: Record<number, string> = {
  30033573: '活动不在开放时间',
  30034020: '未激活',
  30034021: '已激活',
  30034113: '{0} · 初始',
  30034132: '牵满<font color="#ffd98a">80</font>次、<font color="#ffd98a">160</font>次，必得成对套装',
};
