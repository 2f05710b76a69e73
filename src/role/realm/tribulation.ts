import { GameModules } from '../../core/modules/GameModules';
import type { ProgressBar } from '../../engine';
import type { RoleShowSpine, SkeletonAnimation } from '../../ui/spine';

/** Components of the breakthrough animation. */
export interface Scene {
  role: RoleShowSpine | undefined;
  /** Lightning, and the texts above it. */
  strike: SkeletonAnimation;
  overlay: SkeletonAnimation;
  /** Effect of the short animation. */
  plain: SkeletonAnimation;
  life: ProgressBar;
  /** A bolt has hit. */
  onHit: () => void;
}

const FULL = 1000;
const [WON, LOST] = ['a_9', 'a_10'];
const HIT = 5;

const play = (figure: SkeletonAnimation, name: string): Promise<unknown> =>
  figure.setAnimation(0, name, false).waitPlayEnd();
const sound = (name: string) => GameModules.SoundManager?.PlayEffect(name);

/** Loads the parts of the animation in advance. */
export function prepareTribulation({ strike, overlay, plain, life }: Scene, show: number): void {
  plain.visible = show === 0;
  strike.visible = overlay.visible = life.visible = show > 0;
  life.maximum = life.value = FULL;
}

/** Plays the breakthrough with a number of lightning bolts. The last one shows the result. */
export async function playTribulation(scene: Scene, show: number, won: boolean): Promise<void> {
  const { role, strike, overlay, plain, life, onHit } = scene;
  if (!show) {
    if (won) sound('effect_realmWin_mp3');
    await play(plain, won ? 'a_1' : 'a_2');
    return;
  }
  const step = FULL / show;
  const hit = ({ animation, data }: { animation: string; data?: { name: string } | null }) => {
    if (data?.name !== 'e_hit') return;
    onHit();
    // After a failure the health bar ends at 0.
    life.value -= Math.floor(step * (won ? 0.8 + 0.2 * Math.random() : 1 + 0.2 * Math.random()));
    if (animation === LOST) role?.setAnimtion(0, 'stun', true);
  };
  strike.registerSpineEventHandler(hit, HIT);
  for (let bolt = 1; bolt < show; bolt++) {
    overlay.setAnimation(0, `a_${bolt}`, false);
    sound('effect_thunder_mp3');
    await play(strike, `a_${bolt}`);
  }
  sound('effect_thunder_mp3');
  overlay.setAnimation(0, `a_${show}`, false);
  await play(strike, won ? WON : LOST);
}
