import type { Outfit } from './looks';

const channels = (color: string): number[] => [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
const DEGREE = Math.PI / 180;

/** Rotates the hue of a colour, with the same lightness and saturation. */
function turned(color: string, degrees: number): string {
  const [r, g, b] = channels(color);
  const [cos, sin] = [Math.cos(degrees * DEGREE), Math.sin(degrees * DEGREE)];
  const part = (own: number, next: number, last: number) =>
    own * (0.333 + 0.667 * cos) +
    next * (0.333 - 0.333 * cos - 0.577 * sin) +
    last * (0.333 - 0.333 * cos + 0.577 * sin);
  return `#${[part(r, g, b), part(g, b, r), part(b, r, g)]
    .map((value) =>
      Math.round(Math.max(0, Math.min(255, value)))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
}

/** Changes the colour of the clothes, but not of hair and face. */
export const dyed = (outfit: Outfit, degrees: number): Outfit => ({
  ...outfit,
  robe: turned(outfit.robe, degrees),
  trim: turned(outfit.trim, degrees / 3),
  sash: turned(outfit.sash, degrees),
  weapon: { ...outfit.weapon, hilt: turned(outfit.weapon.hilt, degrees) },
});
