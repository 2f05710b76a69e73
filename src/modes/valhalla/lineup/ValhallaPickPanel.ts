/*
 * Edits the hero line-up: a page of slots above, a filtered and paged list of owned heroes below,
 * and presets to switch between. The panel keeps only the filter and page numbers; slots, heroes
 * and unlocks are read from the Valhalla model. Taps and drops send requests without touching the
 * display, and the model's messages then trigger `updateUI` or `updateList`. Slot cells receive
 * just a slot number and look up their hero themselves, so setting that number again is what
 * redraws them.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { RedTrees } from '../../../core/red/trees';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, Ease, Group, Tween } from '../../../engine';
import { Pages } from '../../../ui/lists/Pages';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupList, PopupUnlockList2 } from '../../../ui/popups/lists/PopupList';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { SkeletonAnimation, showStanding } from '../../../ui/spine';
import { CardDrag, cellAt } from '../../../ui/touch';
import { GameUtil } from '../../../ui/values/GameUtil';
import { openWindow, showWayTo } from '../../../ui/windows';
import { ValhallaHeroStarUpView } from '../growth/ValhallaHeroStarUpView';
import { elementIcon, type HeroTileData, levelText, ValhallaItemIcon } from '../heroes/cells';
import { fieldOf } from '../heroes/plans';
import { ELEMENTS, NOBODY, qualityOf, rowOf } from '../heroes/rules';

const NAME = 30036024; // 上阵
const PLAN = 30036030; // 阵容{0}
const BUY_PLAN = 30036031; // 要增添一套新的阵容吗？
/**
 * Base of the element names: the element's number is added to it.
 */
const ELEMENT = 30020191;
const AND = 30020003; // ，
const FROM_DAY = 30020009; // 开服第{0}天
const OPENS = 30020004; // 解锁
const ALL = 30036036; // 全部
/** The shop entry for another preset. */
const MORE_PLANS = 1202;
/**
 * Slots on one page of the line-up, and cards on one page of the list.
 */
const [SLOTS, HEROES] = [12, 10];
/**
 * Duration of the page slide in milliseconds, and the distance it covers.
 */
const [SLIDE, WIDE] = [350, 720];
/** Scale of a figure that is dragged. */
const FIGURE = 0.5;
/** List for the arrows of the detail window: heroes of the line-up. */
const STANDING = -2;

const model = () => GameModules.ValhallaModel;

export interface ValhallaPickSlotItem extends ValhallaPickSlotItemSkin {}
/** Slot of the line-up with its hero. */
export class ValhallaPickSlotItem extends ItemRenderer<number> {
  /**
   * Read from the model at each access, so drags and taps meet the hero who stands there now, not
   * the one last drawn.
   */
  get uid(): number {
    return model().GetSlotIdxToHero(this.data);
  }

  /**
   * Sets each part in both cases, since the same cell shows another slot after a page turn and
   * would otherwise keep traces of the former hero. A locked slot is treated as empty without
   * asking for its hero.
   */
  protected override dataChanged(): void {
    const slot = this.data;
    const isOpen = model().IsSlotUnlock(slot);
    const hero = isOpen ? model().GetValhallaData(this.uid) : null;
    const quality = hero ? qualityOf(GameModules.Config, hero.id) : 0;
    this.standImg.source = hero ? `hero_stand_${quality}` : 'hero_stand';
    showStanding(this.figure, hero ? rowOf(GameModules.Config, hero.id)?.appearId : undefined);
    this.infoGroup.visible = !!hero;
    this.elementImg.source = hero ? elementIcon(hero.id) : '';
    this.levelLab.text = hero ? levelText(hero.level) : '';
    this.starRow.star = hero?.star ?? 0;
    this.lockImg.visible = !!hero?.lock;
    this.emptyImg.visible = isOpen && !hero;
    this.lockGroup.visible = !isOpen;
    // Only the slot that opens next states its condition; later ones show the lock alone.
    this.unlockLab.text = model().IsSlotInNextUnlock(slot) ? opensAt(slot) : '';
    this.redPoint.visible = !!hero && canGrow(hero.uid);
  }
}

