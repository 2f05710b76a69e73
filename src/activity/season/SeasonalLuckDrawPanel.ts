/*
 * Runs the draw window as a sequence guarded by isDrawing. A draw button calls wake, which either
 * leads to a pending choice or to the package window, or sends the request. The update message
 * then calls bloom, which starts the bud and the bubbles and sets two timers: one empties
 * onItsWay, the other sends the petals flying. The last petal to land schedules finish, which
 * releases the guard, brings the flower in line with the data and opens the wheel if a choice is
 * due. Closing in between hands the rewards left in onItsWay to the reward view.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { type Button, type DisplayObject, Ease, Image, parseMarkup, Tween } from '../../engine';
import { type CostItem, CostType } from '../../ui/currency';
import { itemName } from '../../ui/details';
import { GetRewardView } from '../../ui/popups';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivitySeasonalExchangeData } from './ActivitySeasonalExchangeData';
import type { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import type { SeasonalDrawBubbleItem } from './bubbles';
import { LOOKED } from './dots';
import { CLOSED } from './lists';
import { DEW, DRAW } from './rows';
import { SeasonalTurntablePanel } from './SeasonalTurntablePanel';
import { SeasonalTurntableRewardsPanel } from './SeasonalTurntableRewardsPanel';

const HELP = 109;
const TIP = 30034101; // 再开{0}次，四时轮就会转动
const TEN = 10;
/** Delay in frames before the first bubble, for a closed and for an open bud. */
const [FIRST, AGAIN] = [18, 21];
/** Duration of a petal's flight in frames. */
const FLY = 18;
/** Times in ms: rewards displayed, flight of the petals, growth of the last one, rotation of the flower. */
const [SEEN, FLIGHT, REST, TURNS] = [1100, 1500, 500, 1500];
const PETALS = 9;

/**
 * A function, so that the texts are looked up at each touch and not when the module loads. Their
 * order is the order in which tickle shows them.
 */
const mutters = () => [
  say('痒……'),
  say('再睡一会儿……'),
  say('有{0}吗？', itemName(DEW)),
  say('还没到时候呢'),
  say('阿嚏！'),
  say('春天到了吗？'),
];

