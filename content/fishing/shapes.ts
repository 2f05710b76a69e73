/*
 * Builds layered SVG drawings of water animals from four coat colours and a quality step. Six
 * kinds are mostly path data that `finned` turns into a drawing function, while shrimp, crab, eel
 * and turtle have functions of their own. Each function returns its layers in painting order, so
 * later entries cover the joints of earlier ones, and an empty string stands for a layer that the
 * step does not show. No state is kept between calls: the same coat and step give the same layers.
 * The exported list has its own order, which differs from the order of the definitions.
 */
import { path, stroke } from '../art/draw';
import { circle, cord, type Drawing, form, glint, group, oval, pen } from '../art/forms';
import { darker, INK, lighter, round, solid } from '../rigs/ink';

/** Colours of a fish: back, belly, fins and pattern. */
export type Coat = readonly [body: string, belly: string, fin: string, mark: string];
/** Draws a kind of fish on a field of 88 by 88. `step` is its quality, from 0 to 5. */
export type Shape = (coat: Coat, step: number) => Drawing;

/**
 * The pupil is shifted to the right because the animals face right. With the default radius of 4.6
 * it has radius 2.3 and is moved by 1.15, so it reaches 3.45 from the centre and stays inside the
 * white.
 */
const eye = (x: number, y: number, r = 4.6): string =>
  circle(x, y, r, { fill: '#fff', stroke: INK, strokeWidth: 2 }) + circle(x + r * 0.25, y, r * 0.5, { fill: INK });

/** Rows of scales, from the second quality on. */
const scales = (color: string): string =>
  [0, 1, 2, 3, 4, 5]
    .flatMap((column) =>
      [0, 1, 2, 3, 4, 5].map((row) => {
        // Odd rows move by half of the column width of 9, so that scales interlock. The last
        // column of an odd row starts at 14 + 45 + 4.5 = 63.5 and its arc bulges 4.5 further, to
        // 68, which ends the grid just before the eyes.
        const [x, y] = [14 + column * 9 + (row % 2) * 4.5, 16 + row * 9];
        return pen(`M${x} ${y} C${x + 6} ${y} ${x + 6} ${y + 9} ${x} ${y + 9}`, color, 1.8, 0.6);
      }),
    )
    .join('');

/** Positions of the pattern on the sides, from the third quality on. */
const SPOTS = [
  [30, 40, 6],
  [42, 32, 7],
  [52, 44, 5],
  [40, 52, 6],
  [24, 52, 5],
  [58, 30, 4],
];
/**
 * Each pattern is drawn in fixed coordinates of the field and knows nothing of the outline it
 * lands on. Moving one therefore changes it on every fish that lists it.
 */
export const patterns = {
  spots: (color: string) => SPOTS.map(([x, y, r]) => oval(x, y, r, r * 0.8, { fill: color })).join(''),
  stripes: (color: string) =>
    [22, 32, 42, 52].map((x) => stroke(`M${x} 12 C${x - 6} 34 ${x + 6} 50 ${x - 4} 76`, color, 5)).join(''),
  patches: (color: string) =>
    path('M44 8 C36 26 44 38 56 36 C64 34 66 20 64 8 Z M12 40 C22 34 34 44 32 56 C28 70 14 70 8 66 Z', { fill: color }),
  // Each line starts at `y + 6` and ends at `y`, so it climbs towards the head. All three stop at
  // x = 46, before the gills.
  waves: (color: string) =>
    [34, 45, 56]
      .map((y) =>
        stroke(`M10 ${y + 6} C18 ${y - 6} 24 ${y - 2} 26 ${y + 4} C34 ${y - 10} 44 ${y - 4} 46 ${y}`, color, 3.4),
      )
      .join(''),
  // Four tips lie at distance `r` and four inner corners at 2 by 2 from the centre. For the spot
  // of radius 7 this gives a narrow star. At radius 4 the inner corners fall exactly on the
  // straight edges, so the smallest spot becomes a plain diamond, and a radius below 4 would bulge
  // outwards.
  stars: (color: string) =>
    SPOTS.map(([x, y, r]) =>
      path(
        `M${x} ${y - r} L${x + 2} ${y - 2} L${x + r} ${y} L${x + 2} ${y + 2} L${x} ${y + r} L${x - 2} ${y + 2} L${x - r} ${y} L${x - 2} ${y - 2} Z`,
        { fill: color },
      ),
    ).join(''),
};
/**
 * Derived from the table, so a new pattern can be named in an outline at once, and a misspelt name
 * fails to compile.
 */
type Pattern = keyof typeof patterns;

