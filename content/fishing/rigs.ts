/*
 * Builds the animated figures of the fishing scenes: rafts, the basket, lights, the cast sign and
 * the tide announcement. Each builder draws named parts and passes them to `effect` with
 * animations, which return poses under the same names; a pose and its part must therefore be
 * renamed together. `round` makes a repeating animation driven by `turn`, `once` a single one
 * driven by the time in seconds. The `round` of the drawing kit is imported as `disc` because the
 * names would clash. The table at the end maps skeleton names to builders, so a figure is made
 * only when its function is called.
 */
import { circle, group, path } from '../art/draw';
import { effect, once, out, pop, round, share, sized } from '../rigs/effects/kit';
import { halo, rays, star, words } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { darker, round as disc, lighter, line, shade, shine, solid } from '../rigs/ink';
import { wave } from '../rigs/moments';
import { bait, ripples, rod, rods } from './rod';

interface RaftLook {
  wood: string;
  /**
   * Used only for the ropes of the bamboo raft; the other two shapes ignore it.
   */
  trim: string;
  kind: 'bamboo' | 'lotus' | 'cloud';
}

const lantern = (x: number, y: number): string =>
  group(
    `translate(${x} ${y})`,
    line('M0 -70 V20', '#7c5a3c', 4) + line('M0 -66 H16 V-56', '#7c5a3c', 3),
    solid('M6 -56 H26 L29 -42 L26 -28 H6 L3 -42 Z', '#ffcf6e', shine('M8 -54 h6 v26 h-6 Z', 0.6), 2.4),
    circle(16, -42, 26, { fill: '#ffd98a', opacity: 0.25 }),
  );

/**
 * Lotus and cloud return early, and whatever remains is drawn as bamboo. A new `kind` therefore
 * needs its own branch here, or it appears as a bamboo raft.
 */
function deck({ wood, trim, kind }: RaftLook): string {
  if (kind === 'lotus')
    return (
      [-1, 1]
        .map((side) =>
          solid(
            `M${side * 20} 30 C${side * 90} 34 ${side * 124} 8 ${side * 112} -14 C${side * 80} -6 ${side * 40} 4 ${side * 20} 30 Z`,
            lighter(wood),
            '',
            3,
          ),
        )
        .join('') +
      solid(
        'M-96 4 C-70 -12 70 -12 96 4 C74 34 -74 34 -96 4 Z',
        wood,
        shine('M-70 2 C-40 -8 40 -8 70 2 C40 8 -40 8 -70 2 Z', 0.4) + shade('M-100 20 H100 V40 H-100 Z'),
        3.4,
      )
    );
  if (kind === 'cloud')
    return solid(
      'M-104 16 C-124 12 -118 -12 -94 -10 C-86 -24 -56 -24 -48 -12 C-30 -22 30 -22 46 -12 C62 -24 88 -20 94 -8 C120 -8 122 16 100 18 C84 34 52 32 42 24 C20 36 -24 36 -42 24 C-60 34 -92 30 -104 16 Z',
      wood,
      shade('M-130 16 H130 V40 H-130 Z', 0.1) + shine('M-90 -8 C-60 -18 60 -18 90 -8 C60 0 -60 0 -90 -8 Z', 0.6),
      3.2,
    );
  // The poles are 10 high but only 9 apart, so that no gap shows between them. They get shorter
  // towards the viewer, from 192 for the first to 164 for the last, and every second one keeps the
  // darker wood.
  const poles = [-12, -3, 6, 15, 24].map((y, i) =>
    solid(
      `M${-96 + 4 * i} ${y} H${96 - 3 * i} Q${102 - 3 * i} ${y + 5} ${96 - 3 * i} ${y + 10} H${-96 + 4 * i} Q${-102 + 4 * i} ${y + 5} ${-96 + 4 * i} ${y} Z`,
      i % 2 ? wood : lighter(wood, 0.12),
      shine(`M-96 ${y + 1} H96 v3 H-96 Z`, 0.35),
      2.6,
    ),
  );
  // Added after the poles so that they lie on top. They run from -14 to 36 and so reach 2 beyond
  // the poles on both sides.
  const ropes = [-62, 58].map((x) => solid(`M${x} -14 h9 l3 50 h-9 Z`, trim, '', 2));
  return poles.join('') + ropes.join('');
}

