import type { MapRaid } from '../../battle/map/MapRaid';
import type { RobotPath } from '../../battle/map/mapFile';
import { GameModules } from '../../core/modules/GameModules';
import type { ShowInfo } from '../../role/looks/showInfo';
import type { DungeonMonsterPlace } from './floor';
import type {
  CatchEntry,
  DungeonBoxState,
  DungeonCatchState,
  DungeonMonsterState,
  DungeonRobotState,
} from './messages';

/** A monster with where it lives, and the soul in it. */
export interface DungeonMonsterRecord extends DungeonMonsterState, DungeonMonsterPlace {
  petSoulQuality: number;
}

/** A box, and whether the player himself is opening it. */
export interface DungeonBoxRecord extends DungeonBoxState {
  isSelf: boolean;
}

/** Somebody whom everybody hunts, with his round and his looks. */
export interface DungeonRobotRecord extends DungeonRobotState, RobotPath {
  showInfo: ShowInfo | null;
  pkValue: number;
  pkStar: number;
}

/** A try to catch a soul, with what there is to win. */
export interface DungeonCatchRecord extends CatchEntry {
  mapId: number;
  monsterId: number;
  /** Which of the places of its kind it has. */
  index: number;
  petSoulID: number;
  maxCatchCount: number;
  maxLoyalty: number;
}

/** A floor as it is shown. News of it reaches these members. */
export interface DungeonScene extends MapRaid {
  reFreshMonster(monster: DungeonMonsterRecord): void;
  /** A new one is put on the ground. */
  createBox(box: DungeonBoxRecord): void;
  RefreBox(box: DungeonBoxRecord): void;
  reFreshRedNameRobat(robot: DungeonRobotRecord): void;
  reFreshCatch(attempt: DungeonCatchState): void;
  /** With `isNew` it comes before everybody's eyes. */
  InitLeaderBoss(isNew: boolean): void;
  catchEnter(attempt: DungeonCatchRecord): void;
  /** Player → the box that he opens. */
  getBoxBarData(): Record<string, DungeonBoxRecord>;
}

const DUNGEON = 2;

/** The floor on which the player is; nothing while he is elsewhere. */
export function dungeonScene(): DungeonScene | undefined {
  const scene = GameModules.RaidMgr?.mMapRaid;
  return scene?.mFbType === DUNGEON ? (scene as DungeonScene) : undefined;
}
