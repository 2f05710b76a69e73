/*
 * Joins upgrading, forging and orbs as pages of one window and decides whether it may open. The
 * pages do the work themselves; this class supplies their names, the items to show and the help.
 * On closing it clears the marks of new artifacts in ArtifactModel.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { type SystemPage, SystemWindow } from '../../ui/window/SystemWindow';
import { openWindow } from '../../ui/windows';
import { ArtifactForgePanel } from './ArtifactForgePanel';
import { ArtifactHelpContent } from './ArtifactHelpContent';
import { ArtifactUpgradePanel } from './ArtifactUpgradePanel';

const NO_ARTIFACT = 30035027; // 还没有法宝
const UPGRADE = 30035000; // 提升
const FORGE = 30035007; // 锻造
const ORBS = 30035069; // 宝珠
const [IRON, CHARM, HAMMER, ORB_STONE] = [52, 53, 54, 200];
/**
 * These numbers are passed to OnHelp(), which compares them to choose the window.
 */
const [ABOUT_FORGING, ABOUT_ORBS] = [9, 117];
const ORB_SYSTEM = 226;

/** Main window of the artifacts: upgrades and orbs. */
export class ArtifactMainWin extends SystemWindow {
  static override NAME = () => say('法宝');
  static override SYSTEM = System.Artifacts;
  static override WAITS_FOR_PICTURES = true;

  static override openCheck(showTip: unknown = true): boolean {
    if (!super.openCheck(showTip)) return false;
    // Asks for an equipped main artifact; merely owning one is not enough.
    if (GameModules.ArtifactModel.getMainArtifactData()) return true;
    // Only an explicit false keeps the check silent, as other code may pass any value here.
    if (showTip !== false) tip(NO_ARTIFACT);
    return false;
  }

  protected override pages(): SystemPage[] {
    return [
      { page: ArtifactUpgradePanel, name: UPGRADE, items: [IRON, CHARM], help: ABOUT_FORGING },
      { page: ArtifactForgePanel, name: FORGE, items: [HAMMER], help: ABOUT_FORGING },
      // This page belongs to another feature.
      {
        page: 'ArtifactOrbMainPanel',
        name: ORBS,
        system: ORB_SYSTEM,
        items: [ORB_STONE],
        help: ABOUT_ORBS,
        red: 'ArtifactOrb',
        guide: 5057,
      },
    ];
  }

  /** The forging help contains a table, so it has its own window. */
  OnHelp(id: number): boolean {
    // For any other help it returns false and opens nothing.
    return id === ABOUT_FORGING && openWindow(ArtifactHelpContent);
  }

  /** Marks new artifacts as seen. */
  protected override OnClose(): void {
    // Must happen before the message, so that listeners asking checkIsNew() no longer find any.
    GameModules.ArtifactModel.clearNewMap();
    dispatch(MessageDef.ARTIFACT_ADD_LIST_UPDATE);
  }
}
