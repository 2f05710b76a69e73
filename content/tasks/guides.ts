import type { GuideRow } from '../../src/shop/guide/rows';
import { words } from '../kit/words';

const [SCREEN, NEW_SCREEN, BOX_LEVEL, PIECE, CHAPTERS, PETS] = [1, 1_000_000, 2, 1001, 301, 504];
const [GEMS, TALENTS, WATER, CATCH] = [509, 510, 508, 5081];
const [FARM, SEEDS, FERTILIZER] = [201, 2011, 2013];
const MINE = 204;
/** Ids of parts of the main screen. */
const [CHEST, LEVEL, AUTO, TASK, ASCENT, BOSS, FACES, PET_BUTTON] = [1, 2, 3, 4, 11, 16, 20, 504];
/** The second tab of the box's window. */
const STAGE_TAB = 2;
/** The second layout of the main screen has a menu in place of the buttons for pets and others. */
const GROWTH_MENU = 500;
/** The guides of the second layout of the main screen start with this number. */
const OF_NEW_SCREEN = 10_000;

/** The jump of items and advice that lead to the treasure box: a hand points at it. */
export const TO_BOX = 1021;

interface Step {
  says?: string;
  panel: number;
  pos: number;
  /** The target of a drag. */
  to?: number;
  /** Blocks all other input. */
  isOnly?: boolean;
  /** The next step starts when its window opens. */
  thenWaits?: boolean;
  /** A tap on anything else ends the guide. */
  isOptional?: boolean;
}

export enum Guides {
  FirstBox = 1001,
  BoxLevel = 1002,
  Chapters = 1003,
  Ascent = 1004,
  Automatic = 1005,
  Pets = 1006,
  Merging = 1007,
  Talents = 1008,
  Gems = 1009,
  Fishing = 1010,
  Farm = 1011,
  Stealing = 1012,
  Mine = 1013,
  FirstCast = 1014,
  FirstSeed = 1015,
  FirstDig = 1016,
  Growth = 1018,
  Boss = 1019,
  // These answer a tap on a task that has no window of its own.
  NextBox = 1021,
  Haste = 1022,
  Experience = 1023,
  Power = 1024,
  Faces = 1025,
  BoxStage = 1026,
}

/** Guides that start when the player opens their window for the first time, whatever his task is. */
const FIRST_VISITS = [Guides.FirstCast, Guides.FirstSeed, Guides.FirstDig];

