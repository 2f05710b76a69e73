/*
 * Draws the state of FishingModel and turns taps into calls to it. initUI connects the buttons;
 * OnOpen ties message events to the update methods and runs nearly all of them once, so the first
 * view and later changes share the same code. A tap on the water goes through cast, which picks
 * its action from the state of the model. The open window is tied to the scene in RaidMgr: OnClose
 * stops the animations and leaves that scene unless automatic fishing goes on.
 */
import { beckon } from '../../../battle/bubbles/bounce';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { RedTrees } from '../../../core/red/trees';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, Ease, frame, type Group, Tween } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { platform } from '../../../launcher/host/platform';
import { settings } from '../../../launcher/settings';
import type { GuideTarget } from '../../../shop/guide/GuideViewTable';
import { askInTurn } from '../../../ui/popups/warn/questions';
import type { Stack } from '../../../ui/rows';
import { playIn } from '../../../ui/spine';
import type { Attributes } from '../../../ui/values/attributes';
import { percent } from '../../../ui/values/percent';
import { isOpen, openWindow } from '../../../ui/windows';
import { ENERGY } from '../model/AutoFishing';
import { FishConst } from '../model/FishConst';
import { SALE_COIN } from '../model/FishingState';
import { BASIC_BAIT, type KnownFish } from '../rules';
import { durations, measureRod } from '../scene/durations';
import type { FishEquipItemIcon } from './icons';
import { Tide } from './Tide';

const PEARL = 69;
const BASE_ATTRIBUTES = [1, 2, 3, 4];
const [SCENE_SOUNDS, HELP, TIDE_HELP] = [504, 17, 18];
const [NET, BOTTLE] = [215, 214];
const TITLE = 30035804; // 垂钓
const LEVEL = 30030033; // 级
const PIECES = 30035811; // 份
const TIMES = 30020168; // ×{0}
const BUSY = 30035829; // 鱼线还在水里，再等一等
const FISH_WAITS = 30035909; // 先处理钓上来的鱼吧
const AUTO_FROM = 30035837; // 垂钓{0}级开启自动垂钓，持有垂钓卡可立即开启
const [EVENT, RANKED] = [33, 6];
const EVENT_SEEN = 'VortexFishActivityPop';
/**
 * One frame at 30 frames per second, about 33.3 ms. showName gives its times as multiples of it.
 */
const STEP = 1000 / 30;
/**
 * Collapsed, the pool lies 422 px lower. It slides for 233 ms and fades for 333 ms, so the fade
 * ends last.
 */
const FOLD = { y: 422, slide: 233, fade: 333 };
const ICON = 118;
/** Type of the host's notifications. */
const FEED = 2;

/** Distance in px from the origin of the rafts to the lower edge of the guide's hint. */
const HINT = 152;

