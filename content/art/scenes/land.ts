/*
 * Builds pieces of a landscape as strings of SVG markup, to be joined in painting order, so that a
 * later piece covers an earlier one. Pieces that need chance take it from a seeded generator made
 * inside the call, so they share no state and the same arguments give the same layout. Gradient
 * helpers hand back a definition and a paint that refers to it, and both have to reach the output.
 * Clouds, birds and trees are drawn around a local origin, then moved and scaled, while mountains,
 * hills and boulders compute their points directly in picture units.
 */
import { mix } from '../../rigs/ink';
import { box, circle, fade, glow, group, oval, path, stroke, veil } from '../draw';

/**
 * Units of the whole picture. The y axis points down, so heights are subtracted from a foot line.
 */
export const WIDTH = 960;
export const HEIGHT = 1700;

/** Random numbers from 0 to 1 that are the same in every build. */
export function dice(seed: number): () => number {
  let state = seed;
  return () => {
    // Math.imul keeps the low 32 bits of the product exactly, where a plain multiplication would
    // round large values. The mask clears the sign bit, so the state stays between 0 and
    // 0x7fffffff. Seed 1 becomes 1103527590, which is returned as about 0.514.
    state = (Math.imul(state, 1103515245) + 12345) & 0x7fffffff;
    return state / 0x7fffffff;
  };
}

export const sky = (...tones: string[]): string => {
  const air = fade(...tones);
  return air.def + box(0, 0, WIDTH, HEIGHT, 0, { fill: air.paint });
};

/** A sun or a moon with its halo. */
export const disc = (x: number, y: number, r: number, color: string, halo = 0.6): string => {
  // The largest circle is painted first so that it does not cover the others: with r = 50 the halo
  // reaches 150, the faint ring 64 and the solid disc 50.
  const light = glow(color, color);
  return (
    light.def +
    circle(x, y, r * 3, { fill: light.paint, opacity: halo }) +
    circle(x, y, r * 1.28, { fill: color, opacity: 0.25 }) +
    circle(x, y, r, { fill: color })
  );
};

/** A band of mist across the whole picture. */
export const mist = (y: number, height: number, color: string, density = 0.8): string => {
  // The outer two values are 0 so that the band has no hard edge above or below. The default
  // density gives 0, 0.8, 0.56 and 0.
  const air = veil(color, 0, density, density * 0.7, 0);
  return air.def + box(0, y, WIDTH, height, 0, { fill: air.paint });
};

/** A steep mountain, lit from the left, with mist at its foot. */
export function peak(x: number, foot: number, width: number, height: number, color: string, air: string): string {
  const body = fade(color, mix(color, air, 0.25), air);
  // Turns fractions of the width and height into a point, measured from the middle of the foot and
  // rounded to whole units. With x 480, foot 1000, width 400 and height 600, at(0.17, 0.78) is
  // "548 532".
  const at = (across: number, up: number): string =>
    `${(x + across * width).toFixed(0)} ${(foot - up * height).toFixed(0)}`;
  // The right slope, from the summit down to the foot. It has no starting point of its own, so the
  // path before it must already stand at at(0, 1). The body and its shadow both use it, which
  // keeps their right edges identical. The feet lie at 0.56 on either side, so the mountain is
  // 1.12 times as wide as `width`.
  const right = `C${at(0.1, 1)} ${at(0.13, 0.9)} ${at(0.17, 0.78)} S${at(0.27, 0.66)} ${at(0.3, 0.5)} S${at(0.42, 0.2)} ${at(0.56, 0)}`;
  return (
    body.def +
    path(
      `M${at(-0.56, 0)} C${at(-0.42, 0.14)} ${at(-0.36, 0.3)} ${at(-0.33, 0.46)} S${at(-0.22, 0.6)} ${at(-0.2, 0.74)} S${at(-0.1, 1)} ${at(0, 1)} ${right} Z`,
      { fill: body.paint },
    ) +
    path(
      `M${at(0, 1)} ${right} L${at(0.2, 0)} C${at(0.14, 0.2)} ${at(0.18, 0.34)} ${at(0.09, 0.5)} S${at(0.06, 0.84)} ${at(0, 1)} Z`,
      { fill: '#23405a', opacity: 0.1 },
    ) +
    stroke(
      `M${at(-0.05, 0.9)} C${at(-0.12, 0.78)} ${at(-0.1, 0.7)} ${at(-0.16, 0.6)} M${at(-0.23, 0.52)} C${at(-0.27, 0.42)} ${at(-0.25, 0.38)} ${at(-0.31, 0.28)}`,
      '#fff',
      width * 0.014 + 1,
      { opacity: 0.3 },
    )
  );
}

