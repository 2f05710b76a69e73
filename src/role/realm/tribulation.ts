import { GameModules } from '../../core/modules/GameModules';
import type { ProgressBar } from '../../engine';
import type { RoleShowSpine, SkeletonAnimation } from '../../ui/spine';

/** What the step is played with. */
export interface Scene {
  role: RoleShowSpine | undefined;
  /** The bolts, and what is written over them. */
  strike: SkeletonAnimation;
  overlay: SkeletonAnimation;
  /** A quiet step. */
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

/** What of the scene will be seen, before it is. */
export function prepareTribulation({ strike, overlay, plain, life }: Scene, show: number): void {
  plain.visible = show === 0;
  strike.visible = overlay.visible = life.visible = show > 0;
  life.maximum = life.value = FULL;
}

/** Lets the sky decide: so many bolts strike, and the last one tells how it ends. */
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
    // He who fails has nothing left at the end.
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
