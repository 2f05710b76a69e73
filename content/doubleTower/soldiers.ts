/*
 * Draws the small fighters of both sides in the poses that the battle shows. Helpers for body,
 * head, cap and weapon return SVG text, and the tables `ground` and `sky` combine them into one
 * drawing function per unit id. At the end `soldierPictures` runs these functions for both sides
 * and wraps the results as named pictures. All the helpers share one drawing space with its middle
 * at x = 48, so parts fit together without being moved.
 */
import { group, type Picture, picture } from '../art/draw';
import { darker, INK, lighter, line, round, shade, shine, solid } from '../rigs/ink';

/** Small fighters as flat pictures: seen from behind (`_b`, the player's, in gold) and from the front (`_f`, the opponent's, in blue). */

interface Side {
  /**
   * Becomes part of the picture name, as in `dt_soldier_101_b_move_1`.
   */
  letter: 'b' | 'f';
  cloth: string;
  trim: string;
  isAway: boolean;
}
const sides: Side[] = [
  { letter: 'b', cloth: '#e09a2f', trim: '#fff0b8', isAway: true },
  { letter: 'f', cloth: '#3d7fc4', trim: '#d4ecff', isAway: false },
];

/** Weapon angles in degrees: idle, raised, and after the blow. */
const MOMENTS = { move_1: 0, attk_1: -40, attk_2: 55 };

/**
 * One face for soldiers, beasts, the lantern and the flower. Its position is fixed around (48,
 * 50), so a new head has to leave room there.
 */
const eyes = line('M40 45 V50 M56 45 V50', INK, 4.4) + line('M44 56 Q48 59 52 56', INK, 2.6);
/**
 * From behind, the same oval takes the colour of hair and the face is left out.
 */
const head = (isAway: boolean, skin = '#fbdcbc'): string =>
  solid(round(48, 44, 22, 20), isAway ? '#4a3a34' : skin, shade('M54 20 H80 V70 H54 Z', 0.1), 3.4) +
  (isAway ? '' : eyes + shine('M34 32 h8 v5 h-8 Z', 0));

/**
 * `wide` is added on both sides. With the guard's 8 the shoulders run from 26 to 70 instead of 34
 * to 62, and the hem from 20 to 76. The legs come first, so the coat covers their upper ends.
 */
const body = ({ cloth, trim }: Side, wide = 0): string =>
  solid('M38 84 L36 96 H46 L47 86 Z M58 84 L60 96 H50 L49 86 Z', '#5b4137', '', 3) +
  solid(
    `M${34 - wide} 62 Q48 56 ${62 + wide} 62 L${68 + wide} 86 Q48 93 ${28 - wide} 86 Z`,
    cloth,
    shade('M52 50 H90 V100 H50 Z', 0.14) + line(`M${28 - wide} 80 Q48 87 ${68 + wide} 80`, trim, 5),
    3.4,
  );

/**
 * Seen from behind, the cap reaches down over the back of the head. From the front its rim curves
 * up in the middle and leaves the eyes free.
 */
const cap = (color: string, plume: string, isAway: boolean): string =>
  solid(
    isAway ? 'M25 44 C22 14 74 14 71 44 Q48 54 25 44 Z' : 'M25 38 C24 14 72 14 71 38 Q48 29 25 38 Z',
    color,
    shine('M30 14 H44 V40 H30 Z', 0.25),
    3.4,
  ) + solid('M48 19 C38 8 50 2 60 6 C56 9 53 13 51 20 Z', plume, '', 2.8);

/**
 * Weapons are drawn with the grip near the origin, the point around which `held` turns them. A
 * weapon drawn elsewhere would swing in a wide circle instead of turning in the hand.
 */
const blade =
  solid('M-4 2 L-5 -36 L0 -46 L5 -36 L4 2 Z', '#e8f0f4', shade('M0 -50 H9 V4 H0 Z', 0.16), 2.6) +
  line('M-10 3 H10', '#c9932e', 5) +
  line('M0 4 V14', '#7a4a2e', 5);
const bow =
  line('M-4 -32 C22 -18 22 18 -4 32', INK, 9) +
  line('M-4 -32 C22 -18 22 18 -4 32', '#b57a44', 5) +
  line('M-4 -30 V30', '#fff6e0', 2) +
  line('M-16 0 H20', '#6b4a32', 3);
const axe =
  line('M0 20 V-36', INK, 9) +
  line('M0 19 V-35', '#a9713f', 5) +
  solid('M0 -40 C18 -46 28 -34 26 -18 C18 -24 10 -22 0 -18 Z', '#dfe8ee', shine('M12 -44 h20 v12 h-20 Z', 0.4), 3);
/**
 * Unlike the weapons, the shield is placed in the drawing space itself and doesn't go through
 * `held`, so it stays still during a blow.
 */
const buckler = (color: string): string =>
  solid(round(27, 72, 15, 17), color, shine('M14 56 h12 v34 h-12 Z', 0.25), 3.4) +
  solid(round(27, 72, 5), '#fff0c0', '', 2.6);

