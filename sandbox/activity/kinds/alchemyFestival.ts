/*
 * Brews pills of one recipe under a limit for each pill. The amounts made are kept in
 * `buyRecords`, so the limits apply across requests, and a pill at its limit leaves the draw.
 * Brewing stops when the wanted attempts are done or no pill of the recipe is open.
 */
import { records as rowsOf } from '../../../src/core/config/rows';
import { FESTIVAL } from '../../../src/growth/alchemy/events/rows';
import { costOf, EXPERIENCE, MOST_TRIES, pillsOf } from '../../../src/growth/alchemy/rules';
import { attempt, dropped, pillOf, plainOdds } from '../../alchemy';
import { Refusal } from '../../core/Feature';
import { whole } from '../../core/fields';
import { give, take } from '../../items/counts';
import type { Kind, Run } from '../Kind';

const LESSON = 10;

/** Brews pills of the highest quality, `param` of each. Attempts after the last pill use no herbs. */
function brew(run: Run, formula: number, param: number): undefined {
  const { context, row, progress } = run;
  const recipes = rowsOf(context.row('Activity34RewardConfig', row.id));
  const recipe = recipes.find(({ id }) => id === formula);
  const caps = context.row('Activity34Config', row.id) ?? {};
  const base = context.row('Activity34BaseConfig', row.id);
  const wanted = whole(param, 1, MOST_TRIES);
  const { buyRecords: made, records } = progress;
  // A pill without a row in `caps` has a limit of 0 and is therefore closed from the start.
  const isOpen = (pill: number): boolean => (made[pill] ?? 0) < (caps[pill]?.count ?? 0);
  if (!recipe || !base || !pillsOf(recipe).some(isOpen)) throw new Refusal('这种丹药已经炼满');
  const pills: ReturnType<typeof pillOf>[] = [];
  const extra: typeof pills = [];
  let count = 0;
  while (count < wanted && pillsOf(recipe).some(isOpen)) {
    // Counts the attempts really made. If 10 are wanted and the fourth fills the last limit, herbs
    // and experience are reckoned for 4, which makes 40 `EXPERIENCE`.
    count++;
    // Filtered anew for each attempt, because the previous one may have filled the limit of a
    // quality.
    const odds = plainOdds(recipe).filter(({ quality }) => isOpen(recipe.qualityWeights[quality]!.id));
    const quality = attempt(context, recipe.succeed, odds);
    if (quality) {
      const pill = pillOf(recipe.qualityWeights, quality);
      pills.push(pill);
      made[pill.id] = (made[pill.id] ?? 0) + 1;
    }
    extra.push(...dropped(context, base, base.dropItems, records));
  }
  take(context, costOf(recipe, count));
  const rewardInfo = give(context, [...pills, { id: EXPERIENCE, count: LESSON * count }]);
  context.push('alchemyEvent', { count, rewardInfo, extraRewards: { items: give(context, extra).items } });
  return undefined;
}

export const alchemyFestival: Kind = { type: FESTIVAL, operate: { 0: brew } };
