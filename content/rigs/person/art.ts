/*
 * Draws a person as lists of parts, each with a name, the joint or joints it hangs on and an SVG
 * string. All functions share one coordinate system: y is 0 at the soles and negative above them,
 * and the figure looks towards positive x. A part must therefore be drawn where it sits on the
 * standing body, not around its own origin. SVG paints later shapes over earlier ones, so the
 * order in which the strings are joined decides what covers what. The code keeps nothing between
 * calls.
 */
import { circle, group, oval } from '../../art/draw';
import type { Part } from '../figure';
import { darker, INK, lighter, line, round, shade, shine, solid } from '../ink';

/** The appearance of a person. */
export interface Looks {
  /**
   * Besides lashes and mouth, this narrows the waist in `torso` and lengthens the hair in
   * `hairBack`.
   */
  woman: boolean;
  skin: string;
  /**
   * The brows use it too, slightly darkened, even if the head is bald.
   */
  hair: string;
  /** One of ten hair styles or hats. */
  style: HairStyle;
  /**
   * Also the colour of the helmet, so that it matches the clothes.
   */
  robe: string;
  /**
   * Edges of collar, cuffs, skirt and boots, and the ribbons of `tail` and `buns`.
   */
  trim: string;
  /**
   * Also colours the cape, the headband and the plume of the helmet.
   */
  sash: string;
  /** The colour of collar and trousers. */
  under: string;
  boots: string;
  iris: string;
  /**
   * Selects both the path of the brows and their thickness.
   */
  brows: 'calm' | 'bold';
}

/**
 * A new name needs an entry in `styles`, or the record there does not compile. `hairBack` tests
 * only for `bald` and `tail`, so it would treat any other name as an ordinary style.
 */
export type HairStyle = 'bun' | 'crown' | 'tail' | 'buns' | 'flower' | 'hat' | 'helmet' | 'horns' | 'band' | 'bald';

/**
 * The outline reaches from x -37 to 57, so its middle is near 10 and not 0. Eyes, cap and headgear
 * are placed to fit this shift.
 */
const FACE =
  'M-37 -214 C-38 -178 -14 -163 12 -163 C42 -163 57 -184 57 -210 C57 -244 36 -262 8 -262 C-20 -262 -37 -246 -37 -214 Z';

/** The face. The eyes are a separate part, because they close towards their centre. */
export function face({ skin, woman, iris, brows, hair }: Looks): Part[] {
  // Draws one eye around `x`. `wide` scales the widths but not the heights, so the far eye at 43
  // with 0.86 is narrower but equally tall: its upper lid runs from 34.4 to 51.6. The order
  // matters: white spots last, or the pupil would hide them.
  const eye = (x: number, wide: number): string =>
    oval(x, -201, 7.6 * wide, 11, { fill: INK }) +
    oval(x + 0.6, -198.5, 5.4 * wide, 7.2, { fill: iris }) +
    oval(x + 0.6, -200, 3 * wide, 4.6, { fill: INK }) +
    circle(x + 2.6, -205.6, 3 * wide, { fill: '#fff' }) +
    circle(x - 2.4, -195.6, 1.5, { fill: '#fff', opacity: 0.8 }) +
    line(`M${x - 10 * wide} -208 Q${x} -216 ${x + 10 * wide} -209`, INK, 4.4) +
    (woman ? line(`M${x - 10 * wide} -208 l-5 -3 M${x - 9 * wide} -204 l-5 0`, INK, 2.6) : '');
  // Only the thickness of the line. The path is chosen separately below, so both places have to
  // know a new kind of brow.
  const brow = brows === 'bold' ? 5 : 3.4;
  // The lids take the same places as the eyes, x 1 to 19 around 10 and 35 to 51 around 43. If an
  // eye moves, its lid has to move with it.
  return [
    {
      name: 'face',
      on: 'head',
      svg:
        solid(
          FACE,
          skin,
          shade('M-50 -270 H-18 C-34 -220 -22 -176 14 -163 H-50 Z', 0.09) +
            oval(-3, -183, 8.5, 5, { fill: '#f0806c', opacity: 0.42 }) +
            oval(49, -183, 6, 5, { fill: '#f0806c', opacity: 0.42 }),
        ) +
        line(woman ? 'M24 -177 q5 4 9 0' : 'M22 -177 q6 3.4 11 -0.6', '#a04838', 3.2) +
        line('M30 -190 l2.4 1.6', darker(skin, 0.28), 2.4) +
        line(
          brows === 'bold'
            ? 'M0 -221 L19 -218 M37 -218 L51 -222'
            : 'M0 -220 Q10 -226 19 -222 M38 -222 Q46 -226 52 -221',
          darker(hair, 0.1),
          brow,
        ),
    },
    { name: 'eyes', on: 'eyes', svg: eye(10, 1) + eye(43, 0.86) },
    {
      name: 'lids',
      on: 'lids',
      hidden: true,
      svg: line('M1 -199 Q10 -190 19 -199 M35 -199 Q43 -191 51 -199', INK, 4.2),
    },
  ];
}