/**
 * Joins the level and, only if the server must be older than one day, the day. With `openDay` at 1
 * or missing, only the level is named.
 */
function opensAt(slot: number): string {
  const { playerLevel = 0, openDay = 0 } = fieldOf(GameModules.Config, slot) ?? {};
  return levelText(playerLevel) + (openDay > 1 ? text(AND) + text(FROM_DAY, openDay) : '') + text(OPENS);
}

/** Whether a card can be upgraded now. */
const canGrow = (uid: number): boolean =>
  model().CheckCanLevelUp(uid) || model().CheckCanStarUp(uid, false) || ValhallaHeroStarUpView.checkStarUpRedPoint(uid);

/**
 * A tile with the hero's own id, which taps and drags need. Empty places carry `NOBODY`.
 */
interface Listed extends HeroTileData {
  uid: number;
}

/** A card in the list of the player's heroes. */
export class ValhallaPickListItem extends ValhallaItemIcon<Listed> {}

export interface ValhallaPickPanel extends ValhallaPickPanelSkin {}
/** Line-up editor. Drag heroes into, between and out of slots; a tap shows the details. */
export class ValhallaPickPanel extends BaseView {
  static override NAME = NAME;
  private slots: ValhallaPickSlotItem[] = [];
  /**
   * Counted from 0. `updateSlots` keeps it below `slotPages` if there are fewer pages than before.
   */
  private slotPage = 0;
  private slotPages = 1;
  /** 0 shows all elements. */
  private element = 0;
  /**
   * Created in `childrenCreated`, so it cannot be used before that.
   */
  private pages!: Pages<number>;

  // ---- red dots

  private static standing(): number[] {
    return model().GetSlotUidList();
  }

  static checkRedPoint(): boolean {
    // The 0 stands for all elements, independent of the filter chosen in an open panel.
    return model().CheckCanAutoPick(0);
  }

  static checkStarUpRedPoint(): boolean {
    return ValhallaPickPanel.standing().some((uid) => model().CheckCanStarUp(uid, false));
  }

  static checkLevelUpRedPoint(): boolean {
    return ValhallaPickPanel.standing().some((uid) => model().CheckCanLevelUp(uid));
  }

