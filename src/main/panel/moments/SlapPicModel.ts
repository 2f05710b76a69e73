import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { guard } from '../../../engine';
import { openWindow } from '../../../ui/windows';

/** A check and the window that opens if it returns true. Most checks open their window themselves. */
type Step = [question: string, window?: string, poster?: number];

const poster = (window: string, number?: number): Step => [`${window}.checkCanPopUp`, window, number];

const steps: readonly Step[] = [
  poster('SlapPicView', 1),
  poster('TempleSlapPicView', 2),
  poster('ValhallaSlapPicView', 3),
  poster('AuctionSlapPicView', 4),
  poster('TopArenaSlapPicView', 7),
  poster('IslandSlapPicView', 8),
  poster('CrossRivalSlapPicView', 9),
  poster('DungeonSecondWarmUpView'),
  poster('TopArenaRaceAttrLockView', 10),
  poster('HorseRaceSlapPicView', 13),
  ['TopArenaModel.checkPopupSettlementView'],
  ['IslandEndSettlementPanel.loginPop'],
  ['IslandModel.checkPopupGetMinesView'],
  ['FirstRechargeMainPanel.loginPop'],
  ['FishLimitPopupPackage.loginPop'],
  poster('GooseSlapPicView', 5),
  ['GuideTTSignInIconRule.checkPop'],
  ['PhoneBindIconRule.checkPop'],
  ['RedPacketPanel.checkPop'],
  ['BackNewRewardPanel.checkPop'],
  ['BackOldTipPanel.checkPop'],
  ['GuideDesktopWin.checkPopUp', 'GuideDesktopWin'],
  ['GuideZFBSignInIconRule.checkPop', 'GuideZFBSignInPanel'],
  ['TempleModel.wxChampionJoinMiniGamePopCheck'],
  ['HorseRaceModel.checkReconnect'],
];

type Owner = Record<string, (() => unknown) | undefined> | undefined;

/** A model, or a class; nothing while it is not built. */
const ownerOf = (name: string): Owner =>
  (name.endsWith('Model') ? GameModules[name as keyof typeof GameModules] : registry.get(name)) as Owner;

function take([question, window, number]: Step): void {
  const [name, check] = question.split('.');
  const isDue = ownerOf(name)?.[check]?.();
  if (isDue && window) openWindow(window, ...(number ? [number] : []));
}

/** Opens news and offers automatically when the player enters the main screen. */
export class SlapPicModel extends BaseSystem {
  /** An error in one step does not stop the others. */
  CheckPopupSlapPicView(): void {
    for (const step of steps) guard(() => take(step));
  }
}
