/*
 * Lists what the talents do for a chosen kung-fu type. Choosing a type in the upper list refills
 * the lower one through `show`, and opening the window does the same for the player's own type.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { TalentKind } from '../../ui/rows';
import { talents } from './rules';

interface Job {
  id: number;
  nameIcon: string;
}

export interface FateNewTalentBookJobItem extends FateNewTalentBookJobItemSkin {}
/** A kung-fu type. */
export class FateNewTalentBookJobItem extends ItemRenderer<Job> {
  protected override dataChanged(): void {
    this.nameImg.source = this.data.nameIcon;
  }
}

export interface FateNewTalentBookView extends FateNewTalentBookViewSkin {}
/** Effects of talents for each kung-fu type. */
export class FateNewTalentBookView extends BaseEuiView {
  private get jobs(): Job[] {
    return records(GameModules.Config.RoleKungFuConfig).filter(({ ifShow }) => ifShow);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.jobList, ({ item }: ItemTapEvent) => this.show((item as Job).id));
  }

  protected override OnOpen(): void {
    const { jobs } = this;
    this.jobList.updateData(jobs);
    // Start with the player's own type, which interests him most.
    const own = jobs.findIndex(({ id }) => id === GameModules.RoleModel.kungfuId);
    // `findIndex` gives −1 if the player's type is not among the shown ones; then the first type
    // is selected. With no types at all, `show` gets 0.
    this.jobList.selectedIndex = Math.max(0, own);
    this.show(jobs[Math.max(0, own)]?.id ?? 0);
  }

  private show(kungfu: number): void {
    // The choice of rows is the same for each type. `kungfu` is only handed on with each id, so
    // that the entry can be described for that type.
    const rows = talents(GameModules.Config).filter((row) => row.kungfuId === 1 || row.skillType === TalentKind.Skill);
    this.list.updateData(rows.map(({ id }) => ({ id, kungfu })));
  }
}
