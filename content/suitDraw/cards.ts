/*
 * Defines the animated effects for the cards of the suit draw. Each effect lists named SVG layers
 * and clips, and a clip is a function that gives the pose of those layers at a moment in seconds.
 * The layer names must match the keys of the pose, which is why layers and poses made in series
 * use the same prefix and count. The two card effects share one movement that hides the back at
 * the hit and sends e_hit at that same moment, while petals, threads and light are timed around
 * it.
 */
import { brushed, circle, path } from '../art/draw';
import { eachOf, effect, many, once, out, pop, round, share, sized } from '../rigs/effects/kit';
import { halo, petal, rays, ring, star } from '../rigs/effects/shapes';
import type { Figure, Pose } from '../rigs/figure';
import { line, shade, shine, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

/** The distance from the centre of a card to its edges. */
const [WIDE, HIGH] = [62, 90];
/**
 * Used for the layers and for their poses, so that petal0 to petal9 exist in both.
 */
const PETALS = 10;
const [RED, DARK, GOLD] = ['#d1503f', '#8c3427', '#f2c765'];

/**
 * A rectangle about the origin with round corners; w and h are half sizes. With 62, 90 and 12 the
 * top edge runs straight from -50 to 50, and the card measures 124 by 180, the size of the faces
 * in art.ts. The radius must not exceed either half size.
 */
const rounded = (w: number, h: number, r: number): string =>
  `M${r - w} ${-h} H${w - r} Q${w} ${-h} ${w} ${r - h} V${h - r} Q${w} ${h} ${w - r} ${h} H${r - w} Q${-w} ${h} ${-w} ${h - r} V${r - h} Q${-w} ${-h} ${r - w} ${-h} Z`;

const heart = (size: number, color: string): string =>
  `<path transform="scale(${size})" d="M0 12 C-22 -2 -14 -18 -5 -15 C-1 -14 0 -9 0 -8 C0 -9 1 -14 5 -15 C14 -18 22 -2 0 12 Z" fill="${color}"/>`;

/** The back of a card: lacquer with a knot of red thread. */
const back = (ground: string, dark: string, rim: string): string =>
  solid(
    rounded(WIDE, HIGH, 12),
    ground,
    shade(`M10 ${-HIGH} H${WIDE} V${HIGH} H-30 Q40 20 10 ${-HIGH} Z`, 0.14) +
      shine(
        `M${8 - WIDE} ${20 - HIGH} Q${10 - WIDE} ${8 - HIGH} ${30 - WIDE} ${8 - HIGH} Q${16 - WIDE} 0 ${8 - WIDE} 20 Z`,
        0.3,
      ),
    3.5,
  ) +
  path(rounded(WIDE - 9, HIGH - 9, 8), { fill: 'none', stroke: rim, strokeWidth: 2.5 }) +
  circle(0, -8, 32, { fill: dark, opacity: 0.55 }) +
  circle(0, -8, 32, { fill: 'none', stroke: rim, strokeWidth: 2.5 }) +
  brushed('缘', 0, 8, 44, { fill: rim }) +
  line('M0 26 V40 M-6 40 H6 M-5 42 V66 M0 42 V72 M5 42 V66', rim, 3);

/**
 * Every third layer is a heart, numbers 0, 3, 6 and 9. The other six are petals in two shades.
 */
const petals = many(PETALS, (i) => ({
  name: `petal${i}`,
  svg: i % 3 ? `<g transform="scale(1.2)">${petal(i % 2 ? '#f3a0ae' : '#f8d0c8')}</g>` : heart(0.9, '#e0604d'),
}));

/** Petals and hearts that fly up from the centre and fall. */
const scattered = (time: number, from: number, lasts: number, far: number): Pose => {
  const t = share(time, from, from + lasts);
  return eachOf('petal', PETALS, (i) => {
    // The petals stand 36 degrees apart, and odd ones are moved on by 0.3 of a step, so petal 1
    // flies at 46.8 degrees instead of 36. This breaks up the regular circle.
    const angle = ((i + 0.3 * (i % 2)) / PETALS) * 2 * Math.PI;
    // Even petals go only 0.7 of the distance, which makes an inner and an outer ring: with far =
    // 74 they end at about 52 and 74.
    const way = far * out(t) * (i % 2 ? 1 : 0.7);
    // Positive y points down. The pulse lifts the petals for a while, and the term with t squared
    // pulls them down ever faster.
    return sized(0.6 + 0.6 * (1 - t), {
      x: Math.cos(angle) * way,
      y: Math.sin(angle) * way - 24 * pulse(t, 0, 1) + 50 * t * t,
      turn: (i % 2 ? 200 : -160) * t,
      alpha: pulse(time, from - 0.05, from + lasts),
    });
  });
};

/** The card comes down, trembles, and turns away when its face is shown. */
const turning = (time: number, hit: number): Pose[string] => {
  const come = share(time, 0, 0.22);
  // The tremble lies between the arrival and the turn, which takes the last 0.12 seconds before
  // the hit. With hit = 0.5 it lasts from 0.3 to 0.38, so a hit at 0.42 or earlier would leave no
  // time for it.
  const tremble = share(time, 0.3, hit - 0.12);
  const turn = share(time, hit - 0.12, hit);
  // Width shrinks to nothing while height grows by 6 percent, which looks like a card seen edge
  // on. The back is hidden once the turn is complete, so whatever shows the face has to take over
  // at the hit. The swing of the tremble grows up to 3.5 degrees.
  return {
    y: -90 * (1 - out(come)),
    wide: pop(come * 0.9 + 0.1) * (1 - turn),
    high: pop(come * 0.9 + 0.1) * (1 + 0.06 * turn),
    turn: tremble > 0 && turn < 1 ? 3.5 * tremble * Math.sin(time * 46) : 0,
    alpha: turn < 1 ? Math.min(1, come * 4) : 0,
  };
};

/**
 * The event is sent at the moment the back disappears. The other poses are spread last, so a key
 * named card among them would replace the turning.
 */
const card = (lasts: number, hit: number, more: (time: number) => Pose) =>
  once(lasts, (time) => ({ card: turning(time, hit), ...more(time) }), [[hit, 'e_hit']]);

/** An ordinary card. */
export const plainCard = (): Figure =>
  effect(
    [
      { name: 'ring', svg: ring('#f7dfa8', 86, 6) },
      { name: 'card', svg: back('#5c6f9c', '#33436b', '#e9d7a6') },
      ...petals,
    ],
    {
      a_1: card(0.95, 0.5, (time) => ({
        ring: sized(0.4 + 0.8 * out(share(time, 0.48, 0.9)), { alpha: 0.8 * pulse(time, 0.44, 0.9) }),
        ...scattered(time, 0.5, 0.42, 74),
      })),
    },
    { paper: [-150, -190, 300, 380], fine: 1.2 },
  );

/** Threads that come from both sides and are tied together. */
const threads = many(2, (i) => ({
  name: `thread${i}`,
  svg: line(
    i ? 'M0 0 C60 -50 90 60 150 10 C190 -20 210 20 230 0' : 'M0 0 C-60 50 -90 -60 -150 -10 C-190 20 -210 -20 -230 0',
    '#e0503f',
    6,
  ),
}));
const tied = (time: number, from: number, to: number): Pose =>
  eachOf('thread', 2, (i) => {
    // Both threads start 190 away on opposite sides and reach the centre together. They shrink
    // there to a quarter of their width and vanish at the end time.
    const t = share(time, from, to);
    return {
      x: (i ? 1 : -1) * 190 * (1 - out(t)),
      wide: 1 - 0.75 * t * t,
      high: 1 + 0.4 * wave(time * 3),
      alpha: time < to ? Math.min(1, t * 4) : 0,
    };
  });

/** The best cards: threads are tied around them, and light appears. */
export const fatedCard = (): Figure => {
  // The light builds up in order: the rays start 0.3 seconds before the hit, the core 0.12 before,
  // and the ring almost at the hit itself.
  const light = (time: number, hit: number, lasts: number): Pose => ({
    rays: sized(0.3 + 0.9 * out(share(time, hit - 0.25, hit + 0.3)), {
      turn: 50 * time,
      alpha: 0.9 * pulse(time, hit - 0.3, lasts),
    }),
    core: sized(0.3 + 1.1 * out(share(time, hit - 0.1, hit + 0.25)), { alpha: pulse(time, hit - 0.12, lasts - 0.1) }),
    ring: sized(0.3 + 1.2 * out(share(time, hit, hit + 0.45)), { alpha: pulse(time, hit - 0.03, hit + 0.5) }),
    ...scattered(time, hit, lasts - hit, 150),
  });
  // The three clips are the same scene at falling lengths, and the last has no poses for the
  // threads. Hit and length are written twice in each clip, for the card and for the light, and
  // must agree. The threads have to be gone before the card turns at hit - 0.12: 0.95 comes before
  // 0.98, and 0.72 before 0.73.
  return effect(
    [
      { name: 'rays', svg: rays('#ffd98a', 14, 40, 178, 11) },
      { name: 'card', svg: back(RED, DARK, GOLD) },
      ...threads,
      { name: 'core', svg: halo('#ffd0a0', 120) },
      { name: 'ring', svg: ring('#ffe9b8', 118, 9) + ring('#f3a06a', 104, 3) },
      ...petals,
    ],
    {
      a_1: card(2, 1.1, (time) => ({ ...tied(time, 0.25, 0.95), ...light(time, 1.1, 2) })),
      a_2: card(1.6, 0.85, (time) => ({ ...tied(time, 0.2, 0.72), ...light(time, 0.85, 1.6) })),
      a_3: card(1.25, 0.6, (time) => light(time, 0.6, 1.25)),
    },
    { paper: [-250, -220, 500, 440], fine: 1.2 },
  );
};

/** A permanent glow behind a card. */
export const fatedLight = (): Figure =>
  effect(
    [
      { name: 'rays', svg: rays('#ffcf87', 12, 60, 142, 12) },
      { name: 'core', svg: halo('#ff9d76', 128) },
      ...many(6, (i) => ({ name: `spark${i}`, svg: i % 2 ? star('#fff0c4', 13) : heart(0.6, '#ff8f7a') })),
    ],
    {
      a_1: round(3, (turn) => ({
        rays: sized(1 + 0.05 * wave(turn), { turn: 30 * turn, alpha: 0.75 }),
        core: sized(1 + 0.05 * wave(turn, 0.3), { alpha: 0.75 }),
        ...eachOf('spark', 6, (i) => {
          // Each spark is a sixth of the round behind the next one. The remainder brings it back
          // to the start, so the loop has no visible seam.
          const t = (turn + i / 6) % 1;
          // A spark rises from the lower edge, y = 90, to -100, and sways 40 to 68 from the
          // centre, near the side edges of the card.
          return sized(0.9, {
            x: (i % 2 ? 1 : -1) * (54 + 14 * Math.sin(i * 2 + 6.3 * t)),
            y: 90 - 190 * t,
            alpha: pulse(t, 0, 1),
          });
        }),
      })),
    },
    { paper: [-160, -170, 320, 340] },
  );

/** A card is spun into silk. */
export const silkSpin = (): Figure =>
  effect(
    [
      {
        name: 'silk0',
        svg: line('M-54 30 C-70 -20 20 -60 50 -20 C70 14 -10 40 -24 6 C-30 -16 16 -24 20 -2', '#e4f3f6', 7),
      },
      { name: 'silk1', svg: line('M54 -40 C70 20 -20 60 -50 20 C-70 -14 10 -40 24 -6', '#a9d5e2', 5) },
      { name: 'core', svg: halo('#cfeef6', 80) },
      ...many(5, (i) => ({ name: `spark${i}`, svg: star('#ffffff', 13) })),
    ],
    {
      a_1: once(
        0.8,
        (time) => {
          // The divisor is the length of the clip and has to change with it.
          const t = time / 0.8;
          // Both strands fade together but turn in opposite directions. The sparks leave at about
          // the time of the hit, and the factor 1.26 is close to a fifth of a full circle, which
          // spaces the five evenly.
          const spin = { alpha: pulse(time, -0.02, 0.75) };
          return {
            silk0: sized(0.5 + 0.7 * out(t), { ...spin, turn: 420 * t }),
            silk1: sized(0.4 + 0.8 * out(t), { ...spin, turn: -380 * t }),
            core: sized(0.3 + pulse(time, 0.1, 0.6), { alpha: pulse(time, 0.1, 0.7) }),
            ...eachOf('spark', 5, (i) => ({
              x: 80 * out(share(time, 0.35, 0.8)) * Math.cos(i * 1.26),
              y: 80 * out(share(time, 0.35, 0.8)) * Math.sin(i * 1.26),
              alpha: pulse(time, 0.33, 0.8),
            })),
          };
        },
        [[0.36, 'e_hit']],
      ),
    },
    { paper: [-130, -130, 260, 260] },
  );

/** By the names used in the game. */
export const suitCards = {
  sp_ui_tianciliangyuan_turn_0: plainCard,
  sp_ui_tianciliangyuan_turn_7: fatedCard,
  sp_ui_tianciliangyuan_redstand: fatedLight,
  sp_ui_tianciliangyuan_kfj: silkSpin,
};
