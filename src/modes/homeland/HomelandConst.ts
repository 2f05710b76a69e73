/** The mode of the homeland window, which determines what a tap on a building does. */
export enum HomelandOperateMode {
  NONE = 0,
  /** The player's own home. */
  NORMAL = 1,
  LAYOUT = 2,
  INVENTORY = 3,
  /** A single building is being placed or moved. */
  BUILDING = 4,
  /** Another player's home. */
  OTHER = 5,
  PHOTO = 6,
}
/** The numbers of a tile. */
export enum HomelandTileDataIndex {
  /** 1: a building can be placed here now. */
  BUILDABLE = 0,
  /** The area level that unlocks the tile. */
  AREA = 1,
  /** 1: land, 2: water, 3: path for walking. */
  TYPE = 2,
  WALKABLE = 3,
}
export enum BuildingType {
  FUNCTION = 1,
  /** Produces a material, and levels up over time. */
  RESOURCE = 2,
  /** A decoration, which can be placed freely and is upgraded with pieces. */
  NORMAL = 3,
}
export enum BuildingSubType {
  BILLBOARD = 100,
  TREE = 101,
  STATUE = 102,
  MESSAGE_BOARD = 103,
}
export enum FloatUIType {
  RES = 1,
  AREA = 2,
}
export enum BuildingChangeType {
  NEW = 1,
  CHANGE = 2,
  DELETE = 3,
}
/** The attributes of decorations, which are added up. */
export enum BuildingAttr {
  PROSPEROUS = 1001,
  GEOMANCY = 1002,
  PRACTICAL = 1003,
  BEAUTILFUL = 1004,
}
export enum DrawRewardType {
  PIECE = 1,
  ITEM = 2,
}
export enum DrawButtonType {
  FREE = 1,
  ONCE = 2,
  TEN = 3,
}
export enum ConstructStatus {
  None = 0,
  Tile = 1,
  Buildings = 2,
  UI = 3,
}
export enum BUILDING_PLACE_TYPE {
  LAND = 1,
  WATER = 2,
}
export enum HomelandNpcType {
  Npc = 1,
  Worker = 2,
}

/** Creates names that end with their key, such as "card_2". */
const keyed = (start: string, keys: readonly number[]): Readonly<Record<number, string | undefined>> =>
  Object.fromEntries(keys.map((key) => [key, start + key]));

/** Numbers and pictures of the homeland. */
export const HomelandConst = {
  // Number of tiles per frame when the scene is built or removed.
  ASYNC_CREATE_TILE_COUNT_PER_FRAME: 800,
  ASYNC_DELETE_TILE_COUNT_PER_FRAME: 800,
  ASYNC_CREATE_BUILDING_COUNT_PER_FRAME: 100,
  ASYNC_DELETE_BUILDING_COUNT_PER_FRAME: 200,
  ASYNC_CREATE_PLAYER_COUNT_PER_FRAME: 10,

  /** The height of a tile in px. It is twice as wide. */
  SHORT_DIAGONAL: 32,
  MAP_WIDTH: 3232,
  MAP_HEIGHT: 2800,
  /** The ground's picture is cut into squares of this size. */
  CHUNK_SIZE: 512,

  BUILDING_MAX_STAR_COUNT: 5,
  AREA_BUILDABLE_COLOR: 0x65ff82,
  AREA_UNBUILDABLE_COLOR: 0xed4848,
  AREA_ALPHA: 0.7,
  BILLBOARD_ID: 170000,
  /** The area whose sign is initially in the centre of the view. */
  INIT_BILLBOARD_AREA_LV_POS: 2,
  INIT_SCALE: 0.84,
  /** Minimum interval in ms between two reports of the player's position. */
  MOVE_SYNC_MIN_INTERVAL: 300,
  /** Number of pieces to choose from in an exchange. */
  EXCHANGE_CHOOSE_COUNT: 8,
  MOUNT_APPEARANCE_ID: 22114,
  /** Suits with which the mount is still visible in the homeland. */
  SP_SUIT_SHOW_MOUNT_LIST: [28990, 28010, 28020, 28030] as readonly number[],
  /** Materials that can be obtained from packs. */
  CAN_USE_PACK_RES_ITEM: [220, 221, 222, 223] as readonly number[],

  STAR_RES: keyed('hzg_zjm_bm_star_', [0, 1, 2, 3, 4, 5, 6, 7, 8, 9]),
  BUILDING_QUALITY_BG_RES: { ...keyed('hzg_zjm_bm_kp_', [0, 2, 3, 4, 6, 7]), 1: 'hzg_zjm_bm_kp_0' } as Readonly<
    Record<number, string | undefined>
  >,
  BUILDING_TYPE_RES: { 1: 'hzg_jzlb_bm_ludibiaoqian', 2: 'hzg_jzlb_bm_shuishangbiaoqian' } as Readonly<
    Record<number, string | undefined>
  >,
  TILE_LOAD_RES: {
    1: 'hzg_zjm_bm_fh_green',
    2: 'hzg_zjm_bm_fh_yellow',
    3: 'hzg_zjm_bm_fh_orange',
    4: 'hzg_zjm_bm_fh_red',
  } as Readonly<Record<number, string | undefined>>,
  QUALITY_ANY_BUILDING_BG: keyed('hzg_fwxs_bm_sjdi_', [2, 3, 4, 6, 7]),
  QUALITY_ANY_BUILDING_NAME: {
    2: 'hzg_fwxs_txt_sjyouxiu',
    3: 'hzg_fwxs_txt_sjjingliang',
    4: 'hzg_fwxs_txt_sjxiyou',
    6: 'hzg_fwxs_txt_sjshishi',
    7: 'hzg_fwxs_txt_sjchuanshuo',
  } as Readonly<Record<number, string | undefined>>,
  QUALITY_CLUE_BUILDING_BG: keyed('hzg_fwxs_bm_xsdi_', [2, 3, 4]),

  HomelandTileDataIndex,
  HomelandOperateMode,
  BuildingType,
  BuildingSubType,
  FloatUIType,
  BuildingChangeType,
  BuildingAttr,
  DrawRewardType,
  DrawButtonType,
  ConstructStatus,
  BUILDING_PLACE_TYPE,
  HomelandNpcType,
};

/** Ids of special buildings, items and adverts. */
export const TREE = 170011;
export const STATUE = 170012;
/** An item that adds a worker. */
export const WORKER = 226;
/** Counters for today's tributes and free draws. */
export const TRIBUTES = -32;
export const FREE_DRAWS = -33;
export const SPEED_ADVERT = 25;
export const DRAW_ADVERT = 26;
/** Slot of the homeland among the sources of attributes. */
export const ATTRIBUTE_SLOT = 17;
/** Type of tile → attribute that raises the values of all buildings there, in 1/10000. */
export const PLACE_BONUS: Readonly<Record<number, number>> = { 1: 701, 2: 702 };
