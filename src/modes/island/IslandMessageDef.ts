/*
 * Defines the names of the island war's events and the arguments that listeners receive. The names
 * are built at run time from two lists, and the types are derived from the same lists, so that
 * both stay in step. The argument lists are merged into the `Events` of the message centre under
 * the full event name.
 */
import type { BuildingDetail, BuildingRecord, MoveInfo, MovePlayer } from './messages';

/**
 * Keys here are the event strings, not the property names of `IslandMessageDef`: `CAMP_LOSE` is
 * found under `ISLAND_CAMP_LOSE`.
 */
declare module '../../core/bus/MessageDef' {
  interface Events {
    ISLAND_STAGE_INFO_UPDATE: [oldStage?: number, newStage?: number];
    ISLAND_BUILDING_INFO_UPDATE: [change: { newInfo: BuildingRecord; oldInfo?: BuildingRecord }];
    ISLAND_BUILDING_CAMP_CHANGE: [building: number];
    /** The argument is an `AltarEffectType`. */
    ISLAND_ALTAR_EFFECT_CHANGE: [effect: number];
    ISLAND_ADD_MOVE_PLAYER: [player: MovePlayer];
    ISLAND_UPDATE_PLAYER_MOVE_INFO: [
      change: { playerId: string; newInfo: MoveInfo; oldInfo: MoveInfo; troops: number },
    ];
    /**
     * The old movement may be null or left out, so a listener must check it before comparing.
     */
    ISLAND_MYSELF_MOVE_INFO_UPDATE: [newInfo: MoveInfo, oldInfo?: MoveInfo | null];
    /** `campLost`: 1 if the players' camp was eliminated. */
    ISLAND_REMOVE_MOVE_PLAYERS: [playerIds: string[], campLost?: 1];
    ISLAND_CAMP_LOSE: [camp: number];
    /** `openQueue`: whether the queues of the building open too. Default: true. */
    ISLAND_JUMP_BUILDING_VIEWPORT: [building: number, openQueue?: boolean];
    ISLAND_BUILDING_DETAIL_INFO: [detail: BuildingDetail];
  }
}

/**
 * Property names whose event gets the prefix `ISLAND_`. `as const` keeps the literal names, from
 * which `Names` derives its keys; an event with arguments also needs an entry in `Events`.
 */
const short = [
  'UPDATE_BUILDING_RENDER_LAYER',
  'UPDATE_TILE_RENDER_LAYER',
  'BUILDING_CLICKED',
  'UPDATE_SMALL_MAP_GAMEOBJECT_VISIBLE',
  'UPDATE_MAP_SCENE_GAMEOBJECT_VISIBLE',
  'MYSELF_TROOPS_UPDATE',
  'MYSELF_RESTORE_UPDATE',
  'STAGE_INFO_UPDATE',
  'MYSELF_DEFEATED',
  'MYSELF_ENTER_BATTLE',
  'MYSELF_BATTLE_END_TIME_UPDATE',
  'AUTO_MODE_UPDATE',
  'TRACK_BUILDING_UPDATE',
  'BUILDING_INFO_UPDATE',
  'BUILDING_CAMP_CHANGE',
  'ALTAR_EFFECT_CHANGE',
  'ADD_MOVE_PLAYER',
  'UPDATE_PLAYER_MOVE_INFO',
  'MYSELF_MOVE_INFO_UPDATE',
  'MYSELF_ARRIVE_BUILDING',
  'REMOVE_MOVE_PLAYERS',
  'CAMP_LOSE',
  'BARRACKS_TROOPS_UPDATE',
  'SCENE_OBJECTS_CREATE_COMPLETE',
  'JUMP_BUILDING_VIEWPORT',
  'CLOSE_SMALL_MAP_PANEL',
  'LOSE_MYSELF_CAMP',
  'FOLLOW_STATUS_INFO_UPDATE',
  'FOLLOW_INFO_UPDATE',
  'KICK_FOLLOWER',
  'FOLLOW_APPROVAL_ADD',
  'FOLLOW_APPROVAL_REMOVE',
  'FOLLOW_APPROVAL_READ',
  'MY_APPLY_FOLLOW_LIST_UPDATE',
  'MY_CAMP_RANK_UPDATE',
  'BUILDING_DETAIL_INFO',
  'CAMP_USE_WOOD',
  'CAMP_INFO_UPDATE',
  'CAMP_COLLECT_MINE',
  'CAMP_LV_REWARD',
] as const;

/**
 * Here property and event are the same text, prefix included. In the list above,
 * `ISLAND_INFO_UPDATE` would become `ISLAND_ISLAND_INFO_UPDATE`.
 */
const whole = [
  'ISLAND_CAMP_EXP',
  'ISLAND_CAMP_TARGET',
  'ISLAND_CHOOSE_REBORN_BUILD',
  'ISLAND_CREDIT_REWARD_UPDATE',
  'ISLAND_COOPERATION_COUNT_UPDATE',
  'ISLAND_COOPERATION_RECORD_UPDATE',
  'ISLAND_USE_SUPPLY_BOX',
  'ISLAND_REPLENISH_TROOPS',
  'ISLAND_INFO_UPDATE',
  'ISLAND_MOVE_STATE_UPDATE',
] as const;

/**
 * A string that carries its event name in the type. The field `event` exists for type checking
 * only; at run time the value is a plain string.
 */
type Text<Event extends string> = string & { readonly event: Event };
/**
 * `Object.fromEntries` forgets which keys it was given, so the type is spelled out here and
 * asserted by the cast below. `MY_FOLLOW_TEAM_CACHE_UPDATE` is added separately because its event
 * name follows neither list.
 */
type Names = { readonly [Name in (typeof short)[number]]: Text<`ISLAND_${Name}`> } & {
  readonly [Name in (typeof whole)[number]]: Text<Name>;
};

/** Events of the island war. Unless stated otherwise they have no arguments. */
export const IslandMessageDef = {
  ...Object.fromEntries(short.map((name) => [name, `ISLAND_${name}`])),
  ...Object.fromEntries(whole.map((name) => [name, name])),
  MY_FOLLOW_TEAM_CACHE_UPDATE: 'ISLAND_MY_FOLLOW_TEAM_UPDATE',
} as unknown as Names & { readonly MY_FOLLOW_TEAM_CACHE_UPDATE: Text<'ISLAND_MY_FOLLOW_TEAM_UPDATE'> };
