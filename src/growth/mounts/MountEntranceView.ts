/*
 * Shows the equipped mount, its attributes and the share of the player's power that depends on one
 * attribute slot, and lets the player pick the visible mount. Opening subscribes to the mount and
 * power messages and then draws once; each update rereads the models, so the window holds no data
 * of its own. The skin button opens another window, whose callback sends the choice through the
 * models.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';
import { openWindow } from '../../ui/windows';
import { nameOf } from './describe';
import { kindsOf } from './rules';

const NONE_RIDDEN = 30030600; // 坐骑

/**
 * Key of the part that is left out of the power total; the same number as MountModel's slot.
 */
const SLOT = 2;
/** Fashion type of the wardrobe's mounts. */
const MOUNT = 5;

/** The player's power without one source. Mounts mainly increase attributes from other sources. */
function powerWith(without?: number): number {
  const { RoleModel: role } = GameModules;
  // Called without an argument, this keeps all parts, because no number equals undefined.
  const slots = Object.entries(role.getModelAttr()).filter(([slot]) => Number(slot) !== without);
  const sum = slots.reduce<Attributes>((all, [, part]) => addAttributes(all, part), role.getEmptyAttrList());
  // The modification runs on the summed attributes, so the effect of one part shows only as the
  // difference between two totals.
  return GameUtil.calPowerByAttr(role.attrModify(sum));
}

export interface MountEntranceView extends MountEntranceViewSkin {}
/** Total effect of the mounts, and selection of the visible one. */
export class MountEntranceView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.skinBtn, this.onClickSkinBtn);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = say('坐骑总览');
    this.observe(MessageDef.MOUNT_MAIN_PANEL_UPDATE, this.update);
    // The player's attributes are recalculated later.
    this.observe(MessageDef.MAINPANEL_POWER_REFRESH, () => this.update());
    this.update();
  }

  private update(): void {
    const { MountModel: model, Config: tables } = GameModules;
    const mount = model.getWearData();
    this.mountItem.data = mount ? { state: 'normal', mountData: mount } : { state: 'unknow' };
    this.nameLabel.text = mount ? nameOf(mount) : text(NONE_RIDDEN);
    const attributes = model.GetShowAttr(model.getEquippedMount());
    const lines = Object.entries(attributes).map(([id, val]) => ({ id: Number(id), val, isAdd: true }));
    const isBase = ({ id }: { id: number }) => id <= GameConst.MAX_BASE_ATTR_ID;
    this.baseAttrList.updateData(lines.filter(isBase));
    // Attributes above the base range appear only if their table row has ifShow 1; base attributes
    // are listed without that check.
    this.specAttrList.updateData(lines.filter((line) => !isBase(line) && tables.AttrConfig?.[line.id]?.ifShow === 1));
    // With a total power of 1000 and 800 without the slot, the cell shows 200.
    this.powerCell.setValue(powerWith() - powerWith(SLOT));
  }

  /** The visible mount can differ from the equipped one. */
  private onClickSkinBtn(): void {
    const { MountModel: model, FashionModel: looks, Config: tables } = GameModules;
    // A mount worn from the wardrobe is visible instead of the player's own mounts.
    const worn = looks?.GetCurFashionSkin(MOUNT) ?? -1;
    const current = worn === -1 ? model.getMountSkinId() : worn;
    // The entries -1 and 0 are never locked, as only ids above 0 are checked for ownership.
    const stateOf = (id: number) => (id === current ? 'use' : id > 0 && !model.isHaveById(id) ? 'lock' : 'normal');
    const options = [-1, 0, ...kindsOf(tables).map(({ id }) => id)].map((id) => ({
      id,
      state: stateOf(id),
      select: id === current,
    }));
    openWindow('EquipSkinWin', options as never, ({ id }: { id: number }) => {
      model.SendEquipSkin(id);
      // A worn wardrobe mount would go on covering the new choice, so it is replaced by -1, the
      // value that means nothing worn.
      if (worn !== -1) looks.sendChangeFshion(-1, MOUNT);
    });
  }
}
