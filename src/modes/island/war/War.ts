import type { IslandPlayerState } from '../constants';
import type { BuildingDetail, MoveInfo } from '../messages';

/** What the windows of a war read and ask for. The live war and the tutorial both provide it. */
export interface War {
  readonly camp: number;
  /** Where the player is; 0: nowhere. */
  readonly building: number;
  readonly troops: number;
  readonly maxTroops: number;
  readonly state: IslandPlayerState;
  readonly moveInfo: MoveInfo | null;
  /** Until then the player fights. */
  readonly battleEndTime: number;
  readonly autoMode: boolean;

  getBuildDataByUId(building: number): BuildingDetail | undefined;
  getCampName(camp: number): string;
  getServerName(camp: number): string;
  /** Index of the camp's colour; 0 if the camp is not in this war. */
  getColorCamp(camp: number): number;
  getMonsterNameById(monster: number): string;
  /** Fills `path` with the cells of the march, beginning with the current one. */
  isCanMoveToBuilding(building: number, showTip?: boolean, path?: number[]): boolean;
  requestMove(building: number, showTip?: boolean, done?: () => void): void;
  isCanSpeedUp(showTip?: boolean): boolean;
  requestSpeedUp(showTip?: boolean): void;
  requestAtk(playerId: string | null, monsterId: number | null, isAuto?: boolean): void;
  requestAtkFirstEnemy(showTip?: boolean, done?: (found: boolean) => void, unknown?: () => void): void;
  requestTrackBuilding(building: number, done?: () => void): void;
  updateMove(info: MoveInfo | null | undefined): void;
}
