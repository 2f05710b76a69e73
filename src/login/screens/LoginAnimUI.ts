/*
 * Shows the login background with version, advice and registration number, and in a second variant
 * adds animated figures. That variant keeps a static flag that says whether its opening scene is
 * over. After a fixed time it sets the flag and sends a message, so other screens can either read
 * the flag or wait for the message.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { registry } from '../../core/modules/registry';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { DisplayObject } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { StartView } from '../../launcher/start/StartView';

const INTRO = 2000;
/** The animated figures of the collaboration scene: name, x, y and scale. */
const FIGURES = [
  ['sp_ui_login_1', 120, 430, 0.45],
  ['sp_ui_login_2', 560, 120, 0.35],
  ['sp_ui_login_3', 250, 90, 0.5],
] as const;

export interface LoginAnimUI extends LoginAnimUISkin {}
/** The background of all login screens. */
export class LoginAnimUI extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this.name = 'LoginAnimUI';
    this.verLabel.text = StartView.getVersionNum();
    this.adviceGroup.visible = AppInfo.inChina;
    this.beianGroup.visible = this.beianGroup.includeInLayout = !!AppInfo.beianNumber;
    this.beianLabel.text = AppInfo.beianNumber;
  }

  playAnim(): void {}

  /**
   * There is no end animation here, so the next step runs at once.
   */
  playEndAnimCheck(next: () => void): void {
    next();
  }
}

interface Figure extends DisplayObject {
  setAnimation(track: number, name: string, loop: boolean): { waitPlayEnd(): Promise<unknown> };
}

export interface LoginAnimUINew extends LoginAnimUINewSkin {}
/** The version for collaborations, with a short opening scene. The other screens wait until it has ended. */
export class LoginAnimUINew extends LoginAnimUI {
  static isPlayAnim = false;

  protected override OnOpen(): void {
    // The flag is static and outlives the view. Without this reset, a second opening would look
    // finished from the start.
    LoginAnimUINew.isPlayAnim = false;
    const SpineHelper = registry.get('SpineHelper');
    for (const [name, x, y, size] of FIGURES) {
      const figure: Figure | null = SpineHelper?.createAsyncSpine(name) ?? null;
      // A figure that cannot be created is skipped. The timer below runs regardless, so waiting
      // screens still get their message.
      if (!figure) continue;
      this.animGroup.addChild(Object.assign(figure, { x, y, scaleX: size, scaleY: size }));
      // Plays 'a_1' once, then repeats 'a_2' for as long as the figure exists.
      void figure
        .setAnimation(0, 'a_1', false)
        .waitPlayEnd()
        .then(() => figure.setAnimation(0, 'a_2', true));
    }
    this.AddTimer(INTRO, 1, () => {
      // Must be set before the message goes out, because its receivers check this flag.
      LoginAnimUINew.isPlayAnim = true;
      dispatch('ON_LOGIN_INFO_UPDATE_AUTO_LOGIN');
    });
  }
}
