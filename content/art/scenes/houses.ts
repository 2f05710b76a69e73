/*
 * Draws the buildings and props of the landscapes as SVG text: halls, gates, lamps, stairs and
 * floating islands. Most are built around an origin at their foot or middle and then moved and
 * scaled by the caller's x, y and size. A `Paint` gives a building its colours, and `roof`, used
 * by halls and gates alike, derives its shadows and ridge from one of them. `island` takes
 * finished drawings and sets them on its grass, in its own scaled coordinates.
 */
import { darker, lighter } from '../../rigs/ink';
import { box, brushed, circle, group, oval, path, stroke } from '../draw';

export interface Paint {
  /**
   * Base tone of a roof; the underside and ribs are made darker from it and the ridge lighter.
   */
  roof: string;
  /**
   * Used by `pavilion`; a gate has no walls and ignores it.
   */
  wall: string;
  /**
   * Colours the columns of a hall, and the posts and beams of a gate.
   */
  post: string;
  /** The colour of windows and lamps. */
  light: string;
}

/**
 * The default of `pavilion`. Its dark `light` makes door and windows look like unlit openings, as
 * in `redHouse`.
 */
export const jadeHouse: Paint = { roof: '#3e8e7e', wall: '#fbefd5', post: '#b9513c', light: '#7a3f30' };
export const redHouse: Paint = { roof: '#a8493a', wall: '#fbe7c6', post: '#7d352a', light: '#5e2a24' };
/**
 * With a pale yellow `light`, door and windows look lit from inside.
 */
export const nightHouse: Paint = { roof: '#4a4f86', wall: '#e9b98a', post: '#6d3a4a', light: '#ffe08a' };
export const snowHouse: Paint = { roof: '#f4f8fa', wall: '#f3e3cd', post: '#8c4a42', light: '#ffd98a' };

/** A swung roof, `wide` from its middle to the tip of its eaves. */
export const roof = (y: number, wide: number, high: number, color: string): string =>
  path(
    `M${-wide} ${y - high * 0.2} C${-wide * 0.78} ${y - high * 0.16} ${-wide * 0.6} ${y - high * 0.5} ${-wide * 0.5} ${y - high} H${wide * 0.5} C${wide * 0.6} ${y - high * 0.5} ${wide * 0.78} ${y - high * 0.16} ${wide} ${y - high * 0.2} C${wide * 0.9} ${y + high * 0.1} ${wide * 0.8} ${y + high * 0.12} ${wide * 0.7} ${y + high * 0.1} Q0 ${y - high * 0.08} ${-wide * 0.7} ${y + high * 0.1} C${-wide * 0.8} ${y + high * 0.12} ${-wide * 0.9} ${y + high * 0.1} ${-wide} ${y - high * 0.2} Z`,
    { fill: color },
  ) +
  path(
    `M${-wide} ${y - high * 0.2} C${-wide * 0.84} ${y - high * 0.08} ${-wide * 0.7} ${y - high * 0.06} ${-wide * 0.6} ${y - high * 0.1} Q0 ${y - high * 0.26} ${wide * 0.6} ${y - high * 0.1} C${wide * 0.7} ${y - high * 0.06} ${wide * 0.84} ${y - high * 0.08} ${wide} ${y - high * 0.2} C${wide * 0.9} ${y + high * 0.1} ${wide * 0.8} ${y + high * 0.12} ${wide * 0.7} ${y + high * 0.1} Q0 ${y - high * 0.08} ${-wide * 0.7} ${y + high * 0.1} C${-wide * 0.8} ${y + high * 0.12} ${-wide * 0.9} ${y + high * 0.1} ${-wide} ${y - high * 0.2} Z`,
    { fill: darker(color, 0.3) },
  ) +
  [-0.3, -0.1, 0.1, 0.3]
    .map((at) =>
      stroke(
        `M${at * wide} ${y - high * 0.9} Q${at * wide * 1.15} ${y - high * 0.5} ${at * wide * 1.5} ${y - high * 0.24}`,
        darker(color, 0.16),
        wide * 0.018,
      ),
    )
    .join('') +
  box(-wide * 0.53, y - high * 1.08, wide * 1.06, high * 0.17, high * 0.08, { fill: lighter(color, 0.25) });

