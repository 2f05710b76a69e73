/*
 * Configures the small and large maps of the square: pictures and labels come from the temple's
 * config, points from the entities of the raid.
 */
import { EntityType } from '../../../battle/entity/BattleEntityData';
import type { MapRaid } from '../../../battle/map/MapRaid';
import { Team } from '../../../battle/overview/BaseMiniMap';
import { SmallMaps } from '../../../battle/overview/SmallMaps';
import { GameModules } from '../../../core/modules/GameModules';

export const BIG_MAP_EVENTS = ['TEMPLE_MAPVIEW_OPEN', 'TEMPLE_MAPVIEW_CLOSE'] as const;
const RATIO = 0.196;

/** Mini maps of the square. Pets are hidden. */
export const templeMaps = (raid: MapRaid): SmallMaps =>
  new SmallMaps(raid, {
    window: 'TempleBigMapView',
    events: BIG_MAP_EVENTS,
    ratio: RATIO,
    // Without a config the labels are an empty list and the pictures undefined.
    pictures() {
      const { miniMapRes, bigMapRes, miniMapName, mapLabelPosition = [] } = GameModules.Config.TempleBaseConfig ?? {};
      const labels = mapLabelPosition.map(({ label, x, y }) => ({ text: label, x, y }));
      return { small: miniMapRes, large: bigMapRes, name: miniMapName, labels };
    },
    // A background character hidden by distance drops off the small map but stays on the large
    // one.
    point: ({ visible, m_Info: { type } }, isLarge) =>
      type !== EntityType.TempleLeiZhuPet && (visible || isLarge) && { team: Team.Other },
  });