  // ---- the page

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The order of the children matters: the cell at position i shows the i-th slot of the page.
    this.slots = [...this.groupSlots.children] as ValhallaPickSlotItem[];
    this.pages = new Pages({
      ...{ left: this.btnListLeft, right: this.btnListRight, label: this.labListPage, size: HEROES, round: true },
      show: (uids) => this.showHeroes(uids),
    });
    this._AddClick(this.btnHandBook, () => openWindow('ValhallaHandBookView'));
    this._AddClick(this.btnExchange, () => openWindow('ValhallaExchangeView'));
    this._AddClick(this.btnDoubleTower, () => registry.get('DoubleTowerIconRule')?.openDefTowerPanel());
    this._AddClick(this.btnDecompose, () => openWindow('ValhallaDecompose'));
    this._AddClick(this.btnAttr, () => openWindow(registry.get('ShowTotalAttrView')!, model().getAttrs()));
    this._AddClick(this.btnPlan, this.choosePlan);
    this._AddClick(this.btnSort, this.chooseElement);
    this._AddClick(this.btnAllTakeOff, () => model().sendAllTakeOff());
    this._AddClick(this.btnAutoPick, () => model().sendAutoEquip(this.element));
    this._AddClick(this.btnSlotLeft, () => this.turn(-1));
    this._AddClick(this.btnSlotRight, () => this.turn(1));
    for (const slot of this.slots) this._AddClick(slot, () => this.look(slot.uid, STANDING));
    // The second argument tells the detail window which list its arrows follow. Filters start at
    // 0, so the negative `STANDING` cannot be mistaken for one.
    this._AddItemClick(this.heroList, ({ item }) => this.look((item as Listed).uid, this.element));
    this.letDrag();
  }

  /**
   * Sets up two drags: from the list into a slot, and from a slot into another slot or back to the
   * list. Both look up the target through the same `slotAt`.
   */
  private letDrag(): void {
    const slotAt = cellAt(() => this.slots);
    const cards = cellAt(() => this.heroList.children as ValhallaPickListItem[]);
    const list = cellAt(() => [this.groupHeroes]);
    new CardDrag<ValhallaPickListItem, ValhallaPickSlotItem>(this, {
      cardAt: (x, y) => {
        const card = cards(x, y);
        // Blank tiles have id 0 and cannot be picked up. Neither can heroes already in the
        // line-up, who are moved from their slots instead.
        return card && card.data.id > 0 && !card.data.isEquip ? card : undefined;
      },
      placeAt: slotAt,
      waits: true,
      copy: ({ data }) => copyOf(data.uid),
      drop: (_card, slot, { uid }) => this.place(uid, slot),
    });
    new CardDrag<Pick<ValhallaPickSlotItem, 'uid' | 'figure'>, DisplayObject>(this, {
      cardAt: (x, y) => {
        // The slot's hero can change during the drag.
        const { uid = 0, figure } = slotAt(x, y) ?? {};
        // Keeps the uid found at the start, so the drop moves the hero who was picked up even if
        // the slot has changed since.
        return figure && uid > 0 ? { uid, figure } : undefined;
      },
      // Slots are tried before the list area, so a slot wins where both would match.
      placeAt: (x, y) => slotAt(x, y) ?? list(x, y),
      copy: ({ uid }) => copyOf(uid),
      waits: true,
      hide: ({ figure }, hidden) => {
        // The original stays faintly visible in its slot while the copy follows the finger.
        figure.alpha = hidden ? 0.3 : 1;
      },
      drop: ({ uid }, place) => {
        // Sending `NOBODY` as the slot takes the hero out of the line-up.
        if (place === this.groupHeroes) model().sendHeroEquip(uid, NOBODY);
        else if (place instanceof ValhallaPickSlotItem) this.place(uid, place);
      },
    });
  }

  /**
   * Common end of both drags. A drop outside the slots does nothing, but a drop on any slot ends
   * the guide, even if it changes nothing. Dropping a hero on his own slot sends no request.
   */
  private place(uid: number, slot: ValhallaPickSlotItem | undefined): void {
    if (!slot) return;
    GameModules.GuideUtil?.endDragGuide();
    if (slot.uid === uid) return;
    // A locked slot explains its condition instead of sending a request. The line break in that
    // text becomes a space there.
    if (model().IsSlotUnlock(slot.data)) model().sendHeroEquip(uid, slot.data);
    else tip(opensAt(slot.data).replace('\n', ' '));
  }

  /** Opens the details of a card, with buttons for the others in its list. */
  private look(uid: number, others: number): void {
    if (uid > 0) openWindow('ValhallaDetailViewNew', uid, true, others);
  }

  protected override OnOpen(): void {
    // Each opening starts with all elements and the first slot page.
    this.element = this.slotPage = 0;
    this.observe(MessageDef.VALHALLA_DETAIL_UPDATE, this.updateList);
    this.observe(MessageDef.VALHALLA_SLOT_UPDATE, this.updateUI);
    this.observe(MessageDef.VALHALLA_INFO_UPDATE, this.updateUI);
    this.observe(MessageDef.VALHALLA_CHANGE_PLAN, this.updateUI);
    this.updateUI();
    // Comes after `updateUI`, which hands the list of heroes to `pages`.
    this.pages.goTo(0);
  }

  protected override playerChanged(): void {
    // The player's level is one of the conditions for slots, so a change can open some.
    this.updateUI();
  }

  /** Mark the red dots of the line-up as seen. */
  protected override OnClose(): void {
    for (const uid of ValhallaPickPanel.standing()) {
      model().SetLevelUpRed(uid, true);
      model().SetStarUpRed(uid, true);
    }
    // Sent once, after all flags are set, so that listeners find the finished state.
    dispatch(MessageDef.VALHALLA_READ_RED_UPDATE);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.YangchengTree, 'ValhallaHandBook', this.btnHandBook);
    this.bindRedNode(RedTrees.YangchengTree, 'ValhallaExchange', this.btnExchange);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.firstRechargeGroup, registry.get('ValhallaFirstChargeIconRule')!);
  }

  private updateUI(): void {
    showWayTo(this.btnDoubleTower, 'DoubleTowerMainPanel');
    // A plan id below 0 counts as plan 0. Labels start at 1, so plan 0 is shown as 1.
    this.btnPlan.label = text(PLAN, Math.max(0, model().GetCurrentPlanId()) + 1);
    this.updateSlots();
    this.updateList();
  }

  // ---- slots

  private updateSlots(): void {
    // Whether a page exists: it appears when its first slot is the next one to be unlocked.
    const isThere = (slot: number): boolean => model().IsSlotUnlock(slot) || model().IsSlotInNextUnlock(slot);
    this.slotPages = 1;
    // The first page is always there; each further one is judged by its first slot, and counting
    // stops at the first that is missing. If slot 12 is open and slot 24 is neither open nor next,
    // there are two pages.
    for (let slot = SLOTS; slot < model().GetMaxSlotCount() && isThere(slot); slot += SLOTS) this.slotPages++;
    // Another plan or fewer slots may have removed the page that was open.
    this.slotPage = Math.min(this.slotPage, this.slotPages - 1);
    // On the second page, cell 3 gets slot 1 * 12 + 3 = 15.
    for (const [i, slot] of this.slots.entries()) slot.data = this.slotPage * SLOTS + i;
    this.btnSlotLeft.visible = this.slotPage > 0;
    this.btnSlotRight.visible = this.slotPage < this.slotPages - 1;
    this.labSlotPage.text = this.slotPages > 1 ? `${this.slotPage + 1}/${this.slotPages}` : '';
    // Covers the slots of all pages, because the arrows must report heroes who are out of sight.
    // The map's keys are strings, hence the `Number` below: slot 14 belongs to page floor(14 / 12)
    // = 1.
    const standing = Object.entries(model().GetCurrentPlanData()?.equippedMap ?? {});
    const grows = (isHere: (page: number) => boolean): boolean =>
      standing.some(([slot, uid]) => isHere(Math.floor(Number(slot) / SLOTS)) && canGrow(uid));
    UIUtils.ShowRedPoint(
      this.btnSlotLeft,
      grows((page) => page < this.slotPage),
    );
    UIUtils.ShowRedPoint(
      this.btnSlotRight,
      grows((page) => page > this.slotPage),
    );
    this.powerCell.setValue(GameUtil.calPowerByAttr(model().getAttrs()));
    // One of the two buttons takes the place of the other: removing all when the line-up is full,
    // filling it otherwise.
    const isFull = model().IsEuqipFull();
    Util.setIncludeInLayoutVisible(this.btnAllTakeOff, isFull);
    Util.setIncludeInLayoutVisible(this.btnAutoPick, !isFull);
  }

  /**
   * Takes -1 or 1 and ignores a step beyond either end.
   */
  private turn(by: number): void {
    const page = this.slotPage + by;
    if (page < 0 || page >= this.slotPages) return;
    this.slotPage = page;
    this.updateSlots();
    // The cells already show the new page, so the group jumps aside and slides it in: from 720 to
    // the right for the next page, from 720 to the left for the previous one. `override` drops a
    // slide still running when the player taps quickly.
    Tween.get(this.groupSlots, { override: true })
      .set({ horizontalCenter: by * WIDE })
      .to({ horizontalCenter: 0 }, SLIDE, Ease.cubicOut);
  }

  // ---- the player's heroes

  private updateList(): void {
    this.btnSort.label = this.element ? text(ELEMENT + this.element) : text(ALL);
    UIUtils.ShowRedPoint(this.btnAutoPick, model().CheckCanAutoPick(this.element));
    // Replaces the uids that `pages` divides up; the cells themselves are filled in `showHeroes`.
    this.pages.open(model().GetSiftUidList(this.element));
  }

  private showHeroes(uids: readonly number[]): void {
    // Always makes ten cells. Places beyond the last hero, or whose hero is no longer known,
    // become blank tiles, which keeps the grid's shape.
    const cells = Array.from({ length: HEROES }, (_, i): Listed => {
      const hero = model().GetValhallaData(uids[i] ?? NOBODY);
      if (!hero) return { id: 0, uid: NOBODY };
      const { uid, id, star, level, lock } = hero;
      // A hero without a slot has the index `NOBODY`. `letDrag` relies on this flag to refuse
      // heroes already placed.
      const isEquip = model().GetHeroToSlotIdx(uid) !== NOBODY;
      return { uid, id, star, level, isLock: lock, isEquip, isRed: ValhallaHeroStarUpView.checkStarUpRedPoint(uid) };
    });
    this.heroList.updateData(cells);
    // Takes the heroes of the pages before and after this one, as the list is paged with `round`.
    // One dot on the right arrow therefore speaks for all of them.
    const others = model()
      .GetSiftUidList(this.element)
      .filter((uid) => !uids.includes(uid));
    UIUtils.ShowRedPoint(this.btnListRight, others.some(ValhallaHeroStarUpView.checkStarUpRedPoint));
    this.emptyLab.visible = !uids.length;
  }

  private chooseElement(): void {
    openDropDown(this.btnSort, {
      list: new PopupList(),
      host: this,
      entries: [{ str: text(ALL) }, ...ELEMENTS.map((element) => ({ str: text(ELEMENT + element) }))],
      selected: this.element,
      up: true,
      choose: (index) => {
        // The row's index is used as the element's number, with 0 for the leading row of all.
        // `ELEMENTS` must therefore hold 1, 2, 3 and so on in this order.
        this.element = index;
        this.updateList();
        // A narrower filter can have fewer pages, so the view returns to the first.
        this.pages.goTo(0);
      },
    });
  }

  // ---- plans

  private choosePlan(): void {
    const now = Math.max(0, model().GetCurrentPlanId());
    const list = new PopupUnlockList2();
    // Without the configured limit only one plan is listed.
    const count = GameModules.Config.ValhallaBaseConfig?.planCountLimit ?? 1;
    openDropDown(this.btnPlan, {
      ...{ list, host: this, selected: now },
      entries: Array.from({ length: count }, (_, plan) => ({
        str: text(PLAN, plan + 1),
        isUnlock: !model().IsPlanUnlock(plan),
      })),
      // The list closes before anything else, so it does not stay open beside the purchase
      // question. A locked plan leads to that question, another open plan is requested, and the
      // current one needs nothing.
      choose(plan) {
        list.close();
        if (!model().IsPlanUnlock(plan)) buyPlan();
        else if (plan !== now) model().sendChangePlan(plan);
      },
    });
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Looked up at each call; the first card is undefined while the list has no cells.
    return { 1: this.heroList.children[0], 2: this.slots[0], 3: this.btnAutoPick, 4: this.btnAttr };
  }
}

