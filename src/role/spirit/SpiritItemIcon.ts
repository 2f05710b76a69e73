/*
 * Draws one companion of the carousel from its entry and its row in the item table, including the
 * frame, selection mark and red dot.
 */
import { GameModules } from '../../core/modules/GameModules';
import { UIUtils } from '../../core/ui/UIUtils';
import { resources } from '../../engine';
import { CirculateItemRenderer } from '../../ui/lists';
import { QualityUtil } from '../../ui/values/QualityUtil';

interface Entry {
  id: number;
  state: 'use' | 'normal' | 'lock';
  select?: boolean;
  showRed?: boolean;
}

const [NOTHING, PLAIN] = ['ui_zb_bm_jinzhi', 'ui_zb_bm_jiantou'];

export interface SpiritItemIcon extends SpiritItemIconSkin {}
/** Companion in the carousel. */
export class SpiritItemIcon extends CirculateItemRenderer<Entry> {
  protected override dataChanged(): void {
    const { id, state, select = false, showRed = false } = this.data;
    const item = GameModules.Config.AssetsConfig?.[id];
    const female = `${item?.icon}_nv`;
    const isFemale = GameModules.RoleModel.getSelfSex() === 1 && resources.has(female);
    this.currentState = state;
    // A positive id shows the item's picture, or its "_nv" variant if getSelfSex() returns 1 and
    // that resource exists. The id -1 shows the first placeholder; 0 and other negative ids show
    // the second.
    this.icon.source = id > 0 ? (isFemale ? female : (item?.icon ?? '')) : id === -1 ? NOTHING : PLAIN;
    this.frame.source = QualityUtil.getItemQualityFrameBg(item ? QualityUtil.getQualityBg(item.quality) : 1);
    this.selectImg.visible = select;
    UIUtils.ShowRedPoint(this, showRed);
  }
}
