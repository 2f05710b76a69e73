import type { Rows } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { appearanceOf } from '../../ui/spine/avatarParts';
import { type BattleEntityData, EntityType } from './BattleEntityData';
import { entityKinds } from './entityKinds';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/entity/figures': {
      /** Appearance id, or the figure's file. */
      MonsterConfig: Rows<{ monsterShow: string }>;
      AppearanceConfig: Rows<{ appearance?: string; scale?: number; picture?: string }>;
    };
  }
}

/** Look of a monster: its figure, and a picture of its head for windows. */
export const monsterLook = (
  id: number,
): { name: string; appearance?: string; scale?: number; picture?: string } | undefined => {
  const { MonsterConfig, AppearanceConfig } = GameModules.Config;
  const name = MonsterConfig?.[id]?.monsterShow;
  return name ? { ...AppearanceConfig?.[name], name } : undefined;
};

/** Skeleton file of a character without clothes. */
export function figureOf(type: EntityType, id: number, petSoulId = 0): string {
  if (type === EntityType.Pet && petSoulId && GameModules.Config.PetSoulConfig?.[petSoulId])
    return figureOf(EntityType.PetSoul, petSoulId);
  const { look: [name, standard] = [], looks } = entityKinds[type] ?? {};
  const rows = looks ?? (name && GameModules.Config[name]);
  // Monsters of the home map may have a look under their own id.
  const { appearId = type === EntityType.Creeps ? id : 0, res } = rows?.[id] ?? {};
  if (res) return res;
  const monster = monsterLook(id);
  return appearanceOf(appearId).appearance || monster?.appearance || monster?.name || standard || '';
}

/** Scale of a character. */
export const scaleOf = (type: EntityType, id: number): number =>
  entityKinds[type]?.scale ?? monsterLook(id)?.scale ?? 1;

/** A character to show on a map: handle, kind, id, and the look of a player. */
export interface EntityRequest {
  handler: string;
  type: EntityType;
  id: number;
  showInfo?: object;
}

/** Initial data of a character on a map. The caller adds position, name and speed. */
export function GetEntityData({ handler, type, id, showInfo }: EntityRequest): BattleEntityData {
  const kind = entityKinds[type];
  return {
    handle: handler,
    type,
    id,
    x: 0,
    y: 0,
    side: 1,
    scale: kind ? (kind.mapScale ?? 1) : scaleOf(type, id),
    ...kind?.clips,
    figure: showInfo ? '' : figureOf(type, id),
    roleShowData: showInfo && GameModules.FashionModel.CreteShowDataByInfo(showInfo),
  };
}
