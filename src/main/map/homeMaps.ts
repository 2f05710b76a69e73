/*
 * Configures the shared SmallMaps for the home map: its window, events, scale and pictures, and
 * the rule that gives an entity a team or hides it.
 */
import { EntityType } from '../../battle/entity/BattleEntityData';
import { GameMap } from '../../battle/map/GameMap';
import type { MapRaid } from '../../battle/map/MapRaid';
import { Team } from '../../battle/overview/BaseMiniMap';
import { SmallMaps } from '../../battle/overview/SmallMaps';

export const BIG_MAP_EVENTS = ['MAINPANEL_MAPVIEW_OPEN', 'MAINPANEL_MAPVIEW_CLOSE'] as const;
const RATIO = 0.196;
const UNSEEN = [EntityType.Pet, EntityType.PetSoul, EntityType.ADBird];

/** Mini maps of the home map. Pets and dead monsters are hidden. */
export const homeMaps = (raid: MapRaid): SmallMaps =>
  new SmallMaps(raid, {
    window: 'MainPanelBigMapView',
    events: BIG_MAP_EVENTS,
    ratio: RATIO,
    // A function, so the scene is read when the pictures are needed and not when the maps are
    // created.
    pictures: () => ({ small: GameMap.scene?.miniMap, large: GameMap.scene?.bmMap, name: GameMap.scene?.mapName }),
    // Gives false for a hidden entity, such as a creep that cannot be attacked.
    point: ({ m_Info: { type }, canAttacked }) =>
      !UNSEEN.includes(type) &&
      (type !== EntityType.Creeps || canAttacked) && { team: type === raid.roleEnityType ? Team.Other : Team.Enemy },
  });
