import { GameModules } from '../../core/modules/GameModules';
import type { DisplayObject } from '../../engine';
import { EntityType } from './BattleEntityData';
import { MapEntity } from './MapEntity';

/** The player's own name comes before all others, and those of small creatures after them. */
const rank = ({ m_Info: { handle, type } }: MapEntity): number =>
  handle === GameModules.ActorModel?.actorID ? 0 : type === EntityType.Creeps ? 2 : 1;

/** Where people stand close together only one name is to be read, of equals that of the nearest. They come from behind. */
export function clearNames(people: readonly DisplayObject[]): void {
  const named = people.filter((one) => one instanceof MapEntity && one.m_Info?.entityName) as MapEntity[];
  const read: MapEntity[] = [];
  for (const entity of named.reverse().sort((a, b) => rank(a) - rank(b))) {
    const covered = read.some((other) => entity.isNameOver(other));
    entity.nameGivesWay = covered;
    if (!covered) read.push(entity);
  }
}
