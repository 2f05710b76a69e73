import { circle, group, path } from '../art/draw';
import { eachOf, effect, once, out, round, share } from '../rigs/effects/kit';
import { halo, star } from '../rigs/effects/shapes';
import type { Clip, Figure, Pose } from '../rigs/figure';
import { darker, round as disc, lighter, line, solid } from '../rigs/ink';
import { wave } from '../rigs/moments';

/** A point relative to the seat. Up is negative, and the water is on the right. */
interface Spot {
  x: number;
  y: number;
}

/** Positions of the hands, the float and the basket. */
const [HANDS, FLOAT, BASKET]: Spot[] = [
  { x: 22, y: -40 },
  { x: 172, y: 14 },
  { x: -64, y: -16 },
];
const LENGTHS = [62, 54, 46];
const REEL = 100;
const CATCHES = 6;
/** Catch → number of the animation event (1 to 3) at which it falls into the basket. */
const FALLS = [1, 2, 3, 3, 2, 1];

const radians = (degrees: number): number => (degrees * Math.PI) / 180;
const between = (a: Spot, b: Spot, t: number): Spot => ({ x: a.x + (b.x - a.x) * t, y: a.y + (b.y - a.y) * t });

/** Position of the rod. `lift` is its angle above the water, `bend` the bend of each segment by the pull. */
interface Hold {
  lift: number;
  bend?: number;
  /** End of the line. By default it hangs below the tip of the rod. */
  end?: Spot;
  hangs?: number;
  /** Opacity of the float. */
  floats?: number;
}

/** Start of each segment of the rod, and the position of its tip. */
function pieces({ lift, bend = 0 }: Hold): { starts: (Spot & { turn: number })[]; tip: Spot } {
  let at = HANDS;
  const starts = LENGTHS.map((length, i) => {
    const turn = -lift + bend * (i + 0.4) ** 1.2;
    const start = { ...at, turn };
    at = { x: at.x + length * Math.cos(radians(turn)), y: at.y + length * Math.sin(radians(turn)) };
    return start;
  });
  return { starts, tip: at };
}

/** Pose of the rod with its line. All positions are derived from `hold`, so that line and tip stay connected. */
function held(hold: Hold): Pose {
  const { starts, tip } = pieces(hold);
  const end = hold.end ?? { x: tip.x, y: tip.y + (hold.hangs ?? 30) };
  const [dx, dy] = [end.x - tip.x, end.y - tip.y];
  return {
    ...Object.fromEntries(starts.map((start, i) => [`pole${i}`, start])),
    line: { ...tip, turn: (Math.atan2(-dx, dy) * 180) / Math.PI, high: Math.max(0.02, Math.hypot(dx, dy) / REEL) },
    float: { ...end, alpha: hold.floats ?? 1 },
    yuer: end,
  };
}

/** Positions of the catches at the end of the line. Each falls at its own time. */
function hanging(end: Spot, time: number, falls: readonly number[], swing: number): Pose {
  return Object.fromEntries(
    Array.from({ length: CATCHES }, (_, i) => {
      const side = i - (CATCHES - 1) / 2;
      const fallsAt = falls[FALLS[i] - 1];
      const down = share(time, fallsAt - 0.16, fallsAt);
      const at = between({ x: end.x + 11 * side, y: end.y + 16 + 5 * Math.abs(side) }, BASKET, down * down);
      const size = 1 - 0.5 * down;
      return [`p_o_${i + 1}`, { ...at, turn: swing + 4 * side, wide: size, high: size }];
    }),
  );
}

/** Position before the cast, with the line wound in. */
const READY: Hold = { lift: 48, hangs: 34 };
const WAITING: Hold = { lift: 24, end: FLOAT };

const mixed = (a: Hold, b: Hold, t: number): Hold => {
  const endOf = (hold: Hold): Spot => {
    const { tip } = pieces(hold);
    return hold.end ?? { x: tip.x, y: tip.y + (hold.hangs ?? 30) };
  };
  return {
    lift: a.lift + (b.lift - a.lift) * t,
    bend: (a.bend ?? 0) + ((b.bend ?? 0) - (a.bend ?? 0)) * t,
    end: between(endOf(a), endOf(b), t),
  };
};

/** Swings the rod back and casts the line. */
const cast = once(0.9, (time) => {
  const back = share(time, 0, 0.32);
  if (time < 0.32) return held(mixed(READY, { lift: 118, bend: -9, hangs: 26 }, out(back)));
  const forth = out(share(time, 0.32, 0.5));
  const flies = share(time, 0.4, 0.72);
  const hold: Hold = {
    lift: 118 - 100 * forth + 6 * share(time, 0.5, 0.9),
    bend: -9 + 22 * forth * (1 - share(time, 0.5, 0.8)),
  };
  const { tip } = pieces(hold);
  const at = between({ x: tip.x, y: tip.y + 26 }, FLOAT, flies);
  return held({ ...hold, end: { x: at.x, y: at.y - 60 * Math.sin(Math.PI * flies) } });
});

