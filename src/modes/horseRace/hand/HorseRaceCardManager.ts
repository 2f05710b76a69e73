/*
 * Turns touches on the hand into a selection, shows what that selection is worth and sends it to
 * be played. A touch determines a range of cards, `choose` raises or lowers cards from it, and
 * `showChoice` analyzes the raised ones to update the button and preview. The raised state of the
 * card items is itself the selection, so there is no second list to keep in step. After a
 * successful play a cooldown runs, which `update` must be fed with elapsed time.
 */
import { chain } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Point, parseMarkup, type TouchEvent, Tween } from '../../../engine';
import { type Hand, HorseRaceHandAnalyzer } from '../cards';
import { PlayCardUIVisType } from '../consts';
import type { Card } from '../messages';
import { cardRules } from '../rules';
import { CardLayout, WIDE_STEP } from './cardLayout';
import type { HorseRaceCardItem } from './HorseRaceCardItem';

const NOT_STARTED = 20075044; // 比赛还没开始
const PLAY = 20075010; // 出牌
const SECONDS = 20075011; // {0}秒
const POINTS = 20075049; // {0}分
const MULTIPLE = 30098027; // {0}倍
/** Number of free places in the hand below which a warning is shown. */
const NEARLY_FULL = 2;
const WARNING = 3000;
/** Combination id of a single card, for which no bonus is shown. */
const SINGLE = 1;
const [RED, WHITE] = ['#f66767', '#ffffff'];

export const newAnalyzer = (): HorseRaceHandAnalyzer => {
  const { HorseRaceBaseConfig, HorseRaceCardCombinationConfig } = GameModules.Config;
  return new HorseRaceHandAnalyzer(cardRules(HorseRaceBaseConfig, HorseRaceCardCombinationConfig));
};

const sound = (name: string): void => void GameModules.SoundManager?.PlayEffect(`horseRace_${name}_mp3`);

/**
 * The player's hand in a race. While the finger slides over the cards, the best combination among them rises; a tap on the button
 * plays it.
 */
export class HorseRaceCardManager {
  readonly analyzer = newAnalyzer();
  /** True while the race runs. */
  canPlayCard = false;
  /**
   * Size limit of the hand, set by `setHand` and used for the count and the warning.
   */
  private limit = 0;
  /**
   * Remaining wait in ms before the next play; zero or less means ready.
   */
  private coolDown = 0;
  /** The first card of the touch. Its index changes when cards arrive or leave. */
  private first: HorseRaceCardItem | null = null;
  /**
   * Active cards between the first card and the finger, in hand order.
   */
  private touched: HorseRaceCardItem[] = [];
  /** Selection at the start of the touch. */
  private before: HorseRaceCardItem[] = [];
  private isTouching = false;

  constructor(private readonly panel: HorseRaceHandPanelSkin) {}

  /**
   * Read afresh each time, because the hand component replaces its array when cards are removed or
   * cleared.
   */
  private get cards(): HorseRaceCardItem[] {
    return this.panel.handComp.handList;
  }

  setHand(cards: readonly Card[], limit: number): void {
    this.limit = limit;
    // Ends the touch while the old items still exist, since `init` then discards them.
    this.endTouch();
    this.panel.handComp.init(cards);
    this.showChoice();
    this.showCount();
  }

  drawCards(cards: readonly Card[]): void {
    this.panel.handComp.drawCards(cards);
    this.showCount();
  }

  playCards(cards: readonly Card[]): void {
    this.panel.handComp.playCards(cards);
    this.showCount();
  }

  /**
   * Counts the cards in the model, not the items on screen, so the model must be updated before
   * this runs.
   */
  private showCount(): void {
    const { handLab } = this.panel;
    const count = GameModules.HorseRaceModel.getHand().length;
    // With a limit of 10, the count turns red from 8 cards on.
    const color = count + NEARLY_FULL >= this.limit ? RED : WHITE;
    handLab.textFlow = parseMarkup(`<font color=${color}>${count}</font>/${this.limit}`);
  }

