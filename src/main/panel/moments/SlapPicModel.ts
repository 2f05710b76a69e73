import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { type ClassName, type MemberOf, type ModelName, registry, type StaticOf } from '../../../core/modules/registry';
import { UserInfo } from '../../../core/session/UserInfo';
import { PopPanelMgr, PopUpTurn } from '../../../core/view/PopPanelMgr';
import { guard, storage } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { MainPanelHelper } from '../MainPanelHelper';
import { isOccupied } from './occupied';

/** A check and the window that opens if it returns true. Most checks open their window themselves. */
interface Step {
  owner: ClassName;
  check: string;
  window?: ClassName;
  poster?: number;
}

const step = <Name extends ClassName>(
  owner: Name,
  check: Name extends ModelName ? MemberOf<Name> : StaticOf<Name>,
  window?: ClassName,
): Step => ({ owner, check, window });

const poster = (window: ClassName, number?: number): Step => ({
  owner: window,
  check: 'checkCanPopUp',
  window,
  poster: number,
});

/** Letters, gifts and results come first. */
const urgent: readonly Step[] = [
  step('BackNewRewardPanel', 'checkPop'),
  step('BackOldTipPanel', 'checkPop'),
  step('RedPacketPanel', 'checkPop'),
  step('TopArenaModel', 'checkPopupSettlementView'),
  step('IslandEndSettlementPanel', 'loginPop'),
];

/** Soon outdated, but due at every login until then. So it comes before the other news only at every second login. */
const warning = poster('TopArenaRaceAttrLockView', 10);

/** News of which one is shown per login. Each search begins after the one shown last, because some are due at every login. */
const others: readonly Step[] = [
  poster('SlapPicView', 1),
  poster('TempleSlapPicView', 2),
  poster('ValhallaSlapPicView', 3),
  poster('AuctionSlapPicView', 4),
  poster('TopArenaSlapPicView', 7),
  poster('IslandSlapPicView', 8),
  poster('CrossRivalSlapPicView', 9),
  poster('DungeonSecondWarmUpView'),
  poster('HorseRaceSlapPicView', 13),
  step('IslandModel', 'checkPopupGetMinesView'),
  poster('GooseSlapPicView', 5),
  step('FirstRechargeMainPanel', 'loginPop'),
  step('FishLimitPopupPackage', 'loginPop'),
  step('GuideZFBSignInIconRule', 'checkPop', 'GuideZFBSignInPanel'),
  step('GuideTTSignInIconRule', 'checkPop'),
  step('PhoneBindIconRule', 'checkPop'),
  step('GuideDesktopWin', 'checkPopUp', 'GuideDesktopWin'),
];

/** Always asked: they lead the player back into a game that he has left. */
const returns: readonly Step[] = [
  step('TempleModel', 'wxChampionJoinMiniGamePopCheck'),
  step('HorseRaceModel', 'checkReconnect'),
];

type Owner = Record<string, (() => unknown) | undefined> | undefined;

/** A model, or a class; nothing while it is not built. */
const ownerOf = (name: ClassName): Owner =>
  (name.endsWith('Model') ? GameModules[name as keyof typeof GameModules] : registry.get(name)) as Owner;

/** Returns whether a window has opened. */
function take({ owner, check, window, poster }: Step): boolean {
  const { ViewManager: views } = GameModules;
  const before = views.currOpenNum();
  // An error in one step does not stop the others.
  guard(() => {
    const isDue = ownerOf(owner)?.[check]?.();
    if (isDue && window) openWindow(window, ...(poster ? [poster] : []));
  });
  return views.currOpenNum() > before;
}

const lastKey = (): string => `${UserInfo.UserID}${UserInfo.ServerID}LastNews`;

function takeNext(): void {
  const warned = `${lastKey()}Warned`;
  if (!storage.getItem(warned) && take(warning)) {
    storage.setItem(warned, '1');
    return;
  }
  storage.removeItem(warned);
  const last = others.findIndex(({ owner }) => owner === storage.getItem(lastKey()));
  const shown = [...others.slice(last + 1), ...others.slice(0, last + 1)].find(take);
  if (shown) storage.setItem(lastKey(), shown.owner);
}

/** Opens a single piece of news when the player enters the main screen. The others show red dots. */
export class SlapPicModel extends BaseSystem {
  constructor() {
    super();
    PopPanelMgr.ins().isBusy = isOccupied;
  }

  /** During a running game, the news wait until the player is back on the main screen. */
  CheckPopupSlapPicView(): void {
    const offers = PopPanelMgr.ins();
    if (MainPanelHelper.holdViews) offers.Add('SlapPicModel', () => this.show(), PopUpTurn.Offer);
    else offers.openOffer(() => this.show());
  }

  private show(): void {
    const isBack = returns.filter(take).length > 0;
    const hasNews = registry.get('UnlockNewSystemView')?.keepFirst();
    if (!isBack && !hasNews && !GameModules.GuideUtil?.isBlocking && !urgent.some(take)) takeNext();
  }
}
