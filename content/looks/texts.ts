import { clothesTexts } from './clothes';
import { suitTexts } from './suits';

const NAME = 91_000_000;

export const texts: Record<number, string> = {
  ...clothesTexts,
  ...suitTexts,
  ...Object.fromEntries(
    Array.from({ length: 12 }, (_, i) => [NAME + 11301 + i, `头像·${'甲乙丙丁戊己庚辛壬癸子丑'[i]}`]),
  ),
  [NAME + 28000]: '初入江湖',
  ...Object.fromEntries(Array.from({ length: 21 }, (_, star) => [NAME + 29000 + star, `${star}`])),
  30020158: '获得了新的外观，现在就换上吗？',
};
