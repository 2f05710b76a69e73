/*
 * Draws the crops as SVG strings from small helpers such as leaves, stems, coins and gems. A crop
 * has a colour, from which its two young stages are made, and a function that draws it ripe.
 * Everything grows upwards from (0, 0), so y is negative above the ground, and the origin is moved
 * only when a crop is put into a frame. The stages are built as the module loads, and the same
 * ripe drawing also serves as a bag icon.
 */
import { group, type Picture, picture } from '../art/draw';
import { darker, lighter, line, round, shine, solid } from '../rigs/ink';

/** Draws a ripe crop, standing on (0, 0). */
type Plant = () => string;

const LEAF = '#6fb64c';

/**
 * Runs from its foot at (x, y) to a tip that lies dx and dy away, along one curve and back along
 * another. The shine reuses the upper curve, so it stays inside the leaf.
 */
const leaf = (x: number, y: number, dx: number, dy: number, color = LEAF): string => {
  // The upper side bulges more than the lower one.
  const side = dx > 0 ? 1 : -1;
  // Gives the control point of a curve: the middle of the leaf, pushed sideways by a share of its
  // length. For leaf(0, 0, 40, -26) the share 0.42 gives (9.08, -29.8), above the middle at (20,
  // -13). The factor side mirrors this for leaves that point left, so their larger bulge is on top
  // too.
  const bulge = (share: number): string => `${x + dx * 0.5 + side * dy * share} ${y + dy * 0.5 - side * dx * share}`;
  const tip = `${x + dx} ${y + dy}`;
  return solid(
    `M${x} ${y} Q${bulge(0.42)} ${tip} Q${bulge(-0.3)} ${x} ${y} Z`,
    color,
    shine(`M${x} ${y} Q${bulge(0.42)} ${tip} Z`, 0.25),
    3,
  );
};
/**
 * Ends at (bend, -height), which is where a crop has to place what sits on top. The dark line
 * below the coloured one is the outline.
 */
const stem = (height: number, bend = 0, color = '#4f8f3c'): string =>
  line(`M0 0 Q${bend} ${-height / 2} ${bend} ${-height}`, '#3a332a', 11) +
  line(`M0 0 Q${bend} ${-height / 2} ${bend} ${-height}`, color, 5.5);
/**
 * Scales around the part's own origin before moving it, so x and y are not affected by size.
 */
const at = (x: number, y: number, size: number, ...parts: string[]): string =>
  group(`translate(${x} ${y}) scale(${size})`, ...parts);
/**
 * The left leaf is darker and lies under the right one.
 */
const tuft = (color = LEAF): string => leaf(0, 0, -40, -26, darker(color, 0.12)) + leaf(0, 0, 40, -26, color);

const coin = (x: number, y: number, r = 15): string =>
  solid(round(x, y, r), '#f4c453', shine(round(x - 3, y - 4, r * 0.55), 0.4), 3) +
  solid(`M${x - 4} ${y - 4} H${x + 4} V${y + 4} H${x - 4} Z`, '#c98a2c', '', 2);
/**
 * Stacks four pairs of grains 11 apart, the right one 4 higher than the left, and closes with a
 * single grain on top. The turn is in degrees around the ear's foot.
 */
const ear = (x: number, y: number, turn: number): string =>
  group(
    `translate(${x} ${y}) rotate(${turn})`,
    ...[0, 1, 2, 3].flatMap((i) => [
      solid(round(-7, -i * 11, 6.5, 8.5), '#f3c75a', '', 2.4),
      solid(round(7, -i * 11 - 4, 6.5, 8.5), '#ffdc7c', '', 2.4),
    ]),
    solid(round(0, -50, 6, 9), '#ffe596', '', 2.4),
  );
/**
 * The foot of the stalk is at (x, y); the cap comes after the stalk and covers its upper end.
 */
const mushroom = (x: number, y: number, size: number, color: string): string =>
  at(
    x,
    y,
    size,
    solid('M-9 0 Q-5 -20 -8 -34 H8 Q5 -20 9 0 Z', '#f7e4c0'),
    solid(
      'M-38 -32 Q-32 -66 0 -68 Q32 -66 38 -32 Q0 -20 -38 -32 Z',
      color,
      shine('M-30 -38 Q-22 -60 0 -62 Q-14 -50 -16 -34 Z'),
    ),
    line('M-26 -34 Q0 -26 26 -34', lighter(color, 0.5), 3.4),
  );
