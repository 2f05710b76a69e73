import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { UIUtils } from '../../../core/ui/UIUtils';
import { IslandPlayerState as State } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandCampCommanderCellNotName, IslandMapExQueue } from '../screen/IslandMapExQueue';
import type { War } from '../war/War';
import { IslandGuideMapPanel } from './IslandGuideMapPanel';
import { MARCH } from './IslandGuideModel';

/** Left margin of the texts, because there is no picture of the building. */
const LEFT = 32;

/** A player's head in the tutorial. */
export class IslandGuideCampCommanderCellNotName extends IslandCampCommanderCellNotName {
  protected override frameOf = (camp: number): number => camp;

  /** Does nothing, because the opponent does not exist on the server. */
  protected override inspect(): void {
    if (this.data?.dbid !== IslandConst.GuideRobotDBID) super.inspect();
  }
}

/** Panel of a building in the tutorial. */
export class IslandGuideMapExQueue extends IslandMapExQueue {
  protected override readonly war: War = GameModules.IslandGuideModel;
  protected override readonly battleWindow = 'IslandGuideBattleMainWin';

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (const list of [this.atkheadList, this.defheadList, this.battleheadList])
      list.itemRenderer = IslandGuideCampCommanderCellNotName;
    this.helpBtn.visible = this.buildIconImg.visible = false;
    for (const part of [this.buildNameLab, this.buildCampLab, this.descGroup]) part.left = LEFT;
  }

  protected override canClose = (): boolean => !IslandGuideMapPanel.isQueueWinAnim;
  protected override campNow = (): number | undefined => this.war.getBuildDataByUId(this.uid)?.camp;
  protected override monsterHead = (): number => IslandConst.MonsterHead.headId;
  protected override marchTime = (): number => MARCH / 1000;
  protected override hasten = (): void => this.war.requestSpeedUp(true);
  /** Does nothing, because all data is already on the client. */
  override requestQueue(): void {}

  protected override hear(): void {
    const Def = IslandMessageDef;
    const bus = MessageCenter.ins();
    for (const event of [Def.MYSELF_MOVE_INFO_UPDATE, Def.MYSELF_BATTLE_END_TIME_UPDATE, Def.MYSELF_ARRIVE_BUILDING])
      bus.addListener(event, this.updateBtnInfoUI, this);
    bus.addListener(Def.BUILDING_CAMP_CHANGE, (id) => id === this.uid && this.updateUI(), this);
    bus.addListener(Def.BUILDING_DETAIL_INFO, ({ id }) => id === this.uid && this.updateQueueList(), this);
    bus.addListener(Def.BUILDING_INFO_UPDATE, this.onBuildingInfo, this);
  }

  /** Also called at the end of each fight, because no message reports it. */
  override updateUI(): void {
    super.updateUI();
    UIUtils.setIncludeInLayoutVisible(this.buffIcon, false);
    this.updateQueueList();
  }

  protected override switchAuto(): void {
    const { war } = this;
    const target = war.state === State.Move ? war.moveInfo!.toBuilding : war.building;
    war.requestTrackBuilding(war.autoMode ? 0 : target);
  }
}
