import type { Figure, Pose } from '../figure';
import { pulse, wave } from '../moments';
import { eachOf, effect, many, round, sized } from './kit';
import { ring, star } from './shapes';

/** The light of each quality, from plain to the very best. */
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
const MOTES = 5;
const HIGH = 150;

/** Marks what lies on the ground: a ring, and from the third quality on a beam that one sees from afar. */
export const dropLight = (): Figure => {
  const beam = `<linearGradient id="loot" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#fff" stop-opacity="0"/><stop offset=".8" stop-color="#fff" stop-opacity=".7"/><stop offset="1" stop-color="#fff" stop-opacity=".35"/></linearGradient><path d="M-17 0 L-23 ${-HIGH} H23 L17 0 Q0 8 -17 0 Z" fill="url(#loot)"/>`;
  const flat = `<g transform="scale(1 .4)">${ring('#ffffff', 34, 5)}<circle r="32" fill="#fff" opacity=".4"/></g>`;
  const shine = (quality: number, turn: number): Pose => ({
    [`ring${quality}`]: sized(1 + 0.07 * wave(turn), { alpha: 0.85 }),
    ...(quality > 2 && {
      [`beam${quality}`]: {
        wide: 1 + 0.1 * wave(turn, 0.3),
        high: 0.5 + 0.07 * quality,
        alpha: 0.7 + 0.15 * wave(turn),
      },
      ...eachOf('mote', Math.min(MOTES, quality - 1), (i) => {
        const t = (turn + i / MOTES) % 1;
        return sized(1 - 0.4 * t, { x: 16 * Math.sin(i * 2.3), y: -8 - 80 * t, turn: 90 * t, alpha: pulse(t, 0, 1) });
      }),
    }),
  });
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
