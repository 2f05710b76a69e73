/*
 * Draws the banners that show players where to find the game again, plus a start card and two
 * labels. Small helpers draw the game's icon, other apps, a finger and a device; these are
 * combined into a few scenes, and guide sets a scene beside its words on a landscape. Scenes are
 * plain strings built once and shared by several banners, so a change to one shows in each of
 * them.
 */
import { box, brushed, circle, fade, group, type Picture, path, picture, stroke } from '../art/draw';
import { battleGrounds } from '../battle/grounds';

/**
 * The scenes on the right are placed for this size. The phone starts at y 34 with a screen of 300,
 * so it runs past 276 and is cut off by the picture's edge.
 */
const [WIDTH, HEIGHT] = [552, 276];
const JADE = '#2f6d61';
const GOLD = '#e9b74c';
const CREAM = '#fffaf0';
const APPS = ['#9fcfbf', '#f0ab98', '#a4c8e2', '#ecca76', '#c9b2e2', '#c0c2b8'];

/** The game's icon. */
const game = (x: number, y: number, size: number): string =>
  box(x - 5, y - 5, size + 10, size + 10, size / 3, { fill: GOLD }) +
  box(x, y, size, size, size / 4, { fill: JADE }) +
  brushed('云', x + size / 2, y + size * 0.78, size * 0.76, { fill: CREAM });

/**
 * The colours repeat after six, so app 8 on the desktop has the colour of app 2.
 */
const app = (x: number, y: number, size: number, i: number): string =>
  box(x, y, size, size, size / 4, { fill: APPS[i % APPS.length] });

/** A device with a screen, drawn from its upper left corner. */
const device = (width: number, height: number, ...inside: string[]): string =>
  box(-10, -10, width + 20, height + 20, 26, { fill: '#33403f' }) +
  box(0, 0, width, height, 17, { fill: '#f4f8f5' }) +
  inside.join('');

/** A phone that extends below the picture. */
const phone = (...inside: string[]): string => group('translate(326 34)', device(166, 300, ...inside));

/**
 * The tip of the finger is at x, y, in the middle of the halo, so callers pass the point to be
 * pressed.
 */
const finger = (x: number, y: number): string =>
  group(
    `translate(${x} ${y}) rotate(-24)`,
    circle(0, 0, 17, { fill: GOLD, opacity: 0.45 }),
    path('M-8 0 Q-8 -9 0 -9 Q8 -9 8 0 V26 Q24 26 24 42 Q24 66 2 66 Q-20 66 -24 44 Q-26 32 -8 38 Z', {
      fill: '#fbe3c8',
      stroke: '#7a5233',
      strokeWidth: 3,
    }),
  );

/**
 * Upper left corners of a three by three grid; place 4, the middle one, is 14 + 49 = 63 and 40 +
 * 58 = 98.
 */
const places = [0, 1, 2].flatMap((row) => [0, 1, 2].map((column) => [14 + column * 49, 40 + row * 58] as const));

/**
 * Place 4 stays empty for the game. Its icon is 52 px instead of 40 and starts at 58, 92, so that
 * it keeps about the same centre as the app it replaces, near 83, 118.
 */
const desktop = phone(
  ...places.map(([x, y], i) => (i === 4 ? '' : app(x, y, 40, i))),
  game(58, 92, 52),
  finger(104, 150),
);

/**
 * The middle row is the game. The others use colours 2 and 4.
 */
const list = phone(
  box(14, 20, 138, 14, 7, { fill: '#d4ded8' }),
  ...[0, 1, 2].map((row) => {
    const y = 50 + row * 64;
    const line = box(68, y + 8, 78, 10, 5, { fill: '#c3cfc9' }) + box(68, y + 28, 50, 8, 4, { fill: '#dbe3de' });
    return (row === 1 ? game(16, y, 42) : app(16, y, 42, row + 2)) + line;
  }),
);

/**
 * The dark layer covers the screen first and the panel is laid over its left side. Both are 242
 * high, the part of the phone that shows in a full banner: 276 - 34. Row 1 is skipped, as the game
 * stands there at y 20 + 58 = 78.
 */
const sideBar = phone(
  box(0, 0, 166, 242, 17, { fill: '#33403f', opacity: 0.35 }),
  box(0, 0, 112, 242, 17, { fill: CREAM }),
  ...[0, 2, 3].map((row) => app(18, 20 + row * 58, 34, row)),
  game(18, 78, 42),
  finger(72, 126),
);

/**
 * The stand begins at y 160, where the frame ends: 150 of screen and 10 of border. The hills
 * repeat the screen's corner radius of 17, or they would stick out at the bottom.
 */
const computer = group(
  'translate(276 42)',
  path('M86 160 H150 L164 198 H72 Z', { fill: '#4d5c5a' }),
  device(
    236,
    150,
    path('M0 150 Q60 84 112 118 Q170 66 236 110 V133 Q236 150 219 150 H17 Q0 150 0 133 Z', { fill: '#9fcfbf' }),
    game(88, 40, 60),
  ),
);

const download = phone(game(48, 44, 70), stroke('M83 142 V196 M60 174 L83 198 L106 174', GOLD, 13));

/**
 * All parts are centred on x 83, half the screen's width of 166, and so are those of the download
 * scene.
 */
const present = phone(
  game(56, 26, 54),
  box(40, 132, 86, 64, 8, { fill: '#cf5b46' }),
  box(34, 116, 98, 26, 8, { fill: '#e07a62' }),
  box(76, 116, 14, 80, 0, { fill: GOLD }),
  path('M83 116 Q56 88 52 106 Q52 116 83 116 Q114 116 114 106 Q110 88 83 116', { fill: GOLD }),
);

