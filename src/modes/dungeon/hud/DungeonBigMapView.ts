import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';

export interface DungeonBigMapView extends MainPanelBigMapViewSkin {}
/** The whole floor. A tap sends the player there. */
export class DungeonBigMapView extends BaseEuiView {
  constructor() {
    super();
    this.skinName = 'MainPanelBigMapViewSkin';
  }

  protected override initUI(): void {
    this.bigMap.mask = this.mapMask;
  }

  protected override OnOpen(): void {
    const { DungeonRaidModel: model, Config } = GameModules;
    this.commonWin.Title = text(Config.DungeonFloorConfig?.[model.getCurFloor()]?.floorName ?? 0);
    dispatch(MessageDef.DUNGEON_MAPVIEW_OPEN, this.bigMap);
  }

  protected override OnClose(): void {
    dispatch(MessageDef.DUNGEON_MAPVIEW_CLOSE);
    this.bigMap.clear();
  }
}
