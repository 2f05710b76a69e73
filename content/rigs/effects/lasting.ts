/*
 * Builds effects that stay for a while or repeat: an aura, a shield, smoke, dust and several signs
 * above or around something. Where a figure has several clips, they are stages or variants of the
 * same pieces, and `effect` also uses `a_2`, if there is one, as the standing clip. Loops keep
 * their ends equal by wrapping the progress of each particle or by turning through a step after
 * which the drawing repeats. `aura` goes one step further and changes the joints and clips that
 * `effect` returns.
 */
import type { Figure } from '../figure';
import { solid } from '../ink';
import { pulse, wave } from '../moments';
import type { Colors } from './flashes';
import { eachOf, effect, many, once, out, pop, round, share, sized } from './kit';
import { five, halo, puff, ring, star } from './shapes';

/**
 * Used only by the aura, both for the number of particles and for their spacing in time.
 */
const MOTES = 7;

/** A rotating circle on the ground, with rising particles. */
export const aura = ({ light, rim, spark }: Colors): Figure => {
  // Eight equal marks, 45° apart. The loop turns the circle by exactly one such step, so at its
  // end each mark lies where the next one began and the restart can't be seen. Another number of
  // marks needs another angle in `turning` too.
  const marks = Array.from(
    { length: 8 },
    (_, i) =>
      `<g transform="rotate(${i * 45})"><path d="M-12 -88 h24 M-12 -80 h9 M3 -80 h9 M-12 -72 h24" stroke="${rim}" stroke-width="5"/></g>`,
  ).join('');
  // Shared by the first two clips, which look alike.
  const turning = (turn: number) => ({
    circle: { turn: 45 * turn, alpha: 0.9 },
    motes: {},
    ...eachOf('mote', MOTES, (i) => {
      // The factor 2 lets each particle rise twice in the loop of 2 s; it must be whole for the
      // loop to close.
      const t = (turn * 2 + i / MOTES) % 1;
      // Particles start on a flat ellipse, 86 px wide and 22 px high to each side, to match the
      // circle on the ground. From there they rise 130 px.
      return sized(0.9 - 0.4 * t, {
        x: 86 * Math.cos(i * 1.9),
        y: 22 * Math.sin(i * 1.9) - 130 * t,
        alpha: pulse(t, 0, 1),
      });
    }),
  });
  // `effect` hangs every piece on `all`. Below, the circle alone is moved to a new joint `flat`,
  // and each clip is wrapped so that its pose also squeezes that joint to 0.32. The circle turns
  // first and is squeezed afterwards, while the particles stay unsqueezed. This has to happen
  // after `effect`, because the standing clip and the other names it fills in need the squeeze as
  // well.
  const figure = effect(
    [
      { name: 'circle', svg: ring(rim, 110, 7) + ring(light, 58, 5) + marks + halo(light, 56) },
      ...many(MOTES, (i) => ({ name: `mote${i}`, svg: i % 2 ? star(spark, 13) : halo(spark, 11) })),
    ],
    {
      a_1: round(2, turning),
      a_2: round(2, turning),
      a_3: once(0.4, (time) => ({ circle: sized(1 + 0.3 * out(time / 0.4), { alpha: 1 - time / 0.4 }) })),
      a_4: once(0.5, (time) => ({
        circle: sized(1 + 0.18 * pulse(time, 0, 0.5), { alpha: 1, turn: 45 * (time / 0.5) }),
      })),
    },
  );
  // The circle lies on the ground, so it rotates within a flat ellipse.
  return {
    ...figure,
    joints: figure.joints
      .map((joint) => (joint.name === 'circle' ? { ...joint, parent: 'flat' } : joint))
      .concat({ name: 'flat', parent: 'all', x: 0, y: 0 }),
    clips: Object.fromEntries(
      Object.entries(figure.clips).map(([name, clip]) => [
        name,
        { ...clip, pose: (time: number) => ({ ...clip.pose(time), flat: { high: 0.32 } }) },
      ]),
    ),
  };
};

