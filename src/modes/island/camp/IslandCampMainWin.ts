/*
 * Chooses the pages of the camp window and ties its life to the fight. Opening it requests the
 * camp info, and enters the scene first if necessary; the pages then draw themselves when
 * CAMP_INFO_UPDATE arrives. Closing it leaves the scene again unless something else still uses it.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { isOpen } from '../../../ui/windows';
import { IslandPlayerState, Stage } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { Words } from '../words';
import { IslandCampCommandPanel } from './IslandCampCommandPanel';
import { IslandCampMinePanel } from './IslandCampMinePanel';
import { IslandCampWelfarePanel } from './IslandCampWelfarePanel';
import { CLOSE_CAMP } from './looks';

const HELP = 116;

/** Window of the camp with ship, mines and orders. After the fights, only the mines remain. */
export class IslandCampMainWin extends TabPopup {
  protected override pages(): SystemPage[] {
    const { stage, state } = GameModules.IslandModel;
    // A player whose camp has lost gets the same single page as after the fights, even while the
    // stage is still Fight.
    const isFighting = stage === Stage.Fight && state !== IslandPlayerState.LoseCamp;
    const ship = { page: IslandCampWelfarePanel, name: Words.Ship, help: HELP, red: 'IslandCampWelfare' } as const;
    const mines = { page: IslandCampMinePanel, name: Words.Mines, red: 'IslandCampMine' } as const;
    return isFighting ? [ship, mines, { page: IslandCampCommandPanel, name: Words.Orders }] : [mines];
  }

  protected override OnOpen(...args: Parameters<TabPopup['OnOpen']>): void {
    super.OnOpen(...args);
    const { IslandModel: model, IslandSceneModel: scene } = GameModules;
    // Without the map, for example from the bag, the buildings are not known yet.
    if (!scene.isEnterScene) scene.requestEnterScene(() => dispatch(IslandMessageDef.CAMP_INFO_UPDATE));
    // Requested at each opening, so the pages first show what the model holds and then the fresh
    // data.
    model.requestCampInfo();
    this.observe(IslandMessageDef.STAGE_INFO_UPDATE, () => {
      if (GameModules.IslandModel.stage !== Stage.Fight) this.CloseSelf();
    });
    this.observe(IslandMessageDef.CAMP_LOSE, (camp) => {
      // The message carries the camp that lost; the defeat of another camp leaves the window open.
      if (camp === GameModules.IslandModel.camp) this.CloseSelf();
    });
    this.observe(CLOSE_CAMP, this.CloseSelf);
  }

  protected override OnClose(): void {
    super.OnClose();
    const { IslandModel: model, IslandSceneModel: scene } = GameModules;
    // The scene must stay entered while IslandMapPanel is open or autoMode is on, since both
    // outlast this window.
    if (!isOpen('IslandMapPanel') && !model.autoMode) scene.requestLeaveScene();
  }
}
