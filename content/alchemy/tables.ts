/*
 * Turns the formulas, pills and herbs of formulas.ts into the tables for alchemy: items, their
 * use, formulas, levels and the entry of the system. Small functions each make one row, and tables
 * collects the rows by id together with those of the events and the help. A pill follows one of
 * two paths: with a param it is an ascent pill, which is chosen elsewhere and has no use row;
 * without one it gets both a use type and a use row.
 */
import { PillKind } from '../../src/growth/alchemy/rules';
import { UseKind } from '../../src/shop/items/rows';
import { LimitType } from '../../src/shop/shop/rows';
import { byId, numbered, System, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { EMBER, eventTables, TO_EMBERS } from './events';
import {
  BASKET,
  consumesOf,
  type Formula,
  formulaList,
  groupNames,
  herbThings,
  type Pill,
  pills,
  STAGES,
  turns,
} from './formulas';
import { help } from './help';
import { OPENS } from './offers';

/**
 * Offsets for the keys in texts.ts: formula 120_141 has its name at 91_120_141 and its description
 * at 92_120_141.
 */
export const [NAME, TEXT] = [91_000_000, 92_000_000];
export const HELP = 95_085_300;
/** Item for alchemy experience, and its item type. */
const [EXPERIENCE, LESSON] = [41, 41];
/**
 * The item type that all pills share; subType tells their kinds apart.
 */
const PILL = 8;
/** Pills of these kinds share a limit with older items of the same effect. */
const shared: Partial<Record<PillKind, number>> = { [PillKind.Experience]: 4_000_101, [PillKind.Energy]: 4_000_103 };

/** Three levels for each grade of formulas, and three more at the end. */
const LEVELS = 15;
/**
 * Four grades of three levels make 12, so levels 13 to 15 remain in the last grade.
 */
const IN_A_GRADE = 3;

/** The chances of the better qualities at a level, in 1/10000. Each quality reaches its maximum before the next one starts. */
const ratesOf = (level: number): Record<number, number> => {
  // Counts the levels above from, no fewer than 0 and no more than most, and multiplies them by
  // unit. Inside this function the name hides the list of steps below.
  const steps = (from: number, unit: number, most: number) => Math.max(0, Math.min(most, level - from)) * unit;
  // At level 8, quality 4 has reached its maximum of 5 * 200 = 1000, quality 6 has 3 * 100 = 300
  // and quality 7 still has 0.
  const rates = { 4: steps(0, 200, 5), 6: steps(5, 100, 5), 7: steps(10, 100, 5) };
  // Qualities without a bonus are left out, so level 1 yields just { 4: 200 }.
  return Object.fromEntries(Object.entries(rates).filter(([, rate]) => rate));
};

/**
 * Five ranks of three steps name exactly the 15 levels. More levels need more names here and in
 * texts.ts, or the name would contain undefined.
 */
const ranks = ['丹徒', '丹士', '丹师', '丹王', '丹圣'];
const steps = ['初窥', '小成', '大成'];

/**
 * Level 8, for example, has grade 3, the name 丹师·小成, 100 * 64 = 6400 exp, minimum stage 10 and 500
 * * (8 - 6) = 1000 added to the chance of success.
 */
const levelRow = (level: number) => {
  // Without the limit, level 13 would get grade 5, which has no stage. Because the grade stays at
  // 4, addSucceed keeps growing there, up to 500 * (15 - 9) = 3000, while in earlier grades it
  // falls back to 500 at each new grade.
  const grade = Math.min(STAGES.length, Math.ceil(level / IN_A_GRADE));
  return {
    id: level,
    name: words(`${ranks[Math.floor((level - 1) / steps.length)]}·${steps[(level - 1) % steps.length]}`),
    stageName: words(`${grade}阶丹方`),
    exp: 100 * level ** 2,
    minStage: STAGES[grade - 1],
    addSucceed: 500 * (level - IN_A_GRADE * (grade - 1)),
    stageIds: STAGES.slice(0, grade),
    qualityRates: ratesOf(level),
    stage: grade,
  };
};

/**
 * The id also serves as shopId, since offers.ts sells each formula under its own id. Pills are
 * matched by comparing formula objects, so they must come from the same formulaList; a copy would
 * match none.
 */
const formulaRow = (formula: Formula, i: number) => ({
  id: formula.id,
  type: formula.group,
  shopId: formula.id,
  stageId: STAGES[formula.grade - 1],
  consumes: consumesOf(formula).map(([id, count]) => ({ id, count })),
  qualityWeights: Object.fromEntries(
    pills
      .filter((pill) => pill.formula === formula)
      .map(({ id, quality }, _, all) => {
        // An elixir has one pill, which takes the full 10_000. Its quality also occurs in turns,
        // where quality 4 would give it a weight of just 1700.
        const weight = all.length > 1 ? turns.find(([of]) => of === quality)![2] : 10_000;
        return [quality, { id, weight }];
      }),
  ),
  succeed: formula.succeed,
  priority: i,
  exp: 10 * formula.grade,
});

/** Explains the effect of pills that can be taken directly. Ascent pills are selected in another window. */
const sayOf = ({ says, formula }: Pill): string =>
  formula.kind === PillKind.Rate ? `${says}，突破境界的成功率随之提高` : says;

/** Way to the small alchemy window. */
const BREWING = 202;
/**
 * The way that herbs list as their source. It leads to the bag, with the basket as its value.
 */
const [BY_BASKETS, BAG] = [50_801, 5];
/** The farm grows the most common herb. */
const IN_FARM = 201;

/**
 * The icon comes from the formula, so all qualities of a pill share one picture. The choice by
 * param has to agree with AssetsUseConfig below, which skips the same pills.
 */
const pillRow = (pill: Pill) => {
  const { id, quality, formula, param, called } = pill;
  return {
    id,
    name: words(called),
    desc: words(sayOf(pill)),
    icon: `pill_${formula.id}`,
    quality,
    type: PILL,
    subType: formula.kind,
    ifShow: 1,
    ...(param ? { param, itemWay: [BREWING] } : { useType: UseKind.Pill, itemWay: [] }),
  };
};

/**
 * Elixirs give no items, so their rewards are empty and they carry attributes with a limit
 * instead. For 聚灵丹 of quality 7 the reward is 300 * 4 = 1200 experience.
 */
const pillUse = ({ gives = {}, formula: { kind, attrs, limit } }: Pill) => ({
  type: UseKind.Pill,
  rewards: Object.entries(gives).map(([id, count]) => ({ id: Number(id), count })),
  ...(attrs && { attrs, limit, limitType: LimitType.Once }),
  ...(shared[kind] && { countsAs: shared[kind] }),
});

/**
 * ItemWayConfig repeats the rows of the events, as its key replaces the one spread above. In the
 * basket, weights belong to rewards by position: the herbs come in counts of 8, 6, 4 and 2 with
 * weights 45, 20, 10 and 5, and the last item has 20, which makes 100. A new herb needs a weight
 * in the same place.
 */
export const tables = {
  ...eventTables,
  ItemWayConfig: {
    ...eventTables.ItemWayConfig,
    [BREWING]: { name: words('炼丹'), systemId: System.Alchemy, sceneId: BREWING },
    [BY_BASKETS]: { name: words('打开采药篓'), systemId: System.Bag, sceneId: BAG, value: BASKET },
  },
  AssetsConfig: byId([
    ...pills.map(pillRow),
    ...formulaList.map(({ id, kind, grade, called, says }) => ({
      id,
      name: words(`${called}方`),
      desc: words(says),
      icon: `formula_${id}`,
      quality: [3, 4, 6, 7][grade - 1],
      type: 1,
      subType: kind === PillKind.Elixir ? 3 : 0,
      ifShow: 0,
    })),
    ...herbThings.map(({ id, icon, quality, called, says }) => ({
      id,
      name: words(called),
      desc: words(says),
      icon,
      quality,
      type: 1,
      ifShow: 1,
      itemWay: id === herbThings[0].id ? [BY_BASKETS, IN_FARM] : [BY_BASKETS],
    })),
    {
      id: BASKET,
      name: words('采药篓'),
      desc: words('山中采来的药材，打开后随机得到一种'),
      icon: 'item_alchemy_basket',
      quality: 4,
      type: 1,
      ifShow: 1,
      useType: UseKind.DropBox,
    },
    {
      id: EMBER,
      name: words('丹火余烬'),
      desc: words('炉底未熄的一点火，可以打开丹心宝匣'),
      icon: 'item_alchemy_ember',
      quality: 5,
      type: 1,
      ifShow: 1,
      itemWay: [TO_EMBERS],
    },
    {
      id: EXPERIENCE,
      name: words('丹道经验'),
      desc: words('守着丹炉的每一刻都是修行'),
      icon: 'item_alchemy_lesson',
      quality: 4,
      type: LESSON,
      ifShow: 0,
    },
  ]),
  AssetsUseConfig: {
    ...Object.fromEntries(pills.flatMap((pill) => (pill.param ? [] : [[pill.id, pillUse(pill)]]))),
    [BASKET]: {
      type: UseKind.DropBox,
      rewards: [...herbThings.map(({ id }, i) => ({ id, count: 8 - 2 * i })), { id: 5062, count: 6 }],
      weights: [45, 20, 10, 5, 20],
      conditions: fromLevel(OPENS),
    },
  },
  AlchemyBaseConfig: { typeName: numbered(Object.values(groupNames).map(words)) },
  AlchemyRoleConfig: byId(Array.from({ length: LEVELS }, (_, i) => levelRow(i + 1))),
  AlchemyFormulaConfig: byId(formulaList.map(formulaRow)),
  ...help,
  SystemConfig: {
    304: {
      id: 304,
      name: words('炼丹'),
      does: words('用药材炼丹，服下后属性更高。'),
      icon: 'entry_alchemy_png',
      conditions: fromLevel(OPENS),
      ...inCalendar(23, 'palace', BASKET, 5),
    },
  },
};
