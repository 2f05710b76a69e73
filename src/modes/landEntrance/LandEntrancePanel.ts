/*
 * Runs the scrolling landscape from which the player reaches the farm and other places. Fingers,
 * arrows and tutorials all move `land.x` between 0 and RIGHT; a release or an arrow sets a
 * velocity, which `glide` turns into a tween. Bubbles and the reward chest are redrawn by messages
 * observed in OnOpen. One of the souls sent out walks along PATH by tweens that start one another,
 * while a frame callback scales it by its height. OnClose stops the callback and the tweens and
 * forgets the soul, so that the next opening can place one afresh.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type Component, type DisplayObject, Ease, frame, Phase, type TouchEvent, Tween } from '../../engine';
import { percent } from '../../ui/values/percent';

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/landEntrance/LandEntrancePanel': {
      PetSoulBaseConfig: { assignShow: number[] };
      FishBaseConfig: { actUp?: number };
    };
  }
}

/** Offset in px at which the right part of the landscape is in view; the left part is at 0. */
const RIGHT = -568;
const SWIPE_MS = 500;
/** Distance in px from which a touch is a swipe and no longer a tap. */
const SWIPE = 16;
/** Speed of a walking soul in px per second. */
const WALK_SPEED = 50;
const FISHING_EVENT = 6;
/**
 * Stops of the walking soul, visited in this order and in a circle: the last one leads back to the
 * first.
 */
const PATH = [
  [300.6, 1205.8],
  [343.5, 960.5],
  [194.25, 836.2],
  [42.2, 752.5],
  [441, 251.8],
  [709.9, 192.2],
  [618.4, 496.3],
  [455.5, 816.2],
] as const;
/** The soul with the gift walks in the left part. */
const LEFT_DOTS = ['FarmLandIcon', 'DisguiseIcon', 'FarmMineIcon', 'homeland', 'petSoulGift'];
/**
 * A place needs its node in the list of its side, or the arrow towards that side shows no red
 * point for it.
 */
const RIGHT_DOTS = ['fishIcon', 'petSoulItem'];

/**
 * Keeps the landscape on the screen: 30 becomes 0, -600 becomes -568, and -200 stays.
 */
const clampOffset = (offset: number): number => Math.min(0, Math.max(RIGHT, offset));
const isAnyRed = (nodes: readonly string[]): boolean =>
  nodes.some((node) => GameModules.RedManager.getKeyRedStatu(RedTrees.FarmRedTree, node));

export interface LandEntrancePanel extends LandEntrancePanelSkin {}
/** A landscape two screens wide, with buttons to the farm, the mine, the homeland and other places. */
export class LandEntrancePanel extends BaseEuiView {
  static override IS_FULL = true;
  static override WAITS_FOR_PICTURES = true;

  private firstX = 0;
  /**
   * Position of the finger at its last move; undefined while no touch is being followed, which
   * makes `touchMove` do nothing.
   */
  private lastX: number | undefined;
  private lastMove = 0;
  /** Scrolling speed in px per ms. */
  private velocity = 0;
  /** Index of the point of `PATH` where the soul is. */
  private point = 0;
  /** Id of the walking soul; 0 for none. */
  private soul = 0;

