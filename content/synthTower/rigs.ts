/*
 * Draws the defenders, monsters, bullets and effects of the tower game and gives them their
 * movements. Each figure is a list of named SVG pieces plus actions, functions that turn a time or
 * a phase into a pose for those names. Defenders come from the records in kinds, which defender
 * animates and portrait joins into a still picture; monsters share a single hop. Standing figures
 * have their feet near 0, 0 with negative y upwards. The exported record holds functions, so a
 * figure is built only when its entry is called.
 */
import { box, circle, oval, path, stroke } from '../art/draw';
import { eachOf, effect, many, once, out, type Piece, pop, round, sized } from '../rigs/effects/kit';
import type { Figure } from '../rigs/figure';
import { darker, round as disc, INK, lighter, line, shade, shine, solid } from '../rigs/ink';

/**
 * Levels run from 0 to 4. The tones and the colour lists of the pot and the lamp have five entries
 * each, so a higher count needs more colours there too.
 */
const LEVELS = 5;
/**
 * The frame shared by the figures here, with most of its room above the ground line. The const
 * assertion keeps it a tuple of four instead of a plain number array.
 */
const PAPER = { paper: [-70, -130, 140, 150] as const };

/** Colours of the five levels, on the stone below a defender. */
const tones = ['#8fb98a', '#6fa6d6', '#a987d4', '#efb93f', '#e2694f'];

/** The stone that shows the level, by its colour and by a star for each merge. */
const stone = (level: number): string => {
  // Level 0 gives an empty array and so a bare stone.
  const stars = Array.from({ length: level }, (_, i) => {
    // Centres the row whatever its length: level 2 puts stars at -7.5 and 7.5, level 3 at -15, 0
    // and 15. A star is about 15 wide, so neighbours just touch, and even four fit on the stone.
    const x = (i - (level - 1) / 2) * 15;
    // Only the first point is absolute; the remaining steps are relative, so x alone moves the
    // whole star.
    return `<path d="M${x} -7 l2.4 4.6 5.2 .8 -3.7 3.6 .9 5.2 -4.8 -2.5 -4.8 2.5 .9 -5.2 -3.7 -3.6 5.2 -.8 Z" fill="#fff6d0" stroke="${INK}" stroke-width="1.6" stroke-linejoin="round"/>`;
  });
  return (
    oval(0, 3, 40, 12, { fill: '#2a1c3a', opacity: 0.28 }) +
    solid(
      'M-37 -10 C-37 -21 37 -21 37 -10 V-1 C37 12 -37 12 -37 -1 Z',
      tones[level],
      shade('M4 -30 H50 V20 H-4 Z', 0.14),
      2.8,
    ) +
    path('M-33 -10 C-30 -18 30 -18 33 -10 C30 -3 -30 -3 -33 -10 Z', { fill: lighter(tones[level], 0.45) }) +
    stars.join('')
  );
};

/**
 * The head reaches lower than the top of the robe, so it has to be drawn after the robe to hide
 * the collar. The angry version swaps the smile for slanted brows and a flat mouth in one path.
 */
const face = (skin: string, angry = false): string =>
  solid(disc(0, -56, 22, 20), skin, shade('M8 -80 H40 V-30 H4 Q18 -50 8 -80 Z', 0.1), 3) +
  oval(-8, -54, 3.2, 4.6, { fill: INK }) +
  oval(9, -54, 3.2, 4.6, { fill: INK }) +
  circle(-7, -56, 1.3, { fill: '#fff' }) +
  circle(10, -56, 1.3, { fill: '#fff' }) +
  oval(-14, -47, 3.8, 2.2, { fill: '#f08a7a', opacity: 0.6 }) +
  oval(15, -47, 3.8, 2.2, { fill: '#f08a7a', opacity: 0.6 }) +
  line(angry ? 'M-13 -63 L-4 -60 M14 -63 L5 -60 M-3 -44 H4' : 'M-2 -45 Q1 -42 4 -45', INK, 2.4);

/**
 * The sash travels with the shading as the inner detail of the shape. The hem ends around y = -7,
 * on the pale top of the stone.
 */
const robe = (color: string, sash: string): string =>
  solid(
    'M-13 -40 H13 L23 -11 Q0 -3 -23 -11 Z',
    color,
    shade('M4 -44 H30 V0 H2 Z', 0.16) + line('M-22 -21 Q0 -15 22 -21', sash, 5),
    3,
  );

