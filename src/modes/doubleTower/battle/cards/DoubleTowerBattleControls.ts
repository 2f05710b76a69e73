/*
 * Runs the player's hand of cards, the two paid buttons and the coin display, and keeps both
 * status heads up to date. bind must come first, because most methods read the battle without a
 * check; start then deals the first hand and end locks the input. A tapped card is booked in the
 * battle at once, but its hero arrives only when the flying copy lands. Taking a card with the
 * animation empties `offer`, and an empty `offer` is what lets invite highlight a button. Messages
 * from the battle lead back to the same update methods, so these must stay cheap to repeat.
 */
import { MessageCenter } from '../../../../core/bus/MessageCenter';
import type { MessageDef } from '../../../../core/bus/MessageDef';
import { chain, FRAME, type Movement, scale } from '../../../../core/effects/chain';
import { GameModules } from '../../../../core/modules/GameModules';
import { say } from '../../../../core/text/say';
import { tip } from '../../../../core/text/words';
import { TimerManager } from '../../../../core/timers/TimerManager';
import { type Button, Component, type Container, Ease, ItemTapEvent, Point, Tween } from '../../../../engine';
import { AppInfo } from '../../../../launcher/app/AppInfo';
import { closeWindow } from '../../../../ui/entries/questions';
import { openWindow } from '../../../../ui/windows';
import { RANKED_BATTLE } from '../../constants';
import { DoubleTowerPvpAIManager } from '../opponents/DoubleTowerPvpAIManager';
import { drawOffer, heroesToDraw } from '../rules';
import { type Battle, ENDED, RUNNING } from '../step';
import { book, canTake, Refusal, refresh, upgradeChariot, upgradeCost } from './actions';
import { DoubleTowerHeroHeadCell, type OfferedHero } from './DoubleTowerHeroHeadCell';
import { FirstBattle } from './firstBattle';
import { Gifts } from './gifts';

/**
 * Text ids for refused actions. WORDS maps a refusal to its text, and a refusal that is not in the
 * map stays silent, apart from NoCards, which refuse handles itself.
 */
const NO_COINS = 30036349; // 银币不足
const HIGHEST = 30036348; // 已至顶级
const LEARNING = 30036350; // 先按提示完成这一步吧
const FULL = 30036351; // 船上已经坐满了
const NO_SEAT = 30036352; // 没有空位了，先升级战船吧
const WORDS: Partial<Record<Refusal, number>> = {
  [Refusal.NoCoins]: NO_COINS,
  [Refusal.HighestLevel]: HIGHEST,
  [Refusal.Full]: FULL,
  [Refusal.NoSeat]: NO_SEAT,
};
/**
 * A function, so the sentence is looked up when it is shown and not when the module loads.
 */
const ALL_COMPLETE = () => say('全体英灵都已升至最高星');
const [WHITE, SHORT] = [0xffffff, 0xff8a7a];
const FADE = 8;
const BEAT: readonly Movement[] = [[4, scale(1.07), Ease.quadOut], [6, scale(1), Ease.quadIn], [12]];
/** Windows that close at the end of the battle. */
const ABOVE = [
  'CommonDescPop',
  'DoubleTowerBattleHeroTipPanel',
  'DoubleTowerBuffInfoPanel',
  'DoubleTowerFormationInfoPanel',
  'DoubleTowerGMPanel',
] as const;

