/*
 * Builds the effects of blows and fast movements as `Figure` objects, out of SVG pieces and clips
 * that work out a pose from the time alone. Each exported function hands its pieces and an `a_1`
 * clip to `effect`, which makes a joint and a part with the name of each piece. A pose reaches a
 * piece by that name, so the keys it returns have to match the piece list. A pose given to `once`
 * receives seconds, while one given to `round` receives a share of the loop. The poses keep
 * nothing between frames.
 */
import type { Figure } from '../figure';
import { pulse } from '../moments';
import type { Colors } from './flashes';
import { eachOf, effect, many, once, out, pop, round, share, sized } from './kit';
import { halo, ring, star } from './shapes';

/**
 * Both the piece list from `bits` and the pose from `splinters` count with this, so every `bit`
 * name in the pose has a piece behind it.
 */
const SPLINTERS = 7;

/** The trail of a blade. */
const trace = (color: string, wide: number): string =>
  `<path d="M-150 26 C-70 -${wide} 70 -${wide} 150 26 C70 ${16 - wide * 0.35} -70 ${16 - wide * 0.35} -150 26 Z" fill="${color}"/>`;

/** Splinters that fly in the direction of the hit, then fall. */
const splinters = (t: number, far: number) =>
  eachOf('bit', SPLINTERS, (i) => {
    // Spreads the splinters around straight right, in radians: the first flies at -0.9, the fourth
    // at 0 and the last at 0.9. As y points down in SVG, negative angles go upwards.
    const angle = -0.9 + i * 0.3;
    // Odd splinters go the whole distance and even ones 66 % of it, so they don't end on one clean
    // arc: with `far` at 130 they reach 130 and about 86.
    const way = far * out(t) * (i % 2 ? 1 : 0.66);
    // The fall grows with the square of `t`, so it shows mostly late: 17.5 px at half time, 70 px
    // at the end. Opacity stays full up to 0.6 and then drops evenly, for example to 0.5 at `t`
    // 0.8.
    return sized(1.15 - 0.7 * t, {
      x: 24 + Math.cos(angle) * way,
      y: Math.sin(angle) * way + 70 * t * t,
      turn: 300 * t,
      alpha: t < 0.6 ? 1 : (1 - t) / 0.4,
    });
  });

const bits = ({ rim, spark }: Colors) =>
  many(SPLINTERS, (i) => ({
    name: `bit${i}`,
    svg: `<path d="M0 -15 L7 6 L-6 9 Z" fill="${i % 2 ? spark : rim}" stroke="#3a332a" stroke-width="2" stroke-linejoin="round"/>`,
  }));

/** The hit of a blade: a quick trail and a white spark. `twice` adds a second trail across the first. */
export const cut = (colors: Colors, twice = false): Figure =>
  effect(
    [
      { name: 'glow', svg: halo(colors.light, 92) },
      { name: 'cut', svg: trace(colors.rim, 62) + trace('#fffdf2', 40) },
      ...(twice ? [{ name: 'cross', svg: trace(colors.rim, 62) + trace('#fffdf2', 40) }] : []),
      { name: 'spark', svg: star('#ffffff', 74) },
      ...bits(colors),
    ],
    {
      a_1: once(twice ? 0.42 : 0.32, (time) => {
        // Moves one trail, which begins at `from` seconds and takes 0.2 s. It stretches from 0.3
        // to 1.4 in width while it thins from 1.1 to 0.2 in height. The second trail begins at
        // 0.09 and is done at 0.29, which fits in the longer clip of 0.42 s.
        const swing = (from: number, turn: number) => {
          const t = share(time, from, from + 0.2);
          return { wide: 0.3 + 1.1 * out(t), high: 1.1 - 0.9 * t, turn, alpha: pulse(t, -0.5, 1) };
        };
        // `cross` is posed only with `twice`, just as its piece exists only then; spreading
        // `false` adds nothing. The spark is the quickest part and settles at 1.4 after a ninth of
        // a second, while the glow needs 0.2 s to reach 1.2.
        return {
          glow: sized(0.5 + 0.7 * out(time * 5), { alpha: 0.9 * pulse(time, -0.1, 0.24) }),
          cut: swing(0, 34),
          ...(twice && { cross: swing(0.09, -38) }),
          spark: sized(0.3 + 1.1 * pop(time * 9), { turn: 40 * time, alpha: pulse(time, -0.08, 0.2) }),
          ...splinters(share(time, 0.02, twice ? 0.42 : 0.32), twice ? 190 : 130),
        };
      }),
    },
  );