interface Outline {
  body: string;
  /**
   * Reaches a little below the lower edge of the body, so that no strip of body colour remains
   * underneath.
   */
  belly: string;
  tail: string;
  back: string;
  under: string;
  side: string;
  gill: string;
  /**
   * Spread into the arguments of `eye`. Without a third number the default radius there applies.
   */
  eye: readonly [x: number, y: number, r?: number];
  mouth: string;
  /** Pattern by quality, from the third on. */
  patterns: readonly [Pattern, Pattern, Pattern, Pattern];
  /** Additional drawings in front of and behind the body. */
  more?(coat: Coat, step: number): string;
  /**
   * Comes first in the layers, so everything else covers it, whereas `more` comes last and lies
   * even over the eye.
   */
  behind?(coat: Coat, step: number): string;
}

/**
 * Takes the outline once and returns the function that draws it for a given coat and step. Step 0
 * is plain, 1 adds scales, 2 shows a pattern without scales, and 3 to 5 show both. The pattern
 * index is `step - 2`, so step 5 takes the fourth entry. The step must be a whole number no higher
 * than 5, or the lookup finds no pattern and the call throws.
 */
const finned =
  (o: Outline): Shape =>
  ([body, belly, fin, mark], step) => {
    const coat: Coat = [body, belly, fin, mark];
    const rays = (d: string): string => form(d, fin, '', '');
    // Tail, back and lower fins come before the body, which hides their roots. The side fin comes
    // after it because it lies on the flank.
    return [
      o.behind?.(coat, step) ?? '',
      rays(o.tail),
      rays(o.back),
      rays(o.under),
      solid(
        o.body,
        body,
        path(o.belly, { fill: belly }) +
          (step === 1 || step > 2 ? scales(darker(body, 0.35)) : '') +
          (step > 1 ? patterns[o.patterns[step - 2]](mark) : ''),
        3,
      ),
      pen(o.gill, darker(body, 0.4), 2.4),
      form(o.side, fin),
      pen(o.mouth, INK, 2.4),
      eye(...o.eye),
      o.more?.(coat, step) ?? '',
    ];
  };

/**
 * Removes the closing command so that the highlight follows the open edge only. The match needs a
 * space before the final Z, so keep that space in paths passed here.
 */
const wing = (d: string, color: string): string => form(d, color) + glint(d.replace(/ Z$/, ''), 0.1);

const crucian = finned({
  tail: 'M21 45 C15 33 9 26 3 22 C8 37 8 52 3 68 C10 63 17 56 21 45 Z',
  back: 'M26 29 C28 11 50 5 63 23 C52 25 38 28 26 29 Z',
  under: 'M36 64 C38 80 50 80 53 66 Z',
  body: 'M14 45 C26 19 60 15 83 44 C60 75 28 72 14 45 Z',
  belly: 'M14 50 C34 60 62 58 83 44 C72 76 24 78 14 50 Z',
  side: 'M49 50 C43 61 35 63 31 59 C33 51 41 46 49 50 Z',
  gill: 'M60 29 C54 38 54 50 60 60',
  eye: [69, 40],
  mouth: 'M82 45 L76 48',
  patterns: ['waves', 'spots', 'waves', 'stars'],
});

const carp = finned({
  tail: 'M20 61 C8 52 1 58 3 76 C9 71 13 74 19 84 C27 77 27 68 20 61 Z',
  back: 'M27 38 C29 18 47 6 63 17 C52 21 38 28 27 38 Z',
  under: 'M42 63 C46 78 58 76 60 54 Z',
  body: 'M14 62 C18 34 46 12 81 26 C78 54 44 74 14 62 Z',
  belly: 'M14 64 C40 62 64 50 81 27 C82 60 40 82 14 64 Z',
  side: 'M56 46 C54 58 46 64 40 60 C42 50 48 44 56 46 Z',
  gill: 'M62 21 C56 30 57 42 65 49',
  eye: [71, 29],
  mouth: 'M81 30 L75 35',
  patterns: ['patches', 'waves', 'patches', 'waves'],
  // The two short barbels take the fin colour at every step. The long whiskers have a fixed colour
  // that does not depend on the coat.
  more: ([, , fin], step) =>
    pen('M80 32 C87 36 87 44 82 48 M78 35 C82 42 79 48 75 50', fin, 2.6) +
    // The best quality has the whiskers of a dragon.
    (step === 5 ? cord('M66 20 C62 12 66 6 72 3 M73 20 C73 12 78 8 84 8', '#ffe08a', 3) : ''),
});

