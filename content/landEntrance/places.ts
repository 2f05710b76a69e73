/** The text on the board of each place. */
export const words: Record<string, string> = {
  ltrk_bm_lt: '灵田',
  ltrk_bm_ld: '炼丹',
  ltrk_bm_yr: '衣橱',
  ltrk_bm_tgsd: '灵矿',
  ltrk_bm_ryfb: '荣耀碑',
  ltrk_bm_hzg: '家园',
  ltrk_bm_sh: '拾魂林',
  ltrk_bm_yt: '垂钓',
  ltrk_bm_lq: '灵泉',
  ltrk_bm_lm: '灵木',
};
