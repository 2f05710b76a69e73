import { Attr } from '../../src/battle/record/types';
import { System } from '../../src/core/ids';
import { wornQuality } from '../bloodlines';
import type { Context } from '../core/Context';
import { wearingPlan } from '../equip/plans';
import type { Side } from '../fights/contenders';
import { floorOf } from './parts';

/** Attribute id of the damage bonus in the table. */
const MORE_DAMAGE = 241;

/** Number of qualities by which the player's bloodline exceeds the requirement of his floor. Negative if it is lower. */
function stepsOf(context: Context): number {
  const floor = context.tables.DungeonFloorConfig?.[floorOf(context.player)]?.bloodLineQuality ?? 0;
  return (wearingPlan(context, System.Dungeon, () => wornQuality(context)) ?? floor) - floor;
}

/** Applies the effect of the player's bloodline on his floor: more damage with a better one, less with a worse one. */
export function blessed(context: Context, { contender, entity }: Side): Side {
  const steps = stepsOf(context);
  const more = context.tables.DungeonBuffConfig?.[1]?.[Math.abs(steps)]?.attrs[MORE_DAMAGE] ?? 0;
  const { [Attr.MoreDamage]: own = 0, ...attrs } = contender.attrs;
  const all = own + Math.sign(steps) * more;
  return { contender: { ...contender, attrs: { ...attrs, [Attr.MoreDamage]: all } }, entity };
}

/** The bonus that the fight window shows: positive for the attacker, otherwise negative for the defender. */
export function shownBlessing(attacker: Context, defender?: Context): number {
  const [own, other] = [attacker, defender].map((one) => (one ? Math.max(0, stepsOf(one)) : 0));
  return own || -other;
}
