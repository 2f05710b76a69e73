import type { Group } from '../../../engine';
import { playOnce, type SkeletonAnimation, SpineHelper } from '../../../ui/spine';

interface Look {
  file: string;
  /** Drawn below the head. */
  isBehind?: boolean;
  /** Loops until it is hidden. Other effects play once. */
  stays?: boolean;
}

/** Visual effects on characters. */
const LOOKS = {
  occupies: { file: 'sp_ui_xianyuzhengfeng_qrks', isBehind: true, stays: true },
  protected: { file: 'sp_ui_xianyuzhengfeng_hdbuff', stays: true },
  sin: { file: '', isBehind: true, stays: true },
  hidden: { file: 'sp_ui_xianyuzhengfeng_ys', stays: true },
  smoke: { file: 'sp_ui_xianyuzhengfeng_ysy' },
  charged: { file: 'sp_ui_xianyuzhengfeng_zbdj', isBehind: true, stays: true },
  heals: { file: 'sp_ui_xianyuzhengfeng_jx' },
  hastens: { file: 'sp_ui_xianyuzhengfeng_ssbuff' },
  rages: { file: 'sp_ui_xianyuzhengfeng_bqbuff' },
  pierces: { file: 'sp_ui_xianyuzhengfeng_hjbuff' },
  revives: { file: 'sp_ui_xianyuzhengfeng_fhbuff' },
  isHit: { file: 'sp_ui_xianyuzhengfeng_sjbd' },
  isBlown: { file: 'sp_ui_xianyuzhengfeng_zbbd' },
} satisfies Record<string, Look>;

export type PersonEffect = keyof typeof LOOKS;

/** Poses per second. More would not be visible on maps. */
const POSES = 30;

/** Manages the effects on one character. */
export class PersonEffects {
  private readonly shown = new Map<PersonEffect, SkeletonAnimation>();

  constructor(
    private readonly back: Group,
    private readonly front: Group,
  ) {}

  /** Shows an effect. The promise resolves at its end, unless it is a permanent one. */
  async show(name: PersonEffect, from = LOOKS[name].file): Promise<void> {
    const { isBehind, stays }: Look = LOOKS[name];
    const old = this.shown.get(name);
    if (old && old.spineFileName !== from) this.hide(name);
    else if (old && stays) return;
    const effect = this.shown.get(name) ?? SpineHelper.createAsyncSpine(from);
    if (!effect) return;
    effect.posesPerSecond = POSES;
    this.shown.set(name, effect);
    (isBehind ? this.back : this.front).addChild(effect);
    if (stays) {
      effect.setAnimation(0, 'a_1', true);
      return;
    }
    if ((await playOnce(effect)) && this.shown.get(name) === effect) this.hide(name);
  }

  hide(name: PersonEffect): void {
    this.shown.get(name)?.removeFromParent();
    this.shown.delete(name);
  }

  clear(): void {
    for (const name of this.shown.keys()) this.hide(name);
  }
}
