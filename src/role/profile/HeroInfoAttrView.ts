import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Attributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';

const [EDGE, BESIDE_ICON] = [20, 64];

interface AttributeLine {
  id: number;
  val: number;
  /** Style of the cell: 1 normal, 2 highlighted, 3 selected. */
  showType: number;
  showBg: boolean;
}

export interface HeroInfoAttrItem extends HeroInfoAttrItemSkin {}
/** An attribute with its picture. */
export class HeroInfoAttrItem extends ItemRenderer<AttributeLine> {
  protected override dataChanged(): void {
    const { id, val, showType, showBg } = this.data;
    this.currentState = `type${showType === 2 || showType === 3 ? showType : 1}`;
    this.groundGroup.visible = showBg;
    const picture = GameModules.Config.AttrConfig?.[id]?.icon ?? '';
    this.icon.source = picture;
    this.nameLab.left = picture ? BESIDE_ICON : EDGE;
    this.nameLab.text = Util.parseAttrName(id);
    this.valueLab.text = GameUtil.formatAttrValue(id, val);
  }
}

/** Background of a row. Backgrounds are in a separate list, so that they are drawn in one batch. */
export class HeroInfoAttrItemBg extends ItemRenderer<AttributeLine> {}

export interface HeroInfoAttrView extends HeroInfoAttrViewSkin {}
/** All attributes with their values. */
export class HeroInfoAttrView extends BaseEuiView {
  protected override OnOpen(values?: Attributes): void {
    const shown = values ? records(GameModules.Config.AttrConfig).filter((row) => row?.ifShow === 1) : [];
    const lines = shown.map((row) => ({ id: row!.id, val: values![row!.id] ?? 0, showType: 3, showBg: false }));
    this.list.updateData(lines);
    this.list1.updateData(lines);
  }
}
