/** A kind of gem with its colour, its attributes, and those unlocked at higher levels. */
interface Kind {
  type: number;
  name: string;
  says: string;
  color: [light: string, middle: string, dark: string];
  /** The values of a gem of the first level. */
  base: Record<number, number>;
  extra: [attribute: number, value: number][];
  /** For gems that count as two kinds: these kinds. */
  of?: [number, number];
}

export const kinds: Kind[] = [
  {
    type: 1,
    name: '赤焰石',
    says: '炽热如火，主攻击',
    color: ['#ffc3a8', '#e2553c', '#8f2a1c'],
    base: { 2: 9 },
    extra: [
      [105, 40],
      [103, 40],
      [12, 60],
      [106, 40],
    ],
  },
  {
    type: 2,
    name: '碧潮石',
    says: '温润如水，主生命',
    color: ['#bfe6ff', '#3f8fd0', '#1f4f80'],
    base: { 1: 90 },
    extra: [
      [101, 25],
      [155, 40],
      [11, 60],
      [151, 40],
    ],
  },
  {
    type: 3,
    name: '玄岳石',
    says: '沉稳如山，主防御',
    color: ['#ffeab0', '#d9a032', '#8a5a10'],
    base: { 3: 6, 1: 25 },
    extra: [
      [102, 40],
      [153, 40],
      [13, 60],
      [156, 40],
    ],
  },
  {
    type: 4,
    name: '青岚石',
    says: '轻灵如风，主速度',
    color: ['#c8f2d0', '#46a567', '#1f5f3a'],
    base: { 4: 4, 2: 3 },
    extra: [
      [104, 30],
      [152, 40],
      [14, 60],
      [154, 40],
    ],
  },
  {
    type: 5,
    name: '霞光石',
    says: '水火相济，攻击与生命兼得',
    color: ['#ffd9f2', '#b85fb0', '#652c68'],
    base: { 1: 65, 2: 7 },
    extra: [
      [105, 50],
      [101, 30],
      [12, 70],
      [11, 70],
    ],
    of: [1, 2],
  },
  {
    type: 6,
    name: '岱云石',
    says: '山岚相合，防御与速度兼得',
    color: ['#e6f7f4', '#5fb3ad', '#24615f'],
    base: { 3: 5, 4: 3, 1: 15 },
    extra: [
      [102, 50],
      [104, 35],
      [13, 70],
      [14, 70],
    ],
    of: [3, 4],
  },
];

export const LEVELS = 10;
/** From this level on, gems can only be made with recipes, and there are gems of two kinds. */
export const SPECIAL_FROM = 7;
/** The levels at which an additional attribute is unlocked. */
export const EXTRA_AT = [3, 5, 7, 9];

const FIRST = 18_000;
export const gemId = (type: number, level: number): number => FIRST + type * 100 + level;

export const gems = kinds.flatMap((kind) =>
  Array.from({ length: LEVELS }, (_, i) => ({ id: gemId(kind.type, i + 1), level: i + 1, kind })).filter(
    ({ level }) => !kind.of || level >= SPECIAL_FROM,
  ),
);

/** The possible shapes of gems, by level. */
const drawn: Record<number, string[]> = {
  1: ['XX', 'X/X', 'XX/X.'],
  2: ['XXX', 'X/X/X', 'XX/X.', 'XX/.X', 'X./XX', '.X/XX'],
  3: ['XX/XX', 'XXX', 'X/X/X', 'XXX/X..', 'XX/.X/.X', '.X/XX'],
  4: ['XX/XX', 'XXX/.X.', '.X/XX/.X', 'XX./.XX', '.X/XX/X.', 'X../XXX'],
  5: ['XX/XX', 'XXX/.X.', '.XX/XX.', 'XX/X./X.', 'XX/XX/X.', 'XXX/XX.'],
  6: ['XX/XX/X.', 'XXX/.XX', 'X.X/XXX', 'XX/X./XX', 'X../X../XXX', 'XXX/.X./.X.', 'XX/XX'],
  7: ['XX/XX/.X', 'XXX/XX.', '.X./XXX/.X.', 'XX./.XX/..X', 'XXX/X.X', 'XX/XX'],
  8: ['XXX/XXX', 'XX/XX/XX', 'XX/XX/X.', '.X./XXX/.X.'],
  9: ['XXX/XXX', 'XX/XX/XX', '.XX/XXX', 'XX./XXX', 'XX/XX'],
  10: ['XXX/XXX', 'XX/XX/XX', 'XX/XX', 'XXX/XX.', '.X./XXX/.X.'],
};

export const shapes = Object.entries(drawn).flatMap(([level, list]) =>
  list.map((drawing, i) => {
    const shape = drawing.split('/').map((row) => [...row].map((cell) => Number(cell === 'X')));
    return {
      id: Number(level) * 100 + i + 1,
      shape,
      count: shape.flat().filter(Boolean).length,
      level: Number(level),
    };
  }),
);