/**
 * What sets one kind of defender apart. Both drawing methods receive the level, so colours and
 * ornaments can change with it, and a kind without an arm is animated by its body alone.
 */
interface Looks {
  body(level: number): string;
  /** Moves when the defender attacks. */
  arm?(level: number): string;
  /**
   * Where the arm's own origin goes, measured from the feet with the figure looking right. The
   * mirroring for looksLeft happens in defender, so x is given unmirrored. Left out, it counts as
   * 0, 0.
   */
  at?: readonly [x: number, y: number];
  /** Figures look to the right, except for those that the game turns towards their target. */
  looksLeft?: boolean;
}

/**
 * Levels 0 and 1 get an empty string, which adds nothing to the body. From level 2 on, the gem has
 * the colour of the stone.
 */
const gem = (level: number, x: number, y: number): string =>
  level < 2 ? '' : circle(x, y, 4.4, { fill: tones[level], stroke: INK, strokeWidth: 2 });

/**
 * Each key becomes part of a rig name and is also what portrait looks up, so renaming a kind
 * affects both. Within a drawing the order of the strings is the order of the layers.
 */
const kinds: Record<string, Looks> = {
  archer: {
    body: (level) =>
      robe('#5e9e5a', '#f1d38a') +
      face('#ffe3c8') +
      solid('M-23 -58 C-25 -84 25 -86 24 -57 C16 -70 4 -71 -6 -68 C-12 -66 -20 -64 -23 -58 Z', '#6b4a32', '', 3) +
      line('M-22 -64 Q0 -74 23 -63', '#d9583c', 5) +
      gem(level, 0, -70),
    // The bow is stroked in ink and then thinner in colour, which leaves a dark edge. Levels 3 and
    // 4 make it thicker and golden. The string is bent back to x = -7, where a nocked arrow would
    // pull it.
    arm: (level) =>
      line('M0 -26 C26 -20 26 22 0 28', INK, level > 2 ? 10 : 8) +
      line('M0 -26 C26 -20 26 22 0 28', level > 2 ? '#f0c04a' : '#a9713f', level > 2 ? 6 : 4.4) +
      line('M0 -26 L-7 1 L0 28', '#fff8e6', 2) +
      line('M-10 1 H22', '#6b4a32', 3) +
      path('M30 1 L19 -5 V7 Z', { fill: '#d5e2e8', stroke: INK, strokeWidth: 2 }),
    at: [20, -34],
  },
  sword: {
    // The cape comes first so that the robe and head cover its inner edge.
    body: (level) =>
      solid('M-18 -42 C-40 -30 -38 -14 -30 -6 L-8 -30 Z', '#d9583c', '', 3) +
      robe('#4d84bd', '#ffffff') +
      face('#ffe3c8') +
      solid('M-22 -56 C-26 -82 24 -86 23 -57 C14 -68 10 -66 4 -73 C-4 -66 -14 -66 -22 -56 Z', '#2f3a4e', '', 3) +
      solid(disc(0, -83, 8, 7), '#2f3a4e', '', 3) +
      line('M-10 -78 H10', '#f0c04a', 4) +
      gem(level, 0, -78),
    // The origin lies just under the guard, with the blade rising to -56 and the grip ending at
    // 10, so a turn swings the tip widely and the hand hardly at all.
    arm: (level) =>
      solid(
        'M-4 -4 L-6 -46 L0 -56 L6 -46 L4 -4 Z',
        level > 2 ? '#ffe08a' : '#dfeaf0',
        shade('M0 -60 H10 V0 H0 Z', 0.18),
        2.6,
      ) +
      line('M-11 -3 H11', '#c9932e', 5.5) +
      line('M0 0 V10', '#7a4a2e', 5),
    at: [24, -26],
  },
  thunder: {
    body: (level) =>
      robe('#7a5aa8', '#ffd86b') +
      face('#cfe0c9', true) +
      solid('M-23 -57 C-28 -86 28 -86 24 -57 L16 -66 L8 -60 L0 -68 L-8 -60 L-16 -66 Z', '#d86f3a', '', 3) +
      solid('M-15 -74 L-20 -92 L-6 -80 Z M15 -74 L20 -92 L6 -80 Z', '#fff0c9', '', 2.6) +
      gem(level, 0, -74),
    // The handle extends to both sides of the origin, which puts the grip rather than the hammer's
    // head at the point set by `at`.
    arm: (level) =>
      line('M0 12 V-18', '#7a4a2e', 6) +
      solid('M-15 -34 H15 V-16 H-15 Z', level > 2 ? '#f0c04a' : '#98a6b5', shade('M3 -40 H20 V-10 H3 Z', 0.2), 3) +
      path('M2 -34 L-5 -24 H1 L-3 -15 L7 -27 H1 Z', { fill: '#fff3a0' }),
    at: [25, -28],
    looksLeft: true,
  },
  pot: {
    body: (level) => {
      // Level 0 is falsy and leaves the pot empty. Otherwise there are level + 2 coins, 10 pixels
      // apart around the middle, every second one 7 pixels higher: level 1 puts them at -10, 0 and
      // 10, level 4 spreads six from -25 to 25.
      const coins = level
        ? Array.from(
            { length: 2 + level },
            (_, i) =>
              solid(disc((i - (1 + level) / 2) * 10, -62 - (i % 2) * 7, 9), '#f6cf4a', '', 2.4) +
              box((i - (1 + level) / 2) * 10 - 2.5, -64.5 - (i % 2) * 7, 5, 5, 1, { fill: '#a2701d' }),
          ).join('')
        : '';
      // The coins go first so that the pot's rim hides their lower parts and they seem to lie
      // inside. The mouth is flat for the empty pot and smiles once there are coins.
      return (
        coins +
        solid(
          'M-22 -58 H22 L18 -50 C38 -44 36 -14 20 -8 H-20 C-36 -14 -38 -44 -18 -50 Z',
          ['#b98a5e', '#c98a4a', '#5fa7a0', '#d9a93c', '#d9583c'][level],
          shade('M6 -64 H40 V0 H2 C20 -20 18 -40 6 -50 Z', 0.16) +
            shine('M-24 -40 Q-18 -46 -14 -45 L-18 -24 Q-26 -26 -24 -40 Z', 0.4),
          3,
        ) +
        oval(-8, -32, 3, 4.4, { fill: INK }) +
        oval(8, -32, 3, 4.4, { fill: INK }) +
        line(level ? 'M-5 -23 Q0 -18 5 -23' : 'M-4 -22 H4', INK, 2.4)
      );
    },
  },
  lamp: {
    // The flame's tip climbs by 2 pixels a level, from -60 to -68, while its base stays put. The
    // same expression ends the path, so the outline closes at the tip. The bars follow the flame,
    // which places it behind them.
    body: (level) =>
      line('M0 -82 V-92', INK, 5) +
      solid('M-24 -66 Q0 -90 24 -66 Z', '#3d7f9c', '', 3) +
      solid('M-19 -66 H19 L23 -22 H-23 Z', '#d9f4fb', shade('M6 -70 H30 V-16 H4 Z', 0.1), 3) +
      solid(
        `M0 ${-60 - 2 * level} C14 -46 14 -30 0 -27 C-14 -30 -14 -46 0 ${-60 - 2 * level} Z`,
        ['#8fd3ea', '#6fc0ea', '#9aa8f0', '#b6f0e0', '#f3fbff'][level],
        shine('M-3 -44 Q3 -38 0 -30 Q-8 -34 -3 -44 Z', 0.6),
        2.4,
      ) +
      line('M-22 -22 H22 M-7 -66 L-8 -22 M7 -66 L8 -22', '#3d7f9c', 3.4) +
      solid('M-25 -24 H25 L20 -12 H-20 Z', '#3d7f9c', '', 3),
  },
};

