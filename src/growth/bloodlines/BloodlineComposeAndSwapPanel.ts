/*
 * Lets the player merge or swap bloodlines on two tabs, each with its own `MaterialChoice`. Taps
 * change the choice of the current tab, and `refresh` then redraws the slots, rate, hints and list
 * from it. `compose` and `swap` check the choice, ask for confirmation, lock the page and send the
 * request. The model answers through `ended`, which plays the success or failure animation.
 * `showResult` holds the result until it has been shown, so that closing the page does not lose
 * it.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { Ease, type ItemTapEvent, Tween } from '../../engine';
import { itemName } from '../../ui/details';
import { whenFree } from '../../ui/interruptions';
import { PopupScrollList2 } from '../../ui/popups';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { askInTurn } from '../../ui/popups/warn/questions';
import { playOnce, type SkeletonAnimation } from '../../ui/spine';
import { ItemWayView } from '../../ui/trade';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { MaterialChoice } from '../base/choice';
import { type BloodlineData, BY_BLOODLINES, BY_ITEMS } from './BloodlineModel';
import { BloodlineObtainPanel } from './BloodlineObtainPanel';
import { BloodlineWishPanel } from './BloodlineWishPanel';
import { type BloodlineIcon, type BloodlineItemIcon, iconOf, inOrder } from './cells';
import { composeRate, SWAPPED_FROM } from './rules';

const ALL = 30036046; // 全部
const RATE = 30036608; // 成功率 |C:0x2f6a45&T:{0}%|
const NO_MAIN = 30036632; // 请先选择主血脉
const TOO_FEW = 30036631; // 至少需要{0}个材料
const SHORT = 30036762; // 材料不足
const FULL = 30036080; // 材料已经选够了
const NOT_SURE = 30036630; // 材料未放满，成功率只有{0}%，失败也会消耗材料。确定融合吗？
const HAS_REFINED = 30036755; // 材料中有淬炼过的血脉，其属性会一同消失，确定继续吗？
const IS_WISH = 30032758; // 它已经是你的心愿血脉了
const PLANNED = 30096008; // 该血脉正在方案中使用
/** Quality filters and their names. */
const QUALITIES = [0, 3, 4, 5, 6, 7];
/**
 * Parallel to `QUALITIES`: `openSift` turns an index in one list into the entry of the other.
 */
const NAMES = [ALL, 30036621, 30036622, 30036623, 30036624, 30036625]; // 精良 / 史诗 / 传说 / 神话 / 至尊
const SOURCE = 27_001;
/** Duration in ms: the materials fly to the main bloodline; one shake after a failure. */
const [FLOWS, SHAKES] = [420, 70];
/** Duration in ms: the closing question hides the materials; the word for a failure stays. */
const [ASKED, FAILS] = [200, 1100];

/**
 * The values are the indexes of the side tabs, which are assigned directly.
 */
enum Side {
  Compose = 0,
  Swap = 1,
}

const own = (): BloodlineData[] => inOrder(GameModules.BloodlineModel.getBloodlineList(), true);
const keyOf = ({ uid }: BloodlineData): number => uid;
/** Equipped bloodlines and those used in presets cannot be consumed. */
const refusal = ({ uid }: BloodlineData): number | undefined =>
  GameModules.BloodlineModel.isKept(uid) ? PLANNED : undefined;

export interface BloodlineComposeAndSwapPanel extends BloodlineComposeAndSwapPanelSkin {}
/** Merging of bloodlines into the next quality, and swapping of those with the highest one. */
export class BloodlineComposeAndSwapPanel extends BaseView {
  static override get NAME(): string {
    return say('融合');
  }
  private side = Side.Compose;
  /**
   * Quality shown in the list, 0 for no filter. It applies to merging only.
   */
  private sift = 0;

