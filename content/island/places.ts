/*
 * Draws the buildings of the island as SVG text and exports them as pictures. A drawing is made in
 * two steps: the outer call fixes the level, tier or power, and the function it returns takes the
 * round, an index from 0 that selects the colours of rock and roofs. A design joins such a drawing
 * with the size of its box, from which it is either placed at full size for the map or shrunk into
 * a square. Parts listed later are painted over earlier ones, so the order inside the lists sets
 * what stands in front.
 */
import { circle, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { type Paint, pavilion, roof } from '../art/scenes/houses';
import { boulder } from '../art/scenes/land';
import { darker, INK, lighter, mix, round, shade, shine, solid } from '../rigs/ink';
import { rounds } from './ground';

/** Drawings of buildings. Their origin is the middle of the lower edge. */
type Draw = (round: number) => string;

const shadow = (wide: number, high: number): string =>
  oval(0, -high * 0.6, wide, high, { fill: '#1c2a30', opacity: 0.26 });

// ---- forts

const paints: readonly Paint[] = [
  { roof: '#3e8e7e', wall: '#fbefd5', post: '#b9513c', light: '#7a3f30' },
  { roof: '#5d86b8', wall: '#f3f6f8', post: '#5a6f8c', light: '#3c5674' },
  { roof: '#c0653a', wall: '#f8e6bd', post: '#8c4a2e', light: '#5e2a24' },
];

/**
 * Front wall with its gate, 360 wide and centred on x 0. The later pieces lie on top of the
 * earlier ones: stones on the wall, then the door, its middle seam and the two knobs.
 */
const wall = (color: string): string => {
  // Nine battlements, 38 apart, start at x -168, and the last runs from 136 to 158. Their feet at
  // -92 reach 2 below the wall's top edge at -94, and the wall painted afterwards covers that
  // overlap.
  const teeth = Array.from({ length: 9 }, (_, i) => `M${-168 + i * 38} -92 h22 v-18 h-22 Z`).join(' ');
  return (
    path(teeth, { fill: lighter(color, 0.2), stroke: INK, strokeWidth: 3 }) +
    solid('M-180 -22 V-94 H180 V-22 Q0 22 -180 -22 Z', color, shade('M40 -100 H190 V20 H40 Z', 0.14), 4) +
    stroke('M-150 -66 h40 M-80 -40 h34 M60 -70 h44 M96 -38 h40 M-130 -36 h20', darker(color, 0.2), 3) +
    solid('M-34 2 V-46 C-34 -80 34 -80 34 -46 V2 Z', '#7a4a2e', shade('M0 -80 H36 V4 H0 Z', 0.16), 4) +
    stroke('M0 -70 V0', INK, 3) +
    circle(-8, -30, 4, { fill: '#ecb94e' }) +
    circle(8, -30, 4, { fill: '#ecb94e' })
  );
};

/**
 * The group moves the foot to 14 above the ground line, and `tall` counts upwards from there to
 * the roof. The window hangs 34 to 60 below the roof edge, so a tower must be clearly taller than
 * 60.
 */
const turret = (x: number, tall: number, color: string, tiles: string): string =>
  group(
    `translate(${x} -14)`,
    solid(`M-30 0 V${-tall} H30 V0 Q0 14 -30 0 Z`, color, shade(`M6 ${-tall} H32 V16 H6 Z`, 0.16), 4),
    solid(`M-8 ${-tall + 34} h16 v26 h-16 Z`, '#5d4630', '', 2.6),
    roof(-tall, 50, 40, tiles),
  );

/** A camp building. Higher levels have more storeys and towers. */
const fort =
  (level: number): Draw =>
  (i) => {
    const stone = mix(rounds[i].rock, '#f0dfc0', 0.45);
    // The same index reads `rounds` and `paints`, so both lists need an entry for every round that
    // is drawn.
    const tiles = paints[i].roof;
    // Listed from back to front: the wall hides the feet of the hall and of the two 190 high
    // towers, which appear from level 2. The hall also grows with the level, from scale 1.04 at
    // level 1 to 1.16 at level 3.
    return [
      shadow(200, 40),
      pavilion(0, -84, 0.98 + level * 0.06, paints[i], level),
      ...(level > 1 ? [turret(-104, 190, stone, tiles), turret(104, 190, stone, tiles)] : []),
      wall(stone),
      turret(-176, 132, stone, tiles),
      turret(176, 132, stone, tiles),
    ].join('');
  };

// ---- mines

const ores = ['#6fd0c0', '#6aa6f2', '#b07af0', '#ffbf3a'];

/**
 * SVG applies the transforms from right to left, so the crystal is scaled and turned about its
 * foot before it moves to `x`, `y`. At size 1 it is 58 high.
 */
const crystal = (x: number, y: number, size: number, color: string, turn = 0): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    solid('M-12 0 L-16 -34 L0 -58 L16 -34 L12 0 Z', color, shine('M-12 0 L-16 -34 L0 -58 L-3 0 Z', 0.5), 3),
  );