  /** Warns shortly before new cards arrive if the hand has no room for them. */
  showCardMaxTip(): void {
    const { cardMaxTipGr } = this.panel;
    if (GameModules.HorseRaceModel.getHand().length + NEARLY_FULL < this.limit) return;
    cardMaxTipGr.visible = true;
    // The override replaces a wait still running, so a repeated warning gets its full time.
    Tween.get(cardMaxTipGr, { override: true }).wait(WARNING).set({ visible: false });
  }

  reset(): void {
    this.canPlayCard = false;
    Tween.removeTweens(this.panel.cardMaxTipGr);
    this.panel.cardMaxTipGr.visible = false;
  }

  // ---- choosing

  onTouchBegin({ stageX, stageY }: TouchEvent): void {
    this.isTouching = true;
    this.first = null;
    this.touched = [];
    // Later toggles are computed against this snapshot and not the current state, so sliding back
    // over a card restores it.
    this.before = this.cards.filter(({ isSelected, isActive }) => isSelected && isActive);
    this.touch(stageX, stageY);
  }

  onTouchMove({ stageX, stageY }: TouchEvent): void {
    if (this.isTouching) this.touch(stageX, stageY);
  }

  /** Finds the card under the finger, including raised cards and positions slightly above or below the hand. */
  private touch(stageX: number, stageY: number): void {
    const { handComp } = this.panel;
    const { x } = handComp.globalToLocal(stageX, stageY, new Point());
    // Neighbouring cards overlap and later ones lie on top, so the last match is the visible one.
    // With cards 104 wide at x 0 and 86, a finger at 90 is within both and gets the second. The y
    // position is ignored.
    const at = this.cards.findLastIndex((card) => card.isActive && card.x <= x && x <= card.x + card.width);
    if (at < 0) return;
    this.first ??= this.cards[at];
    const first = this.cards.indexOf(this.first);
    // The finger may move to either side of the first card, so the ends are put in order.
    const [from, to] = [Math.min(first, at), Math.max(first, at)];
    const touched = this.cards.slice(from, to + 1).filter(({ isActive }) => isActive);
    // Stops here while the finger stays within the same range; otherwise each move would analyze
    // again and repeat the sound.
    if (touched.length === this.touched.length && touched.every((card, i) => card === this.touched[i])) return;
    this.touched = touched;
    for (const card of this.cards) card.changeColor(touched.includes(card));
    this.choose();
  }

  /**
   * With several touched cards, selects the best combination among them. With few cards, or if all were selected,
   * toggles each.
   */
  private choose(): void {
    const { touched, before } = this;
    const { smartCardAmount = 2 } = GameModules.Config.HorseRaceBaseConfig ?? {};
    // Touching a range that was entirely raised before means lowering it, so no combination is
    // sought then.
    const areChosen = touched.every((card) => before.includes(card));
    const best =
      touched.length >= smartCardAmount && !areChosen
        ? this.analyzer.findBestHand(touched.map(({ data }) => data.sData))
        : null;
    for (const card of this.cards) {
      if (!card.isActive) continue;
      const wasChosen = before.includes(card);
      // A touched card gets the opposite of its state before the touch, an untouched one gets that
      // state back. If A was raised and only B is touched, both end up raised.
      const changes = touched.includes(card) ? !wasChosen : wasChosen;
      // A found combination replaces the selection: cards outside it go down, even those raised
      // before the touch.
      card.select(best ? best.cards.some(({ uid }) => uid === card.data.sData.uid) : changes);
    }
    sound(areChosen ? 'cardDown' : 'cardUp');
    this.showChoice();
  }

  onTouchEnd(): void {
    this.endTouch();
  }

  /**
   * Clears the touch state and the darkening but leaves the selection, which must outlast the
   * touch to be played.
   */
  private endTouch(): void {
    for (const card of this.touched) card.changeColor(false);
    this.touched = [];
    this.isTouching = false;
    this.first = null;
  }

  cancelPreChoose(): void {
    for (const card of this.cards) if (card.isActive) card.select(false);
    this.showChoice();
  }

  getPrePlayCardDatas(): Card[] {
    return this.cards.filter(({ isActive, isSelected }) => isActive && isSelected).map(({ data }) => data.sData);
  }

