/*
 * Shows the looping event as a window with four tabs: tasks that are done in rounds, packs, a
 * ranking and the ranking's rewards. Each tab reads the running event and its config row through
 * the small helpers at the top, which the red point checks share, so a red point and its page
 * follow the same rules. Most content is drawn from event data already at hand. The ranking is
 * different: it is requested when its tab opens and arrives later as a message.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { RewardState, rewardState } from '../../ui/progress/MilestoneBar';
import { RankRewardPage } from '../../ui/ranks';
import { rewardRows } from '../../ui/ranks/rows';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { TaskStatus } from '../../ui/tasks/rules';
import { tasksWait } from '../../ui/tasks/TaskList';
import { type SystemPage, TabPopup } from '../../ui/window';
import { openWindow } from '../../ui/windows';
import { ActivityModel } from '../base';
import { eventPage, eventView } from '../base/eventWindow';
import { fishWeight } from '../base/fishWeight';
import type { ActivityRanking } from '../base/messages';
import { ActivityRankData } from './ActivityRankData';
import { LOOP, type LoopRow } from './rows';

const TASKS = 30033533; // 任务
const SHOP = 30033523; // 礼包
const RANKING = 30033534; // 排行
const REWARDS = 30033535; // 奖励
const ROUNDS = 30033531; // 已完成{0}/{1}轮
const SCORE = 30033536; // 积分
/** Ranking type → text id of the score. */
const SCORES: Record<number, number> = {
  1: 30033555, // 开箱数
  2: 30033556, // 积分
  4: 30033558, // 积分
  5: 30033559, // 积分
  6: 30033575, // 渔获总重
  7: 30033781, // 积分
};
/** In the fish event, the score is the total weight. */
const FISH = 6;
const MORE_FISH = 30033576; // 活动期间渔获加成{0}%
/** The page of the shop where affinity is spent. */
const EXCHANGE_PAGE = 4;

const running = (): ActivityRankData | null => ActivityRankData.getActivityData();
const rowOf = (data: ActivityRankData): LoopRow | undefined => GameModules.Config.Activity6Config?.[data.id];
const listOf = ({ id }: ActivityRankData): number => ActivityModel.getActivityTaskType(id);
const packsOf = (data: ActivityRankData): PackRow[] =>
  packRows(records(GameModules.Config.ActivityShopConfig?.[data.id]), (id) => data.getBuyRecordCount(id), data.id);

/** Number of rounds. Without a reward, there is nothing to finish a round with. */
const turnsOf = ({ turns = 0, rewards = [] }: Partial<LoopRow> = {}): number => (rewards.length ? turns : 0);

/** The reward of a round waits when all of its tasks are rewarded. */
function roundState(data: ActivityRankData): RewardState {
  // An empty task list also counts as done, because `every` is true for no elements.
  const tasks = GameModules.TaskModel.getTaskDataByType(listOf(data));
  const isDone = tasks.every(({ status }) => status === TaskStatus.Rewarded);
  // The second argument says that no round is left to claim. For an event without rewards,
  // `turnsOf` gives 0, and a score of 0 already reaches that.
  return rewardState(isDone, data.getOrdinaryLoopScore() >= turnsOf(rowOf(data)));
}

export interface OrdinaryLoopTask extends OrdinaryLoopTaskSkin {}
export class OrdinaryLoopTask extends eventPage<ActivityRankData>({ type: LOOP, events: ['Game_Task_Update'] }) {
  static override NAME = TASKS;

  /**
   * The null check must come first, since `listOf` reads the id of the running event.
   */
  static checkRankRedPoint = (): boolean => !!running() && tasksWait(listOf(running()!));
  static checkRoundRewardRedPoint = (): boolean => !!running() && roundState(running()!) === RewardState.Waiting;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.roundGroup.addClickEvent(() => {
      // A tap counts only while the reward is waiting; 0 is the same code as `ROUND` in
      // `ActivityRankData`.
      if (this.activity && roundState(this.activity) === RewardState.Waiting) this.operate(0);
    });
    this.exchangeBtn.addClickEvent(() => openWindow('ShopMainWindow', EXCHANGE_PAGE));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    // The list is filled on opening and not in `draw`, as the task type depends only on the
    // event's id.
    if (this.activity) this.tasks.show(listOf(this.activity));
  }

  protected draw(data: ActivityRankData): void {
    const turns = turnsOf(rowOf(data));
    const { rewards = [], banner = 'cell_highlight_png', type } = rowOf(data) ?? {};
    const state = roundState(data);
    this.bannerImg.source = banner;
    this.fishGroup.visible = type === FISH;
    // The task list starts 56 px lower in the fish event, where `fishGroup` is visible.
    this.tasks.top = type === FISH ? 256 : 200;
    // The bonus is stored in hundredths of a percent: 1500 is shown as 15.
    this.fishLab.text = text(MORE_FISH, (GameModules.Config.FishBaseConfig?.actUp ?? 0) / 100);
    // The score can exceed the number of rounds, so it is capped: 7 of 5 is shown as 5/5.
    this.roundLab.text = text(ROUNDS, Math.min(data.getOrdinaryLoopScore(), turns), turns);
    this.roundLab.visible = turns > 0;
    // Set in the same state in which a tap on `roundGroup` claims the reward.
    const blockClick = state === RewardState.Waiting;
    this.rewardList.updateData(rewards.map((one) => ({ ...one, state, isShake: true, blockClick })));
  }
}

