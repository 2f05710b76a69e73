/*
 * Runs the window in which the player opens shells or replaces the board. Both buttons send a
 * request through `ask`; the answer comes back as new data for `draw` and, after a draw of shells,
 * as a message that starts `show`. While `inDrawAim` is set, both buttons are ignored and `draw`
 * leaves the board alone, so an animation has to end in `rest`, which unlocks the window and
 * catches up with the data. `won` keeps the rewards until `tell` or `OnClose` takes them.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { askInTurn } from '../../ui/popups';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { rewardThen } from '../../ui/popups/rewards/rewardThen';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { runLight } from '../base/runLight';
import { showCost } from '../base/showCost';
import type { ActivityTreasureHuntData } from './ActivityTreasureHuntData';
import { LOOKED, ownDoubleRate } from './dots';
import { lightWay } from './lightWay';
import { COIN, HUNT, PEARL, Step } from './rows';
import { boxOf } from './rules';
import { TreasureHuntItem } from './TreasureHuntItem';

const TITLE = 30034027; // 龙宫探宝
const DOUBLE = 30034022; // 血脉感应：宝物成双几率 {0}%
const BUSY = 30020146; // 正在进行中，请稍候
const SURE = 30032783; // 确定要换一批宝贝吗？
const HELP = 4101;
const SOUNDS = 10_030;
/** Times in ms: pause before the shell opens, and replacement of the board. */
const [REST, SHRUNK, LAID] = [1200, 200, 900];

