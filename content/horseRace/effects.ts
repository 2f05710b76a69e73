/*
 * Defines the animated effects of the race as figures made of named SVG parts and clips that move
 * them. A clip is a function that returns a pose for each part, under the very name the part was
 * given. Clips made with once play through a length in seconds, those made with round repeat. The
 * record at the end maps effect names to functions, so a figure is built only when asked for.
 */
import { circle, oval, path } from '../art/draw';
import { eachOf, effect, many, once, out, pop, round, share, sized } from '../rigs/effects/kit';
import { shield } from '../rigs/effects/lasting';
import { puff, words } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { line, solid } from '../rigs/ink';

/** A log rolls towards the horse, which leaps over it. */
const log = (): Figure => {
  // The shadow is a part of its own so that it can follow the trunk sideways without hopping or
  // tilting with it.
  const figure = effect(
    [
      { name: 'shade', svg: oval(0, 0, 58, 10, { fill: '#5a3a34', opacity: 0.3 }) },
      {
        name: 'trunk',
        svg:
          solid(
            'M-30 -34 C-58 -34 -58 8 -30 8 H34 C60 8 60 -34 34 -34 Z',
            '#b5794a',
            line('M-34 -22 H30 M-40 -8 H36', '#8a5a33', 4),
          ) +
          solid(
            'M34 -34 C60 -34 60 8 34 8 C12 8 12 -34 34 -34 Z',
            '#f0cd96',
            circle(35, -13, 8, { fill: 'none', stroke: '#b5794a', strokeWidth: 4 }),
          ),
      },
    ],
    {},
  );
  const roll = once(0.9, (time) => {
    // Runs from 300 to -320, passing the middle after about 0.44 seconds.
    const x = 300 - 620 * (time / 0.9);
    return {
      trunk: { x, y: -4 * Math.abs(Math.sin(time * 14)), turn: -8 * Math.sin(time * 14), alpha: 1 },
      shade: { x, alpha: 1 },
    };
  });
  // Both names play the same clip.
  return { ...figure, clips: { jump: roll, a_1: roll } };
};

/** A banana skin that flies away below the hooves. */
const banana = (): Figure => {
  const figure = effect(
    [
      {
        name: 'skin',
        svg: solid(
          'M-34 4 C-20 -22 -6 -26 0 -26 C6 -26 22 -22 36 4 C24 2 14 -6 6 -8 L8 14 C0 12 -6 2 -6 -8 C-16 -6 -26 2 -34 4 Z',
          '#f6cf4a',
          '',
          3.4,
        ),
      },
    ],
    {},
  );
  const fly = once(1.1, (time) => {
    const t = share(time, 0.1, 0.9);
    // The squared term bends the path: the skin rises about 48 at most, near t = 0.44, and ends 30
    // below its start. It begins to fade at 0.8, before the flight is over.
    return { skin: { x: 46 - 260 * t, y: -220 * t + 250 * t * t, turn: -560 * t, alpha: 1 - share(time, 0.8, 1.1) } };
  });
  return { ...figure, clips: { trip: fly, a_1: fly } };
};

const speed = (): Figure =>
  effect(
    many(9, (i) => ({
      name: `streak${i}`,
      svg: path('M-70 0 Q0 -5 70 0 Q0 5 -70 0 Z', { fill: i % 3 ? '#fffaf0' : '#ffe08a' }),
    })),
    {
      a_1: round(0.5, (turn) =>
        eachOf('streak', 9, (i) => {
          // The step of 0.37 spreads the streaks unevenly along the way, so they don't pass in a
          // row.
          const t = (turn + i * 0.37) % 1;
          // The height depends on i alone, so a streak keeps its lane: i = 4 gives 164 % 132 = 32
          // and thus -34. The sine makes alpha 0 at both ends, which hides the jump back to the
          // start.
          return {
            x: 130 - 360 * t,
            y: -66 + ((i * 41) % 132),
            wide: 0.6 + 0.9 * t,
            alpha: 0.9 * Math.sin(t * Math.PI),
          };
        }),
      ),
    },
  );