/** A defender as a still picture, standing at 0, 0. */
export function portrait(kind: string, level: number): string {
  // A kind that is missing from the record throws here, as undefined cannot be destructured.
  const { body, arm, at = [0, 0] } = kinds[kind];
  // Uses the same layers as the animated figure but ignores looksLeft, so the thunder defender
  // also appears as drawn, unmirrored.
  return stone(level) + body(level) + (arm ? `<g transform="translate(${at[0]} ${at[1]})">${arm(level)}</g>` : '');
}

/**
 * Splits the looks into pieces that can move separately. The names given to the pieces are the
 * keys that the poses use, so the two must match.
 */
const defender = ({ body, arm, at = [0, 0], looksLeft }: Looks, level: number): Figure => {
  // One sign mirrors everything at once: the drawings through a negative scale, the arm's place
  // and its turns through multiplication. The thunder arm at 25 thus moves to -25.
  const side = looksLeft ? -1 : 1;
  const pieces: Piece[] = [
    { name: 'stone', svg: stone(level), steady: true },
    { name: 'body', svg: `<g transform="scale(${side} 1)">${body(level)}</g>`, steady: true },
  ];
  // The mirrored anchor is given twice, as the piece's x and y and again inside its svg, so the
  // two have to change together.
  if (arm)
    pieces.push({
      name: 'arm',
      x: side * at[0],
      y: at[1],
      svg: `<g transform="translate(${side * at[0]} ${at[1]}) scale(${side} 1)">${arm(level)}</g>`,
      steady: true,
    });
  // The sine has the same value at phase 0 and 1, so the loop joins without a jump. At a quarter
  // of the way breath is 1: the body is 1.025 high and 0.985 wide, and the arm has risen by 1.4.
  const rest = (turn: number) => {
    const breath = Math.sin(turn * 2 * Math.PI);
    // Without an arm the spread receives undefined and adds no key, so no pose is given for a
    // piece that does not exist.
    return {
      body: { high: 1 + 0.025 * breath, wide: 1 - 0.015 * breath, alpha: 1 },
      stone: { alpha: 1 },
      ...(arm && { arm: { y: -1.4 * breath, turn: 3 * side * breath, alpha: 1 } }),
    };
  };
  // Half a second: 0.2 seconds of drawing back, then the blow. The pair at the end puts 'e_gj' at
  // 0.25 seconds, when the blow has risen to half its strength.
  const strike = once(
    0.5,
    (time) => {
      const t = time / 0.5;
      // Runs from 0 down to -1 during the first 40 percent, then is 0. Being negative, it reverses
      // the signs in the pose below.
      const back = t < 0.4 ? -Math.sin((t / 0.4) * Math.PI * 0.5) : 0;
      // Rises from 0 to 1 at t = 0.7 and returns to 0 at the end, which brings the figure back to
      // its plain stance.
      const blow = t >= 0.4 ? Math.sin(((t - 0.4) / 0.6) * Math.PI) : 0;
      // Fully drawn back, the body is 1.05 wide and 0.94 high, a crouch, with the arm turned by
      // -34. At the peak of the blow it is 1.06 wide and 1.05 high, lifted by 5, with the arm at
      // 48.
      return {
        stone: { alpha: 1 },
        body: { y: -5 * blow, wide: 1 - 0.05 * back + 0.06 * blow, high: 1 + 0.06 * back + 0.05 * blow, alpha: 1 },
        ...(arm && { arm: { x: side * (5 * back + 7 * blow), turn: side * (34 * back + 48 * blow), alpha: 1 } }),
      };
    },
    [[0.25, 'e_gj']],
  );
  // The resting loop is offered under two names, a_1 and idel, with identical movement.
  return effect(pieces, { a_1: round(1.8, rest), idel: round(1.8, rest), attack: strike }, PAPER);
};