const mine =
  (tier: number): Draw =>
  (i) => {
    const { rock } = rounds[i];
    // Tiers count from 1 and the list from 0, so tier 4 takes the last colour.
    const ore = ores[tier - 1];
    const light = glow(lighter(ore, 0.4), ore, 0);
    // Extra crystals in the order they appear. The slice below takes `tier - 1` of them: none for
    // tier 1, all three for tier 4.
    const more = [crystal(112, -18, 0.9, ore, 14), crystal(-116, -20, 0.8, ore, -14), crystal(66, -158, 0.9, ore, 10)];
    // The boulders grow with the tier and the top crystal moves up with them, from y -156 at tier
    // 1 to -174 at tier 4. The beams are stroked twice, 17 wide in ink and then 11 in brown, which
    // leaves an outline of 3 on both sides.
    return [
      light.def,
      shadow(150, 34),
      boulder(-146, -16, 190, 150 + tier * 8, darker(rock, 0.1)),
      boulder(-40, -14, 186, 168 + tier * 10, rock),
      crystal(-44, -150 - tier * 6, 1, ore, -8),
      solid(
        'M-52 -6 V-56 C-52 -104 52 -104 52 -56 V-6 Q0 8 -52 -6 Z',
        '#3a2f3c',
        oval(0, -18, 62, 46, { fill: light.paint }),
        4,
      ),
      stroke('M-54 -2 V-74 M54 -2 V-74 M-64 -80 H64', INK, 17),
      stroke('M-54 -2 V-74 M54 -2 V-74 M-64 -80 H64', '#a9713f', 11),
      ...more.slice(0, tier - 1),
      crystal(24, -4, 0.66, ore, 12),
      crystal(-20, -2, 0.52, ore, -16),
    ].join('');
  };

// ---- altars

const powers: readonly [color: string, sign: string][] = [
  ['#f0683c', '军'],
  ['#4aa5e8', '守'],
  ['#5cba62', '养'],
  ['#e9b12f', '疾'],
];

const altar =
  (power: number): Draw =>
  (i) => {
    // Powers also count from 1. The buff icons at the end of the file number the same list in the
    // same order, so altar 2 and `island_buff_2` share colour and sign.
    const [color, sign] = powers[power - 1];
    const stone = mix(rounds[i].rock, '#ffffff', 0.35);
    const light = glow('#ffffff', color, 0);
    // One round step: the front with its curved lower edge first, then the oval top, which covers
    // the straight upper edge of the front. `y` is the height of the top and `high` the drop of
    // the front.
    const step = (wide: number, y: number, high: number): string =>
      solid(
        `M${-wide} ${y} V${y + high} Q0 ${y + high + wide * 0.3} ${wide} ${y + high} V${y} Z`,
        darker(stone, 0.15),
        '',
        4,
      ) + solid(round(0, y, wide, wide * 0.24), stone, '', 4);
    // The wide step comes before the narrow one that stands on it. The light follows, so that the
    // pillars and the orb are painted over it and stay clear.
    return [
      light.def,
      shadow(150, 34),
      step(140, -54, 24),
      step(98, -84, 22),
      circle(0, -150, 92, { fill: light.paint, opacity: 0.75 }),
      ...[-1, 1].map((side) =>
        group(
          `translate(${side * 112} -56)`,
          solid('M-10 0 L-8 -92 H8 L10 0 Z', stone, shade('M0 -92 H10 V0 H0 Z'), 3.6),
          solid(round(0, -102, 13, 13), color, '', 3),
        ),
      ),
      solid(round(0, -150, 44, 44), color, shine(round(-12, -166, 18, 12), 0.5), 4),
      `<text x="0" y="-134" font-size="50" font-family="Brush" text-anchor="middle" fill="#ffffff">${sign}</text>`,
    ].join('');
  };

// ---- the middle of the island

