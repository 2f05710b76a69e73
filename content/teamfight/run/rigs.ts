/*
 * Builds the animated figures shown between fights: the announcement of two players, a drum for
 * the search and a marker for the next stage. The exported table maps names to functions, so a
 * figure is built only when its function is called. Drum and marker list their parts first, and
 * their animations then move these parts by name.
 */
import { effect, once, pop, round, share, sized } from '../../rigs/effects/kit';
import { announcement } from '../../rigs/effects/versus';
import type { Figure } from '../../rigs/figure';
import { darker, shade, solid } from '../../rigs/ink';
import { wave } from '../../rigs/moments';

/** Bones on each side for the portrait, name and badge of a player. */
const versus = (): Figure =>
  announcement({
    top: { color: '#4f8fc4', bones: ['1', '2', '3'] },
    foot: { color: '#cf5b46', bones: ['6', '5', '4'] },
  });

/** The drum that is shown while searching for an opponent. */
function drum(): Figure {
  const red = '#c5523f';
  const body =
    solid(
      'M-92 -66 C-112 -20 -112 26 -92 66 H92 C112 26 112 -20 92 -66 Z',
      red,
      shade('M20 -66 H92 C112 -20 112 26 92 66 H20 Z'),
    ) +
    solid('M-96 -70 C-60 -98 60 -98 96 -70 C60 -46 -60 -46 -96 -70 Z', '#f6e9cc') +
    solid('M-96 54 C-60 76 60 76 96 54 V68 C60 92 -60 92 -96 68 Z', darker(red, 0.3));
  // Drawn for the right side; a side of -1 mirrors it for the left.
  const stick = (side: number): string =>
    `<g transform="scale(${side} 1)">${solid('M70 -150 L78 -156 L38 -92 L30 -98 Z', '#a9713f')}<circle cx="34" cy="-94" r="13" fill="#e8b04a" stroke="#3a332a" stroke-width="3"/></g>`;
  // A strike followed by a rest: negative halves of the sine become 0, and the cube sharpens the
  // peak. A turn of 0.25 gives 1, but 1/12 only 0.125.
  const beat = (turn: number): number => Math.max(0, Math.sin(turn * Math.PI * 2)) ** 3;
  // Doubling the turn gives each stick two strikes per round. The offset of 0.5 makes them
  // alternate: left at 0.125, right at 0.375. The body dips to 0.95 with the left stick.
  const playing = (turn: number) => ({
    body: { high: 1 - 0.05 * beat(turn * 2), alpha: 1 },
    left: { y: 16 * beat(turn * 2), turn: 10 * wave(turn * 2), alpha: 1 },
    right: { y: 16 * beat(turn * 2 + 0.5), turn: -10 * wave(turn * 2), alpha: 1 },
  });
  return effect(
    [
      { name: 'body', svg: body },
      { name: 'left', svg: stick(-1) },
      { name: 'right', svg: stick(1) },
    ],
    {
      a_1: once(0.5, (time) => {
        // The body pops up until 0.4, and the sticks fade in from 0.3, so the two overlap briefly.
        const size = pop(share(time, 0, 0.4));
        return {
          body: sized(size, { alpha: 1 }),
          left: { alpha: share(time, 0.3, 0.5) },
          right: { alpha: share(time, 0.3, 0.5) },
        };
      }),
      a_2: round(1.2, playing),
    },
    { paper: [-130, -170, 260, 280] },
  );
}

/** Marks the next stage with a light on the ground and an arrow. */
function here(): Figure {
  // Light and arrow use the same wave, so they move in step.
  return effect(
    [
      { name: 'light', svg: '<ellipse cx="0" cy="0" rx="62" ry="21" fill="none" stroke="#ffd766" stroke-width="8"/>' },
      { name: 'arrow', x: 0, y: -166, svg: solid('M-17 -206 H17 V-184 H32 L0 -150 L-32 -184 H-17 Z', '#ffcf4a') },
    ],
    {
      a_1: round(1.2, (turn) => ({
        light: sized(0.86 + 0.16 * wave(turn), { alpha: 0.65 + 0.35 * wave(turn) }),
        arrow: { y: 9 * wave(turn), alpha: 1 },
      })),
    },
    { paper: [-80, -220, 160, 250] },
  );
}

/** The figures between the fights of a run. */
export const teamRunRigs: Record<string, () => Figure> = { sp_tf_versus: versus, sp_tf_drum: drum, sp_tf_here: here };
