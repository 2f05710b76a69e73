import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { GameUtil } from '../../../ui/values/GameUtil';
import { rowOf, starRow } from './costs';

export const STARS = 30107048; // 星级
const COPIES = 30107052; // 可摆放数量

/** A value of a building, and its change with the next upgrade. */
export interface BuildingLine {
  name: string;
  left?: string;
  right?: string;
  leftStar?: number;
  rightStar?: number;
  /** Header of the table. */
  isHead?: boolean;
  /** Id of the attribute that is explained after a tap on its name. */
  attrId?: number;
  /** A tap explains the production bonus. */
  hasTips?: boolean;
}

const homeAttributeName = (attribute: number | string): string =>
  text(GameModules.Config.HomelandBaseConfig?.attrName[Number(attribute)] ?? 0);

/** Attributes of a decoration that do not depend on stars. */
export const fixedLines = (id: number): { name: string; val: string }[] => {
  const { buildingAttrs = {}, buildingAttrsUp = {} } = rowOf(id) ?? {};
  return Object.entries(buildingAttrs)
    .filter(([attribute]) => buildingAttrsUp[attribute] === undefined)
    .map(([attribute, value]) => ({ name: homeAttributeName(attribute), val: String(value) }));
};

/** Attributes of a decoration with this number of stars, and optionally with another one. */
export function starLines(id: number, star: number, next?: number): BuildingLine[] {
  const row = rowOf(id);
  if (!row) return [];
  const model = GameModules.HomelandModel;
  const battle = [star, next ?? star].map((at) => model.getBuildingBattleAttr(id, at, true));
  const both = (name: string, valueAt: (at: number, place: number) => string | number, attrId?: number) => ({
    name,
    attrId,
    left: `+${valueAt(star, 0)}`,
    ...(next !== undefined && { right: `+${valueAt(next, 1)}` }),
  });
  return [
    ...Object.keys(battle[1])
      .filter((attribute) => battle[1][attribute] > 0)
      .map((attribute) =>
        both(
          Util.parseAttrName(Number(attribute)),
          (_at, place) => GameUtil.formatAttrValue(attribute, Math.floor(battle[place][attribute] ?? 0)),
          Number(attribute),
        ),
      ),
    ...Object.entries(row.buildingAttrsUp ?? {}).map(([attribute, more]) =>
      both(homeAttributeName(attribute), (at) => (row.buildingAttrs[attribute] ?? 0) + more * at),
    ),
    both(text(COPIES), (at) => starRow(id, at)?.buildCounts ?? 0),
  ];
}
