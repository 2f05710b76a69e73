import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { LayerManager, TapEffectLayer } from '../../../core/view/LayerManager';
import { PopUpTurn } from '../../../core/view/PopPanelMgr';
import { LoopState } from '../../box/states';
import { MainPanelHelper } from '../MainPanelHelper';
import { isLevelUpShown } from './levelUp';

/** Time in ms since the last touch in which a player counts as present, but not as tapping. */
const [TAPPING, PRESENT] = [1500, 30_000];

/** Whether pop-ups of a priority must wait while boxes open by themselves. Guides and news come if the player is present. */
function waitsForBoxes(turn = PopUpTurn.Offer): boolean {
  const { idleTouchTime } = TapEffectLayer;
  return turn > PopUpTurn.News || idleTouchTime < TAPPING || idleTouchTime > PRESENT;
}

/** Whether the player is busy with something, so that pop-ups of a priority have to wait. */
export function isOccupied(turn?: PopUpTurn): boolean {
  const { BoxLayerModel, GuideUtil, RaidMgr } = GameModules;
  const isAutomatic = registry.get('OpenBoxAutoSettingModel')?.isOpen;
  return (
    !MainPanelHelper.isShow() ||
    // The map is still loading after the login.
    !RaidMgr.mMapRaid?.getMainRole()?.isLoaded ||
    [LayerManager.UI_Main_Up, LayerManager.UI_Popup].some(({ children }) => children.some(({ visible }) => visible)) ||
    !!RaidMgr.mBattleRaid ||
    isLevelUpShown() ||
    !!GuideUtil?.isBlocking ||
    (isAutomatic ? waitsForBoxes(turn) : !BoxLayerModel.isInState(LoopState.Wait))
  );
}
