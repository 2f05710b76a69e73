/*
 * Shows one soul in the entrance scene, with a bubble above it while the gift of the day is
 * unclaimed. init sets the figure and reads the claim count from PetSoulModel; setActive then
 * switches touch and the bubble's looping tweens together. A tap sends the claim, and its callback
 * returns to setActive(false), so the bubble stays until the claim is answered.
 */
import { GameModules } from '../../core/modules/GameModules';
import { Component, Ease, Tween } from '../../engine';
import { followBone, showStanding } from '../../ui/spine';

const FRAME = 1000 / 30;
const WALKS = 'm_move_2';

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/landEntrance/LandEntrancePetSoul': { PetSoulConfig: Rows<{ appearId: number }> };
  }
}

export interface LandEntrancePetSoul extends LandEntrancePetSoulSkin {}
/** A soul that walks around and brings a gift once a day. */
export class LandEntrancePetSoul extends Component {
  private readonly factor = 1;

  constructor() {
    super();
    this.addClickEvent(this.claim, this);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.figure.pixelHitTest = true;
    followBone(this.figure, 'p_o', this.bubblePlace);
  }

  init(id: number): void {
    showStanding(this.figure, GameModules.Config.PetSoulConfig?.[id]?.appearId, WALKS);
    this.flip(1);
    this.setActive(GameModules.PetSoulModel.getDailyReward() <= 0);
  }

  /** 1 faces right, −1 left. */
  flip(direction: 1 | -1): void {
    this.figure.scaleX = direction * this.factor;
  }

  /** Whether today's gift is still available. */
  setActive(isActive: boolean): void {
    this.touchEnabled = this.touchChildren = isActive;
    if (isActive) this.showReward();
    else this.hideReward();
  }

  showReward(): void {
    const { rewardGroup: bubble } = this;
    bubble.visible = true;
    // Pairs the target scale with a duration in ms: 2 frames become about 67 ms.
    const to = (scaleX: number, scaleY: number, frames: number) => [{ scaleX, scaleY }, frames * FRAME] as const;
    const shape = Tween.get(bubble, { loop: true, override: true });
    for (const step of [
      to(1.1, 0.9, 2),
      to(0.95, 1.1, 1),
      to(0.85, 1.2, 2),
      to(0.95, 1.05, 2),
      to(1.1, 0.9, 2),
      to(1.15, 0.92, 1),
      to(1, 1, 3),
    ])
      shape.to(...step);
    // The steps above add up to 13 frames, about 433 ms, so one loop lasts about 833 ms with this
    // pause. The icon's tween below has the same 13 frames plus 400 ms, which keeps both in step.
    shape.wait(400);
    // The hop lasts as long as the figure's animation: 25 frames.
    const { y } = this.rewardIcon;
    Tween.get(this.rewardIcon, { loop: true, override: true })
      .wait(2 * FRAME)
      .to({ y: y - 4 }, 2 * FRAME, Ease.quadOut)
      .to({ y }, 3 * FRAME, Ease.quadIn)
      .wait(6 * FRAME + 400);
  }

  hideReward(): void {
    this.rewardGroup.visible = false;
    this.stop();
  }

  /**
   * Hiding the bubble does not end its endless tweens, so both targets are cleared here.
   */
  stop(): void {
    Tween.removeTweens(this.rewardGroup);
    Tween.removeTweens(this.rewardIcon);
  }

  private claim(): void {
    GameModules.PetSoulModel.cs_pet_soul_daily_reward(() => this.setActive(false));
  }
}