/** A hall of some storeys, its door at 0, 0. */
export const pavilion = (x: number, y: number, size: number, paint: Paint = jadeHouse, storeys = 2): string => {
  const { wall, post, light } = paint;
  // The floors are painted from the bottom up, so the wall of a floor covers the middle of the
  // roof below it: that roof rises to 94 above its floor, while the next floor starts at 74. Floor
  // 0 gets the door and two small windows, higher floors three equal windows.
  const floors = Array.from({ length: storeys }, (_, i) => {
    // Half the width of the floor, shrinking by 0.74 per storey: 74, then about 55, then about 41.
    const wide = 74 * 0.74 ** i;
    const base = -i * 74;
    // One path holds the four posts, placed at fractions of the half width so that they move
    // inwards with the smaller floors.
    const posts = [-1, -0.38, 0.38, 1].map((at) => `M${at * wide} ${base} V${base - 56}`).join(' ');
    return [
      box(-wide, base - 56, wide * 2, 56, 0, { fill: wall }),
      box(-wide, base - 56, wide * 2, 13, 0, { fill: '#2a1c3a', opacity: 0.18 }),
      i
        ? [-0.69, 0, 0.69]
            .map((at) => box(at * wide - wide * 0.17, base - 40, wide * 0.34, 26, 3, { fill: light }))
            .join('')
        : path(`M${-wide * 0.26} 0 V-32 Q0 -50 ${wide * 0.26} -32 V0 Z`, { fill: light }) +
          [-0.69, 0.69].map((at) => box(at * wide - 10, -36, 20, 20, 3, { fill: light, opacity: 0.8 })).join(''),
      stroke(posts, post, 8, { strokeLinecap: 'butt' }),
      roof(base - 56, wide * 1.5, 38, paint.roof),
    ].join('');
  });
  // The ridge of the highest roof. With two storeys its floor is at -74, and 56 of wall and 38 of
  // roof lead to -168, which equals -2 * 74 - 20. A change to these heights has to be repeated
  // here, or the golden tip leaves the roof.
  const top = -storeys * 74 - 20;
  return group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-104 0 H104 L112 16 H-112 Z', { fill: '#d9c8a2' }),
    path('M-112 16 H112 V24 H-112 Z', { fill: '#b8a47a' }),
    ...floors,
    path(`M-5 ${top} L0 ${top - 26} L5 ${top} Z`, { fill: '#e9b84c' }),
    circle(0, top - 4, 7, { fill: '#e9b84c' }),
  );
};

/** A gate with four posts across a path, with its foot at 0, 0. */
export const gate = (x: number, y: number, size: number, paint: Paint, name: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    ...[-178, -82, 82, 178].map(
      (at) =>
        box(at - 11, -200 + (Math.abs(at) > 100 ? 40 : 0), 22, 200 - (Math.abs(at) > 100 ? 40 : 0), 4, {
          fill: paint.post,
        }) +
        box(at + 3, -200 + (Math.abs(at) > 100 ? 40 : 0), 8, 200 - (Math.abs(at) > 100 ? 40 : 0), 0, {
          fill: '#2a1c3a',
          opacity: 0.18,
        }) +
        path(`M${at - 22} 4 L${at - 17} -30 H${at + 17} L${at + 22} 4 Z`, { fill: '#cfc0a0' }),
    ),
    box(-196, -150, 392, 18, 4, { fill: paint.post }),
    box(-100, -206, 200, 66, 5, { fill: paint.post }),
    box(-62, -201, 124, 54, 5, { fill: '#2c5a52' }),
    box(-58, -197, 116, 46, 4, { fill: 'none', stroke: '#e9b84c', strokeWidth: 3 }),
    brushed(name, 0, -158, 44, { fill: '#ffe9b0' }),
    ...[-1, 1].map((side) => group(`translate(${side * 134} 0)`, roof(-158, 74, 34, paint.roof))),
    roof(-210, 136, 50, paint.roof),
    ...[-1, 1].map((side) => lamp(side * 130, -108, 0.62)),
  );

