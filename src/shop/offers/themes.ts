/** Pictures of a limited pack: banner, background and name. */
export interface PackTheme {
  /**
   * All three are full resource names, or empty strings if the tag has no theme.
   */
  banner1: string;
  banner2: string;
  title: string;
}

/**
 * Endings of the background names, which many themes share.
 */
const [JADE, GOLD, GREEN, RED] = ['fx02', 'zj02', 'ls02', 'dz02'];

/** Theme → picture, ground and name. */
const THEMES: Record<number, readonly [banner: string, ground: string, title: string]> = {
  1: ['fx01', JADE, 'fxlb'],
  2: ['zj01', GOLD, 'zjlb'],
  4: ['ls01', GREEN, 'lslb'],
  5: ['sb', RED, 'sblb'],
  6: ['dz', RED, 'dzlb'],
  7: ['hy', GOLD, 'hylb'],
  8: ['fb', GOLD, 'fblb'],
  9: ['dy', GOLD, 'dylb'],
  10: ['wh', GOLD, 'whlb'],
  11: ['xm', GOLD, 'xmlb'],
  12: ['lt', GOLD, 'ltlb'],
  13: ['jsq', GOLD, 'jsqlb'],
  14: ['mb', GOLD, 'mblb'],
  15: ['ys01', GOLD, 'yllb'],
  16: ['sw', GOLD, 'swlb'],
  17: ['hzg', GOLD, 'hzglb'],
  18: ['zhenwen', GOLD, 'zwlb'],
  19: ['zb', GOLD, 'zblb'],
  99: ['tl', GOLD, 'tllb'],
};

/**
 * A missing tag is looked up as 0, which has no row, so it ends in the same empty result as an
 * unknown one. Tag 1 gives ui_xslb_bm_fx01, ui_xslb_bm_fx02 and ui_xslb_txt_fxlb.
 */
export function packTheme(tag: number | undefined): PackTheme {
  const theme = THEMES[tag ?? 0];
  if (!theme) return { banner1: '', banner2: '', title: '' };
  const [banner, ground, title] = theme;
  return { banner1: `ui_xslb_bm_${banner}`, banner2: `ui_xslb_bm_${ground}`, title: `ui_xslb_txt_${title}` };
}
