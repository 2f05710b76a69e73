/*
 * Holds the homeland's guided tours and its chain of tasks, both as rows for the config tables. A
 * task names a tour by its id, and the same id is the key of that tour's steps in GuideConfig, so
 * the two tables must agree. Several tasks share one tour.
 */
import type { GuideRow } from '../../src/shop/guide/rows';
import { byId, Item, stack, TaskKind, words } from '../kit';
import { COIN, DRAW, STONE, WOOD } from './growth';

const [FIRST, HOMELAND, POINT] = [140_001, 14, 1];
const [MAP, LEVEL, LIST, WORKSHOPS, DETAILS] = [205, 2051, 2052, 20_522, 2053];

/**
 * The values are written out because they end up as ids in both exported tables.
 */
enum Tours {
  Place = 14_001,
  Raise = 14_002,
  Grow = 14_003,
}

/**
 * Without a third entry the step shows no text of its own: its langId becomes 0.
 */
type Step = [panel: number, pos: number, says?: string];

/**
 * The Record type makes the compiler ask for steps as soon as a tour is added to the enum.
 */
const tours: Record<Tours, Step[]> = {
  [Tours.Place]: [
    [MAP, 3, '欢迎来到你的家园！点这里，动手布置吧。'],
    [MAP, 31, '仓库里还有没摆出来的建筑。'],
    [MAP, 32, '选一座，放到岛上。'],
    [MAP, 33, '绿色的地面都可以摆放，看好位置就确认。'],
    [MAP, 34, '最后别忘了保存布局。'],
  ],
  [Tours.Raise]: [
    [MAP, 2, '作坊等级越高，材料产得越多。'],
    [LIST, 3],
    [WORKSHOPS, 4, '先从伐木坊开始。'],
    [DETAILS, 3, '点这里，让工匠们动工！'],
  ],
  [Tours.Grow]: [
    [MAP, 1, '提升家园需要繁荣度和作坊等级，点这里查看。'],
    [LEVEL, 1, '条件都达成后，点这里提升家园。'],
  ],
};

/**
 * Steps are keyed from 1, not 0. In the Raise tour, key 2 is panel 2052, pos 3, with langId 0.
 */
export const GuideConfig: Record<number, Record<number, GuideRow>> = Object.fromEntries(
  Object.entries(tours).map(([id, steps]) => [
    id,
    Object.fromEntries(
      steps.map(([panel, pos, says], i) => [
        i + 1,
        { panel, pos, force: 0, interrupt: 0, langId: says ? words(says) : 0 },
      ]),
    ),
  ]),
);

const { PlaceBuildings, RaiseBuildings, HomeLevel } = TaskKind;
/** A task's gift helps with the next one: draws bring the decorations for the next home level. */
const lines: [text: string, kind: TaskKind, target: number, reward: number, count: number, tour?: Tours][] = [
  ['在家园里摆放1座建筑', PlaceBuildings, 1, COIN, 60, Tours.Place],
  ['升级1次建筑', RaiseBuildings, 1, DRAW, 3, Tours.Raise],
  ['家园达到2级', HomeLevel, 2, WOOD, 200, Tours.Grow],
  ['再摆放2座建筑', PlaceBuildings, 2, STONE, 200, Tours.Place],
  ['升级5次建筑', RaiseBuildings, 5, DRAW, 5, Tours.Raise],
  ['家园达到3级', HomeLevel, 3, COIN, 120, Tours.Grow],
  ['升级10次建筑', RaiseBuildings, 10, COIN, 200, Tours.Raise],
  ['家园达到5级', HomeLevel, 5, Item.Jade, 200, Tours.Grow],
];

/**
 * The order of the lines is the chain. The second task has id 140002, preId 140001 and nextId
 * 140003; the first has preId 0 and the last nextId 0. Inserting a line shifts the ids of all
 * later tasks.
 */
export const TaskConfig = byId(
  lines.map(([says, activeId, taskValue1, reward, count, tour], i) => ({
    id: FIRST + i,
    type: HOMELAND,
    textId: words(says),
    activeId,
    taskValue1,
    reward: [stack(reward, count)],
    preId: i ? FIRST + i - 1 : 0,
    nextId: i < lines.length - 1 ? FIRST + i + 1 : 0,
    ...(tour && { guide: POINT, guideValue: tour, guideValueATest: tour, triggerValue: tour }),
  })),
);
