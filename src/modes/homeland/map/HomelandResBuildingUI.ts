/*
 * Shows how much material a building has ready to collect, and tells the map whether there is any.
 * The messages observed in init, a one-minute timer and init itself all lead to updateCount, which
 * reads the amount afresh from the homeland model and redraws icon, number and visibility
 * together.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { TimerManager } from '../../../core/timers/TimerManager';
import { FloatUIType } from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';
import { BuildingSign, hop } from './BuildingSign';

const [FULL, SOME] = [0x28ff4b, 0xffffff];
const MINUTE = 60_000;

export interface HomelandResBuildingUI extends HomelandResBuildingUISkin {}
/** Icon of the material that can be collected from a building. */
export class HomelandResBuildingUI extends BuildingSign {
  init(id: number, uid: number): void {
    Object.assign(this, { _id: id, _uid: uid });
    this.observe(HomelandMessageDef.HOMELAND_RES_BUILDING_COUNT_UPDATE + id, this.updateCount);
    this.observe(MessageDef.HOMELAND_BUILDING_INFO_UPDATE, this.updateCount);
    TimerManager.ins().doTimer(MINUTE, 0, this.updateCount, this);
    if (uid) this.takeTaps(this.rootGroup);
    this.updateCount();
    hop(this.rootGroup);
  }

  updateCount(): void {
    const model = GameModules.HomelandModel;
    const row = model.getResBuildingCfg(this._id);
    // Without a config row the sign hides and returns before the dispatch, so no event is sent.
    if (!row) {
      this.rootGroup.visible = false;
      return;
    }
    const count = model.getNowResBuildingCount(row.id);
    this.resIcon.source = ResDataPath.GetImgByID(row.material.id);
    this.countLabel.text = String(count);
    // With a materialMax of 50, a count of 50 turns the number green, while 49 leaves it white.
    this.countLabel.textColor = count >= row.materialMax ? FULL : SOME;
    this.rootGroup.visible = count > 0;
    const event = HomelandMessageDef.HOMELAND_MAP_FLOAT_UI_EVENT;
    dispatch(event, this._uid, this._id, FloatUIType.RES, count > 0 ? 1 : 0);
  }
}
