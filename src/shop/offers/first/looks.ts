/**
 * Maps an offer's id to the look of its page: picture layers, slogan, labels and skin. Small
 * builder functions turn names, positions and sizes into layers, and the rows of one table list
 * these layers with the short endings of resource names. When the module loads, the table is
 * expanded once into full objects, which adds the common prefixes. An id without a row yields
 * undefined, so readers have to check before use.
 */
interface Point {
  x: number;
  y: number;
}

/** Layer of an offer's picture, from back to front. */
export interface OfferLayer {
  res: string;
  /** 1: picture with an offset from the centre. 2: figure positioned by its origin. */
  resType: 1 | 2;
  /**
   * The picture builder leaves this out; figures are given the name of the animation to play.
   */
  aniName?: string;
  offset?: Point;
  /** A negative x mirrors the layer. */
  scale?: Point;
  /** In degrees. */
  rotation?: number;
}

export interface OfferLook {
  id: number;
  resParam: OfferLayer[];
  /** Slogan. */
  tip: string;
  skinState: 'blue' | 'yellow';
  /**
   * A test compares this with the quality of the first reward in ShopConfig, so the two have to
   * change together.
   */
  quality: number;
  labelText: string;
  tabTipRes: string;
  /** Number of main rewards. */
  mainRewardCount: number;
}

/**
 * One scale serves both axes, so a negative one would flip the picture vertically as well, unlike
 * with a figure.
 */
const picture = (res: string, x = 0, y = 0, scale = 1): OfferLayer => ({
  res,
  resType: 1,
  offset: { x, y },
  scale: { x: scale, y: scale },
});

/** A negative scale mirrors the figure. */
const figure = (res: string, aniName: string, x: number, y: number, size = 1, rotation = 0): OfferLayer => ({
  res,
  resType: 2,
  aniName,
  offset: { x, y },
  scale: { x: size, y: Math.abs(size) },
  rotation,
});

/**
 * The size is fixed at 0.9, so a row gives only id and position: hero(26242, 160, 380) shows
 * sp_dt_hero_26242 at 160, 380.
 */
const hero = (id: number, x: number, y: number): OfferLayer => figure(`sp_dt_hero_${id}`, 'm_stand_1', x, y, 0.9);
const vessel = (id: number, x: number, y: number): OfferLayer => figure(`sp_bloodvessel_${id}`, 'm_stand_1', x, y, 0.8);
/**
 * A size of -4 becomes a scale of x -4 and y 4, so the figure faces the other way but stays
 * upright.
 */
const elf = (id: number, x: number, y: number, size = 4): OfferLayer =>
  figure(`sp_yaoling_${id}`, 'm_stand', x, y, size);
const soul = (id: number, x: number, y: number, size: number, rotation: number): OfferLayer =>
  figure(`sp_shouhun_${id}`, 'm_stand_1', x, y, size, rotation);
/**
 * Returns two layers, so a row has to spread the result. The figure needs 300 and 210 added
 * because it is not placed from the centre like the picture: orb(14, 0, -90) puts the figure at
 * 300, 120 and the icon at 0, -90.
 */
const orb = (id: number, x: number, y: number): OfferLayer[] => [
  figure('sp_ui_shenwen_dj_huang', 'a_1', 300 + x, 210 + y),
  picture(`icon_orb_${id}_L`, x, y),
];

/**
 * The values are told apart by position alone. Label, tab and slogan are endings of resource
 * names, not texts to display.
 */
type Row = [
  state: OfferLook['skinState'],
  quality: number,
  label: string,
  tab: string,
  slogan: string,
  main: number,
  layers: OfferLayer[],
];