/**
 * The origin is near the bottom: the stone reaches 44 up and 8 down before scaling.
 */
const gem = (x: number, y: number, size: number, color: string): string =>
  at(
    x,
    y,
    size,
    solid('M0 -44 L24 -22 L14 8 H-14 L-24 -22 Z', color, shine('M0 -44 L-24 -22 L-4 -20 Z', 0.55)),
    line('M-24 -22 H24 M-6 -22 L-2 8 M8 -22 L4 8', lighter(color, 0.55), 2.2),
  );
/**
 * The order is the layering: outer petals, then inner ones, then the upright petal in front. Its
 * turn of 0 is falsy, which is how it gets the lighter colour.
 */
const lotus = (color: string): string =>
  [-52, 52, -28, 28, 0]
    .map((turn) =>
      group(
        `translate(0 -34) rotate(${turn})`,
        solid('M0 6 C-20 -12 -14 -40 0 -54 C14 -40 20 -12 0 6 Z', turn ? color : lighter(color, 0.4), '', 3),
      ),
    )
    .join('');
/**
 * The ring is at (x, y) and the shaft hangs 30 below it.
 */
const key = (x: number, y: number): string =>
  solid(round(x, y, 9), '#f0b94a', '', 3) +
  solid(round(x, y, 3), '#fff1c9', '', 2) +
  line(`M${x} ${y + 9} V${y + 30} M${x} ${y + 22} h7 M${x} ${y + 29} h7`, '#3a332a', 7) +
  line(`M${x} ${y + 9} V${y + 30} M${x} ${y + 22} h7 M${x} ${y + 29} h7`, '#f0b94a', 3.4);
/**
 * Joins ten points, 36 degrees apart, that lie in turn on the outer radius and at 0.48 of it,
 * which makes five tips.
 */
const starAt = (x: number, y: number, r: number, color: string): string => {
  const points = Array.from({ length: 10 }, (_, i) => {
    // Subtracting a quarter turn puts the first tip straight up: for starAt(4, -92, 22, ...) it is
    // at (4.0, -114.0).
    const [turn, far] = [(i * Math.PI) / 5 - Math.PI / 2, i % 2 ? r * 0.48 : r];
    return `${(x + far * Math.cos(turn)).toFixed(1)} ${(y + far * Math.sin(turn)).toFixed(1)}`;
  });
  return solid(`M${points.join(' L')} Z`, color, '', 3);
};

