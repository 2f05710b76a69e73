/*
 * Turns a record of looks into the ordered list of drawn parts of a four-legged beast. Lookup
 * tables hold the outlines or draw functions for each variant of ears, tail, face, coat and extra;
 * the assembling function picks entries by name and calls them with the chosen colours. Every part
 * carries its markup and the joint, or chain of joints, that moves it, so names and positions here
 * must agree with the joint list. Later parts paint over earlier ones, which is what puts the far
 * legs behind the body and the eyes in front of the fur. Y grows downwards and the feet stand at
 * 0.
 */
import { circle, oval } from '../../art/draw';
import type { Part } from '../figure';
import { darker, INK, lighter, line, round, shade, solid } from '../ink';

export interface BeastLooks {
  fur: string;
  belly: string;
  /** The colour of ears, stripes and paws. */
  mark: string;
  ears: 'pointed' | 'long' | 'round' | 'drooping' | 'none';
  tail: 'bushy' | 'round' | 'thin' | 'flame' | 'none';
  face: 'muzzle' | 'snout' | 'beak' | 'flat';
  coat?: 'stripes' | 'spots' | 'mask' | 'plain';
  extras?: readonly ('tusks' | 'horns' | 'antlers' | 'mane' | 'shell' | 'horn' | 'scarf' | 'saddle' | 'cheeks')[];
  eyes?: 'kind' | 'fierce' | 'sleepy';
  iris?: string;
  /**
   * Not read while drawing: the figure takes it over and derives its fine value from it.
   */
  size?: number;
}

/**
 * Each entry holds the near outline, the far outline and an inner patch that is used for the near
 * ear only. 'none' has no entry, so the lookup has to be guarded; the tail table works the same
 * way.
 */
const EARS: Record<Exclude<BeastLooks['ears'], 'none'>, [near: string, far: string, inside: string]> = {
  pointed: [
    'M4 -122 C0 -146 2 -160 8 -168 C20 -160 32 -146 38 -132 Z',
    'M48 -132 C52 -150 62 -162 72 -166 C76 -154 76 -136 72 -120 Z',
    'M10 -128 C8 -144 9 -152 11 -157 C19 -150 26 -142 29 -134 Z',
  ],
  long: [
    'M8 -122 C-10 -160 -10 -200 4 -204 C20 -204 30 -168 34 -132 Z',
    'M48 -132 C50 -168 62 -202 76 -198 C88 -190 80 -154 70 -122 Z',
    'M14 -130 C2 -160 2 -188 8 -192 C16 -190 22 -162 25 -136 Z',
  ],
  round: [round(12, -132, 17), round(66, -134, 14), round(12, -131, 9)],
  drooping: [
    'M18 -132 C-4 -146 -20 -130 -20 -100 C-18 -88 -8 -88 -2 -96 C4 -108 8 -118 20 -120 Z',
    'M62 -134 C80 -144 92 -126 90 -102 C86 -94 78 -96 76 -104 C74 -114 70 -120 62 -122 Z',
    'M8 -130 C-6 -130 -12 -116 -12 -102 C-6 -104 0 -116 10 -122 Z',
  ],
};

/**
 * These are functions because each tail picks its own colours: bushy and thin fill with fur, round
 * with belly, flame with mark. At the body end they reach to between x -42 and -36, while the
 * body's left edge is near -54. The body is painted later and so hides the root; a shorter tail
 * could show a gap when it sways.
 */
const TAILS: Record<Exclude<BeastLooks['tail'], 'none'>, (looks: BeastLooks) => string> = {
  bushy: ({ fur, belly }) =>
    solid(
      'M-46 -46 C-78 -40 -104 -66 -98 -100 C-96 -118 -88 -130 -78 -136 C-80 -118 -70 -108 -62 -94 C-54 -80 -46 -70 -38 -62 Z',
      fur,
      `<path d="M-110 -92 C-94 -104 -84 -102 -62 -112 L-70 -150 H-120 Z" fill="${belly}"/>`,
    ),
  round: ({ belly }) => solid(round(-56, -60, 16), belly, shade('M-80 -50 Q-56 -56 -36 -48 V-30 H-80 Z')),
  thin: ({ fur, mark }) =>
    solid(
      'M-46 -48 C-74 -48 -84 -66 -82 -88 C-82 -100 -94 -100 -94 -92 L-102 -96 C-102 -116 -72 -116 -72 -90 C-72 -74 -62 -62 -42 -62 Z',
      fur,
      `<path d="M-110 -120 h44 v26 h-44 Z" fill="${mark}"/>`,
    ),
  flame: ({ mark }) =>
    solid(
      'M-44 -44 C-82 -40 -108 -72 -92 -108 C-88 -96 -82 -94 -78 -96 C-88 -118 -76 -138 -60 -146 C-66 -126 -52 -116 -50 -98 C-48 -84 -42 -74 -36 -62 Z',
      mark,
      `<path d="M-50 -50 C-76 -52 -86 -74 -78 -94 C-70 -84 -66 -96 -66 -110 C-58 -96 -52 -70 -40 -60 Z" fill="${lighter(mark, 0.45)}"/>`,
    ),
};

