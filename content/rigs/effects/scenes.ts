/*
 * Builds the full-screen and title effects as figures. Each exported function draws its parts as
 * SVG strings, names them, and hands them to `effect` with clips called `a_1`, `a_2` and so on. A
 * clip is a function of time, or of the turn in a repeating round, that returns a pose for each
 * part by name, so part names and pose keys must stay the same. Where a scene has several clips,
 * they share the parts and often one pose function.
 */
import type { Clip, Figure } from '../figure';
import { darker, line, shade, solid } from '../ink';
import { pulse, wave } from '../moments';
import { eachOf, effect, many, once, out, pop, round, share, sized } from './kit';
import { five, halo, rays, star, words } from './shapes';

/**
 * The grid in `place` has three clouds to a row, so nine fill three rows. A tenth would open a
 * fourth row at y 520, and fewer would leave a gap in the cover.
 */
const BANKS = 9;

/** Clouds that cover the whole screen and open again. */
export function clouds(): Figure {
  const bank =
    '<path d="M-250 70 C-300 60 -290 -20 -226 -20 C-220 -90 -120 -110 -84 -58 C-40 -120 70 -110 84 -50 C130 -100 226 -70 220 -8 C290 -8 300 70 246 78 C220 130 110 130 70 104 C20 140 -80 136 -112 104 C-160 136 -236 116 -250 70 Z" fill="#fbf6ea"/>' +
    '<path d="M-250 70 C-236 116 -160 136 -112 104 C-80 136 20 140 70 104 C110 130 220 130 246 78 C180 96 120 70 64 72 C10 92 -60 90 -116 70 C-170 86 -210 84 -250 70 Z" fill="#dfe6e2"/>' +
    '<path d="M-170 8 q24 -40 66 -20 q16 8 12 24 M60 0 q30 -38 74 -12 q12 10 6 24" fill="none" stroke="#cbd8d4" stroke-width="11" stroke-linecap="round"/>';
  // Resting place of cloud i in the closed cover: column i % 3, row i / 3, each nudged so that the
  // grid doesn't show. Cloud 5 stands in column 2 of row 1: x = 150 + 40 = 190 and y = 0 + 35 - 30
  // = 5.
  const place = (i: number): [x: number, y: number] => [
    ((i % 3) - 1) * 150 + (i % 2 ? 40 : -30),
    (Math.floor(i / 3) - 1) * 260 + ((i * 67) % 60) - 30,
  ];
  // One pose for all three clips. `closed` runs from 0 (apart) to 1 (cover complete), and `drift`
  // sways neighbouring clouds in opposite directions by up to 14 for a drift of 1.
  const banks = (closed: number, drift: number) =>
    eachOf('bank', BANKS, (i) => {
      const [x, y] = place(i);
      // Odd clouds come from the right and even ones from the left. At `closed` 0.5 an odd cloud
      // is still 380 to the right and 20 too low, but already opaque, because alpha reaches 1 at a
      // third of the way.
      const from = i % 2 ? 760 : -760;
      return {
        x: x + from * (1 - closed) + 14 * drift * (i % 2 ? 1 : -1),
        y: y + 40 * (1 - closed),
        wide: 1.34,
        high: 1.62,
        alpha: Math.min(1, closed * 3),
      };
    });
  // The clips belong in the order close, hold, open. `a_3` starts at exactly 1, the value that
  // `a_2` holds, so the cover doesn't jump. The power 2.4 makes it part slowly at first: after
  // 0.35 s `closed` is still about 0.81, and the clouds turn transparent only after about 0.59 s.
  return effect(
    many(BANKS, (i) => ({ name: `bank${i}`, svg: bank })),
    {
      a_1: once(0.7, (time) => banks(out(time / 0.62), 0)),
      a_2: round(4, (turn) => banks(1, wave(turn))),
      a_3: once(0.7, (time) => banks(1 - (time / 0.7) ** 2.4, 0)),
    },
    { paper: [-310, -130, 620, 280], size: 1.65, fine: 1 },
  );
}

