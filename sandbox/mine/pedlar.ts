import { records } from '../../src/core/config/rows';
import { EventKind } from '../../src/modes/mine/tables';
import type { Context } from '../core/Context';

/** Whether the player can buy this entry now: pedlars sell their goods only while they stand in his shaft. Always true for other entries. */
export function isWithPedlar({ player, tables }: Context, shopId: number): boolean {
  const pedlars = records(tables.MineEventConfig).filter(
    ({ type, goods = [] }) => type === EventKind.Shop && goods.includes(shopId),
  );
  return !pedlars.length || player.mine.events.some((event) => pedlars.some(({ id }) => id === event.id));
}