/** Moves the float up and down; `dips` is the number of times it goes under. */
const bobbing = (seconds: number, dips: number, depth: number, bend: number): Clip =>
  once(seconds, (time) => {
    const turn = time / seconds;
    const under = dips ? Math.max(0, Math.sin(Math.PI * 2 * dips * turn)) : 0;
    const end = {
      x: FLOAT.x + 3 * wave(turn) * (dips ? 2 : 0.5),
      y: FLOAT.y + 2.5 * Math.sin(Math.PI * 2 * turn) + depth * under,
    };
    return held({ lift: 24 + 1.5 * wave(turn) - 2 * under, bend: bend * under, end, floats: 1 - 0.85 * under });
  });

/** The rod bends, the line moves from side to side, and the float is under water. */
const pulling = (seconds: number, bend: number, runs: number): Clip =>
  once(seconds, (time) => {
    const turn = time / seconds;
    const strain = Math.sin(Math.PI * Math.min(1, turn * 3) * 0.5);
    const run = Math.sin(Math.PI * 2 * runs * turn);
    return held({
      lift: 24 + 34 * strain + 5 * run,
      bend: bend * strain * (1 + 0.18 * Math.sin(Math.PI * 9 * turn)),
      end: { x: FLOAT.x - 26 * turn + 24 * run, y: FLOAT.y + 8 },
      floats: 0,
    });
  });

/** The catch leaves the water, swings to the basket and falls into it. */
function landing(seconds: number, bend: number): Clip {
  const surfaces = 0.14;
  const over = 0.46 * seconds;
  const falls = [0.62, 0.76, 0.9].map((part) => part * seconds);
  return {
    seconds,
    events: [[surfaces, 'e_gj'], ...falls.map((at, i) => [at, `e_gj_${i + 1}`] as const)],
    pose: (time) => {
      const way = share(time, surfaces * 0.6, over);
      // Slowly out of the water, and then over the raft in one swing.
      const up = way * way * (3 - 2 * way);
      const home = share(time, falls[2], seconds);
      const hold: Hold = { lift: 58 + 64 * up - 74 * home, bend: bend * (1 - 0.75 * up) * (1 - home) };
      const { tip } = pieces(hold);
      const from = { x: FLOAT.x - 26, y: FLOAT.y + 6 };
      const above = { x: BASKET.x, y: BASKET.y - 62 };
      const arc = between(from, above, up);
      const flying = { x: arc.x, y: arc.y - 70 * Math.sin(Math.PI * up) };
      const end = between(flying, { x: tip.x, y: tip.y + 34 }, home);
      const swing = 22 * Math.sin(time * 9) * (1 - 0.7 * share(time, 0, seconds));
      return { ...held({ ...hold, end, floats: 0 }), ...hanging(end, time, falls, swing) };
    },
  };
}

/** The catch escapes and the line snaps back. */
const lost = (seconds: number, bend: number): Clip => ({
  seconds,
  events: [[0.22, 'e_gj']],
  pose: (time) => {
    if (time < 0.22)
      return held({
        lift: 60,
        bend: bend * (1 - share(time, 0.1, 0.22)),
        end: { x: FLOAT.x - 26, y: FLOAT.y + 8 },
        floats: 0,
      });
    const back = out(share(time, 0.22, seconds));
    const hold = mixed({ lift: 74, bend: -8, end: { x: FLOAT.x - 30, y: FLOAT.y - 30 } }, READY, back);
    return held({ ...hold, bend: 9 * Math.sin(time * 26) * (1 - back) });
  },
});

const empty: Clip = {
  seconds: 0.9,
  events: [[0.3, 'e_gj']],
  pose: (time) => held(mixed(WAITING, READY, out(share(time, 0.05, 0.7)))),
};

interface Look {
  pole: string;
  grip: string;
  float: string;
  /** Colour of the light that moves along the best rods. */
  shines?: string;
}

const piece = (length: number, from: number, to: number, { pole, grip, shines }: Look, i: number): string =>
  solid(
    `M-2 ${-from} L${length + 2} ${-to} V${to} L-2 ${from} Z`,
    pole,
    path(`M0 ${-from} L${length} ${-to} V0 H0 Z`, { fill: lighter(pole, 0.4), opacity: 0.6 }),
    2.4,
  ) +
  (i
    ? solid(`M-3 ${-from - 1} h6 v${2 * from + 2} h-6 Z`, grip, '', 1.8)
    : solid('M-16 -4.5 H16 V4.5 H-16 Z', grip, '', 2.4)) +
  (shines ? circle(length * 0.6, 0, 2.2, { fill: shines }) : '');

