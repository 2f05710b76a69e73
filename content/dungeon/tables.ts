/*
 * Assembles the configuration tables of the dungeon from short lists of items, monsters, outlaws,
 * guilt levels and tasks. Small helpers turn a list position into an id, and the same helpers are
 * called wherever a table refers to another, so monsters, rewards and tasks stay linked. Positions
 * come partly from lists written by hand and partly from the generated floors. Everything is
 * computed once, when the module loads. The order of the lists therefore carries meaning:
 * inserting an entry in the middle renumbers those after it.
 */
import type { XY } from '../../src/core/random/MathUtils';
import { Find } from '../../src/modes/dungeon/things';
import { WARM_UP } from '../../src/modes/dungeon/warmUp/rules';
import type { Stack } from '../../src/ui/rows';
import { powerOfAttributes } from '../../src/ui/values/attributes';
import { tables as attributes } from '../attributes/tables';
import { idOf as bloodlineOf } from '../bloodlines/kinds';
import { Item, portraits, System, stack, stacks, words } from '../kit';
import { piecesOf } from '../looks/clothes';
import { kinds as soulKinds } from '../petSouls/kinds';
import { GOURDS } from '../soulHunt/things';
import { eachRound, fromLevel, inCalendar } from '../systems';
import { camp } from './cave';
import { help } from './help';
import { maps } from './maps';
import { boxPlaces, lair, soulLords, souls } from './souls';

/**
 * Short names for the item ids in Find, which the game code uses as well. Below they serve as
 * computed keys in rewards and costs.
 */
export const { Crystal: CRYSTAL, Star: STAR, Order: ORDER, SealKey: SEAL_KEY, Dew: DEW } = Find;
const [DUNGEON, SECOND] = [316, 326];
/**
 * Floors count from 1, so the maps and scenes are 20_001 and 20_002. The same sum is formed in
 * DungeonFloorConfig, MapConfig and SceneConfig.
 */
const MAP = 20_000;
/**
 * Key in both ActivityConfig and Activity53Config, which must agree for the event to find its
 * rewards.
 */
const WARM_UP_EVENT = 5301;
/**
 * In seconds, so the refresh at 4 o'clock is written as 14_400.
 */
const HOUR = 3600;
/**
 * An attribute of its own for the dungeon. DungeonBuffConfig grants it in steps of 500, from 500
 * for condition 1 to 3000 for condition 6, and AttrConfig describes it.
 */
const MORE_DAMAGE = 241;
export const TEXT = 95_309_000;
/**
 * Each name marks the start of a block of 100 numbers, for example TASK = 95_309_200. More than
 * 100 entries in a block would run into the next one.
 */
export const [ITEM, MONSTER, TASK, SIN, FLOOR, HELP, ROBOT, FERVOUR] = [0, 100, 200, 300, 400, 500, 600, 700].map(
  (part) => TEXT + part,
);

/**
 * Ids follow the position and start at first, so a second list can continue the numbers of
 * another. The id is also written into the row, but a row that brings its own id keeps that one,
 * since it is spread last.
 */
const numbered = <Row>(rows: readonly Row[], first = 1): Record<number, Row & { id: number }> =>
  Object.fromEntries(rows.map((row, i) => [first + i, { id: first + i, ...row }]));

/** Robots are slightly weaker than players of the same level, and monsters have this share of their strength. */
const MONSTERS = 0.88;

/**
 * Attributes 2 and 3 are fractions of the unrounded health, while attribute 4 depends on the level
 * alone and ignores share. Level 10 gives 2757, 358, 165 and 100. With the share of monsters,
 * 0.88, health falls to 2426 and attribute 4 stays at 100. Bosses take the values of level 30 and
 * replace attribute 1 with 1e9.
 */
function strengthAt(level: number, share = 1): Record<number, number> {
  const health = 55 * share * level ** 1.7;
  const all = { 1: health, 2: 0.13 * health, 3: 0.06 * health, 4: 4 * level ** 1.4 };
  return Object.fromEntries(Object.entries(all).map(([id, value]) => [id, Math.round(value)]));
}

// ---- items

interface Thing {
  called: string;
  says: string;
  /**
   * Name of a picture from dungeonArt, formed as item_dungeon_ and a key of icons in art.ts.
   */
  icon: string;
  quality: number;
}

