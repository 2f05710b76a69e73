/*
 * Runs the drawing of pieces of buildings: a main window with a scroll to draw on, a result
 * window, and two small ones for lucky rewards and probabilities. A press on a draw button goes
 * through draw and, unless drawing is skipped, through the scroll to send. The reply arrives as a
 * message at reveal, which keeps the cards in _curDataList until showResult opens the result
 * window. That window sends messages back, on which the main window restores its buttons, draws
 * again or rereads the skip setting. The setting lives in storage, and both windows share
 * showButtons.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain, type Movement } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { getUserSerialInfo } from '../../../core/util/userSettings';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import {
  type CheckBox,
  type DisplayObject,
  Ease,
  Event,
  frame,
  parseMarkup,
  storage,
  type TileLayout,
  Tween,
} from '../../../engine';
import { CostType } from '../../../ui/currency/CostItem';
import { playIn } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { DRAW_ADVERT, DrawButtonType, FREE_DRAWS } from '../HomelandConst';
import type { DrawReply } from '../messages';
import { rememberDrawing } from './board';
import { cardsOf, type DrawCard, type HomelandDrawRewardShowItem, poolRows } from './cards';

const TITLE = 30107105; // 画境
const HEADING = 30107101; // 一笔画过所有星点，或有意外之喜
const POOLS = 30107070; // 绘制概率
const TIMES = 30107021; // 绘制{0}次
const NONE_FREE = 30107098; // 今日免费次数已用完
const LUCKY = 30107600; // 一笔画成，好运临门！
/**
 * Duration of the fade of the buttons in milliseconds, the same for hiding and showing.
 */
const FADE = 500;
/**
 * Key of the login record that is set once the window was opened with tickets, so that tickets
 * alone stop raising the red point.
 */
const SEEN = 'HomelandDraw';
/** Tag of packs with tickets, and id of the quick purchase of missing ones. */
const [PACK_TAG, QUICK_BUY] = [17, 23];
/** Number of columns of the rewards, and the scale of the cards for several rewards and for one. */
const [COLUMNS, MANY, SINGLE] = [5, 1, 1.5];
const play = (name: string) => GameModules.SoundManager?.PlayEffect(name);
const model = () => GameModules.HomelandModel;
const base = () => GameModules.Config.HomelandBaseConfig;
const tickets = (): number => GameModules.ItemModel.GetItemCount(base()?.drawPay ?? 0);
/**
 * Number of draws behind the second button: as many as the tickets allow, up to drawContinuous,
 * but not below 2. If drawContinuous is 10, 4 tickets give 4, 30 give 10, and 0 or 1 give 2, which
 * hasTickets then has to check.
 */
const many = (): number => Math.max(2, Math.min(tickets(), base()?.drawContinuous ?? 2));
const hasTickets = (count: number): boolean =>
  GameModules.ItemModel.checkItemEnough(base()?.drawPay ?? 0, count, true, QUICK_BUY, PACK_TAG, 1);

/** Movements of the window for very rare rewards, by quality. */
const SHAKES: Readonly<Record<number, readonly (readonly [x: number, y: number])[]>> = {
  6: [
    [-4.7, 6],
    [2.2, 0.3],
    [4.9, 3.2],
    [-3.2, -2.1],
    [0, 1.7],
    [2.4, -0.6],
    [-3.9, 1.9],
    [2.4, 5.8],
    [-1.3, 2.4],
    [0.3, -1.6],
    [-2.7, 8.2],
    [2.4, -3],
    [-0.5, -0.9],
    [-2.5, -4.5],
    [-2.8, -4.5],
    [-2.8, 5],
    [5.4, -2.3],
    [0, 0],
  ],
  7: [
    [1.7, -0.7],
    [3.8, 5.7],
    [-2.7, -5.6],
    [-0.8, 3.4],
    [-0.1, -4.1],
    [-4.5, 4.9],
    [2.5, -2.7],
    [0.5, 4.2],
    [-3.9, -4.2],
    [7.7, 1.3],
    [4.3, -3.5],
    [-1.8, 5.5],
    [-0.9, -9.2],
    [5.5, 7.3],
    [-7.3, -10.1],
    [4.6, -4.6],
    [0, 0],
  ],
};
/**
 * Each pair holds the file for showSp and the name of a clip. The same name is also played on
 * mainSp, so it must exist in both animations.
 */