// ---- monsters

const eyes = (y: number, apart: number, size: number, color = '#ffe66b'): string =>
  [-1, 1]
    .map(
      (side) =>
        oval(side * apart, y, size, size * 0.85, { fill: color, stroke: INK, strokeWidth: 2.4 }) +
        circle(side * apart * 0.9, y + 1, size * 0.36, { fill: INK }),
    )
    .join('');

/**
 * Placed ahead of the body in the monsters' drawings, so the body overlaps the tops of the feet.
 * The second argument is the distance of each foot from the middle.
 */
const feet = (color: string, wide: number): string =>
  solid(disc(-wide, -4, 9, 6), darker(color, 0.25), '', 2.8) +
  solid(disc(wide, -4, 9, 6), darker(color, 0.25), '', 2.8);

/**
 * The shadow is a piece of its own so that it can stay on the ground while the body leaves it. A
 * low hop makes a monster seem heavy, a high one light.
 */
const monster = (body: string, size = 1, hop = 7): Figure =>
  effect(
    [
      { name: 'shade', svg: oval(0, 0, 30, 8, { fill: '#0d1530', opacity: 0.4 }), steady: true },
      { name: 'body', svg: body, steady: true },
    ],
    {
      move: round(0.55, (turn) => {
        // The absolute value turns one wave into two hops per round of 0.55 seconds. The tilt
        // below keeps the sign, so the body leans one way on the first hop and the other way on
        // the second.
        const up = Math.abs(Math.sin(turn * 2 * Math.PI));
        // On landing the body is squashed to 0.94 high and 1.05 wide; at the top it is stretched
        // to 1.04 and 0.97, and the shadow shrinks to 0.82.
        return {
          shade: sized(1 - 0.18 * up, { alpha: 1 }),
          body: {
            y: -hop * up,
            turn: 5 * Math.sin(turn * 2 * Math.PI),
            high: 0.94 + 0.1 * up,
            wide: 1.05 - 0.08 * up,
            alpha: 1,
          },
        };
      }),
    },
    { ...PAPER, size },
  );

