import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import type { ItemTapEvent } from '../../../engine';
import type { Stack } from '../../../ui/rows';
import { percent } from '../../../ui/values/percent';
import { EMBER, EXPERIENCE, outcomesOf, pillsOf, type Recipe } from '../rules';
import { type Brewed, brewPage, type DropData, type EventPill } from './brewPage';
import { type ActivityAlchemyData, ActivityNewAlchemyData } from './data';
import { CHESTS, ChestStep, commonDrops, type Drop, FESTIVAL, type FestivalRecipe } from './rows';

const ABOUT_FESTIVAL = 30032437; // 盛会期间，丹炉能炼出九转丹药
const COMMON = 30032444; // 附带
const RARE = 30033703; // 珍稀

/** Additional items with their current number and maximum. */
const dropsOf = (data: { getRecordsCount(id: number): number }, drops: readonly Drop[], kind = ''): DropData[] =>
  drops.map(({ id, maxNum }) => {
    const count = data.getRecordsCount(id);
    return { itemId: id, says: `${kind} ${count}/${maxNum}`.trim(), isFull: count >= maxNum };
  });
const everyTime = (title: Stack | undefined): DropData[] =>
  title ? [{ itemId: title.id, says: say('每炉 +{0}', title.count) }] : [];

/** Marks in the reward window for returned and additional items. */
const [RETURNED, EXTRA] = [2, 3];
const besides = (goods: Record<number, readonly Stack[] | undefined>): Record<string, { items: Stack[] }> =>
  Object.fromEntries(
    Object.entries(goods).flatMap(([kind, items = []]) => (items.length ? [[kind, { items: [...items] }]] : [])),
  );

/** Pills of the best quality, while the festival lasts. */
export class AlchemyActivityPanel extends brewPage<ActivityAlchemyData>(FESTIVAL) {
  static override NAME = 30032438; // 丹会
  private chosen = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.pillList, ({ itemIndex }: ItemTapEvent) => {
      this.chosen = itemIndex;
      this.refresh();
    });
  }

  protected says = (): string => text(ABOUT_FESTIVAL);

  protected recipe(data: ActivityAlchemyData): FestivalRecipe | undefined {
    return data.getRecipes()[this.chosen]?.[1];
  }

  protected pills(data: ActivityAlchemyData): EventPill[] {
    return data.getRecipes().map(([, recipe], i) => {
      const [pill] = pillsOf(recipe);
      return { pill, says: `${data.getBuyRecordCount(pill)}/${data.getPillCap(pill)}`, isChosen: i === this.chosen };
    });
  }

  protected drops(data: ActivityAlchemyData): DropData[] {
    const { dropTitle, dropItems = [] } = data.getBaseConfig() ?? {};
    return [...everyTime(dropTitle), ...dropsOf(data, dropItems)];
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

export const aboutChests = (): string => say('开炉炼丹，用炉底余烬打开丹心宝匣');

/** Alchemy page of the event. Every attempt gives embers for chests. */
export class AlchemyActivityNewPanel extends brewPage<ActivityNewAlchemyData>(CHESTS) {
  static override NAME = 30032400; // 炼丹

  protected says = aboutChests;

  protected recipe(data: ActivityNewAlchemyData): Recipe | undefined {
    return data.getRewardConfig();
  }

  protected override draw(data: ActivityNewAlchemyData): void {
    super.draw(data);
    UIUtils.ShowRedPoint(this.actionBtn, ActivityNewAlchemyData.checkShowRedPoint());
  }

  protected pills(data: ActivityNewAlchemyData): EventPill[] {
    return outcomesOf(data.getRewardConfig()!).map(([, { id, weight }]) => ({ pill: id, says: percent(weight) }));
  }

  protected drops(data: ActivityNewAlchemyData): DropData[] {
    const base = data.getBaseConfig();
    if (!base) return [];
    const rare = dropsOf(data, base.dropItem2, text(RARE));
    return [...everyTime(base.dropTitle), ...dropsOf(data, commonDrops(base), text(COMMON)), ...rare];
  }

  protected send(tries: number, done: () => void): boolean {
    return this.operate(ChestStep.Brew, 0, tries, done);
  }

  protected result(): Brewed | undefined {
    const result = GameModules.AlchemyModel.getCacheActivityNewRewardData();
    if (!result) return undefined;
    const { count, alchemyRewards, rewardInfo = {}, extraRewards, returnRewards } = result;
    const won = rewardInfo.items ?? [];
    const items = [...won.filter(({ id }) => id !== EMBER), ...alchemyRewards];
    const embers = won.filter(({ id }) => id === EMBER).reduce((sum, { count }) => sum + count, 0);
    const extraReward = besides({ [RETURNED]: returnRewards, [EXTRA]: extraRewards });
    const reward = { ...rewardInfo, items, extraReward };
    return { count, success: alchemyRewards.length, reward, coin: { id: EMBER, count: embers } };
  }
}
