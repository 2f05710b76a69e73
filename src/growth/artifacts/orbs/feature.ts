/*
 * Registers the orb system with the checks behind its red dots, its jump targets and the windows
 * that guides lead through. Several checks belong to the pages they announce, so a page decides
 * itself when it calls the player.
 */
import { System } from '../../../core/ids';
import { feature } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { openWindow } from '../../../ui/windows';
import { ArtifactOrbMainPanel } from './ArtifactOrbMainPanel';
import { ArtifactOrbIllusPanel } from './book';
import { orbs as model } from './describe';
import { ArtifactOrbFosterLevelView, ArtifactOrbFosterStarView } from './foster';
import { callCost } from './rules';
import { SUMMONED } from './seen';
import { ArtifactOrbDecomposePanel, ArtifactOrbExchangePanel } from './shops';

/** Whether the player can summon and has not visited the page today. */
function canSummon(): boolean {
  // Comparing with `false` lets the dot appear even without `TemporaryRecordsModel`, since
  // undefined passes.
  const cost = callCost(GameModules.Config);
  return (
    !!cost &&
    GameModules.ItemModel.checkItemEnough(cost.id, cost.count, false) &&
    GameModules.TemporaryRecordsModel?.checkSameDayRecord(SUMMONED) !== false
  );
}

export const orbs = feature({
  system: System.Orbs,
  red: {
    // Needs both a free orb and an open slot to put it in. Empty slots have an `orbId` of zero or
    // less, such as -1.
    ArtifactOrbFoster: () =>
      model().isHaveFreeOrb() && model().slots.some(({ index, orbId }) => orbId <= 0 && model().isOpen(index)),
    ArtifactOrbLevel: ArtifactOrbFosterLevelView.checkShowRedPoint,
    ArtifactOrbStar: ArtifactOrbFosterStarView.checkShowRedPoint,
    ArtifactOrbIllus: ArtifactOrbIllusPanel.checkShowRedPoint,
    ArtifactOrbSummon: canSummon,
    ArtifactOrbSummonBag: ArtifactOrbExchangePanel.checkShowRedPoint,
    ArtifactOrbSummonDecompose: ArtifactOrbDecomposePanel.checkShowRedPoint,
  },
  jumps: {
    5057: ['ArtifactMainWin', 'ArtifactOrbMainPanel'],
    // Unlike the entry above, this one checks the unlock itself, and the window stays closed if
    // that fails.
    50571: () =>
      GameModules.UnlockSystem.isSystemUnlockTip(System.Orbs) &&
      openWindow('ArtifactMainWin', ArtifactOrbMainPanel, true),
  },
  guides: {
    5057: ['ArtifactMainWin', 'ArtifactOrbMainPanel'],
    5058: ['ArtifactOrbChangePanel'],
    5059: ['ArtifactOrbFosterWin', 'ArtifactOrbFosterLevelView'],
    5060: ['ArtifactOrbFosterWin'],
    5061: ['ArtifactOrbFosterWin', 'ArtifactOrbFosterStarView'],
  },
});
