import { ArtifactType } from '../../src/growth/artifacts/rules';

export const QUALITIES = [3, 4, 5, 6, 7];

/** The common properties of five artifacts with rising quality: their speciality, appearance and names. */
interface Line {
  type: ArtifactType;
  /** The main attribute. */
  attribute: number;
  shape: string;
  names: string[];
  says: string;
}

const { Main, Second } = ArtifactType;

export const lines: Line[] = [
  {
    type: Main,
    attribute: 105,
    shape: 'sword',
    names: ['青锋飞剑', '断水飞剑', '流光飞剑', '斩岳神剑', '太虚圣剑'],
    says: '剑出如虹，专破要害',
  },
  {
    type: Main,
    attribute: 103,
    shape: 'ring',
    names: ['铜月轮', '飞星轮', '追风轮', '日月神轮', '乾元圣轮'],
    says: '一去一回，连绵不绝',
  },
  {
    type: Main,
    attribute: 101,
    shape: 'lantern',
    names: ['萤火灯', '照夜灯', '琉璃灯', '九幽神灯', '长明圣灯'],
    says: '灯焰所照，灵气来归',
  },
  {
    type: Main,
    attribute: 106,
    shape: 'drum',
    names: ['牛皮鼓', '听雷鼓', '震山鼓', '惊蛰神鼓', '天威圣鼓'],
    says: '鼓声一响，神魂俱震',
  },
  {
    type: Second,
    attribute: 104,
    shape: 'umbrella',
    names: ['油纸伞', '烟雨伞', '云罗伞', '九曜宝伞', '天河圣伞'],
    says: '伞下自成天地，刀剑难近',
  },
  {
    type: Second,
    attribute: 102,
    shape: 'mirror',
    names: ['铜花镜', '秋水镜', '照影镜', '返真神镜', '昊天圣镜'],
    says: '来者何物，皆照还之',
  },
  {
    type: Second,
    attribute: 155,
    shape: 'pearl',
    names: ['青玉珠', '避尘珠', '定风珠', '镇海神珠', '混元圣珠'],
    says: '宝珠护体，要害无忧',
  },
  {
    type: Second,
    attribute: 156,
    shape: 'cauldron',
    names: ['三足小鼎', '安神鼎', '镇魂鼎', '山河神鼎', '万象圣鼎'],
    says: '心如鼎镇，万扰不惊',
  },
];

export interface Kind {
  id: number;
  quality: number;
  type: ArtifactType;
  attribute: number;
  shape: string;
  name: string;
  says: string;
  /** The possible number of stars when it is obtained, with their probabilities. */
  stars?: Record<number, number>;
}

const FIRST = 16_000;

/** 16 QLV: quality, line (from 1 on), variant. */
const usual: Kind[] = QUALITIES.flatMap((quality, i) =>
  lines.map(({ names, ...line }, at) => ({
    ...line,
    id: FIRST + quality * 100 + (at + 1) * 10 + 1,
    quality,
    name: names[i],
  })),
);

/** The best artifacts of the first type. They have a soul from the start. */
const special: Kind[] = lines
  .map((line, at) => ({ line, at }))
  .filter(({ line }) => line.type === Main)
  .map(({ line: { names, ...line }, at }) => ({
    ...line,
    id: FIRST + 700 + (at + 1) * 10 + 2,
    quality: 7,
    name: `通灵·${names[4]}`,
    says: '生而有灵，自带契合的器魂',
    stars: { 3: 60, 4: 30, 5: 10 },
  }));

export const kinds: Kind[] = [...usual, ...special];
export const kindsOf = (test: (kind: Kind) => unknown): Record<number, number> =>
  Object.fromEntries(kinds.filter(test).map(({ id }) => [id, 1]));
