import { round, shade, shine } from '../rigs/ink';
import { type Picture, picture } from './draw';
import { brushed, cord, type Drawing, filled, form, GOLD, PAPER, RED, STEEL } from './forms';

const roof = (x: number): string =>
  form(`M${x - 20} 29 C${x - 9} 27 ${x - 3} 17 ${x} 5 C${x + 3} 17 ${x + 9} 27 ${x + 20} 29 Z`, GOLD);

/**
 * Tokens of the guild and of three arenas. Players see them beside each other and beside the token that replaces money, so each has its own
 * shape, colour and character.
 */
const drawings: Record<string, Drawing> = {
  item_guild_token: [
    cord('M44 5 V14 M36 70 V78 M44 70 V82 M52 70 V78', RED, 3),
    form(round(44, 41, 31), GOLD, 'M44 4 H90 V84 H44 C70 70 70 18 44 4 Z'),
    filled(round(44, 41, 24), '#c9503f', shine('M16 14 H44 L36 70 H16 Z', 0.16)),
    brushed('心', 44, 55, 37, { fill: '#fff3d2' }),
  ],
  /** Pointed like a blade. */
  item_sword_token: [
    filled('M16 5 H72 V50 L44 84 L16 50 Z', STEEL, shade('M44 0 H80 V90 H44 Z', 0.2)),
    filled('M24 13 H64 V47 L44 71 L24 47 Z', '#3d4f75', shine('M20 10 H44 V76 Z', 0.14)),
    brushed('剑', 44, 49, 32, { fill: '#ffffff' }),
  ],
  item_ladder_token: [
    filled(
      'M22 76 C6 76 2 58 14 52 C6 38 18 26 30 30 C32 10 60 8 64 28 C78 26 86 40 76 52 C88 60 82 76 66 76 Z',
      '#8fd0ee',
      shade('M0 66 H90 V80 H0 Z M70 20 H90 V80 H66 C76 60 76 40 70 20 Z', 0.12),
    ),
    brushed('登', 44, 64, 38, { fill: '#1f4f78' }),
  ],
  item_tower_token: [
    filled('M13 24 H33 V38 H55 V24 H75 V82 H13 Z', '#8a66b0', shade('M60 0 H90 V90 H60 Z', 0.16)),
    roof(23),
    roof(65),
    brushed('塔', 44, 74, 38, { fill: PAPER }),
  ],
};

export const tokens: Picture[] = Object.entries(drawings).map(([name, content]) => picture(name, 88, 88, content));