  static override openCheck(showTip?: unknown): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.LandEntrance, showTip);
  }

  protected override initUI(): void {
    const items = [
      this.plantItem,
      this.alchemyItem,
      this.disguiseItem,
      this.mineItem,
      this.gloryItem,
      this.homelandItem,
      this.petSoulItem,
    ];
    // The order of the array carries meaning: index + 1 is the key in the table of places, so
    // `plantItem` gets 1 and `petSoulItem` gets 7. Swapping two items would swap their pictures
    // and actions.
    for (const [i, item] of items.entries()) item.init(i + 1);
    this.lockItem2.initLock('ltrk_bm_lq');
    this.lockItem3.initLock('ltrk_bm_lm');
    this._AddClick(this.returnBtn, this.CloseSelf);
    this._AddClick(this.leftBtn, () => this.scrollTo(0));
    this._AddClick(this.rightBtn, () => this.scrollTo(RIGHT));
    this._AddClick(this.rewardGroup, this.claimRewards);
    // The handlers are passed as plain functions and use `this`, so they have to be bound.
    this.land.SetTouchEvent(this.touchBegin.bind(this), this.touchMove.bind(this), this.touchEnd.bind(this));
  }

  protected override initRuleIcons(): void {
    // The rule shows the lock while fishing is locked.
    Object.assign(this.fishItem, { lockGroup: this.lockGroup });
    const rules: [button: DisplayObject, rule: ClassName][] = [
      [this.fishItem, 'FishIconRule'],
      [this.petSoulAssignBtn, 'PetSoulAssignIconRule'],
    ];
    for (const [button, name] of rules) {
      const Rule = registry.get(name) as Parameters<typeof this.addIconRule>[1] | undefined;
      // A feature whose rule is not registered has its button hidden instead of left without a
      // rule.
      button.visible = !!Rule;
      if (Rule) this.addIconRule(button, Rule);
    }
  }

  protected override initRedTarget(): void {
    const tree = RedTrees.FarmRedTree;
    this.bindRedNode(tree, 'FarmLandIcon', this.plantItem.board);
    this.bindRedNode(tree, 'DisguiseIcon', this.disguiseItem.board);
    this.bindRedNode(tree, 'FarmMineIcon', this.mineItem.board);
    this.bindRedNode(tree, 'fishIcon', this.fishBoard);
    this.bindRedNode(tree, 'homeland', this.homelandItem.board);
    this.bindRedNode(tree, 'petSoulItem', this.petSoulItem.board);
    this.bindRedNode(tree, 'petSoulGift', this.petSoul.rewardIcon);
  }

  protected override OnOpen(): void {
    this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${FISHING_EVENT}`, this.showFishingEvent);
    this.observe('Mine_AutoDig_Tip_State_Update', this.showMineTip);
    this.observe(MessageDef.Land_Block_Update, this.showRobberTip);
    this.observe(MessageDef.Land_Info_Update, this.showRobberTip);
    this.observe(MessageDef.Land_Rob_Update, this.showRobberTip);
    this.observe('PET_SOUL_CACHE_REWARD_COUNT_UPDATE', this.showRewards);
    this.observe(MessageDef.PET_SOUL_DAILY_REWARD_UPDATE, this.showSoulGift);
    this.observe(MessageDef.PET_SOUL_DISPATCH_UPDATE, this.placeSoul);
    this.observe('FISH_DEAK_TIP_UPDATE', this.showFishTip);
    this.observe('FISH_DEAL_UPDATE', this.showFishTip);
    this.showRobberTip();
    this.showFishTip();
    this.showFishingEvent();
    // Later calls get the state as an argument from the message. On opening there is no message
    // yet, so the flag is read from the model.
    this.showMineTip(GameModules.MineModel?.isAutoFinish);
    this.showRewards();
    this.updateArrowState();
    // None of the messages above leads to the arrows, so the timer renews their red points while
    // the landscape stands still.
    this.AddTimer(1000, 0, this.updateArrowState);
    if (GameModules.UnlockSystem.isSystemUnlock(System.PetSouls)) frame.afterRender(() => this.placeSoul(), this);
    else this.petSoul.visible = false;
    frame.start(this.scaleSoul, this, Phase.Tween);
  }

  // ---- scrolling

  private touchBegin({ stageX }: TouchEvent): void {
    this.firstX = this.lastX = stageX;
    this.lastMove = frame.now();
    // A glide still in progress would go on pulling the landscape away from the finger.
    Tween.removeTweens(this.land);
  }

  private touchMove({ stageX, touchPointID }: TouchEvent): void {
    if (this.lastX === undefined) return;
    // The places move with the finger, so a swipe also ends on the place where it began. It must not open it.
    if (Math.abs(stageX - this.firstX) >= SWIPE) this.stage?.touches.take(touchPointID, this.land);
    const distance = stageX - this.lastX;
    const passed = frame.now() - this.lastMove;
    this.land.x = clampOffset(this.land.x + distance);
    // 24 px in 16 ms give 1.5 px per ms. Two moves at the same time keep the former speed, which
    // avoids a division by 0.
    if (passed > 0) this.velocity = distance / passed;
    this.lastX = stageX;
    this.lastMove = frame.now();
  }

  private touchEnd(): void {
    this.lastX = undefined;
    this.glide();
  }

  /** Continues scrolling at the finger's last speed and slows down. */
  private glide(): void {
    // Below 0.1 px per ms the landscape stays where it was released, and only the arrows are
    // updated.
    if (Math.abs(this.velocity) < 0.1) {
      this.updateArrowState();
      return;
    }
    // At -1.5 px per ms the way is 500 * -1.5 * 0.3 = -225 px, so -100 leads to -325. From -450
    // the sum would be -675, which is cut to -568.
    const target = clampOffset(this.land.x + SWIPE_MS * this.velocity * 0.3);
    Tween.get(this.land, { override: true })
      .to({ x: target }, SWIPE_MS, Ease.quadOut)
      .call(() => {
        this.velocity = 0;
        this.updateArrowState();
      });
  }

  private scrollTo(offset: number): void {
    // Reverses the formula in `glide`, so that the glide ends exactly at `offset`: from 0 to -568
    // the velocity is -568 / 150, about -3.79. Both places must use the same factor. A way shorter
    // than 15 px gives less than 0.1, and the landscape doesn't move.
    this.velocity = (offset - this.land.x) / (SWIPE_MS * 0.3);
    this.glide();
  }

  updateArrowState(): void {
    // The arrows change at the middle, -284. Only the one towards the part out of view is visible,
    // and its red point covers the places of that part.
    const isRight = this.land.x < RIGHT / 2;
    this.leftBtn.visible = isRight;
    this.rightBtn.visible = !isRight;
    UIUtils.ShowRedPoint(this.leftBtn, isRight && isAnyRed(LEFT_DOTS));
    UIUtils.ShowRedPoint(this.rightBtn, !isRight && isAnyRed(RIGHT_DOTS));
  }

  // ---- hints above the places

  private showBubble(bubble: Component & EntryTipSkin, words: string, isShown: boolean | undefined): void {
    // The same bubble can be redrawn by several messages, so its former animation has to end
    // before a new one starts.
    Tween.removeTweens(bubble);
    bubble.visible = !!isShown;
    bubble.label.text = words;
    if (isShown) Util.playBubbleTipAnim(bubble);
  }

  private showRobberTip(): void {
    const { LandModel: farm } = GameModules;
    const isRobbed = !!farm?.hasRobberOnMyLand();
    // A thief takes precedence over returned mice: with both, the bubble warns of the thief. Loot
    // alone is enough to show it.
    this.showBubble(this.robberTip, isRobbed ? say('有贼！') : say('灵鼠归来'), isRobbed || !!farm?.loot.length);
  }

  private showFishTip(): void {
    this.showBubble(this.fishTip, say('钓到鱼了'), GameModules.FishingModel?.isNeedOutSideFishTip());
  }

  private showMineTip(isShown?: boolean): void {
    this.showBubble(this.mineTip, say('挖掘完成'), isShown);
  }

  private showFishingEvent(): void {
    const isDouble = !!GameModules.FishingModel?.isFishActivityRateDouble();
    this.fishEventTip.visible = isDouble;
    if (isDouble) this.fishEventTip.label.text = `+${percent(GameModules.Config.FishBaseConfig?.actUp ?? 0)}`;
  }

  /** Shows the items gathered by pet souls. A larger amount shows a fuller chest. */
  private showRewards(): void {
    const count = GameModules.PetSoulModel?.cacheRewardCount ?? 0;
    this.rewardGroup.visible = count > 0;
    const steps = GameModules.Config.PetSoulBaseConfig?.assignShow ?? [];
    // The thresholds have to ascend. With [1, 50, 200] and a count of 60 the last one reached has
    // index 1, so `a_2` plays. If none is reached, or the table is missing, `findLastIndex`
    // returns -1, which is raised to 0 for `a_1`.
    const reached = Math.max(
      0,
      steps.findLastIndex((least) => count >= least),
    );
    if (count > 0) this.rewardSpine.setAnimation(0, `a_${reached + 1}`, true);
  }

  private claimRewards(): void {
    if (GameModules.PetSoulModel.cacheRewardCount > 0) GameModules.PetSoulModel.cs_pet_soul_claim_dispatch_reward();
  }

  // ---- the walking soul

  /** Shows one of the souls that were sent out. It keeps walking as long as it is one of them. */
  private placeSoul(): void {
    const sent = Object.values(GameModules.PetSoulModel.getDispatch()).filter((id) => id > 0);
    // Leaves the present walk alone. A `soul` of 0 never matches, because the filter keeps only
    // ids above 0.
    if (sent.includes(this.soul)) return;
    this.petSoul.visible = sent.length > 0;
    // `Math.random()` stays below 1, so the index is within the list. An empty list yields
    // undefined, which becomes 0 and ends the method below.
    this.soul = sent[Math.floor(Math.random() * sent.length)] ?? 0;
    if (!this.soul) return;
    this.petSoul.init(this.soul);
    this.point = Math.floor(Math.random() * PATH.length);
    [this.petSoul.x, this.petSoul.y] = PATH[this.point];
    this.walk();
  }

  private walk(): void {
    // Goes on to the next stop; after index 7 the remainder brings it back to 0.
    this.point = (this.point + 1) % PATH.length;
    const [x, y] = PATH[this.point];
    const { petSoul: soul } = this;
    const distance = Math.hypot(x - soul.x, y - soul.y);
    soul.flip(x > soul.x ? 1 : -1);
    // The duration follows from the length of the way, which keeps the speed equal on all legs:
    // the first, about 249 px, takes about 4980 ms. The end of each tween starts the next leg, so
    // the walk goes on until the tween is removed.
    Tween.get(soul, { override: true })
      .to({ x, y }, (1000 * distance) / WALK_SPEED)
      .call(() => this.walk());
  }

  /** Perspective: the lower on the screen, the larger. */
  private scaleSoul(): void {
    // At the lowest stop, y = 1205.8, the scale is about 0.80; at the highest, y = 192.2, about
    // 0.50.
    this.petSoul.scaleX = this.petSoul.scaleY = (3 / 10136) * this.petSoul.y + 0.44;
  }

  private showSoulGift(): void {
    if (this.petSoul.visible) this.petSoul.setActive(GameModules.PetSoulModel.getDailyReward() <= 0);
  }

  // ---- tutorials

  GetGuideTarget(): Record<number, DisplayObject> {
    return {
      1: this.petSoulAssignBtn,
      201: this.plantItem,
      202: this.alchemyItem,
      204: this.mineItem,
      205: this.homelandItem,
      206: this.petSoulItem,
    };
  }

  showGuideTarget(target: number): void {
    // Among the places numbered above 200, only 206 lies in the right part. The landscape jumps
    // there without a tween, so the target is in position at once. Lower numbers leave it where it
    // is.
    if (target > 200) this.land.x = target === 206 ? RIGHT : 0;
    this.updateArrowState();
  }

  protected override OnClose(): void {
    // Takes the same method, target and phase as `frame.start` in OnOpen.
    frame.stop(this.scaleSoul, this, Phase.Tween);
    this.petSoul.stop();
    // The walk ends with its tween below. If the id were kept, `placeSoul` would take the soul for
    // a walking one at the next opening and return early, leaving it motionless.
    this.soul = 0;
    for (const moving of [this.land, this.petSoul, this.mineTip, this.robberTip, this.fishTip])
      Tween.removeTweens(moving);
  }
}
