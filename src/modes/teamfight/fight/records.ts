import type { Cell } from './steps';
import type { Attributes } from './values';

/** A hero owned in a run. */
export interface TeamFightHeroBagData {
  /** Unique in this fight. */
  uid: number;
  /** Elf id. */
  id: number;
  /** Level from 1 to 3, depending on the number of purchased copies. */
  lv: number;
  /** The stars of the elf. */
  starLv: number;
  exp: number;
  state: HeroState;
  isSelf: boolean;
  race: number[];
  job: number[];
}

export enum HeroState {
  InPack = 2,
  Placed = 3,
  OnBoard = 4,
}

/** A hero on the board, with the data for his figure. */
export interface SetRecord extends TeamFightHeroBagData {
  pos: Cell;
  attributes: Attributes;
}

/** Equipment that supports a whole side. */
export interface TeamFightEquipBagData {
  id: number;
  lv: number;
  exp: number;
  isSelf: boolean;
}

/** Planned position of a hero. */
export interface ReadyRecord extends Cell {
  uid: number;
}

/** Statistics of a hero in a fight. */
export interface BattleRecord {
  damage: number;
  getDamage: number;
  restore: number;
}

/** A hero in a line-up as it is sent and stored, from the owner's point of view (columns 0 to 3). */
export interface PlacedHero {
  id: number;
  level: number;
  star: number;
  coord: { row: number; col: number };
}

export interface LineUp {
  /** The order matters: among equally fast heroes, the first one acts first. */
  elves: readonly PlacedHero[];
  equips?: readonly { id: number; level: number }[];
}

/** Result in the calculation. */
export enum Result {
  Unknown = -1,
  Won = 0,
  Lost = 1,
  GaveUp = 2,
}

/** Result as sent to the server and used by the run. */
export enum FightResult {
  Lost = 0,
  Won = 1,
  /** Won without losses. */
  AllAlive = 2,
}
