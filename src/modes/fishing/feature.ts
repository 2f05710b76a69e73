import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { Any } from '../../ui/entries/questions';
import { classOf } from '../../ui/entries/questions';
import { system } from '../../ui/entries/system';
import { FishRaftPanel, FishRodPanel, FishRodWashPanel } from './gear';

/** Back to the fishing that goes on, or to the water. */
function goFishing(): void {
  if (!GameModules.UnlockSystem.isSystemUnlockTip(System.Fishing)) return;
  const raid: Any = GameModules.RaidMgr.mFishRaid;
  if (raid) {
    const view: Any = GameModules.ViewManager.open(GameModules.FishRoomModel.getFishWin(raid.mMapId));
    raid.fishMainView = view;
    raid.lootNode = view?.entityGr;
    raid.ReOnEnter();
  } else GameModules.FishingModel.sendEnterFishMap();
  GameModules.SystemTipsModel?.setClickSystem(System.Fishing, 'main', true);
}

export const FishIconRule = system({ system: System.Fishing, window: 'FishMainPanel', tap: goFishing });

export const FishIcon2Rule = FishIconRule;

export const fishing = feature({
  growth: { fishBtn: { rule: 'FishIcon2Rule', dot: 'fishIcon' } },
  others: {
    fishBtn: {
      has: ({ fish }) => fish,
      window: 'OtherPlayerFishDetailPanel',
      args: ({ fish }) => [fish],
      missing: () => 30035844,
    },
  },
  record: { fishInfo: (info) => GameModules.FishingModel.initData(info) },
  attributes: { 12: () => GameModules.FishingModel.getAttrs() },
  jumps: { 508: () => FishIconRule.tapExecute(), 5082: ['FishRodMainWin', 'FishRodPanel'] },
  guides: {
    508: ['FishMainPanel'],
    5081: ['FishRewardPanel'],
    5082: ['FishRodMainWin', 'FishRodPanel'],
    5083: ['FishOrderPanel'],
  },
  red: {
    fishIcon: () => classOf('FishMainPanel')?.checkShowRedPoint(),
    fishRod: () => FishRodPanel.checkFishRodRed(),
    fishWash: () => FishRodWashPanel.checkFishRodRed(),
    fishRaft: () => FishRaftPanel.checkFishRodRed(),
    fishTabGroup: { folded: () => GameModules.FishingModel?.isfishTabClose },
  },
});
