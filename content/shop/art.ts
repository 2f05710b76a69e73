/*
 * Draws the pictures of the shop pages as SVG: heaps of currency, gifts, flags, stamps and wide
 * banners. The helpers place ready item drawings and return a picture under the given name, and
 * `shopArt` calls them once for each picture. Later shapes cover earlier ones, so the order of the
 * parts in each list decides what lies in front. Offers refer to heaps and gifts by name, such as
 * `jade_heap_1`, so the names and the number of sizes must match there.
 */
import { box, brushed, c, circle, fade, glow, group, type Picture, path, picture, veil } from '../art/draw';
import { itemDrawing } from '../art/items';
import { view } from '../art/posters';

/**
 * The side length of an item drawing before scaling, from which the heap calculates its distances.
 */
const THING = 88;

/** The arrangement of items in a heap, with the widest row at the bottom. */
const ROWS: readonly number[][] = [[1], [1, 2], [2, 3], [1, 2, 3], [2, 3, 4], [1, 2, 3, 4]];

/** A heap that shows the value of a pack. From the fifth size on, it includes a chest. */
function heap(name: string, thing: string, size: number): Picture {
  // Sizes start at 1. Sizes above the sixth reuse the last arrangement, so token heap 7 has the
  // same rows as heap 6.
  const rows = ROWS[Math.min(size, ROWS.length) - 1];
  const widest = rows[rows.length - 1];
  // Wider rows need smaller items. A single item is held at 0.76, while a row of four gets 1.9 /
  // 4.9, about 0.39. Size 7 loses another 0.04, as its rows alone would not set it apart from size
  // 6.
  const scale = Math.min(0.76, 1.9 / (widest + 0.9)) - (size > ROWS.length ? 0.04 : 0);
  const step = THING * scale;
  const light = glow('#fff6d2', '#ffe9a8');
  // The top row comes first, so each lower row is drawn over the one behind it.
  const pile = rows.flatMap((count, row) =>
    Array.from({ length: count }, (_, i) => {
      // Centres the row on x = 72, half the picture width. Neighbours are 0.72 of an item apart
      // and therefore overlap.
      const x = 72 + (i - (count - 1) / 2) * step * 0.72 - step / 2;
      // The bottom row stands on y = 112. Each row above it is raised by 0.52 of an item.
      const y = 112 - step - (rows.length - 1 - row) * step * 0.52;
      return group(`translate(${x} ${y}) scale(${scale})`, itemDrawing(thing));
    }),
  );
  // Drawn for size 5 in wood and from size 6 in gold. Smaller heaps leave it out below.
  const chest = group('translate(20 0) scale(1.18)', itemDrawing(size > 5 ? 'chest_gold' : 'chest_wood'));
  return picture(name, 144, 120, [
    light.def,
    circle(72, 62, 60, { fill: light.paint }),
    ...(size > 4 ? [chest] : []),
    ...pile,
  ]);
}

/** A gift between two of its contents. */
const gift = (name: string, [left, right]: string[], pack: string): Picture => {
  const light = glow('#fff6d2', '#ffe9a8');
  // The contents lean outwards by 14 degrees around their own centre, 44 being half of 88. The
  // pack comes last, so it covers their inner edges.
  return picture(name, 144, 144, [
    light.def,
    circle(72, 72, 70, { fill: light.paint }),
    group('translate(2 12) rotate(-14 44 44) scale(0.7)', itemDrawing(left)),
    group('translate(80 12) rotate(14 44 44) scale(0.7)', itemDrawing(right)),
    group('translate(24 40) scale(1.1)', itemDrawing(pack)),
  ]);
};

/** A word on a small flag at the edge of a cell. */
const flag = (name: string, words: string, color: string): Picture =>
  picture(name, 22 + words.length * 20, 30, [
    path(`M2 2 H${20 + words.length * 20} L${12 + words.length * 20} 15 L${20 + words.length * 20} 28 H2 Z`, {
      fill: color,
      stroke: '#fffaf0',
      strokeWidth: 2,
      strokeLinejoin: 'round',
    }),
    brushed(words, 7 + words.length * 10, 22, 20, { fill: '#fffaf0' }),
  ]);

