/*
 * Shows the details of one piece of equipment in a window and offers a way to change its look.
 * OnOpen stores the piece and its showType, and refresh fills the controls from these two fields;
 * a fashion change runs refresh again with the same values. The attributes pass through linesOf,
 * are split at MAX_BASE_ATTR_ID into a basic and a special list, and reach the labels through the
 * item renderers. The comparison panel also uses linesOf and nameOfPiece.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { type Equip, EquipModel } from './EquipModel';

const HELMET = 2;
const MOST_SPECIAL = 2;
const CHANGE_LOOK = 30020091; // 更换外观
const CHOOSE_LOOK = 30020092; // 选择外观

interface Line {
  id: number;
  value: number;
}

const isBase = ({ id }: Line): boolean => id <= GameConst.MAX_BASE_ATTR_ID;
/**
 * Object keys are strings, hence Number(id). Integer keys enumerate in ascending order, so the
 * lines come out sorted by id, and taking the first few means taking the lowest ids.
 */
export const linesOf = (equip: Equip): Line[] =>
  Object.entries(equip.attrs).map(([id, value]) => ({ id: Number(id), value }));

export const nameOfPiece = (quality: number, id: number): string =>
  `${QualityUtil.getEquipQualityName(quality)} ${text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0)}`;

/**
 * Merges with the class of the same name, so the skin's controls, such as nameLab, type-check
 * without being declared as fields. It produces no code at run time.
 */
export interface EquipInfoAttrItem extends EquipInfoAttrItemSkin {}
/** Attribute of a piece of equipment. */
export class EquipInfoAttrItem extends ItemRenderer<Line> {
  protected override dataChanged(): void {
    const { id, value } = this.data;
    this.nameLab.text = Util.parseAttrName(id);
    this.valueLab.text = `+${GameUtil.formatAttrValue(id, value)}`;
  }
}

export interface EquipInfoAttr2Item extends EquipInfoAttr2ItemSkin {}
/** Optional attribute with its effect. */
export class EquipInfoAttr2Item extends ItemRenderer<Line> {
  protected override dataChanged(): void {
    this.line.data = this.data;
    this.desc.data = this.data.id;
  }
}

export interface EquipAttrDesc extends EquipAttrDescSkin {}
export class EquipAttrDesc extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.descLab.text = text(GameModules.Config.AttrConfig?.[this.data]?.shortDesc ?? 0);
  }
}

export interface EquipDataPanel extends EquipDataPanelSkin {}
/** Details of a piece of equipment. */
export class EquipDataPanel extends BaseEuiView {
  private equip: Equip | undefined;
  private showType = 0;

  protected override initUI(): void {
    this._AddClick(this.lookBtn, () => {
      this.CloseSelf();
      openWindow('DisguiseMainView', 1, this.showType);
    });
  }

  protected override OnOpen(equip: Equip, showType = 0): void {
    this.equip = equip;
    // A default parameter replaces only undefined; this turns null into 0 too.
    this.showType = showType || 0;
    this.observe(MessageDef.EQUIP_FASHION_CHANGE, this.refresh);
    this.refresh();
  }

  protected override OnResume(equip: Equip, showType?: number): void {
    this.OnOpen(equip, showType);
  }

  private refresh(): void {
    const { equip, showType } = this;
    if (!equip) return;
    this.equipItem.data = { equip, showSkin: true };
    this.nameLab.text = nameOfPiece(equip.quailty, equip.id);
    QualityUtil.setLabelQualityStyle(this.nameLab, QualityUtil.getQualityBg(equip.quailty));
    this.powerLab.text = say('战力 {0}', CommonUtils.overLength(EquipModel.calPower(equip)));
    const lines = linesOf(equip);
    // If a piece has three special lines, the one with the highest id is dropped.
    const special = lines.filter((line) => !isBase(line)).slice(0, MOST_SPECIAL);
    this.baseList.updateData(lines.filter(isBase));
    this.specialList.updateData(special);
    // An invisible control would still take up space, so it leaves the layout as well.
    this.lineImg.visible = this.lineImg.includeInLayout = special.length > 0;
    // The default showType of 0 hides the button, and the steps below, which only concern the
    // button, are skipped.
    const isChangeable = showType > 0 && !AppInfo.ckState;
    this.lookBtn.visible = this.lookBtn.includeInLayout = isChangeable;
    if (!isChangeable) return;
    const isEquip = !!GameModules.FashionModel?.ShowTypeIsEquip(showType);
    this.lookBtn.label = text(isEquip ? CHOOSE_LOOK : CHANGE_LOOK);
    const isHelmet = GameModules.Config.AssetsConfig?.[equip.id]?.subType === HELMET;
    // For pieces other than helmets the check is not called, and the resulting false removes a red
    // point left by an earlier piece.
    UIUtils.ShowRedPoint(this.lookBtn, isHelmet && !!registry.get('DisguiseMainView')?.CheckToukuiEquipRed());
  }
}
