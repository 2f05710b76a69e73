import { BRUSH, type Picture, TRADITIONAL_BRUSH } from '../../content/art/draw';

/** Characters that the traditional brush font lacks, and similar ones that either brush font has. */
const SIMILAR: Record<string, string> = Object.fromEntries(
  [
    '銳鋭',
    '絕絶',
    '脫脱',
    '說説',
    '歲歳',
    '鄉郷',
    '啟啓',
    '巔巓',
    '叄參',
    '熒荧',
    '擋挡',
    '鯽鲫',
    '鱖鳜',
    '鱘鲟',
    '櫥橱',
    '擊撃',
    '糰團',
    '罈壇',
    '虛虚',
    '緣縁',
    '溫温',
    '厲厉',
    '繡繍',
    '錄録',
    '閒閑',
  ].map((pair) => [...pair]),
);
const LACKING = new RegExp(`[${Object.keys(SIMILAR).join('')}]`, 'g');

/** Returns a drawing of traditional words with the brush font that has their characters. */
export const withTraditionalBrush = (svg: string): string =>
  svg.replace(LACKING, (letter) => SIMILAR[letter]).replaceAll(`"${BRUSH}"`, `"${TRADITIONAL_BRUSH}, ${BRUSH}"`);

/** Returns a drawing with traditional words, or undefined if its words look the same. */
export function inTraditionalLetters(svg: string, traditional: (text: string) => string): string | undefined {
  const changed = traditional(svg);
  return changed === svg ? undefined : withTraditionalBrush(changed);
}

/** Returns the pictures whose words look different in traditional Chinese, drawn with the traditional words. */
export const lettered = (pictures: readonly Picture[], traditional: (text: string) => string): Picture[] =>
  pictures.flatMap((picture) => {
    const svg = inTraditionalLetters(picture.svg, traditional);
    return svg ? [{ ...picture, svg }] : [];
  });
