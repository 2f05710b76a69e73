/*
 * Shows the finished lives that the player has kept, and one of them in detail. The list panel
 * reads them from the model's rebornInfo, sorts a copy by stage and redraws when an update or a
 * deletion is announced on the bus. Its cells open the detail panel or, after a warning, ask the
 * model to delete the life; the row goes only when the model's data has changed and the panel
 * draws again.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { openWindow } from '../../../ui/windows';
import { endOf } from '../journey/story';
import type { Life } from '../RebornSimRoundData';
import { NO_WAY_BACK, PAST_LIFE, PAST_LIVES } from '../texts';

export interface RebornSimBagPanel extends RebornSimBagPanelSkin {}
/** List of the finished lives that the player has kept. */
export class RebornSimBagPanel extends BaseEuiView {
  /**
   * True puts the highest stage first.
   */
  private sortUpToDown = true;

  protected override initUI(): void {
    for (const button of [this.closeBtn, this.sortBtn]) UIUtils.SetClickEffect(button, button, 0.9);
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.sortBtn, () => {
      this.sortUpToDown = !this.sortUpToDown;
      this.draw(true);
    });
  }

  protected override OnOpen(): void {
    this.titleLab.text = text(PAST_LIVES);
    this.observe(MessageDef.REBORNSIM_INFO_UPDATE, () => this.draw());
    this.observe(MessageDef.REBORN_DELETE_HERO, () => {
      this.draw();
      // When a row goes, the next life moves up under the finger. Telling the touches about it
      // keeps the second tap of a double tap from expelling that life too, which rebornSim.test.ts
      // checks.
      this.stage?.touches.rowRemoved();
    });
    this.draw();
  }

  private draw(isSorted?: boolean): void {
    // Before any info has arrived, the panel counts as empty: it shows 0/0 and the hint for an
    // empty list.
    const { oldData = [], bagMax = 0 } = GameModules.RebornSimModel.rebornInfo ?? {};
    const order = this.sortUpToDown ? -1 : 1;
    // The copy matters because sort works in place and would reorder the model's own list. With -1
    // as order, stages 3 and 5 compare as -1 * (3 - 5) = 2, so 5 comes first; lives of equal stage
    // keep their order.
    this.list.updateData(
      [...oldData].sort((a, b) => order * (a.stage - b.stage)),
      isSorted,
    );
    this.numLab.text = `${oldData.length}/${bagMax}`;
    this.nullGr.visible = !oldData.length;
  }
}

export interface RebornSimBagItem extends RebornSimBagItemSkin {}
export class RebornSimBagItem extends ItemRenderer<Life> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The handlers are added once per cell and read this.data at the time of the tap, because the
    // cell can be given another life later.
    for (const part of [this.checkBtn, this.rebornIconItem])
      part.addClickEvent(() => openWindow('RebornSimHeroPanel', this.data));
    this.expelBtn.addClickEvent(() => {
      // The bag is read before the warning opens. If the cell shows another life by the time the
      // player agrees, the one that was tapped is still the one deleted.
      const { bag } = this.data;
      const expel = { func: () => GameModules.RebornSimModel.sendDeleteCharacter(bag) };
      UserWarn.ins().showCheckBox('Reborn_Expel_Hero', text(NO_WAY_BACK), expel, null, 'checkBox');
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { chapter, stage, score = 0, isUsing } = this.data;
    const { RebornSimChapterConfig: chapters, RebornSimRealmConfig: realms } = GameModules.Config;
    const row = chapters?.[chapter];
    this.chapterLab.text = GameModules.RebornSimModel.getChapterName(chapter);
    this.stagelab.text = text(realms?.[stage]?.name ?? 0);
    this.scoreLab.text = String(score);
    // A score equal to victoryScore already counts; without a chapter row the mark stays hidden.
    this.descEndLab.visible = !!row && score >= row.victoryScore;
    this.descDuringLab.visible = !!isUsing;
    this.endLab.text = endOf(this.data);
    this.rebornIconItem.setData(this.data);
    this.bgImg.source = row?.bannerIcon ?? '';
  }
}

export interface RebornSimHeroPanel extends RebornSimHeroPanelSkin {}
/** One finished life. */
export class RebornSimHeroPanel extends BaseEuiView {
  protected override initUI(): void {
    // The list holds bare entry ids, so the tapped item is itself the id that the detail window
    // expects.
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => openWindow('RebornSimTalentDetailView', item));
  }

  protected override OnOpen(life: Life): void {
    this.commonWin.Title = text(PAST_LIFE);
    this.list.updateData(life.entryList);
    this.attrPanel.SetData(life.attr);
    this.elementPanel.SetData(life.attr);
    this.iconShowItem.setData(life);
    this.labEnd.text = endOf(life);
  }
}
