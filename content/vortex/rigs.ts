/*
 * Builds the moving figures of the fishing events: vortex, fish, falling flakes, the actors of the
 * mini games, bottle effects and the fish kings. A builder gives `effect` a list of named parts, a
 * set of motions and the drawing area. A motion turns its progress into a pose whose keys are part
 * names, so a renamed part must be renamed in its poses too. Looping motions work with a fraction
 * of a turn, single ones with seconds. The table at the end maps figure names to builders, and the
 * king entries are generated from `KINGS`.
 */
import { circle, group, oval, path, stroke } from '../art/draw';
import { shapes } from '../fishing/shapes';
import { eachOf, effect, many, once, out, pop, round, share, sized } from '../rigs/effects/kit';
import { halo, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { darker, INK, lighter, line, shade, shine, solid } from '../rigs/ink';
import { wave } from '../rigs/moments';
import { KINGS } from './kings';
import { scallop } from './things';

// ---- event scenes

const RINGS = 6;
/** Rings that shrink towards the centre. */
const vortex = (): Figure =>
  effect(
    many(RINGS, (i) => ({
      name: `ring${i}`,
      svg: stroke('M-290 0 A290 100 0 0 1 120 -90 M290 12 A290 100 0 0 1 -150 86', '#e4fbff', 9),
    })),
    {
      a_1: round(4.8, (turn) =>
        eachOf('ring', RINGS, (i) => {
          // Rings run through the same cycle, a sixth apart. At turn 0.5, ring 4 has 0.5 + 0.667,
          // which wraps to 0.167: size 0.98, opacity 0.375 and 6 units down.
          const way = (turn + i / RINGS) % 1;
          // The sine makes a ring invisible at both ends of its way, which hides the jump from the
          // smallest size back to the largest.
          return sized(1.1 * (1 - way) + 0.06, { alpha: 0.75 * Math.sin(Math.PI * way), y: 36 * way });
        }),
      ),
    },
    { paper: [-310, -120, 620, 240] },
  );

const SCHOOL = 9;
/**
 * Faces right, with the tail at negative x. `circling` returns headings measured from there, so a
 * fish drawn the other way would swim backwards.
 */
const swimmer = path('M-46 0 C-24 -17 16 -18 42 0 C16 18 -24 17 -46 0 Z M-38 0 L-66 15 L-58 0 L-66 -15 Z', {
  fill: '#ffd98a',
});
/** Golden fish that circle the vortex, easy to see on its dark water. */
const school = (): Figure => {
  // Place and heading of fish `i` on a flat ellipse. `turn` counts laps, the index spreads the
  // school evenly, and `far` stretches the whole orbit. The three motions share it, which is what
  // lets them join up.
  const circling = (turn: number, i: number, far = 1) => {
    const angle = 2 * Math.PI * (turn + i / SCHOOL);
    // Three lanes by `i % 3`, with half-widths of 230, 260 and 290, so the fish don't follow one
    // line.
    const [x, y] = [Math.cos(angle) * (230 + 30 * (i % 3)) * far, Math.sin(angle) * (84 + 12 * (i % 3)) * far];
    // The heading is the direction of travel, the derivative of the ellipse, turned into degrees.
    // At angle 0 the fish is at the far right and gets 90, straight down. One ellipse of 240 by 90
    // serves the three lanes, as their proportions are nearly equal.
    return { x, y, turn: (Math.atan2(Math.cos(angle) * 90, -Math.sin(angle) * 240) * 180) / Math.PI };
  };
  // The motions are meant to follow each other without a jump. After 2 seconds a_1 has reached
  // turn 2 / 8 - 0.25 = 0, where a_2 starts; a_2 needs 8 seconds a lap, the same speed; a_3
  // continues from turn 0 at distance 1 and fades while it drifts outwards. A new lap time has to
  // be changed in all three.
  return effect(
    many(SCHOOL, (i) => ({ name: `fish${i}`, svg: swimmer })),
    {
      a_1: once(2, (time) =>
        eachOf('fish', SCHOOL, (i) => ({
          ...circling(time / 8 - 0.25, i, 2.2 - 1.2 * out(time / 2)),
          alpha: 0.85 * share(time, 0, 1.4),
        })),
      ),
      a_2: round(8, (turn) => eachOf('fish', SCHOOL, (i) => ({ ...circling(turn, i), alpha: 0.85 }))),
      a_3: once(2, (time) =>
        eachOf('fish', SCHOOL, (i) => ({
          ...circling(time / 8, i, 1 + 0.6 * time),
          alpha: 0.85 * (1 - share(time, 0.4, 2)),
        })),
      ),
    },
    { paper: [-80, -30, 160, 60] },
  );
};

const FLAKES = 16;
/** Flakes that fall over the whole scene. */
const falling = (svg: string, spins: number) => (): Figure =>
  effect(
    many(FLAKES, (i) => ({ name: `flake${i}`, svg })),
    {
      a_1: round(12, (turn) =>
        eachOf('flake', FLAKES, (i) => {
          // Odd flakes fall twice per loop and even ones once; the factor must be whole or the
          // loop would jump at its end. Since 7 and 16 have no common divisor, the 16 flakes start
          // at different heights: flake 3 at 21 % 16 = 5, or 0.3125 of the way.
          const way = (turn * (1 + (i % 2)) + ((i * 7) % FLAKES) / FLAKES) % 1;
          // Multiplying by 5 gives the flakes separate columns 45 units apart, in another order
          // than their heights. The sway makes two full swings per fall, so it ends where it
          // began.
          const x = -360 + 720 * (((i * 5) % FLAKES) / FLAKES) + 50 * Math.sin(2 * Math.PI * (way * 2 + i / 5));
          // Fades in over the first sixth of the fall and out over the last, so the return from y
          // = 620 to -560 is not seen.
          return sized(0.6 + 0.5 * ((i % 5) / 4), {
            x,
            y: -560 + 1180 * way,
            turn: 360 * spins * way,
            alpha: 0.9 * Math.min(1, 6 * way, 6 * (1 - way)),
          });
        }),
      ),
    },
    { paper: [-24, -24, 48, 48] },
  );

// ---- mini games

/** Treasure box: closed (a_1), opening (a_2), open (a_3). */
const chest = (): Figure => {
  const box =
    solid(
      'M-62 -8 H62 L56 46 H-56 Z',
      '#b9783c',
      shade('M-70 26 H70 V60 H-70 Z') + path('M-40 -10 h12 v60 h-12 Z M28 -10 h12 v60 h-12 Z', { fill: '#e0b04a' }),
      4,
    ) + line('M-52 40 C-44 22 -56 8 -48 -6', '#4fa07c', 7);
  // The lower edge lies near the part's own origin, so squeezing and turning the lid keep it close
  // to the rim of the box.
  const lid =
    solid(
      'M-66 2 C-66 -42 -36 -56 0 -56 C36 -56 66 -42 66 2 Z',
      '#a5652e',
      shine('M-50 -20 C-44 -44 -20 -50 0 -50 V-40 C-20 -40 -36 -34 -40 -14 Z', 0.3) +
        path('M-40 -60 h12 v64 h-12 Z M28 -60 h12 v64 h-12 Z', { fill: '#e0b04a' }),
      4,
    ) + solid('M-13 -12 H13 V12 H-13 Z', '#ffd34a', circle(0, 0, 4, { fill: INK }), 3);
  // Pose for an opening from 0 (closed) to 1 (open). At 1 the lid is at y = -44, 0.55 of its
  // height and tilted by -5 degrees, with the glow at size 1.5. Opening and open state both use
  // it, so they meet in the same pose.
  const opened = (t: number) => ({
    lid: { y: -10 - 34 * t, high: 1 - 0.45 * t, turn: -5 * t },
    glow: sized(0.5 + t, { alpha: t }),
  });
  // While closed, the lid hops once per loop by 3 units. The sine would give three hops; the test
  // for `turn < 0.33` keeps the first, and `Math.max` cuts off the half that would push the lid
  // into the box.
  return effect(
    [
      { name: 'shade', steady: true, svg: oval(0, 46, 70, 12, { fill: '#0b2438', opacity: 0.3 }) },
      { name: 'glow', y: -20, svg: halo('#fff2a0', 82) },
      { name: 'lid', y: -10, steady: true, svg: lid },
      { name: 'box', steady: true, svg: box },
      ...many(4, (i) => ({ name: `star${i}`, y: -20, svg: star('#fff6c8', 13) })),
    ],
    {
      a_1: round(2.6, (turn) => ({
        lid: { y: -10 - 3 * Math.max(0, Math.sin(6 * Math.PI * turn)) * Number(turn < 0.33) },
      })),
      a_2: once(0.6, (time) => {
        const t = pop(time / 0.6);
        // The stars spread to -69, -23, 23 and 69. The outer two, where `i % 3` is 0, rise 49
        // units and the inner two 70, which makes an arc.
        return {
          ...opened(t),
          ...eachOf('star', 4, (i) => ({
            x: (i - 1.5) * 46 * t,
            y: -20 - 70 * out(time / 0.6) * (i % 3 ? 1 : 0.7),
            alpha: 1 - time / 0.6,
          })),
        };
      }),
      a_3: round(2, (turn) => {
        const still = opened(1);
        // The pulsing glow must come after the spread, or the still one would replace it. It
        // swings around 1.5, the size at which the opening ends.
        return { ...still, glow: sized(1.5 + 0.1 * wave(turn), { alpha: 0.9 }) };
      }),
    },
    { paper: [-90, -100, 180, 170], fine: 1.3 },
  );
};

/** Shell: at rest (a_1), lifted (a_2). */
const shell = (): Figure =>
  effect(
    [
      { name: 'shade', steady: true, svg: oval(0, 56, 74, 14, { fill: '#7a5a2a', opacity: 0.28 }) },
      {
        name: 'shell',
        y: 50,
        steady: true,
        svg: group('translate(0 -54) scale(1.75 1.5)', scallop('#f7a58c', '#c9644c')),
      },
    ],
    {
      a_1: round(3, () => ({ shell: { y: 50 } })),
      a_2: once(0.55, (time) => {
        // At 1 the shell stands 86 units higher, at y = -36, and is tilted by -16 degrees. The
        // shadow has no pose here and is not lifted with it.
        const t = pop(time / 0.55);
        return { shell: { y: 50 - 86 * t, turn: -16 * t } };
      }),
    },
    { paper: [-90, -130, 180, 180], fine: 1.3 },
  );

const CRAB = '#e8603c';
/**
 * Crab: waiting with swaying claws (a_1), scuttling (a_2), hopping with moving claws (a_3).
 */
const crab = (): Figure => {
  // Three jointed legs of one side. `side` is -1 or 1 and multiplies only x, so the two sides
  // mirror each other. For side 1 the first leg runs from (24, 6) over (44, 4) to (50, 20).
  const legs = (side: number): string =>
    [0, 1, 2]
      .map((i) =>
        line(
          `M${side * 24} ${6 + 6 * i} L${side * (44 + 4 * i)} ${4 + 10 * i} L${side * (50 + 3 * i)} ${20 + 8 * i}`,
          darker(CRAB, 0.15),
          6,
        ),
      )
      .join('');
  // The arm starts at the part's origin, so a turn swings the claw about its shoulder. The
  // shoulder is placed at x = -32 or 32, and poses with an x or y of their own repeat that place.
  const claw = (side: number): string =>
    line(`M0 0 L${side * 12} -16`, darker(CRAB, 0.1), 8) +
    solid(
      `M${side * 4} -18 C${side * -6} -40 ${side * 14} -54 ${side * 28} -40 L${side * 16} -36 L${side * 32} -28 C${side * 28} -12 ${side * 10} -10 ${side * 4} -18 Z`,
      lighter(CRAB, 0.1),
      '',
      3,
    );
  const face =
    solid(
      'M-38 6 C-38 -22 38 -22 38 6 C36 30 -36 30 -38 6 Z',
      CRAB,
      shade('M-40 14 H40 V34 H-40 Z') + shine('M-24 -8 C-12 -16 6 -16 16 -12 C4 -8 -12 -6 -24 -8 Z'),
      3.4,
    ) +
    [-12, 12]
      .map(
        (x) =>
          line(`M${x} -12 V-24`, INK, 4) +
          circle(x, -28, 8, { fill: '#fff', stroke: INK, strokeWidth: 2.4 }) +
          circle(x + 1, -28, 3.4, { fill: INK }),
      )
      .join('') +
    line('M-9 8 C-4 14 4 14 9 8', INK, 3);
  // Index 0 is the left side and 1 the right. The claws get opposite turns to move as mirror
  // images, while the legs turn the same way to look like steps.
  return effect(
    [
      { name: 'shade', steady: true, svg: oval(0, 34, 50, 9, { fill: '#7a5a2a', opacity: 0.25 }) },
      { name: 'legs0', steady: true, svg: legs(-1) },
      { name: 'legs1', steady: true, svg: legs(1) },
      { name: 'claw0', x: -32, y: -2, steady: true, svg: claw(-1) },
      { name: 'claw1', x: 32, y: -2, steady: true, svg: claw(1) },
      { name: 'body', steady: true, svg: face },
    ],
    {
      a_1: round(1.6, (turn) => ({
        body: { y: 2 * wave(turn) },
        claw0: { x: -32, y: -2, turn: 8 * wave(turn) },
        claw1: { x: 32, y: -2, turn: -8 * wave(turn) },
      })),
      a_2: round(0.4, (turn) => {
        // One swing per loop tilts body and legs to both sides. The body's height uses the
        // absolute value, so it bobs up twice, once per step.
        const s = Math.sin(2 * Math.PI * turn);
        return {
          body: { y: -3 * Math.abs(s), turn: 4 * s },
          legs0: { turn: 9 * s },
          legs1: { turn: 9 * s },
          claw0: { x: -32, y: -2 },
          claw1: { x: 32, y: -2 },
        };
      }),
      a_3: round(0.7, (turn) => {
        // The absolute sine gives two hops in 0.7 seconds and never goes below the ground. The hop
        // is given to `all`, which is not one of the listed parts, and the claws add their own
        // turn.
        const up = Math.abs(Math.sin(2 * Math.PI * turn));
        return {
          all: { y: -16 * up },
          body: {},
          claw0: { x: -32, y: -6, turn: 30 * up },
          claw1: { x: 32, y: -6, turn: -30 * up },
        };
      }),
    },
    { paper: [-80, -70, 160, 120], fine: 1.4 },
  );
};

/** Shark: swimming (a_1), hurt (a_2), dying (a_3). */
const shark = (): Figure => {
  const SKIN = '#5f86a6';
  // The body ends in a straight cut at y = 120. The water part, placed at y = 100, spans that
  // height and has to stay large enough to hide the cut while the shark moves.
  const body =
    solid(
      'M-150 120 C-150 10 -110 -90 -10 -130 C70 -150 150 -110 168 -56 C150 -40 120 -30 96 -30 C120 10 130 70 126 120 Z',
      SKIN,
      path('M168 -56 C130 -30 60 -40 30 10 C10 50 20 90 30 130 H140 V-30 Z', { fill: '#eef6fa' }) +
        shade('M-160 40 C-120 60 -60 80 0 130 H-160 Z', 0.12) +
        shine('M-80 -60 C-50 -100 0 -120 40 -122 C0 -100 -40 -70 -60 -40 Z', 0.25),
      5,
    ) +
    solid('M30 -22 C60 -40 120 -42 160 -52 C150 -20 120 10 66 26 C44 22 32 4 30 -22 Z', '#8c2f3a', '', 4) +
    path(
      'M52 -32 L62 -10 L72 -36 L84 -14 L96 -40 L108 -20 L120 -44 L130 -28 L142 -48 Z M60 22 L68 4 L80 18 L90 0 L102 10 L112 -6 L124 0 L60 26 Z',
      { fill: '#fff' },
    ) +
    circle(66, -78, 13, { fill: '#fff', stroke: INK, strokeWidth: 4 }) +
    circle(71, -76, 6, { fill: INK }) +
    line('M46 -100 L84 -88', INK, 7) +
    line('M-20 20 C-10 36 -10 54 -18 70 M-46 18 C-36 34 -36 54 -44 72', darker(SKIN, 0.3), 5);
  // Its root is near the origin, so the fin tilts there and not around its tip.
  const fin = solid('M-6 0 C-20 -50 -60 -86 -96 -92 C-84 -50 -80 -20 -72 16 Z', darker(SKIN, 0.12), '', 5);
  // The surface curve is written twice: closed for the filled water and open for the bright line,
  // which would otherwise run around the bottom as well. Change both together.
  const water =
    path(
      'M-230 20 C-190 -20 -150 -20 -110 10 C-60 -24 -10 -22 30 10 C80 -22 130 -20 160 12 C190 -14 214 -8 236 20 C220 76 120 96 0 96 C-120 96 -214 76 -230 20 Z',
      { fill: '#3a7896' },
    ) +
    stroke(
      'M-230 20 C-190 -20 -150 -20 -110 10 C-60 -24 -10 -22 30 10 C80 -22 130 -20 160 12 C190 -14 214 -8 236 20',
      '#e8fbff',
      8,
    );
  // While swimming, fin and body get the same rise and tilt, so the fin doesn't come loose. The
  // water only slides sideways by 12 units.
  return effect(
    [
      { name: 'fin', x: -50, y: -70, steady: true, svg: fin },
      { name: 'body', steady: true, svg: body },
      { name: 'water', y: 100, steady: true, svg: water },
      ...many(5, (i) => ({ name: `drop${i}`, y: 60, svg: circle(0, 0, 10, { fill: '#e8fbff' }) })),
    ],
    {
      a_1: round(2.2, (turn) => ({
        fin: { x: -50, y: -70 + 10 * wave(turn), turn: 2 * wave(turn) },
        body: { y: 10 * wave(turn), turn: 2 * wave(turn) },
        water: { x: 12 * Math.sin(2 * Math.PI * turn), y: 100 },
      })),
      a_2: once(0.6, (time) => {
        const t = time / 0.6;
        // A short recoil: up to about 0.77 at t = 0.23, then back to 0 at t = 0.45. `Math.min`
        // holds the sine at its zero from there on; without it the value would turn negative and
        // throw the shark forwards.
        const hit = Math.sin(Math.PI * Math.min(1, 2.2 * t)) * (1 - t);
        // The recoil is overlaid with a quick tremble that starts at 0 and dies away with `1 - t`,
        // so the shark ends at its resting place. The drops fly up to y = -90 at half time and are
        // invisible when they are back at 60.
        return {
          fin: { x: -50 - 50 * hit, y: -70 },
          body: { x: -50 * hit + 8 * Math.sin(40 * t) * (1 - t), turn: -14 * hit },
          water: { y: 100 },
          ...eachOf('drop', 5, (i) => ({ x: (i - 2) * 90 * t, y: 60 - 150 * Math.sin(Math.PI * t), alpha: 1 - t })),
        };
      }),
      a_3: once(1.2, (time) => {
        const t = time / 1.2;
        // The fin sinks evenly and the body with `t * t`, slowly at first, but both have dropped
        // 300 units at the end. `share` takes seconds here, not `t`: the fade runs from 0.8 to 1.2
        // seconds, when the shark is already low.
        return {
          fin: { x: -50, y: -70 + 300 * t, turn: -50 * t, alpha: 1 - share(time, 0.8, 1.2) },
          body: { y: 300 * t * t, turn: -34 * t, alpha: 1 - share(time, 0.8, 1.2) },
          water: { y: 100 },
          ...eachOf('drop', 5, (i) => ({ x: (i - 2) * 110 * t, y: 60 - 200 * Math.sin(Math.PI * t), alpha: 1 - t })),
        };
      }),
    },
    { paper: [-240, -170, 480, 340] },
  );
};

/** Attack effect: miss (a_1), hit (a_2). */
const strike = (): Figure =>
  effect(
    [
      { name: 'ring', svg: ring('#e8fbff', 60, 10) },
      { name: 'flash', svg: star('#fff3b8', 120) },
      { name: 'cut', svg: path('M-130 60 C-40 10 40 -40 130 -70 C50 -10 -30 40 -130 60 Z', { fill: '#ffffff' }) },
    ],
    {
      a_1: once(0.4, (time) => ({
        ring: sized(0.4 + 1.4 * out(time / 0.4), { x: 120, y: 110, high: 0.4, alpha: 1 - time / 0.4 }),
      })),
      a_2: once(0.45, (time) => {
        const t = time / 0.45;
        // The cut opens at three times the pace, so its input to `out` reaches 1 after 0.15
        // seconds. It starts to fade only at t = 0.4, while flash and ring fade from the
        // beginning.
        return {
          flash: sized(0.3 + out(t), { turn: 60 * t, alpha: 1 - t }),
          cut: { wide: out(3 * t), alpha: 1 - share(t, 0.4, 1) },
          ring: sized(0.5 + 2 * out(t), { alpha: 0.8 * (1 - t) }),
        };
      }),
    },
    { paper: [-140, -140, 280, 280] },
  );

// ---- bottles

const sparks = (color: string) => (): Figure =>
  effect(
    [{ name: 'ring', svg: ring(color, 50, 8) }, ...many(7, (i) => ({ name: `star${i}`, svg: star(color, 14) }))],
    {
      a_1: once(0.7, (time) => {
        const t = time / 0.7;
        return {
          ring: sized(0.3 + 1.2 * out(t), { alpha: 1 - t }),
          ...eachOf('star', 7, (i) => {
            // Seven directions about 51.4 degrees apart, the first to the right, so star 0 moves
            // along x towards 80.
            const angle = (2 * Math.PI * i) / 7;
            return { x: 80 * out(t) * Math.cos(angle), y: 80 * out(t) * Math.sin(angle), turn: 90 * t, alpha: 1 - t };
          }),
        };
      }),
    },
    { paper: [-70, -70, 140, 140] },
  );

/**
 * A flat ring, 60 by 20 units from its centre, that widens while six drops jump out of it.
 */
const splash = (): Figure =>
  effect(
    [
      { name: 'ring', svg: stroke('M-60 0 A60 20 0 1 1 60 0 A60 20 0 1 1 -60 0', '#f4fdff', 7) },
      ...many(6, (i) => ({
        name: `drop${i}`,
        svg: path('M0 -14 C8 0 8 10 0 10 C-8 10 -8 0 0 -14 Z', { fill: '#e8fbff' }),
      })),
    ],
    {
      a_1: once(0.7, (time) => {
        const t = time / 0.7;
        // The drops spread to between -85 and 85. Odd ones rise 90 units and even ones 63, both
        // highest at half time. With `1 - t * t` they still have 0.75 of their opacity there, when
        // the ring is down to 0.5.
        return {
          ring: sized(0.3 + 1.1 * out(t), { alpha: 1 - t }),
          ...eachOf('drop', 6, (i) => ({
            x: (i - 2.5) * 34 * t,
            y: -90 * Math.sin(Math.PI * t) * (i % 2 ? 1 : 0.7),
            alpha: 1 - t * t,
          })),
        };
      }),
    },
    { paper: [-70, -70, 140, 140] },
  );

/** A fish king that swings on a line. */
const king =
  ({ coat, shape }: (typeof KINGS)[number]) =>
  (): Figure =>
    effect(
      [
        { name: 'halo', svg: halo('#ffe9a0', 90) },
        {
          name: 'king',
          y: -50,
          steady: true,
          svg:
            line('M0 -40 V0', '#fffbe8', 3) +
            group('translate(0 50) rotate(-62) scale(1.5) translate(-44 -44)', shapes[shape](coat, 5).join('')),
        },
      ],
      {
        a_1: round(2.4, (turn) => ({
          king: { y: -50, turn: 7 * Math.sin(2 * Math.PI * turn) },
          halo: sized(1 + 0.06 * wave(turn), { alpha: 0.7 }),
        })),
      },
      { paper: [-100, -110, 200, 230], fine: 1.3 },
    );

/** Figures of the fishing event. */
export const vortexRigs: Readonly<Record<string, () => Figure>> = {
  sp_ui_huodongyuchang_xuanwo: vortex,
  sp_ui_huodongyuchang_yuqun: school,
  sp_ui_zhujiemian_xuehua: falling(
    circle(0, 0, 7, { fill: '#ffffff' }) + circle(0, 0, 13, { fill: '#ffffff', opacity: 0.3 }),
    0,
  ),
  sp_ui_zhujiemian_huaban: falling(path('M-14 4 C-10 -12 8 -14 16 -4 C10 10 -4 14 -14 4 Z', { fill: '#f9a0bc' }), 2),
  sp_ui_zhujiemian_guangpian: falling(star('#fffbd8', 15), 0.5),
  sp_ui_zhujiemian_luoye: falling(
    path('M-18 6 C-12 -14 8 -16 20 -6 C12 12 -6 16 -18 6 Z M-22 9 L0 0', {
      fill: '#e8683c',
      stroke: '#b8401f',
      strokeWidth: 1.6,
    }),
    2,
  ),
  sp_ui_vortex_chest: chest,
  sp_ui_vortex_shell: shell,
  sp_ui_vortex_crab: crab,
  sp_ui_vortex_shark: shark,
  sp_ui_vortex_strike: strike,
  sp_ui_bottle_caught: sparks('#fff3b8'),
  sp_ui_bottle_applaud: sparks('#ffb347'),
  sp_ui_bottle_splash: splash,
  ...Object.fromEntries(KINGS.map((one) => [`sp_ui_yuwangzhengba_${one.id}`, king(one)])),
};
