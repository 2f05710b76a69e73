/*
 * Reads and settles a player's progress in the snowman event. The helpers take a `Run` and look up
 * the table rows of its event, while `record` joins the stored data with parts and likes worked
 * out at the time of the call. Claimed star rewards are remembered in `progress.recordList`, which
 * direct claims and the closing mail share.
 */
import type { PartRow, PoolRow } from '../../src/activity/snowmen/rows';
import {
  partsOf,
  poolOf,
  type SnowmanExtra,
  snowmanPassOf,
  snowmenOf,
  stagesOf,
  starsOfAll,
} from '../../src/activity/snowmen/rules';
import type { Progress, Run } from '../activity/Kind';
import { countOf, take } from '../items/counts';
import { sendLetter } from '../mail/letters';
import { likesOf } from './gallery';

export const POOLS = [1, 2] as const;

export const passOf = ({ context, row }: Run) => snowmanPassOf(context.tables, row.id);
export const partRows = ({ context, row }: Run): PartRow[] => partsOf(context.tables, row.id);
export const poolRows = ({ context, row }: Run, type: number): PoolRow[] => poolOf(context.tables, row.id, type);

/** Stored data of a player. Owned parts are stored as items. */
export type Kept = Omit<SnowmanExtra, 'parts' | 'likes'>;
/**
 * Returns the stored object itself, not a copy, so changes to the result change the progress.
 */
export const keptOf = ({ progress }: Run): Kept => progress.extra;
export const newEvent = (): Partial<Progress> => ({ extra: { found: {}, recipes: [], likeList: [] } satisfies Kept });

export const owns =
  (run: Run) =>
  (part: number): boolean => {
    const row = partRows(run).find(({ id }) => id === part);
    return !!row && countOf(run.context, row.itemId) > 0;
  };

export function record(run: Run) {
  // An item the player never had is undefined here, and the comparison with 0 then leaves its part
  // out.
  const parts = partRows(run).flatMap(({ id, itemId }) => (run.context.player.items[itemId] > 0 ? [id] : []));
  return { extra: { ...keptOf(run), parts, likes: likesOf(run) } satisfies SnowmanExtra };
}

export const starsNow = (run: Run): number => starsOfAll(snowmenOf(run.context.tables, run.row.id), keptOf(run).found);

/** Claims the rewards for the player's stars. */
export function takeStages(run: Run) {
  const { progress, context, row } = run;
  const stars = starsNow(run);
  const due = stagesOf(context.tables, row.id).filter(
    ({ totalStars }) => totalStars <= stars && !progress.recordList.includes(totalStars),
  );
  // Marks the thresholds before the goods are handed out, so a second call returns nothing for
  // them. With 12 stars, stages at 5, 10 and 15, and 5 already recorded, just 10 is added. The
  // caller must deliver what is returned.
  progress.recordList.push(...due.map(({ totalStars }) => totalStars));
  return due.map(({ reward }) => reward);
}

/** Sends unclaimed star rewards by mail at the end. */
export function sendStages(run: Run): void {
  const goods = takeStages(run);
  const text = '雪人大会已经结束，这是你的星星换来的奖励。';
  if (goods.length) sendLetter(run.context, { title: '雪人大会', text, goods });
}

/** Removes drawn parts at the end of the event. Parts from the pass are kept for the next one. */
export function melt(run: Run): void {
  const drawn = new Set(POOLS.flatMap((type) => poolRows(run, type)).map(({ id }) => id));
  const { context } = run;
  // Parts in neither pool stay. Each remaining part is then taken with its full count.
  const gone = partRows(run).filter(({ id, itemId }) => drawn.has(id) && countOf(context, itemId) > 0);
  take(
    context,
    gone.map(({ itemId }) => ({ id: itemId, count: countOf(context, itemId) })),
  );
}
