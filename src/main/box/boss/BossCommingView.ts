/*
 * Shows the picture of a boss with a random line of speech and reports to the opener when the
 * window closes. The opener waits for that callback, so it has to run on each way out: a tap, or a
 * second opening while the window is still there.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { SoundChannel } from '../../../engine';
import { appearanceOf } from '../../../ui/spine/avatarParts';

const USUAL_BOSS = 201;

export interface BossCommingView extends BossCommingViewSkin {}
/** The boss speaks before the fight. A tap starts it. */
export class BossCommingView extends BaseEuiView {
  private callback: (() => void) | undefined;
  private soundChannel: SoundChannel | null = null;

  protected override OnOpen(look = USUAL_BOSS, callback?: () => void): void {
    const { mapBossShout = [], mapBossShoutLink = [], mapBossShoutSound } = GameModules.Config.ConstConfig ?? {};
    const isEvent = look === GameModules.Config.ActivityBaseConfig?.bossShow;
    const lines = isEvent ? mapBossShoutLink : mapBossShout;
    this.callback = callback;
    this.imgBoss.source = appearanceOf(look).picture ?? '';
    // An empty list gives index 0 and no entry, so text id 0 is used.
    this.descLabel.text = text(lines[Math.floor(Math.random() * lines.length)] ?? 0);
    if (isEvent && mapBossShoutSound)
      this.soundChannel = GameModules.SoundManager.PlayEffect(mapBossShoutSound, 1) ?? null;
    this._AddClick(this.clickMask, () => this.CloseSelf());
  }

  protected override OnResume(look?: number, callback?: () => void): void {
    this.OnClose();
    this.OnOpen(look, callback);
  }

  protected override OnClose(): void {
    // Cleared before the call, so that closing again cannot run it twice.
    const { callback } = this;
    this.callback = undefined;
    this.soundChannel?.stop();
    this.soundChannel = null;
    callback?.();
  }
}