/** Crops by item id. Magic crops have ids of their own. */
export const plants: Record<string, { color: string; ripe: Plant }> = {
  38: {
    color: '#9cc04a',
    // The stems end at (-12, -54) and (14, -60). The ears start 8 below that and are drawn last,
    // so they hide the ends.
    ripe: () =>
      stem(54, -12, '#9cb04a') + stem(60, 14, '#9cb04a') + tuft('#9cc04a') + ear(-14, -46, -16) + ear(16, -52, 14),
  },
  2: {
    color: '#5fb35a',
    ripe: () =>
      stem(66) +
      tuft() +
      leaf(0, -34, -34, -22) +
      leaf(0, -38, 34, -20) +
      coin(-28, -62) +
      coin(26, -66) +
      coin(0, -86, 17),
  },
  101: {
    color: '#6dbb4a',
    // The two long leaves follow the cob so that they wrap around it.
    ripe: () =>
      stem(60) +
      tuft() +
      solid(
        'M-19 -24 Q-24 -74 0 -96 Q24 -74 19 -24 Q0 -12 -19 -24 Z',
        '#ffd35a',
        line('M-20 -36 H20 M-22 -50 H22 M-20 -64 H20 M-14 -78 H14 M-7 -20 V-90 M7 -20 V-90', '#e0a233', 2.6),
      ) +
      leaf(-4, -14, -28, -58) +
      leaf(4, -14, 28, -52),
  },
  5081: {
    color: '#76bd74',
    ripe: () =>
      leaf(0, 0, -46, -34, '#5fa867') +
      leaf(0, 0, 46, -34, '#5fa867') +
      leaf(0, 0, -30, -74, '#76bd74') +
      leaf(0, 0, 32, -70, '#76bd74') +
      leaf(0, 0, 3, -100, '#8fce86') +
      solid(round(-26, -80, 6), '#e9fbff', '', 2.4) +
      solid(round(30, -78, 6), '#e9fbff', '', 2.4),
  },
  4: {
    color: '#4fa36a',
    ripe: () =>
      stem(84, 4) +
      tuft('#58b070') +
      leaf(2, -60, 40, -22, '#58b070') +
      leaf(2, -66, -40, -20, '#58b070') +
      key(-30, -62) +
      key(30, -66) +
      key(2, -96),
  },
  39: {
    color: '#c77a5a',
    // The largest mushroom is drawn after the two small ones and stands in front.
    ripe: () =>
      mushroom(-26, 0, 0.72, '#b4553f') +
      mushroom(26, 2, 0.62, '#c9694a') +
      mushroom(2, 4, 1.08, '#d37a4c') +
      solid('M30 -86 q-12 18 0 24 q12 -6 0 -24 Z', '#9fe0f0', '', 2.6),
  },
  40: {
    color: '#7fae5a',
    ripe: () =>
      stem(40) + tuft() + gem(-26, -22, 0.66, '#f2955a') + gem(26, -20, 0.66, '#f2955a') + gem(0, -36, 1.1, '#f0664c'),
  },
  1: {
    color: '#6ab99a',
    ripe: () =>
      leaf(0, 0, -50, -14, '#5cae8c') + leaf(0, 0, 50, -14, '#5cae8c') + lotus('#a8ecd2') + gem(0, -46, 0.5, '#56c8a0'),
  },
  m1: {
    color: '#6aa9d8',
    // The stem is painted first and disappears behind the petals.
    ripe: () =>
      stem(50, 0, '#4a86b4') + tuft('#7ac0e6') + lotus('#8fd0ff') + solid(round(0, -58, 9), '#fff7c4', '', 2.6),
  },
  m2: {
    color: '#a58fe0',
    ripe: () =>
      stem(76, 6, '#7a63b8') +
      tuft('#b09ae8') +
      starAt(-26, -58, 17, '#ffe27a') +
      starAt(30, -64, 16, '#ffe27a') +
      starAt(4, -92, 22, '#fff0a8'),
  },
  m3: {
    color: '#e79ab8',
    ripe: () =>
      stem(50) +
      tuft('#7cc080') +
      solid(
        'M0 -20 C-44 -26 -40 -78 0 -70 C40 -78 44 -26 0 -20 Z',
        '#ffb0a8',
        shine('M-26 -40 Q-28 -62 -10 -62 Q-18 -50 -16 -34 Z') + line('M0 -70 Q-10 -46 0 -22', '#e8807e', 3),
      ) +
      leaf(0, -70, 34, -18),
  },
};

/**
 * Takes just the crop's colour, so a new crop needs no drawing of its own for this stage.
 */
const sprout = (color: string): string =>
  stem(34) + leaf(0, -30, -32, -20, color) + leaf(0, -30, 32, -22, lighter(color, 0.15));
/**
 * Like the sprout, but taller, with a tuft at the foot and a pale bud over the stem's end.
 */
const growing = (color: string): string =>
  stem(64, 4) +
  tuft(color) +
  leaf(2, -34, -38, -24, color) +
  leaf(2, -40, 38, -24, lighter(color, 0.12)) +
  solid(round(4, -70, 11, 14), lighter(color, 0.45), '', 3);

const [WIDE, HIGH] = [130, 130];
/**
 * Puts the origin at (65, 116), which leaves 116 above the ground and 65 to either side. The top
 * star of m2 already reaches 114.
 */
const standing = (name: string, svg: string): Picture =>
  picture(name, WIDE, HIGH, group(`translate(${WIDE / 2} ${HIGH - 14})`, svg));

/** Picture names of the three stages of a crop: sprout, growing and ripe. */
export const stagesOf = (id: string): string[] => ['a', 'b', 'c'].map((stage) => `farm_plant_${id}_${stage}`);

/**
 * Yields three pictures for each crop. Whole-number ids come first in rising order whatever their
 * order above, then m1 to m3, so nothing should rely on the order of the source.
 */
export const stages = Object.entries(plants).flatMap(([id, { color, ripe }]): Picture[] => {
  // The tables take their picture names from stagesOf too, so both sides change together.
  const [young, middle, last] = stagesOf(id);
  return [standing(young, sprout(color)), standing(middle, growing(color)), standing(last, ripe())];
});

/** The crop as a picture for the bag. */
export const icon = (name: string, id: string): Picture => picture(name, 88, 88, at(44, 78, 0.72, plants[id].ripe()));
