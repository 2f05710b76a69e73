/*
 * Builds the figures that skills show: falling weapons, bursts, flying balls, signs above a
 * fighter and loops around a body. General builders take a drawing and a set of colours, and
 * `skillEffects` at the end binds them to names. Its entries are functions, so a figure is built
 * only when its entry is called. Clips made with `once` work in seconds, while those made with
 * `round` get a turn and must look the same at its end as at its start.
 */
import type { Figure } from '../figure';
import { pulse, wave } from '../moments';
import type { Colors } from './flashes';
import { eachOf, effect, many, once, out, type Piece, pop, round, share, sized } from './kit';
import { halo, petal, rays, ring, star } from './shapes';

const INK = '#3a332a';
const outlined = `stroke="${INK}" stroke-width="4" stroke-linejoin="round"`;

/**
 * Drawn with the tip down at y 120 and the grip up, as `rain` needs it. `arrow` follows the same
 * rule, and `flyingBlade` rotates this drawing to point right.
 */
const blade = `<path d="M0 120 L-13 84 V-78 H13 V84 Z" fill="#e9f4fb" ${outlined}/><path d="M0 108 V-78 H10 V82 Z" fill="#a9d8f2"/><path d="M-34 -78 H34 V-92 H-34 Z M-8 -92 H8 V-134 H-8 Z" fill="#e9b84c" ${outlined}/>`;
const arrow = `<path d="M0 -110 V70" stroke="${INK}" stroke-width="10"/><path d="M0 -110 V70" stroke="#c98f4e" stroke-width="4"/><path d="M0 104 L-14 66 H14 Z" fill="#dfe8ee" ${outlined}/><path d="M0 -84 L-15 -102 V-126 L0 -110 L15 -126 V-102 Z" fill="#c5523f" ${outlined}/>`;

/** Weapons fall from the sky one after another and stick in the ground for a moment. */
export function rain(svg: string, color: string, count: number): Figure {
  // Start of each fall. All starts lie between 0.05 s and 0.6 s whatever the count, so the last
  // weapon lands before 0.74 s and still stands for a moment before the fade at 0.86 s.
  const falls = (i: number): number => 0.05 + i * (0.55 / count);
  // Multiplying by 5 mixes the columns, so that the weapons don't land from left to right: a count
  // of 7 gives the columns 0, 5, 3, 1, 6, 4, 2. This works only for counts that are not divisible
  // by 5; with 5 itself they would all land in column 0.
  const place = (i: number): [x: number, y: number] => [
    (((i * 5) % count) - (count - 1) / 2) * (330 / count),
    ((i * 37) % 70) - 30,
  ];
  return effect(
    [
      { name: 'circle', svg: `<g transform="scale(1 .3)">${ring(color, 230, 10)}${ring('#ffffff', 206, 4)}</g>` },
      ...many(count, (i) => ({ name: `burst${i}`, svg: star('#ffffff', 60) + halo(color, 54) })),
      ...many(count, (i) => ({
        name: `thing${i}`,
        svg: `<path d="M-9 -120 L0 -460 L9 -120 Z" fill="${color}" opacity=".55"/>${svg}`,
      })),
    ],
    {
      a_1: once(1.1, (time) => ({
        circle: sized(0.4 + 0.6 * out(time * 3), { alpha: 0.8 * pulse(time, -0.05, 1.1) }),
        ...eachOf('thing', count, (i) => {
          const t = share(time, falls(i), falls(i) + 0.14);
          const [x, y] = place(i);
          // Doesn't depend on i, so all weapons fade together, however long each has been
          // standing.
          const left = 1 - share(time, 0.86, 1.05);
          // The weapon comes from 240 to the right and 820 above. That path leans by about 16.3
          // degrees, so a turn of 16 keeps the tip pointing along it; change these numbers
          // together. Alpha stays 0 until the fall begins, or the waiting weapons would hang in
          // the sky.
          return { x: x + 240 * (1 - t), y: y - 90 - 820 * (1 - t), turn: 16, alpha: t ? left : 0 };
        }),
        ...eachOf('burst', count, (i) => {
          // Begins 0.13 s after the fall does, 0.01 s before the weapon lands, so that the flash
          // hides the sudden stop.
          const t = share(time, falls(i) + 0.13, falls(i) + 0.36);
          const [x, y] = place(i);
          // `t && 1 - t` keeps the flash invisible while t is 0. Plain `1 - t` would show it at
          // full strength before the hit.
          return sized(0.4 + out(t), { x: x - 16, y: y + 12, turn: 40 * t, alpha: t && 1 - t });
        }),
      })),
    },
    { paper: [-260, -480, 520, 640] },
  );
}

