/*
 * Builds the tables of a recurring contest between camps, from its schedule and map positions to
 * its tasks and rank rewards. Short literal rows pass through small builders that derive ids, rank
 * ranges and reward stacks, and the results meet in one typed object. The export then joins that
 * object with the items, help pages, maps and scenes. It all runs once, when the module loads, so
 * the number of scheduled events is settled then.
 */
import { Compare, Measure } from '../../src/core/ids';
import type { XY } from '../../src/core/random/MathUtils';
import { RivalPlace, TIRED } from '../../src/modes/rivals/constants';
import type { RivalRankRewardRow, RivalTables } from '../../src/modes/rivals/tables';
import { byId, fromDay, helpPages, Item, joined, numbered, System, stack, stacks, weeksFrom, words } from '../kit';
import { rivalLands } from './ground';
import { GuideConfig } from './guides';
import { shopIdOf } from './offers';
import { CORE_RADIUS, CORES, DOORS, FLAG, FLAG_RADIUS, HAUNTS, LARGE_PATCHES, PATCHES } from './places';
import { MERIT, ORDER, props, things, WAY } from './things';

/** Id of the jump to the event's entrance. */
const TO_RIVALS = 413;
/**
 * In seconds. The daily stage times use it as it is, but RUN is in ms and so multiplies by 1000.
 */
const HOUR = 3600;
/**
 * Start of the first event in ms, and duration of an event. They start on Mondays, every two weeks.
 */
const [FIRST_RUN, RUN] = [Date.parse('2026-01-05T00:00:00+08:00'), 14 * 24 * HOUR * 1000];
const at = (places: readonly XY[]) => numbered(places.map((position) => ({ position })));

/** Rewards by rank: last rank of the row, merit and jade. */
const ranked = (rows: [last: number, merit: number, jade: number][]) =>
  numbered(
    rows.map(([rankMax, merit, jade], i): RivalRankRewardRow => {
      // A row begins right after the last rank of the row before it, so rows must stand in
      // ascending order or the ranges would overlap. In the defence table the last ranks 1, 3 and
      // 10 become 1 to 1, 2 to 3 and 4 to 10.
      const rankMin = i ? rows[i - 1][0] + 1 : 1;
      // A row for a single rank shows one number, so the first row above reads 1 and not 1-1.
      const rankShow = rankMin === rankMax ? `${rankMin}` : `${rankMin}-${rankMax}`;
      return {
        rankMin,
        rankMax,
        rankShow,
        rewards: stacks([
          [MERIT, merit],
          [Item.Jade, jade],
        ]),
      };
    }),
  );

/**
 * The ids below 100 are the effect types named by props in things.ts; type 2, the instant heal,
 * lasts no time and has no row. The presentEffect lists use 101 to 103, and CrossRivalSinConfig
 * uses 201 and 202. Only TIRED sets a duration; for the others it stays undefined.
 */
const effects: [id: number, name: string, desc: string, duration?: number][] = [
  [1, '隐身', '敌人看不见你'],
  [3, '神行', '行走速度提高五成'],
  [4, '破阵', '攻打阵眼与本源更快'],
  [5, '狂战', '战力提高三成'],
  [6, '化劲', '守阵傀儡不再削弱攻势'],
  [7, '自爆', '战败时重创对手'],
  [101, '守土', '在本域作战，战力提高'],
  [102, '同心', '本域阵眼稳固，战力再提高'],
  [103, '远征', '在敌域每次得胜，积分增加'],
  [201, '锋芒', '连胜之势，积分增加'],
  [202, '煞气', '连胜惊动四方，击败你的人得分更多'],
  [TIRED, '疲惫', '狂战之后，战力降低两成', 30],
];

/**
 * Ids come from the type and the position, so type 2 yields 201, 202 and 203. Add new tasks at the
 * end, since a row put in between shifts the ids after it. A type has room for 100 rows before its
 * ids run into those of the next.
 */
const tasks = (type: number, rows: [says: string, counts: number, target: number, merit: number, jade: number][]) =>
  byId(
    rows.map(([says, activeId, taskValue1, merit, jade], i) => ({
      id: 100 * type + i + 1,
      activeId,
      taskValue1,
      textId: words(says),
      reward: stacks([
        [MERIT, merit],
        [Item.Jade, jade],
      ]),
    })),
  );

