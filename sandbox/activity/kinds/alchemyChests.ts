/*
 * Handles two linked actions: brewing turns herbs into pills and extra drops, and opening chests
 * turns their cost into random goods and score. The score is claimed through `takeScore`, and what
 * remains unclaimed at the end goes to `sendLeftovers`. Brewing gives its goods itself and pushes
 * the details, while opening returns the goods to its caller.
 */
import { records } from '../../../src/core/config/rows';
import { CHESTS, type ChestBase, ChestStep, commonDrops, MANY, POINTS } from '../../../src/growth/alchemy/events/rows';
import { ALL, costOf, EXPERIENCE, MOST_TRIES } from '../../../src/growth/alchemy/rules';
import { attempt, dropped, pillOf, plainOdds } from '../../alchemy';
import { whole } from '../../core/fields';
import { pick } from '../../equip/pieces';
import { give, type Stack, take } from '../../items/counts';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';
import { takeAllScores, takeScore } from '../scores';

const LESSON = 10;
const baseOf = ({ context, row }: Run): ChestBase => context.row('Activity37BaseConfig', row.id)!;

/** Brews pills from herbs. Also returns embers. */
function brew(run: Run, _index: number, param: number): undefined {
  const { context, row, progress } = run;
  const recipe = context.row('Activity37RewardConfig', row.id)!;
  const base = baseOf(run);
  const drops = [...commonDrops(base), ...base.dropItem2];
  const count = whole(param, 1, MOST_TRIES);
  // All attempts are paid for at once, including those that will fail.
  take(context, costOf(recipe, count));
  const pills: Stack[] = [];
  const extra: Stack[] = [];
  const returned: Stack[] = [];
  for (let i = 0; i < count; i++) {
    const quality = attempt(context, recipe.succeed, plainOdds(recipe));
    if (quality) pills.push(pillOf(recipe.qualityWeights, quality));
    extra.push(...dropped(context, base, drops, progress.records));
    // Rolled for each attempt whether or not it made a pill; a hit returns the full cost of that
    // one attempt.
    if (context.random() * ALL < base.returnRate) returned.push(...costOf(recipe, 1));
  }
  // Pills, drops and returned herbs are given separately, so that `rewardInfo` holds just the
  // experience and title items. Ten attempts give 100 `EXPERIENCE`.
  give(context, [...pills, ...extra, ...returned]);
  const rewardInfo = give(context, [
    { id: EXPERIENCE, count: LESSON * count },
    ...(base.dropTitle ? [{ id: base.dropTitle.id, count: base.dropTitle.count * count }] : []),
  ]);
  context.push('alchemyChests', {
    count,
    alchemyRewards: pills,
    rewardInfo,
    extraRewards: extra,
    returnRewards: returned,
  });
  return undefined;
}

/** Opens chests with the probabilities shown to the player. */
function open(run: Run, _index: number, param: number): Stack[] {
  const { context, progress } = run;
  const base = baseOf(run);
  // 0 means one chest and 1 means `MANY`; the same number selects the price in `costs`.
  const isMany = whole(param, 0, 1);
  take(context, [base.costs[isMany]]);
  const goods = records(context.row('Activity37ShowConfig', base.showRate));
  const rates = goods.map(({ rate }) => rate);
  const chests = isMany ? MANY : 1;
  progress.score += POINTS * chests;
  // `pick` yields an index into `rates`, which has the same order as `goods`. Each chest is drawn
  // separately, so goods can repeat.
  return Array.from({ length: chests }, () => goods[pick(rates, context.random)]).flatMap(({ rewards }) => rewards);
}

export const alchemyChests: Kind = {
  type: CHESTS,
  operate: { [ChestStep.Reward]: takeScore, [ChestStep.Brew]: brew, [ChestStep.Open]: open },
  over: (run) => sendLeftovers(run, '炉火丹心', takeAllScores(run)),
};