/** A hard blow to the ground, with a spreading ring of dust. */
export const quake = (color: string, shade: string): Figure =>
  effect(
    [
      {
        name: 'cracks',
        svg: `<g transform="scale(1 .36)" fill="none" stroke="${shade}" stroke-width="9" stroke-linecap="round" stroke-linejoin="round">${[0, 1, 2, 3, 4, 5, 6].map((i) => `<path transform="rotate(${i * 51})" d="M26 0 L${72 + (i % 3) * 16} ${i % 2 ? 14 : -12} L${120 + (i % 2) * 26} 2"/>`).join('')}</g>`,
      },
      { name: 'wave', svg: `<g transform="scale(1 .36)">${ring(color, 150, 26)}${ring('#fffdf2', 138, 7)}</g>` },
      ...many(6, (i) => ({
        name: `stone${i}`,
        svg: `<path d="M-12 8 L-9 -9 L6 -12 L13 3 L3 11 Z" fill="${i % 2 ? color : shade}" stroke="#3a332a" stroke-width="3" stroke-linejoin="round"/>`,
      })),
    ],
    {
      a_1: once(0.7, (time) => ({
        cracks: sized(0.5 + 0.5 * out(time * 6), { alpha: 0.8 * Math.min(1, (0.7 - time) * 3) }),
        wave: sized(0.3 + out(time * 2), { alpha: 0.85 * Math.max(0, 1 - time * 2.2) }),
        ...eachOf('stone', 6, (i) => {
          // The stones fly for the first 0.5 s of the 0.7 s clip. After that `share` holds `t` at
          // 1, where their opacity is 0, so they vanish on landing while the cracks are still
          // fading.
          const t = share(time, 0, 0.5);
          // The height is a parabola: `4 * t * (1 - t)` is 0 at both ends and 1 in the middle, so
          // stones peak at 90, 116 or 142 px. Sideways they end between -130 and 130, and the
          // offset of 2.5 means that none goes straight up.
          return sized(1 - 0.4 * t, {
            x: (i - 2.5) * 52 * out(t),
            y: -(90 + 26 * (i % 3)) * 4 * t * (1 - t),
            turn: (i % 2 ? 300 : -260) * t,
            alpha: t < 1 ? 1 : 0,
          });
        }),
      })),
    },
    { paper: [-200, -120, 400, 240] },
  );

/** An arrow with lines of air. */
export const arrow = (): Figure =>
  effect(
    [
      {
        name: 'wake',
        steady: true,
        svg: '<path d="M60 0 L-40 -9 L-190 0 L-40 9 Z" fill="#e9f6ff" opacity=".75"/>',
      },
      {
        name: 'arrow',
        steady: true,
        svg: '<path d="M-74 0 H66" stroke="#3a332a" stroke-width="11" stroke-linecap="round"/><path d="M-74 0 H66" stroke="#c98f4e" stroke-width="5" stroke-linecap="round"/><path d="M62 -15 L98 0 L62 15 L70 0 Z" fill="#dfe8ee" stroke="#3a332a" stroke-width="4" stroke-linejoin="round"/><path d="M-50 0 L-66 -17 L-96 -17 L-80 0 L-96 17 L-66 17 Z" fill="#c5523f" stroke="#3a332a" stroke-width="4" stroke-linejoin="round"/>',
      },
    ],
    { a_1: round(0.2, (turn) => ({ wake: { wide: 1 + 0.2 * Math.sin(turn * 6.28), alpha: 0.9 } })) },
    { paper: [-200, -30, 310, 60] },
  );

/** A crescent of wind from a fan. */
export const gust = ({ light, rim }: Colors): Figure =>
  effect(
    [
      {
        name: 'old',
        svg: `<path d="M-46 -62 C8 -44 8 44 -46 62 C-16 30 -16 -30 -46 -62 Z" fill="${light}" opacity=".6"/>`,
      },
      {
        name: 'blade',
        steady: true,
        svg: `<path d="M-30 -84 C56 -60 56 60 -30 84 C14 44 14 -44 -30 -84 Z" fill="${rim}"/><path d="M-18 -70 C44 -48 44 48 -18 70 C20 36 20 -36 -18 -70 Z" fill="#fffdf2"/>`,
      },
      ...many(4, (i) => ({ name: `mote${i}`, svg: star(i % 2 ? rim : light, 13) })),
    ],
    {
      a_1: round(0.3, (turn) => ({
        blade: { high: 1 + 0.06 * Math.sin(turn * 6.28) },
        old: { x: -30 - 40 * turn, alpha: 1 - turn, high: 1 - 0.2 * turn },
        ...eachOf('mote', 4, (i) => {
          // Shifts each mote by a quarter of the loop and wraps it. With `turn` at 0.5 the last
          // one is at 1.25, thus 0.25. A full turn brings back the starting values, so the loop
          // has no jump.
          const t = (turn + i / 4) % 1;
          // Each mote keeps its own height and only drifts left, from -20 to -130.
          return { x: -20 - 110 * t, y: 46 * Math.sin(i * 2.4), turn: 200 * t, alpha: pulse(t, 0, 1) };
        }),
      })),
    },
    { paper: [-140, -100, 220, 200] },
  );

/** The trail of a very fast movement, from the origin to 320 px to the right. */
export const streak = ({ light, rim }: Colors): Figure => {
  // Draws a drop shape that starts as a point at the origin and ends rounded at 320. `half` places
  // the control points of the curves, so the shape is thinner than it suggests: at most two thirds
  // of `half` to each side, about 29 px for 44.
  const stroke = (color: string, half: number, opacity = 1): string =>
    `<path d="M0 0 Q150 ${-half} 316 ${-half * 0.5} Q324 0 316 ${half * 0.5} Q150 ${half} 0 0 Z" fill="${color}" opacity="${opacity}"/>`;
  return effect(
    [
      { name: 'air', svg: stroke(light, 44, 0.55) },
      { name: 'core', svg: stroke(rim, 15, 0.8) + stroke('#ffffff', 7) },
    ],
    {
      a_1: once(0.32, (time) => {
        // The divisor has to equal the clip length, or the streak would end early or be cut off.
        const t = time / 0.32;
        // The core closes to a line while the air only shrinks to half its height. The core stays
        // opaque for the first half, because `2 * (1 - t)` is capped at 1, and is at 0.5 when `t`
        // is 0.75.
        return {
          air: { high: 1 - 0.5 * t, alpha: 1 - t },
          core: { high: 1.2 * (1 - t), alpha: Math.min(1, 2 * (1 - t)) },
        };
      }),
    },
    { paper: [-10, -50, 350, 100] },
  );
};
