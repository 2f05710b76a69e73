/** Appearance of the event: mooncakes in autumn, sweet dumplings in winter. */
export interface FestivalLook {
  state: 'mooncake' | 'tangYuan';
  helpId: number;
  iconPrefix: string;
  materialPrefix: string;
  passLabColor: string;
  passNameList: readonly [free: number, second: number, third: number];
  icon: string;
  titleName: number;
  /** Pictures with the names of the three sides. */
  passTitleRes: Readonly<Record<1 | 2 | 3, string>>;
  /** Item that represents credit. */
  passScoreId: number;
}

export const looks: Readonly<Record<number, FestivalLook>> = {
  1: {
    state: 'mooncake',
    helpId: 144,
    iconPrefix: 'qxby_bm_yb',
    materialPrefix: 'qxby_bm_xl',
    passLabColor: '50e64d',
    passNameList: [30034210, 30034211, 30034212], // 玉兔 / 月桂 / 嫦娥
    icon: 'main_icon_qixingbanyue_zq',
    titleName: 30034170, // 月饼
    passTitleRes: { 1: 'qxby_title_ytlz', 2: 'qxby_title_yglz', 3: 'qxby_title_celz' },
    passScoreId: 400,
  },
  2: {
    state: 'tangYuan',
    helpId: 164,
    iconPrefix: 'ttyy_bm_yx',
    materialPrefix: 'ttyy_bm_xl',
    passLabColor: 'd66b0e',
    passNameList: [30034307, 30034308, 30034309], // 瑞雪 / 元宵 / 鱼龙
    icon: 'main_icon_tuantuanyuanyuan',
    titleName: 30034310, // 汤圆
    passTitleRes: { 1: 'ttyy_title_sylz', 2: 'ttyy_title_yxlz', 3: 'ttyy_title_yylz' },
    passScoreId: 426,
  },
};

export { looks as MooncakeSkinInfoMap };