/** A rod for an angler who sits at 0, 0. */
export function rod(look: Look): Figure {
  const bobber =
    solid(disc(0, 0, 6.5, 8), look.float, path('M-8 0 h16 v9 h-16 Z', { fill: '#fff8e6' }), 2.4) +
    line('M0 -8 V-15', darker(look.float), 2.4);
  const thickness = [3.6, 2.8, 2, 1.2];
  const figure = effect(
    [
      { name: 'line', steady: true, svg: line(`M0 0 V${REEL}`, '#f4f7ee', 1.4) },
      { name: 'float', steady: true, svg: group('translate(0 -2)', bobber) },
      ...LENGTHS.map((length, i) => ({
        name: `pole${i}`,
        steady: true,
        svg: piece(length, thickness[i], thickness[i + 1], look, i),
      })).reverse(),
    ],
    {
      a_1: round(2.6, (turn) => {
        const hold = { ...READY, lift: READY.lift + 1.4 * wave(turn) };
        const { tip } = pieces(hold);
        return held({ ...hold, end: { x: tip.x + 4 * Math.sin(2 * Math.PI * turn), y: tip.y + 34 } });
      }),
      a_2: cast,
      a_3: bobbing(0.9, 0, 0, 0),
      a_4: bobbing(0.6, 2, 12, 5),
      a_5: pulling(0.6, 17, 1),
      a_6: landing(1.5, 16),
      a_7: bobbing(0.8, 2, 22, 10),
      a_8: pulling(1.6, 29, 3),
      a_9: landing(1.9, 27),
      a_10: lost(0.9, 17),
      a_11: lost(1.1, 29),
      a_12: empty,
      // Animation for the display of the rod in windows.
      a_13: round(4, (turn) => {
        const hold = { lift: 34 + 5 * wave(turn), bend: 3 * wave(turn + 0.15) };
        const { tip } = pieces(hold);
        return held({ ...hold, end: { x: tip.x + 8 * Math.sin(2 * Math.PI * turn), y: tip.y + 40 } });
      }),
    },
    { paper: [-60, -60, 240, 180], fine: 1.5 },
  );
  // Objects on these bones are added by the game: the catches and the light of the bait.
  const hooks = [...Array.from({ length: CATCHES }, (_, i) => `p_o_${i + 1}`), 'yuer'];
  return {
    ...figure,
    joints: [...figure.joints, ...hooks.map((name) => ({ name, parent: 'all', x: 0, y: 0 }))],
    hooks: [...(figure.hooks ?? []), ...hooks],
  };
}

export const rods: Readonly<Record<number, Look>> = {
  5901: { pole: '#7fae5c', grip: '#8a5f3a', float: '#d9533f' },
  5902: { pole: '#9a6fb0', grip: '#5f4a78', float: '#e8a63c' },
  5903: { pole: '#e3b34a', grip: '#a14a32', float: '#3f8f86', shines: '#fff6c8' },
  5904: { pole: '#5fc0e0', grip: '#2f6f9c', float: '#f2f6ff', shines: '#eafcff' },
  5905: { pole: '#e2553c', grip: '#7a2430', float: '#f7b53c', shines: '#ffe08a' },
  5906: { pole: '#eef1f4', grip: '#4a5468', float: '#4f8fd0', shines: '#bfe4ff' },
  5907: { pole: '#3fa58c', grip: '#1f5a66', float: '#f0c04a', shines: '#c8ffe6' },
  5908: { pole: '#f0a24a', grip: '#8a3a2c', float: '#e2453c', shines: '#fff0a0' },
};

