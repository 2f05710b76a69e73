/*
 * Draws the pictures of the snowman event as SVG text and collects them in `snowmanArt`. Each
 * entry of `partDrawings` yields three pictures: the part on the full field, its silhouette there,
 * and a close-up as an item icon. Field pictures share one size and offset, so they can be laid
 * over each other without moving. Smaller drawings such as the crystal and the heart are kept as
 * strings and reused at other scales. Constants are built when the module loads, so a drawing must
 * stand above the constants that use it.
 */
import { box, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { plate } from '../art/entries';
import { circle, cord, form, glint, oval, pen } from '../art/forms';
import { itemDrawing } from '../art/items';
import { round, shade, shine, solid } from '../rigs/ink';
import { body, HEIGHT, partDrawings, ROOM, WIDTH } from './parts';

/** The visible section of a snowman part in its icon, by kind of part: centre and scale. */
const VIEWS: Record<number, readonly [x: number, y: number, scale: number]> = {
  1: [180, 142, 0.6],
  2: [198, 168, 0.86],
  3: [184, 200, 0.7],
  4: [180, 74, 0.36],
  5: [180, 272, 0.42],
  6: [180, 326, 0.34],
};
/**
 * Exceptions by part number, which win over the view of the kind. Part 26 is shown around (210,
 * 150), while part 21 has no entry here and takes (198, 168) from kind 2.
 */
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

/** Draws only the silhouette, as a hint. */
const flat = (drawing: readonly string[], color: string): string =>
  drawing
    .join('')
    .replace(/(fill|stroke)="(?!none)[^"]*"/g, `$1="${color}"`)
    .replace(/ (fill-)?opacity="[^"]*"/g, '');

/**
 * One arm is drawn six times, turned by 60 degrees. With `r` 40 the arm is 40 long, and its two
 * barbs leave it at 24 and end at 34.4, each 11.2 to the side.
 */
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
/**
 * Kept as a string because the cave reuses it at three sizes besides the icon. The side crystals
 * come last and overlap the middle one.
 */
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

/** A heap with hidden parts. */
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
  group('translate(48 2) scale(1.4)', crystal),
  group('translate(4 66) scale(0.9)', crystal),
  group('translate(140 70) scale(0.86)', crystal),
  solid(
    'M10 150 C14 126 46 124 60 134 C84 118 118 122 132 136 C160 122 206 126 210 150 Q110 168 10 150 Z',
    '#f8fbff',
    shade('M10 152 Q120 146 212 134 V170 H10 Z', 0.1),
  ),
]);

/** The background of the snowman: a clearing at night with lanterns and firs, high enough for the tallest screen. */
function clearing(): Picture {
  // `above` is extra height over the scene: the group below is moved down by 170, so the ground,
  // which ends at 1360 in the scene, reaches 1530, the bottom of the picture. The sky box is
  // outside the group and starts at the real top.
  const [width, height, above] = [720, 1530, 170];
  const sky = fade('#26426e', '#4f7fae', '#a9cfe6');
  const snow = fade('#f4f9fd', '#cfe0ee');
  const moon = glow('#fff6d8', '#fff6d8');
  // (x, y) is the foot of the tree. At scale 1 the top is 230 above it and the trunk goes 26
  // below, so the fir at y 750 with scale 1.3 reaches up to 451.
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
  // (x, y) is the middle of the lantern: for y 560 the cord runs from 500 to 534. The glow brings
  // its own `def`, which has to be part of the returned string.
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
  // The order is from back to front. The snow field comes after the firs, so its edge covers the
  // feet of the trunks; the lanterns come last.
  return picture('snowman_clearing', width, height, [
    sky.def,
    snow.def,
    moon.def,
    box(0, 0, width, height, 0, { fill: sky.paint }),
    group(
      `translate(0 ${above})`,
      circle(560, 330, 190, { fill: moon.paint, opacity: 0.6 }),
      circle(560, 330, 52, { fill: '#fff6d8' }),
      path('M0 640 L130 470 L250 590 L390 430 L540 600 L640 500 L720 580 V900 H0 Z', { fill: '#7fa9cb', opacity: 0.7 }),
      fir(70, 760, 1.15, '#2f5d63'),
      fir(640, 750, 1.3, '#2f5d63'),
      fir(180, 740, 0.8, '#3d7274'),
      fir(530, 735, 0.85, '#3d7274'),
      path('M0 760 C140 700 250 730 360 716 C500 700 600 730 720 740 V1360 H0 Z', { fill: snow.paint }),
      path('M0 900 C200 850 420 900 720 840 V1360 H0 Z', { fill: '#ffffff', opacity: 0.5 }),
      lantern(60, 560),
      lantern(662, 530),
    ),
  ]);
}