/** Two dark curtains that close and open again. */
export function curtain(): Figure {
  // Zigzag for the inner edge, alternating between x 46 and x 4 from y -660 to y 660. It never
  // goes below x 4, so the sheet and its mirror image overlap at the centre and leave no slit when
  // both rest at x 0.
  const edge = Array.from({ length: 12 }, (_, i) => `L${i % 2 ? 4 : 46} ${-660 + i * 120}`).join(' ');
  const sheet =
    `<path d="M-460 -700 L20 -700 ${edge} L20 700 L-460 700 Z" fill="#141a2c"/>` +
    `<path d="M-460 -700 L-14 -700 ${edge} L-30 700 L-460 700 Z" fill="#26304a" opacity="0.7" transform="translate(-44 0)"/>`;
  // How far the curtains are closed. The first factor closes them, the second opens them from 0.62
  // s to 0.95 s, and its square gives a slow start: halfway through the opening they are still
  // 0.75 closed, which puts each sheet 120 from the centre.
  const at = (time: number): number => out(time / 0.3) * (1 - share(time, 0.62, 0.95) ** 2);
  return effect(
    [
      { name: 'left', svg: sheet },
      { name: 'right', svg: `<g transform="scale(-1 1)">${sheet}</g>` },
    ],
    {
      a_1: once(1, (time) => ({
        left: { x: -480 * (1 - at(time)), alpha: Math.min(1, at(time) * 4) },
        right: { x: 480 * (1 - at(time)), alpha: Math.min(1, at(time) * 4) },
      })),
    },
    { paper: [-520, -710, 1040, 1420], fine: 0.5 },
  );
}

export interface BannerLooks {
  text: string;
  color: string;
  cloth: string;
  /**
   * Adds the shine and six stars. Without it those parts don't exist, and the word shakes once as
   * it lands.
   */
  glad: boolean;
  /** The font size. Two words fit the ribbon without it. */
  size?: number;
  /** The length of the rays, so that they end below the title of a small window. */
  reach?: number;
}

/** The title of a fight result. */
export function banner({ text, color, cloth, glad, size = 118, reach = 230 }: BannerLooks): Figure {
  // The two darker tails come first, so that the middle piece covers their inner ends: they reach
  // in to x 170 and the middle reaches out to x 196.
  const ribbon =
    solid('M-250 -34 L-170 -44 V44 L-250 54 L-222 10 Z', darker(cloth, 0.22)) +
    solid('M250 -34 L170 -44 V44 L250 54 L222 10 Z', darker(cloth, 0.22)) +
    solid(
      'M-196 -50 Q0 -76 196 -50 V42 Q0 16 -196 42 Z',
      cloth,
      shade('M-200 14 Q0 -12 200 14 V60 H-200 Z') + line('M-190 -38 Q0 -64 190 -38 M-190 30 Q0 4 190 30', '#f6da92', 4),
    );
  // Pose for the repeating clip. The shine turns by only 60 degrees per round, which is enough for
  // a seamless repeat: its 12 rays stand 30 degrees apart and alternate between long and short, so
  // the picture is the same after every 60. Change the ray count and this angle together.
  // Spreading a false `glad` adds no keys.
  const steady = (turn: number) => ({
    ribbon: { high: 1 + 0.015 * wave(turn), alpha: 1 },
    word: sized(1 + 0.02 * wave(turn, 0.15), { alpha: 1 }),
    ...(glad && {
      shine: sized(1, { turn: 60 * turn, alpha: 0.55 }),
      ...eachOf('star', 6, (i) => ({
        ...sized(0.8 + 0.3 * wave(turn * 2, i / 6)),
        alpha: 0.6 + 0.4 * wave(turn * 2, i / 6),
      })),
    }),
  });
  // Each star has its position twice, as x and y of the part and as the translation in its
  // drawing, so both must change together. In `a_1` the stars start 0.04 s apart, and the sixth
  // finishes at 0.8 s, just as the clip ends. Shine and stars end at alpha 0.55 and 0.6, the
  // values around which `steady` continues.
  return effect(
    [
      ...(glad
        ? [{ name: 'shine', svg: halo('#ffe28a', Math.min(190, reach)) + rays('#ffe9ae', 12, 60, reach, 16) }]
        : []),
      { name: 'ribbon', svg: ribbon },
      { name: 'word', svg: words(text, color, size, size * 0.27) },
      ...(glad
        ? many(6, (i) => ({
            name: `star${i}`,
            x: -190 + i * 76,
            y: i % 2 ? -88 : -74,
            svg: `<g transform="translate(${-190 + i * 76} ${i % 2 ? -88 : -74})">${i % 2 ? five('#f2b83c', 20) : star('#fff3c4', 20)}</g>`,
          }))
        : []),
    ],
    {
      a_1: once(0.8, (time) => ({
        ribbon: {
          wide: pop(share(time, 0, 0.34)),
          high: 0.6 + 0.4 * out(share(time, 0, 0.3)),
          alpha: share(time, 0, 0.08),
        },
        word: sized(2.2 - 1.2 * pop(share(time, 0.18, 0.46)), {
          alpha: share(time, 0.18, 0.28),
          turn: glad ? 0 : 6 * pulse(time, 0.4, 0.8),
        }),
        ...(glad && {
          shine: sized(out(share(time, 0.3, 0.8)), { alpha: 0.55 * share(time, 0.3, 0.6) }),
          ...eachOf('star', 6, (i) =>
            sized(pop(share(time, 0.34 + i * 0.04, 0.6 + i * 0.04)), {
              alpha: 0.6 * share(time, 0.34 + i * 0.04, 0.44 + i * 0.04),
            }),
          ),
        }),
      })),
      a_2: round(3, steady),
    },
    { paper: [-280, -250, 560, 500] },
  );
}

