/*
 * Draws a cauldron over a fire and animates three clips: a calm boil, a brew that yields a pill
 * and a brew that yields only smoke. Both brews take heat and trembling from the same function for
 * the first 1.5 seconds and then follow a second measure, opened, which goes from 0 to 1 in the
 * remaining time. Flames, steam, smoke and sparks are numbered pieces, and the poses address them
 * with the same names and counts.
 */
import { path } from '../art/draw';
import { eachOf, effect, many, once, out, pop, round, share, sized } from './effects/kit';
import { halo, puff, rays, star } from './effects/shapes';
import type { Figure } from './figure';
import { line, shade, shine, solid } from './ink';
import { pulse, wave } from './moments';

const [BRONZE, DARK, GOLD, GOLD_DARK] = ['#4f9484', '#2f6659', '#ecb94e', '#a9741f'];
/**
 * Used for both the pieces and their poses. The offsets i - 2 for the flames and i - 1.5 for the
 * puffs centre the rows for exactly 5 and 4 pieces, so they must change with these counts.
 */
const [FLAMES, PUFFS, SPARKS] = [5, 4, 8];
/** In seconds: the time until the lid moves, and the total duration. */
const [BREWS, LASTS] = [1.5, 2.4];

/**
 * The lean moves only the foot: leg(84, 10) is centred on 94 at the bottom, so the legs spread
 * outwards.
 */
const leg = (x: number, lean: number): string =>
  solid(
    `M${x - 17} 66 H${x + 17} L${x + 13 + lean} 132 Q${x + lean} 142 ${x - 13 + lean} 132 Z`,
    DARK,
    shine(`M${x - 11} 70 H${x - 4} L${x - 4 + lean} 126 H${x - 9 + lean} Z`, 0.25),
    4,
  );

const handle = (side: number): string =>
  `<g transform="scale(${side} 1)">${solid('M104 -50 V-96 Q104 -110 118 -110 H132 Q146 -110 146 -96 V-36 H126 V-88 H122 V-46 Z', GOLD, shade('M132 -110 H150 V-36 H134 Z'), 4)}</g>`;

/** Clouds around the belly, between two golden bands. */
const body =
  handle(1) +
  handle(-1) +
  leg(-84, -10) +
  leg(84, 10) +
  solid(
    'M-138 -44 H138 C150 20 118 92 0 96 C-118 92 -150 20 -138 -44 Z',
    BRONZE,
    shade('M40 -50 H150 C160 40 110 110 0 100 C70 70 70 0 40 -50 Z', 0.22) +
      shine('M-122 -30 C-124 10 -108 44 -78 62 C-98 30 -104 0 -102 -30 Z', 0.4) +
      path('M-146 -14 H146 V-2 H-146 Z M-130 48 Q0 66 130 48 V58 Q0 76 -130 58 Z', { fill: GOLD }),
    4.5,
  ) +
  [-78, 0, 78]
    .map((x) =>
      line(`M${x - 26} 32 q-4 -20 14 -20 q14 0 12 12 q-2 8 -10 6 M${x} 32 H${x + 24} q4 -14 -8 -14`, '#bfe3d4', 5),
    )
    .join('') +
  solid(
    'M-152 -62 H152 Q158 -52 152 -40 H-152 Q-158 -52 -152 -62 Z',
    GOLD,
    shade('M-156 -50 H156 V-38 H-156 Z', 0.2),
    4.5,
  );

const lid = solid(
  'M-132 -62 C-120 -112 -60 -132 0 -132 C60 -132 120 -112 132 -62 Z',
  BRONZE,
  shade('M30 -134 C90 -124 126 -100 134 -60 H70 C72 -96 56 -120 30 -134 Z', 0.2) +
    shine('M-110 -74 C-98 -102 -62 -118 -28 -122 C-60 -108 -80 -92 -88 -74 Z', 0.4) +
    path('M-134 -76 H134 V-62 H-134 Z', { fill: GOLD }),
  4.5,
);
/**
 * A piece of its own, listed before the lid so that the lid covers its foot. The clips have to
 * give both the same move, or the knob comes off.
 */
const knob = solid('M-20 -130 Q-24 -160 0 -168 Q24 -160 20 -130 Z', GOLD, shade('M4 -170 H26 V-128 H4 Z'), 4);

const flame = (i: number): string =>
  path('M0 -46 C22 -16 26 4 16 20 Q0 30 -16 20 C-26 4 -16 -10 0 -46 Z', { fill: i % 2 ? '#f0913c' : '#e8653c' }) +
  path('M0 -18 C10 -2 12 10 6 18 Q0 22 -6 18 C-12 8 -6 0 0 -18 Z', { fill: '#ffe08a' });

/**
 * The circle consists of two arcs, since an SVG arc that ends where it starts is not drawn.
 */
const pill =
  halo('#ffd56a', 84) +
  solid(
    'M-24 0 A24 24 0 1 1 24 0 A24 24 0 1 1 -24 0 Z',
    GOLD,
    shine('M-14 -10 Q-8 -18 2 -18 L0 -12 Q-6 -12 -10 -6 Z', 0.8) +
      line('M-10 6 q-2 -12 8 -12 q8 0 7 7', GOLD_DARK, 3.4),
    3.4,
  );

/** Flickering flames. They are higher with more heat. */
const fire = (time: number, heat: number) =>
  eachOf('flame', FLAMES, (i) => ({
    high: heat * (0.9 + 0.22 * wave(time * 1.6, i / 3)),
    wide: 0.95 + 0.1 * wave(time * 2.1, i / 4),
    alpha: 1,
  }));