/**
 * Shade and shine have fixed coordinates, so the outline has to be centred on x = 0 and stand on
 * the ground for them to fall in the right place. Inside monster, defender and portrait the name
 * body means a local value, not this function.
 */
const body = (d: string, color: string, more = ''): string =>
  solid(
    d,
    color,
    shade('M6 -100 H60 V10 H2 C22 -20 22 -60 6 -100 Z', 0.16) +
      shine('M-22 -40 Q-18 -54 -8 -56 L-6 -50 Q-14 -46 -16 -38 Z', 0.3) +
      more,
    3,
  );

const monsters: Record<string, () => Figure> = {
  sp_tower_imp: () =>
    monster(
      feet('#c5523f', 11) +
        solid('M-19 -44 L-26 -66 L-8 -54 Z M19 -44 L26 -66 L8 -54 Z', '#ffe3a8', '', 2.8) +
        body('M0 -58 C30 -58 30 -6 0 -6 C-30 -6 -30 -58 0 -58 Z', '#d9583c') +
        eyes(-36, 9, 7) +
        solid(
          'M-11 -23 Q0 -14 11 -23 L6 -16 H-6 Z',
          '#5a1f24',
          path('M-7 -23 L-4 -17 L-1 -22 M2 -22 L5 -17 L8 -23', { fill: '#fff' }),
          2.4,
        ),
    ),
  // Has no feet, only a jagged lower edge, and hops 12 high instead of the usual 7, at nine tenths
  // of the size.
  sp_tower_runner: () =>
    monster(
      solid('M-24 -26 C-44 -40 -34 -58 -26 -62 C-24 -50 -18 -46 -10 -46 Z', '#7fb7e8', '', 2.8) +
        body('M0 -60 C26 -62 30 -24 20 -8 L12 -14 L5 -4 L-3 -13 L-11 -4 L-18 -10 C-30 -28 -24 -58 0 -60 Z', '#a9d6f5') +
        eyes(-38, 9, 6, '#ff9a86') +
        line('M-6 -24 Q0 -20 6 -24', INK, 2.6),
      0.9,
      12,
    ),
  sp_tower_shell: () =>
    monster(
      feet('#6f9a5a', 18) +
        solid(disc(0, -24, 15, 14), '#9cc47a', '', 3) +
        solid(
          'M-34 -14 C-36 -66 36 -66 34 -14 Z',
          '#8a6a4a',
          shade('M8 -70 H40 V0 H4 Z', 0.18) + stroke('M-14 -52 L-10 -14 M14 -52 L10 -14 M-32 -30 H32', '#5f452f', 4),
          3.2,
        ) +
        solid('M-15 -48 L-9 -66 L-1 -50 Z M1 -50 L9 -66 L15 -48 Z', '#efe0b8', '', 2.6) +
        eyes(-22, 8, 6),
      1,
      3,
    ),
  // Horns and feet precede the body so that it covers their roots; the eyes, muzzle and ring
  // follow it.
  sp_tower_ox: () =>
    monster(
      feet('#5c4a78', 17) +
        solid(
          'M-22 -62 C-46 -60 -50 -84 -42 -94 C-38 -80 -28 -78 -14 -76 Z M22 -62 C46 -60 50 -84 42 -94 C38 -80 28 -78 14 -76 Z',
          '#f3e3b8',
          '',
          3,
        ) +
        body('M0 -84 C38 -84 44 -8 0 -8 C-44 -8 -38 -84 0 -84 Z', '#7a5f9e') +
        eyes(-56, 12, 8, '#ff8a5c') +
        solid(disc(0, -33, 20, 14), '#d3b3c9', '', 3) +
        oval(-7, -34, 3, 4, { fill: INK }) +
        oval(7, -34, 3, 4, { fill: INK }) +
        stroke('M-8 -25 Q0 -12 8 -25', '#f0c04a', 4),
      1.35,
      5,
    ),
  // Layered like the ox, with the wings also behind the body and the belly, eyes and teeth on top.
  sp_tower_dragon: () =>
    monster(
      feet('#2f7a6a', 17) +
        solid('M-16 -70 L-34 -102 L-6 -80 Z M16 -70 L34 -102 L6 -80 Z', '#ffd86b', '', 3) +
        solid('M-30 -34 L-56 -58 L-50 -24 L-34 -18 Z M30 -34 L56 -58 L50 -24 L34 -18 Z', '#d9583c', '', 3) +
        body('M0 -84 C36 -84 42 -8 0 -8 C-42 -8 -36 -84 0 -84 Z', '#3f9a82') +
        solid(
          'M-18 -34 C-16 -12 16 -12 18 -34 Z',
          '#f6e3ae',
          stroke('M-20 -28 H20 M-18 -21 H18', '#d1b271', 2.4),
          2.6,
        ) +
        eyes(-58, 12, 8, '#fff07a') +
        solid('M-14 -42 Q0 -34 14 -42 L8 -35 L4 -39 L0 -34 L-4 -39 L-8 -35 Z', '#fff', '', 2.2),
      1.35,
      6,
    ),
};