/** A bubble around a fighter, with animations for appearing, staying, bursting and being hit. */
export const shield = ({ light, rim }: Colors): Figure => {
  // The pose of the calm bubble. Width and height change in opposite directions, for example 1.02
  // by 0.98, so it wobbles instead of growing.
  const there = (turn: number) => ({
    bubble: { wide: 1 + 0.02 * wave(turn), high: 1 - 0.02 * wave(turn), alpha: 0.85 },
    gleam: { turn: 12 * wave(turn, 0.2), alpha: 0.8 },
  });
  // The clips are the four stages: `a_1` appears, `a_2` stays, `a_3` bursts and `a_4` takes a hit.
  // `a_1` ends at size 1 and with the opacities 0.85 and 0.8 of the calm pose, so that `a_2` can
  // follow without a jump. Keep these numbers equal when you change one of them.
  return effect(
    [
      {
        name: 'bubble',
        svg: `<radialGradient id="bubble"><stop offset=".55" stop-color="${light}" stop-opacity=".08"/><stop offset="1" stop-color="${light}" stop-opacity=".55"/></radialGradient><circle r="150" fill="url(#bubble)" stroke="${rim}" stroke-width="6"/>`,
      },
      {
        name: 'gleam',
        svg: '<path d="M-108 -70 C-92 -104 -62 -126 -28 -134 L-30 -118 C-58 -110 -80 -92 -94 -64 Z" fill="#fff" opacity=".9"/><circle cx="92" cy="86" r="9" fill="#fff" opacity=".7"/>',
      },
      ...many(6, (i) => ({
        name: `shard${i}`,
        svg: `<path d="M0 -22 L16 10 L-12 14 Z" fill="${i % 2 ? light : rim}" opacity=".85"/>`,
      })),
    ],
    {
      a_1: once(0.5, (time) => ({
        bubble: sized(pop(time / 0.4), { alpha: 0.85 * share(time, 0, 0.2) }),
        gleam: { alpha: 0.8 * share(time, 0.25, 0.5) },
      })),
      a_2: round(2, there),
      a_3: once(0.45, (time) => {
        // The bubble is gone when `t * 2.4` reaches 1, after about 0.19 s, and `Math.max` keeps
        // its opacity from turning negative for the rest of the clip.
        const t = time / 0.45;
        // The shards start 120 px from the centre, inside the bubble's radius of 150, and fly out
        // to 210. A step of 1.05 radians is about 60°, so six of them go round once.
        return {
          bubble: sized(1 + 0.2 * t, { alpha: 0.85 * Math.max(0, 1 - t * 2.4) }),
          ...eachOf('shard', 6, (i) => ({
            x: Math.cos(i * 1.05) * (120 + 90 * out(t)),
            y: Math.sin(i * 1.05) * (120 + 90 * out(t)) + 60 * t * t,
            turn: 260 * t,
            alpha: 1 - t,
          })),
        };
      }),
      a_4: once(0.3, (time) => ({
        bubble: { ...sized(1 + 0.07 * pulse(time, 0, 0.3)), alpha: 0.85 + 0.15 * pulse(time, 0, 0.3) },
        gleam: { alpha: 0.8 },
      })),
    },
  );
};

/** Expanding clouds of smoke. */
export const smoke = (color: string, shade: string): Figure => {
  // Moves the six puffs for both clips: `far` is how wide the cloud spreads and `lift` how high it
  // climbs. `seconds` has to be the length of the clip, as all puffs finish at that moment.
  const cloud = (time: number, seconds: number, far: number, lift: number) =>
    eachOf('puff', 6, (i) => {
      // Starts are staggered but the end is shared, so later puffs move faster: in the clip of 0.7
      // s the last one starts at 0.15 and has only 0.55 s.
      const t = share(time, i * 0.03, seconds);
      // Even steps of 60°, turned by 0.4 so that no puff goes exactly sideways.
      const angle = (i / 6) * Math.PI * 2 + 0.4;
      // The spread is flattened to 40 % in height, as for a cloud on the ground. Opacity is capped
      // at 1 until `t` is about 0.47. The quick fade-in depends on `time`, not on `t`, so a puff
      // that is still waiting already shows, small and in the centre.
      return sized(0.3 + 0.95 * out(t), {
        x: Math.cos(angle) * far * out(t),
        y: Math.sin(angle) * far * 0.4 * out(t) - lift * t,
        turn: 30 * t,
        alpha: Math.min(1, (1 - t) * 1.9) * share(time, 0, 0.05),
      });
    });
  return effect(
    many(6, (i) => ({ name: `puff${i}`, svg: puff(color, shade) })),
    {
      a_1: once(0.7, (time) => cloud(time, 0.7, 78, 46)),
      a_2: once(0.6, (time) => cloud(time, 0.6, 50, 20)),
    },
  );
};

