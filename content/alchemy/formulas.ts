import { PillKind } from '../../src/growth/alchemy/rules';
import { Item, type Items } from '../kit';

/** The stages of the ascent that unlock each grade of formulas. */
export const STAGES = [4, 7, 10, 13];
/** Groups of formulas, in the order in which they are unlocked. */
export enum Group {
  Experience = 1,
  Energy = 2,
  Elixirs = 3,
  Ascent = 4,
}
export const groupNames: Record<Group, string> = {
  [Group.Experience]: '修为丹方',
  [Group.Energy]: '清神丹方',
  [Group.Elixirs]: '淬体丹方',
  [Group.Ascent]: '破境丹方',
};

/** The qualities of pills: name, probability in 1/10000 and strength. */
export const turns: readonly [quality: number, word: string, weight: number, strength: number][] = [
  [2, '一转', 4500, 0.5],
  [3, '三转', 3000, 0.75],
  [4, '五转', 1700, 1],
  [6, '七转', 600, 2],
  [7, '九转', 200, 4],
];

const [HERB, MOSS, FRUIT, LOTUS] = [5081, 5082, 5083, 5084];
export const BASKET = 5080;
/** The ingredient of each grade. */
const herbs = [HERB, MOSS, FRUIT, LOTUS];

export interface Formula {
  id: number;
  group: Group;
  /** The name of the pills without their quality. */
  called: string;
  says: string;
  /** Starts at 1. */
  grade: number;
  kind: PillKind;
  /** In jade. The first formula is included with the cauldron. */
  price: number;
  /** Chance of success in 1/10000. */
  succeed: number;
  /** The colour of the pill. */
  color: string;
  /** The effect of a pill of medium quality: the amount that it gives, or its addition to a chance. */
  amount?: number;
  /** Only for elixirs: the attributes that each one adds permanently, and the maximum number that can be taken. */
  attrs?: Record<number, number>;
  limit?: number;
}

const experience: Formula[] = (
  [
    ['聚灵丹', '凝一缕天地灵气，服下后修为渐长', 300, 0, 8000, '#8ec9a4'],
    ['凝真丹', '灵气凝成真元，温润绵长', 1000, 300, 7000, '#78b6d8'],
    ['纯阳丹', '采正午之火炼就，入口如含暖阳', 2000, 600, 6000, '#efa552'],
    ['太清丹', '丹成之时，炉上有云气三匝', 3600, 1000, 5500, '#b79ae0'],
  ] as const
).map(([called, says, amount, price, succeed, color], i) => ({
  id: 120_141 + i,
  group: Group.Experience,
  called,
  says,
  grade: i + 1,
  kind: PillKind.Experience,
  price,
  succeed,
  color,
  amount,
}));

const elixirs: Formula[] = (
  [
    ['赤血丹', '以赤色草汁入药，服后气血充盈', 1, { 1: 300 }, 20, 200, '#d9604c'],
    ['铁骨丹', '丹色如铁，能壮筋骨', 1, { 3: 24 }, 20, 200, '#8f99a8'],
    ['锐金丹', '丹中藏一线金芒，可添锋锐', 2, { 2: 60 }, 20, 400, '#e6c14c'],
    ['玄龟丹', '取玄龟负山之意，稳如磐石', 2, { 1: 500, 3: 30 }, 20, 400, '#4f8f86'],
    ['龙虎丹', '龙虎交汇，一丹两味', 3, { 1: 800, 2: 80 }, 20, 800, '#c96aa8'],
    ['金身丹', '久服者肌肤隐现金光', 4, { 1: 1200, 2: 120, 3: 60 }, 20, 1500, '#f0b43c'],
  ] as const
).map(([called, says, grade, attrs, limit, price, color], i) => ({
  id: 120_341 + i,
  group: Group.Elixirs,
  called,
  says,
  grade,
  kind: PillKind.Elixir,
  price,
  succeed: 6500 - 500 * grade,
  color,
  attrs,
  limit,
}));

export const formulaList: Formula[] = [
  ...experience,
  {
    id: 120_241,
    group: Group.Energy,
    called: '清神丹',
    says: '清凉入喉，精神一振，又能去武道大会走一遭',
    grade: 1,
    kind: PillKind.Energy,
    price: 200,
    succeed: 7500,
    color: '#7fd0cf',
    amount: 1,
  },
  ...elixirs,
  {
    id: 120_441,
    group: Group.Ascent,
    called: '叩关丹',
    says: '叩境界之门时含一枚，心神不乱',
    grade: 1,
    kind: PillKind.Rate,
    price: 300,
    succeed: 6500,
    color: '#e58a5a',
    amount: 800,
  },
];

/** The id of a pill. Its hundreds digit is the grade, as for all pills. */
export const pillId = (formula: Formula, quality: number): number =>
  4_000_000 + 10_000 * (formulaList.indexOf(formula) + 1) + 100 * formula.grade + quality;

/** The number of tickets from an energy pill, by quality. */
const TICKETS: Record<number, number> = { 2: 1, 3: 1, 4: 2, 6: 3, 7: 5 };

export interface Pill {
  id: number;
  quality: number;
  called: string;
  says: string;
  formula: Formula;
  gives?: Items;
  /** The addition to a chance, in 1/10000. */
  param?: number;
}

/** The single quality of each elixir. */
const ELIXIR_QUALITY = [4, 4, 6, 6, 7, 7];

function pillsOf(formula: Formula): Pill[] {
  const { called, says, amount = 0, kind } = formula;
  if (kind === PillKind.Elixir) {
    const quality = ELIXIR_QUALITY[elixirs.indexOf(formula)];
    return [{ id: pillId(formula, quality), quality, called, says, formula }];
  }
  return turns.map(([quality, word, , strength]) => ({
    id: pillId(formula, quality),
    quality,
    called: word + called,
    says,
    formula,
    ...(kind === PillKind.Experience && { gives: { [Item.Experience]: Math.round(amount * strength) } }),
    ...(kind === PillKind.Energy && { gives: { [Item.ArenaTicket]: TICKETS[quality] } }),
    ...(kind === PillKind.Rate && { param: Math.round((amount * (0.5 + strength)) / 100) * 100 }),
  }));
}

export const pills: Pill[] = formulaList.flatMap(pillsOf);

/** The ingredients for one attempt. */
export const consumesOf = ({ grade, kind }: Formula): [item: number, count: number][] => [
  [herbs[grade - 1], kind === PillKind.Experience || kind === PillKind.Energy ? 2 : 4],
  ...(kind === PillKind.Experience ? [] : ([[Item.Cinnabar, 2]] as [number, number][])),
];

export const herbThings = [
  { id: HERB, called: '青岚草', says: '生在晨雾里的灵草，各色丹方都用得上它', icon: 'item_alchemy_grass', quality: 2 },
  {
    id: MOSS,
    called: '紫云参',
    says: '根须如云，年份越老药性越醇，用于炼制二阶丹药',
    icon: 'item_alchemy_root',
    quality: 3,
  },
  {
    id: FRUIT,
    called: '赤霞果',
    says: '日落时分才肯成熟的果子，用于炼制三阶丹药',
    icon: 'item_alchemy_fruit',
    quality: 4,
  },
  { id: LOTUS, called: '玄霜莲', says: '开在千年寒潭上，用于炼制四阶丹药', icon: 'item_alchemy_lotus', quality: 6 },
];

/** Pills that increase the chance of reaching the next stage. */
export const ascentPills = pills.filter(({ param }) => param).map(({ id }) => id);
export const ascentFormula = formulaList.find(({ kind }) => kind === PillKind.Rate)!.id;
