/*
 * Shows a player's place, distance, shields, cards, prop icons and emojis in a label above his
 * horse, and declares the sign for horses out of view. `setInitData` puts the label into its state
 * for a new round, and the other setters then change single parts. Cards, prop icons and tips
 * appear for a short time through `pop`, which hides them at the end of its tween. `clear` stops
 * these tweens.
 */
import { chain, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, Ease, Tween } from '../../../engine';
import type { Hand } from '../cards';
import { EffectType } from '../consts';
import { CardLayout, WIDE_STEP } from '../hand/cardLayout';
import { HorseRaceMiniCardItem } from '../hand/HorseRaceCardItem';
import { frameOf, headOf } from '../riders';

const METRES = 20075046; // {0}米
const CARDS = 8;
/** Time in ms for which cards and signs are visible. */
const STAYS = 1000;
const TIPS: Partial<Record<EffectType, string>> = {
  [EffectType.PLAY_CARD_SPEED_UP]: 'sm_bs_txt_sdts_png',
  [EffectType.PORP_SPEED_UP]: 'sm_bs_txt_sdts_png',
  [EffectType.SINGLE_SPEED_DOWN]: 'sm_bs_txt_sdxj_png',
  [EffectType.ALL_SPEED_DOWN]: 'sm_bs_txt_sdxj_png',
};

export interface HorseRaceHorseHead extends HorseRaceHorseHeadSkin {}
/** Label above a horse with its player, his place and his played cards. */
export class HorseRaceHorseHead extends Component {
  override touchEnabled = false;
  override touchChildren = false;
  /**
   * These items are created once and reused for every hand, so a hand shows at most eight cards.
   */
  private readonly cards = Array.from({ length: CARDS }, () => new HorseRaceMiniCardItem());

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (const card of this.cards) this.showCardGr.addChild(card);
  }

  /** Called before each round. */
  setInitData(seat: number): void {
    this.headFrameImg.source = `${frameOf(seat)}_png`;
    this.headItem.data = headOf(GameModules.HorseRaceModel.getPlayerInfoByIndex(seat));
    this.showCardGr.visible = this.propImg.visible = this.propTipLab.visible = this.emojiBubble.visible = false;
    this.showShieldCount(0);
    this.setDistanceLab(0);
  }

  setIsMain(isMain: boolean): void {
    Object.assign(this, scale(isMain ? 0.72 : 0.58));
    this.distanceGr.visible = !isMain;
  }

  setNowRank(rank: number): void {
    this.rankImg.source = `ui_ptjj_bm_d${rank}_png`;
  }

  setDistanceLab(distance: number): void {
    // Rounds before the sign is chosen, so that 0.04 becomes 0 and reads 0.0 without a plus, while
    // 0.06 becomes 0.1 and reads +0.1.
    const shown = Math.round(10 * distance) / 10;
    this.distanceLab.text = text(METRES, `${shown > 0 ? '+' : ''}${shown.toFixed(1)}`);
  }

  showPlayCard({ ruleId, cards }: Hand, effects: readonly number[]): void {
    // The previous hand may have been longer, so all cards are hidden before the needed ones are
    // placed and shown.
    for (const card of this.cards) card.visible = false;
    const shown = this.cards.slice(0, cards.length);
    for (const card of shown) Object.assign(card, { x: 0, y: 0, visible: true });
    CardLayout.layout(
      ruleId,
      0,
      cards.map(({ value }) => value),
      shown,
      WIDE_STEP,
    );
    this.pop(this.showCardGr, 0.86);
    // Only the first effect decides the icon. An empty list or an effect without an icon leaves
    // the cards alone on display.
    const icon = GameModules.Config.HorseRacePropCardConfig?.[effects[0]]?.icon;
    if (!icon) return;
    this.propImg.source = icon;
    this.pop(this.propImg);
  }

  /**
   * Grows `part` from 0.3 to 1.2 times `size` in 4 frames, settles at `size` in 4 more and hides
   * it after `STAYS`. The cards use 0.86, so they start at 0.258 and peak at 1.032.
   */
  private pop(part: Component['children'][number], size = 1): void {
    part.visible = true;
    chain(part, [
      [0, scale(0.3 * size)],
      [4, scale(1.2 * size), Ease.cubicOut],
      [4, scale(size)],
    ])
      .wait(STAYS)
      .set({ visible: false });
  }

  showPropTip(effect: EffectType): void {
    const source = TIPS[effect];
    if (!source) return;
    this.propTipLab.source = source;
    this.pop(this.propTipLab);
  }

  showShieldCount(count: number): void {
    this.shieldGr.visible = count > 0;
    this.shieldCountLab.text = `x${count}`;
  }

  playEmoji(emoji: number): void {
    this.emojiBubble.visible = true;
    this.emojiBubble.ShowEmoji(emoji, () => {
      this.emojiBubble.visible = false;
    });
  }

  /**
   * Without its tween a part is no longer hidden by itself. It keeps its visibility until
   * `setInitData` runs or it is shown again.
   */
  clear(): void {
    for (const part of [this.showCardGr, this.propImg, this.propTipLab]) Tween.removeTweens(part);
    TimerManager.ins().removeAll(this);
  }
}

export interface HorseRaceHorseSignUI extends HorseRaceHorseSignUISkin {}
/** Sign at the edge of the screen for a horse outside of the view. */
export class HorseRaceHorseSignUI extends Component {
  override touchEnabled = false;
  override touchChildren = false;
}
