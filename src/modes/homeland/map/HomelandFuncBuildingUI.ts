import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { classOf } from '../../../ui/windows';
import { BuildingSubType, TRIBUTES } from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';
import { BuildingSign, hop } from './BuildingSign';

const { TREE, STATUE, MESSAGE_BOARD } = BuildingSubType;

/** Building id → icon, condition, and the event after which the condition is checked again. */
const REASONS: Readonly<Record<number, { icon: string; event: string; isDue(): unknown }>> = {
  [TREE]: {
    icon: 'home_sign_bless',
    event: HomelandMessageDef.HOMELAND_PRAY_UPDATE,
    isDue: () => GameModules.HomelandModel.getPrayId() <= 0,
  },
  [STATUE]: {
    icon: 'home_sign_tribute',
    // Also sent when the counter is reset on a new day.
    event: `${MessageDef.ITEM_UPDATE}${TRIBUTES}`,
    isDue: () =>
      GameModules.ItemModel.GetItemCount(TRIBUTES) < (GameModules.Config.HomelandBaseConfig?.statueFreeCount ?? 0),
  },
  [MESSAGE_BOARD]: {
    icon: 'home_sign_letter',
    event: MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE,
    isDue: () => classOf<{ NEW_MSG_READ_RAD: boolean }>('HomelandMessageBoardView')?.NEW_MSG_READ_RAD,
  },
};

export interface HomelandFuncBuildingUI extends HomelandFuncBuildingUISkin {}
/** Icon above the tree, the statue and the message board that shows when the player can do something there. */
export class HomelandFuncBuildingUI extends BuildingSign {
  private _subType = 0;

  init(id: number, uid: number, subType: number, isSelf: boolean): void {
    Object.assign(this, { _id: id, _uid: uid, _subType: subType });
    const reason = REASONS[subType];
    this.visible = isSelf && !!reason;
    if (!this.visible) return;
    this.icon.source = reason.icon;
    this.observe(MessageDef.HOMELAND_BUILDING_INFO_UPDATE, this.updateUI);
    this.observe(reason.event, this.updateUI);
    this.takeTaps(this.rootGroup);
    this.updateUI();
    this.setAnim(true);
  }

  updateUI(): void {
    const isOpen = GameModules.HomelandModel.isBuildingUnlock(this._id);
    this.rootGroup.visible = isOpen && !!REASONS[this._subType]?.isDue();
  }

  setAnim(on: boolean): void {
    hop(this.rootGroup, on);
  }
}
