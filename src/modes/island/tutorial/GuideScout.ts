/*
 * Answers whether the player can attack a building of the tutorial, and by which path. The checks
 * read the records in _buildDataList, while troops and state come from the subclass.
 * canAttackBuilding tests owner, troops and state before it searches for a path, and logs the
 * reason for a refusal. Searches start at the building that getMyCurrentBuilding picks.
 */
import type { OddqCoordinate } from '../../../battle/map/tiles/CoordinateUtil';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { IslandPlayerState as State } from '../constants';
import type { BuildingDetail } from '../messages';
import { type Blocked, findWay, isPassable, nextStep, straightStep, walk } from './paths';
import { OWN_CAMP } from './people';

/**
 * Returns false, so that a check can log its reason and refuse in a single statement.
 */
const fail = (why: string): false => {
  console.log(`island tutorial: ${why}`);
  return false;
};

export interface AttackPath {
  canAttack: boolean;
  /** Cells from start to target; empty if there is no path. */
  path: number[];
  /**
   * Steps instead of cells: a path of 4 cells has distance 3, and an empty path has 0 instead of
   * -1.
   */
  distance: number;
}

/** Functions to check the map of the tutorial during development. Players do not see their results. */
export abstract class GuideScout extends BaseSystem {
  protected _buildDataList: Record<number, BuildingDetail> = {};

  abstract get troops(): number;
  abstract getState(): State;

  getBuildDataByUId = (building: number): BuildingDetail | undefined => this._buildDataList[building];

  canAttackBuilding(building: number): boolean {
    const detail = this.getBuildDataByUId(building);
    if (!detail) return fail(`there is no building ${building}`);
    if (detail.camp === OWN_CAMP) return fail(`the player holds ${building}`);
    if (this.troops <= 0) return fail('the player has no troops');
    if (this.getState() === State.Move) return fail('the player is marching');
    return this.hasReachablePath(building) || fail(`no way leads to ${building}`);
  }

  hasReachablePath(building: number): boolean {
    const start = this.getMyCurrentBuilding();
    if (!start) return fail('the player holds no building');
    return start === building || this.findPathToBuilding(start, building).length > 0;
  }

  /** The first building held by the player; 0 for none. */
  getMyCurrentBuilding(): number {
    // Object.values lists integer keys in ascending order, so among several own buildings the
    // smallest key wins, not the latest capture.
    return Object.values(this._buildDataList).find(({ camp }) => camp === OWN_CAMP)?.id ?? 0;
  }

  getAttackPathInfo(building: number): AttackPath {
    const path = this.findPathToBuilding(this.getMyCurrentBuilding(), building);
    // A path can be present although canAttack is false, for example when the player has no
    // troops.
    return { canAttack: this.canAttackBuilding(building), path, distance: Math.max(0, path.length - 1) };
  }

  /**
   * Looks only at the owner: troops, marches and paths do not matter here, and nothing is logged.
   */
  checkCanAtk(building: number): boolean {
    const detail = this.getBuildDataByUId(building);
    return !!detail && detail.camp !== OWN_CAMP;
  }

  atkBuilding(building: number): boolean {
    const can = this.canAttackBuilding(building);
    console.log(`island tutorial: ${building} ${can ? 'can' : 'cannot'} be attacked`);
    return can;
  }

  // ---- paths

  findGuideMapPath = findWay;
  findPathToBuilding = (from: number, to: number): number[] => this.findGuideMapPath(from, to);
  isCoordinatePassable = isPassable;
  getNextHexStep = nextStep;

  /**
   * Differs from findHexPath only in the function that chooses each next step.
   */
  checkDirectPath = (from: OddqCoordinate, to: OddqCoordinate, blocked: Blocked = []): number[] =>
    walk(from, to, blocked, straightStep);
  findHexPath = (from: OddqCoordinate, to: OddqCoordinate, blocked: Blocked = []): number[] =>
    walk(from, to, blocked, nextStep);
}