export interface OrdinaryLoopShop extends OrdinaryLoopShopSkin {}
export class OrdinaryLoopShop extends eventPage<ActivityRankData>({
  type: LOOP,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  static override NAME = SHOP;

  static checkShowRedPoint = (): boolean => !!running() && hasFreePack(packsOf(running()!));

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.exchangeBtn.addClickEvent(() => openWindow('OrdinaryLoopExchange'));
  }

  protected draw(data: ActivityRankData): void {
    const { text: picture = '', shopIds = [] } = rowOf(data) ?? {};
    this.textImg.source = picture;
    this.exchangeBtn.visible = shopIds.length > 0;
    // Without a picture and an exchange shop, the head also gives up its space in the layout.
    Util.setIncludeInLayoutVisible(this.headGroup, !!picture || shopIds.length > 0);
    // Rows are identified by their shop id.
    this.list.replaceRows(packsOf(data), ({ shopId }) => shopId);
  }
}

export interface OrdinaryLoopRank extends OrdinaryLoopRankSkin {}
export class OrdinaryLoopRank extends eventPage<ActivityRankData>({ type: LOOP }) {
  static override NAME = RANKING;

  protected override OnOpen(): void {
    super.OnOpen();
    // The order matters: the observer is in place before the ranking is requested, and the empty
    // ranking fills the board with the player's own record until the reply arrives.
    this.observe('ACTIVITY_INFO_RANK_INFO', this.show);
    this.show({});
    this.activity?.getOrdinaryLoopRankList();
  }

  protected draw(data: ActivityRankData): void {
    // A missing row or an unlisted ranking type falls back to the general score title.
    this.board.scoreTitle = text(SCORES[rowOf(data)?.type ?? 0] ?? SCORE);
  }

  /** A late reply can belong to another event. */
  private show(ranking: Partial<ActivityRanking>): void {
    const { activity } = this;
    // The empty ranking from `OnOpen` has no id and passes; one with a different id is dropped.
    if (!activity || (ranking.id && ranking.id !== activity.id)) return;
    const isFish = rowOf(activity)?.type === FISH;
    // Converts the scores on the board and the player's own record in the same way, so they stay
    // comparable.
    const shown = (score = 0) => (isFish ? fishWeight(score) : score);
    this.board.show(ranking, { scoreOf: ({ score }) => shown(score) }, shown(activity.getOrdinaryLoopRecord()));
  }
}

export class OrdinaryLoopRankReward extends RankRewardPage {
  static override NAME = REWARDS;

  /**
   * Without a running event, the id 0 is looked up instead of failing on null.
   */
  protected override rows = () => rewardRows(GameModules.Config.Activity6RankConfig?.[running()?.id ?? 0]);
}

/** Repeating tasks, packs, and a ranking with its rewards. */
export class OrdinaryLoopMain extends eventView<ActivityRankData>()(TabPopup, { type: LOOP }) {
  static override openCheck(showTip: unknown = true): boolean {
    // The base check runs first, and `rowOf` is reached only if it passes. An event without a
    // config row does not open the window.
    return super.openCheck(showTip) && !!rowOf(running()!);
  }

  protected pages(): SystemPage[] {
    return [
      { page: OrdinaryLoopTask, red: 'TaskTab' },
      { page: OrdinaryLoopShop, red: 'ShopTab' },
      { page: OrdinaryLoopRank },
      { page: OrdinaryLoopRankReward },
    ];
  }

  protected draw(data: ActivityRankData): void {
    this.commonWin.Title = BaseView.parseName(rowOf(data)?.name);
    // The help page depends on the ranking type of the event, so it is set with each draw.
    this.mWindowHelpId = data.getOrdinaryLoopRuleType();
    this.commonWin.setHelpId(this.mWindowHelpId);
  }
}
