import { Item } from '../kit';

/** A combination of five gourds. */
export interface Pattern {
  name: string;
  prize: number;
  /** Probability in 1/10000, according to the chance of five random gourds. */
  rate: number;
  /** Coins for each gourd in the player's selected colour. */
  coins: number;
  rewards: readonly (readonly [item: number, count: number])[];
}

export const patterns: readonly Pattern[] = [
  {
    name: '五福同堂',
    prize: 1,
    rate: 16,
    coins: 20,
    rewards: [
      [Item.Jade, 888],
      [Item.Silk, 8],
    ],
  },
  {
    name: '四喜临门',
    prize: 2,
    rate: 320,
    coins: 12,
    rewards: [
      [Item.Jade, 120],
      [Item.Silk, 1],
    ],
  },
  {
    name: '五彩缤纷',
    prize: 2,
    rate: 384,
    coins: 30,
    rewards: [
      [Item.Jade, 60],
      [Item.BoxKey, 15],
    ],
  },
  {
    name: '花好月圆',
    prize: 3,
    rate: 640,
    coins: 8,
    rewards: [
      [Item.Jade, 30],
      [Item.BoxKey, 10],
    ],
  },
  {
    name: '三星高照',
    prize: 4,
    rate: 1920,
    coins: 6,
    rewards: [
      [Item.BoxKey, 8],
      [Item.Haste, 2],
    ],
  },
  {
    name: '好事成双',
    prize: 5,
    rate: 2880,
    coins: 5,
    rewards: [
      [Item.BoxKey, 5],
      [Item.Gold, 600],
    ],
  },
  {
    name: '一团和气',
    prize: 5,
    rate: 3840,
    coins: 4,
    rewards: [
      [Item.BoxKey, 3],
      [Item.Gold, 400],
    ],
  },
];

/** Shown while there is only one gourd. */
export const FIRST_WORDS = '福禄临门';

/** For each prize: the colours of the cloth, the letters and the row background. */
export const tones: Record<number, readonly [cloth: string, letters: string, ground: string]> = {
  1: ['#f0b53e', '#b93a26', '#f8cfc0'],
  2: ['#ee9a4c', '#9b4601', '#fbe0bf'],
  3: ['#c3a2e0', '#6d3272', '#eadcf5'],
  4: ['#9cc4e2', '#325b73', '#d9eaf6'],
  5: ['#a5d0a0', '#3f6017', '#e0efd8'],
};
