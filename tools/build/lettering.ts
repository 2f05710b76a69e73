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
  ].map((pair) => [...pair]),
);
const LACKING = new RegExp(`[${Object.keys(SIMILAR).join('')}]`, 'g');

/** Returns the pictures whose words look different in traditional Chinese, drawn with the traditional words. */
export const inTraditionalLetters = (pictures: readonly Picture[], traditional: (text: string) => string): Picture[] =>
  pictures.flatMap((picture) => {
    const svg = traditional(picture.svg);
    if (svg === picture.svg) return [];
    const drawable = svg.replace(LACKING, (letter) => SIMILAR[letter]);
    return [{ ...picture, svg: drawable.replaceAll(`"${BRUSH}"`, `"${TRADITIONAL_BRUSH}, ${BRUSH}"`) }];
  });
