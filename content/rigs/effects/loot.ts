/*
 * Builds the lights around found items: a marker for an item on the ground, the glow behind a
 * treasure box and two short gleams for a row and a slot. `dropLight` is one figure for all
 * qualities, with a ring, a beam and a clip per quality, and playing clip `a_` plus the quality
 * shows the right ones. The other effects have fixed colours and move their sparks outwards on a
 * shared eased progress. In the short clips, size and opacity run on separate time windows, so
 * that things finish growing before they are fully gone.
 */
import type { Figure, Pose } from '../figure';
import { pulse, wave } from '../moments';
import { eachOf, effect, many, once, out, round, share, sized } from './kit';
import { halo, rays, ring, star } from './shapes';

/** The light of each quality, from the lowest to the highest. */
const QUALITIES = [
  '#eef6ea',
  '#8fe08a',
  '#7db4ff',
  '#c79bff',
  '#ffe36a',
  '#ffae55',
  '#ff7a6a',
  '#ff9dec',
  '#9ce8ff',
  '#ffd76a',
  '#a8fff0',
  '#ffc1d8',
];
/**
 * The most motes a quality can show, and the divisor that spaces them in time.
 */
const MOTES = 5;
/**
 * The height of the beam before scaling; the paper of the figure is derived from it too.
 */
const HIGH = 150;

/** Marks an item on the ground with a ring, and from the third quality on also with a beam. */
export const dropLight = (): Figure => {
  // Drawn in white, since the same markup serves every quality and each piece brings its own
  // colour as `tint`. The foot is at the origin, so scaling the height lets the beam grow upwards.
  const beam = `<linearGradient id="loot" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#fff" stop-opacity="0"/><stop offset=".8" stop-color="#fff" stop-opacity=".7"/><stop offset="1" stop-color="#fff" stop-opacity=".35"/></linearGradient><path d="M-17 0 L-23 ${-HIGH} H23 L17 0 Q0 8 -17 0 Z" fill="url(#loot)"/>`;
  const flat = `<g transform="scale(1 .4)">${ring('#ffffff', 34, 5)}<circle r="32" fill="#fff" opacity=".4"/></g>`;
  // Poses only the pieces of one quality, counted from 1 like the names of rings, beams and clips.
  // Below 3 there is just the ring. From then on the beam gets taller, from 0.71 of its height at
  // quality 3 to 1.34 at 12, and the motes increase from two at 3 to all five at 6.
  const shine = (quality: number, turn: number): Pose => ({
    [`ring${quality}`]: sized(1 + 0.07 * wave(turn), { alpha: 0.85 }),
    ...(quality > 2 && {
      [`beam${quality}`]: {
        wide: 1 + 0.1 * wave(turn, 0.3),
        high: 0.5 + 0.07 * quality,
        alpha: 0.7 + 0.15 * wave(turn),
      },
      ...eachOf('mote', Math.min(MOTES, quality - 1), (i) => {
        // Divides by `MOTES` even when fewer are shown. At quality 3 the two motes are a fifth of
        // the loop apart and then leave a pause.
        const t = (turn + i / MOTES) % 1;
        return sized(1 - 0.4 * t, { x: 16 * Math.sin(i * 2.3), y: -8 - 80 * t, turn: 90 * t, alpha: pulse(t, 0, 1) });
      }),
    }),
  });
  // Pieces and clips come from the same list and are all numbered with `i + 1`, so another colour
  // at the end adds a complete quality. `effect` fills the clip names up to `a_13` that have no
  // entry here with the first quality.
  return effect(
    [
      ...QUALITIES.map((tint, i) => ({ name: `ring${i + 1}`, svg: flat, tint })),
      ...QUALITIES.map((tint, i) => ({ name: `beam${i + 1}`, svg: beam, tint })),
      ...many(MOTES, (i) => ({ name: `mote${i}`, svg: star('#fffdf2', 8) })),
    ],
    Object.fromEntries(QUALITIES.map((_, i) => [`a_${i + 1}`, round(1.4, (turn) => shine(i + 1, turn))])),
    { paper: [-50, -HIGH - 10, 100, HIGH + 40], fine: 1.5 },
  );
};

/**
 * Shared by the box and the slot, whose pieces and poses both count with it.
 */
const SPARKS = 8;

