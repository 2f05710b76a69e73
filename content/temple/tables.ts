/*
 * Builds the configuration tables of the square and joins them into one export: items, events,
 * tasks, visitors, game rooms, betting fighters, map, system entry and help pages. Positions come
 * from places.ts and games from games.ts. Many row ids are simply places in a list, so an entry
 * inserted in the middle renumbers those after it. Other lists are matched by index, such as games
 * with doors, and must keep the same order and length. Effect names are strings that have to exist
 * as keys of templeRigs.
 */
import { TaskContent, type TempleBase } from '../../src/modes/temple/tables';
import { UseKind } from '../../src/shop/items/rows';
import {
  byId,
  fromDay,
  fromLevel,
  helpPages,
  Item,
  items,
  joined,
  numbered,
  System,
  stack,
  stacks,
  words,
} from '../kit';
import { inCalendar, newUntil } from '../systems';
import { games } from './games';
import { arena, births, doors, gifts, lanterns, type Spot, skyFireworks, stands, walks } from './places';
import { questions } from './questions';
import { FLOWER, LEVEL, MAP } from './things';

/**
 * One id for the item row, its drop table and the reward of the game task, which must all mean the
 * same item.
 */
const PRIZE = 11_225;
/**
 * Ids start at 1 and follow the order of the list. New spots belong at the end if existing ids are
 * to stay as they are.
 */
const placed = (spots: readonly Spot[]) => byId(spots.map((point, i) => ({ id: i + 1, point })));

// ---- events

const base: TempleBase & { celebrateTime: [number, number] } = {
  visibleNPCNum: 7,
  npcRewardsTime: 5,
  npcRewards: [{ [FLOWER]: 3 }, { [Item.Gold]: 800 }, { [Item.BoxKey]: 3 }, { [Item.Haste]: 1 }].map((gift) =>
    stacks(gift),
  ),
  quizRewards: [stacks({ [FLOWER]: 5, [Item.Gold]: 500 }), stacks({ [FLOWER]: 1 })],
  manNormalTalk: [
    '今晚的云真好看。',
    '许个愿吧，很灵的！',
    '擂台上那位是谁？身手了得。',
    '你押了哪一边？',
    '听说灯谜答对了有灯花拿。',
    '糖葫芦，又大又甜的糖葫芦！',
    '站在栏杆边，脚下全是云。',
    '刚才那朵烟花是你放的吗？',
    '走，去玩一局！',
    '我守过一次擂台，就一小会儿。',
    '晚上八点，烟花会放满整整一个时辰……的一半。',
  ].map(words),
  fightPosition: { x: arena.x, y: arena.y + 10 },
  fightMasterReward: stacks({ [FLOWER]: 60, [Item.Jade]: 50, [Item.BoxKey]: 20 }),
  guessFightTime: 40,
  guessOptions: [
    { id: 1, item: stack(FLOWER, 5), snapReward: stack(FLOWER, 3) },
    { id: 2, item: stack(FLOWER, 20), snapReward: stack(FLOWER, 12) },
    { id: 3, item: stack(Item.Gold, 2000), snapReward: stack(Item.BoxKey, 3) },
  ],
  freeFireworkNum: 2,
  extraFireworkCost: stack(Item.Jade, 20),
  festivalFreeFireworkNum: 1,
  festivalFireworkCost: stacks({ [FLOWER]: 20 }),
  fireworkMaxCharNum: 15,
  fireworkTexts: [
    '愿岁岁平安',
    '愿人长久，千里共婵娟',
    '一路顺风，早日飞升',
    '今晚的风很温柔',
    '愿所求皆如愿',
    '祝大家天天开心',
    '明年今日，再来此处',
    '好运常伴左右',
    '愿星光不负赶路人',
    '我要变得更强！',
    '有你们真好',
    '花好月圆',
  ].map(words),
  weekFireworkRes: 'sp_temple_firework',
  festivalFireworkRes: 'sp_temple_firework_gold',
  festivalGiftNum: gifts.length,
  festivalGiftPoint: gifts.map((spot, i) => ({ ...spot, type: i % 2 })),
  festivalGiftContent: stacks([
    [FLOWER, 10],
    [Item.Gold, 1000],
  ]),
  miniMapName: words('云上灯市'),
  miniMapRes: 'map_square_small',
  bigMapRes: 'map_square_small',
  mapLabelPosition: [
    { label: words('擂台'), x: arena.x, y: arena.y - 40 },
    { label: words('神殿'), x: arena.x, y: 300 },
  ],
  celebrateTime: [20 * 3600, 21 * 3600],
};

/**
 * Ids come from the position, counted from 1. The row is spread after the id, so an id written
 * inside a row would win. Together the five tasks give 60 flowers and one PRIZE.
 */
