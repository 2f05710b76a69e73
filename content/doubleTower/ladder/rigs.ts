/*
 * Builds two animated figures for the battle: the announcement of both players with their ships,
 * and the effects around a rank badge. The badge effects share one set of parts, and each
 * animation computes their size, turn and opacity from the time in seconds. `fly` moves the sparks
 * for both the new rank and the highest rank, with a later start for the latter.
 */
import { path } from '../../art/draw';
import { eachOf, effect, many, once, out, pop, share, sized } from '../../rigs/effects/kit';
import { halo, rays, ring, star } from '../../rigs/effects/shapes';
import { announcement } from '../../rigs/effects/versus';
import type { Figure } from '../../rigs/figure';

/** A tower ship on the banner of a player. */
const ship = (x: number, hull: string, sail: string): string =>
  `<g transform="translate(${x} 66) scale(0.95)" opacity="0.6">${path('M-120 0 H120 C112 40 84 58 60 60 H-60 C-84 58 -112 40 -120 0 Z M-78 0 V-46 H78 V0 Z M-56 -46 V-92 H56 V-46 Z', { fill: hull })}${path('M-98 -44 Q0 -62 98 -44 L86 -58 H-86 Z M-76 -90 Q0 -106 76 -90 L64 -104 H-64 Z', { fill: sail })}</g>`;

/** The player's ship is warm and gold, the opponent's cold and blue. */
const versus = (): Figure =>
  announcement({
    top: { color: '#3f7fa8', svg: ship(-70, '#1f4a66', '#8fd0ea'), bones: ['seat_1', 'seat_3', 'seat_4'] },
    foot: { color: '#c98a2e', svg: ship(70, '#7a3f1c', '#ffe1a0'), bones: ['seat_7', 'seat_8', 'seat_5'] },
  });

/**
 * Used for the parts, their movement and the angle between them, so the number can be changed here
 * alone.
 */
const SPARKS = 12;
const fly = (time: number, i: number, from: number) => {
  // Progress of the flight, from 0 at `from` to 1 after 0.7 s. The starts of 0.05 and 0.3 s end
  // the flights at 0.75 and 1 s, before their animations of 0.9 and 1.4 s are over.
  const gone = out(share(time, from, from + 0.7));
  const angle = (i * Math.PI * 2) / SPARKS + 0.2;
  // Distance, size, turn and fading all follow `gone`: at 0.5 a spark is 75 px out, at 0.8 of its
  // size, turned by 100 degrees and half transparent. The short share of 0.05 s hides it before
  // its start.
  return {
    x: Math.cos(angle) * 150 * gone,
    y: Math.sin(angle) * 150 * gone,
    ...sized(1.2 - gone * 0.8, { turn: 200 * gone, alpha: share(time, from, from + 0.05) * (1 - gone) }),
  };
};

/** Effects around the badge of a rank: for a new rank, the highest rank, and the loss of a rank. */
const rankUp = (): Figure =>
  effect(
    [
      { name: 'light', svg: halo('#ffd766', 120) },
      { name: 'rays', svg: rays('#ffe9a8', 14, 50, 150, 10) },
      { name: 'ring', svg: ring('#fff3c4', 90, 10) },
      { name: 'dust', svg: halo('#7f9fb4', 110) },
      ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: star(i % 2 ? '#fff3c4' : '#ffcf4a', 18) })),
    ],
    {
      a_1: once(0.9, (time) => ({
        light: sized(0.6 + out(share(time, 0, 0.3)), { alpha: 1 - share(time, 0.3, 0.9) }),
        ring: sized(0.4 + 1.2 * out(share(time, 0, 0.6)), { alpha: 1 - share(time, 0.2, 0.6) }),
        ...eachOf('spark', SPARKS, (i) => fly(time, i, 0.05)),
      })),
      a_2: once(1.4, (time) => ({
        light: sized(1.2 * pop(share(time, 0, 0.35)), { alpha: 1 - share(time, 0.9, 1.4) }),
        rays: sized(1.1 * pop(share(time, 0.1, 0.5)), { turn: 50 * time, alpha: 1 - share(time, 0.9, 1.4) }),
        ring: sized(0.4 + 1.4 * out(share(time, 0.1, 0.8)), { alpha: 1 - share(time, 0.4, 0.8) }),
        ...eachOf('spark', SPARKS, (i) => fly(time, i, 0.3)),
      })),
      a_3: once(0.7, (time) => ({
        dust: sized(0.5 + 0.8 * out(share(time, 0, 0.5)), { alpha: 0.9 * (1 - share(time, 0.15, 0.7)) }),
      })),
    },
    { paper: [-200, -200, 400, 400] },
  );

/**
 * Holds the functions and not their results, so a figure is built when it is asked for.
 */
export const towerLadderRigs: Record<string, () => Figure> = { sp_dt_versus: versus, sp_dt_rank_up: rankUp };
