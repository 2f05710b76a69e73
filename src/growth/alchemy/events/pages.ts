import { GameModules } from '../../../core/modules/GameModules';
import { UIUtils } from '../../../core/ui/UIUtils';
import type { ItemTapEvent } from '../../../engine';
import type { Stack } from '../../../ui/rows';
import { EXPERIENCE, outcomesOf, pillsOf, type Recipe } from '../rules';
import { type Brewed, brewPage, type DropData, type EventPill } from './brewPage';
import { type ActivityAlchemyData, ActivityNewAlchemyData } from './data';
import { brewDrops, CHESTS, ChestStep, type Drop, FESTIVAL } from './rows';

const dropsOf = (data: { getRecordsCount(id: number): number }, drops: readonly Drop[]): DropData[] =>
  drops.map(({ id, maxNum }) => ({ itemId: id, count: data.getRecordsCount(id), maxCount: maxNum }));

/** Kinds of marks that the reward window knows. */
const [RETURNED, EXTRA] = [2, 3];
const besides = (goods: Record<number, readonly Stack[] | undefined>): Record<string, { items: Stack[] }> =>
  Object.fromEntries(
    Object.entries(goods).flatMap(([kind, items = []]) => (items.length ? [[kind, { items: [...items] }]] : [])),
  );

/** Pills of the best quality, while the festival lasts. */
export class AlchemyActivityPanel extends brewPage<ActivityAlchemyData>(FESTIVAL) {
  static override NAME = 30032438;
  private chosen = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.pillList, ({ itemIndex }: ItemTapEvent) => {
      this.chosen = itemIndex;
      this.refresh();
    });
  }

  protected recipe(data: ActivityAlchemyData): Recipe | undefined {
    return data.getRecipes()[this.chosen]?.[1];
  }

  protected pills(data: ActivityAlchemyData): EventPill[] {
    return data.getRecipes().map(([, recipe], i) => {
      const [pill] = pillsOf(recipe);
      return { pill, says: `${data.getBuyRecordCount(pill)}/${data.getPillCap(pill)}`, isChosen: i === this.chosen };
    });
  }

  protected drops(data: ActivityAlchemyData): DropData[] {
    return dropsOf(data, data.getBaseConfig()?.dropItems ?? []);
  }

  protected override isFull(data: ActivityAlchemyData): boolean {
    return pillsOf(this.recipe(data)!).every((pill) => data.checkPillLimit(pill));
  }

  protected send(tries: number, done: () => void): boolean {
    const [key = 0] = this.activity?.getRecipes()[this.chosen] ?? [];
    return this.operate(0, key, tries, done);
  }

  protected result(): Brewed | undefined {
    const result = GameModules.AlchemyModel.getCacheActivityRewardData();
    if (!result) return undefined;
    const { count, rewardInfo = {}, extraRewards } = result;
    const success = (rewardInfo.items ?? []).filter(({ id }) => id !== EXPERIENCE).length;
    return { count, success, reward: { ...rewardInfo, extraReward: besides({ [EXTRA]: extraRewards?.items }) } };
  }
}

/** Here every try leaves embers, which open chests. */
export class AlchemyActivityNewPanel extends brewPage<ActivityNewAlchemyData>(CHESTS) {
  static override NAME = 30032400;

  protected recipe(data: ActivityNewAlchemyData): Recipe | undefined {
    return data.getRewardConfig();
  }

  protected override draw(data: ActivityNewAlchemyData): void {
    super.draw(data);
    UIUtils.ShowRedPoint(this.actionBtn, ActivityNewAlchemyData.checkShowRedPoint());
  }

  protected pills(data: ActivityNewAlchemyData): EventPill[] {
    return outcomesOf(data.getRewardConfig()!).map(([, { id, weight }]) => ({ pill: id, says: `${weight / 100}%` }));
  }

  protected drops(data: ActivityNewAlchemyData): DropData[] {
    const base = data.getBaseConfig();
    return base ? dropsOf(data, brewDrops(base)) : [];
  }

  protected send(tries: number, done: () => void): boolean {
    return this.operate(ChestStep.Brew, 0, tries, done);
  }

  protected result(): Brewed | undefined {
    const result = GameModules.AlchemyModel.getCacheActivityNewRewardData();
    if (!result) return undefined;
    const { count, alchemyRewards, rewardInfo = {}, extraRewards, returnRewards } = result;
    const items = [...(rewardInfo.items ?? []), ...alchemyRewards];
    const extraReward = besides({ [RETURNED]: returnRewards, [EXTRA]: extraRewards });
    return { count, success: alchemyRewards.length, reward: { ...rewardInfo, items, extraReward } };
  }
}
