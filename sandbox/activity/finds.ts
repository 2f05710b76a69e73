import type { Stack } from '../items';
import type { Run } from './Kind';

const ALL = 10_000;

/** What lies in a treasure box while an event runs: in so many of ten thousand. */
export interface Find {
  id: number;
  rate: number;
}

export const findsIn = ({ context }: Run, boxes: number, finds: readonly Find[] = []): Stack[] =>
  finds.flatMap(({ id, rate }) => {
    const count = Array.from({ length: boxes }).filter(() => context.random() * ALL < rate).length;
    return count ? [{ id, count }] : [];
  });
