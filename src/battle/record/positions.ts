/** Kind of fighter at a position. */
export enum BattlePosKind {
  Fighter = 0,
  PET = 1,
  FATE = 2,
  Artifact = 3,
  SWORD = 4,
  VALHALLA = 5,
  FISH = 6,
  Bloodline = 7,
  PET_SOUL = 8,
  Elf = 9,
  ORB = 10,
  VALHALLA_FORMATION = 11,
}

/** Positions of the left side. */
export const Pos = {
  actor: 1,
  pet: 10_100,
  artifact: 10_301,
  mount: 10_401,
  valhalla: 10_501,
  bloodline: 10_700,
  elf: 10_901,
} as const;

const SHOWN = [BattlePosKind.Fighter, BattlePosKind.PET, BattlePosKind.Bloodline];

export const getEntityTypeByPos = (position: number): BattlePosKind => Math.floor((Math.abs(position) % 10_000) / 100);

/** The acting position. Pets and bloodlines act themselves; other helpers act through the main fighter. */
export const parseCaster = (position: number): number =>
  SHOWN.includes(getEntityTypeByPos(position)) ? position : Math.sign(position);

/** Whether the fighter stands on the field. Others are only icons. */
export const isModel = (position: number): boolean => position !== 0 && SHOWN.includes(getEntityTypeByPos(position));

export const isElfAtk = (position: number): boolean => getEntityTypeByPos(position) === BattlePosKind.Elf;
