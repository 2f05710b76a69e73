/*
 * Fills a tip window for one orb type as it opens: the type's bonds with their progress, and the
 * configured orbs of that type, owned or not.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { bondLines, bondPicture, orbs } from './describe';
import { allOf } from './rules';

export interface ArtifactOrbFateTipPanel extends ArtifactOrbFateTipPanelSkin {}
/** Details of a type's bonds and the orbs that count for them. */
export class ArtifactOrbFateTipPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(type: number): void {
    const model = orbs();
    this.iconImg.source = bondPicture(type);
    this.nameLab.text = model.getpreTypeNameByType(type);
    // A type that has no entry in the map arrives as undefined, and `bondLines` then shows its
    // progress from zero.
    this.fateList.updateData(bondLines(type, model.getSlotPreTypeMap()[type]));
    const members = allOf(GameModules.Config).filter(({ preType }) => preType === type);
    this.orbList.updateData(
      members.map(({ id }) => {
        // An orb that the player lacks still gets a cell, built from its id and shown grey.
        const orb = model.orbOf(id);
        return { orb: orb ?? model.getEmpatyOrbDataById(id), worn: !!model.slotOf(id), gray: !orb };
      }),
    );
    Util.setIncludeInLayoutVisible(this.orbScroller, members.length > 0);
  }
}