const perch = finned({
  tail: 'M20 47 C14 38 8 34 3 33 C6 43 6 53 4 64 C11 62 17 56 20 47 Z',
  back: 'M23 38 L24 19 L32 28 L35 10 L43 23 L49 6 L54 22 L63 13 L66 31 Z',
  under: 'M38 62 L41 77 L48 68 L54 76 L58 61 Z',
  body: 'M14 47 C26 27 50 20 64 27 C75 31 83 40 85 49 C74 68 32 72 14 47 Z',
  belly: 'M14 50 C36 60 62 60 85 49 C74 74 32 76 14 50 Z',
  side: 'M50 50 L36 47 L40 54 L33 58 L44 61 Z',
  gill: 'M62 32 C55 40 55 52 62 61',
  eye: [70, 39],
  mouth: 'M85 49 C80 53 74 54 69 52',
  patterns: ['stripes', 'spots', 'stripes', 'waves'],
});

const dart = finned({
  tail: 'M17 63 L2 55 C7 65 5 73 9 86 C14 78 20 73 21 66 Z',
  back: 'M38 38 C36 24 44 18 54 18 L56 29 Z',
  under: 'M40 58 C44 68 52 68 56 50 Z',
  body: 'M13 66 C26 42 56 18 86 17 C78 42 44 66 13 66 Z',
  belly: 'M13 68 C42 60 68 42 86 18 C82 50 44 76 13 68 Z',
  side: 'M56 42 C50 50 44 52 40 50 C43 44 49 40 56 42 Z',
  gill: 'M66 22 C61 29 62 35 67 39',
  eye: [73, 26, 4],
  mouth: 'M85 20 L79 24',
  patterns: ['waves', 'stripes', 'stars', 'waves'],
  // The far wing keeps both roots on the back while its tip moves out with the step: from 24, 10
  // at step 2 to 15, 4 at step 5.
  behind: ([, , fin], step) =>
    step > 1
      ? wing(
          `M50 34 C${40 - step * 3} 22 ${34 - step * 4} 12 ${30 - step * 3} ${14 - step * 2} C42 0 62 8 64 26 Z`,
          lighter(fin, 0.35),
        )
      : '',
  // The near wing appears one step later than the far one, and its tip moves down from 66, 74 at
  // step 3 to 70, 78 at step 5.
  more: ([, , fin], step) =>
    step > 2
      ? wing(`M54 46 C62 56 ${64 + step} 68 ${60 + step * 2} ${68 + step * 2} C50 74 42 62 44 50 Z`, lighter(fin, 0.2))
      : '',
});

const catfish = finned({
  tail: 'M14 43 C9 32 6 28 2 26 C3 40 3 50 2 64 C9 59 13 53 14 43 Z',
  back: 'M36 30 C36 16 46 13 52 15 L54 27 Z',
  under: 'M28 55 C32 68 44 70 48 60 Z',
  body: 'M8 42 C26 35 42 22 62 24 C80 26 88 40 84 53 C76 69 44 66 8 47 Z',
  belly: 'M8 48 C34 54 60 60 85 50 C78 76 40 72 8 48 Z',
  side: 'M54 56 C50 68 42 70 37 66 C39 58 46 53 54 56 Z',
  gill: 'M57 31 C51 40 52 52 59 60',
  eye: [69, 35, 3.8],
  mouth: 'M85 50 C79 56 71 56 66 52',
  patterns: ['stripes', 'patches', 'stars', 'waves'],
  more: ([, , fin], step) =>
    cord('M80 44 C86 34 82 24 74 20 M81 56 C86 64 84 74 76 78', fin, 2.4) +
    (step > 0 ? cord('M73 59 C73 68 68 76 60 79', fin, 2.4) : ''),
});

const sturgeon = finned({
  tail: 'M16 52 L2 22 C14 29 23 38 25 46 L24 56 C17 60 11 64 5 72 C5 63 9 57 16 52 Z',
  back: 'M22 42 C22 30 30 26 37 28 L38 38 Z',
  under: 'M32 58 C34 70 44 72 48 60 Z',
  body: 'M10 52 C26 36 48 28 66 35 L87 41 C79 51 68 55 56 59 C38 65 20 61 10 52 Z',
  belly: 'M10 54 C34 58 62 54 87 42 C80 58 60 60 50 64 C36 68 18 64 10 54 Z',
  side: 'M57 54 C51 66 43 67 39 63 C42 56 49 51 57 54 Z',
  gill: 'M61 36 C56 42 57 49 62 54',
  eye: [68, 41, 3.8],
  mouth: 'M78 49 L71 52',
  patterns: ['waves', 'stripes', 'stars', 'stars'],
  // Back plates are 9 wide and 9 apart, so they touch. Each sits 1.8 higher than the one before to
  // follow the rising back, and they grow from 7 high at step 0 to 12 at step 5.
  more: ([, , fin, mark], step) =>
    [24, 33, 42, 51, 60]
      .map((x, i) => form(`M${x} ${42 - i * 1.8} l4.5 ${-7 - step} l4.5 ${7 + step} l-4.5 5 Z`, step > 2 ? mark : fin))
      .join('') + pen('M76 50 L74 58 M81 47 L81 55', fin, 2.2),
});

