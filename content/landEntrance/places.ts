/** The text on the board of each place. */
export const words: Record<string, string> = {
  ltrk_bm_lt: '灵田',
  ltrk_bm_ld: '丹房',
  ltrk_bm_yr: '云裳',
  ltrk_bm_tgsd: '灵矿',
  ltrk_bm_ryfb: '荣耀碑',
  ltrk_bm_hzg: '家园',
  ltrk_bm_sh: '精魄林',
  ltrk_bm_yt: '渔塘',
  ltrk_bm_lq: '灵泉',
  ltrk_bm_lm: '灵木',
};
