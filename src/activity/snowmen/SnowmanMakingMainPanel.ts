/*
 * Runs the main window, where the player draws parts, claims star rewards and goes on to the
 * workshop. `draw` rebuilds the stages, pools and snowman from the activity data on each update. A
 * draw travels from `search` to the activity data and comes back as a message to `showDrawn`,
 * which shows the reward at once or after the animation. `stages` is shared by the reward list,
 * the key reward beside it and the claim handler.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type DisplayObject, Ease, Event, frame, type ItemTapEvent, TouchEvent } from '../../engine';
import { CostType } from '../../ui/currency';
import { GetRewardView } from '../../ui/popups';
import { RewardState, rewardState } from '../../ui/progress/MilestoneBar';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import type { ActivitySnowmanMakeData } from './ActivitySnowmanMakeData';
import { SnowmanMakePassPanel } from './pass';
import { shrinkWhilePressed } from './press';
import { SNOWMEN, type StageRow } from './rows';
import { SnowmanMakingDrawPoolPanel } from './SnowmanMakingDrawPoolPanel';
import { SnowmanMakingPanel } from './SnowmanMakingPanel';

const HELP = 155;
const SOUNDS = 10_060;
/**
 * Key of the login record that remembers whether the draw animation is skipped.
 */
const SKIPS = 'SnowmanSkipDrawAni';
/**
 * Width of a reward cell including its gap; `showKeyStage` turns scroll positions into indexes
 * with it.
 */
const CELL = 100;
/** Number of initially visible cells. */
const SEEN = 3;
const [STRIP, KEY] = [0xe8bf7e, 0xfe9b61];

interface Stage {
  cfg: StageRow;
  state: RewardState;
  bgColor: number;
}

export interface SnowmanMakingMainRewardItem extends SnowmanMakingMainRewardItemSkin {}
/** Reward for a number of stars. */
export class SnowmanMakingMainRewardItem extends ItemRenderer<Stage> {
  protected override dataChanged(): void {
    const { cfg, state, bgColor } = this.data;
    // `blockClick` is true in the Waiting state, the same state in which `claim` reacts to a tap
    // on this reward.
    this.itemIcon.data = { ...cfg.reward, state, isShake: true, blockClick: state === RewardState.Waiting };
    this.countLab.text = String(cfg.totalStars);
    this.countBg.tint = bgColor;
  }
}

export interface SnowmanPool extends SnowmanPoolSkin {}
/** A pool with its price and content. */
export class SnowmanPool extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    shrinkWhilePressed(this.heapGr);
  }

  /**
   * `type` starts at 1 and also selects the picture. The red point appears as soon as the items in
   * the bag cover one draw.
   */
  show(type: number, cost: Stack): void {
    this.heapImg.source = `snowman_pool_${type}`;
    this.costItem.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count };
    this.drawBtn.label = type === 1 ? say('翻雪堆') : say('探冰窟');
    UIUtils.ShowRedPoint(this.drawBtn, GameModules.ItemModel.GetItemCount(cost.id) >= cost.count);
  }
}