/** Rings of a shell that get smaller towards the tail. */
const shrimp: Shape = ([body, belly, fin, mark], step) => {
  // Centre and radius of each ring, from tail to head. The order matters: each larger ring is
  // painted over the smaller one behind it. From step 2 on, the second and fourth take the pattern
  // colour.
  const rings = [
    [25, 66, 8],
    [20, 54, 10],
    [22, 41, 12],
    [31, 30, 14],
    [44, 25, 16],
  ];
  const feelers =
    step > 3
      ? 'M70 26 C84 18 86 6 76 3 M72 30 C90 34 88 52 78 58'
      : 'M70 24 C80 18 84 12 84 5 M72 30 C82 32 86 40 85 48';
  // Feelers, legs and tail go under the rings, and the head goes over them to hide where the last
  // ring ends.
  return [
    cord(feelers, fin, step > 3 ? 3 : 2),
    pen('M36 44 L42 56 M45 44 L52 57 M54 42 L62 54 M30 50 L34 62', darker(fin), 3.2),
    form('M28 68 C18 70 10 78 10 85 C18 82 22 84 27 86 C34 84 40 86 44 82 C42 74 36 70 28 68 Z', fin),
    ...rings.map(([x, y, r], i) =>
      solid(
        round(x, y, r),
        i % 2 && step > 1 ? mark : body,
        oval(x + r * 0.5, y + r * 0.4, r * 0.8, r * 0.8, { fill: belly, opacity: 0.7 }),
        3,
      ),
    ),
    form(
      'M42 12 C60 6 76 14 84 30 C74 42 54 46 42 40 C50 30 50 22 42 12 Z',
      body,
      'M46 40 C60 42 74 38 84 30 C74 48 54 48 46 40 Z',
      'M52 14 C60 11 70 16 74 21 C66 18 58 18 52 14 Z',
    ),
    step > 2 ? form('M70 41 C80 46 84 54 82 64 C78 60 74 62 71 66 C66 58 64 50 70 41 Z', mark) : '',
    eye(69, 25, 4.2),
  ];
};

const crab: Shape = ([body, belly, fin, mark], step) => {
  // Runs from 0.9 at step 0 to 1 at step 5. Only the pincers are scaled, not the arms.
  const size = 0.9 + step * 0.02;
  // `side` is 1 or -1. The shift to x = 44 is outside the mirroring, so both claws are reflected
  // about the middle of the shell: the pincers sit at x = 73 and x = 15.
  const claw = (side: number): string =>
    group(
      `translate(44 44) scale(${side} 1)`,
      cord('M22 -2 C32 -6 36 -14 32 -20', fin, 5),
      group(
        `translate(29 -24) scale(${size})`,
        form(
          'M-4 8 C-16 0 -14 -18 -2 -20 C-4 -12 0 -8 3 -6 C4 -12 8 -16 12 -16 C16 -4 8 10 -4 8 Z',
          step > 2 ? mark : body,
        ),
      ),
    );
  const legs = (side: number): string =>
    group(
      `translate(44 52) scale(${side} 1)`,
      cord('M20 0 L35 -2 L39 8 M19 8 L32 10 L34 20 M14 14 L24 20 L23 29', fin, 3.4),
    );
  // The shell follows the limbs and eye stalks to cover their inner ends. The eyes come after it,
  // on top of the stalks.
  return [
    legs(1),
    legs(-1),
    claw(1),
    claw(-1),
    cord('M37 38 V28 M51 38 V28', fin, 2.4),
    solid(
      'M44 32 C62 31 74 42 71 54 C67 68 56 71 44 71 C32 71 21 68 17 54 C14 42 26 31 44 32 Z',
      body,
      oval(44, 72, 26, 13, { fill: belly, opacity: 0.85 }) +
        (step > 0 ? pen('M30 44 C36 50 34 58 28 60 M58 44 C52 50 54 58 60 60', darker(body, 0.35), 3) : '') +
        (step > 1 ? path('M44 38 L52 47 L44 58 L36 47 Z', { fill: mark }) : '') +
        (step > 3 ? circle(27, 46, 4, { fill: mark }) + circle(61, 46, 4, { fill: mark }) : ''),
      3,
    ),
    eye(37, 27, 4),
    eye(51, 27, 4),
    pen('M38 65 C42 68 46 68 50 65', INK, 2.2),
  ];
};

