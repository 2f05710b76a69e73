import { type Context, Refusal, type SandboxFeature } from '../core/types';

export interface Reward {
  id: number;
  count: number;
  type?: number;
}

/** Gives items; the client hears of the difference. */
export function give({ player, push }: Context, items: readonly Reward[]): Reward[] {
  const changes: Record<number, number> = {};
  for (const { id, count } of items) {
    player.items[id] = (player.items[id] ?? 0) + count;
    changes[id] = (changes[id] ?? 0) + count;
  }
  if (items.length) push(1202, { items: changes });
  return [...items];
}

/** Takes items, or refuses when one is short; then nothing is taken. */
export function take(context: Context, items: readonly Reward[]): void {
  const { player } = context;
  const sums: Record<number, number> = {};
  for (const { id, count } of items) sums[id] = (sums[id] ?? 0) + count;
  for (const [id, count] of Object.entries(sums))
    if ((player.items[Number(id)] ?? 0) < count) throw new Refusal('道具不足');
  give(
    context,
    Object.entries(sums).map(([id, count]) => ({ id: Number(id), count: -count })),
  );
}

const START: Record<number, number> = { 1: 500, 2: 10_000, 4: 200, 6: 10 };

export const items: SandboxFeature = {
  prepare(player) {
    if (!Object.keys(player.items).length) Object.assign(player.items, START);
  },
  entered({ player, push }) {
    push(1201, { items: player.items, useRecords: {}, timeRecords: {} });
  },
  gm(context, [word, id, count]) {
    if (word !== 'give') return false;
    give(context, [{ id: Number(id), count: Number(count) || 1 }]);
    return true;
  },
};