export interface TreasureHuntMainView extends TreasureHuntMainViewSkin {}
/** Event window with shells. A light runs over them and opens the one where it stops. */
export class TreasureHuntMainView extends eventWindow<ActivityTreasureHuntData>({
  type: HUNT,
  events: [MessageDef.BLOODLINE_INFO_UPDATE, MessageDef.BLOODLINE_ATTR_UPDATE],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;

  /** True while shells open or change. */
  private inDrawAim = false;
  /**
   * Content of the shells on display, by position. `draw` compares it with the data to notice a
   * new board; empty means that none has been laid since opening.
   */
  private shown: number[] = [];
  /** Content of the opened shells until it was shown. */
  private won: RewardInfo | undefined;

  protected override initUI(): void {
    this._AddClick(this.giftBtn, () => openWindow('TreasureHuntShopView'));
    this._AddClick(this.exchangeBtn, () => openWindow('TreasureHuntExchangeView'));
    this._AddClick(this.taskBtn, () => openWindow('TreasureHuntTaskView'));
    this._AddClick(this.chanceBtn, () => openWindow('TreasureHuntRewardShow'));
    this._AddClick(this.rateBtn, () => openWindow('TreasureHuntDescView'));
    this._AddClick(this.confirmGroup, this.open);
    this._AddClick(this.refreshBtn, this.change);
    UIUtils.SetClickEffect(this.confirmGroup, this.confirmGroup, 0.9, 1);
    this._AddClick(this.manyBox, () => {
      this.activity?.setMultipleSummon(this.manyBox.selected);
      // The price depends on the choice just stored, so it has to be drawn again.
      this.refresh();
    });
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'TreasureHuntShop', this.giftBtn);
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'TreasureHuntTask', this.taskBtn);
  }

  protected override OnOpen(): void {
    // A lock left by an animation that was cut off would block the buttons. With `shown` empty,
    // the first board is laid directly instead of being played as a replacement.
    this.inDrawAim = false;
    this.shown = [];
    // The visit must be recorded before the update is sent, because `drawWaits` reads this record.
    GameModules.TemporaryRecordsModel.setLoginRecord(LOOKED, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(SOUNDS);
    this.titleLab.text = text(TITLE);
    this.currencyList.updateData([PEARL, COIN].map((itemId) => ({ itemId })));
    this.manyBox.selected = !!this.activity?.getMultipleSummon();
    this.observe(MessageDef.TREASURE_HUNT_DRAW_UPDATE, (slots: number[], rewards: RewardInfo) =>
      this.show(slots, rewards),
    );
    super.OnOpen();
  }

  /** Show the rewards if the player leaves during the animation. */
  protected override OnClose(): void {
    // `tell` empties `won` before it shows the rewards, so they do not appear a second time here.
    if (this.won) GetRewardView.Open(this.won, null, false);
    this.won = undefined;
  }

  private get boxes(): TreasureHuntItem[] {
    return this.boxGroup.children as TreasureHuntItem[];
  }

  protected draw(data: ActivityTreasureHuntData): void {
    // The rate is in 1/10000, so 1500 is shown as 15.
    this.doubleLab.textFlow = TextFlowUtils.generateTextFlow(text(DOUBLE, ownDoubleRate() / 100));
    showCost(this.costItem, data.getConfig()?.cost[data.times]);
    showCost(this.refreshCost, data.refreshCost);
    this.freeImg.visible = !data.refreshCost;
    const ids = data.boxIds;
    // Prices above are updated even during an animation, but the shells must not change under it.
    // `rest` refreshes later and picks up what was skipped here.
    if (this.inDrawAim || ids.join() === this.shown.join()) return;
    if (this.shown.length) this.replace(ids);
    else this.lay(ids);
  }

  // ---- board

  private lay(ids: readonly number[]): void {
    const row = this.activity?.getConfig();
    // `shown` stays as it was, so the next refresh tries again.
    if (!row) return;
    this.shown = [...ids];
    // Existing shells are kept and get new data; only the difference in number is removed or
    // added.
    while (this.boxGroup.numChildren > ids.length) this.boxGroup.removeChildAt(ids.length);
    while (this.boxGroup.numChildren < ids.length) this.boxGroup.addChild(new TreasureHuntItem());
    for (const [i, box] of this.boxes.entries()) box.data = boxOf(row, ids[i]);
  }

  private replace(ids: readonly number[]): void {
    this.inDrawAim = true;
    for (const box of this.boxes) box.shrinkItemGroup();
    // The content changes at 200 ms, after the shells have been told to shrink, and the window is
    // unlocked at 1100 ms. If the data has changed again by then, the refresh in `rest` starts
    // another replacement.
    this.AddTimer(SHRUNK, 1, () => {
      this.lay(ids);
      for (const box of this.boxes) box.enlargeItemGroup();
    });
    this.AddTimer(SHRUNK + LAID, 1, () => this.rest());
  }

  /** Ends all animations and shows the server's state. */
  private rest(): void {
    this.inDrawAim = false;
    this.refresh();
  }

  private change(): void {
    const { activity } = this;
    if (!activity || this.inDrawAim) return;
    const { refreshCost: cost } = activity;
    if (cost && !GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) return;
    askInTurn([{ text: text(SURE), key: 'TreasureHuntRefreshCost' }], () => {
      // The player may confirm after an animation has begun, so the lock is checked again.
      if (!this.inDrawAim) this.ask(Step.Refresh);
    });
  }

  // ---- draw

  private open(): void {
    const { activity } = this;
    const cost = activity?.getConfig()?.cost[activity.times];
    if (!activity || !cost || this.inDrawAim) return;
    if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) this.ask(Step.Draw, activity.times);
  }

  /**
   * Does not set the lock: that happens when an answer starts an animation. A refused or
   * unanswered request therefore leaves the window unlocked.
   */
  private ask(step: Step, index = 0): void {
    if (!this.operate(step, index) && this.activity?.checkActivityAvailable()) tip(BUSY);
  }

  private show(slots: readonly number[], rewards: RewardInfo): void {
    this.inDrawAim = true;
    // Stored before the animation starts, so that closing the window at any point of it still
    // shows the rewards.
    this.won = rewards;
    for (const box of this.boxes) box.hideItemGroup();
    // A single shell is found by the running light; several open at once without it.
    if (slots.length > 1) this.playDrawAni1(slots);
    else this.playDrawAni0(slots[0]);
  }

  /** Animation of a single draw. */
  private playDrawAni0(slot: number): void {
    const target = this.boxes.find(({ data }) => data.index === slot);
    this.playDrawAnim(target, () => {
      GameModules.SoundManager?.PlayEffect('activity41_open_mp3');
      // If the slot is not on the board, the rewards are still shown and the window is still
      // unlocked.
      if (!target) {
        this.tell(() => this.showThings());
        return;
      }
      // The steps wait for each other: the shell opens, the reward window appears, the player
      // closes it, the shell closes, and then the content returns and the lock ends. The next draw
      // is therefore impossible while the reward window is open.
      target.playOpenBoxAni(() =>
        this.tell(() => {
          GameModules.SoundManager?.PlayEffect('activity41_openDown_mp3');
          target.playFallBoxAni(() => this.showThings());
        }),
      );
    });
  }

  /** Animation of several draws. */
  private playDrawAni1(slots: readonly number[]): void {
    GameModules.SoundManager?.PlayEffect('activity41_open_mp3');
    const opened = this.boxes.filter(({ data }) => slots.includes(data.index));
    const then = (): void => {
      GameModules.SoundManager?.PlayEffect('activity41_openDown_mp3');
      this.showThings();
    };
    // No shell would call `tell` in this case, and the window would stay locked.
    if (!opened.length) this.tell(then);
    for (const box of opened)
      box.playOpenBoxAni(() => {
        // Every opened shell gets here, but the first one empties `won` and the others return at
        // once, so a single reward window appears. Unlike in a single draw, the shells close
        // without waiting for it.
        this.tell(then);
        box.playFallBoxAni();
      });
  }

  private playDrawAnim(target: TreasureHuntItem | undefined, done: () => void): void {
    // Without a target there is no way for the light to run.
    const lights = target ? lightWay(this.boxes, target) : [];
    runLight(
      {
        lights,
        light(box, isLit, isLast) {
          box.setSelect(isLit);
          if (isLast) box.flickerlightImg();
        },
        done: () => this.AddTimer(REST, 1, done),
      },
      this,
    );
  }

  /** Shows the rewards once. Calls `then` when the player has closed the window. */
  private tell(then: () => void): void {
    const { won } = this;
    this.won = undefined;
    if (!won || !this.m_IsOpen) return;
    // The player may have closed this window in the meantime; then the remaining animation is
    // dropped.
    rewardThen(won, () => this.m_IsOpen && then(), false);
  }

  private showThings(): void {
    if (!this.m_IsOpen) return;
    for (const box of this.boxes) box.showItemGroup();
    // Comes last because it releases the lock and may replace the board.
    this.rest();
  }
}
