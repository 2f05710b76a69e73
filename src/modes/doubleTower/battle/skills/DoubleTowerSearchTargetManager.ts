import type { Camp } from '../../constants';
import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import type { Point } from '../show';

export interface SearchRequest {
  camp: Camp;
  pos?: Point;
  /** The searcher. */
  searchId?: number;
  exSkillTargetNum?: number;
}

/** Finds whom skills, buffs and summoned units act on. */
export class DoubleTowerSearchTargetManager extends DoubleTowerBaseManager {
  /** Entities of a row in `DoubleTowerSkillTargetConfig`. */
  GetSearchTargetIds(_target: number, _request: SearchRequest): number[] {
    return [];
  }
}