export interface SnowmanMakingMainPanel extends SnowmanMakingMainPanelSkin {}
/** Main window: draws, star rewards and the way to the snowmen. */
export class SnowmanMakingMainPanel extends eventWindow<ActivitySnowmanMakeData>({
  type: SNOWMEN,
  events: [MessageDef.SNOWMAN_MAKE_UPDATE, MessageDef.SNOWMAN_STAR_REWARD_UPDATE, MessageDef.SNOWMAN_MAKE_DATA_UPDATE],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  private stages: Stage[] = [];

  protected override initUI(): void {
    shrinkWhilePressed(this.makeGr);
    this._AddClick(this.makeGr, () => {
      this.bodyItem.hop();
      GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3');
      openWindow(SnowmanMakingPanel);
    });
    this._AddClick(this.passBtn, () => openWindow(SnowmanMakePassPanel));
    this._AddClick(this.skipGr, () => {
      const { TemporaryRecordsModel: records } = GameModules;
      records.setLoginRecord(SKIPS, !records.checkLoginRecord(SKIPS));
      // Read back from the record, so the box shows what was really stored.
      this.skipBox.selected = records.checkLoginRecord(SKIPS);
    });
    for (const [i, pool] of [this.pool1, this.pool2].entries()) {
      // The content window expects a type from 1, the draw an index from 0: the second pool is
      // type 2 but index 1.
      this._AddClick(pool.heapGr, () => openWindow(SnowmanMakingDrawPoolPanel, i + 1));
      this._AddClick(pool.drawBtn, () => this.search(i));
    }
    this._AddItemClick(this.rewardList, ({ item }: ItemTapEvent) => this.claim(item as Stage));
    // The key reward stands outside the list, so the list's tap handler does not cover it.
    this._AddEvent(TouchEvent.TAP, this.keyItem, () => this.claim(this.keyItem.data));
    this._AddEvent(Event.CHANGE, this.rewardScroller, this.showKeyStage);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'SnowmanMakeReward', this.passBtn);
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'SnowmanMakeBtn', this.makeBtn);
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this.observe(MessageDef.SNOWMAN_MAKE_DRAW_UPDATE, (drawn) => this.showDrawn(drawn));
    this.skipBox.selected = GameModules.TemporaryRecordsModel.checkLoginRecord(SKIPS);
    const { activity } = this;
    if (!activity) return;
    this.currencyList.updateData((activity.getConfig()?.lotteryCost ?? []).map(({ id }) => ({ itemId: id })));
    // Needs `stages` already filled, hence after `super.OnOpen`.
    const first = this.stages.findIndex(({ state }) => state === RewardState.Waiting);
    // Scrolls if the first claimable reward has index 3 or more. With nothing to claim the index
    // is -1 and the list stays where it is.
    if (first >= SEEN) this.rewardList.moveToIndex(first);
    // The visible width is known only after the first layout.
    frame.afterRender(this.showKeyStage, this);
    // The answer dispatches an update this window listens to, so the snowman is drawn again with
    // the player's design.
    activity.sendDesignInfo();
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    this.playEntrance();
  }

  /** Finish a running draw when the window closes. */
  protected override OnClose(): void {
    // `finish` calls the stored callback, so a reward whose animation was cut off is still shown.
    this.drawShow.finish();
  }

  protected draw(data: ActivitySnowmanMakeData): void {
    const stars = data.getTotalStar();
    this.starCntLab.text = String(stars);
    this.stages = data.getStageRewardsConfig().map((cfg) => ({
      cfg,
      state: rewardState(stars >= cfg.totalStars, data.isRecievedStarReward(cfg.totalStars)),
      bgColor: STRIP,
    }));
    this.rewardList.updateData(this.stages);
    this.showKeyStage();
    for (const [i, pool] of [this.pool1, this.pool2].entries()) {
      const cost = data.getConfig()?.lotteryCost[i];
      // A pool without a price in the table is not updated.
      if (cost) pool.show(i + 1, cost);
    }
    this.bodyItem.init(this.picturesFor(data));
  }

  /** The player's own design; before he has one, the current snowman with outlines for missing parts. */
  private picturesFor(data: ActivitySnowmanMakeData): Record<number, string> {
    const own = data.cacheDesignInfo?.design ?? [];
    if (own.length) return data.getPartResMapByParts(own);
    // The first snowman in table order that still lacks stars. If none is left, id 0 is used
    // below.
    const next = data.getAppearanceConfig().find(({ id, condition }) => data.getSnowmanStar(id) < condition.length);
    // Order matters: the pictures of found parts overwrite the outlines of the same type.
    return { ...data.getOutlines(next?.id ?? 0), ...data.getPartResMapByParts(data.extra.found[next?.id ?? 0] ?? []) };
  }

  /** Shows the next special reward outside the visible area. */
  private showKeyStage(): void {
    // Index of the first cell that is not fully visible: scrolled by 150 with a width of 300, 450
    // / 100 gives 4.
    const from = Math.floor((this.rewardList.scrollH + this.rewardScroller.width) / CELL);
    const key = this.stages.find(({ cfg }, i) => cfg.showType > 0 && i >= Math.max(0, from));
    // With no special reward further on, the present one stays. It is looked up again in `stages`
    // so that its state is current after a claim.
    const shown = key ?? this.stages.find(({ cfg }) => cfg === this.keyItem.data?.cfg);
    if (shown) this.keyItem.data = { ...shown, bgColor: KEY };
  }

  private claim(stage: Stage | undefined): void {
    // Rewards not yet reached or already received are ignored here.
    if (stage?.state === RewardState.Waiting) this.activity?.sendStarReward(0);
  }

  private search(pool: number): void {
    const { activity } = this;
    const cost = activity?.getConfig()?.lotteryCost[pool];
    // Stops before the request if there is no price or the player has too few items.
    if (!activity || !cost || !GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) return;
    activity.sendDraw(pool);
  }

  /**
   * Receives the result that `onDraw` announces. While this window is open, showing the reward is
   * its task.
   */
  private showDrawn({ id: part, spare }: { id: number; spare?: Stack }): void {
    const { activity } = this;
    const thing = activity?.thingOf(part, spare);
    if (!activity || !thing) return;
    const { id, count } = thing;
    const tell = (): void => GetRewardView.OpenWithItems([{ id, count }]);
    if (GameModules.TemporaryRecordsModel.checkLoginRecord(SKIPS)) {
      tell();
      return;
    }
    // `tell` runs when the animation ends, whether by timer, by tap or by closing the window. The
    // item id is passed, not the part id.
    this.drawShow.play(activity.cacheDrawIdx, id, tell);
    GameModules.SoundManager?.PlayEffect('activity54_lottery_mp3');
  }

  private playEntrance(): void {
    const appear = (after: number, parts: readonly DisplayObject[]): void => {
      for (const part of parts) {
        // Hidden at once; otherwise the part would be visible during the wait and then flash.
        part.alpha = 0;
        chain(part, [[after], [5, { alpha: 1 }]]);
      }
    };
    this.rewardGr.top = -600;
    // Drops in, overshoots to 46, swings back to 6 and rests at 16 after 22 frames. The other
    // groups begin to appear at frames 10 and 15, while this is still moving.
    chain(this.rewardGr, [
      [7, { top: 16 }],
      [3, { top: 46 }, Ease.sineInOut],
      [5, { top: 6 }, Ease.sineInOut],
      [7, { top: 16 }, Ease.sineInOut],
    ]);
    appear(10, [this.timeGr]);
    appear(15, [this.currencyGr, this.pool1, this.pool2, this.skipGr, this.passGr]);
    this.makeGr.setScale(0);
    chain(this.makeGr, [[15], [5, scale(1.3), Ease.sineInOut], [5, scale(0.8), Ease.sineInOut], [4, scale(1)]]);
  }
}
