import { box, circle, path } from '../art/draw';
import { GOLD, pen, RED, WOOD } from '../art/forms';
import { round, shade, shine, solid } from '../rigs/ink';

/** Buildings in an area of 124 × 124, with their foot at its lower edge. */
export const houses = {
  /** A pavilion with a jar of fortune sticks. */
  fortune: [
    solid('M24 104 H100 V114 H24 Z', '#d8cdb6', shade('M62 104 H104 V118 H62 Z'), 3),
    solid('M32 62 H40 V104 H32 Z M84 62 H92 V104 H84 Z', RED, shade('M37 60 H41 V106 H37 Z M89 60 H93 V106 H89 Z'), 3),
    pen('M58 82 L52 60 M62 82 V56 M66 82 L73 60', '#e6c07a', 5),
    solid(
      'M51 80 H73 L70 104 H54 Z',
      '#4c8f8a',
      shade('M64 80 H74 V104 H64 Z') + path('M52 88 H72 V93 H52 Z', { fill: GOLD }),
      3,
    ),
    solid(
      'M62 16 C66 38 88 52 114 54 C112 62 106 66 98 66 H26 C18 66 12 62 10 54 C36 52 58 38 62 16 Z',
      '#d9604c',
      shade('M66 14 C70 40 92 54 120 54 V70 H60 C70 50 68 30 66 14 Z', 0.16) +
        pen('M62 24 V64 M50 44 L38 64 M74 44 L86 64', '#a63f30', 2.6, 0.6),
      3.4,
    ),
    solid(round(62, 14, 6), GOLD, '', 3),
  ],
  /** A hut on posts, with a net and a basket. */
  fisher: [
    solid('M30 92 h7 v24 h-7 Z M86 92 h7 v24 h-7 Z', '#8a5a33', '', 3),
    solid('M18 86 H106 V96 H18 Z', WOOD, pen('M40 86 V96 M62 86 V96 M84 86 V96', '#7d4f2a', 2.4), 3),
    solid(
      'M32 54 H92 V86 H32 Z',
      '#e9cf9c',
      shade('M66 54 H94 V88 H66 Z', 0.12) + path('M50 62 H70 V88 H50 Z', { fill: '#6b4a2f' }),
      3,
    ),
    solid(
      'M18 58 L36 24 H88 L106 58 Z',
      '#c99a55',
      pen('M40 26 L30 56 M52 26 L46 56 M64 26 V56 M76 26 L82 56 M86 26 L96 56', '#96692f', 2.6, 0.7) +
        shine('M36 26 H60 L56 34 H32 Z', 0.3),
      3.4,
    ),
    solid('M88 70 H112 L108 90 H92 Z', '#d3a35c', pen('M90 77 H110 M92 84 H108', '#8a5a2b', 2.4), 3),
    solid('M92 70 C90 60 98 56 104 60 L112 55 L109 64 C112 70 104 74 92 70 Z', '#ef8354', '', 2.6),
    circle(98, 64, 1.8, { fill: '#3a332a' }),
  ],
  /** A boat with an awning, where tea is made. */
  tea: [
    pen('M60 38 C54 28 66 24 60 12 M74 36 C69 28 80 24 75 16', '#ffffff', 4.5, 0.85),
    solid('M34 84 V56 C34 36 90 36 90 56 V84 Z', '#5a8f86', shade('M64 36 H94 V88 H64 Z', 0.14), 3.2),
    solid('M42 84 V60 C42 46 82 46 82 60 V84 Z', '#3d5c5c', '', 2.6),
    solid(round(62, 74, 12, 10), '#f3ead2', shade('M62 62 H78 V86 H62 Z', 0.12), 2.8),
    pen('M74 72 L82 66 M56 62 H68', '#3a332a', 4),
    solid(
      'M4 80 C20 88 104 88 120 76 C116 100 100 112 62 112 C26 112 10 102 4 80 Z',
      '#b97843',
      shade('M4 98 Q62 112 122 92 V116 H4 Z', 0.2) +
        path('M8 88 Q62 100 118 85 L116 90 Q62 106 10 94 Z', { fill: '#e3b06e' }),
      3.4,
    ),
    box(100, 40, 4, 42, 2, { fill: '#6b4a2f' }),
    solid('M94 44 H112 V62 L103 58 L94 62 Z', RED, '', 2.6),
  ],
};