/** Dust behind running feet. */
export const dust = (color: string, shade: string): Figure =>
  effect(
    many(5, (i) => ({ name: `puff${i}`, svg: puff(color, shade) })),
    {
      a_1: round(0.6, (turn) =>
        eachOf('puff', 5, (i) => {
          // One puff follows another every 0.12 s, a fifth of the loop.
          const t = (turn + i / 5) % 1;
          // Puffs drift 84 px to the left and rise 26, which suits a runner who faces right. Odd
          // ones lie 6 px higher so that they don't form a line.
          return sized(0.16 + 0.42 * out(t), {
            x: -84 * t,
            y: -26 * t - 6 * (i % 2),
            alpha: 0.85 * pulse(t, -0.15, 1),
          });
        }),
      ),
      a_2: once(0.4, (time) =>
        eachOf('puff', 5, (i) => {
          // All puffs share one progress here. They differ only by place, 12 px apart to the left,
          // and fade out together.
          const t = time / 0.4;
          return sized(0.2 + 0.5 * out(t), { x: -30 * t - 12 * i, y: -34 * t, alpha: 0.85 * (1 - t) });
        }),
      ),
    },
  );

/** Stars round a dizzy head. */
export const dizzy = (): Figure => {
  // Four stars a quarter circle apart. The angle gains a full circle per loop, so the end meets
  // the start.
  const circling = (turn: number) =>
    eachOf('star', 4, (i) => {
      const angle = (turn + i / 4) * Math.PI * 2;
      // The same sine sets height and size. As y points down, a star low on the ellipse counts as
      // near and grows to 1.1, while one at the top shrinks to 0.62, which gives the ring depth.
      return sized(0.86 + 0.24 * Math.sin(angle), {
        x: 96 * Math.cos(angle),
        y: 24 * Math.sin(angle),
        turn: 20 * Math.cos(angle),
        alpha: 1,
      });
    });
  return effect(
    many(4, (i) => ({ name: `star${i}`, svg: five(i % 2 ? '#f6da92' : '#f2b83c', 26) })),
    { a_1: round(1.2, circling) },
  );
};

/** A sword that points upwards, with its hilt at 0, 0. */
const SWORD =
  solid('M-7 -12 V-88 L0 -106 L7 -88 V-12 Z', '#dfe8ee', '<path d="M0 -12 H8 V-106 H0 Z" fill="#a9bac6"/>', 5) +
  solid('M-21 -14 H21 V-4 H-21 Z', '#f2b83c', '', 5) +
  solid('M-5 -4 H5 V20 H-5 Z', '#c5523f', '', 5);
/** Height of the swords above the point where the game shows the sign, so that a name fits below, and distance of their hilts. */
const [ABOVE, HILT] = [-118, 38];

/** Two clashing swords above a character in a fight. */
export const clash = (): Figure =>
  effect(
    [
      ...Object.entries({ left: -HILT, right: HILT }).map(([name, x]) => {
        // The joint and the drawing are shifted by the same amount. As the sword is drawn with its
        // hilt at 0, 0, the hilt lands on the joint and the blade swings around it.
        return { name, x, y: ABOVE, steady: true, svg: `<g transform="translate(${x} ${ABOVE})">${SWORD}</g>` };
      }),
      { name: 'spark', y: ABOVE - 46, svg: `<g transform="translate(0 ${ABOVE - 46})">${star('#fff3c4', 46)}</g>` },
    ],
    {
      a_1: round(0.9, (turn) => {
        // The swords draw back slowly and meet fast.
        const apart = turn < 0.7 ? out(turn / 0.7) : 1 - ((turn - 0.7) / 0.3) ** 2;
        // The lean is 50° when the blades meet and 30° when they are furthest apart. At `turn`
        // 0.85 `apart` is 0.75, so the lean is 35°. Both ends of the loop give 50°.
        const lean = 50 - 20 * apart;
        // The swords mirror each other. The spark is brightest at `turn` 0, the moment of the
        // clash, and gone after about 0.29 of the loop, while the swords are still drawing back.
        return {
          left: { turn: lean },
          right: { turn: -lean },
          spark: sized(0.4 + 1.2 * turn * 3, { turn: 60 * turn, alpha: Math.max(0, 1 - turn * 3.5) }),
        };
      }),
    },
    { paper: [-130, -256, 260, 180] },
  );

