/** Types of defenders. The names come from the tables. */
export enum DefenderType {
  /** Archer. Only he can stand on a tower. */
  ZGL = 1,
  /** Attacks along his column. */
  GY = 2,
  /** Attacks along his row. */
  ZF = 3,
  /** A pot of coins, opened for more swaps. */
  TQ = 4,
  /** An ice lamp, which slows monsters on its cell. */
  JST = 5,
}

/** The cells in which a defender looks for monsters. */
export enum SeekType {
  None = 0,
  Around_Cell = 1,
  Vertical = 2,
  Horizontal = 3,
  Self_Cell = 11,
}

export enum GameMode {
  Normal = 0,
  /** All swaps are converted into time. */
  SwapToTime = 1,
  Countdown = 2,
}

export enum Stage {
  None = 0,
  Synthesis = 1,
  Battle = 2,
}

/** The part of a round that a report covers. */
export enum CheckState {
  None = 0,
  PlayerOprate = 1,
  Battle = 2,
}

/** Sources of swaps. */
export enum StepEvent {
  None = 0,
  BaseStep = 1,
  Skill = 2,
  DailyBySkill = 3,
  Combo = 4,
  Chest = 5,
  MultiEliminate = 6,
  Undo = 7,
  GM = 99,
}

/** Sources of hit points. */
export enum HealthEvent {
  BaseHealth = 1,
  AddMaxHealth = 2,
  PerfectRound = 3,
  Coin = 4,
  Revive = 5,
  ReviveBoss = 6,
  GM = 99,
}

/** The type of rounds with a boss. */
export const BOSS_ROUND = 2;