/**
 * Puts both open eyes into one part, which moves as a whole; the closed lids are a separate hidden
 * part. Leaving out eyes means 'kind', which adds nothing over the eyeballs.
 */
function eyes({ eyes = 'kind', iris = '#5a3d2a', fur }: BeastLooks): string {
  // Paints from the outside in: dark rim, iris, pupil, then two highlights on top. Only horizontal
  // radii of the ovals shrink with wide, so the far eye at 0.88 has a half-width of 6.16 instead
  // of 7 but the same height.
  const eye = (x: number, wide: number): string =>
    oval(x, -97, 7 * wide, 9.6, { fill: INK }) +
    oval(x, -95, 4.4 * wide, 5.8, { fill: iris }) +
    oval(x, -96, 2.6 * wide, 3.6, { fill: INK }) +
    circle(x + 2.4, -101, 2.8 * wide, { fill: '#fff' }) +
    circle(x - 2.2, -92, 1.3, { fill: '#fff', opacity: 0.8 });
  // Sleepy lids are fur-coloured boxes from y -110 to -101. The eye reaches from -106.6 to -87.4,
  // so they hide its upper 5.6 units, and they must follow the eyes in the returned string to do
  // so.
  const lids =
    eyes === 'fierce'
      ? line('M22 -113 L43 -106 M60 -106 L76 -111', INK, 5)
      : eyes === 'sleepy'
        ? `<path d="M22 -110 h24 v9 h-24 Z M57 -110 h20 v9 h-20 Z" fill="${fur}"/>${line('M25 -100.500 h18 M59 -100.500 h15', INK, 3.6)}`
        : '';
  return eye(34, 1) + eye(67, 0.88) + lids;
}

/**
 * The result is appended after the head's outline within the same part, so a nose turns with the
 * head and lies over its fur and coat.
 */
const NOSES: Record<BeastLooks['face'], (looks: BeastLooks) => string> = {
  muzzle: ({ belly }) =>
    oval(57, -77, 22, 15, { fill: belly }) +
    solid('M50 -86 Q59 -90 68 -86 Q66 -77 59 -76 Q52 -77 50 -86 Z', INK, '', 2) +
    line('M59 -76 V-71 M49 -71 Q54 -65 59 -71 Q64 -65 69 -71', INK, 3),
  snout: ({ fur, belly }) =>
    solid(round(66, -80, 17, 13), lighter(fur, 0.22), '', 3.2) +
    oval(61, -81, 2.8, 4.4, { fill: INK }) +
    oval(72, -81, 2.6, 4, { fill: INK }) +
    line('M46 -66 Q56 -60 66 -64', INK, 3) +
    oval(0, 0, 0, 0, { fill: belly }),
  beak: () => solid('M50 -88 Q66 -94 84 -80 Q70 -74 54 -74 Z', '#e9a23b', shade('M40 -78 h50 v10 h-50 Z'), 3.2),
  flat: ({ belly }) =>
    oval(54, -72, 26, 12, { fill: belly, opacity: 0.8 }) +
    circle(52, -82, 1.8, { fill: INK }) +
    circle(62, -82, 1.8, { fill: INK }) +
    line('M30 -74 Q54 -58 78 -74', INK, 3.4),
};

/**
 * Markings come in two halves because head and body are separate parts on separate joints. The
 * plain coat returns empty strings, so callers can join the halves in without a test.
 */
const COATS: Record<NonNullable<BeastLooks['coat']>, (mark: string) => { head: string; body: string }> = {
  plain: () => ({ head: '', body: '' }),
  stripes: (mark) => ({
    head: line('M40 -140 V-126 M50 -141 V-122 M60 -140 V-126 M0 -100 L14 -96 M0 -88 L13 -86', mark, 5.5),
    body: line('M-40 -82 L-36 -62 M-24 -86 L-21 -62 M-8 -86 L-6 -66', mark, 6.5),
  }),
  // The body triples are x, y and radius, flattened to 0.8 in height: the spot of radius 9 gets a
  // vertical radius of 7.2.
  spots: (mark) => ({
    head:
      oval(22, -130, 9, 6, { fill: mark }) + oval(72, -124, 6, 5, { fill: mark }) + oval(2, -108, 5, 6, { fill: mark }),
    body: [
      [-38, -70, 8],
      [-18, -76, 9],
      [-28, -54, 6],
      [-2, -66, 6],
    ]
      .map(([x, y, r]) => oval(x, y, r, r * 0.8, { fill: mark }))
      .join(''),
  }),
  // Each oval rotates about its own centre, so the tilt does not shift it off the eye. At 15 by 17
  // the near one is larger than the eye's 7 by 9.6 and stays visible around it.
  mask: (mark) => ({
    head:
      oval(33, -96, 15, 17, { fill: mark, transform: 'rotate(18 33 -96)' }) +
      oval(68, -97, 12, 15, { fill: mark, transform: 'rotate(-14 68 -97)' }),
    body: `<path d="M4 -100 h50 v70 h-50 Z" fill="${mark}"/>`,
  }),
};

