import { GameModules } from '../../core/modules/GameModules';
import type { DisplayObject } from '../../engine';
import { EntityType } from './BattleEntityData';
import { MapEntity } from './MapEntity';

/** Priority of a name: the user's own first, small monsters last. */
const rank = ({ m_Info: { handle, type } }: MapEntity): number =>
  handle === GameModules.ActorModel?.actorID ? 0 : type === EntityType.Creeps ? 2 : 1;

/** Hides overlapping names. The one with the highest priority stays, among equals the nearest. `people` is sorted from back to front. */
export function clearNames(people: readonly DisplayObject[]): void {
  const named = people.filter((one) => one instanceof MapEntity && one.m_Info?.entityName) as MapEntity[];
  const read: MapEntity[] = [];
  for (const entity of named.reverse().sort((a, b) => rank(a) - rank(b))) {
    const covered = read.some((other) => entity.isNameOver(other));
    entity.nameGivesWay = covered;
    if (!covered) read.push(entity);
  }
}
