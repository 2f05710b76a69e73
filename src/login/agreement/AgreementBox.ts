/*
 * Shows the two agreement dialogs and hands the player's choice to a callback. The opener sets
 * that callback after it has opened the window. The confirm and close buttons first close the
 * window and then answer true or false, while the links to the policy pages give no answer.
 */
import { unloadedPictures } from '../../core/resources/pictures';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { MainEx } from '../MainEx';
import { rememberAgreement } from './agreement';

/**
 * Merges with the class of the same name and so gives it the types of the skin's parts, such as
 * `confirmBtn`.
 */
export interface AgreementBox extends AgreementBoxSkin {}
/** Asks the player to accept the agreement, once for each version. */
export class AgreementBox extends BaseEuiView {
  /** The first window of the game opens before the other pictures have loaded. */
  protected override _resources = unloadedPictures('AgreementBox');
  /**
   * The user ID is appended to this key, so the version is stored separately for each account.
   */
  static readonly AGREEMENT_KEY = 'AGREEMENT_KEY';
  static readonly HAS_SHOW_AGREEMENT = 'HAS_SHOW_AGREEMENT';
  callback: ((accepted: boolean) => void) | null = null;

  protected override initUI(): void {
    const main = MainEx.Instance;
    this._AddClick(this.confirmBtn, () => {
      // Stored before the callback runs. A refusal writes nothing to the storage here.
      rememberAgreement(true);
      this.answer(true);
    });
    this._AddClick(this.closeBtn, () => this.answer(false));
    this._AddClick(this.agreementBtn, main.userAgreement);
    this._AddClick(this.privacypolicyBtn, main.showPrivacyPolicy);
    this._AddClick(this.childrenBtn, main.showChildrenPrivacyPolicy);
    this._AddClick(this.infoBtn, main.ShowPersonalInfoUI);
  }

  private answer(accepted: boolean): void {
    this.CloseSelf();
    this.callback?.(accepted);
  }
}

export interface WXAgreementBox extends WXAgreementBoxSkin {}
/** The short version of the dialog, required by WeChat. */
export class WXAgreementBox extends BaseEuiView {
  protected override _resources = unloadedPictures('WXAgreementBox');
  /**
   * This dialog does not store the answer itself. That is left to the callback.
   */
  callback: ((accepted: boolean) => void) | null = null;

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, () => this.answer(true));
    this._AddClick(this.closeBtn, () => this.answer(false));
    this._AddClick(this.privacypolicyBtn, this._OnClickPrivacypolicy);
  }

  _OnClickPrivacypolicy(): void {
    MainEx.Instance.showPrivacyPolicy();
  }

  private answer(accepted: boolean): void {
    this.CloseSelf();
    this.callback?.(accepted);
  }
}
