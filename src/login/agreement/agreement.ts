import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { storage, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { openWindow } from '../../ui/windows';
import { MainEx } from '../MainEx';
import {
  AgeTipsUI,
  ChildrenPrivacyPolicy,
  PersonalInfoUI,
  PrivacyPolicy,
  ThirdInfo,
  UserAgreement,
} from '../policy/policies';
import { AgreementBox, WXAgreementBox } from './AgreementBox';

type Step = () => void;

/**
 * The possible times of the dialog: at the start (1), on the screen with the selected server (2), or when the start button is pressed (3).
 * The last one is always allowed.
 */
const ALWAYS = 3;

const versionKey = (): string => AgreementBox.AGREEMENT_KEY + UserInfo.UserID;

/** Stores the player's answer for this version of the agreement. */
export function rememberAgreement(accepted: boolean): void {
  UserInfo.UserArgeement = accepted;
  storage.setItem(versionKey(), String(AppInfo.params.userAgreementVersion));
  storage.setItem(AgreementBox.HAS_SHOW_AGREEMENT, accepted ? '1' : '0');
}

export function reportChoice(accepted: boolean): void {
  platform.ssReport('rule_agree', () => ({ choice_type: accepted ? '是' : '否' }));
}

/** Whether the agreement has changed since the player accepted it. */
export function checkAgreementBoxVersion(): boolean {
  const { userAgreementVersion } = AppInfo.params;
  return userAgreementVersion !== 0 && userAgreementVersion > Number(storage.getItem(versionKey()) ?? 0);
}

/** Partner builds show the policy pages of the native app. */
export const isShowRiluSDKPolicy = (): boolean =>
  AppInfo.inChina && RuntimeUtil.isRuntime && ['rilu_', 'tt_'].includes(AppInfo.FirstName);

/** Shows the agreement if necessary, and waits for the answer. If the player refuses, the game restarts. */
export async function tryShowAgreementBox(timing: number, force = false, accept?: Step, refuse?: Step): Promise<void> {
  const answer = storage.getItem(AgreementBox.HAS_SHOW_AGREEMENT) ?? '0';
  UserInfo.UserArgeement = answer === '1';
  const due = timing === ALWAYS || timing === AppInfo.params.userAgreementTiming;
  if (!due || (answer === '1' && !checkAgreementBoxVersion() && !force)) return;
  const silently = !AppInfo.inChina || (isShowRiluSDKPolicy() && AppInfo.params.checkBoxShow === 0);
  if (silently) {
    rememberAgreement(true);
    accept?.();
  } else if (isShowRiluSDKPolicy()) void MainEx.Instance.showMsgBox(say('请同意用户协议及隐私政策'));
  else
    await new Promise<void>((resolve) => {
      MainEx.Instance.ShowAgreementBox((accepted) => {
        UserInfo.UserArgeement = accepted;
        if (system.runtime === 'quick') platform.privacyAgreementCompleted?.(accepted ? 1 : 0);
        if (accepted) {
          accept?.();
          resolve();
        } else {
          refuse?.();
          platform.reload();
        }
      });
    });
}

/** Simultaneous calls share one dialog. */
export function ShowAgreementBox(answer: (accepted: boolean) => void): void {
  const { ViewManager } = GameModules;
  const others = ViewManager.isShow(AgreementBox) ? ViewManager.getView(AgreementBox)!.callback : null;
  const box = ViewManager.open(AgreementBox);
  if (!box) return;
  box.callback = (accepted) => {
    others?.(accepted);
    answer(accepted);
  };
}

export function ShowWXAgreementBox(answer: (accepted: boolean) => void): void {
  const box = GameModules.ViewManager.open(WXAgreementBox);
  if (box) box.callback = answer;
}

// ---- linked texts

type Page = new () => AgeTipsUI;

function openOnce(page: Page): void {
  if (!GameModules.ViewManager.isShow(page)) openWindow(page);
}

const entry =
  (ruleType: string, command: string | undefined, page: Page | undefined): Step =>
  () => {
    platform.ssReport('rule_click', () => ({ rule_type: ruleType }));
    if (command && (!page || isShowRiluSDKPolicy())) void RuntimeUtil.callNativeCmd(command, {});
    else if (page) openOnce(page);
  };

// biome-ignore-start lint/plugin: the names that reports use
export const userAgreement = entry('用户协议', 'showUserArgeemnet', UserAgreement);
export const showPrivacyPolicy = entry('隐私政策', 'showPrivacy', PrivacyPolicy);
export const showChildrenPrivacyPolicy = entry('儿童隐私保护指引', 'showChildProtectUrl', ChildrenPrivacyPolicy);
export const showThirdInfo = entry('第三方共享清单', 'showShareSdkUrl', undefined);
export const showThirdInfoNew = entry('第三方共享清单', undefined, ThirdInfo);
// biome-ignore-end lint/plugin: the names that reports use
export const ShowPersonalInfoUI = (): void => openOnce(PersonalInfoUI);
export const ShowAgeTipsUI = (): void => openOnce(AgeTipsUI);
