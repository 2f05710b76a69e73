import { INK, line, shade, shine, solid } from '../rigs/ink';
import { stroke } from './draw';

export { brushed, circle, group, oval } from './draw';
export { INK };

export const GOLD = '#ecb94e';
export const GOLD_DARK = '#a9741f';
export const JADE = '#5fae98';
export const RED = '#cf5b46';
export const STEEL = '#d5e2e8';
export const WOOD = '#a9713f';
export const PAPER = '#fdf3dc';

/** The drawing of an item in an area of 88 × 88. */
export type Drawing = string[];

/** A shape with its outline, the shadow and the light on it. */
export const form = (d: string, fill: string, shadow = '', light = ''): string =>
  solid(d, fill, (shadow && shade(shadow, 0.18)) + (light && shine(light, 0.45)), 3);

/** Like `form`, with a pattern inside. */
export const filled = (d: string, fill: string, ...inside: string[]): string => solid(d, fill, inside.join(''), 3);

export const pen = (d: string, color = INK, width = 2.6, opacity = 1): string =>
  line(d, color, width, opacity < 1 ? { opacity } : {});

/** A cord or a rod: a line with its outline. */
export const cord = (d: string, color: string, width: number): string =>
  stroke(d, INK, width + 5.5) + stroke(d, color, width);

export const glint = (d: string, width = 3.5): string => stroke(d, '#fff', width, { opacity: 0.75 });

/** A gear wheel with its centre at 0, 0. */
export const cog = (teeth: number, outer: number, inner: number): string =>
  `M${Array.from({ length: teeth * 4 }, (_, i) => {
    const angle = ((i - 0.5) * Math.PI) / (teeth * 2);
    const far = i % 4 < 2 ? outer : inner;
    return `${(far * Math.cos(angle)).toFixed(1)} ${(far * Math.sin(angle)).toFixed(1)}`;
  }).join(' L')} Z`;
