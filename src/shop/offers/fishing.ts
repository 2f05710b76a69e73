/** Pictures of a gift for fishing. */
export interface GiftBanner {
  /**
   * Empty for a gift without a row in the table.
   */
  banner1: string;
  banner2: string;
  titleImg: string;
  tipImg: string;
}

const GROUND = 'ui_xslb_bm_ls02';

/**
 * The tip is listed separately because it does not always follow from the title: 11000202 pairs
 * zflb_txt_wczf with zflb_txt_wzms.
 */
const BANNERS: Record<number, readonly [banner: string, title: string, tip: string]> = {
  11000101: ['yglb_bm_banner', 'yglb_txt_zqyg', 'yglb_txt_zqyg02'],
  11000102: ['yglb_bm_banner2', 'yglb_txt_bhyg', 'yglb_txt_bhyg02'],
  11000106: ['yglb_bm_banner3', 'yglb_txt_qlyg', 'yglb_txt_qlyg02'],
  11000107: ['zflb_bm_banner9', 'yglb_txt_wcyg', 'yglb_txt_wcyg02'],
  11000201: ['zflb_bm_banner1', 'zflb_txt_xdxf', 'zflb_txt_xdxf02'],
  11000202: ['zflb_bm_banner2', 'zflb_txt_wczf', 'zflb_txt_wzms'],
  11000203: ['zflb_bm_banner3', 'zflb_txt_zxxf', 'zflb_txt_hdzxs'],
  11000204: ['zflb_bm_banner4', 'zflb_txt_fyxf', 'zflb_txt_fyxf02'],
  11000205: ['zflb_bm_banner5', 'zflb_txt_lxzf', 'yglb_txt_lxzf02'],
  11000206: ['zflb_bm_banner6', 'yglb_txt_bxxf', 'yglb_txt_bxxf02'],
  11000207: ['zflb_bm_banner7', 'zflb_txt_qyxf', 'zflb_txt_qyxf02'],
  11000208: ['zflb_bm_banner8', 'yglb_txt_fcxf', 'yglb_txt_fcxf02'],
};

/**
 * An unknown gift gets four empty strings instead of an error, since the empty banner1 also keeps
 * GROUND out through the && operator. Gift 11000101 gets yglb_bm_banner together with
 * ui_xslb_bm_ls02.
 */
export function getBanner(gift: number): GiftBanner {
  const [banner1, titleImg, tipImg] = BANNERS[gift] ?? ['', '', ''];
  return { banner1, banner2: banner1 && GROUND, titleImg, tipImg };
}