const eel: Shape = ([body, belly, fin, mark], step) => {
  // Centre line shared by fin, body, belly and bands. Changing it moves all of them together, but
  // the head is drawn separately and must still cover its end at 64, 24.
  const way = 'M8 62 C18 84 42 78 40 56 C38 34 46 18 64 24';
  const wide = 12 + step * 0.8;
  // Being 3 narrower than the body, the bands leave 1.5 of its colour on each side. Flat ends are
  // needed: at step 4 the stroke is 12.2 wide, so round ends would fill the gaps of 7.
  const bands = stroke(way, mark, wide - 3, { strokeDasharray: step > 3 ? '5 7' : '4 13', strokeLinecap: 'butt' });
  // The fin is two wider strokes under the body. The dark one exceeds the coloured one by 6, which
  // leaves an outline of 3 on each side.
  return [
    // A fin along the whole back.
    step > 2 ? stroke(way, INK, wide + 15) + stroke(way, fin, wide + 9) : '',
    cord(way, body, wide),
    stroke(way, belly, wide * 0.3, { opacity: 0.8, transform: 'translate(2 3)' }),
    step > 0 ? bands : '',
    form(
      'M54 14 C70 10 86 22 84 32 C80 40 62 40 52 34 C50 26 50 20 54 14 Z',
      body,
      'M54 32 C66 36 78 34 84 30 C82 42 62 42 54 32 Z',
      '',
    ),
    form('M52 32 C48 42 52 48 58 48 C62 42 60 36 58 34 Z', fin),
    eye(70, 23, 4.2),
    pen('M84 32 C79 34 75 34 71 33', INK, 2.3),
    step === 5 ? cord('M64 14 C60 8 62 4 68 1 M71 14 C72 8 77 5 82 6', '#fff0a8', 2.8) : '',
  ];
};

/**
 * The stele and limbs come before the shell, which covers their lower or inner parts. The green
 * growth at the tail belongs to step 2 alone, unlike the shell details, which stay once their step
 * is reached.
 */
const turtle: Shape = ([body, belly, fin, mark], step) => [
  step === 5
    ? // A stele that it has carried since the world began.
      form('M30 2 H52 C55 2 56 4 56 7 V40 H26 V7 C26 4 27 2 30 2 Z', '#b9c4c4', 'M46 2 H56 V40 H46 Z', '') +
      pen('M34 11 V31 M41 11 V31 M48 11 V31', '#5d6d70', 2.6)
    : '',
  step === 2 ? form('M14 48 C2 52 2 66 8 74 C12 68 14 70 16 76 C20 68 22 60 22 54 Z', '#5aa45a') : '',
  form('M16 58 L5 66 L18 66 Z', fin),
  form('M24 62 C18 70 18 80 26 80 C33 80 35 72 36 66 Z', fin),
  form('M54 64 C54 74 58 80 65 79 C71 76 68 68 66 62 Z', fin),
  form(
    'M64 52 C66 38 72 31 79 33 C87 36 87 46 82 50 C76 53 74 60 68 62 Z',
    fin,
    '',
    'M74 36 C78 35 82 37 83 40 C79 39 76 39 74 36 Z',
  ),
  solid(
    'M10 60 C12 34 28 24 43 24 C58 24 70 38 71 60 C56 68 26 68 10 60 Z',
    body,
    path('M6 56 C28 66 54 66 74 56 V74 H6 Z', { fill: belly }) +
      (step > 0
        ? pen(
            'M42 24 L34 38 L44 52 L58 48 L58 33 L42 24 M34 38 L20 42 L14 56 M20 42 L26 28 M44 52 L42 62 M58 48 L66 56',
            darker(body, 0.4),
            2.6,
          )
        : '') +
      (step > 1
        ? path('M36 39 L44 49 L55 46 L55 35 L43 29 Z M22 44 L33 42 L41 53 L39 60 L18 56 Z', { fill: mark })
        : '') +
      (step > 3 ? circle(46, 40, 5, { fill: '#fff', opacity: 0.8 }) : ''),
    3,
  ),
  glint('M22 38 C26 32 32 29 38 28'),
  eye(79, 40, 3.4),
];

/** The ten kinds, in the order of their places. */
export const shapes: readonly Shape[] = [crucian, carp, perch, dart, shrimp, crab, eel, catfish, turtle, sturgeon];
