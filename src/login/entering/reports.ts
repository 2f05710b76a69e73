/*
 * Tells the host, the ad SDK and the report service about a registration or a login, with the
 * player data that UserInfo holds at that moment. In the login flow a registration is reported
 * first, so the account data must be filled in before either.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { frame } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { TTReport } from '../../launcher/host/TTReport';
import { settings } from '../../launcher/settings';
import { adLoginType, adSdk } from '../../net/account/adSdk';

// Reports a new registration to the host and to other services.

export function reportRegistration(): void {
  const { UserID, RegDate, openId } = UserInfo;
  platform.onGameEvent('EVENT_REGIST', { type: AppInfo.FirstName, userId: UserID, regDate: RegDate });
  // Skipped if there is no SDK or it lacks this method.
  adSdk()?.register?.(UserID, String(UserID), openId, adLoginType(), Date.now());
  TTReport.getInstance().report('active_register');
}

export function reportLogin(): void {
  const { UserID, RegDate, openId, unionId, dyAppLinkOpenId } = UserInfo;
  // The callback keeps the ID read above, so a later account counts only after its own login
  // report.
  platform.ssSetDynamicSuperProperties('dynamic_super_properties', () => ({ account_id: String(UserID) }));
  platform.onGameEvent('EVENT_LOGIN', { userId: UserID, regDate: RegDate });
  if (UserInfo.isNewReg) {
    const { ActorModel } = GameModules;
    platform.onGameEvent('EVENT_CUSTOM', {
      eventName: 'login_success',
      serverId: String(UserInfo.ServerID),
      serverName: UserInfo.ServerName,
      userRoleId: ActorModel?.actorID,
      userName: ActorModel?.actorID,
      userLevel: 1,
      time: ActorModel?.mCreateTime,
    });
  }
  adSdk()?.login?.(UserID, String(UserID), openId, adLoginType(), Date.now(), true, true, 0);
  // The time at which the frame clock stood at zero: at 100000 with 4000 ms elapsed, this gives
  // 96000. The launch is thus dated before the login.
  TTReport.getInstance().report('launch_app', undefined, Date.now() - frame.now());
  TTReport.getInstance().report('login');
  registry.get('TTMini2AppRecord')?.reportInNative('#microgameAppLogin', Date.now(), {
    transSourceAppId: settings.sourceAppId,
    dyOpenId: dyAppLinkOpenId,
    dyUnionId: unionId,
    cpUserId: UserID,
  });
}
