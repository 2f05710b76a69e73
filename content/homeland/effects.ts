/*
 * Builds the animated figures of the homeland: the scroll of the draw, the bursts and lights
 * around its finds, the swap of a piece, and the wishing tree. Each builder lists named parts,
 * from back to front, and gives clips that compute a pose for these names from a time or from the
 * share of a loop. A pose reaches a part only by its name, so names such as `petal0` must agree in
 * both places. `homelandFigures` maps each figure's name to a function that builds it.
 */
import { group } from '../art/draw';
import { type Colors, rise } from '../rigs/effects/flashes';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, petal, rays, ring, star } from '../rigs/effects/shapes';
import type { Figure, Pose } from '../rigs/figure';
import { line, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';
import * as draw from './shapes';

const GOLD: Colors = { light: '#ffe08a', rim: '#f0b43c', spark: '#fff3c4' };
const PINK = '#f7a9bd';

// ---- the draw

const [WIDE, HIGH] = [600, 460];
/**
 * Ends 14 px inside the full width, at x = -286 and 286, which is where the centres of the two
 * rods lie, so the rods cover its edges.
 */
const sheet = solid(
  `M${-WIDE / 2 + 14} ${-HIGH / 2 + 8} H${WIDE / 2 - 14} V${HIGH / 2 - 8} H${-WIDE / 2 + 14} Z`,
  '#fffaf0',
  '',
  2.4,
);
/**
 * A wooden rod around the given x with a gold cap at each end, drawn after the wood to lie on top
 * of it.
 */
const rod = (x: number): string =>
  solid(`M${x - 11} ${-HIGH / 2 - 4} H${x + 11} V${HIGH / 2 + 4} H${x - 11} Z`, '#8a5d47', '', 3) +
  solid(`M${x - 15} ${-HIGH / 2 - 4} H${x + 15} V${-HIGH / 2 + 14} H${x - 15} Z`, '#f2c75c', '', 2.4) +
  solid(`M${x - 15} ${HIGH / 2 - 14} H${x + 15} V${HIGH / 2 + 4} H${x - 15} Z`, '#f2c75c', '', 2.4);

/**
 * SVG applies the scale first and then the shift, so `x` and `y` are px of the scroll and do not
 * grow with `size`.
 */
const at = (x: number, y: number, size: number, svg: string): string =>
  group(`translate(${x} ${y}) scale(${size})`, svg);
const hills =
  `<path d="M-270 60 Q-190 -70 -120 20 Q-40 -110 50 10 Q120 -60 180 20 Q230 -20 270 40 V190 H-270 Z" fill="#b9d8cf" opacity=".75"/>` +
  `<path d="M-270 130 Q-120 60 20 118 Q150 76 270 128 V206 H-270 Z" fill="#a5cf82"/>` +
  `<circle cx="176" cy="-128" r="34" fill="#ffb98a" opacity=".85"/>`;
/** Background of the painted scene, from far to near. */
const scenery = [
  hills,
  at(-40, 116, 1.06, draw.house(1.7, 34, '#3e8e7e', 2)),
  at(-190, 128, 1.04, draw.tree(1, '#f5b4c1')) + at(150, 140, 1.1, draw.pavilion(1.1, '#b5523f')),
];
/**
 * The dark line of 20 px under the green one of 13 px leaves an outline of 3.5 px on both sides of
 * the handle.
 */
const brush =
  line('M86 -112 L14 -12', '#3a332a', 20) +
  line('M86 -112 L14 -12', '#4f9a8a', 13) +
  solid('M24 -14 L4 -30 Q-16 -8 -14 30 Q16 22 28 -2 Z', '#fff3dc') +
  solid('M-14 30 Q-12 12 -4 4 Q8 10 12 14 Q2 28 -14 30 Z', '#e85850', '', 2.2);

const PETALS = 7;
const drifting = (turn: number): Pose =>
  eachOf('petal', PETALS, (i) => {
    // The petals share one path but are spread evenly over it: at the start of a turn petal 0 is
    // at 0 and petal 1 at 1/7. The remainder sends each back to the top after its fall.
    const t = (turn + i / PETALS) % 1;
    return sized(0.8, {
      x: -150 + 70 * i + 70 * t,
      y: -170 + 330 * t,
      turn: 200 * t + 50 * i,
      alpha: pulse(t, 0, 1),
    });
  });
/**
 * Gives all layers of the scenery the same alpha: 1 shows the garden, 0 leaves the paper empty.
 */
const painted = (seen: number): Pose => eachOf('scene', scenery.length, () => sized(1, { alpha: seen }));
/**
 * Sways around 170, 70, the point where the clips `a_3` and `a_5` hold the brush while it fades.
 */
const brushAt = (turn: number) => ({ x: 170 + 8 * wave(turn), y: 70 + 10 * wave(turn, 0.25), alpha: 1 });

/** A scroll on which a garden appears. It is empty during a draw. */
const scroll = (): Figure => {
  // The petals spread after `painted` use other part names, so neither pose overwrites the other.
  const rest = (turn: number): Pose => ({ ...painted(1), ...drifting(turn), brush: brushAt(turn) });
  // The loop during a draw: no garden, only a pulsing light. The three `a_4` clips look alike
  // here; the quality shows in the separate `reveal` figures, which use the same clip names.
  const glowing = (): ReturnType<typeof round> =>
    round(1.2, (turn) => ({ ...painted(0), light: sized(1.5, { alpha: 0.55 + 0.25 * wave(turn) }) }));
  // `a_1` opens the scroll and paints it, `a_2` is the loop with the finished garden, `a_3` fades
  // the garden out, `a_6` keeps the paper empty and `a_5` brings the garden back.
  return effect(
    [
      { name: 'sheet', svg: sheet, steady: true },
      { name: 'rodLeft', svg: rod(-WIDE / 2 + 14), steady: true },
      { name: 'rodRight', svg: rod(WIDE / 2 - 14), steady: true },
      ...scenery.map((svg, i) => ({ name: `scene${i}`, svg })),
      { name: 'light', svg: halo('#ffe9a0', 150) },
      ...many(PETALS, (i) => ({ name: `petal${i}`, svg: petal(i % 2 ? PINK : '#fbd3dc') })),
      { name: 'brush', svg: brush },
    ],
    {
      a_1: once(1.4, (time) => {
        // The paper unrolls from the middle within the first 0.5 s. The rods start 272 px further
        // in, at -14 and 14, and move out with the same `open` value, so they stay at the edges of
        // the paper. The layers then appear 0.22 s apart, the last one from 0.89 to 1.19 s, inside
        // the 1.4 s of the clip.
        const open = out(share(time, 0, 0.5));
        return {
          sheet: { wide: 0.06 + 0.94 * open },
          rodLeft: { x: (1 - open) * (WIDE / 2 - 28) },
          rodRight: { x: -(1 - open) * (WIDE / 2 - 28) },
          ...eachOf('scene', scenery.length, (i) => ({ alpha: share(time, 0.45 + 0.22 * i, 0.75 + 0.22 * i) })),
          brush: {
            x: -220 + 390 * share(time, 0.45, 1.3),
            y: 70 + 50 * Math.sin(time * 14),
            alpha: share(time, 0.4, 0.5),
          },
        };
      }),
      a_2: round(4.8, rest),
      a_3: once(0.5, (time) => ({
        ...painted(1 - share(time, 0, 0.45)),
        brush: { x: 170, y: 70, alpha: 1 - share(time, 0, 0.3) },
      })),
      a_5: once(0.6, (time) => ({
        ...painted(share(time, 0, 0.55)),
        brush: { x: 170, y: 70, alpha: share(time, 0.2, 0.6) },
      })),
      a_6: round(2, () => painted(0)),
      a_4huang: glowing(),
      a_4cheng: glowing(),
      a_4red: glowing(),
    },
    { paper: [-330, -250, 660, 500] },
  );
};

const BITS = 12;
/** Ink gathers and bursts into light. The animation's name contains the best quality of the draw. */
const reveal =
  (clip: string, { light, rim, spark }: Colors, size: number) =>
  (): Figure => {
    // Two phases that meet at 0.7 s. The formulas agree there, so nothing jumps in size: the core
    // reaches 0.2 + 0.5 = 0.7 and grows on from it, and the ring shrinks to 1.5 - 1.2 = 0.3 and
    // widens again. Whoever moves the 0.7 must change it in each condition, in both `share` calls
    // and in the event below.
    const pose = (time: number): Pose => {
      const gather = share(time, 0, 0.7);
      const burst = share(time, 0.7, 1.35);
      return {
        core: sized(0.2 + 0.5 * gather + 1.1 * out(burst), {
          alpha: time < 0.7 ? 0.4 + 0.6 * gather : 1 - burst * burst,
        }),
        rays: sized(0.2 + out(burst), { turn: 90 * time, alpha: burst > 0 ? 1 - burst : 0 }),
        ring: sized(time < 0.7 ? 1.5 - 1.2 * gather : 0.3 + 1.5 * out(burst), {
          alpha: time < 0.7 ? gather : 1 - burst,
        }),
        ...eachOf('bit', BITS, (i) => {
          // `gather` stays at 1 after the first phase, so the bits spiral inwards and then fly out
          // in straight lines.
          const angle = (i / BITS) * Math.PI * 2 + 2.4 * gather;
          // They close in from 222 px to 12 px, then fly out to 210, 260 or 310 px, depending on
          // `i % 3`.
          const far = time < 0.7 ? 210 * (1 - gather) + 12 : 40 + (170 + 50 * (i % 3)) * out(burst);
          return sized(0.7 + 0.5 * (i % 2), {
            x: Math.cos(angle) * far,
            y: Math.sin(angle) * far,
            turn: 200 * time,
            alpha: time < 0.7 ? gather : 1 - burst,
          });
        }),
      };
    };
    // Fires `e_hit` at the moment the burst starts. The clip is offered both as `a_1` and under
    // the name with the quality, so either one plays the same animation.
    const shown = once(1.35, pose, [[0.7, 'e_hit']]);
    return effect(
      [
        { name: 'rays', svg: rays(rim, 14, 40, 190, 12) },
        { name: 'core', svg: halo(light, 160) },
        { name: 'ring', svg: ring(rim, 130, 10) },
        ...many(BITS, (i) => ({ name: `bit${i}`, svg: star(spark, 22) })),
      ],
      { a_1: shown, [clip]: shown },
      { size, paper: [-210, -210, 420, 420] },
    );
  };

/**
 * Number of stars, shared by `stand` and `swap`.
 */
const SHINES = 6;
/** Light behind a card of a rare find. */
const stand =
  ({ light, rim, spark }: Colors) =>
  (): Figure =>
    effect(
      [
        { name: 'rays', svg: rays(rim, 12, 30, 118) },
        { name: 'core', svg: halo(light, 104) },
        ...many(SHINES, (i) => ({ name: `star${i}`, svg: star(spark, 13) })),
      ],
      {
        a_1: round(3, (turn) => ({
          rays: { turn: 360 * turn, alpha: 0.7 },
          core: sized(1 + 0.06 * wave(turn), { alpha: 0.85 }),
          ...eachOf('star', SHINES, (i) => {
            // Two whole passes per turn, so the loop closes without a jump. The stars rise from y
            // 60 to -80 in fixed columns 25 px apart.
            const t = (2 * turn + i / SHINES) % 1;
            return { x: -62 + 25 * i, y: 60 - 140 * t, alpha: pulse(t, 0, 1) };
          }),
        })),
      },
      { paper: [-130, -130, 260, 260] },
    );

/** A piece turns into another one at the event "e_hit". */
const swap = (): Figure => {
  // The light is at its fullest at 0.4 s, just when `e_hit` fires, so the exchange of the piece is
  // hidden behind it.
  const turns = once(
    0.8,
    (time) => {
      const t = share(time, 0, 0.4);
      // Stays 1 until 0.4 s and falls to 0 at 0.8 s. The `Math.min` with the rising value makes
      // one curve of the two: at 0.2 s the core has 0.5 * 1.4 = 0.7, at 0.6 s it has 0.5.
      const end = 1 - share(time, 0.4, 0.8);
      return {
        core: sized(0.3 + 0.8 * out(t), { alpha: Math.min(t * 1.4, end) }),
        ring: sized(0.3 + 1.1 * out(share(time, 0.3, 0.8)), { alpha: time > 0.3 ? end : 0 }),
        ...eachOf('star', SHINES, (i) => {
          const angle = (i / SHINES) * Math.PI * 2 + time * 3;
          // Circles at 24 px until 0.3 s, then widens to 84 px together with the ring.
          const far = 24 + 60 * out(share(time, 0.3, 0.8));
          return { x: Math.cos(angle) * far, y: Math.sin(angle) * far, alpha: Math.min(t, end) };
        }),
      };
    },
    [[0.4, 'e_hit']],
  );
  return effect(
    [
      { name: 'core', svg: halo('#fff0b0', 70) },
      { name: 'ring', svg: ring('#f6c94f', 56, 6) },
      ...many(SHINES, (i) => ({ name: `star${i}`, svg: star('#fff3c4', 14) })),
    ],
    { a_1: turns, a_2: turns },
    { paper: [-90, -90, 180, 180] },
  );
};

// ---- the tree

const FALLING = 12;
/** The wishing tree. It loses a petal from time to time, and many during a prayer. */
const tree = (): Figure => {
  // Poses the first `count` petals, spread evenly over the fall; `far` is how wide they sway. The
  // idle loop moves 5 of the 12, the prayer all of them with twice the sway. `count` must not
  // exceed `FALLING`, since no more petals exist.
  const fall = (turn: number, count: number, far: number): Pose =>
    eachOf('petal', count, (i) => {
      const t = (turn + i / count) % 1;
      return {
        x: (i - count / 2) * (210 / count) + far * wave(t, i / 5),
        y: -150 + 170 * t + 12 * (i % 4),
        turn: 260 * t + 40 * i,
        alpha: pulse(t, 0, 1),
      };
    });
  // The prayer divides its time by 1.7, the length of the clip, so that the petals go through
  // exactly one fall.
  return effect(
    [
      { name: 'light', svg: halo('#ffe3b0', 130, 0, -90), y: -90 },
      { name: 'tree', svg: draw.wishTree(), steady: true },
      ...many(FALLING, (i) => ({ name: `petal${i}`, svg: petal(i % 2 ? PINK : '#fde0e6') })),
    ],
    {
      a_1: round(5, (turn) => ({
        tree: { wide: 1 + 0.008 * wave(turn), high: 1 + 0.012 * wave(turn, 0.2) },
        ...fall(turn, 5, 16),
      })),
      a_2: once(1.7, (time) => ({
        light: sized(0.4 + out(share(time, 0, 0.6)), { alpha: 0.9 * pulse(time, -0.1, 1.7) }),
        tree: {
          wide: 1 + 0.04 * Math.sin(time * 22) * (1 - share(time, 0, 0.8)),
          high: 1 + 0.05 * pulse(time, 0, 0.6),
        },
        ...fall(time / 1.7, FALLING, 34),
      })),
    },
    { paper: [-160, -240, 320, 330] },
  );
};

/**
 * `reveal` and `stand` return builders, so they are called here, while `scroll`, `swap` and `tree`
 * are builders themselves.
 */
export const homelandFigures: Record<string, () => Figure> = {
  sp_ui_huazhongge: scroll,
  sp_ui_huazhongge_cj_huang: reveal('a_4huang', GOLD, 1),
  sp_ui_huazhongge_cj_cheng: reveal('a_4cheng', { light: '#ffc27a', rim: '#f0913c', spark: '#ffe3b8' }, 1.2),
  sp_ui_huazhongge_cj_red: reveal('a_4red', { light: '#ff9a8a', rim: '#e2584a', spark: '#ffd9d0' }, 1.45),
  sp_ui_huazhongge_yellowstand: stand(GOLD),
  sp_ui_huazhongge_redstand: stand({ light: '#ff9a8a', rim: '#e2584a', spark: '#ffe3d8' }),
  sp_ui_huazhongge_zhuanhuan: swap,
  sp_ui_homeland_tree: tree,
  // `rise` returns the figure itself, hence the arrow function that delays the call until the
  // figure is needed.
  sp_ui_homeland_pray: () => rise(GOLD),
  sp_ui_homeland_star: () => rise(GOLD, '升星'),
};
