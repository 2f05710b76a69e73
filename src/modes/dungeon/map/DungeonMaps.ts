/*
 * Describes a dungeon floor to the shared small-map code: which pictures it has and how an entity
 * becomes a point. Both callbacks read the game state when they are called, and the floor comes
 * from the raid model, not from the scene passed in.
 */
import { EntityType } from '../../../battle/entity/BattleEntityData';
import type { MapRaid } from '../../../battle/map/MapRaid';
import { Team } from '../../../battle/overview/BaseMiniMap';
import { SmallMaps } from '../../../battle/overview/SmallMaps';
import { GameModules } from '../../../core/modules/GameModules';
import type { DungeonFloor } from '../tables';

export const BIG_MAP_EVENTS = ['DUNGEON_MAPVIEW_OPEN', 'DUNGEON_MAPVIEW_CLOSE'] as const;
const PAUSE = 10;
const RATIO = 0.0966;
/** Map icons of wanted characters, and of the one that the player has chosen to track. */
const [WANTED, HUNTED] = ['syt_bm_tj', 'syt_bm_tj_hunted'];
const BEASTS = new Set([EntityType.Pet, EntityType.Monster, EntityType.DungeonBoss]);

export const shownFloor = (): DungeonFloor | undefined =>
  GameModules.Config.DungeonFloorConfig?.[GameModules.DungeonRaidModel.getCurFloor()];

/** Mini maps of a floor. Monsters are hidden. */
export const dungeonMaps = (scene: MapRaid): SmallMaps =>
  new SmallMaps(scene, {
    window: 'DungeonBigMapView',
    events: BIG_MAP_EVENTS,
    ratio: RATIO,
    pause: PAUSE,
    pictures() {
      // Without floor data the fields are undefined, and nothing throws here.
      const { miniMapRes, bigMapRes, floorName, mapLabelPosition, mapIconPosition } = shownFloor() ?? {};
      return { small: miniMapRes, large: bigMapRes, name: floorName, labels: mapLabelPosition, icons: mapIconPosition };
    },
    // Returns false for an entity that gets no point. If no threshold is configured, the limit is
    // infinite and no finite guilt makes anyone wanted, but a hunted robot still gets its icon,
    // because its type is enough.
    point({ visible, m_Info: { type, handle, pkValue = 0 } }) {
      const isWanted = pkValue >= (GameModules.Config.DungeonBaseConfig?.sinBoardThreshold ?? Number.POSITIVE_INFINITY);
      // The list also contains robots below that limit.
      const isHunted = handle === GameModules.DungeonRaidModel.hunted && (isWanted || type === EntityType.DungeonRobot);
      return (
        visible &&
        !BEASTS.has(type) && {
          team: Team.Other,
          ...((isWanted || isHunted) && { showIcon: isHunted ? HUNTED : WANTED }),
        }
      );
    },
  });
