/*
 * Fills in the brewing pages of two events: one where pills are capped, and one whose attempts
 * also bring embers for chests. Both pages extend the class made by brewPage and supply its hooks:
 * recipe, pills and drops describe what to show, send passes the attempts on through operate, and
 * result turns the reply cached in AlchemyModel into a Brewed. The festival page also keeps the
 * index of the chosen recipe, on which its pill marks, limit check and request depend. The helpers
 * at the top build the item rows and merge additional items into a reward for both pages.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import type { ItemTapEvent } from '../../../engine';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import { percent } from '../../../ui/values/percent';
import { ALL, EMBER, EXPERIENCE, outcomesOf, pillsOf, type Recipe } from '../rules';
import { type Brewed, brewPage, type DropData, type EventPill } from './brewPage';
import { type ActivityAlchemyData, ActivityNewAlchemyData } from './data';
import { CHESTS, ChestStep, commonDrops, type Drop, FESTIVAL, type FestivalRecipe } from './rows';

const COMMON = 30032444; // 附带
const RARE = 30033703; // 珍稀

/** Additional items with their current number and maximum. */
const dropsOf = (data: { getRecordsCount(id: number): number }, drops: readonly Drop[], kind = ''): DropData[] =>
  drops.map(({ id, maxNum }) => {
    // An item is full from its maximum on: with maxNum 5, a count of 4 gives "4/5" and is open,
    // while 5 gives "5/5" and is full.
    const count = data.getRecordsCount(id);
    return { itemId: id, says: `${kind} ${count}/${maxNum}`.trim(), isFull: count >= maxNum };
  });
/** The item above the others. */
const heading = (title: Stack | undefined): DropData[] =>
  title ? [{ itemId: title.id, says: ResDataPath.GetItemNameById(title.id) }] : [];

/** Marks in the reward window for returned and additional items. */
const [RETURNED, EXTRA] = [2, 3];
/** The reward with further items of these kinds. */
function withMore(reward: RewardInfo, goods: Record<number, readonly Stack[] | undefined>): RewardInfo {
  // Copied, as the reward comes from the result cached in the model; writing into it would add the
  // same items again whenever the result is read.
  const extraReward = { ...reward.extraReward };
  for (const [kind, items] of Object.entries(goods)) {
    const others = extraReward[kind];
    // Items already listed under a kind stay in front and keep their other fields: [a] with [b]
    // becomes [a, b]. A kind without new items is skipped, so no empty group appears.
    if (items?.length) extraReward[kind] = { ...others, items: [...(others?.items ?? []), ...items] };
  }
  return { ...reward, extraReward };
}

interface FestivalPill extends EventPill {
  /** Index of its recipe. */
  recipe: number;
}

/** Pills of the best quality, while the festival lasts. */
export class AlchemyActivityPanel extends brewPage<ActivityAlchemyData>(FESTIVAL) {
  static override NAME = 30032438; // 丹会
  private chosen = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.pillList, ({ item }: ItemTapEvent) => {
      // The tapped item is one of the objects built in pills(), so it carries the index of its
      // recipe.
      this.chosen = (item as FestivalPill).recipe;
      this.refresh();
    });
  }

  protected recipe(data: ActivityAlchemyData): FestivalRecipe | undefined {
    return data.getRecipes()[this.chosen];
  }

  protected pills(data: ActivityAlchemyData): FestivalPill[] {
    return data.getRecipes().flatMap((row, recipe) =>
      pillsOf(row).map((pill) => {
        const says = `${data.getBuyRecordCount(pill)}/${data.getPillCap(pill)}`;
        // The mark follows the recipe, not the pill: if a recipe has two pills, both are marked.
        return { pill, says, isChosen: recipe === this.chosen, recipe };
      }),
    );
  }

  protected drops(data: ActivityAlchemyData): DropData[] {
    const { dropTitle, dropItems = [] } = data.getBaseConfig() ?? {};
    return [...heading(dropTitle), ...dropsOf(data, dropItems)];
  }

  protected override isFull(data: ActivityAlchemyData): boolean {
    // One pill below its limit is enough to keep the recipe open. A recipe must exist at the
    // chosen index when this is called.
    return pillsOf(this.recipe(data)!).every((pill) => data.checkPillLimit(pill));
  }

  protected send(tries: number): boolean {
    // The request carries the id of the formula, not the index kept in chosen.
    return this.operate(0, this.activity?.getRecipes()[this.chosen]?.id, tries);
  }

  protected result(): Brewed | undefined {
    const result = GameModules.AlchemyModel.getCacheActivityRewardData();
    if (!result) return undefined;
    const { count, rewardInfo = {}, extraRewards } = result;
    // Counts entries, not the numbers in them: two pill entries and one of experience give 2
    // successes.
    const success = (rewardInfo.items ?? []).filter(({ id }) => id !== EXPERIENCE).length;
    return { count, success, reward: withMore(rewardInfo, { [EXTRA]: extraRewards?.items }) };
  }
}

/** Alchemy page of the event. Every attempt gives embers for chests. */
export class AlchemyActivityNewPanel extends brewPage<ActivityNewAlchemyData>(CHESTS) {
  static override NAME = 30032438; // 丹会

  protected recipe(data: ActivityNewAlchemyData): Recipe | undefined {
    return data.getRewardConfig();
  }

  protected override draw(data: ActivityNewAlchemyData): void {
    super.draw(data);
    UIUtils.ShowRedPoint(this.actionBtn, ActivityNewAlchemyData.checkShowRedPoint());
  }

  protected pills(data: ActivityNewAlchemyData): EventPill[] {
    const outcomes = outcomesOf(data.getRewardConfig()!);
    // Weights need not add up to a fixed total, so each is scaled by their sum: weights 1 and 3
    // become a quarter and three quarters of ALL.
    const all = outcomes.reduce((sum, [, { weight }]) => sum + weight, 0);
    return outcomes.map(([, { id, weight }]) => ({ pill: id, says: percent((weight * ALL) / all) }));
  }

  protected drops(data: ActivityNewAlchemyData): DropData[] {
    const base = data.getBaseConfig();
    if (!base) return [];
    const rare = dropsOf(data, base.dropItem2, text(RARE));
    return [...heading(base.dropTitle), ...dropsOf(data, commonDrops(base), text(COMMON)), ...rare];
  }

  protected send(tries: number): boolean {
    return this.operate(ChestStep.Brew, 0, tries);
  }

  protected result(): Brewed | undefined {
    const result = GameModules.AlchemyModel.getCacheActivityNewRewardData();
    if (!result) return undefined;
    const { count, alchemyRewards, rewardInfo = {}, extraRewards, returnRewards } = result;
    const won = rewardInfo.items ?? [];
    // Embers leave the item list because they are reported separately as coin; the pills of
    // successful attempts follow what remains.
    const items = [...won.filter(({ id }) => id !== EMBER), ...alchemyRewards];
    // Embers may come in several stacks: 3 and 5 give 8, and none gives 0.
    const embers = won.filter(({ id }) => id === EMBER).reduce((sum, { count }) => sum + count, 0);
    const reward = withMore({ ...rewardInfo, items }, { [RETURNED]: returnRewards, [EXTRA]: extraRewards });
    return { count, success: alchemyRewards.length, reward, coin: { id: EMBER, count: embers } };
  }
}