/** An object that bursts into pieces. */
export function burst(piece: string, { light, rim }: Colors, falling = 60): Figure {
  const COUNT = 9;
  return effect(
    [
      { name: 'glow', svg: halo(light, 130) },
      { name: 'ring', svg: ring(rim, 100, 12) + ring('#ffffff', 92, 5) },
      ...many(COUNT, (i) => ({ name: `bit${i}`, svg: piece })),
    ],
    {
      a_1: once(0.55, (time) => {
        // Runs from 0 to 1 over the clip, so this 0.55 must equal the length given to `once`.
        const t = time / 0.55;
        return {
          glow: sized(0.5 + 0.8 * out(t * 2), { alpha: pulse(t, -0.2, 0.8) }),
          ring: sized(0.3 + 1.2 * out(t), { alpha: Math.max(0, 1 - t * 1.5) }),
          ...eachOf('bit', COUNT, (i) => {
            const angle = (i / COUNT) * Math.PI * 2;
            // Three distances in turn, 70, 110 and 150, so that the pieces don't form a plain
            // circle.
            const way = (70 + 40 * (i % 3)) * out(t);
            // The added 90 degrees turn the top of the drawing outwards: the piece at angle 0
            // flies right and points right. `falling` grows with the square of t like a real fall,
            // and a negative value lifts the pieces, as `fireBurst` does with -50. They stay
            // opaque until t is about 0.58.
            return sized(1.3 * pop(t * 5) * (1 - 0.6 * t), {
              x: Math.cos(angle) * way,
              y: Math.sin(angle) * way * 0.9 + falling * t * t,
              turn: (angle * 180) / Math.PI + 90,
              alpha: Math.min(1, (1 - t) * 2.4),
            });
          }),
        };
      }),
    },
  );
}

/**
 * Its tip points up at y -52. `ball` relies on this when it turns the tail pieces by -90, which
 * makes the flame trail to the left.
 */
const flame = (color: string, heart: string): string =>
  `<path d="M0 34 C-28 30 -26 0 -12 -14 C-12 -4 -4 -2 -4 -10 C-8 -28 4 -40 8 -52 C10 -34 28 -20 24 6 C23 24 14 33 0 34 Z" fill="${color}"/><path d="M0 28 C-14 26 -12 8 -4 0 C-2 8 4 4 6 -10 C14 0 16 24 0 28 Z" fill="${heart}"/>`;
const shard =
  '<path d="M0 -34 L13 -6 L5 26 L-9 20 L-13 -8 Z" fill="#d8f3ff" stroke="#5fa4d8" stroke-width="3" stroke-linejoin="round"/><path d="M0 -28 L3 18 L-7 16 L-10 -7 Z" fill="#ffffff" opacity=".8"/>';
const blot =
  '<path d="M0 -26 C16 -30 24 -10 18 4 C26 14 8 28 -4 20 C-22 26 -28 6 -18 -6 C-20 -20 -8 -28 0 -26 Z" fill="#2c2a3c"/>';

