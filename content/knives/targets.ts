/*
 * Draws the wooden targets as SVG pieces and moves them with clips, which work out a pose from the
 * time in seconds. The same functions serve both sizes, because all measures of the wood are
 * shares of the radius. The clips address the pieces by name, such as wood, piece0 or chip7, so
 * names and counts must agree on both sides. A hit shakes the target and throws chips; at the
 * burst the log gives way to its four quarters, and the clip marks that moment with BURSTS. Only
 * the small target has the clip with the robber.
 */
import { BURSTS, LevelType, RADIUS } from '../../src/activity/knives/rows';
import { circle, path } from '../art/draw';
import { eachOf, effect, many, once, out, type Piece, pop, round, share, sized } from '../rigs/effects/kit';
import type { Clip, Figure, Pose } from '../rigs/figure';
import { round as disc, INK, line, shade, shine, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

const [SMALL, GREAT] = [RADIUS[LevelType.Seven], RADIUS[LevelType.Great]];
const [BARK, WOOD, RINGS, RED, WHITE] = ['#8a5a38', '#e3b67c', '#c08c50', '#cf5b46', '#fdf3dc'];
/**
 * Has to stay 4, because quarter and burst turn each piece by a fixed quarter of the circle. CHIPS
 * is free to change, as the angles of the chips are divided by it.
 */
const PIECES = 4;
const CHIPS = 8;
/**
 * Must be even, or two sectors of the same colour would meet where the circle closes.
 */
const SECTORS = 8;

/** A log with a painted target. Its knots make the rotation visible. */
function face(r: number): string {
  const ring = (share: number, fill: string, edge = RINGS): string =>
    circle(0, 0, r * share, { fill, stroke: edge, strokeWidth: r * 0.03 });
  const knot = (angle: number, far: number, size: number): string => {
    const [x, y] = [Math.cos(angle) * far * r, Math.sin(angle) * far * r];
    return circle(x, y, size * r, { fill: RINGS }) + circle(x, y, size * r * 0.45, { fill: BARK });
  };
  // The angles are in radians. Each crack runs inwards from 0.88 to 0.7 of the radius, and the
  // small turns on the way make it crooked.
  const cracks = [0.4, 2.1, 3.7, 5.2].map((angle) => {
    const at = (far: number, turn: number): string =>
      `${(Math.cos(angle + turn) * far * r).toFixed(1)} ${(Math.sin(angle + turn) * far * r).toFixed(1)}`;
    return line(`M${at(0.88, 0)} L${at(0.76, 0.05)} L${at(0.7, -0.02)}`, RINGS, r * 0.035);
  });
  // With eight sectors each covers 45 degrees. A sector ends at the point where the next one
  // starts, and the last ends at at(8), the full circle, so there are no gaps.
  const sector = (i: number): string => {
    const at = (turn: number): string => {
      const angle = (turn * 2 * Math.PI) / SECTORS;
      return `${(Math.cos(angle) * 0.7 * r).toFixed(1)} ${(Math.sin(angle) * 0.7 * r).toFixed(1)}`;
    };
    return path(`M0 0 L${at(i)} A${0.7 * r} ${0.7 * r} 0 0 1 ${at(i + 1)} Z`, { fill: i % 2 ? RED : WHITE });
  };
  // The sectors reach the middle, and the smaller rings then cover their points. The knots are at
  // about 0.79, on the bare wood between the painted part, which ends at 0.7, and the edge at
  // 0.87.
  return [
    ring(0.87, WOOD),
    ...Array.from({ length: SECTORS }, (_, i) => sector(i)),
    circle(0, 0, r * 0.7, { fill: 'none', stroke: '#a8442f', strokeWidth: r * 0.03 }),
    ring(0.4, WHITE, '#e3cfa4'),
    ring(0.25, RED, '#a8442f'),
    ring(0.09, WHITE, '#e3cfa4'),
    knot(0.9, 0.79, 0.055),
    knot(4.4, 0.78, 0.04),
    ...cracks,
  ].join('');
}

const log = (r: number): string =>
  solid(
    disc(0, 0, r),
    BARK,
    face(r) + shine(`M${-r} ${-r} H${r} V${-r * 0.2} Q0 ${-r * 0.75} ${-r} ${-r * 0.1} Z`, 0.12),
    5,
  );

/** A quarter of it, with a ragged edge. */
function quarter(r: number, i: number): string {
  // Takes a point in shares of the radius and turns it by a quarter circle for each piece, plus
  // 0.3 radians so that the breaks do not run straight across and down.
  const turned = (x: number, y: number): string => {
    const angle = (i * Math.PI) / 2 + 0.3;
    const [c, s] = [Math.cos(angle), Math.sin(angle)];
    return `${(r * (x * c - y * s)).toFixed(1)} ${(r * (x * s + y * c)).toFixed(1)}`;
  };
  // The way out bends at (0.3, 0.06) and (0.55, -0.06). The way back passes (0.06, 0.55) and
  // (-0.06, 0.3), which are the same two points turned by 90 degrees. So each quarter fits the
  // next exactly, and a change to one edge needs the same change to the other.
  const edge = `M${turned(0, 0)} L${turned(0.3, 0.06)} L${turned(0.55, -0.06)} L${turned(1, 0)}`;
  const arc = `A${r} ${r} 0 0 1 ${turned(0, 1)}`;
  // The face goes in without being turned, so that the four quarters at rest repeat the picture of
  // the log.
  return solid(`${edge} ${arc} L${turned(0.06, 0.55)} L${turned(-0.06, 0.3)} Z`, BARK, face(r), 5);
}

/** The robber behind the target, with a bump on his head. */
const boss =
  solid(disc(0, 6, 46, 42), '#f2c79c', shade('M10 -40 H60 V60 H-10 C30 40 34 0 10 -40 Z', 0.12), 4) +
  solid('M-47 -6 C-40 -44 40 -44 47 -6 C20 -18 -20 -18 -47 -6 Z', '#4c5a68', shade('M8 -44 H60 V0 H20 Z', 0.16), 4) +
  solid('M44 -14 L74 -28 L66 -8 L78 4 L46 0 Z', '#4c5a68', '', 4) +
  line('M-30 6 L-14 14 L-30 22 M30 6 L14 14 L30 22', INK, 5) +
  line('M-14 36 Q0 26 14 36', INK, 5) +
  solid('M-20 -34 C-20 -56 8 -56 8 -36 Z', '#ee8f80', shine('M-12 -44 Q-8 -50 0 -49 L-2 -44 Z', 0.6), 4) +
  line('M-44 26 L-34 22 M44 26 L34 22', '#d98f6a', 4);

/**
 * Two shapes take turns, and every third chip has the colour of the bark: 0, 3 and 6.
 */
const chip = (i: number): string =>
  solid(i % 2 ? 'M-9 -4 L6 -9 L10 4 L-4 8 Z' : 'M-12 -3 L12 -5 L8 5 L-9 5 Z', i % 3 ? WOOD : BARK, '', 3);

function pieces(r: number): Piece[] {
  // Ten rays, 36 degrees apart. Their tips at 1.5 of the radius stand out beyond the pale disc,
  // which ends at 1.08.
  const rays = Array.from(
    { length: 10 },
    (_, i) => `<path transform="rotate(${i * 36})" d="M-9 0 L0 ${-r * 1.5} L9 0 Z"/>`,
  );
  return [
    {
      name: 'light',
      svg: `<g fill="#ffe9a8" opacity="0.75">${rays.join('')}</g>${circle(0, 0, r * 1.08, { fill: '#fff3c4', opacity: 0.6 })}`,
    },
    { name: 'wood', svg: log(r), steady: true },
    ...many(PIECES, (i) => ({ name: `piece${i}`, svg: quarter(r, i) })),
    { name: 'boss', svg: boss },
    ...many(CHIPS, (i) => ({ name: `chip${i}`, svg: chip(i) })),
  ];
}

/** The time in seconds at which the knife hits the wood. */
const LANDS = 0.2;

/**
 * Until the time at, only the log is visible; from then on only the quarters. They start without
 * any distance or turn, so the swap itself is not noticed. In 0.4 seconds they move out by 1.1 of
 * the radius. They fade slowly at first: halfway through, 1 - 0.5 * 0.5 = 0.75 is still left.
 */
const burst = (r: number, time: number, at: number): Pose => {
  const t = share(time, at, at + 0.4);
  const far = r * 1.1 * out(t);
  const shown = time < at ? 0 : 1 - t * t;
  return {
    wood: { alpha: time < at ? 1 : 0 },
    ...eachOf('piece', PIECES, (i) => {
      // The direction through the middle of the quarter: its start, with the same 0.3 as in
      // quarter, plus 45 degrees. If the two differed, the pieces would slide along each other
      // instead of apart.
      const angle = (i * Math.PI) / 2 + 0.3 + Math.PI / 4;
      return { x: far * Math.cos(angle), y: far * Math.sin(angle), turn: (i % 2 ? 50 : -50) * t, alpha: shown };
    }),
  };
};

/**
 * The callers pass the time of the hit until the target bursts, and then the time of the burst, so
 * the same eight chips fly twice. They start at 0.3 of the radius and end at 1.1, 1.4 or 1.7 of
 * it, depending on i % 3, while they shrink from 1.1 to 0.6. The pulse only tells whether the time
 * is within the flight; outside it the chips are invisible.
 */
const chips = (r: number, time: number, at: number): Pose => {
  const t = share(time, at, at + 0.35);
  return eachOf('chip', CHIPS, (i) => {
    const angle = (i * 2 * Math.PI) / CHIPS + 0.4;
    const far = r * (0.3 + (0.8 + 0.3 * (i % 3)) * out(t));
    return sized(1.1 - 0.5 * t, {
      x: far * Math.cos(angle),
      y: far * Math.sin(angle),
      turn: 300 * t,
      alpha: pulse(time, at, at + 0.35) ? 1 - t : 0,
    });
  });
};

/**
 * A factor for the size: the target shrinks by up to 9% in the first 0.1 seconds after the hit,
 * then swells by up to 5% and comes back to 1 at 0.42 seconds. This is over before the earliest
 * burst at 0.5.
 */
const jolt = (time: number): number =>
  1 - 0.09 * pulse(time, LANDS, LANDS + 0.1) + 0.05 * pulse(time, LANDS + 0.1, LANDS + 0.22);

const comes = once(0.4, (time) => ({ all: sized(pop(time / 0.4)) }));
/**
 * A barely visible breathing by 0.8% that repeats every 2.4 seconds.
 */
const rests = round(2.4, (turn) => ({ all: sized(1 + 0.008 * wave(turn)) }));
/** The target stops briefly, then bursts. */
const breaks = (r: number, at: number): Clip =>
  once(
    at + 0.42,
    (time) => ({ all: sized(jolt(time)), ...chips(r, time, time < at ? LANDS : at), ...burst(r, time, at) }),
    [[at, BURSTS]],
  );
/** The robber falls out from behind the target, which then bursts and destroys all others. */
const betrays = (r: number): Clip =>
  once(
    1.85,
    (time) => ({
      all: sized(jolt(time)),
      light: sized(0.7 + 0.3 * out(share(time, 0.4, 1.4)) + 0.9 * share(time, 1.4, 1.7), {
        alpha: share(time, 0.4, 0.7) * (1 - share(time, 1.45, 1.75)),
        turn: 60 * time,
      }),
      boss: sized(1.15 * pop(share(time, 0.4, 0.65)) * (time < 0.4 ? 0 : 1), {
        alpha: time < 0.4 ? 0 : 1 - share(time, 1.38, 1.5),
        turn: 9 * wave(time * 3) * share(time, 0.5, 0.7),
        y: -10 * Math.abs(wave(time * 1.5)) - 120 * out(share(time, 1.38, 1.5)),
      }),
      ...chips(r, time, time < 1.4 ? LANDS : 1.4),
      ...burst(r, time, 1.4),
    }),
    [[1.4, BURSTS]],
  );

/**
 * Left, top, width and height of a square around the centre. At 1.6 of the radius to each side it
 * leaves room for the rays at their normal size.
 */
const paper = (r: number): readonly [number, number, number, number] => [-r * 1.6, -r * 1.6, r * 3.2, r * 3.2];

/** One of the seven targets. */
export const target = (): Figure =>
  effect(
    pieces(SMALL),
    { a_1: comes, a_2: rests, a_3: breaks(SMALL, 0.5), a_4: betrays(SMALL) },
    { paper: paper(SMALL), fine: 1.5 },
  );

/** The great target, alone on its level. */
export const greatTarget = (): Figure =>
  effect(
    pieces(GREAT),
    { a_5: comes, a_6: rests, a_7: breaks(GREAT, 0.7), a_1: comes, a_2: rests },
    { paper: paper(GREAT) },
  );
