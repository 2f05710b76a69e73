import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import { Component, Ease, Tween } from '../../engine';
import { playOver } from '../../ui/spine';

/** Height in px from which a gourd falls, duration of the fall, and delay of the impact sound in ms. */
const [ABOVE, FALLS, HITS] = [200, 500, 166];
/** Vertical position of the gourd on the ground. */
const GROUND = 172;
/** Duration of a colour change in seconds, if the animation does not define it. */
const CHANGES = 1;
/** Figure of a gourd with a hidden colour. */
export const RIDDLE = 'sp_ui_hulu_06';
/** Type of custom animation events. */
const SAYS = 5;

export interface FuluItem extends FuluBlockSkin {}
/** A gourd on the ground. Uses fixed times, so that a missing figure delays nothing. */
export class FuluItem extends Component {
  colorNum = 0;

  constructor() {
    super();
    this.skinName = 'FuluBlockSkin';
  }

  hide(): void {
    this.rest();
    this.visible = false;
  }

  private rest(): void {
    TimerManager.ins().removeAll(this);
    Tween.removeTweens(this.huluBlock);
    this.huluBlock.clearSpineEventHandler();
    Object.assign(this.huluBlock, { y: GROUND, alpha: 1 });
  }

  /** Drops the gourd from the vine. A special one hides its colour. */
  playDropAnimation(color: number, isSpecial: boolean, hit: () => void): void {
    this.rest();
    this.colorNum = color;
    this.visible = true;
    this.huluBlock.res = isSpecial ? RIDDLE : this.ownLook;
    this.huluBlock.play('a_2', 1).add('a_1', 0);
    GameModules.SoundManager?.PlayEffect('effect_gourdDrop_mp3');
    this.huluBlock.y = GROUND - ABOVE;
    Tween.get(this.huluBlock, { override: true }).to({ y: GROUND }, FALLS, Ease.bounceOut);
    TimerManager.ins().doTimer(
      HITS,
      1,
      () => {
        this.playGrassAnimation();
        hit();
      },
      this,
    );
  }

  private playGrassAnimation(): void {
    chain(this.grassImg, [
      [2, { scaleY: 0.6, scaleX: 1.12 }],
      [4, { scaleY: 1.2, scaleX: 0.96 }, Ease.sineOut],
      [4, { scaleY: 1, scaleX: 1 }, Ease.sineInOut],
    ]);
  }

  /** Reveals the colour of a special gourd. */
  playSpecialChangeAnimation(done: () => void): void {
    const { huluBlock } = this;
    huluBlock.clearSpineEventHandler();
    huluBlock.registerSpineEventHandler(({ data }) => data?.name === 'e_bs' && this.playSpecialEffect(), SAYS);
    huluBlock.play('a_3', 1);
    GameModules.SoundManager?.PlayEffect('effect_gourdColourChange_mp3');
    TimerManager.ins().doTimer(
      1000 * (huluBlock.durationOf('a_3') || CHANGES),
      1,
      () => {
        this.restoreOriginalAppearance();
        done();
      },
      this,
    );
  }

  private playSpecialEffect(): void {
    void playOver(this.flyStartPos, 'sp_ui_tianjiangfulu_qh');
  }

  restoreOriginalAppearance(): void {
    this.rest();
    this.visible = true;
    this.huluBlock.res = this.ownLook;
    this.huluBlock.play('a_1');
  }

  private get ownLook(): string {
    return `sp_ui_hulu_0${this.colorNum}`;
  }
}
