/*
 * Draws the pictures of the password event and exports them in two groups, the cave scene and the
 * smaller pictures. Shapes are strings of SVG that picture wraps under a name, and later shapes
 * cover earlier ones. The medal is drawn once and used both for the last treasure and for the icon
 * of the title. Many names end in a position counted from 1, so the order of the lists decides
 * which picture a name shows.
 */
import { box, brushed, c, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { circle, form, GOLD, glint, oval, pen } from '../art/forms';
import { itemDrawing } from '../art/items';
import { boulder, HEIGHT, WIDTH } from '../art/scenes/land';
import { round, shade, solid } from '../rigs/ink';

const [STONE, BRONZE] = ['#5d6470', '#c08c50'];

/**
 * Drawn for a field of 88 by 88, the size of the title's icon. The order matters: ribbons first,
 * then the gold disc over their upper ends, then the star.
 */
const medal = [
  form('M30 40 L22 82 L34 74 L44 84 L54 74 L66 82 L58 40 Z', '#6f4bb0', 'M46 40 H66 V84 H46 Z'),
  form(round(44, 34, 26), GOLD),
  form('M44 18 L49 29 L60 30 L52 38 L54 50 L44 44 L34 50 L36 38 L28 30 L39 29 Z', '#fdf3dc'),
].join('');

/** A cave with a round door and lanterns. */
const cave = (): Picture => {
  // A gradient comes in two pieces: def goes into the list of the picture, and paint is the fill
  // of the shapes that use it.
  const air = fade('#1d222e', '#39404f', '#2a2733');
  const light = glow('#ffd98a', '#ffd98a');
  // The point x, y is the middle of the lantern's body, which reaches 36 up and down. The halo
  // comes first so that the cord and body stay clear on top of it.
  const lantern = (x: number, y: number): string =>
    [
      circle(x, y, 150, { fill: light.paint, opacity: 0.6 }),
      pen(`M${x} ${y - 130} V${y - 40}`, '#2a2018', 5),
      form(
        `M${x - 30} ${y - 36} H${x + 30} L${x + 38} ${y} L${x + 30} ${y + 36} H${x - 30} L${x - 38} ${y} Z`,
        '#e58a4c',
      ),
      path(`M${x - 12} ${y - 30} H${x + 12} V${y + 30} H${x - 12} Z`, { fill: '#ffe3a0' }),
    ].join('');
  // The remainder varies the lengths without chance, so the scene is the same on each run. The
  // lengths start 90, 157, 94, 161: even teeth are short and odd ones long. They begin at -10,
  // above the edge, so that no gap shows.
  const teeth = Array.from({ length: 9 }, (_, i) => {
    const [x, long] = [i * 120, 90 + ((i * 67) % 130)];
    return path(`M${x - 70} -10 L${x} ${long} L${x + 66} -10 Z`, { fill: i % 2 ? '#2b303c' : '#333947' });
  });
  // The order is from back to front: air, rocks, teeth, door, ground, lanterns. The door is a set
  // of circles around 480, 560. Its 12 bolts stand 30 degrees apart at radius 262, between the
  // inner disc of 210 and the rim of 300.
  return picture('treasure_cave', WIDTH, HEIGHT, [
    air.def,
    light.def,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: air.paint }),
    ...[0, 1, 2, 3, 4, 5].map((i) =>
      oval(i % 2 ? 900 : 60, 260 + i * 250, 210 - i * 8, 190, { fill: i % 2 ? '#2f3542' : '#343b49', opacity: 0.8 }),
    ),
    ...teeth,
    circle(480, 560, 330, { fill: '#1a1d26' }),
    circle(480, 560, 300, { fill: STONE }),
    circle(480, 560, 300, { fill: 'none', stroke: '#434956', strokeWidth: 16 }),
    ...Array.from({ length: 12 }, (_, i) =>
      group(
        `translate(480 560) rotate(${i * 30})`,
        circle(0, -262, 13, { fill: BRONZE, stroke: '#6b4a24', strokeWidth: 4 }),
      ),
    ),
    circle(480, 560, 210, { fill: '#6b7380', stroke: '#434956', strokeWidth: 8 }),
    path('M0 1240 C260 1190 700 1200 960 1250 V1700 H0 Z', { fill: '#2f2b31' }),
    oval(480, 1330, 400, 60, { fill: '#463f43' }),
    boulder(40, 1330, 190, 100, '#4c4a52'),
    boulder(760, 1320, 170, 90, '#45434c'),
    lantern(150, 420),
    lantern(810, 420),
  ]);
};

