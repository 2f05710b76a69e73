import type { XY } from '../../../core/random/MathUtils';
import { MoveTeam } from './MoveTeam';

/** The creatures of the home ground. */
export class CreepsMoveTeam extends MoveTeam {}

export class DungeonMonsterMoveTeam extends MoveTeam {}

/** Who has places of his own to be at. */
export class BerzMoveTeam extends MoveTeam {
  berzPoints: XY[] = [];
}
