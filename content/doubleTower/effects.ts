/*
 * Builds animated effects from named SVG parts and clips, where a clip is a function of time that
 * gives the parts their place, size and alpha. Drawings such as the flame, bubble and shell are
 * strings made once at load and repeated under numbered part names. Looping clips come from round
 * and follow a turn value, while single strikes come from once, with a time window for each part
 * and events such as 'e_hit' placed to suit the picture. Effects for units pass through onUnits,
 * which adds further clip names. The table at the end holds functions, so a figure is built only
 * when its entry is called.
 */
import { circle, path } from '../art/draw';
import { eachOf, effect, many, once, out, pop, round, share, sized } from '../rigs/effects/kit';
import { dizzy, shield, smoke } from '../rigs/effects/lasting';
import { banner } from '../rigs/effects/scenes';
import { five, halo, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { INK, line, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

// Effects of attacks, burning and support between both ships.

const FLAME =
  '<path d="M0 34 C-28 30 -26 0 -12 -14 C-12 -4 -4 -2 -4 -10 C-8 -28 4 -40 8 -52 C10 -34 28 -20 24 6 C23 24 14 33 0 34 Z" fill="#ef6a2c"/><path d="M0 28 C-14 26 -12 8 -4 0 C-2 8 4 4 6 -10 C14 0 16 24 0 28 Z" fill="#ffe08a"/>';
const drop = (color: string): string =>
  solid(
    'M0 -22 C9 -8 16 0 14 10 C12 21 -12 21 -14 10 C-16 0 -9 -8 0 -22 Z',
    color,
    line('M-6 6 C-7 12 -3 14 0 14', '#ffffff', 3),
    2.6,
  );
const bubble =
  circle(0, 0, 15, { fill: '#8fd14f', opacity: 0.8, stroke: '#4f8a2a', strokeWidth: 3 }) +
  circle(-5, -5, 4, { fill: '#f4ffe0' });
/**
 * Three double-ended strokes at 0, 60 and 120 degrees make six equal arms, so the flake looks the
 * same after each turn of 60 degrees. The loop in frost relies on this.
 */
const flake = Array.from(
  { length: 3 },
  (_, i) =>
    `<path d="M-18 0 H18 M-12 -5 L-7 0 L-12 5 M12 -5 L7 0 L12 5" transform="rotate(${i * 60})" stroke="#e8fbff" stroke-width="5" stroke-linecap="round" fill="none"/>`,
).join('');

/** Buff effects need one animation for units, and one for each level of a ship. */
export function onUnits(figure: Figure): Figure {
  // With a single clip, other falls back to first, so all the names added below lead to that one
  // clip.
  const { a_1: first, a_2: other = first } = figure.clips;
  // Some animations begin with an entrance, which must not be repeated in a loop.
  const there = first.loop ? first : other;
  // Gives a_1_1 and then t_1_1 to t_6_1, one name for each of six ship levels.
  const names = ['a_1_1', ...Array.from({ length: 6 }, (_, i) => `t_${i + 1}_1`)];
  // The original clips stay, and the new names are only further references to them. In alone, for
  // example, a_1 loops, so a_1_1 and the ship names show the pale star, and a_1_2 shows the bright
  // one.
  return {
    ...figure,
    clips: { ...figure.clips, ...Object.fromEntries(names.map((name) => [name, there])), a_1_2: other },
  };
}

/**
 * Used for the number of parts, the lookup of their names and their spacing in time, which must
 * all agree.
 */
const PIECES = 4;
/** Particles that rise around a unit and fade. */
const rising = (svg: string, glow: string, far = 60): Figure =>
  onUnits(
    effect(
      [{ name: 'glow', svg: halo(glow, 60), steady: true }, ...many(PIECES, (i) => ({ name: `piece${i}`, svg }))],
      {
        a_1: round(1, (turn) => ({
          glow: sized(1 + 0.12 * wave(turn), { alpha: 0.35 }),
          ...eachOf('piece', PIECES, (i) => {
            // Spaces the pieces evenly through the loop: at turn 0 they stand at 0, 0.25, 0.5 and
            // 0.75. The remainder sends a piece that reaches 1 back to its start.
            const t = (turn + i / PIECES) % 1;
            // At the wrap a piece jumps from y = 24 - far back to 24, so its alpha pulse spans
            // exactly 0 to 1. With far = 60 it rises from 24 to -36. The size pulse has a wider
            // range, so a piece is not at its smallest when it appears.
            return sized(0.5 + 0.5 * pulse(t, -0.2, 1.1), {
              x: 36 * Math.sin(i * 2.4 + t),
              y: 24 - far * t,
              alpha: pulse(t, 0, 1),
            });
          }),
        })),
      },
    ),
  );

/** Flakes in a flat ring around the feet. */
const frost = (): Figure =>
  onUnits(
    effect(
      [
        {
          name: 'ring',
          svg: circle(0, 0, 54, { fill: '#9fe4ff', opacity: 0.3 }) + ring('#dff7ff', 54, 5),
          steady: true,
        },
        ...many(3, (i) => ({ name: `flake${i}`, svg: flake, steady: true })),
      ],
      {
        a_1: round(1.6, (turn) => ({
          ring: { high: 0.34 },
          ...eachOf('flake', 3, (i) => {
            // The flakes stay a third of a circle apart and make one full round in each loop, so
            // the end meets the beginning.
            const angle = (turn + i / 3) * Math.PI * 2;
            // The radii 17 and 50 have the ratio 0.34, the same as the ring's height, so the
            // flakes follow its flattened edge. Size peaks at 1 where y is greatest, at the front,
            // and drops to 0.6 at the back. Each flake spins 120 degrees per loop, which its
            // symmetry turns into an unbroken spin.
            return sized(0.8 + 0.2 * Math.sin(angle), {
              x: 50 * Math.cos(angle),
              y: 17 * Math.sin(angle) - 8,
              turn: 120 * turn,
            });
          }),
        })),
      },
    ),
  );

/** Effect of a hero without others of his class: a bright star if the bonus is active, or a pale one. */
const alone = (): Figure => {
  // One alpha sets both parts: 0.1 gives a faint glow and a star at 0.5, while 0.6 gives a strong
  // glow and a fully opaque star.
  const shines = (alpha: number) =>
    round(1.2, (turn) => ({
      glow: sized(1 + 0.15 * wave(turn), { y: -150, alpha }),
      star: sized(1 + 0.06 * wave(turn), { y: -150, alpha: 0.4 + alpha }),
    }));
  return onUnits(
    effect(
      [
        { name: 'glow', svg: halo('#ffe28a', 50), steady: true },
        { name: 'star', svg: five('#ffd24a', 22), steady: true },
      ],
      { a_1: shines(0.1), a_2: shines(0.6) },
    ),
  );
};

/**
 * The path ends at 0,0, so a part's x is the point where its bolt strikes. The lightning draws it
 * twice, a thin white core over a wide yellow line.
 */
const bolt = (color: string, width: number): string =>
  path('M0 -420 L-26 -300 L16 -280 L-20 -170 L22 -150 L-8 -40 L10 -34 L0 0', {
    fill: 'none',
    stroke: color,
    strokeWidth: width,
    strokeLinejoin: 'round',
  });

/** Light gathers, then three bolts strike one after another. */
const lightning = (): Figure =>
  effect(
    [
      { name: 'flash', svg: halo('#fff6b8', 190) },
      ...many(3, (i) => ({ name: `bolt${i}`, svg: bolt('#ffd23c', 22) + bolt('#ffffff', 9) })),
      { name: 'wave', svg: ring('#ffe98a', 120, 12) },
    ],
    {
      a_1: once(
        1,
        (time) => ({
          flash: sized(0.4 + out(time * 1.4), { alpha: 0.8 * pulse(time, 0, 1) }),
          wave: {
            ...sized(0.3 + 1.6 * out(share(time, 0.4, 0.95)), { alpha: time < 0.4 ? 0 : 1 - share(time, 0.7, 0.95) }),
            high: 0.5,
          },
          ...eachOf('bolt', 3, (i) => {
            // Bolt i starts at 0.28 + 0.1 * i and has its full height 0.12 later, at 0.4, 0.5 and
            // 0.6. These are the times of the three 'hit' events, so change both together.
            const from = 0.28 + 0.1 * i;
            // The bolts stand at x = -130, 0 and 130, with the middle one mirrored so that they
            // look less alike. The check against from keeps a bolt hidden before its start, when
            // the fade alone would leave it visible.
            return {
              x: (i - 1) * 130,
              high: out(share(time, from, from + 0.12)),
              wide: i % 2 ? -1 : 1,
              alpha: time < from ? 0 : 1 - share(time, from + 0.2, from + 0.38),
            };
          }),
        }),
        [0, 1, 2].map((i) => [0.4 + 0.1 * i, 'hit'] as const),
      ),
    },
    { paper: [-260, -460, 520, 660] },
  );

const shell = solid(
  'M-20 0 A20 20 0 1 0 20 0 A20 20 0 1 0 -20 0 Z',
  '#4a4650',
  circle(-7, -7, 5, { fill: '#ffffff', opacity: 0.6 }),
  3,
);
/** Cannonballs fall on the ship. */
const cannonade = (): Figure =>
  effect(
    [
      ...many(5, (i) => ({ name: `blast${i}`, svg: halo('#ff9a3c', 70) + five('#ffe08a', 40) })),
      ...many(5, (i) => ({ name: `ball${i}`, svg: shell })),
    ],
    {
      a_1: once(
        1,
        (time) => ({
          ...eachOf('ball', 5, (i) => {
            // Each ball falls for 0.3, starting 0.07 after the one before it.
            const t = share(time, 0.07 * i, 0.07 * i + 0.3);
            // The square makes the fall speed up: at t = 0.5 the ball is still at y = -270 of its
            // -360, and 45 to the side of its target. It shows only strictly inside its window, so
            // none waits in the air or lies on the deck.
            return { x: (i - 2) * 62 + 90 * (1 - t), y: -360 * (1 - t * t), alpha: t > 0 && t < 1 ? 1 : 0 };
          }),
          ...eachOf('blast', 5, (i) => {
            // The blast begins at the moment its ball's window ends. The last one runs from 0.58
            // to 0.96, which still fits the clip of length 1.
            const t = share(time, 0.07 * i + 0.3, 0.07 * i + 0.68);
            return sized(0.3 + 1.2 * out(t), { x: (i - 2) * 62, turn: 40 * i, alpha: t > 0 ? 1 - t : 0 });
          }),
        }),
        [[0.4, 'e_hit']],
      ),
    },
    { paper: [-260, -420, 520, 560] },
  );

/** A ring that spreads over the whole battlefield. */
const shock = (): Figure =>
  effect(
    [
      { name: 'light', svg: halo('#d8a8ff', 190) },
      { name: 'ring', svg: ring('#f0d8ff', 150, 22) + ring('#9a5fd8', 170, 12) },
      { name: 'second', svg: ring('#ffffff', 150, 10) },
      ...many(8, (i) => ({ name: `spark${i}`, svg: star('#fff0ff', 24) })),
    ],
    {
      a_1: once(
        1,
        (time) => ({
          light: sized(1.4 * pop(share(time, 0, 0.3)), { alpha: 0.9 * (1 - share(time, 0.35, 0.8)) }),
          ring: sized(0.2 + 2.2 * out(share(time, 0.2, 0.9)), { alpha: 1 - share(time, 0.5, 0.95) }),
          second: sized(0.2 + 1.7 * out(share(time, 0.35, 1)), { alpha: pulse(time, 0.3, 1) }),
          ...eachOf('spark', 8, (i) => {
            // All sparks share this progress and differ only in direction.
            const t = out(share(time, 0.25, 1));
            // 0.785 is about an eighth of a full circle in radians, so eight sparks spread evenly
            // to a distance of 330. They shrink from 1.2 to 0.2 on the way. Without the time
            // check, they would show at the centre before the burst begins.
            return sized(1.2 - t, {
              x: 330 * t * Math.cos(i * 0.785),
              y: 330 * t * Math.sin(i * 0.785),
              turn: 160 * t,
              alpha: time > 0.25 ? 1 - t : 0,
            });
          }),
        }),
        [[0.4, 'e_hit']],
      ),
    },
    { paper: [-210, -210, 420, 420] },
  );

const crest = path(
  'M-260 60 C-230 -40 -170 -70 -130 -10 C-110 -80 -50 -90 -20 -14 C10 -90 80 -84 100 -12 C140 -76 210 -50 260 60 Z',
  {
    fill: '#4fb4cf',
    stroke: INK,
    strokeWidth: 4,
  },
);
const foam = line(
  'M-236 20 C-210 -30 -172 -50 -138 6 M-112 -10 C-90 -62 -52 -66 -28 4 M6 -10 C30 -66 76 -62 92 6 M120 -8 C150 -50 200 -30 232 30',
  '#f4feff',
  12,
);
/** A flood that moves from the player's side to the opponent's. */
const flood = (): Figure =>
  effect(
    [
      ...many(3, (i) => ({ name: `wave${i}`, svg: crest + foam })),
      ...many(6, (i) => ({ name: `drop${i}`, svg: drop('#9fe4f4') })),
    ],
    {
      a_1: once(
        1.1,
        (time) => ({
          ...eachOf('wave', 3, (i) => {
            // The windows overlap, each starting 0.1 later. The middle wave's window, 0.1 to 0.9,
            // is centred on 0.5, when 'e_hit' fires.
            const t = share(time, 0.1 * i, 0.1 * i + 0.8);
            // A wave travels up the screen from y = 260 to -260. The power of 0.5 lifts the low
            // values of the pulse, 0.25 to 0.5 for example, so the wave is solid for more of its
            // way.
            return {
              y: 260 - 520 * t,
              x: 30 * wave(t, i / 3),
              wide: 1.2,
              high: 0.7 + 0.6 * pulse(t, 0, 1),
              alpha: pulse(t, 0, 1) ** 0.5,
            };
          }),
          ...eachOf('drop', 6, (i) => {
            // The last drop runs from 0.4 to 1, inside the clip of length 1.1.
            const t = share(time, 0.15 + 0.05 * i, 0.75 + 0.05 * i);
            // The squared term slows the rise: y goes from 160 to 10 in the first half, but only
            // on to -60 in the second.
            return sized(1.2, { x: -200 + 80 * i, y: 160 - 380 * t + 160 * t * t, alpha: pulse(t, 0, 1) });
          }),
        }),
        [[0.5, 'e_hit']],
      ),
    },
    { paper: [-280, -110, 560, 190] },
  );

/**
 * The cloth ends at y = -34, where the cords start, and the cords run to -20, just inside the
 * crate's top edge at -22. Move these drawings together, or gaps appear.
 */
const cloth = (fill: string): string =>
  solid(
    'M0 -150 C58 -150 66 -96 44 -62 L18 -34 H-18 L-44 -62 C-66 -96 -58 -150 0 -150 Z',
    fill,
    path('M-14 -150 C-30 -110 -22 -60 -10 -34 H10 C22 -60 30 -110 14 -150 Z', { fill: '#fff3d0', opacity: 0.85 }),
    4,
  );
const crate = solid('M-26 -22 H26 V16 H-26 Z', '#c98f52', line('M-26 -4 H26 M0 -22 V16', '#7a4a2a', 4), 3.5);
/** A paper balloon with a crate: it swings, opens, and shines. */
const balloon = (): Figure => {
  // The offset of 0.3 keeps the stretching of the cloth out of step with the swing.
  const hangs = (turn: number) => ({ all: { turn: 5 * wave(turn) }, balloon: { high: 1 + 0.02 * wave(turn, 0.3) } });
  // The clips follow the balloon's states: a_1 hangs, a_2 opens once, a_3 shines. Since a_2 ends
  // with the balloon and cords faded out, a_3 must hide them again, or they would return.
  return effect(
    [
      { name: 'light', svg: halo('#ffe9a0', 80) },
      { name: 'cords', svg: line('M-16 -34 L-20 -20 M16 -34 L20 -20', INK, 3), steady: true },
      { name: 'balloon', svg: cloth('#e0604a'), steady: true },
      { name: 'crate', svg: crate, steady: true },
      ...many(6, (i) => ({ name: `star${i}`, svg: star('#fff0a8', 16) })),
    ],
    {
      a_1: round(1.6, hangs),
      a_2: once(0.6, (time) => ({
        balloon: { y: -90 * out(time * 1.8), alpha: 1 - share(time, 0.15, 0.5) },
        cords: { alpha: 1 - share(time, 0, 0.15) },
        crate: sized(1 + 0.25 * pulse(time, 0.1, 0.4)),
        light: sized(pop(share(time, 0.25, 0.6)), { alpha: 0.9 }),
        ...eachOf('star', 6, (i) => {
          const t = out(share(time, 0.25, 0.6));
          // The absolute value sends every star upwards from y = -30, never below it. Star 0 ends
          // at x = 70 and about y = -57.
          return sized(1.2 - 0.6 * t, {
            x: 70 * t * Math.cos(i),
            y: -30 - 70 * t * Math.abs(Math.sin(i * 1.3 + 0.4)),
            alpha: pulse(time, 0.25, 0.62),
          });
        }),
      })),
      a_3: round(1, (turn) => ({
        balloon: { alpha: 0 },
        cords: { alpha: 0 },
        light: sized(1 + 0.1 * wave(turn), { alpha: 0.8 }),
      })),
    },
    { paper: [-90, -170, 180, 260] },
  );
};

export const towerEffects: Record<string, () => Figure> = {
  sp_dt_buff_fire: () => rising(FLAME, '#ff8a3c'),
  sp_dt_buff_poison: () => rising(bubble, '#9fe05a'),
  // The negative distance makes the drops fall, from y = 24 to 70, instead of rising.
  sp_dt_buff_bleed: () => rising(drop('#d8423a'), '#e0604a', -46),
  sp_dt_buff_slow: frost,
  // Ready-made figures also need onUnits, to gain the clip names for units and ship levels.
  sp_dt_buff_stun: () => onUnits(dizzy()),
  sp_dt_buff_shield: () => onUnits(shield({ light: '#ffe9a8', rim: '#f0b93c', spark: '#ffffff' })),
  sp_dt_buff_alone: alone,
  sp_dt_lightning: lightning,
  sp_dt_strike_1: cannonade,
  sp_dt_strike_2: shock,
  sp_dt_strike_3: flood,
  sp_dt_summon: () => smoke('#f4f0ff', '#b9a8d8'),
  sp_dt_balloon: balloon,
  sp_ui_dt_juezhan: () => banner({ text: '决战', color: '#ffd24a', cloth: '#a8322a', glad: false }),
};
