/*
 * Registers the shop with the feature system: when its icon shows, what lights its red dot, which
 * windows its jumps and guide open, and where its record goes. The `shopInfo` record is handed to
 * `ShopModel.initData`, and the module declaration gives it its type.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system as device } from '../../engine';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { inReview, system, Type, unlocked } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import type { ShopInfo } from './PackModel';
import { ShopLimitPanel } from './pages/ShopLimitPanel';

declare module '../../core/modules/feature' {
  interface CommonRecord {
    shopInfo: ShopInfo;
  }
}

export const ShopIconRule = Type()(
  system({
    system: System.Shop,
    window: 'ShopMainWindow',
    shown: () => unlocked(System.Shop) && !(inReview() && device.os === 'iOS' && !RuntimeUtil.isRuntime),
  }),
);

export const shop = feature({
  system: System.Shop,
  red: {
    ShopLimitTab: () => ShopLimitPanel.checkShowRedPoint(),
  },
  record: { shopInfo: (info) => GameModules.ShopModel.initData(info) },
  jumps: {
    // Without a page the window is opened by name alone, rather than with two undefined arguments.
    13: (page, item) => (page === undefined ? openWindow('ShopMainWindow') : openWindow('ShopMainWindow', page, item)),
    1301: ['ShopMainWindow', 'ShopDiamondPanel'],
    1302: ['ShopMainWindow', 'ShopGoodsPanel'],
  },
  guides: { 13: ['ShopMainWindow'] },
});
