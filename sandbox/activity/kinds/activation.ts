/*
 * Runs a pass in repeating periods. Activity points from task rewards raise `score`, `openSteps`
 * finds the reached steps, and `records` notes what was claimed at each. When a period ends, or
 * the whole event does, unclaimed rewards go out by mail. `record` holds the stage that selects
 * the config rows.
 */
import { ACTIVATION, openSteps, type PassType, periodEnd, taken } from '../../../src/activity/activation/rules';
import { records } from '../../../src/core/config/rows';
import { Item } from '../../../src/core/ids';
import { mergeStacks } from '../../../src/ui/rows';
import { startOfDay } from '../../core/days';
import type { Stack } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { boughtOnce, orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';

const [FREE, ALL] = [1, 3];

const stageOf = ({ progress }: Run): number => progress.record || 1;
const typeOf = (run: Run): PassType | undefined => run.context.row('Activity7TypeConfig', run.row.id)?.[stageOf(run)];
const isBought = (run: Run): boolean => run.progress.recordList.includes(typeOf(run)?.rechargeId ?? 0);

/**
 * Marks each open step as claimed and returns its goods. A step claimed with the free pass has
 * record 1; after the purchase it gives just `eRewards` and becomes 3. An unclaimed step then
 * gives both parts at once.
 */
function takeOpen(run: Run): Stack[] {
  const { context, row, progress } = run;
  const stages = context.row('Activity7Config', row.id);
  const hasAll = isBought(run);
  return openSteps(records(stages?.[stageOf(run)]), progress.score, progress.records, hasAll).flatMap(
    ({ param, rewards, eRewards }) => {
      const { received } = taken(progress.records[param]);
      progress.records[param] = hasAll ? ALL : FREE;
      return [...(received ? [] : rewards), ...(hasAll ? eRewards : [])];
    },
  );
}

/** Sends reached but unclaimed rewards by mail. */
function sendRest(run: Run): void {
  const goods = mergeStacks(takeOpen(run));
  const words = { title: '活跃通行证', text: '本期通行证已经结束，你尚未领取的赠礼都在信中。' };
  if (goods.length) sendLetter(run.context, { ...words, goods });
}

/** Activity points, counted over periods of a few days. */
export const activation: Kind = {
  type: ACTIVATION,
  start: (run) => ({ extra: { end: endOf(run) } }),
  record: (run) => ({ startTime: startOf(run) }),
  operate: {
    0: (run) => orRefuse(takeOpen(run)),
  },
  bought: boughtOnce((run) => typeOf(run)?.rechargeId),
  answered({ progress }, name, { rewardInfo }) {
    if (name !== 'taskReward') return false;
    const stacks: readonly Stack[] = rewardInfo?.items ?? [];
    // A task reward can hold several stacks, and other items in it count as 0. Without points the
    // run is not told.
    const points = stacks.reduce((sum, { id, count }) => sum + (id === Item.ActivityPoints ? count : 0), 0);
    progress.score += points;
    return points > 0;
  },
  newDay(run) {
    const { context, progress } = run;
    if (context.now < progress.extra.end) return;
    // Must come before the reset, since it reads the score, claims and purchase that the next line
    // clears. `record` is kept, so the stage stays the same.
    sendRest(run);
    Object.assign(progress, { score: 0, records: {}, recordList: [], buyRecords: {}, extra: { end: endOf(run) } });
  },
  ended: sendRest,
};

/** Periods end at midnight. */
const startOf = ({ turn }: Run): number => startOfDay(turn.start);
/**
 * A type without `day` gets periods of seven days.
 */
const endOf = (run: Run): number => periodEnd(startOf(run), run.context.now, typeOf(run)?.day ?? 7);