const tasks = [
  {
    icon: 'item_lantern',
    name: words('回答路人的灯谜'),
    times: 3,
    content: TaskContent.Quiz,
    rewards: stacks({ [FLOWER]: 15 }),
  },
  {
    icon: 'item_drum',
    name: words('放一次许愿烟花'),
    times: 1,
    content: TaskContent.Firework,
    rewards: stacks({ [FLOWER]: 10 }),
  },
  {
    icon: 'item_sword',
    name: words('挑战一次擂主'),
    times: 1,
    content: TaskContent.Arena,
    rewards: stacks({ [FLOWER]: 10 }),
  },
  {
    icon: 'item_bet_slip',
    name: words('为比武押注'),
    times: 2,
    content: TaskContent.Bet,
    rewards: stacks({ [FLOWER]: 10 }),
  },
  {
    icon: 'item_chest_jade',
    name: words('玩一局小游戏'),
    times: 1,
    content: TaskContent.Game,
    rewards: stacks({ [FLOWER]: 15, [PRIZE]: 1 }),
  },
].map((row, i) => ({ id: i + 1, ...row }));

// ---- fighters for bets

const fighters: [suit: number, name: string][] = [
  [4, '铁臂周仓'],
  [9, '柳叶阿青'],
  [13, '踏雪无痕'],
  [7, '醉拳老九'],
  [3, '白鹤道长'],
  [11, '红绫三娘'],
  [10, '断水一刀'],
  [5, '火眼金童'],
  [12, '听雨剑客'],
  [8, '千斤坠子'],
];
/**
 * The shift trades attribute 1 against attribute 2 at the same level. Their product shrinks only
 * by the factor 1 - shift * shift, 0.9975 for -0.05 and 0.9951 for 0.07, so two fighters with
 * different shifts remain close.
 */
const strengthAt = (level: number, shift: number) => {
  const health = 55 * level ** 1.7;
  // For level 30 the base is about 17,843. With shift -0.05, attribute 1 becomes 16,951, attribute
  // 2 becomes 2,436 and attribute 3 becomes 1,071. Attribute 4 depends on the level alone and
  // gives 468.
  const attributes = { 1: health * (1 + shift), 2: 0.13 * health * (1 - shift), 3: 0.06 * health, 4: 4 * level ** 1.4 };
  // Rounding waits until this step, so that the factors above work on the exact base.
  return Object.fromEntries(Object.entries(attributes).map(([id, value]) => [id, Math.round(value)]));
};
/**
 * Dealt out by fighter index modulo 3, so two neighbours, and with them both sides of a bet, get
 * different pets.
 */
const PETS = [25_011, 25_012, 25_013];

// ---- rooms of the mini games

const rooms = games.map(([id, name], i) => ({ id, name, level: LEVEL + i }));

/**
 * The ranges must follow each other without gap or overlap, since every row names both of its
 * ends. Jade equals the flowers. Silk is added for the first three ranks as 4 - rankMin, so rank 2
 * gets 160 flowers, 160 jade and 2 silk; from rank 4 on the condition is false and spreads to
 * nothing.
 */
const bands = (
  [
    [1, 1, 200],
    [2, 2, 160],
    [3, 3, 130],
    [4, 10, 100],
    [11, 50, 70],
    [51, 100, 45],
    [101, 999, 25],
  ] as const
).map(([rankMin, rankMax, flowers]) => ({
  rankMin,
  rankMax,
  rewards: stacks({ [FLOWER]: flowers, [Item.Jade]: flowers, ...(rankMin < 4 && { [Item.Silk]: 4 - rankMin }) }),
}));

/**
 * Milliseconds since the epoch. The explicit offset in the strings yields the same instants
 * whatever the time zone of the machine that builds the tables.
 */
const YEARS = {
  exchangeStartTime: Date.parse('2025-01-01T00:00:00+08:00'),
  exchangeEndTime: Date.parse('2099-01-01T00:00:00+08:00'),
};

/**
 * Rewards and weights of the drop box pair up by position; the weights add up to 100, so Dye with
 * 5 is the rarest. Even points of a walk, counted from 0, are marked isBirth. Effect id 1 is the
 * stage, so lanterns start at 2. Rooms open one level apart, beginning at LEVEL, and a game
 * without a door at its index would throw here. Fighters are paired 1 with 2, 3 with 4 and so on,
 * which needs an even number of them. Way 409 must match itemWay above.
 */
