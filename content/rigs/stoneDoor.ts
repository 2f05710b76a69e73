/*
 * Builds the treasury doors: one drawing and four clips, shared by three looks. The function
 * pieces draws the named parts, and pose and dust return values under the same names, so a renamed
 * part must be renamed in both places. In a_1 the door is closed and its gem swells gently, a_2
 * opens it, a_3 keeps it open with wavering rays, and a_4 closes it, with dust towards the end.
 */
import { brushed, circle, group, path } from '../art/draw';
import { effect, many, once, out, round, share, sized } from './effects/kit';
import type { Figure, Pose } from './figure';
import { darker, round as disc, lighter, line, shade, shine, solid } from './ink';
import { pulse, wave } from './moments';

/**
 * Everything that differs between the doors. Shape and movement are the same for all of them.
 */
interface Look {
  /**
   * Base colour of both leaves. The arch is a darker tone of it, and the step a slightly lighter
   * tone of the arch.
   */
  stone: string;
  /**
   * Also tints the rays, lightened, and the word on the gem, darkened.
   */
  gem: string;
  /**
   * Has to fit on a gem 60 units wide, so the looks use a single character.
   */
  word: string;
}

/** The size of the doorway, relative to its centre. */
const [HALF, TOP, FOOT] = [78, -124, 128];
/**
 * Read by pieces and by dust, so that each cloud that is drawn also gets a pose, from dust0 to
 * dust7.
 */
const DUST = 8;

/** The left half of the door. The right one is mirrored. */
const leaf = (stone: string): string =>
  solid(
    `M${-HALF} ${FOOT} V-70 Q${-HALF} ${TOP} 0 ${TOP} V${FOOT} Z`,
    stone,
    shade(`M-26 ${TOP} H0 V${FOOT} H-26 Z`, 0.12) +
      line(`M-62 ${FOOT - 14} V-62 Q-60 -104 -14 -108 V${FOOT - 14} Z`, darker(stone, 0.2), 4) +
      line('M-58 66 H-16 M-58 20 H-16', darker(stone, 0.2), 4) +
      shine(`M-70 110 V-66 Q-66 -100 -40 -112 Q-58 -94 -58 -60 V110 Z`, 0.25),
    4.5,
  ) + solid(disc(-16, 44, 9), '#ecb94e', shine(disc(-19, 41, 3), 0.7), 3.4);

/**
 * The drawing is made around its own origin and then moved to x and y. The part gets the same
 * point as its position, so the two must not drift apart.
 */
const at = (name: string, x: number, y: number, svg: string, steady = false) => ({
  name,
  x,
  y,
  steady,
  svg: group(`translate(${x} ${y})`, svg),
});

function pieces({ stone, gem, word }: Look) {
  // The arch is darker than the leaves, so that they stand out from it.
  const frame = darker(stone, 0.25);
  // Twelve wedges at steps of 30 degrees fill the circle. Each is 52 wide at its outer end, where
  // the steps are about 120 apart, so gaps remain between them.
  const rays = Array.from({ length: 12 }, (_, i) =>
    group(`rotate(${i * 30})`, path('M-14 0 L-26 -230 H26 L14 0 Z', { fill: lighter(gem, 0.6), opacity: 0.35 })),
  );
  return [
    {
      name: 'arch',
      steady: true,
      svg:
        solid(
          'M-106 140 V-74 Q-106 -160 0 -160 Q106 -160 106 -74 V140 Z',
          frame,
          shade('M60 -170 H120 V150 H60 Z', 0.12) +
            line(
              'M-106 70 H-80 M-106 0 H-80 M-104 -70 L-80 -62 M106 70 H80 M106 0 H80 M104 -70 L80 -62',
              darker(frame, 0.3),
              4,
            ),
          5,
        ) +
        path(`M${-HALF} ${FOOT} V-70 Q${-HALF} ${TOP} 0 ${TOP} Q${HALF} ${TOP} ${HALF} -70 V${FOOT} Z`, {
          fill: '#2a1c2e',
        }),
    },
    {
      name: 'light',
      svg:
        path(
          `M${-HALF + 4} ${FOOT - 4} V-68 Q${-HALF + 4} ${TOP + 4} 0 ${TOP + 4} Q${HALF - 4} ${TOP + 4} ${HALF - 4} -68 V${FOOT - 4} Z`,
          { fill: '#ffe9a6' },
        ) +
        circle(0, 10, 66, { fill: '#fffbe8', opacity: 0.85 }) +
        path('M-60 126 Q-48 84 -22 96 Q-6 70 14 92 Q38 78 60 126 Z', {
          fill: '#f2c14e',
          stroke: '#a9741f',
          strokeWidth: 4,
        }),
    },
    { name: 'left', x: -HALF, steady: true, svg: leaf(stone) },
    { name: 'right', x: HALF, steady: true, svg: group('scale(-1 1)', leaf(stone)) },
    at('rays', 0, 0, rays.join('')),
    {
      name: 'step',
      steady: true,
      svg: solid('M-122 134 H122 V156 H-122 Z', lighter(frame, 0.1), shade('M-130 146 H130 V160 H-130 Z', 0.14), 4.5),
    },
    at(
      'gem',
      0,
      -148,
      solid('M0 -30 L30 0 L0 30 L-30 0 Z', gem, shine('M0 -26 L-24 0 L-10 0 L0 -14 Z', 0.6), 4.5) +
        brushed(word, 0, 12, 32, { fill: darker(gem, 0.6) }),
      true,
    ),
    ...many(DUST, (i) => at(`dust${i}`, 0, FOOT, circle(0, 0, 12 + (i % 3) * 5, { fill: '#e8dcc8', opacity: 0.7 }))),
  ];
}

