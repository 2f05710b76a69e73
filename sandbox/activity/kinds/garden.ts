/*
 * Waters plots level by level and pays two kinds of rewards: for the levels of a plot and for the
 * number of harvests. `records` holds a plot's level under its number, and the level up to which
 * its rewards were claimed under the negated number; `recordList` holds the harvest counts already
 * claimed. Claims during the event and the final letter go through the same helpers, so the letter
 * holds only what was left.
 */
import { GARDEN, type HarvestRow, LANDS, Step } from '../../../src/activity/garden/rows';
import { harvestCount, harvestsOf, levelAt, levelsOf, openRewards } from '../../../src/activity/garden/rules';
import { records } from '../../../src/core/config/rows';
import { mergeStacks } from '../../../src/ui/rows';
import { Refusal } from '../../core/Feature';
import { type Stack, take } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import type { Kind, Run } from '../Kind';
import { sendTaskRewards } from '../taskLetters';

const TITLE = '五谷丰登';
const NOTHING = '暂时无法领取';

/** The level has already changed: the request comes from a second tap. */
function water({ context, row, progress }: Run, land: number, level: number): undefined {
  const levels = levelsOf(context.tables, row.id, land);
  if (level !== levelAt(progress.records, land)) throw new Refusal('这块地已经浇过水了');
  // All checks come before the payment, so a refused tap costs nothing. The last level has no
  // successor, and the plot cannot be watered beyond it.
  if (!levels.some((one) => one.level === level + 1)) throw new Refusal('这块地已经丰收');
  take(context, [context.tables.Activity50BaseConfig!.cost]);
  progress.records[land] = level + 1;
}

function takeLevels({ context, row, progress }: Run, land: number): Stack[] {
  // `openRewards` must read the old mark before the next line moves it to the current level. For
  // example, plot 2 at level 3 sets `records[-2]` to 3.
  const rewards = openRewards(levelsOf(context.tables, row.id, land), progress.records, land);
  if (rewards.length) progress.records[-land] = levelAt(progress.records, land);
  return mergeStacks(rewards);
}

const openHarvests = ({ context, row, progress }: Run): HarvestRow[] => {
  const harvested = harvestCount(context.tables, row.id, progress.records);
  return harvestsOf(context.tables, row.id).filter(
    ({ count }) => count <= harvested && !progress.recordList.includes(count),
  );
};

/** Plots that the player waters until they can be harvested. */
export const garden: Kind = {
  type: GARDEN,
  operate: {
    [Step.Water]: water,
    [Step.Levels](run, land) {
      const rewards = takeLevels(run, land);
      if (!rewards.length) throw new Refusal(NOTHING);
      return rewards;
    },
    [Step.Harvest](run, count) {
      const harvest = openHarvests(run).find((one) => one.count === count);
      if (!harvest) throw new Refusal(NOTHING);
      run.progress.recordList.push(count);
      return [harvest.reward];
    },
  },
  tasks: (run) => records(run.context.row('Activity50TaskConfig', run.row.id)).map(({ taskId }) => taskId),
  /** Sends unharvested plants and unclaimed water by mail. */
  over(run) {
    sendTaskRewards(run, TITLE);
    const harvests = openHarvests(run);
    // These counts are marked before the letter goes out, so `openHarvests` no longer returns
    // them.
    run.progress.recordList.push(...harvests.map(({ count }) => count));
    const goods = mergeStacks([
      ...LANDS.flatMap((land) => takeLevels(run, land)),
      ...harvests.map((one) => one.reward),
    ]);
    const text = '活动已经结束，田里你尚未领取的奖励都在信中。';
    if (goods.length) sendLetter(run.context, { title: TITLE, text, goods });
  },
};
