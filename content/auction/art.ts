/*
 * Draws the pictures of the auction as vector markup: two halls, the hammer and its block, an
 * entry plate, a seal and the ribbons that mark bids and lots. Small helpers return strings of
 * markup, and the picture calls join these in painting order, so a later part covers an earlier
 * one. Gradients come as a definition and a paint, and the definition has to be among the parts of
 * the picture that uses the paint.
 */
import { box, brushed, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { form, GOLD, GOLD_DARK, RED, WOOD } from '../art/forms';
import { itemDrawing } from '../art/items';
import { sun } from '../art/signs';

/** The hammer of the auction house, in an area of 88 × 88. */
const hammer = [
  form('M39 40 H49 V84 Q44 88 39 84 Z', WOOD, 'M45 38 H52 V88 H45 Z'),
  form(
    'M12 12 Q44 6 76 12 V40 Q44 46 12 40 Z',
    '#8d4a35',
    'M10 30 H80 V48 H10 Z',
    'M16 14 Q44 9 72 14 V19 Q44 14 16 19 Z',
  ),
  form('M20 10 H28 V42 H20 Z', GOLD, 'M20 30 H30 V44 H20 Z'),
  form('M60 10 H68 V42 H60 Z', GOLD, 'M60 30 H70 V44 H60 Z'),
].join('');

/**
 * The only things in which the two halls differ. The shelves have four fixed places, so a hall
 * takes at most four goods.
 */
interface Look {
  wall: [string, string];
  cloth: [string, string];
  /** The goods on the shelves. */
  goods: string[];
}

/**
 * The curtains end at 180 and the shelves stand at fixed x positions, so a new size needs new
 * numbers there too.
 */
const [WIDTH, HEIGHT] = [688, 180];

/** The auction hall with curtains, lamps and shelves of goods. */
function hall(name: string, { wall, cloth, goods }: Look): Picture {
  const [paint, silk] = [fade(...wall), fade(...cloth)];
  const light = glow('#ffe9b0', '#ffe9b0');
  // Drawn from its outer edge at 0 inwards. With way = -1 it is mirrored, so the right curtain
  // starts at 688 and reaches to 538. The folds start 70 apart at the top (34 to 104) and end 14
  // apart (20.8 to 34.8), where the gold band gathers the cloth.
  const curtain = (x: number, way: number): string =>
    group(
      `translate(${x} 0) scale(${way} 1)`,
      path('M0 0 H150 C140 60 96 96 44 122 C30 140 26 160 26 180 H0 Z', { fill: silk.paint }),
      ...[34, 68, 104].map((fold) =>
        stroke(`M${fold} 0 C${fold - 4} 50 ${fold * 0.6} 90 ${14 + fold * 0.2} 124`, '#000', 3, { opacity: 0.14 }),
      ),
      stroke('M150 0 C140 60 96 96 44 122 C30 140 26 160 26 180', GOLD, 5),
      path('M28 112 L58 124 L50 138 L22 128 Z', { fill: GOLD, stroke: GOLD_DARK, strokeWidth: 2 }),
    );
  // The board is 4 wider than the niche on both sides, so neighbours 80 apart, such as 152 and
  // 232, join into one long shelf.
  const shelf = (x: number, thing: string): string =>
    group(
      `translate(${x} 36)`,
      box(0, 0, 76, 74, 6, { fill: '#000', opacity: 0.22 }),
      oval(38, 66, 28, 5, { fill: '#000', opacity: 0.25 }),
      group('translate(7 3) scale(0.7)', itemDrawing(thing)),
      box(-4, 70, 84, 7, 3, { fill: GOLD_DARK }),
    );
  // The group opened after the definitions clips everything to the rounded frame, and the last
  // entry closes it. Its id is the picture's name, so names must differ where pictures share a
  // document. Curtains come after the shelves and the beam to hang in front of them.
  return picture(name, WIDTH, HEIGHT, [
    paint.def,
    silk.def,
    light.def,
    `<clipPath id="${name}"><rect width="${WIDTH}" height="${HEIGHT}" rx="14"/></clipPath><g clip-path="url(#${name})">`,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: paint.paint }),
    oval(WIDTH / 2, 70, 260, 110, { fill: light.paint, opacity: 0.6 }),
    ...goods.map((thing, i) => shelf([152, 232, 380, 460][i], thing)),
    box(0, 0, WIDTH, 12, 0, { fill: GOLD_DARK }),
    box(0, 9, WIDTH, 4, 0, { fill: GOLD }),
    curtain(0, 1),
    curtain(WIDTH, -1),
    path(`M150 128 H${WIDTH - 150} L${WIDTH - 130} ${HEIGHT} H130 Z`, { fill: '#6b3a2b' }),
    box(138, 120, WIDTH - 276, 14, 4, { fill: '#8d5238', stroke: GOLD_DARK, strokeWidth: 2 }),
    '</g>',
  ]);
}