/**
 * Required makes the compiler ask even for tables that RivalTables marks as optional. Events
 * touch: the endTime of one equals the startTime of the next, both in ms, while stage times are in
 * seconds, 9 * HOUR being 32,400. An odd number of weeks such as 5 makes a length of 2.5, which
 * Array.from cuts to 2 events. For patches and cores, initialNum follows the place lists, so a new
 * position raises the count as well.
 */
const rules: Required<RivalTables> = {
  CrossRivalBaseConfig: {
    moveRadius: 100,
    interactiveDistance: 230,
    extraStayTrigger: 5,
    extraStayTime: 180,
    presentEffectDef: [
      [0, 101, 1],
      [0, 102, 3],
    ],
    presentEffectAtt: [[0, 103, 1]],
    initialCoreBlood: 10_000,
    initialFlagBlood: 10_000,
    autoCloseBattle: 15,
    coreDefenderReduce: 1200,
    reviveCost: stack(ORDER, 1),
    reviveTransmitCost: stack(ORDER, 2),
    rivalCosts: stack(ORDER, 1),
    flagBonus: 500,
    flagRobRate: 5000,
    branchLineCrowdNum: 30,
  },
  CrossRivalOpenConfig: numbered(
    Array.from({ length: weeksFrom(FIRST_RUN) / 2 }, (_, i) => ({
      startTime: FIRST_RUN + i * RUN,
      endTime: FIRST_RUN + (i + 1) * RUN,
      firstStageStart: 9 * HOUR,
      firstStageEnd: 16 * HOUR,
      secondtStageStart: 17 * HOUR,
      secondtStageEnd: 23 * HOUR,
    })),
  ),
  CrossRivalPositionConfig: {
    [RivalPlace.Box]: at(PATCHES),
    [RivalPlace.LargeBox]: at(LARGE_PATCHES),
    [RivalPlace.Core]: at(CORES),
    [RivalPlace.Flag]: at([FLAG]),
    [RivalPlace.Robot]: at(HAUNTS),
  },
  CrossRivalSceneItemConfig: {
    [RivalPlace.Box]: { name: words('灵草'), prohibitRadius: 0, attTime: 8, initialNum: PATCHES.length, score: 20 },
    [RivalPlace.LargeBox]: {
      name: words('千年灵草'),
      prohibitRadius: 0,
      attTime: 15,
      initialNum: LARGE_PATCHES.length,
      score: 60,
    },
    [RivalPlace.Core]: {
      name: words('阵眼'),
      prohibitRadius: CORE_RADIUS,
      attTime: 5,
      initialNum: CORES.length,
      score: 10,
    },
    [RivalPlace.Flag]: { name: words('本源'), prohibitRadius: FLAG_RADIUS, attTime: 5, initialNum: 1, score: 10 },
  },
  CrossRivalPropConfig: byId(
    props.map(([id, called, , effect, value, cd]) => ({
      id,
      effect: [effect],
      value,
      cd,
      shopId: shopIdOf(id),
      useTip: words(`使用${called}？`),
    })),
  ),
  CrossRivalEffectConfig: byId(
    effects.map(([id, name, desc, duration]) => ({
      id,
      res: `rival_effect_${id}`,
      color: id === TIRED ? 2 : 1,
      name: words(name),
      desc: words(desc),
      duration,
    })),
  ),
  CrossRivalSinConfig: {
    1: { effect: [201], headEffect: 'rival_sin_1' },
    2: { effect: [201], headEffect: 'rival_sin_1' },
    3: { effect: [201, 202], headEffect: 'rival_sin_2' },
    4: { effect: [201, 202], headEffect: 'rival_sin_2' },
    5: { effect: [201, 202], headEffect: 'rival_sin_3' },
  },
  CrossRivalTaskConfig: {
    1: tasks(1, [
      ['争锋积分达到100', 2, 100, 30, 10],
      ['争锋积分达到500', 2, 500, 60, 20],
      ['争锋积分达到2000', 2, 2000, 120, 40],
      ['单次停留获得200积分', 1, 200, 50, 15],
      ['单次停留获得800积分', 1, 800, 100, 30],
      ['获胜3场', 3, 3, 40, 15],
      ['获胜20场', 3, 20, 120, 40],
    ]),
    2: tasks(2, [
      ['阵营积分达到20万', 4, 200_000, 40, 20],
      ['阵营积分达到80万', 4, 800_000, 80, 40],
      ['阵营积分达到200万', 4, 2_000_000, 160, 80],
    ]),
  },
  CrossRivalSettleShowConfig: numbered(
    [0, 100, 300, 800, 2000].map((scoreMin, i) => ({ scoreMin, res: `rival_grade_${i + 1}` })),
  ),
  CrossRivalCampRankRewardConfig: ranked([
    [1, 600, 200],
    [2, 400, 120],
    [3, 250, 80],
  ]),
  CrossRivalScoreRankRewardConfig: ranked([
    [1, 500, 300],
    [2, 400, 240],
    [3, 350, 200],
    [10, 250, 150],
    [30, 180, 100],
    [100, 100, 60],
  ]),
  CrossRivalDefenseRankRewardConfig: ranked([
    [1, 300, 200],
    [3, 240, 150],
    [10, 180, 100],
    [30, 120, 60],
    [100, 60, 30],
  ]),
};

