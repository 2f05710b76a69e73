import type { Cell } from './steps';
import type { Attributes } from './values';

/** Somebody in the pack of a run. */
export interface TeamFightHeroBagData {
  /** His own in this fight. */
  uid: number;
  /** The elf that he is. */
  id: number;
  /** From 1 to 3, by how many of him were bought. */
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

/** Somebody with a place on the board: what his figure is made from. */
export interface SetRecord extends TeamFightHeroBagData {
  pos: Cell;
  attributes: Attributes;
}

/** A thing that helps a whole side. */
export interface TeamFightEquipBagData {
  id: number;
  lv: number;
  exp: number;
  isSelf: boolean;
}

/** Where somebody of the pack will stand. */
export interface ReadyRecord extends Cell {
  uid: number;
}

/** What somebody did in a fight. */
export interface BattleRecord {
  damage: number;
  getDamage: number;
  restore: number;
}

/** Somebody in a line-up as it is sent and kept: by his owner, who stands in columns 0 to 3. */
export interface PlacedHero {
  id: number;
  level: number;
  star: number;
  coord: { row: number; col: number };
}

export interface LineUp {
  /** Their order matters: among equals the first one acts first. */
  elves: readonly PlacedHero[];
  equips?: readonly { id: number; level: number }[];
}

/** Who won, as the battle sees it … */
export enum Result {
  Unknown = -1,
  Won = 0,
  Lost = 1,
  GaveUp = 2,
}

/** … and as it is told to the server and to the run. */
export enum FightResult {
  Lost = 0,
  Won = 1,
  /** Without losing anybody. */
  AllAlive = 2,
}