/** Lightning during the ascent: eight strikes, then one that succeeds and one that fails. */
export function thunder(): Figure {
  const bolt =
    '<path d="M-8 -420 L40 -290 L2 -286 L52 -150 L8 -150 L30 0 L-46 -186 L-4 -188 L-50 -306 L-12 -308 Z" fill="#fff8d8" stroke="#7c9be0" stroke-width="7" stroke-linejoin="round"/>';
  // Makes one clip from the moments in `hits`, in ascending order. The list must not be empty,
  // since the last entry sets the time of the event and its length chooses the hit for each bolt.
  const strike = (seconds: number, strength: number, hits: number[]): Clip =>
    once(
      seconds,
      (time) => {
        // Takes the strongest flash and not the sum, because the flashes of neighbouring hits
        // overlap: those at 0.3 and 0.5 both cover 0.43 to 0.52.
        const flash = hits.reduce((sum, at) => Math.max(sum, pulse(time, at - 0.07, at + 0.22)), 0);
        return {
          cloud: sized(0.9 + 0.1 * strength, {
            alpha: Math.min(1, share(time, 0, 0.16) * 1.2) * (1 - share(time, seconds - 0.2, seconds)),
            y: 4 * Math.sin(time * 30) * flash,
          }),
          ...eachOf('bolt', 3, (i) => {
            // With fewer than three hits the bolts share them. In a strike with one hit, bolt 0
            // and the wide bolt 1 show together, and bolt 2 stays hidden below strength 1.1. `a_7`
            // has 1.06 and shows two bolts, `a_8` has 1.12 and shows three.
            const at = hits[i % hits.length];
            return {
              x: (i - 1) * 54,
              wide: strength * (i === 1 ? 1 : 0.6),
              high: share(time, at - 0.07, at - 0.01),
              alpha: hits[i] === undefined && i !== 1 && strength < 1.1 ? 0 : pulse(time, at - 0.08, at + 0.2),
            };
          }),
          blaze: sized(0.4 + 0.8 * flash * strength, { alpha: flash }),
        };
      },
      // The clip reports only one hit, independent of the number of bolts.
      [[hits[hits.length - 1], 'e_hit']],
    );
  return effect(
    [
      {
        name: 'cloud',
        y: -400,
        svg: `<g transform="translate(0 -400)">${solid('M-150 30 C-190 20 -180 -30 -140 -30 C-130 -76 -60 -86 -40 -50 C-10 -90 60 -80 66 -42 C100 -72 160 -46 150 -6 C190 0 184 44 150 44 C110 66 -110 62 -150 30 Z', '#59637e', shade('M-200 10 Q0 34 200 6 V90 H-200 Z', 0.3))}</g>`,
      },
      ...many(3, (i) => ({ name: `bolt${i}`, y: -400, svg: bolt })),
      { name: 'blaze', svg: halo('#bcd0ff', 130) + rays('#fff8d8', 10, 40, 150) },
    ],
    {
      ...Object.fromEntries(Array.from({ length: 8 }, (_, i) => [`a_${i + 1}`, strike(0.8, 0.7 + i * 0.06, [0.34])])),
      a_9: strike(1.3, 1.3, [0.3, 0.56, 0.82]),
      a_10: strike(1.3, 1.5, [0.3, 0.5, 0.7]),
    },
    { paper: [-220, -520, 440, 700] },
  );
}

/** Messages as animated words, one for each clip. */
export function calls(texts: readonly string[], color: string): Figure {
  // The position of a text decides its clip: `texts[0]` plays in `a_1`. Reordering the list
  // therefore changes what the existing clip names show.
  return effect(
    texts.map((text, i) => ({ name: `call${i}`, svg: words(text, color, 70, 24) })),
    Object.fromEntries(
      texts.map((_, i) => [
        `a_${i + 1}`,
        once(0.8, (time) => ({
          [`call${i}`]: sized(1.9 - 0.9 * pop(share(time, 0, 0.26)), {
            y: -26 * out(share(time, 0.3, 0.8)),
            alpha: share(time, 0, 0.08) * (1 - share(time, 0.6, 0.8)),
          }),
        })),
      ]),
    ),
    { paper: [-260, -90, 520, 180] },
  );
}
