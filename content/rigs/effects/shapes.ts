/*
 * Returns SVG markup as strings, mostly drawn around the origin, for the effects to place and
 * scale. The functions depend only on their arguments, apart from `halo`, which also advances a
 * counter.
 */
import { BRUSH, circle, path } from '../../art/draw';
import { INK, line, solid } from '../ink';

/**
 * Gradient ids must be unique within a page, or a later light would take the colours of an earlier
 * one. So `halo` returns different markup on every call.
 */
let serial = 0;

/** A light that fades out towards its edge. */
export function halo(color: string, radius: number, x = 0, y = 0): string {
  const id = `h${++serial}`;
  return `<radialGradient id="${id}"><stop offset="0" stop-color="#fffdf2"/><stop offset=".35" stop-color="${color}" stop-opacity=".9"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></radialGradient>${circle(x, y, radius, { fill: `url(#${id})` })}`;
}

export const ring = (color: string, radius: number, width: number): string =>
  circle(0, 0, radius, { fill: 'none', stroke: color, strokeWidth: width });

/** A twinkling star of four points. */
export const star = (color: string, size = 16): string =>
  path(
    `M0 ${-size} Q${size / 7} ${-size / 7} ${size} 0 Q${size / 7} ${size / 7} 0 ${size} Q${-size / 7} ${size / 7} ${-size} 0 Q${-size / 7} ${-size / 7} 0 ${-size} Z`,
    { fill: color },
  );

export const rays = (color: string, count: number, from: number, to: number, wide = 9): string =>
  Array.from({ length: count }, (_, i) => {
    // Every second ray is shorter, 230 against 179.4. The count should be even, or two long rays
    // meet at the top.
    const length = i % 2 ? to * 0.78 : to;
    return `<path d="M0 ${-from} L${-wide} ${-length * 0.82} L0 ${-length} L${wide} ${-length * 0.82} Z" transform="rotate(${(i * 360) / count})" fill="${color}"/>`;
  }).join('');

export const petal = (color: string): string =>
  path('M0 -14 C10 -10 12 4 0 15 C-12 4 -10 -10 0 -14 Z', { fill: color }) + line('M0 -8 V8', '#ffffff99', 2);

/** A ball of smoke, softer at the bottom. */
export const puff = (color: string, shade: string): string =>
  solid(
    'M-34 14 C-52 10 -50 -14 -32 -16 C-30 -36 -4 -42 6 -28 C22 -38 42 -24 36 -8 C52 -4 50 20 32 20 C24 34 0 34 -8 24 C-18 32 -32 26 -34 14 Z',
    color,
    path('M-60 8 Q0 20 60 4 V50 H-60 Z', { fill: shade, opacity: 0.5 }),
    2.8,
  );

export const five = (color: string, size: number): string => {
  const points = Array.from({ length: 10 }, (_, i) => {
    // Starts at -90 degrees so that the first point is at the top. Size 20 gives `0.0 -20.0`, then
    // the inner corner `5.6 -7.8`.
    const angle = (i / 10) * Math.PI * 2 - Math.PI / 2;
    const far = i % 2 ? size * 0.48 : size;
    return `${(Math.cos(angle) * far).toFixed(1)} ${(Math.sin(angle) * far).toFixed(1)}`;
  });
  return solid(`M${points.join(' L')} Z`, color, '', 3);
};

/** Large brush lettering with a dark outline. */
export function words(text: string, color: string, size: number, y = 0): string {
  const common = `x="0" y="${y}" text-anchor="middle" font-family="${BRUSH}" font-size="${size * 1.12}"`;
  // Widest stroke first, so each copy leaves a rim of the one below. Half a stroke lies outside
  // the letter: at size 100 that is 8 dark, 3.5 of it covered by cream.
  return (
    `<text ${common} fill="${INK}" stroke="${INK}" stroke-width="${size * 0.16}" stroke-linejoin="round">${text}</text>` +
    `<text ${common} fill="#fffaf0" stroke="#fffaf0" stroke-width="${size * 0.07}" stroke-linejoin="round">${text}</text>` +
    `<text ${common} fill="${color}">${text}</text>`
  );
}
