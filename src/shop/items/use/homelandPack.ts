import { GameModules } from '../../../core/modules/GameModules';
import type { AssetsRow, Stack } from '../../../ui/rows';
import { packCount } from '../rows';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'shop/items/use/homelandPack': {
      HomelandPracticalityConfig?: Record<number, { materialUp?: Record<number, number> } | undefined>;
    };
  }
}

/** Content of a pack: yield of its building for the pack's duration in seconds. Undefined without the building. */
export function packYield({ subType = 0, param = 0 }: AssetsRow): Stack | undefined {
  const homeland = GameModules.HomelandModel;
  const material: Stack | undefined = homeland?.getResBuildingCfg(subType)?.material;
  if (!material) return undefined;
  const { HomelandPracticalityConfig: rows } = GameModules.Config;
  const bonus = rows?.[homeland.getPractivalLv()]?.materialUp?.[subType] ?? 0;
  return { id: material.id, count: packCount(material.count, param, bonus) };
}
