import { attributes, path } from '../art/draw';

export const INK = '#3a332a';
const LINE = 3.6;

let serial = 0;

/** A shape with an ink outline. `inside` is clipped to the shape. Open paths have no line at the open side. */
export function solid(d: string, fill: string, inside = '', line = LINE): string {
  const id = `k${++serial}`;
  const within = inside ? `<clipPath id="${id}">${path(d)}</clipPath><g clip-path="url(#${id})">${inside}</g>` : '';
  const outline = { fill: 'none', stroke: INK, strokeWidth: line, strokeLinejoin: 'round', strokeLinecap: 'round' };
  return `${path(d, { fill })}${within}${path(d, outline)}`;
}

/** A soft shadow on a shape. */
export const shade = (d: string, opacity = 0.13): string => path(d, { fill: '#2a1c3a', opacity });

export const shine = (d: string, opacity = 0.35): string => path(d, { fill: '#ffffff', opacity });

/** A circle or an ellipse as a path, for `solid`. */
export const round = (x: number, y: number, rx: number, ry = rx): string =>
  `M${x - rx} ${y} A${rx} ${ry} 0 1 1 ${x + rx} ${y} A${rx} ${ry} 0 1 1 ${x - rx} ${y} Z`;

export const line = (d: string, color = INK, width = 3, more = {}): string =>
  `<path d="${d}"${attributes({ fill: 'none', stroke: color, strokeWidth: width, strokeLinecap: 'round', strokeLinejoin: 'round', ...more })}/>`;

/** Mixes two colours: 0 is the first, 1 the second. */
export function mix(a: string, b: string, share: number): string {
  const part = (color: string, at: number): number => Number.parseInt(color.slice(at, at + 2), 16);
  const channel = (at: number): string =>
    Math.round(part(a, at) + (part(b, at) - part(a, at)) * share)
      .toString(16)
      .padStart(2, '0');
  return `#${channel(1)}${channel(3)}${channel(5)}`;
}

export const darker = (color: string, share = 0.25): string => mix(color, '#2a2030', share);
export const lighter = (color: string, share = 0.3): string => mix(color, '#ffffff', share);
