import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { entry } from '../../ui/entries/entry';
import type { Any } from '../../ui/entries/questions';
import { secondRow, stillToCome, system } from '../../ui/entries/system';

// ---- what the player grows: the buttons around his figure

/** Keeps the place of a part of the game that is still to come. */
export const MainLockIconRule = entry({ ...stillToCome, ...secondRow });

// ---- the land

/** Back to the fishing that goes on, or to the water. */
function goFishing(): void {
  if (!GameModules.UnlockSystem.isSystemUnlockTip(System.Fishing)) return;
  const raid: Any = GameModules.RaidMgr.mFishRaid;
  if (raid) {
    const view: Any = GameModules.ViewManager.open(GameModules.FishRoomModel.getFishWin(raid.mMapId));
    raid.fishMainView = view;
    raid.lootNode = view?.entityGr;
    raid.ReOnEnter();
  } else GameModules.FishingModel?.sendEnterFishMap();
  GameModules.SystemTipsModel?.setClickSystem(System.Fishing, 'main', true);
}

export const FishIconRule = system({ system: System.Fishing, window: 'FishMainPanel', tap: goFishing });
export const FishIcon2Rule = FishIconRule;