/** The pose of the door; `open` is 1 if it is completely open. */
const pose = (open: number, glow = open, tremble = 0): Pose => ({
  all: { x: tremble },
  left: { wide: 1 - 0.82 * open, alpha: 1 },
  right: { wide: 1 - 0.82 * open, alpha: 1 },
  light: { alpha: open > 0.02 ? 1 : 0 },
  rays: sized(0.7 + 0.4 * glow, { alpha: 0.9 * glow, turn: 20 * glow }),
  gem: sized(1 + 0.12 * glow, { alpha: 1 }),
});

/**
 * The clouds spread sideways from the foot of the door and rise a little, between the seconds from
 * and to.
 */
const dust = (time: number, from: number, to: number): Pose =>
  Object.fromEntries(
    Array.from({ length: DUST }, (_, i) => {
      const t = out(share(time, from, to));
      // Spreads the clouds evenly around the middle: from −3.5 / 8 = −0.44 for the first to 0.44
      // for the last. At t = 1 they are therefore about 131 to the left and right.
      const side = (i - (DUST - 1) / 2) / DUST;
      return [`dust${i}`, sized(0.6 + t, { x: 300 * side * t, y: -26 * t, alpha: 0.9 * pulse(time, from, to) })];
    }),
  );

/** A stone door in an arch. It grinds open, and light falls out. */
export const stoneDoor = (look: Look): Figure =>
  effect(
    pieces(look),
    {
      a_1: round(2.6, (turn) => ({ ...pose(0), gem: sized(1 + 0.05 * wave(turn), { alpha: 1 }) })),
      a_2: once(1.3, (time) => {
        // The leaves start only at 0.5 s, after the trembling and the dust, and are fully open
        // exactly when the clip ends.
        const open = out(share(time, 0.5, 1.3));
        // The whole door trembles by up to 2.4 to each side. This stops at 0.9 s, while the leaves
        // are still moving, so the door comes to rest calmly.
        return { ...pose(open, open, time < 0.9 ? 2.4 * Math.sin(time * 60) : 0), ...dust(time, 0.1, 1) };
      }),
      a_3: round(2.4, (turn) => pose(1, 0.8 + 0.2 * wave(turn))),
      a_4: once(0.6, (time) => ({
        ...pose(1 - share(time, 0, 0.42), 1 - share(time, 0, 0.3)),
        ...dust(time, 0.36, 0.6),
      })),
    },
    { paper: [-240, -250, 480, 430] },
  );

/**
 * The order counts, because the names of the figures are numbered by position.
 */
const looks: Look[] = [
  { stone: '#8fa6a0', gem: '#5fc0a4', word: '福' },
  { stone: '#a99a8a', gem: '#f0b43c', word: '禄' },
  { stone: '#958fa8', gem: '#d86a8c', word: '寿' },
];

/**
 * The first look becomes sp_ui_treasury_door1. The values are functions, so a door is drawn only
 * when its function is called.
 */
export const stoneDoors = Object.fromEntries(
  looks.map((look, i) => [`sp_ui_treasury_door${i + 1}`, () => stoneDoor(look)]),
);