/** The hero's figure, standing at the finger. */
function copyOf(uid: number): Group {
  // With no width or height, the group's position is also the figure's origin, so the figure
  // stands at the finger and is not offset by its size.
  const copy = Object.assign(new Group(), { width: 0, height: 0 });
  const figure = copy.addChild(Object.assign(new SkeletonAnimation(), { scaleX: FIGURE, scaleY: FIGURE }));
  // A uid without a hero gives no appearance instead of an error.
  showStanding(figure, rowOf(GameModules.Config, model().GetValhallaData(uid)?.id)?.appearId);
  return copy;
}

function buyPlan(): void {
  // Only the first cost of the shop entry is used. Without one, no question is asked.
  const [cost] = GameModules.Config.ShopConfig?.[MORE_PLANS]?.cost ?? [];
  if (!cost) return;
  const func = (): void => {
    const bought = (): void => tip(() => say('新的阵容已经开启，可在阵容列表中选用'));
    // Checked on confirmation, as the amount may have changed while the question was open. The
    // message about the new plan is passed along as the purchase's callback and is not shown here.
    if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count))
      GameModules.ShopModel.sendBuyItem(MORE_PLANS, 1, true, bought);
  };
  const price = { itemId: cost.id, itemCount: cost.count, labDesc4: '' };
  UserWarn.ins().showItemCost(text(BUY_PLAN), { func }, null, 'itemCost', price);
}