/**
 * The lower edge of this outline is the fringe. Every style except `bald` uses it, so headgear is
 * drawn to fit its top at about y -290.
 */
const CAP =
  'M-46 -196 C-60 -262 -26 -291 10 -290 C48 -289 70 -262 64 -214 C60 -206 56 -206 54 -212 C56 -226 52 -238 44 -246 C42 -238 36 -232 28 -230 C31 -237 31 -243 29 -248 C18 -236 4 -229 -14 -229 C-20 -222 -23 -212 -25 -198 C-31 -190 -41 -190 -46 -196 Z';

/**
 * The shine is a fixed strip from y -300 to -288 and does not follow the shape. It crosses the
 * crown, but the rim of the helmet, at -262 and below, lies outside it.
 */
const gold = (d: string): string => solid(d, '#e9b84c', shine('M-99 -300 h300 v12 h-300 Z', 0.25), 3);

/** The hair in front of the face, and the headgear. */
export function hairFront({ hair, style, trim, sash, robe }: Looks): Part[] {
  const glossy = line('M-20 -262 Q0 -280 28 -276', lighter(hair, 0.22), 6, { opacity: 0.75 });
  // Built once, then joined by each style at its own place: shapes before it disappear behind the
  // hair, shapes after it lie on top.
  const cap = solid(CAP, hair, shade('M-60 -300 H-30 C-50 -250 -40 -210 -20 -190 H-70 Z') + glossy);
  // The strand beside the face. It has a joint of its own in addition to the head. `bald` is the
  // only style that leaves it out.
  const lock: Part = {
    name: 'lock',
    on: ['head', 'lock'],
    svg: solid('M-44 -216 C-46 -190 -42 -172 -34 -158 C-25 -170 -22 -190 -24 -214 Z', hair),
  };
  // The shadow is a rectangle over the left half of the circle. For x -8, y -296 and r 18 it
  // covers x -26 to -8 and y -314 to -278.
  const knot = (x: number, y: number, r: number): string =>
    solid(round(x, y, r), hair, shade(`M${x - r} ${y - r} h${r} v${2 * r} h${-r} Z`));
  // Functions instead of finished lists, so that only the parts of the requested style are built.
  const styles: Record<HairStyle, () => Part[]> = {
    // The knot comes before the cap, which hides its lower edge.
    bun: () => [
      {
        name: 'hair',
        on: 'head',
        svg:
          knot(-8, -296, 18) +
          gold('M-22 -286 q14 -8 27 0 l-2 8 q-12 -6 -23 0 Z') +
          line('M-34 -300 L22 -290', '#e9b84c', 4.4) +
          cap,
      },
      lock,
    ],
    crown: () => [
      {
        name: 'hair',
        on: 'head',
        svg:
          cap +
          gold('M-24 -280 L-28 -306 L-12 -294 L0 -316 L12 -294 L28 -304 L24 -278 Q0 -290 -24 -280 Z') +
          circle(0, -292, 4.6, { fill: '#c5523f' }),
      },
      lock,
    ],
    // Adds just a ribbon. The long hair itself comes from `hairBack`, which tests for this style.
    tail: () => [
      { name: 'hair', on: 'head', svg: cap + solid('M-40 -278 L-22 -266 L-30 -250 L-48 -260 Z', trim) },
      lock,
    ],
    // The right knot is smaller, 16 instead of 19, because it is on the far side of the turned
    // head.
    buns: () => [
      {
        name: 'hair',
        on: 'head',
        svg:
          knot(-30, -282, 19) + knot(46, -284, 16) + cap + line('M-44 -268 q12 10 24 0 M36 -272 q10 8 20 -2', trim, 6),
      },
      lock,
      {
        name: 'ornament',
        on: 'ornament',
        svg:
          line('M-36 -262 L-40 -236', trim, 3.4) +
          circle(-40, -232, 5, { fill: '#e9b84c', stroke: INK, strokeWidth: 2 }),
      },
    ],
    flower: () => {
      // One oval, 10 above the centre, is turned around (-30, -262) in steps of 72 degrees, so
      // five petals close the circle. The yellow centre below uses the same point, so both must
      // move together.
      const petals = [0, 72, 144, 216, 288]
        .map((turn) =>
          group(
            `rotate(${turn} -30 -262)`,
            oval(-30, -272, 6.4, 8, { fill: '#f7c6d0', stroke: INK, strokeWidth: 2.4 }),
          ),
        )
        .join('');
      return [
        { name: 'hair', on: 'head', svg: cap + petals + circle(-30, -262, 4.6, { fill: '#e9b84c' }) },
        lock,
        {
          name: 'ornament',
          on: 'ornament',
          svg:
            line('M-32 -254 L-38 -224', '#e9b84c', 3) +
            circle(-38, -222, 4.4, { fill: '#f7c6d0', stroke: INK, strokeWidth: 2 }),
        },
      ];
    },
    // The brim comes before the cone, whose lower edge overlaps it. The straw colours are fixed
    // and ignore `Looks`.
    hat: () => [
      {
        name: 'hair',
        on: 'head',
        svg:
          cap +
          solid('M-84 -246 Q0 -292 92 -246 Q50 -246 8 -244 Q-46 -244 -84 -246 Z', '#dcb36a') +
          solid(
            'M-62 -252 L2 -326 L70 -252 Q4 -276 -62 -252 Z',
            '#e6c27e',
            shade('M-62 -252 L2 -326 L-6 -262 Z') +
              line('M-34 -270 Q4 -290 42 -268 M-18 -290 Q4 -300 24 -288', '#b98a43', 2.6),
          ),
      },
      lock,
    ],
    helmet: () => [
      {
        name: 'hair',
        on: 'head',
        svg:
          cap +
          solid(
            'M-54 -226 C-62 -282 -26 -304 10 -304 C50 -304 72 -276 66 -228 L50 -238 Q8 -258 -38 -236 Z',
            robe,
            shine('M0 -300 h60 v30 h-60 Z', 0.2) + shade('M-70 -310 h34 v90 h-34 Z'),
          ) +
          gold('M-44 -238 Q8 -262 56 -240 L57 -230 Q8 -250 -44 -227 Z') +
          solid('M4 -302 C-10 -334 -40 -338 -56 -322 C-34 -320 -20 -312 -8 -298 Z', sash),
      },
      lock,
    ],
    // The horns come before the cap, so the hair covers their roots.
    horns: () => [
      {
        name: 'hair',
        on: 'head',
        svg:
          solid('M-30 -270 C-58 -286 -56 -316 -40 -326 C-38 -306 -28 -296 -10 -288 Z', '#f0e2c0') +
          solid('M36 -284 C56 -290 66 -306 62 -326 C46 -320 32 -308 22 -290 Z', '#f0e2c0') +
          cap,
      },
      lock,
    ],
    // The loose end of the band shares the joint `tail1` with the back hair.
    band: () => [
      {
        name: 'hair',
        on: 'head',
        svg: knot(-14, -292, 15) + cap + solid('M-50 -240 Q0 -272 62 -246 L62 -235 Q0 -259 -50 -228 Z', sash),
      },
      lock,
      {
        name: 'ornament',
        on: ['head', 'tail1'],
        svg: solid('M-46 -238 C-66 -232 -78 -214 -80 -196 L-66 -200 C-62 -212 -54 -222 -42 -228 Z', sash),
      },
    ],
    // Three dots instead of hair. The part is still called `hair`, so a part with this name exists
    // in every style.
    bald: () => [
      { name: 'hair', on: 'head', svg: [-8, 8, 24].map((x) => circle(x, -252, 2.4, { fill: '#a04838' })).join('') },
    ],
  };
  return styles[style]();
}