/** A bird that carries a parcel. */
const bird = group(
  'translate(404 120)',
  path('M40 10 Q100 -6 128 -40 Q124 6 60 34 Z', { fill: '#3f8f80' }),
  path('M-64 -8 Q-40 -44 0 -26 Q50 -8 62 20 Q20 52 -22 30 Q-44 18 -46 2 Z', { fill: CREAM }),
  path('M-12 -8 Q-6 -84 62 -96 Q66 -40 34 8 Z', { fill: JADE }),
  path('M0 -8 Q10 -56 52 -72 Q48 -30 26 4 Z', { fill: '#62ac9b' }),
  path('M-62 -10 L-84 0 L-54 4 Z', { fill: GOLD }),
  circle(-42, -12, 5, { fill: '#33403f' }),
  stroke('M-74 0 Q-78 30 -72 52', '#7a5233', 4),
  path('M-104 62 Q-72 38 -40 62 Q-30 112 -72 112 Q-114 112 -104 62 Z', { fill: '#cf5b46' }),
  path('M-92 58 Q-72 46 -52 58 L-60 68 H-84 Z', { fill: GOLD }),
);

/** Text that is readable on any background. */
const written = (word: string, x: number, y: number, size: number): string =>
  brushed(word, x, y, size, { fill: CREAM, stroke: CREAM, strokeWidth: 8, strokeLinejoin: 'round' }) +
  brushed(word, x, y, size, { fill: JADE });

/** A mountain landscape with a title and the place where the player must look. */
function guide(name: string, words: string[], drawing: string, height = HEIGHT): Picture {
  // The first string opens a clipped group that the last one closes, so everything between them
  // gets the rounded corners. Words are spaced 64 apart around the middle: two words at height 276
  // have their baselines at 122 and 186, a single one at height 184 has it at 108.
  const sky = fade('#dcefe8', '#f9efd2');
  return picture(name, WIDTH, height, [
    `<clipPath id="c">${box(0, 0, WIDTH, height, 18)}</clipPath><g clip-path="url(#c)">`,
    sky.def,
    box(0, 0, WIDTH, height, 0, { fill: sky.paint }),
    circle(96, 58, 30, { fill: '#f6d98a', opacity: 0.8 }),
    path(
      `M0 ${height - 70} Q80 ${height - 150} 170 ${height - 84} Q260 ${height - 160} 380 ${height - 70} Q470 ${height - 130} 552 ${height - 80} V${height} H0 Z`,
      { fill: '#b7d8cb' },
    ),
    path(
      `M0 ${height - 30} Q120 ${height - 90} 250 ${height - 36} Q400 ${height - 80} 552 ${height - 24} V${height} H0 Z`,
      { fill: '#8fc0ae' },
    ),
    drawing,
    ...words.map((word, i) => written(word, 158, height / 2 + 16 + (i - (words.length - 1) / 2) * 64, 56)),
    '</g>',
  ]);
}

/**
 * Lifts a scene by 10 px, so that more of the phone shows in the lower banners.
 */
const low = (drawing: string): string => group('translate(0 -10)', drawing);
/**
 * Height of the low banners, two thirds of the full 276.
 */
const HEAD = 184;

const tab = (name: string, word: string): Picture => picture(name, 190, 44, written(word, 95, 33, 32));

/** The picture of a feed card before the game is loaded. */
function card(): Picture {
  // The card is built while the module loads, so renaming this ground would make the import fail
  // at ground.svg.
  const ground = battleGrounds.find(({ name }) => name === 'battle_topcombat')!;
  // With paintOrder the outline is painted before the fill, so it does not eat into the strokes of
  // the letters.
  const glowing = { fill: '#fff4d6', stroke: '#6d3a4a', strokeWidth: 6, paintOrder: 'stroke' };
  const words =
    brushed('踏入仙途', 480, 560, 150, glowing) +
    box(290, 1220, 380, 96, 48, { fill: GOLD, stroke: CREAM, strokeWidth: 6 }) +
    brushed('点击开始', 480, 1288, 62, { fill: '#5a3413' }) +
    finger(600, 1290);
  // Puts the words just before the closing tag, so they lie above the whole landscape. The spread
  // makes a new object and leaves the battle ground itself unchanged.
  return { ...ground, name: 'shiwan6_bg_03', svg: ground.svg.replace('</svg>', `${words}</svg>`) };
}

/** Pictures that show how to find the game again on each host. */
export const hostGuides: Picture[] = [
  guide('collect_bg_tjzm', ['添加', '桌面'], desktop),
  guide('collect_bg_tjxcx', ['我的', '小程序'], list),
  guide('tjsy_bm_neirong', ['添加', '首页'], list),
  guide('dysc_bm_mi', ['添加', '桌面'], desktop),
  guide('meituan_banner_1', ['添加', '桌面'], desktop),
  guide('jingdong_banner_1', ['添加', '桌面'], desktop),
  guide('dysc_bm_side', ['侧边栏', '进入'], sideBar),
  guide('meituan_banner_2', ['下拉', '进入'], list),
  guide('dysc_bg', ['每日登录'], low(sideBar), HEAD),
  guide('dysc_bg_alipay', ['每日登录'], low(desktop), HEAD),
  guide('meituan_bg', ['每日登录'], low(list), HEAD),
  guide('pc_login_bg', ['电脑', '登录'], computer),
  guide('download_gift_bg', ['完整', '仙途'], download),
  guide('huawei_shop_bg', ['独家', '礼包'], present),
  guide('ad_bird_bg', ['灵鸟', '送宝'], bird),
  card(),
  tab('collect_txt_tjzm', '添加桌面'),
  tab('collect_txt_tjxcx', '添加小程序'),
];
