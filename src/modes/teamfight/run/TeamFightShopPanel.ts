/*
 * Runs the shop of a team fight run: it shows offers, pack, level and lock, and sends the player's
 * purchases, sales and refreshes. Taps only check and send; the display changes when the model
 * reports the result through a message, and each message redraws just the parts it touches. The
 * run is read from the model every time, so the panel keeps no copy of it, only the tab shown, the
 * dragged entry and the guides already started. Selling works by dragging a pack cell onto an area
 * that is visible only during the drag.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, Ease, type ItemTapEvent, Tween } from '../../../engine';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { glow, playOver } from '../../../ui/spine';
import { CardDrag, cellAt } from '../../../ui/touch';
import { openWindow, showWayTo } from '../../../ui/windows';
import { COIN, OFFERS, type Offer, PACK, type PackEntry, shopRow, TeamFightEquipItemType } from './rules';
import { type Slot, showInfo, TeamFightShopBottomHeroCell, type TeamFightShopHeroCell } from './shopCells';
import { TeamFightModel } from './TeamFightModel';
import { BUY_EXP, buyExp, coins, IS_TOP, showExp } from './TeamFightShopLevelPanel';

const { hero, equip } = TeamFightEquipItemType;
/** Text ids of the kinds. */
const NAMES = { [hero]: 30032200, [equip]: 30094053 }; // 妖灵 / 法器
const NOBODY = 30094052; // 背包里还没有妖灵，这样上场必输无疑。确定要开始吗？
const LOCKED = 30094034; // 商店已锁定，解锁后才能刷新
const SWITCHED = 30094041; // 已切换到
const PRECIOUS = 30094031; // 它已经很珍贵了，确定要出售吗？
/** Minimum price for a confirmation before selling. */
const DEAR = 4;
const [FLIGHT, RISES] = [250, 'sp_ui_shengji'];
const GUIDE_AFTER = 100;
/** Duration in ms of fading the sale area in or out. */
const SALE_OPENS = 160;
/** The maximum number of coins in the payment animation. */
const MOST_COINS = 10;
const { Guide_Shop_11051, Guide_Shop_11052, Guide_Shop_11053, Guide_Shop_11054 } = TeamFightModel;
const { Guide_Shop_11055, Guide_Shop_11057, Guide_Shop_11058 } = TeamFightModel;
/**
 * The order matters: position i belongs to guide target i + 1, the card of offer i.
 */
const FIRST_OFFERS = [Guide_Shop_11051, Guide_Shop_11052, Guide_Shop_11053, Guide_Shop_11054];