/** A mountain range. */
export function range(seed: number, foot: number, height: number, count: number, color: string, air: string): string {
  // The order of the draws is part of the result: a position and a height for each peak first,
  // then, after sorting, one width each. An extra draw or a different order changes the whole
  // range for a given seed.
  const random = dice(seed);
  const step = WIDTH / count;
  // One peak more than `count` puts a peak near both side edges. With count 4 the step is 240 and
  // the peaks stand near 0, 240, 480, 720 and 960, each moved by up to 72. Count must be above
  // zero, or the positions are not numbers. Sorting by height paints the tallest first, so the
  // lower ones stand in front.
  return Array.from({ length: count + 1 }, (_, i) => ({
    x: i * step + (random() - 0.5) * step * 0.6,
    high: 0.55 + random() * 0.45,
  }))
    .sort((a, b) => b.high - a.high)
    .map(({ x, high }) => peak(x, foot, step * (1.1 + random() * 0.5), height * high, color, air))
    .join('');
}

/**
 * The outline runs from -160 to 162 around its origin, so size 1 is about 322 units wide. The
 * curls are fainter than the body, 0.63 at the default opacity, and their line width grows with
 * `size` because it lies inside the scaled group.
 */
export const cloud = (x: number, y: number, size: number, opacity = 0.9, color = '#ffffff', line = '#dcd3bb'): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path(
      'M-160 20 C-156 8 -134 4 -114 7 C-114 -17 -82 -27 -62 -12 C-54 -43 -10 -49 7 -22 C27 -42 64 -34 67 -8 C87 -16 109 -4 105 10 C128 6 152 10 162 20 C120 29 -112 29 -160 20 Z',
      { fill: color, opacity },
    ),
    stroke(
      'M-96 11 C-96 -6 -72 -6 -72 6 C-72 14 -84 14 -83 6 M-38 10 C-40 -20 0 -22 0 2 C0 14 -18 14 -17 3 M34 10 C34 -8 56 -8 56 5 C56 13 45 13 46 6 M-130 20 H-60 M74 20 H124',
      line,
      2.4,
      { opacity: opacity * 0.7 },
    ),
  );

/** A meadow or dune from side to side; a higher `bend` rolls more. */
export const hill = (y: number, color: string, bend: number, shift = 0): string => {
  // The outline starts at -10, ends at 970 and closes 10 units below the picture, which keeps its
  // side and bottom edges out of sight. `shift` moves the inner points sideways but leaves both
  // ends in place. With y 1200 and bend 100 the ground enters at 1230 and leaves at 1150.
  const body = fade(mix(color, '#ffffff', 0.12), color, mix(color, '#142430', 0.12));
  return (
    body.def +
    path(
      `M-10 ${y + bend * 0.3} C${200 + shift} ${y - bend} ${380 + shift} ${y - bend * 0.3} ${520 + shift} ${y + bend * 0.2} S${820 + shift} ${y + bend * 0.6} 970 ${y - bend * 0.5} V${HEIGHT + 10} H-10 Z`,
      { fill: body.paint },
    )
  );
};

/**
 * The bird faces left. Wings come first and the body later, so that the body covers the place
 * where they join. The dark wing tips repeat the outermost wing points and have to move with them.
 */
