/*
 * Animates the end of a pillar breaking apart: seven pieces fly outwards and fall while a cloud of
 * dust spreads. Poses are calculated from the time alone, so each run looks the same.
 */
import { path } from '../art/draw';
import { eachOf, effect, many, once, sized } from '../rigs/effects/kit';
import { puff } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';

/**
 * The motion uses i - 3 as distance from the middle piece, so this count and that 3 belong
 * together.
 */
const PIECES = 7;

/** The end of a pillar breaks into pieces that fall down. */
const ruin = (stone: string, roof: string): Figure => {
  // A piece rises briefly, then falls: piece 0 starts at y -540, turns at time 0.1 and is at y 27
  // at time 0.9. Pieces stay opaque until 0.6 and reach zero alpha exactly at the end.
  const fall = once(0.9, (time) => ({
    ...eachOf('piece', PIECES, (i) => {
      // The sine varies the speed between pieces without random numbers.
      const speed = 90 + 60 * Math.sin(i * 2.1);
      return {
        x: (i - 3) * 26 + (i - 3) * 90 * time,
        y: -540 + (i % 3) * 40 - speed * 2 * time + 900 * time * time,
        turn: (i % 2 ? 260 : -220) * time,
        alpha: 1 - Math.max(0, time - 0.6) / 0.3,
      };
    }),
    dust: sized(0.8 + 1.6 * time, { y: -520, alpha: Math.max(0, 0.9 - time * 1.4) }),
  }));
  return effect(
    [
      ...many(PIECES, (i) => ({
        name: `piece${i}`,
        svg: path('M-22 -14 L10 -22 L26 4 L6 22 L-20 14 Z', {
          fill: i % 3 ? stone : roof,
          stroke: '#2f3a52',
          strokeWidth: 4,
          strokeLinejoin: 'round',
        }),
      })),
      { name: 'dust', svg: puff('#eef2f0', '#c8d2d2') },
    ],
    { a_1: fall, a_2: fall },
    { fine: 0.8, paper: [-80, -80, 160, 160] },
  );
};

/**
 * Functions, so a figure is only built on request. The colours repeat the stone and roof of the
 * matching pillars in art.ts.
 */
export const flyerRigs: Record<string, () => Figure> = {
  sp_yujianchengfeng_column_blue: () => ruin('#d9e2e4', '#4f86b4'),
  sp_yujianchengfeng_column_red: () => ruin('#f0ddc6', '#cf5f48'),
};
