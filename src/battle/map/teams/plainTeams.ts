import type { XY } from '../../../core/random/MathUtils';
import { MoveTeam } from './MoveTeam';

/** Monsters of the home map. */
export class CreepsMoveTeam extends MoveTeam {}

export class DungeonMonsterMoveTeam extends MoveTeam {}

/** A character with fixed positions. */
export class BerzMoveTeam extends MoveTeam {
  berzPoints: XY[] = [];
}