/** Maps of the camps. A fourth camp would use the first map. */
const scenes = [1, 2, 3, 4].map((place) => 40_000 + place);

/**
 * Plain text that takes no values from the tables. A change to RUN or to the stage hours has to be
 * carried over here by hand.
 */
const RULES = [
  '三大阵营各有一片仙域。每日白天为游击期，争夺阵眼；傍晚起为激战期，争夺本源。其余时候休战。',
  '进入敌方仙域可采灵草、破阵眼、夺本源，都得积分；停留时间有限，多胜几场可以延长。',
  '在本方仙域可以打断采集者、迎战入侵者，守土获胜得争锋功勋。',
  '阵眼有傀儡把守，空闲的傀儡越多，攻势越弱。先击败它们，或用化劲符。',
  '本源被攻破时，一部分归攻方阵营。本源越多，阵营所有人的积分加成越高。',
  '战败后30秒自动复活；也可用争锋令就地复活，或在别处复活。',
  '每届两周。结束时按阵营、积分和守土三榜发放奖励，由邮件送达。',
];

/**
 * Quotes the labels of buttons, so a renamed button needs the same change here.
 */
const FIRST_STEPS = [
  '点一座敌方仙域，在图上选好落点，再点“前往”。',
  '走到灵草旁点“采集”，采完就得积分。',
  '点“寻敌”，挑战战力比你低的人。多胜几场能延长停留。',
  '时间到了会自动返回。在“任务”里领奖，在“商店”里换宝物。',
];

/**
 * WAY ties the items to this system: things.ts passes it as their itemWay, and ItemWayConfig leads
 * from it to System.RivalMap and the jump id. A scene and its map share one id, 40,001 to 40,004,
 * and the modulo keeps the land index in range when there are fewer lands than scenes.
 */
export const tables = joined(things, helpPages({ 130: ['仙域争锋', ...RULES], 131: ['初入仙域', ...FIRST_STEPS] }), {
  ...rules,
  GuideConfig,
  SlapPicConfig: { 9: { conditions: [{ type: Measure.System, value: System.RivalMap, cond: Compare.Equal }] } },
  SystemConfig: {
    [System.RivalMap]: {
      id: System.RivalMap,
      name: words('仙域争锋'),
      does: words('与同伴守住仙域，夺取对手的本源。'),
      icon: 'main_icon_xianyuzhengfeng',
      conditions: fromDay(12, 41),
    },
  },
  ItemWayConfig: { [WAY]: { name: words('仙域争锋'), systemId: System.RivalMap, sceneId: TO_RIVALS } },
  MapConfig: byId(scenes.map((id) => ({ id, type: 6, sceneId: id, chatShow: 0, bornPoints: DOORS }))),
  SceneConfig: byId(
    scenes.map((id, i) => ({
      id,
      mapfilename: rivalLands[i % rivalLands.length].file,
      mapName: words(`${['金阙', '沧澜', '紫霄', '青冥'][i]}仙域`),
      mapBgm: 'bgm_crossRival_1_mp3',
      miniMap: `${rivalLands[i % rivalLands.length].file}_small`,
      bmMap: `${rivalLands[i % rivalLands.length].file}_small`,
    })),
  ),
});
