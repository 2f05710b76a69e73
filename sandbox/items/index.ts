/*
 * Connects the item counts to the server: it fills in what a player's state lacks, reports all
 * counts on entry and routes requests to use or sell items. `prepare` has to run first, because
 * entry and tick go through `restoring` without checking that it exists.
 */
import type { Tables } from '../../src/core/config/rows';
import { addAttributes } from '../../src/ui/values/attributes';
import type { Feature } from '../core/Feature';
import { whole } from '../core/fields';
import type { Player } from '../core/records';
import { give, refreshRows, restore, resumeRestoring } from './counts';
import { pillAttributes, sell, use, useRecords } from './uses';

const MOST = 1e9;
const MOST_ID = 2 ** 31;
/** Initial items of a new player. */
const START: Record<number, number> = { 1: 500, 2: 10_000, 4: 200, 6: 10, 5001: 1, 5011: 3, 5061: 12, 4000101: 2 };

function prepare(player: Player, tables: Tables): void {
  player.items ??= { ...START };
  player.restoring ??= {};
  player.uses ??= {};
  for (const [id, { countMax }] of refreshRows(tables)) {
    // Existing state stays as it is, so a running period is not restarted.
    if (player.restoring[id]) continue;
    // A missing count starts full, with `since` 0. A lower one, such as 3 of 5, regenerates from
    // the creation of the player.
    player.items[id] ??= countMax;
    player.restoring[id] = { count: 0, since: player.items[id] < countMax ? player.createTime : 0 };
  }
}

/** The player's items and their use. */
export const items: Feature = {
  prepare: (player, { tables }) => prepare(player, tables),
  record: (context) => ({ other_attr_info: pillAttributes(context) }),
  newDay: (context) => ({ useRecords: useRecords(context) }),
  attributes: (context) => Object.values(pillAttributes(context)).reduce((sum, one) => addAttributes(sum, one), {}),
  entered(context) {
    const { player, push } = context;
    restore(context);
    // Regenerated units move into `items`, since the client gets one number per item. Without the
    // reset to 0, `countOf` would add them twice.
    for (const [id, state] of Object.entries(player.restoring)) {
      player.items[Number(id)] = (player.items[Number(id)] ?? 0) + state.count;
      state.count = 0;
    }
    push('items', {
      items: Object.entries(player.items).map(([id, count]) => ({ id: Number(id), count })),
      useRecords: useRecords(context),
      timeRecords: Object.fromEntries(Object.entries(player.restoring).map(([id, { since }]) => [id, since])),
    });
  },
  tick: resumeRestoring,
  requests: {
    useItem: (context, { index, count, selects }) => ({
      result: 0,
      rewardInfo: use(context, whole(index, 1, MOST_ID), count, selects),
    }),
    saleItem: (context, { id, count }) => ({ rewardInfo: sell(context, whole(id, 1, MOST_ID), count) }),
  },
  gm: {
    // Negative counts take items away: they skip record makers and spares, which need a count
    // above 0.
    give: (context, id, count = '1') =>
      void give(context, [{ id: whole(Number(id), -MOST, MOST), count: whole(Number(count), -MOST, MOST) }]),
  },
};
