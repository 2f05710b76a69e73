import { box, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { circle, form, glint, oval, pen } from '../art/forms';
import { round, shade, shine, solid } from '../rigs/ink';
import { body, HEIGHT, partDrawings, ROOM, WIDTH } from './parts';

/** The part of the field that a thing in the bag shows, by kind of part: its middle, and how large it is then. */
const VIEWS: Record<number, readonly [x: number, y: number, scale: number]> = {
  1: [180, 142, 0.6],
  2: [198, 168, 0.86],
  3: [184, 200, 0.7],
  4: [180, 74, 0.36],
  5: [180, 272, 0.42],
  6: [180, 326, 0.34],
};
const OWN_VIEWS: typeof VIEWS = {
  16: [196, 168, 0.6],
  26: [210, 150, 0.86],
  33: [218, 184, 0.5],
  34: [180, 238, 0.8],
  35: [180, 200, 1.7],
  55: [180, 290, 0.5],
  61: [180, 328, 0.6],
};
const typeOf = (part: string): number => Math.floor(Number(part) / 10);

const onField = (name: string, ...drawing: string[]): Picture =>
  picture(name, WIDTH, HEIGHT, group(`translate(0 ${ROOM})`, ...drawing));

/** Nothing but the outline, as a hint. */
const flat = (drawing: readonly string[], color: string): string =>
  drawing
    .join('')
    .replace(/(fill|stroke)="(?!none)[^"]*"/g, `$1="${color}"`)
    .replace(/ (fill-)?opacity="[^"]*"/g, '');

const flake = (x: number, y: number, r: number, color: string, width: number): string =>
  Array.from({ length: 6 }, (_, i) =>
    group(
      `translate(${x} ${y}) rotate(${i * 60})`,
      pen(
        `M0 0 V${-r} M0 ${-r * 0.6} L${-r * 0.28} ${-r * 0.86} M0 ${-r * 0.6} L${r * 0.28} ${-r * 0.86}`,
        color,
        width,
      ),
    ),
  ).join('');

const snowball =
  form(round(44, 46, 31), '#f8fbff', 'M58 14 C84 36 78 74 40 80 H90 V14 Z') +
  pen('M34 60 Q44 68 56 62 M52 34 Q60 40 60 50', '#a9c3d9', 3.4) +
  glint('M24 42 Q26 28 38 23', 5);
const crystal = [
  form(
    'M44 4 L62 26 L58 68 L44 82 L30 68 L26 26 Z',
    '#a9dcf2',
    'M44 4 L62 26 L58 68 L44 82 Z',
    'M32 28 L40 16 V60 L34 62 Z',
  ),
  form('M22 38 L30 50 L30 70 L20 76 L10 64 L12 46 Z', '#c7e9f7', 'M22 38 L30 50 V70 L20 76 Z'),
  form('M66 38 L76 46 L78 64 L68 76 L58 70 L58 50 Z', '#8bc8e6', 'M68 38 L78 46 V64 L68 76 Z'),
].join('');

/** A heap that hides something. */
const heap = picture('snowman_pool_1', 220, 170, [
  oval(110, 152, 100, 14, { fill: '#2a1c3a', opacity: 0.16 }),
  group('translate(26 24) scale(0.5) rotate(-12 180 60)', ...partDrawings[41]),
  group('translate(80 10) scale(0.5)', ...partDrawings[21]),
  solid(
    'M10 148 C8 112 40 104 56 106 C62 66 108 54 130 82 C158 70 178 92 176 110 C204 106 216 132 210 150 Q110 166 10 148 Z',
    '#f8fbff',
    shade('M10 148 Q120 140 214 118 V170 H10 Z', 0.1) +
      shine('M64 104 C70 80 96 74 110 82 L104 92 C90 88 80 96 76 108 Z', 0.9),
  ),
  group('translate(-2 96) scale(0.62)', snowball),
]);
const cave = picture('snowman_pool_2', 220, 170, [
  oval(110, 152, 100, 14, { fill: '#2a1c3a', opacity: 0.16 }),
  group('translate(44 -12) scale(1.5)', crystal),
  group('translate(4 66) scale(0.9)', crystal),
  group('translate(140 70) scale(0.86)', crystal),
  solid(
    'M10 150 C14 126 46 124 60 134 C84 118 118 122 132 136 C160 122 206 126 210 150 Q110 168 10 150 Z',
    '#f8fbff',
    shade('M10 152 Q120 146 212 134 V170 H10 Z', 0.1),
  ),
]);

/** A clearing at night, with lanterns and firs, on which the snowman stands. */
function clearing(): Picture {
  const [width, height] = [720, 1280];
  const sky = fade('#26426e', '#4f7fae', '#a9cfe6');
  const snow = fade('#f4f9fd', '#cfe0ee');
  const moon = glow('#fff6d8', '#fff6d8');
  const fir = (x: number, y: number, scale: number, color: string): string =>
    group(
      `translate(${x} ${y}) scale(${scale})`,
      path('M-10 0 H10 V26 H-10 Z', { fill: '#5d4433' }),
      path('M0 -230 L52 -140 H28 L74 -66 H42 L92 6 H-92 L-42 -66 H-74 L-28 -140 H-52 Z', { fill: color }),
      path(
        'M0 -230 L52 -140 Q26 -156 0 -146 Q-26 -156 -52 -140 Z M28 -140 L74 -66 Q36 -88 0 -74 Q-36 -88 -74 -66 L-28 -140 Q0 -126 28 -140 Z',
        { fill: '#ffffff', opacity: 0.75 },
      ),
    );
  const lantern = (x: number, y: number): string => {
    const light = glow('#ffd27a', '#ffb45a');
    return (
      light.def +
      circle(x, y, 70, { fill: light.paint, opacity: 0.55 }) +
      pen(`M${x} ${y - 60} V${y - 26}`, '#5d4433', 4) +
      form(round(x, y, 22, 25), '#dc5a45', '', '') +
      path(`M${x - 12} ${y - 27} h24 v6 h-24 Z M${x - 12} ${y + 21} h24 v6 h-24 Z`, { fill: '#f0c25a' })
    );
  };
  return picture('snowman_clearing', width, height, [
    sky.def,
    snow.def,
    moon.def,
    box(0, 0, width, height, 0, { fill: sky.paint }),
    circle(560, 330, 190, { fill: moon.paint, opacity: 0.6 }),
    circle(560, 330, 52, { fill: '#fff6d8' }),
    path('M0 640 L130 470 L250 590 L390 430 L540 600 L640 500 L720 580 V900 H0 Z', { fill: '#7fa9cb', opacity: 0.7 }),
    fir(70, 760, 1.15, '#2f5d63'),
    fir(640, 750, 1.3, '#2f5d63'),
    fir(180, 740, 0.8, '#3d7274'),
    fir(530, 735, 0.85, '#3d7274'),
    path('M0 760 C140 700 250 730 360 716 C500 700 600 730 720 740 V1280 H0 Z', { fill: snow.paint }),
    path('M0 900 C200 850 420 900 720 840 V1280 H0 Z', { fill: '#ffffff', opacity: 0.5 }),
    lantern(60, 560),
    lantern(662, 530),
  ]);
}

/** Snowmen and all that they are made of. */
export const snowmanArt: Picture[] = [
  onField('sxhd_zz_bm_xrdi', ...body),
  onField('sxhd_zz_bm_xrdi_2', flat(body.slice(1, 5), '#c3d3e2')),
  ...Object.entries(partDrawings).flatMap(([part, drawing]) => {
    const [x, y, scale] = OWN_VIEWS[Number(part)] ?? VIEWS[typeOf(part)];
    return [
      onField(`snowman_part_${part}`, ...drawing),
      onField(`snowman_shade_${part}`, flat(drawing, '#6c86a3')),
      picture(
        `item_snowman_${part}`,
        88,
        88,
        group(`translate(44 44) scale(${scale}) translate(${-x} ${-y})`, ...drawing),
      ),
    ];
  }),
  picture('item_snowball', 88, 88, snowball),
  picture('item_ice_crystal', 88, 88, crystal),
  picture('item_snow_flower', 88, 88, [
    circle(44, 44, 35, { fill: '#5f9cc4', stroke: '#2f5677', strokeWidth: 3 }),
    flake(44, 44, 29, '#ffffff', 5),
  ]),
  picture('snow_flake', 28, 28, flake(14, 14, 12, '#ffffff', 2)),
  heap,
  cave,
  clearing(),
];
