import { Rectangle } from '../../engine';
import {
  AltarEffectType,
  BuildingAreaType,
  GUARD_HEAD,
  GuideStartStep,
  IslandCampType,
  IslandFollowerState,
  IslandFollowStatus,
  IslandPlayerState,
  MAP_COL,
  MAP_ROW,
  Relation,
  SceneGuideId,
  StartGuideId,
} from './constants';

const CAMP_NAMES = 30099023; // 无主
const MOST_CAMPS = 32;

/** Size of the whole map in px, for tiles with this outer radius. */
const mapOf = (radius: number): Rectangle =>
  new Rectangle(0, 0, MAP_COL * 1.5 * radius, MAP_ROW * Math.sqrt(3) * radius);

const colors = [
  [0xffd65e, 0x5f3f11],
  [0xa9ff7f, 0x275941],
  [0xb6d0ff, 0x002dbe],
  [0x00f6ff, 0x195f7c],
  [0xe0a8ff, 0x61157a],
  [0xffbfab, 0x682c12],
  [0xff6565, 0x470000],
  [0xffb1ea, 0x940846],
];

export const IslandConst = {
  MAP_COL,
  MAP_ROW,
  MAP_RECT: mapOf(90),
  SMALL_MAP_RECT: mapOf(32),
  GUIDE_MAP_RECT: new Rectangle(0, 0, 960, 1680),
  /** The picture of a tile by its `tileResType`, for each round. */
  TileRes: [
    ['caodi', 'shumu', 'shanshidikuai', 'shumu', 'shumu', 'shenyuandikuai'],
    ['bingkuai', 'bingshan', 'bingshan', 'bingshan', 'bingshan', 'shenyuandikuai'],
    ['shadi', 'shulin', 'shulin', 'shulin', 'shulin', 'shenyuandikuai'],
  ],
  /** File → size of the picture, if it is already loaded. */
  BuildingImgInfos: {} as Record<string, { width: number; height: number }>,
  Relation,
  BuildingAreaType,
  AltarEffectType,
  MonsterHead: { headId: GUARD_HEAD, nameId: 30099056, reportId: 30099217 }, // {0}号守卫 / 守卫
  /** Text ids by camp. 0: no camp. */
  CampNameId: Object.fromEntries(Array.from({ length: MOST_CAMPS + 1 }, (_, camp) => [camp, CAMP_NAMES + camp])) as {
    readonly [camp: number]: number;
  },
  /** In ms. */
  DELAY_AUTO_ATK: 100,
  ISLAND_MAP_QUEUE_COUNT: 5,
  SoundId: { BG: 13001, RestoreTroop: 13002, Battle: 13003, Build: 13004 },
  IslandFollowStatus,
  IslandPlayerState,
  IslandFollowerState,
  IslandCampType,
  /** By colour index of a camp (`getColorCamp`), from 1. */
  IslandCampColor: Object.fromEntries(
    colors.map(([color, strokeColor], i) => [i + 1, { color, strokeColor }]),
  ) as Readonly<Record<number, { color: number; strokeColor: number }>>,
  GuideMonsterHp: 1000,
  /** In s. */
  GuideFightShowTime: 5,
  GuideRobotDBID: 'ROBOT',
  StartGuideId,
  SceneGuideId,
  GuideStartStep,
} as const;