/** A ball that flies to the right, with a tail. */
export function ball(body: string, tail: string, { light, rim }: Colors): Figure {
  // Flies in place: the clip moves only the tail relative to the body, so the way across the
  // screen has to come from whoever shows the figure. The repeat has no visible seam, because the
  // body makes one full turn and the rim has faded to 0 when its size jumps back.
  return effect(
    [
      { name: 'glow', svg: halo(light, 96), steady: true },
      ...many(8, (i) => ({ name: `spark${i}`, svg: tail })),
      { name: 'body', svg: body, steady: true },
      { name: 'rim', svg: ring(rim, 52, 6), steady: true },
    ],
    {
      a_1: round(0.3, (turn) => ({
        glow: sized(1 + 0.1 * wave(turn), { alpha: 0.85 }),
        body: sized(1 + 0.05 * wave(turn, 0.3), { turn: 360 * turn }),
        rim: sized(0.95 + 0.16 * turn, { alpha: 0.7 * (1 - turn) }),
        ...eachOf('spark', 8, (i) => {
          // Spreads the eight sparks evenly along the tail. At turn 0.5, spark 6 has passed the
          // end and is back at 0.25. The jump from the end to the body can't be seen, since alpha
          // reaches 0 there.
          const t = (turn + i / 8) % 1;
          // A spark shrinks from 1.5 to 0.4 while it moves from x -20 to x -210. The sine gives it
          // a fixed height of its own, and the tail narrows to 60 percent of its width.
          return sized(1.5 - 1.1 * t, {
            x: -20 - 190 * t,
            y: 30 * Math.sin(i * 2.6) * (1 - t * 0.4),
            turn: -90,
            alpha: 1 - t,
          });
        }),
      })),
    },
    { paper: [-240, -110, 360, 220] },
  );
}

/** An ink dragon that flies through everything in its way. */
function dragon(): Figure {
  const LINKS = 9;
  const color = '#2c2a3c';
  const head = `<path d="M-40 -26 C-20 -52 28 -48 52 -22 C74 -18 92 -6 96 6 C78 14 60 10 48 8 C58 20 78 22 88 18 C76 40 40 40 16 28 C-14 34 -46 22 -40 -26 Z" fill="${color}"/><path d="M-22 -36 C-40 -62 -66 -72 -96 -66 C-74 -56 -58 -40 -44 -20 Z M-4 -44 C-14 -68 -34 -86 -62 -90 C-44 -74 -32 -56 -24 -36 Z" fill="${color}"/><circle cx="34" cy="-18" r="8" fill="#ffd05a"/><path d="M64 14 C86 30 96 52 92 74 M58 -20 C88 -44 108 -44 124 -30" fill="none" stroke="${color}" stroke-width="5" stroke-linecap="round"/>`;
  const link = (i: number): string => {
    // Links get thinner towards the tail, from 34 for link 0 to 12.4 for link 8. The radius would
    // turn negative at link 13, so a longer dragon needs a smaller step.
    const r = 34 - i * 2.7;
    return `<ellipse rx="${r * 1.25}" ry="${r}" fill="${color}"/><path d="M${-r * 0.5} ${-r * 0.8} L${-r * 0.9} ${-r * 1.55} L${r * 0.5} ${-r * 0.86} Z" fill="#6a5f8c"/><ellipse cx="4" cy="${r * 0.5}" rx="${r * 0.8}" ry="${r * 0.3}" fill="#8f86b4" opacity=".6"/>`;
  };
  // The links are listed from the tail to the neck and the head comes last, so that each part
  // overlaps the one behind it. Their poses go by number, not by place in the list. Each link
  // follows the one before it by 0.11 of a turn and swings wider, from 16 to 40, which sends about
  // one whole wave down the body.
  return effect(
    [
      { name: 'mist', svg: halo('#8f86b4', 120), steady: true },
      ...many(LINKS, (i) => ({ name: `link${LINKS - 1 - i}`, svg: link(LINKS - 1 - i), steady: true })),
      { name: 'head', svg: head, steady: true },
    ],
    {
      a_1: round(0.6, (turn) => ({
        mist: sized(1.2, { x: -120, alpha: 0.6 }),
        head: { y: 16 * wave(turn), turn: 10 * wave(turn, 0.2) },
        ...eachOf('link', LINKS, (i) => ({ x: -44 - i * 38, y: (16 + i * 3) * wave(turn, -(i + 1) * 0.11) })),
      })),
    },
    { paper: [-180, -110, 360, 220], size: 1.2 },
  );
}