const EXTRAS: Record<NonNullable<BeastLooks['extras']>[number], (looks: BeastLooks) => Part> = {
  tusks: () => ({
    name: 'tusks',
    on: 'head',
    svg: solid('M48 -66 Q44 -54 52 -48 Q58 -54 57 -66 Z M74 -68 Q74 -56 82 -52 Q86 -60 82 -70 Z', '#fff4da', '', 3),
  }),
  horns: () => ({
    name: 'horns',
    on: 'head',
    svg:
      solid(
        'M14 -130 C-12 -138 -22 -160 -10 -176 C-6 -160 8 -152 30 -148 Z',
        '#efe0bd',
        line('M-14 -158 L0 -160 M-8 -146 L8 -150', '#c9b183', 3),
      ) +
      solid(
        'M60 -136 C84 -140 96 -158 88 -174 C82 -160 70 -154 52 -148 Z',
        '#efe0bd',
        line('M78 -160 L88 -156', '#c9b183', 3),
      ),
  }),
  // The same strokes are drawn twice, dark at width 10 and then pale at width 5, which leaves a
  // dark edge of 2.5 on either side. Both path strings have to change together.
  antlers: () => ({
    name: 'antlers',
    on: 'head',
    svg:
      line(
        'M22 -134 C10 -150 6 -166 10 -186 M12 -158 L-6 -172 M10 -170 L22 -180 M58 -136 C68 -150 74 -166 70 -184 M70 -158 L86 -170 M72 -168 L62 -178',
        INK,
        10,
      ) +
      line(
        'M22 -134 C10 -150 6 -166 10 -186 M12 -158 L-6 -172 M10 -170 L22 -180 M58 -136 C68 -150 74 -166 70 -184 M70 -158 L86 -170 M72 -168 L62 -178',
        '#e6c27e',
        5,
      ),
  }),
  horn: () => ({
    name: 'horn',
    on: 'head',
    svg: solid(
      'M40 -134 C42 -156 52 -172 64 -180 C66 -162 64 -146 60 -134 Z',
      '#f6da92',
      line('M44 -148 L62 -144 M50 -160 L64 -156', '#c9963a', 3),
    ),
  }),
  // Reaches beyond the head, on the left to about -22 against the head's -4, and is painted before
  // it, so it shows as a rim of hair around the face.
  mane: ({ mark }) => ({
    name: 'mane',
    on: 'head',
    svg: solid(
      'M42 -150 C28 -160 12 -154 8 -144 C-8 -148 -20 -134 -16 -122 C-30 -116 -32 -98 -22 -90 C-30 -78 -22 -64 -10 -62 C-8 -48 10 -44 20 -50 C30 -40 50 -42 54 -52 C72 -46 88 -56 88 -70 C102 -78 104 -96 94 -104 C102 -118 92 -134 78 -134 C72 -148 54 -156 42 -150 Z',
      mark,
    ),
  }),
  // Rises to -108, above the body's top at -92, and is painted after the body, so it covers the
  // coat's markings on the back.
  shell: ({ mark }) => ({
    name: 'shell',
    on: 'body',
    svg: solid(
      'M-62 -50 C-64 -92 -34 -112 -6 -108 C16 -106 30 -82 28 -54 Q-18 -40 -62 -50 Z',
      mark,
      shade('M-70 -60 Q-20 -50 40 -66 V-30 H-70 Z') +
        line('M-34 -98 L-24 -74 L-42 -52 M-24 -74 L4 -74 L14 -52 M4 -74 L10 -100', darker(mark, 0.3), 4),
    ),
  }),
  scarf: () => ({
    name: 'scarf',
    on: 'body',
    svg: solid('M4 -70 Q26 -50 56 -60 L54 -48 Q24 -38 0 -58 Z M10 -54 L2 -32 L18 -36 L22 -50 Z', '#c5523f', '', 3.2),
  }),
  saddle: () => ({
    name: 'saddle',
    on: 'body',
    svg:
      solid(
        'M-40 -86 Q-14 -74 10 -86 L8 -58 Q-16 -50 -38 -58 Z',
        '#c5523f',
        line('M-42 -64 Q-16 -54 12 -64', '#f6da92', 5),
      ) + solid('M-40 -88 Q-16 -72 10 -88 Q4 -80 -16 -79 Q-34 -80 -40 -88 Z', '#e9b84c', '', 3),
  }),
  cheeks: () => ({
    name: 'cheeks',
    on: 'head',
    svg:
      oval(22, -80, 8, 5, { fill: '#f0806c', opacity: 0.5 }) + oval(80, -82, 5, 4.5, { fill: '#f0806c', opacity: 0.5 }),
  }),
};