/** The stamp on sold-out goods. */
const stamp = (name: string, words: string, color: string): Picture =>
  picture(name, 150, 60, [
    group(
      'rotate(-6 75 30)',
      box(8, 8, 134, 44, 8, { fill: '#fffaf0', fillOpacity: 0.7, stroke: color, strokeWidth: 3.5 }),
      box(13, 13, 124, 34, 5, { fill: 'none', stroke: color, strokeWidth: 1.5 }),
      brushed(words, 75, 41, 30, { fill: color, letterSpacing: 4 }),
    ),
  ]);

/**
 * A plate without lettering, unlike the flags and stamps.
 */
const value = (): Picture => {
  const face = fade('#ec7a5e', '#b53c2a');
  return picture('mark_value', 96, 52, [
    face.def,
    path('M10 4 H86 L94 24 L86 44 H10 L2 24 Z', {
      fill: face.paint,
      stroke: '#ffe3a6',
      strokeWidth: 3,
      strokeLinejoin: 'round',
    }),
  ]);
};

/** Light brush lettering with a dark outline. */
export const bright = (words: string, x: number, y: number, size: number, rim = '#6d4a1e'): string =>
  brushed(words, x, y, size, { fill: rim, stroke: rim, strokeWidth: size / 6, strokeLinejoin: 'round' }) +
  brushed(words, x, y, size, { fill: '#fff4d6' });

/** A strip of landscape with a title and the sold items. */
export function banner(name: string, words: string, things: readonly string[], scene: string, y: number): Picture {
  const land = view(name, scene, 40, y, 880, [688, 200]);
  // A strip of 688 by 200 that spans 880 units is about 256 high, so a shade of 260 reaches past
  // its lower edge.
  const shade = veil('#1d2b2c', 0.1, 0.55);
  // Every second item sits 34 higher. Three items start at x = 620, 714 and 808; a fourth would
  // start at 902 and run over the right edge at 920.
  const shown = things.map((thing, i) =>
    group(`translate(${620 + i * 94} ${y + 90 - (i % 2) * 34}) scale(1.2)`, itemDrawing(thing)),
  );
  const front = [shade.def, box(40, y, 880, 260, 0, { fill: shade.paint }), ...shown, bright(words, 330, y + 160, 92)];
  // Puts the shade, items and title before the closing tag, so that they lie over the landscape.
  // Only the first closing tag is replaced, so the landscape must not contain a nested `svg`.
  return { ...land, svg: land.svg.replace('</svg>', `${front.join('')}</svg>`) };
}

/** Pictures of the shop pages. */
export const shopArt: Picture[] = [
  ...[1, 2, 3, 4, 5, 6].map((size) => heap(`jade_heap_${size}`, 'diamond', size)),
  ...[1, 2, 3, 4, 5, 6, 7].map((size) => heap(`token_heap_${size}`, 'token', size)),
  gift('gift_heap_1', ['diamond', 'key'], 'gift'),
  gift('gift_heap_2', ['key', 'lantern'], 'envelope'),
  gift('gift_heap_3', ['lantern', 'gem_red'], 'chest_gold'),
  flag('mark_daily', '常买', c('jade')),
  flag('mark_weekly', '每周', c('blue')),
  flag('mark_first_double', '首充双倍', c('red')),
  flag('mark_first_gift', '首充赠', c('red')),
  stamp('stamp_sold', '已售罄', c('red')),
  stamp('stamp_held', '已激活', c('jade')),
  stamp('stamp_taken', '已领取', c('jade')),
  stamp('stamp_done', '已达成', c('jade')),
  value(),
  banner('banner_goods', '充值有礼', ['token', 'diamond', 'lantern'], 'login_bg', 1180),
  banner('banner_exchange', '仙缘阁', ['lantern', 'fan', 'robe'], 'scene_snow', 760),
  banner('banner_special', '特惠礼包', ['gift', 'diamond', 'lantern'], 'scene_palace', 760),
];
