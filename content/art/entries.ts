import { box, circle, fade, group, oval, type Picture, path, picture, stroke } from './draw';
import { itemDrawing } from './items';

const INK = '#3a332a';
const line = { stroke: INK, strokeWidth: 3.2, strokeLinejoin: 'round', strokeLinecap: 'round' } as const;

/** What an entry of the main screen opens, drawn on a soft seal of paper. */
const signs: Record<string, { ground: [string, string]; item?: string; drawing?: string }> = {
  role: {
    ground: ['#d9eee6', '#a6d0c2'],
    drawing:
      circle(44, 30, 17, { fill: '#fbdcbf', ...line }) +
      path('M27 26 Q28 8 44 8 Q60 8 61 26 Q44 14 27 26 Z', { fill: '#4a3b30', ...line }) +
      path('M14 80 Q16 50 44 50 Q72 50 74 80 Z', { fill: '#3e8e7e', ...line }) +
      path('M36 50 L44 64 L52 50', { fill: '#fff8ea', ...line }),
  },
  bag: {
    ground: ['#fbead0', '#eec88b'],
    drawing:
      path('M30 26 Q30 8 44 8 Q58 8 58 26', { fill: 'none', ...line, strokeWidth: 6 }) +
      path('M20 26 H68 L76 70 Q76 80 66 80 H22 Q12 80 12 70 Z', { fill: '#c98a4b', ...line }) +
      path('M16 46 H72 L69 26 H19 Z', { fill: '#dda566', ...line }) +
      box(37, 40, 14, 16, 4, { fill: '#ecb94e', ...line }),
  },
  shop: {
    ground: ['#fde3da', '#f2b3a1'],
    drawing:
      path('M14 36 V78 H74 V36 Z', { fill: '#fff3da', ...line }) +
      path('M8 14 H80 L84 36 Q74 46 64 36 Q54 46 44 36 Q34 46 24 36 Q14 46 4 36 Z', { fill: '#d9604b', ...line }) +
      path('M24 14 L22 38 M44 14 V38 M64 14 L66 38', { ...line, stroke: '#fff3da', strokeWidth: 5 }) +
      path('M50 78 V54 H66 V78 M22 54 H40 V68 H22 Z', { fill: '#a5713f', ...line }),
  },
  pets: {
    ground: ['#fbefd2', '#f0cf87'],
    drawing:
      circle(24, 30, 9, { fill: '#b5743f', ...line }) +
      circle(42, 18, 9, { fill: '#b5743f', ...line }) +
      circle(62, 22, 9, { fill: '#b5743f', ...line }) +
      circle(72, 40, 8, { fill: '#b5743f', ...line }) +
      path('M28 60 Q30 38 46 40 Q64 42 64 60 Q64 76 46 74 Q28 78 28 60 Z', { fill: '#c98a4b', ...line }),
  },
  mount: {
    ground: ['#e4ecf6', '#b3c9e2'],
    drawing:
      path('M22 78 Q18 46 34 32 L28 12 L44 22 Q70 24 76 44 L66 54 Q54 46 50 52 Q58 66 52 78 Z', {
        fill: '#f4f1ea',
        ...line,
      }) +
      path('M34 30 Q18 40 16 66 Q8 40 28 14', { fill: '#6e8fb5', ...line }) +
      circle(54, 36, 3.5, { fill: INK }) +
      stroke('M48 54 Q60 46 72 48', '#c5523f', 4),
  },
  artifact: { ground: ['#ede2f7', '#c9aee2'], item: 'token' },
  guild: { ground: ['#fde3da', '#eda58f'], item: 'flag' },
  arena: {
    ground: ['#fbe2d6', '#ef9f7e'],
    drawing: group(
      'translate(44 44)',
      group(
        'rotate(45)',
        path('M-5 -44 L0 -50 L5 -44 V22 H-5 Z', { fill: '#dfe8eb', ...line }),
        path('M-14 22 H14 V29 H-14 Z', { fill: '#ecb94e', ...line }),
      ),
      group(
        'rotate(-45)',
        path('M-5 -44 L0 -50 L5 -44 V22 H-5 Z', { fill: '#dfe8eb', ...line }),
        path('M-14 22 H14 V29 H-14 Z', { fill: '#ecb94e', ...line }),
      ),
    ),
  },
  mail: { ground: ['#e1eef8', '#a8cbe4'], item: 'envelope' },
  chat: {
    ground: ['#e2f1ea', '#a9d6c2'],
    drawing:
      path('M10 16 H78 Q82 16 82 22 V56 Q82 62 76 62 H42 L26 78 V62 H14 Q8 62 8 56 V22 Q8 16 10 16 Z', {
        fill: '#fffaf0',
        ...line,
      }) + [28, 45, 62].map((x) => circle(x, 39, 4.5, { fill: '#3e8e7e' })).join(''),
  },
  friends: {
    ground: ['#fdebdc', '#f3c19c'],
    drawing:
      path('M44 76 Q6 50 12 28 Q18 10 34 16 Q42 20 44 28 Q46 20 54 16 Q70 10 76 28 Q82 50 44 76 Z', {
        fill: '#e2705c',
        ...line,
      }) + stroke('M22 32 Q24 24 31 24', '#fff', 5, { opacity: 0.7 }),
  },
  tasks: { ground: ['#faf0d4', '#e9cd86'], item: 'scroll' },
  settings: {
    ground: ['#e8e8e2', '#bfc0b5'],
    drawing:
      [0, 45, 90, 135]
        .map((a) => group(`rotate(${a} 44 44)`, box(37, 6, 14, 76, 4, { fill: '#98a5a5', ...line })))
        .join('') +
      circle(44, 44, 27, { fill: '#b4c0bf', ...line }) +
      circle(44, 44, 11, { fill: '#fffaf0', ...line }),
  },
  activity: { ground: ['#fde0d6', '#f09a80'], item: 'lantern' },
  ranking: {
    ground: ['#fbf0cf', '#eccb77'],
    drawing:
      path('M22 12 H66 V36 Q66 54 44 56 Q22 54 22 36 Z', { fill: '#ecb94e', ...line }) +
      path('M22 18 H8 Q8 40 26 40 M66 18 H80 Q80 40 62 40', { fill: 'none', ...line, strokeWidth: 5 }) +
      path('M38 56 H50 V68 H62 V80 H26 V68 H38 Z', { fill: '#a9741f', ...line }) +
      stroke('M30 20 V36', '#fff', 5, { opacity: 0.6 }),
  },
  map: {
    ground: ['#e3f0df', '#b1d4a5'],
    drawing:
      path('M8 20 L32 12 L56 20 L80 12 V68 L56 76 L32 68 L8 76 Z', { fill: '#fbf0d8', ...line }) +
      path('M32 12 V68 M56 20 V76', { ...line, strokeWidth: 2, opacity: 0.5 }) +
      stroke('M18 58 Q30 40 42 50 T66 34', '#c5523f', 3.5, { strokeDasharray: '7 6' }) +
      path('M66 16 Q78 16 76 27 L66 40 L56 27 Q54 16 66 16 Z', { fill: '#e2705c', ...line, strokeWidth: 2.5 }),
  },
  battle: {
    ground: ['#f7dcd3', '#dd8d77'],
    drawing:
      path('M44 6 L78 18 V42 Q76 68 44 82 Q12 68 10 42 V18 Z', { fill: '#c5523f', ...line }) +
      path('M44 16 L68 25 V42 Q66 60 44 71 Q22 60 20 42 V25 Z', { fill: '#f6da92', ...line, strokeWidth: 2 }) +
      path('M44 26 L49 39 L62 40 L52 48 L56 61 L44 53 L32 61 L36 48 L26 40 L39 39 Z', { fill: '#c5523f' }),
  },
  gift: { ground: ['#fde4ea', '#f0a9bb'], item: 'gift' },
  calendar: {
    ground: ['#e3eef2', '#a9c9d6'],
    drawing:
      box(10, 16, 68, 64, 10, { fill: '#fffaf0', ...line }) +
      path('M10 36 V26 Q10 16 20 16 H68 Q78 16 78 26 V36 Z', { fill: '#d9604b', ...line }) +
      path('M28 8 V22 M60 8 V22', { ...line, strokeWidth: 6 }) +
      stroke('M28 56 L40 68 L62 46', '#3e8e7e', 7),
  },
  welfare: { ground: ['#fbf0cf', '#f0cb6c'], item: 'ingot' },
  notice: {
    ground: ['#fbe6d2', '#efb685'],
    drawing:
      path('M12 34 H28 L62 14 V70 L28 54 H12 Z', { fill: '#d9604b', ...line }) +
      path('M28 54 L34 76 H46 L40 58', { fill: '#a9741f', ...line }) +
      stroke('M70 30 Q78 42 70 56', INK, 4),
  },
  alchemy: { ground: ['#e2f1ea', '#a5d2c0'], item: 'pill' },
  story: { ground: ['#e6ebf6', '#b0c1e0'], item: 'book' },
  elf: {
    ground: ['#e7f4ea', '#b6dcc2'],
    drawing:
      oval(26, 44, 18, 28, { fill: '#c9e9f4', ...line, opacity: 0.9 }) +
      oval(62, 44, 18, 28, { fill: '#c9e9f4', ...line, opacity: 0.9 }) +
      circle(44, 34, 16, { fill: '#fbdcbf', ...line }) +
      path('M28 32 Q30 12 44 14 Q58 12 60 32 Q44 20 28 32 Z', { fill: '#7fbf8b', ...line }) +
      path('M34 50 H54 L60 76 H28 Z', { fill: '#5b9a4a', ...line }) +
      circle(39, 36, 2.4, { fill: INK }) +
      circle(49, 36, 2.4, { fill: INK }),
  },
};

function entry(name: string): Picture {
  const { ground, item, drawing } = signs[name];
  const paper = fade(...ground);
  return picture(`entry_${name}`, 96, 96, [
    paper.def,
    circle(48, 51, 43, { fill: '#000', opacity: 0.13 }),
    circle(48, 47, 43, { fill: paper.paint, stroke: '#fffaf0', strokeWidth: 4 }),
    circle(48, 47, 44.5, { fill: 'none', stroke: '#8a734a', strokeWidth: 1.6, opacity: 0.7 }),
    group('translate(18 17) scale(0.68)', drawing ?? itemDrawing(item!)),
  ]);
}

export const entries: Picture[] = Object.keys(signs).map(entry);