const [GOLDEN, ORANGE, RED] = [
  ['sp_ui_huazhongge_cj_huang', 'a_4huang'],
  ['sp_ui_huazhongge_cj_cheng', 'a_4cheng'],
  ['sp_ui_huazhongge_cj_red', 'a_4red'],
] as const;

/**
 * Parts that both windows must have, because each passes itself to showButtons.
 */
interface DrawButtons {
  freeGr: DisplayObject;
  adGr: DisplayObject;
  onceGr: DisplayObject;
  freeLab: { text: string };
  adLab: { text: string };
  onceBtn: DisplayObject & { label: string };
  tenBtn: DisplayObject & { label: string };
  onceCost: { data: unknown };
  tenCost: { data: unknown };
}

/** Updates the draw buttons of both windows: free, for an advert, and for tickets. */
function showButtons(view: DrawButtons): void {
  // With a count of 0 or more, exactly one of the three groups is shown: free draws come before
  // the advert, and the advert before tickets. With 2 free draws and an advert left, just freeGr
  // appears.
  const free = model().getFreeRaffleCount();
  const hasAdvert = model().checkAdRaffleCount();
  UIUtils.setIncludeInLayoutVisible(view.freeGr, free > 0);
  UIUtils.setIncludeInLayoutVisible(view.adGr, !free && hasAdvert);
  UIUtils.setIncludeInLayoutVisible(view.onceGr, !free && !hasAdvert);
  view.freeLab.text = String(free);
  view.adLab.text = say('今日还可{0}次', GameModules.AdModel?.getAdLastCount(DRAW_ADVERT) ?? 0);
  view.onceBtn.label = text(TIMES, 1);
  // Label and price use the same many() as draw does, so they must be refreshed when the number of
  // tickets changes.
  view.tenBtn.label = text(TIMES, many());
  const price = (costCount: number) => ({ costType: CostType.Prop, costId: base()?.drawPay ?? 0, costCount });
  view.onceCost.data = price(1);
  view.tenCost.data = price(many());
}

/** Shows an advert. Its reward is a ticket. */
const watchAdvert = (refresh: () => void): void => GameModules.AdModel?.showRewardAd(DRAW_ADVERT, refresh);

/** Sets up the checkbox that skips the drawing. */
function bindSkip(box: CheckBox, changed: (isSkipped: boolean) => void): void {
  const change = (): void => {
    // The value is stored before changed is called, because the result window merely sends a
    // message there and the main window then reads the setting from storage.
    void storage.setItem(HomelandRaffleView.getLocalKey(), box.selected ? '1' : '0');
    changed(box.selected);
  };
  box.addEventListener(Event.CHANGE, change, box);
}
/**
 * A setting that was never stored counts as not skipped.
 */
const isSkipped = (): boolean => storage.getItem(HomelandRaffleView.getLocalKey()) === '1';

export interface HomelandRaffleView extends HomelandRaffleViewSkin {}
/** Window in which the player draws pieces of buildings. */
export class HomelandRaffleView extends BaseEuiView {
  /**
   * Copy of the stored setting, which draw and reveal consult; readSkip and the checkbox keep it
   * current.
   */
  private _skipDrawAnim = false;
  /** Drawn rewards that are not displayed yet. */
  private _curDataList: DrawCard[] | null = null;
  /**
   * Belongs to _curDataList: reveal sets the two together, and draw and showResult reset them
   * together.
   */
  private _luckyReward = false;

  /**
   * The user info in the key keeps the settings of several players on one device apart.
   */
  static getLocalKey = (): string => `${getUserSerialInfo()}homelandRaffleSkipAnim`;

