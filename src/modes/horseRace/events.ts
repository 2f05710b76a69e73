/*
 * Builds the lookup table through which the race announces and observes its events. One list of
 * names feeds both the runtime object and its type, so a name added there appears in both.
 */
import type { Events } from '../../core/bus/MessageDef';

/**
 * Literal types survive through `as const`, while `satisfies` makes the compiler reject a name
 * that is not a key of `Events`.
 */
const names = [
  'HORSE_RACE_ON_MATCH_INFO',
  'HORSE_RACE_ON_ROOM_OTHER_ENTER',
  'HORSE_RACE_ON_ROOM_LEAVE',
  'HORSE_RACE_ON_PLAYER_STATUS_UPDATE',
  'HORSE_RACE_ON_START_NEW_ROUND',
  'HORSE_RACE_ON_ROOM_EVENT',
  'HORSE_RACE_ON_ROOM_EMOJI',
  'HORSE_RACE_ON_ROOM_SWITCH_MODE',
  'HORSE_RACE_ON_SPECTATOR_ADD',
  'HORSE_RACE_ON_SPECTATOR_LEAVE',
  'HORSE_RACE_ON_ROOM_SWITCH_SEAT',
  'HORSE_RACE_ON_BULLET_CHAT',
  'HORSE_RACE_ON_WATCH_PLAYER_INFO',
  'HORSE_RACE_ON_WATCH_PLAYER_SELECT',
  'HORSE_RACE_ON_SPECTATE_SWITCH',
  'HORSE_RACE_ON_VIP_ACTIVE',
  'HORSE_RACE_ON_RECEIVE_VIP_REWARD',
  'HORSE_RACE_ON_RECEIVE_GRADE_REWARD',
  'HORSE_RACE_ON_RANK_INFO_UPDATE',
  'HORSE_RACE_ON_RECEIVE_RANK_INFO',
  'HORSE_RACE_ON_FINISH_GAME',
  'HORSE_RACE_ON_MULTI_CHANGE',
  'HORSE_RACE_ON_SETTLEMENT_UPDATE_DATA',
] as const satisfies (keyof Events)[];

type Name = (typeof names)[number];

/** Events of the race. The text of each event equals its name. */
export const HorseRaceMessageDef = Object.fromEntries(names.map((name) => [name, name])) as unknown as {
  readonly [Each in Name]: string & { readonly event: Each };
};
