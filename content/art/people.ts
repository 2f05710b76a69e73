import { box, circle, fade, group, oval, type Picture, path, picture, stroke } from './draw';

const INK = '#3a332a';

interface Face {
  skin?: string;
  hair: string;
  style: 'bun' | 'long' | 'short' | 'tail' | 'crown' | 'old' | 'braids' | 'hood';
  robe: string;
  ground: [string, string];
  brows?: 'calm' | 'bold';
}

const eyes = (bold: boolean): string =>
  [-17, 17].map((x) => oval(x, 8, 5, 6.5, { fill: INK }) + circle(x + 1.8, 5.5, 1.9, { fill: '#fff' })).join('') +
  stroke(bold ? 'M-25 -5 L-9 -2 M25 -5 L9 -2' : 'M-24 -3 Q-17 -8 -10 -4 M24 -3 Q17 -8 10 -4', INK, bold ? 4 : 2.8);

/** Hair behind and before the face. */
const styles: Record<Face['style'], (color: string) => [string, string]> = {
  bun: (h) => [
    circle(0, -54, 17, { fill: h }) + path('M-44 -4 Q-46 -48 0 -48 Q46 -48 44 -4 L40 22 H-40 Z', { fill: h }),
    path('M-39 -2 Q-34 -34 0 -26 Q34 -34 39 -2 Q36 -46 0 -46 Q-36 -46 -39 -2 Z', { fill: h }) +
      box(-10, -50, 20, 8, 3, { fill: '#dba544' }),
  ],
  long: (h) => [
    path('M-46 0 Q-50 -50 0 -50 Q50 -50 46 0 L54 66 Q40 74 34 50 H-34 Q-40 74 -54 66 Z', { fill: h }),
    path('M-40 2 Q-32 -10 -26 -26 Q0 -12 32 -24 Q38 -10 40 2 Q42 -46 0 -47 Q-42 -46 -40 2 Z', { fill: h }) +
      circle(31, -27, 7, { fill: '#e58672' }) +
      circle(38, -19, 5, { fill: '#f6da92' }),
  ],
  short: (h) => [
    path('M-43 6 Q-48 -48 0 -49 Q48 -48 43 6 Z', { fill: h }),
    path('M-40 0 L-30 -22 L-18 -14 L-4 -28 L10 -15 L24 -26 L40 0 Q44 -48 0 -49 Q-44 -48 -40 0 Z', { fill: h }),
  ],
  tail: (h) => [
    path('M30 -40 Q80 -50 66 20 Q60 48 50 52 Q60 0 30 -20 Z', { fill: h }) +
      path('M-42 4 Q-46 -48 0 -48 Q46 -48 42 4 Z', { fill: h }),
    path('M-39 0 Q-20 -20 6 -30 Q28 -22 39 0 Q42 -47 0 -47 Q-42 -47 -39 0 Z', { fill: h }) +
      box(28, -44, 14, 12, 4, { fill: '#c5523f' }),
  ],
  crown: (h) => [
    path('M-44 0 Q-48 -46 0 -46 Q48 -46 44 0 L48 50 H-48 Z', { fill: h }),
    path('M-39 0 Q-24 -28 0 -22 Q24 -28 39 0 Q40 -45 0 -45 Q-40 -45 -39 0 Z', { fill: h }) +
      path('M-24 -40 L-28 -66 L-12 -52 L0 -72 L12 -52 L28 -66 L24 -40 Z', {
        fill: '#ecb94e',
        stroke: '#a9741f',
        strokeWidth: 2.5,
      }) +
      circle(0, -51, 4.5, { fill: '#c5523f' }),
  ],
  old: (h) => [
    circle(0, -52, 13, { fill: h }) + path('M-43 0 Q-46 -44 0 -46 Q46 -44 43 0 Z', { fill: h }),
    path('M-39 -6 Q-30 -34 0 -34 Q30 -34 39 -6 Q38 -45 0 -45 Q-38 -45 -39 -6 Z', { fill: h }) +
      path('M-22 26 Q-12 20 0 26 Q12 20 22 26 Q18 62 0 78 Q-18 62 -22 26 Z', { fill: h }),
  ],
  braids: (h) => [
    stroke('M-42 10 Q-56 34 -46 62 M42 10 Q56 34 46 62', h, 15) +
      path('M-43 4 Q-47 -48 0 -48 Q47 -48 43 4 Z', { fill: h }) +
      circle(-47, 50, 6, { fill: '#dba544' }) +
      circle(47, 50, 6, { fill: '#dba544' }),
    path('M-39 2 Q-30 -20 0 -36 Q30 -20 39 2 Q42 -47 0 -47 Q-42 -47 -39 2 Z', { fill: h }),
  ],
  hood: (h) => [
    path('M-52 60 Q-62 -58 0 -62 Q62 -58 52 60 Z', { fill: h }),
    path('M-38 4 Q-40 -38 0 -38 Q40 -38 38 4 Q46 -50 0 -52 Q-46 -50 -38 4 Z', { fill: h, opacity: 0.85 }),
  ],
};