const abyss: Draw = (i) => {
  const { rock } = rounds[i];
  const light = glow('#f4d0ff', '#a050f0', 0);
  const stone = darker(rock, 0.45);
  // Position decides the lean and the foot: the spike at -176 tilts about 10.6 degrees to the left
  // and stands lower than the one at -70. The remainders of `at` vary the tips, giving heights of
  // 92, 118 and 144 without random numbers, so the picture is the same on every run.
  const spikes = [-176, -128, -70, 74, 132, 178].map((x, at) =>
    group(
      `translate(${x} ${-64 + Math.abs(x) * 0.1}) rotate(${x * 0.06})`,
      solid(
        `M-24 30 L-6 ${-92 - (at % 3) * 26} L10 ${-70 - (at % 2) * 20} L26 30 Z`,
        stone,
        shine(`M-24 30 L-6 ${-92 - (at % 3) * 26} L-4 30 Z`, 0.2),
        4,
      ),
    ),
  );
  // The basin is painted after the spikes and stands in front of them. The flame and the crystal
  // come last and rise out of it.
  return [
    light.def,
    shadow(200, 50),
    ...spikes,
    solid(round(0, -74, 164, 62), darker(stone, 0.2), '', 5),
    solid(round(0, -72, 136, 48), '#2a1840', oval(0, -72, 130, 60, { fill: light.paint, opacity: 0.8 }), 4),
    stroke('M-96 -72 C-70 -108 60 -108 84 -74 C92 -48 -40 -40 -48 -68 C-50 -84 24 -88 32 -72', '#efc6ff', 6),
    path('M-26 -80 C-70 -170 -8 -190 -18 -262 C40 -210 68 -160 24 -80 Z', { fill: light.paint, opacity: 0.85 }),
    solid('M0 -150 L16 -184 L0 -222 L-16 -184 Z', '#c987ff', shine('M0 -150 L-16 -184 L0 -222 Z', 0.5), 3.4),
  ].join('');
};

/** Light behind a building. */
const light = (name: string, color: string, size: number): Picture => {
  // This local `shine` hides the imported function of the same name inside `light`.
  const shine = glow('#ffffff', color, 0);
  return picture(name, size, size, [shine.def, circle(size / 2, size / 2, size / 2, { fill: shine.paint })]);
};

/**
 * A drawing and the box it needs at full size. The name becomes part of the picture names, so
 * renaming a design renames its pictures.
 */
interface Design {
  name: string;
  draw: Draw;
  width: number;
  height: number;
}
const designs: Design[] = [
  ...[1, 2, 3, 4].map((tier) => ({ name: `mine${tier}`, draw: mine(tier), width: 320, height: 270 })),
  ...[1, 2, 3, 4].map((power) => ({ name: `altar${power}`, draw: altar(power), width: 310, height: 262 })),
  { name: 'abyss', draw: abyss, width: 430, height: 290 },
];
/**
 * The box gains 74 in height per level for the added storeys: 290, 364 and 438. The name leaves
 * out the level because the map pictures add it themselves.
 */
const fortAt = (level: number): Design => ({
  name: 'fort',
  draw: fort(level),
  width: 460,
  height: 290 + 74 * (level - 1),
});

/**
 * Moves the drawing's origin to the middle of the box, 14 above its lower edge. That strip holds
 * the shadow and the rounded feet, which reach below the origin.
 */
const standing = ({ draw, width, height }: Design, name: string, i: number): Picture =>
  picture(name, width, height, group(`translate(${width / 2} ${height - 14})`, draw(i)));

/** A building scaled to fit into a square. */
const fitted = ({ draw, width, height }: Design, name: string, size: number): Picture => {
  // The longer side decides the scale and 2 stay free at either end. A mine of 320 by 270 in a
  // square of 72 gets 68 / 320 = 0.2125.
  const share = (size - 4) / Math.max(width, height);
  // Centres the scaled box vertically and then goes up by the scaled strip of 14. For the same
  // mine that is (72 + 57.4) / 2 - 3, about 61.7.
  const foot = (size + height * share) / 2 - 14 * share;
  // Round 0 is fixed here, so icons and window pictures show the colours of the first round
  // whatever round is being played.
  return picture(name, size, size, group(`translate(${size / 2} ${foot}) scale(${share})`, draw(0)));
};

/**
 * Indices count from 0 and picture names from 1. The order of numbers differs by kind:
 * `island_mine2_3` is tier 2 in the third round, but `island_fort_3_2` is level 2 in the third
 * round.
 */
const ROUNDS = [0, 1, 2];

/** Buildings for the map, and smaller versions for lists and windows. */
export const places: Picture[] = [
  ...ROUNDS.flatMap((i) => [
    ...designs.map((design) => standing(design, `island_${design.name}_${i + 1}`, i)),
    ...[1, 2, 3].map((level) => standing(fortAt(level), `island_fort_${i + 1}_${level}`, i)),
  ]),
  ...[...designs, fortAt(2)].flatMap((design) => [
    fitted(design, `island_icon_${design.name}`, 72),
    fitted(design, `island_show_${design.name}`, 220),
  ]),
  light('island_light_altar', '#ffd45c', 300),
  light('island_light_abyss', '#b860ff', 380),
  ...powers.map(([color, sign], i) =>
    picture(`island_buff_${i + 1}`, 56, 56, [
      solid(round(28, 28, 25, 25), color, shine(round(20, 16, 16, 9), 0.4), 3),
      `<text x="28" y="39" font-size="32" font-family="Brush" text-anchor="middle" fill="#ffffff">${sign}</text>`,
    ]),
  ),
];
