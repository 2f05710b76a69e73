import { type ColorName, hex, palette } from '../theme/palette';

/** A picture: its resource name, size and content. */
export interface Picture {
  name: string;
  width: number;
  height: number;
  /** For nine-slice pictures: the part that stretches. */
  scale9grid?: readonly [x: number, y: number, width: number, height: number];
  /** Saved as a separate file, because the host of the game draws it. */
  isFile?: true;
  svg: string;
}

export const c = (name: ColorName): string => hex(palette[name]);

let serial = 0;

/** A vertical gradient. Returns its definition and the paint that uses it. */
export function fade(...stops: string[]): { def: string; paint: string } {
  const id = `g${++serial}`;
  const marks = stops.map((color, i) => `<stop offset="${i / (stops.length - 1)}" stop-color="${color}"/>`).join('');
  return {
    def: `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">${marks}</linearGradient>`,
    paint: `url(#${id})`,
  };
}

/** A vertical gradient of one colour with the given opacities from top to bottom. */
export function veil(color: string, ...density: number[]): { def: string; paint: string } {
  const id = `v${++serial}`;
  const marks = density
    .map((d, i) => `<stop offset="${i / (density.length - 1)}" stop-color="${color}" stop-opacity="${d}"/>`)
    .join('');
  return {
    def: `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">${marks}</linearGradient>`,
    paint: `url(#${id})`,
  };
}

/** A radial gradient that fades out towards the edge. */
export function glow(inner: string, outer: string, opacity = 0): { def: string; paint: string } {
  const id = `r${++serial}`;
  return {
    def: `<radialGradient id="${id}"><stop offset="0" stop-color="${inner}"/><stop offset="1" stop-color="${outer}" stop-opacity="${opacity}"/></radialGradient>`,
    paint: `url(#${id})`,
  };
}

type Attributes = Record<string, string | number | undefined>;

export const attributes = (values: Attributes): string =>
  Object.entries(values)
    .filter(([, value]) => value !== undefined)
    .map(([key, value]) => ` ${key.replace(/[A-Z]/g, (l) => `-${l.toLowerCase()}`)}="${value}"`)
    .join('');

export const box = (x: number, y: number, width: number, height: number, rx: number, more: Attributes = {}): string =>
  `<rect${attributes({ x, y, width, height, rx, ...more })}/>`;

export const path = (d: string, more: Attributes = {}): string => `<path d="${d}"${attributes(more)}/>`;

export const circle = (cx: number, cy: number, r: number, more: Attributes = {}): string =>
  `<circle${attributes({ cx, cy, r, ...more })}/>`;

export const oval = (cx: number, cy: number, rx: number, ry: number, more: Attributes = {}): string =>
  `<ellipse${attributes({ cx, cy, rx, ry, ...more })}/>`;

/** A line with round ends. */
export const stroke = (d: string, color: string, width: number, more: Attributes = {}): string =>
  path(d, {
    fill: 'none',
    stroke: color,
    strokeWidth: width,
    strokeLinecap: 'round',
    strokeLinejoin: 'round',
    ...more,
  });

export const group = (transform: string, ...content: string[]): string =>
  `<g transform="${transform}">${content.join('')}</g>`;

export const picture = (
  name: string,
  width: number,
  height: number,
  content: string | string[],
  scale9grid?: Picture['scale9grid'],
): Picture => {
  const inner = Array.isArray(content) ? content.join('') : content;
  return {
    name,
    width,
    height,
    scale9grid,
    svg: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${inner}</svg>`,
  };
};

/** The font for brush lettering, and the one for traditional characters. */
export const BRUSH = 'Brush';
export const TRADITIONAL_BRUSH = 'TraditionalBrush';

/** Text in brush lettering. `y` is the baseline. */
export const brushed = (text: string, x: number, y: number, size: number, more: Attributes = {}): string =>
  `<text${attributes({ x, y, fontSize: size, fontFamily: BRUSH, textAnchor: 'middle', ...more })}>${text}</text>`;

/** Width and strokes of plain characters with a height of 20 px. */
const PLAIN: Record<string, [width: number, strokes: string]> = {
  1: [8, 'M1 5 L6 1 V20'],
  2: [13, 'M1.5 6 A5 5 0 0 1 11 7 C11 11 4 15 1.5 19.5 H11.5'],
  3: [13, 'M1.5 4.5 A5 4.5 0 1 1 6 10 A5 5 0 1 1 1 16'],
  '+': [14, 'M1 12 H13 M7 6 V18'],
  '×': [13, 'M2 7 L11 16 M11 7 L2 16'],
};
const GAP = 4;

/** A plain number, which is easier to read than brush lettering. It is drawn without a font, because the machine may have none. `y` is the baseline. */
export function plainNumber(text: string, x: number, y: number, height: number, color: string): string {
  let width = -GAP;
  const characters = [...text].map((character) => {
    const [own, strokes] = PLAIN[character];
    width += GAP + own;
    return group(`translate(${width - own} 0)`, stroke(strokes, color, 4));
  });
  const scale = height / 20;
  return group(`translate(${x - (scale * width) / 2} ${y - height}) scale(${scale})`, ...characters);
}
