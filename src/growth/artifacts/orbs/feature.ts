import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { feature } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { ArtifactOrbIllusPanel } from './book';
import { orbs as model } from './describe';
import { ArtifactOrbFosterLevelView, ArtifactOrbFosterStarView } from './foster';
import { callCost } from './rules';
import { DECOMPOSED, EXCHANGED, FOSTERED, SUMMONED } from './seen';
import { ArtifactOrbDecomposePanel, ArtifactOrbExchangePanel } from './shops';

/** Lamps wait, and he has not looked at them today. */
function canSummon(): boolean {
  const cost = callCost(GameModules.Config);
  return (
    !!cost &&
    GameModules.ItemModel.checkItemEnough(cost.id, cost.count, false) &&
    GameModules.TemporaryRecordsModel?.checkSameDayRecord(SUMMONED) !== false
  );
}

const { ARTIFACT_ORB_MAIN_SLOT_UPDATE: CHANGED, BAG_UPDATE: BAG, SAME_DAY_RECORD_UPDATE: SEEN } = MessageDef;
const after =
  (...events: string[]) =>
  () => [CHANGED, `${MessageDef.SYSTEM_UNLOCK_UPDATE}${System.Orbs}`, ...events];

export const orbs = feature({
  system: System.Orbs,
  red: {
    ArtifactOrbFoster: {
      when: () =>
        model().isHaveFreeOrb() && model().slots.some(({ index, orbId }) => orbId <= 0 && model().isOpen(index)),
      after: after(MessageDef.ARTIFACT_UPGRADE),
    },
    ArtifactOrbLevel: { when: ArtifactOrbFosterLevelView.checkShowRedPoint, after: after(BAG, SEEN + FOSTERED) },
    ArtifactOrbStar: { when: ArtifactOrbFosterStarView.checkShowRedPoint, after: after() },
    ArtifactOrbIllus: { when: ArtifactOrbIllusPanel.checkShowRedPoint, after: after() },
    ArtifactOrbSummon: { when: canSummon, after: after(BAG, SEEN + SUMMONED) },
    ArtifactOrbSummonBag: {
      when: ArtifactOrbExchangePanel.checkShowRedPoint,
      after: after(BAG, MessageDef.SAME_LOGIN_RECORD_UPDATE + EXCHANGED),
    },
    ArtifactOrbSummonDecompose: { when: ArtifactOrbDecomposePanel.checkShowRedPoint, after: after(SEEN + DECOMPOSED) },
  },
  jumps: { 5057: ['ArtifactMainWin', 'ArtifactOrbMainPanel'] },
  guides: {
    5057: ['ArtifactMainWin', 'ArtifactOrbMainPanel'],
    5058: ['ArtifactOrbChangePanel'],
    5059: ['ArtifactOrbFosterWin', 'ArtifactOrbFosterLevelView'],
    5060: ['ArtifactOrbFosterWin'],
    5061: ['ArtifactOrbFosterWin', 'ArtifactOrbFosterStarView'],
  },
});