/** The light behind the treasure box: calm, and a burst when the box is tapped. */
export const openLight = (): Figure =>
  effect(
    [
      { name: 'halo', svg: `<g transform="scale(1 .8)">${halo('#ffe9a8', 104)}</g>`, steady: true },
      { name: 'rays', svg: rays('#fff4cf', 12, 34, 118, 7) },
      { name: 'ring', svg: ring('#ffdf85', 70, 7) },
      ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: star(i % 2 ? '#fffdf2' : '#ffd76a', 13) })),
    ],
    {
      a_1: round(6, (turn) => ({
        halo: sized(0.94 + 0.06 * wave(2 * turn), { alpha: 0.6 + 0.12 * wave(2 * turn, 0.2) }),
        rays: sized(0.92, { turn: 360 * turn, alpha: 0.22 }),
      })),
      a_2: once(0.5, (time) => {
        // Growth is complete after 0.4 s of the 0.5 s clip, since `out` clamps its input at 1.
        const grown = out(time / 0.4);
        // The ring fades first, from 0.12 to 0.42 s, and the rays last until 0.5. The halo has no
        // fade and stays at 0.9 to the end of the clip.
        return {
          halo: sized(1 + 0.35 * pulse(time, 0, 0.4), { alpha: 0.9 }),
          rays: sized(0.8 + 0.5 * grown, { turn: 40 * grown, alpha: 0.8 * (1 - share(time, 0.15, 0.5)) }),
          ring: sized(0.5 + 0.8 * grown, { alpha: 1 - share(time, 0.12, 0.42) }),
          ...eachOf('spark', SPARKS, (i) => {
            // Sparks are 45° apart; the extra 0.3 turns the pattern so that none flies exactly
            // sideways or straight up.
            const angle = (i / SPARKS) * 2 * Math.PI + 0.3;
            // From 40 to 110 px. The height is then reduced to 80 %, the same flattening as in the
            // halo's drawing.
            const far = 40 + 70 * grown;
            return sized(1 - 0.5 * grown, {
              x: far * Math.cos(angle),
              y: far * Math.sin(angle) * 0.8,
              turn: 120 * grown,
              alpha: 1 - share(time, 0.2, 0.5),
            });
          }),
        };
      }),
    },
  );

/**
 * The size of the row for which the gleam is made; it sets the gleam's height and how far it
 * travels.
 */
const ROW = { long: 640, high: 56 };

/** A light that moves over a row of a list. */
export const rowShine = (): Figure => {
  const { long, high } = ROW;
  // The strip is centred on the origin, 180 px wide, and transparent at both ends, so it has no
  // hard edge while it moves.
  const gleam = `<linearGradient id="gleam"><stop offset="0" stop-color="#fff" stop-opacity="0"/><stop offset=".5" stop-color="#fffbe6" stop-opacity=".95"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient><rect x="-90" y="${-high / 2}" width="180" height="${high}" fill="url(#gleam)"/>`;
  // The gleam travels from about -230 to 230 and passes the middle at 0.25 s. With 90 px of strip
  // on each side it reaches about 320, half the row, so it stops where the row ends.
  return effect(
    [{ name: 'gleam', svg: gleam }],
    {
      a_1: once(0.55, (time) => ({
        gleam: { x: long * (share(time, 0, 0.5) - 0.5) * 0.72, alpha: pulse(time, 0, 0.52) },
      })),
    },
    { paper: [-100, -high, 200, 2 * high] },
  );
};

/** A piece has found its slot. */
export const slotShine = (): Figure =>
  effect(
    [
      { name: 'halo', svg: halo('#ffe9a8', 62) },
      {
        name: 'frame',
        svg: '<rect x="-42" y="-42" width="84" height="84" rx="14" fill="none" stroke="#fff3c4" stroke-width="6"/>',
      },
      ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: star(i % 2 ? '#fffdf2' : '#ffd76a', 11) })),
    ],
    {
      a_1: once(0.45, (time) => {
        // Here growth ends at 0.35 s, 0.1 s before the clip does.
        const grown = out(time / 0.35);
        // Frame and halo are both gone at 0.4 s. The frame grows by 22 %, from 84 to about 102 px,
        // so it seems to lift off the slot.
        return {
          halo: sized(0.7 + 0.4 * grown, { alpha: 1 - share(time, 0.08, 0.4) }),
          frame: sized(1 + 0.22 * grown, { alpha: 1 - share(time, 0.1, 0.4) }),
          ...eachOf('spark', SPARKS, (i) => {
            const angle = (i / SPARKS) * 2 * Math.PI + 0.4;
            // The sparks begin 30 px out, inside the frame, and end at 64, past its edge at 42.
            const far = 30 + 34 * grown;
            // Sparks shrink to 0.4 and begin to fade only at 0.2 s, so they are the last to
            // disappear, together with the end of the clip.
            return sized(1 - 0.6 * grown, {
              x: far * Math.cos(angle),
              y: far * Math.sin(angle),
              turn: 90 * grown,
              alpha: 1 - share(time, 0.2, 0.45),
            });
          }),
        };
      }),
    },
    { paper: [-80, -80, 160, 160] },
  );
