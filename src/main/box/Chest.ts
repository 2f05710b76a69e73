import { registry } from '../../core/modules/registry';
import { Ease, type Group, Tween } from '../../engine';
import type { SkeletonAnimation } from '../../ui/spine';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';
import { BoxAnimation } from './states';

/** Content of the chest animation: quality of the loot, or a rising figure. */
export interface Gift {
  quality?: number;
  spineName?: string;
}

const SCALE = 0.5;
const HERO_SCALE = 0.42;
/** Playback speed of opening and closing. */
const PACE = 1.3;
const GROWS = 250;
const FADES = 200;
/** The animations for normal and for continuous opening. */
const CALM = { wait: ['a_9'], open: 'a_7', close: 'a_6' };
const EAGER = { wait: ['a_10', 'a_1'], open: 'a_2', close: 'a_8' };

const size = (scale: number, alpha: number) => ({ scaleX: scale, scaleY: scale, alpha });

/** The treasure box on the main screen, with the figure that rises from it. */
export class Chest {
  private readonly box: SkeletonAnimation | undefined;
  private hero: SkeletonAnimation | undefined;
  private open = false;
  /** Increased for each animation, so that an interrupted one does not continue. */
  private turn = 0;
  private interrupted: (() => void) | undefined;

  constructor(
    place: Group,
    private readonly heroPlace: Group,
    private readonly isEager: () => boolean,
  ) {
    this.box = registry.get('SpineHelper')?.createAsyncSpine('box') ?? undefined;
    if (!this.box) return;
    this.box.scaleX = this.box.scaleY = SCALE;
    place.removeChildren();
    place.addChild(this.box);
    Object.assign(heroPlace, size(0, 0));
    this.wait();
  }

  private get ways(): typeof CALM {
    return this.isEager() ? EAGER : CALM;
  }

  /** Plays an animation. `done` is always called, even if another animation interrupts this one. */
  async play(kind: BoxAnimation, gift: Gift = {}, done?: () => void): Promise<void> {
    // Close an open chest first.
    if (kind === BoxAnimation.Waiting && (this.open || this.hero)) {
      done?.();
      return;
    }
    const turn = ++this.turn;
    this.interrupted?.();
    this.interrupted = done;
    if (kind === BoxAnimation.Opening) await this.show(turn, gift.quality ?? 1);
    else if (kind === BoxAnimation.Figure) await this.raise(gift.spineName ?? '');
    if (turn !== this.turn) return;
    this.interrupted = undefined;
    done?.();
    if (kind === BoxAnimation.Waiting || this.open) this.wait();
    else if (kind === BoxAnimation.Standing) this.box?.setAnimation(0, 'a_5', true);
  }

  private once(name: string): Promise<unknown> {
    this.box?.setTimeScale(PACE);
    return this.box?.setAnimation(0, name, false)?.waitPlayEnd() ?? Promise.resolve();
  }

  private wait(): void {
    this.open = false;
    const [first, then] = this.ways.wait;
    this.box?.setTimeScale(1);
    const track = this.box?.setAnimation(0, first, !then);
    if (then) track?.add(then, 0);
  }

  /** Opens the lid, and repeats this for each quality above the lowest. */
  private async show(turn: number, quality: number): Promise<void> {
    this.open = true;
    await this.once(this.ways.open);
    for (let light = 2; light <= quality && turn === this.turn; light++) await this.once(`a_3${light}`);
  }

  // ---- figure

  private async raise(name: string): Promise<void> {
    if (this.hero?.spineFileName === name) return;
    this.hero?.removeFromParent();
    this.hero = registry.get('SpineHelper')?.createAsyncSpine(name) ?? undefined;
    if (!this.hero) return;
    this.hero.scaleX = this.hero.scaleY = HERO_SCALE;
    const { hero } = this;
    hero.setAnimation(0, 'stand', true);
    // Companions have another idle animation.
    void hero.loadEnsure().then(
      () => hero.hasAnimation('stand') || hero.setAnimation(0, 'm_stand_1', true),
      () => {},
    );
    this.heroPlace.addChild(this.hero);
    Tween.get(this.heroPlace, { override: true }).to(size(1, 1), GROWS, Ease.quadOut);
    await this.once('a_4');
    this.box?.setAnimation(0, 'a_5', true);
  }

  /** Hides the figure and closes the chest. */
  close(): void {
    const { hero } = this;
    if (!hero) return;
    this.hero = undefined;
    const turn = ++this.turn;
    Tween.get(this.heroPlace, { override: true })
      .to({ alpha: 0 }, FADES)
      .set(size(0, 0))
      .call(() => hero.removeFromParent());
    void this.once(automation.isOpen ? EAGER.close : CALM.close).then(() => turn === this.turn && this.wait());
  }
}
