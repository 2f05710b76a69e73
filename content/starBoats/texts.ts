/** Start ids of the texts: boats, ranks, help and window. */
export const [NAME, HELP, WAY] = [30_131_100, 30_131_120, 30_131_130];

export const texts: Record<number, string> = {
  30033638: '心之所向',
  30033771: '星灯礼物',
  30033773: '放入星河',
  30033774: '一起放入星河',
  30033778: '花费{0}灵玉，把{1}只{2}？',
  30033789: '星灯全部点亮后，每再放<font color="#c5523f">100</font>只纸舟，又有一轮礼物',
  30040014: '英灵殿快住满了，先整理一下吧',
};