/** A word on a ribbon in the corner of a row. */
const ribbon = (name: string, word: string, color: string, width = 92): Picture => {
  const silk = fade(color, color);
  // The notch on the right takes 8 from the ribbon, so the word sits left of the middle: at 43 for
  // a width of 92, and at 35 for 76.
  return picture(name, width, 34, [
    silk.def,
    path(`M4 3 H${width - 4} L${width - 12} 17 L${width - 4} 31 H4 Z`, {
      fill: silk.paint,
      stroke: '#fff3d2',
      strokeWidth: 2,
      strokeLinejoin: 'round',
    }),
    brushed(word, (width - 8) / 2 + 1, 24, 21, { fill: '#fffaf0' }),
  ]);
};

/** A seal in red ink, a little askew. */
const seal = picture('auction_sold', 120, 96, [
  group(
    'rotate(-12 60 48)',
    box(10, 16, 100, 62, 12, { fill: 'none', stroke: RED, strokeWidth: 5, opacity: 0.85 }),
    box(18, 24, 84, 46, 7, { fill: 'none', stroke: RED, strokeWidth: 2, opacity: 0.6 }),
    brushed('成交', 60, 60, 38, { fill: RED, opacity: 0.9 }),
  ),
]);

/**
 * Green marks the highest bid and a won lot, rose an exceeded bid and a sale, blue one's own goods
 * and unsold lots.
 */
const [GREEN, GREY, ROSE, BLUE] = ['#3d8f74', '#8a8579', '#c5523f', '#4c7fa4'];

export const auctionArt: Picture[] = [
  hall('jp_bg_hjjp01', {
    wall: ['#5a3a6e', '#38264d'],
    cloth: ['#c79a3c', '#8f6420'],
    goods: ['chest_jade', 'gem_red', 'gem_yellow', 'chest_gold'],
  }),
  hall('jp_bg_grjp01', {
    wall: ['#3f6f68', '#284b4c'],
    cloth: ['#c4513d', '#8c3027'],
    goods: ['sword', 'scroll', 'ore', 'talisman'],
  }),
  picture('auction_hammer', 88, 88, hammer),
  picture('auction_block', 96, 40, [
    oval(48, 32, 46, 7, { fill: '#000', opacity: 0.25 }),
    form('M8 18 Q48 8 88 18 V28 Q48 38 8 28 Z', WOOD, 'M6 24 H90 V40 H6 Z'),
    stroke('M14 17 Q48 9 82 17', '#fff', 3, { opacity: 0.4 }),
  ]),
  plate('entry_auction', sun, group('translate(19 18) scale(0.66) rotate(-32 44 44)', hammer)),
  seal,
  ribbon('jp_txt_wcjzg', '最高价', GREEN),
  ribbon('jp_txt_cjbcy', '被超过', ROSE),
  ribbon('auction_own', '我的', BLUE, 76),
  ribbon('jl_bm_beichaoguo', '被超过', GREY),
  ribbon('jl_bm_mairu', '拍得', GREEN, 76),
  ribbon('jl_bm_liupai', '流拍', BLUE, 76),
  ribbon('jl_bm_shouchu', '售出', ROSE, 76),
];