export const crane = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M2 2 C-6 -22 -26 -40 -58 -44 C-50 -30 -40 -16 -18 -2 Z M8 0 C20 -26 42 -42 76 -40 C66 -24 50 -8 26 4 Z', {
      fill: '#fdfdf8',
    }),
    path(
      'M-58 -44 C-44 -42 -34 -38 -28 -34 C-34 -28 -38 -24 -42 -22 C-50 -30 -54 -36 -58 -44 Z M76 -40 C62 -42 52 -38 46 -34 C50 -28 54 -24 58 -20 C66 -26 72 -32 76 -40 Z',
      { fill: '#3f4650' },
    ),
    path('M-24 4 C-8 -6 16 -6 34 4 C24 12 0 14 -14 8 C-28 10 -44 4 -60 10 C-48 0 -34 0 -24 4 Z', { fill: '#ffffff' }),
    path('M-60 10 L-78 14 L-60 6 Z', { fill: '#e0a23c' }),
    circle(-56, 6, 3.6, { fill: '#c5523f' }),
    stroke('M32 6 L66 14 M30 8 L62 20', '#3f4650', 2),
  );

/** A crooked pine with its needles in flat clouds. */
export const pine = (x: number, y: number, size: number, leaf: string, bark = '#6a4d3c', flip = 1): string =>
  group(
    `translate(${x} ${y}) scale(${size * flip} ${size})`,
    path('M-12 4 C0 -40 -22 -72 -4 -112 C6 -138 -8 -156 4 -196 L12 -194 C6 -160 20 -142 12 -110 C0 -74 18 -44 14 4 Z', {
      fill: bark,
    }),
    stroke('M2 -70 C30 -78 50 -86 76 -82 M2 -122 C-28 -130 -48 -130 -68 -122', bark, 8),
    ...[
      [74, -98, 56],
      [-70, -138, 54],
      [38, -154, 42],
      [-22, -180, 42],
      [12, -212, 56],
    ].map(
      ([cx, cy, r]) =>
        path(
          `M${cx - r} ${cy + 8} C${cx - r - 4} ${cy - 8} ${cx - r * 0.6} ${cy - 14} ${cx - r * 0.45} ${cy - 12} C${cx - r * 0.3} ${cy - 28} ${cx + r * 0.2} ${cy - 28} ${cx + r * 0.35} ${cy - 14} C${cx + r * 0.7} ${cy - 20} ${cx + r} ${cy - 6} ${cx + r} ${cy + 8} Q${cx} ${cy + 18} ${cx - r} ${cy + 8} Z`,
          { fill: leaf },
        ) +
        stroke(`M${cx - r * 0.7} ${cy - 2} Q${cx - r * 0.1} ${cy - 18} ${cx + r * 0.4} ${cy - 6}`, '#fff', 4, {
          opacity: 0.16,
        }),
    ),
  );