export interface DoubleTowerBattleControls extends DoubleTowerBattleControlsSkin {}
/** The player's controls during a battle: cards, coins, level of the chariot, and the status of both sides. */
export class DoubleTowerBattleControls extends Component {
  protected battle?: Battle;
  /**
   * Hero ids of the current hand. Empty means that there is no hand, even while the old cards are
   * still fading out.
   */
  private offer: readonly number[] = [];
  private guide?: FirstBattle;
  /**
   * Buttons whose pulse is running. invite runs after each coin update, and without this set the
   * pulse would start again from the beginning every time.
   */
  private readonly beating = new Set<Button>();
  readonly gifts = new Gifts(this, (camp) => (camp === 1 ? this.ourHead : this.enemyHead));

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.heroList.addEventListener(ItemTapEvent.ITEM_TAP, this.onTap, this);
    this.refreshBtn.addClickEvent(this.OnRefreshClick, this);
    this.upgradeBtn.addClickEvent(this.OnUpgradeClick, this);
    // The test console hides behind the player's own avatar and can be reached in test mode only.
    if (AppInfo.testMode) this.ourHead.avatarGroup.addClickEvent(this.openConsole, this);
  }

  /** Called before the battle starts. Shows the status of both sides. */
  bind(battle: Battle): void {
    this.battle = battle;
    this.guide = new FirstBattle(battle);
    this.ourHead.bind(battle, 1);
    this.enemyHead.bind(battle, 2);
    // Registers each listener with this component as its owner, which is what lets detached drop
    // them all with one removeAll.
    const hear = (event: keyof typeof MessageDef, heard: () => void): void =>
      MessageCenter.ins().addListener(event, heard, this);
    hear('DOUBLETOWER_COIN_UPDATE', this.UpdateCoinNum);
    // A new chariot level changes the upgrade price and the seat count, and UpdateCoinNum shows
    // both.
    hear('DOUBLETOWER_UPDATETOWERLEVEL', this.UpdateCoinNum);
    hear('DOUBLETOWER_HEROHEADCELL_UPDATE', this.showOffer);
    hear('DOUBLETOWER_HALO_CHECK_TRIGGER', this.HeadBuffList);
    hear('DOUBLETOWER_HERO_STAR_UP', this.HeadBuffList);
    hear('DOUBLETOWER_ADD_HERO', this.HeadBuffList);
    hear('DOUBLETOWER_HEROREMOVEFROMLIST', this.HeadBuffList);
    hear('DOUBLETOWER_EQUIP_UPDATE', this.refreshEquip);
    hear('DOUBLETOWER_CHIYOU_SHIELD_UPDATE', this.refreshShields);
    // Must be set before UpdateCoinNum runs below, since that method reads the visibility to
    // decide whether to add the totals for testers.
    this.testGroup.visible = AppInfo.testMode && GameModules.DoubleTowerModel.battleType === RANKED_BATTLE;
    if (this.testGroup.visible) {
      hear('DOUBLETOWER_ENEMY_COIN_UPDATE', this.UpdateCoinNum);
      hear('DT_PVP_AI_TEST_LIST', this.showEnemyOffer);
    }
    this.UpdateCoinNum();
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    // A fade that is still running would otherwise end in UpdateHeroRefresh after the controls
    // have left the screen.
    for (const part of [this.heroList, this.refreshBtn, this.upgradeBtn]) Tween.removeTweens(part);
    this.gifts.clear();
    this.closeDetails();
  }

  private closeDetails(): void {
    for (const name of ABOVE) closeWindow(name);
  }

  /** Opens the test console. The battle stands still until it closes. */
  private openConsole(): void {
    if (this.battle?.state !== RUNNING) return;
    // The console passes only a hero id, so OnItemClick runs without a cell: the hero arrives at
    // once and the current hand stays.
    openWindow('DoubleTowerGMPanel', undefined, (hero: number) => this.OnItemClick(hero));
  }

  /** Called when the battle starts. The first cards are free. */
  start(): void {
    this.visible = true;
    this.HeroRefresh();
  }

  /** Called when the battle is over. */
  end(): void {
    this.closeDetails();
    this.heroList.touchEnabled = this.heroList.touchChildren = false;
    this.refreshBtn.enabled = this.upgradeBtn.enabled = false;
    // Once the battle's state is ENDED, invite finds nothing to highlight and stops both pulses.
    this.invite();
  }

  /** Whether the tutorial points at the player's first cards. The battle pauses until he takes one. */
  get isLearning(): boolean {
    return this.offer.length > 0 && !!this.guide?.isPointing;
  }

  private get isOver(): boolean {
    // Also true before bind, so early taps do nothing.
    return !this.battle || this.battle.state === ENDED;
  }

  // ---- cards

  /** Draws new cards. */
  HeroRefresh(offer?: readonly number[]): void {
    const { battle } = this;
    if (!battle) return;
    const { refreshes, setup } = battle.data.sides[1];
    // The tutorial's hand comes first, chosen by the number of refreshes so far. Next comes the
    // hand that the caller brings, which is the case after a paid refresh, and only then a fresh
    // draw.
    this.offer = this.guide?.offerOf(refreshes) ?? offer ?? drawOffer(battle, setup.heroes, 1);
    // Stops the fade of the previous hand. Its callback would otherwise hide the list that now
    // holds the new cards. The next line undoes what clearHand has changed.
    Tween.removeTweens(this.heroList);
    Object.assign(this.heroList, { alpha: 1, visible: true, touchEnabled: true, touchChildren: true });
    this.emptyLab.visible = !this.offer.length;
    this.showOffer(true);
    this.invite();
    // Runs later through the timer, with this component as owner, so detached can still cancel it.
    TimerManager.ins().doFrame(1, 1, () => this.guide?.CheckFirstBattleGuide(), this);
  }

  /**
   * Also a message listener, so an argument sent with the message would land in `isNew`. That is
   * why the value is compared with true below: only HeroRefresh can mark cards as new, while a
   * star update redraws them quietly.
   */
  private showOffer(isNew = false): void {
    const { battle } = this;
    if (!battle || !this.offer.length) return;
    const advised = this.OccupationAdvice;
    const rows = battle.tables.DoubleTowerHeroConfig;
    this.heroList.updateData(
      this.offer.map(
        (id): OfferedHero => ({
          id,
          level: battle.data.sides[1].setup.levelOf(id),
          star: battle.data.GetHeroStarByHeroId(id, 1),
          isAdvised: (advised.get(rows?.[id]?.occupation ?? 0) ?? 0) > 0,
          isNew: isNew === true,
        }),
      ),
    );
  }

  /** Shows the opponent's cards to testers. */
  private showEnemyOffer(): void {
    const { battle } = this;
    // The opponent's hand exists only if one of the battle's drivers is this AI; with other
    // drivers the list stays as it is.
    const driver = battle?.drivers.find((one) => one instanceof DoubleTowerPvpAIManager);
    if (!battle || !driver) return;
    const level = battle.data.sides[2].setup.levelOf;
    this.enemyList.updateData(
      driver.refreshHeroList.map(
        (id): OfferedHero => ({ id, level: level(id), star: battle.data.GetHeroStarByHeroId(id, 2) }),
      ),
    );
  }

  /** Occupation → number of heroes on the chariot that recommend it. */
  get OccupationAdvice(): ReadonlyMap<number, number> {
    // Example: one hero suggests occupations 2 and 3, another only 3. The map becomes 2 → 1 and 3
    // → 2, and showOffer marks each card whose occupation has a count above 0.
    const advice = new Map<number, number>();
    // Heroes whose cards are still flying have a seat, but no figure.
    for (const { heroId } of this.battle?.data.GetHeroIds(1).values() ?? [])
      for (const job of this.battle?.tables.DoubleTowerHeroConfig?.[heroId]?.occupationSuggest ?? [])
        advice.set(job, (advice.get(job) ?? 0) + 1);
    return advice;
  }

  private onTap({ item, itemRenderer }: ItemTapEvent): void {
    this.OnItemClick((item as OfferedHero).id, itemRenderer as DoubleTowerHeroHeadCell);
  }

  /** Takes a card. Without `cell`, the hero appears without an animation. */
  OnItemClick(hero: number, cell?: DoubleTowerHeroHeadCell): void {
    const { battle } = this;
    if (!battle || this.isOver) return;
    // Checked before anything is booked, so a refused card stays in the hand and can be tapped
    // again.
    const refusal = canTake(battle, 1, hero);
    if (refusal !== Refusal.None) {
      this.refuse(refusal);
      return;
    }
    // A hero who already has a seat flies to that one. Seat 0 counts as none and falls through to
    // the seat for a newcomer. Both are read before book runs.
    const seat = battle.data.GetHeroSitByHeroId(hero, 1) || battle.data.GetCurAddSit(1);
    // Booking happens now; the returned function brings the hero in. Until the card lands, the
    // hero has a seat but no figure.
    const arrive = book(battle, 1, hero);
    // If the battle ends while the card is in the air, the hero no longer arrives.
    if (cell) this.PlayCardFlyToChariotAnim(cell, seat, () => !this.isOver && arrive());
    else arrive();
    this.UpdateCoinNum();
  }

  onCardFlyToChariot(hero: number): void {
    this.OnItemClick(hero);
  }

  /** Moves the card to its seat and hides the others. */
  PlayCardFlyToChariotAnim(cell: DoubleTowerHeroHeadCell, seat: number, land: () => void): void {
    // Empties the hand first, so no second card can be tapped during the flight. The cells stay in
    // place while they fade, so the position read below is still right.
    this.clearHand();
    const flying = new DoubleTowerHeroHeadCell();
    // The copy must not count as new, or it would be shown like a freshly dealt card.
    flying.data = { ...cell.data, isNew: false };
    const from = cell.localToGlobal(0, 0);
    const at = this.globalToLocal(from.x, from.y, new Point());
    flying.setPosition(at);
    this.addChild(flying);
    // Only the copy should be seen moving, not a second card fading at the old place.
    cell.visible = false;
    void flying.playFlyToAnim(this.seatPlace(seat)).call(() => {
      flying.removeFromParent();
      land();
    });
  }

  /** Position of a seat on the screen. */
  private seatPlace(seat: number): Point {
    const chariot = this.battle!.entities.GetChariotEntity(1);
    const { x, y } = chariot.GetHeroSitBoneWorldPos(seat);
    // The seat position is in the coordinates of the model's parent, so it goes through the global
    // ones into those of this component. Without a model it is taken as global already.
    const scene = (chariot.model as unknown as Container | undefined)?.parent;
    const at = scene ? scene.localToGlobal(x, y) : new Point(x, y);
    const place = this.globalToLocal(at.x, at.y, new Point());
    // Shifts the target to the left and up: a seat at (300, 400) gives (282, 350).
    place.x -= 18;
    place.y -= 50;
    return place;
  }

  private clearHand(): void {
    const { heroList } = this;
    // Cleared before the fade and not after it, so that isLearning, isDealing and invite treat the
    // hand as gone at once.
    this.offer = [];
    heroList.touchEnabled = heroList.touchChildren = false;
    // Replaces any tween still running on the list, so two fades never compete.
    Tween.get(heroList, { override: true })
      .to({ alpha: 0 }, FADE * FRAME, Ease.cubicOut)
      .call(() => {
        heroList.visible = false;
        this.emptyLab.visible = !this.isOver;
        this.UpdateHeroRefresh();
      });
  }

  /**
   * Refusal.None has no entry in WORDS and shows nothing, so callers may pass a result on without
   * testing it first.
   */
  private refuse(refusal: Refusal): void {
    if (refusal === Refusal.NoCards) tip(ALL_COMPLETE);
    else if (WORDS[refusal]) tip(WORDS[refusal]);
  }

  // ---- coins

  /** New cards still show their backs. The second half of a double tap must not pay for others. */
  private get isDealing(): boolean {
    return (
      this.offer.length > 0 && this.heroList.children.some((cell) => !(cell as DoubleTowerHeroHeadCell).card.visible)
    );
  }

  OnRefreshClick(): void {
    if (this.isOver || this.isDealing) return;
    if (this.guide?.isFirstGuideLimit()) {
      tip(LEARNING);
      return;
    }
    // Returns either the new hero ids or a Refusal, which is a number; the type check below tells
    // them apart. The sound plays only after a successful refresh.
    const offer = refresh(this.battle!, 1);
    if (typeof offer === 'number') {
      this.refuse(offer);
      return;
    }
    this.HeroRefresh(offer);
    GameModules.SoundManager?.PlayEffect('effect_open_mp3');
  }

  OnUpgradeClick(): void {
    // While the tutorial limits the player, an upgrade passes only if isEnoughBuildAndRefresh
    // agrees. A refresh has no such exception.
    if (this.isOver || (this.guide?.isFirstGuideLimit() && !this.guide.isEnoughBuildAndRefresh())) return;
    this.refuse(upgradeChariot(this.battle!, 1));
  }

  UpdateCoinNum(): void {
    const { rewards, data } = this.battle!;
    // Coins can have a fraction and are rounded down, so the label never promises more than there
    // is. With 19.9 coins it shows 19, and a price of 20 is coloured as too high.
    this.coinLab.text = `${Math.floor(rewards.MyCoin)}`;
    if (this.testGroup.visible) {
      const total = say('----总获得');
      this.coinLab.text += total + Math.floor(rewards.myAllCoin);
      this.enemyCoinLab.text = Math.floor(rewards.EnemyCoin) + total + Math.floor(rewards.enemyAllCoin);
    }
    this.seatLab.text = `${data.GetHeroIds(1).size}/${data.GetHeroMaxCount(1)}`;
    this.UpdateChariotUp();
    // Ends in invite, so every coin update also decides again which button pulses.
    this.UpdateHeroRefresh();
    this.guide?.UpdateGuide();
  }

  private colourOf(price: number): number {
    return this.battle!.rewards.MyCoin >= price ? WHITE : SHORT;
  }

  UpdateChariotUp(): void {
    // Undefined means that there is no higher level: the price gives way to the label for the
    // highest level.
    const price = upgradeCost(this.battle!, 1);
    this.upgradePrice.visible = price !== undefined;
    this.highestLab.visible = price === undefined;
    // Does not depend on the coins. A player who is short can still tap the button and is told why
    // nothing happens.
    this.upgradeBtn.enabled = price !== undefined && !this.isOver;
    this.levelLab.text = say('战船{0}级', this.battle!.data.GetTowerLevel(1));
    if (price === undefined) return;
    this.upgradeLab.text = `${price}`;
    this.upgradeLab.textColor = this.colourOf(price);
  }

  UpdateHeroRefresh(): void {
    const price = this.battle!.data.GetHeroRefreshCostNum(1);
    this.refreshLab.text = `${price}`;
    this.refreshLab.textColor = this.colourOf(price);
    const { hasCards } = this;
    this.refreshBtn.enabled = hasCards && !this.isOver;
    this.emptyLab.text = hasCards ? say('用银币换一手新牌，或升级战船') : ALL_COMPLETE();
    this.invite();
  }

  /** False if all heroes of the line-up have the maximum number of stars. */
  private get hasCards(): boolean {
    return heroesToDraw(this.battle!, this.battle!.data.sides[1].setup.heroes, 1).length > 0;
  }

  /** If no cards are shown, highlights a button that the player can pay: more seats if all are taken, otherwise new cards. */
  private invite(): void {
    const { data, rewards } = this.battle!;
    const isIdle = !this.offer.length && !this.isOver && this.hasCards;
    // At the highest level the price becomes Infinity, so the upgrade can never be suggested.
    const up = upgradeCost(this.battle!, 1) ?? Infinity;
    const isFull = data.GetHeroIds(1).size >= data.GetHeroMaxCount(1);
    // Example: all 5 of 5 seats taken, upgrade 30, refresh 10. With 35 coins the upgrade button
    // pulses; with 20 the upgrade is out of reach and the refresh button pulses instead.
    const rises = isIdle && isFull && rewards.MyCoin >= up;
    this.beat(this.upgradeBtn, rises);
    this.beat(this.refreshBtn, isIdle && !rises && rewards.MyCoin >= data.GetHeroRefreshCostNum(1));
  }

  private beat(button: Button, isBeating: boolean): void {
    // Nothing to do if the button is already in the wanted state.
    if (isBeating === this.beating.has(button)) return;
    if (isBeating) {
      this.beating.add(button);
      chain(button, BEAT, true);
    } else {
      this.beating.delete(button);
      Tween.removeTweens(button);
      // The pulse may stop halfway, which would leave the button slightly enlarged.
      Object.assign(button, scale(1));
    }
  }

  // ---- status of both sides

  HeadBuffList(): void {
    // The messages behind this do not tell the sides apart here, so both heads are refreshed.
    this.ourHead.updateBuffList();
    this.enemyHead.updateBuffList();
    GameModules.GuideUtil?.continueGuide();
  }
  private refreshEquip(): void {
    this.ourHead.refreshEquip();
    this.enemyHead.refreshEquip();
  }
  private refreshShields(): void {
    this.ourHead.onUpdateChiyouShiled();
    this.enemyHead.onUpdateChiyouShiled();
  }

  /** Targets of the tutorial hand. It points only at what the player can pay. */
  GetGuideTarget(): Record<number, unknown> {
    const { MyCoin: coins = 0 } = this.battle?.rewards ?? {};
    // Any card will do: without an offer, the tutorial about cards is over.
    const cards = [0, 1, 2].map((at) => (this.offer.length ? this.heroList.getElementAt(at) : undefined));
    const up = this.battle && coins >= (upgradeCost(this.battle, 1) ?? Infinity) ? this.upgradeBtn : undefined;
    const renew = this.battle && coins >= this.battle.data.GetHeroRefreshCostNum(1) ? this.refreshBtn : undefined;
    const [first, ...heroes] = this.battle?.entities.GetCampHeroes(1).map(({ model }) => model) ?? [];
    const targets = [...cards, up, renew, this.ourHead.buffList.getElementAt(0)];
    const firstHero = first && { target: first, offset: { x: 0, y: -50 } };
    // Numbers start at 1: 1 to 3 are the cards, 4 the upgrade, 5 the refresh, 6 the first skill
    // icon, 7 the first hero and from 8 on the other heroes. Inserting a target would renumber all
    // that follow.
    return Object.fromEntries([...targets, firstHero, ...heroes].map((target, at) => [at + 1, target]));
  }

  /** The target of flying coins. */
  get purse(): Container {
    return this.coinGroup;
  }
}
