/** Stage of the event. Maps are open only in `Cores` and `Flag`. */
export enum RivalStage {
  None = 0,
  BeforeCores = 1,
  Cores = 2,
  BeforeFlag = 3,
  Flag = 4,
  Over = 5,
}

/** Types of characters on the map, and of the fights against them. */
export enum RivalKind {
  Robot = 61,
  Player = 62,
  Defender = 63,
}

/** Types of objects on the map: keys of `CrossRivalPositionConfig` and `CrossRivalSceneItemConfig`. */
export enum RivalPlace {
  /** Small and large herb patches. */
  Box = 1,
  LargeBox = 2,
  Core = 3,
  Flag = 4,
  Robot = 5,
}

export enum CrossRivalBoxStatus {
  can = 0,
  opening = 1,
  break = 2,
  finish = 3,
}

/** Effects of items. `Explode` counts charges; the others last until a time. */
export enum RivalEffect {
  Stealth = 1,
  /** Restores HP immediately; it has no duration and is never displayed. */
  Heal = 2,
  Speed = 3,
  CoreHaste = 4,
  Fury = 5,
  /** Attacks on cores are not weakened by defenders. */
  Pierce = 6,
  Explode = 7,
}

/** Id of the effect that follows `Fury`. */
export const TIRED = 100_005;

/** Full HP of characters, cores and the flag. */
export const FULL_HP = 10_000;
/** Walking speed in px per second. */
export const WALK_SPEED = 210;
export const ROBOT_IDS = 610_000;

export const isFightStage = (stage: number): boolean => stage === RivalStage.Cores || stage === RivalStage.Flag;

export const boxId = (type: number, index: number): number => 100 * type + index;
export const boxType = (id: number): number => Math.floor(id / 100);
export const boxIndex = (id: number): number => id % 100;
/** Id of a core's defender on the map; `place` counts from 0. */
export const defenderId = (core: number, place: number): string => String(100 * core + place);

/** Size of a character's head. It depends on his power compared with the usual power on the map. */
export function headScale(power: number, usual: number): number {
  const ratio = usual > 0 ? power / usual : 1;
  if (ratio < 0.5) return 0.8;
  if (ratio < 2) return 1;
  return ratio < 8 ? 1.5 : 2;
}

/** Body radius in px of a head of this size. */
export const bodyRadius = (scale: number): number => Math.ceil(60 * scale);
