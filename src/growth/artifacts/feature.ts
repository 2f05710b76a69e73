/*
 * Ties artifacts to the rest of the game by exporting two tables of settings and callbacks, one
 * for the icon and one for everything else. The callbacks look up GameModules only when they run,
 * so importing the module does not touch the model. Player data enters through `record`, which
 * hands it to ArtifactModel; the icon, the red dot and the attributes are then read back from that
 * model.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { artifactPicture, secondRow, system, unlocked } from '../../ui/entries';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { nameOf } from './describe';
import { upgradeCost } from './growing';
import { lastOpened } from './habits';
import { type Artifact, type ArtifactInfo, rowOf, shownQuality, TYPES } from './rules';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    /**
     * The key must stay the same as the one under `record` below, which passes this value to
     * initData.
     */
    artifactInfo: ArtifactInfo;
  }
}

const NEWS = 30035037; // 展示了一件法宝
const SHOWN = 30035034; // 展示法宝：{0}

/** The equipped artifact's picture represents the system. Visible only when the second row is expanded. */
export const ArtifactIconRule = system(
  {
    system: System.Artifacts,
    window: 'ArtifactMainWin',
    shown: secondRow.shown,
    draw(rule) {
      // While the system is locked the model is not asked, so a locked system and a missing
      // artifact look alike: locked, with no uid for the picture.
      const artifact = unlocked(System.Artifacts) ? GameModules.ArtifactModel.getMainArtifactData() : undefined;
      rule.setLock(!artifact);
      artifactPicture(rule.tar, artifact?.uid);
    },
  },
  { setIcon: artifactPicture },
);

/** Whether there is a new artifact, or the equipped one can be upgraded and the player has not looked today. */
function calls(): boolean {
  // Without an equipped artifact the dot stays off, even if there are new ones. A new artifact
  // lights it however recently the player looked; only the upgrade reminder rests for the day.
  const { ArtifactModel: model, ItemModel: items } = GameModules;
  const main = model.getMainArtifactData();
  if (!main) return false;
  if (TYPES.some((type) => model.checkHaveNewArtfactByType(type))) return true;
  const costs = upgradeCost(GameModules.Config, main, false);
  // At the highest level the cost is undefined and `!!` makes it false. An empty cost list would
  // count as affordable, because `every` is true for it.
  return !!costs?.every(({ id, count }) => items.checkItemEnough(id, count, false)) && !lastOpened.isToday();
}

export const artifacts = feature({
  system: System.Artifacts,
  growth: { artifactBtn: { rule: 'ArtifactIconRule', dot: 'Artifact' } },
  others: {
    artifactBtn: {
      icon: ({ artifact }) => artifact?.[1] && ResDataPath.GetArtifactMainPanelIconShow(artifact[1].id),
      scale: 0.75,
      has: ({ artifact }) => artifact?.[1],
      window: 'OtherPlayerArtifactDetailPanel',
      // The default gives the window an object of orbs even when the other player's data has none.
      args: ({ artifact, orb = {} }) => [artifact, orb],
      missing: () => 30035031, // 对方还没有法宝
    },
  },
  red: {
    Artifact: calls,
  },
  record: { artifactInfo: (info) => GameModules.ArtifactModel.initData(info) },
  attributes: { 8: () => GameModules.ArtifactModel.getAttrs() },
  shares: {
    [Share.Artifact]: {
      news: NEWS,
      banner: 'chat_banner_artifact',
      isItem: true,
      describe(artifact: Artifact) {
        const quality = shownQuality(GameModules.Config, artifact);
        return (
          rowOf(GameModules.Config, artifact) && text(SHOWN, QualityUtil.getQualityFlowStr(nameOf(artifact), quality))
        );
      },
      open: (artifact: Artifact) => openWindow('ChatArtifactDetailPanel', artifact),
    },
  },
  jumps: { 505: ['ArtifactMainWin'], 5053: ['ArtifactMainWin', 'ArtifactForgePanel'] },
  guides: {
    505: ['ArtifactMainWin'],
    5051: ['ArtifactQuenchPanel'],
    5052: ['ArtifactQuenchSkillPreviewPanel'],
    5062: ['ArtifactMainWin', 'ArtifactUpgradePanel'],
  },
});