/** The dungeon and its shop as sources of items. */
const [HERE, SHOP] = [407, 4072];
/**
 * These items name the dungeon shop as their source. Crystals name the dungeon itself, and the
 * trophies get no source. The ids are compared after Number(), because Object.entries returns keys
 * as strings and includes would not match them.
 */
const SOLD_THERE: number[] = [STAR, ORDER, SEAL_KEY, DEW];

const thing = (called: string, says: string, icon: string, quality: number): Thing => ({ called, says, icon, quality });
/** A trophy's number tells its rank: 1 in 101, 2 in 201. */
const trophyItem = (rank: number): number => 9_610_000 + 100 * rank + 1;

/**
 * The keys are the item ids and end up in AssetsConfig. Trophies use trophyItem here and again in
 * DungeonBossTrophyConfig, so that the boxes and their contents share one number.
 */
export const things: Record<number, Thing> = {
  [CRYSTAL]: thing('幽晶', '地宫深处凝结的晶石，可在地宫商店换取宝物', 'item_dungeon_crystal', 4),
  [STAR]: thing('星印', '完成地宫悬赏所得，集齐后可转动星盘', 'item_dungeon_star', 5),
  [ORDER]: thing('悬赏令', '换下一张不合心意的悬赏', 'item_dungeon_order', 4),
  [SEAL_KEY]: thing('镇魂钥', '开启妖王战利品的钥匙', 'item_dungeon_key', 5),
  [DEW]: thing('清心露', '洗去心中的杀气', 'item_dungeon_dew', 4),
  [trophyItem(1)]: thing('妖王石匣', '妖王倒下时留下的石匣，需用镇魂钥开启', 'item_dungeon_chest_1', 5),
  [trophyItem(2)]: thing('妖王玉匣', '妖王倒下时留下的玉匣，需用镇魂钥开启', 'item_dungeon_chest_2', 6),
  [trophyItem(3)]: thing('妖王金匣', '给讨伐妖王最勇猛的修士', 'item_dungeon_chest_3', 7),
};

// ---- monsters

/** The monsters of the first floor: name, figure, scale, level, the skill besides an ordinary bite, and positions. */
export const beasts: [name: string, figure: string, scale: number, level: number, skill: number, places: number[][]][] =
  [
    [
      '幽瞳狐',
      'fox',
      0.85,
      12,
      2002,
      [
        [700, 1500],
        [820, 1640],
        [560, 1640],
        [620, 1760],
      ],
    ],
    [
      '啮晶兔',
      'rabbit',
      0.85,
      16,
      2003,
      [
        [1560, 1560],
        [1700, 1480],
        [1720, 1680],
        [1840, 1600],
      ],
    ],
    [
      '黑鬃彘',
      'boar',
      0.95,
      22,
      2003,
      [
        [400, 1180],
        [520, 1060],
        [380, 960],
        [600, 1220],
      ],
    ],
    [
      '石甲龟',
      'turtle',
      0.95,
      30,
      2005,
      [
        [1760, 1120],
        [1900, 1220],
        [1640, 1200],
        [1900, 1000],
      ],
    ],
    [
      '噬影狼',
      'wolf',
      1,
      40,
      2004,
      [
        [420, 560],
        [560, 460],
        [640, 640],
        [400, 400],
      ],
    ],
    [
      '赤练虎',
      'tiger',
      1.05,
      52,
      2002,
      [
        [1180, 1100],
        [1040, 1180],
        [1320, 1180],
        [1160, 1260],
      ],
    ],
  ];
/**
 * Six beasts take 20_101 to 20_106. The bosses begin at 20_191, which leaves room for 90 beasts
 * before the keys in MonsterConfig would collide and the later entry would replace the earlier.
 * The same position i also names the appearance, dungeon_1 for the first.
 */
const beastId = (i: number): number => 20_101 + i;

