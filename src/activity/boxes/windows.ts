/*
 * Fills the secondary windows of the box event: packs, tasks, score rewards and the table of box
 * contents. The first three extend `eventWindow` and fill their lists in `draw` from the event's
 * data. The last is a plain view that receives its config row when it is opened, so it does not
 * look up the event itself.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { qualityOf } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { Pool } from '../base/PoolsView';
import { taskListOf } from '../base/tables';
import type { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { BOXES, type BoxesRow, levelsOf } from './rules';

// Text ids of the windows opened by the box tab.

const PACKS = 30034139; // 匣礼
const TASKS = 30034136; // 寻符
const POOLS = 30034019; // 奖池一览

export interface BoxDrawPackage extends BoxDrawPackageSkin {}
/** Packs with tickets. */
export class BoxDrawPackage extends eventWindow<ActivityBoxDrawData>({
  type: BOXES,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(PACKS);
  }

  /**
   * The second argument gives each row its `shopId` as identity, independent of its position.
   */
  protected draw({ packs }: ActivityBoxDrawData): void {
    this.list.replaceRows(packs, ({ shopId }) => shopId);
  }
}

export interface BoxDrawTaskView extends BoxDrawTaskViewSkin {}
/** Tasks that give tickets. */
export class BoxDrawTaskView extends eventWindow<ActivityBoxDrawData>({ type: BOXES }) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TASKS);
  }

  protected draw({ id }: ActivityBoxDrawData): void {
    this.tasks.show(taskListOf(id), {
      claimed: () => GameModules.SoundManager?.PlayEffect('effect_getRewards_mp3'),
    });
  }
}

interface ScoreReward {
  point: number;
  itemData: Stack;
  isLeft: boolean;
}

export interface BoxDrawStageRewardsItem extends BoxDrawStageRewardsItemSkin {}
export class BoxDrawStageRewardsItem extends ItemRenderer<ScoreReward> {
  protected override dataChanged(): void {
    const { point, itemData, isLeft } = this.data;
    this.pointLab.text = String(point);
    // A copy is passed on, so the icon's data is a different object from the configured stack.
    this.itemIcon.data = { ...itemData };
    this.currentState = isLeft ? 'left' : 'right';
  }
}

export interface BoxDrawStageRewardsView extends BoxDrawStageRewardsViewSkin {}
/** Rewards for numbers of draws, highest first, with the repeating ones on top. */
export class BoxDrawStageRewardsView extends eventWindow<ActivityBoxDrawData>({
  type: BOXES,
  guard: Guard.Known,
  end: 'stay',
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw({ id }: ActivityBoxDrawData): void {
    // Group 1 holds the rewards given once, group 2 the repeating ones. Without a config for this
    // event both are undefined.
    const { 1: once, 2: again } = GameModules.Config.ActivityScoreConfig?.[id] ?? {};
    // Rows without a first reward are dropped, and a missing score counts as 0.
    const rows = records(once).flatMap(({ score = 0, rewards: [itemData] }) =>
      itemData ? [{ point: score, itemData }] : [],
    );
    // Sides follow the table order, before sorting. Scores 10, 20, 30 become left, right, left and
    // are then shown as 30, 20, 10.
    const ladder = rows.map((row, i): ScoreReward => ({ ...row, isLeft: i % 2 === 0 }));
    this.list.updateData(ladder.sort((a, b) => b.point - a.point));
    // These repeat in order.
    const later = records(again);
    Util.setIncludeInLayoutVisible(this.againGr, later.length > 0);
    // Names the highest repeating score: 5 and 10 give 10. The leading 0 keeps an empty list from
    // producing -Infinity.
    this.againLab.text = say('此后每启{0}次再得', Math.max(0, ...later.map(({ score }) => score)));
    // Only the first reward of each repeating row is listed.
    this.againList.updateData(later.flatMap(({ rewards }) => rewards.slice(0, 1)));
  }
}

/** Best first. */
const byWorth = (a: Stack, b: Stack): number => qualityOf(b.id) - qualityOf(a.id) || b.id - a.id || b.count - a.count;

export interface BoxDrawRewardShow extends PoolsViewSkin {}
/** Contents of boxes by level, with the current probabilities. */
export class BoxDrawRewardShow extends BaseEuiView {
  constructor() {
    super();
    // The skin is named explicitly because it is shared and does not carry this class's name.
    this.skinName = 'PoolsViewSkin';
  }

  protected override OnOpen(row: BoxesRow): void {
    // The rewards are copied before sorting, because `sort` works in place and would reorder the
    // config table.
    const pools = levelsOf(row).map(
      ([level, weight]): Pool => ({
        name: row.name[level],
        weight,
        rewards: [...(row.rewardShow[level] ?? [])].sort(byWorth),
      }),
    );
    this.commonWin.Title = text(POOLS);
    // Integer keys are enumerated in ascending order, so levels 1 to 4 end up as 4, 3, 2, 1.
    this.list.updateData(pools.reverse());
  }
}