/** The hair behind the body. */
export function hairBack({ hair, style, woman }: Looks): Part[] {
  if (style === 'bald') return [];
  // A man has long hair only with `tail`, a woman with every style that has hair. The long shape
  // ends near y -116, the short one near -152.
  const long = woman || style === 'tail';
  const fall = long
    ? 'M-30 -264 C-76 -252 -78 -196 -74 -164 C-74 -146 -84 -130 -92 -120 C-66 -116 -44 -128 -36 -152 C-28 -176 -22 -196 -8 -206 Z'
    : 'M-28 -262 C-62 -250 -62 -206 -58 -182 C-58 -170 -64 -162 -70 -156 C-50 -152 -34 -162 -28 -180 C-22 -194 -16 -204 -4 -208 Z';
  return [
    {
      name: 'hairBack',
      on: ['head', 'tail1', 'tail2'],
      svg: solid(
        fall,
        darker(hair, 0.12),
        line('M-54 -236 C-62 -206 -58 -180 -62 -150', lighter(hair, 0.16), 5, { opacity: 0.6 }),
      ),
    },
  ];
}

export function torso({ robe, trim, sash, under, woman }: Looks): Part[] {
  // Half of the waist's width. The belt below is derived from it and is 3 to 4 wider on each side,
  // so with 25 it reaches from -28 to 28 at the top and covers the edge of the robe.
  const waist = woman ? 20 : 25;
  const body = `M-27 -152 Q0 -170 28 -152 C32 -128 ${waist + 1} -106 ${waist} -84 Q0 -74 ${-waist} -84 C${-waist - 1} -106 -31 -128 -27 -152 Z`;
  return [
    {
      name: 'torso',
      on: 'chest',
      svg:
        solid(
          body,
          robe,
          shade('M-40 -170 h24 C-22 -136 -18 -104 -10 -74 h-30 Z') +
            `<path d="M-17 -172 L9 -116 L32 -172 Z" fill="${under}"/>` +
            line('M-17 -168 L9 -116 L31 -164', trim, 7.5) +
            line('M9 -116 L-5 -86', trim, 7.5),
        ) +
        solid(
          `M${-waist - 3} -97 Q0 -86 ${waist + 3} -97 L${waist + 4} -82 Q0 -70 ${-waist - 4} -82 Z`,
          sash,
          shade('M-40 -100 h26 v40 h-26 Z'),
        ) +
        solid(round(8, -84, 6.5), '#e9b84c', '', 2.8),
    },
  ];
}

