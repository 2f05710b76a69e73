import { ascentFormula, ascentPills } from '../alchemy/formulas';
import { LAST_LEVEL, stageNumber } from '../battle/chapters';
import { Item, words } from '../kit';
import { Guides, pointsTo } from '../tasks/guides';
import { TaskKind } from '../tasks/kinds';
import { wayTo } from '../tasks/places';

/** The stages of the ascent: name, required level and number of lightning bolts. */
const steps: readonly [name: string, level: number, show: number][] = [
  ['炼气初期', 5, 0],
  ['炼气中期', 10, 0],
  ['炼气后期', 15, 3],
  ['筑基初期', 20, 0],
  ['筑基中期', 26, 0],
  ['筑基后期', 32, 4],
  ['金丹初期', 38, 0],
  ['金丹中期', 44, 0],
  ['金丹后期', 50, 5],
  ['元婴初期', 56, 0],
  ['元婴中期', 62, 0],
  ['元婴后期', 68, 6],
  ['化神初期', 74, 0],
  ['化神中期', 80, 0],
  ['化神后期', 86, 8],
  ['渡劫', 92, 9],
  ['飞升', 100, 0],
];

/** The titles that a player receives with a stage, by its position. */
const titles: Record<number, number> = { 1: 10101, 3: 10102, 6: 10103, 9: 10104, 12: 10105 };
/** How players get these titles. */
export const waysToTitles: Record<number, string> = Object.fromEntries(
  Object.entries(titles).map(([step, title]) => [title, `突破至${steps[Number(step)][0]}获得`]),
);

const FIRST_TASK = 20_001;
const TASKS = 3;
const ASCENT = 3;
/** Items that increase the chance of reaching the next stage. */
export const HELPERS = [8001, 8002, ...ascentPills];

const CHAPTERS = 301;
/** From this step on, pets, mounts and artifacts add more power than equipment. */
const GROWN = 3;
/** From this step on, the demands grow more slowly, so that a player with equipment from boxes alone meets them in time. */
const STEADY = 7;
const powerOf = (step: number): number => Math.min(1500 * (step + 1) ** 2, 96_000 + 9000 * (step - STEADY));
const levelOf = (step: number): number => Math.min(3 + 5 * step, 38 + 2 * (step - STEADY), LAST_LEVEL);

const tasksOf = (step: number): [text: string, kind: TaskKind, target: number, way: object][] => {
  const [boxes, power, level] = [20 + 15 * step, powerOf(step), levelOf(step)];
  return [
    [`打开${boxes}个宝箱`, TaskKind.OpenBoxes, boxes, pointsTo(Guides.NextBox)],
    [`战力达到${power}`, TaskKind.Power, power, pointsTo(step < GROWN ? Guides.Power : Guides.Growth)],
    [`闯关：通过${stageNumber(level)}`, TaskKind.PassLevel, level, wayTo(CHAPTERS)],
  ];
};

const below = steps.slice(0, -1);
const taskId = (step: number, i: number): number => FIRST_TASK + step * TASKS + i;

export const taskRows = Object.fromEntries(
  below.flatMap((_, step) =>
    tasksOf(step).map(([says, activeId, taskValue1, way], i) => {
      const id = taskId(step, i);
      const reward = [{ id: Item.BoxKey, count: 10 }];
      return [id, { id, type: ASCENT, textId: words(says), activeId, taskValue1, reward, ...way }];
    }),
  ),
);

export const stageRows = Object.fromEntries(
  steps.map(([name, levelMax, show], step) => {
    const isTop = step === steps.length - 1;
    const row = {
      name: words(name),
      attr: {
        1: Math.round(320 * (step + 1) ** 1.7),
        2: Math.round(36 * (step + 1) ** 1.6),
        3: Math.round(12 * (step + 1) ** 1.6),
        4: 20 + 12 * step,
      },
      rewards: [
        { id: Item.Jade, count: 50 + 20 * step },
        { id: Item.Gold, count: 1000 * (step + 1) },
        { id: Item.BoxKey, count: 30 },
        ...(titles[step] ? [{ id: titles[step], count: 1 }] : []),
      ],
      taskGroup: isTop ? [] : Array.from({ length: TASKS }, (_, i) => taskId(step, i)),
      levelMax,
      successRate: Math.max(2000, 10_000 - 500 * Math.max(0, step - 1)),
      addSuccessRate: 500,
      failDecreaseExp: 20 * (step + 1) ** 2,
      show,
      itemIds: HELPERS,
      alchemyId: ascentFormula,
    };
    return [step + 1, row];
  }),
);
