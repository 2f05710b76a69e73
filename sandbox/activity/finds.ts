import type { Stack } from '../items/counts';
import type { Run } from './Kind';

const ALL = 10_000;

/** An event item found in treasure boxes, with its probability in 1/10000. */
export interface Find {
  id: number;
  rate: number;
}

export const findsIn = ({ context }: Run, boxes: number, finds: readonly Find[] = []): Stack[] =>
  finds.flatMap(({ id, rate }) => {
    const count = Array.from({ length: boxes }).filter(() => context.random() * ALL < rate).length;
    return count ? [{ id, count }] : [];
  });
