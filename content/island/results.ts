/*
 * Draws the pictures shown around the result of a battle: sea views, the podium, banners and the
 * two sides of a report. One function paints the sea from a set of colours, so the views differ in
 * palette and height but share their layout. The podium reuses such a view by unpacking its SVG
 * and painting the steps over it.
 */
import { box, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { INK, round, shade, shine, solid } from '../rigs/ink';

// ---- the sea after a battle

const [WIDE, HIGH] = [576, 250];

/**
 * A band of water with nine crests of 80, so 720 wide. The largest shift used is -60: the band
 * then runs from -140 to 580 and still covers the width of 576.
 */
const waves = (y: number, color: string, shift: number): string => {
  // The control point alternates between 14 above and 14 below the line, which turns equal pieces
  // into a wave.
  const crests = Array.from({ length: 9 }, (_, i) => `q40 ${i % 2 ? 14 : -14} 80 0`).join(' ');
  return path(`M${-80 + shift} ${y} ${crests} V400 H-80 Z`, { fill: color });
};

/**
 * Fourteen wedges, each turned by a further 25.7 degrees about the sun. A wedge is 52 wide at a
 * distance of 420, about 7 degrees, so wide gaps of sky remain between them.
 */
const rays = (x: number, y: number, color: string): string =>
  Array.from({ length: 14 }, (_, i) =>
    group(
      `rotate(${i * (360 / 14)} ${x} ${y})`,
      path(`M${x} ${y} L${x - 26} ${y - 420} H${x + 26} Z`, { fill: color }),
    ),
  ).join('');

/**
 * The origin is on the base line, so scaling keeps the island at the same water level.
 */
const island = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-90 0 Q-70 -34 -44 -30 Q-30 -70 -4 -58 Q20 -84 40 -40 Q70 -36 92 0 Z', { fill: color }),
  );

/**
 * Colours for one time of day. The three `sea` colours run from the farthest wave to the nearest,
 * and `ray` is partly transparent so that the sky shows through.
 */
interface Hour {
  sky: readonly string[];
  sun: string;
  ray: string;
  land: string;
  sea: readonly [string, string, string];
}

/**
 * The name also becomes the id of the clip path, so two views with one name would clash when
 * placed in the same document. Inside the function `sea` means the three colours, not the
 * function.
 */
const sea = (name: string, high: number, { sky, sun, ray, land, sea }: Hour): Picture => {
  const above = fade(...sky);
  const light = glow(sun, sun);
  // The water always takes the lower 96, so a taller picture gains sky. At a height of 250 the
  // horizon lies at 154 and the waves start at 162, 190 and 218.
  const horizon = high - 96;
  // The group opened after the clip path is closed by the last string, so new parts belong between
  // the two. The islands reach just below the first wave line and the water painted after them
  // hides their base.
  return picture(name, WIDE, high, [
    above.def,
    light.def,
    `<clipPath id="${name}"><rect width="${WIDE}" height="${high}" rx="14"/></clipPath><g clip-path="url(#${name})">`,
    box(0, 0, WIDE, high, 14, { fill: above.paint }),
    rays(WIDE / 2, horizon - 20, ray),
    circle(WIDE / 2, horizon - 20, 150, { fill: light.paint }),
    circle(WIDE / 2, horizon - 20, 46, { fill: sun }),
    island(80, horizon + 10, 1, land),
    island(500, horizon + 12, 1.15, land),
    ...sea.map((color, i) => waves(horizon + 8 + i * 28, color, -i * 30)),
    '</g>',
  ]);
};

/**
 * Used for the plain view and for the podium, so a new colour here changes both.
 */
const dawn: Hour = {
  sky: ['#5ab4dc', '#bfe6e4', '#ffe9b8'],
  sun: '#fff4c4',
  ray: 'rgba(255,250,220,0.28)',
  land: '#5f9f94',
  sea: ['#62bcc8', '#3fa0b8', '#2b84a2'],
};
const dusk: Hour = {
  sky: ['#39345e', '#8a5470', '#e08a68'],
  sun: '#ffb27a',
  ray: 'rgba(255,190,140,0.12)',
  land: '#4a3a5a',
  sea: ['#6a5478', '#4a4468', '#363656'],
};