/** An angler's raft, which moves slightly up and down. The basket is attached to the bone "seat". */
function raft(look: RaftLook): Figure {
  // Deck and seat use the same wave of 1.8, so a basket on the seat rises and sinks with the raft.
  // Only the deck also tilts. The shade has no pose and stays still on the water. The cloud raft
  // carries no lantern.
  const figure = effect(
    [
      { name: 'shade', steady: true, svg: path(disc(0, 26, 116, 20), { fill: '#0d3b45', opacity: 0.28 }) },
      { name: 'deck', steady: true, svg: deck(look) + (look.kind === 'cloud' ? '' : lantern(-88, 0)) },
    ],
    {
      a_1: round(3.2, (turn) => ({
        deck: { y: 1.8 * wave(turn), turn: 0.7 * Math.sin(2 * Math.PI * turn) },
        seat: { x: -62, y: 6 + 1.8 * wave(turn) },
      })),
    },
    { paper: [-140, -90, 280, 150], fine: 1.5 },
  );
  // "seat" has no drawing of its own, so its joint and hook are added here by hand. Entries of
  // that name are filtered out first, which leaves exactly one in each list. `hooks` may be
  // undefined, hence the empty default.
  return {
    ...figure,
    joints: [...figure.joints.filter(({ name }) => name !== 'seat'), { name: 'seat', parent: 'all', x: 0, y: 0 }],
    hooks: [...(figure.hooks ?? []).filter((name) => name !== 'seat'), 'seat'],
  };
}

/** The basket that receives the catches. */
function basket(): Figure {
  const weave = [-18, -6, 6].map((y) => line(`M-22 ${y} Q0 ${y + 7} 22 ${y}`, '#8a5f3a', 2.4)).join('');
  // The outline ends at 18, the same height as the `y` of the body part below; change both
  // together.
  const body = solid(
    'M-20 -26 C-34 -12 -32 14 -20 18 H20 C32 14 34 -12 20 -26 Z',
    '#d2a062',
    weave + shade('M6 -30 h40 v60 h-40 Z', 0.1),
    3,
  );
  const mouth = solid(disc(0, -26, 20, 6.5), '#5f4228', '', 3);
  const drop = path('M0 -8 C5 0 4 6 0 6 C-4 6 -5 0 0 -8 Z', { fill: '#dff6ff' });
  return effect(
    [
      { name: 'body', y: 18, steady: true, svg: body + mouth },
      ...[0, 1, 2, 3].map((i) => ({ name: `drop${i}`, y: -26, svg: group('translate(0 -26)', drop) })),
    ],
    {
      a_1: round(2, () => ({})),
      a_2: once(0.4, (time) => {
        // Progress from 0 to 1 over the 0.4 seconds of the animation.
        const t = time / 0.4;
        // The basket is pressed flat and springs back before the drops have landed. At t = 0.3125
        // the sine is 1 and squash 0.6875, which makes the basket 1.15 wide and 0.835 high. From t
        // = 0.625 on, `Math.min` holds the value at 0; without it the sine would turn negative and
        // stretch the basket.
        const squash = Math.sin(Math.PI * Math.min(1, 1.6 * t)) * (1 - t);
        // The four drops fly apart to -39, -13, 13 and 39. They are highest, 46 up, at half time
        // and have faded out when they are back at the height of the rim.
        const drops = [0, 1, 2, 3].map((i) => [
          `drop${i}`,
          { x: (i - 1.5) * 26 * t, y: -46 * Math.sin(Math.PI * t), alpha: 1 - t },
        ]);
        return { body: { wide: 1 + 0.22 * squash, high: 1 - 0.24 * squash }, ...Object.fromEntries(drops) };
      }),
    },
    { paper: [-70, -60, 140, 100], fine: 1.5 },
  );
}

/**
 * The keys also become part and animation names, so a quality that is not listed here has no light
 * to play.
 */
const COLORS: Readonly<Record<number, string>> = {
  1: '#dfe6e2',
  2: '#7fd08a',
  3: '#6fb6f2',
  4: '#b48af0',
  5: '#f2a3d0',
  6: '#ffb347',
  7: '#ff7a5c',
  8: '#ff5f8f',
  9: '#ffe36e',
  10: '#fff0b0',
};

/** The light behind a catch, in the colour of its quality: small on the line ("a_4"), large in its window ("a_4_1"). */
function catchLight(): Figure {
  const qualities = Object.entries(COLORS);
  // Everything returns to its start when `turn` reaches 1, so the loop has no jump: the rays make
  // one full turn and the halo pulses twice by 6 percent. Only the two parts of the given quality
  // get a pose.
  const turning = (quality: string, size: number) =>
    round(6, (turn) => ({
      [`halo${quality}`]: sized(size * (1 + 0.06 * Math.sin(4 * Math.PI * turn)), { alpha: 0.85 }),
      [`rays${quality}`]: sized(size, { turn: 360 * turn, alpha: 0.5 }),
    }));
  // The window version is three times as large as the one on the line, 1.5 against 0.5.
  return effect(
    qualities.flatMap(([quality, color]) => [
      { name: `halo${quality}`, svg: halo(color, 80) },
      { name: `rays${quality}`, svg: rays(lighter(color, 0.35), 14, 20, 112, 8) },
    ]),
    {
      a_1: turning('4', 0.5),
      ...Object.fromEntries(
        qualities.flatMap(([quality]) => [
          [`a_${quality}`, turning(quality, 0.5)],
          [`a_${quality}_1`, turning(quality, 1.5)],
        ]),
      ),
    },
    { paper: [-120, -120, 240, 240] },
  );
}

