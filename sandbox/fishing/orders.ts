import type { FishOrder } from '../../src/modes/fishing/rules';
import type { Context } from '../core/Context';
import { tablesOf } from './record';

const A_DAY = 5;

/** The orders of a day, each another one. */
export function newOrders(context: Context): FishOrder[] {
  const left = Object.keys(tablesOf(context).FishOrderConfig ?? {}).map(Number);
  return Array.from({ length: Math.min(A_DAY, left.length) }, () => {
    const [id] = left.splice(Math.floor(context.random() * left.length), 1);
    return { id, progress: 0, received: false };
  });
}