  /**
   * Free draws and adverts raise the point as long as they last, but tickets only until the window
   * has been opened with them during this login. Without a home level there is no point at all.
   */
  static checkShowRedPoint(): boolean {
    if (!model().getHomelandLv()) return false;
    const isNew = tickets() > 0 && !GameModules.TemporaryRecordsModel?.checkLoginRecord(SEEN);
    return model().getFreeRaffleCount() > 0 || model().checkAdRaffleCount() || isNew;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.freeBtn, () => this.draw(DrawButtonType.FREE));
    this._AddClick(this.onceBtn, () => this.draw(DrawButtonType.ONCE));
    this._AddClick(this.tenBtn, () => this.draw(DrawButtonType.TEN));
    this._AddClick(this.adBtn, () => watchAdvert(() => this.refreshButtons()));
    this._AddClick(this.poolBtn, () => openWindow('HomelandDrawRewardShow'));
    // Goes through goBack rather than straight to CloseSelf, because an open scroll has to be left
    // first.
    this._AddClick(this.closeBtn, this.goBack);
    bindSkip(this.skipBox, (isOn) => {
      this._skipDrawAnim = isOn;
    });
    this.observe(MessageDef.HOMELAND_DRAW_CALLBACK, this.reveal);
    this.observe(MessageDef.HOMELAND_DRAW_BUTTON_CLICK, (type: DrawButtonType) => this.draw(type));
    this.observe(MessageDef.HOMELAND_DRAW_SKIP_BUTTON_REFRESH, this.readSkip);
    // The result window sends this as it opens, so that the scroll closes behind the results. If
    // the scroll is hidden there is nothing to close, and reveal calls showUI itself.
    this.observe(MessageDef.HOMELAND_DRAW_RESULT_ANIM_END, () => this.drawView.visible && this.showUI());
    // The item id is part of the message name, so tickets and free draws need a subscription each.
    for (const item of [base()?.drawPay, FREE_DRAWS])
      this.observe(`${MessageDef.ITEM_UPDATE}${item}`, this.refreshButtons);
  }

  protected override initRuleIcons(): void {
    // The rule is looked up by name when the window needs it; if none is registered, no icon is
    // added.
    const Packs = registry.get('HomelandLimitPackageIconRule');
    if (Packs) this.addIconRule(this.limitPackageGroup, Packs as never);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.commonWin.showCloseBtn(false);
    this.headingLab.text = text(HEADING);
    // Nothing is recorded without tickets, so tickets gained later in the same login can still
    // raise the red point.
    if (tickets()) GameModules.TemporaryRecordsModel?.setLoginRecord(SEEN, true);
    this.readSkip();
    this.ticketItem.data = { itemId: base()?.drawPay ?? 0 };
    // draw and goBack take the state of the window from drawView.visible, so it has to start
    // hidden.
    this.drawView.visible = this.showSp.visible = false;
    playIn(this.mainSp);
    this.refreshButtons();
    play('effect_homeland_drawOpen_mp3');
  }

  private refreshButtons(): void {
    showButtons(this);
    const hasFree = model().getFreeRaffleCount() > 0;
    UIUtils.ShowRedPoint(this.freeBtn, hasFree);
    // Follows the order in showButtons: while free draws are left, the advert group is hidden and
    // needs no point.
    UIUtils.ShowRedPoint(this.adBtn, !hasFree && model().checkAdRaffleCount());
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.freeBtn };
  }

  private readSkip(): void {
    this.skipBox.selected = this._skipDrawAnim = isSkipped();
  }

  // ---- draws

  private draw(type: DrawButtonType): void {
    // FREE and ONCE both draw one piece; they differ in the free flag, which decides whether free
    // draws or tickets are checked.
    const count = type === DrawButtonType.TEN ? many() : 1;
    const free = type === DrawButtonType.FREE ? 1 : 0;
    if (free && model().getFreeRaffleCount() <= 0) {
      tip(NONE_FREE);
      return;
    }
    if (!free && !hasTickets(count)) return;
    // Forgets the previous draw. A reveal that is still waiting then finds other data in
    // _curDataList and stops.
    this._curDataList = null;
    this._luckyReward = false;
    // A skipped drawing is sent at once, with luck 0. Otherwise the scroll opens and calls send
    // when the stroke is finished; if it is already open and not closing, the press has no effect.
    if (this._skipDrawAnim) this.send(count, free, 0);
    else if (!this.drawView.visible || this.drawView.isCloseAnim) {
      this.hideUI();
      this.drawView.startDraw((lucky) => this.send(count, free, lucky ? 1 : 0), model().getHomelandLuckyDrawData());
    }
  }

  /** If there is no reply, shows the buttons again. */
  private send(count: number, free: number, luck: number): void {
    model().sendDraw(count, free, luck, () => this.showUI());
  }

  private hideUI(): void {
    // Touches are blocked at once rather than after the fade, so a second press cannot start
    // another draw. The override drops a fade from showUI that is still running.
    this.uiGr.touchChildren = false;
    Tween.get(this.uiGr, { override: true }).to({ alpha: 0 }, FADE, Ease.backOut);
    playIn(this.mainSp, 'a_3', 'a_6');
    this.showSp.visible = false;
  }

  /** Shows the buttons and an empty scroll again. */
  private showUI(): void {
    this.uiGr.touchChildren = true;
    Tween.get(this.uiGr, { override: true }).to({ alpha: 1 }, FADE, Ease.backOut);
    this.showSp.visible = false;
    // showUI may run twice for one result, from the result window's message and from reveal. The
    // check for isCloseAnim keeps the scroll from being closed a second time.
    if (this.drawView.visible && !this.drawView.isCloseAnim) {
      this.drawView.closeView();
      playIn(this.mainSp, 'a_5', 'a_2');
    }
    this.refreshButtons();
  }

  // ---- results

  /** Plays an effect that depends on the best reward. */
  private reveal(reply: DrawReply): void {
    const cards = cardsOf(reply);
    const isLucky = !!reply.extraRewards?.length;
    if (!this._skipDrawAnim) rememberDrawing();
    this._luckyReward = isLucky;
    this._curDataList = cards.length ? cards : null;
    // Without an open scroll there is nothing to animate, so the rewards appear directly. showUI
    // is called explicitly because an empty reply opens no result window, and so no message would
    // restore the buttons.
    if (!cards.length || this._skipDrawAnim || !this.drawView.visible || this.drawView.isCloseAnim) {
      this.showResult();
      this.showUI();
      return;
    }
    // The rarest card decides the effect for the whole draw: qualities 3, 6 and 4 give 6, hence
    // ORANGE and its shake. Qualities below 6 give GOLDEN and have no entry in SHAKES, so the
    // window stays still.
    const best = Math.max(...cards.map(({ quality }) => quality));
    const [file, clip] = best === 7 ? RED : best === 6 ? ORANGE : GOLDEN;
    this.shake(SHAKES[best]);
    this.showSp.res = file;
    this.showSp.visible = true;
    void this.playReveal(clip, cards);
  }

  /**
   * Waits for the clip to end before the results open. The array in cards also identifies the
   * draw: if showResult or a new draw has replaced _curDataList in the meantime, nothing more
   * happens.
   */
  private async playReveal(clip: string, cards: readonly DrawCard[]): Promise<void> {
    const track = this.showSp.setAnimation(0, clip);
    // The sound is tied to an event in the clip. If the wait is rejected, the sound is left out
    // and the reveal continues.
    track.waitNamedEvent('e_hit').then(
      () => play('effect_homeland_drawShow_mp3'),
      () => {},
    );
    this.mainSp.setAnimation(0, clip, true);
    await track.waitTrackDispose();
    // The player may have closed the scroll or the window.
    if (this._curDataList !== cards) return;
    this.showSp.visible = false;
    this.showResult();
  }

  /** Shows the rewards, at most once. */
  private showResult(): void {
    const { _curDataList: cards, _luckyReward: isLucky } = this;
    // Both fields are cleared before a window opens, so a further call from goBack, OnClose or
    // playReveal finds nothing to show.
    this._curDataList = null;
    this._luckyReward = false;
    if (!cards?.length) return;
    openWindow('HomelandDrawResultView', cards);
    if (isLucky) openWindow('HomelandDrawLuckyView');
  }

  /**
   * Qualities without an entry in SHAKES arrive as undefined and become an empty list. The first
   * movement gets 6 and the later ones 2; the lists end with 0, 0, so the last target is the zero
   * position.
   */
  private shake(offsets: readonly (readonly [number, number])[] = []): void {
    if (!offsets.length) return;
    chain(
      this.contentGr,
      offsets.map(([x, y], i): Movement => [i ? 2 : 6, { x, y }, Ease.backOut]),
    );
  }

  // ---- closing

  private goBack(): void {
    // Goes back one step at a time: a hidden scroll closes the window, a closing one ignores the
    // press, pending rewards are shown without the rest of the animation, and otherwise the scroll
    // closes.
    const { drawView } = this;
    if (!drawView.visible) this.CloseSelf();
    else if (drawView.isCloseAnim) return;
    else if (this._curDataList) this.showResult();
    else this.showUI();
  }

  protected override OnClose(): void {
    for (const part of [this.uiGr, this.contentGr]) Tween.removeTweens(part);
    // Rewards whose reveal was still playing are shown even though the window closes.
    this.showResult();
  }
}

