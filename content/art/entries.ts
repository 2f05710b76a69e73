import { box, brushed, circle, fade, group, type Picture, path, picture, veil } from './draw';
import { GOLD_DARK } from './forms';
import { view } from './posters';
import { type Ground, jade, lilac, signs, sky, sun } from './signs';

/** A round plate with a drawing on it. */
export function plate(name: string, ground: Ground, drawing = ''): Picture {
  const paper = fade(...ground);
  return picture(name, 96, 96, [
    paper.def,
    circle(48, 51, 43, { fill: '#2a1c3a', opacity: 0.16 }),
    circle(48, 47, 43.5, { fill: GOLD_DARK }),
    circle(48, 47, 42, { fill: '#fffaf0' }),
    circle(48, 47, 38, { fill: paper.paint }),
    `<path d="M12 40 A37 37 0 0 1 84 40 Q48 26 12 40 Z" fill="#fff" opacity="0.35"/>`,
    drawing,
  ]);
}

/** An icon with another name or background. */
const entry = (sign: string, name = `entry_${sign}`, ground = signs[sign][0]): Picture =>
  plate(name, ground, group('translate(19 18) scale(0.66)', signs[sign][1]));

/** Drawing → the game's name for it, without "main_icon_". */
const names: Record<string, string> = {
  wings: 'fx',
  mount: 'fj',
  pets: 'ls',
  soul: 'jp',
  blood: 'xm',
  companion: 'fb',
  weapon: 'sb',
  bag: 'bag bag_new',
  map: 'wayGo wayBack',
  boss: 'baoxiangguai_pt baoxiangguai_pt2',
  fish: 'ylwq ywzb ptlq zhuqueyugan baihuyugan qinglongyugan wangcaiyugan',
  gift: 'xueduxianfa wangcaixianfa zixingxianfa fuyinxf lianxixianfa qiongyaoxianfa fengchixianfa',
  chest: 'baoxiangxianfa',
  friends: 'yxq facebook tianciliangyuan',
  rivals: 'xianyuzhengfeng xianyuzhengfeng1 xianyuzhengfeng2',
  luck: 'tianxiesr qixingbanyue_zq tuantuanyuanyuan',
  privilege: 'vip',
  service: 'bdsj',
};

/** Buttons on the player's profile card. */
const services = {
  login_bm_gg: 'notice',
  login_bm_kf: 'service',
  ui_tx_bm_dhm: 'code',
  ui_tx_bm_yhxy: 'tasks',
  ui_tx_bm_yszc: 'lock',
};

/** The realm in the colours of the four ways, for men and women. */
const ways = [jade, sky, sun, lilac].flatMap((ground, way) =>
  [0, 1].map((job) => entry('realm', `main_btn_dj_30${way + 1}${job}`, ground)),
);

/** Labels of the chat channels. */
const channels = [
  ['chat_txt_world', '世界', '#3e8e7e'],
  ['chat_txt_union', '仙盟', '#b5803a'],
  ['chat_txt_kuafu', '跨服', '#7a5aa6'],
  ['wdbh_zjm_txt_zm', '阵营', '#b9513c'],
  ['wdbh_txt_bhqc', '全场', '#4c7fa8'],
  ['xyzf_txt_xyzc', '战场', '#4c7fa8'],
].map(([name, word, color]) =>
  picture(name, 52, 26, [box(1, 1, 50, 24, 7, { fill: color }), brushed(word, 26, 20, 19, { fill: '#fff' })]),
);

/** The handle that expands the second row. */
const handle = picture('main_unfold', 72, 24, [
  box(1, 1, 70, 22, 11, { fill: '#fffaf0', stroke: '#c9a75c', strokeWidth: 2 }),
  path('M27 9 L36 16 L45 9', {
    fill: 'none',
    stroke: '#6b5a3a',
    strokeWidth: 4,
    strokeLinecap: 'round',
    strokeLinejoin: 'round',
  }),
]);

/** A strip of hills that can be repeated seamlessly. */
function hills(name: string, high: number, wide: number, color: string): Picture {
  const waves = Array.from({ length: 1680 / wide }, () => `q${wide / 2} ${-high} ${wide} 0`).join('');
  return picture(`hills_${name}`, 1680, high + 40, path(`M0 ${high} ${waves} V${high + 40} H0 Z`, { fill: color }));
}

/** Text with an outline that is readable on a landscape. */
const sign = (word: string, x: number, y: number, size: number): string =>
  [{ stroke: '#4a3216', strokeWidth: 9, strokeLinejoin: 'round' }, {}]
    .map((rim) => brushed(word, x, y, size, { fill: '#fff4d6', textAnchor: 'start', letterSpacing: 6, ...rim }))
    .join('');

/** A row in the menu of challenges: a strip of landscape with a name, and a drawing by which the player recognises the challenge. */
function banner(name: string, word: string, drawing: string, scene: string, x: number, y: number): Picture {
  const land = view(`fbmenu_banner_${name}`, scene, x, y, 700, [440, 88]);
  const shade = veil('#1d2b2c', 0.1, 0.45);
  const words =
    shade.def +
    box(x, y, 700, 140, 0, { fill: shade.paint }) +
    group(`translate(${x + 392} ${y + 16}) scale(1.25)`, signs[drawing][1]) +
    sign(word, x + 40, y + 98, 78) +
    path(`M${x} ${y + 137} H${x + 700}`, { stroke: '#f6da92', strokeWidth: 6 });
  return { ...land, svg: land.svg.replace('</svg>', `${words}</svg>`) };
}

const banners = [
  banner('wdh', '武道大会', 'arena', 'scene_hall', 60, 660),
  banner('dfwdh2', '跨服论剑', 'battle', 'scene_palace', 60, 760),
  banner('ywsl', '妖王试炼', 'boss', 'scene_forest', 60, 800),
  banner('mlrq', '剑冢秘境', 'weapon', 'scene_desert', 60, 820),
  banner('lxdh', '云上灯市', 'activity', 'scene_palace', 100, 900),
  banner('xtbd', '悬天宝塔', 'realm', 'scene_snow', 60, 800),
  banner('lzzd', '双塔争锋', 'towers', 'scene_snow', 100, 620),
  banner('jjgc', '地宫', 'dungeon', 'scene_desert', 100, 640),
  banner('dytt', '登云天梯', 'ranking', 'scene_snow', 60, 900),
  banner('dffs', '妖灵大战', 'elf', 'scene_hall', 100, 860),
];

/** The icons and other small pictures of the main screen. */
export const entries: Picture[] = [
  ...Object.keys(signs).map((sign) => entry(sign)),
  ...Object.entries(names).flatMap(([sign, list]) => list.split(' ').map((name) => entry(sign, `main_icon_${name}`))),
  ...Object.entries(services).map(([name, sign]) => entry(sign, name)),
  ...['', '2'].map((version) => entry('boss', `main_icon_baoxiangguai_ts${version}`, lilac)),
  ...ways,
  plate('entry_plate', sky),
  handle,
  hills('behind', 240, 840, '#bfdcd2'),
  hills('middle', 150, 420, '#8cc49a'),
  hills('front', 40, 210, '#5fae68'),
  ...channels,
  ...banners,
];