/** The boss for each day of the week. On Saturday and Sunday it is a surprise. */
export const leaders: [name: string, figure: string, scale: number, skills: number[], feature: string][] = [
  ['噬魂狼王', 'wolf', 1.5, [2004, 2003], '狼王啸月：引下天雷，劈得人动弹不得'],
  ['裂地虎王', 'tiger', 1.5, [2002, 2003], '虎王震怒：每一掌都裂开大地'],
  ['焚天凤主', 'phoenix', 1.5, [2002], '凤主浴火：身边的火焰烧个不停'],
  ['玄晶麒麟', 'qilin', 1.5, [2005, 2002], '麒麟踏云：一口寒冰，一口烈焰'],
  ['吞金年兽', 'nian', 0.85, [2002, 2004], '年兽逞凶：口喷烈火，脚踏惊雷'],
];
/**
 * Five bosses take 20_191 to 20_195. In bossRefresh the keys 1 to 5 each point to one of them, so
 * their order decides which key brings which boss.
 */
const leaderId = (i: number): number => 20_191 + i;

/** Robots that have killed too many players. They patrol on fixed routes. */
export const outlaws: [name: string, level: number, star: number, floor: number][] = [
  ['断刀客', 18, 1, 1],
  ['笑面屠', 26, 1, 1],
  ['鬼手七', 36, 2, 1],
  ['血衣侯', 48, 2, 1],
  ['无常叟', 64, 3, 1],
  ['噬魂客', 40, 2, 2],
  ['渊中鬼', 58, 3, 2],
];
/** Looks of the outlaws: a style of clothes, and the portrait that shows a man in them. */
const LOOKS = [
  [0, 11_302],
  [1, 11_304],
  [2, 11_307],
  [3, 11_309],
];
/**
 * One route for each outlaw of the first floor, in the same order. The ids in
 * DungeonRobotMoveConfig are 1 to 5 here and continue with 6 on the second floor. An additional
 * route here shifts those numbers, so an outlaw has to be added at the matching position as well.
 */
const rounds: number[][][] = [
  [
    [177, 734],
    [218, 1942],
    [601, 1847],
    [1210, 1092],
  ],
  [
    [1420, 1400],
    [1800, 1380],
    [1800, 900],
    [1420, 920],
  ],
  [
    [636, 1709],
    [348, 1529],
    [671, 519],
    [1580, 366],
    [1787, 1195],
  ],
  [
    [320, 820],
    [620, 840],
    [640, 320],
    [320, 320],
  ],
  [
    [168, 1340],
    [683, 1491],
    [1671, 1530],
    [1811, 1964],
    [1935, 973],
    [1248, 500],
  ],
];
/** The routes on the second floor. */
const deepRounds: number[][][] = [
  [
    [1309, 1254],
    [451, 2118],
    [182, 1849],
    [188, 216],
    [1134, 970],
  ],
  [
    [1243, 851],
    [1817, 684],
    [2103, 1516],
    [2130, 1965],
    [1630, 1898],
    [1151, 1120],
  ],
];
/**
 * Turns the short pairs into points, for monsters, boxes and routes alike.
 */
const places = (all: readonly number[][]): XY[] => all.map(([x, y]) => ({ x, y }));

// ---- guilt (penalty for killing players)

export const sins: [name: string, says: string, least: number, star: number][] = [
  ['心如止水', '尚无恶名', 0, 0],
  ['杀气初现', '手上沾了血', 60, 0],
  ['恶名在外', '人人侧目', 150, 1],
  ['凶名赫赫', '见者皆可讨伐', 300, 2],
  ['罪无可赦', '整座地宫都在追捕', 600, 3],
];

// ---- tasks: target, number, stars

const taskRows: [target: number, count: number, star: number][] = [
  [beastId(0), 3, 1],
  [beastId(1), 3, 1],
  [beastId(0), 6, 2],
  [beastId(2), 3, 2],
  [beastId(1), 6, 2],
  [beastId(3), 3, 3],
  [beastId(2), 6, 3],
  [beastId(3), 5, 3],
  [beastId(4), 3, 4],
  [beastId(4), 5, 4],
  [beastId(5), 3, 5],
  [beastId(5), 5, 5],
  [souls[0].id, 3, 3],
  [souls[2].id, 3, 4],
  [souls[3].id, 3, 4],
  [souls[4].id, 3, 5],
];
/**
 * Chosen by star - 1, so there must be a title for the highest star in taskRows. A task with 3
 * stars gets the third title and pays 3 star seals, 60 crystals and 2400 gold.
 */
export const taskTitles = ['小试身手', '驱兽令', '除妖帖', '猎王状', '诛邪诏'];

