/*
 * Compares the player's basic attributes with those of the previous updateData call and hands the
 * list one line per attribute, with the direction of its change. The renderer writes name and
 * value and flashes the matching arrow. The caller decides when to compare; nothing here listens
 * for changes.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, Tween } from '../../../engine';
import { GameUtil } from '../../../ui/values/GameUtil';
import { openWindow } from '../../../ui/windows';

export interface AttrInfo {
  id: number;
  val: number;
}

export interface AttrLine {
  attr: AttrInfo;
  /** Whether the value has increased; null or undefined if unchanged. */
  isUp?: boolean | null;
  /** The highest of the compared values. */
  isMax?: boolean;
}

export interface MainPanelAttrInfoItem extends MainPanelAttrInfoItemSkin {}
/** An attribute. An arrow flashes when it changes. */
export class MainPanelAttrInfoItem extends ItemRenderer<AttrLine> {
  /**
   * Attribute id drawn last, which tells an update of the same line from a renderer reused for
   * another attribute.
   */
  private shownId = 0;

  protected override dataChanged(): void {
    const { attr, isUp, isMax } = this.data;
    // An id without a config row leaves the renderer as it was.
    if (!GameModules.Config.AttrConfig?.[attr.id]) return;
    this.nameLab.text = Util.parseAttrName(attr.id);
    this.valueLab.text = `+${GameUtil.formatAttrValue1(attr.id, attr.val)}`;
    this.currentState = isMax ? 'max' : 'normal';
    // Several systems can change in a row. A line without a further change lets its arrow finish.
    if (typeof isUp !== 'boolean' && attr.id === this.shownId) return;
    this.shownId = attr.id;
    // override ends a flash that is still running, so it cannot raise the alpha again after both
    // arrows are hidden.
    for (const arrow of [this.upImg, this.downImg]) Tween.get(arrow, { override: true }).set({ alpha: 0 });
    if (typeof isUp === 'boolean')
      Tween.get(isUp ? this.upImg : this.downImg)
        .to({ alpha: 1 }, 200)
        .wait(600)
        .to({ alpha: 0 }, 200);
  }
}

export interface MainPanelAttrInfo extends MainPanelAttrInfoSkin {}
/** The player's main attributes. */
export class MainPanelAttrInfo extends Component {
  private before: AttrInfo[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.detailBtn.addClickEvent(() => openWindow('ShowTotalAttrView', GameModules.RoleModel.getAllAttr()));
  }

  getBaseDataList(attributes: Record<string, number>): AttrInfo[] {
    const list = Object.entries(attributes).map(([id, val]) => ({ id: Number(id), val }));
    return list.filter(({ id }) => id <= GameConst.MAX_BASE_ATTR_ID);
  }

  updateData(): void {
    const now = this.getBaseDataList(GameModules.RoleModel.getAllAttr());
    const lines = now.map((attr, i): AttrLine => {
      // Values are paired by position. Integer keys are listed in ascending order, so positions
      // agree as long as the ids stay the same. The first call has no earlier value and yields 0,
      // hence no arrow; 100 → 90 yields -10, hence false.
      const change = attr.val - (this.before[i]?.val ?? attr.val);
      return { attr, isUp: change ? change > 0 : null };
    });
    // Stored after the comparison, so the next call measures from this view.
    this.before = now;
    this.baseAttrList.updateData(lines);
  }
}