/** A painted scroll that unrolls around the fighter. */
function scroll(): Figure {
  const paper = `<path d="M-170 -110 H170 V110 H-170 Z" fill="#fbf3dc" ${outlined}/><path d="M-160 70 C-130 -10 -112 -34 -94 -50 C-76 -30 -66 -2 -48 22 C-34 -40 -10 -74 8 -84 C34 -60 46 -8 66 26 C80 4 96 -14 110 -24 C128 -4 146 40 160 70 Z" fill="#8fae9f"/><path d="M-160 78 Q0 52 160 78 V100 H-160 Z" fill="#5f8a7c"/><circle cx="112" cy="-70" r="20" fill="#d2503c"/>`;
  const rod = `<path d="M-12 -128 H12 V128 H-12 Z" fill="#c98f4e" ${outlined}/><circle cy="-134" r="12" fill="#e9b84c" ${outlined}/><circle cy="134" r="12" fill="#e9b84c" ${outlined}/>`;
  return effect(
    [
      { name: 'paper', svg: paper },
      { name: 'left', svg: rod },
      { name: 'right', svg: rod },
    ],
    {
      a_1: once(1, (time) => {
        // Drives the paper and both rods. The paper is 170 wide on each side and the rods move to
        // 172, so they stay on its edges all the way: at 0.5 the edge is at 85 and the rod at 86.
        const open = out(share(time, 0.05, 0.4));
        const alpha = share(time, 0, 0.08) * (1 - share(time, 0.78, 1));
        // Paper and rods share y -90 and must move together. The lower limit of 0.02 keeps the
        // paper from collapsing to no width at the start.
        return {
          paper: { wide: Math.max(0.02, open), y: -90, alpha: 0.92 * alpha },
          left: { x: -172 * open, y: -90, alpha },
          right: { x: 172 * open, y: -90, alpha },
        };
      }),
    },
    { paper: [-200, -160, 400, 320] },
  );
}

/** A visible shout: arcs that move forwards. */
function roar(): Figure {
  const arc =
    '<path d="M0 -130 C66 -80 66 80 0 130" fill="none" stroke="#f0b43c" stroke-width="26" stroke-linecap="round"/><path d="M0 -118 C56 -72 56 72 0 118" fill="none" stroke="#fff6d0" stroke-width="9" stroke-linecap="round"/>';
  return effect(
    many(5, (i) => ({ name: `arc${i}`, svg: arc })),
    {
      a_1: once(0.7, (time) =>
        eachOf('arc', 5, (i) => {
          // Arcs leave 0.07 s apart and travel for 0.42 s. The fifth starts at 0.28 s and arrives
          // at 0.7 s, exactly the length of the clip, so more arcs need a longer one.
          const t = share(time, i * 0.07, i * 0.07 + 0.42);
          // The pulse begins at -0.3, so an arc is already bright when it starts. For that reason
          // t of 0 needs its own case, or the waiting arcs would show at x 40.
          return sized(0.3 + 1.2 * t, { x: 40 + 470 * out(t), y: -10, alpha: t ? pulse(t, -0.3, 1) : 0 });
        }),
      ),
    },
    { paper: [-40, -150, 130, 300] },
  );
}

/** Rising lines around a fighter who gathers strength. */
export const gather = ({ light, rim, spark }: Colors, more: Piece[] = [], sign?: (time: number) => object): Figure =>
  effect(
    [
      { name: 'pillar', svg: `<path d="M-74 140 L-58 -190 H58 L74 140 Z" fill="${light}" opacity=".45"/>` },
      {
        name: 'circle',
        svg: `<g transform="translate(0 130) scale(1 .3)">${ring(rim, 110, 12)}${ring(light, 86, 6)}</g>`,
      },
      ...many(8, (i) => ({
        name: `line${i}`,
        svg: `<path d="M-4 40 L0 -60 L4 40 Z" fill="${i % 2 ? spark : rim}"/>`,
      })),
      ...more,
    ],
    {
      a_1: once(0.8, (time) => ({
        pillar: { wide: 0.3 + 0.7 * out(time * 4), alpha: pulse(time, -0.1, 0.8) },
        circle: sized(0.4 + 0.8 * out(time * 2.4), { alpha: pulse(time, -0.2, 0.8) }),
        ...eachOf('line', 8, (i) => {
          // Each line rises about 1.76 times during the clip, from a starting height of its own.
          // It jumps from y -160 back to the circle at y 130 where the pulse is at its end, and
          // the second factor fades all lines out from 0.6 s.
          const t = (time * 2.2 + i * 0.31) % 1;
          return { x: (i - 3.5) * 26, y: 130 - 290 * t, alpha: pulse(t, 0, 1) * (1 - share(time, 0.6, 0.8)) };
        }),
        ...sign?.(time),
      })),
    },
    { paper: [-170, -220, 340, 440] },
  );

