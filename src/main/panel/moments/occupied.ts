import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { LayerManager, TapEffectLayer } from '../../../core/view/LayerManager';
import { PopUpTurn } from '../../../core/view/PopPanelMgr';
import type { DisplayObject } from '../../../engine';
import { LoopState } from '../../box/states';
import { MainPanelHelper } from '../MainPanelHelper';
import { isLevelUpShown, newLevel } from './levelUp';

/** Time in ms since the last touch in which a player counts as present, but not as tapping. */
const [TAPPING, PRESENT] = [1500, 30_000];

/** Whether pop-ups of a priority must wait while boxes open by themselves. Guides and news come if the player is present. */
function waitsForBoxes(turn = PopUpTurn.Offer, follows = false): boolean {
  const { idleTouchTime } = TapEffectLayer;
  return turn > PopUpTurn.News || (idleTouchTime < TAPPING && !follows) || idleTouchTime > PRESENT;
}

/** Whether a window is open. A pop-up that is just closing does not delay the next one, unless a new level is celebrated first. */
function isCovered(follows = false): boolean {
  const isIgnored = (view: DisplayObject): boolean =>
    follows && !newLevel.isWaiting && GameModules.ViewManager.isClosing(view);
  const layers = [LayerManager.UI_Main_Up, LayerManager.UI_Popup, LayerManager.UI_Loading];
  return layers.some(({ children }) => children.some((view) => view.visible && !isIgnored(view)));
}

/**
 * Whether the player is busy with something, so that pop-ups of a priority have to wait. `follows`: another pop-up has just closed, and the tap
 * that closed it does not count.
 */
export function isOccupied(turn?: PopUpTurn, follows?: boolean): boolean {
  const { BoxLayerModel, GuideUtil, RaidMgr } = GameModules;
  const isAutomatic = registry.get('OpenBoxAutoSettingModel')?.isOpen;
  return (
    !MainPanelHelper.isShow() ||
    // The map is still loading after the login.
    !RaidMgr.mMapRaid?.getMainRole()?.isLoaded ||
    isCovered(follows) ||
    GameModules.ViewManager.isOpening ||
    !!RaidMgr.mBattleRaid ||
    isLevelUpShown() ||
    !!GuideUtil?.isBlocking ||
    (isAutomatic ? waitsForBoxes(turn, follows) : !BoxLayerModel.isInState(LoopState.Wait))
  );
}