/** Bonuses for all players during long boss fights: name and additional damage in percent. */
export const fervours: [name: string, more: number][] = [
  ['战意初起', 20],
  ['战意高昂', 50],
  ['战意沸腾', 100],
];
/**
 * The bonuses take 9701 to 9703 in the order of fervours. In bossKillAccelerate they are linked to
 * 300, 600 and 1200, and SkillConfig stores their strength as a fraction: 20 percent becomes 0.2.
 * A fourth bonus needs an entry in both places.
 */
const FERVOUR_SKILL = 9701;

/**
 * One list per floor, in the order of maps.
 */
export const sights = [
  [
    { icon: 'entry_boss_png', called: '妖王', says: '众人合力讨伐，留下战利品匣' },
    { icon: 'entry_dungeon_task_png', called: '悬赏妖兽', says: '完成悬赏，换取幽晶与星印' },
    { icon: 'item_dungeon_chest_1_png', called: '宝箱', says: '埋在各处，先到先得' },
  ],
  [
    { icon: 'soul_64071', called: '魂主', says: '每隔一段时间现身渊心，可遇不可求' },
    { icon: 'soul_64042', called: '宠魂', says: '击败后用葫芦收服，附于灵宠' },
    { icon: 'item_dungeon_chest_2_png', called: '宝箱', says: '比上一层更丰厚' },
  ],
];
/**
 * Has the order of maps too: floor takes a name by number - 1, and SceneConfig by the position of
 * the map.
 */
const floorNames = ['幽光石窟', '沉魂渊'];
const sightsOf = (floor: number) =>
  sights[floor - 1].map(({ icon, called, says }) => ({ icon, name: words(called), desc: words(says) }));

/**
 * Gold follows the crystals at 40 to 1. The first beast drops cores(4), which is 4 crystals and
 * 160 gold, and the third soul lord cores(50), which is 50 crystals and 2000 gold.
 */
const cores = (count: number): Stack[] => [stack(CRYSTAL, count), stack(Item.Gold, 40 * count)];

const [cave, abyss] = maps;
/**
 * Holds what both floors share. Since more is spread last, a floor can replace a value: the second
 * one brings its own box places and puts its boss position in front of the well, because 1152, 620
 * is the middle of the well there and blocked. The portal is 200 px above the centre of the camp
 * and so within its radius of 300. The small maps are found by the file name with _small added.
 */
const floor = (number: number, map: typeof cave, more: object) => ({
  id: number,
  map: MAP + number,
  floorName: words(floorNames[number - 1]),
  miniMapRes: `${map.file}_small`,
  bigMapRes: `${map.file}_small`,
  mapLabelPosition: [
    { x: camp.x, y: camp.y + 40, text: words('营地') },
    { x: 1920, y: 420, text: words('地牢') },
  ],
  effectPosition: [],
  sights: sightsOf(number),
  portal: { x: camp.x, y: camp.y - 200 },
  boxPosition: places([
    [360, 1700],
    [900, 1360],
    [1400, 1340],
    [2000, 1760],
    [340, 640],
    [820, 860],
    [1500, 1000],
    [1980, 860],
    [1100, 980],
    [760, 300],
    [1420, 300],
    [2060, 1300],
  ]),
  bossPosition: { x: 1152, y: 620 },
  ...more,
});

/**
 * The keys are the names of the configuration tables. In DungeonSinConfig a level ends one point
 * below the start of the next, so the first covers 0 to 59 and the second 60 to 149, while the
 * last gets 0 as sinMax. The map icon of a beast uses its first position, so a beast without
 * positions would fail on loading. The weights of each trophy add up to 100. The tables from help
 * are spread last and would replace a table of the same name as a whole.
 */