export interface SeasonalLuckDrawPanel extends SeasonalLuckDrawPanelSkin {}
/** Draw window: a bud opens, rewards rise in bubbles, and petals fly to the flower above. */
export class SeasonalLuckDrawPanel extends eventWindow<ActivitySeasonalLuckDrawData>({
  type: DRAW,
  tip: CLOSED,
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  /**
   * Set while a request or its animation is running. It blocks further draws, touches of the bud
   * and updates of the petal count.
   */
  private isDrawing = false;
  /**
   * Whether the bud has opened since the window was opened; bloom chooses the animation and the
   * delay of the bubbles by it.
   */
  private isAwake = false;
  /** Rewards whose animation is not finished. */
  private onItsWay: Stack[] = [];
  /**
   * Not reset in OnOpen, so the sayings go on in order if the same instance is opened again.
   */
  private touches = 0;

  private get tenBubbles(): SeasonalDrawBubbleItem[] {
    return this.tenBubbleItemGr.children as SeasonalDrawBubbleItem[];
  }

  protected override initUI(): void {
    this._AddClick(this.oneBtn, () => this.wake(false));
    this._AddClick(this.tenBtn, () => this.wake(true));
    for (const way of [this.packageBtn, this.currencyList])
      this._AddClick(way, () => openWindow('SeasonalPackagePanel'));
    this._AddClick(this.exchangeBtn, () => openWindow('SeasonalExchangeShopPanel'));
    this._AddClick(this.logBtn, () => openWindow('SeasonalDrawLogsPanel'));
    this._AddClick(this.rewardBtn, () => openWindow('SeasonalDrawChanceView'));
    this._AddClick(this.budGr, this.tickle);
  }

  protected override OnOpen(): void {
    // Cleared before the base class opens, since draw reaches showPetals, which does nothing while
    // isDrawing is set.
    this.isDrawing = this.isAwake = false;
    this.onItsWay = [];
    super.OnOpen();
    const { activity } = this;
    if (!activity) return;
    GameModules.TemporaryRecordsModel.setLoginRecord(LOOKED, true);
    this.observe(MessageDef.ACTIVITY_SEASONAL_DRAW_UPDATE, () => this.bloom());
    this.observe(MessageDef.ACTIVITY_SEASONAL_SELECT_REWARD_UPDATE, (items: readonly Stack[]) => {
      this.showPetals();
      // The choice was not accepted.
      if (!items.length && this.activity?.isHaveToBeSelectedRewards()) openWindow(SeasonalTurntablePanel);
    });
    const theme = ActivitySeasonalExchangeData.getTheme();
    this.groundImg.source = `crhd_sgbh_bg1_${theme}`;
    this.budSp.res = `sp_ui_huazhaoqingdian_${theme}`;
    this.budSp.setAnimation(0, 'a_1', true);
    this.currencyList.updateData([{ itemId: DEW, isHideAddBtn: true, notExcuseIconClick: true }]);
    this.hideBubbles();
    this.mutterGr.visible = false;
    // A choice that was already pending goes straight to the rewards, without the wheel that
    // finish would open.
    if (activity.isHaveToBeSelectedRewards()) openWindow(SeasonalTurntableRewardsPanel);
  }

  /** Show rewards whose animation was interrupted. */
  protected override OnClose(): void {
    this.clearSky();
    // Once seen has run the list is empty, so rewards that were on display long enough are not
    // listed a second time.
    GetRewardView.OpenWithItems(this.onItsWay);
    this.onItsWay = [];
    this.isDrawing = false;
  }

  protected draw(data: ActivitySeasonalLuckDrawData): void {
    const cost = data.getBaseConfig()?.cost;
    if (!cost) return;
    this.showCost(this.oneCost, this.oneBtn, cost, 1);
    this.showCost(this.tenCost, this.tenBtn, cost, TEN);
    this.showPetals();
  }

  /**
   * A cost of 2 becomes 20 on the button for ten draws, and its red point appears from 20 owned
   * items on.
   */
  private showCost(item: CostItem, button: Button, { id, count }: Stack, times: number): void {
    item.data = { costType: CostType.Prop, costId: id, costCount: count * times };
    UIUtils.ShowRedPoint(button, GameModules.ItemModel.GetItemCount(id) >= count * times);
  }

  private showTip(data: ActivitySeasonalLuckDrawData): void {
    this.tipLabel.textFlow = parseMarkup(text(TIP, data.getNetxGuaranteeCount()));
  }

  private showPetals(): void {
    const { activity } = this;
    // During a draw the flower must keep its old count, because flyPetals adds the new petals one
    // by one. Setting the full count here would count them twice.
    if (!activity || this.isDrawing) return;
    this.fragmentLayer.init(activity.getFragmentCount());
    this.showTip(activity);
  }

  // ---- draw

  private wake(isTen: boolean): void {
    const { activity } = this;
    const cost = activity?.getBaseConfig()?.cost;
    if (!activity || !cost || this.isDrawing) return;
    // The pending choice comes first: no new draw is sent until it has been made.
    if (activity.isHaveToBeSelectedRewards()) {
      openWindow(SeasonalTurntableRewardsPanel);
      return;
    }
    if (GameModules.ItemModel.GetItemCount(cost.id) < cost.count * (isTen ? TEN : 1)) {
      openWindow('SeasonalPackagePanel');
      return;
    }
    // Set before sending, so that a second press returns at the guard above. The callback clears
    // it; when the update message arrives, bloom sets it again for the length of the animation.
    this.isDrawing = true;
    activity.sendDrawRequest(isTen, () => {
      this.isDrawing = false;
    });
  }

  /** Shows the latest draw and replaces a running animation. */
  private bloom(): void {
    const { activity } = this;
    const log = activity?.getLastTimeLog();
    // Without a log, or with a negative count, there is nothing to animate, so the buttons are
    // released at once.
    if (!activity || !log || log.count < 0) {
      this.isDrawing = false;
      return;
    }
    // Timers of the previous run must go first. Its seen would empty the new onItsWay too early,
    // and its finish would release the guard in the middle of the new animation.
    this.RemoveTimer(this.seen);
    this.RemoveTimer(this.flyPetals);
    this.RemoveTimer(this.finish);
    this.isDrawing = true;
    this.clearSky();
    this.mutterGr.visible = false;
    GameModules.SoundManager?.PlayEffect('activity_game_shell_mp3');
    this.budSp.play(this.isAwake ? 'b_2' : 'a_2', 1).add('b_1', 0);
    const delay = this.isAwake ? AGAIN : FIRST;
    // Set only now, because the animation and the delay above depend on the state before this
    // draw.
    this.isAwake = true;
    // After ten draws followed by a single one, the old bubbles would stay on screen, and
    // flyPetals would take them for new ones, as it selects by visibility.
    this.hideBubbles();
    const bubbles = log.rewards.length > 1 ? this.tenBubbles : [this.oneBubbleItem];
    // Picks which bubbles carry a petal. With ten bubbles and a count of 3, three different
    // indices from 0 to 9 end up in the set.
    const lucky = new Set([...bubbles.keys()].sort(() => Math.random() - 0.5).slice(0, log.count));
    const from = { x: this.budGr.x, y: this.budGr.y - 90 };
    // The slice keeps i within the bubbles. An id for which no bubble data is found is left out,
    // and its bubble stays hidden.
    const shown = log.rewards.slice(0, bubbles.length).flatMap((id, i) => {
      const bubble = activity.getBubbleRewardById(id, lucky.has(i));
      // The remainder staggers the start: from an open bud the bubbles begin after 21, 22, 23, 21
      // frames and so on.
      if (bubble) bubbles[i].show(bubble, from, delay + (i % 3));
      return bubble ? [bubble.reward] : [];
    });
    const petal = activity.getBaseConfig()?.timePuzzleItem;
    // The petals are added as one more stack, so that closing early shows them together with the
    // rewards.
    this.onItsWay = petal && log.count ? [...shown, { id: petal, count: log.count }] : shown;
    this.AddTimer(SEEN, 1, this.seen);
    this.AddTimer(FLIGHT, 1, this.flyPetals);
  }

  private seen = (): void => {
    this.onItsWay = [];
  };

  /** Flies the received petals to the flower. */
  private flyPetals = (): void => {
    const lucky = [this.oneBubbleItem, ...this.tenBubbles].filter(
      ({ visible, fragmentGr }) => visible && fragmentGr.visible,
    );
    // Animations may run later than timers. The draw ends only when all petals have arrived.
    let flying = lucky.length;
    // Runs once per petal. With three petals flying goes from 3 to 0, and only the third landing
    // sets the timer: 1500 ms if a choice is now due, which leaves time for the rotation of the
    // flower, otherwise 500 ms.
    const landed = (): void => {
      this.fragmentLayer.grow();
      flying--;
      const isWhole = !!this.activity?.isHaveToBeSelectedRewards();
      if (!flying) this.AddTimer(isWhole ? TURNS : REST, 1, this.finish);
    };
    for (const [i, bubble] of lucky.entries()) {
      bubble.fragmentGr.visible = false;
      // The index counts flying petals and not bubbles, so three petals get 0, 1 and 2 even if
      // their bubbles are far apart.
      this.flyPetal(bubble, this.fragmentLayer.rotationOf(i), landed);
    }
    // Without petals landed is never called, so the draw has to end here.
    if (!flying) this.finish();
  };

  private flyPetal(bubble: DisplayObject, slot: number, landed: () => void): void {
    const petal = new Image('season_petal_grown');
    const target = this.fragmentLayer;
    Object.assign(petal, { x: bubble.x, y: bubble.y, anchorOffsetX: 34, anchorOffsetY: 76, touchEnabled: false });
    this.flyLayer.addChild(petal);
    // One full turn is added to the final angle: a slot at 72 degrees gives 432, which looks the
    // same as 72 on arrival.
    chain(petal, [[FLY, { x: target.x, y: target.y, rotation: 360 + slot }, Ease.cubicInOut]]).call(() => {
      petal.removeFromParent();
      GameModules.SoundManager?.PlayEffect('activity43_shakeOpen_mp3');
      landed();
    });
  }

  private finish = (): void => {
    // Must come before showPetals, which would otherwise return without updating the flower.
    this.isDrawing = false;
    this.showPetals();
    if (this.activity?.isHaveToBeSelectedRewards()) openWindow(SeasonalTurntablePanel);
  };

  private clearSky(): void {
    // The tweens go first, while children still lists the petals. With them goes the pending
    // landed call of an interrupted flight, which would otherwise grow the flower during the next
    // draw.
    for (const petal of this.flyLayer.children) Tween.removeTweens(petal);
    this.flyLayer.removeChildren();
  }

  private hideBubbles(): void {
    for (const bubble of [this.oneBubbleItem, ...this.tenBubbles]) bubble.hide();
  }

  // ---- idle animations

  /** Touching the bud plays a sound and drops some petals. */
  private tickle = (): void => {
    if (this.isDrawing) return;
    const words = mutters();
    // The index wraps around: with six sayings the seventh touch shows the first one again.
    this.mutterLab.text = words[this.touches++ % words.length];
    this.mutterGr.visible = true;
    this.mutterGr.setScale(0);
    chain(this.mutterGr, [[4, scale(1.1), Ease.cubicOut], [3, scale(1)], [45], [4, scale(0), Ease.cubicIn]]);
    chain(this.budGr, [
      [2, { rotation: 4 }],
      [3, { rotation: -4 }],
      [3, { rotation: 2 }],
      [2, { rotation: 0 }],
    ]);
    for (let i = 0; i < PETALS; i++) this.blow(i);
  };

  private blow(i: number): void {
    const petal = new Image(`season_petal_${ActivitySeasonalExchangeData.getTheme()}`);
    // Spreads the petals evenly to both sides: i = 0 gives -4/9, i = 4 gives 0 and i = 8 gives
    // 4/9, which is a first move of about 204 to the right.
    const side = (i - (PETALS - 1) / 2) / PETALS;
    Object.assign(petal, {
      x: this.budGr.x,
      y: this.budGr.y - 110,
      touchEnabled: false,
      ...scale(0.7 + 0.1 * (i % 4)),
    });
    this.flyLayer.addChild(petal);
    // The petal first rises, then sinks below its start while fading. Both targets are computed
    // now from the starting position, not when each step begins.
    Tween.get(petal)
      .to({ x: petal.x + 460 * side, y: petal.y - 120 - 40 * (i % 3), rotation: 200 * side }, 500, Ease.cubicOut)
      .to({ x: petal.x + 560 * side, y: petal.y + 120, rotation: 500 * side, alpha: 0 }, 1400, Ease.sineIn)
      .call(() => petal.removeFromParent());
  }
}