export interface FishMainPanel extends FishMainPanelSkin {}
/** The fishing window: anglers on their rafts, the kept fish, and the buttons of all fishing windows. */
export class FishMainPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  /** Duration of each rod animation in ms. */
  static readonly Anim_Config = durations;

  protected readonly model = GameModules.FishingModel;
  /**
   * Subclasses can put another Tide here in initUI, before OnOpen starts to use it.
   */
  protected tide = new Tide(this);
  /**
   * Attributes at the last drawing, kept to find out which values rose or fell.
   */
  private shownAttributes: Attributes | undefined;

  /** Opens only inside a scene. Without one, enters a scene, which then opens this window. */
  static override openCheck(showTip?: unknown): boolean {
    // Tested first, so a locked player sends no request to enter a scene.
    if (!GameModules.UnlockSystem.isSystemUnlockTip(System.Fishing, showTip)) return false;
    // A check without showTip passes even outside a scene and therefore has no side effect on the
    // server.
    if (!showTip || GameModules.RaidMgr.mFishRaid) return true;
    GameModules.FishingModel.sendEnterFishMap();
    return false;
  }

  /** True for energy not viewed since login, or a fish that waits for a decision. */
  static checkShowRedPoint(): boolean {
    const fishing = GameModules.FishingModel;
    // A missing model or a level of 0 means that there is nothing to report yet.
    if (!fishing?.getFishLv() || !GameModules.UnlockSystem.isSystemUnlock(System.Fishing)) return false;
    const isFresh =
      GameModules.ItemModel.GetItemCount(ENERGY) > 0 &&
      !GameModules.SystemTipsModel.isClickSystem(System.Fishing, 'main');
    // Opening the system clears the part about energy, but a waiting fish keeps the dot until it
    // is dealt with.
    return isFresh || fishing.isNeedOutSideFishTip();
  }

  // ---- buttons

  protected override initUI(): void {
    // Not awaited, so the window opens at once. Until the durations are there, cast ignores taps.
    void measureRod();
    const card = () => openWindow('SuperGiftMainView', registry.get('FishingCard'));
    // The functions run at the tap, so values such as getAttrs() are current then and not those of
    // the time of connection.
    const taps: [DisplayObject, () => void][] = [
      [this.returnBtn, () => this.CloseSelf()],
      [this.touchGroup, () => this.cast()],
      [this.castBtn, () => this.cast()],
      [this.equipListTip, () => this.cast()],
      [this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP)],
      [this.fishTideBtn, () => GameModules.UserTips.showHelpContent(TIDE_HELP)],
      [this.attrDetailBtn, () => openWindow('ShowTotalAttrView', this.model.getAttrs())],
      [this.orderDetailBtn, () => openWindow('FishOrderPanel')],
      [this.levelBtn, () => openWindow('FishLevelPnael')],
      [this.autoBtn, () => this.tapAuto(card)],
      [this.yuerBtn, () => openWindow('FishChangeBaitPanel')],
      [this.fishRodBtn, () => openWindow('FishRodMainWin')],
      [this.illusBtn, () => openWindow('FishHandBookMainView')],
      [this.privilegeBtn, card],
      [this.priceGetBtn, () => openWindow('FishPriceGetPanel')],
      [this.powerCost.iconBtn, () => openWindow('ItemWayView', ENERGY)],
      [this.emojiBtn, () => openWindow('FishMainPopupEmojiPanel', this.emojiBtn)],
      [this.vortexFishBtn, () => this.enterEvent()],
      [this.driftBottleGr, () => openWindow('DriftBottleMainPanel')],
      [this.tabBtn, () => this.fold()],
    ];
    for (const [button, tap] of taps) this._AddClick(button, tap);
    this._AddItemClick(this.orderList, () => openWindow('FishOrderPanel'));
    for (const button of [this.levelBtn, this.autoBtn, this.tabBtn]) UIUtils.SetClickEffect(button, button);
    const Order = registry.get('FishDetailOrderCell');
    if (Order) this.orderList.itemRenderer = Order as never;
    this.powerCurrency1.data = { itemId: SALE_COIN };
    // The event scenes replace this currency after calling super.initUI.
    this.powerCurrency2.data = { itemId: PEARL };
    this.privilegeBtn.visible = !AppInfo.ckState;
    // Both start hidden. showEvent controls vortexFishGr; the event scenes show activityEventGr
    // while plays are left.
    for (const part of [this.activityEventGr, this.vortexFishGr]) UIUtils.setIncludeInLayoutVisible(part, false);
    this.fishTideActivityGr.visible = this.nameGr.visible = false;
    beckon(this.vortexFishBtn);
    // Takes over the collapsed state kept in the model without an animation.
    this.updateTabBtn(false);
  }

  protected override initRuleIcons(): void {
    const pack = registry.get('FishLimitPackageIconRule');
    // The package rule may be absent from the registry, and its button then gets no rule.
    if (pack) this.addIconRule(this.limitPackageBtn, pack as never);
    this.addIconRule(this.chatGroup, registry.get('ChatIconRule') as never);
  }

  protected override initRedTarget(): void {
    const dots: [node: string, button: Group | DisplayObject][] = [
      ['fishHandBook', this.illusBtn],
      ['fishTool', this.fishRodBtn],
      ['fishPriceGet', this.priceGetBtn],
      ['fishLevel', this.levelBtn],
      ['fishTabGroup', this.tabBtn],
    ];
    for (const [node, button] of dots) this.bindRedNode(RedTrees.FarmRedTree, node as never, button as never);
  }

  private tapAuto(card: () => void): void {
    const { model } = this;
    // The order of the cases matters: the lock comes first, then a running session is stopped, and
    // a fish on the line or in hand blocks the settings panel.
    if (!model.isUnlockAutoFish()) {
      const from = text(AUTO_FROM, GameModules.Config.FishBaseConfig?.autoFish);
      askInTurn([{ text: from, options: { btnName: say('看垂钓卡') } }], card);
    } else if (model.isAutoFish) model.stopAutoFish();
    else if (model.isHaveNotDeadFish()) tip(model.isCasting ? BUSY : FISH_WAITS);
    else openWindow('AutoFishingPanel');
  }

  private enterEvent(): void {
    // Automatic fishing has to end before the change of scene is requested.
    if (this.model.isAutoFish) this.model.stopAutoFish();
    this.model.sendEnterVortexFish();
  }

  /** Action of a tap on the water: stop automatic fishing, wait, show the catch, or cast. */
  private cast(): void {
    const { model } = this;
    // The length of a cast is calculated from these durations. While a_1 is still 0, no rod has
    // been measured and the tap does nothing.
    if (!durations.a_1) return;
    if (model.isAutoFish) model.stopAutoFish();
    else if (model.isCasting) tip(BUSY);
    else if (model.isHaveNotDeadFish()) model.openFishRewardPanel();
    else {
      // Comes before the energy check, so the water reacts even when no cast follows.
      playIn(this.spEff, 'a_2', 'a_1');
      if (GameModules.ItemModel.checkItemEnough(ENERGY, 1)) model.sendFishing(model.getAutoMutlFishCount());
    }
  }

  getPowerId(): number {
    return ENERGY;
  }

  // ---- opening

  protected override OnOpen(): void {
    const { ACTIVITY_INFO_UPDATE_TYPE: activity, ITEM_CHANGE: item } = MessageDef;
    // Table of events and the methods that redraw what they affect. It is used twice: for the
    // subscriptions and, further down, for the first drawing. A method added here therefore also
    // runs at opening and must work without a preceding event.
    const follows: [event: string, ...updates: (() => void)[]][] = [
      [MessageDef.FISH_DEAL_UPDATE, this.showFish, this.showOrders, this.showWaiting],
      [MessageDef.FISH_LOCK_UPDATE, this.showFish],
      [MessageDef.ATTR_CHANGE, this.showAttributes],
      [MessageDef.FISH_DAILY_ORDERS_UPDATE, this.showOrders],
      [MessageDef.FISH_START_FISHING_UPDATE, this.showLevel, this.showBait],
      [MessageDef.FISH_DEAK_TIP_UPDATE, this.showWaiting],
      [MessageDef.AUTO_FISH_STATU_UPDATE, this.showWaiting],
      [MessageDef.FISH_BAIT_UPDATE, this.showBait],
      [MessageDef.FISH_MUTL_UPDATE, this.showLines],
      [MessageDef.FISH_CLOUD_END, this.showName],
      [`${item}${ENERGY}`, this.showEnergy],
      [MessageDef.FISH_PRICE_REWARN_UPDATE, this.showIncome],
      [MessageDef.FISH_ROD_PANEL_UPDATE, this.showIncome],
      [`${activity}${RANKED}`, this.showRate],
      [`${activity}${EVENT}`, this.showEvent],
      [`${item}${BOTTLE}`, this.showBottles],
      [`${item}${NET}`, this.showBottles],
    ];
    for (const [event, ...updates] of follows)
      this.observe(event, () => {
        // The methods are stored without their object, so `this` has to be passed explicitly.
        for (const update of updates) update.call(this);
      });
    // Counts are reported per item. Watching the whole bait table keeps the count right after a
    // change to another bait.
    for (const { id } of records(GameModules.Config.FishBaitConfig)) this.observe(`${item}${id}`, this.showBait);
    this.titleLabel.text = text(TITLE);
    this.tide.update();
    this.showBackground();
    // The Set drops repeats: showWaiting stands in three rows but runs once here. showName is left
    // out because it waits for FISH_CLOUD_END.
    for (const update of new Set(follows.flatMap(([, ...updates]) => updates)))
      if (update !== this.showName) update.call(this);
    // OnClose has to stop this with the same function and the same object.
    frame.start(this.turnWheel, this);
    this.showEventOnceADay();
    // Only then is this window attached to the scene.
    frame.afterRender(() => this.model.showNews(), this);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SCENE_SOUNDS);
  }

  protected get raid() {
    return GameModules.RaidMgr.mFishRaid;
  }

  // ---- what it shows

  private showBackground(): void {
    const scene = GameModules.Config.FishSceneConfig?.[this.model.fishInfo.scene];
    // `||` and not `??`, so an empty picture name also falls back to the first background.
    this.sceneBg.source = scene?.picture || 'fishing_scene_1';
  }

  private showLevel(): void {
    const { level, exp } = this.model.fishInfo;
    this.levelLabel.text = `${level}${text(LEVEL)}`;
    // raid can be missing at this point; the cost is then shown in ENERGY.
    this.powerCost.data = { itemId: this.raid?.foodId ?? ENERGY, notExcuseIconClick: true };
    const row = GameModules.Config.FishLevelConfig?.[level];
    // For a level without a row, the bar keeps its present maximum.
    this.expProgressBar.setProgress(exp, row?.exp ?? this.expProgressBar.maximum);
  }

  getEquipItemByType(type: number): FishEquipItemIcon {
    // Types count from 1 and the components from 0: type 1 is equip0 and type 10 is equip9.
    return this[`equip${type - 1}` as 'equip0'] as FishEquipItemIcon;
  }

  private showFish(): void {
    for (let type = 1; type <= 10; type++) {
      const fish = this.model.getFishInfoByType(type);
      // An empty place still gets data with its type, so that the fish shown there before is
      // replaced.
      this.getEquipItemByType(type).data = fish
        ? {
            type,
            id: fish.id,
            value: fish.multi,
            attr: fish.attrs,
            skills: fish.skills,
            isManuLock: this.model.typeFishIsLock(type),
          }
        : { type, value: 0, notShowName: true };
    }
  }

  private showOrders(): void {
    const maxStar = this.model.getMaxOrderStar();
    // Each order is copied before maxStar is added, which leaves the objects of the model
    // unchanged.
    this.orderList.updateData((this.model.fishInfo.orders ?? []).map((order) => ({ ...order, maxStar })));
  }

  private showAttributes(): void {
    const now = this.model.getAttrs();
    const before = this.shownAttributes;
    // Returns true for a rise, false for a fall and null for no arrow. With 100 before, 120 gives
    // true, 90 gives false and 100 gives null.
    const trend = (id: number): boolean | null => {
      // The first drawing has nothing to compare with and shows no arrows. An attribute that was
      // absent before counts as 0, so a new one with the value 5 is a rise.
      if (!before || !(id in now) || now[id] === (before[id] ?? 0)) return null;
      return now[id] > (before[id] ?? 0);
    };
    this.baseAttrList.updateData(BASE_ATTRIBUTES.map((id) => ({ attr: { id, val: now[id] ?? 0 }, isUp: trend(id) })));
    // Stored after the list is drawn, or trend would compare the values with themselves. This
    // relies on getAttrs returning a new object after a change.
    this.shownAttributes = now;
  }

  private showBait(): void {
    const bait = this.model.getNowBait();
    this.yuerBtn.icon = ResDataPath.GetImgByID(bait);
    this.numGr.visible = bait !== BASIC_BAIT;
    this.baitLab.text = `${GameModules.ItemModel.GetItemCount(bait)}${text(PIECES)}`;
  }

  private showEnergy(): void {
    const items = GameModules.ItemModel;
    const row = GameModules.Config.AssetsRefreshConfig?.[ENERGY];
    // Without a row the limit is 0, so nothing counts as missing and the countdown stays hidden.
    const most = row ? items.getTimeItemRecoveryConfig(row).maxCount : 0;
    const isMissing = items.GetItemCount(ENERGY) < most;
    this.powerTimeGr.visible = isMissing;
    if (!isMissing) {
      // Without this, a countdown started earlier could still call back although the energy is
      // full.
      this.powerTimeLabel.Stop();
      return;
    }
    // The callback is this method again: it sets the next end time, or stops the label once the
    // limit is reached.
    this.powerTimeLabel.SetCallbackFunc(this.showEnergy, this);
    this.powerTimeLabel.SetEndTime(items.getTimeItemNextRestoreTime(ENERGY) / 1000);
  }

  /** Pulses the sign while a fish waits for a decision. */
  private showWaiting(): void {
    const sign = this.equipListTip;
    // The open reward panel already shows the fish, so the sign is hidden meanwhile.
    sign.visible = this.model.isNeedOutSideFishTip() && !isOpen('FishRewardPanel');
    Util.playBubbleTipAnim(sign);
  }

  private showIncome(): void {
    const count = this.model.getPriceCount();
    // With income waiting, the button is shown in any case outside ckState. With a count of 0 it
    // stays until isBuyHuangjinRod() is true.
    const isShown = !AppInfo.ckState && (count > 0 || !this.model.isBuyHuangjinRod());
    UIUtils.setIncludeInLayoutVisible(this.priceGetBtn, isShown && registry.has('FishPriceGetPanel'));
    this.numLab.text = String(count);
  }

  private showRate(): void {
    this.activityTipGr.visible = this.model.isFishActivityRateDouble();
    this.tipLab.text = `+${percent(GameModules.Config.FishBaseConfig?.actUp ?? 0)}`;
  }

  private showLines(): void {
    this.labMult.text = text(TIMES, this.model.getAutoMutlFishCount());
  }

  private showName(): void {
    const scene = GameModules.Config.FishSceneConfig?.[this.raid?.mMapId ?? 0];
    this.fishRoomNameLab.text = scene ? text(scene.name) : '';
    const { nameGr, namgGangBg: band, nameLabelGr: label } = this;
    Object.assign(nameGr, { visible: true, alpha: 1 });
    Object.assign(band, { alpha: 0 });
    Object.assign(label, { alpha: 0, scaleX: 0 });
    // 80 frames are about 2667 ms. The band appears within 167 ms and begins to vanish at about
    // 2833 ms; the whole group starts its own fade at that same moment and is hidden 333 ms later.
    const shown = 80 * STEP;
    Tween.get(band, { override: true })
      .to({ alpha: 0.4 }, 5 * STEP)
      .wait(shown)
      .to({ alpha: 0 }, 5 * STEP);
    // The label grows slightly past its full width and then settles at 1.
    Tween.get(label, { override: true })
      .to({ scaleX: 1.04 }, 500)
      .to({ scaleX: 1 }, 5 * STEP);
    Tween.get(nameGr, { override: true })
      .wait(shown + 5 * STEP)
      .to({ alpha: 0 }, 10 * STEP)
      .call(() => {
        nameGr.visible = false;
      });
    // Deliberately without `override`, which would cancel the scaling of the label. Both tweens
    // run side by side, this one for 533 ms.
    frame.afterRender(() => Tween.get(label).to({ alpha: 1 }, 16 * STEP), this);
  }

  private turnWheel(): undefined {
    // The wheel turns one degree per call and goes from 359 back to 0. When automatic fishing
    // stops, it keeps its angle.
    if (this.model.isAutoFish) this.autoGroup.rotation = (this.autoGroup.rotation + 1) % 360;
  }

  // ---- the event

  private showEvent(): void {
    const event = GameModules.ActivityModel?.getFirstAvailableActivityByType(EVENT);
    // Without an event or its scene this is 0, which makes both flags below false and hides both
    // buttons.
    const scene = event?.getSceneMapId?.() ?? 0;
    const isThere = !!scene && this.raid?.mMapId === scene;
    // This local value hides the imported function isOpen within the method.
    const isOpen = !!scene && this.model.isOpenVortexFish();
    // The button leads to the event scene, so it disappears once the player is there. The bottles
    // work the other way round and need the player in that scene.
    UIUtils.setIncludeInLayoutVisible(this.vortexFishGr, isOpen && !isThere);
    this.vortexFishBtn.icon = FishConst.FishActivityIconConfig[scene] ?? '';
    const hasBottles = isOpen && isThere && event?.getConfig()?.type === 3 && registry.has('DriftBottleMainPanel');
    UIUtils.setIncludeInLayoutVisible(this.driftBottleGr, hasBottles);
  }

  private showBottles(): void {
    const bubble = this.driftBottleBubble;
    const has = [NET, BOTTLE].some((id) => GameModules.ItemModel.GetItemCount(id) > 0);
    // Runs at every change of these items. A pulse cut off halfway would leave the bubble at an
    // odd size, so the scale is reset before a new one starts.
    Tween.removeTweens(bubble);
    bubble.scaleX = bubble.scaleY = 1;
    if (has) Util.playBubbleTipAnim(bubble);
  }

  /** Opens the event window once per day, but not for a player who has never caught a fish. */
  private showEventOnceADay(): void {
    const days = GameModules.TemporaryRecordsModel;
    if (!Object.keys(this.model.fishInfo.pics ?? {}).length) return;
    if (!this.model.isOpenVortexFish() || !registry.has('VortexFishActivityPopPanel')) return;
    // Compared with false on purpose: if the records model is missing, the result is undefined and
    // the window still opens.
    if (days?.checkSameDayRecord(EVENT_SEEN) === false) return;
    // Set after the other checks, so a day on which the event is closed does not use up the
    // window.
    days?.setSameDayRecord(EVENT_SEEN);
    openWindow('VortexFishActivityPopPanel');
  }

  // ---- collapsing the lower part

  private fold(): void {
    // The state lives in the model and therefore survives closing the window.
    this.model.isfishTabClose = !this.model.isfishTabClose;
    this.updateTabBtn(true);
    dispatch(MessageDef.FISH_TAB_GROUP_UPDATE);
  }

  updateTabBtn(moves: boolean): void {
    const isClosed = this.model.isfishTabClose;
    const { poolGr: pool } = this;
    this.tabTurnImg.scaleY = isClosed ? -1 : 1;
    this.tabTipImg.source = isClosed ? 'dy_txt_zhankai' : 'dy_txt_shouqi';
    // Removed here once, because two tweens then run on the pool together. `override` on the
    // second would cancel the slide.
    Tween.removeTweens(pool);
    if (!moves) {
      Object.assign(pool, { visible: !isClosed, alpha: Number(!isClosed), y: isClosed ? FOLD.y : 0 });
      return;
    }
    // The pool has to be visible before it moves, or unfolding could not be seen. When folding, it
    // is hidden after the fade.
    pool.visible = true;
    // The arrow swings for 100 + 100 + 133 = 333 ms, just as long as the fade, and rests at y 28.
    Tween.get(this.tabTurnImg, { override: true }).to({ y: 42 }, 100).to({ y: 14 }, 100).to({ y: 28 }, 133);
    Tween.get(pool).to({ y: isClosed ? FOLD.y : 0 }, FOLD.slide, Ease.sineOut);
    Tween.get(pool)
      .to({ alpha: Number(!isClosed) }, FOLD.fade)
      .call(() => {
        pool.visible = !isClosed;
      });
  }

  // ---- flying items

  playPutInIconFlyAnim(from: DisplayObject, fish: KnownFish): void {
    const icon = { iconName: ResDataPath.GetImgByID(fish.id), num: 1, stack: 1, width: ICON, height: ICON };
    FlyIconAnimHelper.onePosToOtherPos(from, this.getEquipItemByType(fish.type), icon);
  }

  playSellIconFlyAnim(from: DisplayObject, rewards: readonly Stack[]): void {
    // Rewards other than these two currencies have no counter in the window and are skipped.
    const counters: Record<number, Group> = { [SALE_COIN]: this.animGr1, [PEARL]: this.animGr2 };
    for (const { id } of rewards) {
      const counter = counters[id];
      if (!counter) continue;
      // The counter bounces in the callback. `override` keeps the bounces of quick successive
      // sales from piling up.
      FlyIconAnimHelper.onePosToOtherPos(
        from,
        counter,
        { iconName: ResDataPath.GetImgByID(id), num: 5, stack: 5 },
        () => FlyIconAnimHelper.coinFlyBtnAnim(Tween.get(counter, { override: true }) as never),
      );
    }
  }

  playerSubmitIconFlyAnim(from: DisplayObject, item: number, orders: readonly number[]): void {
    const cells = this.orderList.children as (DisplayObject & { itemIndex?: number })[];
    const icon = { iconName: ResDataPath.GetImgByID(item), num: 1, stack: 1, width: ICON, height: ICON };
    // Several entries for the same order give one icon: [2, 2, 5] sends two. If no cell has the
    // index, the icon flies to the list itself.
    for (const index of new Set(orders))
      FlyIconAnimHelper.onePosToOtherPos(
        from,
        cells.find(({ itemIndex }) => itemIndex === index) ?? this.orderList,
        icon,
      );
  }

  // ---- guides and the end

  GetGuideTarget(): Record<number, GuideTarget> {
    // The hint covers the lower rafts, because the player's own one is above.
    const fixdY = this.entityGr.localToGlobal(0, HINT).y;
    // The keys are the target numbers that showGuideTarget receives.
    return { 1: { target: this.touchGroup, fixdY }, 2: this.fishRodBtn, 3: this.orderDetailBtn };
  }

  /** Expand the lower part if the orders are hidden. */
  showGuideTarget(target: number): void {
    // fold toggles, so without the check an open part would be closed here.
    if (target === 3 && this.model.isfishTabClose) this.fold();
  }

  /** Leaves the scene, unless automatic fishing continues in the background. */
  protected override OnClose(): void {
    frame.stop(this.turnWheel, this);
    this.tide.stop();
    Tween.removeTweens(this.equipListTip);
    const { raid } = this;
    // If the scene has another window by now, or there is no scene, closing this one must not make
    // the player leave.
    if (raid?.fishMainView !== this) return;
    // Runs in both cases; with automatic fishing only the request to leave the map is omitted, so
    // the session continues.
    raid.backExit();
    if (!this.model.isAutoFish) this.model.cs_fish_map_leave();
    // The optional call does nothing on a host without this function.
    if (AppInfo.params.ttFeed === 1) platform.tt_requestFeedSubscribe?.(FEED, settings.feedContents.fishing);
  }
}
