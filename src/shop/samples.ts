/*
 * Maps window names to example data for opening them: most entries are functions that return an
 * argument list, the others are objects with an `after`, `start` or `end` key.
 */
import { GameModules } from '../core/modules/GameModules';
import type { Samples } from '../core/view/samples';
import { AppInfo } from '../launcher/app/AppInfo';
import { openWindow } from '../ui/windows';

const JADE_HEAP = 2000001;
const nothing = () => {};
/**
 * Reads the server time on each call, so the expiry lies 3600 after the moment the sample is
 * requested, not after loading.
 */
const later = () => GameModules.GameServer.serverTime + 3600;

export const samples: Samples = {
  BagComposeView: () => [{ id: 1, tab: 1, cost: [{ id: 1, count: 5 }], rewards: [{ id: 2, count: 1 }], showConds: [] }],
  ItemUseView: () => [{ id: 5001, count: 3 }],
  ItemPreviewView: () => [{ id: 126911, count: 3 }],
  ArtifactItemUseView: () => [{ id: 5042, count: 3 }],
  QiXiTalkTextSelectView: () => [nothing],
  LimitPackageView: () => [[{ id: JADE_HEAP, expireTime: later() }]],
  FishLimitPopupPackage: { after: 'ActivityVortexFishData' },
  // The empty order is still truthy, so confirming reaches the payment callback, which does
  // nothing.
  RechargeWaySelectWin: () => [{}, nothing],
  ShopMultiPayPanel: () => [JADE_HEAP],
  SuperVipPanel: {
    // The flag has to be set before the window opens, so that the panel finds it there.
    start() {
      AppInfo.params.isShowSuperVip = 1;
      openWindow('SuperVipPanel');
    },
  },
  PowerSavingModePanel: { end: () => {} },
};