export interface HomelandDrawResultView extends HomelandDrawResultViewSkin {}
/** Results of a draw. */
export class HomelandDrawResultView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bgRect, this.CloseSelf);
    // Closes the results first and then lets the main window draw, which does the checks for free
    // draws and tickets.
    const again = (type: DrawButtonType) => () => {
      this.CloseSelf();
      dispatch(MessageDef.HOMELAND_DRAW_BUTTON_CLICK, type);
    };
    this._AddClick(this.freeBtn, again(DrawButtonType.FREE));
    this._AddClick(this.onceBtn, again(DrawButtonType.ONCE));
    this._AddClick(this.tenBtn, again(DrawButtonType.TEN));
    this._AddClick(this.adBtn, () => watchAdvert(() => showButtons(this)));
    bindSkip(this.skipBox, () => dispatch(MessageDef.HOMELAND_DRAW_SKIP_BUTTON_REFRESH));
    for (const item of [base()?.drawPay, FREE_DRAWS])
      this.observe(`${MessageDef.ITEM_UPDATE}${item}`, () => showButtons(this));
  }

  protected override OnOpen(cards: readonly DrawCard[] = []): void {
    // A single card is enlarged to 1.5. The columns follow the number of cards, so 3 cards take 3
    // columns and 10 take 5 in two rows; the lower limit of 1 covers an empty list.
    const size = cards.length > 1 ? MANY : SINGLE;
    this.skipBox.selected = isSkipped();
    this.titleSp.setAnimation(0, 'a_1');
    (this.list.layout as TileLayout).requestedColumnCount = Math.max(1, Math.min(COLUMNS, cards.length));
    this.list.scaleX = this.list.scaleY = size;
    this.list.updateData(cards, true);
    this.list.visible = false;
    showButtons(this);
    dispatch(MessageDef.HOMELAND_DRAW_RESULT_ANIM_END);
    // The cards' positions and the size of the list are needed in enterCards, so it waits for a
    // rendered layout. Until then the list is hidden, or the cards would flash up in their final
    // places.
    frame.afterRender(() => this.enterCards(cards.length), this);
  }

  protected override OnResume(cards: readonly DrawCard[] = []): void {
    this.OnOpen(cards);
  }

  /** Shows the cards one after the other. After the last one, surplus pieces are replaced. */
  private enterCards(count: number): void {
    this.list.visible = true;
    const cards = Array.from({ length: count }, (_, i) => this.list.getElementAt(i) as HomelandDrawRewardShowItem);
    // Each card gets the distance from its own centre to the centre of the list. In a list 500
    // wide, a card 100 wide at x 100 gets 250 - 100 - 50 = 100.
    const [x, y] = [this.list.width / 2, this.list.height / 2];
    for (const [i, card] of cards.entries())
      card?.enter(i, x - card.x - card.width / 2, y - card.y - card.height / 2, () => {
        if (i === count - 1) for (const other of cards) other.startSpineAni();
      });
  }

  protected override OnClose(): void {
    // Uses the tag that hasTickets passes too, so the packs concerned are those with tickets.
    GameModules.ShopModel?.CheckPopupPack(PACK_TAG);
  }
}

export interface HomelandDrawLuckyView extends HomelandDrawLuckyViewSkin {}
/** Shows the additional rewards of a lucky stroke. */
export class HomelandDrawLuckyView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.bgRect, this.CloseSelf);
    this.wordsLab.textFlow = parseMarkup(text(LUCKY));
  }
}

export interface HomelandDrawRewardShow extends HomelandDrawRewardShowSkin {}
/** Shows all possible rewards with their probabilities. */
export class HomelandDrawRewardShow extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(POOLS);
    this.list.updateData(poolRows());
  }
}