/** Appearance by offer. */
const ROWS: Record<number, Row> = {
  11000003: ['blue', 6, 'tld', 'jpzb', '01', 1, [figure('sp_equip_29001_show', 'a_1', 300, 240)]],
  11000004: ['blue', 6, 'zxzq', 'sszj', '02', 1, [picture('ui_schl_zhanshi_02')]],
  11000005: ['yellow', 5, 'gjhy', 'zyhy', '05', 1, [picture('ui_schl_zhanshi_05')]],
  11000006: ['yellow', 6, 'zxzq', 'zjsx', '06', 1, [picture('ui_schl_zhanshi_06')]],
  11000010: [
    'yellow',
    5,
    'cyxl',
    'zyls',
    '07',
    1,
    [
      picture('ui_schl_bm_lsbg02'),
      figure('sp_ui_xinshoulibaolingshou', 'm_stand_1', 300, 335, 1.7),
      picture('ui_schl_bm_lsbg01', 0, 130),
    ],
  ],
  11000011: [
    'yellow',
    6,
    'zxwh',
    'sswh',
    '08',
    1,
    [
      picture('ui_schl_bm_whbg01', 0, 0, 2),
      hero(26242, 160, 380),
      picture('ui_schl_bm_whbg02', 0, 0, 2),
      hero(26141, 440, 380),
      picture('ui_schl_bm_whbg03', 0, 0, 2),
      hero(26241, 300, 405),
    ],
  ],
  11000013: [
    'yellow',
    6,
    'zxxm',
    'ssxm',
    '09',
    1,
    [
      picture('ui_schl_bm_xmbg01'),
      vessel(27651, 160, 300),
      vessel(27621, 440, 300),
      picture('ui_schl_bm_xmbg02'),
      vessel(27641, 300, 340),
      picture('ui_schl_bm_xmbg03'),
    ],
  ],
  11000014: ['blue', 5, 'yikuangyumi', 'tsxl', '10', 1, [picture('ui_schl_zhanshi_07')]],
  11000015: ['yellow', 7, 'hjmj', 'jbmb', '11', 1, [figure('sp_ui_banner_hjmj', 'a_1', 300, 210)]],
  11000016: [
    'yellow',
    6,
    'zxyl',
    'ssyl',
    '12',
    1,
    [
      picture('ui_schl_bm_ylbg02'),
      elf(156402, 130, 300, -4),
      elf(156202, 250, 340),
      elf(156502, 370, 340, -4),
      elf(156301, 480, 300),
      picture('ui_schl_bm_ylbg01'),
    ],
  ],
  11000017: [
    'yellow',
    6,
    'zxsw',
    'sssw',
    '13',
    1,
    [
      picture('ui_schl_bm_shenwenBg'),
      ...orb(14, 0, -90),
      ...orb(12, -150, -30),
      ...orb(15, 150, -30),
      ...orb(13, -80, 90),
      ...orb(16, 80, 90),
    ],
  ],
  11000019: ['yellow', 6, 'zxssjz', 'ssjz', '14', 2, [picture('ui_schl_zhanshi_08')]],
  11000020: ['yellow', 6, 'zxsjls', 'ssls', '15', 2, [picture('ui_schl_zhanshi_09')]],
  11000021: [
    'yellow',
    5,
    'zxsh',
    'zysh',
    '016',
    2,
    [
      picture('ui_schl_bm_shouhunBg'),
      soul(230301, 110, 260, 1.5, -25),
      soul(220301, 210, 310, -1.6, -10),
      soul(250301, 300, 340, 1.75, 0),
      soul(210301, 390, 310, -1.6, 10),
      soul(240301, 490, 260, 1.5, 15),
    ],
  ],
};

/**
 * Object.entries gives the ids as strings, so each look gets its id back as a number. Row 11000004
 * yields the tip ui_schl_slogan_02 and the label ui_schl_txt_zxzq.
 */
export const offerLooks: Record<number, OfferLook | undefined> = Object.fromEntries(
  Object.entries(ROWS).map(([id, [skinState, quality, label, tab, slogan, mainRewardCount, resParam]]) => [
    id,
    {
      id: Number(id),
      resParam,
      tip: `ui_schl_slogan_${slogan}`,
      skinState,
      quality,
      labelText: `ui_schl_txt_${label}`,
      tabTipRes: `ui_schl_txt_${tab}`,
      mainRewardCount,
    },
  ]),
);
