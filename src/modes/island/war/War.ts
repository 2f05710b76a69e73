import type { IslandPlayerState } from '../constants';
import type { BuildingDetail, MoveInfo } from '../messages';

/** Data and requests of a war that its windows use. The real war and the tutorial implement it. */
export interface War {
  readonly camp: number;
  /** The player's building; 0 for none. */
  readonly building: number;
  readonly troops: number;
  readonly maxTroops: number;
  readonly state: IslandPlayerState;
  readonly moveInfo: MoveInfo | null;
  /** End of the player's current fight in ms. */
  readonly battleEndTime: number;
  readonly autoMode: boolean;

  getBuildDataByUId(building: number): BuildingDetail | undefined;
  getCampName(camp: number): string;
  getServerName(camp: number): string;
  /** Index of the camp's colour; 0 if the camp does not take part. */
  getColorCamp(camp: number): number;
  getMonsterNameById(monster: number): string;
  /** Fills `path` with the cells of the march, starting with the current one. */
  isCanMoveToBuilding(building: number, showTip?: boolean, path?: number[]): boolean;
  requestMove(building: number, showTip?: boolean, done?: () => void): void;
  isCanSpeedUp(showTip?: boolean): boolean;
  requestSpeedUp(showTip?: boolean): void;
  requestAtk(playerId: string | null, monsterId: number | null, isAuto?: boolean): void;
  requestAtkFirstEnemy(showTip?: boolean, done?: (found: boolean) => void, unknown?: () => void): void;
  requestTrackBuilding(building: number, done?: () => void): void;
  updateMove(info: MoveInfo | null | undefined): void;
}