/** Ripples around the float. Names with "_b" belong to glowing baits. */
export function ripples(): Figure {
  const flat = (svg: string): string => group('scale(1 .34)', svg);
  const ringOf = (color: string) => flat(circle(0, 0, 30, { fill: 'none', stroke: color, strokeWidth: 4 }));
  const drop = path('M0 -9 C6 0 5 7 0 7 C-5 7 -6 0 0 -9 Z', { fill: '#eefbf8' });
  const rings = (time: number, from: number, size: number): Pose =>
    eachOf('ring', 3, (i) => {
      const t = share(time, from + 0.13 * i, from + 0.13 * i + 0.6);
      const wide = 0.2 + size * out(t);
      return { ...FLOAT, wide, high: wide, alpha: t > 0 && t < 1 ? 0.9 * (1 - t) : 0 };
    });
  const splash = (time: number, from: number, size: number): Pose =>
    eachOf('drop', 6, (i) => {
      const t = share(time, from, from + 0.42);
      const side = (i - 2.5) / 2.5;
      const x = FLOAT.x + 46 * size * side * t;
      const y = FLOAT.y - 80 * size * (1 - side * side * 0.5) * Math.sin(Math.PI * t);
      return { x, y, turn: 40 * side, wide: size, high: size, alpha: t > 0 && t < 1 ? 1 : 0 };
    });
  const calm = (turn: number): Pose => rings(turn * 0.9, 0, 0.5);
  const churn = (size: number): Clip =>
    round(0.6, (turn) => ({ ...rings(turn * 0.6, -0.1, size), ...splash(turn * 0.6, 0.05, size * 0.6) }));
  const nothing = round(2, () => ({}));
  const surface = (seconds: number, size: number): Clip =>
    once(seconds, (time) => ({ ...rings(time, 0.05, size * 1.5), ...splash(time, 0.08, size) }));
  const clips: Record<string, Clip> = {
    a_1: nothing,
    a_2: once(0.9, (time) => ({ ...rings(time, 0.7, 0.8), ...splash(time, 0.68, 0.6) })),
    a_3: once(0.9, (time) => calm(time / 0.9)),
    a_4: once(0.6, (time) => ({ ...rings(time, 0, 0.9), ...splash(time, 0.1, 0.4) })),
    a_5: churn(0.9),
    a_6: surface(1.5, 1),
    a_7: once(0.8, (time) => ({ ...rings(time, 0, 1.3), ...splash(time, 0.15, 0.7) })),
    a_8: churn(1.5),
    a_9: surface(1.9, 1.7),
    a_10: surface(0.9, 0.7),
    a_11: surface(1.1, 1.1),
    a_12: surface(0.9, 0.4),
  };
  // The bait glows under water until a fish takes it.
  const shining = ['a_2', 'a_3', 'a_4', 'a_7'].map((name): [string, Clip] => {
    const clip = clips[name];
    const light = (time: number): number =>
      name === 'a_2' ? share(time, 0.68, 0.9) : 0.85 + 0.15 * Math.cos(7 * time);
    const pose = (time: number): Pose => ({
      ...clip.pose(time),
      light: { ...FLOAT, y: FLOAT.y + 4, wide: light(time), high: light(time), alpha: light(time) },
    });
    return [`${name}_b`, { ...clip, pose }];
  });
  return effect(
    [
      { name: 'light', svg: flat(halo('#fff0a0', 62)) },
      ...[0, 1, 2].map((i) => ({ name: `ring${i}`, svg: ringOf('#f2fffb') })),
      ...Array.from({ length: 6 }, (_, i) => ({ name: `drop${i}`, svg: drop })),
    ],
    { ...clips, ...Object.fromEntries(shining) },
    { paper: [-64, -30, 128, 60], fine: 1.5 },
  );
}

/** A glowing bait on the hook. Its animations have the same names as those of the rod. */
export function bait(color: string): Figure {
  const SPARKS = 4;
  const shine = (seconds: number, alphaAt: (time: number) => number): Clip =>
    once(seconds, (time) => {
      const alpha = alphaAt(time);
      const size = 0.9 + 0.1 * Math.sin(7 * time);
      const sparks = eachOf('spark', SPARKS, (i) => {
        const turn = time * 0.7 + i / SPARKS;
        const far = 10 + 12 * (turn % 1);
        const angle = 2 * Math.PI * (i / SPARKS + 0.2 * time);
        return { x: far * Math.cos(angle), y: far * Math.sin(angle), alpha: alpha * (1 - (turn % 1)) };
      });
      return { halo: { wide: size, high: size, alpha }, ...sparks };
    });
  const lit = (seconds: number): Clip => shine(seconds, () => 1);
  const taken = (seconds: number): Clip => shine(seconds, () => 0);
  const back = (seconds: number): Clip => shine(seconds, (time) => share(time, seconds / 2, seconds));
  return effect(
    [
      { name: 'halo', svg: halo(color, 26) },
      ...Array.from({ length: SPARKS }, (_, i) => ({ name: `spark${i}`, svg: star(lighter(color, 0.5), 7) })),
    ],
    {
      a_1: round(2, (turn) => lit(2).pose(2 * turn)),
      a_2: lit(0.9),
      a_3: lit(0.9),
      a_4: shine(0.6, (time) => 0.4 + 0.6 * Math.abs(Math.cos(16 * time))),
      a_5: taken(0.6),
      a_6: taken(1.5),
      a_7: shine(0.8, (time) => 0.4 + 0.6 * Math.abs(Math.cos(16 * time))),
      a_8: taken(1.6),
      a_9: taken(1.9),
      a_10: back(0.9),
      a_11: back(1.1),
      a_12: lit(0.9),
    },
    { paper: [-30, -30, 60, 60], fine: 1.5 },
  );
}
