/*
 * Shows the backgrounds of the profile card behind the player's own figure and, if there is one,
 * the pet. Opening builds the figures once and scrolls to the selected background. Later taps only
 * change `selectId` and run `refresh`, which updates the list, the picture and the details without
 * touching the figures.
 */
import { GameModules } from '../../core/modules/GameModules';
import { UIUtils } from '../../core/ui/UIUtils';
import type { ItemTapEvent } from '../../engine';
import { showStanding } from '../../ui/spine';
import { AvatarStage } from './AvatarStage';
import { ownedCount, wearEntry } from './entries';
import { WearPanel } from './WearPanel';

const BACKGROUND = 200;
const VIEW = 520;

export interface DisguiseBgPanel extends DisguiseBgPanelSkin {}
/** Backgrounds of the profile card. */
export class DisguiseBgPanel extends WearPanel {
  protected override readonly type = BACKGROUND;
  private figure: AvatarStage | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.list, (event) => {
      this.selectId = (event as ItemTapEvent).item.id;
      this.refresh();
    });
  }

  protected override OnOpen(): void {
    super.OnOpen();
    const { FashionModel: looks } = GameModules;
    const worn = looks.GetCurFashionSkin(BACKGROUND);
    // Without a worn background the first one in the list is selected, or 0 if the list is empty.
    this.selectId = worn > 0 ? worn : (looks.GetFashionList(BACKGROUND)[0] ?? 0);
    this.figure = new AvatarStage(this.roleGroup);
    const own = looks.GetShowServerData();
    this.figure.show(own);
    const pet = looks.getShowPetIdPlayer(own);
    // The state is set before the pet is drawn, as the layout differs with and without one.
    this.currentState = pet > 0 ? 'pet' : 'single';
    if (pet > 0) showStanding(this.pet, looks.getPetOrPetSoulShowRes(pet, looks.getPetSoulIdByShowInfo(own)));
    this.refresh();
    // Applies the pending layout now, so that scrolling works with the sizes of the filled list.
    this.validateNow();
    const at = looks.GetFashionList(BACKGROUND).indexOf(this.selectId);
    // An id that is not in the list gives -1, which is raised to 0, the top.
    UIUtils.ScrollToIndex(this.list, Math.max(0, at), VIEW);
  }

  protected override OnClose(): void {
    this.figure?.close();
  }

  protected override refresh(): void {
    const ids = GameModules.FashionModel.GetFashionList(BACKGROUND);
    const entries = ids.map((id) => wearEntry(id, BACKGROUND, this.selectId));
    this.list.updateData(entries);
    this.showCount(ownedCount(entries), entries.length);
    this.bgItem.data = this.selectId;
    this.showChoice();
    // Backgrounds are not sold here.
    for (const part of [this.buyBtn, this.priceItem]) UIUtils.setIncludeInLayoutVisible(part, false);
  }
}