// ---- bullets and effects

const flying = (svg: string, spin = 0): Figure =>
  effect(
    [{ name: 'bullet', svg, steady: true }],
    {
      a_1: round(0.4, (turn) => ({ bullet: { turn: spin * turn, alpha: 1 } })),
    },
    PAPER,
  );

/**
 * The seven flakes share one formula and differ only in phase and x. The count appears in the
 * pieces, in the poses and in the phase step, and all three must agree.
 */
const frost = (): Figure =>
  effect(
    many(7, (i) => ({ name: `flake${i}`, svg: stroke('M0 -7 V7 M-6 -3.5 L6 3.5 M-6 3.5 L6 -3.5', '#e6fbff', 2.6) })),
    {
      a_1: round(2, (turn) =>
        eachOf('flake', 7, (i) => {
          // Spreads the flakes evenly over the cycle: flake 3 starts at 3/7, about 0.43, and the
          // remainder wraps it round at 1.
          const t = (turn + i / 7) % 1;
          // The flake climbs from 16 to -68 in a column of its own. Its alpha is 0 at both ends,
          // which hides the leap from the top back to the bottom.
          return { x: 40 * Math.cos(i * 2.4), y: 16 - 84 * t, turn: 180 * t, alpha: Math.sin(t * Math.PI) };
        }),
      ),
    },
    PAPER,
  );

/**
 * A ring and eight stars burst outwards once. The angle step of 0.785 is about an eighth of a full
 * circle in radians, so the stars are evenly spaced.
 */
const raised = (): Figure =>
  effect(
    [
      { name: 'ring', svg: circle(0, 0, 40, { fill: 'none', stroke: '#fff3b0', strokeWidth: 7 }) },
      ...many(8, (i) => ({
        name: `star${i}`,
        svg: path('M0 -13 Q2 -2 13 0 Q2 2 0 13 Q-2 2 -13 0 Q-2 -2 0 -13 Z', { fill: i % 2 ? '#ffffff' : '#ffd34a' }),
      })),
    ],
    {
      a_1: once(0.5, (time) => {
        const t = out(time / 0.5);
        // With t at 0.5 the ring has size 0.8 and alpha 0.5, while the stars are 27 pixels out, at
        // size 0.8 and alpha 0.6. At 1 the ring is gone and the stars are 54 pixels out.
        return {
          ring: sized(0.3 + t, { alpha: 1 - t }),
          ...eachOf('star', 8, (i) =>
            sized(1.3 - t, { x: Math.cos(i * 0.785) * 54 * t, y: Math.sin(i * 0.785) * 54 * t, alpha: 1.1 - t }),
          ),
        };
      }),
    },
    PAPER,
  );