const steps: Record<Guides, Step[]> = {
  [Guides.FirstBox]: [
    { says: '道友，点一下宝箱，看看里面藏着什么！', panel: SCREEN, pos: CHEST, isOnly: true, thenWaits: true },
    { says: '比身上的更好，快换上吧！', panel: PIECE, pos: 1 },
  ],
  [Guides.BoxLevel]: [
    { says: '宝箱等级越高，开出的装备越好。', panel: SCREEN, pos: LEVEL, isOnly: true },
    // The second level costs two payments. The window explains itself, so no hint covers it.
    { panel: BOX_LEVEL, pos: 1 },
    { panel: BOX_LEVEL, pos: 1 },
  ],
  [Guides.Chapters]: [
    { says: '你已经足够强大，去闯关吧！', panel: SCREEN, pos: TASK, isOnly: true },
    { panel: CHAPTERS, pos: 1 },
  ],
  [Guides.Ascent]: [{ says: '修为满了，就要突破境界，才能继续升级。', panel: SCREEN, pos: ASCENT }],
  [Guides.Boss]: [{ says: '召唤妖王，击败它会有丰厚的奖励。', panel: SCREEN, pos: BOSS }],
  [Guides.Pets]: [
    { says: '山林送来了几枚灵蛋，去看看吧！', panel: SCREEN, pos: TASK, isOnly: true },
    { says: '点一下灵蛋，便会孵出灵宠。', panel: PETS, pos: 1 },
  ],
  [Guides.Merging]: [
    { says: '两只同品质的灵宠，可以合成一只更好的。', panel: SCREEN, pos: TASK, isOnly: true },
    { says: '按住一只，拖到同色的另一只身上。', panel: PETS, pos: 6, to: 7 },
  ],
  [Guides.Talents]: [
    { says: '你的命星出现了，去看看吧！', panel: SCREEN, pos: TASK, isOnly: true },
    { says: '点一颗星，看看它的天赋。', panel: TALENTS, pos: 2 },
    { panel: TALENTS, pos: 3 },
  ],
  [Guides.Gems]: [
    { says: '宝石盘已经备好，去嵌几枚宝石吧！', panel: SCREEN, pos: TASK, isOnly: true },
    { says: '按住一枚宝石，拖到宝石盘上。', panel: GEMS, pos: 1, to: 2 },
  ],
  [Guides.Fishing]: [{ says: '湖上起了薄雾，正是垂钓的好时候。', panel: SCREEN, pos: TASK, isOnly: true }],
  [Guides.FirstCast]: [
    { says: '点一下水面，抛出鱼竿。', panel: WATER, pos: 1, thenWaits: true },
    { says: '第一条鱼！放进鱼篓，它会让你更强。', panel: CATCH, pos: 1 },
  ],
  [Guides.Farm]: [{ says: '洞府里的灵田可以耕种了，去看看吧！', panel: SCREEN, pos: TASK, isOnly: true }],
  [Guides.FirstSeed]: [
    { says: '这块地还空着，来种点什么。', panel: FARM, pos: 1 },
    { says: '种下去，才知道会长出什么！', panel: SEEDS, pos: 1, thenWaits: true },
    { says: '离开之后它也会继续长。想快些，就施点灵肥。', panel: FARM, pos: 2, isOptional: true },
    { panel: FERTILIZER, pos: 1 },
  ],
  [Guides.Stealing]: [
    { says: '邻居的灵田里有熟了的作物，看看谁家有菜可偷，再派灵鼠过去。', panel: SCREEN, pos: TASK, isOnly: true },
  ],
  [Guides.Mine]: [{ says: '云上的灵矿开了，去挖上一铲！', panel: SCREEN, pos: TASK, isOnly: true }],
  [Guides.FirstDig]: [
    { says: '点石块就能挖，多点几下就会挖开。', panel: MINE, pos: 1 },
    { says: '越往上，宝贝越多。挖到的云玉可以在这里花掉。', panel: MINE, pos: 4, isOptional: true },
  ],
  [Guides.NextBox]: [{ panel: SCREEN, pos: CHEST }],
  [Guides.Haste]: [{ says: '点一下宝箱；趁它还没打开，再点一下！', panel: SCREEN, pos: CHEST }],
  [Guides.Experience]: [{ says: '打开宝箱、通过关卡，都能得到修为。', panel: SCREEN, pos: CHEST }],
  [Guides.Power]: [{ says: '打开宝箱，换上更好的装备，战力就会提升。', panel: SCREEN, pos: CHEST }],
  [Guides.Faces]: [{ says: '点这里，选一个表情。', panel: SCREEN, pos: FACES }],
  [Guides.BoxStage]: [
    { says: '宝箱进阶之后，一次能打开更多。', panel: SCREEN, pos: LEVEL },
    { panel: BOX_LEVEL, pos: STAGE_TAB },
  ],
  [Guides.Automatic]: [{ says: '点这里，宝箱就会一个接一个地自动打开。', panel: SCREEN, pos: AUTO }],
  [Guides.Growth]: [{ says: '灵宠、坐骑、法宝一起提升，战力涨得最快。', panel: SCREEN, pos: PET_BUTTON }],
};

const rowsOf = (list: Step[], screen: number, jump = 0, onFirstVisit = 0): Record<number, GuideRow> =>
  Object.fromEntries(
    list.map(({ says, panel, pos, to, isOnly, thenWaits, isOptional }, i) => [
      i + 1,
      {
        panel: panel === SCREEN ? screen : panel,
        pos: screen === NEW_SCREEN && pos === PET_BUTTON ? GROWTH_MENU : pos,
        ...(to && { targetPos: to }),
        force: isOnly ? 1 : 0,
        interrupt: thenWaits ? 1 : 0,
        langId: says ? words(says) : 0,
        ...(isOptional && { optional: 1 }),
        ...(i === 0 && onFirstVisit && { onFirstVisit }),
        ...(i === 0 && jump && { jump }),
      },
    ]),
  );

export const GuideConfig = Object.fromEntries(
  Object.entries(steps).flatMap(([name, list]) => {
    const id = Number(name);
    const jump = id === Guides.NextBox ? TO_BOX : 0;
    return [
      [id, rowsOf(list, SCREEN, jump, Number(FIRST_VISITS.includes(id)))],
      [id + OF_NEW_SCREEN, rowsOf(list, NEW_SCREEN, jump)],
    ];
  }),
);

/** The start condition of a guide: a new task. The second layout of the main screen has its own guides. */
export const startsWith = (guide: Guides) => ({
  triggerType: 1,
  triggerValue: guide,
  triggerValueATest: guide + OF_NEW_SCREEN,
});

/** The way of a task to a guide, which starts when the player taps the task's button. */
export const pointsTo = (guide: Guides) => ({
  guide: 1,
  guideValue: guide,
  guideValueATest: guide + OF_NEW_SCREEN,
});