/** A symbol that appears above a fighter. */
const signed = (colors: Colors, svg: string, y = -60): Figure =>
  gather(colors, [{ name: 'sign', svg }], (time) => ({
    sign: sized(pop(share(time, 0.06, 0.34)), { y, alpha: share(time, 0.04, 0.12) * (1 - share(time, 0.62, 0.8)) }),
  }));

const bell = `<path d="M-120 120 C-96 70 -96 -20 -78 -70 C-60 -116 60 -116 78 -70 C96 -20 96 70 120 120 Q0 146 -120 120 Z" fill="#f0b43c" fill-opacity=".5" stroke="#a2701d" stroke-width="6"/><path d="M-94 60 Q0 82 94 60 M-84 -30 Q0 -14 84 -30" fill="none" stroke="#fff3c4" stroke-width="8"/><path d="M-16 -104 C-16 -136 16 -136 16 -104" fill="none" stroke="#a2701d" stroke-width="10"/>`;
const eye = `<path d="M-96 0 C-50 -58 50 -58 96 0 C50 52 -50 52 -96 0 Z" fill="#fffaf0" ${outlined}/><circle r="30" fill="#f0a02c"/><ellipse rx="8" ry="26" fill="${INK}"/><circle cx="10" cy="-12" r="7" fill="#ffffff"/>`;
const wings = `<path d="M0 60 C-30 20 -70 30 -160 -60 C-120 -50 -100 -56 -92 -62 C-120 -84 -128 -104 -130 -124 C-96 -96 -40 -84 0 -30 C40 -84 96 -96 130 -124 C128 -104 120 -84 92 -62 C100 -56 120 -50 160 -60 C70 30 30 20 0 60 Z" fill="#ef7a3c" ${outlined}/><path d="M0 40 C-24 0 -60 -10 -100 -50 C-60 -44 -24 -30 0 -6 C24 -30 60 -44 100 -50 C60 -10 24 0 0 40 Z" fill="#ffd98a"/>`;
/**
 * Ten petals, 36 degrees apart and 84 from the centre. The count is even, so the two colours also
 * alternate where the circle closes.
 */
const wreath = Array.from(
  { length: 10 },
  (_, i) => `<g transform="rotate(${i * 36}) translate(0 -84) scale(1.7)">${petal(i % 2 ? '#f3a9c0' : '#f7c8d4')}</g>`,
).join('');

/** A repeating effect around a body while a buff is active. */
const around = (svg: string, count: number, move: (t: number, i: number) => object, seconds = 0.9): Figure =>
  effect(
    many(count, (i) => ({ name: `bit${i}`, svg })),
    { a_1: round(seconds, (turn) => eachOf('bit', count, (i) => move((turn + i / count) % 1, i))) },
  );

const ice = `<path d="M-86 30 L-104 -40 L-66 -150 L-20 -206 L40 -190 L88 -120 L104 -30 L82 34 Q0 52 -86 30 Z" fill="#bfe8fb" fill-opacity=".55" stroke="#5fa4d8" stroke-width="5" stroke-linejoin="round"/><path d="M-66 -140 L-26 -190 L-14 -60 L-60 10 Z" fill="#ffffff" opacity=".5"/><path d="M40 -180 L20 -80 L70 20" fill="none" stroke="#ffffff" stroke-width="5" opacity=".7"/>`;

const gold: Colors = { light: '#ffe08a', rim: '#f0b43c', spark: '#fff3c4' };
const jade: Colors = { light: '#bfe6d6', rim: '#3e8e7e', spark: '#eafaf2' };
const fire: Colors = { light: '#ffc27a', rim: '#ef6a2c', spark: '#fff0b8' };
const cold: Colors = { light: '#c8ecff', rim: '#6fb4e2', spark: '#ffffff' };
const dark: Colors = { light: '#b8b0d8', rim: '#4a4468', spark: '#e0daf2' };
/**
 * Built once and shared by several entries as burst piece, tail and flame. That works because the
 * markup has no ids, unlike a drawing with a `halo`, which the entries below create anew on each
 * call.
 */