export const tables = {
  DungeonBaseConfig: {
    dungeonMondayOpenTime: [0, 24 * HOUR],
    dungeonDailyOpenTime: [0, 24 * HOUR],
    activeMaxPerDay: 600,
    boxMaxPerDay: 6,
    bossAttackRewardTimePerDay: 3,
    bossKillRewardTimePerDay: 2,
    bossTrophyRewardTimePerDay: 3,
    sinBoardRewardTimes: 5,
    sinBoardThreshold: 300,
    sinBoardNumber: 8,
    sinJudge: 4,
    sinDescLimit: 150,
    sinDescTime: [60, 5],
    sinWash: { [DEW]: 100 },
    reviveTime: 30,
    reviveCost: stack(Item.Jade, 10),
    hpRecover: [1, 500],
    // With 24, the players of the evening see how long it is until midnight.
    boxRefreshTime: [0, 4, 8, 12, 16, 20, 24].map((hour) => hour * HOUR),
    boxOpenTime: 15,
    killRefresh: 1800,
    bossKillAccelerate: [
      [0, 0],
      [300, FERVOUR_SKILL],
      [600, FERVOUR_SKILL + 1],
      [1200, FERVOUR_SKILL + 2],
    ],
    autoCloseBattle: 20,
    autoAttackBoss: fromLevel(25),
    taskRefreshCost: stack(ORDER, 1),
    taskNumber: 4,
    slotCatTimePerWeek: 7,
    rejectDuelTime: 15,
    onceLimitCatchTime: 3,
    catchMaxPerDay: 5,
    catchTime: 150,
    catchCountdown: 60,
  },
  DungeonFloorConfig: {
    1: floor(1, cave, {
      mapIconPosition: beasts.map(([, , , , , [[x, y]]], i) => ({ x, y, res: `head_dungeon_${i + 1}` })),
      boxRewards: stacks({ [CRYSTAL]: 30, [Item.BoxKey]: 15, [Item.Haste]: 1 }),
      bloodLineQuality: 4,
      bossAttackRewards: stacks({ [CRYSTAL]: 40, [Item.Gold]: 2000, [Item.BoxKey]: 10 }),
      bossKillRewards: stacks({ [SEAL_KEY]: 1, [Item.Jade]: 60, [CRYSTAL]: 60 }),
      bossRefresh: Object.fromEntries(leaders.map((_, i) => [i + 1, [leaderId(i)]])),
    }),
    2: floor(2, abyss, {
      mapIconPosition: souls.map(({ soul, places: [place] }) => ({ ...place, res: `soul_${soul}` })),
      boxPosition: boxPlaces,
      bossPosition: lair,
      boxRewards: stacks({ [CRYSTAL]: 40, [Item.BoxKey]: 20, [GOURDS[0]]: 2 }),
      bloodLineQuality: 5,
      bossAttackRewards: [],
      bossKillRewards: [],
      bossRefresh: {},
    }),
  },
  DungeonMonsterTypeConfig: {
    1: Object.fromEntries([
      ...beasts.map(([, , , , , homes], i) => [
        beastId(i),
        { id: beastId(i), position: places(homes), type: 1, rewards: cores(4 + 2 * i) },
      ]),
      ...leaders.map((_, i) => [
        leaderId(i),
        { id: leaderId(i), position: [], type: 2, bossFeature: words(leaders[i][4]) },
      ]),
    ]),
    2: Object.fromEntries([
      ...souls.map(({ id, soul, places: position, level }, i) => [
        id,
        { id, petSoulID: soul, position, level, type: 1, rewards: cores(6 + 2 * i) },
      ]),
      ...soulLords.map(({ id, soul, places: position, level }, i) => [
        id,
        { id, petSoulID: soul, position, level, type: 3, rewards: [...cores(30 + 10 * i), stack(SEAL_KEY, 1)] },
      ]),
    ]),
  },
  DungeonRobotMoveConfig: {
    1: numbered(rounds.map((round) => ({ movePoint: places(round) }))),
    2: numbered(
      deepRounds.map((round) => ({ movePoint: places(round) })),
      rounds.length + 1,
    ),
  },
  DungeonSinRobotConfig: numbered(
    outlaws.map(([name, robotLv, star, onFloor], i) => {
      // Four looks serve seven outlaws, so the fifth begins again with the first look. The
      // portrait is added after the pieces of clothing.
      const [style, head] = LOOKS[i % LOOKS.length];
      // Without a share, so outlaws have the full strength of their level, unlike the beasts with
      // 0.88.
      const robotAttrs = strengthAt(robotLv);
      // Derived from the attributes, so the displayed power follows when strengthAt changes.
      const combatPower = powerOfAttributes(robotAttrs, attributes.AttrConfig);
      // The path equals the position of the outlaw. Those of floor 1 must therefore come first and
      // be as many as the routes in rounds: the sixth, on floor 2, gets path 6, the first of
      // deepRounds.
      return {
        name: words(name),
        robotLv,
        star,
        floor: onFloor,
        path: i + 1,
        robotShow: [...piecesOf(style), head],
        robotAttrs,
        combatPower,
      };
    }),
  ),
  DungeonSinConfig: numbered(
    sins.map(([name, says, sinMin, star], i) => ({
      sinMin,
      sinMax: sins[i + 1] ? sins[i + 1][2] - 1 : 0,
      star,
      sinName: words(name),
      sinDesc: words(says),
    })),
  ),
  DungeonTaskConfig: numbered(
    taskRows.map(([target, num, star]) => ({
      star,
      target,
      num,
      title: words(taskTitles[star - 1]),
      rewards: [stack(STAR, star), ...cores(20 * star)],
    })),
  ),
  DungeonBossRewardConfig: {
    1: numbered([
      { damage: 0, rewards: 1 },
      { damage: 200, rewards: 2 },
      { damage: 1000, rewards: 3 },
    ]),
  },
  DungeonBossTrophyConfig: numbered([
    {
      item: trophyItem(1),
      rewards: [
        { ...stack(CRYSTAL, 80), weight: 60 },
        { ...stack(Item.Jade, 40), weight: 40 },
      ],
    },
    {
      item: trophyItem(2),
      rewards: [
        { ...stack(CRYSTAL, 150), weight: 60 },
        { ...stack(Item.Jade, 100), weight: 40 },
      ],
    },
    {
      item: trophyItem(3),
      rewards: [
        { ...stack(Item.Dye, 20), weight: 55 },
        { ...stack(Item.Jade, 240), weight: 35 },
        { ...stack(bloodlineOf(6, 1), 1), weight: 10 },
      ],
    },
  ]),
  DungeonBuffConfig: {
    1: numbered(
      [500, 1000, 1500, 2000, 2500, 3000].map((more, i) => ({
        triggerCondition: i + 1,
        attrs: { [MORE_DAMAGE]: more },
      })),
    ),
  },
  AttrConfig: {
    [MORE_DAMAGE]: {
      id: MORE_DAMAGE,
      name: words('地宫增伤'),
      desc: words('血脉高于地宫所需时，提高造成的伤害'),
      shortDesc: words('血脉高于地宫所需时，提高造成的伤害'),
      type: 9,
      ifShow: 0,
      priority: MORE_DAMAGE,
      isRate: 1,
    },
  },
  DungeonRewardRecoverConfig: numbered([
    { type: 1, cost: [stack(Item.Jade, 20)], rewards: stacks({ [STAR]: 1, [CRYSTAL]: 1 }) },
    { type: 1, cost: [stack(Item.Jade, 20)], rewards: stacks({ [CRYSTAL]: 1, [DEW]: 1 }) },
    { type: 2, cost: [stack(Item.Jade, 30)], rewards: stacks({ [CRYSTAL]: 40, [Item.Gold]: 2000 }) },
    { type: 2, cost: [stack(Item.Jade, 15)], rewards: stacks({ [CRYSTAL]: 30, [Item.BoxKey]: 15 }) },
  ]),
  DungeonSlotCatConfig: Object.fromEntries([1, 2, 3, 99].map((id) => [id, { id, star: id === 99 ? 4 : id }])),
  MonsterConfig: Object.fromEntries([
    ...beasts.map(([name, , , level, skill], i) => [
      beastId(i),
      {
        id: beastId(i),
        monsterName: words(name),
        monsterShow: `dungeon_${i + 1}`,
        fightSkill: [2001, skill],
        monsterAttrs: strengthAt(level, MONSTERS),
      },
    ]),
    ...leaders.map(([name, , , skills], i) => [
      leaderId(i),
      {
        id: leaderId(i),
        monsterName: words(name),
        monsterShow: `dungeon_leader_${i + 1}`,
        fightSkill: [2001, ...skills],
        monsterAttrs: { ...strengthAt(30), 1: 1e9 },
      },
    ]),
    ...[...souls, ...soulLords].map(({ id, soul, level, skill }) => [
      id,
      {
        id,
        monsterName: words(soulKinds.find(({ id }) => id === soul)!.name),
        monsterShow: `dungeon_soul_${soul}`,
        fightSkill: [2001, skill],
        monsterAttrs: strengthAt(level, MONSTERS),
      },
    ]),
  ]),
  SkillConfig: Object.fromEntries(
    fervours.map(([name, more], i) => [
      FERVOUR_SKILL + i,
      { id: FERVOUR_SKILL + i, skillName: words(name), desc: words(`伤害提高${more}%`), strength: more / 100 },
    ]),
  ),
  AppearanceConfig: Object.fromEntries([
    ...beasts.map(([, appearance, scale], i) => [
      `dungeon_${i + 1}`,
      { appearance, scale, picture: `head_dungeon_${i + 1}` },
    ]),
    ...leaders.map(([, appearance, scale], i) => [
      `dungeon_leader_${i + 1}`,
      { appearance, scale, picture: portraits[appearance] },
    ]),
    ...souls.map(({ soul }) => [
      `dungeon_soul_${soul}`,
      { appearance: `sp_shouhun_${soul}`, scale: 0.85, picture: `soul_${soul}` },
    ]),
    ...soulLords.map(({ soul }) => [
      `dungeon_soul_${soul}`,
      { appearance: `sp_shouhun_${soul}`, scale: 1.4, picture: `soul_${soul}` },
    ]),
  ]),
  AssetsConfig: Object.fromEntries(
    Object.entries(things).map(([id, { called, says, icon, quality }]) => [
      id,
      {
        id: Number(id),
        name: words(called),
        desc: words(says),
        icon,
        quality,
        type: 1,
        ...(SOLD_THERE.includes(Number(id)) && { itemWay: [SHOP] }),
        ...(Number(id) === CRYSTAL && { itemWay: [HERE] }),
      },
    ]),
  ),
  ItemWayConfig: {
    [HERE]: { name: words('探索地宫'), systemId: System.Dungeon, sceneId: HERE },
    [SHOP]: { name: words('地宫商店'), systemId: System.Dungeon, sceneId: SHOP },
  },
  MapConfig: Object.fromEntries(
    maps.map((_, i) => [
      MAP + i + 1,
      {
        id: MAP + i + 1,
        type: 2,
        sceneId: MAP + i + 1,
        chatShow: 1,
        bornPoints: [
          { x: camp.x - 120, y: camp.y + 40 },
          { x: camp.x + 120, y: camp.y + 60 },
          { x: camp.x, y: camp.y + 120 },
        ],
      },
    ]),
  ),
  SceneConfig: Object.fromEntries(
    maps.map(({ file }, i) => [
      MAP + i + 1,
      {
        id: MAP + i + 1,
        mapfilename: file,
        miniMap: `${file}_small`,
        bmMap: `${file}_small`,
        mapName: words(floorNames[i]),
        mapBgm: 'mapBgm001_mp3',
      },
    ]),
  ),
  ActivityConfig: {
    [WARM_UP_EVENT]: {
      id: WARM_UP_EVENT,
      activityType: WARM_UP,
      conditions: fromLevel(18),
      when: eachRound(61, 5),
    },
  },
  Activity53Config: {
    [WARM_UP_EVENT]: numbered([
      { point: 50, taskMaterial: stack(GOURDS[0], 5) },
      { point: 150, taskMaterial: stack(CRYSTAL, 100) },
      { point: 300, taskMaterial: stack(GOURDS[1], 5) },
      { point: 500, taskMaterial: stack(GOURDS[2], 3) },
    ]),
  },
  SystemConfig: {
    [DUNGEON]: {
      id: DUNGEON,
      name: words('地宫'),
      does: words('深入地宫，与各界修士一起寻宝。'),
      icon: 'entry_dungeon_png',
      conditions: fromLevel(17),
      ...inCalendar(17, 'dungeon', Item.BoxKey, 30),
    },
    [SECOND]: {
      id: SECOND,
      name: words('沉魂渊'),
      does: words('地宫的更深处，敌人更强，收获更多。'),
      icon: 'entry_dungeon_png',
      conditions: fromLevel(29),
      ...inCalendar(29, 'abyss', GOURDS[1], 5),
    },
  },
  RaidPresetConfig: { [DUNGEON]: { id: DUNGEON, system: DUNGEON } },
  ...help,
};