export interface TeamFightShopPanel extends TeamFightShopPanelSkin {}
/** The shop between the fights of a run, where the player buys and sells heroes and items and starts the next fight. */
export class TeamFightShopPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  private tabType = hero;
  /**
   * Guides that this panel has started; `startGuide` runs after each purchase too and would
   * otherwise repeat them.
   */
  private readonly explained = new Set<number>();
  /** Id of the dragged hero or equipment, whose slot looks empty. */
  private held: number | undefined;

  /** The hand points only at what the player can pay, and not at new offers while the shop is locked. */
  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const { TeamFightModel: model, ItemModel, Config } = GameModules;
    const { buyExpCost = 0, shopRefreshCost = 0 } = Config.TeamFightBaseConfig ?? {};
    // Gives back the target only if the coins cover its price, so an unaffordable one is left
    // undefined.
    const sold = (target: DisplayObject, price: number): DisplayObject | undefined =>
      ItemModel.checkItemEnough(COIN, price, false) ? target : undefined;
    const cards = (this.offerList.children as TeamFightShopHeroCell[]).map(({ card, data: { offer } }) =>
      offer ? sold(card, model.getShopCostCount(offer.id, offer.type)) : undefined,
    );
    const [first, second, third, fourth] = cards;
    const learn = sold(this.buyBtn, buyExpCost);
    const renew = this.run?.shopLock ? undefined : sold(this.refreshBtn, shopRefreshCost);
    // Keys 1 to 4 must stay the offers in their order, because `startGuide` looks them up by
    // number.
    return { 1: first, 2: second, 3: third, 4: fourth, 5: this.startBtn, 6: learn, 7: renew };
  }

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.rateHelpBtn, () => openWindow('TeamFightShopLevelPanel'));
    this._AddClick(this.startBtn, this.start);
    this._AddClick(this.lockBtn, () => GameModules.TeamFightModel.sendLockChange(!this.run?.shopLock));
    this._AddClick(this.changeGr, this.change);
    this._AddClick(this.buyBtn, buyExp);
    // The lock and the coins are checked in `renew`, thus after the pending purchases have been
    // dealt with and not at the tap.
    this._AddClick(this.refreshBtn, () => GameModules.TeamFightModel.afterPurchases(() => this.renew()));
    this._AddClick(this.illusBtn, () => openWindow('TeamFightHandBookMainWin'));
    this._AddItemClick(this.offerList, ({ itemIndex }: ItemTapEvent) => this.buy(itemIndex));
    this._AddItemClick(this.packList, ({ item }: ItemTapEvent) => {
      const { type, entry } = item as Slot;
      // Empty slots are in the list too, but have nothing to show.
      if (entry) showInfo(entry.id, type, entry.level);
    });
    const cells = (): TeamFightShopBottomHeroCell[] => this.packList.children as TeamFightShopBottomHeroCell[];
    // Dragging a card to the sale area sells it. Cells without an entry are filtered out, so an
    // empty slot can't be lifted, and the sale area is the only place to drop.
    new CardDrag<TeamFightShopBottomHeroCell, DisplayObject>(this, {
      cardAt: cellAt(() => cells().filter(({ data }) => data.entry)),
      placeAt: cellAt(() => [this.shellContentGroup]),
      // The moving copy gets the same data object as its cell, taken before the redraw that makes
      // the slot look empty.
      copy: ({ data }) => Object.assign(new TeamFightShopBottomHeroCell(), { data }),
      lift: (cell, isLifted) => this.offerSale(cell, isLifted),
      over: (place) => this.invite(!!place),
      // A drop elsewhere has no place and sells nothing.
      drop: (_cell, place, slot) => place && this.sell(slot),
    });
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.TEAM_FIGHT_LOCK_CHANGE, this.showLock);
    this.observe(MessageDef.TEAM_FIGHT_BUY_CHANGE, this.showBought);
    this.observe(MessageDef.TEAM_FIGHT_EXP_CHANGE, this.showRisen);
    this.observe(MessageDef.TEAM_FIGHT_SHOP_REFRESH, this.showNew);
    this.observe(MessageDef.TEAM_FIGHT_DELETE_CHANGE, this.showSold);
    this.observe(MessageDef.TEAMFIGHT_INFO_UPDATE, this.draw);
    showWayTo(this.illusBtn, 'TeamFightHandBookMainWin');
    // The sale area stays hidden until a card is lifted.
    this.shellGroup.visible = false;
    this.draw();
    this.guide();
  }

  /**
   * Undefined when there is no run, so readers need a fallback for each value they take from it.
   */
  private get run() {
    return GameModules.TeamFightModel.roundInfo;
  }

  // ---- display

  private draw(): void {
    // The run may have ended meanwhile.
    if (!this.run) {
      this.CloseSelf();
      return;
    }
    const { buyExpCost, shopRefreshCost } = GameModules.Config.TeamFightBaseConfig ?? {};
    this.currencyItem.data = { itemId: COIN };
    this.hpList.updateData(GameModules.TeamFightModel.getHpListDAta());
    this.expCost.data = coins(buyExpCost);
    this.refreshCost.data = coins(shopRefreshCost);
    this.showOffers();
    this.showPack();
    this.showLevel();
    this.showLock();
  }

  private showOffers(): void {
    const offers = this.run?.shopItems ?? [];
    // Pads the offers with null up to a fixed number of cells. A cell's index is therefore also
    // the index in `shopItems`, on which `buy` and `showBought` rely.
    this.offerList.updateData(Array.from({ length: OFFERS }, (_, i) => ({ offer: offers[i] ?? null })));
  }

  private showPack(): void {
    const type = this.tabType;
    const entries = this.run?.pack[type] ?? [];
    // Slots beyond the entries are undefined and drawn empty, so a place in the pack is also the
    // index of its cell.
    const slots = Array.from({ length: PACK }, (_, i) => entries[i] as PackEntry | undefined);
    // The check of the entry comes first because an empty slot has no id to compare.
    this.packList.updateData(slots.map((entry): Slot => ({ type, entry, isHeld: !!entry && entry.id === this.held })));
    this.changeImg.source = type === hero ? 'ylshop_bt_zb' : 'ylshop_bt_yl';
    this.kindLab.text = this.nameOf(type);
    // Counts the entries and not the padded slots.
    this.packLab.text = `${entries.length}/${PACK}`;
  }

  private showLevel(): void {
    const { TeamFightModel: model, Config } = GameModules;
    const level = model.getShopLevel();
    this.canBattleNumLab.text = String(model.getCanBattleHeroCount(level));
    this.levelLab.text = String(level);
    showExp(this.expBar, text(IS_TOP));
    this.buyBtn.label = text(BUY_EXP, Config.TeamFightBaseConfig?.buyExpAdd ?? 0);
    Util.setGaryEnabled(this.buyBtn, model.isMaxShopLv(level));
    // The list gets a copy, so it never holds the array of the config itself; without a row it is
    // emptied.
    this.rateList.updateData([...(shopRow(Config, level)?.totalCostWeight ?? [])]);
  }

  private showLock(): void {
    const isLocked = !!this.run?.shopLock;
    this.lockBtn.icon = isLocked ? 'ylshop_bt_lock' : 'ylshop_bt_unlock';
    Util.setGray(this.refreshBtn, isLocked);
  }

  private nameOf(type: TeamFightEquipItemType): string {
    return text(NAMES[type]);
  }

  // ---- buying

  private buy(index: number): void {
    const { TeamFightModel: model, ItemModel } = GameModules;
    const offer: Offer | null | undefined = this.run?.shopItems[index];
    // A sold offer is null and ends here. The rules for buying are checked before the coins, so
    // the player hears of one obstacle at a time.
    if (!offer || !model.isCanBuy(offer.id, offer.type, true)) return;
    if (ItemModel.checkItemEnough(COIN, model.getShopCostCount(offer.id, offer.type))) model.sendBuyItem(index);
  }

  /** Animates a purchase to its place. */
  private showBought(type: TeamFightEquipItemType, index: number, place: number, isMerged: boolean, hasRisen: boolean) {
    // The message comes after the model has changed, so the bought entry is looked up at its new
    // place in the pack.
    const entry = this.run?.pack[type][place];
    const from = this.offerList.getElementAt(index) as TeamFightShopHeroCell | null;
    // A purchase of the other kind switches the tab, since its target slot would otherwise not be
    // on display.
    if (type !== this.tabType) {
      this.tabType = type;
      tip(`${text(SWITCHED)}${this.nameOf(type)}`);
      this.showPack();
      // The new cells must exist and be laid out now, because the target's position is read just
      // below.
      this.packList.validateNow();
    }
    const to = this.packList.getElementAt(place) as TeamFightShopBottomHeroCell | null;
    // The offer disappears as the flight begins. On an unchanged tab the pack is redrawn only on
    // landing, so the card doesn't appear there twice.
    this.showOffers();
    // With either end or the entry missing there is nothing to animate, and the pack is simply
    // redrawn.
    if (!entry || !from || !to) {
      this.showPack();
      return;
    }
    const flying = Object.assign(new TeamFightShopBottomHeroCell(), { data: { type, entry } });
    // Both corners are converted to the panel's own coordinates, because the flying copy becomes a
    // child of the panel, not of a list.
    const start = this.globalToLocal(...pointOf(from));
    const end = this.globalToLocal(...pointOf(to));
    // The layout must leave the copy alone or it would override the tweened position, and the copy
    // must not catch taps on its way.
    Object.assign(flying, { x: start.x, y: start.y, touchEnabled: false, includeInLayout: false });
    this.addChild(flying);
    Tween.get(flying)
      .to({ x: end.x, y: end.y }, FLIGHT)
      .call(() => {
        flying.removeFromParent();
        // The slot gets its new contents before it bounces or plays the level-up effect.
        this.showPack();
        if (isMerged) to.bounce();
        if (!hasRisen) return;
        void playOver(to.card, RISES);
        GameModules.SoundManager?.PlayEffect('pet_gain');
      });
    this.guide();
  }

  private renew(): void {
    const { TeamFightModel: model, ItemModel, Config } = GameModules;
    // The lock is tested first, so a locked shop gives its own message even if the coins are short
    // too.
    if (this.run?.shopLock) tip(LOCKED);
    else if (ItemModel.checkItemEnough(COIN, Config.TeamFightBaseConfig?.shopRefreshCost ?? 0)) model.sendRefreshShop();
  }

  private showNew(): void {
    // The new offers are set before the cards turn.
    this.showOffers();
    for (const cell of this.offerList.children as TeamFightShopHeroCell[]) cell.flip();
  }

  private showRisen(): void {
    this.showLevel();
    void glow(this.progSp);
  }

  // ---- selling

  private offerSale({ data }: TeamFightShopBottomHeroCell, isLifted: boolean): void {
    // Set before the redraw, as `showPack` compares ids with it: lifting empties the slot and
    // letting go fills it again.
    this.held = isLifted ? data.entry?.id : undefined;
    this.showPack();
    // Replaces a fade still running on the area. Otherwise a card lifted right after a drop could
    // see the area hidden by the end of the old fade.
    const opening = Tween.get(this.shellGroup, { override: true });
    if (!isLifted || !data.entry) {
      // These two animations loop without end, so they must be removed by hand.
      for (const part of [this.shellCaption, this.shellLight]) Tween.removeTweens(part);
      opening.to({ alpha: 0 }, SALE_OPENS).set({ visible: false });
      return;
    }
    // Made visible before fading in, from 0.2 so that it is noticed at once.
    opening.set({ visible: true, alpha: 0.2 }).to({ alpha: 1 }, SALE_OPENS);
    const { id, level } = data.entry;
    // Starts the waiting animation; the drag calls `invite` again when the card enters or leaves
    // the area.
    this.invite(false);
    this.shellLab.text = `+${GameModules.TeamFightModel.getShellCount(id, data.type, level)}`;
    this.shellIcon.source = ResDataPath.GetImgByID(COIN);
  }

  /** Animates the sale area: slowly while it waits, and faster and brighter while a card is above it. */
  private invite(isOver: boolean): void {
    const { shellLight, shellCaption } = this;
    // Size and time of half a cycle: waiting, the caption grows by 5% and is back after 1200 ms;
    // with a card above, it grows by 16% and is back after 440 ms.
    const [size, time] = isOver ? [1.16, 220] : [1.05, 600];
    shellLight.visible = isOver;
    // Overriding ends the previous loop, and the reset of the scale lets each new one begin at
    // normal size.
    Tween.get(shellCaption, { override: true, loop: true })
      .set({ scaleX: 1, scaleY: 1 })
      .to({ scaleX: size, scaleY: size }, time, Ease.sineInOut)
      .to({ scaleX: 1, scaleY: 1 }, time, Ease.sineInOut);
    Tween.get(shellLight, { override: true, loop: true })
      .set({ alpha: 1 })
      .to({ alpha: 0.4 }, time, Ease.sineInOut)
      .to({ alpha: 1 }, time, Ease.sineInOut);
  }

  private sell({ type, entry }: Slot): void {
    if (!entry) return;
    const { id, level, exp } = entry;
    const { TeamFightModel: model } = GameModules;
    // Worth asking about from a price of 4, or with any experience gained. A price of 3 without
    // experience needs no question, but with 1 experience it does.
    const isPrecious = model.getShopCostCount(id, type, level) >= DEAR || exp > 0;
    askInTurn([isPrecious && { text: text(PRECIOUS), key: 'TeamFightDelete' }], () => {
      // The index is looked up only after the answer, since the pack may have changed while the
      // question was open. If the entry is gone, the result is -1 and nothing is sent.
      const index = this.run?.pack[type].findIndex((one) => one.id === id) ?? -1;
      if (index >= 0) model.sendShellItem(index, id, type);
    });
  }

  private showSold(count = 1): void {
    // The contents are brought up to date first; the coins then fly from the sale area to the
    // balance.
    this.draw();
    const icon = {
      iconName: ResDataPath.GetImgByID(COIN),
      num: Math.min(count, MOST_COINS),
      stack: 1,
      width: 60,
      height: 60,
    };
    FlyIconAnimHelper.onePosToOtherPos(this.shellContentGroup, this.currencyItem, icon);
  }

  // ---- start of the next fight

  private change(): void {
    GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3');
    this.tabType = this.tabType === hero ? equip : hero;
    this.showPack();
  }

  private start(): void {
    // Having no hero in the pack only leads to a question; the player may still go on.
    const isAlone = GameModules.TeamFightModel.isPackNoneHero();
    askInTurn([isAlone && { text: text(NOBODY), key: 'TeamFightNoneHero' }], () => {
      openWindow('TeamFightBattleMatchingPanel');
      this.CloseSelf();
    });
  }

  /** Shows the guides of the first two fights. */
  private guide(): void {
    // Without a run the fallback -1 matches neither fight. The timer fires once, after a short
    // delay.
    if ([0, 1].includes(this.run?.tutorialFight ?? -1))
      TimerManager.ins().doTimer(GUIDE_AFTER, 1, this.startGuide, this);
  }

  private startGuide(): void {
    const { tutorialFight, tutorialShop = [] } = this.run ?? {};
    // The offers may not have been drawn yet.
    this.validateNow();
    const targets = this.GetGuideTarget();
    // Finds the first offer the player can pay. If offer 1 is too dear and offer 2 is not, the
    // index is 1 and the second guide is chosen; if none can be paid it is -1, which selects no
    // guide from the list and leads to the fallback.
    const offer = FIRST_OFFERS.findIndex((_, i) => !!targets[i + 1]);
    // True for a count of 1. A missing value makes both comparisons false and so counts as not
    // having one.
    const hasOne = tutorialShop[1] > 0 && tutorialShop[1] <= 1;
    const second = hasOne ? Guide_Shop_11057 : Guide_Shop_11058;
    // Fight 0 is falsy and gets the guide of an offer; fight 1 gets the one chosen by `hasOne`.
    const guide = tutorialFight ? second : (FIRST_OFFERS[offer] ?? Guide_Shop_11055);
    // Show each tutorial only once.
    if (this.explained.has(guide)) return;
    this.explained.add(guide);
    GameModules.GuideUtil?.Start(guide);
  }
}

/**
 * Returns a tuple so that it can be spread into the two arguments of `globalToLocal`.
 */
const pointOf = (cell: DisplayObject): [x: number, y: number] => {
  const { x, y } = cell.localToGlobal(0, 0);
  return [x, y];
};