/** A stone chest with a valuable item. */
const shown = ['diamond', 'feather', 'gem_white', 'treasure'].map((kind, i) => {
  const light = glow('#ffe9a8', '#ffe9a8');
  // The medal is made in this file, so it does not go through itemDrawing like the other three.
  const thing = kind === 'treasure' ? medal : itemDrawing(kind);
  // The tables build the same name from the index of the day, so the kinds must stay in the order
  // of the days, with the title's medal fourth. Further down, the thing is moved by -44 before
  // scaling, so that it grows around the middle of its 88 by 88 field.
  return picture(`treasure_show_${i + 1}`, 280, 240, [
    light.def,
    circle(140, 104, 104, { fill: light.paint }),
    ...Array.from({ length: 10 }, (_, ray) =>
      group(
        `translate(140 100) rotate(${ray * 36})`,
        path('M-7 -62 L0 -104 L7 -62 Z', { fill: '#f6da92', opacity: 0.6 }),
      ),
    ),
    oval(140, 214, 96, 16, { fill: '#1d1a22', opacity: 0.35 }),
    group('translate(140 98) scale(1.62) translate(-44 -44)', thing),
    solid('M48 158 H232 L220 216 H60 Z', '#8a5a38', shade('M150 158 H240 V220 H140 Z', 0.18), 4),
    solid('M40 148 H240 V166 H40 Z', GOLD, shade('M140 148 H244 V170 H140 Z', 0.14), 4),
    form(round(140, 188, 13), GOLD),
  ]);
});

/**
 * The first four words belong to the four reward tiers of a day, best first. The fifth is for all
 * other passwords, which get the floor rewards.
 */
const tiers: [word: string, ground: string, ink: string][] = [
  ['头彩', '#e9a63c', '#6b2a14'],
  ['二彩', '#b990dc', '#3d2358'],
  ['三彩', '#7fb4dc', '#1e3f5c'],
  ['四彩', '#8cc69a', '#1f4a2e'],
  ['同乐', '#d9cdb0', '#5a4d38'],
];
const badges = tiers.map(([word, ground, ink], i) =>
  picture(`ui_tjzb_txt_baowu${i + 1}`, 116, 60, [
    form('M14 6 H102 L112 30 L102 54 H14 L4 30 Z', ground, 'M60 4 H114 V56 H50 Z'),
    brushed(word, 58, 42, 36, { fill: ink }),
  ]),
);

/** The plate for a digit. */
const plates = ['#3b2f2a', '#7b5236'].map((inner, i) =>
  picture(
    i ? 'password_plate_light' : 'password_plate',
    64,
    80,
    [
      box(2, 4, 60, 75, 12, { fill: '#1d1612', opacity: 0.35 }),
      box(2, 2, 60, 73, 12, { fill: BRONZE, stroke: '#5a3d1e', strokeWidth: 3 }),
      box(9, 9, 46, 59, 7, { fill: inner }),
      box(9, 9, 46, 14, 7, { fill: '#000000', opacity: 0.2 }),
    ],
    [20, 26, 24, 28],
  ),
);

/**
 * Both states share the scroll. When isOver is set, a gold seal with a tick is added last, over
 * its lower right corner.
 */
const scroll = (isOver: boolean): string =>
  [
    form('M18 20 H66 V66 H18 Z', '#fdf3dc', 'M44 18 H68 V68 H40 Z'),
    pen('M26 34 H58 M26 44 H58 M26 54 H46', '#a26f1d', 3.4),
    form('M12 14 H72 V24 H12 Z', '#cf5b46'),
    ...(isOver ? [form(round(60, 60, 13), GOLD), pen('M53 60 L58 66 L67 54', '#5a3d1e', 4)] : []),
  ].join('');
/**
 * The name without a number is the finished state, and the one ending in 2 is the open state. The
 * scroll's middle at x 42 lands on 8 + 0.8 * 42 = 41.6, close to the centre of the disc.
 */
const buttons = [true, false].map((isOver) =>
  picture(isOver ? 'ui_tjzb_bm_tjjl' : 'ui_tjzb_bm_tjjl2', 84, 84, [
    circle(42, 42, 40, { fill: '#fdf3dc', stroke: GOLD, strokeWidth: 4 }),
    group('translate(8 8) scale(0.8)', scroll(isOver)),
  ]),
);

/**
 * The table row of the title refers to this picture by the name title_treasure. The two round ends
 * sit at 22 and 158, over the ends of the plate.
 */
function title(): Picture {
  const face = fade('#fbe3a0', '#d99c3c');
  return picture('title_treasure', 180, 56, [
    face.def,
    box(20, 10, 140, 36, 18, { fill: face.paint, stroke: c('goldDeep'), strokeWidth: 2.5 }),
    ...[22, 158].map((x) => form(round(x, 28, 13), '#6f4bb0') + glint(`M${x - 6} 24 Q${x - 2} 18 ${x + 4} 19`, 3)),
    brushed('藏宝人', 90, 38, 27, { fill: '#5a3010' }),
  ]);
}

export const passwordArt: Record<string, Picture[]> = {
  treasureCave: [cave()],
  passwords: [...shown, ...badges, ...plates, ...buttons, title(), picture('item_treasure_title', 88, 88, medal)],
};