  /** Shows the new bloodline or tells of the failure, during the animation or when the player leaves the page. */
  private showResult: (() => void) | undefined;
  /**
   * Kept apart from `swapping`, so a change of tab loses neither selection. A bloodline whose
   * `maxComposeNum` is 0 or missing cannot lead.
   */
  private readonly composing = new MaterialChoice<BloodlineData>(
    {
      keyOf,
      refusal,
      most: ({ maxComposeNum = 0 }) => maxComposeNum,
      fits: (main, { quality }) => quality === main.quality,
      leads: ({ maxComposeNum }) => !!maxComposeNum,
    },
    own,
  );
  private readonly swapping = new MaterialChoice<BloodlineData>(
    {
      keyOf,
      refusal,
      // Payment with items leaves no room for materials. Those chosen before the box was ticked
      // stay stored, but `swap` does not send them.
      most: ({ swapCostCount }) => (this.isPermuteCost ? 0 : swapCostCount),
      // `swapCost` is the quality that materials need, `swapCostCount` their number.
      fits: (main, { quality }) => quality === main.swapCost,
      leads: ({ quality }) => quality >= SWAPPED_FROM,
    },
    own,
  );

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.sideTabs.updateData([say('融合'), say('转换')]);
    this.sideTabs.selectedIndex = this.side;
    this._AddChange(this.sideTabs, () => {
      this.side = this.sideTabs.selectedIndex;
      this.refresh(true);
    });
    this._AddClick(this.mainItem, () => {
      if (!this.choice.main) tip(this.hint);
      this.choice.reset();
      this.refresh(true);
    });
    for (const slot of this.slots)
      this._AddClick(slot, () => {
        // An empty or locked slot has no matching material, so the tap shows the hint instead.
        const material = this.choice.materials.find(({ uid }) => uid === slot.data.uid);
        if (material) this.choice.tap(material);
        else tip(this.hint);
        this.refresh();
      });
    this._AddItemClick(this.itemList, ({ item }: ItemTapEvent) => this.choose((item as BloodlineIcon).uid ?? 0));
    this._AddChange(this.itemBox, () => this.refresh());
    this._AddClick(this.fillBtn, this.fill);
    this._AddClick(this.composeBtn, this.compose);
    this._AddClick(this.swapBtn, this.swap);
    this._AddClick(this.wishGroup, () => openWindow(BloodlineWishPanel, this.wishQuality));
    this._AddClick(this.siftBtn, this.openSift);
    this._AddClick(this.getBtn, () =>
      openWindow(ItemWayView, GameModules.Config.BloodlineBaseConfig?.source ?? SOURCE),
    );
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.BLOODLINE_WISH_UPDATE, () => this.refresh());
    this.observe(MessageDef.BLOODLINE_INFO_UPDATE, this.playerChanged);
    // Closing during an animation can leave slots moved, shrunk or transparent. This puts them
    // back and lifts the mask.
    this.lock(false);
    this.refresh(true);
  }

  protected override playerChanged(): void {
    // While the page is locked, a redraw would empty the slots of consumed materials before they
    // can be animated.
    if (!this.maskGroup.visible) this.refresh();
  }

  protected override OnClose(): void {
    // Shows a pending result at once. Removing the tween of the mask then keeps the failure
    // animation from reporting it a second time.
    this.showResult?.();
    Tween.removeTweens(this.maskGroup);
  }

  private get choice(): MaterialChoice<BloodlineData> {
    return this.side === Side.Compose ? this.composing : this.swapping;
  }

  private get slots(): BloodlineItemIcon[] {
    return this.slotGroup.children as BloodlineItemIcon[];
  }

  /** A swap is paid with items. */
  private get isPermuteCost(): boolean {
    return this.itemBox.selected;
  }

  private get wishQuality(): number {
    return this.swapping.main?.quality ?? SWAPPED_FROM;
  }

  // ---- display

  private refresh(toTop = false): void {
    const { choice, side } = this;
    const { main, materials } = choice;
    this.currentState = side === Side.Compose ? 'compose' : 'swap';
    this.mainItem.data = main ? iconOf(main) : { empty: true };
    for (const [i, slot] of this.slots.entries()) slot.data = this.slotLook(i);
    // Undefined without a main bloodline, which leaves the label blank.
    const rate = main && composeRate(GameModules.Config, main.quality, materials.length);
    this.rateLab.textFlow = rate ? TextFlowUtils.generateTextFlow(text(RATE, rate)) : [];
    this.hintLab.text = this.hint;
    const wish = GameModules.BloodlineModel.getCurWishId(this.wishQuality);
    this.wishItem.data = { id: wish };
    const { sift } = this;
    this.siftBtn.label = sift ? QualityUtil.getQualityName(sift) : text(ALL);
    const shown = new Set(choice.candidates);
    // Candidates leave out the main bloodline. When merging it stays in the list, marked as
    // selected.
    if (main && side === Side.Compose) shown.add(main);
    const { needsMaterials } = this;
    // `shown` compares objects, not uids, so this call of `own` has to return the same records as
    // the one behind `candidates`.
    const list = own().filter(
      (each) => needsMaterials && shown.has(each) && (side === Side.Swap || !sift || each.quality === sift),
    );
    Util.setIncludeInLayoutVisible(this.fillBtn, needsMaterials);
    Util.setIncludeInLayoutVisible(this.getBtn, needsMaterials);
    this.itemList.updateData(
      list.map((each) => ({ ...iconOf(each), select: choice.has(each) || each === main })),
      toTop,
    );
    this.emptyGroup.visible = !list.length;
    this.emptyNote.text = this.whyEmpty;
  }

  /** A swap that is paid with items needs only the main bloodline. */
  private get needsMaterials(): boolean {
    // Before a main bloodline is chosen the list is still needed to pick it, even if items will
    // pay.
    return this.side === Side.Compose || !this.isPermuteCost || !this.swapping.main;
  }

  private get whyEmpty(): string {
    if (!this.needsMaterials) return say('以道具转换，不需要其他血脉');
    if (!own().length) return say('还没有血脉');
    const { sift } = this;
    const { main } = this.choice;
    if (this.side === Side.Swap)
      return main
        ? say('需要一条{0}的血脉作材料', QualityUtil.getQualityName(main.swapCost))
        : say('{0}及以上的血脉才能转换', QualityUtil.getQualityName(SWAPPED_FROM));
    // The filter hides the main bloodline and everything that fits it.
    if (main) return this.hint;
    return sift ? say('没有可以融合的{0}血脉', QualityUtil.getQualityName(sift)) : say('血脉都已是最高品质');
  }

  private get hint(): string {
    const { main } = this.choice;
    if (this.side === Side.Compose) return main ? say('选择同品质的血脉作材料') : say('选择要提升品质的血脉');
    if (!main) return say('选择要转换的血脉');
    return this.isPermuteCost
      ? say('以{0}转换', main.permuteCost.map(({ id }) => itemName(id)).join('、'))
      : say('选择作材料的血脉');
  }

  private slotLook(place: number): BloodlineIcon {
    const { main, materials } = this.choice;
    if (!main) return { lock: true };
    if (this.side === Side.Swap && this.isPermuteCost) {
      const item = main.permuteCost[place];
      return item ? { item } : { lock: true };
    }
    // With a maximum of 3 and one material, place 0 shows the material, 1 and 2 are empty, and 3
    // onwards are locked.
    const most = this.side === Side.Compose ? (main.maxComposeNum ?? 0) : main.swapCostCount;
    if (place >= most) return { lock: true };
    return materials[place] ? iconOf(materials[place]) : { empty: true };
  }

  private openSift(): void {
    openDropDown(this.siftBtn, {
      list: new PopupScrollList2(),
      host: this,
      entries: NAMES.map((name) => ({ textFlow: TextFlowUtils.generateTextFlow(text(name)) })),
      selected: QUALITIES.indexOf(this.sift),
      choose: (index) => {
        this.sift = QUALITIES[index];
        this.refresh(true);
      },
      up: true,
    });
  }

  // ---- player actions

  private choose(uid: number): void {
    const bloodline = GameModules.BloodlineModel.getBloodlineDataByUid(uid);
    if (!bloodline) return;
    const { choice } = this;
    if (this.side === Side.Swap && this.isPermuteCost && choice.main) return;
    // Read before the tap, which may set the main bloodline. The list then changes from main
    // bloodlines to materials and starts at the top.
    const isFirst = !choice.main;
    const refused = choice.tap(bloodline);
    if (refused) tip(refused);
    this.refresh(isFirst);
  }

  private fill(): void {
    const { choice } = this;
    // Tells whether filling added anything. With a maximum of 3, an unchanged count of 3 gives
    // `FULL` and an unchanged count of 1 gives `SHORT`; going from 1 to 2 gives no message.
    const before = choice.materials.length;
    // In the order in which they were obtained, since the list shows the best ones first.
    choice.fill(GameModules.BloodlineModel.getBloodlineList());
    if (!choice.main) tip(NO_MAIN);
    else if (choice.materials.length === before) tip(choice.isFull ? FULL : SHORT);
    this.refresh();
  }

  private compose(): void {
    const { main, materials, isFull } = this.composing;
    if (!main) {
      tip(NO_MAIN);
      return;
    }
    // Between the minimum and the maximum a merge is allowed, but the player is asked first,
    // because the rate is lower than it could be.
    const { minComposeNum = 1, quality, uid } = main;
    if (materials.length < minComposeNum) {
      tip(TOO_FEW, minComposeNum);
      return;
    }
    const rate = composeRate(GameModules.Config, quality, materials.length);
    askInTurn(
      [
        !isFull && { text: text(NOT_SURE, rate), key: 'BloodlineCompose' },
        materials.some(({ refineList }) => refineList.length) && { text: text(HAS_REFINED), key: 'BloodlineCompose2' },
      ],
      () => {
        // Locks before sending, so that a callback during the call is not overridden by a later
        // lock, and updates of the records do not redraw the slots.
        this.lock(true);
        const release = () => this.lock(false);
        // A false result means that no answer will unlock the page, so it is released here.
        if (!GameModules.BloodlineModel.sendCompose(uid, materials.map(keyOf), this.ended, release)) release();
      },
    );
  }

  private swap(): void {
    const { BloodlineModel: model, ItemModel: items } = GameModules;
    const { main, materials } = this.swapping;
    if (!main) {
      tip(NO_MAIN);
      return;
    }
    const { id, uid, quality, permuteCost, swapCostCount } = main;
    // Items must cover each cost separately; bloodlines only need the right number, since `fits`
    // has already checked their quality.
    const isPaid = this.isPermuteCost
      ? permuteCost.every((cost) => items.GetItemCount(cost.id) >= cost.count)
      : materials.length >= swapCostCount;
    // The wish is checked first: a bloodline that is already the wish for its quality is not
    // swapped, whatever the payment.
    if (model.getCurWishId(quality) === id) tip(IS_WISH);
    else if (!isPaid) tip(SHORT);
    else
      askInTurn(
        [
          !this.isPermuteCost &&
            materials.some(({ refineList }) => refineList.length) && {
              text: text(HAS_REFINED),
              key: 'BloodlineCompose2',
            },
        ],
        () => {
          this.lock(true);
          const release = () => this.lock(false);
          const type = this.isPermuteCost ? BY_ITEMS : BY_BLOODLINES;
          // Empty for items, even if materials were selected before the box was ticked.
          const used = this.isPermuteCost ? [] : materials.map(keyOf);
          if (!model.sendSwap(type, id, uid, used, this.ended, release)) release();
        },
      );
  }

  /** Blocks the page from the request to the end of the animation. */
  private lock(isLocked: boolean): void {
    // Locking and unlocking both stop the slot animations and restore the slots, so each animation
    // starts from the home positions.
    this.maskGroup.visible = isLocked;
    for (const slot of this.slots) {
      Tween.removeTweens(slot);
      Object.assign(slot, { scaleX: 1, scaleY: 1, alpha: 1, ...this.home(slot) });
    }
  }

  private home(slot: BloodlineItemIcon): { x: number; y: number } {
    // The slot with index 2 stands at 2 * 128 = 256.
    return { x: this.slots.indexOf(slot) * STEP, y: 0 };
  }

  // ---- results

  private readonly ended = (main: BloodlineData | null, isDone: boolean): void => {
    // Handed to the model as a bare function, so it is an arrow function that keeps `this`.
    if (isDone) void this.awake(main);
    else this.lose();
  };

  private filled(): BloodlineItemIcon[] {
    // Slots with a bloodline have an `id`, those with a payment `item`; empty and locked ones are
    // not animated.
    return this.slots.filter(({ data }) => data.id || data.item);
  }

  /** Animation: the materials flow into the main bloodline, which transforms. */
  private async awake(main: BloodlineData | null): Promise<void> {
    const { mainItem, slotGroup, choice } = this;
    // Created anew for each result, so the comparison after the animation can tell this result
    // from a later one. It clears `showResult` first, so that closing the page does not show it
    // twice.
    const show = (): void => {
      this.showResult = undefined;
      choice.reset();
      if (main) whenFree(() => GameModules.ViewManager.AddQueueOpen(BloodlineObtainPanel, main));
    };
    this.showResult = show;
    // The answer came after the page was closed: the result is shown without animation, and
    // `OnOpen` unlocks the page later.
    if (!this.m_IsOpen) {
      show();
      return;
    }
    // Slots are placed relative to `slotGroup`, hence the subtraction. A slot as large as the main
    // item, shrunk to 0.3 from its top left corner, ends up centred: 0.35 + 0.3 / 2 = 0.5.
    const end = {
      x: mainItem.x - slotGroup.x + mainItem.width * 0.35,
      y: mainItem.y - slotGroup.y + mainItem.height * 0.35,
    };
    for (const slot of this.filled())
      Tween.get(slot, { override: true }).to({ ...end, scaleX: 0.3, scaleY: 0.3, alpha: 0.2 }, FLOWS, Ease.sineIn);
    GameModules.SoundManager?.PlayEffect('pet_gain_mp3');
    await playOnce(this.finishSp);
    // The player has left the page meanwhile, and may already have started the next fusion.
    if (this.showResult !== show) return;
    show();
    this.lock(false);
    this.refresh(true);
  }

  /** Animation of a failure: the materials go up in smoke. The main bloodline stays chosen. */
  private lose(): void {
    // Does not reset the choice. Its `materials` skip consumed bloodlines by themselves, and the
    // main one stays selected.
    const show = (): void => {
      this.showResult = undefined;
      tip(say('融合失败，材料已耗尽'));
    };
    if (!this.m_IsOpen) {
      show();
      return;
    }
    this.showResult = show;
    const smokes = this.smokeGroup.children as SkeletonAnimation[];
    for (const slot of this.filled()) {
      const { x } = slot;
      // Waits 200 ms, then shakes six times and returns to `x`, 7 * 70 = 490 ms. Smoke and fading
      // start at 690 ms, and the fading takes 210 ms.
      const tween = Tween.get(slot, { override: true }).wait(ASKED);
      for (const by of [-10, 10, -10, 10, -8, 8]) tween.to({ x: x + by }, SHAKES);
      tween
        .to({ x }, SHAKES)
        .call(() => void playOnce(smokes[this.slots.indexOf(slot)]))
        .to({ alpha: 0 }, 3 * SHAKES);
    }
    // Runs in step with the slots: the message comes at 200 + 490 = 690 ms, with the smoke, and
    // the page unlocks 1100 ms later, at 1790 ms. One tween on the mask carries both steps, so
    // `OnClose` can cancel them together.
    Tween.get(this.maskGroup, { override: true })
      .wait(ASKED + 7 * SHAKES)
      .call(() => {
        show();
        void playOnce(this.failSp);
      })
      .wait(FAILS)
      .call(() => {
        // Makes the faded slots visible again before `refresh` draws them without the consumed
        // materials.
        this.lock(false);
        this.refresh();
      });
  }
}

/** Distance in px between two slots. */
const STEP = 128;