/** A round tree, in blossom or in leaf. */
export const blossom = (x: number, y: number, size: number, flower = '#f3b3b4', flip = 1): string => {
  // The seed is fixed, so all trees carry the same pattern of light dots and differ only in place,
  // size, colour and direction.
  const random = dice(77);
  // Centre and radius of each leaf ball, measured from the foot of the trunk, with negative y
  // pointing up.
  const crown = [
    [-70, -130, 44],
    [70, -140, 46],
    [-24, -176, 52],
    [36, -190, 48],
    [0, -130, 46],
    [-100, -100, 28],
    [104, -104, 30],
  ];
  // All the dark balls are painted before the light ones; in a single pass, the dark edge of one
  // ball would cut into its neighbour. The light copy is smaller and moved up and left, so a dark
  // rim remains at the lower right: the ball at (0, -130) with radius 46 gets a light one at (-5,
  // -138) with radius 40.48. A flip of -1 mirrors the rim too.
  return group(
    `translate(${x} ${y}) scale(${size * flip} ${size})`,
    path('M-14 4 C-4 -30 -14 -60 2 -96 L16 -92 C8 -60 20 -30 16 4 Z', { fill: '#6a4a44' }),
    stroke(
      'M6 -80 C30 -100 52 -104 70 -124 M2 -84 C-20 -100 -44 -104 -66 -120 M8 -90 C10 -120 20 -140 30 -160',
      '#6a4a44',
      8,
    ),
    ...crown.map(([cx, cy, r]) => circle(cx, cy, r, { fill: mix(flower, '#7a3a5a', 0.16) })),
    ...crown.map(([cx, cy, r]) => circle(cx - 5, cy - 8, r * 0.88, { fill: flower })),
    ...Array.from({ length: 34 }, () => {
      const [cx, cy, r] = crown[Math.floor(random() * crown.length)];
      // Dots spread 0.75 of the radius to either side, but 0.84 upwards and only 0.56 downwards,
      // so they gather on the lit upper part. The leading plus turns the rounded text back into a
      // number.
      return circle(+(cx + (random() - 0.5) * r * 1.5).toFixed(0), +(cy + (random() - 0.6) * r * 1.4).toFixed(0), 5, {
        fill: '#fff',
        opacity: 0.45,
      });
    }),
  );
};

/** Petals, snow or sparks in the air. */
export const drift = (seed: number, count: number, color: string, top = 0, size = 7): string => {
  const random = dice(seed);
  return Array.from({ length: count }, () => {
    // Draws run in the order x, y, radius, and then the angle below. `top` keeps the upper part of
    // the picture free: a top of 700 places the flakes between 700 and 1700. Size 7 gives radii
    // from 3.5 to 8.4.
    const [x, y, r] = [random() * WIDTH, top + random() * (HEIGHT - top), size * (0.5 + random() * 0.7)];
    // Each flake turns about its own centre; without the centre in the rotation it would swing
    // around the corner of the picture. Half a turn is enough, as an oval looks the same after 180
    // degrees.
    return oval(+x.toFixed(0), +y.toFixed(0), +r.toFixed(1), +(r * 0.62).toFixed(1), {
      fill: color,
      opacity: 0.8,
      transform: `rotate(${Math.floor(random() * 180)} ${x.toFixed(0)} ${y.toFixed(0)})`,
    });
  }).join('');
};

/**
 * Here x is the left edge and y the ground line, not the centre. The shadow follows the right side
 * of the outline backwards with the same control points, so a change to one needs the same change
 * in the other. The light line stays 6 units thick whatever the size of the stone.
 */
export const boulder = (x: number, y: number, w: number, h: number, color: string): string =>
  path(
    `M${x} ${y} C${x + w * 0.02} ${y - h * 0.5} ${x + w * 0.16} ${y - h * 0.62} ${x + w * 0.24} ${y - h * 0.84} C${x + w * 0.34} ${y - h * 1.04} ${x + w * 0.56} ${y - h} ${x + w * 0.66} ${y - h * 0.8} C${x + w * 0.86} ${y - h * 0.66} ${x + w} ${y - h * 0.4} ${x + w} ${y} Z`,
    { fill: color },
  ) +
  path(
    `M${x + w * 0.46} ${y - h * 0.98} C${x + w * 0.42} ${y - h * 0.6} ${x + w * 0.6} ${y - h * 0.4} ${x + w * 0.52} ${y} H${x + w} C${x + w} ${y - h * 0.4} ${x + w * 0.86} ${y - h * 0.66} ${x + w * 0.66} ${y - h * 0.8} C${x + w * 0.6} ${y - h * 0.94} ${x + w * 0.54} ${y - h * 0.98} ${x + w * 0.46} ${y - h * 0.98} Z`,
    { fill: '#1c2a3c', opacity: 0.16 },
  ) +
  stroke(
    `M${x + w * 0.14} ${y - h * 0.46} Q${x + w * 0.24} ${y - h * 0.74} ${x + w * 0.36} ${y - h * 0.86}`,
    '#fff',
    6,
    { opacity: 0.22 },
  );
