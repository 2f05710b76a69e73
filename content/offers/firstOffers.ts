/*
 * Draws the pictures for the window with one-time offers: backgrounds, titles, slogans, displays
 * of goods and small ornaments. The texts sit in lookup tables whose keys are the ends of picture
 * names, and one helper turns each entry into one or more titles. The rest comes from small
 * drawing functions or is written out in place. Everything ends up in a single exported list.
 */
import { mountDrawing, spiritDrawing } from '../art/companions';
import { box, circle, fade, glow, group, type Picture, picture, stroke } from '../art/draw';
import { itemDrawing } from '../art/items';
import { richPouch, starSand } from '../gems/art';
import { title } from './titles';

/**
 * THING is the side of the square in which an item is drawn; the other two are the size of a
 * display.
 */
const [WIDTH, HEIGHT, THING] = [560, 400, 88];

/** The main item of an offer, large and with light, and the other items below it. */
function show(name: string, main: string, ...beside: string[]): Picture {
  const light = glow('#fffbe6', '#ffe9a8');
  // Here x and y mean the centre of the drawing: half of its scaled size is taken off first.
  const put = (drawing: string, x: number, y: number, size: number): string =>
    group(`translate(${x - (THING * size) / 2} ${y - (THING * size) / 2}) scale(${size})`, drawing);
  // Side items alternate right and left, and each further pair stands 130 higher: the first is at
  // (470, 320), the second at (90, 320), a third would be at (470, 190). An empty main drawing
  // leaves just the glow and the side items. They come after the main item and can overlap it.
  return picture(name, WIDTH, HEIGHT, [
    light.def,
    circle(WIDTH / 2, HEIGHT / 2, 196, { fill: light.paint }),
    put(main, WIDTH / 2, HEIGHT / 2 + 14, 3.3),
    ...beside.map((drawing, i) => put(drawing, i % 2 ? 90 : WIDTH - 90, 320 - Math.floor(i / 2) * 130, 1.1)),
  ]);
}

/** The background of the window, with rays behind the goods. */
const ground = (name: string, [light, deep, edge]: string[]): Picture => {
  const face = fade(light, deep);
  // Sixteen rays stand 22.5 degrees apart, and each is 0.2 radians wide, about 11.5 degrees, so
  // rays and gaps are nearly equal.
  const rays = Array.from({ length: 16 }, (_, i) => {
    const angle = (i * Math.PI) / 8;
    // A length of 900 reaches past the farthest corner, which is about 602 from the centre at
    // (320, 290). The ends of the rays therefore never show.
    const at = (turn: number) => `${320 + 900 * Math.cos(angle + turn)} ${290 + 900 * Math.sin(angle + turn)}`;
    return `<path d="M320 290 L${at(-0.1)} L${at(0.1)} Z" fill="#ffffff" opacity="0.1"/>`;
  });
  // The clip cuts the square face and the long rays to round corners. Its id is taken from the
  // name, so the two backgrounds do not share one. Both frames come after the clipped group and
  // lie on top of the rays.
  return picture(name, 640, 800, [
    face.def,
    `<clipPath id="${name}">${box(4, 4, 632, 792, 36)}</clipPath>`,
    `<g clip-path="url(#${name})">${box(0, 0, 640, 800, 0, { fill: face.paint })}${rays.join('')}</g>`,
    box(6, 6, 628, 788, 34, { fill: 'none', stroke: edge, strokeWidth: 6 }),
    box(14, 14, 612, 772, 28, { fill: 'none', stroke: '#fff4d0', strokeWidth: 2, opacity: 0.7 }),
  ]);
};

/** The end of a tab's picture name → its text. */
const TABS: Record<string, string> = {
  jpzb: '极品装备',
  sszj: '神速坐骑',
  zyhy: '宝石',
  zjsx: '坐骑进阶',
  zyls: '灵伴',
  sswh: '英灵',
  ssxm: '血脉',
  tsxl: '灵田',
  jbmb: '秘宝',
  ssyl: '妖灵',
  sssw: '宝珠',
  ssjz: '建筑',
  ssls: '灵宠',
  zysh: '宠魂',
};

/**
 * These keys share the prefix ui_schl_txt_ with TABS and the day titles, so a key used in two
 * places would produce two pictures with the same name.
 */
const NAMES: Record<string, string> = {
  tld: '黛墨折扇',
  zxzq: '逍遥坐骑',
  gjhy: '高阶宝石',
  cyxl: '随行灵伴',
  zxwh: '自选英灵',
  zxxm: '自选血脉',
  yikuangyumi: '一筐玉米',
  hjmj: '聚灵盏',
  zxyl: '自选妖灵',
  zxsw: '自选宝珠',
  zxssjz: '自选建筑',
  zxsjls: '自选灵宠',
  zxsh: '自选宠魂',
};