/**
 * SVG applies the rotation first and then moves the weapon to the hand at (74, 72). The fist is in
 * the same group, after the weapon, so it lies over the grip and turns with it. Positive angles
 * turn clockwise: the sword tilts by 18 at rest, by -22 when raised and by 73 after the blow.
 */
const held = (thing: string, turn: number, x = 74, y = 72): string =>
  group(`translate(${x} ${y}) rotate(${turn})`, thing, solid(round(0, 6, 6), '#fbdcbc', '', 2.8));

type Draw = (side: Side, turn: number) => string;

/**
 * Within a drawing, later shapes cover earlier ones, which is why the guard's axe comes before his
 * body and his shield at the end. Units use `turn` in their own way: the archer tilts the bow by a
 * quarter of it, and the flower leans by a third. The catapult swings its arm around (48, 66) and
 * loses its stone once `turn` is above 0, so the stone is gone in `attk_2` while the separate
 * projectile flies.
 */
const ground: Record<number, Draw> = {
  // A swordsman
  101: (side, turn) =>
    body(side) + head(side.isAway) + cap(side.cloth, side.trim, side.isAway) + held(blade, 18 + turn),
  // An archer
  102: (side, turn) =>
    body(side) +
    head(side.isAway) +
    solid('M22 42 L48 12 L74 42 Q48 34 22 42 Z', '#e6cf96', shade('M48 8 H80 V46 H48 Z', 0.14), 3.4) +
    held(bow, turn / 4),
  // A guard, broad as a door
  103: (side, turn) =>
    held(axe, 14 + turn, 80, 70) +
    body(side, 8) +
    head(side.isAway) +
    cap(darker(side.cloth, 0.3), side.trim, side.isAway) +
    buckler(lighter(side.cloth, 0.15)),
  // A catapult on wheels
  104: ({ cloth, trim }, turn) =>
    group(
      `rotate(${turn} 48 66)`,
      line('M48 70 V22', INK, 13) + line('M48 70 V22', '#b57a44', 8),
      solid('M30 24 Q48 38 66 24 L62 12 H34 Z', cloth, '', 3.4),
      turn > 0 ? '' : solid(round(48, 14, 13), '#a8a296', shade('M48 0 h20 v30 h-20 Z', 0.16), 3.4),
    ) +
    solid('M18 62 H78 L82 84 H14 Z', '#a9713f', line('M14 73 H84', darker('#a9713f'), 3), 3.6) +
    solid('M18 60 H78 V68 H18 Z', trim, '', 3) +
    [24, 72]
      .map((x) => solid(round(x, 86, 11), '#7a5236', line(`M${x - 8} 86 H${x + 8} M${x} 78 V94`, '#e0b070', 3), 3.4))
      .join(''),
  // Called by heroes: a wolf
  501: ({ cloth, isAway }, turn) =>
    beast('#8d97a8', cloth, isAway, turn, 'M28 26 L30 4 L44 20 Z M68 26 L66 4 L52 20 Z'),
  // A vine with a bud
  502: ({ cloth, isAway }, turn) =>
    solid('M40 96 C30 76 58 70 46 50 L54 48 C70 70 48 78 60 96 Z', '#5f9e4a', '', 3.4) +
    solid(
      'M42 84 C18 86 14 68 16 62 C32 62 40 70 42 84 Z M58 80 C82 80 84 62 82 56 C66 58 58 66 58 80 Z',
      '#86bf5f',
      '',
      3,
    ) +
    group(
      `rotate(${turn / 3} 48 60)`,
      solid(
        'M22 36 C14 8 40 14 48 4 C56 14 82 8 74 36 C74 58 22 58 22 36 Z',
        '#e5719a',
        shade('M52 0 H90 V70 H52 Z', 0.12),
        3.4,
      ),
      isAway ? line('M48 8 V50 M34 18 V46 M62 18 V46', '#b94a74', 3) : eyes,
      line('M30 58 Q48 64 66 58', cloth, 6),
    ),
  // A tiger
  503: ({ cloth, isAway }, turn) =>
    beast(
      '#f0a23c',
      cloth,
      isAway,
      turn,
      'M26 28 Q24 10 40 18 Z M70 28 Q72 10 56 18 Z',
      line('M48 22 V32 M38 24 L41 32 M58 24 L55 32 M24 46 H32 M64 46 H72 M30 76 L40 78 M66 76 L56 78', '#5a3420', 4),
    ),
  // A stone copy of a soldier
  558: ({ cloth, isAway }, turn) =>
    solid(
      'M26 94 L22 62 L36 54 H62 L76 64 L70 94 Z',
      '#a5a79c',
      shade('M50 40 H90 V100 H50 Z', 0.14) + line('M30 76 L42 70 L46 84', '#7f8178', 3),
      3.6,
    ) +
    solid('M28 50 L26 28 L40 16 H60 L72 30 L68 52 Z', '#b9bbaf', shade('M52 10 H80 V56 H52 Z', 0.12), 3.6) +
    (isAway ? line('M36 30 L46 34 L42 44', '#7f8178', 3) : line('M38 36 H44 M54 36 H60', cloth, 6)) +
    held(solid('M-12 -6 L0 -14 L12 -6 L8 10 H-8 Z', '#a5a79c', '', 3.2), turn),
};

