import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DungeonMapRaid } from '../map/DungeonMapRaid';
import { dungeonScene } from '../scene';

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
    this.showDigging();
  }

  /** The map lies over the box that the player is digging out. */
  private showDigging(): void {
    const box = (dungeonScene() as DungeonMapRaid | undefined)?.ownBox;
    if (!box) return;
    const bar = Object.assign(box.GetBar(), { horizontalCenter: 0, bottom: 36 });
    this.commonWin.addChild(bar);
    box.ResetBarValue(bar, box.mBox.time);
  }

  protected override OnClose(): void {
    dispatch(MessageDef.DUNGEON_MAPVIEW_CLOSE);
    this.bigMap.clear();
  }
}