/** Announcement of the tide: a school of fish and large letters. */
function tideComes(): Figure {
  const swimmer = solid('M-46 0 C-24 -20 20 -20 40 0 C20 20 -24 20 -46 0 Z M-40 0 L-66 -16 V16 Z', '#1f5f73', '', 0);
  const band = path('M-360 -62 C-120 -84 120 -40 360 -62 V62 C120 84 -120 40 -360 62 Z', {
    fill: '#123f56',
    opacity: 0.78,
  });
  return effect(
    [
      { name: 'band', svg: band },
      ...[0, 1, 2, 3, 4].map((i) => ({ name: `fish${i}`, svg: swimmer })),
      { name: 'words', svg: words('鱼潮来袭', '#fff2c4', 84, 28) },
    ],
    {
      a_1: once(2.4, (time) => {
        // Common opacity of band, fish and letters: it rises in the first 0.25 seconds, holds, and
        // falls from 2 to 2.4. Multiplying the two shares lets one expression cover both ends.
        const shown = share(time, 0, 0.25) * (1 - share(time, 2, 2.4));
        const size = pop(share(time, 0.15, 0.5));
        // Each fish starts 0.1 seconds after the one before and takes slightly longer. They swim
        // from -460 to 440, so they start and finish outside the band, which ends at 360 on both
        // sides. The last one arrives at 1.5 + 0.56 = 2.06 seconds, while everything is already
        // fading.
        const school = [0, 1, 2, 3, 4].map((i) => [
          `fish${i}`,
          { x: -460 + 900 * share(time, 0.1 * i, 1.5 + 0.14 * i), y: -52 + 26 * i, alpha: shown * 0.9 },
        ]);
        return {
          band: { high: out(share(time, 0, 0.3)), alpha: shown },
          ...Object.fromEntries(school),
          words: sized(0.6 + 0.4 * size, { alpha: shown }),
        };
      }),
    },
    { paper: [-370, -110, 740, 220] },
  );
}

/** Golden light over the picture of a completed ship's log. */
function logDone(): Figure {
  const STARS = 10;
  return effect(
    [
      { name: 'halo', svg: halo('#ffd76a', 130) },
      { name: 'rays', svg: rays('#fff0b0', 16, 40, 170, 14) },
      ...Array.from({ length: STARS }, (_, i) => ({ name: `star${i}`, svg: star('#fffbe0', 20) })),
    ],
    {
      a_1: once(1.6, (time) => {
        // Rises within 0.3 seconds and is gone at 1.6, the end of the animation, so nothing
        // disappears abruptly.
        const light = share(time, 0, 0.3) * (1 - share(time, 0.9, 1.6));
        // Drives the spread of the stars and the growth of halo and rays together. It is complete
        // at 1.5 seconds, just before the light is gone.
        const far = out(share(time, 0.1, 1.5));
        const stars = Array.from({ length: STARS }, (_, i) => {
          const angle = (2 * Math.PI * i) / STARS;
          // An ellipse instead of a circle, since the log's picture is wider than it is high. The
          // stars are 36 degrees apart; star 0 ends at (270, 0) and star 5 at (-270, 0).
          const at = { x: 270 * far * Math.cos(angle), y: 150 * far * Math.sin(angle) };
          return [`star${i}`, { ...at, turn: 180 * far, alpha: light }];
        });
        // The rays turn by time and not by `far`, so they keep an even speed of 60 degrees per
        // second while the growth slows down.
        return {
          halo: sized(0.6 + 1.1 * far, { alpha: light }),
          rays: sized(0.5 + 0.6 * far, { turn: 60 * time, alpha: 0.8 * light }),
          ...Object.fromEntries(stars),
        };
      }),
    },
    { paper: [-180, -180, 360, 360] },
  );
}

