import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { LayerManager } from '../../../core/view/LayerManager';
import { LoopState } from '../../box/states';
import { MainPanelHelper } from '../MainPanelHelper';

/** Whether the player is busy with something, so that news, guides and offers have to wait. */
export function isOccupied(): boolean {
  const { BoxLayerModel, GuideUtil, RaidMgr } = GameModules;
  return (
    !MainPanelHelper.isShow() ||
    [LayerManager.UI_Main_Up, LayerManager.UI_Popup].some(({ children }) => children.some(({ visible }) => visible)) ||
    !!RaidMgr.mBattleRaid ||
    !!GuideUtil?.isBlocking ||
    !!registry.get('OpenBoxAutoSettingModel')?.isOpen ||
    !BoxLayerModel.isInState(LoopState.Wait)
  );
}
