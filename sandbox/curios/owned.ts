import { System } from '../../src/core/ids';
import type { BoxStock } from '../../src/growth/curios/boxes';
import { allPrivileges, type Curio, curiosAttributes, rowOf, taskTimes } from '../../src/growth/curios/rules';
import type { Attributes } from '../../src/ui/values/attributes';
import type { Context } from '../core/Context';
import type { Stack } from '../items/counts';
import { progress } from './progress';

declare module '../core/records' {
  interface Player {
    curios: BoxStock & {
      owned: Curio[];
      /** By shop: what lies in its three cabinets, and whether the player has seen through them. */
      cabinets: Record<number, { goods: Stack[][]; isSeen: boolean }>;
      /** What the eye has gathered. */
      xray: number;
      /** What automatic purchases have brought. */
      bag: Stack[];
    };
  }
}

export const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.Curios);
export const find = ({ player }: Context, id: number): Curio | undefined =>
  player.curios.owned.find((curio) => curio.id === id);

export const ownsCurio = (context: Context, id: number): boolean => !!find(context, id);

/** What the curios of a player add to his attributes. */
export function attributesOf(context: Context): Attributes {
  if (!isOpen(context)) return {};
  const tables = context.tables;
  const times = (task: number) => taskTimes(tables, task, (type, least) => progress(context, type, least));
  return curiosAttributes(tables, context.player.curios.owned, times);
}

/** What they bring of one privilege. */
export const curioPrivilege = (context: Context, privilege: number): number =>
  isOpen(context) ? (allPrivileges(context.tables, context.player.curios.owned)[privilege] ?? 0) : 0;

/** What one of them says of a privilege that does not grow. */
export const curioBonus = (context: Context, id: number, privilege: number): number =>
  (find(context, id) && rowOf(context.tables, id)?.passiveAttr[privilege]) ?? 0;