/** A sign on the water that invites the player to cast. */
function castSign(): Figure {
  const hook =
    line('M0 -34 V8 C0 30 -28 28 -26 8', '#fff6da', 7) +
    path('M-26 8 l-9 9 h16 Z', { fill: '#fff6da' }) +
    circle(0, -38, 6, { fill: 'none', stroke: '#fff6da', strokeWidth: 5 });
  const plate =
    solid(disc(0, 0, 64), '#2f8f8a', circle(0, 0, 50, { fill: '#3fb0a6' }) + shine(disc(-14, -26, 30, 14), 0.3), 5) +
    group('translate(8 4) scale(1.05)', hook);
  // Slightly larger than the plate, 66 against 64, so that its edge shows before it spreads. While
  // waiting it grows to 1.45 and has faded out at the end of each round, which hides its jump back
  // to the start.
  const ringOf = circle(0, 0, 66, { fill: 'none', stroke: '#d8fff5', strokeWidth: 6 });
  return effect(
    [
      { name: 'ring', svg: ringOf },
      { name: 'plate', steady: true, svg: plate },
      ...[0, 1, 2, 3].map((i) => ({ name: `star${i}`, svg: star('#fff3b8', 13) })),
    ],
    {
      a_1: round(2, (turn) => ({
        plate: sized(1 + 0.025 * wave(turn)),
        ring: sized(1 + 0.45 * turn, { alpha: 0.7 * (1 - turn) }),
      })),
      a_2: once(0.5, (time) => {
        const t = time / 0.5;
        const stars = [0, 1, 2, 3].map((i) => {
          // Sends the stars along the diagonals, at 45, 135, 225 and 315 degrees.
          const angle = Math.PI * (0.25 + 0.5 * i);
          return [
            `star${i}`,
            { x: 110 * out(t) * Math.cos(angle), y: 110 * out(t) * Math.sin(angle), turn: 120 * t, alpha: 1 - t },
          ];
        });
        // The plate gives way like a pressed button: it shrinks to 0.84 at 0.25 seconds and is
        // back at full size at the end, while the ring bursts outwards.
        return {
          plate: sized(1 - 0.16 * Math.sin(Math.PI * t)),
          ring: sized(1 + 0.8 * t, { alpha: 1 - t }),
          ...Object.fromEntries(stars),
        };
      }),
    },
    { paper: [-90, -90, 180, 180] },
  );
}

/** A light that runs along a progress bar. */
function barGlow(): Figure {
  // Half the width and half the height of the bar. The plate, the path of the light and the width
  // of the paper all follow from `HALF`.
  const [HALF, HIGH] = [272, 15];
  const plate = path(`M${-HALF} ${-HIGH} H${HALF} V${HIGH} H${-HALF} Z`, { fill: '#fff6c8' });
  // The light crosses from -272 to 272 in 0.7 seconds and fades between 0.6 and 0.8, so it goes
  // out at the right end. The plate is brightest, at 0.55, halfway through.
  return effect(
    [
      { name: 'plate', svg: plate },
      { name: 'light', svg: group('scale(1 .5)', halo('#ffffff', 60)) },
    ],
    {
      a_1: once(0.8, (time) => ({
        plate: { alpha: 0.55 * Math.sin(Math.PI * share(time, 0, 0.8)) },
        light: { x: -HALF + 2 * HALF * out(share(time, 0, 0.7)), alpha: 1 - share(time, 0.6, 0.8) },
      })),
    },
    { paper: [-HALF, -32, 2 * HALF, 64], fine: 1 },
  );
}

/** Skeletons of glowing baits, with their colours. */
const baits: Readonly<Record<string, string>> = { er_5504: '#9cf08a', er_5505: '#ffd45a' };

/**
 * The keys complete the skeleton names. The numbers must equal the raft ids in gear.ts, where
 * `figureOf` builds the same `sp_ui_fish_6205`. The first two entries share one look under two
 * names.
 */
const rafts: Readonly<Record<string, RaftLook>> = {
  zhufa: { wood: '#c79a56', trim: '#7f5a38', kind: 'bamboo' },
  6201: { wood: '#c79a56', trim: '#7f5a38', kind: 'bamboo' },
  6205: { wood: '#f2a9bf', trim: darker('#f2a9bf'), kind: 'lotus' },
  6209: { wood: '#f3f6ff', trim: '#c9d6f0', kind: 'cloud' },
};

/**
 * Wraps each look in a function that builds its figure on demand. The type parameter ensures that
 * the builder fits the looks. Since the results are spread into one table, a key used in two sets
 * would let the later one replace the earlier.
 */
const all = <Look>(looks: Readonly<Record<string, Look>>, make: (look: Look) => Figure) =>
  Object.fromEntries(Object.entries(looks).map(([name, look]) => [`sp_ui_fish_${name}`, () => make(look)]));

/** All skeletons of the fishing scenes. */
export const fishingRigs: Readonly<Record<string, () => Figure>> = {
  ...all(rods, rod),
  ...all(rafts, raft),
  ...all(baits, bait),
  sp_ui_fish_jindu: barGlow,
  sp_ui_fish_shuihua: ripples,
  sp_ui_fish_yulou: basket,
  sp_ui_diaoyu_xuanzhuanguang: catchLight,
  sp_ui_diaoyu_yuchaolaixi: tideComes,
  sp_ui_fish_paogan: castSign,
  sp_ui_fish_rizhi: logDone,
};