export function nearArm({ robe, trim, skin }: Looks): Part[] {
  // The hand comes first, so that the cuff covers the wrist.
  return [
    { name: 'nearHand', on: 'nearHand', svg: solid(round(-36, -83, 9.4, 9), skin, '', 3.2) },
    {
      name: 'nearSleeve',
      on: ['nearArm', 'nearFore', 'nearSleeve'],
      svg: solid(
        'M-35 -150 C-30 -163 -12 -162 -8 -149 C-8 -130 -14 -110 -19 -91 C-32 -84 -48 -80 -60 -84 C-51 -106 -40 -126 -35 -150 Z',
        robe,
        shade('M-70 -76 C-48 -96 -36 -126 -36 -164 L-26 -164 C-28 -124 -40 -92 -50 -74 Z') +
          line('M-62 -87 Q-42 -82 -18 -94', trim, 8.5),
      ),
    },
  ];
}

export function farArm({ robe, trim, skin }: Looks): Part[] {
  // The far arm is darker than the near one, and its hand slightly smaller, which gives depth.
  const dim = darker(robe, 0.16);
  return [
    { name: 'farHand', on: 'farHand', svg: solid(round(35, -83, 8.8, 8.6), darker(skin, 0.06), '', 3.2) },
    {
      name: 'farSleeve',
      on: ['farArm', 'farFore', 'farSleeve'],
      svg: solid(
        'M10 -150 C14 -162 29 -162 33 -150 C37 -126 42 -106 48 -90 C38 -82 24 -82 12 -88 C15 -108 11 -128 10 -150 Z',
        dim,
        line('M50 -94 Q30 -84 10 -92', darker(trim, 0.12), 8.5),
      ),
    },
  ];
}

