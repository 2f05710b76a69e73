/*
 * Draws the pictures for the windows with offers and collects them in one exported list. Rows of
 * names, words, scenes and objects are expanded into a poster plus its titles, and the art of the
 * first offers is added to the same list. A poster begins as a finished landscape, and its objects
 * are then inserted into the SVG text; some names also get a rounded card shape by a second
 * rewrite of that text. The list is built on load, so a bad id fails at import.
 */
import { mountDrawing, spiritDrawing, wingsDrawing } from '../art/companions';
import { box, circle, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { itemDrawing } from '../art/items';
import { view } from '../art/posters';
import { gear } from '../fishing/things';
import { firstOfferArt } from './firstOffers';
import { title } from './titles';

/**
 * Side of the square in which an object is drawn. Centring and scaling both rest on it.
 */
const THING = 88;

/** The object on a poster: an item kind or a figure name. */
type Thing = string;
/**
 * Text that begins with '<' is taken as ready markup, and anything else as a kind of item. Both
 * sorts can therefore stand in one list.
 */
const drawingOf = (thing: Thing): string => (thing.startsWith('<') ? thing : itemDrawing(thing));

/** A poster with one large object in front of a landscape, and smaller ones beside it. Without an object it is only the landscape. */
export function poster(name: string, scene: string, y: number, [main, ...beside]: Thing[], size = [592, 320]): Picture {
  const [width, height] = size;
  // The landscape keeps the coordinates of its scene: the visible part starts at x 120 and the
  // given y and is 720 wide.
  const land = view(name, scene, 120, y, 720, size);
  const light = glow('#fff8dc', '#ffe9a8');
  // Turns units of the picture into units of the scene, about 1.216 for a width of 592. Objects
  // can then be laid out as if the poster began at 0.
  const scale = 720 / width;
  // Despite its name, foot is the height of the main object's centre, because place centres what
  // it draws. For 592 by 320 the point is (355.2, 166.4).
  const [middle, foot] = [width * 0.6, height * 0.52];
  // Moves the object back by half its scaled size, so x and top mean its centre and not its
  // corner.
  const place = (thing: Thing, x: number, top: number, large: number): string =>
    group(`translate(${x - (THING * large) / 2} ${top - (THING * large) / 2}) scale(${large})`, drawingOf(thing));
  // Makes the main object 78% as high as the poster: about 2.84 times 88, or 250, for a height of
  // 320.
  const large = (height / THING) * 0.78;
  // Glow, side objects and main object follow in this order, so the main one overlaps its
  // neighbours. Side objects go right, then left, at 40% of the main size. A third would land
  // exactly on the first, so two are the useful maximum.
  const front = group(
    `translate(120 ${y}) scale(${scale})`,
    main ? circle(middle, foot, height * 0.62, { fill: light.paint }) : '',
    ...beside.map((thing, i) =>
      place(thing, middle + (i % 2 ? -1 : 1) * height * 0.5, foot + height * 0.24, large * 0.4),
    ),
    main ? place(main, middle, foot, large) : '',
  );
  // Puts the gradient and the objects before the closing tag, which draws them over the landscape.
  // The replacement is a plain string, in which a dollar sign can have a special meaning, so the
  // drawings must not contain one.
  const whole = { ...land, svg: land.svg.replace('</svg>', `${light.def}${front}</svg>`) };
  // CARDS is declared further down, so poster can run only after the module has passed that line,
  // as the calls in offerArt do. The height 720 * height / width keeps the proportions: about 389
  // for 592 by 320.
  return CARDS.test(name) ? asCard(whole, [120, y, 720, (720 * height) / width], scale) : whole;
}

/** Posters on a paper background, for example in the chat. */
const CARDS = /^(chat|fb|fxyl|yxq)_banner_/;

/** Adds round corners and an edge to a poster. */
function asCard(poster: Picture, [x, y, width, height]: number[], scale: number): Picture {
  // Serves as the clip and as the edge, so the two cannot drift apart. The radius is multiplied by
  // scale because it is given in units of the scene here.
  const shape = (fill: Record<string, string | number>): string => box(x, y, width, height, 18 * scale, fill);
  // The stroke lies half outside the shape, and the clip cuts that half away. Of the 6 units, 3
  // remain visible.
  const edge = shape({ fill: 'none', stroke: '#fff1c9', strokeWidth: 6 * scale, opacity: 0.8 });
  // Wraps the content between the opening tag and the last closing tag. The s flag lets the dot
  // cross line breaks. If the text does not have this form, it comes back unchanged. The edge is
  // added after the content, or the landscape would cover it.
  const svg = poster.svg.replace(/^(<svg[^>]*>)(.*)<\/svg>$/s, (_, head, inside) =>
    [head, `<clipPath id="card">${shape({})}</clipPath><g clip-path="url(#card)">`, inside, edge, '</g></svg>'].join(
      '',
    ),
  );
  return { ...poster, svg };
}

/** The background of the goods in a pack. */
const ground = (name: string, light: string, deep: string): Picture => {
  const face = fade(light, deep);
  // The inner frame sits 4 inside the face, and its radius is 4 smaller, 14 against 18, so the two
  // corners run parallel.
  return picture(
    name,
    96,
    96,
    [
      face.def,
      box(2, 2, 92, 92, 18, { fill: face.paint }),
      box(6, 6, 84, 84, 14, { fill: 'none', stroke: '#fff6d8', strokeWidth: 2, opacity: 0.8 }),
    ],
    [28, 28, 40, 40],
  );
};

/**
 * Ready markup that is used like a kind of item in the lists below.
 */
const [WINGS, MOUNT, SPIRIT, PET] = [
  wingsDrawing(21003),
  mountDrawing(22103),
  spiritDrawing(24005),
  spiritDrawing(24002),
];

/** Limited packs: the end of their picture names, title and contents. */
const packs: [banner: string, title: string, words: string, scene: string, y: number, ...things: Thing[]][] = [
  ['fx01', 'fxlb', '羽翼礼包', 'scene_hall', 620, WINGS, 'feather', 'scroll'],
  ['zj01', 'zjlb', '坐骑礼包', 'login_bg', 1100, MOUNT, 'herb', 'food'],
  ['ls01', 'lslb', '灵宠礼包', 'scene_forest', 760, PET, 'egg', 'peach'],
  ['sb', 'sblb', '法宝礼包', 'scene_palace', 700, 'sword', 'ore', 'gem_red'],
  ['dz', 'dzlb', '锻造礼包', 'scene_desert', 700, 'armour', 'ore', 'ingot'],
  ['hy', 'hylb', '宝石礼包', 'scene_snow', 760, 'gem_purple', 'gem_blue', 'gem_green'],
  ['fb', 'fblb', '灵伴礼包', 'scene_hall', 700, SPIRIT, 'elixir', 'gem_blue'],
  ['dy', 'dylb', '垂钓礼包', 'login_bg', 1180, 'fish', 'ticket', 'coin'],
  ['wh', 'whlb', '英灵礼包', 'scene_snow', 700, 'flag', 'helmet', 'drum'],
  ['xm', 'xmlb', '血脉礼包', 'scene_palace', 760, 'gem_red', 'elixir', 'pill'],
  ['lt', 'ltlb', '灵田礼包', 'scene_forest', 700, 'herb', 'peach', 'food'],
  ['jsq', 'jsqlb', '加速礼包', 'scene_desert', 760, 'speed', 'key', 'coin'],
  ['mb', 'mblb', '秘宝礼包', 'scene_hall', 760, 'chest_gold', 'gem_yellow', 'ring'],
  ['ys01', 'yllb', '妖灵礼包', 'scene_forest', 820, spiritDrawing(24006), 'lantern', 'shard'],
  ['sw', 'swlb', '宝珠礼包', 'scene_snow', 820, 'talisman', 'gem_white', 'shard'],
  ['hzg', 'hzglb', '家园礼包', 'login_ld_bg', 1100, 'lantern', 'cake', 'ingot'],
  ['zhenwen', 'zwlb', '阵纹礼包', 'scene_palace', 820, 'scroll', 'flag', 'token'],
  ['zb', 'zblb', '宠魂礼包', 'scene_forest', 640, spiritDrawing(24003), 'gem_green', 'egg'],
  ['tl', 'tllb', '开箱礼包', 'scene_hall', 820, 'chest_jade', 'key', 'speed'],
];

/**
 * Joins the parts of one rod into a single piece of markup. An id without an entry in gear throws
 * while the module loads.
 */
const rodDrawing = (id: number): string => gear[id].join('');

/** Packs for fishing: the end of their picture names, and title. */
const fishers: [banner: string, title: string, tip: string, words: string, thing: Thing][] = [
  ['yglb_bm_banner', 'yglb_txt_zqyg', 'yglb_txt_zqyg02', '朱雀鱼竿', rodDrawing(5905)],
  ['yglb_bm_banner2', 'yglb_txt_bhyg', 'yglb_txt_bhyg02', '白虎鱼竿', rodDrawing(5906)],
  ['yglb_bm_banner3', 'yglb_txt_qlyg', 'yglb_txt_qlyg02', '青龙鱼竿', rodDrawing(5907)],
  ['zflb_bm_banner9', 'yglb_txt_wcyg', 'yglb_txt_wcyg02', '旺财鱼竿', rodDrawing(5908)],
  ['zflb_bm_banner1', 'zflb_txt_xdxf', 'zflb_txt_xdxf02', '雪渡仙筏', mountDrawing(22101)],
  ['zflb_bm_banner2', 'zflb_txt_wczf', 'zflb_txt_wzms', '踏云仙驾', mountDrawing(22102)],
  ['zflb_bm_banner3', 'zflb_txt_zxxf', 'zflb_txt_hdzxs', '御风葫芦', mountDrawing(22103)],
  ['zflb_bm_banner4', 'zflb_txt_fyxf', 'zflb_txt_fyxf02', '福音仙筏', mountDrawing(22104)],
  ['zflb_bm_banner5', 'zflb_txt_lxzf', 'yglb_txt_lxzf02', '恋夏仙筏', mountDrawing(22101)],
  ['zflb_bm_banner6', 'yglb_txt_bxxf', 'yglb_txt_bxxf02', '宝箱仙筏', 'chest_gold'],
  ['zflb_bm_banner7', 'zflb_txt_qyxf', 'zflb_txt_qyxf02', '琼瑶仙筏', mountDrawing(22103)],
  ['zflb_bm_banner8', 'yglb_txt_fcxf', 'yglb_txt_fcxf02', '风驰仙筏', mountDrawing(22104)],
];

/** The background of a step, and the arrow to the next one. */
const step = (name: string, light: string, edge: string): Picture =>
  picture(name, 96, 96, [box(3, 3, 90, 90, 16, { fill: light, stroke: edge, strokeWidth: 4 })], [28, 28, 40, 40]);
/**
 * The arrow points right. Its tip at 41 leaves room for the 3 wide stroke inside the 44 wide
 * picture.
 */
const arrow = (name: string, color: string): Picture =>
  picture(name, 44, 44, [
    path('M4 15 H22 V4 L41 22 L22 40 V29 H4 Z', {
      fill: color,
      stroke: '#fffaf0',
      strokeWidth: 3,
      strokeLinejoin: 'round',
    }),
  ]);

/** Pictures of the windows with offers. */
export const offerArt: Picture[] = [
  ...packs.flatMap(([banner, name, words, scene, y, ...things]) => [
    poster(`ui_xslb_bm_${banner}`, scene, y, things),
    title(`ui_xslb_txt_${name}`, words),
  ]),
  ...fishers.flatMap(([banner, name, tip, words, thing], i) => [
    poster(banner, 'login_bg', 1080 + 30 * i, [thing, 'key', 'diamond']),
    title(name, words),
    title(tip, '满载而归', 36),
  ]),
  poster('ylfz_bg_01', 'scene_forest', 800, [SPIRIT, 'gem_blue', 'key'], [592, 180]),
  poster('ylfz_bg_02', 'scene_palace', 800, [spiritDrawing(24006), 'gem_red', 'key'], [592, 180]),
  step('ylfz_bm_di01', '#fff3cf', '#dba544'),
  step('ylfz_bm_di02', '#fcf7ea', '#cdb98f'),
  arrow('ylfz_bm_jt01', '#dba544'),
  arrow('ylfz_bm_jt02', '#cdb98f'),
  ...firstOfferArt,
  ground('ui_xslb_bm_fx02', '#bfe0d3', '#6fb19f'),
  ground('ui_xslb_bm_zj02', '#f8dd9c', '#dfa745'),
  ground('ui_xslb_bm_ls02', '#cfe5b4', '#86b368'),
  ground('ui_xslb_bm_dz02', '#f3bda9', '#cf6f56'),
];