/** Podium with three steps for the best camps, in front of the rising sun. */
const podium = (): Picture => {
  const high = 470;
  // `picture` wraps its content in an svg element, so the finished view has to lose its outer tags
  // before it can be content again. The expression below is anchored to both ends and leaves inner
  // tags alone. The name is kept, which keeps the clip id in line with it.
  const { svg, ...rest } = sea('wdbh_result_podium', high, dawn);
  // `y` is the top of the step, so a smaller value means a higher place. The fronts all end 20
  // above the lower edge.
  const step = (x: number, y: number, wide: number, color: string, sign: string): string =>
    solid(
      `M${x - wide / 2} ${y} H${x + wide / 2} V${high - 20} H${x - wide / 2} Z`,
      color,
      shade(`M${x + wide / 4} ${y} H${x + wide / 2} V${high} H${x + wide / 4} Z`, 0.14) +
        shine(`M${x - wide / 2} ${y} H${x + wide / 2} V${y + 14} H${x - wide / 2} Z`, 0.5),
      4,
    ) +
    `<text x="${x}" y="${y + 66}" font-size="52" font-family="Brush" text-anchor="middle" fill="#7a4a20">${sign}</text>`;
  // Left to right the places are second, first, third. Their tops at 290, 244 and 320 give steps
  // 160, 206 and 130 high.
  return picture(rest.name, WIDE, high, [
    svg.replace(/^<svg[^>]*>|<\/svg>$/g, ''),
    step(98, 290, 180, '#d5dee6', '贰'),
    step(478, 320, 180, '#dfa877', '叁'),
    step(288, 244, 196, '#f4cd62', '壹'),
  ]);
};

/** Empty banner, if no camp has won it. */
const empty = picture('wdbh_result_empty', 128, 176, [
  path('M16 20 H112 V132 L64 164 L16 132 Z', {
    fill: 'rgba(40,60,80,0.35)',
    stroke: '#f6f2e2',
    strokeWidth: 4,
    strokeDasharray: '12 9',
  }),
  stroke('M46 62 C46 40 82 40 82 62 C82 80 64 80 64 98', '#f6f2e2', 8),
  circle(64, 116, 5, { fill: '#f6f2e2' }),
]);

// ---- the sides of a fight

const side = (name: string, light: string, deep: string, isLeft: boolean): Picture => {
  const ground = fade(light, deep);
  const cloth = 'M4 6 H262 L300 63 L262 120 H4 Z';
  // The right side is the same cloth mirrored: x becomes 304 - x, so the tip moves from 300 to 4
  // and both banners point at each other.
  return picture(name, 304, 126, [
    ground.def,
    group(
      isLeft ? '' : 'translate(304 0) scale(-1 1)',
      path(cloth, { fill: ground.paint, stroke: INK, strokeWidth: 2, strokeLinejoin: 'round' }),
      path('M12 13 H258 L290 63 L258 113 H12 Z', { fill: 'none', stroke: '#ffffff', strokeWidth: 2, opacity: 0.6 }),
      path(round(58, 60, 50, 50), { fill: '#ffffff', opacity: 0.4 }),
    ),
  ]);
};

/** Banner behind the text of the result. */
const banner = (name: string, color: string): Picture =>
  picture(name, 84, 116, [
    solid(
      'M6 8 H78 V92 L42 110 L6 92 Z',
      color,
      shine('M6 8 H34 V120 H6 Z', 0.25) + stroke('M14 16 H70 V87 L42 101 L14 87 Z', '#fff6d8', 3, { opacity: 0.7 }),
      3,
    ),
  ]);

export const results: Picture[] = [
  sea('wdbh_result_dawn', HIGH, dawn),
  sea('wdbh_result_dusk', 210, dusk),
  podium(),
  empty,
  side('wdbh_report_left', '#fdf0cc', '#f2c98a', true),
  side('wdbh_report_right', '#dcecf4', '#a8c8e0', false),
  banner('doubleTower_bm_flag_win', '#d8503c'),
  banner('doubleTower_bm_flag_lose', '#7d8a94'),
];