const egg = (): Figure => {
  const shell = solid(
    'M0 -74 C28 -74 34 -2 0 -2 C-34 -2 -28 -74 0 -74 Z',
    '#fff3d6',
    path('M-40 -34 L-24 -44 L-8 -32 L8 -44 L24 -32 L40 -42 V-24 L24 -16 L8 -28 L-8 -16 L-24 -28 L-40 -18 Z', {
      fill: '#efa23f',
    }) + shade('M8 -80 H40 V0 H4 C20 -20 20 -50 8 -80 Z', 0.1),
    3,
  );
  // Despite its name, this holds the two eyes and the mouth.
  const cheeks =
    oval(-9, -52, 2.8, 4, { fill: INK }) + oval(9, -52, 2.8, 4, { fill: INK }) + line('M-3 -45 Q0 -42 3 -45', INK, 2.2);
  // Shadow, shell and face form one piece, so they tilt and squash together. When hurt, the egg
  // shakes by up to 16, fading evenly to 0, and is lowest at 0.25 seconds with a height of 0.85.
  // It ends upright at full height, ready for the resting sway.
  return effect(
    [{ name: 'egg', svg: oval(0, 0, 28, 7, { fill: '#2a1c3a', opacity: 0.3 }) + shell + cheeks, steady: true }],
    {
      a_1: round(2.4, (turn) => ({ egg: { turn: 3 * Math.sin(turn * 2 * Math.PI), alpha: 1 } })),
      stand: round(2.4, (turn) => ({ egg: { turn: 3 * Math.sin(turn * 2 * Math.PI), alpha: 1 } })),
      hurt: once(0.5, (time) => ({
        egg: {
          turn: 16 * Math.sin(time * 40) * (1 - time / 0.5),
          high: 1 - 0.15 * Math.sin((time / 0.5) * Math.PI),
          alpha: 1,
        },
      })),
    },
    PAPER,
  );
};

/**
 * The heart grows during the first 0.3 seconds while it starts to rise by 50 pixels. Its alpha
 * formula begins at 1.6 and passes 1 only after about 0.34 seconds, so the fade starts once the
 * heart has appeared, and reaches 0 at the end.
 */
const gained = (): Figure =>
  effect(
    [
      {
        name: 'heart',
        svg: solid(
          'M0 22 C-34 -2 -24 -28 -8 -24 Q0 -22 0 -14 Q0 -22 8 -24 C24 -28 34 -2 0 22 Z',
          '#ef6a5a',
          shine('M-16 -8 Q-14 -18 -7 -17 L-8 -12 Q-12 -12 -13 -6 Z', 0.6),
          3,
        ),
      },
    ],
    {
      a_1: once(0.9, (time) => ({
        heart: sized(pop(time / 0.3), { y: -50 * out(time / 0.9), alpha: 1.6 - 1.6 * (time / 0.9) }),
      })),
    },
    PAPER,
  );

/**
 * Five kinds at five levels make 25 entries, from sp_tower_archer_0 to sp_tower_lamp_4. Each
 * entry's function keeps its own looks and level. Names further down would replace equal ones
 * above.
 */
export const towerRigs: Record<string, () => Figure> = {
  ...Object.fromEntries(
    Object.entries(kinds).flatMap(([name, looks]) =>
      Array.from({ length: LEVELS }, (_, level) => [`sp_tower_${name}_${level}`, () => defender(looks, level)]),
    ),
  ),
  ...monsters,
  // The tip points towards positive y, down the page, which is the heading the blade's curve has
  // as well. Without a spin the pose stays still.
  sp_tower_arrow: () =>
    flying(
      line('M0 -18 V12', '#8a5a33', 4) + path('M0 22 L8 8 H-8 Z', { fill: '#eef6fa', stroke: INK, strokeWidth: 2 }),
    ),
  sp_tower_blade: () =>
    flying(
      path('M-22 -10 Q0 26 22 -10 Q0 8 -22 -10 Z', {
        fill: '#bfe6ff',
        stroke: '#4d84bd',
        strokeWidth: 2.6,
        strokeLinejoin: 'round',
      }),
    ),
  // A spin of 360 makes one full turn every 0.4 seconds and ends at the angle where it began, so
  // the loop shows no jerk.
  sp_tower_bolt: () =>
    flying(
      circle(0, 0, 13, { fill: '#fff3a0', opacity: 0.5 }) +
        path('M3 -16 L-9 3 H-1 L-4 16 L10 -4 H2 Z', {
          fill: '#ffe14a',
          stroke: '#a2701d',
          strokeWidth: 2.4,
          strokeLinejoin: 'round',
        }),
      360,
    ),
  sp_tower_frost: frost,
  sp_tower_raised: raised,
  sp_tower_egg: egg,
  sp_tower_healed: gained,
};