/** Symbols that rise one after another, for example for sleep. */
export const signs = (svg: string): Figure =>
  effect(
    many(3, (i) => ({ name: `sign${i}`, svg })),
    {
      a_1: round(2.1, (turn) =>
        eachOf('sign', 3, (i) => {
          // Three signs in a loop of 2.1 s, so one starts every 0.7 s.
          const t = (turn + i / 3) % 1;
          // Each sign climbs 110 px, drifts to the right with a slight sway and triples in size,
          // from 0.4 to 1.2.
          return sized(0.4 + 0.8 * t, {
            x: 10 + 60 * t + 8 * wave(t * 2),
            y: -110 * t,
            turn: 12 * wave(t),
            alpha: pulse(t, -0.05, 1),
          });
        }),
      ),
    },
  );

/** A light that moves around a frame of 100 px, to show that something can be claimed. */
export const frameGlow = ({ light, rim }: Colors, isRound = false): Figure =>
  effect(
    [
      {
        name: 'frame',
        svg: `<rect x="-52" y="-52" width="104" height="104" rx="${isRound ? 52 : 20}" fill="none" stroke="${light}" stroke-width="9" opacity=".5"/><rect x="-52" y="-52" width="104" height="104" rx="${isRound ? 52 : 20}" fill="none" stroke="${rim}" stroke-width="4"/>`,
      },
      ...many(8, (i) => ({ name: `light${i}`, svg: halo(i % 4 ? light : '#ffffff', 15) })),
    ],
    {
      a_1: round(1.6, (turn) => ({
        frame: { alpha: 0.75 + 0.25 * wave(turn) },
        ...eachOf('light', 8, (i) => {
          // The eight lights form two trains of four on opposite sides of the frame, as the second
          // four are half a round ahead. Within a train they follow at 0.022 of a round. The `% 1`
          // is essential: `along` has no side for a value of 1 or more.
          const [x, y] = (isRound ? around : along)((turn + (i % 4) * 0.022 + (i > 3 ? 0.5 : 0)) % 1);
          // The light in front, with `i % 4` at 3, is the largest at 1.2. Those behind it shrink
          // by 0.22 each, down to 0.54, and form a tail.
          return sized(1.2 - 0.22 * (3 - (i % 4)), { x, y, alpha: 0.95 });
        }),
      })),
    },
    { paper: [-80, -80, 160, 160], fine: 1.5 },
  );

/** A point on the outline of a round frame. */
const around = (turn: number): [x: number, y: number] => [
  52 * Math.cos(2 * Math.PI * turn),
  52 * Math.sin(2 * Math.PI * turn),
];

/** A point on the outline of a square frame. */
function along(turn: number): [x: number, y: number] {
  // Expects `turn` from 0 up to, but not including, 1, which gives a side from 0 to 3. At 1 the
  // lookup below would yield undefined, and the caller could not unpack it.
  const side = Math.floor(turn * 4);
  // The place on that side, from -52 to 52. For `turn` 0.3 the side is 1 and the place -31.2, so
  // the point is 52, -31.2 on the right edge.
  const way = (turn * 4 - side) * 104 - 52;
  // Top, right, bottom, left: clockwise on the screen. The minus signs run the last two sides
  // backwards, so each begins at the corner where the one before ended.
  return (
    [
      [way, -52],
      [52, way],
      [-way, 52],
      [-52, -way],
    ] as const
  )[side] as [number, number];
}