const steam = (turn: number, alpha: number) =>
  eachOf('steam', PUFFS, (i) => {
    // Spaces the four puffs a quarter of the cycle apart. The remainder sends a finished puff back
    // to the bottom at a point where its alpha is 0.
    const t = (turn + i / PUFFS) % 1;
    return sized(0.3 + 0.6 * t, { x: 26 * wave(t, i / 3), y: -90 * t, alpha: alpha * pulse(t, 0, 1) });
  });

/** The cauldron trembles more and more until it is ready. */
const brewing = (time: number) => {
  // Rises evenly to 1 and drops to 0 at 1.5 seconds, which stops the trembling as the lid opens.
  // At 0.75 seconds it is 0.5, for a swing of at most 1.2 degrees.
  const heat = share(time, 0, BREWS) * (time < BREWS ? 1 : 0);
  const turn = heat * 2.4 * Math.sin(time * 42);
  return { heat, body: { turn, alpha: 1 }, shake: turn };
};

/** A piece that is drawn around its own centre. */
const at = (x: number, y: number, svg: string) => ({ x, y, svg: `<g transform="translate(${x} ${y})">${svg}</g>` });

/** The cauldron above its fire. It produces a pill, or only smoke. */
export const cauldron = (): Figure =>
  effect(
    [
      { name: 'glow', svg: halo('#ffd98a', 230) + rays('#fff0c0', 14, 90, 250, 13) },
      ...many(FLAMES, (i) => ({
        name: `flame${i}`,
        ...at((i - 2) * 30, 122 - 6 * (i % 2), flame(i)),
        steady: true,
      })),
      ...many(PUFFS, (i) => ({ name: `steam${i}`, ...at((i - 1.5) * 40, -132, puff('#f6f3ea', '#d8e0dc')) })),
      { name: 'knob', svg: knob, steady: true },
      { name: 'lid', svg: lid, steady: true },
      { name: 'body', svg: body, steady: true },
      { name: 'pill', ...at(0, -96, pill) },
      ...many(PUFFS, (i) => ({ name: `smoke${i}`, ...at((i - 1.5) * 46, -96, puff('#8d8a86', '#5f5c5a')) })),
      ...many(SPARKS, (i) => ({ name: `spark${i}`, ...at(0, -110, star(i % 2 ? '#fff6d6' : '#ffd15c', 20)) })),
    ],
    {
      a_1: round(2.4, (turn) => ({
        ...fire(turn * 2.4, 1),
        ...steam(turn, 0.55),
        body: { alpha: 1 },
        lid: { y: -1.5 * Math.max(0, wave(turn * 2)), alpha: 1 },
        knob: { y: -1.5 * Math.max(0, wave(turn * 2)), alpha: 1 },
      })),
      a_2: once(LASTS, (time) => {
        const { heat, body, shake } = brewing(time);
        const opened = share(time, BREWS, LASTS);
        // Up by 74 within the first third, then back down from 0.7 on. The square lets the fall
        // start slowly: at 0.85 the lid is still 55.5 up. It ends at 0, closed again.
        const up = -74 * out(opened * 3) * (1 - share(opened, 0.7, 1) ** 2);
        // The tests of opened hide glow and pill during the brewing. The pulse of the glow starts
        // at -0.1 and so is already above 0 when opened is 0.
        return {
          ...fire(time, 1 + 0.5 * heat),
          ...steam((time / 0.8) % 1, 0.5 + 0.4 * heat),
          glow: sized(0.5 + 0.6 * out(opened * 2), {
            turn: 30 * time,
            alpha: opened ? 0.85 * pulse(opened, -0.1, 1) : 0,
          }),
          body,
          lid: { turn: shake - 10 * pulse(opened, 0, 1), y: up, alpha: 1 },
          knob: { turn: shake - 10 * pulse(opened, 0, 1), y: up, alpha: 1 },
          pill: sized(pop(opened * 3), { y: -60 * out(opened * 2), alpha: opened ? 1 - share(opened, 0.86, 1) : 0 }),
          ...eachOf('spark', SPARKS, (i) => {
            const angle = (i / SPARKS) * 6.28;
            const far = 170 * out(opened * 1.6);
            return sized(1 - 0.5 * opened, {
              x: Math.cos(angle) * far,
              y: Math.sin(angle) * far * 0.7 - 30,
              turn: 160 * opened,
              alpha: pulse(opened, 0, 0.9),
            });
          }),
        };
      }),
      a_3: once(LASTS, (time) => {
        const { heat, body, shake } = brewing(time);
        const opened = share(time, BREWS, LASTS);
        // Only a short hop of 26, over by about 1.8 seconds, where a_2 lifts the lid by 74.
        const hop = -26 * pulse(opened, 0, 0.35);
        // The fire sinks to half in the middle of the second phase and then recovers. The smoke
        // needs the same test of opened as the glow in a_2, since its pulse starts at -0.2.
        return {
          ...fire(time, (1 + 0.5 * heat) * (1 - 0.5 * pulse(opened, 0, 1))),
          body,
          lid: { turn: shake + 7 * pulse(opened, 0, 0.35), y: hop, alpha: 1 },
          knob: { turn: shake + 7 * pulse(opened, 0, 0.35), y: hop, alpha: 1 },
          ...eachOf('smoke', PUFFS, (i) =>
            sized(0.5 + 1.1 * out(opened * 1.4), {
              x: (i - 1.5) * 40 * opened,
              y: -110 * out(opened) - 14 * (i % 2),
              alpha: opened ? 0.9 * pulse(opened, -0.2, 1) : 0,
            }),
          ),
        };
      }),
    },
    { paper: [-260, -270, 520, 430] },
  );