// ---- other pictures of the windows

/** The background of a snowman that is shown alone. */
function night(): Picture {
  const sky = fade('#4d7eb0', '#a9cfe6');
  return picture(
    'snowman_night',
    240,
    240,
    [
      sky.def,
      box(0, 0, 240, 240, 20, { fill: sky.paint }),
      path('M0 176 Q120 150 240 176 V220 Q240 240 220 240 H20 Q0 240 0 220 Z', { fill: '#f4f9fd' }),
    ],
    [40, 40, 160, 100],
  );
}

const ball = picture('snowman_ball', 260, 260, [
  solid(
    round(130, 130, 118),
    '#f8fbff',
    shade('M180 10 C270 90 250 230 110 250 H260 V0 Z', 0.1) +
      shine('M40 120 C46 74 76 48 106 42 L112 58 C86 66 66 88 60 124 Z', 0.9),
    5,
  ),
  pen('M90 190 Q130 216 172 192 M150 92 Q178 108 178 140 M74 150 Q80 168 94 174', '#b9cfe2', 7),
]);
const ice = picture('snowman_ice', 260, 260, [
  solid(
    'M34 52 L58 20 H214 L236 44 V214 L206 244 H48 L26 216 Z',
    '#b9e3f5',
    path('M34 52 L58 20 H214 L236 44 L60 60 Z', { fill: '#e4f6fd' }) +
      shade('M196 56 L236 44 V214 L206 244 Z', 0.14) +
      shine('M58 78 H76 V190 H58 Z M86 78 H92 V150 H86 Z', 0.6),
    5,
  ),
  pen('M128 70 L148 108 L124 132 L152 176 M148 108 L184 122 M124 132 L96 148', '#ffffff', 5),
]);
const halo = (): Picture => {
  const light = glow('#fff3c4', '#ffe08a');
  // Twelve rays at steps of 30 degrees fill the circle. Their tips are 236 from the centre, 4
  // short of the edge of the picture.
  const rays = Array.from({ length: 12 }, (_, i) =>
    group(`translate(240 240) rotate(${i * 30})`, path('M-20 0 L0 -236 L20 0 Z', { fill: '#ffedb0', opacity: 0.28 })),
  );
  return picture('snowman_glow', 480, 480, [light.def, ...rays, circle(240, 240, 230, { fill: light.paint })]);
};

const heart = 'M44 76 C10 50 8 22 28 16 C38 14 44 24 44 28 C44 24 50 14 60 16 C80 22 78 50 44 76 Z';
/**
 * Gives four pictures. The digit after `dianzan0` is the state, 2 being the red one, while the
 * suffix `_2` marks the heart as opposed to its plate.
 */
const likes = [1, 2].flatMap((state) => [
  picture(
    `ui_ptlq_bm_dianzan0${state}`,
    124,
    88,
    box(3, 6, 118, 76, 38, {
      fill: state > 1 ? '#fbdcd5' : '#f1e7d2',
      stroke: state > 1 ? '#e58672' : '#cdb98f',
      strokeWidth: 4,
    }),
  ),
  picture(`ui_ptlq_bm_dianzan0${state}_2`, 88, 88, form(heart, state > 1 ? '#e0604d' : '#fffaf0')),
]);

