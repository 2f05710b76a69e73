/*
 * Offers talents round by round until the required number is chosen, then opens the window for the
 * talent points. The manager holds the offer and the choices made so far; the panel keeps nothing
 * but the list selection. Confirming sends the selected id, and the selection message then either
 * draws the next offer with an animation or moves on. A refresh of the offer is requested after an
 * advert.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { StringUtils } from '../../../core/text/StringUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Tween } from '../../../engine';
import { CostType } from '../../../ui/currency/CostItem';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { openWindow } from '../../../ui/windows';
import { attrName, signed } from '../parts/attributes';
import { CHOICE_NUMBER, CHOOSE_FIRST, OTHER_ENTRIES } from '../texts';

const ADVERT = 13;
/**
 * Delay between neighbouring items when a new offer appears: the first three start at 0, 40 and
 * 80.
 */
const A_ROW = 40;

export interface RebornSimTalentPanel extends RebornSimTalentPanelSkin {}
/** The player chooses the talents of the next life, one after the other. */
export class RebornSimTalentPanel extends BaseEuiView {
  private readonly manager = GameModules.RebornSimModel.RebornSimManager;

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, this.confirm);
    UIUtils.SetClickEffect(this.refreshGr, this.refreshGr);
    this._AddClick(this.refreshGr, this.refresh);
    this._AddClick(this.closeBtn, this.CloseSelf);
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.REBORNSIM_ENTRY_SELECT, this.onSelected);
    this.draw(false);
    this.playerChanged();
  }

  /**
   * Also called from OnOpen, so the refresh button is right from the start and follows later
   * changes of the player.
   */
  protected override playerChanged(): void {
    UIUtils.setIncludeInLayoutVisible(this.refreshGr, !!GameModules.AdModel?.hasAdverts());
  }

  private draw(playEff: boolean): void {
    const offered = this.manager.GetCurrentTalentChoose();
    // Without this reset, the index from the last offer would select a talent in the new one that
    // the player never picked.
    this.list.selectedIndex = -1;
    this.list.updateData(offered.map((id, i) => ({ id, playEff, delay: A_ROW * i })));
    // The number of the choice being made now: with two talents chosen, the title names the third.
    this.nameLab.text = text(CHOICE_NUMBER, StringUtils.changeToCN(this.manager.GetTalentChooseList().length + 1));
    const [cost] = GameModules.Config.RebornSimBaseConfig?.entryRethrow ?? [];
    if (cost) this.refreshCost.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count };
    this.refreshCost.visible = false;
    this.imgAd.visible = true;
    UIUtils.setGray(this.refreshGr, !this.manager.CanTalentChooseAd());
  }

  private confirm(): void {
    if (!this.manager.HasTalentChoose()) return;
    // With nothing selected the index is -1, which yields undefined and leads to the hint.
    const chosen = this.manager.GetCurrentTalentChoose()[this.list.selectedIndex];
    if (chosen === undefined) tip(CHOOSE_FIRST);
    else GameModules.RebornSimModel.sendSelectEntry(chosen);
  }

  private onSelected(): void {
    // The manager must already contain the new choice here, since it decides between another round
    // and the talent points.
    if (this.manager.HasTalentChoose()) {
      this.draw(true);
      return;
    }
    this.CloseSelf();
    openWindow('RebornSimTalentPointPanel');
  }

  private refresh(): void {
    if (!this.manager.CanTalentChooseAd()) return;
    const { AdModel, RebornSimModel } = GameModules;
    // The request is sent from the advert's callback, not when the button is clicked.
    const watch = (): void => AdModel.showRewardAd(ADVERT, () => RebornSimModel.sendRefreshEntries(true));
    // Players who skip adverts are not asked for confirmation first.
    if (AdModel.checkIsSkipAd()) watch();
    else UserWarn.ins().showWarnLabel(text(OTHER_ENTRIES), { func: watch }, null, 'adCheck');
  }
}

export interface RebornSimTalentItem extends RebornSimTalentItemSkin {}
export class RebornSimTalentItem extends ItemRenderer<{ id: number; playEff: boolean; delay: number }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { playEff, delay } = this.data;
    // The item can receive new data while an earlier animation still waits; that one would
    // otherwise draw a second time.
    Tween.removeTweens(this);
    // Hides the old content until the delay is over, so the items appear one after the other.
    this.contentGr.visible = !playEff;
    if (!playEff) {
      this.draw();
      return;
    }
    Tween.get(this)
      .wait(delay)
      .call(() => {
        this.draw();
        this.spEff.setAnimation(0, 'a_1', false);
      });
  }

  private draw(): void {
    this.contentGr.visible = true;
    const { id } = this.data;
    // An unknown entry has no changes and gets an empty description.
    const changes = GameModules.Config.RebornSimBornEntryConfig?.[id]?.propertyChange ?? [];
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(
      changes
        .map(({ id: attr, count }) => {
          const color = count > 0 ? '#0CA53B' : '#D64E4E';
          return `${attrName(attr)}<font color="${color}">${signed(count)}</font>`;
        })
        .join(','),
    );
    this.item.data = id;
  }

  protected override detached(): void {
    super.detached();
    // A waiting animation would otherwise still draw into an item that has left the stage.
    Tween.removeTweens(this);
  }
}