export const tables = joined(
  items(
    [
      {
        id: FLOWER,
        called: '灯花',
        says: '云上灯市的花灯结出的小花，可以在灯市商店换东西',
        icon: 'item_lantern_flower',
        quality: 5,
      },
      {
        id: PRIZE,
        called: '灯市礼盒',
        says: '打开后随机得到一样灯市的小玩意',
        icon: 'item_chest_jade',
        quality: 6,
        useType: UseKind.DropBox,
      },
    ],
    { itemWay: [409] },
  ),
  {
    AssetsUseConfig: {
      [PRIZE]: {
        type: UseKind.DropBox,
        rewards: stacks([
          [FLOWER, 30],
          [Item.Jade, 30],
          [Item.BoxKey, 30],
          [Item.Haste, 2],
          [Item.Dye, 2],
        ]),
        weights: [40, 15, 25, 15, 5],
      },
    },
    TempleBaseConfig: base as unknown as Record<string, unknown>,
    TempleTaskConfig: byId(tasks),
    TempleQuestionConfig: byId(questions),
    TempleManConfig: numbered(
      walks.map((line) => numbered(line.map((point, i) => ({ point, ...(i % 2 === 0 && { isBirth: 1 }) })))),
    ),
    TempleFireWorkPointConfig: placed(stands),
    TempleAutoFireWorkPointConfig: placed(skyFireworks),
    TempleEffectPointConfig: byId([
      { id: 1, effect: 'sp_temple_stage', point: { x: arena.x, y: arena.y - 8 } },
      ...lanterns.map((point, i) => ({ id: i + 2, effect: 'sp_temple_lanterns', point })),
    ]),
    TempleGameRoomConfig: byId(
      rooms.map(({ id, name, level }, i) => ({
        id,
        name: words(name),
        conditions: fromLevel(level),
        gameBanner: `temple_game_${id}`,
        guidePoint: { x: doors[i].x, y: doors[i].y + 40 },
        roomPoint: doors[i],
        gameEnterEffect: `sp_temple_door_${id}`,
        isEffectMirror: i % 2 === 1,
      })),
    ),
    TempleRankRewardConfig: Object.fromEntries(rooms.map(({ id }) => [id, numbered(bands)])),
    TempleGuessRobotConfig: numbered(
      Array.from({ length: fighters.length / 2 }, (_, i) => ({
        robotPair: [2 * i + 1, 2 * i + 2],
        appearance: [2 * i + 1, 2 * i + 2],
      })),
    ),
    RobotAttrsConfig: numbered(
      fighters.map((_, i) => {
        // Halving the index gives both fighters of a pair the same level: 30 for the first two,
        // then 35, up to 50 for the last pair.
        const robotLv = 30 + 5 * Math.floor(i / 2);
        // The first of a pair gets the negative shift and the second the positive one, so the two
        // differ in attributes although their levels are equal.
        return { robotLv, robotAttrs: strengthAt(robotLv, i % 2 ? 0.07 : -0.05), fightPet: [PETS[i % PETS.length]] };
      }),
    ),
    RobotAppearanceConfig: numbered(
      fighters.map(([suit, name], i) => ({
        robotShow: [301, 302, 303, 309].map((kind) => 1000 * kind + suit),
        name: words(name),
        job: 1 + (i % 4),
        subJob: i % 2,
        robotHead: 11_302 + i,
      })),
    ),
    TempleOpenConfig: { 1: YEARS },
    MapConfig: { [MAP]: { id: MAP, type: 3, sceneId: MAP, chatShow: 1, bornPoints: births } },
    SceneConfig: {
      [MAP]: {
        id: MAP,
        mapfilename: 'map_square',
        miniMap: 'map_square_small',
        bmMap: 'map_square_small',
        mapName: words('云上灯市'),
        mapBgm: 'mapBgm004_mp3',
      },
    },
    ItemWayConfig: { 409: { name: words('云上灯市的灯谜和任务'), systemId: System.Temple, sceneId: 409 } },
    SlapPicConfig: { 2: { conditions: newUntil(7, System.Temple) } },
    SystemConfig: {
      [System.Temple]: {
        id: System.Temple,
        name: words('云上灯市'),
        does: words('各界修士相聚的地方，有烟火，也有红包。'),
        icon: 'entry_temple_png',
        conditions: fromDay(6, LEVEL),
        ...inCalendar(LEVEL, 'temple', FLOWER, 30),
      },
    },
  },
  helpPages({
    76: [
      '云上灯市',
      '广场全天开放。路人头上有问号的，会出一道灯谜；有礼盒的，会送你一份小礼。',
      '每晚八点到九点，以及每个整点的头十分钟，可以点燃烟花，写下愿望。大家都会看到。',
      '周末还有金色的烟花，和藏在灯龙里的红包。',
      '五扇圆门通往小游戏。排名每周结算一次，奖励由邮件送达。',
      '完成今日的灯市任务可得灯花，在灯市商店换取奖品。',
    ],
    77: [
      '擂台规则',
      '战胜擂主，就由你来守擂。每天第一次登上擂台可得擂主奖励。',
      '擂主的仙盟会得到灯市的祝福。',
      '每战之后，擂主要歇息片刻，才会接受下一次挑战。',
    ],
    93: [
      '比武竞猜',
      '每十分钟有一场比武。开打之前可以押注，每场一次。',
      '押中得双倍；若押的是人少的一边，另有奖励。',
      '奖励由邮件送达。押错则不退还。',
    ],
  }),
);
