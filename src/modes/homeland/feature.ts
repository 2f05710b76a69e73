import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { classOf, openWindow } from '../../ui/windows';

const isOpen = (): boolean => !!classOf<{ openCheck(showTip: boolean): boolean }>('HomelandMapPanel')?.openCheck(true);

export const homeland = feature({
  attributes: { 17: () => GameModules.HomelandModel?.getAttrs() },
  jumps: {
    2054: () => isOpen() && openWindow('HomelandShopView'),
    2056: () => isOpen() && openWindow('HomelandRaffleView'),
  },
  guides: {
    205: ['HomelandMapPanel'],
    2051: ['HomelandLevelUpPanel'],
    2052: ['HomelandBuildingListMainView'],
    2053: ['HomelandBuildingDetailView'],
    2056: ['HomelandRaffleView'],
    2058: ['HomelandStatueView'],
    2059: ['HomelandTreeBlessPanel'],
    20521: ['HomelandBuildingListMainView', 'HomelandBuildingListNormalPanel'],
    20522: ['HomelandBuildingListMainView', 'HomelandBuildingListFunctionPanel'],
  },
});
