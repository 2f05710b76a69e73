import type { MapEntity } from '../../battle/entity/MapEntity';
import type { MapRaid } from '../../battle/map/MapRaid';
import type { RobotPath } from '../../battle/map/mapFile';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import type { ShowInfo } from '../../role/looks/showInfo';
import type { DungeonMonsterPlace } from './floor';
import type {
  CatchEntry,
  DungeonBoxState,
  DungeonCatchState,
  DungeonMonsterState,
  DungeonPerson,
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

/** A wanted robot with his route and look. */
export interface DungeonRobotRecord extends DungeonRobotState, RobotPath {
  showInfo: ShowInfo | null;
  pkValue: number;
  pkStar: number;
}

/** An attempt to catch a soul, with the possible rewards. */
export interface DungeonCatchRecord extends CatchEntry {
  mapId: number;
  monsterId: number;
  /** Index among the spawn places of its kind. */
  index: number;
  petSoulID: number;
  maxCatchCount: number;
  maxLoyalty: number;
}

/** The displayed floor. The model passes server updates to these members. */
export interface DungeonScene extends MapRaid {
  /** Window with the controls above the map. */
  readonly hud: ClassName;
  reFreshMonster(monster: DungeonMonsterRecord): void;
  /** Adds a new box. */
  createBox(box: DungeonBoxRecord): void;
  RefreBox(box: DungeonBoxRecord): void;
  reFreshRedNameRobat(robot: DungeonRobotRecord): void;
  reFreshCatch(attempt: DungeonCatchState): void;
  /** `isNew` plays the entrance animation. */
  InitLeaderBoss(isNew: boolean): void;
  catchEnter(attempt: DungeonCatchRecord): void;
  /** Player id → the box that he is digging up. */
  getBoxBarData(): Record<string, DungeonBoxRecord>;
}

/** Data of a character on the map, in the format of lists. */
export const personOf = ({ m_Info }: MapEntity): DungeonPerson => ({
  dbid: m_Info.dbid ?? '',
  name: m_Info.entityName ?? '',
  level: m_Info.mlevel,
  avatar: m_Info.avatar,
  avatarFrame: m_Info.avatarFrame,
  kungfuId: m_Info.id,
  power: m_Info.power,
});

const DUNGEON = 2;

/** The scene of the player's floor; undefined outside the dungeon. */
export function dungeonScene(): DungeonScene | undefined {
  const scene = GameModules.RaidMgr?.mMapRaid;
  return scene?.mFbType === DUNGEON ? (scene as DungeonScene) : undefined;
}