/** A beast of big head and short legs, in the order of its parts. */
export function beastParts(looks: BeastLooks): Part[] {
  const { fur, belly, mark, ears, tail, face, coat = 'plain', extras = [] } = looks;
  const coats = COATS[coat](mark);
  // Only these two coats carry the marking colour down to the paws; spotted and plain beasts get a
  // paler fur there.
  const paw = coat === 'mask' || coat === 'stripes' ? mark : lighter(fur, 0.25);
  // The name serves both as part and as joint, and x must equal that joint's x in beastJoints, or
  // the leg would turn about a point beside itself. The dim value darkens leg and paw alike: 0.18
  // sets the far pair back, 0 is for the near pair.
  const leg = (name: string, x: number, dim: number): Part => ({
    name,
    on: name,
    svg: solid(
      `M${x + 11} -42 L${x + 10} -10 Q${x + 18} -8 ${x + 15} 0 H${x - 10} Q${x - 14} -14 ${x - 11} -42`,
      darker(fur, dim),
      `<path d="M${x - 20} -14 h44 v20 h-44 Z" fill="${darker(paw, dim)}"/>`,
      3.4,
    ),
  });
  // Returns a list of none or one, so the result can be spread into the parts. The part name is
  // also the joint name, and the head is listed with it because the ear's root belongs there.
  const ear = (name: 'nearEar' | 'farEar'): Part[] => {
    if (ears === 'none') return [];
    const [near, far, inside] = EARS[ears];
    return [
      {
        name,
        on: ['head', name],
        svg:
          name === 'nearEar' ? solid(near, fur, `<path d="${inside}" fill="#f3b8a8"/>`) : solid(far, darker(fur, 0.1)),
      },
    ];
  };
  // Picks the chosen extras for one paint layer, in the order in which the looks list them. The
  // four calls below name all nine extras between them. The names are plain strings here, so a new
  // extra left out of every call would compile and silently never be drawn.
  const extra = (which: readonly string[]): Part[] =>
    extras.filter((name) => which.includes(name)).map((name) => EXTRAS[name](looks));
  // Painted back to front. Shell and saddle lie on the body but under the near legs, the scarf's
  // upper edge goes under the head, and horns come last so that they cover the near ear.
  return [
    ...(tail === 'none' ? [] : [{ name: 'tail', on: ['body', 'tail1', 'tail2'], svg: TAILS[tail](looks) }]),
    leg('farBack', -22, 0.18),
    leg('farFront', 30, 0.18),
    {
      name: 'body',
      on: 'body',
      svg: solid(
        'M-54 -52 C-56 -80 -34 -92 -6 -92 C26 -92 44 -76 44 -50 C42 -30 22 -22 -6 -22 C-36 -22 -52 -32 -54 -52 Z',
        fur,
        oval(4, -26, 40, 16, { fill: belly }) + coats.body + shade('M-70 -100 h26 C-52 -70 -46 -40 -30 -16 h-40 Z'),
      ),
    },
    ...extra(['shell', 'saddle']),
    leg('nearBack', -36, 0),
    leg('nearFront', 16, 0),
    ...extra(['scarf', 'mane']),
    ...ear('farEar'),
    {
      name: 'head',
      on: 'head',
      svg:
        solid(
          'M-4 -94 C-6 -126 16 -144 46 -143 C78 -142 94 -122 92 -96 C90 -70 72 -56 46 -56 C18 -56 -2 -68 -4 -94 Z',
          fur,
          coats.head + shade('M-10 -150 h16 C-2 -110 4 -76 40 -52 h-50 Z', 0.1),
        ) + NOSES[face](looks),
    },
    ...extra(['cheeks', 'tusks']),
    { name: 'eyes', on: 'eyes', svg: eyes(looks) },
    { name: 'lids', on: 'lids', hidden: true, svg: line('M26 -94 Q34 -86 42 -94 M60 -94 Q67 -87 74 -94', INK, 4) },
    ...ear('nearEar'),
    ...extra(['horns', 'antlers', 'horn']),
  ];
}