/**
 * The keys are text because the leading zeros belong to the picture names. Keys such as '10' look
 * like whole numbers and are listed before '01' by Object.entries, so the order of the slogans in
 * the result differs from the order here.
 */
const SLOGANS: Record<string, string> = {
  '01': '折扇轻摇 所向披靡',
  '02': '一骑绝尘 快人一步',
  '05': '宝石生辉 修为大进',
  '06': '再添一骑 遨游四海',
  '07': '灵伴随行 仙途不孤',
  '08': '英灵归位 战力飞升',
  '09': '血脉觉醒 脱胎换骨',
  '10': '五谷丰登 灵田有余',
  '11': '秘宝现世 先到先得',
  '12': '妖灵相伴 好运连连',
  '13': '宝珠加身 百战不殆',
  '14': '广厦千间 家园焕新',
  '15': '灵宠认主 同闯江湖',
  '016': '宠魂共鸣 势不可挡',
};

/**
 * Flattens the results, so draw may return several pictures for one entry: TABS makes two titles
 * from each text, one of them in paler colours, while NAMES and SLOGANS make one.
 */
const each = (words: Record<string, string>, draw: (name: string, text: string) => Picture[]): Picture[] =>
  Object.entries(words).flatMap(([name, text]) => draw(name, text));

/** The hall behind the heroes, and the clouds below them. */
const hall = [
  picture('ui_schl_bm_whbg01', 280, 200, [
    circle(140, 96, 96, { fill: '#fffbe6', opacity: 0.55 }),
    ...[24, 74, 186, 236].map((x, i) =>
      group(
        `translate(${x} 0)`,
        box(0, 20, 20, 150, 3, { fill: '#fff3cf', opacity: i % 3 ? 0.5 : 0.8 }),
        box(-5, 12, 30, 12, 4, { fill: '#f2c765' }),
      ),
    ),
  ]),
  ...['ui_schl_bm_whbg02', 'ui_schl_bm_whbg03'].map((name, i) =>
    picture(
      name,
      280,
      200,
      [30, 84, 140, 196, 250].map((x, at) =>
        circle(x, 186 + i * 8 - (at % 2) * 6, 26 - i * 3, { fill: '#fffaf0', opacity: 0.9 - i * 0.15 }),
      ),
    ),
  ),
];

/** Pictures of the window with one-time offers. */
export const firstOfferArt: Picture[] = [
  ground('offer_blue', ['#7fc4b6', '#22665c', '#164b43']),
  ground('offer_yellow', ['#f7d489', '#c9682f', '#8a3a1c']),
  ...each(TABS, (name, text) => [
    title(`ui_schl_txt_${name}`, text, 28),
    title(`ui_schl_txt_${name}2`, text, 28, ['#f2ead6', '#cfc4a8']),
  ]),
  ...each(NAMES, (name, text) => [title(`ui_schl_txt_${name}`, text, 40)]),
  ...each(SLOGANS, (name, text) => [title(`ui_schl_slogan_${name}`, text, 44)]),
  ...Array.from({ length: 7 }, (_, i) => i + 1).flatMap((day) => [
    title(`ui_schl_txt_day${day}_1`, `第${'一二三四五六七'[day - 1]}天`, 24, ['#f2ead6', '#cfc4a8']),
    title(`ui_schl_txt_day${day}_2`, `第${'一二三四五六七'[day - 1]}天`, 24),
  ]),
  show('ui_schl_zhanshi_02', mountDrawing(22103), itemDrawing('key'), itemDrawing('diamond')),
  show('ui_schl_zhanshi_05', richPouch.join(''), starSand.join(''), itemDrawing('diamond')),
  show('ui_schl_zhanshi_06', mountDrawing(22102), itemDrawing('speed'), itemDrawing('diamond')),
  show('ui_schl_zhanshi_07', itemDrawing('herb'), itemDrawing('peach'), itemDrawing('food')),
  show('ui_schl_zhanshi_08', itemDrawing('lantern'), itemDrawing('ingot'), itemDrawing('cake')),
  show('ui_schl_zhanshi_09', spiritDrawing(24004), itemDrawing('egg'), itemDrawing('peach')),
  show('ui_schl_bm_lsbg02', '', itemDrawing('key'), itemDrawing('elixir')),
  picture('ui_schl_bm_lsbg01', 420, 90, [
    `<ellipse cx="210" cy="45" rx="200" ry="36" fill="#fff6d8" opacity="0.35"/>`,
    stroke('M20 45 Q210 92 400 45', '#fff6d8', 4, { opacity: 0.8 }),
  ]),
  ...hall,
  picture('plus_sign', 32, 32, [stroke('M16 5 V27 M5 16 H27', '#a26f1d', 7)]),
];
