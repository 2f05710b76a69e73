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
      /** By shop: content of its three cabinets, and whether the player has revealed it. */
      cabinets: Record<number, { goods: Stack[][]; isSeen: boolean }>;
      /** Collected eye energy. */
      xray: number;
      /** Goods from automatic purchases. */
      bag: Stack[];
    };
  }
}

export const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.Curios);
export const find = ({ player }: Context, id: number): Curio | undefined =>
  player.curios.owned.find((curio) => curio.id === id);

export const ownsCurio = (context: Context, id: number): boolean => !!find(context, id);

/** Attribute bonus of the player's curios. */
export function attributesOf(context: Context): Attributes {
  if (!isOpen(context)) return {};
  const tables = context.tables;
  const times = (task: number) => taskTimes(tables, task, (type, least) => progress(context, type, least));
  return curiosAttributes(tables, context.player.curios.owned, times);
}

/** Sum of a privilege over all curios. */
export const curioPrivilege = (context: Context, privilege: number): number =>
  isOpen(context) ? (allPrivileges(context.tables, context.player.curios.owned)[privilege] ?? 0) : 0;

/** Value of a privilege that has no levels, from one curio. */
export const curioBonus = (context: Context, id: number, privilege: number): number =>
  (find(context, id) && rowOf(context.tables, id)?.passiveAttr[privilege]) ?? 0;
