import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { leadsBack } from './entrances';
import { level, on } from './HostWindow';

// Which rewards a host offers to this player. Icons ask this every second, so these functions must not send anything.

const isDesktopRewardTaken = (): boolean => GameModules.FuliModel.isGuideDesktopRewardGet();

/** Daily rewards for opening the game from the desktop or the side bar. */
export function areVisitsOffered(): boolean {
  if (on('douyin')) return level() >= AppInfo.params.quickAccessLv;
  if (on('meituan')) return !!platform.isVersionApiSubscribe && !!platform.isSubscribeShowEnable;
  return on('alipay') && !platform.isBrowser && leadsBack() && isDesktopRewardTaken();
}

const FROM_LEVEL = 5;

/** Daily rewards that can be claimed only if the game was opened from the desktop. */
export const areDesktopVisitsOffered = (): boolean =>
  on('alipay', 'jd') && !!AppInfo.params.zfbDesktop && !platform.isBrowser && level() >= FROM_LEVEL;

/** Whether the player has a desktop shortcut on Alipay. Unknown states are undefined or null. */
export enum Shortcut {
  /** The shortcut existed before the game offered it. Its reward is claimed without a window. */
  AddedEarlier = -1,
  Missing = 0,
  Added = 1,
}

/** The reward for a desktop shortcut on Alipay. Only the host's server knows whether the player has one. */
export const isShortcutOffered = (): boolean =>
  on('alipay') && !platform.isBrowser && leadsBack() && !!platform.canAddGameCenterToMyApps && !isDesktopRewardTaken();
