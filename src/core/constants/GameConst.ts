import { say } from '../text/say';
import { ShakeViewPosProConfig, ShakeViewTimeProConfig } from './shakes';

/** Maps qualities, starting with 1, to values. After `first`, the list `repeated` is used again and again up to `last`. */
function byQuality<T>(first: readonly T[], repeated: readonly T[] = [], last = first.length): Record<number, T> {
  const table: Record<number, T> = {};
  for (let quality = 1; quality <= last; quality++)
    table[quality] = first[quality - 1] ?? repeated[(quality - first.length - 1) % repeated.length];
  return table;
}

const idsFrom = (first: number, count: number): Record<number, number> =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [i + 1, first + i]));

const FashionTypeToShowType = {
  5: 'sword',
  2: 'wing',
  17: 'spirit',
  301: 'wuqi',
  302: 'toukui',
  303: 'shenti',
  309: 'tui',
};

export enum EMOJI_GROUP {
  Bamboo = 1,
  Bread = 2,
  Panda = 3,
  dog = 4,
  Linkage = 5,
}

export enum ESuitType {
  normal = 0,
  linkage = 1,
  changeColor = 2,
}

/** Constants shared by several features. Constants of a single feature belong in its folder. */
export const GameConst = {
  HERO_SET_MAX_NUM: 3,
  MIN_BASE_ATTR_ID: 1,
  MAX_BASE_ATTR_ID: 4,
  HP_ATTR_ID: 1,
  ATK_ATTR_ID: 2,
  DEF_ATTR_ID: 3,
  SPD_ATTR_ID: 4,
  BUTTON_TOUCH_BEGIN_SCALE: 0.9,
  /** Denominator of ratios: 10000 is 100 %. */
  PERCENT_RATE: 10000,
  ITEM_ICON_UNKNOW_COUNT: -9999,
  TOPCONBAT_MAX_SKIP_COUNT: 5,
  SELF_OPEN_BOX_MOVE_ID: 9999,
  SELF_ATTACK_CREEPS_MOVE_ID: 9998,
  /** Range in px, and the same range in map cells. */
  OPEN_BOX_ATTACK_RANGE: 220,
  OPEN_BOX_ATTACK_BLOCK_RANGE: 3.4375,
  MOUNT_BUY_GRID_COST_ITEM_ID: 1,
  MOUNT_SHOW_STAR_MAX_COUNT: 5,
  MOUNT_PASSIVE_SKILL_COUNT: 4,
  OTHER_FATE_SKILL_PAGE_COUNT: 6,
  MOUNT_STAR_MAX_LEVEL: 40,
  ARENA_RANK_VIEW_REFRESH_TIME: 180000,
  /** Length of an animation frame in ms, at 30 and at 60 frames per second. */
  SEC_MILLI_PER_FRAME: 1000 / 30,
  SEC_MILLI_PER_FRAME_60: 1000 / 60,
  IDLE_MAP_ROLE_SPINE_SPEED: 1.5,
  SEC_SHAKE_TIME: 100,
  SEC_SHAKE_ROTATION: 10,
  ACTIVITY_FUND_NORMAL_OFFSET: 1,
  ACTIVITY_FUND_EXTAR_OFFSET: 2,
  ACTIVITY_FUND_SUPER_OFFSET: 4,
  ACTIVITY_FUND_MODULE_REWARD: 0,
  IDLE_MAP_RAID_DROPPED_ITEM_WAIT: 1000,
  SELF_ENTITY_NAME_COLOR: 0x85ff79,
  OTHER_ENTITY_NAME_COLOR: 0xfff78c,
  BOSS_ENTITY_NAME_COLOR: 0xff4c4c,
  MAP_ROLE_CAN_MOVE_BREAK_DIST_CELL: 3,
  MAP_ROLE_MOVE_BREAK_DIST_CELL: 2,
  MAP_ROLE_MOVE_BREAK_SPEED: 0.7,
  BOXTOWER_MIN_NUMBER: 2,
  SHARE_REFRESH_TIME: 60,
  ROLE_CREATE_JOB: 8,
  ROLE_CREATE_GENDER: 0,
  INITIAL_ROLE_SUIT: 28000,
  COMMON_ROLE_SUIT: 29999,
  SUIT_STAGE_STAR_COUNT: 5,
  FASHION_GOLD_BAND: 14001,
  /** Id that means "no outfit". */
  EMPTY_FASHION_ID: -99,
  GOOSE_SP_SUIT_ID: 28990,
  /** Name shown for players who have not chosen one. */
  get NAMELESS() {
    return say('无名修士');
  },
  PRESET_PLAN_MAX_COUNT: 3,
  SP_MOUNT_APPEARANCE_ID: 22016,
  SP_SWORD_WEAPEN_APPEARANCE_ID: 23012,
  SP_SWORD_WEAPEN_APPEARANCE_ID_1: 29061,
  HUAWEI_AGENT_ID: 17000001,
  GET_BLOCK_PLAYER_LIST_LIMIT: 20,
  FRAME_RATE: { HIGH: 60, LOW: 30 },
  ShakeViewPosProConfig,
  ShakeViewTimeProConfig,

  QUAILTY_NAME: idsFrom(30070001, 10), // 普通
  EQUIP_QUALITY_NAME: idsFrom(30070101, 41), // 凡品
  QUAILTY_COLOR: byQuality(
    [
      0xd5ffef, 0xb3ffaf, 0xbccfff, 0xd9c0ff, 0xfeff93, 0xffae55, 0xfe6161, 0xff99ed, 0xc8d6ff, 0xbdffdb, 0xc1f4ff,
      0xe5d5ff, 0xfff15b, 0xffcba1, 0xffd1d1, 0xffcece, 0xb4ffeb,
    ],
    [0x309e00, 0x0054ff, 0xa200ff, 0x886600, 0xdd6800, 0xec002c, 0xff00fc, 0x018ec3],
    41,
  ),
  QUAILTY_STROKE_COLOR: byQuality(
    [
      0x4a5850, 0x2c7239, 0x1d407a, 0x4e2b6f, 0x665818, 0x884300, 0x68000b, 0x860081, 0x2e2ec9, 0x00743f, 0x1242a2,
      0x8000b5, 0x725b00, 0xba5200, 0xa70000, 0x8f0040, 0x006c87,
    ],
    [0xffea00, 0xffea00, 0xffea00, 0xfff721, 0xfff721, 0xfff721, 0xfff721, 0xfff721],
    41,
  ),
  QUAILTY_COLOR_LIGHT: byQuality([
    0x5c5c5c, 0x488c56, 0x4b62b9, 0x8654d0, 0x9b9600, 0xde5b19, 0xd42549, 0xe24bd2, 0x00b1cf, 0xffae00,
  ]),
  QUALITY_SHOW_BG_COLOR: [
    0xffffff, 0xc8c9bf, 0xaecba9, 0x8a99c2, 0xc1a8dc, 0xdfc68a, 0xf7ac71, 0xe7918f, 0xeeaacf, 0x9fd3e0,
  ],
  QUALITY_SHOW_BG: {
    0: 'ui_hjsj_bm_di5',
    ...Object.fromEntries(Array.from({ length: 33 }, (_, i) => [i + 9, `ui_hjsj_bm_di${i + 9}`])),
  } as Record<number, string>,

  WEEK_DAY_LANGUAGE_ID: idsFrom(30020207, 7), // 周一
  FashionTypeToEquipType: { 301: 1, 302: 2, 303: 3, 309: 9 } as Record<number, number>,
  FashionTypeToShowType: FashionTypeToShowType as Record<number, string>,
  ShowTypeToFashionType: {
    ...Object.fromEntries(Object.entries(FashionTypeToShowType).map(([type, show]) => [show, Number(type)])),
    lian: 0,
    pet: 6,
    footPrint: 105,
  } as Record<string, number>,
  /** Reason why a purchase does not fit into the bag → text id of the message. */
  PackageItemOverflowTips: { 33: 30032789 } as Record<number, number>, // 碎片已足够，无需再购买
  /** Limit type of a shop entry → text id of the label before the number. */
  ShopLimitTypeLangConfig: {
    1: 30010008, // 每日限购
    2: 30010009, // 每周限购
    3: 30020242, // 每月限购
    4: 30033950, // 终身限购
    5: 30020258, // 活动限购
    6: 30020306, // 本期限购
  } as Record<number, number>,
  /** Limit type of a gift pack → text id of the label before the remaining purchases. */
  LimitTypeLableId: {
    0: 30020153, // 不限购
    1: 30033527, // 今日剩余
    2: 30033537, // 本周剩余
    3: 30033538, // 本月剩余
    4: 30033524, // 剩余
    6: 30020307, // 活动剩余
  } as Record<number, number>,
  /** Id of the shop entry that sells top arena tickets. */
  TopArenaTicketShopId: 1_000_027,
  // Scrolling messages: number of lanes, y of the first lane, lane distance and minimum gap in px, speed in px per second.
  MqrqueeLineNum: 1,
  MarqueeStartY: 130,
  MqrqueeVerGap: 76,
  MarqueeHoriGap: 80,
  MarqueeSpeed: 90,
  // Scrolling wishes in the temple, with the same settings.
  TempleLineNum: 4,
  TempleStartY: 102,
  TempleVerGap: 76,
  TempleHoriGap: 200,
  TempleSpeed: 100,
  /** Text colours of messages that players send with fireworks. */
  QiXiTalkTextColor: [0xfcf3f2, 0xff87ff, 0x78fbf2, 0xffef79, 0xfbb578],
  /** Item types that are fragments of another item. */
  PieceType: { 25: true, 26: true, 36: true, 95: true } as Record<number, boolean>,
  RebornSimQualityColor: byQuality([0x888888, 0x479962, 0x6893bc, 0x9d6aba, 0xc4a100, 0xe68b4e, 0xcd6868]),
  RebronSimElementIconRes: Object.fromEntries([1, 2, 3, 4, 5].map((n) => [70 + n, `ls_bm_wuxing_${n}`])) as Record<
    number,
    string
  >,
  EMOJI_GROUP,
  ESuitType,
};