const hot = flame('#ef6a2c', '#ffe08a');

/** The effects of skills, by the end of their names. */
export const skillEffects: Record<string, () => Figure> = {
  swordRain: () => rain(blade, '#a9d8f2', 7),
  arrowRain: () => rain(arrow, '#f6da92', 9),
  // The last number is the drift of the pieces over the clip: fire rises by 50, while ice drops by
  // 90 and ink by 60.
  fireBurst: () => burst(hot, fire, -50),
  iceBurst: () => burst(shard, cold, 90),
  inkBurst: () => burst(blot, dark, 60),
  fireball: () =>
    ball(
      `${halo('#ffffff', 40)}<circle r="44" fill="#ef6a2c"/><path d="M-30 -20 C-10 -44 30 -34 34 -4 C20 -20 -6 -24 -30 -20 Z" fill="#ffe08a"/>`,
      hot,
      fire,
    ),
  // The shard's longer point faces up, so 90 degrees turn it to the right, the direction of
  // flight. The tail uses the plain drawing, which `ball` turns itself.
  iceball: () => ball(`<g transform="rotate(90) scale(1.9)">${shard}</g>`, shard, cold),
  sunArrow: () =>
    ball(
      `${halo('#fff6d0', 70)}${rays('#ffd05a', 10, 20, 74, 9)}<circle r="24" fill="#fffdf0"/>`,
      star('#ffe08a', 24),
      gold,
    ),
  // Only the trail has a pose, and it flickers in height.
  flyingBlade: () =>
    effect(
      [
        {
          name: 'trail',
          svg: '<path d="M60 0 L-60 -20 L-250 0 L-60 20 Z" fill="#bfe8ff" opacity=".7"/>',
          steady: true,
        },
        { name: 'blade', svg: `<g transform="rotate(-90)">${blade}</g>`, steady: true },
      ],
      { a_1: round(0.2, (turn) => ({ trail: { high: 1 + 0.2 * wave(turn), alpha: 0.9 } })) },
      { paper: [-260, -50, 400, 100] },
    ),
  dragon,
  scroll,
  roar,
  gather: () => gather(gold),
  // The number is the height of the sign: the bell encloses the fighter at -10, while the eye
  // floats well above at -190.
  bell: () => signed(gold, bell, -10),
  eye: () => signed(gold, eye, -190),
  rebirth: () => signed(fire, wings, -50),
  flowers: () => signed(jade, wreath, -30),
  // Flames shrink from 1.2 to 0.5 as they rise from y 40 to y -80. The cosine of i scatters them
  // sideways without chance, so the effect looks the same each time.
  burning: () =>
    around(hot, 6, (t, i) =>
      sized(1.2 - 0.7 * t, {
        x: 56 * Math.cos(i * 2.4),
        y: 40 - 120 * t,
        alpha: pulse(t, -0.1, 1),
        turn: 8 * Math.sin(t * 9),
      }),
    ),
  // The opposite of the flames: bubbles grow from 0.5 to 1.1 on their way up and sway by 8 to each
  // side.
  poisoned: () =>
    around(
      '<circle r="16" fill="#8fd06a" fill-opacity=".8" stroke="#3f7a34" stroke-width="3"/><circle cx="-5" cy="-6" r="4" fill="#ffffff"/>',
      6,
      (t, i) =>
        sized(0.5 + 0.6 * t, {
          x: 60 * Math.cos(i * 2.1) + 8 * Math.sin(t * 8),
          y: 50 - 150 * t,
          alpha: pulse(t, -0.1, 1),
        }),
    ),
  frozen: () =>
    effect(
      [{ name: 'ice', svg: ice, steady: true }],
      { a_1: round(2, (turn) => ({ ice: { alpha: 0.9 + 0.1 * wave(turn) } })) },
      {
        paper: [-120, -220, 240, 280],
      },
    ),
  // Alpha stays 1 here, so nothing would hide a jump at the end of the round. Size and height
  // therefore use only `wave`, and x is fixed at -16, 0 or 16.
  ember: () =>
    around(hot, 3, (t, i) => sized(0.9 + 0.2 * wave(t), { x: (i - 1) * 16, y: -6 * wave(t, 0.3), alpha: 1 }), 0.6),
};