const dust = (): Figure =>
  effect(
    many(6, (i) => ({ name: `puff${i}`, svg: puff('#f3ddb4', '#d3ab74') })),
    {
      a_1: round(0.5, (turn) =>
        eachOf('puff', 6, (i) => {
          const t = (turn + i / 6) % 1;
          // The sine starts at 0.15 of its half wave, so a puff appears at once with alpha of
          // about 0.34 and fades to 0 before it starts again.
          return sized(0.14 + 0.4 * out(t), {
            x: -110 * t,
            y: -22 * t - 5 * (i % 2),
            alpha: 0.75 * Math.sin((0.15 + 0.85 * t) * Math.PI),
          });
        }),
      ),
    },
  );

const blueShield = (): Figure => {
  const figure = shield({ light: '#a9d8f2', rim: '#4c7fa8', spark: '#ffffff' });
  // The old clips must be spread in again, or a_5 would be the only one left.
  return { ...figure, size: 0.72, clips: { ...figure.clips, a_5: figure.clips.a_3 } };
};

/**
 * The word pops in within 0.25 seconds, holds, then grows while it fades. Halfway through the
 * fade, at 0.925, the growth factor is 1.25 and alpha 0.5.
 */
const call = (text: string, color: string): Figure =>
  effect(
    [{ name: 'word', svg: words(text, color, 130, 40) }],
    {
      a_1: once(1.1, (time) => ({
        word: sized(pop(time / 0.25) * (1 + 0.5 * share(time, 0.75, 1.1)), {
          alpha: share(time, 0, 0.08) * (1 - share(time, 0.75, 1.1)),
        }),
      })),
    },
    { paper: [-320, -160, 640, 320] },
  );

/** Lights up the place from which cards were drawn. */
const drawn = (): Figure =>
  effect(
    many(10, (i) => ({
      name: `spark${i}`,
      svg: path('M0 -15 Q2 -2 15 0 Q2 2 0 15 Q-2 2 -15 0 Q-2 -2 0 -15 Z', { fill: i % 2 ? '#fff3c4' : '#f0b43c' }),
    })),
    {
      a_1: once(0.6, (time) =>
        eachOf('spark', 10, (i) => {
          const t = out(time / 0.6);
          // Ten steps of 0.63 radians make almost a full circle, so the sparks spread evenly to a
          // radius of 90 while they shrink.
          return sized(1.2 - t, {
            x: Math.cos(i * 0.63) * 90 * t,
            y: Math.sin(i * 0.63) * 90 * t,
            turn: 120 * t,
            alpha: 1 - time / 0.6,
          });
        }),
      ),
    },
  );

/** Rays behind the badge of the highest level. */
const glory = (): Figure => {
  // Twelve rays at 30 degrees fill the circle, and each second one is shorter. A full turn ends
  // where it began.
  const rays = (turn: number, size: number) =>
    eachOf('ray', 12, (i) => sized(size * (i % 2 ? 0.8 : 1), { turn: 30 * i + 360 * turn, alpha: 0.9 }));
  // The looping a_2 begins at the same angle at which a_1 stands, so it can follow without a
  // twist.
  return effect(
    many(12, (i) => ({
      name: `ray${i}`,
      svg: path('M0 -30 L13 -112 Q0 -122 -13 -112 Z', { fill: i % 2 ? '#ffe9ae' : '#f6c95a' }),
    })),
    { a_1: once(0.5, (time) => rays(0, pop(time / 0.5))), a_2: round(12, (turn) => rays(turn, 1)) },
  );
};

export const raceEffects: Record<string, () => Figure> = {
  sp_race_log: log,
  sp_race_banana: banana,
  sp_race_speed: speed,
  sp_race_dust: dust,
  sp_race_shield: blueShield,
  // Wrapped in a function because call needs its text and colour, while the record expects
  // functions without parameters.
  sp_race_start: () => call('开跑！', '#c5523f'),
  sp_race_drawn: drawn,
  sp_race_glory: glory,
};