/**
 * The origin is the middle of the lantern, and the cord starts 44 above it. In a gate, at size
 * 0.62, the cord starts at -108 - 27 = -135, within the beam that ends at -132, so the lamp seems
 * to hang from it. `glowing` scales the opacity of two halos painted behind the lantern; 0 leaves
 * them out.
 */
export const lamp = (x: number, y: number, size: number, glowing = 0): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    glowing
      ? circle(0, 0, 66, { fill: '#ffd27a', opacity: glowing * 0.22 }) +
          circle(0, 0, 44, { fill: '#ffd27a', opacity: glowing * 0.3 })
      : '',
    stroke('M0 -44 V-26 M0 26 V48', '#e9b84c', 4),
    path('M-17 -24 H17 C34 -14 34 14 17 24 H-17 C-34 14 -34 -14 -17 -24 Z', { fill: '#e8603f' }),
    oval(0, 0, 12, 20, { fill: '#ffd98a', opacity: 0.65 }),
    box(-16, -30, 32, 8, 3, { fill: '#e9b84c' }),
    box(-16, 22, 32, 8, 3, { fill: '#e9b84c' }),
  );

/** Steps from a gate at the top towards the viewer. */
export const steps = (x: number, top: number, bottom: number, narrow: number, wide: number, color: string): string => {
  const count = 13;
  return Array.from({ length: count }, (_, i) => {
    // The power of 1.5 makes steps near the viewer taller. Between 1150 and 1320 the first of the
    // 13 is under 4 units high and the last about 19.
    const far = (i / count) ** 1.5;
    // The end of one step is the start of the next, and for the last step this is 1, so the stairs
    // end exactly at `bottom`. The extra unit of height below lets neighbours overlap and hides
    // seams.
    const near = ((i + 1) / count) ** 1.5;
    const [y, next] = [top + (bottom - top) * far, top + (bottom - top) * near];
    // Taken at the near edge, so the last step has the full `wide` on both sides of x.
    const half = narrow + (wide - narrow) * near;
    return (
      box(x - half, y, half * 2, next - y + 1, 3, { fill: color }) +
      box(x - half, y + (next - y) * 0.62, half * 2, (next - y) * 0.4, 0, { fill: darker(color, 0.22) })
    );
  }).join('');
};

/** A floating island with a width of 240. The objects on it are drawn at 0, 0. */
export const island = (x: number, y: number, size: number, grass: string, rock: string, ...on: string[]): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path(
      'M-132 0 C-118 40 -86 44 -76 78 C-58 84 -50 112 -30 116 C-18 128 -8 168 4 176 C14 150 26 138 38 112 C56 106 62 78 82 72 C90 46 122 40 132 0 Z',
      { fill: rock },
    ),
    path('M30 8 C34 60 10 100 4 176 C14 150 26 138 38 112 C56 106 62 78 82 72 C90 46 122 40 132 0 Z', {
      fill: '#1c2a3c',
      opacity: 0.16,
    }),
    oval(0, 0, 136, 24, { fill: darker(grass, 0.14) }),
    oval(0, -5, 134, 21, { fill: grass }),
    ...on,
    path('M-62 14 C-58 60 -66 110 -60 170 C-52 176 -46 172 -42 168 C-46 110 -40 60 -44 16 Z', {
      fill: '#fff',
      opacity: 0.65,
    }),
  );