/**
 * The transforms work from right to left: the field point (180, 150) moves to the origin, is
 * scaled and lands on (x, y). At scale 0.4 a point 50 lower lands 20 lower. Parts come after the
 * body in the given order, so later ones cover earlier ones.
 */
const small = (parts: readonly number[], x: number, y: number, scale: number): string =>
  group(
    `translate(${x} ${y}) scale(${scale}) translate(-180 -150)`,
    ...body,
    ...parts.flatMap((part) => partDrawings[part]),
  );

/** Tab icons: a snowman's face, with a brush for the player's own snowman. */
const tabs = ['xz', 'wxz'].flatMap((state) => {
  const isChosen = state === 'xz';
  const ground = box(3, 3, 98, 98, 18, {
    fill: isChosen ? '#fff1c9' : '#7fa9cb',
    stroke: isChosen ? '#ecb94e' : '#fffaf0',
    strokeWidth: isChosen ? 6 : 4,
  });
  // The clip leaves the frame free: a 6 wide stroke around the box at 3 reaches inwards to 6, and
  // the content begins at 7. State and name are part of the id, since equal ids in one document
  // would make tiles share a clip.
  const tile = (name: string, content: string): Picture =>
    picture(`sxhd_zz_tab_${state}_${name}`, 104, 104, [
      ground,
      `<clipPath id="tile_${state}_${name}">${box(7, 7, 90, 90, 14)}</clipPath><g clip-path="url(#tile_${state}_${name})">${content}</g>`,
    ]);
  return [
    tile('1', small([11, 31], 52, 56, 0.4)),
    tile(
      'diy',
      small([13, 32, 47], 46, 62, 0.36) +
        group(
          'translate(52 46) scale(0.6)',
          cord('M74 14 L40 50', '#b98250', 7) + form('M44 42 L34 66 C24 82 8 80 6 78 C16 74 14 62 20 52 Z', '#e0604d'),
        ),
    ),
  ];
});

const sky = ['#e4f4fd', '#8fc2e2'] as const;
/**
 * The flake of the pass is drawn twice, a dark one 10 wide below a white one 6 wide, which leaves
 * a dark outline of 2 on each side before scaling.
 */
const signs = [
  plate('entry_snowman', [...sky], small([11, 31, 51, 43], 48, 42, 0.22)),
  plate(
    'entry_snow_pass',
    [...sky],
    group('translate(19 18) scale(0.66)', flake(44, 44, 40, '#2f5677', 10), flake(44, 44, 38, '#ffffff', 6)),
  ),
  plate(
    'entry_snow_hint',
    ['#fff3d6', '#f3c667'],
    group(
      'translate(48 50) scale(0.2) translate(-180 -246)',
      flat([...body.slice(1, 5), ...partDrawings[42]], '#7a5a2c'),
    ),
  ),
  plate('entry_snow_gallery', ['#fdeae2', '#f0ab98'], group('translate(22 22) scale(0.6)', form(heart, '#e0604d'))),
  plate('entry_snow_recipe', ['#f1e8f9', '#c9b2e2'], group('translate(19 18) scale(0.66)', itemDrawing('scroll'))),
];

/** Pictures of snowmen and their parts. */
export const snowmanArt: Picture[] = [
  onField('sxhd_zz_bm_xrdi', ...body),
  onField('sxhd_zz_bm_xrdi_2', flat(body.slice(1, 5), '#c3d3e2')),
  ...Object.entries(partDrawings).flatMap(([part, drawing]) => {
    // A kind without an entry in `VIEWS` would leave nothing to destructure and stop the module
    // from loading, so a new kind needs a view first.
    const [x, y, scale] = OWN_VIEWS[Number(part)] ?? VIEWS[typeOf(part)];
    // For the icon the view's centre is moved to (44, 44), the middle of 88 by 88. At scale 0.86
    // the icon shows about 102 units of the field, at 1.7 about 52.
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
  night(),
  ball,
  ice,
  halo(),
  ...likes,
  ...tabs,
  ...signs,
];