/**
 * The head alone shows the attack: it lifts by 5 when `turn` is -40 and drops by 8 after the blow.
 * The tail is drawn from behind only, and before the body, so that its root is covered. Ears go
 * under the head for the same reason, and `marks` go over it.
 */
function beast(fur: string, cloth: string, isAway: boolean, turn: number, ears: string, marks = ''): string {
  return (
    (isAway ? line('M48 74 C70 70 80 56 74 44', INK, 13) + line('M48 74 C70 70 80 56 74 44', fur, 8) : '') +
    solid(
      'M26 94 C20 70 30 60 48 60 C66 60 76 70 70 94 H58 L56 86 H40 L38 94 Z',
      darker(fur, 0.1),
      shade('M50 56 H90 V100 H50 Z', 0.12),
      3.4,
    ) +
    group(
      `translate(0 ${turn > 0 ? 8 : turn / 8})`,
      solid(ears, fur, '', 3.2),
      solid(round(48, 40, 26, 22), fur, shade('M54 10 H90 V70 H54 Z', 0.1), 3.4),
      marks,
      isAway ? '' : eyes + solid(round(48, 52, 6, 4), INK, '', 1),
      line('M28 60 Q48 68 68 60', cloth, 6),
    )
  );
}

/**
 * The outline mirrors itself around x = 48. A width of 42 puts the lower tips at x = 2 and x = 94,
 * so there is little room for more.
 */
const wings = (color: string, width: number): string =>
  solid(
    `M48 40 C${48 - width} 10 ${38 - width} 44 ${44 - width} 60 Q${60 - width} 46 48 56 Q${36 + width} 46 ${52 + width} 60 C${58 + width} 44 ${48 + width} 10 48 40 Z`,
    color,
    line(`M48 46 L${52 - width} 44 M48 46 L${44 + width} 44`, darker(color, 0.2), 3),
    3.4,
  );

/**
 * Flyers have a single pose and take no notice of `turn`. The man on the kite is halved and moved
 * by 24, which brings his middle back to 24 + 48 / 2 = 48. His cap swaps the two colours, or it
 * would vanish against wings of the same cloth.
 */
const sky: Record<number, Draw> = {
  // A man on a kite
  201: (side) =>
    wings(side.cloth, 42) +
    group('translate(24 34) scale(0.5)', body(side), head(side.isAway), cap(side.trim, side.cloth, side.isAway)),
  // A lantern with a spirit
  202: ({ cloth, trim, isAway }) =>
    solid('M34 74 L30 94 L40 84 L48 98 L56 84 L66 94 L62 74 Z', trim, '', 3) +
    solid(
      round(48, 46, 30, 32),
      cloth,
      line('M34 18 Q26 46 34 74 M62 18 Q70 46 62 74', darker(cloth, 0.2), 3) + shine('M26 26 h14 v18 h-14 Z', 0.3),
      3.6,
    ) +
    solid('M34 14 H62 V22 H34 Z M34 72 H62 V80 H34 Z', '#7a4a2e', '', 3) +
    (isAway ? '' : eyes),
  // A bird of paper
  504: ({ cloth }) =>
    solid('M48 8 L92 70 L56 60 L48 92 L40 60 L4 70 Z', '#fffaf0', shade('M48 0 H100 V100 H48 Z', 0.12), 3.4) +
    line('M48 10 V88', cloth, 4),
  // Looks the same from both sides; the two short strokes in the side's colour tell them apart.
  559: ({ cloth }) =>
    wings('#a5a79c', 40) +
    solid('M36 34 L48 22 L60 34 L58 62 L48 74 L38 62 Z', '#b9bbaf', '', 3.4) +
    line('M42 42 H46 M50 42 H54', cloth, 5),
};

/**
 * Moves the middle from 48 to 64, half of the picture's 128, and so leaves 16 on both sides for
 * swinging weapons.
 */
const shown = (content: string): string => group('translate(16 0)', content);

/**
 * Gives 28 pictures for a side: eight ground units in three moments and four flyers in one. A new
 * unit needs a drawing here under its id, since the rows that show units use `dt_soldier_` and the
 * id as their resource.
 */
export const soldierPictures: Picture[] = sides.flatMap((side) => [
  ...Object.entries(ground).flatMap(([id, draw]) =>
    Object.entries(MOMENTS).map(([moment, turn]) =>
      picture(`dt_soldier_${id}_${side.letter}_${moment}`, 128, 100, shown(draw(side, turn))),
    ),
  ),
  ...Object.entries(sky).map(([id, draw]) =>
    picture(`dt_soldier_${id}_${side.letter}_move_1`, 128, 100, shown(draw(side, 0))),
  ),
]);
