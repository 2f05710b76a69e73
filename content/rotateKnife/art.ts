/*
 * Draws the pictures of a knife fighting game as SVG: fighters, knives, finds, a gate, signs and
 * the ground. Small helpers return SVG text, which picture wraps with a name and a size, and later
 * parts paint over earlier ones. The names of the fighters are the res values in tables.ts, so
 * both must change together. Nothing here is random, so the pictures come out the same each time.
 */
import { box, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';

const INK = '#3a1c1a';
const inked = { stroke: INK, strokeWidth: 4, strokeLinejoin: 'round' };

/** Round fighters with a scarf around the head. */
const fighter = (name: string, skin: string, scarf: string, face: string, top = ''): Picture =>
  picture(name, 88, 88, [
    top,
    circle(44, 48, 32, { fill: skin, ...inked }),
    path('M13 42 C20 26 68 26 75 42 L74 52 C60 42 28 42 14 52 Z', { fill: scarf, ...inked }),
    path('M13 44 L-2 34 L4 50 L-2 60 Z', { fill: scarf, ...inked, transform: 'translate(4 0)' }),
    face,
    path('M22 66 C30 78 58 78 66 66', {
      fill: 'none',
      stroke: '#000',
      strokeWidth: 6,
      opacity: 0.12,
      strokeLinecap: 'round',
    }),
  ]);
/**
 * The eyes sit around x 48 while the head is centred on 44, so the face looks slightly to the
 * right.
 */
const calm =
  oval(38, 56, 3.6, 5.4, { fill: INK }) + oval(58, 56, 3.6, 5.4, { fill: INK }) + stroke('M44 67 Q48 70 53 67', INK, 3);
/**
 * A function rather than a constant like calm, because stronger foes get their own eye colour. The
 * upper edges of the eyes fall towards the middle, which makes the frown.
 */
const angry = (eye = '#fff') =>
  path('M26 52 L42 58 L30 62 Z M64 52 L48 58 L60 62 Z', {
    fill: eye,
    stroke: INK,
    strokeWidth: 2.4,
    strokeLinejoin: 'round',
  }) + stroke('M38 70 L42 66 L46 70 L50 66 L54 70', INK, 2.8);
/**
 * Passed as top, which fighter paints before the head, so the head hides the lower ends. The
 * strokeWidth must follow the spread of inked, or its 4 would win over the 3.
 */
const horns = path('M20 30 C8 24 8 8 16 4 C16 14 24 18 32 22 Z M68 30 C80 24 80 8 72 4 C72 14 64 18 56 22 Z', {
  fill: '#fff0d0',
  ...inked,
  strokeWidth: 3,
});
const crown = path('M24 28 L20 4 L34 14 L44 0 L54 14 L68 4 L64 28 Z', { fill: '#f0c04a', ...inked, strokeWidth: 3 });

export const fighters = [
  fighter('knife_hero_1', '#fde0bc', '#3c83cf', calm),
  fighter('knife_hero_2', '#fde0bc', '#3e9e7e', calm),
  fighter('knife_hero_3', '#fde0bc', '#f0a02c', calm),
  fighter('knife_foe_1', '#d9c08a', '#8a7a5a', angry()),
  fighter('knife_foe_2', '#c98a6a', '#5a4a6a', angry()),
  fighter('knife_foe_3', '#b06a7a', '#3a3a5a', angry('#ffe6a0')),
  fighter('knife_foe_4', '#9a5aa0', '#2a2a3a', angry('#ffe6a0'), horns),
  fighter('knife_foe_5', '#7a4a5a', '#c5403a', angry('#ffb0a0'), horns),
  fighter('knife_foe_6', '#4a3a4a', '#8f1f2a', angry('#ff7a5a'), crown),
];

const steel = fade('#ffffff', '#b9d6ea');
const rust = fade('#ffd9c8', '#b8605a');
/**
 * The tip points up. The gradient's def goes in first, because the fill refers to it by
 * metal.paint. The guard comes after the metal and covers its lower edge at y 50.
 */
export const blade = (name: string, metal: { def: string; paint: string }, grip: string): Picture =>
  picture(name, 28, 72, [
    metal.def,
    path('M14 2 C24 14 24 34 21 50 H7 C4 34 4 14 14 2 Z', {
      fill: metal.paint,
      stroke: INK,
      strokeWidth: 3,
      strokeLinejoin: 'round',
    }),
    stroke('M14 10 V46', '#fff', 2, { opacity: 0.7 }),
    box(3, 48, 22, 6, 3, { fill: '#f0c04a', stroke: INK, strokeWidth: 2.4 }),
    box(10, 53, 8, 17, 3, { fill: grip, stroke: INK, strokeWidth: 2.4 }),
  ]);
/**
 * The order matters: knife_find draws knives[0], so the steel blade has to stay first.
 */
export const knives = [blade('knife_own', steel, '#3c83cf'), blade('knife_their', rust, '#5a2a2a')];

/**
 * Drawn around its own origin, so it is scaled and turned in place before it moves to x, y.
 */
const leaf = (x: number, y: number, turn: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    path('M0 -16 L5 -6 L15 -9 L9 1 L14 9 L4 8 L0 18 L-4 8 L-14 9 L-9 1 L-15 -9 L-5 -6 Z', { fill: color }),
  );

/** Stone slabs under red leaves. It repeats without a seam. */
const ground = (): Picture => {
  const tones = ['#c98f6a', '#c2865f', '#cf9a74', '#bd8159'];
  // Four rows of four slabs, each inset by 3, so joints are 6 wide, also where two copies of the
  // picture meet. The tone index shifts by one from row to row: row 0 takes tones 0, 3, 2, 1 and
  // row 1 takes 1, 0, 3, 2. Neighbours therefore differ, even across the seam.
  const slabs = Array.from({ length: 16 }, (_, i) => {
    const [x, y] = [(i % 4) * 100, Math.floor(i / 4) * 100];
    return (
      box(x + 3, y + 3, 94, 94, 10, { fill: tones[(i * 7 + Math.floor(i / 4)) % 4] }) +
      stroke(`M${x + 14} ${y + 10} H${x + 70}`, '#e8bd98', 4, { opacity: 0.5 })
    );
  });
  // Multiplying and taking the remainder scatters the leaves: i = 3 lands at x 30 + 393 % 340 = 83
  // and y 30 + 267 = 297. Centres stay between 30 and 369, and the largest leaf reaches 18 * 1.2 =
  // 21.6 from its centre, so none is cut at the edge, which would show as a seam.
  const leaves = Array.from({ length: 13 }, (_, i) =>
    leaf(
      30 + ((i * 131) % 340),
      30 + ((i * 89) % 340),
      i * 47,
      0.7 + (i % 3) * 0.25,
      ['#d2482c', '#e8752c', '#b5302a', '#f0a03c'][i % 4],
    ),
  );
  return picture('knife_ground', 400, 400, [box(0, 0, 400, 400, 0, { fill: '#a56a48' }), ...slabs, ...leaves]);
};

/**
 * The radii 43, 40 and 36 leave a gold rim of 3 and a pale ring of 4 around the coloured disc. The
 * sign is painted last and uses the coordinates of the whole picture.
 */
const plate = (name: string, color: string, sign: string): Picture =>
  picture(name, 96, 96, [
    circle(48, 51, 43, { fill: '#2a1c1a', opacity: 0.25 }),
    circle(48, 47, 43, { fill: '#a26f1d' }),
    circle(48, 47, 40, { fill: '#fff6e0' }),
    circle(48, 47, 36, { fill: color }),
    sign,
  ]);

/**
 * In knife_find the transforms apply from right to left: the 28 by 72 blade is first centred on
 * the origin, then shrunk and turned, then moved to the middle. The gate repeats one arm at 0, 120
 * and 240 degrees; its tip lies 52 from the centre, right under the ring that is drawn last.
 */
export const art: Record<string, Picture[]> = {
  rotateKnife: [
    ...fighters,
    ...knives,
    picture('knife_find', 64, 64, [
      oval(32, 48, 26, 9, { fill: '#3a1c1a', opacity: 0.3 }),
      circle(32, 32, 26, { fill: '#fff0b0', opacity: 0.35 }),
      group('translate(32 32) rotate(45) scale(0.72) translate(-14 -36)', knives[0].svg),
    ]),
    picture('knife_gate', 120, 120, [
      circle(60, 60, 52, { fill: '#3a2a6a', opacity: 0.75 }),
      ...[0, 120, 240].map((turn) =>
        group(
          `rotate(${turn} 60 60)`,
          path('M60 60 C60 30 90 12 108 40 C90 30 76 40 60 60 Z', { fill: '#b49cf0' }),
          path('M60 60 C66 44 84 34 100 48', { fill: 'none', stroke: '#fff', strokeWidth: 4, opacity: 0.7 }),
        ),
      ),
      circle(60, 60, 52, { fill: 'none', stroke: '#e6dcff', strokeWidth: 6 }),
    ]),
    picture('knife_pointer', 56, 64, [
      path('M28 4 L52 52 L28 40 L4 52 Z', { fill: '#ff8a5c', stroke: INK, strokeWidth: 4, strokeLinejoin: 'round' }),
    ]),
    plate('knife_speed', '#4ca8d8', path('M24 34 L46 47 L24 62 Z M46 34 L70 47 L46 62 Z', { fill: '#fff' })),
    plate('knife_super', '#e08a2c', path('M48 20 L70 30 C70 54 62 66 48 74 C34 66 26 54 26 30 Z', { fill: '#fff' })),
  ],
  rotateKnifeGround: [ground()],
};