export function cape({ sash }: Looks): Part[] {
  const cloth = darker(sash, 0.08);
  return [
    {
      name: 'cape',
      on: ['chest', 'cape1', 'cape2'],
      svg: solid(
        'M-20 -156 C-44 -136 -62 -86 -88 -40 C-66 -30 -44 -32 -28 -40 C-18 -70 -6 -112 6 -150 Z',
        cloth,
        shade('M6 -140 C-16 -110 -30 -70 -40 -30 L-20 -30 L10 -130 Z', 0.16),
      ),
    },
  ];
}

export function legs({ robe, trim, under, boots }: Looks): Part[] {
  // `x` is the middle of the leg and `dim` the amount of darkening. The leg ends at y -14 but the
  // boot starts at -30, so the boot hides the end of the leg.
  const leg = (name: 'near' | 'far', x: number, dim: number): Part[] => [
    {
      name: `${name}Leg`,
      on: [`${name}Leg`, `${name}Shin`],
      svg: solid(
        `M${x - 11} -80 h22 C${x + 11} -54 ${x + 9} -34 ${x + 8} -14 h-16 C${x - 9} -34 ${x - 11} -54 ${x - 11} -80 Z`,
        darker(under, dim),
      ),
    },
    {
      name: `${name}Boot`,
      on: `${name}Foot`,
      svg: solid(
        `M${x - 9} -30 Q${x} -26 ${x + 9} -30 L${x + 10} -14 C${x + 22} -12 ${x + 24} -4 ${x + 21} 0 H${x - 10} Q${x - 13} -14 ${x - 9} -30 Z`,
        darker(boots, dim),
        line(`M${x - 12} -3 H${x + 26}`, darker(boots, dim + 0.3), 5) +
          line(`M${x - 10} -26 Q${x} -22 ${x + 10} -26`, trim, 4),
      ),
    },
  ];
  // Far leg, near leg, then skirt: the skirt starts at y -92 and covers the upper ends of both
  // legs at -80.
  return [
    ...leg('far', 11, 0.16),
    ...leg('near', -10, 0),
    {
      name: 'skirt',
      on: ['hips', 'hemBack', 'hemFront'],
      svg: solid(
        'M-27 -92 Q0 -80 27 -92 C31 -72 38 -52 44 -36 C32 -30 22 -29 12 -31 L8 -58 L0 -28 C-16 -26 -32 -28 -46 -36 C-40 -52 -31 -72 -27 -92 Z',
        robe,
        shade('M-60 -100 h36 C-30 -74 -36 -48 -38 -20 h-30 Z') +
          line('M8 -84 L8 -58 L0 -26 M8 -58 L13 -28', trim, 6) +
          line('M-50 -38 Q-22 -28 2 -31 M11 -33 Q30 -30 48 -38', trim, 6.5),
      ),
    },
  ];
}
