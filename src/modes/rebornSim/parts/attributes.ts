/*
 * Turns attribute ids and values into the text, sign and tint that the panels show. valuesOf pairs
 * ids with numbers from an AttrMap, and showLevel takes one such pair, finds the level row for it
 * through levelOf and paints its name and quality.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import type { Label } from '../../../engine';
import type { AttrMap } from '../messages';
import { levelOf } from '../rules';

/** An attribute value for cells. */
export interface AttrValue {
  type: number;
  val: number;
}

export const attrName = (id: number): string => text(GameModules.Config.RebornSimAttrConfig?.[id]?.name ?? 0);
export const signed = (value: number): string => (value > 0 ? `+${value}` : String(value));
/**
 * An attribute missing from the map counts as 0. The result keeps the order of the ids, so callers
 * can match it to their cells by index.
 */
export const valuesOf = (ids: readonly number[], attr: AttrMap): AttrValue[] =>
  ids.map((type) => ({ type, val: attr[type] ?? 0 }));
export const tintOf = (quality: number): number => GameConst.RebornSimQualityColor[quality] ?? 0x888888;

/** Shows the level of a value on a coloured plate. Returns false if the attribute has no levels. */
export function showLevel(label: Label, plate: { tint: number }, { type, val }: AttrValue): boolean {
  const { Config } = GameModules;
  const row = Config.RebornSimAttrLevelConfig?.[type]?.[levelOf(Config, type, val)];
  // The label and the plate keep what they showed before.
  if (!row) return false;
  label.text = text(row.name);
  plate.tint = tintOf(row.quality);
  return true;
}
