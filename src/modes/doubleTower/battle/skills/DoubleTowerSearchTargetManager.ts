/*
 * Turns a row of the target table and a request into a list of entity ids. Candidates are gathered
 * by kind and then narrowed by camp, occupation, distance and buffs, and a draw cuts them down to
 * the row's limit. The draw comes last, so that the limit counts entities that passed the filters.
 */
import { AIR, type Camp, DoubleTowerSkillConst, LAND, otherCamp } from '../../constants';
import { DoubleTowerBaseManager } from '../DoubleTowerBaseManager';
import type { Point } from '../show';
import { draw, heroOf } from './find';

const { TargetType, TargetActionType } = DoubleTowerSkillConst;
const [ALL_OF] = [1];
/** Target types of soldiers, by their way of moving. */
const SOLDIERS: Record<number, number> = { [AIR]: TargetType.AirSoldier, [LAND]: TargetType.LandSoldier };

export interface SearchRequest {
  camp: Camp;
  pos?: Point;
  searchId?: number;
  /** Number of additional targets. */
  exSkillTargetNum?: number;
}

/** Finds the targets of skills, buffs and summoned units. */
export class DoubleTowerSearchTargetManager extends DoubleTowerBaseManager {
  static getEnemyCamp(camp: Camp): Camp {
    return otherCamp(camp);
  }

  GetSearchTargetIds(id: number, request: SearchRequest): number[] {
    const row = this.battle.tables.DoubleTowerSkillTargetConfig?.[id];
    if (!row) return [];
    const { camp, pos, searchId, exSkillTargetNum = 0 } = request;
    // Returns before the filters, so camp, range and buffs of the searcher are not checked.
    if (row.targetType[0] === TargetType.Self) return searchId === undefined ? [] : [searchId];
    let ids = this.campFilter(this.GetAllSearchTargetIds(row.targetType), row.enemy, camp);
    if (row.occupation) ids = this.occupationFilter(ids, row.occupation);
    // Without a position the range is ignored and the search covers the whole field.
    if (row.rangeType === 1 && pos) ids = this.GetCampAllEntityIdsInRange(ids, row.rangeSize ?? 0, pos);
    if (row.buffState && row.buffStateSelection) ids = this.buffStateFilter(ids, row.buffState, row.buffStateSelection);
    if (!row.numLimit || row.numLimit < 0) return ids;
    // Additional targets raise a limit but do not create one: 2 and 1 more give 3, while a row
    // without a limit has already returned its full list.
    const count = row.numLimit + exSkillTargetNum;
    if (ids.length <= count) return ids;
    const drawn = draw(this.battle, ids, count);
    // The searcher takes the first place instead of adding one, which keeps the count. With
    // searcher 5, a draw of 2 and 4 becomes 5 and 4.
    if (row.includeTarget === 1 && searchId !== undefined && ids.includes(searchId) && !drawn.includes(searchId))
      drawn[0] = searchId;
    return drawn;
  }

  GetAllSearchTargetIds(kinds: readonly number[]): number[] {
    const { entities } = this.battle;
    const ids: number[] = [];
    // A summoned soldier counts as summon alone, whatever its way of moving.
    for (const soldier of entities.soldiers)
      if (kinds.includes(soldier.IsSummon ? TargetType.summon : SOLDIERS[soldier.moveType])) ids.push(soldier.Id);
    if (kinds.includes(TargetType.Hero)) ids.push(...entities.GetHeroIds());
    if (kinds.includes(TargetType.Chariot)) ids.push(...entities.GetCampChariotIds());
    return ids;
  }

  GetSearchTargetId(kind: number): number[] {
    return this.GetAllSearchTargetIds([kind]);
  }

  campFilter(ids: number[], relation: number, camp: Camp): number[] {
    // Self does not narrow the list here, just like All. An unknown relation selects nobody.
    if (relation === TargetActionType.All || relation === TargetActionType.Self) return ids;
    if (relation !== TargetActionType.We && relation !== TargetActionType.enemy) return [];
    const wanted = relation === TargetActionType.We ? camp : otherCamp(camp);
    return ids.filter((id) => this.battle.entities.GetEntityById(id)?.GetCamp() === wanted);
  }

  /** Selects the heroes of an occupation. */
  occupationFilter(ids: readonly number[], occupation: number): number[] {
    return ids.filter((id) => heroOf(this.battle, id)?.Occupation === occupation);
  }

  GetCampAllEntityIdsInRange(ids: readonly number[], range: number, pos: Point): number[] {
    return ids.filter((id) => {
      const entity = this.battle.entities.GetEntityById(id);
      if (!entity) return false;
      // The distance to a chariot is measured both to its spawn line and to its position.
      const { x, y } = entity.GetPos();
      // Compares squares, which saves the root. The border belongs to the range: an offset of 3
      // and 4 gives 25 and is inside a range of 5.
      return Math.min(entity.GetTargetDistSqr(pos), (x - pos.x) ** 2 + (y - pos.y) ** 2) <= range ** 2;
    });
  }

  /** Selects entities with buffs of all (1) or any of the listed effects. */
  buffStateFilter(ids: readonly number[], kinds: readonly number[], selection: number): number[] {
    return ids.filter((id) => {
      // An entity that is not found counts as having none of the effects.
      const has = (kind: number): boolean =>
        this.battle.entities.GetEntityById(id)?.IsExistBuffByEffectType(kind) ?? false;
      return selection === ALL_OF ? kinds.every(has) : kinds.some(has);
    });
  }
}