function head(name: string, { skin = '#fbdcbf', hair, style, robe, ground, brows = 'calm' }: Face): Picture {
  const air = fade(...ground);
  const [behind, before] = styles[style](hair);
  return picture(name, 128, 128, [
    air.def,
    `<clipPath id="frame-${name}"><rect x="3" y="3" width="122" height="122" rx="26"/></clipPath>`,
    `<g clip-path="url(#frame-${name})">`,
    box(0, 0, 128, 128, 0, { fill: air.paint }),
    group(
      'translate(64 70)',
      behind,
      path('M-56 70 Q-52 40 -20 40 H20 Q52 40 56 70 Z', { fill: robe }),
      path('M-18 38 L0 60 L18 38 Z', { fill: '#fff8ea' }),
      path('M-36 -4 Q-38 36 0 42 Q38 36 36 -4 Q34 -36 0 -36 Q-34 -36 -36 -4 Z', { fill: skin }),
      oval(-24, 20, 7, 4, { fill: '#f09a86', opacity: 0.5 }),
      oval(24, 20, 7, 4, { fill: '#f09a86', opacity: 0.5 }),
      eyes(brows === 'bold'),
      stroke('M-6 27 Q0 32 6 27', '#a4523f', 3),
      before,
    ),
    '</g>',
  ]);
}

function beast(name: string, fur: string, belly: string, ears: string, ground: [string, string], extra = ''): Picture {
  const air = fade(...ground);
  return picture(name, 128, 128, [
    air.def,
    box(3, 3, 122, 122, 26, { fill: air.paint }),
    group(
      'translate(64 74)',
      path(ears, { fill: fur, stroke: INK, strokeWidth: 3, strokeLinejoin: 'round' }),
      oval(0, 0, 44, 38, { fill: fur, stroke: INK, strokeWidth: 3 }),
      oval(0, 14, 24, 18, { fill: belly }),
      circle(-18, -4, 6, { fill: INK }),
      circle(18, -4, 6, { fill: INK }),
      circle(-16, -6.5, 2, { fill: '#fff' }),
      circle(20, -6.5, 2, { fill: '#fff' }),
      oval(0, 8, 6, 4.5, { fill: INK }),
      stroke('M0 12 V17 M-8 20 Q0 26 8 20', INK, 2.6),
      extra,
    ),
  ]);
}

export const people: Picture[] = [
  head('head_1', { hair: '#3a332a', style: 'bun', robe: '#3e8e7e', ground: ['#d5ece4', '#a9d3c6'], brows: 'bold' }),
  head('head_2', { hair: '#4a3327', style: 'long', robe: '#d9705c', ground: ['#fde6dc', '#f3bcaa'] }),
  head('head_3', { hair: '#5b4636', style: 'short', robe: '#4c7fa8', ground: ['#dcebf7', '#a9cbe3'], brows: 'bold' }),
  head('head_4', { hair: '#6a4560', style: 'tail', robe: '#8a66b0', ground: ['#efe4f8', '#cdb5e3'] }),
  head('head_5', { hair: '#2c2c34', style: 'crown', robe: '#a9741f', ground: ['#fbf0cf', '#eccf83'], brows: 'bold' }),
  head('head_6', { hair: '#e9e6df', style: 'old', robe: '#6e8a86', ground: ['#e7efe9', '#bed3c9'], skin: '#f3cfae' }),
  head('head_7', { hair: '#a4603a', style: 'braids', robe: '#5b9a4a', ground: ['#e9f4df', '#bcdca9'] }),
  head('head_8', { hair: '#39465a', style: 'hood', robe: '#253448', ground: ['#c9d5e2', '#8ea4bb'], skin: '#f0d2bb' }),
  /** The head that every player has at first. */
  head('head_11301', { hair: '#4a4036', style: 'short', robe: '#8a8374', ground: ['#ece6d8', '#cfc5ae'] }),
  beast('head_9', '#e08b4f', '#fff1dc', 'M-40 -14 L-42 -58 L-12 -34 Z M40 -14 L42 -58 L12 -34 Z', [
    '#fbead3',
    '#f1c491',
  ]),
  beast(
    'head_10',
    '#f4f1ea',
    '#ffffff',
    'M-26 -28 Q-36 -74 -20 -72 Q-6 -66 -8 -34 Z M26 -28 Q36 -74 20 -72 Q6 -66 8 -34 Z',
    ['#e3eef5', '#b5cfe2'],
  ),
  beast(
    'head_11',
    '#7fb3a4',
    '#dff3ea',
    'M-30 -24 L-44 -52 L-20 -44 L-14 -60 L-4 -36 Z M30 -24 L44 -52 L20 -44 L14 -60 L4 -36 Z',
    ['#e0f2ea', '#a9d6c2'],
  ),
  beast(
    'head_12',
    '#4d4a52',
    '#ffffff',
    'M-40 -20 Q-56 -50 -28 -46 Q-16 -42 -14 -32 Z M40 -20 Q56 -50 28 -46 Q16 -42 14 -32 Z',
    ['#eaf1dd', '#bfd6a4'],
    oval(-18, -4, 11, 13, { fill: '#2f2d33', opacity: 0.5 }) + oval(18, -4, 11, 13, { fill: '#2f2d33', opacity: 0.5 }),
  ),
  picture('head_frame', 140, 140, [
    box(5, 7, 130, 130, 32, { fill: 'none', stroke: '#000', strokeWidth: 8, opacity: 0.12 }),
    box(5, 5, 130, 130, 32, { fill: 'none', stroke: '#a9741f', strokeWidth: 9 }),
    box(5, 5, 130, 130, 32, { fill: 'none', stroke: '#f3ca74', strokeWidth: 5 }),
  ]),
];
