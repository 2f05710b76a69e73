/*
 * Draws the icons of the five mine items and passes on the item ids from the rules of the game, so
 * that the other content takes both from one place. Each drawing is a list of SVG parts under a
 * short name, and the export turns every entry into a picture named after it. GOLD is a colour
 * here, unlike the block of that name in pieces.ts.
 */
import { type Picture, path, picture } from '../art/draw';
import { brushed, circle, cord, type Drawing, filled, form, GOLD, GOLD_DARK, glint, pen, RED } from '../art/forms';
import { round } from '../rigs/ink';

export { BOMB, ENERGY, KEY, ORE, ROCKET } from '../../src/modes/mine/rules';

/**
 * The coordinates below are written for a square of this size and do not follow when the number
 * changes.
 */
const SIZE = 88;

/**
 * Later parts are painted over earlier ones. The key's shaft, for instance, starts at 38 and comes
 * first, so that the round head, which reaches down to 24 + 19 = 43, hides its upper end.
 */
const drawings: Record<string, Drawing> = {
  energy: [
    form('M26 6 H62 V76 L44 84 L26 76 Z', '#f7dc7c', 'M54 6 H62 V76 L54 80 Z', 'M30 10 H35 V70 L30 68 Z'),
    path('M26 14 H62 V20 H26 Z M26 66 H62 V71 H26 Z', { fill: RED }),
    brushed('破', 44, 53, 30, { fill: '#b43a2e' }),
  ],
  key: [
    cord('M44 38 V78', GOLD, 8),
    cord('M46 66 H58 M46 76 H62', GOLD, 7),
    filled(round(44, 24, 19), '#8fd8c4', circle(44, 24, 8, { fill: '#fffdf2' })),
    circle(44, 24, 19, { fill: 'none', stroke: GOLD_DARK, strokeWidth: 3 }),
    glint('M34 18 Q38 11 45 10'),
  ],
  ore: [
    form('M14 56 L26 26 L48 12 L70 30 L76 58 L54 78 L28 76 Z', '#8fdcc6', 'M48 12 L70 30 L76 58 L54 78 L50 46 Z'),
    path('M26 26 L50 46 L28 76 M50 46 L70 30 M50 46 L54 78', { fill: 'none', stroke: '#e9fff8', strokeWidth: 3.4 }),
    glint('M22 50 L31 30 L44 22'),
  ],
  bomb: [
    cord('M52 24 C56 10 66 8 72 14', '#c89a5a', 4),
    path('M72 2 L76 11 L86 10 L79 17 L83 26 L74 21 L66 27 L68 17 L61 11 L70 11 Z', { fill: '#ffcf4a' }),
    filled(round(42, 52, 30), '#4b5a86', circle(52, 62, 30, { fill: '#2b335a', opacity: 0.5 })),
    path('M13 46 Q42 60 71 46 V56 Q42 70 13 56 Z', { fill: GOLD }),
    glint('M22 42 Q27 30 38 28', 5),
  ],
  rocket: [
    cord('M64 40 V84', '#c89a5a', 5),
    form('M24 32 H56 V70 H24 Z', '#e0604a', 'M46 32 H56 V70 H46 Z', 'M28 34 H34 V68 H28 Z'),
    form('M18 34 L40 2 L62 34 Z', GOLD, 'M40 2 L62 34 H46 Z'),
    path('M24 44 H56 V50 H24 Z M24 58 H56 V64 H24 Z', { fill: '#ffe49a' }),
    path('M30 70 L26 84 L36 78 L40 88 L45 78 L54 83 L50 70 Z', { fill: '#ffb43a' }),
    pen('M24 70 H56'),
  ],
};

/**
 * The name in drawings becomes part of the picture's name: energy gives item_mine_energy, which is
 * the icon that the item row in tables.ts asks for. Renaming an entry breaks that link.
 */
export const things: Picture[] = Object.entries(drawings).map(([name, drawing]) =>
  picture(`item_mine_${name}`, SIZE, SIZE, drawing),
);
