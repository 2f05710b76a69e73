/** Music of a match, except during the race itself. */
export const MATCH_MUSIC = 'horseRace_revealCard_mp3';

/** Stage of the season. */
export enum StageType {
  STAGE_OFF = 0,
  /** Friend rooms and casual races are open. */
  STAGE_ON = 1,
  /** Ranked races run. */
  STAGE_RACE_START = 2,
  STAGE_RACE_END = 3,
}

/** State of the match in a room. */
export enum RoomStatus {
  PREPARE = 0,
  SELECT = 1,
  SHOWSELECT = 2,
  RACING = 3,
  SHOWRESULT = 4,
  SETTLE = 5,
}

export enum PlayerPreparedStatus {
  NOT_PREPARED = 0,
  PREPARED = 1,
  SELECTED = 2,
}

export enum HorseRaceCreateRoomType {
  /** A friend room that others enter by its number. */
  NORMAL = 0,
  /** A casual race against random opponents. */
  MATCH = 1,
  QUALIFYING = 2,
}

export enum HorseRaceRoomMode {
  NORMAL = 0,
  /** Includes cards with effects. */
  ITEM = 1,
}

export enum PlayerRoleType {
  PLAYER = 0,
  SPECTOR = 1,
}

export enum HorseTierType {
  TIER1 = 1,
  TIER2 = 2,
  TIER3 = 3,
}

export enum GameEventType {
  PLAYCARD = 0,
  GETCARD = 1,
  ADDBUFF = 2,
  FINISH = 3,
}

/** Type of a card or of an effect on a horse. For cards, 0 is an ordinary one. */
export enum EffectType {
  PLAY_CARD_SPEED_UP = 0,
  PORP_SPEED_UP = 1,
  /** Banana: one horse stumbles. */
  SINGLE_SPEED_DOWN = 2,
  /** Logs: all other horses have to jump. */
  ALL_SPEED_DOWN = 3,
  SHIELD = 4,
  DRAW_CARD = 5,
  /** The horse reaches further ahead than it runs. */
  TONGUE = 6,
}

export enum PlayCardUIVisType {
  INIT = 0,
  CAN_PLAY = 1,
  CAN_NOT_PLAY = 2,
}

export enum EntityAminType {
  PRE1 = 100,
  PRE2 = 101,
  PRE3 = 102,
  RUN1 = 110,
  RUN2 = 111,
  TONGUE1 = 120,
  TONGUE2 = 121,
  TONGUE3 = 122,
  JUMP = 130,
  TRIP = 140,
}

export const EntityAminName: Record<EntityAminType, string> = {
  [EntityAminType.PRE1]: 'm_stand_1',
  [EntityAminType.PRE2]: 'm_stand_2',
  [EntityAminType.PRE3]: 'm_stand_3',
  [EntityAminType.RUN1]: 'm_move_1',
  [EntityAminType.RUN2]: 'm_move_2',
  [EntityAminType.TONGUE1]: 'm_move_3_1',
  [EntityAminType.TONGUE2]: 'm_move_3_2',
  [EntityAminType.TONGUE3]: 'm_move_3_3',
  [EntityAminType.JUMP]: 'jump',
  [EntityAminType.TRIP]: 'trip',
};

/** All constants of the race in one object. */
export const HorseRaceConst = {
  StageType,
  RoomStatus,
  PlayerPreparedStatus,
  HorseRaceCreateRoomType,
  HorseRaceRoomMode,
  PlayerRoleType,
  HorseTierType,
  GameEventType,
  EffectType,
  PlayCardUIVisType,
  EntityAminType,
  EntityAminName,
};

/** Item ids. */
export const [TICKET, COIN, DOUBLE_CARD, PROTECT_CARD] = [414, 415, 416, 417];
/** Type of the season's task list. */
export const TASKS = 17;
export const ROUNDS = 3;
export const SEATS = 4;
/** Ranked races cannot start during this time in ms before the end of the season. */
export const LAST_CALL = 600_000;