  private showChoice(): void {
    const hand = this.analyzer.analyze(this.getPrePlayCardDatas());
    const { INIT, CAN_PLAY, CAN_NOT_PLAY } = PlayCardUIVisType;
    // A negative rule id shows neither button nor hint, 0 shows the hint that the cards do not
    // combine, and a positive id shows the play button.
    const state = hand.ruleId < 0 ? INIT : hand.ruleId ? CAN_PLAY : CAN_NOT_PLAY;
    this.panel.playCardBtn.visible = state === CAN_PLAY;
    this.panel.playCardTipGr.visible = state === CAN_NOT_PLAY;
    this.showValue(hand);
  }

  private showValue({ ruleId, cards, oriScore, multi }: Hand): void {
    const { cardPointGr, nameLab, oriPointLab, multiLab, cardTipGr, propCardDescLab, previewGr } = this.panel;
    const { HorseRaceCardCombinationConfig: combinations, HorseRacePropCardConfig: props } = GameModules.Config;
    const prop = props?.[cards.find(({ effect }) => effect)?.effect ?? 0];
    const isSingle = ruleId === SINGLE;
    // The description appears for an effect card selected alone, not when it is part of a
    // combination.
    cardTipGr.visible = isSingle && !!prop;
    if (prop) propCardDescLab.textFlow = parseMarkup(text(prop.desc));
    cardPointGr.visible = ruleId > 0 && !isSingle;
    if (!cardPointGr.visible) return;
    nameLab.text = text(combinations?.[ruleId]?.name ?? 0);
    oriPointLab.text = text(POINTS, oriScore);
    multiLab.text = text(MULTIPLE, multi);
    const faces = previewGr.children as HorseRaceMiniCardItemLike[];
    // The layout starts from the position of the first face and moves it. For two pairs it shifts
    // that face by 34 * 3 / 2 = 51 px to the left, so without this reset the preview would drift
    // with each call.
    for (const face of faces) Object.assign(face, { visible: false, x: 0, y: 0 });
    const shown = faces.slice(0, cards.length);
    for (const face of shown) face.visible = true;
    CardLayout.layout(
      ruleId,
      0,
      cards.map(({ value }) => value),
      shown,
      WIDE_STEP,
    );
  }

  // ---- playing

  playCard(): void {
    if (!this.canPlayCard) {
      tip(NOT_STARTED);
      return;
    }
    // Taken at the tap and kept for the callback, as the selection can change before the answer
    // arrives.
    const cards = this.getPrePlayCardDatas();
    if (this.coolDown > 0 || !cards.length) return;
    const { HorseRaceModel: race } = GameModules;
    race.sendHorseRacePlayCard(
      cards.map(({ uid }) => uid),
      (uids) => {
        this.coolDown = GameModules.Config.HorseRaceBaseConfig?.playCardCoolDownTime ?? 0;
        // The model comes first because `playCards` shows the model's count. The played items are
        // then inactive, so the later `showChoice` no longer counts them.
        race.updateHandCardsByPlayCard(uids);
        this.playCards(cards);
        this.showButton();
        this.showChoice();
        sound('deal');
      },
    );
  }

  update(ms: number): void {
    if (this.coolDown <= 0) return;
    this.coolDown -= ms;
    this.showButton();
  }

  private showButton(): void {
    const { playCardBtn } = this.panel;
    const isReady = this.coolDown <= 0;
    // Compares with the button's old state, so this must precede the assignment below; the button
    // then pulses once, when it becomes ready.
    if (isReady && !playCardBtn.enabled)
      chain(playCardBtn, [
        [3, { scaleX: 1.12, scaleY: 1.12 }],
        [4, { scaleX: 1, scaleY: 1 }],
      ]);
    playCardBtn.enabled = isReady;
    // Rounding up shows 1200 ms as 2 seconds and keeps the label from reaching 0 while the button
    // is still disabled.
    playCardBtn.label = isReady ? text(PLAY) : text(SECONDS, Math.ceil(this.coolDown / 1000));
  }
}
type HorseRaceMiniCardItemLike = import('./cardLayout').CardFace;
